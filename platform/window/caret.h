#pragma once
// The blinking mark of a window that edits text by itself. One a window; shown only while the window has the focus.

#include "platform/window/window.h"

class TCaret
{
public:
    explicit TCaret(TWindow& window);
    ~TCaret();
    TCaret(const TCaret&) = delete;
    TCaret& operator=(const TCaret&) = delete;

    void Place(const TRect& place); // in the window's client
    void Show();
    void Hide(); // nests
    const TRect& Bounds() const { return Where; }

    struct Impl;

private:
    TRect Where;
    std::unique_ptr<Impl> State;
};
