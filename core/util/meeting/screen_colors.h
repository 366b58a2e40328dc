#pragma once
// The palette of the open meeting. Labels, graphs and the look and feel name their colours by its numbers.

#include "platform/draw/geometry.h"

#include <array>

inline constexpr int _ScreenColorSize = 16;
extern std::array<TColor, _ScreenColorSize> _ScreenColors;

// The same greys, but white instead of the last: for screens in black and white.
extern const std::array<TColor, _ScreenColorSize> _BWColors;

// Numbers from records may lie outside the palette: they give its first or last colour.
TColor ScreenColor(int number);
