// How a grid pane answers mouse and keyboard, and how it and its cell controls keep the current cell and the running
// edit in step.

#include "core/grid/cells/grid_edit.h"
#include "core/grid/grid_pane.h"
#include "platform/window/application.h"

#include <algorithm>
#include <utility>

template <void (CellControl::*Event)(CellItem&, const TMouseEvent&)>
void GridPane::PassToControl(TMouseEvent& event)
{
    const GridTarget target = HitTest(ColAxis, RowAxis, event.At, false);
    const bool onCell =
        target.Hit == GridHit::Cell || target.Hit == GridHit::ColumnHeader || target.Hit == GridHit::RowHeader;
    if (CellControl* control = onCell ? ControlOf(target.At) : nullptr)
        (control->*Event)(*Cell(target.At), event);
    DefaultProcessing();
}

bool GridPane::Find(TMessage& message)
{
    using Self = GridPane;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::Relayout>(msg::Size),
        OnMessage<Self, &Self::EvSetCursor>(msg::SetCursor),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvKillFocus>(msg::KillFocus),
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
        OnMessage<Self, &Self::EvChar>(msg::Char),
        OnMessage<Self, &Self::EvLButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnMessage<Self, &Self::EvLButtonUp>(msg::LButtonUp),
        OnMessage<Self, &Self::PassToControl<&CellControl::RButtonDown>>(msg::RButtonDown),
        OnMessage<Self, &Self::PassToControl<&CellControl::RButtonUp>>(msg::RButtonUp),
        OnMessage<Self, &Self::PassToControl<&CellControl::RButtonDblClk>>(msg::RButtonDblClk),
        OnMessage<Self, &Self::EvMouseMove>(msg::MouseMove),
        OnMessage<Self, &Self::EvMouseWheel>(msg::MouseWheel),
        OnMessage<Self, &Self::GnBeginEdit>(msg::GridBeginEdit),
        OnMessage<Self, &Self::GnEndEdit>(msg::GridEndEdit),
        OnMessage<Self, &Self::GnCancelEdit>(msg::GridCancelEdit),
        OnMessage<Self, &Self::GnSetCurrent>(msg::GridSetCurrent),
        OnMessage<Self, &Self::GnMakeVisible>(msg::GridMakeVisible),
        OnMessage<Self, &Self::GnSetDirty>(msg::GridSetDirty),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

// Mouse.

void GridPane::EvSetCursor(TMouseEvent& event)
{
    switch (HitTest(ColAxis, RowAxis, event.At, false).Hit) {
    case GridHit::ColumnBorder:
        return SetCursor(CursorShape::ColumnWidth);
    case GridHit::RowBorder:
        return SetCursor(CursorShape::RowHeight);
    default:
        return SetCursor(CursorShape::Arrow);
    }
}

// What a click means, or nothing when the edited cell does not let it pass.
std::optional<GridTarget> GridPane::Clicked(const TMouseEvent& event)
{
    GridTarget target = HitTest(ColAxis, RowAxis, event.At, event.Shift);
    if (!Editing)
        SetFocus();
    else if (target.Hit != GridHit::Nothing && target.At != *Editing && !EndEdit())
        return {};
    return target;
}

void GridPane::EvLButtonDown(TMouseEvent& event)
{
    std::optional<GridTarget> target = Clicked(event);
    if (!target)
        return;
    Pressed = target->At;
    Beyond = false;
    switch (target->Hit) {
    case GridHit::ColumnHeader:
    case GridHit::RowHeader:
    case GridHit::Cell:
        Change(target->At, [&](CellControl& control, CellItem& cell) { control.LButtonDown(cell, event); });
        break;
    case GridHit::RowBorder:
    case GridHit::ColumnBorder:
    case GridHit::RowFreezeLine:
    case GridHit::ColumnFreezeLine:
        BeginTracking(event.At, *target);
        break;
    default:
        break;
    }
}

void GridPane::EvLButtonDblClk(TMouseEvent& event)
{
    std::optional<GridTarget> target = Clicked(event);
    if (!target)
        return;
    // Its first press may have brought a cell into sight, so that another one lies under the mouse now.
    if (target->Hit == GridHit::ColumnHeader || target->Hit == GridHit::RowHeader || target->Hit == GridHit::Cell)
        Change(Pressed, [&](CellControl& control, CellItem& cell) { control.LButtonDblClk(cell, event); });
}

void GridPane::EvMouseWheel(TMouseEvent& event)
{
    constexpr int rows = 3;
    GridScrollInfo info = RowAxis.ScrollInfo();
    Scroll(ScrollBar::Vertical, std::clamp(info.Position - event.Wheel * rows, info.Min, info.Max));
}

// Dragging a border resizes, dragging a freeze line freezes.

void GridPane::BeginTracking(TPoint at, const GridTarget& target)
{
    CancelEdit();
    Drag drag;
    drag.Across = target.Hit == GridHit::ColumnBorder || target.Hit == GridHit::ColumnFreezeLine;
    drag.Freezes = target.Hit == GridHit::ColumnFreezeLine || target.Hit == GridHit::RowFreezeLine;
    drag.Index = drag.Across ? target.At.Column : target.At.Row;
    drag.Line = (drag.Across ? ColAxis : RowAxis)[drag.Index].End();
    drag.Grip = (drag.Across ? at.x : at.y) - drag.Line;
    Tracking = drag;
    SetCapture();
    Invalidate(DragLine(), false);
}

void GridPane::EvMouseMove(TMouseEvent& event)
{
    if (!Tracking)
        return;
    TRect client = ClientRect();
    const Axis& axis = Tracking->Across ? ColAxis : RowAxis;
    int place = (Tracking->Across ? event.At.x : event.At.y) - Tracking->Grip;
    int first = Tracking->Freezes ? 0 : axis[Tracking->Index].Position;
    int last = (Tracking->Across ? client.right : client.bottom) - 4;

    Invalidate(DragLine(), false);
    Tracking->Line = std::clamp(place, first, std::max(first, last));
    Invalidate(DragLine(), false);
}

void GridPane::EvLButtonUp(TMouseEvent& event)
{
    if (!Tracking)
        return PassToControl<&CellControl::LButtonUp>(event);
    EvMouseMove(event);
    Invalidate(DragLine(), false);
    Drag drag = *std::exchange(Tracking, {});
    ReleaseCapture();

    Axis& axis = drag.Across ? ColAxis : RowAxis;
    if (!drag.Freezes)
        Resize(axis, drag.Index, drag.Line - axis[drag.Index].Position);
    else if (int last = axis.FreezeAt(drag.Line); last != Axis::Nowhere)
        Freeze(axis, last);
}

TRect GridPane::DragLine() const
{
    TRect line = ClientRect();
    (Tracking->Across ? line.left : line.top) = Tracking->Line;
    (Tracking->Across ? line.right : line.bottom) = Tracking->Line + (Tracking->Freezes ? 3 : 1);
    return line;
}

// Keyboard.

void GridPane::EvKeyDown(TKeyEvent& event)
{
    if (event.Key == key::Tab && event.Ctrl)
        Parent()->Post(event.Shift ? msg::GridPrevPane : msg::GridNextPane, Handle());
    else if (event.Ctrl && event.Key >= key::Left && event.Key <= key::Down)
        FreezeByKey(event.Key);
    else if (event.Key == key::Enter && Beyond && std::exchange(TypedBeyond, false))
        screen::Beep();
    else if (event.Key == key::Enter)
        BeginEdit(Current);
    else if (std::optional<GridCell> to = KeyTarget(event))
        SetCurrent(*to);
    else {
        Change(Current, [&](CellControl& control, CellItem& cell) { control.KeyDown(cell, event); });
        DefaultProcessing();
    }
}

// The cell that a key leads to; none for a key that does not move.
std::optional<GridCell> GridPane::KeyTarget(const TKeyEvent& event) const
{
    if (!IsCell(Current))
        return {};
    GridCell to = Current;
    int toEnd = event.Key == key::End ? std::numeric_limits<int>::max() : 0;
    switch (event.Key) {
    case key::Tab:
        to.Column += event.Shift ? -1 : 1;
        break;
    case key::Left:
        to.Column--;
        break;
    case key::Right:
        to.Column++;
        break;
    case key::Up:
        to.Row--;
        break;
    case key::Down:
        to.Row++;
        break;
    case key::PageUp:
        to.Row = RowAxis.PageBack(Current.Row);
        break;
    case key::PageDown:
        to.Row = RowAxis.PageForward(Current.Row);
        break;
    case key::Home:
    case key::End:
        if (!event.Shift || event.Ctrl)
            to.Column = toEnd;
        if (event.Shift || event.Ctrl)
            to.Row = toEnd;
        break;
    default:
        return {};
    }
    return Nearest(to);
}

void GridPane::FreezeByKey(int key)
{
    Axis& axis = key == key::Left || key == key::Right ? ColAxis : RowAxis;
    bool more = key == key::Right || key == key::Down;
    if (more ? axis.Frozen() < axis.Count() - 2 : axis.Frozen() > Axis::Header)
        Freeze(axis, axis.Frozen() + (more ? 1 : -1));
}

GridCell GridPane::Nearest(GridCell at) const
{
    return {GridColumn(std::clamp(at.Column, 0, std::max(0, ColAxis.Count() - 1))),
            GridRow(std::clamp(at.Row, 0, std::max(0, RowAxis.Count() - 1)))};
}

// The current cell and the running edit.

static CellItem& ItemOf(const TMessage& message)
{
    return *reinterpret_cast<CellItem*>(message.Param1);
}

void GridPane::MarkCurrent(bool on)
{
    Change(Current, [&](CellControl& control, CellItem& cell) { control.SetCurrent(cell, on); });
}

void GridPane::EvSetFocus()
{
    ReportScrollInfo();
    TWindow* editor = Editing ? ControlOf(*Editing)->EditWindow() : nullptr;
    if (editor)
        editor->SetFocus();
    else
        SetCurrent(Current);
}

void GridPane::EvKillFocus()
{
    if (!Editing)
        MarkCurrent(false);
}

// Typing replaces what the cell holds, so that a column goes in without a key between its cells but Enter. Behind the
// last one it would replace what was just typed.
void GridPane::EvChar(TCharEvent& event)
{
    auto* editor = IsCell(Current) ? dynamic_cast<GridEdit*>(ControlOf(Current)) : nullptr;
    const bool printable = static_cast<unsigned char>(event.Char) > ' ' && event.Char != '\x7f';
    if (Beyond && printable) {
        TypedBeyond = true;
        screen::Beep();
    } else if (editor && printable && !Editing && BeginEdit(Current))
        editor->Insert({&event.Char, 1});
}

bool GridPane::BeginEdit(GridCell at)
{
    if (!IsCell(at) || IsReadOnly(at) || (Editing && !EndEdit()))
        return false;
    SetCurrent(at);
    bool begun = false;
    Change(at, [&](CellControl& control, CellItem& cell) { begun = control.BeginEdit(cell); });
    return begun;
}

bool GridPane::EndEdit()
{
    return Editing && ControlOf(*Editing)->EndEdit();
}

void GridPane::LeaveEdit()
{
    if (Editing)
        ControlOf(*Editing)->LeaveEdit();
}

bool GridPane::CancelEdit()
{
    if (!Editing)
        return false;
    ControlOf(*Editing)->CancelEdit();
    Editing.reset();
    return true;
}

void GridPane::GnBeginEdit(TMessage& message)
{
    Editing = ItemOf(message).Place;
    PlaceEditor();
}

void GridPane::CloseEditor(bool takeFocus)
{
    GridCell at = *std::exchange(Editing, {});
    if (takeFocus)
        SetFocus();
    if (TWindow* editor = ControlOf(at)->EditWindow())
        editor->Hide();
    RedrawCell(at);
}

void GridPane::GnEndEdit(TMessage& message)
{
    const auto reason = EditEnd(message.Param1);
    CloseEditor(reason != EditEnd::FocusLost);
    if (reason == EditEnd::FocusLost)
        return MarkCurrent(false);
    GridCell next = Current;
    switch (reason) {
    case EditEnd::Enter:
        next = Current.Moved(0, 1);
        break;
    case EditEnd::ShiftTab:
        next = Current.Moved(-1, 0);
        break;
    case EditEnd::Tab:
        next = Current.Moved(1, 0);
        break;
    default:
        break;
    }
    SetCurrent(Nearest(next));
    Beyond = !IsCell(next);
    TypedBeyond = false;
}

void GridPane::GnCancelEdit(TMessage& message)
{
    bool focusLost = EditEnd(message.Param1) == EditEnd::FocusLost;
    CloseEditor(!focusLost);
    MarkCurrent(!focusLost);
}

void GridPane::GnSetCurrent(TMessage& message)
{
    GridCell to = ItemOf(message).Place;
    if (to == Current)
        return;
    MarkCurrent(false);
    Current = to;
    MakeVisible(to);
}

void GridPane::GnMakeVisible(TMessage& message)
{
    message.Result = MakeVisible(ItemOf(message).Place);
}

void GridPane::GnSetDirty(TMessage& message)
{
    GridCell at = ItemOf(message).Place;
    Dirty = ColAxis[at.Column].Dirty = RowAxis[at.Row].Dirty = true;
}
