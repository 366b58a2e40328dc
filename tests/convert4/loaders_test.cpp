/*
 * Reads the files of the DOS test meeting directly through the old loaders, without converting
 * anything. The tests put the meeting into the root of the disk first, then check which record a
 * search finds, what a failed load leaves behind, and the votes, averages and spreads that come
 * back.
 */
#include "convert4/old/loaders.h"

#include "convert4/old/poll_loaders.h"
#include "info/datafiles/base/file_codes.h"
#include "tests/convert4/dos_files.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace filecode;

TEST(DosLoaders, FindRecordsByIdOrPlaceAndMakeNoFile)
{
    PutFiles("C:\\", DosMeeting());
    int count = 0;
    // Mode 1 searches by number, so 5 is not found. With the stems 2, 4 and 7, mode 0 gives the
    // last one, -2 the second, and -3 finds nothing.
    for (const auto& [id, mode, found] : {std::tuple(2, 1, 2), {0, 0, 7}, {0, -2, 4}, {5, 1, -1}, {0, -3, -1}}) {
        tDSTEM_tag stem = {.Id = int16_t(id)};
        EXPECT_EQ(loadZT4StemRecord("C:\\QUIZ.DQS", stem, count, mode) == Done ? stem.Id : -1, found);
    }
    std::vector<int> series;
    EXPECT_EQ(getZT4ListSeries("C:\\QUIZ.DQS", series), Done);
    EXPECT_EQ(series, (std::vector{2, 4, 7}));
    EXPECT_EQ(getZT4ChoiceCount("C:\\QUIZ.DQM", 1), 2);
    tDQMDSET_tag set;
    tDQUESTION_tag question = {.Id = 7};
    EXPECT_EQ(loadZT4Question("C:\\QUIZ.DQM", ".DQS", ".DQC", 1, set, question), Done);
    EXPECT_TRUE(question.Stem.Text.AsCString().starts_with("Which") && question.Choice.Kind == 6);

    DosEntries entries;
    EXPECT_EQ(loadZT4ChoiceNames("C:\\QUIZ.DQS", entries), CannotRead); // another kind
    EXPECT_EQ(loadZT4ChoiceNames("C:\\NONE.DQC", entries), CannotRead);
    EXPECT_FALSE(host::FileExists("C:\\NONE.DQC"));
    DosGroupStyle style;
    EXPECT_EQ(loadZT4GmdStyle("C:\\NONE.DGB", style), CannotRead);
    // The style cannot be read, yet it holds usable default texts afterwards.
    EXPECT_TRUE(style.Polling.Overlapping.Text.AsCString().starts_with("Are you a member"));
}

TEST(DosLoaders, WriteWhatTheyRead)
{
    PutFiles("C:\\", DosMeeting());
    ZT4VoteDataFile votes;
    ASSERT_TRUE(votes.Load("C:\\QUIZ.VQ0") && votes.Save("C:\\COPY"));
    // Saving must give back the file byte for byte, including whatever the loader does not
    // interpret.
    EXPECT_EQ(ContentOf("C:\\COPY"), ContentOf("C:\\QUIZ.VQ0"));
}

TEST(DosLoaders, AnswerForVotesAndStatistics)
{
    PutFiles("C:\\", DosMeeting());
    tDQMDDATAFILEHEADER_tag file;
    tDQMDDATARECORDHEADER_tag poll = {.ItemId = 7, .Run = 2};
    std::vector<int16_t> votes;
    int count = 0;
    // Five votes are asked for but the meeting has four people, so the fifth comes back as -1.
    EXPECT_EQ(loadZT4RsltData("C:\\QUIZ.VQ0", 5, file, poll, votes, count, 1), Done);
    EXPECT_EQ(votes, (std::vector<int16_t>{1, 1, 1, 1, -1}));
    EXPECT_EQ(count, 2);
    EXPECT_EQ(findZT4GmdData("C:\\TEAMS.VG0", {.ItemId = 2, .Run = 1}), 1);

    tDGRAPHSTATS_tag sum;
    EXPECT_EQ(getZT4SumAvgs("C:\\QUIZ.RQ0", sum), Done);
    // The votes 3, 3, 3 and 2 make 11 / 4 = 2.75. The plus sign passes a copy, so that no
    // reference to a field of the file record is bound.
    EXPECT_EQ(+sum.Average[0], 2.75f);
    PutFiles("C:\\", {{"A.RL0",
                       DosData("DISPLAYDATA", {DosPoll(1, 1) + DosStatistics(1, 1, 1, 1),
                                               DosPoll(1, 2) + std::string(Bytes(848).Put(568, 4).Put(728, 10.0f))})}});
    std::vector<tDGRAPHVALUES_tag> values;
    // The deviation expected is not the root of the variance, which would be about 1.58 and not
    // 1.41, so neither may be worked out from the other.
    for (const auto& [spread, value] : {std::pair(DosSpread::Variance, 2.5f),
                                        {DosSpread::StandardDeviation, std::sqrt(2.0f)},
                                        {DosSpread::Consensus, 100.0f}}) {
        ASSERT_EQ(loadZT4DspAvgs("C:\\A.RL0", 2, values, spread), Done);
        EXPECT_TRUE(values.size() == 1 && values[0].Position == 1 && values[0].Spreads[0] == value);
    }
    EXPECT_EQ(loadZT4ParAvgs("C:\\IDEAS.VL0", 2, 2, values), Done);
    // The scores 100, 0 and 50 make 150 / 3; the person without a vote does not count as a fourth.
    EXPECT_EQ(values[0].Averages[0], 50);
}
