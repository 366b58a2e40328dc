#pragma once
// The sheets for the behaviours of a list, and of one criterion. Each answers true when anything was applied.

class ListSetDocument;
class TWindow;
struct tWCHOICE0x04_tag;
struct tWPROMPT0x01_tag;

bool RunLstSeqBehaviors(ListSetDocument& document, TWindow* parent);
bool RunLstDspBehaviors(ListSetDocument& document, TWindow* parent);
bool RunLstToolBehaviors(ListSetDocument& document, TWindow* parent); // its look and feel
bool RunLstItemDisplayBehaviors(ListSetDocument& document, TWindow* parent);
bool RunLstOutlineBehaviors(ListSetDocument& document, TWindow* parent);
bool RunLstItemEditorBehaviors(ListSetDocument& document, TWindow* parent);
bool RunLstCritEditorBehaviors(ListSetDocument& document, TWindow* parent); // what new criteria begin with

// Changes the two records; saving them is the caller's business. A paired comparison has nothing to set.
bool RunCritBehSheet(ListSetDocument& document, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt, TWindow* parent);
