// Text in runs, each character where measuring said.
#include "platform/qt/context.h"

#include <QGlyphRun>
#include <QVarLengthArray>

#include <cmath>

namespace {

struct Run
{
    // Glyphs and Places run in step, one place for each glyph; blanks have neither but add to
    // Width.
    QVarLengthArray<quint32, 128> Glyphs;
    QVarLengthArray<QPointF, 128> Places;
    int Width = 0;
};

Run Place(const TFace& face, std::string_view text, std::span<const int> advance)
{
    Run run;
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t c = uint8_t(text[i]);
        if (face.Glyph[c]) {
            run.Glyphs.push_back(face.Glyph[c]);
            run.Places.push_back({qreal(run.Width) + qreal(face.Indent[c]), 0});
        }
        // Where `advance` is shorter than the text, or empty, the measured widths take over.
        run.Width += i < advance.size() ? advance[i] : face.Metrics.Width[c];
    }
    return run;
}

void Paint(QPainter& painter, QPointF at, const Run& run, const TDC::Impl& dc)
{
    const TFace& face = *dc.Face;
    const TFont& font = dc.Now.Font;
    // The ground comes first, or it would cover the letters.
    if (dc.Now.Opaque)
        painter.fillRect(QRectF(at.x(), at.y(), run.Width, face.Metrics.Height), ToQt(dc.Now.Back));

    QColor color = ToQt(dc.Now.Text);
    if (!run.Glyphs.isEmpty()) {
        QGlyphRun glyphs;
        glyphs.setRawFont(face.Glyphs);
        // Nothing is copied here: `run` must live until the glyphs are drawn.
        glyphs.setRawData(run.Glyphs.constData(), run.Places.constData(), int(run.Glyphs.size()));
        painter.setPen(color);
        // `at` is the top left corner, while glyphs stand on the baseline, one ascent lower.
        painter.drawGlyphRun(at + QPointF(0, face.Metrics.Ascent), glyphs);
    }
    if (font.Underline)
        painter.fillRect(QRectF(at.x(), at.y() + face.UnderlineTop, run.Width, face.LineWidth), color);
    if (font.StrikeOut)
        painter.fillRect(QRectF(at.x(), at.y() + face.StrikeTop, run.Width, face.LineWidth), color);
}

} // namespace

void TDC::TextOut(TPoint at, std::string_view text)
{
    TextOut(at, text, {});
}

void TDC::TextOut(TPoint at, std::string_view text, std::span<const int> advance)
{
    QPainter& painter = *State->Painter;
    const Impl::Mapping& map = State->Now.Map;
    Run run = Place(*State->Face, text, advance);
    QPointF device = State->Device(at);
    if (map.ScaleX == 1 && map.ScaleY == 1 && State->Now.Font.Turn == 0) {
        Paint(painter, device, run, *State);
        return;
    }
    painter.save();
    painter.translate(device);
    // These steps act on the text in reverse: it is turned, then scaled, then moved. An axis that
    // runs backwards must not mirror the letters, so the scale loses its sign.
    painter.scale(std::abs(map.ScaleX), std::abs(map.ScaleY));
    // The painter turns clockwise for positive angles, so a Turn of 900 becomes -90 and the text
    // runs upwards.
    painter.rotate(-State->Now.Font.Turn / 10.0);
    // Quarter turns keep straight edges upright or level, so smoothing is off for them.
    painter.setRenderHint(QPainter::Antialiasing, State->Now.Font.Turn % 900 != 0);
    Paint(painter, {0, 0}, run, *State);
    painter.restore();
}

TSize TDC::TextExtent(std::string_view text) const
{
    return {TextWidth(State->Now.Font, text), State->Face->Metrics.Height};
}

const TFontMetrics& TDC::Metrics() const
{
    return State->Face->Metrics;
}
