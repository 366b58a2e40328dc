/*
 * Turns stored votes into graph records and the values of single participants. The scales are
 * loaded afresh for each request, keyed by question id, and decide which votes still count: a poll
 * whose question is gone is left out. Live displays count straight from the data file, while the
 * statistics go through the vote matrix.
 */
#include "app/question/data/qst_document.h"

#include "app/polling/audience.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/tools/questions.h"
#include "info/pollscreens/graphs/graph_def.h"

#include <algorithm>
#include <map>

namespace {

using Scales = std::map<int, tWCHOICE0x04_tag>; // by the id of their question

// Nothing when the questions cannot be loaded; an empty map is a set without questions.
std::optional<Scales> LoadScales(PollingDoc& document)
{
    QstRecordContainer questions;
    if (!document.LoadQstRecords(questions))
        return std::nullopt;
    Scales choices;
    for (const tWQUESTION0x01_tag& question : questions)
        choices[question.Id] = question.Choice;
    return choices;
}

void AddRecords(const VoteMatrix& votes, const Scales& choices, const Audience& audience, int groupId,
                SpreadMeasure measure, GraphRecordContainer& records)
{
    for (int column = 0; column < votes.Cols(); ++column) {
        const tWQMDDATARECORDHEADER0x01_tag& header = votes.GetColHeaders()[size_t(column)];
        // `at` would throw for an unknown question, so the matrix must come from this document's
        // `LoadVoteMatrix`, which has removed such columns.
        GraphRecord record = CountColumn(votes, column, audience, choices.at(header.ItemId));
        record.Group = groupId;
        record.Measure = measure;
        records.Add(record);
    }
}

} // namespace

// False also when no column is left, so after true there is at least one.
bool QstSetDocument::LoadVoteMatrix(VoteMatrix& matrix, bool report)
{
    const std::optional<Scales> choices = LoadScales(*this);
    if (!choices || !QuestionSetDoc::LoadVoteMatrix(matrix, report))
        return false;
    matrix.KeepColumns([&](const auto& header) { return choices->contains(header.ItemId); });
    return matrix.Cols() > 0;
}

bool QstSetDocument::CountDisplays(GraphRecordContainer& records)
{
    const std::optional<Audience> audience = LoadSlicedAudience(*this);
    const std::optional<Scales> choices = LoadScales(*this);
    // Goes into `choices` without a check. It is called only behind the tests in the return
    // statement, which must stay in front of `CountVotes`.
    const auto choiceOf = [&](const tWQMDDATARECORDHEADER0x01_tag& header) {
        const auto found = choices->find(header.ItemId);
        return found == choices->end() ? std::nullopt : std::optional(found->second);
    };
    return audience && choices && CountVotes(GetDataPath(), *audience, choiceOf, records);
}

bool QstSetDocument::BuildGraphRecords(GraphRecordContainer& records)
{
    std::optional<Audience> audience = LoadAudience(*this);
    const std::optional<Scales> choices = LoadScales(*this);
    const auto measure = SpreadMeasure(std::clamp<int>(Behaviors.DataDisplayMode, 0, int(SpreadMeasure::Variance)));
    VoteMatrix votes;
    // Without an audience the votes cannot be counted again, so the stored statistics are used
    // instead.
    if (!audience)
        return LoadStoredStatistics(*this, measure, records);
    if (!choices || !LoadVoteMatrix(votes, true))
        return false;

    // The callback refers to the same audience that is passed in and counts with its state at that
    // call; a copy would not follow changes between groupings.
    ForEachGrouping(*this, *audience,
                    [&](int groupId) { AddRecords(votes, *choices, *audience, groupId, measure, records); });
    return true;
}

// Looks up one participant's vote for each value by question and run. False when none of the
// values found its poll.
bool QstSetDocument::LoadParticipantValues(std::span<tWGRAPHVALUES_tag> values, int participant)
{
    // Done before anything can fail, so that the caller sees no old averages even after false.
    for (tWGRAPHVALUES_tag& value : values)
        value.Averages[0] = NoVote;
    const std::optional<Scales> choices = LoadScales(*this);
    VoteMatrix votes;
    if (!choices || !LoadVoteMatrix(votes, true) || participant < 0 || participant >= votes.Rows())
        return false;

    // Run is part of the key, since a question may have been polled more than once.
    std::map<std::pair<int, int>, int> keys; // by question and run
    for (int column = 0; column < votes.Cols(); ++column) {
        const tWQMDDATARECORDHEADER0x01_tag& header = votes.GetColHeaders()[size_t(column)];
        keys[{int(header.ItemId), int(header.Run)}] = votes.At(participant, column);
    }
    bool any = false;
    for (tWGRAPHVALUES_tag& value : values) {
        const auto key = keys.find({value.ItemId, value.Run});
        const auto choice = choices->find(value.ItemId);
        if (key == keys.end() || choice == choices->end())
            continue;
        // The pressed key becomes the bar it belongs to on that question's scale, so the value
        // fits where an average would stand.
        value.Averages[0] = BarOfResponse(int16_t(key->second), choice->second);
        any = true;
    }
    return any;
}
