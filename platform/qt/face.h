#pragma once
// One face in one size: what the text service measured, and the glyphs that it was measured from.

#include "platform/draw/font.h"

#include <QRawFont>

struct TFace
{
    QRawFont Glyphs;
    TFontMetrics Metrics;
    std::array<quint32, 256> Glyph{}; // 0: nothing to draw
    std::array<float, 256> Indent{};  // shares what rounding the width added or took between both sides
    int UnderlineTop = 0, StrikeTop = 0, LineWidth = 1; // below the upper edge of the cell
};

// Kept for the life of the program.
const TFace& FaceOf(const TFont& font);
