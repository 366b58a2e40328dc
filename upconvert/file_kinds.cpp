/*
 * Tells from a path what kind of file it is, and converts a file of that kind with the function
 * its table holds. ValidateFileExt looks through the table of tool files first and then through
 * that of meeting files; ConvertByKind takes the resulting kind back to the same tables. For a
 * tool, Type is a column of `toolfile`; for MeetingOrSystem it is an index into MeetingFileTypes,
 * so it means nothing without Tool. Each place in the tables has a function, if only one that
 * returns a fixed outcome, so a call needs no test for null.
 */
#include "upconvert/file_kinds.h"

#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/conversion/add_templates.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <array>

namespace {

// Stands in the tables for files that need no conversion. It touches neither path, so no
// destination is written.
Outcome Unchanged(std::string_view, std::string_view)
{
    return Outcome::NothingToConvert;
}

Outcome Never(std::string_view, std::string_view)
{
    return Outcome::NoConversion;
}

// A FileConverter has no parameter for the tool, so the tool is fixed at compile time. The
// destination goes unused because the templates are added to a file beside the source.
template <int Tool>
Outcome Templates(std::string_view source, std::string_view)
{
    return cvtOldTemplateToNew(source, Tool);
}

struct ToolFileType
{
    int Column;
    // Indexed by the tool's number less tool::Agenda, so this order has to be that of the tools.
    std::array<FileConverter, 5> ByTool; // agenda, group, question, list, roster
};
constexpr std::array<FileConverter, 5> Behaviours = {cvtAgnBehaviors, cvtGrpBehaviors, cvtQstBehaviors, cvtLmdBehaviors,
                                                     cvtParBehaviors};
constexpr std::array<FileConverter, 5> AllUnchanged = {Unchanged, Unchanged, Unchanged, Unchanged, Unchanged};
constexpr std::array<FileConverter, 5> OfPolledTools = {Never, Unchanged, Unchanged, Unchanged, Never};
// Searched from the top, and the first row that fits a tool's extension wins.
constexpr ToolFileType ToolFileTypes[] = {
    {toolfile::Definition, {Unchanged, Unchanged, Unchanged, Unchanged, cvtParFile}},
    {toolfile::Behaviours, Behaviours},
    {toolfile::Archive, {Never, Never, Never, Never, Never}},
    {toolfile::Choices, {Never, cvtChoiceRecord, cvtChoiceRecord, cvtChoiceRecord, Never}},
    {toolfile::Stems, {Unchanged, Unchanged, Unchanged, Unchanged, Never}},
    {toolfile::Weights, OfPolledTools},
    {toolfile::Notes, AllUnchanged},
    {toolfile::Subsets, {Never, cvtSubsets, cvtSubsets, cvtSubsets, Unchanged}},
    {toolfile::CriteriaBehaviours, AllUnchanged},
    {toolfile::LogicalGroups, {Never, Unchanged, Never, Never, Never}},
    {toolfile::Votes, {Never, Unchanged, Unchanged, Unchanged, Unchanged}},
    {toolfile::MoreVotes, OfPolledTools},
    {toolfile::Display, OfPolledTools},
    {toolfile::TemplateBehaviours, Behaviours},
    {toolfile::TemplateChoices,
     {Never, Templates<tool::Group>, Templates<tool::Question>, Templates<tool::List>, Never}},
    {toolfile::TemplateDefinition, AllUnchanged},
};

// In the order of `meetingfile`.
struct MeetingFileType
{
    std::string_view Name, Extension; // no name: any
    FileConverter InMeetings, InSystem;
};
// A row's place is its Type, so a new row in the middle would shift the kinds after it. Only the
// colour and font clusters are converted in both folders.
constexpr MeetingFileType MeetingFileTypes[] = {
    {"", _MtgBehExt, cvtMtgBehaviors, Never},
    {_MtgKeyfile, _DefExt, Unchanged, Never},
    {_MtgShwfile, _DefExt, Unchanged, Never},
    {_MtgLabelfile, _DefExt, cvtGraphLabels, Never},
    {_MtgVarfile, _DefExt, Unchanged, Never},
    {"", _MtgDspTplExt, cvtGraphLabels, Never},
    {_ClrClsfile, _DefExt, cvtColorClusterSet, cvtColorClusterSet},
    {_FntClsfile, _DefExt, cvtFontClusterSet, cvtFontClusterSet},
    {_SndClsfile, _DefExt, Never, Unchanged},
    {_ChoiceFile, TemplateFileExt, cvtTemplateRecord, Never},
};

// From Votes to Display, the extension has one more character at its end, which is cut off before
// comparing: of four characters, the first three count. An empty extension from ToolExtension
// never matches.
bool HasColumn(std::string_view extension, int tool, int column)
{
    const bool numbered = column >= toolfile::Votes && column <= toolfile::Display;
    const std::string_view wanted = ToolExtension(tool, column);
    return !wanted.empty() && host::SameNoCase(extension.substr(0, extension.size() - numbered), wanted);
}

// An exercise of this name is a set of templates, which its file of scales stands for.
std::optional<FileKind> AsTemplates(FileKind kind)
{
    // These two give no kind of their own, since they are dealt with along with the file of
    // scales.
    if (kind.Type == toolfile::Definition || kind.Type == toolfile::Stems)
        return {};
    return kind.Type == toolfile::Choices ? FileKind{kind.Tool, toolfile::TemplateChoices} : kind;
}

} // namespace

// A path without an extension gives a default FileKind, while an extension that fits no row gives
// nothing.
std::optional<FileKind> ValidateFileExt(std::string_view path)
{
    const host::PathParts parts = host::SplitPath(path);
    if (parts.Ext.empty())
        return FileKind();
    for (int tool = tool::Agenda; tool <= tool::Roster; ++tool)
        for (const ToolFileType& type : ToolFileTypes)
            if (const FileKind kind = {tool, type.Column}; HasColumn(parts.Ext, tool, type.Column))
                return host::SameNoCase(parts.Name, _ChoiceFile) ? AsTemplates(kind) : kind;
    // `type` counts the rows passed, so on a match it is the index that ConvertByKind uses.
    for (int type = 0; const MeetingFileType& file : MeetingFileTypes) {
        if (host::SameNoCase(parts.Ext, file.Extension) &&
            (file.Name.empty() || host::SameNoCase(parts.Name, file.Name)))
            return FileKind{MeetingOrSystem, type};
        ++type;
    }
    return {};
}

bool IsTemplateSet(FileKind kind)
{
    // The tool is tested too, because the same number in Type can also be the place of a meeting
    // file.
    return kind.Tool != MeetingOrSystem && kind.Type == toolfile::TemplateChoices;
}

Outcome ConvertByKind(FileKind kind, Folder where, std::string_view source, std::string_view destination)
{
    if (kind.Tool == MeetingOrSystem) {
        // Type is used as an index without a check, so the kind should come from ValidateFileExt.
        const MeetingFileType& type = MeetingFileTypes[kind.Type];
        return (where == Folder::OfTheSystem ? type.InSystem : type.InMeetings)(source, destination);
    }
    // Rows are found by Column, not by position, so their order need not follow `toolfile`.
    // tool::None has no place in ByTool and ends, like an unknown column, as NothingToConvert.
    for (const ToolFileType& type : ToolFileTypes)
        if (type.Column == kind.Type && kind.Tool != tool::None)
            return type.ByTool[kind.Tool - tool::Agenda](source, destination);
    return Outcome::NothingToConvert;
}
