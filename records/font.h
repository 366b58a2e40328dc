#pragma once
// A font as it is stored: in the look and feel, in print settings and in the font tables of labels.

#include <cstdint>

struct [[gnu::packed]] LOGFONT
{
    int32_t Height = 0; // negative: of a character; positive: of a whole line
    int32_t Width = 0;
    int32_t Escapement = 0, Orientation = 0; // tenths of a degree, counterclockwise
    int32_t Weight = 0;                      // 400 normal, 700 bold
    uint8_t Italic = 0, Underline = 0, StrikeOut = 0;
    uint8_t CharSet = 0, OutPrecision = 0, ClipPrecision = 0, Quality = 0;
    uint8_t PitchAndFamily = 0; // pitch in the low 4 bits, family in the high ones
    char FaceName[32] = {};
};
static_assert(sizeof(LOGFONT) == 60);

struct [[gnu::packed]] tWFONTDESC_tag
{
    LOGFONT Font;
    int16_t Style = 0; // 0 normal, 1 bold, 2 italic, 4 bold italic
    int16_t Size = 0;  // in points
};
static_assert(sizeof(tWFONTDESC_tag) == 64);
