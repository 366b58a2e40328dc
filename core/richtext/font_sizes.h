#pragma once
// The standard font sizes, and the ways between stored fonts, point sizes and the fonts that are drawn with.

#include "platform/draw/font.h"
#include "records/font.h"

inline constexpr int ScreenPixelsPerInch = 96;

struct FontSize
{
    char Text[10];
    int Points;
    int ScreenHeight; // of a character in pixels, negative as in a LOGFONT
    int TwipsHeight;
};
inline constexpr int _FontSizeTableSize = 16;
extern const std::array<FontSize, _FontSizeTableSize> _FontSizeTable;

enum class SizeUnit
{
    Points,
    ScreenHeight // negative, as in a LOGFONT
};
// The next standard size, in the same unit; 0 when there is none. Text never shrinks below 9 points.
int SmallerFontSize(int value, SizeUnit unit);
int LargerFontSize(int value, SizeUnit unit);

// The style of a character in a label.
namespace style {
inline constexpr int Bold = 1, Italic = 2, Underline = 4, StrikeOut = 8;
}
int LogToStyle(const LOGFONT& font);
void StyleToLog(int style, LOGFONT& font);

LOGFONT DefaultLogFont(int weight); // Arial
LOGFONT defaultFont();              // Times New Roman
LOGFONT FontNamed(std::string_view face);

int PointSizeToLf(int points); // the height of a LOGFONT on the screen
int LfToPointSize(const LOGFONT& font);

LOGFONT FontDescToLogFont(const tWFONTDESC_tag& desc);
LOGFONT FontDescToLogFont_Vert(const tWFONTDESC_tag& desc); // turned by 90 degrees, for vertical axes
int ConvertFontDesc(tWFONTDESC_tag& desc);                  // the same in place; answers the style
int ConvertFontDesc_Vert(tWFONTDESC_tag& desc);

TFont ToFont(const LOGFONT& font);
