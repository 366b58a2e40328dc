#pragma once

#include <string_view>

class QstSetDocument;
class TWindow;

// Asks which run of a question shall sort people into groups, makes the group, and tells what came of it.
void RunConvQstDlg(TWindow* parent, int questionId, std::string_view name, QstSetDocument& document);
