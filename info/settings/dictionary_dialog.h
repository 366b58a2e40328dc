#pragma once
// Chooses the dictionaries by which spelling is checked.

class TWindow;

void RunDictionaryDlg(TWindow* parent);
