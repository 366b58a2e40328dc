/*
 * Shows one help text in a small window of its own and closes it at the next key, click or loss of
 * activation. The size comes from the text once the window is set up, and PlaceBeside then picks a
 * spot near the thing explained.
 */
#include "notes/help_popup.h"

#include "notes/texts.h"
#include "platform/window/application.h"

#include <algorithm>

namespace {

constexpr int widthInChars = 60, gap = 4;

} // namespace

TPoint PlaceBeside(const TRect& about, TSize size, const TRect& area)
{
    // With a bottom edge at 100 and a text 50 high, the window would lie from 104 to 154, so it
    // goes below if the area reaches to 154.
    int below = about.bottom + gap, above = about.top - gap - size.cy;
    int right = about.right + gap, left = about.left - gap - size.cx;
    TPoint at{(about.left + about.right - size.cx) / 2, (about.top + about.bottom - size.cy) / 2};
    if (below + size.cy <= area.bottom)
        at = {about.left, below};
    else if (above >= area.top)
        at = {about.left, above};
    else if (right + size.cx <= area.right)
        at = {right, about.top};
    else if (left >= area.left)
        at = {left, about.top};
    // The upper limit may not fall under the lower one, or clamp has no defined result. A window
    // larger than the area therefore starts at its left or top edge.
    return {std::clamp(at.x, area.left, std::max(area.left, area.right - size.cx)),
            std::clamp(at.y, area.top, std::max(area.top, area.bottom - size.cy))};
}

HelpPopup::HelpPopup(const HelpText& text, const TRect& about, std::function<void(uint32_t)> follow)
    : TWindow(nullptr, TextOf(text::Help)), About(about), View(new PageView(this, PageKind::PopUp, std::move(follow)))
{
    SetStyle(WindowStyle::Popup | WindowStyle::Border | WindowStyle::TopMost);
    View->ShowText(text);
}

void HelpPopup::SetupWindow()
{
    TWindow::SetupWindow();
    TRect area = screen::WorkArea();
    int width = std::min(widthInChars * MetricsOf(DialogFont()).AverageWidth, area.Width() / 2);
    // The window is 2 larger than the text in both directions, but no taller than the work area.
    TSize text = View->SizeFor(width), whole{text.cx + 2, std::min(text.cy + 2, area.Height())};
    SetBounds({PlaceBeside(About, whole, area), whole});
    View->SetBounds({{0, 0}, text});
    View->SetFocus();
}

bool HelpPopup::Find(TMessage& message)
{
    using Self = HelpPopup;
    static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvActivate>(msg::Activate)};
    return Answer(table, *this, message) || TWindow::Find(message);
}

void HelpPopup::EvActivate(uintptr_t active, intptr_t)
{
    // Zero means that another window becomes active. The close is posted, so the present message
    // is dealt with first.
    if (!active)
        Post(msg::Close);
}

// What closes it also reaches the text: a click or the Enter key may follow a link.
bool HelpPopup::PreProcessMsg(TMessage& message)
{
    // Tab is left out, so it reaches the text without closing the window.
    bool press = message.Id == msg::KeyDown || message.Id == msg::SysKeyDown;
    if ((press && static_cast<TKeyEvent*>(message.Event)->Key != key::Tab) || message.Id == msg::LButtonUp ||
        message.Id == msg::RButtonUp)
        Post(msg::Close);
    return TWindow::PreProcessMsg(message);
}
