/*
 * Plays a person at the keyboard and mouse, so that tests go through the same events as real
 * input. Presses, clicks and keys act at once on a window that is brought to the front or has the
 * focus. Answers to dialogs have to be queued before the step that opens the dialog, because a
 * modal one holds up the caller until it closes. A watcher sees windows being shown, takes the
 * first waiting answer if it suits, and runs it from the event loop. What cannot be done throws
 * std::logic_error.
 */
#include "platform/testing/person.h"

#include "platform/host/files/paths.h"
#include "platform/qt/control.h"
#include "platform/qt/painter.h"
#include "platform/qt/toolkit.h"

#include <QAbstractButton>
#include <QApplication>
#include <QColorDialog>
#include <QComboBox>
#include <QFileDialog>
#include <QLineEdit>
#include <QListWidget>
#include <QPointer>
#include <QTest>
#include <QWindow>

#include <deque>
#include <stdexcept>

namespace person {

namespace {

constexpr int Patience = 30000; // milliseconds, on a machine with much to do

// What is done in the next dialog, the program's own or one of the toolkit's.
struct Deed
{
    // Tells whether the window that is just being shown is the one this deed waits for.
    bool (*Suits)(QWidget&);
    std::function<void(QWidget&)> Do;
};
// Served in the order of asking. Only the first is held against a new window, so one that does not
// suit keeps those behind it waiting.
std::deque<Deed> deeds;
std::function<void(TDialog&)> unexpected;

TDialog* DialogOf(QWidget& window)
{
    return dynamic_cast<TDialog*>(host::WindowOf(&window));
}

// Not so one that only says "Please wait".
bool TakesAnswers(QWidget& window)
{
    const TDialog* dialog = DialogOf(window);
    return dialog && (dialog->IsModal() || window.findChild<QAbstractButton*>());
}

// As a click does on a desktop; a window that a dialog blocks stays behind, and one may close on its way.
void BringToFront(QWidget& window)
{
    const QPointer<QWidget> open = &window;
    QWidget* modal = QApplication::activeModalWidget();
    // A window that has closed counts as done, which ends the wait early.
    auto isFront = [&] { return !open || QApplication::activeWindow() == open; };
    if (isFront() || QApplication::activePopupWidget() || (modal && modal != &window))
        return;
    window.activateWindow();
    if (!QTest::qWaitFor(isFront, Patience))
        throw std::logic_error("The window does not come to the front");
}

// Gets a handle, not a pointer, since the dialog may be gone when the queued call arrives; it is
// looked up again here.
void AnswerUnexpected(TWindowHandle handle)
{
    if (auto* dialog = TWindow::FromHandle<TDialog>(handle);
        dialog && dialog->IsModal() && !dialog->IsClosing() && unexpected)
        host::Guarded([&] { unexpected(*dialog); });
}

// Sees each dialog open, and answers it once its own loop turns.
class Watcher : public QObject
{
public:
    static void Start()
    {
        // Made once and kept until the process ends, so repeated calls do not install a second
        // filter.
        static Watcher* watcher = nullptr;
        if (!watcher) {
            watcher = new Watcher;
            Toolkit().installEventFilter(watcher);
        }
    }
    bool eventFilter(QObject* object, QEvent* event) override
    {
        if (event->type() != QEvent::Show || !object->isWidgetType())
            return false;
        auto* widget = static_cast<QWidget*>(object);
        // The handler for unexpected dialogs has its turn just when no deed is waiting.
        if (deeds.empty()) {
            if (TDialog* dialog = unexpected && widget->isWindow() ? DialogOf(*widget) : nullptr)
                QMetaObject::invokeMethod(
                    this, [handle = dialog->Handle()] { AnswerUnexpected(handle); }, Qt::QueuedConnection);
            return false;
        }
        if (!widget->isWindow() || !deeds.front().Suits(*widget))
            return false;
        // Taken off before it runs, so that a dialog opened by the deed itself meets the next one
        // in the queue.
        Deed deed = std::move(deeds.front());
        deeds.pop_front();
        auto run = [deed, window = QPointer<QWidget>(widget)] {
            if (!window)
                return;
            host::Guarded([&] {
                // The desktop brings a new window to the front by itself; asked once more, it may lose a key.
                if (!QTest::qWaitFor([&] { return !window || QApplication::activeWindow() == window; }, 2000))
                    BringToFront(*window);
                // The wait has turned the event loop, and the window may have closed in it.
                if (window)
                    deed.Do(*window);
            });
        };
        QMetaObject::invokeMethod(this, run, Qt::QueuedConnection);
        return false;
    }
};

QWidget& WidgetWith(TWindow& window, uint32_t control)
{
    // A dialog finds its controls through Item, another window through ChildWithId. A control that
    // is missing or has no widget yet throws, so callers can use the reference without a test.
    auto* dialog = dynamic_cast<TDialog*>(&window);
    TWindow* item = dialog ? dialog->Item(control) : window.ChildWithId(control);
    if (!item || !host::Client(*item))
        throw std::logic_error("There is no control " + std::to_string(control) + " to press");
    return *host::Client(*item);
}

// Else a click in a box that the last one has opened would pass for the second half of that.
void TakeTime()
{
    QTest::lastMouseTimestamp += QTest::mouseDoubleClickInterval;
}

void ClickAt(QWidget& widget, QPoint at, Qt::MouseButton button = Qt::LeftButton)
{
    // Coming to the front lets events run, which may destroy the widget; then no click is sent.
    const QPointer<QWidget> target = &widget;
    QWidget* window = widget.window();
    BringToFront(*window);
    TakeTime();
    if (target)
        QTest::mouseClick(window->windowHandle(), button, {}, widget.mapTo(window, at));
}

Qt::KeyboardModifiers ModifiersOf(With with)
{
    Qt::KeyboardModifiers modifiers;
    modifiers.setFlag(Qt::ControlModifier, with.Ctrl);
    modifiers.setFlag(Qt::ShiftModifier, with.Shift);
    modifiers.setFlag(Qt::AltModifier, with.Alt);
    return modifiers;
}

Qt::Key QtKey(int key)
{
    static constexpr std::pair<int, Qt::Key> keys[] = {
        {key::Back, Qt::Key_Backspace}, {key::Tab, Qt::Key_Tab},       {key::Enter, Qt::Key_Return},
        {key::Escape, Qt::Key_Escape},  {key::PageUp, Qt::Key_PageUp}, {key::PageDown, Qt::Key_PageDown},
        {key::End, Qt::Key_End},        {key::Home, Qt::Key_Home},     {key::Left, Qt::Key_Left},
        {key::Up, Qt::Key_Up},          {key::Right, Qt::Key_Right},   {key::Down, Qt::Key_Down},
        {key::Insert, Qt::Key_Insert},  {key::Delete, Qt::Key_Delete},
    };
    for (auto& [ours, qt] : keys) {
        if (ours == key)
            return qt;
    }
    // Function keys are reckoned by their distance from F1. Other values pass unchanged, which
    // fits letters and digits, as Qt numbers those keys by their capital letter or sign: 'A' is
    // Key_A.
    return key >= key::F1 && key <= key::F12 ? Qt::Key(Qt::Key_F1 + key - key::F1) : Qt::Key(key);
}

QWindow& FocusWindow()
{
    // One that has just opened gets it in a moment, from one that has closed perhaps.
    auto isThere = [] {
        QWindow* window = QGuiApplication::focusWindow();
        return window && window->isVisible();
    };
    if (!QTest::qWaitFor(isThere, Patience))
        throw std::logic_error("No window has the focus, so nothing can be typed");
    return *QGuiApplication::focusWindow();
}

} // namespace

void Press(TWindow& window, uint32_t control, int times)
{
    QWidget& widget = WidgetWith(window, control);
    QPoint middle = widget.rect().center();
    // Any other number of times gives one double click.
    if (times == 1)
        return ClickAt(widget, middle);
    TakeTime();
    QTest::mouseDClick(widget.window()->windowHandle(), Qt::LeftButton, {}, widget.mapTo(widget.window(), middle));
}

void Click(TWindow& window, TPoint client, MouseButton button)
{
    Qt::MouseButton which = button == MouseButton::Right    ? Qt::RightButton
                            : button == MouseButton::Middle ? Qt::MiddleButton
                                                            : Qt::LeftButton;
    ClickAt(*host::Client(window), {client.x, client.y}, which);
}

void Key(int key, With with)
{
    QTest::keyClick(&FocusWindow(), QtKey(key), ModifiersOf(with));
}

// With Shift where the keyboard needs it: a sign and Shift together must not pass for another key.
void Type(std::string_view text)
{
    static const QString shifted = R"(~!@#$%^&*()_+{}|:"<>?)";
    for (QChar character : ToQt(text)) {
        // 'A' and '!' go with Shift, 'a' and '1' without; 'a' and 'A' are the same key and differ
        // in the text sent along.
        const bool shift = character.isUpper() || shifted.contains(character);
        // The focus is asked for anew with every character, since the one before may have opened
        // or closed a window.
        QTest::sendKeyEvent(QTest::Click, &FocusWindow(), Qt::Key(character.toUpper().unicode()), character,
                            shift ? Qt::ShiftModifier : Qt::NoModifier);
    }
}

void Fill(TWindow& window, uint32_t edit, std::string_view text)
{
    // The click gives the field the focus, then its old text is selected and deleted. An empty
    // text leaves the field empty.
    ClickAt(WidgetWith(window, edit), {8, 8});
    Key('A', {.Ctrl = true});
    Key(key::Delete);
    Type(text);
}

void Choose(TWindow& window, uint32_t list, std::string_view entry)
{
    QWidget& widget = WidgetWith(window, list);
    auto* control = dynamic_cast<TListControl*>(host::WindowOf(&widget));
    // The entry must match as a whole. A control that is no list is treated like a missing entry.
    int index = control ? control->FindExactString(entry) : -1;
    if (index < 0)
        throw std::logic_error("There is no entry " + std::string(entry) + " to choose");

    QAbstractItemView* view = nullptr;
    // The rows of a combo box exist on the screen only while its list is open, so that is opened
    // first; another list is its own view.
    if (auto* combo = qobject_cast<QComboBox*>(&widget)) {
        combo->showPopup();
        view = combo->view();
    } else
        view = static_cast<QAbstractItemView*>(&widget);
    QModelIndex row = view->model()->index(index, 0);
    view->scrollTo(row);
    // The row is cut to what shows of it, as the middle of a very wide row could lie outside the
    // view.
    ClickAt(*view->viewport(), (view->visualRect(row) & view->viewport()->rect()).center());
}

void InNextDialog(std::function<void(TDialog&)> deed)
{
    Watcher::Start();
    deeds.push_back({[](QWidget& window) { return TakesAnswers(window); },
                     [deed = std::move(deed)](QWidget& window) {
                         if (TDialog* dialog = DialogOf(window))
                             deed(*dialog);
                     }});
}

void InUnexpectedDialog(std::function<void(TDialog&)> deed)
{
    Watcher::Start();
    // Replaces the handler set before; an empty function switches it off.
    unexpected = std::move(deed);
}

void AnswerFile(std::string_view path)
{
    Watcher::Start();
    deeds.push_back({[](QWidget& window) { return qobject_cast<QFileDialog*>(&window) != nullptr; },
                     [native = path.empty() ? "" : host::NativePath(path)](QWidget& window) {
                         auto& dialog = static_cast<QDialog&>(window);
                         // A marked file would count more than a name that no real key has typed.
                         for (auto* list : window.findChildren<QAbstractItemView*>())
                             list->clearSelection();
                         window.findChild<QLineEdit*>("fileNameEdit")->setText(QString::fromStdString(native));
                         native.empty() ? dialog.reject() : dialog.accept();
                     }});
}

void AnswerColor(TColor color)
{
    Watcher::Start();
    deeds.push_back({[](QWidget& window) { return qobject_cast<QColorDialog*>(&window) != nullptr; },
                     [color](QWidget& window) {
                         auto& dialog = static_cast<QColorDialog&>(window);
                         dialog.setCurrentColor(ToQt(color));
                         dialog.accept();
                     }});
}

void Answer(uint32_t button)
{
    InNextDialog([button](TDialog& dialog) { Press(dialog, button); });
}

bool IsAnswerLeft()
{
    // Also empties the queue, so that an answer nobody asked for does not go to a dialog of the
    // next test.
    bool left = !deeds.empty();
    deeds.clear();
    return left;
}

void Look(TWindow& window, std::string_view name)
{
    const char* folder = getenv("ZT_PICTURES");
    if (!folder)
        return;
    // Layouts still waiting are carried out first, or the picture could show controls in their old
    // places.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    window.Picture().SavePng(std::string(folder) + "/" + std::string(name) + ".png");
}

} // namespace person
