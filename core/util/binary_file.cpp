/*
 * Opens a file alone for writing, or else for reading, and compares the identifier in its first 25
 * bytes with the expected one.
 */
#include "core/util/binary_file.h"

bool BinaryFile::OpenAndCheck(std::string_view path)
{
    FileError error = Open(path, Access::ReadWrite, Create::WhenMissing, Share::Exclusive);
    if (error == FileError::ReadOnly || error == FileError::Denied)
        error = Open(path, Access::Read);
    return error == FileError::None && ReadFileIdentifier();
}

bool BinaryFile::ReadFileIdentifier()
{
    char bytes[IdentifierSize];
    if (!IsOpen() || !Seek(0) || Read(bytes, sizeof bytes) != sizeof bytes)
        return false;
    Found.assign(bytes, sizeof bytes - 1);
    // Without a zero byte find gives npos, on which erase would throw; min makes it the size, and
    // nothing is erased.
    Found.erase(std::min(Found.find('\0'), Found.size()));
    Found.erase(Found.find_last_not_of(' ') + 1); // some writers padded with blanks
    return Found == Check;
}

bool BinaryFile::WriteFileIdentifier()
{
    std::string bytes = Check;
    bytes.resize(IdentifierSize);
    return IsOpen() && Seek(0) && Write(bytes.data(), bytes.size()) == bytes.size();
}
