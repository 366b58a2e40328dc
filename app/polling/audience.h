#pragma once
// Who stands behind a document's stored votes: for counting them anew.

#include "info/datafiles/results/graph_records.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/votes/vote_data.h"

class PollingDoc;

// The roster of the votes, with its weights, in no groups. Nothing without a roster.
std::optional<Audience> LoadAudience(PollingDoc& document);
// The same, split by the document's `GroupId`. That becomes -1 when the group cannot be had.
std::optional<Audience> LoadSlicedAudience(PollingDoc& document);
// Who is in which subgroup, from the aligned group set. Nothing when it cannot be read.
std::optional<std::vector<int16_t>> LoadMembership(PollingDoc& document, int groupId);
// Splits the audience by each group of the aligned group set in turn. Without any, `count` is called once, with -1.
void ForEachGrouping(PollingDoc& document, Audience& audience, const std::function<void(int groupId)>& count);

// For reports on votes that cannot be counted: what was counted once, for everybody alone.
bool LoadStoredStatistics(PollingDoc& document, SpreadMeasure measure, GraphRecordContainer& records);

// The statistics of one column of votes, which gives it its place too.
GraphRecord CountColumn(const VoteMatrix& votes, int column, const Audience& audience, const tWCHOICE0x04_tag& choice);
