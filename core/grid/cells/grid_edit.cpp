#include "core/grid/cells/grid_edit.h"

#include "core/grid/grid_pane.h"
#include "platform/draw/colors.h"
#include "platform/window/application.h"

#include <utility>

GridEdit::GridEdit(GridPane& pane, CellType type, int limit)
    : TEdit(&pane, uint32_t(type), limit, {}, {0, 0, 1, 1}), CellControl(pane, type)
{
    ChangeStyle(WindowStyle::Visible | WindowStyle::TabStop | WindowStyle::SunkenEdge, WindowStyle::Border);
}

void GridEdit::Draw(const CellItem& item, TDC& dc, const TRect& cell) const
{
    dc.FillRect(cell, ColorOf(item.Selected ? SystemColor::Highlight : SystemColor::Window));
    dc.SetFont(GetAttributeData(item));
    dc.SetTextColor(ColorOf(item.Selected   ? SystemColor::HighlightText
                            : item.ReadOnly ? SystemColor::GrayText
                                            : SystemColor::WindowText));
    dc.DrawText(item.Text, cell.Grown(-2, -2), {.Vertical = VertAlign::Middle, .SingleLine = true, .Ellipsis = true});
}

void GridEdit::LButtonDown(CellItem& item, const TMouseEvent&)
{
    SetCurrent(item, true);
}

void GridEdit::LButtonDblClk(CellItem& item, const TMouseEvent&)
{
    Pane.BeginEdit(item.Place);
}

bool GridEdit::BeginEdit(CellItem& item)
{
    if (Edited || !Create())
        return false;
    if (!Tell(msg::GridMakeVisible, item)) {
        screen::Beep();
        return false;
    }
    TWindow::SetFont(GetAttributeData(item));
    SetText(item.Text);
    Edited = &item;
    Tell(msg::GridBeginEdit, item); // which places this window
    Show();
    BringToTop();
    SetFocus();
    SetSelection(0, -1);
    return true;
}

// Whatever asks the person in between: the edit stays open until its text is accepted.
bool GridEdit::Accepts()
{
    Validating = true;
    bool valid = IsValid(true) && Validate(*Edited);
    Validating = false;
    if (!valid && Edited && Reason != EditEnd::FocusLost) {
        SetFocus();
        SetSelection(0, -1);
    }
    return valid && Edited;
}

bool GridEdit::EndEdit()
{
    if (!Edited || Validating || !Accepts()) {
        Reason = EditEnd::Outside;
        return false;
    }
    bool changed = GetText() != Edited->Text;
    Edited->Text = GetText();
    if (changed)
        Tell(msg::GridSetDirty, *Edited);
    Close(msg::GridEndEdit);
    return true;
}

void GridEdit::LeaveEdit()
{
    if (!Edited)
        return;
    Reason = EditEnd::FocusLost;
    if (EndEdit())
        return;
    Reason = EditEnd::FocusLost;
    CancelEdit();
}

bool GridEdit::CancelEdit()
{
    if (Edited)
        Close(msg::GridCancelEdit);
    return true;
}

void GridEdit::Close(uint32_t message)
{
    Edited = nullptr;
    Pane.Send(message, uintptr_t(std::exchange(Reason, EditEnd::Outside))); // which takes this window away
    Clear();
}

void GridEdit::EvKeyDown(TKeyEvent& event)
{
    if (Edited)
        Tell(msg::GridMakeVisible, *Edited); // it may have been scrolled away
    switch (event.Key) {
    case key::Enter:
        Reason = EditEnd::Enter;
        EndEdit();
        break;
    case key::Tab:
        Reason = event.Shift ? EditEnd::ShiftTab : EditEnd::Tab;
        EndEdit();
        break;
    case key::Escape:
        Reason = EditEnd::Escape;
        CancelEdit();
        break;
    default:
        DefaultProcessing();
    }
}

void GridEdit::EvKillFocus(TFocusEvent& event)
{
    // From a box or another program it comes back, and a click inside the grid will say what becomes of the edit.
    const TWindow *active = ActiveWindow(), *grid = Pane.Parent();
    const bool comesBack = !event.Other || !active || !Pane.IsChildOf(active);
    if (Edited && (comesBack || event.Other == grid || event.Other->IsChildOf(grid)))
        return;
    LeaveEdit();
    TEdit::EvKillFocus(event);
}

bool GridEdit::Find(TMessage& message)
{
    using Self = GridEdit;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
    };
    return Answer(table, *this, message) || TEdit::Find(message);
}
