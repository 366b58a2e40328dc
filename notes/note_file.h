#pragma once
// A plain text file. The editor sees lines that end with "\n"; the file keeps the line ends that it came with.

#include "platform/host/files/files.h"

#include <string>
#include <string_view>

class NoteFile
{
public:
    // A file that is not there yet is a note that is only now begun.
    FileError Read(std::string_view path);
    FileError Write(std::string_view text);
    // From now on the text belongs to this file.
    FileError WriteAs(std::string_view path, std::string_view text);

    const std::string& Path() const { return Place; }
    std::string Name() const;
    const std::string& Text() const { return Content; } // as read
    bool IsReadOnly() const { return ReadOnly; }

private:
    std::string Place, Content, LineEnd = "\r\n";
    bool ReadOnly = false;
};
