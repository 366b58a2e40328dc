/*
 * Converts between point sizes, screen heights, style bits and font descriptions. The size table
 * is in ascending order, and both stepping functions rely on that to find the nearest entry.
 * Negative heights measure a character, positive ones a whole line, which LfToPointSize() must
 * measure before it can convert.
 */
#include "core/richtext/font_sizes.h"

#include "platform/draw/geometry.h"

namespace {

// For 11 points the height is (11 * 96 * 2 + 72) / 144 = 15, stored as -15, next to -220 twips.
constexpr FontSize Entry(const char (&text)[3], int points)
{
    // A screen height is points * 96 / 72, rounded half up.
    return {{text[0], text[1], text[2]}, points, -((points * ScreenPixelsPerInch * 2 + 72) / 144), -20 * points};
}
constexpr FontSize Entry(const char (&text)[2], int points)
{
    return Entry({text[0], '\0', '\0'}, points);
}

// Style 1 is bold, 2 italic and 4 both; other values give a plain font. StyleToLog() also clears
// underline and strike-out. A turn of 0 keeps the angle that the description brings along.
LOGFONT Described(const tWFONTDESC_tag& desc, int turn)
{
    LOGFONT font = desc.Font;
    font.Height = PointSizeToLf(desc.Size);
    StyleToLog((desc.Style == 1 || desc.Style == 4 ? style::Bold : 0) |
                   (desc.Style == 2 || desc.Style == 4 ? style::Italic : 0),
               font);
    if (turn)
        font.Escapement = font.Orientation = turn;
    return font;
}

LOGFONT PlainFont(int weight, uint8_t pitchAndFamily, std::string_view face)
{
    LOGFONT font;
    font.Height = 16;
    font.Weight = weight;
    font.Quality = 2;
    font.PitchAndFamily = pitchAndFamily;
    face.copy(font.FaceName, sizeof font.FaceName - 1);
    return font;
}

} // namespace

constinit const std::array<FontSize, _FontSizeTableSize> _FontSizeTable = {
    Entry("8", 8),   Entry("9", 9),   Entry("10", 10), Entry("11", 11), Entry("12", 12), Entry("14", 14),
    Entry("16", 16), Entry("18", 18), Entry("20", 20), Entry("22", 22), Entry("24", 24), Entry("26", 26),
    Entry("28", 28), Entry("36", 36), Entry("48", 48), Entry("72", 72),
};

// Goes from the largest entry down, so the first that fits is the nearest: 13 points give 12. The
// loop ends before entry 0, which is why 8 points are never the answer. Heights are negative, so
// the smaller size is the greater number: -19 leads to -16.
int SmallerFontSize(int value, SizeUnit unit)
{
    for (int i = _FontSizeTableSize - 1; i >= 1; --i) {
        const FontSize& size = _FontSizeTable[i];
        if (unit == SizeUnit::Points && size.Points < value)
            return size.Points;
        if (unit == SizeUnit::ScreenHeight && size.ScreenHeight > value)
            return size.ScreenHeight;
    }
    return 0;
}

int LargerFontSize(int value, SizeUnit unit)
{
    for (const FontSize& size : _FontSizeTable) {
        if (unit == SizeUnit::Points && size.Points > value)
            return size.Points;
        if (unit == SizeUnit::ScreenHeight && size.ScreenHeight < value)
            return size.ScreenHeight;
    }
    return 0;
}

int LogToStyle(const LOGFONT& font)
{
    // Just the weight that StyleToLog() writes counts as bold.
    return (font.Weight == 700 ? style::Bold : 0) | (font.Italic ? style::Italic : 0) |
           (font.Underline ? style::Underline : 0) | (font.StrikeOut ? style::StrikeOut : 0);
}

void StyleToLog(int style, LOGFONT& font)
{
    font.Weight = style & style::Bold ? 700 : 400;
    font.Italic = (style & style::Italic) != 0;
    font.Underline = (style & style::Underline) != 0;
    font.StrikeOut = (style & style::StrikeOut) != 0;
}

LOGFONT DefaultLogFont(int weight)
{
    return PlainFont(weight, 0x22, "Arial");
}
LOGFONT defaultFont()
{
    return PlainFont(400, 0x12, "Times New Roman");
}

LOGFONT FontNamed(std::string_view face)
{
    return PlainFont(400, 0x02, face);
}

int PointSizeToLf(int points)
{
    // MulDiv rounds to the nearest, so 10 points give -13, the same as in the table.
    return MulDiv(-points, ScreenPixelsPerInch, 72);
}

// A negative height converts directly: -16 is 12 points. A height of 0 is taken as 10 pixels,
// which gives 8.
int LfToPointSize(const LOGFONT& font)
{
    constexpr int withoutHeight = 10, measuredAt = 1000;
    int character = font.Height == 0 ? withoutHeight : -font.Height;
    if (font.Height > 0) { // of a whole line
        // The share of the character in the line is measured on a large font, where rounding
        // matters little. If its line is 1150 high, a height of 16 becomes 16 * 1000 / 1150 = 14
        // pixels, or 11 points.
        TFont large = ToFont(font);
        large.Height = -measuredAt;
        character = MulDiv(font.Height, measuredAt, MetricsOf(large).Height);
    }
    return MulDiv(character, 72, ScreenPixelsPerInch);
}

LOGFONT FontDescToLogFont(const tWFONTDESC_tag& desc)
{
    return Described(desc, 0);
}
LOGFONT FontDescToLogFont_Vert(const tWFONTDESC_tag& desc)
{
    // Angles in a LOGFONT are tenths of a degree.
    return Described(desc, 900);
}

int ConvertFontDesc(tWFONTDESC_tag& desc)
{
    desc.Font = FontDescToLogFont(desc);
    return desc.Style;
}

int ConvertFontDesc_Vert(tWFONTDESC_tag& desc)
{
    desc.Font = FontDescToLogFont_Vert(desc);
    return desc.Style;
}

TFont ToFont(const LOGFONT& font)
{
    // The view spans the whole array, so a name without a closing zero is taken in full and not
    // read beyond its end.
    std::string_view face(font.FaceName, sizeof font.FaceName);
    return {.Face = std::string(face.substr(0, face.find('\0'))),
            .Height = font.Height,
            .Bold = font.Weight > 500,
            .Italic = font.Italic != 0,
            .Underline = font.Underline != 0,
            .StrikeOut = font.StrikeOut != 0,
            .Turn = font.Escapement};
}
