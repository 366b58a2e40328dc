#include "info/meetings/folders/file_kinds.h"

#include "core/util/files/file_filter.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/tool_file_kind.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/votes/group_vote_data.h"
#include "info/datafiles/votes/vote_data.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

namespace {

// One that cannot be read may well be one, and whoever wants it will hear so.
bool IsReadAsPollData(std::string_view path)
{
    TFile file;
    std::string front(BinaryFile::IdentifierSize, '\0');
    if (file.Open(path, TFile::Access::Read) != FileError::None)
        return file.Error() != FileError::NotFound;
    front.resize(file.Read(front.data(), front.size()));
    return file.Error() != FileError::None || BeginsAsPollData(front);
}

bool HasItsSet(std::string_view path)
{
    const host::PathParts parts = host::SplitPath(path);
    const std::string set = parts.Name + ".W" + parts.Ext.substr(2, 1) + 'M', folder = parts.Drive + parts.Dir;
    return host::FileExists(folder + set) || host::FileExists(folder + "..\\" + set);
}

std::vector<std::string> PathsOf(std::string_view folder, std::string_view masks, bool ofKind)
{
    std::vector<std::string> paths;
    for (const std::string& name : FileList(folder, "", false)) {
        if (std::string path = host::JoinPath(folder, name); IsOfKind(path, masks) == ofKind)
            paths.push_back(std::move(path));
    }
    return paths;
}

} // namespace

bool BeginsAsPollData(std::string_view content)
{
    const std::string found = BinaryFile::IdentifierOf(content.substr(0, BinaryFile::IdentifierSize));
    return found == VoteDataFile().GetCheckString() || found == GroupDataFile().GetCheckString() ||
           found == DisplayDataFile().GetCheckString();
}

bool IsPollData(std::string_view path)
{
    return KindOfToolFile(host::SplitPath(path).Ext) == ToolFileKind::PollData &&
           (IsReadAsPollData(path) || HasItsSet(path));
}

bool IsOfKind(std::string_view path, std::string_view masks)
{
    const std::string extension = host::SplitPath(path).Ext;
    if (!FileFilter::Only(masks).Takes(path))
        return false;
    const ToolFileKind kind = KindOfToolFile(extension);
    const bool named =
        ('|' + std::string(masks) + '|').find('|' + host::Upper(extension.substr(1)) + '|') != masks.npos;
    return named || kind == ToolFileKind::Design || (kind == ToolFileKind::PollData && IsPollData(path));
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
