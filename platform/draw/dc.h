#pragma once
// A device context draws on a window, a bitmap or a page, with pens, brushes, fonts and mapping that it keeps itself.

#include "platform/draw/font.h"
#include "platform/draw/geometry.h"

#include <memory>
#include <span>
#include <string_view>

struct TPen
{
    enum class Style
    {
        Solid,
        Dash,
        Dot,
        None
    };
    TColor Color;
    int Width = 1;
    Style Line = Style::Solid;
};

struct TBrush
{
    enum class Style
    {
        Solid,
        None
    };
    TColor Color = TColor::White;
    Style Fill = Style::Solid;
};

// A picture in memory. Copies share their pixels until one of them is drawn on.
class TBitmap
{
public:
    TBitmap();
    explicit TBitmap(TSize size, TColor fill = TColor::White);
    TBitmap(const TBitmap&);
    TBitmap& operator=(const TBitmap&);
    ~TBitmap();

    bool IsEmpty() const;
    TSize Size() const;
    TColor Pixel(TPoint at) const;
    TBitmap Scaled(TSize size) const;
    TBitmap Part(const TRect& area) const;
    TBitmap InColor(TColor color) const; // the same shape in one colour; what is transparent stays so
    bool SavePng(std::string_view nativePath) const;

    struct Impl;
    Impl& Data() const { return *Pixels; }

private:
    std::unique_ptr<Impl> Pixels;
};

enum class TextAlign
{
    Left,
    Center,
    Right
};
enum class VertAlign
{
    Top,
    Middle,
    Bottom
};

// How a text fills a box.
struct TextBox
{
    TextAlign Horizontal = TextAlign::Left;
    VertAlign Vertical = VertAlign::Top; // of one line, or of the whole block
    bool WordBreak = false;
    bool SingleLine = false; // line ends are drawn as blanks
    bool Mnemonics = false;  // "&" underlines the next character
    bool Ellipsis = false;   // a text that does not fit ends in dots
    bool Clip = true;
};

// What the text needs in a box of this width.
TSize MeasureText(const TFont& font, std::string_view text, int width, const TextBox& how = {});

class TDC
{
public:
    virtual ~TDC();
    TDC(const TDC&) = delete;
    TDC& operator=(const TDC&) = delete;

    // Everything below, the clip region included; nests.
    void Save();
    void Restore();

    // Free mapping: the logical rectangle `window` covers the device rectangle `viewport`. Pixels: one to one, and
    // (0, 0) lies on the device point `origin`.
    void MapPixels(TPoint origin = {});
    void MapFree(TRect window, TRect viewport);
    TPoint ToDevice(TPoint p) const;
    TPoint ToLogical(TPoint p) const;

    void SetPen(const TPen& pen);
    void SetBrush(const TBrush& brush);
    void SetFont(const TFont& font);
    void SetTextColor(TColor color);
    void SetBackColor(TColor color);
    void SetOpaque(bool opaque); // text fills its ground with the back colour; at first it does not
    const TFont& Font() const;
    TColor TextColor() const;

    void Line(TPoint from, TPoint to); // the last point is not drawn
    void Polyline(std::span<const TPoint> points);
    void Polygon(std::span<const TPoint> points);
    void Rectangle(const TRect& r); // pen around, brush inside
    void RoundRect(const TRect& r, TSize corner);
    void Ellipse(const TRect& r);
    void FillRect(const TRect& r, TColor color);
    void FrameRect(const TRect& r, TColor color);
    void InvertRect(const TRect& r); // a second time takes it away; on the screen only
    void FocusRect(const TRect& r);  // dotted, and like InvertRect
    enum class Edge
    {
        Raised,
        Sunken
    };
    void DrawEdge(const TRect& r, Edge edge);

    // (x, y) is the upper left corner of the first character's cell.
    void TextOut(TPoint at, std::string_view text);
    // `advance` says how far each character moves the pen; for justified lines.
    void TextOut(TPoint at, std::string_view text, std::span<const int> advance);
    TSize TextExtent(std::string_view text) const;
    const TFontMetrics& Metrics() const;

    // Draws in the box and answers the height that the text needs.
    int DrawText(std::string_view text, const TRect& box, const TextBox& how = {});
    TSize MeasureText(std::string_view text, int width, const TextBox& how = {}) const;

    void ClipTo(const TRect& r); // narrows the region drawn in
    void Exclude(const TRect& r);
    TRect ClipBox() const;

    void DrawBitmap(const TBitmap& bitmap, TPoint at);
    void DrawBitmap(const TBitmap& bitmap, const TRect& to, const TRect& from);

    struct Impl;
    Impl& Data() const { return *State; }

protected:
    explicit TDC(std::unique_ptr<Impl> state);
    std::unique_ptr<Impl> State;
};

// Draws on a bitmap.
class TMemoryDC : public TDC
{
public:
    explicit TMemoryDC(TBitmap& bitmap);
};

// Keeps a context's state for a block.
class TDCSaver
{
public:
    explicit TDCSaver(TDC& dc) : DC(dc) { DC.Save(); }
    ~TDCSaver() { DC.Restore(); }
    TDCSaver(const TDCSaver&) = delete;
    TDCSaver& operator=(const TDCSaver&) = delete;

private:
    TDC& DC;
};

// Pictures by number, from the resource modules or the desktop's icon theme; a missing one shows a plain stand-in.
TBitmap PictureOf(uint32_t id, int size = 16);
bool HasPicture(uint32_t id);
