#pragma once
// The records of a document, as a report looks them up thousands of times. Each kind is read once, when it is first
// needed. What is not there answers null.

#include "info/datafiles/results/graph_records.h"
#include "info/datafiles/results/item_matrix.h"
#include "info/datafiles/tools/choices.h"
#include "records/question.h"
#include "records/roster.h"

#include <map>
#include <optional>
#include <tuple>
#include <unordered_map>

class ToolSetDoc;

class ReportSource
{
public:
    explicit ReportSource(ToolSetDoc& document) : Document(document) {}

    const tWPARTICIPANT0x02_tag* Participant(int id);
    const tWQUESTION0x01_tag* Group(int id);
    const tWQUESTION0x01_tag* Question(int id);
    const tWSTEM0x01_tag* Stem(int id);
    const ChoicePrompt* Criterion(int id);
    const ChoiceRecordContainer& Criteria();
    const std::vector<tWSTEMPREFIX_tag>& ListOrder();
    int ListPosition(int itemId); // -1 when the list has no such item

    // A group of 0 or below fits any.
    const GraphRecord* Stats(int itemId, int criterionId, int run, int groupId);
    // NoVote for one who gave none; nothing when the poll or the participant is not in the votes.
    std::optional<int16_t> Vote(int itemId, int criterionId, int run, int participant);
    bool HasVotes(int itemId, int criterionId, int run);
    const std::vector<int16_t>* Membership(const tWQUESTION0x01_tag& group); // a bit for each subgroup, by participant

private:
    template <class Record>
    using ById = std::optional<std::unordered_map<int, Record>>;
    using Poll = std::tuple<int, int, int>; // item, criterion, run

    void ReadStats();
    void ReadVotes();
    std::span<const int16_t> VotesOf(const Poll& poll);

    ToolSetDoc& Document;
    ById<tWPARTICIPANT0x02_tag> Participants;
    ById<tWQUESTION0x01_tag> Groups, Questions;
    ById<tWSTEM0x01_tag> Stems;
    ById<int> Positions;
    std::optional<ChoiceRecordContainer> Choices;
    std::optional<std::vector<tWSTEMPREFIX_tag>> Order;
    std::optional<GraphRecordContainer> Graphs;
    std::map<std::pair<Poll, int>, const GraphRecord*> GraphsByGroup;
    std::optional<VoteMatrix> Votes;
    std::map<Poll, int> VoteColumns;
    std::map<int, std::optional<std::vector<int16_t>>> Memberships;
};
