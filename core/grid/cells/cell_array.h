#pragma once
// The cells of a grid by column and row, headers included: those of the columns lie in GridRow::Header, those of the
// rows in GridColumn::Header. A cell is made when it is first asked for, so an empty one costs a pointer.

#include "core/grid/cells/cell_item.h"

#include <vector>

class CellArray
{
public:
    CellArray() { Clear(); }
    void Clear();

    // Indexes are those of the grid's axes, which check them.
    void AddCol(int index);
    void AddRow(int index);
    void DeleteCol(int index);
    void DeleteRow(int index);
    void MoveCol(int from, int to);
    void MoveRow(int from, int to);

    bool Has(GridCell at) const;
    const CellItem* Find(GridCell at) const;   // null when it was never asked for
    CellItem* Get(GridCell at, CellType type); // null out of range

private:
    using Column = std::vector<std::unique_ptr<CellItem>>;
    void Number(int fromColumn, int fromRow);

    std::vector<Column> Columns; // the header's first
};
