/*
 * Counts the answers to one item for everybody and for each group, then derives sums, averages and
 * spread. Votes by key go into weighted counters first, and the totals are rebuilt from those
 * counters. Scores of paired comparisons fill ranges instead, so their totals are gathered vote by
 * vote. Index 0 of each statistic is everybody, and index g is group g.
 */
#include "info/datafiles/results/statistics.h"

#include "info/datafiles/base/saturate.h"
#include "info/datafiles/votes/group_slices.h"

#include <algorithm>
#include <array>
#include <bit>

namespace {

constexpr int Groups = tWGRAPHSTATS0x01_tag::Groups;
constexpr int HighestKey = 10; // of a keypad

// Wide enough for every participant at the highest weight.
struct Totals
{
    // Sums of weights when keys are counted, but numbers of participants for paired comparisons.
    int64_t Responses = 0;
    int64_t Sum = 0;
    int64_t SumOfSquares = 0;
};

// A negative weight counts as 0, so it can never take votes away from a counter.
int WeightOf(const PollAnswers& answers, size_t position)
{
    return position < answers.Weights.size() ? std::max<int>(answers.Weights[position], 0) : 1;
}

// Calls `count` for everybody and for each group of the participant.
template <typename Count>
void InEachGroup(const PollAnswers& answers, size_t position, Count count)
{
    count(0);
    if (position >= answers.Groups.size())
        return;
    // Each round handles the lowest set bit and then clears it: bits 101 call `count` for groups 1
    // and 3. The result indexes arrays of `Groups` entries, so no bit above the ninth may be set.
    for (unsigned groups = GroupsOfSlice(answers.Groups[position]); groups; groups &= groups - 1)
        count(std::countr_zero(groups) + 1);
}

// Answers the counter for a key, or -1 to drop it. On a scale of 1 to 5, abstain key 0 goes to
// Abstentions, but abstain key 5 ends the scale and stays counter 5.
int CounterOfKey(int key, const PollScale& scale)
{
    bool endsScale = key == scale.Lowest || key == scale.Highest;
    if (key == scale.AbstainKey && key >= 0 && !endsScale)
        return tWGRAPHSTATS0x01_tag::Abstentions;
    bool onScale = key >= std::max<int>(scale.Lowest, 0) && key <= std::min<int>(scale.Highest, HighestKey);
    return onScale ? key : -1;
}

// Scores fall into 0, then ranges of ten, then 100.
int CounterOfScore(int score)
{
    if (score < 0 || score > 100)
        return -1;
    if (score == 100)
        return tWGRAPHSTATS0x01_tag::FullScores;
    // Scores 1 to 9 go to counter 1, 10 to 19 to counter 2, and 90 to 99 to counter 10.
    return score == 0 ? 0 : score / 10 + 1;
}

void CountKeys(tWGRAPHSTATS0x01_tag& stats, const PollAnswers& answers, const PollScale& scale)
{
    std::array<std::array<int, HighestKey + 1>, Groups> pressed = {};
    for (size_t i = 0; i < answers.Votes.size(); ++i) {
        const int key = answers.Votes[i];
        // Votes outside 0 to 10 must go before they index the table.
        if (key < 0 || key > HighestKey)
            continue;
        const int weight = WeightOf(answers, i);
        InEachGroup(answers, i, [&](int group) { pressed[size_t(group)][size_t(key)] += weight; });
    }
    // Keys are assigned to counters only after all votes are in. Plain assignment relies on no two
    // keys sharing a counter.
    for (int key = 0; key <= HighestKey; ++key)
        if (const int counter = CounterOfKey(key, scale); counter >= 0)
            for (int group = 0; group < Groups; ++group)
                stats.Counts[group][counter] = pressed[size_t(group)][size_t(key)];
}

// Works from weighted counters: two votes for key 1 and one for key 4 give 3 responses, a sum of 6
// and squares of 18.
Totals TotalsOfKeys(const tWGRAPHSTATS0x01_tag& stats, int group)
{
    Totals totals;
    for (int key = 0; key <= HighestKey; ++key) {
        int64_t count = stats.Counts[group][key];
        totals.Responses += count;
        totals.Sum += count * key;
        totals.SumOfSquares += count * key * key;
    }
    return totals;
}

void StoreTotals(tWGRAPHSTATS0x01_tag& stats, int group, const Totals& totals)
{
    stats.Responses[group] = Saturate(totals.Responses);
    stats.Sum[group] = Saturate(totals.Sum);
    stats.SumOfSquares[group] = Saturate(totals.SumOfSquares);
}

// Average and spread use the 64-bit totals, not the narrowed ones that StoreTotals keeps. Without
// responses they are left as they were, which also avoids a division by zero.
void StoreSpread(tWGRAPHSTATS0x01_tag& stats, int group, const Totals& totals)
{
    StoreTotals(stats, group, totals);
    if (totals.Responses <= 0)
        return;
    double responses = static_cast<double>(totals.Responses);
    double average = static_cast<double>(totals.Sum) / responses;
    double squares = static_cast<double>(totals.SumOfSquares);
    // Squares minus sum times average equals the summed squared distances: 18 - 6 * 2 = 6.
    // Rounding can push it just below zero when all votes agree, and a later square root needs it
    // not negative.
    double deviation = std::max(0.0, squares - static_cast<double>(totals.Sum) * average);
    double range = stats.Highest - stats.Lowest;
    // Each response then lies half the range from the middle. For 3 responses on a scale of 1 to 5
    // this is 3 * 16 / 4 = 12, so a deviation of 6 is a diversity of 50.
    double largest = responses * range * range / 4; // half of them at either end

    stats.Average[group] = static_cast<float>(average);
    stats.Deviation[group] = static_cast<float>(deviation);
    stats.LargestDeviation[group] = static_cast<float>(largest);
    stats.Diversity[group] = largest > 0 ? static_cast<float>(deviation / largest * 100) : 0;
}

void KeyStatistics(tWGRAPHSTATS0x01_tag& stats, const PollAnswers& answers, const PollScale& scale)
{
    CountKeys(stats, answers, scale);
    for (int group = 0; group < Groups; ++group)
        StoreSpread(stats, group, TotalsOfKeys(stats, group));
}

// Here Sum is the number of correct answers and Average their percentage: 6 correct of 8 responses
// give 75. The spread fields are not set.
void CorrectAnswerStatistics(tWGRAPHSTATS0x01_tag& stats, const PollAnswers& answers, const PollScale& scale)
{
    CountKeys(stats, answers, scale);
    for (int group = 0; group < Groups; ++group) {
        Totals totals = {.Responses = TotalsOfKeys(stats, group).Responses};
        // Bit k stands for key k, so a mask of 6 marks keys 1 and 2.
        for (int key = 0; key <= HighestKey; ++key)
            if (scale.CorrectKeys >> key & 1)
                totals.Sum += stats.Counts[group][key];
        StoreTotals(stats, group, totals);
        if (totals.Responses > 0)
            stats.Average[group] = static_cast<float>(100.0 * totals.Sum / totals.Responses);
    }
}

// The buckets count with weights; the averages take each participant once.
void ComparisonStatistics(tWGRAPHSTATS0x01_tag& stats, const PollAnswers& answers)
{
    Totals totals[Groups];
    for (size_t i = 0; i < answers.Votes.size(); ++i) {
        const int64_t score = answers.Votes[i];
        const int counter = CounterOfScore(answers.Votes[i]);
        const int weight = WeightOf(answers, i);
        // A weight of 0 leaves the participant out of the averages as well as the counters.
        if (counter < 0 || weight == 0)
            continue;
        // A score of 35 with weight 2 adds 2 to counter 4, but only 1 response, 35 to the sum and
        // 1225 to the squares.
        InEachGroup(answers, i, [&](int group) {
            stats.Counts[group][counter] += weight;
            totals[group].Responses += 1;
            totals[group].Sum += score;
            totals[group].SumOfSquares += score * score;
        });
    }
    for (int group = 0; group < Groups; ++group)
        StoreSpread(stats, group, totals[group]);
}

} // namespace

tWGRAPHSTATS0x01_tag ComputeStatistics(const PollAnswers& answers, const PollScale& scale)
{
    tWGRAPHSTATS0x01_tag stats;
    stats.Kind = scale.Kind;
    stats.Lowest = scale.Lowest;
    stats.Highest = scale.Highest;
    if (scale.Kind == pollkind::PairedComparison) {
        // Set before the counting, because StoreSpread reads the range from `stats`; the scale
        // passed in is ignored for this kind.
        stats.Lowest = 0;
        stats.Highest = 100;
        ComparisonStatistics(stats, answers);
    } else if (scale.Kind == pollkind::CorrectAnswer) {
        CorrectAnswerStatistics(stats, answers, scale);
    } else {
        KeyStatistics(stats, answers, scale);
    }
    return stats;
}
