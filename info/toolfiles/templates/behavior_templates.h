#pragma once
// Chooses the file in which settings are kept as a template. It never reads or writes one: the caller does.

#include <cstdint>
#include <string>

class ToolSetDoc;
class TWindow;

struct tWBEHTEMPLATE_tag
{
    enum class Actions
    {
        Load,
        Save,
        Managed // templates were copied, renamed or deleted: nothing to load or save
    };
    enum class Kinds
    {
        Behaviours, // of the tool; without one the meeting's look and feel
        CriteriaEdit,
        GraphLabels,
        PrintLabels,
        PrintSettings
    };

    Actions Action = Actions::Load; // the answer
    Kinds Kind = Kinds::Behaviours;
    bool Option = true; // in and out: all of the settings, not only those of the page
    bool OptionLock = false;
    uint32_t Caption = 0; // the number of a text
};

// True after OK; then `path` is the file to load or save, and for saving its folder is there.
bool RunTemplates(TWindow* parent, std::string& path, tWBEHTEMPLATE_tag& request, ToolSetDoc* document);
inline bool RunBehTemplates(TWindow* parent, ToolSetDoc& document, std::string& path, tWBEHTEMPLATE_tag& request)
{
    return RunTemplates(parent, path, request, &document);
}
