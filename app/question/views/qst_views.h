#pragma once
// Makes the views of a question set, so that its document need not know them.

#include <cstdint>

class QstSetDocument;
class TView;

// By its `viewid`; an editor by the document's EditInfo. Null for what the tool does not have.
TView* MakeQstView(QstSetDocument& document, uint32_t viewId);
