/*
 * Keeps a scroll position counted in steps and turns it into bar settings and pixel moves of the
 * window's content. Bar events and requests to show a rectangle end in `ScrollTo`, which clamps
 * the target, so callers may ask for places beyond the ends. `EvSize` does the same clamping when
 * the window or the range changes, and sets up both bars anew.
 */
#include "platform/window/scroller.h"

#include <algorithm>
#include <utility>

TScroller::TScroller(TWindow& window, TSize unit, TSize range) : Window(window), Unit(unit), Steps(range) {}

void TScroller::SetRange(TSize range)
{
    Steps = range;
    EvSize();
}

namespace {

// Counts whole steps only, so a last step that is partly visible can still be scrolled to. With
// 100 steps of 10 pixels and 255 seen, 25 fit and the result is 75; content that fits gives 0.
int LastPosition(int steps, int unit, int seen)
{
    return std::max(0, steps - seen / std::max(unit, 1));
}

} // namespace

void TScroller::EvSize()
{
    TSize seen = Window.ClientRect().Size();
    TPoint last{LastPosition(Steps.cx, Unit.cx, seen.cx), LastPosition(Steps.cy, Unit.cy, seen.cy)};
    TPoint place{std::min(At.x, last.x), std::min(At.y, last.y)};
    // The place can only shrink here, when the view grew or the content got shorter; everything is
    // repainted because nothing was shifted on the screen.
    if (place != At) {
        At = place;
        Window.Invalidate();
    }
    TSize line = LineSize();
    Window.SetScroll(ScrollBar::Horizontal, {0, last.x, std::max(1, seen.cx / std::max(Unit.cx, 1)), line.cx, At.x});
    Window.SetScroll(ScrollBar::Vertical, {0, last.y, std::max(1, seen.cy / std::max(Unit.cy, 1)), line.cy, At.y});
}

void TScroller::ScrollTo(TPoint position)
{
    TSize seen = Window.ClientRect().Size();
    TPoint to{std::clamp(position.x, 0, LastPosition(Steps.cx, Unit.cx, seen.cx)),
              std::clamp(position.y, 0, LastPosition(Steps.cy, Unit.cy, seen.cy))};
    if (to == At)
        return;
    // The old place is kept to get the distance: from step 3 to 5 with a unit of 10, the content
    // moves by -20 pixels.
    TPoint before = std::exchange(At, to);
    Window.SetScrollPosition(ScrollBar::Horizontal, At.x);
    Window.SetScrollPosition(ScrollBar::Vertical, At.y);
    Window.ScrollContent((before.x - At.x) * Unit.cx, (before.y - At.y) * Unit.cy, Window.ClientRect());
}

void TScroller::EvScroll(ScrollBar bar, const TScrollEvent& event)
{
    bool down = bar == ScrollBar::Vertical;
    TScrollInfo info = Window.Scroll(bar);
    int at = info.Position;
    switch (event.How) {
    // Steps beyond an end need no check here, as `ScrollTo` clamps them.
    case TScrollEvent::Kind::LineUp:
        at -= info.Line;
        break;
    case TScrollEvent::Kind::LineDown:
        at += info.Line;
        break;
    case TScrollEvent::Kind::PageUp:
        at -= info.Page;
        break;
    case TScrollEvent::Kind::PageDown:
        at += info.Page;
        break;
    case TScrollEvent::Kind::Top:
        at = info.Min;
        break;
    case TScrollEvent::Kind::Bottom:
        at = info.Max;
        break;
    case TScrollEvent::Kind::Track:
        if (!TrackMode)
            return;
        [[fallthrough]];
    case TScrollEvent::Kind::Position:
        at = event.Position;
        break;
    case TScrollEvent::Kind::End:
        return;
    }
    ScrollTo(down ? TPoint{At.x, at} : TPoint{at, At.y});
}

bool TScroller::IsRectInView(const TRect& steps) const
{
    TSize seen = Window.ClientRect().Size();
    TRect view({At.x, At.y}, {seen.cx / Unit.cx, seen.cy / Unit.cy});
    return (steps & view) == steps;
}

void TScroller::ScrollRectIntoView(const TRect& steps)
{
    TSize seen = Window.ClientRect().Size();
    TPoint to = At;
    int wide = seen.cx / Unit.cx, high = seen.cy / Unit.cy;
    if (steps.right > to.x + wide)
        to.x = steps.right - wide;
    if (steps.left < to.x)
        to.x = steps.left;
    // The top is tested after the bottom, and the left after the right, so a rectangle too large
    // for the view shows its beginning: with 10 steps visible from 0, a span of 5 to 20 first
    // gives 10, then 5.
    if (steps.bottom > to.y + high)
        to.y = steps.bottom - high;
    if (steps.top < to.y)
        to.y = steps.top;
    ScrollTo(to);
}
