#pragma once
// Tables, headers and captions are drawn in twips.

#include "core/richtext/font_sizes.h"
#include "platform/draw/dc.h"
#include "platform/print/printer.h"

// Print settings keep the height of a font in pixels of the screen.
inline TFont ReportFont(const LOGFONT& stored)
{
    TFont font = ToFont(stored);
    font.Height = MulDiv(font.Height, TwipsPerInch, ScreenPixelsPerInch);
    font.Turn = 0;
    return font;
}

inline int LineHeightOf(const TFont& font)
{
    return MetricsOf(font).Height + MetricsOf(font).ExternalLeading;
}

inline constexpr TPen ThinPen{TColor::Black, 10}; // half a point

inline void DrawRule(TDC& dc, int left, int right, int y)
{
    dc.SetPen(ThinPen);
    dc.Line({left, y}, {right, y});
}
