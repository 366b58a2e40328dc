/*
 * Turns the toolkit's key, mouse and wheel events into the key numbers, characters and message
 * numbers that a window gets. A release goes to KeyWentUp, which leaves its place and time in
 * lastUp; KeyOf compares a later press with them to tell a held key from a new one, so a release
 * has to be told before the press that follows it. CharsOf builds on what KeyOf finds to decide
 * whether the press types. MouseOf stands apart and keeps no state between calls.
 */
#include "platform/qt/input.h"

#include "platform/qt/text.h"
#include "platform/window/window.h"

#include <QGuiApplication>
#include <QWheelEvent>

namespace host {

namespace {

// The keys with a number of their own. A sign has none: what it would be called is the number of another key.
bool IsLetterOrDigit(int key)
{
    return (key >= '0' && key <= '9') || (key >= 'A' && key <= 'Z');
}

// Which digit its place in the row above the letters stands for, whatever the layout writes there; 0 elsewhere.
int DigitByPlace(const QKeyEvent& event)
{
    // Place 12 gives '1' + 12 - 10 = '3'. Zero lies after nine in the row, so the sum can't yield
    // it and it is tested first.
    constexpr quint32 one = 10, zero = 19;
    const quint32 place = event.nativeScanCode();
    return place == zero ? '0' : place >= one && place < zero ? int('1' + place - one) : 0;
}

struct
{
    quint32 Place;
    quint64 Time;
} lastUp;

// A held key goes up and down at the very same moment. The toolkit overlooks that when the two arrive apart.
bool IsHeld(const QKeyEvent& event)
{
    const bool isBackAtOnce = event.nativeScanCode() == lastUp.Place && event.timestamp() == lastUp.Time;
    // A code of 0 names no place. Without that test a press with code 0 and time 0 would match the
    // lastUp that no release has filled yet, and pass for a held key.
    return event.isAutoRepeat() || (event.type() == QEvent::KeyPress && event.nativeScanCode() && isBackAtOnce);
}

} // namespace

bool BeginsInput(QEvent::Type type)
{
    switch (type) {
    // The toolkit tries shortcuts before it delivers the key press, so EventApplication::notify
    // must be able to stop these two as well while input is ignored.
    case QEvent::ShortcutOverride:
    case QEvent::Shortcut:
    case QEvent::KeyPress:
    case QEvent::InputMethod:
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::Wheel:
    case QEvent::ContextMenu:
        return true;
    default:
        return false;
    }
}

void KeyWentUp(const QKeyEvent& event)
{
    lastUp = {event.nativeScanCode(), event.timestamp()};
}

TKeyEvent KeyOf(const QKeyEvent& event)
{
    static constexpr struct
    {
        int Qt, Ours;
    } names[] = {
        {Qt::Key_Backspace, key::Back}, {Qt::Key_Tab, key::Tab},           {Qt::Key_Backtab, key::Tab},
        {Qt::Key_Return, key::Enter},   {Qt::Key_Enter, key::Enter},       {Qt::Key_Escape, key::Escape},
        {Qt::Key_PageUp, key::PageUp},  {Qt::Key_PageDown, key::PageDown}, {Qt::Key_End, key::End},
        {Qt::Key_Home, key::Home},      {Qt::Key_Left, key::Left},         {Qt::Key_Up, key::Up},
        {Qt::Key_Right, key::Right},    {Qt::Key_Down, key::Down},         {Qt::Key_Insert, key::Insert},
        {Qt::Key_Delete, key::Delete},
    };

    TKeyEvent result;
    Qt::KeyboardModifiers with = event.modifiers();
    // The toolkit reports Shift+Tab as a key of its own; here it becomes Tab with Shift set.
    result.Shift = with & Qt::ShiftModifier || event.key() == Qt::Key_Backtab;
    result.Ctrl = with & Qt::ControlModifier;
    result.Alt = with & Qt::AltModifier;
    result.NumberPad = with & Qt::KeypadModifier;
    result.Repeated = IsHeld(event);

    // The first branch that fits wins. With Ctrl the place goes before the layout: where the key
    // at place 12 writes a sign, Ctrl with it still gives '3'. With Alt as well the press may be
    // typing a character, so the place is not asked.
    int key = event.key();
    // F3 gives key::F1 + 2, which needs the numbers from key::F1 to key::F12 to follow one
    // another.
    if (key >= Qt::Key_F1 && key <= Qt::Key_F12)
        result.Key = key::F1 + (key - Qt::Key_F1);
    else if (result.NumberPad && key == Qt::Key_Asterisk)
        result.Key = key::Multiply;
    else if (result.NumberPad && key == Qt::Key_Plus)
        result.Key = key::Add;
    else if (result.NumberPad && key == Qt::Key_Minus)
        result.Key = key::Subtract;
    else if (result.NumberPad && key == Qt::Key_Slash)
        result.Key = key::Divide;
    else if (const int digit = DigitByPlace(event); digit && result.Ctrl && !result.Alt)
        result.Key = digit;
    else if (key == Qt::Key_Space || IsLetterOrDigit(key))
        result.Key = key;
    for (auto& name : names)
        if (name.Qt == key)
            result.Key = name.Ours;
    return result;
}

std::string CharsOf(const QKeyEvent& event)
{
    const TKeyEvent press = KeyOf(event);
    const QString text = event.text();
    if (text.isEmpty() || event.modifiers() & Qt::MetaModifier || (press.Alt && !press.Ctrl))
        return {};
    // Some desktops tell an Escape for Ctrl+3.
    const bool edits =
        press.Key == key::Back || press.Key == key::Tab || press.Key == key::Enter || press.Key == key::Escape;
    // Ctrl+A arrives as character 1 and is dropped, as its Key is 'A'; Enter arrives as 13 and
    // passes. An Escape told for Ctrl+3 is dropped too, because KeyOf finds '3' by its place.
    if (text.at(0).category() == QChar::Other_Control)
        return edits ? FromQt(text) : std::string();
    // The right Alt key of many keyboards arrives as Ctrl and Alt, and types.
    return press.Ctrl && !press.Alt ? std::string() : FromQt(text);
}

uint32_t MouseOf(const QEvent& event, const QWidget& widget, const TWindow& window, TMouseEvent& mouse)
{
    // The cast is unchecked: callers may pass mouse and wheel events only.
    auto& point = static_cast<const QSinglePointEvent&>(event);
    QPoint at = point.globalPosition().toPoint();
    mouse.Screen = {at.x(), at.y()};
    mouse.At = window.FromScreen(mouse.Screen);
    mouse.Shift = point.modifiers() & Qt::ShiftModifier;
    mouse.Ctrl = point.modifiers() & Qt::ControlModifier;
    mouse.LeftDown = point.buttons() & Qt::LeftButton;
    mouse.RightDown = point.buttons() & Qt::RightButton;
    if (event.type() == QEvent::MouseMove)
        return msg::MouseMove;
    if (event.type() == QEvent::Wheel) {
        int turned = static_cast<const QWheelEvent&>(event).angleDelta().y();
        // A turn of 240 gives 2 and one of -120 gives -1. A smaller turn, such as 30 from a fine
        // wheel, would divide to 0, so its sign counts as one step.
        mouse.Wheel = turned / 120 ? turned / 120 : (turned > 0) - (turned < 0);
        return msg::MouseWheel;
    }

    int row = 0;
    switch (point.button()) {
    case Qt::RightButton:
        mouse.Button = MouseButton::Right;
        row = 1;
        break;
    case Qt::MiddleButton:
        mouse.Button = MouseButton::Middle;
        row = 2;
        break;
    default:
        mouse.Button = MouseButton::Left;
    }
    // The row is the button, the column the event: press, release, and anything else as a double
    // click.
    static constexpr uint32_t ids[3][3] = {{msg::LButtonDown, msg::LButtonUp, msg::LButtonDblClk},
                                           {msg::RButtonDown, msg::RButtonUp, msg::RButtonDblClk},
                                           {msg::MButtonDown, msg::MButtonUp, msg::MButtonDblClk}};
    return ids[row][event.type() == QEvent::MouseButtonPress ? 0 : event.type() == QEvent::MouseButtonRelease ? 1 : 2];
}

} // namespace host
