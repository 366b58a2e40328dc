// A list as large as they come, before a large audience.

#include "app/list/graph/lst_graph_engine.h"
#include "bench/best_time.h"
#include "bench/limits.h"
#include "tests/app/list/rated_list.h"

#include <random>

namespace {

// Times a list document and the graph engine on it. LargeList prepares the items and random votes;
// one test opens the saved list again and then changes what the graph shows, the other counts
// paired comparisons. Display data is computed before the reopening, and the engine is made only
// after it, on the document opened last.
constexpr int Participants = 2000;

class LargeList : public RatedList
{
protected:
    void BeginWith(int items)
    {
        std::vector<std::string> texts;
        for (int item = 1; item <= items; ++item)
            texts.push_back("Proposal number " + std::to_string(item));
        Begin(Participants, texts);
    }
    Keys AnyVotes(int highest)
    {
        Keys votes(Participants);
        // Gives votes from 1 to highest. Dice keeps its default seed, so a test draws the same
        // votes on each run.
        std::ranges::generate(votes, [&] { return int16_t(1 + Dice() % unsigned(highest)); });
        return votes;
    }

    std::minstd_rand Dice;
};

} // namespace

TEST_F(LargeList, IsOpenedAndGraphed)
{
    BeginWith(260);
    std::vector<int> criteria;
    for (int number = 1; number <= 10; ++number) {
        criteria.push_back(AddCriterion("Criterion " + std::to_string(number), pollkind::MaximumKey, number));
        for (size_t item = 0; item < Items.size(); ++item)
            Rate(item, criteria.back(), AnyVotes(5));
    }
    Doc->ComputeDisplayData();

    double opening = 1e9;
    // Stop and Start stay outside the time, so each round opens the list in a program started
    // anew. That is why each call measures one run and the best is kept here.
    for (int round = 0; round < 5; ++round) {
        Stop();
        Start();
        auto open = [&] {
            Doc = Open<ListSetDocument>(Folder + "IDEAS.WLM");
            App->MainWindow()->Update();
        };
        opening = std::min(opening, BestMilliseconds(open, 1));
    }
    Report("opening", opening, 10 * FrameMs);

    LstGraphEngine engine(*Doc);
    // The change and the graph's reading and filling are timed together. The expectation makes the
    // test fail if a change leaves nothing to draw.
    auto shown = [&](auto change) {
        return BestMilliseconds([&] {
            change();
            SingleBarDef graph;
            EXPECT_TRUE(engine.LoadData() && engine.FillItemGraph(graph, engine.GetDisplayType()));
        });
    };
    size_t turn = 0;
    // The index runs from 1 to 9 and never reaches 0, the criterion already chosen: turn 1 gives
    // 2, turn 9 gives 1.
    Report("another criterion", shown([&] { engine.SetCriteria(criteria[0], criteria[1 + ++turn % 9]); }), FrameMs);
    Report("another order", shown([&] { engine.SortLists(SortOrder(++turn % 3)); }), FrameMs);
    Report("a weight", shown([&] {
               ChoicePrompt criterion = Criterion(criteria[0]);
               // A higher weight in each round means that the record saved differs from the last
               // one.
               ++criterion.Weight;
               Doc->SaveCritRecord(criterion, criterion.Prompt);
               engine.Unload(); // as the graph view does
           }),
           FrameMs);
    engine.SetDisplayType(displaytype::Cumulative);
    Report("the cumulative graph, read anew", shown([&] { engine.Unload(); }), 3 * FrameMs);
}

TEST_F(LargeList, HasItsPairsCounted)
{
    BeginWith(25);
    const int pairs = AddCriterion("Liking", pollkind::PairedComparison);
    // Comparing an item only with those before it takes each pair once: 25 * 24 / 2 = 300.
    for (size_t first = 0; first < Items.size(); ++first)
        for (size_t second = 0; second < first; ++second)
            Compare(first, second, pairs, AnyVotes(2));
    Report("the scores of 300 pairs", BestMilliseconds([&] { EXPECT_TRUE(Doc->ComputeCritDisplay(pairs)); }, 5), 100);
}
