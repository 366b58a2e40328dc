#pragma once
// Which files a tool's document consists of. They share its name and differ in their extension.

#include <array>
#include <cstddef>
#include <string>
#include <string_view>

namespace tool {
enum : int
{
    None,
    Agenda,
    Group,
    Question,
    List,
    Roster
};
}

// Columns of the tables below.
namespace toolfile {
enum : int
{
    Definition, // the main file, by which people know the document
    Behaviours,
    Archive,
    Choices,
    Stems,
    Weights,
    Notes,
    Subsets,
    CriteriaBehaviours,
    LogicalGroups,
    PrintSettings,
    Votes,
    MoreVotes,
    Display,
    TemplateBehaviours,
    TemplateChoices,
    TemplateDefinition,
    TemplatePrintSettings,
    Count
};
}

inline constexpr std::string_view _badExt = "####"; // the tool has no such file

// A row for each tool, by its number; the first stands for none.
using ToolTable = std::array<std::array<std::string_view, toolfile::Count>, 6>;
extern const ToolTable _CrvWINTable;
extern const ToolTable _CrvDOSTable; // of the previous major version

// The number of the tool whose main file has this extension, written with or without its dot.
int GetToolId(std::string_view extension);

// For numbers that come from a file: empty for one that is no tool's, or a tool without such a file.
std::string_view ToolExtension(int tool, int file);
// "*.WQM": what a file dialog asks for. Empty likewise.
std::string ToolMask(int tool, int file);

// The names of the tools, by their number.
inline constexpr std::array<std::string_view, 6> _tempFile_names = {"UNK",      "Agenda", "Group",
                                                                    "Question", "List",   "Roster"};
