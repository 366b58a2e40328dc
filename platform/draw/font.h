#pragma once
// Fonts and the one service that measures text: in whole units of the height asked for, without kerning, alike on
// every machine and every device.

#include "platform/draw/geometry.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

struct TFont
{
    std::string Face = "Arial";
    int Height = -12; // negative: of a character; positive: of a whole line
    bool Bold = false, Italic = false, Underline = false, StrikeOut = false;
    int Turn = 0; // tenths of a degree, counterclockwise

    bool operator==(const TFont&) const = default;
};

struct TFontMetrics
{
    int Height = 0; // of a line: ascent + descent
    int Ascent = 0, Descent = 0;
    int ExternalLeading = 0;
    int AverageWidth = 0, MaxWidth = 0;
    std::array<int16_t, 256> Width{}; // of each character of Windows-1252
};

// Kept for the life of the program: the reference stays valid.
const TFontMetrics& MetricsOf(const TFont& font);
int TextWidth(const TFont& font, std::string_view text);

// The families that this machine offers for labels, by name.
std::vector<std::string> FontFamilies();

// What dialogs and controls are written in, as the desktop has it.
const TFont& DialogFont();
