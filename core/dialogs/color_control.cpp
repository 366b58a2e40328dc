/*
 * Fills a control with one colour inside a sunken edge and answers left clicks and double clicks
 * through a response table; other messages go on to TControl.
 */
#include "core/dialogs/color_control.h"

ZTColorControl::ZTColorControl(TWindow* parent, uint32_t id, TColor color) : TControl(parent, id), Color(color) {}

bool ZTColorControl::Find(TMessage& message)
{
    using Self = ZTColorControl;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvLButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
    };
    return Answer(table, *this, message) || TControl::Find(message);
}

void ZTColorControl::SetColor(TColor color)
{
    Color = color;
    // Without this the old colour would stay on the screen until something else caused a repaint.
    Invalidate();
}

void ZTColorControl::Paint(TDC& dc, bool, const TRect&)
{
    dc.FillRect(ClientRect(), Color);
    dc.DrawEdge(ClientRect(), TDC::Edge::Sunken);
}
