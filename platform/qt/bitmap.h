#pragma once
// What a TBitmap holds.

#include "platform/draw/dc.h"

#include <QImage>

struct TBitmap::Impl
{
    QImage Image; // as many pixels as the screen has for its size
};

TBitmap BitmapOf(const QImage& image);
