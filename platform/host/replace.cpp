// Files that are replaced whole or not at all.

#include "platform/host/disk.h"

#include <array>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace host {

namespace {

// Another program that replaces the same file holds the new one beside it until it is flushed.
FileError OpenBeside(TFile& file, const std::string& path)
{
    FileError error = FileError::Busy;
    for (int tries = 0; tries < 4 && error == FileError::Busy; ++tries)
        error = file.Open(path, TFile::Access::ReadWrite, TFile::Create::Always, TFile::Share::Exclusive);
    return error;
}

// The new file belongs to whom the old one belonged, also when root saves it.
void TakeOverOwner(const std::string& old, const std::string& fresh)
{
    struct stat status = {};
    if (stat(old.c_str(), &status) != 0)
        return;
    [[maybe_unused]] const int allowed = chown(fresh.c_str(), status.st_uid, status.st_gid);
    chmod(fresh.c_str(), status.st_mode & 07777);
}

FileError FillAndSwap(TFile& file, const std::string& beside, const std::string& native,
                      const std::function<bool(TFile&)>& write)
{
    const bool written = write(file) && file.Error() == FileError::None && file.Flush();
    if (!written)
        return file.Error() == FileError::None ? FileError::Failed : file.Error();
    TakeOverOwner(native, beside);
    return disk::Rename(beside, native, disk::Target::Replace);
}

std::string BehindLink(const std::string& native)
{
    std::error_code error;
    const bool leads = std::filesystem::is_symlink(native, error) && std::filesystem::exists(native, error);
    return leads ? FromNativePath(std::filesystem::canonical(native, error).string()) : "";
}

void TakeOverDate(const std::string& from, const std::string& to)
{
    struct stat status = {};
    if (stat(from.c_str(), &status) != 0)
        return;
    const std::array<timespec, 2> times = {status.st_atim, status.st_mtim};
    utimensat(AT_FDCWD, to.c_str(), times.data(), 0);
}

} // namespace

bool CopyContent(TFile& from, TFile& to)
{
    std::array<char, 65536> block;
    while (const size_t size = from.Read(block.data(), block.size()))
        if (to.Write(block.data(), size) != size)
            return false;
    return from.Error() == FileError::None;
}

FileError ReplaceFile(std::string_view path, const std::function<bool(TFile&)>& write)
{
    std::string native, besideNative;
    const FileError found = Locate(path, native);
    if (found != FileError::None && found != FileError::NotFound)
        return found;
    if (const FileError refused = CheckChange(native); refused != FileError::None)
        return refused;
    if (const std::string behind = BehindLink(native); !behind.empty())
        return ReplaceFile(behind, write);

    const std::string full = FullPath(path);
    const size_t name = full.rfind('\\') + 1;
    const std::string beside = full.substr(0, name) + '.' + full.substr(name) + ".new";
    TFile file;
    if (const FileError error = OpenBeside(file, beside); error != FileError::None)
        return error;
    Locate(beside, besideNative);
    if (const FileError error = FillAndSwap(file, besideNative, native, write); error != FileError::None) {
        disk::Delete(besideNative);
        return error;
    }
    return disk::FlushFolderOf(native);
}

FileError ReplaceFile(std::string_view path, std::string_view content)
{
    return ReplaceFile(path, [&](TFile& file) { return file.Write(content.data(), content.size()) == content.size(); });
}

FileError CopyFile(std::string_view from, std::string_view to)
{
    TFile source;
    if (const FileError error = source.Open(from, TFile::Access::Read); error != FileError::None)
        return error;
    std::string old, fresh;
    Locate(from, old);
    if (Locate(to, fresh) == FileError::None && old == fresh)
        return FileError::Exists;
    const FileError error = ReplaceFile(to, [&](TFile& file) { return CopyContent(source, file); });
    if (error != FileError::None)
        return error;
    TakeOverDate(old, fresh);
    if (CheckChange(old) == FileError::ReadOnly)
        SetReadOnly(to, true);
    return FileError::None;
}

} // namespace host
