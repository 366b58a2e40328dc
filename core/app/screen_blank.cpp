#include "core/app/screen_blank.h"

#include "platform/window/application.h"

#include <utility>

ScreenBlankWindow::ScreenBlankWindow(TWindow& owner) : TWindow(&owner)
{
    SetStyle(WindowStyle::Popup | WindowStyle::TopMost);
    SetBackground(TColor::Black);
}

bool ScreenBlankWindow::Find(TMessage& message)
{
    using Self = ScreenBlankWindow;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::Unblank>(msg::KeyDown),     OnMessage<Self, &Self::Unblank>(msg::SysKeyDown),
        OnMessage<Self, &Self::Unblank>(msg::LButtonDown), OnMessage<Self, &Self::Unblank>(msg::RButtonDown),
        OnMessage<Self, &Self::Unblank>(msg::KillFocus),   OnMessage<Self, &Self::EvHelp>(msg::Help),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void ScreenBlankWindow::Blank()
{
    if (std::exchange(Blanked, true))
        return;
    Create();
    SetBounds(screen::Area());
    screen::ShowPointer(false);
    Show();
    BringToTop();
    SetFocus();
}

void ScreenBlankWindow::FitScreen()
{
    if (Blanked)
        SetBounds(screen::Area());
}

void ScreenBlankWindow::Unblank()
{
    if (!std::exchange(Blanked, false))
        return;
    screen::ShowPointer(true);
    Hide();
}

void ScreenBlankWindow::CleanupWindow()
{
    Unblank();
    TWindow::CleanupWindow();
}
