#pragma once
// How a window of the system sits on widgets of the toolkit. Only platform/ includes this.
//
// A widget of a window is a `Host<...>` of the toolkit's class: its events become messages of the window, and what the
// toolkit would do with them is the message's default. A plain window has an outer widget (edges, scroll bars, menu)
// and a client widget inside, where it draws and where its children live; a control has one for both.

#include "platform/window/window.h"

#include <QAbstractScrollArea>
#include <QBasicTimer>
#include <QEvent>
#include <QPointer>
#include <QWidget>

#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

class QEventLoop;
class QScrollBar;

struct TWindow::Impl
{
    // Widgets outlive their window by a moment: the link tells them when it is gone.
    std::shared_ptr<TWindow*> Link;
    TWindowHandle Handle{};
    uint32_t Id = 0;
    TWindow* Parent = nullptr;
    std::vector<TWindow*> Children;
    TModule* Module = nullptr;
    WindowStyle Style = WindowStyle::Visible;
    std::string Title;
    TRect Bounds;
    bool Placed = false; // SetBounds was called
    std::optional<TFont> Font;
    std::optional<TColor> Background;
    uint32_t Icon = 0, HelpContext = 0;

    QPointer<QWidget> Outer, Client;
    QPointer<QScrollBar> Bars[2];
    TScrollInfo ScrollInfo[2];
    std::unique_ptr<TScroller> Scroller;
    std::unordered_map<int, uint32_t> Timers; // the toolkit's number to ours

    int Birth = 1; // the loop in which the window was born
    bool Closing = false;
    bool Condemned = false; // the graveyard frees it
    int RedrawOff = 0;

    // The message whose handler is running, and what the host would do with it.
    struct Running
    {
        const std::function<intptr_t()>* Default = nullptr;
        bool Done = false;
        intptr_t Result = 0;
        Running* Before = nullptr;
    };
    Running* Now = nullptr;
};

namespace host {

TWindow* WindowOf(const QWidget* widget); // the nearest one around the widget
QWidget* Client(const TWindow& window);
QWidget* Outer(const TWindow& window);
inline QWidget* ClientOrNull(const TWindow* window)
{
    return window ? Client(*window) : nullptr;
}

// Runs a message's handler; `byHost` is what the toolkit does by itself.
intptr_t Deliver(TWindow& window, TMessage& message, const std::function<intptr_t()>& byHost);

bool Answers(TWindow& window, uint32_t message); // one of its class's own

// Who has the focus; while a menu takes the keys, who had it.
TWindow* FocusWindow();

// A person's input is being delivered: only then do clicks and selections notify.
bool DeliveringInput();
bool IgnoringInput(); // during WaitUntil
struct InputScope
{
    InputScope();
    ~InputScope();
};

// Runs code that the toolkit calls (a signal's slot, a timer): an exception is kept and carried out to Run.
void Guarded(const std::function<void()>& code);

// Every loop of the toolkit that runs inside a handler runs here: dialogs, menus, the desktop's own choosers. It
// returns when it exits or the program ends; an exception of a handler comes out of it.
void RunLoop(QEventLoop& loop);
void EndAllLoops();
// While one lives, no loop runs inside: the toolkit can't paint a second window before the first is done.
struct PaintScope
{
    PaintScope();
    ~PaintScope();
};
void TakeInput(QWidget& window); // no other window gets any from now on
int CurrentLoop();               // its number, never used twice in a run
bool LoopIsEnding();
struct HandlerScope
{
    HandlerScope();
    ~HandlerScope();
};

// Frees memory once the loop `birth`, or one around it, turns again.
void Bury(int birth, std::function<void()> free);
// The same for a menu or a bar of the toolkit, which may be at work in it: it goes when no handler runs.
void Bury(QWidget& widget);
void SweepGraves(); // frees what has its turn now

// Events enter here. True: dealt with.
bool Enter(const std::shared_ptr<TWindow*>& window, QWidget& widget, QEvent& event,
           const std::function<bool()>& toolkit);

void TakeQuestions(bool on); // of other threads; else they are answered with 0

// Ask for an idle moment after what just happened.
void ArmIdle();

// Posted messages and graves share one wake-up of the toolkit.
void WakeQueue();

// The desktop shows and sizes windows in its own time. It gets that here, and windows are painted; input, messages and
// timers wait. Answers whether it was done in time.
bool LetDesktopWork(
    int milliseconds, const std::function<bool()>& done = [] { return false; });
void AwaitShown(QWidget& window);

} // namespace host

template <class Base>
class Host : public Base
{
public:
    template <class... A>
    explicit Host(TWindow& owner, A&&... arguments) : Base(std::forward<A>(arguments)...), Owner(owner.Data().Link)
    {
    }

    bool event(QEvent* event) override
    {
        return host::Enter(Owner, *this, *event, [this, event] { return Base::event(event); });
    }

    TWindow* Window() const { return *Owner; }

private:
    std::shared_ptr<TWindow*> Owner;
};

// The same for widgets whose content lies in a viewport of its own: mouse and painting arrive there.
template <class Base>
class ScrollHost : public Host<Base>
{
public:
    using Host<Base>::Host;

protected:
    bool viewportEvent(QEvent* event) override
    {
        auto link = this->Window() ? this->Window()->Data().Link : std::make_shared<TWindow*>(nullptr);
        return host::Enter(link, *this->viewport(), *event, [this, event] { return Base::viewportEvent(event); });
    }
};
