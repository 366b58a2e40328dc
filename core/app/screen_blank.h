#pragma once
// One colour over the whole screen, until a key or a click.

#include "platform/window/window.h"

class ScreenBlankWindow : public TWindow
{
public:
    explicit ScreenBlankWindow(TWindow& owner);
    void Blank();
    void FitScreen(); // when that has changed
    bool Find(TMessage& message) override;
    void CleanupWindow() override;

private:
    void Unblank();
    void EvHelp() {} // no help over a dark screen
    bool Blanked = false;
};
