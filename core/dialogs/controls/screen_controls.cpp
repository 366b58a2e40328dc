/*
 * Draws single lines of text, and lines or frames, in colours of the meeting's palette. The
 * setters store what Paint uses later. The text is zoomed on each paint, while the font that is
 * stored stays without zoom.
 */
#include "core/dialogs/controls/screen_controls.h"

#include "core/richtext/font_sizes.h"
#include "core/util/meeting/screen_colors.h"
#include "core/util/meeting/screen_zoom.h"

void ZTStatic::SetText(std::string_view text)
{
    SetTitle(text);
    Invalidate();
}

void ZTStatic::SetDefaultColor(int text, int background)
{
    TextColor = ScreenColor(text);
    SetBackground(ScreenColor(background));
}

void ZTStatic::SetFontTable(std::span<const tWFONTDESC_tag> fonts, int number)
{
    // A number outside the table leaves the font as it is.
    if (number >= 0 && size_t(number) < fonts.size())
        SetFont(ToFont(fonts[size_t(number)].Font));
}

void ZTStatic::SetJustification(VertAlign vertical, TextAlign horizontal)
{
    Vertical = vertical;
    Horizontal = horizontal;
}

// A text with no room for it shows its beginning.
void ZTStatic::Paint(TDC& dc, bool, const TRect&)
{
    dc.SetTextColor(TextColor);
    dc.SetFont(Zoomed(Font(), ScreenZoom(*this)));
    // Measured after SetFont, since the size depends on the zoomed font.
    const TSize text = dc.TextExtent(Title());
    TRect place = ClientRect();
    // Makes room for the full height, so that aligning cannot push the top of the text out of the
    // control: 10 high with a text of 16 becomes 16.
    place.bottom = std::max(place.bottom, text.cy);
    dc.DrawText(Title(), place,
                {.Horizontal = text.cx > place.right ? TextAlign::Left : Horizontal,
                 .Vertical = Vertical,
                 .SingleLine = true,
                 .Ellipsis = true});
}

void DividerLine::SetBorder(bool on)
{
    Shape = on ? Look::Border : Look::Frame;
    // With a border the window style draws the edge, and Paint draws nothing. Without it the style
    // is taken away and Paint draws a frame; the plain line of the start does not come back.
    ChangeStyle(WindowStyle::SunkenEdge, on ? WindowStyle::SunkenEdge : WindowStyle::None);
}

void DividerLine::Paint(TDC& dc, bool, const TRect&)
{
    if (Shape == Look::Line)
        dc.FillRect(ClientRect(), ScreenColor(ColorIndex));
    else if (Shape == Look::Frame)
        dc.FrameRect(ClientRect(), ScreenColor(ColorIndex));
}
