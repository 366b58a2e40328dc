#pragma once
// What every dialog, sheet, page and box of the system does while it is open. Each holds one of these from its set-up
// to its clean-up: the pointer shows, also over a presentation that hides it, the help manager knows its rows, and in
// show time it stands in the lower right corner of the screen, to cover as little as possible.

#include "platform/window/dialog.h"
#include "platform/window/help.h"

#include <span>

enum class OpensAt
{
    Owner, // in the middle of the window that it belongs to
    LowerRight,
    Sheet // a page lies where its sheet has it
};

class OpenDialog
{
public:
    // Call it once the dialog has its size. The rows of the buttons that every dialog has are known anyway.
    OpenDialog(TWindow& dialog, std::span<const THelpContext> rows, OpensAt place = OpensAt::Owner);
    ~OpenDialog();
    OpenDialog(const OpenDialog&) = delete;
    OpenDialog& operator=(const OpenDialog&) = delete;

private:
    const TWindow& Dialog;
};

void ShowHelp(const THelpInfo& info); // as a pop-up
// Opens the help page whose row has this number: a dialog's template, usually.
void ShowHelpPage(TWindow& dialog, uint32_t number);
bool ShiftIsDown(); // asks for the help of the whole instead of the part
