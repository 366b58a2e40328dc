/*
 * Turns the stored statistics of one item into the figures that graphs and tables show, and sorts
 * such figures by the average or spread of one group. GraphStatToValue takes averages straight
 * from the statistics and spreads from getGraphStatDiversity, with NoFigure for a group without
 * responses. Both sorts share one helper and differ only in the field they read.
 */
#include "info/datafiles/results/graph_values.h"

#include "info/datafiles/base/sort_by_value.h"
#include "info/datafiles/results/figures.h"

#include <cmath>

namespace {

constexpr int Groups = tWGRAPHSTATS0x01_tag::Groups;
using GroupValues = std::array<float, Groups>;

void SortByGroup(std::span<tWGRAPHVALUES_tag> values, SortOrder order, int group, GroupValues tWGRAPHVALUES_tag::*field)
{
    // List order comes first: it is the whole result for SortOrder::List or a group out of range,
    // and the base on which items with equal values keep their places.
    std::ranges::stable_sort(values, {}, &tWGRAPHVALUES_tag::Order);
    bool sorted = order == SortOrder::Descending || order == SortOrder::Ascending;
    if (!sorted || group < 0 || group >= Groups)
        return;
    SortByValue(values, order == SortOrder::Descending, [&](const auto& value) { return (value.*field)[group]; });
}

} // namespace

double getGraphStatDiversity(const tWGRAPHSTATS0x01_tag& stats, int group, SpreadMeasure measure)
{
    if (group < 0 || group >= Groups || stats.Responses[group] <= 0)
        return NoFigure;
    // Deviation is a sum of squared distances from the average: votes 1 and 3 give 2, and 2 over 2
    // responses is a variance of 1.
    double variance = stats.Deviation[group] / stats.Responses[group];
    switch (measure) {
    case SpreadMeasure::Consensus:
        return 100 - stats.Diversity[group];
    case SpreadMeasure::StandardDeviation:
        return std::sqrt(variance);
    case SpreadMeasure::Variance:
        return variance;
    default:
        return stats.Diversity[group];
    }
}

tWGRAPHVALUES_tag GraphStatToValue(const PollRecordHeader& header, const tWGRAPHSTATS0x01_tag& stats,
                                   SpreadMeasure measure)
{
    tWGRAPHVALUES_tag value;
    value.KeyCount = static_cast<int16_t>(stats.Highest - stats.Lowest + 1);
    value.ItemId = header.ItemId;
    value.CriterionId = header.CriterionId;
    value.Run = header.Run;
    value.Kind = stats.Kind;
    // With a measure out of range the averages and spreads stay 0 and do not become NoFigure.
    if (measure < SpreadMeasure::Diversity || measure > SpreadMeasure::Variance)
        return value;
    for (int group = 0; group < Groups; ++group) {
        value.Averages[group] = stats.Responses[group] > 0 ? +stats.Average[group] : NoFigure;
        value.Spreads[group] = static_cast<float>(getGraphStatDiversity(stats, group, measure));
    }
    return value;
}

void qsortDisplayByAvg(std::span<tWGRAPHVALUES_tag> values, SortOrder order, int group)
{
    SortByGroup(values, order, group, &tWGRAPHVALUES_tag::Averages);
}

void qsortDisplayByDiv(std::span<tWGRAPHVALUES_tag> values, SortOrder order, int group)
{
    SortByGroup(values, order, group, &tWGRAPHVALUES_tag::Spreads);
}
