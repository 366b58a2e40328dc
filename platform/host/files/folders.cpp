#include "platform/host/files/disk.h"
#include "platform/host/files/trees.h"
#include "platform/host/text.h"

#include <algorithm>
#include <dirent.h>
#include <sys/stat.h>

namespace host {

namespace {

using disk::Entry;

// As on old machines: "NAME.*" and "*.*" find names without a dot, and "*." finds only those.
bool IsListed(const std::string& name, std::string_view mask)
{
    return MatchMask(name, mask) || (name.find('.') == std::string::npos && MatchMask(name + '.', mask));
}

// Whether it is worth asking the machine what an entry is, which takes most of the time in large folders.
bool MayBe(ListKind kind, unsigned char type)
{
    return !(kind == ListKind::Files && type == DT_DIR) && !(kind == ListKind::Folders && type == DT_REG);
}

// An entry that has gone meanwhile, or a link to what is gone or closed to us.
bool LeadsNowhere(FileError error)
{
    return error == FileError::NotFound || error == FileError::BadName || error == FileError::Denied;
}

// What a replacement that was broken off has left.
bool IsLeftover(const Entry& entry)
{
    return entry.Name.starts_with('.') && entry.Name.ends_with(".new");
}

} // namespace

// Locates a folder that is to go.
FileError LocateFolder(std::string_view path, std::string& native)
{
    if (const FileError found = LocateToChange(path, native); found != FileError::None)
        return found;
    FileInfo info;
    const bool removable = ReadInfo(native, info) == FileError::None && info.Folder && !info.Link;
    return removable && !IsDriveRoot(path) ? FileError::None : FileError::Denied;
}

// Whether a tree can go: each folder in it can be read, and no file bears the mark.
FileError CheckTree(const std::string& folder)
{
    std::vector<Entry> entries;
    FileError error = disk::ReadFolder(folder, entries);
    for (size_t i = 0; i < entries.size() && error == FileError::None; ++i) {
        const std::string path = folder + '/' + entries[i].Name;
        FileInfo info;
        const FileError known = ReadInfo(path, info);
        if (known != FileError::None && !LeadsNowhere(known))
            return known;
        if (known != FileError::None || info.Link)
            continue;
        error = info.Folder ? CheckTree(path) : info.ReadOnly ? FileError::ReadOnly : FileError::None;
    }
    return error;
}

FileError ListFolder(std::string_view folder, std::string_view mask, ListKind kind, std::vector<FileInfo>& list)
{
    list.clear();
    std::string native;
    std::vector<Entry> entries;
    FileError error = Locate(folder.empty() ? "." : folder, native);
    if (error == FileError::None)
        error = disk::ReadFolder(native, entries);
    for (const auto& [name, type] : entries) {
        if (name[0] == '.' || !MayBe(kind, type) || !CanBeSaid(name) || !IsListed(FromUtf8(name), mask))
            continue;
        FileInfo info;
        const FileError known = ReadInfo(native + '/' + name, info);
        if (known != FileError::None && !LeadsNowhere(known))
            error = known;
        if (known == FileError::None && (kind == ListKind::Both || info.Folder == (kind == ListKind::Folders)))
            list.push_back(std::move(info));
    }
    // "Ideas.WLM" comes before "Ideas 2.WLM", as people see no extensions.
    const auto stem = [](const FileInfo& info) { return std::string_view(info.Name).substr(0, info.Name.rfind('.')); };
    std::sort(list.begin(), list.end(), [&](const FileInfo& a, const FileInfo& b) {
        const int byStem = CompareNoCase(stem(a), stem(b)),
                  order = byStem != 0 ? byStem : CompareNoCase(a.Name, b.Name);
        return order != 0 ? order < 0 : a.Name < b.Name;
    });
    return error;
}

std::vector<FileInfo> ListFolder(std::string_view folder, std::string_view mask, ListKind kind)
{
    std::vector<FileInfo> list;
    ListFolder(folder, mask, kind, list);
    return list;
}

FileError ListStrangers(std::string_view folder, std::vector<std::string>& names)
{
    names.clear();
    std::string native;
    std::vector<Entry> entries;
    FileError error = Locate(folder, native);
    if (error == FileError::None)
        error = disk::ReadFolder(native, entries);
    for (const Entry& entry : entries) {
        const std::string name = FromUtf8(entry.Name);
        struct stat status = {};
        const FileError known = disk::Status(native + '/' + entry.Name, status);
        if (known != FileError::None && !LeadsNowhere(known))
            return known;
        const bool plain = S_ISREG(status.st_mode) || (S_ISDIR(status.st_mode) && entry.Type != DT_LNK);
        if (!IsLeftover(entry) && (name[0] == '.' || !CanBeSaid(entry.Name) || !MayBeMade(name) || !plain))
            names.push_back(name);
    }
    std::ranges::sort(names);
    return error;
}

FileError CreateFolder(std::string_view path)
{
    std::string native;
    const FileError found = LocateToChange(path, native);
    if (found != FileError::NotFound)
        return found == FileError::None ? FileError::Exists : found;
    if (IsDriveRoot(path))
        return FileError::NotFound;
    const std::string full = FullPath(path);
    const FileError parent = CreateFolder(full.substr(0, std::max<size_t>(full.rfind('\\'), 3)));
    if (parent != FileError::None && parent != FileError::Exists)
        return parent;
    return disk::Settled(disk::MakeFolder(native), native);
}

FileError RemoveFolder(std::string_view path)
{
    std::string native;
    std::vector<Entry> entries;
    if (const FileError found = LocateFolder(path, native); found != FileError::None)
        return found;
    if (const FileError read = disk::ReadFolder(native, entries); read != FileError::None)
        return read;
    if (!std::all_of(entries.begin(), entries.end(), IsLeftover))
        return FileError::NotEmpty;
    for (const Entry& entry : entries)
        RemoveAll(native + '/' + entry.Name);
    return disk::Settled(disk::Delete(native), native); // refuses what another program has put there meanwhile
}

FileError RemoveTree(std::string_view path)
{
    std::string native;
    if (const FileError found = LocateFolder(path, native); found != FileError::None)
        return found;
    const FileError refused = CheckTree(native);
    return refused == FileError::None ? disk::Settled(RemoveAll(native), native) : refused;
}

} // namespace host
