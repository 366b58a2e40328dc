#pragma once
// What all data files begin with: an identifier of 25 bytes that names their kind, like "5.00-CHOICES", closed by zero
// bytes. Most kinds have their header right behind it; some leave 52 bytes free first.

#include "platform/host/files.h"

#include <string>
#include <string_view>

class BinaryFile : public TFile
{
public:
    static constexpr int64_t IdentifierSize = 25;
    static constexpr int64_t BehindVersionBlock = 77;

    BinaryFile() = default;
    explicit BinaryFile(std::string_view check) { SetCheckString(check); }

    // Opens for reading and writing, alone, and tells whether the file is of this kind. A missing file is left behind
    // empty, so callers who must not make one ask first. A read-only file opens too: writing to it then fails.
    // The position is behind the identifier.
    bool OpenAndCheck(std::string_view path);

    bool ReadFileIdentifier();
    bool WriteFileIdentifier();

    bool EndOfFile() const { return Position() >= Length(); }
    bool AppendToFile() { return SeekToEnd() && Position() > 0; }
    int64_t SavePosition() { return Saved = Position(); }
    bool RestorePosition() { return Seek(Saved); }

    const std::string& GetCheckString() const { return Check; }
    void SetCheckString(std::string_view check) { Check = check.substr(0, IdentifierSize - 1); }
    const std::string& GetFileString() const { return Found; } // the identifier as last read

private:
    std::string Check;
    std::string Found;
    int64_t Saved = 0;
};
