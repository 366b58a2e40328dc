#pragma once
// The behaviours of a question set as tables: for the pages of its sheets, and for the summary of reports.

#include "app/common/behaviors/behavior_fields.h"
#include "records/question.h"

enum class QstPage
{
    Sequence,
    FirstGraphInSeries,
    StoredVotes,
    Averages,
    Distribution,
    FirstGraph,
    Spread,
    Titles
};
const BehaviorPageText& QstPageText(QstPage page);

void ListQstBehaviors(std::vector<std::string>& lines, const tWQMDBEHAVIORS0x01_tag& behaviors,
                      const tWMTGLOOKFEEL0x05_tag& look);
