/*
 * Lists a folder tree depth first into one flat vector, then turns round all that stands behind
 * the root.
 */
#include "info/conversion/folder_walk.h"

#include "platform/host/files/files.h"

#include <algorithm>

namespace {

void Collect(const std::string& path, const std::function<bool(const std::string&)>& leftOut,
             std::vector<WalkedFolder>& folders)
{
    std::vector<FileInfo> entries;
    // An index, not a reference: the calls below push to the same vector, which may move its
    // elements.
    const size_t own = folders.size();
    folders.push_back({path, {}, host::ListFolder(path, "*", host::ListKind::Both, entries) == FileError::None});
    for (const FileInfo& entry : entries) {
        const std::string below = host::JoinPath(path, entry.Name);
        if (!entry.Folder)
            folders[own].Files.push_back(entry.Name);
        else if (!entry.Link && !(leftOut && leftOut(below)))
            Collect(below, leftOut, folders);
    }
}

} // namespace

std::vector<WalkedFolder> dirTreeCollector(const std::string& root,
                                           const std::function<bool(const std::string&)>& leftOut)
{
    std::vector<WalkedFolder> folders;
    Collect(root, leftOut, folders);
    // The root stays first, and a folder comes behind those below it: root, a, a/x, b becomes
    // root, b, a/x, a.
    std::reverse(folders.begin() + 1, folders.end());
    return folders;
}
