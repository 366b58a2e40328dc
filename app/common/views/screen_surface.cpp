#include "app/common/views/screen_surface.h"

#include "core/util/meeting/open_meeting.h"
#include "info/pollscreens/screens/layouts.h"
#include "platform/draw/colors.h"
#include "platform/draw/dc.h"
#include "platform/window/application.h"

#include <algorithm>

namespace {

// An editor makes a text smaller for good when it does not fit, which rounded font sizes alone must not bring about.
constexpr double smallestPercent = 30, roundingMargin = 0.97;

} // namespace

TRect ScreenSurface::Measure()
{
    const TRect client = View.ClientRect();
    const TSize whole = screen::Area().Size();
    const double percent = std::min(100.0 * client.Width() / whole.cx, 100.0 * client.Height() / whole.cy);
    Zoom.Factor = 1;
    Measured = client;
    if (!_AppMode.DisplayNotice || percent >= 100 || client.IsEmpty())
        return Measured;

    const double shown = std::max(percent, smallestPercent);
    const TSize size{PercentOf(whole.cx, shown), PercentOf(whole.cy, shown)};
    Zoom.Factor = shown / 100 * roundingMargin;
    Measured = {{std::max(0, client.Width() - size.cx) / 2, std::max(0, client.Height() - size.cy) / 2}, size};
    return Measured;
}

void ScreenSurface::PaintAround(TDC& dc) const
{
    const TRect client = View.ClientRect();
    for (const TRect& side : {TRect(0, 0, Measured.left, client.bottom), TRect(0, 0, client.right, Measured.top),
                              TRect(Measured.right, 0, client.right, client.bottom),
                              TRect(0, Measured.bottom, client.right, client.bottom)})
        if (!side.IsEmpty())
            dc.FillRect(side, ColorOf(SystemColor::Workspace));
}
