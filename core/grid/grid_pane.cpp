#include "core/grid/grid_pane.h"

#include "core/grid/cells/grid_edit.h"
#include "core/grid/cells/grid_header.h"
#include "core/grid/cells/grid_vote_edit.h"
#include "core/grid/grid_font.h"

#include <algorithm>
#include <utility>

constexpr int ColumnHeaderHeight = 18, RowHeaderWidth = 35;

GridPane::GridPane(TWindow* parent)
    : TWindow(parent), ColAxis(GridPixels(RowHeaderWidth)), RowAxis(GridPixels(ColumnHeaderHeight))
{
}

void GridPane::RegisterControls()
{
    Controls.Register(std::make_unique<GridHeader>(*this));
    Controls.Register(std::make_unique<GridEdit>(*this));
    Controls.Register(std::make_unique<GridVoteEdit>(*this));
    Controls.Register(std::make_unique<GridVoteEditEx>(*this));
}

void GridPane::ClearGrid()
{
    CancelEdit();
    Tracking.reset();
    Cells.Clear();
    ColAxis = Axis(GridPixels(RowHeaderWidth));
    RowAxis = Axis(GridPixels(ColumnHeaderHeight));
    Current = {};
    Dirty = ReadOnly = false;
}

// Columns and rows.

// Changes which columns and rows there are. The current cell stays at its place, whichever cell lies there then.
template <class Action>
GridResult GridPane::Rearrange(Action action)
{
    CancelEdit();
    MarkCurrent(false);
    GridResult result = action();
    if (HasFocus())
        MarkCurrent(true);
    Relayout();
    return result;
}

GridResult GridPane::AddRow(int index, std::string_view name, int height, int id)
{
    return Rearrange([&] {
        GridResult result = RowAxis.Insert(index, {.Size = GridPixels(height), .Id = id});
        if (result == GridResult::Done) {
            Cells.AddRow(index);
            SetRowName(index, name);
        }
        return result;
    });
}

GridResult GridPane::AddCol(int index, std::string_view name, int width, CellType type, int id)
{
    return Rearrange([&] {
        GridResult result = ColAxis.Insert(index, {.Size = GridPixels(width), .Id = id, .Cells = type});
        if (result == GridResult::Done) {
            Cells.AddCol(index);
            SetColName(index, name);
        }
        return result;
    });
}

GridResult GridPane::DeleteRow(int row)
{
    return Rearrange([&] {
        GridResult result = RowAxis.Delete(row);
        if (result == GridResult::Done) {
            Cells.DeleteRow(row);
            Current.Row = 0;
        }
        return result;
    });
}

GridResult GridPane::DeleteCol(int column)
{
    return Rearrange([&] {
        GridResult result = ColAxis.Delete(column);
        if (result == GridResult::Done) {
            Cells.DeleteCol(column);
            Current.Column = 0;
        }
        return result;
    });
}

GridResult GridPane::MoveRow(int from, int to)
{
    return Rearrange([&] {
        GridResult result = RowAxis.Move(from, to);
        if (result == GridResult::Done)
            Cells.MoveRow(from, to);
        return result;
    });
}

GridResult GridPane::MoveCol(int from, int to)
{
    return Rearrange([&] {
        GridResult result = ColAxis.Move(from, to);
        if (result == GridResult::Done)
            Cells.MoveCol(from, to);
        return result;
    });
}

GridResult GridPane::SetColSize(int column, int width)
{
    if (column != Axis::Header && !ColAxis.Has(column))
        return GridResult::NoColumnToSize;
    Resize(ColAxis, column, GridPixels(width));
    return GridResult::Done;
}

GridResult GridPane::SetRowSize(int row, int height)
{
    if (row != Axis::Header && !RowAxis.Has(row))
        return GridResult::NoRowToSize;
    Resize(RowAxis, row, GridPixels(height));
    return GridResult::Done;
}

void GridPane::SetColHdrHeight(int height)
{
    Resize(RowAxis, Axis::Header, GridPixels(height), 0);
}

void GridPane::SetRowHdrWidth(int width)
{
    Resize(ColAxis, Axis::Header, GridPixels(width), 0);
}

void GridPane::Resize(Axis& axis, int index, int size, int smallest)
{
    CancelEdit();
    axis[index].Size = std::max(size, smallest);
    Relayout();
}

GridResult GridPane::FreezeCol(int column)
{
    if (column != Axis::Header && !ColAxis.Has(column))
        return GridResult::NoColumnToFreeze;
    Freeze(ColAxis, column);
    return GridResult::Done;
}

GridResult GridPane::FreezeRow(int row)
{
    if (row != Axis::Header && !RowAxis.Has(row))
        return GridResult::NoRowToFreeze;
    Freeze(RowAxis, row);
    return GridResult::Done;
}

void GridPane::Freeze(Axis& axis, int index)
{
    CancelEdit();
    if (axis.Freeze(index))
        Relayout();
}

void GridPane::SetColID(int column, int id)
{
    if (ColAxis.Has(column))
        ColAxis[column].Id = id;
}

void GridPane::SetRowID(int row, int id)
{
    if (RowAxis.Has(row))
        RowAxis[row].Id = id;
}

void GridPane::ClearDirty()
{
    Dirty = false;
    for (int c = 0; c < ColAxis.Count(); c++)
        ColAxis[c].Dirty = false;
    for (int r = 0; r < RowAxis.Count(); r++)
        RowAxis[r].Dirty = false;
}

// Layout.

void GridPane::DeferLayout(bool on)
{
    if (!on && Deferred == 0)
        return;
    Deferred += on ? 1 : -1;
    SetRedraw(!on);
    if (Deferred == 0)
        Relayout();
}

void GridPane::Relayout()
{
    CalcLayout();
    Invalidate(false);
}

void GridPane::CalcLayout()
{
    TRect client = IsCreated() && !Deferred ? ClientRect() : TRect();
    if (client.IsEmpty())
        return;
    ColAxis.Layout(client.right);
    RowAxis.Layout(client.bottom);
    PlaceEditor();
    if (IsVisible())
        ReportScrollInfo();
}

// The editor follows its cell, also out of sight, where it keeps what was typed.
void GridPane::PlaceEditor()
{
    TWindow* editor = Editing ? ControlOf(*Editing)->EditWindow() : nullptr;
    if (!editor)
        return;
    const TRect cell = CellRect(*Editing);
    editor->SetBounds(cell.IsEmpty() ? TRect() : cell.Grown(1, 1));
}

void GridPane::ReportScrollInfo()
{
    if (Parent())
        Parent()->Post(msg::GridSyncScrollBars, Handle());
}

TRect GridPane::CellRect(GridCell at) const
{
    if (!Cells.Has(at))
        return {};
    const HeaderItem &column = ColAxis[at.Column], &row = RowAxis[at.Row];
    return {column.Position, row.Position, column.End(), row.End()};
}

bool GridPane::MakeVisible(GridCell at)
{
    if (!IsCell(at))
        return false;
    Scroll(ScrollBar::Horizontal, ColAxis.FirstThatShows(at.Column));
    Scroll(ScrollBar::Vertical, RowAxis.FirstThatShows(at.Row));
    return CellRect(at).Touches(ClientRect());
}

void GridPane::Scroll(ScrollBar direction, int position)
{
    bool across = direction == ScrollBar::Horizontal;
    Axis& axis = across ? ColAxis : RowAxis;
    int before = axis.First();
    if (!axis.ScrollTo(position))
        return;
    int moved = axis.Distance(before, position) * (position > before ? -1 : 1);
    TRect area = ClientRect();
    (across ? area.left : area.top) = axis.ScrollStart();
    ScrollContent(across ? moved : 0, across ? 0 : moved, area);
    CalcLayout();
    Update();
}

// Cells.

CellItem* GridPane::Cell(GridCell at)
{
    bool header = at.Column == Axis::Header || at.Row == Axis::Header;
    return Cells.Has(at) ? Cells.Get(at, header ? CellType::Header : ColAxis[at.Column].Cells) : nullptr;
}

CellControl* GridPane::ControlOf(GridCell at)
{
    CellItem* cell = Cell(at);
    return cell ? GetControlFromID(cell->Type) : nullptr;
}

std::string GridPane::GetData(GridCell at) const
{
    const CellItem* cell = Cells.Find(at);
    const CellControl* control = cell ? GetControlFromID(cell->Type) : nullptr;
    return control ? control->GetData(*cell) : std::string();
}

bool GridPane::SetData(GridCell at, std::string_view text)
{
    return Change(at, [&](CellControl& control, CellItem& cell) { control.SetData(cell, text); });
}

std::any GridPane::GetExtra(GridCell at, int selector)
{
    CellControl* control = ControlOf(at);
    return control ? control->GetExtra(*Cell(at), selector) : std::any();
}

bool GridPane::SetExtra(GridCell at, std::any extra, int selector)
{
    CellControl* control = ControlOf(at);
    if (control)
        control->SetExtra(*Cell(at), std::move(extra), selector);
    return control != nullptr;
}

const TFont* GridPane::GetAttributeData(GridCell at)
{
    CellControl* control = ControlOf(at);
    return control ? &control->GetAttributeData(*Cell(at), false) : nullptr;
}

bool GridPane::SetAttributeData(GridCell at, const TFont& font)
{
    if (!Change(at, [&](CellControl& control, CellItem& cell) { control.SetAttributeData(cell, font, false); }))
        return false;
    bool headers = GetControlId(at) == CellType::Header;
    for (int r = headers ? Axis::Header : 0; r < RowAxis.Count(); r++)
        RowAxis[r].Size = std::max(RowAxis[r].Size, MetricsOf(font).Height + 4);
    Relayout();
    return true;
}

CellType GridPane::GetControlId(GridCell at)
{
    CellItem* cell = Cell(at);
    return cell ? cell->Type : CellType::None;
}

bool GridPane::SetControlId(GridCell at, CellType type)
{
    CellItem* cell = Cell(at);
    if (!cell)
        return false;
    if (Editing == at)
        CancelEdit();
    bool known = GetControlFromID(type);
    *cell = CellItem();
    cell->Place = at;
    cell->Type = known ? type : CellType::None;
    RedrawCell(at);
    return known;
}

bool GridPane::IsReadOnly(GridCell at) const
{
    const CellItem* cell = Cells.Find(at);
    return cell && cell->ReadOnly;
}

bool GridPane::IsSelected(GridCell at) const
{
    const CellItem* cell = Cells.Find(at);
    return cell && cell->Selected;
}

bool GridPane::IsCurrent(GridCell at) const
{
    const CellItem* cell = Cells.Find(at);
    return cell && cell->Current;
}

bool GridPane::SetReadOnly(GridCell at, bool on)
{
    return Change(at, [&](CellControl& control, CellItem& cell) { control.SetReadOnly(cell, on); });
}

bool GridPane::SetSelected(GridCell at, bool on)
{
    return Change(at, [&](CellControl& control, CellItem& cell) { control.SetSelected(cell, on); });
}

bool GridPane::SetCurrent(GridCell at)
{
    Beyond = false;
    return Change(at, [&](CellControl& control, CellItem& cell) { control.SetCurrent(cell, true); });
}

void GridPane::SetColReadOnly(int column, bool on)
{
    if (!ColAxis.Has(column))
        return;
    for (int r = 0; r < RowAxis.Count(); r++)
        SetReadOnly({GridColumn(column), GridRow(r)}, on);
}

void GridPane::SetRowReadOnly(int row, bool on)
{
    if (!RowAxis.Has(row))
        return;
    for (int c = 0; c < ColAxis.Count(); c++)
        SetReadOnly({GridColumn(c), GridRow(row)}, on);
}

void GridPane::SetGridReadOnly(bool on)
{
    if (std::exchange(ReadOnly, on) == on)
        return;
    for (int c = 0; c < ColAxis.Count(); c++)
        SetColReadOnly(c, on);
}

void GridPane::RedrawCell(GridCell at)
{
    TRect cell = CellRect(at);
    if (!cell.IsEmpty() && !Deferred)
        Invalidate(cell, false);
}
