#pragma once
// The one behaviour of a roster: whether its weights count.

class TWindow;
struct tWPARBEHAVIORS0x02_tag;

bool RunParBehaviorDlg(TWindow* parent, tWPARBEHAVIORS0x02_tag& behaviors); // true when it was applied
