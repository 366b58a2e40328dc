#pragma once
// Shows a help text: title, paragraphs, points, and words that lead to other pages.

#include "notes/page_layout.h"
#include "platform/window/window.h"

#include <functional>

class PageView : public TWindow
{
public:
    PageView(TWindow* parent, PageKind kind, std::function<void(uint32_t)> follow);

    // With the items of a page; `topic`, one of them, is brought into view.
    void ShowText(HelpText text, std::vector<HelpText> items = {}, uint32_t topic = 0);
    TSize SizeFor(int width) const; // no wider than this

    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool Find(TMessage& message) override;

private:
    void EvSize();
    void EvKeyDown(TKeyEvent& event);
    void EvLButtonUp(TMouseEvent& event);
    void EvSetCursor(TMouseEvent& event);
    int LinkAt(TPoint at) const; // -1 none
    bool MoveToLink(int by);
    void ScrollToPixel(int y);

    std::function<void(uint32_t)> Follow;
    PageFonts Fonts;
    HelpText Text;
    std::vector<HelpText> Items;
    PageLayout Page;
    int Marked = -1; // the link that Enter follows
};
