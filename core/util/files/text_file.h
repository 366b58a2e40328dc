#pragma once

#include "platform/host/files/files.h"

#include <optional>
#include <string>

// Reads a plain text file line by line.
class TextFile : public TFile
{
public:
    bool EndOfFile() const { return Position() >= Length(); }
    bool AppendToFile() { return SeekToEnd() && Position() > 0; }

    // The next line without what ends it: a line feed, alone or behind a carriage return, or a zero byte. Nothing at
    // the end of the file.
    std::optional<std::string> ReadString();
};
