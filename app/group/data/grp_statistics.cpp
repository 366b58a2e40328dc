// The statistics of a group set's current data set: a record for each group that has votes.

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"
#include "app/polling/audience.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/results/item_statistics.h"

namespace {

// Nothing for a group without votes.
std::optional<tWGRAPHSTATS0x01_tag> Count(const tWQUESTION0x01_tag& group, Memberships& all, const Audience& audience)
{
    // Taken from the single records even where a combined record is stored; for an overlapping
    // group that one is rewritten from these words below.
    const std::optional<MembershipWords> words = all.WordsOfSingleRecords(group.Id, group.Kind);
    if (!words)
        return {};
    const auto votesOf = [&](int choice) {
        // A subgroup without a record gives an empty span and so keeps its place among the
        // subgroups. Votes beyond the last weight are cut off.
        const auto votes = all.Votes(GroupVoteHeader(group.Id, group.Kind, choice)).value_or(std::span<int16_t>());
        return votes.first(std::min(votes.size(), audience.Weights.size()));
    };
    if (!IsOverlappingGroup(group.Kind))
        return ItemStatistics(votesOf(-1), audience, group.Choice, group.Kind);

    // Puts the combined record into `all`, so that `RebuildDisplayData` can store it.
    // `CountDisplays` drops its copy of the memberships after counting.
    all.PutVotes(GroupWordsHeader(group.Id, group.Kind), *words);
    std::vector<std::span<const int16_t>> subgroups;
    for (int choice = 0; choice < SubgroupCount(group); ++choice)
        subgroups.push_back(votesOf(choice));
    return OverlapStatistics(subgroups, audience, group.Choice);
}

} // namespace

bool GrpSetDocument::CountDisplays(GraphRecordContainer& records)
{
    std::optional<Memberships> all = Members.Load(false);
    return all && CountGroups(*all, records);
}

bool GrpSetDocument::CountGroups(Memberships& all, GraphRecordContainer& records)
{
    // Emptied before anything can fail, so that no records of an earlier count are left in it.
    records.RemoveAll();
    QstRecordContainer groups;
    const std::optional<Audience> audience = LoadAudience(*this);
    if (!audience || !LoadAllQuestions(groups))
        return false;
    for (const tWQUESTION0x01_tag& group : groups) {
        if (const auto counted = Count(group, all, *audience)) {
            tWQMDDATARECORDHEADER0x01_tag votes;
            InitGroupVoteHeader(votes, group);
            AddDisplay(records, votes, *counted);
        }
    }
    return true;
}

// Memberships are written only when some group was counted, and before the displays: if writing
// them fails, `StoreDisplays` is not reached.
bool GrpSetDocument::RebuildDisplayData(std::optional<int> groupId)
{
    std::optional<Memberships> all = Members.Load();
    GraphRecordContainer records;
    if (!all || !CountGroups(*all, records) || (!records.empty() && !Members.Store(*all)))
        return false;
    StoreDisplays(records);
    // Tells whether the group asked for has statistics, or, without an id, whether any group has.
    return std::ranges::any_of(records,
                               [=](const GraphRecord& record) { return !groupId || record.Header.ItemId == *groupId; });
}

bool GrpSetDocument::UpdateResults()
{
    // The displays are rebuilt even when the logical groups could not be computed; the result is
    // still false then.
    const bool computed = Members.RecomputeLogicalGroups();
    return RebuildDisplayData() && computed;
}
