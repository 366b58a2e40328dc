#pragma once
// Asks which kind of group a new one shall be.

#include <cstdint>

class TWindow;

bool RunGroupSelector(TWindow* parent, int16_t& kind); // in and out; true for OK
