/*
 * Runs the ground of the main window and the child windows around the views. The client paints a
 * hint while it is empty and passes dropped files on to its parent; a child keeps the frame's tool
 * bar in step with itself and tells its view when it is activated, left or about to close. Both
 * ask the frame about show time, when hint and ground stay unpainted and new children are
 * maximised without scroll bars.
 */
#include "core/app/view_frame.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/util/meeting/open_meeting.h"
#include "platform/draw/colors.h"

#include <utility>

namespace {

constexpr TSize smallest{150, 100};

} // namespace

// The client.

void zt5xbaseMDIClient::SetupWindow()
{
    ChangeStyle({}, WindowStyle::AcceptFiles);
    TMDIClient::SetupWindow();
}

void zt5xbaseMDIClient::SetHint(std::string text)
{
    Hint = std::move(text);
    Invalidate();
}

void zt5xbaseMDIClient::Paint(TDC& dc, bool, const TRect&)
{
    if (!MdiChildren().empty() || (BaseApp->Frame && BaseApp->Frame->IsShowTime()))
        return;
    TFont font = DialogFont();
    // Multiplying first keeps the half that whole numbers would lose: a height of 12 gives 18,
    // while 3 / 2 by itself would be 1.
    font.Height = font.Height * 3 / 2;
    dc.SetFont(font);
    dc.SetTextColor(ColorOf(SystemColor::WindowText));
    dc.DrawText(Hint, ClientRect(),
                {.Horizontal = TextAlign::Center, .Vertical = VertAlign::Middle, .WordBreak = true});
}

bool zt5xbaseMDIClient::CloseChildren()
{
    // The closing of the base class is handed over as a callback, so ViewsAgreeToClose decides
    // whether it runs at all.
    return BaseApp->ViewsAgreeToClose([&] { return TMDIClient::CloseChildren(); });
}

bool zt5xbaseMDIClient::Find(TMessage& message)
{
    // In show time the ground stays unpainted: what changes behind the views is nobody's business.
    if (message.What == TMessage::Kind::Message && message.Id == msg::EraseBackground &&
        !(BaseApp->Frame && BaseApp->Frame->IsShowTime()))
        return TMDIClient::Find(message);
    // The buttons of the last view go with it.
    if (message.What == TMessage::Kind::Message && message.Id == msg::MdiActivate && !message.Probe && BaseApp->Frame &&
        !BaseApp->Frame->IsClosing())
        BaseApp->Frame->MergeToolbar({});

    using Self = zt5xbaseMDIClient;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvDropFiles>(msg::DropFiles),
        OnMessage<Self, &Self::EvEraseBackground>(msg::EraseBackground),
    };
    // The activation handled above isn't answered there: it still comes through here and on to the
    // base class.
    return Answer(table, *this, message) || TMDIClient::Find(message);
}

void zt5xbaseMDIClient::EvDropFiles(TDropEvent& event)
{
    Parent()->SendEvent(msg::DropFiles, event);
}
intptr_t zt5xbaseMDIClient::EvEraseBackground()
{
    // Reached in show time alone, since Find gives this message straight to the base class
    // otherwise. A result other than 0 says that the erasing is done.
    return 1;
}

// A child.

baseMDIChild::baseMDIChild(TMDIClient& client, TWindow* view, zt5xbaseFrame& frame)
    : TMDIChild(client, {}, view), Main(frame)
{
    // Show time and design have separate settings. They are copied now, because the bar itself
    // comes later, with AddToolBar.
    const ShowBars& bars = frame.IsShowTime() ? _AppMode.Showtime : _AppMode.Design;
    EditBarShown = bars.EditBar;
    EditBarTop = bars.AtTop;
}

void baseMDIChild::SetupWindow()
{
    TMDIChild::SetupWindow();
    if (Main.IsShowTime())
        SetPresented(true);
    if (Main.IsShowTime() || _AppMode.DesignMaximised)
        Maximize();
}

bool baseMDIChild::Find(TMessage& message)
{
    using Self = baseMDIChild;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvActivate>(msg::MdiActivate),
        OnMessage<Self, &Self::EvClose>(msg::Close),
        OnMessage<Self, &Self::EvHelp>(msg::Help),
        OnMessage<Self, &Self::EvGetMinMaxInfo>(msg::GetMinMaxInfo),
    };
    return Answer(table, *this, message) || TMDIChild::Find(message);
}

void baseMDIChild::EvActivate(TMdiActivateEvent& event)
{
    // The same message comes to the child that gains the front and to the one that loses it; the
    // event tells which this is. The view is told by Post, so it acts after this handler has
    // returned.
    if (event.Activated == this) {
        Main.MergeToolbar(ToolIds);
        if (ClientWindow())
            ClientWindow()->Post(msg::ViewActivated, event.Deactivated ? event.Deactivated->Handle() : TWindowHandle{});
    } else if (ClientWindow())
        ClientWindow()->Post(msg::ViewDeactivated);
    EvMdiActivate(event);
}

void baseMDIChild::EvClose()
{
    // Sent and not posted: the view has to hear of it before the default processing goes on to
    // close the window around it.
    if (ClientWindow())
        ClientWindow()->Send(msg::ViewClosing);
    DefaultProcessing();
}

void baseMDIChild::EvHelp(THelpInfo& info)
{
    // The topic of the child replaces the one asked for, and control 0 keeps a single control from
    // being looked up instead.
    info.Topic = HelpContext();
    info.Control = 0;
    BaseApp->HelpDisplay(info, ZtHelpManager::Place::HelpWindow);
}

void baseMDIChild::EvGetMinMaxInfo(TMinMaxEvent& event)
{
    event.Smallest = smallest;
}

void baseMDIChild::AddToolBar(TControlBar& bar)
{
    EditBar = &bar;
    bar.SetId(cmd::ToolBar);
    bar.Show(EditBarShown ? ShowAs::Normal : ShowAs::Hidden);
    Insert(bar, EditBarTop ? Location::Top : Location::Bottom);
}

void baseMDIChild::ShowToolBar(const ShowBars& bars)
{
    if (EditBarShown != bool(bars.EditBar)) {
        EditBarShown = bars.EditBar;
        // The command doesn't say which state is wanted, so it goes out only when the bar differs
        // from it. A bar that already looks right is left alone.
        if (EditBar && EditBar->IsShown() != EditBarShown)
            SendCommand(cmd::ToolBar);
    }
    // While the bar is hidden, the old place stays noted. If a bar at the top is hidden by
    // settings that say bottom, EditBarTop remains true, and a later call that shows it at the
    // bottom still sees the difference and moves it.
    if (!EditBarShown || EditBarTop == bool(bars.AtTop))
        return;
    EditBarTop = bars.AtTop;
    if (EditBar)
        Insert(*EditBar, EditBarTop ? Location::Top : Location::Bottom);
}

void baseMDIChild::childBarEnable(TCommandEnabler& enabler)
{
    enabler.Enable(MdiClient().ActiveChild() == this);
}

void baseMDIChild::SetPresented(bool on)
{
    constexpr WindowStyle bars = WindowStyle::VScroll | WindowStyle::HScroll;
    SetThickFrame(!on);
    SetMinimizeBox(!on);
    TWindow* view = ClientWindow();
    if (!view)
        return;
    // Added to what is noted already: on a second call with `on` the view has no bars left, and a
    // plain assignment would forget those it had.
    if (on)
        HiddenBars = HiddenBars | (view->Style() & bars);
    view->ChangeStyle(bars, on ? WindowStyle::None : std::exchange(HiddenBars, WindowStyle::None));
}
