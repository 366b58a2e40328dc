#include "app/common/views/screen_surface.h"

#include "core/dialogs/controls/view_scroller.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/open_meeting.h"
#include "platform/window/application.h"

ScreenSurface::ScreenSurface(TWindow& view) : View(view)
{
    auto scroller = std::make_unique<ZTScroller>(view);
    Scroller = scroller.get();
    Scroller->AutoMode = false;
    view.ChangeStyle({}, WindowStyle::VScroll | WindowStyle::HScroll);
    view.SetScroller(std::move(scroller));
}

TRect ScreenSurface::Measure()
{
    const TSize range = _AppMode.DisplayNotice ? screen::Area().Size() : TSize();
    if (range != Scroller->Range())
        Scroller->SetRange(range);
    return Area();
}

TRect ScreenSurface::Area() const
{
    return Scroller->GetFullSize();
}

void ScreenSurface::Place(TWindow& child, const TRect& place) const
{
    const TPoint origin = Scroller->PixelOrigin();
    child.SetBounds(place.Moved(-origin.x, -origin.y));
}

TPoint ScreenSurface::ToArea(TPoint client) const
{
    const TPoint origin = Scroller->PixelOrigin();
    return client.Moved(origin.x, origin.y);
}

bool ScreenSurface::Find(TMessage& message)
{
    if (message.What != TMessage::Kind::Message || message.Id != msg::EditorCaretAt)
        return false;
    const TWindow* child = message.Probe ? nullptr : View.ChildWithId(uint32_t(message.Param1));
    if (child && child->HasFocus() && !View.ClientRect().IsEmpty())
        Scroller->ScrollRectIntoView(
            static_cast<TRect*>(message.Event)->Moved(child->Bounds().left, child->Bounds().top));
    return true;
}
