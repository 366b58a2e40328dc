#pragma once
// What the program is, which files it consists of, and what it runs on.

class MtgDocManager;
class TWindow;

void RunAboutDlg(TWindow* parent, MtgDocManager& manager);
