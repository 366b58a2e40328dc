// A thousand questions with the votes of two thousand people.

#include "app/question/data/qst_export.h"
#include "bench/best_time.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"
#include "tests/app/question/question_fixture.h"

#include <cstdio>
#include <random>

namespace {

constexpr int Frame = 16, Questions = 1000, Rounds = 3;

class LargeSet : public QuestionFixture
{
protected:
    LargeSet() { Participants = 2000; }

    template <class Work>
    double Shown(Work work, int rounds)
    {
        return BestMilliseconds(
            [&] {
                work();
                App->MainWindow()->UpdateWindow();
            },
            rounds);
    }

    // `undo` is not counted.
    template <class Work, class Undo>
    double Shown(Work work, Undo undo, int rounds)
    {
        double best = 1e9;
        for (int round = 0; round < rounds; ++round) {
            undo();
            best = std::min(best, Shown(work, 1));
        }
        return best;
    }
};

void Print(const char* what, double milliseconds, int limit)
{
    std::printf("%-24s %7.1f ms (at most %d)\n", what, milliseconds, limit);
}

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

    const std::string path = Set->GetDocPath();
    Print("opening", Shown([&] { Set = Open<QstSetDocument>(path); }, [&] { Command(cmd::CloseDocument); }, Rounds),
          10 * Frame);
    Print("the next name", Shown([&] { Press(key::Down); }, 15), Frame);

    Press(key::F6);
    ASSERT_EQ(InFront(), viewid::Graph);
    Command(cmd::GraphFirst);
    Print("the next graph", Shown([&] { EXPECT_TRUE(Command(cmd::GraphNext)); }, 15), Frame);

    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    const auto leave = [&] {
        Press(key::Escape);
        ASSERT_EQ(InFront(), viewid::Questions);
    };
    Print("the vote grid", Shown([&] { Command(cmd::EditVotes); }, leave, Rounds), 500);

    int file = 0;
    const auto write = [&] {
        person::Answer(control::Ok);
        EXPECT_TRUE(ExportQuestions(*Set, "OUT" + std::to_string(++file), {.ItemTexts = true, .Names = true}));
    };
    Print("the export", BestMilliseconds(write, Rounds), 1000);
}
