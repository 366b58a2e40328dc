#pragma once
// What a point of a grid means to the mouse.

#include "core/grid/grid_cell.h"
#include "platform/draw/geometry.h"

enum class GridHit
{
    Nothing = 0,
    ColumnHeader = 1,
    RowHeader = 2,
    Corner = 3,
    RowBorder = 4, // drag it to resize the row
    ColumnBorder = 5,
    RowFreezeLine = 6, // drag it to freeze other rows
    ColumnFreezeLine = 7,
    BothFreezeLines = 8,
    Cell = 9
};

struct GridTarget
{
    GridHit Hit = GridHit::Nothing;
    GridCell At{GridColumn::Header, GridRow::Header};
};

// With Shift held, borders that carry a freeze line mean that line.
GridTarget HitTest(const Axis& columns, const Axis& rows, TPoint at, bool shift);
