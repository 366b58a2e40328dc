#pragma once

#include "platform/window/application.h"
#include "platform/window/dialogs/dialog.h"

#include <algorithm>

// Where a window stands so that much of the program stays in sight: at the right edge. All in characters' widths.
inline TRect AtTheSide(TSize wanted, int margin)
{
    const TRect area = screen::WorkArea();
    const int unit = MetricsOf(DialogFont()).AverageWidth;
    const TSize size{std::min(unit * wanted.cx, area.Width() * 4 / 5),
                     std::min(unit * wanted.cy, area.Height() * 4 / 5)};
    return {{area.right - size.cx - unit * margin, area.top + unit * margin}, size};
}
