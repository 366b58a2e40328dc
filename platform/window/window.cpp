#include "platform/window/window.h"

#include "platform/host/text.h"
#include "platform/qt/bitmap.h"
#include "platform/qt/face.h"
#include "platform/qt/focus_chain.h"
#include "platform/qt/painter.h"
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

std::unordered_map<uint32_t, TWindow*>& AllWindows()
{
    static auto* windows = new std::unordered_map<uint32_t, TWindow*>; // statics may hold windows
    return *windows;
}

Qt::CursorShape ShapeOf(CursorShape shape)
{
    switch (shape) {
    case CursorShape::Arrow:
        return Qt::ArrowCursor;
    case CursorShape::Wait:
        return Qt::WaitCursor;
    case CursorShape::IBeam:
        return Qt::IBeamCursor;
    case CursorShape::Cross:
        return Qt::CrossCursor;
    case CursorShape::SizeWE:
        return Qt::SizeHorCursor;
    case CursorShape::SizeNS:
        return Qt::SizeVerCursor;
    case CursorShape::SizeAll:
        return Qt::SizeAllCursor;
    case CursorShape::Hand:
        return Qt::PointingHandCursor;
    case CursorShape::No:
        return Qt::ForbiddenCursor;
    case CursorShape::ColumnWidth:
        return Qt::SplitHCursor;
    case CursorShape::RowHeight:
        return Qt::SplitVCursor;
    }
    return Qt::ArrowCursor;
}

} // namespace

namespace host {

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
    State->Handle = TWindowHandle(++last);
    AllWindows()[last] = this;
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
TModule* TWindow::Module() const
{
    if (State->Module)
        return State->Module;
    if (State->Parent)
        return State->Parent->Module();
    return Application() ? Application()->Module() : nullptr;
}
void TWindow::SetModule(TModule* module)
{
    State->Module = module;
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
    bool shown = IsShown();
    State->Outer->setParent(host::ClientOrNull(parent), State->Outer->windowFlags());
    if (shown)
        State->Outer->show();
}

void TWindow::SetTabAfter(TWindow* sibling)
{
    auto& order = State->Parent->State->Children;
    std::erase(order, this);
    order.insert(std::find(order.begin(), order.end(), sibling) + (sibling ? 1 : 0), this);
    if (State->Outer && sibling && sibling->State->Outer)
        host::ChainAfter(*sibling->State->Outer, *State->Outer);
}

// Life.

QWidget* TWindow::MakeWidget(QWidget* parent)
{
    return new OuterWidget(*this, parent, IsOwnWindow(State->Style) ? FlagsOf(State->Style) : Qt::WindowFlags());
}

bool TWindow::Create()
{
    if (State->Outer)
        return true;
    bool own = IsOwnWindow(State->Style);
    TWindow* parent = State->Parent;
    if (!own && parent && !parent->IsCreated())
        return false; // made with its parent

    QWidget* around =
        own ? (parent && parent->Data().Outer ? parent->Data().Outer->window() : nullptr) : host::ClientOrNull(parent);
    QWidget* widget = MakeWidget(around);
    if (!widget)
        return false;
    State->Outer = widget;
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

    SetupWindow();
    if (Has(State->Style, WindowStyle::Visible))
        Show();
    else if (State->Outer)
        State->Outer->hide(); // else it shows with its parent
    return true;
}

bool TWindow::IsCreated() const
{
    return State->Outer != nullptr;
}

void TWindow::SetupWindow()
{
    for (TWindow* child : std::vector(State->Children))
        if (!IsOwnWindow(child->Style()))
            child->Create();
}

void TWindow::CleanupWindow()
{
    for (TWindow* child : std::vector(State->Children))
        if (child->IsCreated() && !child->IsClosing()) {
            child->State->Closing = true;
            child->CleanupWindow();
        }
}

bool TWindow::CanClose()
{
    for (TWindow* child : std::vector(State->Children))
        if (child->IsCreated() && !child->CanClose())
            return false;
    return true;
}

void TWindow::CloseWindow(int result)
{
    TApplication* application = Application();
    bool main = application && application->MainWindow() == this;
    if (!State->Closing && (main ? application->CanClose() : CanClose()))
        Destroy(result);
}

void TWindow::Destroy(int)
{
    if (std::exchange(State->Closing, true))
        return;
    if (State->Parent && !IsOwnWindow(State->Style))
        State->Parent->Send(msg::ParentNotify, State->Id);
    CleanupWindow();
    if (State->Outer)
        State->Outer->hide();

    TApplication* application = Application();
    if (application && application->MainWindow() == this) {
        application->Quit(); // which frees it
        return;
    }
    if (!std::exchange(State->Condemned, true))
        host::Bury(State->Birth, [link = State->Link] { delete *link; });
}

bool TWindow::IsClosing() const
{
    return State->Closing;
}

// Messages.

bool TWindow::Find(TMessage&)
{
    return false;
}

void TWindow::Deliver(TMessage& message)
{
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

bool TWindow::SendCommand(uint32_t command)
{
    TMessage message{.What = TMessage::Kind::Command, .Id = command};
    return Route(this, message);
}

bool TWindow::AskEnabler(TCommandEnabler& enabler)
{
    TMessage ask{.What = TMessage::Kind::Enabler, .Id = enabler.Id, .Event = &enabler};
    if (Route(this, ask))
        return true;
    TMessage probe{.What = TMessage::Kind::Command, .Id = enabler.Id, .Probe = true};
    enabler.Enabled = Route(this, probe);
    return enabler.Enabled;
}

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

// Looks.

WindowStyle TWindow::Style() const
{
    return State->Style;
}

void TWindow::SetStyle(WindowStyle style)
{
    WindowStyle before = std::exchange(State->Style, style);
    QWidget* widget = State->Outer;
    if (!widget || before == style)
        return;
    widget->setEnabled(!Has(style, WindowStyle::Disabled));
    State->Client->setAcceptDrops(Has(style, WindowStyle::AcceptFiles));
    if (!widget->isWindow()) {
        if (auto* outer = dynamic_cast<OuterWidget*>(widget)) {
            for (ScrollBar bar : {ScrollBar::Horizontal, ScrollBar::Vertical})
                SetScroll(bar, Scroll(bar)); // shown or not by its style
            outer->LayOut();
        }
        widget->update();
        return;
    }
    if (FlagsOf(style) != FlagsOf(before)) {
        bool shown = widget->isVisible();
        QRect place = widget->geometry();
        widget->setWindowFlags(FlagsOf(style)); // hides it
        widget->setGeometry(place);
        if (shown)
            widget->show();
    }
}

std::string TWindow::Title() const
{
    return State->Title;
}
void TWindow::SetTitle(std::string_view title)
{
    State->Title = title;
    if (State->Outer)
        State->Outer->setWindowTitle(ToQt(State->Title));
}
void TWindow::SetIcon(uint32_t picture)
{
    State->Icon = picture;
    if (State->Outer && HasPicture(picture)) {
        QIcon icon;
        for (int size : {16, 24, 32, 48, 64})
            icon.addPixmap(QPixmap::fromImage(PictureOf(picture, size).Data().Image));
        State->Outer->setWindowIcon(icon);
    }
}

void TWindow::Show(ShowAs how)
{
    QWidget* widget = State->Outer;
    if (!widget) {
        ChangeStyle(WindowStyle::Visible, how == ShowAs::Hidden ? WindowStyle::None : WindowStyle::Visible);
        return;
    }
    State->Style = how == ShowAs::Hidden ? State->Style & ~WindowStyle::Visible : State->Style | WindowStyle::Visible;
    bool before = !widget->isHidden();
    switch (how) {
    case ShowAs::Hidden:
        widget->hide();
        break;
    case ShowAs::NoActivate:
        widget->setAttribute(Qt::WA_ShowWithoutActivating);
        widget->show();
        widget->setAttribute(Qt::WA_ShowWithoutActivating, false);
        break;
    case ShowAs::Minimized:
        widget->showMinimized();
        break;
    case ShowAs::Maximized:
        widget->showMaximized();
        break;
    case ShowAs::Normal:
        if (widget->isWindow() && widget->windowState() & (Qt::WindowMinimized | Qt::WindowMaximized))
            widget->showNormal();
        else
            widget->show();
    }
    if (before != !widget->isHidden())
        Send(msg::Show, !before);
}

bool TWindow::IsVisible() const
{
    return State->Outer && State->Outer->isVisible();
}
bool TWindow::IsShown() const
{
    return State->Outer ? !State->Outer->isHidden() : Has(State->Style, WindowStyle::Visible);
}
void TWindow::Enable(bool on)
{
    ChangeStyle(WindowStyle::Disabled, on ? WindowStyle::None : WindowStyle::Disabled);
}
bool TWindow::IsEnabled() const
{
    return State->Outer ? State->Outer->isEnabled() : !Has(State->Style, WindowStyle::Disabled);
}
bool TWindow::IsMinimized() const
{
    return State->Outer && State->Outer->isMinimized();
}
bool TWindow::IsMaximized() const
{
    return State->Outer && State->Outer->isMaximized();
}
void TWindow::SetFont(const TFont& font)
{
    State->Font = font;
    if (State->Client)
        State->Client->setFont(FontOf(font));
}
const TFont& TWindow::Font() const
{
    return State->Font ? *State->Font : State->Parent ? State->Parent->Font() : DialogFont();
}
void TWindow::SetBackground(TColor color)
{
    State->Background = color;
    Invalidate();
}
void TWindow::BringToTop()
{
    if (!State->Outer)
        return;
    State->Outer->raise();
    if (State->Outer->isWindow())
        State->Outer->activateWindow();
}

// Place.

TRect TWindow::Bounds() const
{
    if (!State->Outer)
        return State->Bounds;
    return FromQt(State->Outer->isWindow() ? State->Outer->frameGeometry() : State->Outer->geometry());
}

void TWindow::SetBounds(const TRect& bounds)
{
    State->Bounds = bounds;
    State->Placed = true;
    QWidget* widget = State->Outer;
    if (!widget)
        return;
    if (!widget->isWindow()) {
        widget->setGeometry(ToQt(bounds));
        return;
    }
    QSize frame = widget->frameGeometry().size() - widget->size();
    QSize size(bounds.Width() - frame.width(), bounds.Height() - frame.height());
    if (Has(State->Style, WindowStyle::Caption) && !Has(State->Style, WindowStyle::ThickFrame))
        widget->setFixedSize(size); // the desktop offers no sizing then
    else
        widget->resize(size);
    widget->move(bounds.left, bounds.top);
}

void TWindow::MoveTo(TPoint at)
{
    SetBounds({at, Bounds().Size()});
}
void TWindow::SetSize(TSize size)
{
    SetBounds({Bounds().TopLeft(), size});
}
TRect TWindow::ClientRect() const
{
    if (!State->Client)
        return {0, 0, State->Bounds.Width(), State->Bounds.Height()};
    return {0, 0, State->Client->width(), State->Client->height()};
}
TSize TWindow::FrameSize() const
{
    return {Bounds().Width() - ClientRect().Width(), Bounds().Height() - ClientRect().Height()};
}
TRect TWindow::ScreenRect() const
{
    if (!State->Outer || State->Outer->isWindow())
        return Bounds();
    QPoint at = State->Outer->mapToGlobal(QPoint());
    return {{at.x(), at.y()}, Bounds().Size()};
}
TPoint TWindow::ToScreen(TPoint client) const
{
    if (!State->Client)
        return client;
    QPoint at = State->Client->mapToGlobal(QPoint(client.x, client.y));
    return {at.x(), at.y()};
}
TPoint TWindow::FromScreen(TPoint screen) const
{
    if (!State->Client)
        return screen;
    QPoint at = State->Client->mapFromGlobal(QPoint(screen.x, screen.y));
    return {at.x(), at.y()};
}

// Drawing.

void TWindow::Paint(TDC&, bool, const TRect&) {}

void TWindow::Invalidate(bool)
{
    if (State->Client)
        State->Client->update();
}
void TWindow::Invalidate(const TRect& area, bool)
{
    if (State->Client)
        State->Client->update(ToQt(area));
}
void TWindow::Update()
{
    if (State->Client && State->Client->isVisible())
        State->Client->repaint();
}
void TWindow::SetRedraw(bool on)
{
    State->RedrawOff += on ? -1 : 1;
    if (State->Client)
        State->Client->setUpdatesEnabled(State->RedrawOff <= 0);
}
void TWindow::ScrollContent(int dx, int dy, const TRect& area)
{
    if (State->Client)
        State->Client->scroll(dx, dy, ToQt(area));
}
TBitmap TWindow::Picture()
{
    return State->Outer ? BitmapOf(State->Outer->grab().toImage()) : TBitmap();
}

// Keys and mouse.

void TWindow::SetFocus()
{
    if (State->Client)
        State->Client->setFocus(Qt::OtherFocusReason);
}
bool TWindow::HasFocus() const
{
    return FocusWindow() == this;
}
TWindow* TWindow::FocusWindow()
{
    return qApp ? host::WindowOf(QApplication::focusWidget()) : nullptr;
}
TWindow* TWindow::ActiveWindow()
{
    return qApp ? host::WindowOf(QApplication::activeWindow()) : nullptr;
}
void TWindow::SetCapture()
{
    if (State->Client && State->Client->isVisible())
        State->Client->grabMouse();
}
void TWindow::ReleaseCapture()
{
    if (HasCapture())
        State->Client->releaseMouse();
}
bool TWindow::HasCapture() const
{
    return State->Client && QWidget::mouseGrabber() == State->Client;
}
void TWindow::SetCursor(CursorShape shape)
{
    if (State->Client)
        State->Client->setCursor(ShapeOf(shape));
}
void TWindow::SetTimer(uint32_t number, int milliseconds)
{
    KillTimer(number);
    if (State->Client)
        State->Timers[State->Client->startTimer(milliseconds, Qt::PreciseTimer)] = number;
}
void TWindow::KillTimer(uint32_t number)
{
    for (auto timer = State->Timers.begin(); timer != State->Timers.end(); ++timer)
        if (timer->second == number) {
            if (State->Client)
                State->Client->killTimer(timer->first);
            State->Timers.erase(timer);
            return;
        }
}

// Scroll bars.

void TWindow::SetScroll(ScrollBar which, const TScrollInfo& info)
{
    State->ScrollInfo[int(which)] = info;
    QScrollBar* bar = State->Bars[int(which)];
    if (!bar)
        return;
    QSignalBlocker quiet(bar);
    bar->setPageStep(std::max(info.Page, 1));
    bar->setSingleStep(std::max(info.Line, 1));
    bar->setRange(info.Min, std::max(info.Max, info.Min));
    bar->setValue(info.Position);
    bool wanted = Has(State->Style, which == ScrollBar::Horizontal ? WindowStyle::HScroll : WindowStyle::VScroll);
    bool show = wanted && info.Max > info.Min;
    if (show == bar->isHidden()) {
        bar->setVisible(show);
        QSize before = State->Client->size();
        static_cast<OuterWidget*>(State->Outer.data())->LayOut();
        // In a window that is just being shown, the toolkit notes the new size and then forgets to tell.
        if (State->Client && State->Client->testAttribute(Qt::WA_PendingResizeEvent)) {
            QResizeEvent event(State->Client->size(), before);
            QApplication::sendEvent(State->Client, &event);
        }
    }
}
TScrollInfo TWindow::Scroll(ScrollBar bar) const
{
    return State->ScrollInfo[int(bar)];
}
void TWindow::SetScrollPosition(ScrollBar bar, int position)
{
    TScrollInfo info = Scroll(bar);
    info.Position = std::clamp(position, info.Min, std::max(info.Min, info.Max));
    SetScroll(bar, info);
}
TScroller* TWindow::Scroller() const
{
    return State->Scroller.get();
}
void TWindow::SetScroller(std::unique_ptr<TScroller> scroller)
{
    State->Scroller = std::move(scroller);
}

void TWindow::SetHelpContext(uint32_t id)
{
    State->HelpContext = id;
}
uint32_t TWindow::HelpContext() const
{
    return State->HelpContext;
}
