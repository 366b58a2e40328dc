#pragma once
// The sheets for a group set's behaviours. Each answers true when anything was applied.

class GrpSetDocument;
class TWindow;
struct tWQUESTION0x01_tag;

bool RunGrpSeqBehaviors(GrpSetDocument& groupSet, TWindow* parent);  // how it is polled
bool RunGrpDspBehaviors(GrpSetDocument& groupSet, TWindow* parent);  // its graphs
bool RunGrpToolBehaviors(GrpSetDocument& groupSet, TWindow* parent); // colours, fonts and sounds
bool RunGrpCurBehaviors(GrpSetDocument& groupSet, TWindow* parent, tWQUESTION0x01_tag& group); // the caller saves it
// The group that cuts another tool's graph; each Apply posts it to that view as msg::RebuildGraphs.
bool RunGrpSliceBehaviors(GrpSetDocument& groupSet, TWindow& graphView, int groupId);
