#pragma once
// The dialogs with which items go from one list of the meeting to another. They change no list.

#include "records/stem.h"

#include <string>
#include <vector>

class ListSetDocument;
class TWindow;

// Where the best items of a trimmed list go: they stay `inPlace`, or are added to the list with that path.
bool RunTrimListDlg(TWindow* parent, ListSetDocument& document, bool& inPlace, std::string& path);

// The path of the list that items shall be added to; empty when cancelled.
std::string RunSaveListDlg(TWindow* parent, ListSetDocument& document);

// The items chosen from another list, as new and active ones; none when cancelled.
std::vector<tWSTEM0x01_tag> RunLoadListDlg(TWindow* parent, ListSetDocument& document);
