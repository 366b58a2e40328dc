// Children of the multiple-document kind, on the toolkit's area for them.

#include "platform/qt/plain.h"
#include "platform/qt/text.h"
#include "platform/window/application.h"
#include "platform/window/frame.h"

#include <QMdiArea>
#include <QMdiSubWindow>

#include <algorithm>

namespace {

class MdiFrame : public QMdiSubWindow
{
public:
    MdiFrame(TWindow& owner, QWidget* parent) : QMdiSubWindow(parent), Owner(owner.Data().Link)
    {
        auto* client = new ClientWidget(owner, this);
        owner.Data().Client = client;
        setWidget(client);
        setAttribute(Qt::WA_DeleteOnClose, false);
        setOption(QMdiSubWindow::RubberBandResize, false);
    }

protected:
    bool event(QEvent* event) override
    {
        if (event->type() == QEvent::Close && *Owner)
            return TopLevelEvent(Owner, *this, *event);
        return QMdiSubWindow::event(event);
    }

private:
    std::shared_ptr<TWindow*> Owner;
};

class MdiArea : public Host<QMdiArea>
{
public:
    MdiArea(TMDIClient& owner, QWidget* parent) : Host<QMdiArea>(owner, parent)
    {
        setHorizontalScrollBarPolicy(Qt::ScrollBarAsNeeded);
        setVerticalScrollBarPolicy(Qt::ScrollBarAsNeeded);
        setBackground(palette().color(QPalette::Mid));
        connect(this, &QMdiArea::subWindowActivated, this, [this](QMdiSubWindow* now) {
            // Another program or a dialog became active: the child stays the current one.
            if (now || subWindowList().isEmpty())
                host::Guarded([&] { Tell(host::WindowOf(now)); });
        });
    }

    bool viewportEvent(QEvent* event) override
    {
        // Who answers for the ground may keep what the screen shows.
        TWindow* window = Window();
        TMessage probe{.Id = msg::EraseBackground, .Probe = true};
        if (event->type() != QEvent::Paint || !window || !window->Find(probe))
            return QMdiArea::viewportEvent(event);
        bool result = true;
        TMessage erase{.Id = msg::EraseBackground};
        host::Guarded([&] {
            host::Deliver(*window, erase, [&] {
                result = QMdiArea::viewportEvent(event);
                return intptr_t(1);
            });
        });
        return result;
    }

private:
    void Tell(TWindow* now)
    {
        TWindow* before = TWindow::FromHandle(Active);
        if (now == before)
            return;
        Active = now ? now->Handle() : TWindowHandle::None;
        TMdiActivateEvent event{now, before};
        if (before && !before->IsClosing())
            before->SendEvent(msg::MdiActivate, event);
        if (now)
            now->SendEvent(msg::MdiActivate, event);
        if (auto* frame = !now && Window() ? dynamic_cast<TDecoratedMDIFrame*>(Window()->Parent()) : nullptr) {
            frame->MergeChildMenu(nullptr);
            Window()->SetFocus(); // so that keys still reach somebody
        }
        host::ArmIdle();
    }

    TWindowHandle Active{};
};

QMdiArea* AreaOf(const TMDIClient& client)
{
    return qobject_cast<QMdiArea*>(host::Client(client));
}
QMdiSubWindow* SubWindowOf(const TMDIChild& child)
{
    return qobject_cast<QMdiSubWindow*>(host::Outer(child));
}

} // namespace

// The client.

TMDIClient::TMDIClient(TModule* module) : TWindow(nullptr, {}, module) {}

QWidget* TMDIClient::MakeWidget(QWidget* parent)
{
    return new MdiArea(*this, parent);
}

TMDIChild* TMDIClient::ActiveChild() const
{
    QMdiArea* area = AreaOf(*this);
    auto* child = area ? dynamic_cast<TMDIChild*>(host::WindowOf(area->currentSubWindow())) : nullptr;
    return child && !child->IsClosing() ? child : nullptr;
}

std::vector<TMDIChild*> TMDIClient::MdiChildren() const
{
    std::vector<TMDIChild*> result;
    for (TWindow* window : Children())
        if (auto* child = dynamic_cast<TMDIChild*>(window); child && child->IsCreated() && !child->IsClosing())
            result.push_back(child);
    return result;
}

bool TMDIClient::CloseChildren()
{
    for (TMDIChild* child : MdiChildren())
        if (!child->CanClose())
            return false;
    for (TMDIChild* child : MdiChildren())
        child->Destroy();
    return true;
}

void TMDIClient::Cascade()
{
    if (QMdiArea* area = AreaOf(*this))
        area->cascadeSubWindows();
}

void TMDIClient::Tile(bool horizontal)
{
    std::vector<TMDIChild*> children = MdiChildren();
    std::erase_if(children, [](TMDIChild* child) { return child->IsMinimized() || !child->IsShown(); });
    int count = int(children.size());
    TSize room = ClientRect().Size();
    for (int i = 0; i < count; ++i) {
        children[size_t(i)]->Restore();
        if (horizontal)
            children[size_t(i)]->SetBounds({0, room.cy * i / count, room.cx, room.cy * (i + 1) / count});
        else
            children[size_t(i)]->SetBounds({room.cx * i / count, 0, room.cx * (i + 1) / count, room.cy});
    }
}

void TMDIClient::NextChild(bool backwards)
{
    if (QMdiArea* area = AreaOf(*this))
        backwards ? area->activatePreviousSubWindow() : area->activateNextSubWindow();
}

bool TMDIClient::Find(TMessage& message)
{
    using Self = TMDIClient;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::Cascade, &Self::CeHasChildren>(cmd::CascadeChildren),
        OnCommand<Self, &Self::CmTile, &Self::CeHasChildren>(cmd::TileChildren),
        OnCommand<Self, &Self::CmTileHorizontal, &Self::CeHasChildren>(cmd::TileChildrenHoriz),
        OnCommand<Self, &Self::CloseChildren, &Self::CeHasChildren>(cmd::CloseChildren),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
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
    return static_cast<TMDIClient&>(*Parent());
}

QWidget* TMDIChild::MakeWidget(QWidget*)
{
    QMdiArea* area = AreaOf(MdiClient());
    auto* frame = new MdiFrame(*this, nullptr);
    frame->setWindowTitle(ToQt(Title()));
    frame->hide();
    area->addSubWindow(frame);
    frame->hide(); // the area would show it before it is set up
    TSize room = MdiClient().ClientRect().Size();
    frame->resize(room.cx * 3 / 4, room.cy * 3 / 4);
    return frame;
}

void TMDIChild::SetupWindow()
{
    TDecoratedFrame::SetupWindow();
    TMinMaxEvent limits;
    SendEvent(msg::GetMinMaxInfo, limits);
    if (limits.Smallest != TSize())
        host::Outer(*this)->setMinimumSize(limits.Smallest.cx, limits.Smallest.cy);
}

void TMDIChild::Activate()
{
    if (QMdiSubWindow* frame = SubWindowOf(*this))
        AreaOf(MdiClient())->setActiveSubWindow(frame);
}
void TMDIChild::Maximize()
{
    if (QMdiSubWindow* frame = SubWindowOf(*this))
        frame->showMaximized();
}
void TMDIChild::Restore()
{
    if (QMdiSubWindow* frame = SubWindowOf(*this); frame && (frame->isMaximized() || frame->isMinimized()))
        frame->showNormal();
}

void TMDIChild::SetFrameFlags()
{
    QMdiSubWindow* frame = SubWindowOf(*this);
    if (!frame)
        return;
    bool maximized = frame->isMaximized(), shown = !frame->isHidden();
    Qt::WindowFlags flags = Qt::SubWindow;
    if (!Has(Style(), WindowStyle::ThickFrame))
        flags |= Qt::FramelessWindowHint;
    else {
        flags |= Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint |
                 Qt::WindowMaximizeButtonHint;
        if (Has(Style(), WindowStyle::MinimizeBox))
            flags |= Qt::WindowMinimizeButtonHint;
    }
    if (frame->windowFlags() == flags)
        return;
    QRect place = frame->geometry();
    frame->setWindowFlags(flags); // hides it and forgets that it filled the client
    frame->setGeometry(place);
    if (shown)
        maximized ? frame->showMaximized() : frame->show();
}

void TMDIChild::SetThickFrame(bool on)
{
    ChangeStyle(WindowStyle::ThickFrame, on ? WindowStyle::ThickFrame : WindowStyle::None);
    SetFrameFlags();
}
void TMDIChild::SetMinimizeBox(bool on)
{
    ChangeStyle(WindowStyle::MinimizeBox, on ? WindowStyle::MinimizeBox : WindowStyle::None);
    SetFrameFlags();
}

void TMDIChild::Destroy(int result)
{
    if (IsClosing())
        return;
    bool filled = IsMaximized() && MdiClient().ActiveChild() == this;
    TDecoratedFrame::Destroy(result);
    if (QMdiSubWindow* frame = SubWindowOf(*this))
        AreaOf(MdiClient())->removeSubWindow(frame); // the next one becomes active
    if (TMDIChild* next = filled ? MdiClient().ActiveChild() : nullptr)
        next->Maximize();
}

bool TMDIChild::Find(TMessage& message)
{
    using Self = TMDIChild;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvMdiActivate>(msg::MdiActivate),
        OnMessage<Self, &Self::EvParentNotify>(msg::ParentNotify),
    };
    return Answer(table, *this, message) || TDecoratedFrame::Find(message);
}

void TMDIChild::EvMdiActivate(TMdiActivateEvent& event)
{
    if (event.Activated != this)
        return;
    if (auto* frame = dynamic_cast<TDecoratedMDIFrame*>(MdiClient().Parent()))
        frame->MergeChildMenu(&Menu());
    TWindow* focus = FocusWindow();
    if (ClientWindow() && !(focus && focus->IsChildOf(this)))
        ClientWindow()->SetFocus();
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

void TDecoratedMDIFrame::MergeChildMenu(const TMenu* child)
{
    ShowMenu(child && !child->IsEmpty() ? Menu().Merged(*child) : Menu());
}

TWindow* TDecoratedMDIFrame::CommandTarget()
{
    TWindow* focus = FocusInside();
    if (focus && focus != this && focus != MdiClient())
        return focus;
    TMDIChild* child = MdiClient() ? MdiClient()->ActiveChild() : nullptr;
    if (child)
        return child->ClientWindow() ? child->ClientWindow() : child;
    return TDecoratedFrame::CommandTarget();
}
