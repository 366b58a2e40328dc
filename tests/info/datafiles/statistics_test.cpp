/*
 * Pins down the figures made from votes, with small lists whose results can be worked out by hand.
 * ComputeStatistics turns votes, optional weights and optional groups into counts, sums and spread
 * for each group, and the poll scale decides which keys count. The later tests take such
 * statistics on to the chosen spread measure, to rounded text and to sorting.
 */
#include "info/datafiles/results/figures.h"
#include "info/datafiles/results/statistics.h"

#include "info/datafiles/results/graph_values.h"

#include <gtest/gtest.h>
#include <vector>

using Votes = std::vector<int16_t>;

namespace {

// Group 0 is everybody. Deviation is the sum of squared distances from the average, not yet
// divided by the number of voters. LargestDeviation is what an even split between both ends of the
// scale would give, and Diversity is the first as a percentage of the second.
void ExpectGroup(const tWGRAPHSTATS0x01_tag& stats, int group, int responses, int sum, int squares, float average,
                 float deviation, float largest, float diversity)
{
    SCOPED_TRACE(group);
    EXPECT_EQ(int(stats.Responses[group]), responses);
    EXPECT_EQ(int(stats.Sum[group]), sum);
    EXPECT_EQ(int(stats.SumOfSquares[group]), squares);
    EXPECT_FLOAT_EQ(stats.Average[group], average);
    EXPECT_FLOAT_EQ(stats.Deviation[group], deviation);
    EXPECT_FLOAT_EQ(stats.LargestDeviation[group], largest);
    EXPECT_FLOAT_EQ(stats.Diversity[group], diversity);
}

} // namespace

TEST(Statistics, SpreadRunsFromAgreementToAnEvenSplit)
{
    PollScale oneToFive{.Lowest = 1, .Highest = 5};
    // The squares 1 + 25 + 1 + 25 make 52, less 12 * 12 / 4 leaves 16. Four voters who are each 2
    // away from the middle also make 16, hence 100 percent.
    ExpectGroup(ComputeStatistics({.Votes = Votes{1, 5, 1, 5}}, oneToFive), 0, 4, 12, 52, 3, 16, 16, 100);
    // Full agreement has no deviation. The largest possible one is still 16, as it depends only on
    // the scale and the number of voters.
    ExpectGroup(ComputeStatistics({.Votes = Votes{3, 3, 3, 3}}, oneToFive), 0, 4, 12, 36, 3, 0, 16, 0);
    // Without votes each figure is 0, and nothing is divided by the number of voters.
    ExpectGroup(ComputeStatistics({.Votes = Votes{NoVote, NoVote}}, oneToFive), 0, 0, 0, 0, 0, 0, 0, 0);
    // A single key leaves no room for spread.
    ExpectGroup(ComputeStatistics({.Votes = Votes{3, 3}}, {.Lowest = 3, .Highest = 3}), 0, 2, 6, 18, 3, 0, 0, 0);
}

TEST(Statistics, CountsWithWeightsAndInEachGroup)
{
    Votes votes{2, 4, NoVote, 4, 1};
    Votes weights{3, 1, 5, -2, 0};      // the fourth and the fifth count nothing
    // Bit n puts a voter into group n + 1. The -1 has all bits set, but its negative weight keeps
    // it out, so group 2 stays empty.
    Votes groups{1, 0x101, 1, -1, 0x1}; // the second is in the groups 1 and 9
    auto stats = ComputeStatistics({votes, weights, groups}, {.Lowest = 1, .Highest = 5});

    // Counters are indexed by key and add up weights: one voter of weight 3 pressed key 2.
    EXPECT_EQ(int(stats.Counts[0][2]), 3);
    EXPECT_EQ(int(stats.Counts[0][4]), 1);
    EXPECT_EQ(int(stats.Counts[0][1]), 0);
    // 2, 2, 2, 4: squares 28 less 10 * 10 / 4.
    ExpectGroup(stats, 0, 4, 10, 28, 2.5f, 3, 16, 18.75f);
    ExpectGroup(stats, 1, 4, 10, 28, 2.5f, 3, 16, 18.75f);
    ExpectGroup(stats, 2, 0, 0, 0, 0, 0, 0, 0);
    // The one vote of 4 is its own average. The largest deviation for one voter is 2 * 2.
    ExpectGroup(stats, 9, 1, 4, 16, 4, 0, 4, 0);

    // Positions beyond the lists of weights and groups count once, and for everybody alone.
    stats = ComputeStatistics({votes, Votes{3}, Votes{1}}, {.Lowest = 1, .Highest = 5});
    // The first voter counts 3 by weight, and the three other votes count 1 each. Only the first
    // has a group, so group 1 has 3.
    EXPECT_EQ(int(stats.Responses[0]), 6);
    EXPECT_EQ(int(stats.Responses[1]), 3);
}

TEST(Statistics, AbstentionsAndKeysOffTheScaleAreNoResponses)
{
    // The abstain key counts as an abstention only if it lies outside the scale: key 10 is a
    // response on a scale from 1 to 10. Keys that are neither are dropped. A scale from -3 to 400
    // still accepts only 0 to 10, so of -2, 0, 10, 11 and 12 two remain.
    struct
    {
        const char* what;
        PollScale scale;
        Votes votes;
        int responses, abstentions;
    } cases[] = {
        {"key 10 abstains", {.Lowest = 1, .Highest = 5, .AbstainKey = 10}, {1, 10, 10, 5}, 2, 2},
        {"key 0 abstains", {.Lowest = 1, .Highest = 5, .AbstainKey = 0}, {0, 1, 10}, 1, 1},
        {"the abstain key ends the scale", {.Lowest = 1, .Highest = 10, .AbstainKey = 10}, {10, 10, 1}, 3, 0},
        {"nobody may abstain", {.Lowest = 1, .Highest = 5}, {0, 6, 10, 2000, -7, 3}, 1, 0},
        {"a scale beyond the keypad", {.Lowest = -3, .Highest = 400}, {-2, 0, 10, 11, 12}, 2, 0},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        auto stats = ComputeStatistics({.Votes = c.votes}, c.scale);
        EXPECT_EQ(int(stats.Responses[0]), c.responses);
        EXPECT_EQ(int(stats.Counts[0][tWGRAPHSTATS0x01_tag::Abstentions]), c.abstentions);
    }
}

TEST(Statistics, CorrectAnswersGiveAPercentage)
{
    // Bit n marks key n as correct, here the keys 2 and 3. Three of four votes are correct, so Sum
    // is 3 and Average is 75; the figures of spread stay 0, while the counters still tell the keys
    // apart.
    PollScale scale{.Kind = pollkind::CorrectAnswer, .Lowest = 1, .Highest = 4, .CorrectKeys = 1 << 2 | 1 << 3};
    auto stats = ComputeStatistics({.Votes = Votes{2, 3, 3, 1}}, scale);
    ExpectGroup(stats, 0, 4, 3, 0, 75, 0, 0, 0);
    EXPECT_EQ(int(stats.Counts[0][3]), 2);
    EXPECT_EQ(int(stats.Kind), pollkind::CorrectAnswer);
}

TEST(Statistics, ComparisonScoresFallIntoTens)
{
    Votes scores{0, 1, 9, 10, 99, 100, NoVote, 101, 50};
    Votes weights{1, 1, 1, 1, 1, 4, 1, 1, 0};
    auto stats = ComputeStatistics({scores, weights}, {.Kind = pollkind::PairedComparison, .Lowest = 1, .Highest = 2});

    // Score 0 has the first counter and 100 the last; between them the index is score / 10 + 1. So
    // 1 and 9 fall into counter 1, 10 into 2 and 99 into 10. The 100 counts 4 by its weight, 50
    // has weight 0, and 101 is no score.
    int expected[tWGRAPHSTATS0x01_tag::Counters] = {1, 2, 1, 0, 0, 0, 0, 0, 0, 0, 1, 4};
    for (int i = 0; i < tWGRAPHSTATS0x01_tag::Counters; ++i)
        EXPECT_EQ(int(stats.Counts[0][i]), expected[i]) << i;
    // The scale passed in, 1 to 2, gives way to the range of the scores.
    EXPECT_EQ(int(stats.Lowest), 0);
    EXPECT_EQ(int(stats.Highest), 100);

    // Each voter counts once in the averages, whatever the weight.
    stats = ComputeStatistics({Votes{0, 100, 100, 0}, Votes{7, 1, 1, 1}}, {.Kind = pollkind::PairedComparison});
    // With the weight of 7 there would be ten responses. Four voters give 20000 - 200 * 200 / 4 =
    // 10000, which is also the most that four scores can reach.
    ExpectGroup(stats, 0, 4, 200, 20000, 50, 10000, 10000, 100);
}

TEST(Statistics, ManyVotersOfHighWeightDoNotOverflow)
{
    // The weighted sum is 3,276,700,000, more than a signed 32-bit number holds. The stored Sum
    // stops at the limit, but the average and the spread must come from the full totals.
    Votes votes(10000, 10), weights(10000, 32767);
    auto stats = ComputeStatistics({votes, weights}, {.Lowest = 1, .Highest = 10});
    EXPECT_FLOAT_EQ(stats.Average[0], 10);
    EXPECT_FLOAT_EQ(stats.Diversity[0], 0);
    EXPECT_EQ(int(stats.Sum[0]), 2147483647);
}

TEST(GraphValues, MeasureTheSpreadInFourWays)
{
    auto split = ComputeStatistics({.Votes = Votes{1, 5, 1, 5}}, {.Lowest = 1, .Highest = 5});
    // The split has a deviation of 16 among 4 voters: variance 4, standard deviation 2, diversity
    // 100 and consensus 100 less that. An unknown measure such as 17 is answered with the
    // diversity.
    struct
    {
        SpreadMeasure measure;
        double split;
    } cases[] = {
        {SpreadMeasure::Diversity, 100}, {SpreadMeasure::Consensus, 0}, {SpreadMeasure::StandardDeviation, 2},
        {SpreadMeasure::Variance, 4},    {SpreadMeasure(17), 100},
    };
    const auto quiz = ComputeStatistics({.Votes = Votes{1, 5, 1, 5}},
                                        {.Kind = pollkind::CorrectAnswer, .Lowest = 1, .Highest = 5, .CorrectKeys = 2});
    for (auto& c : cases) {
        EXPECT_DOUBLE_EQ(getGraphStatDiversity(split, 0, c.measure), c.split);
        // NoFigure keeps a group without votes apart from one that agrees, whose spread is really
        // 0.
        EXPECT_EQ(getGraphStatDiversity(split, 1, c.measure), NoFigure) << "nobody voted";
        // A quiz has no diversity, so its consensus is 100 and each other measure 0.
        EXPECT_EQ(getGraphStatDiversity(quiz, 0, c.measure), c.measure == SpreadMeasure::Consensus ? 100 : 0);
    }

    tWQMDDISPLAYRECORDHEADER0x01_tag header;
    header.ItemId = 7;
    header.CriterionId = 3;
    header.Run = 2;
    tWGRAPHVALUES_tag value = GraphStatToValue(header, split, SpreadMeasure::Variance);
    EXPECT_EQ(value.KeyCount, 5);
    EXPECT_EQ(value.ItemId, 7);
    EXPECT_EQ(value.CriterionId, 3);
    EXPECT_EQ(value.Run, 2);
    EXPECT_FLOAT_EQ(value.Averages[0], 3);
    EXPECT_FLOAT_EQ(value.Spreads[0], 4);
    EXPECT_FLOAT_EQ(GraphStatToValue(header, split, SpreadMeasure(4)).Averages[0], 0);
}

TEST(Figures, RoundHalvesUpAlsoWhenStoredAsFloats)
{
    // As a float 2.35 is slightly less than 2.35 and plain rounding would give 2.3, yet 2.4 is
    // expected. 2.2499 shows that the tolerance is small. NoFigure becomes an empty text.
    const struct
    {
        float Value;
        int Decimals;
        const char* Text;
    } cases[] = {{2.25f, 1, "2.3"}, {3.65f, 1, "3.7"},   {2.35f, 1, "2.4"}, {2.2499f, 1, "2.2"},
                 {12.5f, 0, "13"},  {0.125f, 2, "0.13"}, {0, 1, "0.0"},     {NoFigure, 1, ""}};
    for (const auto& [value, decimals, text] : cases)
        EXPECT_EQ(FigureText(value, decimals), text) << value;
}

TEST(GraphValues, SortByOneGroupAndKeepListOrderAmongEquals)
{
    auto sorted = [](SortOrder order, int group, bool byAverage) {
        std::vector<tWGRAPHVALUES_tag> values(4);
        float averages[] = {2.5f, 4, 3, 4};
        for (int i = 0; i < 4; ++i) {
            // Ids run against the list order, so a tie resolved by id or by position would show.
            // Spreads are the negated averages, which makes both sort functions give different
            // results.
            values[i].ItemId = static_cast<int16_t>(i);
            values[i].Order = static_cast<int16_t>(3 - i);
            values[i].Averages[2] = averages[i];
            values[i].Spreads[2] = -averages[i];
        }
        (byAverage ? qsortDisplayByAvg : qsortDisplayByDiv)(values, order, group);
        std::vector<int> ids;
        for (auto& value : values)
            ids.push_back(value.ItemId);
        return ids;
    };
    using Ids = std::vector<int>;
    EXPECT_EQ(sorted(SortOrder::List, 2, true), (Ids{3, 2, 1, 0}));
    // The ids 1 and 3 share the average 4; 3 comes first, because its Order is 0 and that of 1 is
    // 2. Ascending order keeps this pair as it is and does not mirror it.
    EXPECT_EQ(sorted(SortOrder::Descending, 2, true), (Ids{3, 1, 2, 0}));
    EXPECT_EQ(sorted(SortOrder::Ascending, 2, true), (Ids{0, 2, 3, 1}));
    EXPECT_EQ(sorted(SortOrder::Descending, 2, false), (Ids{0, 2, 3, 1}));
    // No figures were set for group 10, so all are equal and the list order remains.
    EXPECT_EQ(sorted(SortOrder::Descending, 10, true), (Ids{3, 2, 1, 0}));
}
