#pragma once
// Acts as a person does: clicks, types, and answers the boxes that open meanwhile. What runs a dialog returns only when
// that has closed, so its answer is prepared before:
//
//     person::Answer(control::Yes);
//     person::Press(dialog, control::Ok); // asks a question
//
// A click on a window that a dialog blocks does nothing, as on the screen.

#include "platform/window/dialogs/dialog.h"

#include <functional>
#include <string_view>

namespace person {

// Clicks the control with this number; `times` 2 for a double click.
void Press(TWindow& window, uint32_t control, int times = 1);
void Click(TWindow& window, TPoint client, MouseButton button = MouseButton::Left);

struct With
{
    bool Ctrl = false, Shift = false, Alt = false;
};
void Key(int key, With with = {}); // to the window that has the focus
void Type(std::string_view text);
void Fill(TWindow& window, uint32_t edit, std::string_view text);    // goes to an edit and types over what is there
void Choose(TWindow& window, uint32_t list, std::string_view entry); // of a list or combo box, with the mouse

// When the next dialog opens, does this in it. Several are answered in the order in which they were prepared.
void InNextDialog(std::function<void(TDialog&)> deed);
void Answer(uint32_t button);
void InUnexpectedDialog(std::function<void(TDialog&)> deed); // each that waits while nothing is prepared; null: no more
void AnswerFile(std::string_view path); // chooses it in the next box that asks for a file or folder; "" cancels
void AnswerColor(TColor color);
bool IsAnswerLeft(); // a prepared answer that no dialog asked for; forgets it

// With ZT_PICTURES set to a folder, saves there how the window looks.
void Look(TWindow& window, std::string_view name);

} // namespace person
