/*
 * Breaks a help text and its items into words and gives each a rectangle, so that painting and hit
 * testing need no further measuring. `LayOutPage` runs one `Filler` over the main text and then
 * over the items; `Add` takes a text from its title to its last paragraph, `Fill` cuts the parts
 * at blanks, and `Place` sets the gathered words on a line. `Page.Size.cy` is the running vertical
 * position throughout, so the calls must come in reading order.
 */
#include "notes/page_layout.h"

#include <algorithm>

namespace {

TFont Changed(TFont font, int percent, bool bold, bool underline = false)
{
    font.Height = font.Height * percent / 100;
    font.Bold = bold;
    font.Underline = underline;
    return font;
}

class Filler
{
public:
    // One body line's height is the margin at the top, left and right. `Right` is computed from
    // `Line`, so `Line` has to stay declared before it.
    Filler(const PageFonts& fonts, int width) : Fonts(fonts), Line(MetricsOf(fonts.Body).Height), Right(width - Line)
    {
        Page.Size.cy = Line;
    }

    void Add(const HelpText& text, const TFont& title, int indent)
    {
        Page.Top[text.Topic] = Page.Size.cy;
        Fill({{text.Title}}, title, 0);
        // With the fonts of a pop-up, title and heads are equal, so heads get the wider gap too.
        Page.Size.cy += title == Fonts.Title ? Line / 2 : 2;
        for (size_t i = 0; i < text.Paragraphs.size(); ++i) {
            const HelpParagraph& paragraph = text.Paragraphs[i];
            if (paragraph.Point) {
                int size = std::max(4, Line / 4), x = Line + indent + Line / 4, y = Page.Size.cy + (Line - size) / 2;
                Page.Marks.push_back({{x, y}, TSize{size, size}});
            }
            Fill(paragraph.Parts, Fonts.Body, indent + (paragraph.Point ? Line : 0));
            bool goesOn = paragraph.Point && i + 1 < text.Paragraphs.size() && text.Paragraphs[i + 1].Point;
            Page.Size.cy += goesOn ? Line / 4 : Line / 2;
        }
    }

    PageLayout Page;

private:
    // Words that no blank parts stay together: a full stop never begins a line.
    void Fill(const std::vector<HelpPart>& parts, const TFont& font, int indent)
    {
        Left = X = Line + indent;
        Height = MetricsOf(font).Height;
        for (const HelpPart& part : parts) {
            int link = -1;
            if (part.Topic) {
                link = int(Page.Links.size());
                Page.Links.push_back(part.Topic);
            }
            const TFont& drawn = part.Topic ? Fonts.Link : font;
            for (size_t at = 0, end; at < part.Text.size(); at = end) {
                // The blank stays with its word: "see page" gives "see " and "page". Without a
                // blank, `npos` is cut down to the last character.
                end = std::min(part.Text.find(' ', at), part.Text.size() - 1) + 1;
                Together.push_back({{}, part.Text.substr(at, end - at), &drawn, link});
                if (Together.back().Text.ends_with(' '))
                    Place();
            }
        }
        Place();
        Page.Size.cy += Height + 2;
    }

    void Place()
    {
        int width = 0;
        for (const PageLayout::Word& word : Together)
            width += TextWidth(*word.Font, word.Text);
        // A group that starts a line stays there however wide it is. `X > Left` also means that
        // this `Fill` has placed a word, so `back()` exists.
        if (X > Left && X + width > Right) {
            if (PageLayout::Word& last = Page.Words.back(); last.Text.ends_with(' '))
                last.Text.pop_back(); // no underline behind the line's last word
            X = Left;
            Page.Size.cy += Height + 2;
        }
        for (PageLayout::Word& word : Together) {
            int end = X + TextWidth(*word.Font, word.Text);
            word.Place = {X, Page.Size.cy, end, Page.Size.cy + Height};
            X = end;
            // The margin is added to the widest line, so the result can be narrower than the width
            // asked for.
            Page.Size.cx = std::max(Page.Size.cx, end + Line);
            Page.Words.push_back(std::move(word));
        }
        Together.clear();
    }

    const PageFonts& Fonts;
    int Line, Right;
    int Left = 0, X = 0, Height = 0;
    std::vector<PageLayout::Word> Together;
};

} // namespace

PageFonts FontsFor(PageKind kind, const TFont& desktop)
{
    int title = kind == PageKind::Page ? 160 : 110;
    return {Changed(desktop, title, true), Changed(desktop, 110, true), Changed(desktop, 110, false),
            Changed(desktop, 110, false, true)};
}

PageLayout LayOutPage(const HelpText& text, const std::vector<HelpText>& items, const PageFonts& fonts, int width)
{
    Filler filler(fonts, width);
    filler.Add(text, fonts.Title, 0);
    for (const HelpText& item : items)
        filler.Add(item, fonts.Head, MetricsOf(fonts.Body).Height);
    filler.Page.Size.cy += MetricsOf(fonts.Body).Height / 2;
    // A member of a local object is not moved by itself on return.
    return std::move(filler.Page);
}
