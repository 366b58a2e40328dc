// Where the toolkit's events become messages.

#include "platform/host/files/paths.h"
#include "platform/qt/input.h"
#include "platform/qt/painter.h"
#include "platform/qt/plain.h"
#include "platform/qt/text.h"
#include "platform/window/application.h"
#include "platform/window/scroller.h"

#include <QAbstractButton>
#include <QApplication>
#include <QContextMenuEvent>
#include <QInputMethodEvent>
#include <QMenuBar>
#include <QMimeData>
#include <QPaintEvent>
#include <QPainter>
#include <QUrl>

namespace host {

namespace {

// A count and not a flag, since input can arrive while earlier input is still being handled, as in
// a nested event loop.
int inputDepth = 0;
// The first stands in for the focus while the menu bar has it. The second is the window last told
// that it loses the focus, kept until the next one gains it.
TWindowHandle focusBeforeMenu{}, focusFrom{};

bool IsPlain(const QWidget& widget)
{
    return dynamic_cast<const ClientWidget*>(&widget) != nullptr;
}

bool PaintWindow(TWindow& window, QWidget& widget, QPaintEvent& event, const std::function<bool()>& toolkit)
{
    bool plain = IsPlain(widget);
    // A control of the toolkit draws itself unless the program answers Paint for it.
    if (!plain && !Answers(window, msg::Paint))
        return toolkit();

    PaintScope scope;
    QPainter painter(&widget);
    TPainterDC dc(painter, widget.rect(), event.region());
    TRect area = FromQt(event.rect());
    TPaintEvent paint{dc, area};
    TMessage erase{.Id = msg::EraseBackground, .Event = &paint};
    Deliver(window, erase, [&] {
        QColor ground =
            window.Data().Background ? ToQt(*window.Data().Background) : widget.palette().color(QPalette::Window);
        painter.fillRect(event.rect(), ground);
        return intptr_t(1);
    });

    TMessage message{.Id = msg::Paint, .Event = &paint};
    Deliver(window, message, [&] {
        // The shift for the scroller must not outlast this call. With the view scrolled down by
        // 100 the context is moved up by 100, and an area from 0 to 50 is passed on as 100 to 150.
        TDCSaver saver(dc);
        TScroller* scroller = window.Scroller();
        if (scroller && scroller->AutoOrg) {
            TPoint origin = scroller->PixelOrigin();
            dc.MapPixels({-origin.x, -origin.y});
            window.Paint(dc, true, area.Moved(origin.x, origin.y));
        } else
            window.Paint(dc, true, area);
        return intptr_t(0);
    });
    return true;
}

// Help is wanted for the nearest window that has a topic or answers for itself.
void AskForHelp(TWindow& window)
{
    THelpInfo info{.Control = window.Id(), .Topic = 0, .Item = &window, .Place = window.ScreenRect()};
    bool inside = true; // what a dialog's owner is about is not the dialog's topic
    for (TWindow* at = &window; at; at = at->Parent()) {
        // The nearest topic wins and is not replaced further up.
        if (inside && !info.Topic)
            info.Topic = at->HelpContext();
        // Only after the topic was asked for, so that the dialog's own still counts but its
        // owner's does not.
        inside &= !IsOwnWindow(at->Style());
        TApplication* application = TApplication::Current();
        // The main window ends the search even if it has no answer of its own.
        if (!Answers(*at, msg::Help) && !(application && application->MainWindow() == at))
            continue;
        at->SendEvent(msg::Help, info);
        return;
    }
}

// Enter and Escape press the buttons of a dialog unless the window with the focus needs them itself.
void OfferKey(TWindow& window, TKeyEvent& press)
{
    // Goes up to and including the nearest window of its own, such as the dialog, and stops once
    // an answer sets a result.
    TMessage message{.Id = msg::KeyLeft, .Event = &press};
    for (TWindow* at = &window; at && !message.Result; at = IsOwnWindow(at->Style()) ? nullptr : at->Parent())
        at->Deliver(message);
}

// Down, then what was typed. The toolkit sees the event once, after the last of them that asks for the default.
bool KeyPressed(TWindow& window, QKeyEvent& event, const std::function<bool()>& toolkit)
{
    TKeyEvent press = KeyOf(event);
    std::string typed = CharsOf(event);
    // A letter that the system's texts lack is refused: another one is not what the person typed.
    const bool isForeign = !typed.empty() && HasForeign(event.text());
    if (isForeign)
        typed.clear();
    // wanted records that KeyDown was left to the default; done keeps the toolkit from seeing the
    // event twice.
    bool wanted = false, done = false;
    // The link holds null once the window is gone. Any handler may close it, so it is checked
    // again before each further use.
    auto link = window.Data().Link;
    auto byToolkit = [&] {
        if (std::exchange(done, true))
            return intptr_t(0);
        // A refused letter beeps in place of the toolkit's own handling.
        isForeign ? screen::Beep() : void(toolkit());
        if (!event.isAccepted() && *link)
            OfferKey(window, press);
        return intptr_t(0);
    };

    // With Alt, and for F10 even without it, the key goes out as a system key.
    TMessage down{.Id = press.Alt || press.Key == key::F10 ? msg::SysKeyDown : msg::KeyDown, .Event = &press};
    Deliver(window, down, [&] {
        wanted = true;
        if (press.Key == key::F1 && !press.Alt && !press.Ctrl && !press.Repeated)
            AskForHelp(window);
        // When a character follows, the toolkit waits for it. For a plain letter KeyDown only sets
        // wanted and the Char message calls the toolkit, so a handler that takes Char keeps the
        // letter out of the control. If KeyDown itself was taken, Char is still sent but the
        // toolkit is left out.
        return typed.empty() ? byToolkit() : intptr_t(0);
    });
    for (char c : typed) {
        if (!*link)
            break;
        TCharEvent character{c};
        TMessage message{.Id = msg::Char, .Event = &character};
        Deliver(window, message, [&] { return wanted ? byToolkit() : intptr_t(0); });
    }
    // Keeps the toolkit from offering the key to the parent widgets; the windows around were
    // already asked through OfferKey.
    event.accept();
    return true;
}

// Accents are composed before they arrive: one character of the person's, however many keys it took.
bool Composed(TWindow& window, QWidget& widget, QInputMethodEvent& event, const std::function<bool()>& toolkit)
{
    std::string typed = FromQt(event.commitString());
    // Nothing is committed while an accent is still being composed; the toolkit shows the state in
    // between.
    if (typed.empty())
        return toolkit();
    if (HasForeign(event.commitString())) {
        screen::Beep();
        // The toolkit still gets the event to end the composition, but with no text to insert.
        event.setCommitString({});
        return toolkit();
    }
    bool done = false;
    for (char c : typed) {
        TCharEvent character{c};
        TMessage message{.Id = msg::Char, .Event = &character};
        // The toolkit inserts the whole committed text at once, at the first character that is
        // left to the default, and not again for the others.
        Deliver(window, message, [&] {
            if (!done)
                toolkit();
            done = true;
            return intptr_t(0);
        });
    }
    event.accept();
    return true;
}

bool MouseEvent(TWindow& window, QWidget& widget, QEvent& event, const std::function<bool()>& toolkit)
{
    TMouseEvent mouse;
    uint32_t id = MouseOf(event, widget, window, mouse);
    if (id == msg::MouseMove) {
        // The pointer's shape is settled before the window hears of the move.
        TMessage shape{.Id = msg::SetCursor, .Event = &mouse};
        Deliver(window, shape, [] { return intptr_t(0); });
    }
    bool toolkitTook = false;
    TMessage message{.Id = id, .Event = &mouse};
    bool asked = false;
    Deliver(window, message, [&] {
        asked = true;
        toolkitTook = toolkit();
        return intptr_t(toolkitTook);
    });
    // A wheel that nobody here wants goes on to the window around.
    bool passOn = event.type() == QEvent::Wheel && asked && !event.isAccepted();
    // Everything else counts as taken, or the toolkit would offer the event to the parent widget
    // as well.
    event.setAccepted(!passOn);
    return true;
}

bool FocusChanged(TWindow& window, QFocusEvent& event, const std::function<bool()>& toolkit)
{
    bool menu = event.reason() == Qt::PopupFocusReason || event.reason() == Qt::MenuBarFocusReason;
    toolkit();
    ArmIdle(); // commands go another way now
    // Going into a menu and coming back is no change of focus for the program, so neither message
    // is sent.
    if (menu) {
        focusBeforeMenu = window.Handle();
        return true;
    }
    TFocusEvent focus;
    // On a gain, Other is the window told of the loss before, and it is used up by this. On a
    // loss, it is the window that has the focus by now.
    if (event.gotFocus())
        focus.Other = TWindow::FromHandle(std::exchange(focusFrom, {}));
    else if ((focus.Other = FocusWindow()))
        focusFrom = window.Handle();
    if (focus.Other == &window)
        return true; // moved inside the control
    TMessage message{.Id = !event.gotFocus() ? msg::KillFocus : msg::SetFocus, .Event = &focus};
    Deliver(window, message, [] { return intptr_t(0); });
    return true;
}

// The program that the files come from waits until the event is over, so the window is told afterwards.
bool Dropped(TWindow& window, QWidget& widget, QDropEvent& event)
{
    TDropEvent drop;
    // Addresses that give no path are left out.
    for (const QUrl& url : event.mimeData()->urls())
        if (std::string path = FromNativePath(url.toLocalFile().toStdString()); !path.empty())
            drop.Files.push_back(std::move(path));
    event.acceptProposedAction();
    // Runs later, so it holds its own copy of the files and looks at the link again: the window
    // may be closing or gone by then.
    auto tell = [link = window.Data().Link, drop]() mutable {
        Guarded([&] {
            if (*link && !(*link)->IsClosing())
                (*link)->SendEvent(msg::DropFiles, drop);
        });
    };
    // Tied to the widget, so the call is dropped if the widget is destroyed first.
    QMetaObject::invokeMethod(&widget, tell, Qt::QueuedConnection);
    return true;
}

bool KeyReleased(TWindow& window, QEvent& event, const std::function<bool()>& toolkit)
{
    TKeyEvent release = KeyOf(static_cast<QKeyEvent&>(event));
    TMessage message{.Id = msg::KeyUp, .Event = &release};
    Deliver(window, message, [&] { return intptr_t(toolkit()); });
    event.accept();
    return true;
}

bool MenuAskedFor(TWindow& window, QEvent& event, const std::function<bool()>& toolkit)
{
    auto& menu = static_cast<QContextMenuEvent&>(event);
    TMouseEvent mouse{.At = window.FromScreen({menu.globalX(), menu.globalY()}),
                      .Screen = {menu.globalX(), menu.globalY()}};
    TMessage message{.Id = msg::ContextMenu, .Event = &mouse};
    bool asked = false;
    Deliver(window, message, [&] { return asked = true, intptr_t(toolkit()); });
    // A handler that took the request ends it here. Otherwise the toolkit's answer stands, and an
    // ignored request goes on to the parent.
    if (!asked)
        event.accept();
    return true;
}

bool Resized(TWindow& window, QWidget& widget, const std::function<bool()>& toolkit)
{
    toolkit();
    // A window may have more than one widget; only its client's size is the window's business.
    if (&widget != Client(window))
        return true;
    // The scroller is told before the window's own handler of Size runs.
    if (window.Scroller())
        window.Scroller()->EvSize();
    TSizeEvent size{.How = window.IsMaximized()   ? TSizeEvent::Kind::Maximized
                           : window.IsMinimized() ? TSizeEvent::Kind::Minimized
                                                  : TSizeEvent::Kind::Restored,
                    .Client = window.ClientRect().Size()};
    TMessage message{.Id = msg::Size, .Event = &size};
    Deliver(window, message, [] { return intptr_t(0); });
    return true;
}

// Its underlined letter was pressed. The toolkit would click a moment later, and the next key comes before that.
bool ButtonCalled(QWidget& widget, QShortcutEvent& event, const std::function<bool()>& toolkit)
{
    auto* button = qobject_cast<QAbstractButton*>(&widget);
    // When several controls share the letter, the toolkit decides between them and nothing is
    // clicked here.
    if (!button || event.isAmbiguous())
        return toolkit();
    // Check boxes and the like take the focus along with the click; a push button leaves it where
    // it is.
    if (button->isCheckable())
        button->setFocus(Qt::ShortcutFocusReason);
    button->click();
    return true;
}

// The result is the one the toolkit expects from an event handler, true for handled. Kinds not
// named here go to the toolkit unchanged.
bool Translate(TWindow& window, QWidget& widget, QEvent& event, const std::function<bool()>& toolkit)
{
    switch (event.type()) {
    case QEvent::Paint:
        return PaintWindow(window, widget, static_cast<QPaintEvent&>(event), toolkit);
    case QEvent::KeyPress:
        return KeyPressed(window, static_cast<QKeyEvent&>(event), toolkit);
    case QEvent::KeyRelease:
        return KeyReleased(window, event, toolkit);
    case QEvent::Shortcut:
        return ButtonCalled(widget, static_cast<QShortcutEvent&>(event), toolkit);
    case QEvent::InputMethod:
        return Composed(window, widget, static_cast<QInputMethodEvent&>(event), toolkit);
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::Wheel:
        return MouseEvent(window, widget, event, toolkit);
    case QEvent::ContextMenu:
        return MenuAskedFor(window, event, toolkit);
    case QEvent::Leave: {
        TMessage message{.Id = msg::MouseLeave};
        // The toolkit goes first, so the widget is already up to date when the window hears of it.
        toolkit();
        Deliver(window, message, [] { return intptr_t(0); });
        return true;
    }
    case QEvent::FocusIn:
    case QEvent::FocusOut:
        if (Has(window.Style(), WindowStyle::SunkenEdge) && widget.parentWidget())
            widget.parentWidget()->update(); // its edge shows the focus
        return FocusChanged(window, static_cast<QFocusEvent&>(event), toolkit);
    case QEvent::Resize:
        return Resized(window, widget, toolkit);
    case QEvent::DragEnter:
    case QEvent::DragMove: {
        auto& drag = static_cast<QDropEvent&>(event);
        if (!Has(window.Style(), WindowStyle::AcceptFiles) || !drag.mimeData()->hasUrls())
            return toolkit();
        // Needed for entering and for each move, or the toolkit would not deliver the drop.
        drag.acceptProposedAction();
        return true;
    }
    case QEvent::Drop:
        if (!Has(window.Style(), WindowStyle::AcceptFiles))
            return toolkit();
        return Dropped(window, widget, static_cast<QDropEvent&>(event));
    case QEvent::Timer: {
        auto& timers = window.Data().Timers;
        auto found = timers.find(static_cast<QTimerEvent&>(event).timerId());
        // Timers that the window did not start belong to the widget itself.
        if (found == timers.end())
            return toolkit();
        window.Send(msg::Timer, found->second);
        return true;
    }
    default:
        return toolkit();
    }
}

} // namespace

// The probe only asks for a handler; Deliver never takes a message so marked to the toolkit's
// default.
bool Answers(TWindow& window, uint32_t id)
{
    TMessage probe{.Id = id, .Probe = true};
    return window.Find(probe);
}

TWindow* FocusWindow()
{
    QWidget* focus = QApplication::focusWidget();
    // While the menu bar has the focus, the window that had it before still counts, so that
    // commands reach it.
    return qobject_cast<QMenuBar*>(focus) ? TWindow::FromHandle(focusBeforeMenu) : WindowOf(focus);
}

bool DeliveringInput()
{
    return inputDepth > 0;
}
InputScope::InputScope()
{
    ++inputDepth;
}
InputScope::~InputScope()
{
    --inputDepth;
}

// Asks the window first, then the application if this is the main window, and last the toolkit's
// default. Whatever handled the message leaves its answer in Result.
intptr_t Deliver(TWindow& window, TMessage& message, const std::function<intptr_t()>& byHost)
{
    HandlerScope running;
    auto link = window.Data().Link;
    // Lives on this call's stack and remembers the one before it, so that messages sent from
    // inside a handler nest.
    TWindow::Impl::Running now{&byHost, false, 0, window.Data().Now};
    window.Data().Now = &now;
    // A window that was destroyed meanwhile has no data left to restore.
    auto restore = [&] {
        if (*link)
            window.Data().Now = now.Before;
    };

    try {
        bool answered = window.Find(message);
        if (!answered && *link && TApplication::Current() && TApplication::Current()->MainWindow() == &window)
            answered = TApplication::Current()->Find(message);
        if (!answered && *link && !message.Probe)
            message.Result = byHost();
    } catch (...) {
        // An exception must not leave Now pointing into a stack frame that is gone.
        restore();
        throw;
    }
    restore();
    return message.Result;
}

// Called for an event of a widget that belongs to a window. Once the window is closing or gone,
// the toolkit handles the event alone.
bool Enter(const std::shared_ptr<TWindow*>& link, QWidget& widget, QEvent& event, const std::function<bool()>& toolkit)
{
    TWindow* window = *link;
    if (!window || window->IsClosing())
        return toolkit();

    bool result = true;
    Guarded([&] {
        const QEvent::Type type = event.type();
        // Releases of keys and mouse buttons count as input too, besides what BeginsInput names.
        if (!BeginsInput(type) && type != QEvent::KeyRelease && type != QEvent::MouseButtonRelease) {
            result = Translate(*window, widget, event, toolkit);
            return;
        }
        // Lasts until the event is translated, so DeliveringInput is true in the handlers that it
        // reaches.
        InputScope input;
        ArmIdle();
        result = Translate(*window, widget, event, toolkit);
    });
    return result;
}

} // namespace host
