/*
 * Turns logical coordinates into device pixels and draws lines, shapes and frames with a
 * `QPainter`. `State->Now` holds the mapping, clip, pen, brush, font and colours; `Tools` hands
 * pen and brush to the painter for one drawing call, so `Save` and `Restore` can work by copying
 * `Now`. Solid level or upright lines, frames and fills are drawn as whole-pixel rectangles, while
 * other lines and shapes go through the painter with smooth edges. The painter is either owned by
 * the context or borrowed and given back in the destructor.
 */
#include "platform/draw/colors.h"
#include "platform/qt/context.h"

#include <cmath>

namespace {

// Halves always go the same way, so that neighbours that share an edge share it on the device too.
int Round(double value)
{
    // `std::round` would send -0.5 to -1 and 0.5 to 1; this gives 0 and 1, the same step on both
    // sides of zero.
    return int(std::floor(value + 0.5));
}

Qt::PenStyle StyleOf(TPen::Style style)
{
    switch (style) {
    case TPen::Style::Dash:
        return Qt::DashLine;
    case TPen::Style::Dot:
        return Qt::DotLine;
    case TPen::Style::None:
        return Qt::NoPen;
    case TPen::Style::Solid:
        break;
    }
    return Qt::SolidLine;
}

// A pen covers whole pixels: an odd one runs through the middle of the pixel that a point names, an even one along its
// upper left edge.
qreal PenOffset(const TDC::Impl& dc)
{
    return dc.PenWidth() % 2 ? 0.5 : 0;
}

QPointF PenPoint(const TDC::Impl& dc, TPoint p)
{
    return dc.Now.Pen.Line == TPen::Style::None ? dc.Device(p)
                                                : QPointF(dc.Device(p)) + QPointF(PenOffset(dc), PenOffset(dc));
}

// Where the pen runs around a rectangle; without a pen, the rectangle itself.
QRectF PenBox(const TDC::Impl& dc, const TRect& r)
{
    // For a box of 10 pixels at 0 and a pen of 1, the path runs from 0.5 to 9.5, so the pen covers
    // pixels 0 to 9 and stays inside.
    QRectF box = dc.Device(r);
    qreal offset = PenOffset(dc);
    return dc.Now.Pen.Line == TPen::Style::None ? box : box.adjusted(offset, offset, offset - 1, offset - 1);
}

// The pixels of a level or upright line: all but the last point. A thick one ends beyond its points by half its width,
// so that lines that meet close a corner.
QRect StraightLine(QPoint a, QPoint b, int width)
{
    // From x = 2 to 6 this covers pixels 2 to 5, and from 6 to 2 pixels 6 to 3. When both points
    // fall on one pixel, that pixel is still drawn.
    if (width == 1)
        return {QPoint(std::min(a.x(), b.x() + 1), std::min(a.y(), b.y() + 1)),
                QPoint(std::max(a.x(), b.x() - 1), std::max(a.y(), b.y() - 1))};
    const int before = width / 2, after = width - before - 1;
    return QRect(QPoint(std::min(a.x(), b.x()), std::min(a.y(), b.y())),
                 QPoint(std::max(a.x(), b.x()), std::max(a.y(), b.y())))
        .adjusted(-before, -before, after, after);
}

// Gives the painter the context's pen and brush, with smooth edges, and takes them back.
class Tools
{
public:
    // Used as a temporary, it lives to the end of the full expression, so the painter has the pen
    // until the shape is drawn.
    explicit Tools(TDC::Impl& dc) : Painter(*dc.Painter)
    {
        const TPen& pen = dc.Now.Pen;
        const TBrush& brush = dc.Now.Brush;
        Painter.save();
        Painter.setRenderHint(QPainter::Antialiasing);
        Painter.setPen(QPen(ToQt(pen.Color), dc.PenWidth(), StyleOf(pen.Line), Qt::SquareCap, Qt::MiterJoin));
        Painter.setBrush(brush.Fill == TBrush::Style::None ? QBrush(Qt::NoBrush) : QBrush(ToQt(brush.Color)));
    }
    ~Tools() { Painter.restore(); }
    Tools(const Tools&) = delete;
    Tools& operator=(const Tools&) = delete;

    QPainter& Painter;
};

// A thin frame that lies inside the rectangle. Answers what it leaves free.
QRect Frame(const TDC::Impl& dc, const QRect& r, const QColor& topLeft, const QColor& bottomRight)
{
    const int thin = std::max(1, Round(std::abs(dc.Now.Map.ScaleY)));
    QPainter& painter = *dc.Painter;
    painter.fillRect(r.left(), r.top(), r.width(), thin, topLeft);
    painter.fillRect(r.left(), r.top(), thin, r.height(), topLeft);
    // `bottom()` and `right()` name the last pixel inside, hence the + 1. These two strips come
    // last and so take the lower left and upper right corners.
    painter.fillRect(r.left(), r.bottom() + 1 - thin, r.width(), thin, bottomRight);
    painter.fillRect(r.right() + 1 - thin, r.top(), thin, r.height(), bottomRight);
    return r.adjusted(thin, thin, -thin, -thin);
}

} // namespace

QPoint TDC::Impl::Device(TPoint p) const
{
    const Mapping& m = Now.Map;
    return {m.To.x + Round((p.x - m.From.x) * m.ScaleX), m.To.y + Round((p.y - m.From.y) * m.ScaleY)};
}

QRect TDC::Impl::Device(const TRect& r) const
{
    // Both corners are mapped, not the size: at a scale of 0.5, spans 0 to 3 and 3 to 6 become 0
    // to 2 and 2 to 3, with no gap. `normalized` turns the box the right way round when a scale is
    // negative.
    QPoint a = Device(r.TopLeft()), b = Device(TPoint{r.right, r.bottom});
    return QRect(a, QSize(b.x() - a.x(), b.y() - a.y())).normalized();
}

int TDC::Impl::PenWidth() const
{
    return std::max(1, Round(Now.Pen.Width * std::abs(Now.Map.ScaleY)));
}

// Clip changes come through here, so that `Now.Clip` and the painter agree. The region is in
// device pixels.
void TDC::Impl::Clip(const QRegion& region)
{
    Now.Clip = region;
    Painter->setClipRegion(region);
}

TDC::TDC(std::unique_ptr<Impl> state) : State(std::move(state))
{
    SetFont(TFont());
}

TDC::~TDC()
{
    // Matches the `save` in `TPainterDC`; an owned painter goes away with `State`.
    if (!State->Owned)
        State->Painter->restore();
}

TPainterDC::TPainterDC(QPainter& painter, const QRect& area) : TPainterDC(painter, area, area) {}

TPainterDC::TPainterDC(QPainter& painter, const QRect& area, const QRegion& update) : TDC(std::make_unique<Impl>())
{
    painter.save();
    painter.translate(area.topLeft());
    State->Painter = &painter;
    // `update` comes in the painter's coordinates from before the translation, so it is moved to
    // where the area's corner is (0, 0).
    State->Clip((update & area).translated(-area.topLeft()));
}

void TDC::Save()
{
    State->Kept.push_back(State->Now);
}

void TDC::Restore()
{
    if (State->Kept.empty())
        return;
    State->Now = std::move(State->Kept.back());
    State->Kept.pop_back();
    // Neither the face nor the painter's clip is part of `Now`, so both are set again from it.
    State->Face = &FaceOf(State->Now.Font);
    State->Clip(State->Now.Clip);
}

void TDC::MapPixels(TPoint origin)
{
    State->Now.Map = {{}, origin, 1, 1};
}

void TDC::MapFree(TRect window, TRect viewport)
{
    // A width or height of zero would divide by zero; the mapping then stays as it was.
    if (window.Width() == 0 || window.Height() == 0)
        return;
    State->Now.Map = {window.TopLeft(), viewport.TopLeft(), double(viewport.Width()) / window.Width(),
                      double(viewport.Height()) / window.Height()};
}

TPoint TDC::ToDevice(TPoint p) const
{
    QPoint d = State->Device(p);
    return {d.x(), d.y()};
}

TPoint TDC::ToLogical(TPoint p) const
{
    const Impl::Mapping& m = State->Now.Map;
    // A viewport without width or height makes a scale of 0, which has no way back; that
    // coordinate then becomes the one in `From`.
    auto back = [](int distance, double scale) { return scale == 0 ? 0 : Round(distance / scale); };
    return {m.From.x + back(p.x - m.To.x, m.ScaleX), m.From.y + back(p.y - m.To.y, m.ScaleY)};
}

void TDC::SetPen(const TPen& pen)
{
    State->Now.Pen = pen;
}

void TDC::SetBrush(const TBrush& brush)
{
    State->Now.Brush = brush;
}

void TDC::SetFont(const TFont& font)
{
    State->Now.Font = font;
    State->Face = &FaceOf(font);
}

void TDC::SetTextColor(TColor color)
{
    State->Now.Text = color;
}

void TDC::SetBackColor(TColor color)
{
    State->Now.Back = color;
}

void TDC::SetOpaque(bool opaque)
{
    State->Now.Opaque = opaque;
}

const TFont& TDC::Font() const
{
    return State->Now.Font;
}

TColor TDC::TextColor() const
{
    return State->Now.Text;
}

void TDC::Line(TPoint from, TPoint to)
{
    const TPen& pen = State->Now.Pen;
    if (pen.Line == TPen::Style::None || from == to)
        return;

    const QPoint a = State->Device(from), b = State->Device(to);
    if (pen.Line == TPen::Style::Solid && (a.x() == b.x() || a.y() == b.y())) {
        State->Painter->fillRect(StraightLine(a, b, State->PenWidth()), ToQt(pen.Color));
        return;
    }
    Tools tools(*State);
    QPen ending = tools.Painter.pen();
    // `Tools` sets square caps, which would run on past the end points.
    ending.setCapStyle(Qt::FlatCap);
    tools.Painter.setPen(ending);
    tools.Painter.drawLine(PenPoint(*State, from), PenPoint(*State, to));
}

void TDC::Polyline(std::span<const TPoint> points)
{
    if (points.size() < 2 || State->Now.Pen.Line == TPen::Style::None)
        return;
    QPolygonF line;
    for (TPoint p : points)
        line << PenPoint(*State, p);
    Tools(*State).Painter.drawPolyline(line);
}

void TDC::Polygon(std::span<const TPoint> points)
{
    if (points.size() < 2)
        return;
    QPolygonF corners;
    for (TPoint p : points)
        corners << PenPoint(*State, p);
    Tools(*State).Painter.drawPolygon(corners);
}

void TDC::Rectangle(const TRect& r)
{
    if (!r.IsEmpty())
        Tools(*State).Painter.drawRect(PenBox(*State, r));
}

void TDC::RoundRect(const TRect& r, TSize corner)
{
    const Impl::Mapping& map = State->Now.Map;
    // Qt takes radii and `corner` holds diameters, hence the half: 10 units at a scale of 2 give a
    // radius of 10.
    Tools(*State).Painter.drawRoundedRect(PenBox(*State, r), corner.cx * std::abs(map.ScaleX) / 2,
                                          corner.cy * std::abs(map.ScaleY) / 2);
}

void TDC::Ellipse(const TRect& r)
{
    Tools(*State).Painter.drawEllipse(PenBox(*State, r));
}

void TDC::FillRect(const TRect& r, TColor color)
{
    if (r.IsEmpty())
        return;
    // A line that is drawn as a thin rectangle stays on a page that is shown small.
    const QRect place = State->Device(r);
    State->Painter->fillRect(QRect(place.topLeft(), place.size().expandedTo({1, 1})), ToQt(color));
}

void TDC::FrameRect(const TRect& r, TColor color)
{
    if (!r.IsEmpty())
        Frame(*State, State->Device(r), ToQt(color), ToQt(color));
}

void TDC::InvertRect(const TRect& r)
{
    if (r.IsEmpty())
        return;
    // The difference from white is the inverse colour, so a second call brings the first colour
    // back. The mode has to be reset afterwards, as later drawing uses the same painter.
    State->Painter->setCompositionMode(QPainter::CompositionMode_Difference);
    State->Painter->fillRect(State->Device(r), Qt::white);
    State->Painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
}

void TDC::FocusRect(const TRect& r)
{
    if (r.IsEmpty())
        return;
    QRect box = State->Device(r);
    QPainter& painter = *State->Painter;
    painter.setCompositionMode(QPainter::CompositionMode_Difference);
    auto dot = [&](int x, int y) {
        // The pattern hangs on the device position, so the same rectangle hits the same pixels
        // again.
        if ((x + y) % 2 == 0)
            painter.fillRect(x, y, 1, 1, Qt::white);
    };
    for (int x = box.left(); x <= box.right(); ++x) {
        dot(x, box.top());
        // In a box one pixel high, top and bottom are the same row, and a second inversion would
        // cancel the first.
        if (box.height() > 1)
            dot(x, box.bottom());
    }
    for (int y = box.top() + 1; y < box.bottom(); ++y) {
        dot(box.left(), y);
        if (box.width() > 1)
            dot(box.right(), y);
    }
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
}

void TDC::DrawEdge(const TRect& r, Edge edge)
{
    if (r.IsEmpty())
        return;
    const QColor light = ToQt(ColorOf(SystemColor::Light)), shadow = ToQt(ColorOf(SystemColor::Shadow));
    QRect box = State->Device(r);
    const bool raised = edge == Edge::Raised;
    Frame(*State, box, raised ? light : shadow, raised ? shadow : light);
}

void TDC::ClipTo(const TRect& r)
{
    State->Clip(State->Now.Clip & State->Device(r));
}

void TDC::Exclude(const TRect& r)
{
    State->Clip(State->Now.Clip - State->Device(r));
}

TRect TDC::ClipBox() const
{
    TRect device = FromQt(State->Now.Clip.boundingRect());
    TPoint a = ToLogical(device.TopLeft()), b = ToLogical({device.right, device.bottom});
    // A negative scale swaps the corners, so they are put in order again.
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
}
