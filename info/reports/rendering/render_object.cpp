/*
 * Draws the next cell, or nothing once the item is done, and looks up figure numbers by the
 * current position, so a number must be asked for before drawing moves on.
 */
#include "info/reports/rendering/render_object.h"

#include "platform/window/application.h"

bool RenderObject::Draw(TDC& dc, const TRect& cell)
{
    if (IsValid())
        return Render(&dc, cell);
    if (ShowsFigures())
        screen::Beep();
    return false;
}

int RenderObject::GetFigNum() const
{
    const auto found = FigureNumbers.find(At);
    return found != FigureNumbers.end() ? found->second : ShowsFigures() ? -1 : 0;
}
