#pragma once
// The graph of a group, alike on the screen and in reports.

#include "records/group.h"
#include "records/question.h"

#include <string>

class SingleBarDef;
struct tWGRAPHSTATS0x01_tag;

// With its variables filled in, and a gap where a poll names one subgroup.
tWQUESTION0x01_tag AsAWhole(tWQUESTION0x01_tag group);

void SetUpGroupBars(SingleBarDef& graph, const tWGMDBEHAVIORS0x02_tag& behaviors, const tWQUESTION0x01_tag& group,
                    const tWGRAPHSTATS0x01_tag& stats, bool counts);

// Over it stands its question, or one title for all: the meeting's, or the group set's own.
bool UsesTitleText(const tWGMDBEHAVIORS0x02_tag& behaviors);
// Rich text, with its variables filled in.
std::string GetTitleText(const tWGMDBEHAVIORS0x02_tag& behaviors);
std::string GroupGraphTitle(const tWGMDBEHAVIORS0x02_tag& behaviors, const tWQUESTION0x01_tag& group);
