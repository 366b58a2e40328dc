// The statistics of a group set's current data set: a record for each group that has votes.

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"
#include "app/polling/audience.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/results/item_statistics.h"

namespace {

tWQMDDISPLAYRECORDHEADER0x01_tag DisplayHeaderOf(const tWQUESTION0x01_tag& group)
{
    tWQMDDATARECORDHEADER0x01_tag votes;
    tWQMDDISPLAYRECORDHEADER0x01_tag header;
    InitGroupVoteHeader(votes, group);
    defaultDspRecordHeader0x01(header);
    return initDisplayHeader(header, votes);
}

// Nothing for a group without votes.
std::optional<tWGRAPHSTATS0x01_tag> Count(const tWQUESTION0x01_tag& group, Memberships& all, const Audience& audience)
{
    const std::optional<MembershipWords> words = all.WordsOfSingleRecords(group.Id, group.Kind);
    if (!words)
        return {};
    const auto votesOf = [&](int choice) {
        const auto votes = all.Votes(GroupVoteHeader(group.Id, group.Kind, choice)).value_or(std::span<int16_t>());
        return votes.first(std::min(votes.size(), audience.Weights.size()));
    };
    if (!IsOverlappingGroup(group.Kind))
        return ItemStatistics(votesOf(-1), audience, group.Choice, group.Kind);

    all.PutVotes(GroupWordsHeader(group.Id, group.Kind), *words);
    std::vector<std::span<const int16_t>> subgroups;
    for (int choice = 0; choice < SubgroupCount(group); ++choice)
        subgroups.push_back(votesOf(choice));
    return OverlapStatistics(subgroups, audience, group.Choice);
}

} // namespace

bool GrpSetDocument::RebuildDisplayData()
{
    QstRecordContainer groups;
    std::optional<Memberships> all = Members.Load();
    const std::optional<Audience> audience = LoadAudience(*this);
    if (!all || !audience || !LoadAllQuestions(groups))
        return false;
    std::vector<tWQMDDISPLAYRECORDHEADER0x01_tag> headers;
    std::vector<tWGRAPHSTATS0x01_tag> statistics;
    for (const tWQUESTION0x01_tag& group : groups) {
        if (const auto counted = Count(group, *all, *audience)) {
            headers.push_back(DisplayHeaderOf(group));
            statistics.push_back(*counted);
        }
    }
    if (headers.empty()) {
        Display.RemoveDspData();
        return false;
    }
    tWQMDDISPLAYFILEHEADER0x01_tag fileHeader;
    defaultDisplaySet0x01(fileHeader, 0);
    const char* rows = reinterpret_cast<const char*>(statistics.data());
    return Members.Store(*all) &&
           CheckError(DisplayDataFile().Create(GetDisplayPath(), fileHeader, headers, rows), GetDisplayPath());
}

bool GrpSetDocument::RebuildGroupDisplay(int groupId)
{
    tWQUESTION0x01_tag group;
    std::optional<Memberships> all = Members.Load();
    const std::optional<Audience> audience = LoadAudience(*this);
    if (!all || !audience || !LoadQuestion(groupId, group))
        return false;
    const auto counted = Count(group, *all, *audience);
    return counted && Members.Store(*all) && Display.SaveRecord(DisplayHeaderOf(group), *counted, SaveAs::Replacement);
}

bool GrpSetDocument::HasLogicalGroups()
{
    return std::ranges::any_of(LoadQuestionNames(), [](const auto& name) { return IsLogicalGroup(name.Kind); });
}

bool GrpSetDocument::UpdateResults()
{
    const bool computed = Members.RecomputeLogicalGroups();
    return RebuildDisplayData() && computed;
}
