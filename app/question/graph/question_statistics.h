#pragma once
// What is counted from the stored votes of a question set's current data set.

#include "info/datafiles/graph_values.h"

class GraphRecordContainer;
class PollingDoc;

// Its statistics anew, split by the document's `GroupId`. False: the old ones stay.
bool ComputeDisplayData(PollingDoc& questions);
// For reports: a record for each vote record and each group that can be read; without any, unsplit ones.
bool BuildQuestionGraphRecords(PollingDoc& questions, GraphRecordContainer& records);
// One participant's keys as the first average of the values: 0 for no answer on the scale, -1 without a vote record.
bool LoadParticipantAnswers(PollingDoc& questions, std::span<tWGRAPHVALUES_tag> values, int participant);
