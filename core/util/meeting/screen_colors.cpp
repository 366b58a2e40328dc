#include "core/util/meeting/screen_colors.h"

#include <algorithm>

using Palette = std::array<TColor, _ScreenColorSize>;

static constexpr Palette Greys(TColor last)
{
    Palette colors;
    colors[0] = TColor(1, 1, 1);
    for (int i = 1; i < _ScreenColorSize; ++i)
        colors[size_t(i)] = TColor(16 * i, 16 * i, 16 * i);
    colors.back() = last;
    return colors;
}

// Until a meeting brings its own colours.
constinit Palette _ScreenColors = Greys(TColor(240, 240, 240));
constinit const Palette _BWColors = Greys(TColor(255, 255, 255));

TColor ScreenColor(int number)
{
    return _ScreenColors[size_t(std::clamp(number, 0, _ScreenColorSize - 1))];
}
