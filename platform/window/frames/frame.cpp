/*
 * Runs main windows: the Qt widget behind a frame, the client that fills it, its menu bar and
 * accelerators, full screen, and bars above and below the client. Client and bars are kept as
 * handles and looked up at each use, so one that has gone reads as null. A menu set before the
 * widget exists is stored and put into the bar by SetupWindow. Layout runs again when the size,
 * the client or a bar changes; with bars, they take their strips first and the client gets what is
 * left. Commands from keys start at CommandTarget and are sent when its enabler allows them.
 */
#include "platform/window/frames/frame.h"

#include "platform/qt/menus.h"
#include "platform/qt/painter.h"
#include "platform/qt/plain.h"
#include "platform/qt/text.h"
#include "platform/resource/module.h"
#include "platform/window/application.h"

#include <QLayout>
#include <QMainWindow>
#include <QScreen>
#include <QWindow>

#include <algorithm>

struct TFrameWindow::FrameImpl
{
    TWindowHandle Client{};
    // Menu is what SetMenu was given, Shown what the menu bar holds now, which may include a
    // child's entries.
    TMenu Menu, Shown;
    TAccelerators Accelerators;
    bool FullScreen = false, MenuBarShown = true;
    bool WasMinimized = false; // before it covered the screen
};

namespace {

class FrameWidget : public QMainWindow
{
public:
    FrameWidget(TWindow& owner, QWidget* parent) : QMainWindow(parent, FlagsOf(owner.Style())), Owner(owner.Data().Link)
    {
        // The window's content lives in the central widget, so Qt keeps the menu bar outside the
        // client area.
        auto* client = new ClientWidget(owner, this);
        owner.Data().Client = client;
        setCentralWidget(client);
        // Hidden until ShowMenu has something to put into it.
        menuBar()->hide();
        // Where nobody says otherwise, it takes most of the screen.
        QRect room = screen()->availableGeometry();
        // On a free area of 1920 by 1080 at the origin this gives 1536 by 864, placed at 191, 107.
        QSize size(room.width() * 4 / 5, room.height() * 4 / 5);
        setGeometry({room.center() - QPoint(size.width() / 2, size.height() / 2), size});
    }

protected:
    bool event(QEvent* event) override { return TopLevelEvent(Owner, *this, *event) || QMainWindow::event(event); }
    // Null keeps Qt from offering its own context menu for tool bars and docks.
    QMenu* createPopupMenu() override { return nullptr; }

private:
    std::shared_ptr<TWindow*> Owner;
};

// Held down, it would go in and out of show time, or through a whole series. Keys that move or change a text repeat.
bool ActsOnce(int key)
{
    return (key >= key::F1 && key <= key::F12) || key == key::Space || key == key::Enter || key == key::Escape;
}

// Index 0 gives the text before the first line break, any other index all that follows it. "Open a
// file\nOpen" gives "Open a file" and "Open"; without a break the second part is empty.
// GetHintText passes its toolTip flag as the index.
std::string Line(const std::string& text, size_t index)
{
    size_t at = text.find('\n');
    return index == 0 ? text.substr(0, at) : at == std::string::npos ? std::string() : text.substr(at + 1);
}

} // namespace

TFrameWindow::TFrameWindow(TWindow* parent, std::string_view title, TWindow* client, TModule* module)
    : TWindow(parent, title, module), Frame(std::make_unique<FrameImpl>())
{
    // Virtual calls in a constructor don't reach derived classes; the qualified names here and
    // below make that plain.
    TWindow::SetStyle(WindowStyle::Overlapped);
    if (client)
        TFrameWindow::SetClientWindow(client);
}

// Defined here because the header knows FrameImpl by name alone, and the unique_ptr needs the full
// type to delete it.
TFrameWindow::~TFrameWindow() = default;

QWidget* TFrameWindow::MakeWidget(QWidget* parent)
{
    // A frame inside another window gets no QMainWindow here, which is why the methods that use
    // the menu bar cast and test first.
    return IsOwnWindow(Style()) ? new FrameWidget(*this, parent) : TWindow::MakeWidget(parent);
}

TWindow* TFrameWindow::ClientWindow() const
{
    return FromHandle(Frame->Client);
}

void TFrameWindow::SetClientWindow(TWindow* client)
{
    Frame->Client = client ? client->Handle() : TWindowHandle::None;
    if (!client)
        return;
    // The parent comes before Create, so that the client's widget is made inside this frame. If
    // the frame has no widget yet, the handle and the parent are all that is set.
    if (client->Parent() != this)
        client->SetParent(this);
    if (IsCreated()) {
        client->Create();
        Layout();
    }
}

void TFrameWindow::SetMenu(TMenu menu)
{
    Frame->Menu = std::move(menu);
    RefreshMenu();
}

void TFrameWindow::RefreshMenu()
{
    ShowMenu(Frame->Menu);
}

void TFrameWindow::ShowMenu(TMenu menu)
{
    // Stored before the test for a widget, so that the menu is known even when there is no bar to
    // fill.
    Frame->Shown = std::move(menu);
    auto* frame = qobject_cast<QMainWindow*>(host::Outer(*this));
    if (!frame)
        return;
    host::FillMenuBar(*frame->menuBar(), Frame->Shown, *this);
    // An empty bar stays hidden even when it is switched on, and a full one stays hidden while it
    // is switched off.
    frame->menuBar()->setVisible(Frame->MenuBarShown && !Frame->Shown.IsEmpty());
}

const TMenu& TFrameWindow::Menu() const
{
    return Frame->Menu;
}
const TMenu& TFrameWindow::ShownMenu() const
{
    return Frame->Shown;
}
void TFrameWindow::SetAccelerators(TAccelerators table)
{
    Frame->Accelerators = std::move(table);
}

std::string TFrameWindow::GetHintText(uint32_t command, bool toolTip)
{
    TModule* module = Module();
    return module ? Line(module->Text(command), toolTip) : std::string();
}

TWindow* TFrameWindow::CommandTarget()
{
    TWindow* focus = FocusInside();
    // The focus goes first if it is in this frame, then the client, and the frame itself when
    // there is no client.
    return focus ? focus : ClientWindow() ? ClientWindow() : this;
}

TWindow* TFrameWindow::FocusInside() const
{
    TWindow* focus = FocusWindow();
    if (!focus || (focus != this && !focus->IsChildOf(this)))
        return nullptr;
    // A dialog may be a child of this frame and yet be a top-level window of its own. Comparing
    // the Qt top-level windows rules it out.
    return host::Outer(*focus)->window() == host::Outer(*this)->window() ? focus : nullptr;
}

void TFrameWindow::SetupWindow()
{
    // The client has its real size before anything is laid out in it.
    if (auto* frame = qobject_cast<QMainWindow*>(host::Outer(*this)))
        frame->layout()->activate();
    TWindow::SetupWindow();
    RefreshMenu();
    Layout();
}

bool TFrameWindow::Find(TMessage& message)
{
    using Self = TFrameWindow;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::Layout>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnCommand<Self, &Self::CmExit>(cmd::Exit),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void TFrameWindow::EvSetFocus()
{
    // The frame hands the focus on, so that keys reach the client; without a client it keeps it.
    if (TWindow* client = ClientWindow())
        client->SetFocus();
}

// Of the menu's own window, also when the command comes by way of a child frame.
void TFrameWindow::CmExit()
{
    TWindow* window = this;
    // Stops at the first window that stands by itself on the desktop, or at the topmost one if
    // none does.
    while (!IsOwnWindow(window->Style()) && window->Parent())
        window = window->Parent();
    window->Send(msg::Close);
}

bool TFrameWindow::PreProcessMsg(TMessage& message)
{
    if (message.Id == msg::KeyDown || message.Id == msg::SysKeyDown) {
        auto& press = *static_cast<TKeyEvent*>(message.Event);
        for (const TAccelerator& accelerator : Frame->Accelerators) {
            if (!accelerator.Matches(press))
                continue;
            // The repeat is swallowed, not passed on, or it would arrive as an ordinary key press.
            if (press.Repeated && ActsOnce(press.Key))
                return true;
            TWindow* target = CommandTarget();
            TCommandEnabler enabler{.Id = accelerator.Command};
            // The first accelerator that matches settles the key. If its command is disabled or
            // nobody answers for it, nothing is sent, but the key is still used up and later
            // entries are not tried.
            if (target->AskEnabler(enabler) && enabler.Enabled)
                target->SendCommand(accelerator.Command);
            return true;
        }
    }
    return TWindow::PreProcessMsg(message);
}

void TFrameWindow::Layout()
{
    if (TWindow* client = ClientWindow(); client && client->IsCreated())
        client->SetBounds(ClientRect());
}

// The desktop remembers place and zoom of a window that covers the screen. Whoever places it meanwhile ends that state,
// and the desktop's panels come to the front.
void TFrameWindow::EnterFullScreen()
{
    QWidget* widget = host::Outer(*this);
    // The flag changes if there is a widget to act on. A second call returns here and so can't
    // overwrite WasMinimized.
    if (!widget || std::exchange(Frame->FullScreen, true))
        return;
    // Must be read before the next line takes the minimized state away.
    Frame->WasMinimized = IsMinimized();
    // Only the minimized bit is cleared. A maximized bit stays beside full screen, and that is how
    // the window comes back zoomed.
    widget->setWindowState((widget->windowState() & ~Qt::WindowMinimized) | Qt::WindowFullScreen);
    widget->show();
}

void TFrameWindow::LeaveFullScreen()
{
    QWidget* widget = host::Outer(*this);
    if (!widget || !std::exchange(Frame->FullScreen, false))
        return;
    // Maximized with full screen becomes maximized again. A window that was minimized before gets
    // that bit back as well.
    Qt::WindowStates state = widget->windowState() & ~Qt::WindowFullScreen;
    widget->setWindowState(Frame->WasMinimized ? state | Qt::WindowMinimized : state);
}

bool TFrameWindow::IsFullScreen() const
{
    return Frame->FullScreen;
}

void TFrameWindow::SetMenuBarShown(bool on)
{
    Frame->MenuBarShown = on;
    // The same rule as in ShowMenu, here judged by the entries already in the bar.
    if (auto* frame = qobject_cast<QMainWindow*>(host::Outer(*this)))
        frame->menuBar()->setVisible(on && !frame->menuBar()->actions().isEmpty());
}
bool TFrameWindow::IsMenuBarShown() const
{
    return Frame->MenuBarShown;
}

// Bars.

TDecoratedFrame::TDecoratedFrame(TWindow* parent, std::string_view title, TWindow* client, bool trackMenuSelection,
                                 TModule* module)
    : TFrameWindow(parent, title, client, module), TrackMenu(trackMenuSelection)
{
}

void TDecoratedFrame::Insert(TWindow& bar, Location where)
{
    // Drops entries whose window has gone and any earlier entry of this bar. Inserting a bar again
    // therefore puts it last in the order, nearest to the client on its side.
    std::erase_if(Bars, [&](const Bar& known) { return !known.Window() || known.Window() == &bar; });
    Bars.push_back({bar.Handle(), where});
    if (bar.Parent() != this)
        bar.SetParent(this);
    if (!IsCreated())
        return;
    bar.Create();
    Layout();
}

TStatusBar* TDecoratedFrame::StatusBar() const
{
    for (const Bar& bar : Bars)
        if (auto* status = dynamic_cast<TStatusBar*>(bar.Window()))
            return status;
    return nullptr;
}

void TDecoratedFrame::Layout()
{
    // `left` is the room still free. From 800 by 600, a top bar of 30 takes 0 to 30, a bottom bar
    // of 20 takes 580 to 600, and the client gets 30 to 580. Of two bars on one side, the one
    // inserted first lies further out.
    TRect left = ClientRect();
    for (const Bar& bar : Bars) {
        TWindow* window = bar.Window();
        // A hidden bar takes no room, so Layout must run again whenever one is shown or hidden.
        if (!window || !window->IsCreated() || !window->IsShown())
            continue;
        auto* gadgets = dynamic_cast<TGadgetWindow*>(window);
        // Gadget windows say what height they want; any other bar keeps the height it has.
        int height = gadgets ? gadgets->DesiredHeight() : window->Bounds().Height();
        if (bar.Where == Location::Top) {
            window->SetBounds({left.left, left.top, left.right, left.top + height});
            left.top += height;
        } else {
            window->SetBounds({left.left, left.bottom - height, left.right, left.bottom});
            left.bottom -= height;
        }
    }
    if (ClientWindow() && ClientWindow()->IsCreated())
        ClientWindow()->SetBounds(left);
}

bool TDecoratedFrame::Find(TMessage& message)
{
    using Self = TDecoratedFrame;
    static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvMenuSelect>(msg::MenuSelect)};
    if (Answer(table, *this, message))
        return true;

    bool command = message.What == TMessage::Kind::Command, enabler = message.What == TMessage::Kind::Enabler;
    if (command || enabler)
        for (const Bar& bar : Bars) {
            TWindow* window = bar.Window();
            // Number 0 means that the bar has none, so it can't be switched by a command.
            if (!window || window->Id() == 0 || window->Id() != message.Id)
                continue;
            // An enabler gets a check mark that tells whether the bar is shown; a command switches
            // it. A probe changes nothing and just learns that there is an answer here.
            if (!message.Probe && enabler)
                static_cast<TCommandEnabler*>(message.Event)->SetCheck(window->IsShown());
            else if (!message.Probe) {
                window->Show(window->IsShown() ? ShowAs::Hidden : ShowAs::Normal);
                Layout();
            }
            return true;
        }
    return TFrameWindow::Find(message);
}

void TDecoratedFrame::EvMenuSelect(uintptr_t command, intptr_t)
{
    // Command 0 clears the hint. Otherwise the first line of the command's text is shown, as
    // toolTip is false.
    if (TrackMenu && StatusBar())
        StatusBar()->SetHintText(command ? GetHintText(uint32_t(command), false) : "");
}
