#pragma once
// Lets a participant go on with another keypad, as when theirs is broken.

#include "records/keypads.h"
#include "records/roster.h"

#include <span>

class TWindow;

// True when `people` were changed; the caller stores them.
bool RunReplaceKeypad(const tWPADDEFS0x01_tag& table, std::span<tWPARTICIPANT0x02_tag> people, TWindow* parent);
