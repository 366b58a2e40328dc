#pragma once
// Turns the numbers in the records of colours and fonts into what is drawn with. Black and white is decided here alone.

#include "core/util/meeting/screen_colors.h"
#include "platform/draw/font.h"
#include "records/font.h"

#include <span>
#include <vector>

class SpcTextOut;

using ColorTable = std::array<TColor, _ScreenColorSize>;
using FontTable = std::span<const tWFONTDESC_tag>;

// Copies of the two tables; at first those of the open meeting.
struct ScreenTables
{
    ScreenTables();
    ScreenTables(FontTable fonts, const ColorTable& colors) : Fonts(fonts.begin(), fonts.end()), Colors(colors) {}

    std::vector<tWFONTDESC_tag> Fonts;
    ColorTable Colors;
};

// A font of the look and feel in one of its sizes.
class ScreenFont
{
public:
    explicit ScreenFont(const tWFONTDESC_tag& desc) : Desc(desc) {}

    TFont Font() const; // with the zoom of the screen
    int LineHeight() const;
    int Points() const { return Desc.Size; }
    bool Shrink(); // to the next standard size; false at the smallest

private:
    tWFONTDESC_tag Desc;
};

class ScreenInk
{
public:
    // The tables outlive it. `_BWColors` as their colours means black and white too.
    ScreenInk(const ScreenTables& tables, bool blackAndWhite);

    bool IsBlackAndWhite() const { return BlackAndWhite; }
    TColor Ground(int color) const;
    TColor Text(int color) const; // and lines
    TColor Bar(int color) const;
    TColor Band(int color, int band) const; // 0 to 2

    ScreenFont Sized(int font) const { return ScreenFont(Desc(font)); }
    TFont Font(int font) const { return Sized(font).Font(); }

    // Sets a label painter up. It draws no ground. `uniform`: in this font and size, whatever the label says.
    void Prepare(SpcTextOut& label, int color, int font, bool uniform = false) const;

private:
    tWFONTDESC_tag Desc(int font) const;
    TColor Pick(int color, int grey) const;

    const ScreenTables& Tables;
    bool BlackAndWhite;
};
