#pragma once
// Blinks in a lower corner of a window while its screen waits for the facilitator.

#include "info/pollscreens/screens/decoration.h"
#include "platform/window/message.h"

class TWindow;

class ZTWaitCaret
{
public:
    // Not shown yet. It keeps out of the way of the logo.
    explicit ZTWaitCaret(TWindow& window, const ScreenDecoration& decoration = {});
    ~ZTWaitCaret() { Destroy(); }
    ZTWaitCaret(const ZTWaitCaret&) = delete;
    ZTWaitCaret& operator=(const ZTWaitCaret&) = delete;

    void Generate(); // shows it
    void Destroy();  // hides it
    void DoLayout(); // after the window's size has changed
    bool IsShown() const;

private:
    TWindowHandle Owner, Picture{}; // either may go before this does
    bool AtRight;
};
