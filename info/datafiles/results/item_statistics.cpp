/*
 * Joins a choice, a roster and votes into statistics. An Audience holds weights and group words by
 * roster position, ScaleOf reduces a choice to what counting needs, and ItemStatistics passes both
 * to ComputeStatistics. OverlapStatistics runs that once for each subgroup and merges the results,
 * while CountVotes runs it over the records of a vote file. Votes, weights and group words must
 * share the same order of participants.
 */
#include "info/datafiles/results/item_statistics.h"

#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/base/saturate.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/votes/vote_data.h"

#include <algorithm>

namespace {

constexpr int Subgroups = 9;
constexpr int YesKey = 1;

bool IsPair(const tWQMDDATARECORDHEADER0x01_tag& header)
{
    return header.Kind == pollkind::PairedComparison && header.Variant != votevariant::Scores;
}

// By value: the fields of a packed record take no reference.
template <typename Number>
Number Larger(Number a, Number b)
{
    return std::max(a, b);
}

} // namespace

PollScale ScaleOf(const tWCHOICE0x04_tag& choice, int kind)
{
    const KeyRange keys = getMinMaxKey(choice);
    // A CorrectKeys of -1 has every bit set and would make all keys correct, so it is turned into
    // 0, no correct key.
    return {.Kind = int16_t(kind),
            .Lowest = int16_t(keys.Low),
            .Highest = int16_t(keys.High),
            .AbstainKey = getAbstainKey(choice.AbstainMode),
            .CorrectKeys = choice.CorrectKeys == -1 ? 0 : choice.CorrectKeys};
}

Audience::Audience(std::span<const tWPARTICIPANT0x02_tag> participants, bool useWeights,
                   std::span<const int16_t> membership)
{
    int64_t people = 0;
    for (const tWPARTICIPANT0x02_tag& participant : participants) {
        // Empty rows get a weight too, because weights are looked up by position; they are left
        // out of People alone. A negative weight adds 0 there, as it does when votes are counted.
        Weights.push_back(useWeights ? participant.Weight : int16_t(1));
        people += IsEmptyRow(participant) ? 0 : std::max<int>(Weights.back(), 0);
    }
    People = Saturate(people);
    SetMembership(membership);
}

// Needs Weights to be filled, since their number sets the length of Groups. An empty membership
// stays empty and puts nobody in a group.
void Audience::SetMembership(std::span<const int16_t> membership)
{
    Groups.assign(membership.begin(), membership.end());
    if (!Groups.empty())
        Groups.resize(Weights.size(), -1);
}

tWGRAPHSTATS0x01_tag ItemStatistics(std::span<const int16_t> votes, const Audience& audience,
                                    const tWCHOICE0x04_tag& choice, int kind)
{
    tWGRAPHSTATS0x01_tag stats = ComputeStatistics({votes, audience.Weights, audience.Groups}, ScaleOf(choice, kind));
    // Only the respondents for everybody are replaced, after the averages were worked out from the
    // votes really cast. Without a roster the number of votes stands in, those of people who did
    // not answer included.
    if (IsLogicalGroup(kind))
        stats.Responses[0] = audience.People.value_or(int32_t(votes.size()));
    return stats;
}

tWGRAPHSTATS0x01_tag OverlapStatistics(std::span<const std::span<const int16_t>> subgroups, const Audience& audience,
                                       const tWCHOICE0x04_tag& choice)
{
    const int kind = IsLogicalGroup(choice.Kind) ? pollkind::LogicalOverlappingGroups : pollkind::OverlappingGroups;
    // Counting no votes yields a result with the right kind and scale and empty counters. The
    // merges below therefore pass false for `first`; true would clear it and take over the widened
    // yes-or-no scale.
    tWGRAPHSTATS0x01_tag merged = ItemStatistics({}, audience, choice, kind);
    // A group of one subgroup has no key 2, but those who say no have answered all the same.
    tWCHOICE0x04_tag yesOrNo = choice;
    yesOrNo.HighestKey = Larger<int16_t>(choice.HighestKey, 2);
    for (size_t slice = 0; slice < subgroups.size(); ++slice)
        MergeOverlapGrpStats(int(slice), merged, ItemStatistics(subgroups[slice], audience, yesOrNo, kind), false);
    return merged;
}

// Takes the largest figure of the subgroups instead of their sum, as one person may answer for
// several. With 6 yes and 4 no in subgroup 0, and 3 yes and 7 no in subgroup 1, keys 1 and 2 count
// 6 and 3, and the responses stay 10. Each figure is compared by itself, so they may stem from
// different subgroups.
void MergeOverlapGrpStats(int slice, tWGRAPHSTATS0x01_tag& merged, const tWGRAPHSTATS0x01_tag& stats, bool first)
{
    // Comes before the clearing, so a slice out of range leaves `merged` untouched even when
    // `first` is set.
    if (slice < 0 || slice >= Subgroups)
        return;
    if (first)
        merged = {.Kind = stats.Kind, .Lowest = stats.Lowest, .Highest = stats.Highest};
    for (int group = 0; group < tWGRAPHSTATS0x01_tag::Groups; ++group) {
        merged.Counts[group][slice + 1] = stats.Counts[group][YesKey];
        merged.Responses[group] = Larger(merged.Responses[group], stats.Responses[group]);
        merged.Sum[group] = Larger(merged.Sum[group], stats.Sum[group]);
        merged.SumOfSquares[group] = Larger(merged.SumOfSquares[group], stats.SumOfSquares[group]);
        merged.Average[group] = Larger(merged.Average[group], stats.Average[group]);
        merged.Deviation[group] = Larger(merged.Deviation[group], stats.Deviation[group]);
        merged.LargestDeviation[group] = Larger(merged.LargestDeviation[group], stats.LargestDeviation[group]);
        merged.Diversity[group] = Larger(merged.Diversity[group], stats.Diversity[group]);
    }
}

bool CountVotes(std::string_view votePath, const Audience& audience, const ChoiceOfRecord& choiceOf,
                GraphRecordContainer& records)
{
    records.RemoveAll();
    VoteDataFile file;
    if (file.OpenExisting(votePath) != filecode::Done)
        return false;
    std::vector<int16_t> votes(file.Width());
    const int read = file.ForEach([&](int, const tWQMDDATARECORDHEADER0x01_tag& header, const auto& row) {
        const auto choice = IsPair(header) ? std::nullopt : choiceOf(header);
        if (!choice)
            return;
        row.CopyTo(votes);
        // The kind is that of the choice, not of the header, so `choiceOf` decides how the votes
        // are counted.
        AddDisplay(records, header, ItemStatistics(votes, audience, *choice, choice->Kind));
    });
    // After a failed read, records added before it stay in the container.
    return read == filecode::Done;
}
