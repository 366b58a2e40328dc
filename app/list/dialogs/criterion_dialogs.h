#pragma once
// Small questions about the criteria of a list. Each answers true only for OK.

#include <cstdint>

class ListSetDocument;
class TWindow;
struct tWFONTDESC_tag;

bool RunMethodSelector(TWindow* parent, int16_t& method); // how a new criterion is answered; see pollkind
bool RunFontSizeDlg(TWindow* parent, tWFONTDESC_tag& font);
bool RunCritWeightDlg(TWindow* parent, ListSetDocument& document); // saves the weights, and whether they are in use
