// Children of the multiple-document kind, the client that holds them, and the main window around it.

#include "platform/draw/colors.h"
#include "platform/qt/mdi_frame.h"
#include "platform/qt/painter.h"
#include "platform/qt/plain.h"
#include "platform/qt/text.h"
#include "platform/window/application.h"
#include "platform/window/frames/docview.h"

#include <QApplication>
#include <QMainWindow>

#include <algorithm>

namespace {

// The cast is unchecked: it relies on TMDIChild::MakeWidget making an MdiFrame, so the child must
// have been created.
MdiFrame* FrameOf(const TMDIChild& child)
{
    return static_cast<MdiFrame*>(host::Outer(child));
}
TDecoratedMDIFrame* MainOf(const TMDIClient& client)
{
    // Null when the client sits in another kind of window; the callers test for it.
    return dynamic_cast<TDecoratedMDIFrame*>(client.Parent());
}

TMDIChild* ChildAround(TWindow* window, const TMDIClient& client)
{
    // Climbs until the parent is the client, so a control deep in a view leads to the child around
    // it. A window outside the client runs out of parents and gives null.
    while (window && window->Parent() != &client)
        window = window->Parent();
    return dynamic_cast<TMDIChild*>(window);
}

} // namespace

// The client.

TMDIClient::TMDIClient(TModule* module) : TWindow(nullptr, {}, module)
{
    SetBackground(ColorOf(SystemColor::Workspace));
}

void TMDIClient::SetupWindow()
{
    TWindow::SetupWindow();
    // A child that gets the focus becomes the active one, whoever gave it. A dialog over it is no part of it. In a main
    // window that is hidden, as behind the print preview, any child gets it.
    QObject::connect(qApp, &QApplication::focusChanged, host::Client(*this), [this](QWidget*, QWidget* now) {
        // The client's widget is the context of this connection, so Qt ends it when that widget is
        // destroyed.
        host::Guarded([&] {
            TMDIChild* child = ChildAround(host::WindowOf(now), *this);
            if (child && child->IsVisible() && now->window() == host::Client(*this)->window())
                child->Activate();
        });
    });
}

TMDIChild* TMDIClient::ActiveChild() const
{
    // Active is a handle that is looked up at each use. A child that is closing counts as none, so
    // callers get null even before it is gone.
    auto* child = FromHandle<TMDIChild>(Active);
    return child && !child->IsClosing() ? child : nullptr;
}

std::vector<TMDIChild*> TMDIClient::MdiChildren() const
{
    std::vector<TMDIChild*> result;
    for (TWindow* window : Children()) {
        if (auto* child = dynamic_cast<TMDIChild*>(window); child && child->IsCreated() && !child->IsClosing())
            result.push_back(child);
    }
    return result;
}

std::vector<TMDIChild*> TMDIClient::ShownChildren() const
{
    std::vector<TMDIChild*> children = MdiChildren();
    std::erase_if(children, [](TMDIChild* child) { return !child->IsShown(); });
    return children;
}

bool TMDIClient::CloseChildren()
{
    TDocManager* documents = Application() ? Application()->DocManager() : nullptr;
    // Everybody is asked before the first child goes, so a refusal leaves them all open.
    if (documents ? !documents->CanCloseViewsIn(*this) : !CanClose())
        return false;
    // MdiChildren returns a list of its own, which stays whole while Destroy changes the client's
    // children.
    for (TMDIChild* child : MdiChildren())
        child->Destroy();
    return true;
}

// Null: none is left in sight.
void TMDIClient::SetActive(TMDIChild* now)
{
    // Looked up directly and not through ActiveChild, so that a child that is closing still passes
    // on whether it was maximized.
    auto* before = FromHandle<TMDIChild>(Active);
    if (now == before)
        return;
    // Set before windows are raised or told: a focus change on the way calls Activate again, finds
    // the same child here and returns at once.
    Active = now ? now->Handle() : TWindowHandle::None;
    // Kept while no child is active, so that one that comes back can still use it.
    if (before)
        Filled = before->IsMaximized();
    if (now) {
        // Used runs from the oldest to the latest, each handle once: with 1, 2, 3, activating 1
        // gives 2, 3, 1. Whether something was erased tells whether the child had been active
        // before.
        bool comesBack = std::erase(Used, Active) > 0;
        Used.push_back(Active);
        host::Outer(*now)->raise();
        // The maximized state passes from child to child, or back to one that returns when none
        // was active. A new child that comes when none is active keeps its own state.
        if (Filled && (before || comesBack))
            now->Maximize();
        else if (now->IsMinimized())
            now->Restore();
        // Comes after the new child has been maximized; the one left behind goes back to its
        // normal size, so that one child at a time fills the client.
        if (Filled && before && before->IsShown())
            before->Restore();
    }
    for (TMDIChild* child : {before, now}) {
        if (child)
            host::Outer(*child)->update(); // its title
    }

    TMdiActivateEvent event{now, before};
    // The child that loses its place is told first. What it does may activate another or close the
    // new one, hence the second look at ActiveChild below.
    if (before && !before->IsClosing())
        before->SendEvent(msg::MdiActivate, event);
    if (now && now == ActiveChild())
        now->SendEvent(msg::MdiActivate, event);
    if (TDecoratedMDIFrame* main = MainOf(*this)) {
        main->RefreshMenu();
        main->ShowChildState();
    }
    if (!now) {
        SendEvent(msg::MdiActivate, event); // no child is left to be told
        SetFocus();                         // so that keys still reach somebody
    }
    host::ArmIdle();
}

// The one used before takes the place of an active child that goes out of sight.
void TMDIClient::StepBack(const TMDIChild& gone)
{
    // When a child that is not active goes out of sight, the active one stays.
    if (gone.Handle() != Active)
        return;
    // From the latest back: with 2, 3, 1 and child 1 going, 3 is tried first. Children that are
    // hidden, minimized or closing are passed over, and so are handles that lead to no child.
    for (auto handle = Used.rbegin(); handle != Used.rend(); ++handle) {
        auto* child = FromHandle<TMDIChild>(*handle);
        if (child && child != &gone && child->IsShown() && !child->IsMinimized() && !child->IsClosing())
            return SetActive(child);
    }
    SetActive(nullptr);
}

void TMDIClient::NextChild(bool backwards)
{
    std::vector<TMDIChild*> children = ShownChildren();
    if (children.empty())
        return;
    size_t at = size_t(std::find(children.begin(), children.end(), ActiveChild()) - children.begin());
    // Going back adds the count less one, as the index is unsigned and must not fall below zero:
    // from 0 of 3, (0 + 2) % 3 is 2. Minimized children are in the round too, and SetActive opens
    // them.
    children[(at + (backwards ? children.size() - 1 : 1)) % children.size()]->Activate();
}

// Each a title lower than the one before, until they would leave the client.
TRect TMDIClient::PlaceFor(size_t number) const
{
    constexpr int step = 28;
    TSize room = ClientRect().Size();
    // In a client of 1200 by 800 there are 800 / 4 / 28 = 7 steps, so child 7 starts again at the
    // corner. At least one step is kept, since the remainder below divides by it.
    int steps = std::max(1, std::min(room.cx, room.cy) / 4 / step);
    int at = int(number) % steps * step;
    // The offset stays below a quarter of the shorter side, which with three quarters for the size
    // keeps the child inside: 6 * 28 + 600 = 768 of 800.
    return {{at, at}, {room.cx * 3 / 4, room.cy * 3 / 4}};
}

std::vector<TMDIChild*> TMDIClient::ChildrenToArrange() const
{
    std::vector<TMDIChild*> children = ShownChildren();
    // Taken out before the others are restored, so that arranging does not open minimized
    // children.
    std::erase_if(children, [](TMDIChild* child) { return child->IsMinimized(); });
    for (TMDIChild* child : children)
        child->Restore(); // none fills the client any more
    return children;
}

void TMDIClient::Cascade()
{
    size_t number = 0;
    for (TMDIChild* child : ChildrenToArrange()) {
        child->SetBounds(PlaceFor(number++));
        // Each is raised over the one before, so that the titles above it stay in sight.
        host::Outer(*child)->raise();
    }
    // The loop has left the last child on top; the active one goes back to the front.
    if (TMDIChild* active = ActiveChild())
        host::Outer(*active)->raise();
}

void TMDIClient::Tile(bool horizontal)
{
    std::vector<TMDIChild*> children = ChildrenToArrange();
    int count = int(children.size());
    TSize room = ClientRect().Size();
    // Both edges come from the same formula, so neighbours share one and rounding leaves no gap:
    // 1000 among three is cut at 333 and 666, and the last ends at 1000. With no children the loop
    // does not run, and nothing is divided by zero.
    for (int i = 0; i < count; ++i) {
        if (horizontal)
            children[size_t(i)]->SetBounds({0, room.cy * i / count, room.cx, room.cy * (i + 1) / count});
        else
            children[size_t(i)]->SetBounds({room.cx * i / count, 0, room.cx * (i + 1) / count, room.cy});
    }
}

bool TMDIClient::Find(TMessage& message)
{
    using Self = TMDIClient;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnCommand<Self, &Self::Cascade, &Self::CeHasChildren>(cmd::CascadeChildren),
        OnCommand<Self, &Self::CmTile, &Self::CeHasChildren>(cmd::TileChildren),
        OnCommand<Self, &Self::CmTileHorizontal, &Self::CeHasChildren>(cmd::TileChildrenHoriz),
        OnCommand<Self, &Self::CloseChildren, &Self::CeHasChildren>(cmd::CloseChildren),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void TMDIClient::EvSize()
{
    for (TMDIChild* child : MdiChildren())
        FrameOf(*child)->Arrange();
}
void TMDIClient::EvSetFocus()
{
    // Hands the focus on to the active child. With none, the client keeps it, which SetActive
    // relies on when no child is left.
    if (TMDIChild* child = ActiveChild())
        child->TakeFocus();
}
void TMDIClient::CmTile()
{
    Tile(false);
}
void TMDIClient::CmTileHorizontal()
{
    Tile(true);
}
void TMDIClient::CeHasChildren(TCommandEnabler& enabler)
{
    // Hidden and minimized children count as well.
    enabler.Enable(!MdiChildren().empty());
}

// A child.

TMDIChild::TMDIChild(TMDIClient& client, std::string_view title, TWindow* clientWindow)
    : TDecoratedFrame(&client, title.empty() && clientWindow ? clientWindow->Title() : title, clientWindow)
{
    TWindow::SetStyle(WindowStyle::Visible | WindowStyle::ThickFrame | WindowStyle::SystemMenu |
                      WindowStyle::MinimizeBox | WindowStyle::MaximizeBox);
}

TMDIClient& TMDIChild::MdiClient() const
{
    // Unchecked: the constructor takes a client and makes it the parent.
    return static_cast<TMDIClient&>(*Parent());
}

QWidget* TMDIChild::MakeWidget(QWidget* parent)
{
    auto* frame = new MdiFrame(*this, parent);
    frame->setWindowTitle(ToQt(Title()));
    // The number of children there are picks the step: with two, the new one starts at 56, 56.
    frame->setGeometry(ToQt(MdiClient().PlaceFor(MdiClient().MdiChildren().size())));
    return frame;
}

void TMDIChild::SetupWindow()
{
    TDecoratedFrame::SetupWindow();
    TMinMaxEvent limits;
    SendEvent(msg::GetMinMaxInfo, limits);
    // A size left as it was means that nobody set a limit, and the widget keeps its own.
    if (limits.Smallest != TSize())
        host::Outer(*this)->setMinimumSize(limits.Smallest.cx, limits.Smallest.cy);
}

void TMDIChild::Activate()
{
    if (IsCreated() && IsShown() && !IsClosing())
        MdiClient().SetActive(this);
}

void TMDIChild::SetState(ShowAs state)
{
    // Before creation there is no MdiFrame for FrameOf to reach.
    if (!IsCreated())
        return;
    // Must come before the state changes, since SetActive still has to read whether this child was
    // maximized.
    if (state == ShowAs::Minimized)
        MdiClient().StepBack(*this);
    FrameOf(*this)->SetState(state == ShowAs::Maximized   ? Qt::WindowMaximized
                             : state == ShowAs::Minimized ? Qt::WindowMinimized
                                                          : Qt::WindowNoState);
    // Comes after the change, because the main window reads IsMaximized for its title and buttons.
    if (TDecoratedMDIFrame* main = MainOf(MdiClient()))
        main->ShowChildState();
}
void TMDIChild::Maximize()
{
    SetState(ShowAs::Maximized);
}
void TMDIChild::Minimize()
{
    SetState(ShowAs::Minimized);
}
void TMDIChild::Restore()
{
    SetState(ShowAs::Normal);
}

void TMDIChild::SetFrame(WindowStyle part, bool on)
{
    // The style is changed even before creation; a frame that is already there has to be arranged
    // anew.
    ChangeStyle(part, on ? part : WindowStyle::None);
    if (IsCreated())
        FrameOf(*this)->Arrange();
}
void TMDIChild::SetThickFrame(bool on)
{
    SetFrame(WindowStyle::ThickFrame, on);
}
void TMDIChild::SetMinimizeBox(bool on)
{
    SetFrame(WindowStyle::MinimizeBox, on);
}

void TMDIChild::RefreshMenu()
{
    // The main window shows the menu of the active child. A change in another one is picked up
    // when SetActive refreshes the menu.
    if (TDecoratedMDIFrame* main = MainOf(MdiClient()); main && MdiClient().ActiveChild() == this)
        main->RefreshMenu();
}

void TMDIChild::SetTitle(std::string_view title)
{
    TDecoratedFrame::SetTitle(title);
    // The title of a maximized child is part of the main window's.
    if (TDecoratedMDIFrame* main = MainOf(MdiClient()))
        main->ShowChildState();
}

bool TMDIChild::Find(TMessage& message)
{
    using Self = TMDIChild;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvMdiActivate>(msg::MdiActivate),
        OnMessage<Self, &Self::EvShow>(msg::Show),
        OnMessage<Self, &Self::EvParentNotify>(msg::ParentNotify),
    };
    return Answer(table, *this, message) || TDecoratedFrame::Find(message);
}

bool TMDIChild::PreProcessMsg(TMessage& message)
{
    // The child is activated first, and the press then goes on its usual way.
    if (message.Id == msg::LButtonDown || message.Id == msg::RButtonDown || message.Id == msg::MButtonDown)
        Activate();
    return TDecoratedFrame::PreProcessMsg(message);
}

void TMDIChild::EvMdiActivate(TMdiActivateEvent& event)
{
    // The child that loses its place gets this event too, and must not take the focus back.
    if (event.Activated == this)
        TakeFocus();
}

// Where it was when somebody last worked in this window.
void TMDIChild::TakeFocus()
{
    QWidget* frame = host::Outer(*this);
    // Focus that is already inside stays where it is, for instance on the control whose click
    // activated the child.
    if (QWidget* now = QApplication::focusWidget(); now && frame->isAncestorOf(now))
        return;
    // Qt remembers which widget inside the frame had the focus last. If that is hidden or disabled
    // by now, the client window gets it.
    QWidget* last = frame->focusWidget();
    if (last && last != frame && last->isVisibleTo(frame) && last->isEnabled())
        last->setFocus();
    else if (ClientWindow())
        ClientWindow()->SetFocus();
}

void TMDIChild::EvShow(uintptr_t shown, intptr_t)
{
    shown ? Activate() : MdiClient().StepBack(*this);
}

void TMDIChild::EvParentNotify()
{
    if (ClientWindow() && ClientWindow()->IsClosing())
        Destroy(); // a frame without its view is nothing
}

// The main frame.

TDecoratedMDIFrame::TDecoratedMDIFrame(std::string_view title, TMenu menu, TMDIClient* client, bool trackMenuSelection,
                                       TModule* module)
    : TDecoratedFrame(nullptr, title, client, trackMenuSelection, module)
{
    SetMenu(std::move(menu));
}

TMDIClient* TDecoratedMDIFrame::MdiClient() const
{
    return dynamic_cast<TMDIClient*>(ClientWindow());
}

void TDecoratedMDIFrame::RefreshMenu()
{
    TMDIChild* child = MdiClient() ? MdiClient()->ActiveChild() : nullptr;
    // Merged anew from the main window's own menu each time, so nothing of the last child's menu
    // stays behind.
    ShowMenu(child ? Menu().Merged(child->Menu()) : Menu());
}

void TDecoratedMDIFrame::SetTitle(std::string_view title)
{
    TDecoratedFrame::SetTitle(title);
    ShowChildState();
}

void TDecoratedMDIFrame::ShowChildState()
{
    // Null if the outer widget is no main window; there is then no title or menu bar to set.
    auto* frame = qobject_cast<QMainWindow*>(host::Outer(*this));
    TMDIChild* child = MdiClient() ? MdiClient()->ActiveChild() : nullptr;
    if (!frame)
        return;
    bool fills = child && child->IsMaximized();
    // A maximized child "Letter" in "Editor" gives "Editor - [Letter]"; otherwise the plain title
    // comes back.
    frame->setWindowTitle(ToQt(fills ? Title() + " - [" + child->Title() + "]" : Title()));
    host::ShowChildButtons(*frame->menuBar(), fills ? child : nullptr);
}

// A child that came to the front while a box had the keys gets them now; else another one would, and come before it.
bool TDecoratedMDIFrame::Find(TMessage& message)
{
    const bool comes = message.What == TMessage::Kind::Message && message.Id == msg::Activate && message.Param1;
    if (TMDIChild* child = comes && MdiClient() ? MdiClient()->ActiveChild() : nullptr)
        child->TakeFocus();
    return TDecoratedFrame::Find(message);
}

bool TDecoratedMDIFrame::PreProcessMsg(TMessage& message)
{
    // The base class goes first, and a key that it takes does not switch or close children.
    if (TDecoratedFrame::PreProcessMsg(message))
        return true;
    if (message.Id != msg::KeyDown || !MdiClient() || !MdiClient()->ActiveChild())
        return false;
    auto& press = *static_cast<TKeyEvent*>(message.Event);
    // Ctrl+Tab and Ctrl+F6 go through the children, with Shift backwards; Ctrl+F4 closes the
    // active one.
    if (!press.Ctrl || (press.Key != key::Tab && press.Key != key::F6 && press.Key != key::F4))
        return false;
    // Sent as a message and not done by Destroy, so that the child can answer it.
    if (press.Key == key::F4)
        MdiClient()->ActiveChild()->Send(msg::Close);
    else
        MdiClient()->NextChild(press.Shift);
    return true;
}

TWindow* TDecoratedMDIFrame::CommandTarget()
{
    TWindow* focus = FocusInside();
    // Focus on the main window or the bare client says nothing about where work is done, so the
    // active child's view is asked then, or the child itself if it has none.
    if (focus && focus != this && focus != MdiClient())
        return focus;
    TMDIChild* child = MdiClient() ? MdiClient()->ActiveChild() : nullptr;
    if (child)
        return child->ClientWindow() ? child->ClientWindow() : child;
    return TDecoratedFrame::CommandTarget();
}
