/*
 * Keeps a label as characters with formats, lays it out for the window and paints it. The setters
 * here change Content or Rules and then call CheckLines, which takes the rectangle and zoom anew,
 * arranges the lines and asks for a repaint. Paint and the line queries use that layout. Modified
 * must be set before CheckLines, because only an unmodified text is shrunk to fit.
 */
#include "core/richtext/spc_static.h"

#include "core/richtext/rtf/label_reader.h"
#include "core/util/meeting/screen_zoom.h"

#include <algorithm>

namespace {

template <class Part>
bool Differs(const RichText& text, TextRange range, Part part)
{
    // An empty range or one of a single character never enters the loop, so no format is read and
    // nothing differs.
    for (int at = range.From + 1; at < std::min(range.To, text.Length()); ++at)
        if (part(text.Format(at)) != part(text.Format(range.From)))
            return true;
    return false;
}

} // namespace

SpcStatic::SpcStatic(TWindow* parent, uint32_t id, const TRect& bounds) : TControl(parent, id, {}, bounds)
{
    Rules.EmptyTextHasLine = true;
}

void SpcStatic::SetTextFormatted(std::string_view label)
{
    LabelReader(Content, Locks).SetTextFormatted(label);
    Modified = false;
    CheckLines();
}

void SpcStatic::SetText(std::string_view plain)
{
    Content.Clear();
    Content.Insert(plain);
    Modified = false;
    CheckLines();
}

void SpcStatic::Clear()
{
    Content.Clear();
    Modified = false;
    CheckLines();
}

std::optional<TextRange> SpcStatic::CharsOf(int line) const
{
    // CaretLine is -1, so it must be turned into a real line before the check below refuses
    // negative numbers.
    if (line == CaretLine)
        line = GetLineFromPos(Content.Caret());
    if (line < 0 || line >= GetNumLines())
        return std::nullopt;
    return Layout.Lines()[size_t(line)].Chars;
}

int SpcStatic::GetLineIndex(int line) const
{
    const std::optional<TextRange> chars = CharsOf(line);
    return chars ? chars->From : -1;
}

const CharFormat& SpcStatic::GetAttrAtPos(int position) const
{
    return Content.Length() == 0 ? Content.Typing : Content.Format(position);
}

int SpcStatic::GetStyleChange() const
{
    int mixed = 0;
    for (int bit : {style::Bold, style::Italic, style::Underline, style::StrikeOut})
        if (Differs(Content, Content.GetSelection(), [bit](const CharFormat& format) { return format.Style & bit; }))
            mixed |= bit;
    return mixed;
}

bool SpcStatic::GetFontChange(TextRange range) const
{
    return Differs(Content, range, [](const CharFormat& format) { return format.Font; });
}

bool SpcStatic::GetSizeChange(TextRange range) const
{
    return Differs(Content, range, [](const CharFormat& format) { return format.Height; });
}

void SpcStatic::SetDefaultFont(const LOGFONT& font)
{
    Content.Fonts.SetDefaultFont(font);
    Content.Default.Height = font.Height;
    Content.Default.Style = uint8_t(LogToStyle(font));
    // Characters already there keep their formats; only an empty text takes the new default for
    // what is typed next.
    if (Content.Length() == 0)
        Content.Typing = Content.Default;
    CheckLines();
}

void SpcStatic::SetDefaultColor(int text, int background, int third)
{
    auto bounded = [](int color) { return std::clamp(color, 0, _ScreenColorSize - 1); };
    // The old colours are copied before anything changes, and each format is looked up once.
    // Swapping text 0 and background 15 thus turns 0 into 15 and 15 into 0 without a second
    // change. Where two old colours are the same, the first entry counts, so text goes before
    // background.
    const struct
    {
        int Before, After;
    } changes[] = {
        {Content.Default.Color, bounded(text)}, {Background, bounded(background)}, {ThirdColor, bounded(third)}};
    Content.ChangeEveryFormat([&](CharFormat& format) {
        auto change = std::ranges::find(changes, format.Color, [](auto& one) { return one.Before; });
        if (change != std::end(changes))
            format.Color = uint8_t(change->After);
    });
    Content.Default.Color = uint8_t(changes[0].After);
    Background = changes[1].After;
    ThirdColor = changes[2].After;
    CheckLines();
}

void SpcStatic::AllowLineObjects(bool on)
{
    Rules.ItemLabels = on;
    CheckLines();
}
void SpcStatic::SetNumbersUsed(bool on)
{
    Rules.Numbers = on;
    CheckLines();
}
void SpcStatic::SetZeroFlag(bool on)
{
    Rules.FromZero = on;
    CheckLines();
}
void SpcStatic::AllowIdObject(std::optional<std::string> text)
{
    Rules.Identifier = std::move(text);
    CheckLines();
}
void SpcStatic::SetTwipMode(bool on)
{
    Rules.Twips = on;
    CheckLines();
}
void SpcStatic::SetMargins(const TRect& box)
{
    Margins = box;
    CheckLines();
}

void SpcStatic::SetupWindow()
{
    TControl::SetupWindow();
    CheckLines();
}

bool SpcStatic::Find(TMessage& message)
{
    static constexpr TResponse<SpcStatic> table[] = {
        OnMessage<SpcStatic, &SpcStatic::CheckLines>(msg::Size),
    };
    return Answer(table, *this, message) || TControl::Find(message);
}

void SpcStatic::Paint(TDC& dc, bool, const TRect& area)
{
    dc.FillRect(area, _ScreenColors[size_t(Background)]);
    Layout.Paint(
        dc, {.Background = Background, .Selection = Content.GetSelection(), .SelectionGround = Content.Default.Color});
    if (Content.Length() == 0 && !Hint.empty() && !Layout.Lines().empty())
        PaintHint(dc);
}

void SpcStatic::PaintHint(TDC& dc) const
{
    constexpr int hintHeight = -18;
    const LineInfo& line = Layout.Lines().front();
    const TFont font = Zoomed({.Height = hintHeight, .Italic = true}, Rules.Zoom);
    dc.SetFont(font);
    dc.SetTextColor(TColor(0x80, 0x80, 0x80));
    // The font height is negative, so subtracting half of it moves the hint to the right: -18
    // gives 9.
    dc.DrawText(Hint, {line.At.x - font.Height / 2, line.At.y, Rules.Box.right, line.At.y + line.Size.cy},
                {.Vertical = VertAlign::Middle, .SingleLine = true, .Ellipsis = true});
}

void SpcStatic::CheckLines()
{
    Rules.Box = GetEditRect();
    Rules.Zoom = ScreenZoom(*this);
    Layout.Arrange(Rules);
    // What was written on a wider screen is shown smaller here. Its sizes stay until it is edited.
    const double least = Rules.Box.IsEmpty() ? Rules.Zoom : Rules.Zoom / 2;
    // Rules.Zoom restarts from the screen's value on each call, so shrinking does not add up. From
    // 1.0, thirteen steps give 0.51 and a fourteenth 0.49, where the loop stops even if the text
    // still does not fit. An empty rectangle sets the limit to the full zoom, so nothing is
    // shrunk.
    while (!Modified && !Layout.Fits() && Rules.Zoom > least) {
        Rules.Zoom *= 0.95;
        Layout.Arrange(Rules);
    }
    Invalidate();
}
