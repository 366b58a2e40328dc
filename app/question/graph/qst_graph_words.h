#pragma once
// What the graphs of questions say, alike on the screen and on paper.

#include "records/question.h"
#include "records/settings.h"

class SingleBarDef;
struct tWGRAPHSTATS0x01_tag;

// The set's own title, or the meeting's: `GraphTitle::AllPolls`, `PercentCorrect`, `Results` or `Variability`.
tWDSPTITLE_tag QuestionGraphTitle(const tWQMDBEHAVIORS0x01_tag& behaviours, int title);
// Its text, or the title of results when it has none.
std::string QuestionTitle(const tWQMDBEHAVIORS0x01_tag& behaviours, const tWQUESTION0x01_tag& question);

// A bar for each key, and the figures that the behaviours want beside them.
void SetUpDistribution(SingleBarDef& graph, const tWQMDBEHAVIORS0x01_tag& behaviours, const tWCHOICE0x04_tag& choice,
                       const tWGRAPHSTATS0x01_tag& statistics, bool counts, int column);
