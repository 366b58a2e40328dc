/*
 * Doubles, compares, exchanges and removes whole folder trees by their native paths. A folder is
 * changed by way of a copy: DoubleFolder makes it, mostly of second names for the same files, and
 * ReplaceFolder later swaps it with the original. Before the swap the old content, or what differs
 * in it, is doubled into the trash, and taken back if something fails. The recursive helpers look
 * at links themselves and not at what they lead to, so nothing outside the tree is walked or
 * removed. They stop at the first error and hand it up.
 */
#include "platform/host/files/trees.h"

#include "platform/host/files/disk.h"

#include <algorithm>
#include <array>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sys/stat.h>

namespace fs = std::filesystem;

namespace host {

namespace {

using disk::Links;

// Reading rights are enough to flush, and this way it works for folders as well. The file is
// closed in either case; an error in flushing counts before one in closing.
FileError Flushed(const std::string& native)
{
    int file = -1;
    if (const FileError error = disk::Open(native, O_RDONLY, file); error != FileError::None)
        return error;
    const FileError flushed = disk::Flush(file), closed = disk::Close(file);
    return flushed == FileError::None ? closed : flushed;
}

void TakeOverTimes(const struct stat& status, const std::string& to)
{
    const std::array<timespec, 2> times = {status.st_atim, status.st_mtim};
    // Not following links matters here: otherwise the date would land on the file that a copied
    // link leads to.
    utimensat(AT_FDCWD, to.c_str(), times.data(), AT_SYMLINK_NOFOLLOW);
}

// For a disk that cannot give a file a second name. What is neither a file nor a link holds nothing.
FileError CopyEntry(const struct stat& status, const std::string& from, const std::string& to)
{
    if (!S_ISREG(status.st_mode) && !S_ISLNK(status.st_mode))
        return FileError::None;
    std::error_code error;
    // A link is copied as a link. Without this option its target would be copied in its place.
    fs::copy(from, to, fs::copy_options::copy_symlinks, error);
    if (error)
        return disk::ErrorOf(error.value());
    TakeOverTimes(status, to);
    // A link is not flushed, since opening it would open what it leads to.
    return S_ISREG(status.st_mode) ? Flushed(to) : FileError::None;
}

// Compares in blocks of 64 KB. A short last block ends the loop by itself, and both files must
// have come to their end: one that could not be opened or read has not, and counts as different.
// Two files of exactly 65536 bytes take a second, empty round.
bool SameContent(const std::string& one, const std::string& other)
{
    std::ifstream first(one, std::ios::binary), second(other, std::ios::binary);
    std::array<char, 65536> here = {}, there = {};
    while (first && second) {
        first.read(here.data(), here.size());
        second.read(there.data(), there.size());
        if (first.gcount() != second.gcount() ||
            !std::equal(here.begin(), here.begin() + first.gcount(), there.begin()))
            return false;
    }
    return first.eof() && second.eof();
}

bool SameEntry(const struct stat& one, const std::string& path, const std::string& otherPath)
{
    struct stat other = {};
    if (disk::Status(otherPath, other, Links::Show) != FileError::None)
        return false;
    // Two names of one file, the usual case after DoubleFolder. This spares reading the content of
    // all that was not changed.
    if (one.st_ino == other.st_ino && one.st_dev == other.st_dev)
        return true;
    std::error_code error;
    // Links are the same when they say the same target, whether or not it exists.
    if (S_ISLNK(one.st_mode))
        return S_ISLNK(other.st_mode) && fs::read_symlink(path, error) == fs::read_symlink(otherPath, error);
    // Size first, as it costs nothing, and content last. Dates and rights do not count. A folder
    // against a file is never the same.
    return S_ISREG(one.st_mode) && S_ISREG(other.st_mode) && one.st_size == other.st_size &&
           SameContent(path, otherPath);
}

// Doubles in the trash what `old` holds and `fresh` does not.
FileError KeepChanges(const std::string& old, const std::string& fresh, InTrash& kept)
{
    // Walks the old folder alone, so what is new in `fresh` is not looked at. If the old one holds
    // A, B and SUB, and the new one the same A, another B and no SUB, then B and the whole of SUB
    // are doubled, and A is not.
    std::vector<disk::Entry> entries;
    FileError error = disk::ReadFolder(old, entries);
    for (size_t i = 0; i < entries.size() && error == FileError::None; ++i) {
        const std::string path = old + '/' + entries[i].Name, now = fresh + '/' + entries[i].Name;
        struct stat status = {}, other = {};
        if ((error = disk::Status(path, status, Links::Show)) != FileError::None)
            break;
        const bool bothFolders = S_ISDIR(status.st_mode) && disk::Status(now, other, Links::Show) == FileError::None &&
                                 S_ISDIR(other.st_mode);
        if (bothFolders)
            error = KeepChanges(path, now, kept);
        else if (!SameEntry(status, path, now))
            error = kept.Double(path);
    }
    return error;
}

} // namespace

// What another program has removed meanwhile is gone as well.
FileError RemoveAll(const std::string& path)
{
    struct stat status = {};
    std::vector<disk::Entry> entries;
    FileError error = disk::Status(path, status, Links::Show);
    if (error == FileError::None && S_ISDIR(status.st_mode)) {
        // Entries cannot be deleted from a folder that its owner may not write to, so the owner
        // gets all rights first.
        if (!(status.st_mode & S_IWUSR))
            chmod(path.c_str(), status.st_mode | S_IRWXU);
        error = disk::ReadFolder(path, entries);
    }
    for (size_t i = 0; i < entries.size() && error == FileError::None; ++i)
        error = RemoveAll(path + '/' + entries[i].Name);
    // A folder goes after its entries, as only an empty one can be deleted. If an entry stays, so
    // do the folders above it.
    if (error == FileError::None)
        error = disk::Delete(path);
    return error == FileError::NotFound ? FileError::None : error;
}

// Gives files a second name and makes folders anew. What was made before a failure stays; Move and
// InTrash::Double clear it away themselves.
FileError DoubleTree(const std::string& from, const std::string& to)
{
    struct stat status = {};
    if (const FileError error = disk::Status(from, status, Links::Show); error != FileError::None)
        return error;
    if (!S_ISDIR(status.st_mode)) {
        const FileError linked = disk::Link(from, to);
        // A name that is taken is an error and is not overwritten. For other failures of the link
        // a real copy is tried.
        return linked == FileError::None || linked == FileError::Exists ? linked : CopyEntry(status, from, to);
    }
    std::vector<disk::Entry> entries;
    FileError error = disk::ReadFolder(from, entries);
    if (error == FileError::None)
        error = disk::MakeFolder(to);
    for (size_t i = 0; i < entries.size() && error == FileError::None; ++i)
        error = DoubleTree(from + '/' + entries[i].Name, to + '/' + entries[i].Name);
    if (error != FileError::None)
        return error;
    // Rights and times come after the entries: a folder without the right to write would take
    // none, and each new entry would change its date.
    chmod(to.c_str(), status.st_mode & 07777);
    TakeOverTimes(status, to);
    return Flushed(to);
}

std::string RealFolder(std::string_view path)
{
    std::string native;
    std::error_code error;
    const bool link = Locate(path, native) == FileError::None && fs::is_symlink(native, error);
    const std::string real = link ? FromNativePath(fs::canonical(native, error).string()) : "";
    // FromNativePath gives nothing for a target that no path can say; then the path as given has
    // to do.
    return real.empty() ? FullPath(path) : real;
}

FileError DoubleFolder(std::string_view path, std::string_view copy)
{
    std::string from, to;
    if (const FileError found = LocateFolder(path, from); found != FileError::None)
        return found;
    // Here NotFound is the good case: the place of the copy must be free.
    if (const FileError found = Locate(copy, to); found != FileError::NotFound)
        return found == FileError::None ? FileError::Exists : found;
    return DoubleTree(from, to);
}

FileError ReplaceFolder(std::string_view fresh, std::string_view place, ToTrash old)
{
    std::string from, to;
    FileError error = LocateFolder(fresh, from);
    if (error == FileError::None)
        error = LocateFolder(place, to);
    if (error != FileError::None)
        return error;
    InTrash kept;
    // Both folders are still in their places here, so a failure can be undone by emptying the
    // trash of what was just put there.
    error = old == ToTrash::Whole ? kept.Double(to) : KeepChanges(to, from, kept);
    // From here on the names are exchanged: `to` leads to the new folder and `from` to the old
    // one, which is why `from` is removed below.
    if (error == FileError::None)
        error = disk::Swap(from, to);
    if (error != FileError::None) {
        kept.TakeBack();
        return error;
    }
    error = disk::FlushFolderOf(to);
    RemoveAll(from); // all of it has another name by now; what cannot go is hidden, and goes the next time
    return error;
}

FileError DropFolder(std::string_view path)
{
    std::string native;
    const FileError found = LocateFolder(path, native);
    return found == FileError::None ? disk::Settled(RemoveAll(native), native) : found;
}

FileError TrashFolder(std::string_view path)
{
    std::string native;
    const FileError found = LocateFolder(path, native);
    return found == FileError::None ? MoveToTrash(native) : found;
}

} // namespace host
