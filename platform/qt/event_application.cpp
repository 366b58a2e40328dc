#include "platform/qt/event_application.h"

#include "platform/qt/host.h"
#include "platform/qt/input.h"
#include "platform/window/application.h"

#include <QAbstractButton>
#include <QMenuBar>
#include <QPointer>
#include <QScreen>

namespace {

// The program, then the window and those around it: whoever answers true keeps the event.
bool Kept(TWindow& window, TMessage& message)
{
    if (TApplication* application = TApplication::Current())
        if (application->ProcessAppMsg(message))
            return true;
    std::vector<TWindowHandle> around;
    for (TWindow* at = &window; at; at = at->Parent()) {
        around.push_back(at->Handle());
        if (host::Outer(*at) && host::Outer(*at)->isWindow())
            break;
    }
    for (TWindowHandle handle : around)
        if (TWindow* at = TWindow::FromHandle(handle); at && at->PreProcessMsg(message))
            return true;
    return false;
}

// An open menu, or the list of a combo box, gets its keys and clicks alone.
bool IsMenu(const QWidget& widget)
{
    return widget.window()->windowType() == Qt::Popup || qobject_cast<const QMenuBar*>(&widget);
}

constexpr quint64 pause = 500; // milliseconds

struct
{
    QPointer<QWidget> Box;
    quint64 Time;
    bool IsText; // nothing but text has come since, no click either
} last;

struct
{
    QPointer<QWidget> Window;
    QPoint At;
    quint64 Time;
} lastClick;

// The second half of a double click belongs to the window of the first. It answers no box that this has opened, which
// nobody has read, and does not reach what lies beneath a box or a menu that this has closed.
bool IsHalfOfLast(const QMouseEvent& event, QWidget& window)
{
    constexpr int samePlace = 5; // pixels
    const QPoint at = event.globalPosition().toPoint();
    if (window.windowType() == Qt::Popup && !window.geometry().contains(at))
        return false; // closes a menu, and comes again for what lies there
    if (&window != lastClick.Window && event.timestamp() - lastClick.Time < pause &&
        (at - lastClick.At).manhattanLength() <= samePlace)
        return true;
    lastClick = {&window, at, event.timestamp()};
    return false;
}

// A box has opened before somebody who types on: the rest of the word, and the Enter after it, must not press its
// buttons unread. It takes keys after a pause, at once where it asks for text, and at once when no text was being
// typed.
bool IsTypedOn(const QKeyEvent& event)
{
    QWidget* box = QApplication::activeModalWidget();
    const bool isOnButton = qobject_cast<QAbstractButton*>(QApplication::focusWidget());
    const bool isTypedOn = last.IsText && isOnButton && box && box != last.Box && event.timestamp() - last.Time < pause;
    last.Time = event.timestamp();
    if (isTypedOn)
        return true;
    last.Box = box;
    const std::string text = host::CharsOf(event);
    if (!text.empty() || host::KeyOf(event).Key) // Shift alone belongs to the next
        last.IsText = !isOnButton && !text.empty() && uint8_t(text[0]) >= ' ';
    return false;
}

bool KeptBefore(QWidget& widget, QEvent& event)
{
    TWindow* window = host::WindowOf(&widget);
    const bool isClick = event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick;
    if (isClick && IsHalfOfLast(static_cast<QMouseEvent&>(event), *widget.window())) {
        event.accept();
        return true;
    }
    if (!window || IsMenu(widget))
        return false;
    TKeyEvent press;
    TMouseEvent mouse;
    TMessage message;
    switch (event.type()) {
    case QEvent::KeyPress:
        if (IsTypedOn(static_cast<QKeyEvent&>(event))) {
            event.accept();
            return true;
        }
        press = host::KeyOf(static_cast<QKeyEvent&>(event));
        message.Id = press.Alt || press.Key == key::F10 ? msg::SysKeyDown : msg::KeyDown;
        message.Event = &press;
        break;
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
        last.IsText = false;
        [[fallthrough]];
    case QEvent::MouseButtonRelease:
    case QEvent::MouseMove:
        message.Id = host::MouseOf(event, widget, *window, mouse);
        message.Event = &mouse;
        break;
    default:
        return false;
    }
    bool kept = false;
    host::Guarded([&] {
        host::InputScope input;
        kept = Kept(*window, message);
    });
    if (kept) {
        event.accept();
        host::ArmIdle();
    }
    return kept;
}

void TellDisplayChange()
{
    TApplication* application = TApplication::Current();
    if (application && application->MainWindow())
        application->MainWindow()->Post(msg::DisplayChange, 0, screen::PackedSize());
}

// A projector may come and go while the program runs.
void Watch(QScreen* screen)
{
    QObject::connect(screen, &QScreen::geometryChanged, qApp, TellDisplayChange);
}

// The desktop does not tell what was changed in its settings; a person has left the program to do it.
void TellSettingChange(Qt::ApplicationState state)
{
    TApplication* application = TApplication::Current();
    if (state != Qt::ApplicationActive || !application || !application->MainWindow())
        return;
    host::Guarded([&] {
        for (const char* section : {"intl", "windows"}) {
            TSettingEvent change{section};
            application->MainWindow()->SendEvent(msg::SettingChange, change);
        }
    });
}

} // namespace

EventApplication::EventApplication(int& count, char** arguments) : QApplication(count, arguments)
{
    setQuitOnLastWindowClosed(false); // the main window decides
    host::WakeQueue();                // makes the queue in this thread
    for (QScreen* screen : screens())
        Watch(screen);
    connect(this, &QGuiApplication::screenAdded, this, Watch);
    connect(this, &QGuiApplication::primaryScreenChanged, this, TellDisplayChange);
    connect(this, &QGuiApplication::applicationStateChanged, this, TellSettingChange);
}

bool EventApplication::notify(QObject* receiver, QEvent* event)
{
    if (event->type() == QEvent::ScreenChangeInternal) // a window has moved to another one
        TellDisplayChange();
    if (event->type() == QEvent::KeyRelease)
        host::KeyWentUp(*static_cast<QKeyEvent*>(event));
    if (host::IgnoringInput() && host::BeginsInput(event->type())) {
        event->accept();
        return true;
    }
    if (receiver->isWidgetType() && KeptBefore(*static_cast<QWidget*>(receiver), *event))
        return true;
    return QApplication::notify(receiver, event);
}
