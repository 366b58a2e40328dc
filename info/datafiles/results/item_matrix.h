#pragma once
// What many items have for each participant: a row a participant, a column an item.

#include "info/datafiles/base/file_codes.h"
#include "records/votes.h"

#include <algorithm>
#include <limits>
#include <new>
#include <span>
#include <vector>

// An empty cell: no vote, or cleared statistics.
template <typename Cell>
inline constexpr Cell EmptyCell = Cell();
template <>
inline constexpr int16_t EmptyCell<int16_t> = NoVote;
template <>
inline constexpr int32_t EmptyCell<int32_t> = NoVote;

// The cells of a column lie side by side, so that its votes can be counted and stored as they are.
template <typename Cell, typename Header>
class ItemMatrix
{
public:
    // Answers the number of cells; 0, and nothing changed, when a dimension is below 1. Without memory for them the
    // matrix is left empty.
    int CreateMatrix(int rows, int cols)
    {
        if (rows < 1 || cols < 1 || cols > std::numeric_limits<int>::max() / rows)
            return 0;
        *this = ItemMatrix();
        try {
            Cells.assign(size_t(rows) * cols, EmptyCell<Cell>);
            Headers.resize(cols);
            Changed.resize(cols);
        } catch (const std::bad_alloc&) {
            *this = ItemMatrix();
            return filecode::OutOfMemory;
        }
        RowCount = rows;
        return rows * cols;
    }

    // Each leaves the size, and the other two, as they are.
    void ClearMatrix() { std::ranges::fill(Cells, EmptyCell<Cell>); }
    void ClearColHeaders() { std::ranges::fill(Headers, Header()); }
    void ClearStatusArray() { Changed.assign(Changed.size(), false); }

    // Answers the new column's index. A matrix without rows can have no columns: -1.
    int AddColumn(const Header& header)
    {
        if (RowCount < 1)
            return -1;
        Cells.resize(Cells.size() + RowCount, EmptyCell<Cell>);
        Headers.push_back(header);
        Changed.push_back(false);
        return Cols() - 1;
    }

    template <typename IsKept>
    void KeepColumns(IsKept isKept) // by their headers
    {
        ItemMatrix kept;
        kept.RowCount = RowCount;
        for (int col = 0; col < Cols(); ++col)
            if (isKept(Headers[col])) {
                const int to = kept.AddColumn(Headers[col]);
                std::ranges::copy(Column(col), kept.Column(to).begin());
                kept.Changed[to] = Changed[col];
            }
        *this = std::move(kept);
    }

    int Rows() const { return RowCount; }
    int Cols() const { return static_cast<int>(Headers.size()); }

    std::span<Cell> Column(int col) { return {Cells.data() + size_t(col) * RowCount, size_t(RowCount)}; }
    std::span<const Cell> Column(int col) const { return {Cells.data() + size_t(col) * RowCount, size_t(RowCount)}; }
    Cell& At(int row, int col) { return Column(col)[row]; }
    const Cell& At(int row, int col) const { return Column(col)[row]; }

    std::vector<Header>& GetColHeaders() { return Headers; }
    const std::vector<Header>& GetColHeaders() const { return Headers; }

    // Changed columns are those that a save writes back.
    bool IsChanged(int col) const { return Changed[col]; }
    void SetChanged(int col, bool changed = true) { Changed[col] = changed; }

private:
    int RowCount = 0;
    std::vector<Cell> Cells;
    std::vector<Header> Headers;
    std::vector<bool> Changed;
};

using VoteMatrix = ItemMatrix<int16_t, tWQMDDATARECORDHEADER0x01_tag>;
using DisplayMatrix = ItemMatrix<tWGRAPHSTATS0x01_tag, tWQMDDISPLAYRECORDHEADER0x01_tag>;
