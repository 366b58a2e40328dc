#include "info/datafiles/results/item_statistics.h"

#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/base/saturate.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/votes/vote_data.h"

#include <algorithm>
#include <map>

namespace {

constexpr int Subgroups = 9;
constexpr int YesKey = 1, NoKey = 2;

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
    return {.Kind = int16_t(kind),
            .Lowest = int16_t(keys.Low),
            .Highest = int16_t(keys.High),
            .AbstainKey = getAbstainKey(choice.AbstainMode),
            .CorrectKeys = choice.CorrectKeys == -1 ? 0 : choice.CorrectKeys};
}

Audience::Audience(std::span<const tWPARTICIPANT0x02_tag> participants, bool useWeights,
                   std::span<const int16_t> membership)
{
    std::vector<bool> there;
    for (const tWPARTICIPANT0x02_tag& participant : participants) {
        Weights.push_back(useWeights ? participant.Weight : int16_t(1));
        there.push_back(!IsEmptyRow(participant));
    }
    SetPeople(there);
    SetMembership(membership);
}

void Audience::SetPeople(const std::vector<bool>& there)
{
    int64_t people = 0;
    for (size_t who = 0; who < std::min(there.size(), Weights.size()); ++who)
        people += there[who] ? std::max<int>(Weights[who], 0) : 0;
    People = Saturate(people);
}

void Audience::SetMembership(std::span<const int16_t> membership)
{
    Groups.assign(membership.begin(), membership.end());
    if (!Groups.empty())
        Groups.resize(Weights.size(), -1);
}

tWGRAPHSTATS0x01_tag ItemStatistics(std::span<const int16_t> votes, const Audience& audience,
                                    const tWCHOICE0x04_tag& choice, int kind, int compared)
{
    PollScale scale = ScaleOf(choice, kind);
    scale.Compared = compared;
    tWGRAPHSTATS0x01_tag stats = ComputeStatistics({votes, audience.Weights, audience.Groups}, scale);
    if (IsLogicalGroup(kind))
        stats.Responses[0] = audience.People.value_or(int32_t(votes.size()));
    return stats;
}

tWGRAPHSTATS0x01_tag OverlapStatistics(std::span<const std::span<const int16_t>> subgroups, const Audience& audience,
                                       const tWCHOICE0x04_tag& choice)
{
    const int kind = IsLogicalGroup(choice.Kind) ? pollkind::LogicalOverlappingGroups : pollkind::OverlappingGroups;
    tWGRAPHSTATS0x01_tag merged = ItemStatistics({}, audience, choice, kind);
    // A group of one subgroup has no key 2, but those who say no have answered all the same.
    tWCHOICE0x04_tag yesOrNo = choice;
    yesOrNo.HighestKey = Larger<int16_t>(choice.HighestKey, 2);
    std::vector<int16_t> answers; // a no, if there is one
    for (size_t slice = 0; slice < subgroups.size(); ++slice) {
        const std::span<const int16_t> votes = subgroups[slice];
        MergeOverlapGrpStats(int(slice), merged, ItemStatistics(votes, audience, yesOrNo, kind), false);
        for (int group = 0; votes.empty() && group < tWGRAPHSTATS0x01_tag::Groups; ++group)
            merged.Counts[group][slice + 1] = -1;
        answers.resize(std::max(answers.size(), votes.size()), NoVote);
        for (size_t who = 0; who < votes.size(); ++who)
            answers[who] = Larger(answers[who], votes[who]);
    }
    // All subgroups are parts of the same people, or their bars could not be compared. Where nobody says no, members
    // may have been chosen by hand.
    const tWGRAPHSTATS0x01_tag all = ItemStatistics(answers, audience, yesOrNo, kind);
    for (int group = 0; group < tWGRAPHSTATS0x01_tag::Groups; ++group)
        merged.Responses[group] = all.Responses[group];
    if (all.Counts[0][NoKey] == 0 && all.Responses[0] > 0)
        merged.Responses[0] = audience.People.value_or(int32_t(all.Responses[0]));
    return merged;
}

void MergeOverlapGrpStats(int slice, tWGRAPHSTATS0x01_tag& merged, const tWGRAPHSTATS0x01_tag& stats, bool first)
{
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
    std::map<int, int> compared; // how many items, by criterion
    const auto itemsComparedIn = [&](const tWQMDDATARECORDHEADER0x01_tag& score) {
        const auto [known, isNew] = compared.try_emplace(score.CriterionId);
        if (isNew)
            known->second = file.CountIf([&](const auto& other) {
                return other.CriterionId == score.CriterionId && other.Variant == votevariant::Scores;
            });
        return known->second;
    };
    std::vector<int16_t> votes(file.Width());
    const int read = file.ForEach([&](int, const tWQMDDATARECORDHEADER0x01_tag& header, const auto& row) {
        const auto choice = IsPair(header) ? std::nullopt : choiceOf(header);
        if (!choice)
            return;
        row.CopyTo(votes);
        const int items = header.Variant == votevariant::Scores ? itemsComparedIn(header) : 0;
        AddDisplay(records, header, ItemStatistics(votes, audience, *choice, choice->Kind, items));
    });
    return read == filecode::Done;
}

bool RebuildDisplay(std::string_view votePath, std::string_view displayPath, int groupId, const Audience& audience,
                    const ChoiceOfRecord& choiceOf)
{
    GraphRecordContainer records;
    return CountVotes(votePath, audience, choiceOf, records) &&
           storeDisplays(displayPath, groupId, records) == filecode::Done;
}
