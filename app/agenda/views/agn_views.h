#pragma once

// The views of an agenda, as its document needs them.

#include <cstdint>

class AgnSetDocument;
class TView;
class ztbseview;
struct tWAGNTOPIC0x01_tag;

// Editors take their topic from the document's EditInfo. Null for an id that is none of the agenda's.
TView* MakeAgnView(AgnSetDocument& agenda, uint32_t viewId);
// The topic's file has another name. `editor` may be null.
void RefreshTopicEditor(ztbseview* editor, const tWAGNTOPIC0x01_tag& topic);
