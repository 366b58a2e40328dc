#include "core/util/screen_colors.h"

#include <algorithm>

// Greys, until a meeting brings its own colours.
constinit std::array<TColor, _ScreenColorSize> _ScreenColors = [] {
    std::array<TColor, _ScreenColorSize> colors;
    colors[0] = TColor(1, 1, 1);
    for (int i = 1; i < _ScreenColorSize; ++i)
        colors[size_t(i)] = TColor(16 * i, 16 * i, 16 * i);
    return colors;
}();

TColor ScreenColor(int number)
{
    return _ScreenColors[size_t(std::clamp(number, 0, _ScreenColorSize - 1))];
}
