#pragma once
// Makes the views of a group set, so that its document need not know them.

#include <cstdint>

class GrpSetDocument;
class TView;

// By its `viewid`; an editor by the document's EditInfo. Null for what the tool does not have.
TView* MakeGrpView(GrpSetDocument& groupSet, uint32_t viewId);
