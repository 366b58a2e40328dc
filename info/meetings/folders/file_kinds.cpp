#include "info/meetings/folders/file_kinds.h"

#include "core/util/files/file_filter.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_file_kind.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/group_vote_data.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/toolfiles/export_dialogs.h"
#include "info/workspace/files/ini_files.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"
#include "platform/print/printer.h"

#include <cctype>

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

// Their table begins with a line like "P,,A,B".
bool HasVotes(const std::string& text, char delimiter)
{
    const std::string head = "\nP" + std::string(2, delimiter);
    for (size_t at = text.find(head); at != text.npos; at = text.find(head, at + 1))
        if (const size_t letter = at + head.size(); letter < text.size() && std::isalnum(uint8_t(text[letter])))
            return true;
    return false;
}

// A report's table has a column for each key, and one heading over all of them.
bool HasFrequencies(const std::string& text)
{
    const std::string heading = R"(,"","","","","","","","","","")"
                                "\n";
    const std::string keys = R"(,"0","1","2","3","4","5","6","7","8","9","10")";
    for (size_t at = text.find(heading); at != text.npos; at = text.find(heading, at + 1)) {
        const size_t next = at + heading.size();
        if (text.substr(next, text.find('\n', next) - next).find(keys) != text.npos)
            return true;
    }
    return false;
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

bool HoldsExportedVotes(std::string_view path)
{
    if (host::SameNoCase(host::SplitPath(path).Ext, ".PDF"))
        return WasPrintedBy(path, VotesReport);
    for (ExportFormat format : {ExportFormat::Commas, ExportFormat::Blanks, ExportFormat::Tabs}) {
        std::string text;
        if (!host::SameNoCase(host::SplitPath(path).Ext, ExportExtension(format)) ||
            host::ReadWholeFile(path, text) != FileError::None)
            continue;
        if (HasVotes(text, ExportDelimiter(format)) || HasFrequencies(text))
            return true;
    }
    return false;
}

// A total's roster that polls take has become the meeting's own.
bool IsLeftByConsolidation(std::string_view path)
{
    const host::PathParts parts = host::SplitPath(path);
    const std::string folder = parts.Drive + parts.Dir;
    if (!IsNumberedAs(parts.Name, _ConsPar) || !IsOfKind(path, "WP?"))
        return host::SameNoCase(parts.Ext, _ConsLogExt);
    int method = RosterMethod::Anonymous;
    getParMethodFlag(folder + parts.Name + std::string(ToolExtension(tool::Roster, toolfile::Definition)), method);
    return method == RosterMethod::Consolidated &&
           !host::SameNoCase(CMtgIni(folder + std::string(_MtgIni)).GetActiveRoster(), parts.Name);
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
