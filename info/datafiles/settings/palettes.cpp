/*
 * Holds the built-in sets of 16 colours and moves palettes between memory and file. A set exists
 * in three forms: a constant array of numbers, a Palette of TColor for the callers, and a packed
 * record with a header for the file. Loading and saving go through the packed record and one
 * SettingsKind. The functions for the named sets convert a constant and pass it to savePalette.
 */
#include "info/datafiles/settings/palettes.h"

#include "info/datafiles/settings/settings_kind.h"
#include "records/look_feel.h"

namespace {

// As files hold them: red in the lowest byte, then green and blue.
using Colours = uint32_t[_ScreenColorSize];

// With red in the lowest byte, 0x800000 is dark blue and 0x000080 is maroon, the reverse of the
// usual web notation.
constexpr Colours ColourDefault = {0xffffff, 0x800000, 0xffffff, 0x800000, 0xffffff, 0x800000, 0x0000ff, 0xffff80,
                                   0xff00ff, 0x00ffff, 0x0000ff, 0x000080, 0x00ff00, 0x8000ff, 0x0080ff, 0x000000};
constexpr Colours GreyDefault = {0x010101, 0x101010, 0x202020, 0x303030, 0x404040, 0x505050, 0x606060, 0x707070,
                                 0x808080, 0x909090, 0xa0a0a0, 0xb0b0b0, 0xc0c0c0, 0xd0d0d0, 0xe0e0e0, 0xf0f0f0};
// The first six entries are three pairs of background and text, for agenda, polling and graph.
// Here each pair is 0x800000, blue, followed by 0xffffff, white; the named sets below keep this
// order.
constexpr Colours WhiteOnBlue = {0x800000, 0xffffff, 0x800000, 0xffffff, 0x800000, 0xffffff, 0x0000ff, 0xffff80,
                                 0x8000ff, 0xff0000, 0x000080, 0x00ffff, 0xc0c0c0, 0x0080ff, 0x00ff00, 0x000000};
constexpr Colours BlueOnWhite = {0xffffff, 0x800000, 0xffffff, 0x800000, 0xffffff, 0x800000, 0x0000ff, 0xffff80,
                                 0x8000ff, 0x4080ff, 0x00ffff, 0x00ff00, 0xffff00, 0xff00ff, 0xff0000, 0x000000};
constexpr Colours BlackOnWhite = {0xffffff, 0x000000, 0xffffff, 0x000000, 0xffffff, 0x000000, 0x808080, 0x000000,
                                  0x0000ff, 0x4080ff, 0x00ffff, 0x00ff00, 0xffff00, 0xff00ff, 0xff0000, 0x000000};
constexpr Colours MaroonOnWhite = {0xffffff, 0x000080, 0xffffff, 0x000080, 0xffffff, 0x000080, 0x0080ff, 0x000000,
                                   0x0000ff, 0x4080ff, 0x00ffff, 0x00ff00, 0xffff00, 0xff00ff, 0xff0000, 0x000000};
constexpr Colours YellowOnMaroon = {0x000080, 0x00ffff, 0x000080, 0x00ffff, 0x000080, 0x00ffff, 0xffff00, 0xa00000,
                                    0x0000ff, 0xff00ff, 0xff0000, 0xc0c0c0, 0x00ff00, 0xffffff, 0x8000ff, 0x000000};
constexpr Colours YellowOnBlue = {0x800000, 0x00ffff, 0x800000, 0x00ffff, 0x800000, 0x00ffff, 0x00ffff, 0xc080ff,
                                  0x0000ff, 0xffff00, 0xff0000, 0x00ffff, 0xc0c0c0, 0x0080ff, 0x00ff00, 0x000000};

Palette ToPalette(const Colours& colours)
{
    Palette palette;
    for (size_t i = 0; i < palette.size(); ++i)
        palette[i] = TColor(colours[i]);
    return palette;
}

// Packed, so that the colours follow the header without a gap and the bytes match the file.
struct [[gnu::packed]] StoredPalette
{
    tWPALETTEHDR0x01_tag Header;
    uint32_t Colours[_ScreenColorSize] = {};
};

void SetColours(StoredPalette& stored, const Palette& palette)
{
    // The header is made anew for each save, so nothing from the header of a loaded file is
    // carried over.
    defaultPaletteHdr0x01(stored.Header);
    for (size_t i = 0; i < palette.size(); ++i)
        stored.Colours[i] = palette[i].Value;
}

// Gives SettingsKind the colour set as the default for a whole record, header included.
void Default(StoredPalette& stored)
{
    SetColours(stored, ToPalette(ColourDefault));
}

constexpr SettingsKind PaletteKind("5.00-PALETTE", SettingsPart{25, 1, Without::Defaults, Default});

bool SaveBuiltIn(std::string_view path, const Colours& colours)
{
    // Reduces the filecode to a bool; the reason for a failure is lost to the caller.
    return savePalette(path, ToPalette(colours)) == filecode::Done;
}

} // namespace

void defaultPaletteHdr0x01(tWPALETTEHDR0x01_tag& header)
{
    header = {.Version = 1};
}

void loadDefaultPalette(Palette& palette, DefaultPalette which)
{
    // Any value other than Colour gives the grey set.
    palette = ToPalette(which == DefaultPalette::Colour ? ColourDefault : GreyDefault);
}

int loadPalette(std::string_view path, Palette& palette)
{
    StoredPalette stored;
    const int code = PaletteKind.Load(path, stored);
    // The colours of an older file are not used: the default set takes their place. The code is
    // still returned, so the caller can tell this from a normal load.
    if (code == filecode::OlderVersion)
        Default(stored);
    // Runs whatever the code is, so the caller's previous colours do not survive a failed load.
    for (size_t i = 0; i < palette.size(); ++i)
        palette[i] = TColor(stored.Colours[i]);
    return code;
}

int savePalette(std::string_view path, const Palette& palette)
{
    StoredPalette stored;
    SetColours(stored, palette);
    return PaletteKind.Save(path, stored);
}

bool SaveWhiteOnBluePal(std::string_view path)
{
    return SaveBuiltIn(path, WhiteOnBlue);
}

bool SaveBlueOnWhitePal(std::string_view path)
{
    return SaveBuiltIn(path, BlueOnWhite);
}

bool SaveBlackOnWhitePal(std::string_view path)
{
    return SaveBuiltIn(path, BlackOnWhite);
}

bool SaveMaroonOnWhitePal(std::string_view path)
{
    return SaveBuiltIn(path, MaroonOnWhite);
}

bool SaveYellowOnMaroonPal(std::string_view path)
{
    return SaveBuiltIn(path, YellowOnMaroon);
}

bool SaveYellowOnBluePal(std::string_view path)
{
    return SaveBuiltIn(path, YellowOnBlue);
}
