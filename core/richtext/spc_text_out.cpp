/*
 * Draws a label in a rectangle by stages: Load reads and arranges it, GetFittedSize shrinks it
 * step by step, and Cut ends it with dots if it still does not fit. The stages share Text, Layout
 * and Rules. Each public call that takes a label loads it afresh, so earlier shrinking or cutting
 * does not carry over, and settings must be made before that call.
 */
#include "core/richtext/spc_text_out.h"

#include "core/richtext/rtf/label_reader.h"
#include "core/util/meeting/screen_zoom.h"

#include <algorithm>

void SpcTextOut::DrawText(TDC& dc, std::string_view label, const TRect& box)
{
    GetFittedSize(label, box);
    if (!Layout.Fits())
        Cut();
    Paint(dc);
}

void SpcTextOut::DrawLines(TDC& dc, std::string_view label, const TRect& box, int first, int next)
{
    Load(label, box);
    const int from = Layout.Lines()[size_t(first)].Chars.From, to = Layout.Lines()[size_t(next - 1)].Chars.To;
    Text.Replace({to, Text.Length()}, {}, {});
    Text.Replace({0, from}, {}, {});
    Layout.Arrange(Rules);
    Paint(dc);
}

void SpcTextOut::Paint(TDC& dc) const
{
    TDCSaver saver(dc);
    dc.ClipTo(Rules.Box);
    if (!Transparent)
        dc.FillRect(Rules.Box, BackgroundColor());
    Layout.Paint(dc, {.Background = Background, .Palette = *Palette});
}

TSize SpcTextOut::GetSize(std::string_view label, const TRect& box)
{
    Load(label, box);
    return Layout.Size();
}

TSize SpcTextOut::GetFittedSize(std::string_view label, const TRect& box)
{
    Load(label, box);
    while (!Layout.Fits() && Shrink())
        Layout.Arrange(Rules);
    return Layout.Size();
}

void SpcTextOut::SetDefaultFont(const LOGFONT& font)
{
    Text.Fonts.SetDefaultFont(font);
    Text.Default.Height = font.Height;
    Text.Default.Style = uint8_t(LogToStyle(font));
}

void SpcTextOut::SetDefaultColor(int text, int background)
{
    Text.Default.Color = uint8_t(std::clamp(text, 0, _ScreenColorSize - 1));
    Background = std::clamp(background, 0, _ScreenColorSize - 1);
}

void SpcTextOut::SetJustification(VertAlign vertical, TextAlign horizontal)
{
    Rules.Vertical = vertical;
    Rules.Horizontal = horizontal;
}

void SpcTextOut::Load(std::string_view label, const TRect& box)
{
    LabelReader(Text, Locks).SetTextFormatted(label);
    if (!Lead.empty())
        Text.Replace({0, 0}, Lead, std::vector(Lead.size(), Text.Format(0)));
    Rules.Box = box;
    Rules.Zoom = Rules.Twips ? 1 : ScreenZoom();
    Layout.Arrange(Rules);
}

// Behind the last line that shows whole; the first shows in any case.
void SpcTextOut::Cut()
{
    constexpr std::string_view dots = "...";
    const std::vector<LineInfo>& lines = Layout.Lines();
    const auto shows = [&](const LineInfo& line) { return line.Bounds().bottom <= Rules.Box.bottom; };
    auto cut = std::ranges::find_if_not(lines, shows);
    if (cut == lines.begin() && cut != lines.end())
        ++cut;
    // No line is left to drop, as when the text is only too wide or has a single line.
    if (cut == lines.end())
        return;
    const int end = Layout.EndOf(int(cut - lines.begin()) - 1);
    // The dots replace up to three characters, but none of an earlier line: a line from 40 that
    // ends at 60 is cut at 57, one that ends at 42 is cut at 40.
    const int from = std::max((cut - 1)->Chars.From, end - int(dots.size()));
    Text.Replace({from, Text.Length()}, dots, std::vector(dots.size(), Text.Format(from)));
    Layout.Arrange(Rules);
}

// One standard size smaller; not at all when one of the characters has no smaller size.
bool SpcTextOut::Shrink()
{
    auto smaller = [](const CharFormat& format) { return SmallerFontSize(format.Height, SizeUnit::ScreenHeight); };
    // All formats are tested before one is changed, so a refusal leaves the sizes as they were.
    if (std::ranges::any_of(Text.Formats(), [&](const CharFormat& format) { return smaller(format) == 0; }))
        return false;
    Text.ChangeEveryFormat([&](CharFormat& format) { format.Height = smaller(format); });
    return true;
}
