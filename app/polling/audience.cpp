/*
 * Rebuilds the audience behind a document's votes, splits it by a subgroup where one is wanted,
 * and makes graph records from it. The roster gives participants and weights; a membership read
 * from the aligned group set is then laid over that audience. Callers get one audience, changed in
 * place as the grouping changes.
 */
#include "app/polling/audience.h"

#include "app/polling/poll/polled_roster.h"
#include "info/datafiles/base/record_container.h"
#include "info/datafiles/results/display_data.h"
#include "info/workspace/documents/polling_doc.h"
#include "records/question.h"

std::optional<Audience> LoadAudience(PollingDoc& document)
{
    const DocLoan loan = document.LendAlignedRoster();
    auto* roster = loan.As<PolledRoster>();
    ParRecordContainer participants;
    if (!roster || !document.GetAllParticipants(participants))
        return std::nullopt;
    return Audience(participants.GetArray(), roster->UsesWeights());
}

std::optional<Audience> LoadSlicedAudience(PollingDoc& document)
{
    std::optional<Audience> audience = LoadAudience(document);
    // Without a positive `GroupId` the audience goes back unsplit, and the group set is not read.
    if (!audience || document.GroupId <= 0)
        return audience;
    if (const auto membership = LoadMembership(document, document.GroupId))
        audience->SetMembership(*membership);
    else
        document.GroupId = -1;
    return audience;
}

std::optional<std::vector<int16_t>> LoadMembership(PollingDoc& document, int groupId)
{
    const DocLoan groups = document.LendAlignedGroup();
    tWQUESTION0x01_tag group;
    std::vector<int16_t> membership;
    // The group's record must be loaded first, because its `Kind` is needed to read the votes that
    // form the membership.
    if (!groups || !groups->LoadItem(groupId, group) || !groups->LoadItemVotes(groupId, group.Kind, membership))
        return std::nullopt;
    return membership;
}

void ForEachGrouping(PollingDoc& document, Audience& audience, const std::function<void(int groupId)>& count)
{
    const DocLoan groupSet = document.LendAlignedGroup();
    QstRecordContainer groups;
    if (groupSet && groupSet->GetAllItems(groups))
        groups.Sort();
    // Tells whether a group was really counted. Groups that exist but cannot be read leave it
    // false, so `count` still runs once.
    bool split = false;
    for (const tWQUESTION0x01_tag& group : groups) {
        const auto membership = LoadMembership(document, group.Id);
        if (!membership)
            continue;
        // Replaces the membership of the group before; after the loop the audience keeps that of
        // the last group read.
        audience.SetMembership(*membership);
        count(group.Id);
        split = true;
    }
    if (!split)
        count(-1);
}

bool LoadStoredStatistics(PollingDoc& document, SpreadMeasure measure, GraphRecordContainer& records)
{
    document.GetAllDisplays(records);
    // The chosen measure is written over whatever each stored record carries.
    for (GraphRecord& record : records)
        record.Measure = measure;
    return !records.empty();
}

GraphRecord CountColumn(const VoteMatrix& votes, int column, const Audience& audience, const tWCHOICE0x04_tag& choice)
{
    GraphRecord record{.Ordinal = column, .FilePosition = column, .Order = column};
    defaultDspRecordHeader0x01(record.Header);
    // The column number indexes the headers unchecked, so it must lie within the matrix.
    initDisplayHeader(record.Header, votes.GetColHeaders()[size_t(column)]);
    record.Statistics = ItemStatistics(votes.Column(column), audience, choice, choice.Kind);
    return record;
}
