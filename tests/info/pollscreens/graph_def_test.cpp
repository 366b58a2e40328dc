/*
 * Feeds small hand-made votes and averages to the poll graph classes and compares the resulting
 * bars, points and words with figures worked out by hand. SetUpBars fills a graph from a choice
 * with its statistics or from item values, and Each reads one field of the bars. The plots take
 * data for both axes first and then give points, narrowed by subset or column. Build needs values
 * before it picks titles by type.
 */
#include "info/pollscreens/graphs/graph_compose.h"
#include "tools/sample_screens.h"

#include <gmock/gmock.h>

namespace {

using namespace sample;
using testing::ElementsAre;

template <class Field>
std::vector<Field> Each(const SingleBarDef& graph, Field GraphBar::*field)
{
    std::vector<Field> all;
    for (const GraphBar& bar : graph.Bars)
        all.push_back(bar.*field);
    return all;
}

TEST(Bars, OfKeysMarkTheCorrectOneUnlessTrimmed)
{
    auto choice = Choice({"a", "b", "", "d", "e"}, pollkind::CorrectAnswer);
    // Bits are counted by key number, so bit 2 is key 2, which is the second bar.
    choice.CorrectKeys = 1 << 2;
    // Labels are taken line by line. The first replaces "a"; an empty one falls back to the key's
    // text and, where that is empty too, to the key number, here 3.
    choice.BarLabels = "first\n\n";
    const auto statistics = Statistics(choice, {1, 2, 5});
    SingleBarDef graph;
    graph.SetUpBars(choice, statistics, false, 0);
    EXPECT_THAT(Each(graph, &GraphBar::Label), ElementsAre("first", "b", "3", "d", "e"));
    // Of eight votes, 1 is 12.5%, 2 are 25% and 5 are 62.5%. Halves round up, so the figures add
    // up to 101%.
    EXPECT_THAT(Each(graph, &GraphBar::Figure), ElementsAre("13%", "25%", "63%", "0%", "0%"));
    EXPECT_THAT(Each(graph, &GraphBar::Correct), ElementsAre(false, true, false, false, false));
    EXPECT_EQ(graph.Top, 100);

    graph.TrimUnused = true;
    graph.SetUpBars(choice, statistics, true, 0);
    EXPECT_THAT(Each(graph, &GraphBar::Figure), ElementsAre("1", "2", "5"));
    EXPECT_FALSE(graph.GetArrowDn(1));
    EXPECT_EQ(graph.Top, 5);

    // Trimming is still on, but without a single vote the five bars stay, with blank figures
    // instead of 0%.
    graph.SetUpBars(choice, Statistics(choice, {}), false, 0);
    EXPECT_THAT(Each(graph, &GraphBar::Figure), ElementsAre("", "", "", "", ""));
}

TEST(Bars, OfPairsAreTheTwelveCounters)
{
    tWCHOICE0x04_tag pairs;
    pairs.Kind = pollkind::PairedComparison;
    tWGRAPHSTATS0x01_tag statistics;
    simulateBars(statistics, pairs);
    SingleBarDef graph;
    graph.SetUpBars(pairs, statistics, true, 0);
    EXPECT_EQ(Each(graph, &GraphBar::Figure), std::vector<std::string>(12, "1"));
    EXPECT_EQ(graph.Bars[1].Label, "<10");
    graph.Average = 45;
    EXPECT_EQ(graph.Bars[size_t(*graph.AveragePlace())].Label, "40s");

    // One of three people, at a weight of 2, gave the item all its pairs.
    statistics = ComputeStatistics({.Votes = std::vector<int16_t>{100, 0, 0}, .Weights = std::vector<int16_t>{2, 1, 1}},
                                   {.Kind = pollkind::PairedComparison});
    // The weights add up to 4. The vote of 100 carries 2 of them into the last bar, and the two
    // votes of 0 carry 1 each into the first.
    graph.SetUpBars(pairs, statistics, false, 0);
    EXPECT_EQ(graph.Bars.front().Figure + graph.Bars.back().Figure, "50%50%");
}

TEST(Bars, KeysOfADamagedChoiceStayWithinTheCounters)
{
    auto choice = Choice({"a"});
    choice.ZeroKey = 300;
    choice.HighestKey = 3000;
    SingleBarDef graph;
    graph.SetUpBars(choice, tWGRAPHSTATS0x01_tag(), true, 77);
    EXPECT_EQ(graph.Bars.size(), 11u);
}

TEST(Bars, AnAverageOnALimitTakesTheLowerBand)
{
    auto values = Values(4);
    // Against the limits 2.1, 3 and 4, the average 2.1 equals the first and stays in band 1, 2.2
    // is past it and gets band 2, and 4.5 is above the last and gets 0. The -1 leaves its figure
    // blank.
    const float averages[] = {2.1f, 2.2f, 4.5f, -1};
    for (size_t i = 0; i < values.size(); ++i) {
        values[i].Averages[0] = averages[i];
        values[i].Bands = {1, {2.1f, 3, 4}};
    }
    SingleBarDef graph;
    graph.SetUpBars(std::span(values), 10, displaytype::Averages, {}, 0, 1, barmark::Current);
    EXPECT_THAT(Each(graph, &GraphBar::Band), ElementsAre(1, 2, 0, testing::_));
    EXPECT_THAT(Each(graph, &GraphBar::Figure), ElementsAre("2.1", "2.2", "4.5", ""));
    EXPECT_THAT(Each(graph, &GraphBar::Mark), ElementsAre(0, barmark::Current, 0, 0));
}

TEST(Plot, HoldsTheItemsOfBothAxesAndOfTheSubset)
{
    auto first = Values(4), second = Values(3, 2);
    // Items are paired by identity, not by position: after the reversal, first[2] meets second[0].
    // first[3] carries the subset's mask but has no partner, so two points remain.
    std::ranges::reverse(second);
    first[0].SelectionMask = first[2].SelectionMask = first[3].SelectionMask = 2;
    DualPlotDef plot = Plot(displaytype::Averages);
    plot.AssignGraphStats(first, second);
    plot.Subset = 2;
    const std::vector<PlotPoint> points = plot.ItemPoints();
    ASSERT_EQ(points.size(), 2u);
    EXPECT_EQ(points[1].Number, 2);
    EXPECT_EQ(points[1].First, first[2].Averages[0]);
    EXPECT_EQ(points[1].Second, second[0].Averages[0]);
}

TEST(Plot, CountsThoseOfTheColumnWhoAnsweredBoth)
{
    DualPlotDef plot = Plot(displaytype::Distribution);
    plot.AssignVoteData(std::vector<int16_t>{2, 2, 2, NoVote, 10, 2}, std::vector<int16_t>{3, 3, 3, 3, 3, 3});
    plot.AssignGroupData(std::vector<int16_t>{2, 3, 1, 2, 2});
    ASSERT_EQ(plot.VotePoints().size(), 1u);
    EXPECT_EQ(plot.VotePoints()[0].Number, 4);
    // Of the four people counted above, the first two have group values 2 and 3, which both
    // contain the bit 2. The third has 1 and the sixth has no group entry, so two are left.
    plot.Column = 2;
    EXPECT_EQ(plot.VotePoints()[0].Number, 2);
    plot.Column = 0;
    // The third list holds weights, so the shared point counts 5 + 1 = 6. The third person weighs
    // 0 and adds no point of their own.
    plot.AssignVoteData(std::vector<int16_t>{2, 2, 1}, std::vector<int16_t>{3, 3, 3}, std::vector<int16_t>{5, 1, 0});
    ASSERT_EQ(plot.VotePoints().size(), 1u) << "somebody's votes do not count";
    EXPECT_EQ(plot.VotePoints()[0].Number, 6);
}

struct Composer : GraphCompose
{
    void GetItemRecords(tWSTEM0x01_tag*, tWCHOICE0x04_tag*, tWPROMPT0x01_tag*) const override {}
    bool ShowsQuestion() const override { return false; }
    std::string GetItemTitle() const override { return Stem.Text.Str(); }
    std::string GetCustomTitle() const override { return {}; }
    bool UsesCustomTitle() const override { return false; }
    int GetDefaultPerCnt() const override { return 1; }
    void FillFrqGraph(SingleBarDef& graph) override { graph.Valid = true; }
};

TEST(Composer, GivesEachTypeItsWords)
{
    OpenMeeting();
    const struct
    {
        int Type;
        const char *Title, *Axis;
        int Position;
    } cases[] = {{1, "Average Response to all Polls", "Average", -1},
                 {2, "Results", "Frequency", 4},
                 {3, "Variability in Responses", "Variance", -1},
                 {5, "Ann", "Participant Response", -1},
                 {7, "Average Response - All Criteria", "Average", -1}};
    Composer composer;
    composer.SetPerCnt(GraphCompose::AskTool);
    composer.SetDiversity(3);
    composer.ItemIndex = 4;
    tWPARTICIPANT0x02_tag ann;
    ann.Name = "Ann";
    composer.SetParticipant(ann);
    SingleBarDef graph;
    EXPECT_FALSE(composer.Build(graph)) << "without values";
    composer.SetGraphValues(Values(3));
    // One graph serves all the cases, so Build must replace what the previous type left: type 2
    // sets the title position to ItemIndex, 4, and type 3 must bring it back to -1.
    for (const auto& one : cases) {
        composer.Type = one.Type;
        EXPECT_TRUE(composer.Build(graph));
        EXPECT_EQ(graph.Title, one.Title);
        EXPECT_EQ(graph.AxisLabel, one.Axis);
        EXPECT_EQ(graph.TitlePosition, one.Position);
    }
}

} // namespace
