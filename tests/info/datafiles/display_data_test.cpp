/*
 * Saves graph statistics by item, criterion and run, and reads them back singly, as lists and as
 * matrices. Save writes one record with a chosen average, by which the tests recognise it later,
 * and AverageOf reads that back. Most tests start from the four records of SaveFour, whose order
 * in the file decides the positions and lists expected. The fixture deletes the file first, so the
 * first record saved is at position 0.
 */
#include "info/datafiles/results/display_data.h"

#include "tests/info/datafiles/failing_disk.h"

namespace {

constexpr const char* Path = "C:\\SET.SL0";

tWQMDDISPLAYRECORDHEADER0x01_tag HeaderOf(int item, int criterion, int run = 1)
{
    tWQMDDISPLAYRECORDHEADER0x01_tag header;
    defaultDspRecordHeader0x01(header);
    header.ItemId = static_cast<int16_t>(item);
    header.CriterionId = static_cast<int16_t>(criterion);
    header.Run = static_cast<int16_t>(run);
    return header;
}

// The average tells the records apart.
int Save(int item, int criterion, float average, int& position, SaveAs as = SaveAs::Replacement)
{
    tWQMDDISPLAYFILEHEADER0x01_tag fileHeader;
    defaultDisplaySet0x01(fileHeader, 12);
    tWGRAPHSTATS0x01_tag stats;
    stats.Lowest = 1;
    stats.Highest = 5;
    stats.Responses[0] = 1;
    stats.Average[0] = average;
    // Diversity runs against the average, so sorting by one gives the reverse order of the other.
    stats.Diversity[0] = 100 - average;
    return saveDisplayData(Path, fileHeader, HeaderOf(item, criterion), stats, position, as);
}

// Answers -1 if nothing was loaded, so the averages used here must not be negative. With a
// selector other than ById the record is chosen by position, and item and criterion may be 0.
float AverageOf(int item, int criterion, int selector = ById)
{
    tWGRAPHSTATS0x01_tag stats;
    return loadDisplayData(Path, item, 1, criterion, stats, selector) == filecode::Done ? stats.Average[0] : -1;
}

class DisplayData : public testing::Test
{
protected:
    void SetUp() override { host::DeleteFile(Path); }

    void SaveFour()
    {
        int position;
        Save(1, 3, 10, position);
        Save(1, 1, 20, position);
        Save(2, 3, 30, position);
        Save(2, 2, 40, position);
    }
};

} // namespace

TEST_F(DisplayData, SavesReplaceTheSameItemOrAreAdded)
{
    int position = 7;
    EXPECT_EQ(Save(1, 3, 10, position), filecode::Done);
    EXPECT_EQ(position, 0);
    // The header of 131 bytes and one record of 866.
    EXPECT_EQ(ContentOf(Path).size(), 131u + 866);
    EXPECT_EQ(Save(2, 3, 20, position), filecode::Done);
    EXPECT_EQ(position, 1);
    EXPECT_EQ(Save(1, 3, 30, position), filecode::Done);
    EXPECT_EQ(position, 0);
    EXPECT_EQ(Save(1, 3, 40, position, SaveAs::Addition), filecode::Done);
    // An added record reports no position, although it is saved.
    EXPECT_EQ(position, -1);

    EXPECT_EQ(getDspCount(Path), 3);
    // Two records now fit item 1 and criterion 3; the one added later is found.
    EXPECT_EQ(AverageOf(1, 3), 40);
    EXPECT_EQ(AverageOf(0, 0, 0), 30);
    // The selector -1 gives the record at position 1, not the last one.
    EXPECT_EQ(AverageOf(0, 0, -1), 20);
    EXPECT_EQ(AverageOf(1, 4), -1);
    int16_t groupId = 0;
    EXPECT_EQ(getDspGroupId(Path, groupId), filecode::Done);
    EXPECT_EQ(groupId, 12);
}

// Asking must leave no empty file behind, and the group becomes -1 so that the caller does not go
// on with an old value.
TEST_F(DisplayData, IsNotMadeByAskingForItsGroup)
{
    int16_t groupId = 0;
    EXPECT_EQ(getDspGroupId(Path, groupId), filecode::CannotRead);
    EXPECT_EQ(groupId, -1);
    EXPECT_FALSE(_fileExists(Path, false));
}

TEST_F(DisplayData, ListsCriteriaItemsAndPlaces)
{
    SaveFour();
    std::vector<int> ids, positions;
    EXPECT_EQ(getDspCritArray(Path, ids), filecode::Done);
    // Criteria come in the order in which the file first names them, each once, and not sorted.
    EXPECT_EQ(ids, (std::vector<int>{3, 1, 2}));
    EXPECT_EQ(getDspStemSeries(Path, 3, positions, ids), filecode::Done);
    EXPECT_EQ(positions, (std::vector<int>{0, 2}));
    EXPECT_EQ(ids, (std::vector<int>{1, 2}));
    EXPECT_EQ(getDspSeries(Path, 9, positions), filecode::Nothing);
    // The positions of the call before are cleared even when nothing is found.
    EXPECT_TRUE(positions.empty());
    EXPECT_EQ(getDspCritCount(Path, 3), 2);
    EXPECT_EQ(getDspQstCount(Path, 2, 3, 1), 1);
}

TEST_F(DisplayData, GivesGraphValuesWithTheirPlaces)
{
    SaveFour();
    std::vector<tWGRAPHVALUES_tag> values;
    EXPECT_EQ(loadDspAvgs(Path, 3, values, SpreadMeasure::Consensus), filecode::Done);
    ASSERT_EQ(values.size(), 2u);
    EXPECT_EQ(values[1].FilePosition, 2);
    // The order counts within the selection, where this is the second value; its place in the file
    // is 2.
    EXPECT_EQ(values[1].Order, 1);
    EXPECT_EQ(values[1].Averages[0], 30);
    // Consensus is what diversity leaves of 100: the record has a diversity of 70, so 30 remains.
    EXPECT_EQ(values[1].Spreads[0], 30);
    EXPECT_EQ(loadDspCritAvgsForItem(Path, 1, values, SpreadMeasure::Diversity), filecode::Done);
    EXPECT_EQ(values.size(), 2u);
    EXPECT_EQ(loadDisplayAvgs(Path, values, SpreadMeasure::Diversity), filecode::Done);
    EXPECT_EQ(values.size(), 4u);

    GraphRecordContainer records;
    EXPECT_EQ(getAllDisplays(Path, records), filecode::Done);
    ASSERT_EQ(records.size(), 4);
    EXPECT_EQ(records[3].Ordinal, 3);
    EXPECT_EQ(records[3].Statistics.Average[0], 40);
}

TEST_F(DisplayData, FillsMatricesOfItemsAndCriteria)
{
    SaveFour();
    DisplayMatrix matrix;
    EXPECT_EQ(loadDisplayMatrix(Path, matrix), filecode::Done);
    // Without lists of items and criteria each record gets a column of its own, in file order.
    EXPECT_EQ(matrix.Cols(), 4);
    EXPECT_EQ(matrix.At(0, 3).Average[0], 40);

    std::vector<tWGRAPHVALUES_tag> values = sortDisplayArray(matrix, 0, SortOrder::Descending, SortKey::Average, -1);
    EXPECT_EQ(values[0].Averages[0], 40);
    values = sortDisplayArray(matrix, 0, SortOrder::Descending, SortKey::Diversity, 0);
    // The highest diversity is 90, and it belongs to the average of 10.
    EXPECT_EQ(values[0].Averages[0], 10);

    // Rows follow the items and columns the criteria, in the order given here: row 0 is item 2,
    // column 0 is criterion 3.
    const std::vector<tWSTEMPREFIX_tag> items = {{.Id = 2}, {.Id = 1}};
    const std::vector<int> criteria = {3, 1};
    EXPECT_EQ(loadDisplayMatrix(Path, matrix, items, criteria), filecode::Done);
    EXPECT_EQ(matrix.At(0, 0).Average[0], 30);
    EXPECT_EQ(matrix.At(1, 0).Average[0], 10);
    EXPECT_EQ(matrix.At(1, 1).Average[0], 20);
    // No record has item 2 with criterion 1, so the cell stays at zero.
    EXPECT_EQ(matrix.At(0, 1).Average[0], 0);
    // A column covers several items, so its header names only the criterion.
    EXPECT_EQ(int(matrix.GetColHeaders()[0].ItemId), -1);
    EXPECT_EQ(int(matrix.GetColHeaders()[0].CriterionId), 3);
}

TEST_F(DisplayData, ErasesByItemOrCriterion)
{
    SaveFour();
    EXPECT_EQ(eraseDspData(Path, 3), filecode::Done);
    // Criterion 3 takes the records at 0 and 2 with it; those of 20 and 40 remain.
    EXPECT_EQ(getDspCount(Path), 2);
    EXPECT_EQ(eraseQstDspData(Path, 1), filecode::Done);
    EXPECT_EQ(AverageOf(2, 2), 40);
    EXPECT_EQ(eraseStemDspData(Path, 2), filecode::Done);
    // With its last record the file goes too.
    EXPECT_FALSE(host::FileExists(Path));
}
