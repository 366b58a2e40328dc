#include "core/grid/grid_pane.h"

#include "platform/draw/colors.h"

void GridPane::Paint(TDC& dc, bool, const TRect& area)
{
    dc.FillRect(area, ColorOf(SystemColor::Window));
    for (int c = Axis::Header; c <= ColAxis.LastVisible() && c < ColAxis.Count(); c++)
        for (int r = Axis::Header; r <= RowAxis.LastVisible() && r < RowAxis.Count(); r++)
            PaintCell(dc, {GridColumn(c), GridRow(r)}, area);
    PaintLines(dc);
    if (Tracking)
        dc.InvertRect(DragLine());
}

void GridPane::PaintCell(TDC& dc, GridCell at, const TRect& area)
{
    TRect place = CellRect(at);
    if (place.IsEmpty() || !place.Touches(area))
        return;
    const CellItem* cell = Cells.Find(at);
    CellItem untouched;
    if (!cell) {
        untouched.Place = at;
        untouched.Type =
            at == GridCell(GridColumn::Header, GridRow::Header) ? CellType::Header : ColAxis[at.Column].Cells;
        cell = &untouched;
    }
    if (CellControl* control = GetControlFromID(cell->Type)) {
        TDCSaver saver(dc);
        control->Draw(*cell, dc, place);
    }
    if (cell->Current && HasFocus())
        dc.FrameRect(place, ColorOf(SystemColor::DarkShadow));
}

// A line of a grid at `place` on its axis.
static TRect Line(bool across, int place, int width, int length)
{
    return across ? TRect(place, 0, place + width, length) : TRect(0, place, length, place + width);
}

void GridPane::PaintLines(TDC& dc) const
{
    struct Direction
    {
        bool Across;
        const Axis& Items;
        int Length;
    };
    const Direction directions[] = {
        {true, ColAxis, RowAxis.ContentEnd()},
        {false, RowAxis, ColAxis.ContentEnd()},
    };
    for (auto& [across, items, length] : directions)
        for (int i = Axis::Header; i <= items.LastVisible() && i < items.Count(); i++)
            if (i != items.Frozen() && items[i].LaidOut && !items[i].Hidden)
                dc.FillRect(Line(across, items[i].End(), 1, length), ColorOf(SystemColor::Shadow));

    // The middle of each freeze line is drawn last: it runs through the other one.
    constexpr std::pair<int, SystemColor> strokes[] = {
        {0, SystemColor::Face}, {2, SystemColor::DarkShadow}, {1, SystemColor::Shadow}};
    for (auto& [offset, color] : strokes)
        for (auto& [across, items, length] : directions)
            dc.FillRect(Line(across, items[items.Frozen()].End() + offset, 1, length), ColorOf(color));
}
