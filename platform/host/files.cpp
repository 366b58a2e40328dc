/*
 * Works on files and folders named by the program's own paths: Locate turns each into the host's
 * writing, then the operation checks what it may touch and answers with its result. Renaming and
 * deleting go through host::disk. Folders are removed from the inside out, and moving a file
 * between file systems becomes a copy followed by a deletion. ReadInfo serves both the single
 * queries and the listing.
 */
#include "platform/host/files.h"

#include "platform/host/disk.h"
#include "platform/host/text.h"

#include <algorithm>
#include <cerrno>
#include <dirent.h>
#include <fcntl.h>
#include <filesystem>
#include <memory>
#include <sys/stat.h>

namespace fs = std::filesystem;

namespace host {

namespace {

std::string LastName(const std::string& path)
{
    return path.substr(path.find_last_of("/\\") + 1);
}

FileError ReadInfo(const std::string& native, FileInfo& info)
{
    struct statx status = {};
    constexpr unsigned wanted = STATX_BASIC_STATS | STATX_BTIME;
    // statx follows links, so size and times are those of the target; only lstat below sees the
    // link itself.
    if (statx(AT_FDCWD, native.c_str(), 0, wanted, &status) != 0)
        return disk::ErrorOf(errno);
    struct stat itself = {};
    info.Name = FromUtf8(LastName(native));
    info.Size = static_cast<int64_t>(status.stx_size);
    info.Folder = S_ISDIR(status.stx_mode);
    info.ReadOnly = !info.Folder && !(status.stx_mode & S_IWUSR);
    info.Link = lstat(native.c_str(), &itself) == 0 && S_ISLNK(itself.st_mode);
    info.Changed.Seconds = status.stx_mtime.tv_sec;
    info.Used.Seconds = status.stx_atime.tv_sec;
    // A copy is born later than what it holds.
    const bool hasBirth = status.stx_mask & STATX_BTIME;
    // Born at 2000 but changed at 1500 gives 1500; without a known birth the time of change
    // serves.
    info.Created.Seconds = hasBirth ? std::min(status.stx_btime.tv_sec, status.stx_mtime.tv_sec) : info.Changed.Seconds;
    return FileError::None;
}

// A name that a path of the system can say.
bool IsReachable(std::string_view native)
{
    const std::string name = FromUtf8(native);
    // The way there and back must give the same bytes, or no path could name the file. A backslash
    // in a host's name would be read as a separator.
    return ToUtf8(name) == native && name.find('\\') == std::string::npos && name.back() != ' ' && name.back() != '.';
}

// As on old machines: "NAME.*" and "*.*" find names without a dot, and "*." finds only those.
bool IsListed(const std::string& name, std::string_view mask)
{
    return MatchMask(name, mask) || (name.find('.') == std::string::npos && MatchMask(name + '.', mask));
}

std::vector<std::string> EntriesOf(const std::string& native)
{
    std::vector<std::string> names;
    // A folder that cannot be read gives no names, like an empty one; RemoveAll meets the error
    // itself when it opens the folder.
    const std::unique_ptr<DIR, int (*)(DIR*)> folder(opendir(native.c_str()), closedir);
    while (const dirent* entry = folder ? readdir(folder.get()) : nullptr)
        names.emplace_back(entry->d_name);
    return names;
}

bool IsDriveRoot(std::string_view path)
{
    return FullPath(path).size() == 3;
}

// Locates a folder that is to go.
FileError LocateFolder(std::string_view path, std::string& native)
{
    const FileError found = Locate(path, native);
    if (found != FileError::None)
        return found;
    // symlink_status does not follow links, so a link to a folder is refused and its target is
    // left alone.
    return IsDriveRoot(path) || !fs::is_directory(fs::symlink_status(native)) ? FileError::Denied : FileError::None;
}

// What a replacement that was broken off has left.
bool IsLeftover(std::string_view name)
{
    return name.starts_with('.') && name.ends_with(".new");
}

bool HoldsOnlyLeftovers(const std::vector<std::string>& names)
{
    return std::all_of(names.begin(), names.end(),
                       [](const std::string& name) { return name == "." || name == ".." || IsLeftover(name); });
}

FileError FindReadOnly(const fs::path& folder)
{
    std::error_code error;
    // Links are passed over, because deleting one does not touch the file it points to.
    for (const auto& entry : fs::recursive_directory_iterator(folder, error))
        if (entry.is_regular_file(error) && !entry.is_symlink(error) && CheckChange(entry.path()) != FileError::None)
            return FileError::ReadOnly;
    return error ? disk::ErrorOf(error.value()) : FileError::None;
}

FileError RemoveAll(const fs::path& path)
{
    std::error_code error;
    // A link to a folder goes to Delete as a link. A real folder must be emptied first, since
    // Delete takes only an empty one. The first failure ends the walk, and what is gone by then
    // stays gone.
    if (fs::is_directory(fs::symlink_status(path, error))) {
        for (const auto& entry : fs::directory_iterator(path, error))
            if (const FileError failed = RemoveAll(entry.path()); failed != FileError::None)
                return failed;
        if (error)
            return disk::ErrorOf(error.value());
    }
    return disk::Delete(path.string());
}

FileError MoveToOtherDrive(std::string_view from, const std::string& source, std::string_view to)
{
    if (fs::is_directory(source))
        return FileError::OtherDrive;
    const FileError copied = CopyFile(from, to);
    // The source goes only after a successful copy; if its deletion fails, both files exist.
    return copied == FileError::None ? disk::Delete(source) : copied;
}

} // namespace

FileError CheckChange(const std::string& native)
{
    struct stat status = {};
    if (stat(native.c_str(), &status) != 0)
        return FileError::None;
    if (S_ISDIR(status.st_mode))
        return FileError::Denied;
    // Looks at the owner's write bit, the same that SetReadOnly sets and clears, and not at what
    // this process may do.
    return status.st_mode & S_IWUSR ? FileError::None : FileError::ReadOnly;
}

bool FileExists(std::string_view path)
{
    FileInfo info;
    return GetFileInfo(path, info) == FileError::None && !info.Folder;
}

bool FolderExists(std::string_view path)
{
    FileInfo info;
    return GetFileInfo(path, info) == FileError::None && info.Folder;
}

FileError GetFileInfo(std::string_view path, FileInfo& info)
{
    std::string native;
    const FileError found = Locate(path, native);
    return found == FileError::None ? ReadInfo(native, info) : found;
}

std::vector<FileInfo> ListFolder(std::string_view folder, std::string_view mask, ListKind kind)
{
    std::vector<FileInfo> list;
    std::string native;
    if (Locate(folder.empty() ? "." : folder, native) != FileError::None)
        return list;
    for (const std::string& name : EntriesOf(native)) {
        FileInfo info;
        // The leading dot hides "." and "..", the host's hidden files and what IsLeftover knows.
        // An entry that vanishes before ReadInfo is left out as well.
        if (name[0] == '.' || !IsReachable(name) || !IsListed(FromUtf8(name), mask) ||
            ReadInfo(native + '/' + name, info) != FileError::None)
            continue;
        if (kind == ListKind::Both || info.Folder == (kind == ListKind::Folders))
            list.push_back(std::move(info));
    }
    std::sort(list.begin(), list.end(), [](const FileInfo& a, const FileInfo& b) {
        const int order = CompareNoCase(a.Name, b.Name);
        // The host can hold "a.txt" and "A.TXT" side by side; the exact comparison gives them a
        // fixed order.
        return order != 0 ? order < 0 : a.Name < b.Name;
    });
    return list;
}

FileError SetReadOnly(std::string_view path, bool readOnly)
{
    std::string native;
    if (const FileError found = Locate(path, native); found != FileError::None)
        return found;
    struct stat status = {};
    if (stat(native.c_str(), &status) != 0)
        return disk::ErrorOf(errno);
    if (S_ISDIR(status.st_mode))
        return FileError::Denied;
    // Setting clears the write bits of all, clearing returns only the owner's: 0664 becomes 0444
    // and then 0644.
    const mode_t mode = readOnly ? status.st_mode & ~0222u : status.st_mode | S_IWUSR;
    return chmod(native.c_str(), mode & 07777) == 0 ? FileError::None : disk::ErrorOf(errno);
}

FileError DeleteFile(std::string_view path)
{
    std::string native;
    if (const FileError found = Locate(path, native); found != FileError::None)
        return found;
    const FileError refused = CheckChange(native);
    return refused == FileError::None ? disk::Delete(native) : refused;
}

FileError MoveFile(std::string_view from, std::string_view to, Existing target)
{
    std::string source, destination;
    if (const FileError found = Locate(from, source); found != FileError::None)
        return found;
    if (IsDriveRoot(from) || IsDriveRoot(to))
        return FileError::Denied;
    const FileError found = Locate(to, destination);
    if (found != FileError::None && found != FileError::NotFound)
        return found;
    // With "a.txt" on the disk, a move to "A.TXT" locates the same file. The destination then
    // takes the wanted spelling, or the renaming would have nothing to do.
    if (found == FileError::None && source == destination) // at most the letter case changes
        destination = source.substr(0, source.rfind('/') + 1) + ToUtf8(LastName(FullPath(to)));
    else if (found == FileError::None && target == Existing::Refuse)
        return FileError::Exists;
    else if (const FileError refused = CheckChange(destination); refused != FileError::None)
        return refused;
    if (source == destination)
        return FileError::None;

    const bool replace = target == Existing::Replace;
    // Keep repeats the refusal at the moment of renaming, in case the name has been taken since
    // Locate.
    const FileError error = disk::Rename(source, destination, replace ? disk::Target::Replace : disk::Target::Keep);
    return error == FileError::OtherDrive ? MoveToOtherDrive(from, source, to) : error;
}

FileError CreateFolder(std::string_view path)
{
    std::string native;
    const FileError found = Locate(path, native);
    if (found != FileError::NotFound)
        return found == FileError::None ? FileError::Exists : found;
    if (IsDriveRoot(path))
        return FileError::NotFound;
    const std::string full = FullPath(path);
    // For "C:\A\B" this is "C:\A", and for "C:\A" it is "C:\", as 3 keeps the slash of the root.
    // The recursion ends at a folder that exists or at a missing root.
    const FileError parent = CreateFolder(full.substr(0, std::max<size_t>(full.rfind('\\'), 3)));
    if (parent != FileError::None && parent != FileError::Exists)
        return parent;
    return mkdir(native.c_str(), 0777) == 0 ? FileError::None : disk::ErrorOf(errno);
}

FileError RemoveFolder(std::string_view path)
{
    std::string native;
    if (const FileError found = LocateFolder(path, native); found != FileError::None)
        return found;
    const std::vector<std::string> names = EntriesOf(native);
    // ListFolder does not show leftovers, so a folder holding nothing else looks empty and goes
    // together with them; other hidden files keep it.
    return HoldsOnlyLeftovers(names) ? RemoveAll(native) : FileError::NotEmpty;
}

FileError RemoveTree(std::string_view path)
{
    std::string native;
    if (const FileError found = LocateFolder(path, native); found != FileError::None)
        return found;
    // Looked for before anything is deleted, so one read-only file keeps the whole tree.
    const FileError marked = FindReadOnly(native);
    return marked == FileError::None ? RemoveAll(native) : marked;
}

FileError ReadWholeFile(std::string_view path, std::string& content)
{
    TFile file;
    if (const FileError error = file.Open(path, TFile::Access::Read); error != FileError::None)
        return error;
    content.resize(static_cast<size_t>(std::max<int64_t>(file.Length(), 0)));
    // Cut to what was really read, which is less if the file became shorter or the reading failed.
    content.resize(file.Read(content.data(), content.size()));
    return file.Error();
}

} // namespace host
