#pragma once
// A device context on whatever the toolkit paints on: a window in its paint event, a picture, a page.

#include "platform/draw/dc.h"

#include <QPainter>
#include <QRegion>

class TPainterDC : public TDC
{
public:
    // (0, 0) is the upper left corner of `area`, and nothing outside is drawn on. `update`, in the same coordinates
    // as `area`, is the part that needs painting: ClipBox answers it. The painter comes back as it was.
    TPainterDC(QPainter& painter, const QRect& area, const QRegion& update);
    TPainterDC(QPainter& painter, const QRect& area);
};

inline QColor ToQt(TColor c)
{
    return {c.Red(), c.Green(), c.Blue()};
}
inline QRect ToQt(const TRect& r)
{
    return {r.left, r.top, r.Width(), r.Height()};
}
inline TRect FromQt(const QRect& r)
{
    return {r.left(), r.top(), r.left() + r.width(), r.top() + r.height()};
}
inline TColor FromQt(const QColor& c)
{
    return {c.red(), c.green(), c.blue()};
}
