/*
 * Answers the lookups of a report from caches that are filled on first use. Records are found by
 * id, statistics and vote columns by poll, which is item, criterion and run. An optional without a
 * value means not read yet; it is filled before the document is asked, so a failed read leaves an
 * empty cache and is not tried again. The pointers handed out lead into these caches and are good
 * only as long as the ReportSource lives.
 */
#include "info/reports/building/report_source.h"

#include "core/util/files/tool_files.h"
#include "info/workspace/documents/tool_set_doc.h"

namespace {

constexpr int AnyGroup = 0;

// Reads all records of a kind at the first call and finds them by id from then on. The map does
// not change after that, so its pointers stay valid. Of records with the same id the first one is
// kept.
template <class Record>
const Record* Find(std::optional<std::unordered_map<int, Record>>& known, int id, ToolSetDoc& document,
                   bool (ToolSetDoc::*load)(RecordContainer<Record>&))
{
    if (!known) {
        known.emplace();
        RecordContainer<Record> all;
        if ((document.*load)(all))
            for (const Record& record : all)
                known->emplace(int(record.Id), record);
    }
    const auto found = known->find(id);
    return found == known->end() ? nullptr : &found->second;
}

} // namespace

const tWPARTICIPANT0x02_tag* ReportSource::Participant(int id)
{
    return Find(Participants, id, Document, &ToolSetDoc::GetAllParticipants);
}

const tWQUESTION0x01_tag* ReportSource::Group(int id)
{
    return Find(Groups, id, Document, &ToolSetDoc::GetAllItems);
}

const tWQUESTION0x01_tag* ReportSource::Question(int id)
{
    return Find(Questions, id, Document, &ToolSetDoc::LoadQstRecords);
}

const tWSTEM0x01_tag* ReportSource::Stem(int id)
{
    return Find(Stems, id, Document, &ToolSetDoc::LoadStemRecords);
}

const ChoicePrompt* ReportSource::Criterion(int id)
{
    return Criteria().Find(id);
}

const ChoiceRecordContainer& ReportSource::Criteria()
{
    if (!Choices)
        Document.LoadChoiceRecords(Choices.emplace());
    // The result of the load is not looked at, so after a failure this is whatever the load left
    // in the container.
    return *Choices;
}

const std::vector<tWSTEMPREFIX_tag>& ReportSource::ListOrder()
{
    if (!Order)
        Document.LoadListOrder(Order.emplace());
    return *Order;
}

int ReportSource::ListPosition(int itemId)
{
    if (!Positions) {
        Positions.emplace();
        int position = 0;
        // An item that is listed twice keeps its first place, but the count goes on: ids 12, 5,
        // 12, 9 give 12 place 0, 5 place 1 and 9 place 3.
        for (const tWSTEMPREFIX_tag& item : ListOrder())
            Positions->emplace(int(item.Id), position++);
    }
    const auto found = Positions->find(itemId);
    return found == Positions->end() ? -1 : found->second;
}

// Groups are not split by groups, so their stored statistics will do. Others are counted anew for each grouping.
void ReportSource::ReadStats()
{
    Graphs.emplace();
    if (!(Document.GetToolType() == tool::Group ? Document.GetAllDisplays(*Graphs)
                                                : Document.BuildGraphRecords(*Graphs)))
        return;
    // Each record is entered under its own group and under AnyGroup, where the first one of a poll
    // stays. With records for groups 4 and 6, in that order, a lookup for any group finds that of
    // 4. The entries point into Graphs, which must not change afterwards.
    for (const GraphRecord& record : *Graphs) {
        const Poll poll{int(record.Header.ItemId), int(record.Header.CriterionId), int(record.Header.Run)};
        GraphsByGroup.emplace(std::pair(poll, record.Group), &record);
        GraphsByGroup.emplace(std::pair(poll, AnyGroup), &record);
    }
}

const GraphRecord* ReportSource::Stats(int itemId, int criterionId, int run, int groupId)
{
    if (!Graphs)
        ReadStats();
    // Negative groups are raised to AnyGroup, the key that ReadStats enters for every poll.
    const auto found = GraphsByGroup.find({{itemId, criterionId, run}, std::max(groupId, AnyGroup)});
    return found == GraphsByGroup.end() ? nullptr : found->second;
}

// Of a paired comparison the scores of each item count, not the votes on its pairs.
void ReportSource::ReadVotes()
{
    if (!Document.LoadVoteMatrix(Votes.emplace(), false))
        return;
    for (int column = 0; column < Votes->Cols(); ++column) {
        const auto header = Votes->GetColHeaders()[size_t(column)];
        if (header.Kind > 0 && (header.Kind != pollkind::PairedComparison || header.SecondId == -1))
            VoteColumns.emplace(Poll{int(header.ItemId), int(header.CriterionId), int(header.Run)}, column);
    }
}

std::span<const int16_t> ReportSource::VotesOf(const Poll& poll)
{
    if (!Votes)
        ReadVotes();
    const auto found = VoteColumns.find(poll);
    // An unknown poll gives an empty span, which Vote and HasVotes need not tell apart from a
    // column without rows.
    return found == VoteColumns.end() ? std::span<const int16_t>() : std::as_const(*Votes).Column(found->second);
}

std::optional<int16_t> ReportSource::Vote(int itemId, int criterionId, int run, int participant)
{
    const std::span<const int16_t> votes = VotesOf({itemId, criterionId, run});
    // The signed size lets the range test work with an int; in an empty span every participant is
    // out of range.
    return participant < 0 || participant >= std::ssize(votes) ? std::nullopt
                                                               : std::optional(votes[size_t(participant)]);
}

bool ReportSource::HasVotes(int itemId, int criterionId, int run)
{
    return std::ranges::any_of(VotesOf({itemId, criterionId, run}), [](int16_t vote) { return vote != NoVote; });
}

const std::vector<int16_t>* ReportSource::Membership(const tWQUESTION0x01_tag& group)
{
    // The entry is made before the load and stays when that fails, so a group without membership
    // is asked for once and answers null from then on.
    auto [entry, isNew] = Memberships.try_emplace(int(group.Id));
    auto& members = entry->second;
    if (isNew && !Document.LoadItemVotes(group.Id, group.Kind, members.emplace()))
        members.reset();
    return members ? &*members : nullptr;
}
