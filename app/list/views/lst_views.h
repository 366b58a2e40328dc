#pragma once
// Makes the views of a list, so that its document need not know them.

#include <cstdint>

class ListSetDocument;
class TView;

// By its `viewid`; an editor by the document's EditInfo. Null for what the tool does not have.
TView* MakeLstView(ListSetDocument& document, uint32_t viewId);
