#pragma once
// The sheet for colours, fonts, count-down and sounds. Both functions answer true when anything was applied.

#include <cstdint>

class ToolSetDoc;
class TWindow;
struct tWMTGLOOKFEEL0x05_tag;

// Of the meeting. Each Apply goes into the record, and the open documents follow.
bool RunMtgbeh(tWMTGLOOKFEEL0x05_tag& lookFeel, TWindow* parent);

// Of one tool: each Apply goes into its `LookFeel` and is saved by `SaveLAFLocal`. The captions are numbers of texts, 0
// for the usual ones.
bool RunToolBehovr(TWindow* parent, ToolSetDoc& document, uint32_t caption, uint32_t templateCaption);
