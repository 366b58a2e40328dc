/*
 * Works out where things lie on a page and maps those places to a device. The constructor takes
 * the margins off the sheet and fixes the grid, gutters shrink what is left, and the current cell
 * is computed from that on each call. So gutters and the label height must be set before places
 * are asked for.
 */
#include "info/reports/rendering/layout_object.h"

#include "platform/draw/dc.h"

namespace {

constexpr int AroundFigure = TwipsPerInch / 16;
constexpr int LargestSingleFile = 3; // more cells stand in two files

// Whatever a file asks for, a third of the paper is left.
int MarginOf(int thousandths, int paper)
{
    return std::clamp(MulDiv(thousandths, TwipsPerInch, 1000), 0, paper / 3);
}

} // namespace

LayoutObject::LayoutObject(const TSheet& sheet, const TRect& margins, int itemsPerPage, int fillOrder)
    : FillOrder(fillOrder)
{
    const auto [width, height] = sheet.Size;
    Content =
        sheet.Printable & TRect(MarginOf(margins.left, width), MarginOf(margins.top, height),
                                width - MarginOf(margins.right, width), height - MarginOf(margins.bottom, height));
    // Six items make 2 columns of 3 rows, or 3 columns of 2 rows on a landscape sheet. Zero items
    // still make one cell.
    Columns = itemsPerPage > LargestSingleFile ? 2 : 1;
    Rows = std::max(itemsPerPage / Columns, 1);
    if (sheet.IsLandscape())
        std::swap(Columns, Rows);
}

TRect LayoutObject::AddGutter(Side side, int thickness)
{
    TRect gutter = Content;
    switch (side) {
    case Side::Top:
        Content.top = gutter.bottom = gutter.top + thickness;
        break;
    case Side::Bottom:
        Content.bottom = gutter.top = gutter.bottom - thickness;
        break;
    case Side::Left:
        Content.left = gutter.right = gutter.left + thickness;
        break;
    case Side::Right:
        Content.right = gutter.left = gutter.right - thickness;
        break;
    }
    return gutter;
}

TRect LayoutObject::Cell() const
{
    const bool across = FillOrder & fillorder::Across;
    const int firstCount = across ? Columns : Rows, otherCount = Cells() / firstCount;
    // With 2 columns, 3 rows and the order as read, index 3 gives column 1, row 1, both from 0. A
    // missing upwards bit counts that coordinate from the far end instead.
    int first = Index % firstCount, other = Index / firstCount;
    if (!(FillOrder & fillorder::FirstUpwards))
        first = firstCount - 1 - first;
    if (!(FillOrder & fillorder::OtherUpwards))
        other = otherCount - 1 - other;
    const TSize size{Content.Width() / Columns, Content.Height() / Rows};
    return {Content.TopLeft().Moved(size.cx * (across ? first : other), size.cy * (across ? other : first)), size};
}

TRect LayoutObject::Figure(TSize shape) const
{
    TRect room = Cell().Grown(-AroundFigure, -AroundFigure);
    room.bottom -= FigureLabelHeight;
    // Fills the width first and turns to the height if that gets too tall: a 4:3 shape in a room
    // of 4000 by 2000 would be 3000 high, so it becomes 2667 by 2000.
    TSize size{room.Width(), MulDiv(room.Width(), shape.cy, shape.cx)};
    if (size.cy > room.Height())
        size = {MulDiv(room.Height(), shape.cx, shape.cy), room.Height()};
    return {room.TopLeft().Moved((room.Width() - size.cx) / 2, (room.Height() - size.cy) / 2), size};
}

// Right under its figure: at the foot of a tall cell it would seem to belong to the next one.
TRect LayoutObject::FigureLabel(TSize shape) const
{
    // Figure keeps this distance and the label height free at the foot of the cell, so the label
    // stays inside it.
    const int top = Figure(shape).bottom + AroundFigure;
    return {Cell().left, top, Cell().right, top + FigureLabelHeight};
}

void SheetMapping::MapTwips() const
{
    DC.MapFree(Sheet, Device);
}

void SheetMapping::MapInto(const TRect& place, TSize logical) const
{
    // `place` is in twips, so that mapping must be in force while its corners are turned into
    // device points.
    MapTwips();
    const TPoint from = DC.ToDevice(place.TopLeft()), to = DC.ToDevice({place.right, place.bottom});
    DC.MapFree({{}, logical}, {from.x, from.y, to.x, to.y});
}
