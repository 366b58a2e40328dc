#pragma once
// Scrolls a view of a tool. Its range is the size of the content; a smaller content fills the view.

#include "platform/window/scroller.h"

class ZTScroller : public TScroller
{
public:
    explicit ZTScroller(TWindow& window, TSize unit = {1, 1}, TSize range = {});

    TSize LineSize() const override;         // a fifth of what is seen
    void ScrollTo(TPoint position) override; // the view's children move along

    // All that can be brought into view, and the part of it that is in view.
    TRect GetFullSize() const; // empty in a window too small to show anything
    TRect GetViewportRect() const;

    // These take a rectangle as it lies in the view now. One wider than the view counts as seen sideways.
    enum Outside
    {
        Above = 1,
        Left = 2,
        Below = 4,
        Right = 8
    };
    int IsRectInView(const TRect& seen) const; // where it lies, as bits; 0 when it is seen
    bool IsRectVisible(const TRect& seen) const { return IsRectInView(seen) == 0; }
    void ScrollRectIntoView(const TRect& seen); // with a margin

private:
    TSize PageSize() const;
    TPoint Missing(const TRect& seen) const; // how far to scroll
    const TWindow& View;
};
