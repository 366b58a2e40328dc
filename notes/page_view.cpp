#include "notes/page_view.h"

#include "platform/draw/colors.h"
#include "platform/window/scroller.h"

#include <algorithm>

namespace {

constexpr int margin = 18, pointIndent = 18, scrollStep = 20;

TFont FontFrom(const TFont& base, int percent, bool bold, bool underline)
{
    TFont font = base;
    font.Height = font.Height * percent / 100;
    font.Bold = bold;
    font.Underline = underline;
    return font;
}

} // namespace

PageView::PageView(TWindow* parent, std::function<void(uint32_t)> follow)
    : TWindow(parent), Follow(std::move(follow)), Title(FontFrom(DialogFont(), 150, true, false)),
      Body(FontFrom(DialogFont(), 110, false, false)), Link(FontFrom(DialogFont(), 110, false, true))
{
    SetStyle(WindowStyle::Visible | WindowStyle::VScroll | WindowStyle::TabStop);
    SetBackground(ColorOf(SystemColor::Window));
    SetScroller(std::make_unique<TScroller>(*this, TSize{1, scrollStep}, TSize{0, 0}));
}

bool PageView::Find(TMessage& message)
{
    using Self = PageView;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
        OnMessage<Self, &Self::EvMouseWheel>(msg::MouseWheel),
        OnMessage<Self, &Self::EvLButtonUp>(msg::LButtonUp),
        OnMessage<Self, &Self::EvSetCursor>(msg::SetCursor),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void PageView::ShowPage(const HelpPage* page)
{
    Page = page;
    Scroller()->ScrollTo({0, 0});
    EvSize();
}

int PageView::HeightFor(int width)
{
    LayOut(width);
    return Height;
}

void PageView::EvSize()
{
    LayOut(ClientRect().Width());
    Scroller()->SetRange({0, (Height + scrollStep - 1) / scrollStep});
    Invalidate();
}

void PageView::LayOut(int width)
{
    Words.clear();
    Points.clear();
    int left = margin, x = left, y = margin;
    auto add = [&](const std::string& text, uint32_t topic, const TFont& font) {
        int line = MetricsOf(font).Height;
        for (size_t at = 0, end; at < text.size(); at = end) {
            size_t blank = text.find(' ', at);
            end = blank == std::string::npos ? text.size() : blank + 1;
            std::string word = text.substr(at, end - at);
            int wide = TextWidth(font, word);
            if (x + wide > width - margin && x > left) {
                x = left;
                y += line + 2;
            }
            Words.push_back({{x, y, x + wide, y + line}, word, topic, &font});
            x += wide;
        }
    };

    if (Page) {
        add(Page->Title, 0, Title);
        y += MetricsOf(Title).Height + 10;
        int line = MetricsOf(Body).Height;
        for (const HelpParagraph& paragraph : Page->Paragraphs) {
            left = x = margin + (paragraph.Point ? pointIndent : 0);
            if (paragraph.Point)
                Points.push_back({margin + 5, y + line / 2 - 2});
            for (const HelpPart& part : paragraph.Parts)
                add(part.Text, part.Topic, part.Topic ? Link : Body);
            y += line + (paragraph.Point ? 5 : 10);
        }
    }
    Height = y + margin;
}

void PageView::Paint(TDC& dc, bool, const TRect& area)
{
    for (const Word& word : Words) {
        if (!word.Place.Touches(area))
            continue;
        dc.SetFont(*word.Font);
        dc.SetTextColor(ColorOf(word.Topic ? SystemColor::Highlight : SystemColor::WindowText));
        dc.TextOut(word.Place.TopLeft(), word.Text);
    }
    dc.SetBrush({ColorOf(SystemColor::WindowText)});
    for (TPoint point : Points)
        dc.Ellipse({point, TSize{5, 5}});
}

const PageView::Word* PageView::LinkAt(TPoint at) const
{
    TPoint origin = Scroller()->PixelOrigin();
    for (const Word& word : Words)
        if (word.Topic && word.Place.Contains(at.Moved(origin.x, origin.y)))
            return &word;
    return nullptr;
}

void PageView::EvLButtonUp(TMouseEvent& event)
{
    if (const Word* link = LinkAt(event.At))
        Follow(link->Topic);
}

void PageView::EvSetCursor(TMouseEvent& event)
{
    SetCursor(LinkAt(event.At) ? CursorShape::Hand : CursorShape::Arrow);
}

void PageView::EvMouseWheel(TMouseEvent& event)
{
    Scroller()->ScrollBy(0, -3 * event.Wheel);
}

void PageView::EvKeyDown(TKeyEvent& event)
{
    int page = std::max(1, ClientRect().Height() / scrollStep - 1);
    switch (event.Key) {
    case key::Up:
        return Scroller()->ScrollBy(0, -1);
    case key::Down:
        return Scroller()->ScrollBy(0, 1);
    case key::PageUp:
        return Scroller()->ScrollBy(0, -page);
    case key::PageDown:
    case key::Space:
        return Scroller()->ScrollBy(0, page);
    case key::Home:
        return Scroller()->ScrollTo({0, 0});
    case key::End:
        return Scroller()->ScrollTo({0, Height});
    default:
        DefaultProcessing();
    }
}
