// A thousand questions with the votes of two thousand people.

#include "app/common/views/vote_grid_view.h"
#include "app/question/data/qst_export.h"
#include "app/question/views/qst_graph_view.h"
#include "app/question/views/qst_names_view.h"
#include "bench/best_time.h"
#include "bench/limits.h"
#include "core/grid/grid_pane.h"
#include "core/grid/grid_wnd.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"
#include "tests/app/question/question_fixture.h"

#include <random>

namespace {

// Walks through one large question set as a user would: opening it, moving through names and
// graphs, opening the vote grid, exporting. LargeSet adds two ways of timing a step with its
// painting, one of them with a step back between rounds. The order matters, since a step starts
// from the view that the one before has left open.
constexpr int Questions = 1000, Rounds = 3;

class LargeSet : public QuestionFixture
{
protected:
    // Set in the constructor, which runs before SetUp and before votes are made to this size.
    LargeSet() { Participants = 2000; }

    template <class Work>
    double Shown(Work work, int rounds)
    {
        return BestMilliseconds(
            [&] {
                work();
                App->MainWindow()->Update();
            },
            rounds);
    }

    // `undo` is not counted.
    template <class Work, class Undo>
    double Shown(Work work, Undo undo, int rounds)
    {
        // Undo runs before the work, in the first round too, so it must suit the state in which
        // the measurement begins. After the last round the result of the work stays: the document
        // or the view is still open for what follows.
        double best = 1e9;
        for (int round = 0; round < rounds; ++round) {
            undo();
            best = std::min(best, Shown(work, 1));
        }
        return best;
    }
};

} // namespace

TEST_F(LargeSet, IsOpenedShownAndExported)
{
    std::minstd_rand dice;
    Keys votes(Participants);
    for (int number = 1; number <= Questions; ++number) {
        std::ranges::generate(votes, [&] { return int16_t(1 + dice() % 3); });
        Vote(Add("Question " + std::to_string(number)), votes);
    }
    Set->ComputeDisplayData();

    // A copy, because the document that gave the path is closed before each opening.
    const std::string path = Set->DocPath();
    Report("opening", Shown([&] { Set = Open<QstSetDocument>(path); }, [&] { Command(cmd::CloseDocument); }, Rounds),
           10 * FrameMs);
    Report("the next name", Shown([&] { Press(key::Down); }, 15), FrameMs);

    Press(key::F6);
    ASSERT_TRUE(ActiveView<QstGraphView>());
    Command(cmd::GraphFirst);
    Report("the next graph", Shown([&] { EXPECT_TRUE(Command(cmd::GraphNext)); }, 15), FrameMs);

    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    // The first Escape leaves the graph view and later ones leave the vote grid; both must end at
    // the names, where the next round starts.
    const auto leave = [&] {
        Press(key::Escape);
        ASSERT_TRUE(ActiveView<QstNamesVw>());
    };
    Report("the vote grid", Shown([&] { Command(cmd::EditVotes); }, leave, Rounds), 500);
    ASSERT_TRUE(ActiveView<VoteGridView>());
    // votes still holds the answers to the last question, so its last value must stand in the last
    // column and row.
    const GridCell last{GridColumn(Questions - 1), GridRow(Participants - 1)};
    EXPECT_EQ(ActiveView<VoteGridView>()->Grid().GetCurGrid()->GetData(last), std::to_string(votes.back()));

    int file = 0;
    const auto write = [&] {
        // The answer is given before the export that asks for it. A new file name in each round
        // keeps a file of an earlier round out of the way.
        person::Answer(control::Ok);
        EXPECT_TRUE(ExportQuestions(*Set, "OUT" + std::to_string(++file), {.ItemTexts = true, .Names = true}));
    };
    Report("the export", BestMilliseconds(write, Rounds), 1000);
}
