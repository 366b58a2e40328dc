/*
 * Breaks a text into lines, gives each a place in a box, and draws them. Arrange does the whole
 * calculation and has to run before positions are asked for or Paint is called: Measure fills
 * Advance and Metrics with one entry per character, NextLine and Add build Table from them, and
 * the last steps move the finished lines. The position queries and Paint then only read these
 * tables. The text is referred to, not copied, so a change to it makes them stale.
 */
#include "core/richtext/text_layout.h"

#include "core/util/meeting/screen_zoom.h"

#include <algorithm>

namespace {

constexpr int TwipsPerPixel = 1440 / ScreenPixelsPerInch;
constexpr int TabInBlanks = 4;

bool EndsLine(char c)
{
    return c == RichText::ItemEnd || c == RichText::LineBreak;
}
bool IsBlank(char c)
{
    return c == ' ' || c == '\t' || c == '\v' || c == '\f';
}

int WidthOf(char c, const TFontMetrics& metrics)
{
    if (EndsLine(c))
        return 0;
    // The cast matters where char is signed: a character above 127 would otherwise index before
    // the table.
    return c == '\t' ? TabInBlanks * metrics.Width[' '] : metrics.Width[uint8_t(c)];
}

} // namespace

void TextLayout::Arrange(const LayoutRules& rules)
{
    Rules = rules;
    Table.clear();
    Extent = {};
    Inside = true;
    Measure();
    Gutter = GutterWidth();
    PostfixWidth = rules.Postfixes.empty() ? 0 : TextWidth(FontOf(Text.Format(0)), "188.8%");

    int width = rules.Box.Width() - Gutter - PostfixWidth;
    // Ends even in a box without room, because NextLine takes at least one character while there
    // is text.
    for (int from = 0; from < Text.Length(); from = Table.back().Chars.To)
        Add(NextLine(from, width));
    bool open = Text.Length() == 0 ? rules.EmptyTextHasLine : EndsLine(Text.Chars().back());
    if (open)
        Add(NextLine(Text.Length(), width));
    // The order counts: TurnItemsOver starts from the top that Align set, and SpreadItems from the
    // places that both left.
    Align();
    if (rules.LastItemOnTop)
        TurnItemsOver();
    if (rules.ItemLabels && rules.Vertical == VertAlign::Top && !rules.Twips)
        SpreadItems();
}

void TextLayout::Measure()
{
    Advance.clear();
    Metrics.clear();
    // Looks the font up only where the format changes. Metrics keeps the pointers, so what
    // MetricsOf refers to must live as long as the layout uses it.
    const TFontMetrics* metrics = nullptr;
    for (int i = 0; i < Text.Length(); ++i) {
        if (i == 0 || Text.Format(i) != Text.Format(i - 1))
            metrics = &MetricsOf(FontOf(Text.Format(i)));
        Metrics.push_back(metrics);
        Advance.push_back(WidthOf(Text.Chars()[size_t(i)], *metrics));
    }
}

// Breaks behind the last blank that fits, or inside a word that fills the line by itself.
LineInfo TextLayout::NextLine(int from, int width) const
{
    LineInfo line{.Chars = {from, from}};
    int blank = 0, widthToBlank = 0; // the position behind the last blank, and the width up to there
    int& to = line.Chars.To;
    for (; to < Text.Length(); ++to) {
        char c = Text.Chars()[size_t(to)];
        int next = line.Size.cx + Advance[size_t(to)];
        // With a width of 50 and characters of 10 each, "ab cdef" reaches 60 at the "e" and goes
        // back to 3, so "ab " is the line, 30 wide, and "cdef" comes next.
        if (next > width && to > from) {
            if (blank) {
                to = blank;
                line.Size.cx = widthToBlank;
            }
            break;
        }
        line.Size.cx = next;
        if (EndsLine(c)) {
            ++to;
            break;
        }
        if (IsBlank(c)) {
            blank = to + 1;
            widthToBlank = next;
        }
    }

    int below = 0;
    auto count = [&](const TFontMetrics& metrics, char c) {
        line.Ascent = std::max(line.Ascent, metrics.Ascent);
        below = std::max(below, metrics.Descent + (EndsLine(c) ? metrics.ExternalLeading : 0));
    };
    for (int i = from; i < to; ++i)
        count(*Metrics[size_t(i)], Text.Chars()[size_t(i)]);
    if (line.Chars.IsEmpty())
        count(MetricsOf(FontOf(Text.Length() == 0 ? Text.Typing : Text.Format(from))), RichText::ItemEnd);
    line.Size.cy = line.Ascent + below;
    return line;
}

int TextLayout::GutterWidth() const
{
    if (Rules.Identifier) {
        TFont font = FontOf(Text.Format(0));
        return std::max(TextWidth(font, "WW-"), TextWidth(font, *Rules.Identifier));
    }
    if (!Rules.ItemLabels)
        return 0;
    int width = 0;
    for (int item = 0; item < Text.GetItemCount(); ++item)
        width = std::max(width, TextWidth(FontOf(Text.Format(Text.Item(item).From)), "10. "));
    return width;
}

void TextLayout::Add(LineInfo line)
{
    int top = Rules.Box.top + Extent.cy;
    // The number rises only behind an item end; a wrapped line or one after a line break stays in
    // its item. From is at least 1 here, as the line before took a character.
    line.Item =
        Table.empty() ? 0 : Table.back().Item + (Text.Chars()[size_t(line.Chars.From) - 1] == RichText::ItemEnd);
    line.FirstOfItem = Table.empty() || line.Item != Table.back().Item;
    line.At = {Rules.Box.left + Gutter, top};
    line.Prefix = {Rules.Box.left, top};
    line.Postfix = {Rules.Box.right - PostfixWidth, top};
    Extent.cx = std::max(Extent.cx, line.Size.cx + Gutter);
    Extent.cy += line.Size.cy;
    // Looks at the height alone, and stays false once a line has gone below the box.
    Inside &= top + line.Size.cy <= Rules.Box.bottom;
    Table.push_back(line);
}

// Without the blanks at its end, which would push a centred line off the middle.
int TextLayout::WidthSeen(const LineInfo& line) const
{
    int width = line.Size.cx;
    for (size_t i = size_t(line.Chars.To); i-- > size_t(line.Chars.From);) {
        if (!IsBlank(Text.Chars()[i]) && !EndsLine(Text.Chars()[i]))
            break;
        width -= Advance[i];
    }
    return width;
}

void TextLayout::Align()
{
    auto shift = [](int room, bool middle, bool end) { return middle ? room / 2 : end ? room : 0; };
    int down = shift(std::max(0, Rules.Box.Height() - Extent.cy), Rules.Vertical == VertAlign::Middle,
                     Rules.Vertical == VertAlign::Bottom);
    for (LineInfo& line : Table) {
        int right = shift(Rules.Box.Width() - Gutter - WidthSeen(line), Rules.Horizontal == TextAlign::Center,
                          Rules.Horizontal == TextAlign::Right);
        for (TPoint* point : {&line.At, &line.Prefix, &line.Postfix})
            *point = point->Moved(right, down);
    }
}

void TextLayout::TurnItemsOver()
{
    // Goes from the last item to the first but keeps the lines within an item in order: with lines
    // of 20, an item of two lines and then one of a single line, the second item goes to 0 and the
    // first to 20 and 40. Table itself keeps its order, which LineAt needs.
    int top = Table.empty() ? 0 : Table.front().At.y;
    for (size_t end = Table.size(); end > 0;) {
        size_t first = end - 1;
        while (!Table[first].FirstOfItem)
            --first;
        for (size_t i = first; i < end; ++i) {
            Table[i].At.y = Table[i].Prefix.y = Table[i].Postfix.y = top;
            top += Table[i].Size.cy;
        }
        end = first;
    }
}

// Choices stand apart, as far as the box has room for it.
void TextLayout::SpreadItems()
{
    const int last = Table.empty() ? 0 : Table.back().Item;
    if (last == 0)
        return;
    // With 100 left, 4 items and lines of 20, there would be 25 for each, but 12 is the limit, so
    // the items move by 0, 12, 24 and 36. Without room left the gap is 0.
    const int gap = std::clamp((Rules.Box.Height() - Extent.cy) / (last + 1), 0, Table.front().Size.cy * 3 / 5);
    for (LineInfo& line : Table)
        for (TPoint* point : {&line.At, &line.Prefix, &line.Postfix})
            point->y += gap * (Rules.LastItemOnTop ? last - line.Item : line.Item);
    Extent.cy += gap * last;
}

int TextLayout::LineAt(int position) const
{
    auto after = std::ranges::upper_bound(Table, position, {}, [](const LineInfo& line) { return line.Chars.From; });
    return std::max(0, int(after - Table.begin()) - 1);
}

TPoint TextLayout::PointAt(int position) const
{
    if (Table.empty())
        return Rules.Box.TopLeft();
    const LineInfo& line = Table[size_t(LineAt(position))];
    TPoint at = line.At;
    for (int i = line.Chars.From; i < std::min(position, line.Chars.To); ++i)
        at.x += Advance[size_t(i)];
    return at;
}

int TextLayout::NearestOn(int line, int x) const
{
    const LineInfo& on = Table[size_t(line)];
    int left = on.At.x;
    for (int i = on.Chars.From; i < EndOf(line); ++i) {
        int width = Advance[size_t(i)];
        // A point in the left half belongs before the character: with left 10 and width 7, 13
        // gives i and 14 goes on.
        if (x < left + (width + 1) / 2)
            return i;
        left += width;
    }
    return EndOf(line);
}

int TextLayout::PositionAt(TPoint point) const
{
    if (Table.empty())
        return 0;
    auto below = std::ranges::find_if(Table, [&](const LineInfo& line) { return point.y < line.Bounds().bottom; });
    return NearestOn(int(std::min(below, Table.end() - 1) - Table.begin()), point.x);
}

int TextLayout::EndOf(int line) const
{
    const LineInfo& on = Table[size_t(line)];
    bool last = size_t(line) + 1 == Table.size();
    // To of a line is already the start of the next, where LineAt would put it, so only the last
    // line may return it.
    return last ? on.Chars.To : std::max(on.Chars.From, on.Chars.To - 1);
}

TFont TextLayout::FontOf(const CharFormat& format) const
{
    LOGFONT font = Text.Fonts[format.Font];
    StyleToLog(format.Style, font);
    font.Height = Rules.Twips ? format.Height * TwipsPerPixel : format.Height;
    return Zoomed(ToFont(font), Rules.Zoom);
}

std::string TextLayout::ItemLabel(int item) const
{
    if (Rules.Numbers)
        return std::to_string(item + (Rules.FromZero ? 0 : 1)) + ".";
    return std::string(1, char('A' + item % 26)) + ".";
}

void TextLayout::Paint(TDC& dc, const Colors& colors) const
{
    TDCSaver saver(dc);
    dc.SetOpaque(false);
    for (const LineInfo& line : Table) {
        TColor color = colors.Palette[Text.Format(line.Chars.From).Color];
        if (Rules.ItemLabels && line.FirstOfItem)
            PaintBeside(dc, line, line.Prefix, ItemLabel(line.Item), color);
        else if (Rules.Identifier && line.Chars.From == 0)
            PaintBeside(dc, line, line.Prefix, *Rules.Identifier, color);
        PaintLine(dc, line, colors);
        if (line.FirstOfItem && size_t(line.Item) < Rules.Postfixes.size()) {
            const PostFixItem& postfix = Rules.Postfixes[size_t(line.Item)];
            PaintBeside(dc, line, line.Postfix, postfix.Text, colors.Palette[size_t(postfix.Color) % _ScreenColorSize]);
        }
    }
}

void TextLayout::PaintBeside(TDC& dc, const LineInfo& line, TPoint at, const std::string& text, TColor color) const
{
    TFont font = FontOf(Text.Format(line.Chars.From));
    font.Underline = font.StrikeOut = false; // these mean the words
    dc.SetFont(font);
    dc.SetTextColor(color);
    // Lowers the text to the line's base: a line ascent of 20 and a font ascent of 12 give 8.
    // SetFont comes first because the metrics are those of the chosen font.
    dc.TextOut(at.Moved(0, line.Ascent - dc.Metrics().Ascent), text);
}

// Characters that look alike are drawn together.
void TextLayout::PaintLine(TDC& dc, const LineInfo& line, const Colors& colors) const
{
    TextRange shown = line.Chars;
    if (!shown.IsEmpty() && EndsLine(Text.Chars()[size_t(shown.To) - 1]))
        --shown.To;

    int x = line.At.x;
    for (int from = shown.From, to = from; from < shown.To; from = to) {
        const CharFormat& format = Text.Format(from);
        bool selected = colors.Selection.Contains(from);
        int width = 0;
        while (to < shown.To && Text.Format(to) == format && colors.Selection.Contains(to) == selected)
            width += Advance[size_t(to++)];
        if (selected)
            dc.FillRect({{x, line.At.y}, {width, line.Size.cy}}, colors.Palette[size_t(colors.SelectionGround)]);
        dc.SetFont(FontOf(format));
        dc.SetTextColor(colors.Palette[size_t(selected ? colors.Background : format.Color)]);
        dc.TextOut({x, line.At.y + line.Ascent - Metrics[size_t(from)]->Ascent},
                   std::string_view(Text.Chars()).substr(size_t(from), size_t(to - from)),
                   std::span(Advance).subspan(size_t(from), size_t(to - from)));
        x += width;
    }
}
