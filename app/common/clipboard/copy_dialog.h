#pragma once
// Asks which records go to the clipboard, and how their text shall look. Each tool has a template of its own.

#include "platform/window/help.h"

#include <optional>
#include <string_view>

struct CopyChoice
{
    enum
    {
        Selected,
        Active, // those that are tagged
        All
    } Which = Selected;
    bool Marks = false;
    bool Title = false;

    bool Takes(bool selected, bool active) const { return Which == Selected ? selected : Which == All || active; }
};

struct CopyDialogText
{
    uint32_t Dialog;
    uint32_t Selected, Active, All, Marks; // controls
    uint32_t Title = 0;                    // the control, where the template has one
    bool TitleForCopy = false, TitleForCut = false;
    std::string_view CutText;           // of `Selected`: "Cut only &selected question"
    std::string_view CopyTexts[3] = {}; // of the three buttons, where they are not the template's
    std::span<const THelpContext> Help;
};

enum class CopyMode
{
    Copy,
    Cut // takes the selected record only
};

std::optional<CopyChoice> RunCopyDialog(TWindow* parent, const CopyDialogText& text, CopyMode mode);
