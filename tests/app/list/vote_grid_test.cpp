#include "app/list/views/lst_vote_grid.h"
#include "core/grid/grid_pane.h"
#include "core/grid/grid_wnd.h"
#include "tests/app/list/rated_list.h"

using testing::ElementsAre;

namespace {

class ListVoteGrid : public ThreeIdeas
{
protected:
    LstEditPollView* View = nullptr;

    void Show()
    {
        View = dynamic_cast<LstEditPollView*>(Doc->OpenViewById(viewid::VoteGrid, 0));
        ASSERT_TRUE(View);
        Settle();
    }
    void TypeInFirstRow(int table, int column, std::string_view vote)
    {
        View->Grid().SetCurGrid(table);
        View->Grid().GetCurGrid()->SetFocus();
        for (int step = 0; step < column; ++step)
            person::Key(key::Right);
        person::Key(key::Enter);
        person::Type(vote);
        person::Key(key::Enter);
    }
};

} // namespace

TEST_F(ListVoteGrid, AVoteInAnEmptyColumnIsStoredAndCounted)
{
    AddCriterion("Never polled");
    Show();
    EXPECT_EQ(View->Grid().GetGridCount(), 2);
    TypeInFirstRow(1, 2, "5");
    person::Look(*App->MainWindow(), "list-votes");
    ASSERT_TRUE(View->VnCommit(false));
    EXPECT_THAT(VotesOn(2, Ease), ElementsAre(5, NoVote, NoVote));
    EXPECT_THAT(VotesOn(0, Ease), ElementsAre(4, 4, 4));
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_TRUE(Doc->LoadStats(Items[2], Ease, 1, statistics));
    EXPECT_EQ(statistics.Average[0], 5);
}

TEST_F(ListVoteGrid, ACorrectedScoreLeavesThePairs)
{
    const int pairs = AddPairs();
    Show();
    TypeInFirstRow(2, 0, "70");
    ASSERT_TRUE(View->VnCommit(false));
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(70, 0, NoVote));
    ASSERT_TRUE(Doc->ComputeCritDisplay(pairs));
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(100, 0, NoVote));
}
