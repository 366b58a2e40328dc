#pragma once
// Points, sizes and rectangles in whole units; a rectangle excludes its right and bottom edge.

#include <algorithm>
#include <cstdint>

struct TSize
{
    int cx = 0, cy = 0;
    bool operator==(const TSize&) const = default;
};

struct TPoint
{
    int x = 0, y = 0;
    TPoint Moved(int dx, int dy) const { return {x + dx, y + dy}; }
    bool operator==(const TPoint&) const = default;
};

struct TRect
{
    int left = 0, top = 0, right = 0, bottom = 0;

    TRect() = default;
    TRect(int l, int t, int r, int b) : left(l), top(t), right(r), bottom(b) {}
    TRect(TPoint at, TSize size) : left(at.x), top(at.y), right(at.x + size.cx), bottom(at.y + size.cy) {}

    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
    TSize Size() const { return {Width(), Height()}; }
    TPoint TopLeft() const { return {left, top}; }
    bool IsEmpty() const { return right <= left || bottom <= top; }
    bool Contains(TPoint p) const { return p.x >= left && p.x < right && p.y >= top && p.y < bottom; }
    bool Touches(const TRect& r) const { return r.left < right && left < r.right && r.top < bottom && top < r.bottom; }

    TRect Moved(int dx, int dy) const { return {left + dx, top + dy, right + dx, bottom + dy}; }
    TRect Grown(int dx, int dy) const { return {left - dx, top - dy, right + dx, bottom + dy}; }
    TRect operator&(const TRect& r) const
    {
        return {std::max(left, r.left), std::max(top, r.top), std::min(right, r.right), std::min(bottom, r.bottom)};
    }
    TRect operator|(const TRect& r) const
    {
        return {std::min(left, r.left), std::min(top, r.top), std::max(right, r.right), std::max(bottom, r.bottom)};
    }
    bool operator==(const TRect&) const = default;
};

// As stored in palettes and records: red in the lowest byte, then green, then blue.
struct TColor
{
    uint32_t Value = 0;

    constexpr TColor() = default;
    constexpr explicit TColor(uint32_t value) : Value(value & 0xFFFFFF) {}
    constexpr TColor(int r, int g, int b) : Value(uint32_t(r & 255) | uint32_t(g & 255) << 8 | uint32_t(b & 255) << 16)
    {
    }
    constexpr int Red() const { return int(Value & 255); }
    constexpr int Green() const { return int(Value >> 8 & 255); }
    constexpr int Blue() const { return int(Value >> 16 & 255); }
    constexpr bool operator==(const TColor&) const = default;

    static const TColor Black, White;
};
inline constexpr TColor TColor::Black{0, 0, 0};
inline constexpr TColor TColor::White{255, 255, 255};

// a * b / c, rounded half away from zero; -1 when c is 0 or the result does not fit.
int MulDiv(int a, int b, int c);
