// What all files of poll results have in common.

#include "info/datafiles/results/display_data.h"
#include "info/datafiles/votes/group_vote_data.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "tests/info/datafiles/failing_disk.h"

#include <random>

namespace {

constexpr const char* Path = "C:\\SET.RES";

// Writes one record of eight equal votes. Saving the same item again replaces it with the same
// bytes, on which the comparison of contents in OfOtherReleasesAreLeftAlone depends.
int SaveVotes(int item)
{
    tWQMDDATAFILEHEADER0x01_tag fileHeader;
    defaultVoteSet0x01(fileHeader, 8);
    tWQMDDATARECORDHEADER0x01_tag header;
    defaultRecordHeader0x01(header);
    header.ItemId = static_cast<int16_t>(item);
    return saveRsltData(Path, fileHeader, header, std::vector<int16_t>(8, 3), SaveAs::Replacement);
}

int SaveStatistics(int item)
{
    tWQMDDISPLAYFILEHEADER0x01_tag fileHeader;
    defaultDisplaySet0x01(fileHeader, -1);
    tWQMDDISPLAYRECORDHEADER0x01_tag header;
    defaultDspRecordHeader0x01(header);
    header.ItemId = static_cast<int16_t>(item);
    int position;
    return saveDisplayData(Path, fileHeader, header, {}, position, SaveAs::Replacement);
}

// The width is 4 in each save: five values are refused, and places without a value are read back
// as -1.
int SaveGroupVotes(int id, const std::vector<int32_t>& values = {1, 2}, SaveAs as = SaveAs::Replacement)
{
    tWGMDDATAFILEHEADER0x01_tag fileHeader;
    fileHeader.Width = 4;
    tWGMDDATARECORDHEADER0x01_tag header;
    header.Id = static_cast<int16_t>(id);
    int position;
    return saveGmdData(Path, fileHeader, header, values, position, as);
}

// The results are not looked at, since a damaged file may be refused. Reading comes first, and the
// calls that change the file follow, so that they too meet damaged content.
void ReadVotes()
{
    tWQMDDATAFILEHEADER0x01_tag fileHeader;
    tWQMDDATARECORDHEADER0x01_tag header;
    std::vector<int16_t> votes;
    loadRsltData(Path, 10, fileHeader, header, votes, 0);
    std::vector<tCONSPARSRVY_tag> participants(10);
    checkIfParVoted(Path, participants);
    VoteMatrix matrix;
    // A matrix is marked as changed and written back only if something was loaded into it.
    if (loadVoteMatrix(Path, matrix, 10) > 0) {
        matrix.SetChanged(0);
        saveVoteMatrix(Path, fileHeader, matrix, 10);
    }
    loadVoteOverlapMatrix(Path, 1, matrix, 10);
    loadGrpVoteMatrix(Path, matrix, 10);
    SaveVotes(2);
    eraseQstData(Path, 1);
}

// What was loaded goes on into sorting and summing in both directions, so altered figures reach
// those steps too, before a save and an erase work on the file itself.
void ReadStatistics()
{
    std::vector<tWGRAPHVALUES_tag> values;
    loadDisplayAvgs(Path, values, SpreadMeasure::StandardDeviation);
    qsortDisplayByDiv(values, SortOrder::Ascending, 3);
    GraphRecordContainer records, sums;
    getAllDisplays(Path, records);
    records.Sort(SortOrder::Descending, SortKey::Average, 0);
    records.CalcCumulative(GraphRecordContainer::Across::Questions, sums);
    records.CalcCumulative(GraphRecordContainer::Across::CorrectAnswers, sums);
    SaveStatistics(2);
    eraseQstDspData(Path, 1);
}

void ReadGroupVotes()
{
    tWGMDDATAFILEHEADER0x01_tag fileHeader;
    tWGMDDATARECORDHEADER0x01_tag header;
    std::vector<int32_t> values;
    int records;
    loadGmdData(Path, 10, fileHeader, header, values, records, 0);
    findGmdData(Path, header);
    SaveGroupVotes(2);
}

} // namespace

TEST(ResultFiles, OfOtherReleasesAreLeftAlone)
{
    struct
    {
        const char* what;
        int (*save)(int);
        int (*count)(std::string_view);
        int (*erase)(int);
    } cases[] = {
        {"votes", SaveVotes, getRsltCount, [](int item) { return eraseQstData(Path, item); }},
        {"statistics", SaveStatistics, getDspCount, [](int item) { return eraseQstDspData(Path, item); }},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        host::DeleteFile(Path);
        ASSERT_EQ(c.save(1), filecode::Done);
        std::string content = ContentOf(Path);
        // For version 1 the expected 1 is both the count of one record and the code of a save that
        // succeeds. Versions 0 and 2 give their own code to counting and saving alike.
        for (auto [version, code] : {std::pair(0, -5), {1, 1}, {2, -6}}) {
            content[27] = static_cast<char>(version);
            host::ReplaceFile(Path, content);
            EXPECT_EQ(c.count(Path), code);
            EXPECT_EQ(c.save(1), code);
            EXPECT_EQ(ContentOf(Path), content);
        }
        // Erasing is tried on the newer version alone and must leave the bytes as they are.
        content[27] = 2;
        host::ReplaceFile(Path, content);
        EXPECT_EQ(c.erase(1), filecode::NewerVersion);
        EXPECT_EQ(ContentOf(Path), content);
    }
}

TEST(ResultFiles, GroupVotesHaveTwoIds)
{
    host::DeleteFile(Path);
    EXPECT_EQ(SaveGroupVotes(1, {1, 2, 3, 4, 5}), filecode::Nothing);
    ASSERT_EQ(SaveGroupVotes(1), filecode::Done);
    ASSERT_EQ(SaveGroupVotes(2, {5, 6, 70000, 8}), filecode::Done);
    ASSERT_EQ(SaveGroupVotes(1, {9}, SaveAs::Addition), filecode::Done);
    // 85 bytes of file header, then for each record 30 bytes of header and four values of 4 bytes.
    // Three records make 223 bytes, so the addition did not replace the first record, and its
    // single value takes the full width.
    EXPECT_EQ(ContentOf(Path).size(), 85u + 3 * (30 + 16));

    tWGMDDATAFILEHEADER0x01_tag fileHeader;
    tWGMDDATARECORDHEADER0x01_tag header;
    header.Id = 1;
    // Id 1 stands at the positions 0 and 2, counted from zero; the later one is found.
    EXPECT_EQ(findGmdData(Path, header), 2);
    std::vector<int32_t> values;
    int records = 0;
    EXPECT_EQ(loadGmdData(Path, 3, fileHeader, header, values, records, ById), filecode::Done);
    EXPECT_EQ(values, (std::vector<int32_t>{9, -1, -1}));
    // Two records have id 1, and the file holds three. These are the numbers that come back when
    // loading by id and by position.
    EXPECT_EQ(records, 2);
    // Selector -1 takes the record at position 1, whatever id the header asks for. Its 70000 would
    // not fit into 16 bits.
    EXPECT_EQ(loadGmdData(Path, 3, fileHeader, header, values, records, -1), filecode::Done);
    EXPECT_EQ(values, (std::vector<int32_t>{5, 6, 70000}));
    EXPECT_EQ(int(fileHeader.Width), 4);
    EXPECT_EQ(records, 3);
    header.SecondId = 5;
    // Even when nothing is found, the list gets the length asked for and is filled with -1.
    EXPECT_EQ(loadGmdData(Path, 2, fileHeader, header, values, records, ById), filecode::Nothing);
    EXPECT_EQ(values, (std::vector<int32_t>{-1, -1}));
}

// Cut and altered files are read, sorted, changed and added to; the sanitizers watch.
TEST(ResultFiles, DamagedOnesLoadOrAreRefused)
{
    struct
    {
        // A plain function pointer carries no default arguments, which is why SaveGroupVotes is
        // wrapped in a lambda below.
        int (*save)(int);
        void (*use)();
    } kinds[] = {
        {SaveVotes, ReadVotes},
        {SaveStatistics, ReadStatistics},
        {[](int id) { return SaveGroupVotes(id); }, ReadGroupVotes},
    };
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(4);
    for (auto& kind : kinds) {
        host::DeleteFile(Path);
        for (int item = 1; item <= 3; ++item)
            ASSERT_EQ(kind.save(item), filecode::Done);
        const std::string whole = ContentOf(Path);
        for (int i = 0; i < 60; ++i) {
            std::string damaged = whole;
            // Up to 19 bytes are altered, but not the first 25, where the kind of file is named;
            // otherwise most files would be turned away before their records are read. This must
            // come before the cut, as size() - 25 would be zero or wrap around in a file that was
            // cut short.
            for (int n = random() % 20; n > 0; --n)
                damaged[25 + random() % (damaged.size() - 25)] = static_cast<char>(random());
            // About half of the files are also cut, to any length from nothing to one byte less
            // than whole.
            if (random() % 2)
                damaged.resize(random() % damaged.size());
            // The file is written anew in each round, because the round before may have changed
            // it.
            host::ReplaceFile(Path, damaged);
            kind.use();
        }
    }
}
