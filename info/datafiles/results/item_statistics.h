#pragma once
// From a choice and a roster to statistics: the one way for live polls, rebuilt graphs, groups and converters.

#include "info/datafiles/results/graph_records.h"
#include "info/datafiles/results/statistics.h"
#include "records/choice.h"
#include "records/roster.h"

#include <functional>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

PollScale ScaleOf(const tWCHOICE0x04_tag& choice, int kind);

// A row of a roster that waits for somebody.
inline bool IsEmptyRow(const tWPARTICIPANT0x02_tag& participant)
{
    return participant.Name.Empty() && !participant.Active;
}

// What each participant weighs and which groups they are in, by position in the roster.
struct Audience
{
    Audience() = default; // everybody counts once and is in no group
    Audience(std::span<const tWPARTICIPANT0x02_tag> participants, bool useWeights,
             std::span<const int16_t> membership = {});

    void SetMembership(std::span<const int16_t> membership); // words beyond the roster are cut, missing ones are -1

    std::optional<int32_t> People; // the whole roster, with its weights; an empty row is nobody
    std::vector<int16_t> Weights, Groups;
};

// Of logical groups all `People` are respondents.
tWGRAPHSTATS0x01_tag ItemStatistics(std::span<const int16_t> votes, const Audience& audience,
                                    const tWCHOICE0x04_tag& choice, int kind);

// Of a group whose members may be in several subgroups, from the yes-or-no votes of each subgroup. Its kind is the
// choice's when that is a logical one, else `OverlappingGroups`.
tWGRAPHSTATS0x01_tag OverlapStatistics(std::span<const std::span<const int16_t>> subgroups, const Audience& audience,
                                       const tWCHOICE0x04_tag& choice);
// The "yes" of subgroup 0 to 8 become the count of its key. The first one clears `merged`.
void MergeOverlapGrpStats(int slice, tWGRAPHSTATS0x01_tag& merged, const tWGRAPHSTATS0x01_tag& stats, bool first);

// The choice of a vote record, whose `Kind` says how it is counted; nothing for an item that is gone.
using ChoiceOfRecord = std::function<std::optional<tWCHOICE0x04_tag>(const tWQMDDATARECORDHEADER0x01_tag&)>;

// Counts every vote record. The pairs of a paired comparison are passed over; its scores count. False when the votes
// cannot be read.
bool CountVotes(std::string_view votePath, const Audience& audience, const ChoiceOfRecord& choiceOf,
                GraphRecordContainer& records);
