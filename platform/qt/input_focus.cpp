/*
 * Finds out whether this program has the keyboard, and hands it to one of its windows. On X11 the
 * display server is asked directly; elsewhere the toolkit's own idea of the active program and
 * window has to do.
 */
#include "platform/qt/input_focus.h"

#include <QGuiApplication>
#include <QWidget>

#include <cstdlib>
#include <memory>
#include <xcb/xcb.h>

namespace host {

namespace {

xcb_connection_t* Display()
{
    auto* x11 = qApp->nativeInterface<QNativeInterface::QX11Application>();
    return x11 ? x11->connection() : nullptr;
}

} // namespace

bool HasKeys()
{
    xcb_connection_t* display = Display();
    if (!display)
        return QGuiApplication::applicationState() == Qt::ApplicationActive;
    const std::unique_ptr<xcb_get_input_focus_reply_t, decltype(&std::free)> reply(
        xcb_get_input_focus_reply(display, xcb_get_input_focus(display), nullptr), std::free);
    // The server may name another program's window, for which find returns null, as it knows only
    // widgets of this process. A failed request leaves no reply and also gives false.
    return reply && QWidget::find(reply->focus);
}

void PassKeys(QWidget& window)
{
    xcb_connection_t* display = Display();
    if (!display || !HasKeys())
        return window.activateWindow();
    // The checked form keeps an error with this request instead of sending it to the toolkit's
    // event loop, so that it can be discarded without waiting for the server.
    const auto request =
        xcb_set_input_focus_checked(display, XCB_INPUT_FOCUS_PARENT, xcb_window_t(window.winId()), XCB_CURRENT_TIME);
    xcb_discard_reply(display, request.sequence); // it fails when the desktop has not shown the window yet
}

} // namespace host
