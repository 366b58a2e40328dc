#pragma once
// The votes of a question set's current data set as a text file, with participants, groups and the questions' texts.

#include "info/toolfiles/export_dialogs.h"

class QstSetDocument;

// The file lies beside the set. False: cancelled, or failed and told.
bool ExportQuestions(QstSetDocument& document, std::string_view name, const tWEXPSETTINGS_tag& settings);
