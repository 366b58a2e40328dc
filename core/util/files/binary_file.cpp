/*
 * Opens a data file, tells by its identifier whether it is there, new or of another kind, and
 * replaces its content. OpenToSave notes the path that Replace needs later, and OpenAndCheck goes
 * through it too. The functions for the identifier and the version block seek to their own place
 * first, so they do not depend on the position.
 */
#include "core/util/files/binary_file.h"

bool BinaryFile::OpenAndCheck(std::string_view path)
{
    return OpenToSave(path) == Presence::There;
}

Presence BinaryFile::OpenToSave(std::string_view path)
{
    Path = path;
    FileError error = Open(path, Access::ReadWrite, Create::WhenMissing, Share::Exclusive);
    if (error == FileError::ReadOnly || error == FileError::Denied)
        error = Open(path, Access::Read);
    if (error != FileError::None)
        return Presence::Unknown;
    if (ReadFileIdentifier())
        return Presence::There;
    // Opening makes a missing file, so an empty one counts as not there. One that is too short, or
    // that failed to read, is Unknown.
    return Length() == 0 && Error() == FileError::None ? Presence::NotThere : Presence::Unknown;
}

bool BinaryFile::Replace(const std::function<bool(TFile&)>& write)
{
    const bool sound = CanWrite() && Error() == FileError::None;
    if (sound && host::ReplaceHeldFile(Path, write, *this) == FileError::None)
        return true;
    if (sound && Length() == 0)
        host::DeleteFile(Path); // it was made by opening it, and nothing came of it
    Close();                    // nobody can tell which of the two it is
    return false;
}

bool BinaryFile::Replace(std::string_view content)
{
    return Replace([&](TFile& to) { return to.Write(content.data(), content.size()) == content.size(); });
}

std::string BinaryFile::IdentifierOf(std::string_view front)
{
    front = front.substr(0, IdentifierSize - 1);
    front = front.substr(0, front.find('\0'));
    // Of blanks alone nothing is left, since npos + 1 is 0.
    return std::string(front.substr(0, front.find_last_not_of(' ') + 1)); // some writers padded with blanks
}

bool BinaryFile::ReadFileIdentifier()
{
    char bytes[IdentifierSize];
    if (!IsOpen() || !Seek(0) || Read(bytes, sizeof bytes) != sizeof bytes)
        return false;
    Found = IdentifierOf({bytes, sizeof bytes});
    return Found == Check;
}

bool BinaryFile::WriteFileIdentifier()
{
    std::string bytes = Check;
    // Fills up with zero bytes; Check has at most 24 characters, so at least one zero closes it.
    bytes.resize(IdentifierSize);
    return IsOpen() && Seek(0) && Write(bytes.data(), bytes.size()) == bytes.size();
}

bool BinaryFile::ReadVersion(tZTFixedFileInfo_tag& block)
{
    return SkipFileString() && Read(&block, sizeof block) == sizeof block;
}

bool BinaryFile::WriteVersion(const tZTFixedFileInfo_tag& block)
{
    return SkipFileString() && Write(&block, sizeof block) == sizeof block;
}
