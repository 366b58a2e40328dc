#pragma once
// Scrolls a window over a content that is larger than it, in units of the content's choice.

#include "platform/window/window.h"

class TScroller
{
public:
    // `unit`: pixels a step moves. `range`: steps the content is wide and high.
    TScroller(TWindow& window, TSize unit, TSize range);
    virtual ~TScroller() = default;

    void SetRange(TSize range);
    TSize Units() const { return Unit; }
    TSize Range() const { return Steps; }
    virtual TSize LineSize() const { return {1, 1}; } // steps that the wheel and the arrows of a bar move
    TPoint Position() const { return At; }
    TPoint PixelOrigin() const { return {At.x * Unit.cx, At.y * Unit.cy}; }
    TSize GetFullSize() const { return {Steps.cx * Unit.cx, Steps.cy * Unit.cy}; }

    virtual void ScrollTo(TPoint position);
    void ScrollBy(int dx, int dy) { ScrollTo({At.x + dx, At.y + dy}); }
    bool IsRectInView(const TRect& steps) const;
    void ScrollRectIntoView(const TRect& steps);

    bool AutoOrg = true;   // painting begins at the scrolled origin
    bool TrackMode = true; // follows the bar while it is dragged
    bool AutoMode = true;  // scrolls while the mouse is dragged outside

    void EvSize(); // the window's size changed: sets the bars
    void EvScroll(ScrollBar bar, const TScrollEvent& event);

private:
    TWindow& Window;
    TSize Unit, Steps;
    TPoint At;
};
