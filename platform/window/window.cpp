/*
 * Ties the tree of windows to Qt widgets: a window object exists first, `Create` gives it a widget
 * later, and `Destroy` hides it, cleans up and leaves the deletion for afterwards. Parents own
 * their children and delete them. A table from handle numbers to live windows lets widgets and
 * others find a window without keeping a pointer. Messages go to one window through `Deliver`,
 * while commands and enablers climb from window to parent until somebody answers.
 */
#include "platform/window/window.h"

#include "platform/qt/focus_chain.h"
#include "platform/qt/plain.h"
#include "platform/qt/text.h"
#include "platform/qt/toolkit.h"
#include "platform/window/application.h"
#include "platform/window/scroller.h"

#include <QApplication>
#include <QIcon>
#include <QResizeEvent>

#include <algorithm>

namespace {

// The constructor enters each window and the destructor takes it out, so the handle of a window
// that is gone finds nothing.
std::unordered_map<uint32_t, TWindow*>& AllWindows()
{
    static auto* windows = new std::unordered_map<uint32_t, TWindow*>; // statics may hold windows
    return *windows;
}

} // namespace

namespace host {

// Climbs to the nearest widget that carries the property set in `Create`, so inner widgets of a
// control lead to the control's window. If that window is already gone the result is null; the
// search does not go on to its parents.
TWindow* WindowOf(const QWidget* widget)
{
    for (; widget; widget = widget->parentWidget())
        if (QVariant handle = widget->property("window"); handle.isValid())
            return TWindow::FromHandle(TWindowHandle(handle.toUInt()));
    return nullptr;
}
QWidget* Client(const TWindow& window)
{
    return window.Data().Client;
}
QWidget* Outer(const TWindow& window)
{
    return window.Data().Outer;
}

} // namespace host

TWindow::TWindow(TWindow* parent, std::string_view title, TModule* module) : State(std::make_unique<Impl>())
{
    Toolkit(); // belongs to the thread of the windows, whoever posts first
    static uint32_t last = 0;
    // Counts from 1, because 0 is `TWindowHandle::None`.
    State->Handle = TWindowHandle(++last);
    AllWindows()[last] = this;
    // Shared with the deferred deletion in `Destroy`; the destructor sets the pointer inside to
    // null, which tells the holder that the window is gone.
    State->Link = std::make_shared<TWindow*>(this);
    State->Parent = parent;
    State->Title = title;
    State->Module = module;
    State->Birth = host::CurrentLoop();
    if (parent)
        parent->State->Children.push_back(this);
}

TWindow::~TWindow()
{
    State->Closing = true;
    // Each child is taken from the list and loses its parent before it is deleted, otherwise its
    // own destructor would erase from the list that is being emptied here. The last child goes
    // first.
    while (!State->Children.empty()) {
        TWindow* child = State->Children.back();
        State->Children.pop_back();
        child->State->Parent = nullptr;
        delete child;
    }
    if (State->Parent)
        std::erase(State->Parent->State->Children, this);
    *State->Link = nullptr;
    AllWindows().erase(uint32_t(State->Handle));
    if (QWidget* widget = State->Outer) {
        widget->hide();
        widget->deleteLater(); // one of its handlers may still be on the stack
    }
}

TWindowHandle TWindow::Handle() const
{
    return State->Handle;
}
TWindow* TWindow::FromHandle(TWindowHandle handle)
{
    auto found = AllWindows().find(uint32_t(handle));
    return found == AllWindows().end() ? nullptr : found->second;
}
uint32_t TWindow::Id() const
{
    return State->Id;
}
void TWindow::SetId(uint32_t id)
{
    State->Id = id;
}
TWindow* TWindow::Parent() const
{
    return State->Parent;
}
TApplication* TWindow::Application() const
{
    return TApplication::Current();
}
// The window's own module wins, then that of the nearest ancestor that has one, then the
// application's.
TModule* TWindow::Module() const
{
    if (State->Module)
        return State->Module;
    if (State->Parent)
        return State->Parent->Module();
    return Application() ? Application()->Module() : nullptr;
}
const std::vector<TWindow*>& TWindow::Children() const
{
    return State->Children;
}
TWindow* TWindow::ChildWithId(uint32_t id) const
{
    for (TWindow* child : State->Children)
        if (child->Id() == id)
            return child;
    return nullptr;
}
bool TWindow::IsChildOf(const TWindow* ancestor) const
{
    for (const TWindow* at = Parent(); at; at = at->Parent())
        if (at == ancestor)
            return true;
    return false;
}

void TWindow::SetParent(TWindow* parent)
{
    if (State->Parent)
        std::erase(State->Parent->State->Children, this);
    State->Parent = parent;
    if (parent)
        parent->State->Children.push_back(this);
    if (!State->Outer)
        return;
    // Asked before the move, since Qt hides a widget when it gets another parent. The flags are
    // passed along so that the widget keeps its kind.
    bool shown = IsShown();
    State->Outer->setParent(host::ClientOrNull(parent), State->Outer->windowFlags());
    if (shown)
        State->Outer->show();
}

// The order of `Children` is the tab order kept here: with A, B, C, placing C after A gives A, C,
// B. The window must have a parent.
void TWindow::SetTabAfter(TWindow* sibling)
{
    auto& order = State->Parent->State->Children;
    // Taken out before the search, because erasing would spoil an iterator found earlier.
    std::erase(order, this);
    auto before = std::find(order.begin(), order.end(), sibling);
    if (before == order.end()) { // it has gone to another window
        order.push_back(this);
        return;
    }
    order.insert(before + 1, this);
    if (State->Outer && sibling->State->Outer)
        host::ChainAfter(*sibling->State->Outer, *State->Outer);
}

// Life.

QWidget* TWindow::MakeWidget(QWidget* parent)
{
    return new OuterWidget(*this, parent, IsOwnWindow(State->Style) ? FlagsOf(State->Style) : Qt::WindowFlags());
}

// Makes the widget and applies what was set on the window before it had one. Calling it again does
// nothing and returns true; false means that the parent has no widget yet or that none could be
// made.
bool TWindow::Create()
{
    if (State->Outer)
        return true;
    bool own = IsOwnWindow(State->Style);
    TWindow* parent = State->Parent;
    if (!own && parent && !parent->IsCreated())
        return false; // made with its parent

    // A window of its own hangs on the parent's top-level widget, or on nothing if the parent has
    // none; a child sits inside the parent's client.
    QWidget* around =
        own ? (parent && parent->Data().Outer ? parent->Data().Outer->window() : nullptr) : host::ClientOrNull(parent);
    QWidget* widget = MakeWidget(around);
    if (!widget)
        return false;
    State->Outer = widget;
    widget->hide(); // also while its parent shows, until it is set up
    // `MakeWidget` may already have chosen a separate client; otherwise the outer widget serves as
    // both.
    if (!State->Client)
        State->Client = widget;
    widget->setProperty("window", uint32_t(State->Handle));
    if (Has(State->Style, WindowStyle::AcceptFiles))
        State->Client->setAcceptDrops(true);
    if (Has(State->Style, WindowStyle::Disabled))
        widget->setEnabled(false);
    if (State->Font)
        SetFont(*State->Font);
    if (own || dynamic_cast<OuterWidget*>(widget))
        widget->setWindowTitle(ToQt(State->Title));
    if (State->Icon)
        SetIcon(State->Icon);
    if (State->Placed)
        SetBounds(State->Bounds);

    // Comes after `Outer` is set, because the children's `Create` refuses while their parent is
    // not created. Showing comes last, so the window appears with its children in place.
    SetupWindow();
    if (Has(State->Style, WindowStyle::Visible))
        Show();
    return true;
}

bool TWindow::IsCreated() const
{
    return State->Outer != nullptr;
}

// Goes through a copy of the list, as a child's setup may add or remove windows. Children that are
// windows of their own are left out and need their own `Create`.
void TWindow::SetupWindow()
{
    for (TWindow* child : std::vector(State->Children))
        if (!IsOwnWindow(child->Style()))
            child->Create();
}

void TWindow::CleanupWindow()
{
    for (TWindow* child : std::vector(State->Children)) {
        // Marking the child as closing in the same step keeps its cleanup from running twice. The
        // call then goes down through the child's own children.
        if (child->IsCreated() && !std::exchange(child->State->Closing, true))
            child->CleanupWindow();
    }
}

// The first child that refuses ends the questions. Children without a widget, or already closing,
// are not asked.
bool TWindow::CanClose()
{
    for (TWindow* child : std::vector(State->Children))
        if (child->IsCreated() && !child->IsClosing() && !child->CanClose())
            return false;
    return true;
}

// For the main window the application is asked instead of the window. A refusal leaves everything
// as it was.
void TWindow::CloseWindow(int result)
{
    TApplication* application = Application();
    bool main = application && application->MainWindow() == this;
    if (!State->Closing && (main ? application->CanClose() : CanClose()))
        Destroy(result);
}

void TWindow::Destroy(int)
{
    // Sets the mark and tests it at once, so a handler that closes the window again during the
    // steps below changes nothing.
    if (std::exchange(State->Closing, true))
        return;
    if (State->Parent && !IsOwnWindow(State->Style))
        State->Parent->Send(msg::ParentNotify, State->Id);
    TApplication* application = Application();
    bool main = application && application->MainWindow() == this;
    if (main)
        host::TakeQuestions(false); // what closes now may end threads that ask
    Hide();
    CleanupWindow();
    if (main) {
        application->Quit(); // which frees it
        return;
    }
    // Not deleted at once, since the window's own code may still be running. The lambda keeps the
    // link alive, not the window: if a parent deletes the window first, `*link` is null and the
    // delete does nothing.
    if (!std::exchange(State->Condemned, true))
        host::Bury(State->Birth, [link = State->Link] { delete *link; });
}

// A child counts as closing as soon as its parent does; a window of its own looks at its own mark
// alone.
bool TWindow::IsClosing() const
{
    return State->Closing || (State->Parent && !IsOwnWindow(State->Style) && State->Parent->IsClosing());
}

// Messages.

bool TWindow::Find(TMessage&)
{
    return false;
}

void TWindow::Deliver(TMessage& message)
{
    // The lambda is the default action handed along with the message. Only plain messages have
    // one: closing, and scrolling when there is a scroller and an event struct. A scroll message
    // from `Send` has no struct and so moves nothing here.
    host::Deliver(*this, message, [&]() -> intptr_t {
        if (message.What != TMessage::Kind::Message)
            return 0;
        if (message.Id == msg::Close)
            CloseWindow();
        else if ((message.Id == msg::HScroll || message.Id == msg::VScroll) && State->Scroller && message.Event)
            State->Scroller->EvScroll(message.Id == msg::HScroll ? ScrollBar::Horizontal : ScrollBar::Vertical,
                                      *static_cast<TScrollEvent*>(message.Event));
        return 0;
    });
}

intptr_t TWindow::Send(uint32_t id, uintptr_t param1, intptr_t param2)
{
    TMessage message{.Id = id, .Param1 = param1, .Param2 = param2};
    Deliver(message);
    return message.Result;
}

namespace {

// Up through the parents, but not out of a dialog: its numbers are its own.
TWindow* NextForCommands(TWindow* window)
{
    return IsOwnWindow(window->Style()) ? nullptr : window->Parent();
}

// At each window, and at the application once the main window is reached, a probe first finds out
// whether anybody answers, because `Deliver` does not report it. A message that is itself a probe
// stops at `Find`, so no handler runs.
bool Route(TWindow* window, TMessage& message)
{
    for (TWindow* at = window; at; at = NextForCommands(at)) {
        TApplication* application = TApplication::Current();
        bool main = application && application->MainWindow() == at;
        if (message.Probe ? at->Find(message) || (main && application->Find(message)) : [&] {
                // Delivered, so that a handler finds its own message as the current one.
                TMessage probe = message;
                probe.Probe = true;
                if (!at->Find(probe) && !(main && application->Find(probe)))
                    return false;
                at->Deliver(message);
                return true;
            }())
            return true;
    }
    return false;
}

} // namespace

// Tells whether somebody answered, not what the handler returned.
bool TWindow::SendCommand(uint32_t command)
{
    TMessage message{.What = TMessage::Kind::Command, .Id = command};
    return Route(this, message);
}

// First looks for a row with an enabler, which decides for itself; true then means answered, even
// if it switched the command off. Otherwise the command is enabled exactly when some handler would
// take it: a row made by `OnCommand` without an enabler fails the first round and passes the
// second.
bool TWindow::AskEnabler(TCommandEnabler& enabler)
{
    TMessage ask{.What = TMessage::Kind::Enabler, .Id = enabler.Id, .Event = &enabler};
    if (Route(this, ask))
        return true;
    TMessage probe{.What = TMessage::Kind::Command, .Id = enabler.Id, .Probe = true};
    enabler.Enabled = Route(this, probe);
    return enabler.Enabled;
}

// Goes to the direct parent alone and does not climb further. A `param2` of 0 is replaced by this
// window's address, so a handler with two parameters gets the code and the sender.
intptr_t TWindow::Notify(int code, intptr_t param2)
{
    if (!State->Parent)
        return 0;
    TMessage message{.What = TMessage::Kind::Notice,
                     .Id = State->Id,
                     .Code = code,
                     .Param1 = uintptr_t(code),
                     .Param2 = param2 ? param2 : reinterpret_cast<intptr_t>(this)};
    State->Parent->Deliver(message);
    return message.Result;
}

// Runs the default action of the message now being handled at most once; a second call returns the
// kept result. Outside a message it returns 0.
intptr_t TWindow::DefaultProcessing()
{
    Impl::Running* now = State->Now;
    if (!now || !now->Default)
        return 0;
    if (!std::exchange(now->Done, true))
        now->Result = (*now->Default)();
    return now->Result;
}

bool TWindow::PreProcessMsg(TMessage&)
{
    return false;
}

bool TWindow::IdleAction(long count)
{
    bool again = false;
    for (TWindow* child : std::vector(State->Children))
        if (child->IsVisible() && !IsOwnWindow(child->Style()))
            again |= child->IdleAction(count);
    return again;
}
