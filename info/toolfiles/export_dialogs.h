#pragma once
// The two questions before votes are written to a text file: which file, and what goes into it. They write nothing.

#include <cstdint>
#include <string>
#include <string_view>

class TWindow;

enum class ExportFormat : int32_t
{
    Commas,
    Blanks,
    Tabs
};
std::string_view ExportExtension(ExportFormat format); // ".CSV"
char ExportDelimiter(ExportFormat format);

// In memory only.
struct [[gnu::packed]] tWEXPSETTINGS_tag
{
    bool VotersOnly = false, WeightedOnly = false, ActiveOnly = false, SelectedOnly = false;
    bool ItemTexts = false; // of questions or list items
    bool CriterionHeadings = false;
    bool Names = false, Weights = false;
    bool GroupData = false, GroupDefinitions = false;
    bool Unused = false;
    ExportFormat Format = ExportFormat::Commas;
};
static_assert(sizeof(tWEXPSETTINGS_tag) == 15);

enum class ExportTool
{
    List,
    Group,
    Question
};

enum class ExportKind
{
    Votes,
    ImportVotes,
    Texts,
    ImportTexts
};

// `path` is the folder's, or that of any file in it. The name comes without folder and extension.
bool GetExpImpType(TWindow* parent, ExportKind& kind, std::string& name, std::string_view path, ExportFormat& format);
// `dataSet` names the votes that are exported.
bool GetExpSettings(TWindow* parent, tWEXPSETTINGS_tag& settings, ExportFormat format, ExportTool tool,
                    const std::string& dataSet);
