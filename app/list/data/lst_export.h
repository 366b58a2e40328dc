#pragma once

#include "info/toolfiles/export_dialogs.h"

class ListSetDocument;

// Writes the votes of the current data set beside the list: a table for each criterion, a row for each participant.
// False: cancelled, or failed and told.
bool ExportList(ListSetDocument& document, std::string_view name, const tWEXPSETTINGS_tag& settings);
