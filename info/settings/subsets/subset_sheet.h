#pragma once
// Named subsets of a tool's items.

class ToolSetDoc;
class TWindow;

// Names subsets and puts items into them; the document stores what is applied. With `labelLock` lists never show an
// item's second label. The caller asks for access level 2.
bool RunSubsetManage(ToolSetDoc& document, TWindow* parent, bool labelLock);

// Picks the subset that a view shows: 1 to 16, 0 for all items.
bool RunSubsetFilter(TWindow* parent, ToolSetDoc& document, int& subset);
