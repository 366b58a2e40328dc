/*
 * Paints a field in one colour and lets the mouse or the keyboard choose it. For a key, EvKeyDown
 * finds the field that is meant, this one for Space or a neighbour for an arrow, moves the focus
 * there and lets that field tell of a click. The parent therefore handles keys and mouse clicks in
 * the same way. Neighbours are found by their position among the children of the parent, so the
 * fields need not know each other.
 */
#include "core/dialogs/controls/color_control.h"

#include <limits>

namespace {

TPoint WayOf(int arrow)
{
    switch (arrow) {
    case key::Left:
        return {-1, 0};
    case key::Right:
        return {1, 0};
    case key::Up:
        return {0, -1};
    case key::Down:
        return {0, 1};
    default:
        // No direction at all: every distance in Beside then becomes 0, no field is found, and the
        // key gets its default processing.
        return {};
    }
}

} // namespace

ZTColorControl::ZTColorControl(TWindow* parent, uint32_t id, TColor color) : TControl(parent, id), Color(color) {}

bool ZTColorControl::Find(TMessage& message)
{
    using Self = ZTColorControl;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvLButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
    };
    return Answer(table, *this, message) || TControl::Find(message);
}

void ZTColorControl::SetColor(TColor color)
{
    Color = color;
    Invalidate();
}

void ZTColorControl::Paint(TDC& dc, bool, const TRect&)
{
    dc.FillRect(ClientRect(), Color);
    dc.DrawEdge(ClientRect(), TDC::Edge::Sunken);
    if (HasFocus())
        dc.FocusRect(ClientRect().Grown(-3, -3));
}

void ZTColorControl::EvKeyDown(TKeyEvent& event)
{
    ZTColorControl* chosen = event.Key == key::Space ? this : Beside(event.Key);
    if (!chosen) {
        DefaultProcessing();
        return;
    }
    chosen->SetFocus();
    // Sent by the chosen field and not by this one, so that the parent sees the number of the
    // colour that was reached.
    chosen->Notify(notice::Clicked);
}

// The nearest in the same row or column; null when there is none.
ZTColorControl* ZTColorControl::Beside(int arrow) const
{
    TPoint way = WayOf(arrow);
    ZTColorControl* nearest = nullptr;
    int least = std::numeric_limits<int>::max();
    for (TWindow* child : Parent()->Children()) {
        auto* other = dynamic_cast<ZTColorControl*>(child);
        if (!other || !other->IsEnabled())
            continue;
        TPoint by = {other->Bounds().left - Bounds().left, other->Bounds().top - Bounds().top};
        int distance = by.x * way.x + by.y * way.y;
        // The distance is measured along the arrow; above 0 leaves out this field and all behind
        // it. The products agree only for fields exactly in line. For Right, {1, 0}, a field 30 to
        // the right and level has distance 30 and 0 == 0; one that also lies 20 lower gives 0
        // against 20 and is passed over.
        if (distance > 0 && distance < least && by.x * way.y == by.y * way.x) {
            nearest = other;
            least = distance;
        }
    }
    return nearest;
}
