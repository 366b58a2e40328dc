#include "core/grid/hit_test.h"

static GridHit HeaderHit(const Axis& columns, const Axis& rows, Axis::Hit column, Axis::Hit row, bool shift)
{
    GridHit hit = column.Index != Axis::Header ? GridHit::ColumnHeader
                  : row.Index != Axis::Header  ? GridHit::RowHeader
                                               : GridHit::Corner;
    if (column.Border)
        hit = shift && column.Index == columns.Frozen() ? GridHit::ColumnFreezeLine : GridHit::ColumnBorder;
    if (!row.Border)
        return hit;
    if (!shift || row.Index != rows.Frozen())
        return GridHit::RowBorder;
    return hit == GridHit::ColumnFreezeLine ? GridHit::BothFreezeLines : GridHit::RowFreezeLine;
}

GridTarget HitTest(const Axis& columns, const Axis& rows, TPoint at, bool shift)
{
    if (at.x >= columns.Start() && at.y >= rows.Start()) {
        int column = columns.ItemAt(at.x), row = rows.ItemAt(at.y);
        if (column == Axis::Nowhere || row == Axis::Nowhere)
            return {};
        return {GridHit::Cell, {GridColumn(column), GridRow(row)}};
    }
    Axis::Hit column = columns.HeaderAt(at.x), row = rows.HeaderAt(at.y);
    if (column.Index == Axis::Nowhere || row.Index == Axis::Nowhere)
        return {};
    return {HeaderHit(columns, rows, column, row, shift), {GridColumn(column.Index), GridRow(row.Index)}};
}
