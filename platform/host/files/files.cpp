/*
 * Answers questions about files and folders named by drive paths, and deletes, moves, marks and
 * reads them. A path is first turned into a native one, by Locate for a question and by
 * LocateToChange for a change, and the work is done on that. CheckChange stands before deleting a
 * file or replacing another one. Deletions and moves finish with disk::Settled, which flushes the
 * folder so that the changed entry outlasts a power cut.
 */
#include "platform/host/files/files.h"

#include "platform/host/files/disk.h"
#include "platform/host/text.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>

namespace host {

namespace {

// Takes both kinds of slash, as it gets native and drive paths. Without a slash, npos + 1 is 0 and
// the whole text is the name.
std::string LastName(const std::string& path)
{
    return path.substr(path.find_last_of("/\\") + 1);
}

// Whom the folder of a file lets replace it, as the bits of those who may write it.
mode_t WritersOfFolder(const std::string& native)
{
    struct stat folder = {};
    const bool known = stat(native.substr(0, native.rfind('/') + 1).c_str(), &folder) == 0;
    // In a folder with the sticky bit, write permission does not let people replace each other's
    // files, so it counts for nobody.
    return known && !(folder.st_mode & S_ISVTX) ? folder.st_mode & 0222 : 0;
}

FileError MoveToOtherDrive(std::string_view from, const std::string& source, std::string_view to)
{
    FileInfo info;
    if (const FileError error = ReadInfo(source, info); error != FileError::None)
        return error;
    // Folders are not copied here; the caller gets OtherDrive back.
    if (info.Folder)
        return FileError::OtherDrive;
    const FileError copied = CopyFile(from, to);
    // The source goes only after the copy has succeeded, so a failure leaves at least the source
    // in place.
    return copied == FileError::None ? disk::Settled(disk::Delete(source), source) : copied;
}

Presence AskFor(std::string_view path, bool folder)
{
    FileInfo info;
    const FileError error = GetFileInfo(path, info);
    if (error == FileError::None)
        return info.Folder == folder ? Presence::There : Presence::NotThere;
    // A name that cannot exist is as good as absent. Other failures, such as a denied folder,
    // prove nothing and give Unknown.
    return error == FileError::NotFound || error == FileError::BadName ? Presence::NotThere : Presence::Unknown;
}

} // namespace

FileError ReadInfo(const std::string& native, FileInfo& info)
{
    if (const FileError broken = disk::Announce({disk::Call::Ask, -1, native}); broken != FileError::None)
        return broken;
    struct statx status = {};
    constexpr unsigned wanted = STATX_BASIC_STATS | STATX_BTIME;
    // The first call looks at the entry itself to learn whether it is a link, the second replaces
    // the result with that of its target. Size, dates and kind thus describe the target, and a
    // link leading nowhere ends as NotFound.
    if (statx(AT_FDCWD, native.c_str(), AT_SYMLINK_NOFOLLOW, wanted, &status) != 0)
        return disk::ErrorOf(errno);
    info.Link = S_ISLNK(status.stx_mode);
    if (info.Link && statx(AT_FDCWD, native.c_str(), 0, wanted, &status) != 0)
        return disk::ErrorOf(errno);
    info.Name = FromUtf8(LastName(native));
    info.Size = static_cast<int64_t>(status.stx_size);
    info.Folder = S_ISDIR(status.stx_mode);
    // A link that leads out is not read-only whatever its target says, because a change replaces
    // the link and leaves the target alone.
    info.ReadOnly = !info.Folder && !(status.stx_mode & S_IWUSR) && !(info.Link && IsLinkOut(native));
    info.Changed.Seconds = status.stx_mtime.tv_sec;
    info.Used.Seconds = status.stx_atime.tv_sec;
    // A copy is born later than what it holds.
    const bool hasBirth = status.stx_mask & STATX_BTIME;
    // A copy born at 200 of a file changed at 100 is given 100. Where the file system knows no
    // birth, the time of the last change stands in.
    info.Created.Seconds = hasBirth ? std::min(status.stx_btime.tv_sec, status.stx_mtime.tv_sec) : info.Changed.Seconds;
    return FileError::None;
}

FileError CheckChange(const std::string& native)
{
    struct stat status = {};
    // Such a link is judged by its own bits, and Linux gives links every write bit, so it passes.
    const disk::Links links = IsLinkOut(native) ? disk::Links::Show : disk::Links::Follow;
    if (const FileError error = disk::Status(native, status, links); error != FileError::None)
        return error == FileError::NotFound ? FileError::None : error;
    if (S_ISDIR(status.st_mode))
        return FileError::Denied;
    return status.st_mode & S_IWUSR ? FileError::None : FileError::ReadOnly;
}

Presence AskForFile(std::string_view path)
{
    return AskFor(path, false);
}

Presence AskForFolder(std::string_view path)
{
    return AskFor(path, true);
}

bool FileExists(std::string_view path)
{
    return AskForFile(path) == Presence::There;
}

bool FolderExists(std::string_view path)
{
    return AskForFolder(path) == Presence::There;
}

FileError GetFileInfo(std::string_view path, FileInfo& info)
{
    std::string native;
    const FileError found = Locate(path, native);
    return found == FileError::None ? ReadInfo(native, info) : found;
}

FileError SetReadOnly(std::string_view path, bool readOnly)
{
    std::string native;
    if (const FileError found = LocateToChange(path, native); found != FileError::None)
        return found;
    if (IsLinkOut(native))
        return FileError::None; // the mark would be another's
    struct stat status = {};
    if (const FileError error = disk::Status(native, status); error != FileError::None)
        return error;
    if (S_ISDIR(status.st_mode))
        return FileError::Denied;
    // Locking took the bit from all; a file that several people share is theirs again afterwards.
    const mode_t readers = status.st_mode & 0444;
    // The owner gets the bit back, others only if they may read the file and write in its folder.
    // File 0444 in folder 0775: 0444 >> 1 is 0222, the folder allows 0220, so the file becomes
    // 0664.
    const mode_t writers = S_IWUSR | (readers >> 1 & WritersOfFolder(native));
    const mode_t mode = readOnly ? status.st_mode & ~0222u : status.st_mode | writers;
    // The mask removes the bits for the kind of file, which st_mode holds beside the permissions.
    if (chmod(native.c_str(), mode & 07777) != 0)
        return disk::ErrorOf(errno);
    // Some memory sticks take the call and change nothing.
    return CheckChange(native) == (readOnly ? FileError::ReadOnly : FileError::None) ? FileError::None
                                                                                     : FileError::Denied;
}

FileError SetFileDate(std::string_view path, FileTime date)
{
    std::string native;
    if (const FileError found = LocateToChange(path, native); found != FileError::None)
        return found;
    // The first is the time of last use, the second that of the last change. A link gets the date
    // itself, not its target.
    const std::array<timespec, 2> times = {timespec{date.Seconds, 0}, timespec{date.Seconds, 0}};
    return utimensat(AT_FDCWD, native.c_str(), times.data(), AT_SYMLINK_NOFOLLOW) == 0 ? FileError::None
                                                                                       : disk::ErrorOf(errno);
}

FileError DeleteFile(std::string_view path)
{
    std::string native;
    if (const FileError found = LocateToChange(path, native); found != FileError::None)
        return found;
    const FileError refused = CheckChange(native);
    return refused == FileError::None ? disk::Settled(disk::Delete(native), native) : refused;
}

FileError MoveFile(std::string_view from, std::string_view to, Existing target)
{
    std::string source, destination;
    if (const FileError found = LocateToChange(from, source); found != FileError::None)
        return found;
    if (IsDriveRoot(from) || IsDriveRoot(to))
        return FileError::Denied;
    const FileError found = LocateToChange(to, destination);
    if (found != FileError::None && found != FileError::NotFound)
        return found;
    const bool isItself = found == FileError::None && source == destination; // at most the letter case changes
    // The located path bears the name as it is on the disk, so the new spelling must come from
    // `to`. Moving `a.txt` to `A.TXT` finds `/d/a.txt` for both and makes the destination
    // `/d/A.TXT`.
    if (isItself)
        destination = source.substr(0, source.rfind('/') + 1) + ToUtf8(LastName(FullPath(to)));
    else if (found == FileError::None && target == Existing::Refuse)
        return FileError::Exists;
    else if (const FileError refused = CheckChange(destination); refused != FileError::None)
        return refused;
    if (source == destination)
        return FileError::None;

    // Some disks take both names for one, and would refuse the second as taken.
    const bool replace = target == Existing::Replace || isItself;
    // Keep also refuses a file that another program has put there since the destination was
    // located.
    const FileError error = disk::Rename(source, destination, replace ? disk::Target::Replace : disk::Target::Keep);
    if (error == FileError::OtherDrive)
        return MoveToOtherDrive(from, source, to);
    // The folder with the new name is flushed before the one that loses the old name. A failed
    // rename passes through both without a flush.
    return disk::Settled(disk::Settled(error, destination), source);
}

FileError ReadWholeFile(std::string_view path, std::string& content)
{
    TFile file;
    if (const FileError error = file.Open(path, TFile::Access::Read); error != FileError::None)
        return error;
    // A length of -1 counts as 0 here, and its error stays noted in the file.
    content.resize(static_cast<size_t>(std::max<int64_t>(file.Length(), 0)));
    // Cuts the text to what really came, should the file have become shorter. After a failed read
    // the part before it remains in `content`, so the result must be checked.
    content.resize(file.Read(content.data(), content.size()));
    return file.Error();
}

} // namespace host
