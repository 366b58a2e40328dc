/*
 * Paints a laid-out help text, scrolls it and lets mouse or keyboard follow its links. `ShowText`
 * stores the texts and calls `EvSize`, which rebuilds `Page` for the present width; painting, hit
 * testing and link stepping then read their places from `Page`. Those places are page pixels,
 * while the scroller counts in steps of `scrollStep`. `Marked` is an index into `Page.Links`,
 * shared by Tab, Enter and `Paint`.
 */
#include "notes/page_view.h"

#include "platform/draw/colors.h"
#include "platform/window/scroller.h"

#include <algorithm>

namespace {

constexpr int scrollStep = 20;

} // namespace

PageView::PageView(TWindow* parent, PageKind kind, std::function<void(uint32_t)> follow)
    : TWindow(parent), Follow(std::move(follow)), Fonts(FontsFor(kind, DialogFont()))
{
    SetStyle(WindowStyle::Visible | WindowStyle::TabStop |
             (kind == PageKind::Page ? WindowStyle::VScroll : WindowStyle::None));
    SetBackground(ColorOf(SystemColor::Window));
    SetScroller(std::make_unique<TScroller>(*this, TSize{1, scrollStep}, TSize{0, 0}));
}

bool PageView::Find(TMessage& message)
{
    using Self = PageView;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
        OnMessage<Self, &Self::EvLButtonUp>(msg::LButtonUp),
        OnMessage<Self, &Self::EvSetCursor>(msg::SetCursor),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void PageView::ShowText(HelpText text, std::vector<HelpText> items, uint32_t topic)
{
    Text = std::move(text);
    Items = std::move(items);
    // The old index would point into the links of the text before.
    Marked = -1;
    EvSize();
    // `EvSize` has to come first, as it fills `Page.Top`. A topic missing from that map reads as
    // 0, the top of the page.
    ScrollToPixel(topic == Text.Topic ? 0 : Page.Top[topic]);
}

TSize PageView::SizeFor(int width) const
{
    return LayOutPage(Text, Items, Fonts, width).Size;
}

void PageView::EvSize()
{
    // Link indices depend on the text and not on the width, so `Marked` survives a resize.
    Page = LayOutPage(Text, Items, Fonts, ClientRect().Width());
    // Rounded up, so that a last partial step counts too: 401 pixels make 21 steps.
    Scroller()->SetRange({0, (Page.Size.cy + scrollStep - 1) / scrollStep});
    Invalidate();
}

void PageView::ScrollToPixel(int y)
{
    Scroller()->ScrollTo({0, y / scrollStep});
}

void PageView::Paint(TDC& dc, bool, const TRect& area)
{
    TRect marked;
    for (const PageLayout::Word& word : Page.Words) {
        // Comes before the area test, so the focus frame spans the whole link even when only part
        // of it is repainted.
        if (word.Link >= 0 && word.Link == Marked)
            marked = marked.IsEmpty() ? word.Place : marked | word.Place;
        if (!word.Place.Touches(area))
            continue;
        dc.SetFont(*word.Font);
        dc.SetTextColor(ColorOf(word.Link < 0 ? SystemColor::WindowText : SystemColor::Highlight));
        dc.TextOut(word.Place.TopLeft(), word.Text);
    }
    if (!marked.IsEmpty() && HasFocus())
        dc.FocusRect(marked.Grown(2, 1));
    dc.SetBrush({ColorOf(SystemColor::WindowText)});
    for (const TRect& mark : Page.Marks)
        dc.Ellipse(mark);
}

// Links.

int PageView::LinkAt(TPoint at) const
{
    TPoint origin = Scroller()->PixelOrigin();
    for (const PageLayout::Word& word : Page.Words)
        if (word.Link >= 0 && word.Place.Contains(at.Moved(origin.x, origin.y)))
            return word.Link;
    return -1;
}

void PageView::EvLButtonUp(TMouseEvent& event)
{
    if (int link = LinkAt(event.At); link >= 0)
        Follow(Page.Links[size_t(link)]);
}

void PageView::EvSetCursor(TMouseEvent& event)
{
    SetCursor(LinkAt(event.At) >= 0 ? CursorShape::Hand : CursorShape::Arrow);
}

// False behind the last and before the first one: then the focus leaves the page.
bool PageView::MoveToLink(int by)
{
    // With three links and none marked, Tab goes to -1 + 1 = 0 and Shift+Tab to 2; one more Tab
    // from 2 gives 3, which is out of range and clears the mark.
    int next = Marked < 0 && by < 0 ? int(Page.Links.size()) - 1 : Marked + by;
    Marked = next >= 0 && next < int(Page.Links.size()) ? next : -1;
    Invalidate();
    auto word =
        std::find_if(Page.Words.begin(), Page.Words.end(), [&](auto& w) { return w.Link >= 0 && w.Link == Marked; });
    if (word == Page.Words.end())
        return false;
    // In steps, not pixels: a word from pixel 45 to 61 asks for 2 to 4.
    Scroller()->ScrollRectIntoView({0, word->Place.top / scrollStep, 1, word->Place.bottom / scrollStep + 1});
    return true;
}

// Scrolling.

void PageView::EvKeyDown(TKeyEvent& event)
{
    // One step less than fits, so that a strip stays in sight: 300 pixels scroll by 14 steps.
    int page = std::max(1, ClientRect().Height() / scrollStep - 1);
    switch (event.Key) {
    case key::Tab:
        if (!MoveToLink(event.Shift ? -1 : 1))
            DefaultProcessing();
        return;
    case key::Enter:
        if (Marked >= 0)
            Follow(Page.Links[size_t(Marked)]);
        return;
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
        return ScrollToPixel(0);
    case key::End:
        return ScrollToPixel(Page.Size.cy);
    default:
        DefaultProcessing();
    }
}
