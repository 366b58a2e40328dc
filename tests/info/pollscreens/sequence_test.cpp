/*
 * Walks through a small set of five questions to pin down how the selection manager moves between
 * screens. A request decides which questions are wanted; the overrides then supply the screens and
 * their stored run numbers, and Walk steps through them with NextRunScreen. Changes to Stored show
 * after the next request.
 */
#include "info/pollscreens/poll_selection_manager.h"

#include <gmock/gmock.h>
#include <map>

namespace {

using testing::ElementsAre;

// Questions 1 to 5; the second is not active.
struct Sequence : PollSelectionManager
{
    std::map<int, int> Stored;

    void FillPollingArray() override
    {
        // Screens are only appended here, so the list has to be empty beforehand; otherwise a
        // second request would walk the questions twice.
        for (int id = 1; id <= 5; ++id)
            if (IsRequested(id))
                Screens.push_back({.Kind = screenkind::Question, .ItemId = id, .Active = id != 2});
    }
    void LoadRunNumbers() override
    {
        for (auto [id, run] : Stored)
            SetRunNumber(id, run);
    }
    bool StartNewRun() override { return SetCurrentRun(1); }

    std::vector<int> Walk(size_t most = 10)
    {
        std::vector<int> ids;
        // The limit is tested first, so a full list does not move the sequence one screen further.
        // A loop would never end without it.
        while (ids.size() < most && NextRunScreen())
            ids.push_back(CurrScreen()->ItemId);
        return ids;
    }
};

TEST(Sequence, PassesOverInactiveScreensAndStepsBackFromTheEnd)
{
    Sequence sequence;
    sequence.RequestSeries();
    EXPECT_THAT(sequence.Walk(), ElementsAre(1, 3, 4, 5));
    EXPECT_EQ(sequence.CurrScreen(), nullptr);
    for (int id : {5, 4, 3, 1})
        EXPECT_EQ(sequence.PrevRunScreen()->ItemId, id);
    EXPECT_FALSE(sequence.HasPrevRunScreen());
    // Stepping back from the first screen leaves the position before it, so the next step forward
    // gives 1 again and not 3.
    EXPECT_EQ(sequence.PrevRunScreen(), nullptr);
    EXPECT_EQ(sequence.NextRunScreen()->ItemId, 1);
}

TEST(Sequence, AFillTakesWhatIsNotPolled)
{
    Sequence sequence;
    sequence.RequestSeries();
    EXPECT_FALSE(sequence.SeriesStarted());
    sequence.Stored = {{1, 1}, {4, 2}};
    sequence.RequestFill();
    EXPECT_TRUE(sequence.SeriesStarted());
    EXPECT_TRUE(sequence.ContainsHoles());
    EXPECT_EQ(sequence.RemainingPolls(0), 2);
    // Without the flag only the unpolled 3 and 5 count; with it, 1 and 4 count again, which makes
    // 4.
    EXPECT_EQ(sequence.RemainingPolls(Sequence::AddsRuns), 4);
    EXPECT_THAT(sequence.Walk(), ElementsAre(3, 5));

    sequence.RequestSeries();
    EXPECT_THAT(sequence.Walk(), ElementsAre(1, 3, 4, 5));
}

TEST(Sequence, ALoopComesRoundWhileAnythingIsLeft)
{
    Sequence sequence;
    sequence.RequestLoop();
    EXPECT_THAT(sequence.Walk(6), ElementsAre(1, 3, 4, 5, 1, 3));
    EXPECT_EQ(sequence.RemainingPolls(0), -1);

    sequence.Stored = {{1, 1}, {3, 1}, {4, 1}, {5, 1}};
    sequence.RequestFill();
    EXPECT_EQ(sequence.NextRunScreen(), nullptr);
}

TEST(Sequence, GoesBackToWhereTheFirstJumpBegan)
{
    Sequence sequence;
    sequence.RequestSeries();
    sequence.NextRunScreen();
    EXPECT_FALSE(sequence.LoadQstScreen(9));
    ASSERT_TRUE(sequence.LoadQstScreen(5));
    ASSERT_TRUE(sequence.LoadQstScreen(4));
    EXPECT_TRUE(sequence.StartNewRun());
    sequence.SetSavedScreen();
    EXPECT_EQ(sequence.CurrScreen()->ItemId, 1);
    // The saved screen is 1, where the first jump began, not 5, where the second did. Question 4
    // now has a run and 1 is current, which leaves 3 and 5.
    EXPECT_EQ(sequence.RemainingPolls(0), 2);

    sequence.RequestVote(4);
    EXPECT_THAT(sequence.Walk(), ElementsAre(4));
}

} // namespace
