/*
 * Finds what was drawn by comparing single pixels, so its time grows with the area.
 */
#pragma once
// What has been drawn.

#include "platform/draw/dc.h"

// Around all in the area that differs from the ground.
inline TRect InkIn(const TBitmap& picture, const TRect& area, TColor ground = TColor::White)
{
    // Begins inside out, with left at the area's right edge, and is returned like that when
    // nothing differs. Right and bottom are exclusive, hence x + 1 and y + 1 below.
    TRect ink(area.right, area.bottom, area.left, area.top);
    for (int y = area.top; y < area.bottom; ++y)
        for (int x = area.left; x < area.right; ++x)
            if (picture.Pixel({x, y}) != ground)
                ink = ink | TRect(x, y, x + 1, y + 1);
    return ink;
}

inline TRect InkOf(const TBitmap& picture, TColor ground = TColor::White)
{
    return InkIn(picture, TRect(0, 0, picture.Size().cx, picture.Size().cy), ground);
}

inline bool SamePixels(const TBitmap& a, const TBitmap& b)
{
    // Different sizes end it here, so the loops read no pixel outside b.
    if (a.Size() != b.Size())
        return false;
    for (int y = 0; y < a.Size().cy; ++y)
        for (int x = 0; x < a.Size().cx; ++x)
            if (a.Pixel({x, y}) != b.Pixel({x, y}))
                return false;
    return true;
}
