#include "core/dialogs/controls/view_scroller.h"

#include <algorithm>

namespace {

constexpr int tooSmall = 25, margin = 10;

int SizeOf(int range, int page)
{
    int size = std::max(range, page);
    return size > tooSmall ? size : 0;
}

} // namespace

ZTScroller::ZTScroller(TWindow& window, TSize unit, TSize range) : TScroller(window, unit, range), View(window) {}

TSize ZTScroller::PageSize() const
{
    TSize client = View.ClientRect().Size();
    return {client.cx / Units().cx, client.cy / Units().cy};
}

TSize ZTScroller::LineSize() const
{
    TSize page = PageSize();
    return {std::max(1, page.cx / 5), std::max(1, page.cy / 5)};
}

void ZTScroller::ScrollTo(TPoint position)
{
    const TPoint before = PixelOrigin();
    TScroller::ScrollTo(position);
    const TPoint after = PixelOrigin();
    if (after != before)
        for (TWindow* child : View.Children())
            child->SetBounds(child->Bounds().Moved(before.x - after.x, before.y - after.y));
}

TRect ZTScroller::GetFullSize() const
{
    TSize page = PageSize();
    return {0, 0, SizeOf(Range().cx, page.cx), SizeOf(Range().cy, page.cy)};
}

TRect ZTScroller::GetViewportRect() const
{
    return TRect(Position(), PageSize());
}

TPoint ZTScroller::Missing(const TRect& seen) const
{
    TSize page = PageSize();
    TPoint by;
    if (seen.left < 0 && seen.right < 0)
        by.x = seen.left - margin;
    else if (seen.left > page.cx && seen.right > page.cx)
        by.x = seen.right - page.cx + margin;
    if (seen.top < 0)
        by.y = seen.top - margin;
    else if (seen.bottom > page.cy)
        by.y = seen.bottom - page.cy + margin;
    return by;
}

int ZTScroller::IsRectInView(const TRect& seen) const
{
    const TPoint by = Missing(seen);
    return (by.y < 0 ? Above : by.y > 0 ? Below : 0) | (by.x < 0 ? Left : by.x > 0 ? Right : 0);
}

void ZTScroller::ScrollRectIntoView(const TRect& seen)
{
    TPoint by = Missing(seen);
    ScrollBy(by.x, by.y);
}
