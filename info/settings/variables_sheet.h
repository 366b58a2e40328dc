#pragma once
// The sheet for the meeting's 16 variables.

class TWindow;
struct tWVARIABLESET0x01_tag;

// Both arguments change only when it answers true. `forUser`: new meetings of this user shall begin with them, too.
bool RunMtgvar(tWVARIABLESET0x01_tag& variables, TWindow* parent, bool& forUser);
