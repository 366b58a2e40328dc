/*
 * Lists, makes and removes folders for paths of the system, working on the native folders behind
 * them. Paths are first turned into native ones by Locate, then the entries are read raw and
 * looked at one by one. Removal goes by way of LocateFolder, which refuses drive roots, links and
 * files. RemoveTree looks through the whole tree before it deletes anything, while RemoveFolder
 * takes a folder that is empty but for leftovers of broken-off replacements.
 */
#include "platform/host/disk.h"
#include "platform/host/text.h"

#include <algorithm>
#include <cerrno>
#include <dirent.h>
#include <memory>
#include <sys/stat.h>

namespace host {

namespace {

struct Entry
{
    std::string Name; // in the host's own writing
    // The kind as the folder itself tells it, a hint at best: some file systems say DT_UNKNOWN for
    // everything.
    unsigned char Type;
};

// Adds to `entries` and leaves out the folder itself and its parent; with those two, the recursion
// below would never end. The folder is closed on the way out, whichever way that is.
FileError ReadEntries(const std::string& folder, std::vector<Entry>& entries)
{
    const std::unique_ptr<DIR, int (*)(DIR*)> open(opendir(folder.c_str()), closedir);
    if (!open)
        return disk::ErrorOf(errno);
    while (const dirent* entry = readdir(open.get()))
        if (const std::string_view name = entry->d_name; name != "." && name != "..")
            entries.push_back({std::string(name), entry->d_type});
    return FileError::None;
}

// As on old machines: "NAME.*" and "*.*" find names without a dot, and "*." finds only those.
bool IsListed(const std::string& name, std::string_view mask)
{
    // README does not fit "*.*", but "README." does. For "*." the added dot lets README through,
    // while A.TXT has a dot already and is not tried again.
    return MatchMask(name, mask) || (name.find('.') == std::string::npos && MatchMask(name + '.', mask));
}

// Whether it is worth asking the machine what an entry is, which takes most of the time in large folders.
bool MayBe(ListKind kind, unsigned char type)
{
    // Links and unknown kinds pass for either list, as only ReadInfo can tell what they are. What
    // is surely of the wrong kind is dropped here.
    return !(kind == ListKind::Files && type == DT_DIR) && !(kind == ListKind::Folders && type == DT_REG);
}

// Locates a folder that is to go.
FileError LocateFolder(std::string_view path, std::string& native)
{
    if (const FileError found = Locate(path, native); found != FileError::None)
        return found;
    FileInfo info;
    // ReadInfo must succeed and show a real folder. A link to one is denied, or RemoveFolder would
    // empty the folder behind it.
    const bool removable = ReadInfo(native, info) == FileError::None && info.Folder && !info.Link;
    return removable && !IsDriveRoot(path) ? FileError::None : FileError::Denied;
}

// What a replacement that was broken off has left.
bool IsLeftover(const Entry& entry)
{
    return entry.Name.starts_with('.') && entry.Name.ends_with(".new");
}

// Whether a tree can go: each folder in it can be read, and no file bears the mark.
FileError CheckTree(const std::string& folder)
{
    // Stops at the first obstacle and reports it. RemoveTree asks this first, so that one marked
    // file deep down keeps the whole tree from being half removed.
    std::vector<Entry> entries;
    FileError error = ReadEntries(folder, entries);
    for (size_t i = 0; i < entries.size() && error == FileError::None; ++i) {
        const std::string path = folder + '/' + entries[i].Name;
        FileInfo info;
        // A link goes as itself, so neither the mark nor the content of what it leads to matters.
        if (ReadInfo(path, info) != FileError::None || info.Link)
            continue;
        error = info.Folder ? CheckTree(path) : info.ReadOnly ? FileError::ReadOnly : FileError::None;
    }
    return error;
}

// What another program has removed meanwhile is gone as well.
FileError RemoveAll(const std::string& path)
{
    struct stat status = {};
    std::vector<Entry> entries;
    FileError error = FileError::None;
    // lstat does not follow links, so a link is deleted and its target left alone. An entry that
    // has vanished goes on to Delete, whose NotFound counts as success below.
    if (lstat(path.c_str(), &status) == 0 && S_ISDIR(status.st_mode))
        error = ReadEntries(path, entries);
    for (size_t i = 0; i < entries.size() && error == FileError::None; ++i)
        error = RemoveAll(path + '/' + entries[i].Name);
    if (error == FileError::None)
        error = disk::Delete(path);
    return error == FileError::NotFound ? FileError::None : error;
}

} // namespace

// An empty `folder` means the current one. A folder that cannot be found or read gives an empty
// list, not an error.
std::vector<FileInfo> ListFolder(std::string_view folder, std::string_view mask, ListKind kind)
{
    std::string native;
    std::vector<Entry> entries;
    if (Locate(folder.empty() ? "." : folder, native) == FileError::None)
        ReadEntries(native, entries);
    std::vector<FileInfo> list;
    for (const auto& [name, type] : entries) {
        FileInfo info;
        // The cheap tests stand first and ReadInfo last, since it asks the disk for each entry.
        // The mask is compared with the name in Windows-1252, so CanBeSaid has to come before
        // FromUtf8.
        if (name[0] == '.' || !MayBe(kind, type) || !CanBeSaid(name) || !IsListed(FromUtf8(name), mask) ||
            ReadInfo(native + '/' + name, info) != FileError::None)
            continue;
        // Only now is the kind certain, also for entries that MayBe let through as unknown.
        if (kind == ListKind::Both || info.Folder == (kind == ListKind::Folders))
            list.push_back(std::move(info));
    }
    std::sort(list.begin(), list.end(), [](const FileInfo& a, const FileInfo& b) {
        const int order = CompareNoCase(a.Name, b.Name);
        // Names that differ in case alone are ordered by their bytes, so the list does not depend
        // on the order in which the disk gives them.
        return order != 0 ? order < 0 : a.Name < b.Name;
    });
    return list;
}

// Makes missing parents as well, from the top down. NotFound is the one answer with which it goes
// on.
FileError CreateFolder(std::string_view path)
{
    std::string native;
    const FileError found = Locate(path, native);
    if (found != FileError::NotFound)
        return found == FileError::None ? FileError::Exists : found;
    // Ends the recursion: a drive whose root is missing cannot be made.
    if (IsDriveRoot(path))
        return FileError::NotFound;
    const std::string full = FullPath(path);
    // Keeps the backslash of a root: `C:\A` has its last one at 2, and 3 characters give `C:\`.
    // For `C:\A\B` it is at 4, which gives `C:\A`. A parent that exists already is the usual case.
    const FileError parent = CreateFolder(full.substr(0, std::max<size_t>(full.rfind('\\'), 3)));
    if (parent != FileError::None && parent != FileError::Exists)
        return parent;
    return mkdir(native.c_str(), 0777) == 0 ? FileError::None : disk::ErrorOf(errno);
}

FileError RemoveFolder(std::string_view path)
{
    std::string native;
    std::vector<Entry> entries;
    if (const FileError found = LocateFolder(path, native); found != FileError::None)
        return found;
    if (const FileError read = ReadEntries(native, entries); read != FileError::None)
        return read;
    // Anything else, hidden files too, keeps the folder, and then the leftovers stay as well. An
    // empty folder passes.
    if (!std::all_of(entries.begin(), entries.end(), IsLeftover))
        return FileError::NotEmpty;
    for (const Entry& entry : entries)
        disk::Delete(native + '/' + entry.Name);
    return disk::Delete(native); // refuses what another program has put there meanwhile
}

FileError RemoveTree(std::string_view path)
{
    std::string native;
    if (const FileError found = LocateFolder(path, native); found != FileError::None)
        return found;
    const FileError refused = CheckTree(native);
    return refused == FileError::None ? RemoveAll(native) : refused;
}

} // namespace host
