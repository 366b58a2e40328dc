#include "info/pollscreens/screen_ink.h"

#include "core/richtext/spc_text_out.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/meeting/screen_zoom.h"

namespace {

// Numbers of `_BWColors`.
constexpr int White = 15, Black = 0, BarGrey = 11;
constexpr int BandGreys[] = {13, 9, 5};

constexpr int LargestPoints = 200, PlainPoints = 14;

} // namespace

ScreenTables::ScreenTables() : ScreenTables(_MtgLookFeel.Fonts, _ScreenColors) {}

TFont ScreenFont::Font() const
{
    TFont font = ToFont(FontDescToLogFont(Desc));
    font.Turn = 0;
    return Zoomed(font);
}

int ScreenFont::LineHeight() const
{
    return MetricsOf(Font()).Height;
}

bool ScreenFont::Shrink()
{
    const int smaller = SmallerFontSize(Desc.Size, SizeUnit::Points);
    if (smaller)
        Desc.Size = int16_t(smaller);
    return smaller != 0;
}

ScreenInk::ScreenInk(const ScreenTables& tables, bool blackAndWhite)
    : Tables(tables), BlackAndWhite(blackAndWhite || tables.Colors == _BWColors)
{
}

TColor ScreenInk::Pick(int color, int grey) const
{
    return BlackAndWhite ? _BWColors[size_t(grey)] : Tables.Colors[size_t(std::clamp(color, 0, _ScreenColorSize - 1))];
}

TColor ScreenInk::Ground(int color) const
{
    return Pick(color, White);
}

TColor ScreenInk::Text(int color) const
{
    return Pick(color, Black);
}

TColor ScreenInk::Bar(int color) const
{
    return Pick(color, BarGrey);
}

TColor ScreenInk::Band(int color, int band) const
{
    return Pick(color, BandGreys[std::clamp(band, 0, 2)]);
}

// The table comes from a file: a font that is missing, or of a size that cannot be drawn, is a plain one.
tWFONTDESC_tag ScreenInk::Desc(int font) const
{
    if (font >= 0 && size_t(font) < Tables.Fonts.size()) {
        const tWFONTDESC_tag& desc = Tables.Fonts[size_t(font)];
        if (desc.Size > 0 && desc.Size <= LargestPoints)
            return desc;
    }
    return {.Font = DefaultLogFont(400), .Size = PlainPoints};
}

void ScreenInk::Prepare(SpcTextOut& label, int color, int font, bool uniform) const
{
    EdtImportLocks locks = stdLockSetForList(uniform);
    locks.Color = BlackAndWhite;
    label.SetImportLocks(locks);
    label.SetColorTable(BlackAndWhite ? _BWColors : Tables.Colors);
    label.SetDefaultColor(BlackAndWhite ? Black : color, White);
    label.SetDefaultFont(Desc(font));
    label.SetTransparent(true);
}
