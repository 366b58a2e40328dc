/*
 * Folds graph records one by one into a single record. The call operator filters each record, sets
 * up the total from the first one accepted and passes every accepted one to Accumulate; Finish
 * then turns the sums into averages. Subclasses decide which records count, what weight a
 * criterion has and which keys the total carries. Feed all records before calling Finish, since
 * averages are not kept up to date in between.
 */
#include "info/datafiles/results/collect_cumulative.h"

#include "info/datafiles/base/saturate.h"

#include <algorithm>

namespace {

constexpr int Groups = tWGRAPHSTATS0x01_tag::Groups;

// The average is Sum / Responses * factor, reckoned in double. With factor 100, 3 marks from 4
// responses give 75. A group without responses gets 0 instead of a division by zero.
void SetAverages(tWGRAPHSTATS0x01_tag& stats, int factor)
{
    for (int group = 0; group < Groups; ++group) {
        double responses = stats.Responses[group];
        stats.Average[group] = responses > 0 ? static_cast<float>(stats.Sum[group] / responses * factor) : 0;
    }
}

} // namespace

void CollectCumulative::operator()(const GraphRecord& record)
{
    if (!Accepts(record) || (GroupFilter > 0 && record.Group != GroupFilter))
        return;
    // The first accepted record lends its header and its other fields to the total. The keys are
    // set before Statistics.Kind is copied from them. The scale is taken over from the record
    // because WidenScale only widens: a cleared Lowest of 0 would stay 0 for a scale of 1 to 5.
    if (Empty) {
        Cumulative = record;
        SetCumulativeKeys();
        Cumulative.Statistics = {};
        Cumulative.Statistics.Kind = Cumulative.Header.Kind;
        Cumulative.Statistics.Lowest = record.Statistics.Lowest;
        Cumulative.Statistics.Highest = record.Statistics.Highest;
        Empty = false;
    }
    Accumulate(record.Statistics, GetWeight(record.Header.CriterionId));
}

GraphRecord CollectCumulative::Finish()
{
    SetAverages(Cumulative.Statistics, 1);
    return Cumulative;
}

void CollectCumulative::SetCumulativeKeys()
{
    Cumulative.Header.Kind = pollkind::Cumulative;
    Cumulative.Header.CriterionId = -1;
}

// Responses and Sum are rebuilt from the weighted counts, not taken from the record. With weight
// 2, 3 votes on key 4 add 6 responses and 24 to the sum. Keys from Abstentions on are left out, so
// they do not touch the average.
void CollectCumulative::Accumulate(const tWGRAPHSTATS0x01_tag& stats, int weight)
{
    tWGRAPHSTATS0x01_tag& sums = Cumulative.Statistics;
    for (int group = 0; group < Groups; ++group) {
        int64_t responses = sums.Responses[group];
        int64_t sum = sums.Sum[group];
        for (int key = 0; key < tWGRAPHSTATS0x01_tag::Abstentions; ++key) {
            // Widened to 64 bits before multiplying, so that Saturate sees the true total and not
            // one that has already overflowed.
            int64_t count = int64_t(stats.Counts[group][key]) * weight;
            sums.Counts[group][key] = Saturate(sums.Counts[group][key] + count);
            responses += count;
            sum += count * key;
        }
        sums.Responses[group] = Saturate(responses);
        sums.Sum[group] = Saturate(sum);
    }
    WidenScale(stats);
}

void CollectCumulative::WidenScale(const tWGRAPHSTATS0x01_tag& stats)
{
    Cumulative.Statistics.Lowest = std::min<int16_t>(Cumulative.Statistics.Lowest, stats.Lowest);
    Cumulative.Statistics.Highest = std::max<int16_t>(Cumulative.Statistics.Highest, stats.Highest);
}

bool ItemAcrossCriteria::Accepts(const GraphRecord& record) const
{
    const auto& header = record.Header;
    return header.Kind > 0 && header.Kind != pollkind::PairedComparison && header.ItemId == ItemId;
}

int ItemAcrossCriteria::GetWeight(int16_t criterionId) const
{
    if (Weights.empty())
        return 1;
    // The first entry with the criterion's id decides if an id occurs twice. Weights is only a
    // view, so the caller's array must outlive the collector.
    for (const ChoiceWeight& weight : Weights)
        if (weight.Id == criterionId)
            return weight.Weight;
    return 0;
}

bool AcrossQuestions::Accepts(const GraphRecord& record) const
{
    return record.Header.Kind > 0 && record.Statistics.Kind != pollkind::CorrectAnswer;
}

void AcrossQuestions::SetCumulativeKeys()
{
    // The base call comes first because it sets Kind and CriterionId; the item is cleared as well,
    // since the total no longer belongs to one question.
    CollectCumulative::SetCumulativeKeys();
    Cumulative.Header.ItemId = -1;
}

bool AcrossCorrectAnswer::Accepts(const GraphRecord& record) const
{
    return record.Statistics.Kind == pollkind::CorrectAnswer; // marks may have changed since the poll
}

void AcrossCorrectAnswer::SetCumulativeKeys()
{
    CollectCumulative::SetCumulativeKeys();
    Cumulative.Header.Kind = pollkind::CumulativeCorrectAnswer;
    Cumulative.Header.ItemId = -1;
}

// Adds the stored Responses and Sum directly. Counts stay cleared in the total and the weight is
// ignored.
void AcrossCorrectAnswer::Accumulate(const tWGRAPHSTATS0x01_tag& stats, int)
{
    tWGRAPHSTATS0x01_tag& sums = Cumulative.Statistics;
    for (int group = 0; group < Groups; ++group) {
        sums.Responses[group] = Saturate(int64_t(sums.Responses[group]) + stats.Responses[group]);
        sums.Sum[group] = Saturate(int64_t(sums.Sum[group]) + stats.Sum[group]);
    }
    WidenScale(stats);
}

GraphRecord AcrossCorrectAnswer::Finish()
{
    SetAverages(Cumulative.Statistics, 100);
    return Cumulative;
}
