#pragma once
// The part of an editor that stands for the audience's screen. In a smaller window the whole screen is shown smaller,
// in its own proportions, so that lines break and texts fit as the audience will see them.

#include "core/util/meeting/screen_zoom.h"
#include "platform/window/window.h"

class ScreenSurface
{
public:
    explicit ScreenSurface(TWindow& view) : View(view), Zoom(view) {}

    TRect
    Measure(); // after each change of size, before the fields are placed; empty in a window too small for anything
    TRect Area() const { return Measured; }
    void PaintAround(TDC& dc) const;

private:
    TWindow& View;
    WindowZoom Zoom;
    TRect Measured;
};
