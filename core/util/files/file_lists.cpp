/*
 * Turns folder listings into plain lists of names; both functions go through NamesIn, which reads
 * an empty mask as _AllFile.
 */
#include "core/util/files/file_lists.h"

#include "core/util/files/names.h"
#include "platform/host/files/files.h"

static std::vector<std::string> NamesIn(std::string_view folder, std::string_view mask, host::ListKind kind)
{
    std::vector<std::string> names;
    for (const FileInfo& info : host::ListFolder(folder, mask.empty() ? _AllFile : mask, kind))
        names.push_back(info.Name);
    return names;
}

std::vector<std::string> DirectoryList(std::string_view folder, std::string_view mask)
{
    return NamesIn(folder, mask, host::ListKind::Folders);
}

std::vector<std::string> FileList(std::string_view folder, std::string_view extension, bool extensionOnly)
{
    // "WQM" becomes "*.WQM". An empty extension gets no prefix, as the mask must stay empty to
    // find all.
    const std::string prefix = extensionOnly && !extension.empty() ? "*." : "";
    return NamesIn(folder, prefix + std::string(extension), host::ListKind::Files);
}
