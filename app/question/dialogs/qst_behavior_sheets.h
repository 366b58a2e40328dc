#pragma once
// The sheets for a question set's behaviours. Each answers true when anything was applied.

class QstSetDocument;
class TWindow;
struct tWQUESTION0x01_tag;

bool RunQstSeqBehaviors(QstSetDocument& document, TWindow* parent);  // how it is polled
bool RunQstDspBehaviors(QstSetDocument& document, TWindow* parent);  // its graphs
bool RunQstToolBehaviors(QstSetDocument& document, TWindow* parent); // colours, fonts and sounds
// The scale of one question, which the caller then saves.
bool RunQstChoiceBehaviors(QstSetDocument& document, TWindow* parent, tWQUESTION0x01_tag& question);
