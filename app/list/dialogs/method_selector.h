#pragma once
// Asks how a new criterion is answered.

#include <cstdint>

class TWindow;

bool RunMethodSelector(TWindow* parent, int16_t& method); // a `pollkind`, in and out; true for OK
