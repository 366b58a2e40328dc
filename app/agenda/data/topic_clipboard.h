#pragma once

// Topics on the clipboard: whole, with their notes, and as lines of text.

#include "app/common/clipboard/copy_dialog.h"

class AgnSetDocument;

std::optional<CopyChoice> RunAgnCopyDlg(TWindow* parent, CopyMode mode);
bool CopyTopics(AgnSetDocument& agenda, int selectedId, const CopyChoice& choice);
// Behind the topic at this place, in their own order; at the end for -1. A title in the text becomes the agenda's.
bool PasteTopics(AgnSetDocument& agenda, int place);
