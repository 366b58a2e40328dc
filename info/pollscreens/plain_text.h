#pragma once
// Plain texts on screens: made to fit, and cut with dots only when nothing else helps.

#include "info/pollscreens/screen_ink.h"
#include "platform/draw/dc.h"

#include <string>

// One line, smaller if it must be.
void DrawFitted(TDC& dc, std::string_view text, const TRect& box, ScreenFont font, TColor color,
                TextAlign align = TextAlign::Center);

// The largest size, from this one down, at which each text has room in a box of this size with no word broken.
ScreenFont FontForAll(std::span<const std::string> texts, TSize room, ScreenFont font);
bool AllFit(std::span<const std::string> texts, TSize room, const TFont& font);
int WrappedHeight(std::string_view text, int width, const TFont& font);

// Wrapped, in the context's font and colour. What has no room ends in dots.
void DrawWrapped(TDC& dc, std::string_view text, const TRect& box, TextAlign horizontal, VertAlign vertical);

// "3", "2.5", "0.25".
std::string ShortNumber(double number);
