// Text in a box: lines, words, alignment.
#include "platform/draw/dc.h"

namespace {

// A single byte, so Shortened can reserve its room by the width of Dots[0] alone.
constexpr std::string_view Dots = "\x85";

// What is drawn of a text: without the "&" of mnemonics, line ends as "\n" or as blanks.
struct Shown
{
    std::string Text;
    std::vector<size_t> Underlined;
};

Shown Prepare(std::string_view text, const TextBox& how)
{
    Shown shown;
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c == '\r') {
            if (i + 1 < text.size() && text[i + 1] == '\n')
                ++i;
            c = '\n';
        }
        // A doubled "&" leaves one, and an "&" at the very end stays. "&Save && e&xit" becomes
        // "Save & exit" with marks at 0 and 8.
        if (how.Mnemonics && c == '&' && i + 1 < text.size()) {
            c = text[++i];
            if (c != '&')
                shown.Underlined.push_back(shown.Text.size());
        }
        shown.Text += c == '\t' || (c == '\n' && how.SingleLine) ? ' ' : c;
    }
    return shown;
}

struct TextLine
{
    size_t Start = 0, Length = 0;
    int Width = 0;
};

// The line that begins at `start`, and where the next one does.
TextLine LineAt(const std::string& text, size_t start, int width, bool wordBreak, const TFontMetrics& metrics,
                size_t& next)
{
    size_t end = std::min(text.find('\n', start), text.size());
    // One past the line end, or past the whole text after the last line, which ends the loop in
    // Lines. A line end that closes the text thus adds no empty line.
    next = end + 1;
    TextLine line{start, end - start, 0};
    size_t blanks = 0; // where the last run of blanks began
    int atBlanks = 0;
    for (size_t i = start; i < end; ++i) {
        if (text[i] == ' ' && (i == start || text[i - 1] != ' ')) {
            blanks = i;
            atBlanks = line.Width;
        }
        line.Width += metrics.Width[uint8_t(text[i])];
        // Blanks may hang over the edge, and a first word too long for the box is not cut. With
        // every character 10 wide and a box of 45, "one two" passes the edge at "t": the line is
        // "one" with width 30, and the next begins at 4.
        if (wordBreak && line.Width > width && text[i] != ' ' && blanks > start) {
            next = std::min(text.find_first_not_of(' ', blanks), text.size());
            return {start, blanks - start, atBlanks};
        }
    }
    return line;
}

std::vector<TextLine> Lines(const std::string& text, int width, const TextBox& how, const TFontMetrics& metrics)
{
    std::vector<TextLine> lines;
    // An empty text still gives one line of width 0, so it has the height of a line.
    for (size_t next = 0; next < text.size() || lines.empty();)
        lines.push_back(LineAt(text, next, width, how.WordBreak && !how.SingleLine, metrics, next));
    return lines;
}

int Left(const TRect& box, int width, TextAlign align)
{
    switch (align) {
    case TextAlign::Center:
        return box.left + (box.Width() - width) / 2;
    case TextAlign::Right:
        return box.right - width;
    case TextAlign::Left:
        break;
    }
    return box.left;
}

int Top(const TRect& box, int height, VertAlign align)
{
    switch (align) {
    case VertAlign::Middle:
        return box.top + (box.Height() - height) / 2;
    case VertAlign::Bottom:
        return box.bottom - height;
    case VertAlign::Top:
        break;
    }
    return box.top;
}

// As much of the line as leaves room for the dots.
std::string Shortened(std::string_view line, int width, const TFontMetrics& metrics)
{
    // The dots are paid for first. With 10 for every character and a box of 45, three characters
    // stay and the whole is 40 wide; a box too narrow even for the dots still gets them.
    int used = metrics.Width[uint8_t(Dots[0])];
    size_t length = 0;
    while (length < line.size() && used + metrics.Width[uint8_t(line[length])] <= width)
        used += metrics.Width[uint8_t(line[length++])];
    return std::string(line.substr(0, length)) += Dots;
}

// Draws the character a second time over the first, in an underlined font, then puts the plain
// font back for what follows.
void UnderlineCharacter(TDC& dc, TPoint at, std::string_view before, char c)
{
    TFont plain = dc.Font(), lined = plain;
    lined.Underline = true;
    dc.SetFont(lined);
    dc.TextOut(at.Moved(dc.TextExtent(before).cx, 0), std::string_view(&c, 1));
    dc.SetFont(plain);
}

void DrawLine(TDC& dc, const Shown& shown, const TextLine& line, const TRect& box, int y, const TextBox& how)
{
    std::string text = shown.Text.substr(line.Start, line.Length);
    size_t whole = text.size(); // characters that dots have not replaced
    if (how.Ellipsis && line.Width > box.Width()) {
        text = Shortened(text, box.Width(), dc.Metrics());
        whole = text.size() - Dots.size();
    }
    const TPoint at{Left(box, dc.TextExtent(text).cx, how.Horizontal), y};
    dc.TextOut(at, text);
    // Marks count through the whole text, so each line picks its own; those in the part that the
    // dots replaced are left out.
    for (size_t mark : shown.Underlined)
        if (mark >= line.Start && mark - line.Start < whole)
            UnderlineCharacter(dc, at, std::string_view(text).substr(0, mark - line.Start), text[mark - line.Start]);
}

} // namespace

int TDC::DrawText(std::string_view text, const TRect& box, const TextBox& how)
{
    const Shown shown = Prepare(text, how);
    const std::vector<TextLine> lines = Lines(shown.Text, box.Width(), how, Metrics());
    const int height = int(lines.size()) * Metrics().Height;

    TDCSaver keep(*this);
    if (how.Clip)
        ClipTo(box);
    int y = Top(box, height, how.Vertical);
    for (const TextLine& line : lines) {
        DrawLine(*this, shown, line, box, y, how);
        y += Metrics().Height;
    }
    return height;
}

TSize TDC::MeasureText(std::string_view text, int width, const TextBox& how) const
{
    // The :: is needed: without it the member's own name would hide the free function.
    return ::MeasureText(Font(), text, width, how);
}

TSize MeasureText(const TFont& font, std::string_view text, int width, const TextBox& how)
{
    const TFontMetrics& metrics = MetricsOf(font);
    TSize size;
    // The same Prepare and Lines as in DrawText, so both break alike. Dots are not considered, and
    // a line that cannot break may come out wider than `width`.
    for (const TextLine& line : Lines(Prepare(text, how).Text, width, how, metrics)) {
        size.cx = std::max(size.cx, line.Width);
        size.cy += metrics.Height;
    }
    return size;
}
