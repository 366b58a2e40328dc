#pragma once

class TWindow;
struct tWFONTDESC_tag;

bool RunFontSizeDlg(TWindow* parent, tWFONTDESC_tag& font); // true for OK
