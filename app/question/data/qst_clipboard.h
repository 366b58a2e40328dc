#pragma once
// Questions on the clipboard.

#include "app/common/clipboard/question_clipboard.h"

class QstSetDocument;

extern const QuestionFormat QstClipboardFormat;
extern const CopyDialogText QstCopyDialog;

// Adds what the clipboard holds to the end of the set, without telling its views. True when any question was stored.
bool PasteQuestions(QstSetDocument& document);
