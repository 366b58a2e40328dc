#include "core/grid/cells/cell_array.h"

#include <algorithm>

// Columns and their cells are kept one place further on, behind the headers.
constexpr int Shift = 1;

template <class T>
static void MoveElement(std::vector<T>& all, int from, int to)
{
    auto begin = all.begin() + Shift;
    if (from < to)
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else
        std::rotate(begin + to, begin + from, begin + from + 1);
}

void CellArray::Clear()
{
    Columns.clear();
    Columns.emplace_back(Shift);
}

void CellArray::AddCol(int index)
{
    Columns.emplace(Columns.begin() + index + Shift, Columns.front().size());
    Number(index + 1, Axis::Header);
}

void CellArray::AddRow(int index)
{
    for (Column& column : Columns)
        column.emplace(column.begin() + index + Shift);
    Number(Axis::Header, index + 1);
}

void CellArray::DeleteCol(int index)
{
    Columns.erase(Columns.begin() + index + Shift);
    Number(index, Axis::Header);
}

void CellArray::DeleteRow(int index)
{
    for (Column& column : Columns)
        column.erase(column.begin() + index + Shift);
    Number(Axis::Header, index);
}

void CellArray::MoveCol(int from, int to)
{
    MoveElement(Columns, from, to);
    Number(std::min(from, to), Axis::Header);
}

void CellArray::MoveRow(int from, int to)
{
    for (Column& column : Columns)
        MoveElement(column, from, to);
    Number(Axis::Header, std::min(from, to));
}

// Cells know their place: tells them after it has changed.
void CellArray::Number(int fromColumn, int fromRow)
{
    for (int c = fromColumn + Shift; c < int(Columns.size()); c++)
        for (int r = fromRow + Shift; r < int(Columns[c].size()); r++)
            if (Columns[c][r])
                Columns[c][r]->Place = {GridColumn(c - Shift), GridRow(r - Shift)};
}

bool CellArray::Has(GridCell at) const
{
    return at.Column >= Axis::Header && at.Column + Shift < int(Columns.size()) && at.Row >= Axis::Header &&
           at.Row + Shift < int(Columns.front().size());
}

const CellItem* CellArray::Find(GridCell at) const
{
    return Has(at) ? Columns[at.Column + Shift][at.Row + Shift].get() : nullptr;
}

CellItem* CellArray::Get(GridCell at, CellType type)
{
    if (!Has(at))
        return nullptr;
    std::unique_ptr<CellItem>& cell = Columns[at.Column + Shift][at.Row + Shift];
    if (!cell) {
        cell = std::make_unique<CellItem>();
        cell->Place = at;
        cell->Type = type;
    }
    return cell.get();
}
