/*
 * Holds pictures as Qt images and draws them through a device context. Callers speak in logical
 * sizes, while the image has `devicePixelRatio` times as many pixels each way; `Blank` makes that
 * step, and later conversions use the image's own ratio. Each bitmap owns an `Impl`, even an empty
 * one. `TMemoryDC` paints straight into its bitmap, so the bitmap must outlive it.
 */
#include "platform/qt/bitmap.h"

#include "platform/qt/context.h"
#include "platform/qt/toolkit.h"

#include <QApplication>

#include <cmath>

namespace {

// Rounds up, so that no edge is cut: 15 units at a ratio of 1.5 become 23 pixels. A side of zero
// or less gives a null image. The pixels are not set here, so the constructor has to fill them.
QImage Blank(TSize size)
{
    qreal ratio = Toolkit().devicePixelRatio();
    QImage image(int(std::ceil(std::max(0, size.cx) * ratio)), int(std::ceil(std::max(0, size.cy) * ratio)),
                 QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(ratio);
    return image;
}

} // namespace

TBitmap::TBitmap() : Pixels(std::make_unique<Impl>()) {}

TBitmap::TBitmap(TSize size, TColor fill) : Pixels(std::make_unique<Impl>(Impl{Blank(size)}))
{
    Pixels->Image.fill(ToQt(fill));
}

TBitmap::TBitmap(const TBitmap& other) : Pixels(std::make_unique<Impl>(*other.Pixels)) {}

TBitmap& TBitmap::operator=(const TBitmap& other)
{
    *Pixels = *other.Pixels;
    return *this;
}

TBitmap::~TBitmap() = default;

TBitmap BitmapOf(const QImage& image)
{
    TBitmap bitmap;
    bitmap.Data().Image = image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    return bitmap;
}

bool TBitmap::IsEmpty() const
{
    return Pixels->Image.isNull();
}

TSize TBitmap::Size() const
{
    QSizeF size = Pixels->Image.deviceIndependentSize();
    // Cutting the fraction undoes the rounding in `Blank`: 23 / 1.5 is 15.3, so 15 comes back.
    return {int(size.width()), int(size.height())};
}

TColor TBitmap::Pixel(TPoint at) const
{
    const QImage& image = Pixels->Image;
    QPoint pixel(int(at.x * image.devicePixelRatio()), int(at.y * image.devicePixelRatio()));
    return image.valid(pixel) ? FromQt(image.pixelColor(pixel)) : TColor::Black;
}

TBitmap TBitmap::Scaled(TSize size) const
{
    QImage to = Blank(size);
    if (IsEmpty() || to.isNull())
        return {};
    QImage scaled = Pixels->Image.scaled(to.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    scaled.setDevicePixelRatio(to.devicePixelRatio());
    return BitmapOf(scaled);
}

TBitmap TBitmap::Part(const TRect& area) const
{
    const qreal ratio = Pixels->Image.devicePixelRatio();
    const QRect part = ToQt(area);
    return BitmapOf(Pixels->Image.copy(QRect(part.topLeft() * ratio, part.size() * ratio)));
}

TBitmap TBitmap::InColor(TColor color) const
{
    if (IsEmpty())
        return {};
    TBitmap colored(*this);
    QPainter painter(&colored.Data().Image);
    // Keeps the alpha that is there and replaces the colour, so soft edges stay soft.
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(ToQt(TRect({0, 0}, Size())), ToQt(color));
    return colored;
}

bool TBitmap::SavePng(std::string_view nativePath) const
{
    return Pixels->Image.save(QString::fromUtf8(nativePath.data(), qsizetype(nativePath.size())), "PNG");
}

TMemoryDC::TMemoryDC(TBitmap& bitmap) : TDC(std::make_unique<Impl>())
{
    State->Owned = std::make_unique<QPainter>(&bitmap.Data().Image);
    State->Painter = State->Owned.get();
    // `ClipTo` only narrows the region, so it has to start as the whole bitmap.
    State->Clip(ToQt(TRect({0, 0}, bitmap.Size())));
}

void TDC::DrawBitmap(const TBitmap& bitmap, TPoint at)
{
    DrawBitmap(bitmap, TRect(at, bitmap.Size()), TRect({0, 0}, bitmap.Size()));
}

void TDC::DrawBitmap(const TBitmap& bitmap, const TRect& to, const TRect& from)
{
    if (bitmap.IsEmpty() || to.IsEmpty() || from.IsEmpty())
        return;
    const QImage& image = bitmap.Data().Image;
    qreal ratio = image.devicePixelRatio();
    // `from` is in the bitmap's logical units, but `drawImage` wants the source in pixels.
    QRectF source(from.left * ratio, from.top * ratio, from.Width() * ratio, from.Height() * ratio);
    State->Painter->setRenderHint(QPainter::SmoothPixmapTransform);
    State->Painter->drawImage(QRectF(State->Device(to)), image, source);
}
