#include "core/grid/cells/cell_array.h"

#include <gtest/gtest.h>

namespace {

GridCell At(int column, int row)
{
    return {GridColumn(column), GridRow(row)};
}

// Each cell is named for where it was first, headers included.
class CellArrayTest : public testing::Test
{
protected:
    CellArray Cells;

    void SetUp() override
    {
        for (int i = 0; i < 3; i++) {
            Cells.AddRow(i);
            Cells.AddCol(i);
        }
        for (int c = -1; c < 3; c++)
            for (int r = -1; r < 3; r++)
                Cells.Get(At(c, r), CellType::Text)->Text = std::to_string(c) + std::to_string(r);
    }

    // "row of the header, then of the first column", and so on.
    std::string Row(int row)
    {
        std::string all;
        for (int c = -1; Cells.Has(At(c, row)); c++) {
            const CellItem* cell = Cells.Find(At(c, row));
            all += (cell ? cell->Text : "new") + " ";
            EXPECT_TRUE(!cell || cell->Place == At(c, row));
        }
        return all;
    }
};

} // namespace

TEST_F(CellArrayTest, CellsFollowTheirColumnsAndRows)
{
    Cells.MoveCol(0, 2);
    EXPECT_EQ(Row(1), "-11 11 21 01 ");
    Cells.MoveRow(2, 0);
    EXPECT_EQ(Row(0), "-12 12 22 02 ");
    Cells.AddCol(1);
    EXPECT_EQ(Row(-1), "-1-1 1-1 new 2-1 0-1 ");
    Cells.AddRow(0);
    EXPECT_EQ(Row(0), "new new new new new ");
    Cells.DeleteCol(0);
    Cells.DeleteRow(0);
    EXPECT_EQ(Row(0), "-12 new 22 02 ");
    EXPECT_EQ(Row(3), "");
}
