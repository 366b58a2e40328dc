#pragma once
// The 16 colours of a meeting, and the sets that come with the system.

#include "core/util/meeting/screen_colors.h"
#include "records/look_feel.h"

#include <string_view>

using Palette = std::array<TColor, _ScreenColorSize>;

enum class DefaultPalette
{
    Grey,
    Colour
};
void loadDefaultPalette(Palette& palette, DefaultPalette which);

void defaultPaletteHdr0x01(tWPALETTEHDR0x01_tag& header);

// Answer a filecode. Where the file gives no colour the palette has the colour default.
int loadPalette(std::string_view path, Palette& palette);
int savePalette(std::string_view path, const Palette& palette);

// Named for the text and the background.
bool SaveWhiteOnBluePal(std::string_view path);
bool SaveBlueOnWhitePal(std::string_view path);
bool SaveBlackOnWhitePal(std::string_view path);
bool SaveMaroonOnWhitePal(std::string_view path);
bool SaveYellowOnMaroonPal(std::string_view path);
bool SaveYellowOnBluePal(std::string_view path);
