/*
 * Writes vote records to a file on the test disk, loads them into a VoteMatrix, changes cells,
 * saves, and reads the records back one at a time. A Poll names a record briefly; HeaderOf turns
 * it into the header that both Save and Load use, so a test writes and finds a record by the same
 * description. The fixture deletes the file before a test starts, which lets the counts and column
 * positions below be exact. Loading picks and orders the columns, and saving has to hit the very
 * records they came from.
 */
#include "info/datafiles/votes/vote_matrix.h"

#include "info/datafiles/votes/vote_data.h"
#include "tests/info/datafiles/failing_disk.h"

using Votes = std::vector<int16_t>;

namespace {

constexpr const char* Path = "C:\\SET.PL0";
// One less than Width on purpose: a matrix of three rows covers three of the four votes in a
// record, so the fourth shows whether a save leaves alone what the matrix does not hold.
constexpr int Rows = 3;
constexpr int Width = 4;

tWQMDDATAFILEHEADER0x01_tag FileHeader()
{
    tWQMDDATAFILEHEADER0x01_tag header;
    defaultVoteSet0x01(header, Width);
    return header;
}

// The defaults describe a raw record of criterion 7, run 1, without a second item, so a test
// spells out just what differs. Item has no default and should be given.
struct Poll
{
    int Item;
    int Second = -1;
    int Criterion = 7;
    int16_t Kind = pollkind::LabelChoices;
    int16_t Variant = votevariant::Raw;
    int Run = 1;
};

tWQMDDATARECORDHEADER0x01_tag HeaderOf(const Poll& poll)
{
    tWQMDDATARECORDHEADER0x01_tag header;
    defaultRecordHeader0x01(header);
    header.ItemId = static_cast<int16_t>(poll.Item);
    header.SecondId = static_cast<int16_t>(poll.Second);
    header.CriterionId = static_cast<int16_t>(poll.Criterion);
    header.Kind = poll.Kind;
    header.Variant = poll.Variant;
    header.Run = static_cast<int16_t>(poll.Run);
    return header;
}

// A failed ASSERT leaves Save but not the test that called it, so later expectations may fail as a
// consequence.
void Save(const Poll& poll, const Votes& votes)
{
    ASSERT_EQ(saveRsltData(Path, FileHeader(), HeaderOf(poll), votes, SaveAs::Addition), filecode::Done);
}

// The return code is dropped. The votes start empty, so a record that is not found shows up when
// they are compared with the expected ones.
Votes Load(const Poll& poll)
{
    tWQMDDATAFILEHEADER0x01_tag fileHeader;
    tWQMDDATARECORDHEADER0x01_tag header = HeaderOf(poll);
    Votes votes;
    loadRsltData(Path, Width, fileHeader, header, votes, ById);
    return votes;
}

Votes Column(const VoteMatrix& matrix, int col)
{
    return Votes(matrix.Column(col).begin(), matrix.Column(col).end());
}

std::vector<tWSTEMPREFIX_tag> Items(std::initializer_list<int16_t> ids)
{
    std::vector<tWSTEMPREFIX_tag> items;
    for (int16_t id : ids)
        items.push_back({.Id = id});
    return items;
}

class VoteMatrices : public testing::Test
{
protected:
    void SetUp() override { host::DeleteFile(Path); }
};

} // namespace

TEST(ItemMatrix, StartsEmptyAndGrowsByColumns)
{
    VoteMatrix matrix;
    // Without rows there is nothing to add a column to, hence -1 in place of an index.
    EXPECT_EQ(matrix.AddColumn({}), -1);
    EXPECT_EQ(matrix.CreateMatrix(3, 4), 12);
    EXPECT_EQ(matrix.At(2, 3), NoVote);
    matrix.At(2, 3) = 5;
    // A refused size gives 0 and leaves the old matrix with its votes. 70000 times 70000 is
    // 4,900,000,000, more than a 32-bit int can hold, so the product has to be checked before it
    // is used.
    EXPECT_EQ(matrix.CreateMatrix(0, 5), 0);
    EXPECT_EQ(matrix.CreateMatrix(70000, 70000), 0);
    EXPECT_EQ(matrix.At(2, 3), 5);

    // The result is the index of the new column: 0 to 3 exist, so it is 4. It starts without votes
    // and unmarked, and the older cells keep their values.
    EXPECT_EQ(matrix.AddColumn(HeaderOf({.Item = 9})), 4);
    EXPECT_EQ(Column(matrix, 4), (Votes{NoVote, NoVote, NoVote}));
    EXPECT_EQ(matrix.At(2, 3), 5);
    EXPECT_FALSE(matrix.IsChanged(4));
}

TEST_F(VoteMatrices, ShowTheItemsOfOneCriterion)
{
    const int16_t pair = pollkind::PairedComparison;
    Save({.Item = 1}, {1, 1, 1, 1});
    Save({.Item = 1, .Run = 2}, {2, 2, 2, 2});
    Save({.Item = 2, .Criterion = 8}, {3, 3, 3, 3});
    Save({.Item = 3, .Second = 1, .Kind = pair}, {4, 4, 4, 4});
    Save({.Item = 3, .Kind = pair, .Variant = votevariant::Scores}, {50, 60, 70, 80});

    VoteMatrix matrix;
    const auto items = Items({3, 2, 1});
    // Columns follow the list of items, not the file. Item 3 shows its scores and not its pair,
    // item 1 its later run, and item 2 stays empty because its record belongs to criterion 8. The
    // result counts matching records, not filled columns: two runs of item 1 and one of item 3
    // make 3.
    EXPECT_EQ(loadVoteMatrix(Path, items, 7, matrix, Rows), 3);
    EXPECT_EQ(Column(matrix, 0), (Votes{50, 60, 70}));
    EXPECT_EQ(Column(matrix, 1), (Votes{NoVote, NoVote, NoVote}));
    EXPECT_EQ(Column(matrix, 2), (Votes{2, 2, 2}));
    EXPECT_EQ(int(matrix.GetColHeaders()[1].Version), 0);

    EXPECT_EQ(loadVoteMatrix(Path, items, 7, matrix, Rows, 1), 2);
    EXPECT_EQ(Column(matrix, 2), (Votes{1, 1, 1}));

    // Criterion 7 has four records here. Three come back with the pair in column 2, which fits the
    // two runs of item 1 before it and the scores left out.
    EXPECT_EQ(loadVoteCompareMatrix(Path, 7, matrix, Rows), 3);
    EXPECT_EQ(int(matrix.GetColHeaders()[2].SecondId), 1);
    EXPECT_EQ(loadVoteMatrix(Path, items, 7, matrix, 0), filecode::Nothing);
}

TEST_F(VoteMatrices, ShowEveryRecordOrOneRun)
{
    Save({.Item = 1}, {1, 1, 1, 1});
    Save({.Item = 2, .Run = 2}, {2, 2, 2, 2});
    VoteMatrix matrix;
    // One row more than the record has votes: the fifth is filled with NoVote.
    EXPECT_EQ(loadVoteMatrix(Path, matrix, Width + 1), 2);
    EXPECT_EQ(Column(matrix, 1), (Votes{2, 2, 2, 2, NoVote}));
    EXPECT_EQ(loadVoteMatrix(Path, matrix, Rows, 2), 1);
    EXPECT_EQ(Column(matrix, 0), (Votes{2, 2, 2}));
    // Column 1 is left from the load before. It can still be read, but its old votes must be gone.
    EXPECT_EQ(Column(matrix, 1), (Votes{NoVote, NoVote, NoVote}));
}

TEST_F(VoteMatrices, ShowMemberships)
{
    const int16_t several = pollkind::OverlappingGroups;
    Save({.Item = 1, .Criterion = -1, .Kind = pollkind::ExclusiveGroups}, {3, NoVote, 9, 1});
    Save({.Item = 2, .Second = 1, .Criterion = -1, .Kind = several}, {1, 2, NoVote, 1});
    Save({.Item = 2, .Second = 0, .Criterion = -1, .Kind = several}, {2, 2, 1, 1});
    // Bit n stands for group n and is set where that group's vote is 1. The last voter chose 1 in
    // both groups, so 1 + 2 = 3; the first chose 1 in group 1 alone, which gives 2.
    Save({.Item = 2, .Criterion = -1, .Kind = several, .Variant = votevariant::GroupSlices}, {2, 0, 1, 3});
    Save({.Item = 3, .Second = 2, .Criterion = -1, .Kind = several}, {1, 1, 1, 1});

    VoteMatrix matrix;
    // The second id decides the column, so group 0 comes first although it was saved after group
    // 1. The slices of the same item are not counted.
    EXPECT_EQ(loadVoteOverlapMatrix(Path, 2, matrix, Rows), 2);
    EXPECT_EQ(Column(matrix, 0), (Votes{2, 2, 1}));
    EXPECT_EQ(Column(matrix, 1), (Votes{1, 2, NoVote}));

    // The first two groups were never voted on.
    EXPECT_EQ(loadVoteOverlapMatrix(Path, 3, matrix, Rows), 1);
    ASSERT_EQ(matrix.Cols(), 3);
    EXPECT_EQ(Column(matrix, 2), (Votes{1, 1, 1}));

    EXPECT_EQ(loadGrpVoteMatrix(Path, matrix, Rows), 2);
    // Exclusive groups count from 1 and become a bit each: 3 gives 1 << 2 = 4, 9 gives 1 << 8 =
    // 256, and NoVote gives 0. Item 2 brings its stored slices, and item 3, which has none, is
    // left out.
    EXPECT_EQ(Column(matrix, 0), (Votes{4, 0, 256}));
    EXPECT_EQ(Column(matrix, 1), (Votes{2, 0, 1}));
    EXPECT_EQ(int(matrix.GetColHeaders()[0].Variant), votevariant::GroupSlices);
}

TEST_F(VoteMatrices, SaveTheItemsIntoTheirOwnRecordsAlone)
{
    const int16_t pair = pollkind::PairedComparison;
    Save({.Item = 1}, {1, 1, 1, 1});
    Save({.Item = 1, .Run = 2}, {2, 2, 2, 2});
    Save({.Item = 2, .Second = 1, .Kind = pair}, {1, 1, 1, 1});
    Save({.Item = 2, .Kind = pair, .Variant = votevariant::Scores}, {100, 100, 100, 100});
    VoteMatrix matrix;
    const auto items = Items({1, 2});
    ASSERT_EQ(loadVoteMatrix(Path, items, 7, matrix, Rows), 3);
    for (int row = 0; row < Rows; ++row)
        matrix.At(row, 0) = matrix.At(row, 1) = 5;
    // No column was marked as changed: saving by items writes them regardless. It must choose the
    // same records as the load did, run 2 of item 1 and the scores of item 2.
    EXPECT_EQ(saveVoteMatrix(Path, items, 7, matrix, Rows), filecode::Done);
    EXPECT_EQ(Load({.Item = 1}), (Votes{1, 1, 1, 1}));
    EXPECT_EQ(Load({.Item = 1, .Run = 2}), (Votes{5, 5, 5, 2}));
    EXPECT_EQ(Load({.Item = 2, .Second = 1, .Kind = pair}), (Votes{1, 1, 1, 1}));
    EXPECT_EQ(Load({.Item = 2, .Kind = pair, .Variant = votevariant::Scores}), (Votes{5, 5, 5, 100}));
}

TEST_F(VoteMatrices, SaveChangedColumnsInPlaceOrAsNewRecords)
{
    Save({.Item = 1}, {1, 1, 1, 1});
    Save({.Item = 2}, {2, 2, 2, 2});
    VoteMatrix matrix;
    ASSERT_EQ(loadVoteMatrix(Path, matrix, Rows), 2);
    // Both columns are altered but just column 1 is marked, so the 9 in column 0 must not reach
    // the file.
    matrix.At(0, 0) = matrix.At(0, 1) = 9;
    matrix.SetChanged(1);
    const int added = matrix.AddColumn(HeaderOf({.Item = 3}));
    matrix.At(2, added) = 4;
    matrix.SetChanged(added);

    // The second round finds the marks cleared. It must still succeed and must not append item 3
    // again, which would make four records.
    for (int save = 0; save < 2; ++save) {
        EXPECT_EQ(saveVoteMatrix(Path, {}, matrix, Rows), filecode::Done); // the file has a header of its own
        EXPECT_EQ(getRsltCount(Path), 3);
        EXPECT_EQ(Load({.Item = 1}), (Votes{1, 1, 1, 1}));
        EXPECT_EQ(Load({.Item = 2}), (Votes{9, 2, 2, 2}));
        EXPECT_EQ(Load({.Item = 3}), (Votes{NoVote, NoVote, 4, NoVote}));
        EXPECT_FALSE(matrix.IsChanged(1));
    }

    // Into a new file go the changed ones alone.
    host::DeleteFile(Path);
    matrix.SetChanged(0);
    EXPECT_EQ(saveVoteMatrix(Path, FileHeader(), matrix, Rows), filecode::Done);
    EXPECT_EQ(getRsltCount(Path), 1);
    // The fourth vote is NoVote now, not 1: the old record is gone and the matrix knows three
    // rows.
    EXPECT_EQ(Load({.Item = 1}), (Votes{9, 1, 1, NoVote}));
}

TEST_F(VoteMatrices, SaveThatFailsKeepsItsMarksAndTheOtherVotes)
{
    for (int item : {1, 2, 3})
        Save({.Item = item}, {int16_t(item), 0, 0, 0});
    VoteMatrix loaded;
    ASSERT_EQ(loadVoteMatrix(Path, loaded, Rows), 3);
    loaded.At(0, 1) = 8;
    loaded.SetChanged(1);
    loaded.SetChanged(loaded.AddColumn(HeaderOf({.Item = 4})));
    VoteMatrix matrix = loaded;
    BreakEachCallOf(
        [&] {
            const int code = saveVoteMatrix(Path, FileHeader(), matrix, Rows);
            // A successful save clears the marks, so the copy restores them for a further call.
            // After a failure the matrix stays as it is, and its own marks must suffice for the
            // next attempt.
            if (code == filecode::Done)
                matrix = loaded;
            return code;
        },
        [] {
            // Items 1 and 3 were not changed and must be intact after a failure too. Item 2 is
            // left to the check at the end.
            EXPECT_EQ(Load({.Item = 1}), (Votes{1, 0, 0, 0}));
            EXPECT_EQ(Load({.Item = 3}), (Votes{3, 0, 0, 0}));
        });
    EXPECT_EQ(Load({.Item = 2}), (Votes{8, 0, 0, 0}));
}
