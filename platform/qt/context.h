#pragma once
// What a device context keeps, and how it reaches the painter below.

#include "platform/qt/face.h"
#include "platform/qt/painter.h"

struct TDC::Impl
{
    struct Mapping
    {
        TPoint From, To; // this logical point lies on this device point
        double ScaleX = 1, ScaleY = 1;
    };
    struct Settings
    {
        TPen Pen;
        TBrush Brush;
        TFont Font;
        TColor Text = TColor::Black, Back = TColor::White;
        bool Opaque = false;
        Mapping Map;
        QRegion Clip;
    };

    QPainter* Painter = nullptr;
    std::unique_ptr<QPainter> Owned; // set when the painter was made for this context
    Settings Now;
    std::vector<Settings> Kept;
    const TFace* Face = nullptr; // of Now.Font

    QPoint Device(TPoint p) const;
    QRect Device(const TRect& r) const;
    int PenWidth() const; // in device pixels
    void Clip(const QRegion& region);
};
