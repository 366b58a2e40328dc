/*
 * Shows a small blinking picture in a child window of its own. ZTWaitCaret keeps handles instead
 * of pointers and looks them up on each call, since either window may go first. Generate makes the
 * window and starts it; from then on its alarm drives Blink until CleanupWindow stops it.
 */
#include "info/pollscreens/screens/wait_caret.h"

#include "info/pollscreens/screens/layouts.h"
#include "platform/window/alarm.h"
#include "platform/window/window.h"

namespace picture {
constexpr uint32_t Waiting = 10055;
}

namespace {

// The window itself comes and goes, so that whatever lies under it shows between.
class Blinker : public TWindow
{
public:
    explicit Blinker(TWindow& parent) : TWindow(&parent) { SetStyle(WindowStyle::None); }

    // Each call turns the window over and sets the alarm for the next, so on and off together take
    // a second. NoActivate leaves the focus where it is.
    void Blink()
    {
        constexpr int BlinkMilliseconds = 500;
        if (IsShown()) {
            Hide();
        } else {
            Show(ShowAs::NoActivate);
            BringToTop();
        }
        Alarm.Set(BlinkMilliseconds);
    }
    void CleanupWindow() override
    {
        // The alarm goes first, or it could call Blink on a window that is being taken down.
        Alarm.Clear();
        TWindow::CleanupWindow();
    }
    void Paint(TDC& dc, bool, const TRect&) override
    {
        dc.FillRect(ClientRect(), {128, 128, 128});
        dc.DrawBitmap(PictureOf(picture::Waiting, ClientRect().Height()).InColor(TColor::White), {0, 0});
    }

private:
    TAlarm Alarm{[this] { Blink(); }};
};

} // namespace

ZTWaitCaret::ZTWaitCaret(TWindow& window, const ScreenDecoration& decoration)
    : Owner(window.Handle()), AtRight(decoration.ShowLogo && decoration.LogoPosition == logoposition::LowerLeft)
{
}

void ZTWaitCaret::Generate()
{
    TWindow* owner = TWindow::FromHandle(Owner);
    if (IsShown() || !owner || !owner->IsCreated() || owner->IsClosing())
        return;
    auto* blinker = new Blinker(*owner);
    // DoLayout finds the window through Picture, so this must be set before it.
    Picture = blinker->Handle();
    DoLayout();
    blinker->Create();
    blinker->Blink();
}

void ZTWaitCaret::Destroy()
{
    if (TWindow* blinker = TWindow::FromHandle(Picture); blinker && !blinker->IsClosing())
        blinker->Destroy();
    Picture = TWindowHandle::None;
}

void ZTWaitCaret::DoLayout()
{
    TWindow* blinker = TWindow::FromHandle(Picture);
    if (!blinker)
        return;
    const TRect client = blinker->Parent()->ClientRect();
    // A height of 600 gives 30; at 200 the share would be 10, so 16 holds.
    const int size = std::max(16, PercentOf(client.Height(), 5));
    const int gap = ScreenFrameWidth + PercentOf(client.Height(), 2);
    blinker->SetBounds({{AtRight ? client.right - gap - size : gap, client.bottom - gap - size}, {size, size}});
}

bool ZTWaitCaret::IsShown() const
{
    // True as well while Blink has the window hidden.
    return TWindow::FromHandle(Picture) != nullptr;
}
