#pragma once
// Lets a view lay out on the size of the whole screen, so that its lines break as the audience will see them. In a
// smaller window the view scrolls, and follows the caret or the selected row.

#include "platform/window/window.h"

class ZTScroller;

class ScreenSurface
{
public:
    explicit ScreenSurface(TWindow& view);

    TRect Measure();    // after each change of size; empty in a window too small for anything
    TRect Area() const; // as measured; painting counts in it
    void Place(TWindow& child, const TRect& place) const;
    TPoint ToArea(TPoint client) const;
    bool Find(TMessage& message); // asked by the view's own

private:
    TWindow& View;
    ZTScroller* Scroller; // the view's
};
