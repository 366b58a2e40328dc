#pragma once
// Groups on the clipboard.

#include "app/common/clipboard/question_clipboard.h"

class GrpSetDocument;

extern const QuestionFormat GrpClipboardFormat;
extern const CopyDialogText GrpCopyDialog;

// Adds what the clipboard holds to the end of the set, without telling its views. True when any group was stored.
bool PasteGroups(GrpSetDocument& groupSet);
