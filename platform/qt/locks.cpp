// The lock keys, which only the display server knows.

#include "platform/qt/toolkit.h"
#include "platform/window/application.h"

#include <QGuiApplication>

#include <X11/XKBlib.h>

// Reads the X server's keyboard indicators and takes bits 0 to 2 as Caps, Num and Scroll, so 3
// means Caps and Num; without X11, a default result.
screen::LockKeys screen::Locks()
{
    Toolkit();
    auto* x11 = qApp->nativeInterface<QNativeInterface::QX11Application>();
    unsigned lit = 0;
    if (!x11 || !x11->display() || XkbGetIndicatorState(x11->display(), XkbUseCoreKbd, &lit) != Success)
        return {};
    return {.Caps = bool(lit & 1), .Num = bool(lit & 2), .Scroll = bool(lit & 4)};
}
