#include "info/pollscreens/plain_text.h"

#include <algorithm>
#include <charconv>

namespace {

// Breaks at blanks and behind hyphens. A word that is wider than the line has one to itself.
std::vector<std::string> Wrapped(std::string_view text, int width, const TFont& font)
{
    std::vector<std::string> lines(1);
    bool blank = false; // before the next word
    while (!text.empty()) {
        if (uint8_t(text.front()) <= ' ') {
            if (text.front() == '\r' || text.front() == '\n')
                lines.emplace_back();
            blank = true;
            text.remove_prefix(1);
            continue;
        }
        size_t end = 1;
        while (end < text.size() && uint8_t(text[end]) > ' ' && (text[end - 1] != '-' || end < 3))
            ++end;
        const std::string word(text.substr(0, end));
        const std::string longer = lines.back().empty() ? word : lines.back() + (blank ? " " : "") + word;
        if (lines.back().empty() || TextWidth(font, longer) <= width)
            lines.back() = longer;
        else
            lines.push_back(word);
        blank = false;
        text.remove_prefix(end);
    }
    return lines;
}

} // namespace

void DrawFitted(TDC& dc, std::string_view text, const TRect& box, ScreenFont font, TColor color, TextAlign align)
{
    if (text.empty() || box.IsEmpty())
        return;
    while (TextWidth(font.Font(), text) > box.Width() && font.Shrink()) {
    }
    dc.SetFont(font.Font());
    dc.SetTextColor(color);
    dc.DrawText(
        text, box,
        {.Horizontal = align, .Vertical = VertAlign::Middle, .SingleLine = true, .Ellipsis = true, .Clip = false});
}

bool AllFit(std::span<const std::string> texts, TSize room, const TFont& font)
{
    return std::ranges::all_of(texts, [&](const std::string& text) {
        const std::vector<std::string> lines = Wrapped(text, room.cx, font);
        return int(lines.size()) * MetricsOf(font).Height <= room.cy &&
               std::ranges::all_of(lines, [&](const std::string& line) { return TextWidth(font, line) <= room.cx; });
    });
}

ScreenFont FontForAll(std::span<const std::string> texts, TSize room, ScreenFont font)
{
    while (!AllFit(texts, room, font.Font()) && font.Shrink()) {
    }
    return font;
}

int WrappedHeight(std::string_view text, int width, const TFont& font)
{
    return int(Wrapped(text, width, font).size()) * MetricsOf(font).Height;
}

void DrawWrapped(TDC& dc, std::string_view text, const TRect& box, TextAlign horizontal, VertAlign vertical)
{
    std::vector<std::string> lines = Wrapped(text, box.Width(), dc.Font());
    const int height = dc.Metrics().Height;
    const size_t most = size_t(std::max(1, box.Height() / height));
    if (lines.size() > most) {
        lines.resize(most);
        lines.back() += '\x85';
    }
    int y = box.top + (vertical == VertAlign::Middle ? (box.Height() - int(lines.size()) * height) / 2 : 0);
    for (const std::string& line : lines) {
        dc.DrawText(line, {box.left, y, box.right, y + height},
                    {.Horizontal = horizontal, .SingleLine = true, .Ellipsis = true, .Clip = false});
        y += height;
    }
}

std::string ShortNumber(double number)
{
    char text[32]; // with a point in every country, as all figures
    return {text, std::to_chars(text, std::end(text), number, std::chars_format::general, 6).ptr};
}
