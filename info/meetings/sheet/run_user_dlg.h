#pragma once

class MtgDocManager;
class TWindow;

enum class UserDlgMode
{
    MeetingOpen,
    Startup // none is open: Cancel offers to end the program
};

// The sheet in which users, meetings and sub-meetings are chosen and managed. When it has closed, the main window is
// told to open the meeting that the user manager names now (31237), or to go on with the open one (31258).
void RunUserDlg(TWindow* parent, MtgDocManager& manager, UserDlgMode mode);
