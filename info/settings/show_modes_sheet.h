#pragma once
// The sheet for what the main window shows while a meeting is prepared, and in show time.

class TWindow;
struct tWAPPMODE0x01_tag;

bool RunMtgshw(tWAPPMODE0x01_tag& modes, TWindow* parent); // they change only when it answers true
