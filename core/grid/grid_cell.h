#pragma once
// The place of a cell. It is made from a GridColumn and a GridRow, so that nobody can swap the two.

#include "core/grid/axis.h"

enum class GridColumn : int
{
    Header = Axis::Header
};
enum class GridRow : int
{
    Header = Axis::Header
};

struct GridCell
{
    int Column = 0, Row = 0;

    constexpr GridCell() = default;
    constexpr GridCell(GridColumn column, GridRow row) : Column(int(column)), Row(int(row)) {}
    bool operator==(const GridCell&) const = default;
    GridCell Moved(int columns, int rows) const { return {GridColumn(Column + columns), GridRow(Row + rows)}; }
};
