#pragma once
// One text in front of everything, closed by a key, a click or a look elsewhere.

#include "notes/page_view.h"

class HelpPopup : public TWindow
{
public:
    // `about`: what the text tells about, on the screen. `follow` opens what a link leads to.
    HelpPopup(const HelpText& text, const TRect& about, std::function<void(uint32_t)> follow);

    bool PreProcessMsg(TMessage& message) override;
    bool Find(TMessage& message) override;
    void SetupWindow() override;

private:
    void EvActivate(uintptr_t active, intptr_t);
    TRect About;
    PageView* View;
};

// Below what it tells about, else above or beside it, or in the middle of what is too large; always inside `area`.
TPoint PlaceBeside(const TRect& about, TSize size, const TRect& area);
