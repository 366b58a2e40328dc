#include "info/meetings/folders/file_kinds.h"

#include "core/util/files/file_filter.h"
#include "core/util/files/file_lists.h"
#include "platform/host/files/files.h"

namespace {

constexpr std::string_view LookLikeData = "PCX|PDF|PNG|PPS|PPT|SMB|SMC|SMT|SND|SVG";

std::vector<std::string> PathsOf(std::string_view folder, std::string_view masks, bool ofKind)
{
    std::vector<std::string> paths;
    for (const std::string& name : FileList(folder, "", false)) {
        if (IsOfKind(name, masks) == ofKind)
            paths.push_back(host::JoinPath(folder, name));
    }
    return paths;
}

} // namespace

bool IsOfKind(std::string_view name, std::string_view masks)
{
    return FileFilter::Only(masks).Takes(name) && !FileFilter::Only(LookLikeData).Takes(name);
}

bool HasMasks(std::string_view masks, std::string_view wanted)
{
    return masks.find(wanted) != masks.npos;
}

std::string JoinMasks(std::string_view first, std::string_view second)
{
    return std::string(first) + (first.empty() || second.empty() ? "" : "|") + std::string(second);
}

std::vector<std::string> FilesOfKind(std::string_view folder, std::string_view masks)
{
    return PathsOf(folder, masks, true);
}

std::vector<std::string> FilesExcept(std::string_view folder, std::string_view masks)
{
    return PathsOf(folder, masks, false);
}

std::vector<std::string> RealSubFolders(std::string_view folder)
{
    std::vector<std::string> names;
    for (const FileInfo& info : host::ListFolder(folder, "*", host::ListKind::Folders)) {
        if (!info.Link)
            names.push_back(info.Name);
    }
    return names;
}

std::string FindLockedFile(std::string_view folder)
{
    for (const FileInfo& info : host::ListFolder(folder)) {
        const std::string path = host::JoinPath(folder, info.Name);
        const std::string found = info.ReadOnly ? path : info.Folder && !info.Link ? FindLockedFile(path) : "";
        if (!found.empty())
            return found;
    }
    return "";
}

bool SameContent(std::string_view one, std::string_view other)
{
    std::string content[2];
    return host::ReadWholeFile(one, content[0]) == FileError::None &&
           host::ReadWholeFile(other, content[1]) == FileError::None && content[0] == content[1];
}
