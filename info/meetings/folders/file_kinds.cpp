/*
 * Sorts files by extension and mask, and looks for read-only or equal files on the disk. IsOfKind
 * is the test behind FilesOfKind, while JoinMasks builds the lists, parted by "|", that such tests
 * take. No function here changes a file or shows a message.
 */
#include "info/meetings/folders/file_kinds.h"

#include "core/util/files/file_filter.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/tool_file_kind.h"
#include "core/util/files/tool_files.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

bool IsPollData(std::string_view path)
{
    return KindOfToolFile(host::SplitPath(path).Ext) == ToolFileKind::PollData;
}

bool IsLent(int tool)
{
    return tool == tool::Group || tool == tool::Question || tool == tool::List;
}

bool IsOfKind(std::string_view path, std::string_view masks)
{
    const std::string extension = host::SplitPath(path).Ext;
    return FileFilter::Only(masks).Takes(path) &&
           (KindOfToolFile(extension) != ToolFileKind::None ||
            ('|' + std::string(masks) + '|').find('|' + host::Upper(extension.substr(1)) + '|') != masks.npos);
}

bool HasMasks(std::string_view masks, std::string_view wanted)
{
    return masks.find(wanted) != masks.npos;
}

std::string JoinMasks(std::string_view first, std::string_view second)
{
    // The bar goes only between two lists that both hold something, so an empty one adds no empty
    // mask.
    return std::string(first) + (first.empty() || second.empty() ? "" : "|") + std::string(second);
}

std::vector<std::string> FilesOfKind(std::string_view folder, std::string_view masks)
{
    std::vector<std::string> paths;
    for (const std::string& name : FileList(folder, "", false))
        if (IsOfKind(name, masks))
            paths.push_back(host::JoinPath(folder, name));
    return paths;
}

std::string FindLockedFile(std::string_view folder)
{
    for (const FileInfo& info : host::ListFolder(folder)) {
        const std::string path = host::JoinPath(folder, info.Name);
        // A read-only folder counts as a find itself. Links are not followed, so the search stays
        // within the tree.
        const std::string found = info.ReadOnly ? path : info.Folder && !info.Link ? FindLockedFile(path) : "";
        if (!found.empty())
            return found;
    }
    return "";
}

bool SameContent(std::string_view one, std::string_view other)
{
    std::string content[2];
    // A file that cannot be read is equal to nothing, not even to another unreadable one.
    return host::ReadWholeFile(one, content[0]) == FileError::None &&
           host::ReadWholeFile(other, content[1]) == FileError::None && content[0] == content[1];
}
