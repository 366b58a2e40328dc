#pragma once
// Shows one help page: title, paragraphs, points, and words that lead to other pages.

#include "notes/help_file.h"
#include "platform/window/window.h"

#include <functional>
#include <vector>

class PageView : public TWindow
{
public:
    PageView(TWindow* parent, std::function<void(uint32_t)> follow);
    void ShowPage(const HelpPage* page);
    int HeightFor(int width); // of the whole page

    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool Find(TMessage& message) override;

private:
    struct Word
    {
        TRect Place;
        std::string Text;
        uint32_t Topic;
        const TFont* Font;
    };
    void LayOut(int width);
    void EvSize();
    void EvKeyDown(TKeyEvent& event);
    void EvMouseWheel(TMouseEvent& event);
    void EvLButtonUp(TMouseEvent& event);
    void EvSetCursor(TMouseEvent& event);
    const Word* LinkAt(TPoint at) const;

    std::function<void(uint32_t)> Follow;
    const HelpPage* Page = nullptr;
    std::vector<Word> Words;
    std::vector<TPoint> Points; // where the marks of a list stand
    int Height = 0;
    TFont Title, Body, Link;
};
