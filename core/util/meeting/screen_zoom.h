#pragma once
// Font sizes are meant for a screen of 800 x 600. On a larger one, views and the cells of reports show them that much
// larger. Dialogs, grids and printed tables do not, and stored sizes never change.

#include "platform/draw/font.h"

class TWindow;

double ZoomForScreen(TSize screen);       // at least 1
double ScreenZoom();                      // 1 when the show modes say that the display does not count
double ScreenZoom(const TWindow& window); // 1 in a dialog

TFont Zoomed(TFont font, double zoom = ScreenZoom());

// While it lives, `ScreenZoom` answers this: for a sample in a dialog, or a picture of another screen.
class FixedScreenZoom
{
public:
    explicit FixedScreenZoom(double zoom);
    ~FixedScreenZoom();
    FixedScreenZoom(const FixedScreenZoom&) = delete;
    FixedScreenZoom& operator=(const FixedScreenZoom&) = delete;

private:
    double Before;
};

// While it lives, the controls within the window show their fonts at `Factor` times the screen's zoom.
class WindowZoom
{
public:
    explicit WindowZoom(const TWindow& window);
    ~WindowZoom();
    WindowZoom(const WindowZoom&) = delete;
    WindowZoom& operator=(const WindowZoom&) = delete;

    double Factor = 1;

private:
    const TWindow& Window;
};
