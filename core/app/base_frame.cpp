#include "core/app/base_frame.h"

#include "core/app/base_app.h"
#include "core/app/frame_help.h"
#include "core/app/screen_blank.h"
#include "core/app/view_frame.h"
#include "core/util/files/names.h"
#include "core/util/meeting/open_meeting.h"

#include <algorithm>
#include <utility>

namespace {

namespace text {
constexpr uint32_t EndShowTime = 18530, UserWord = 19598, MeetingWord = 19599, SubMeetingWord = 19600;
}

constexpr int buttonWidth = 21; // so many pixels of the screen allow one button of a view

std::string WithoutMnemonic(std::string text)
{
    text.resize(std::min(text.size(), text.find_first_of("\t\b")));
    while (text.ends_with('.'))
        text.pop_back();
    if (size_t mark = text.find('&'); mark != std::string::npos)
        text.erase(mark, 1);
    return text;
}

} // namespace

zt5xbaseFrame::zt5xbaseFrame(zt5xbaseApp& app, std::string_view title, TMDIClient* client, TModule* module)
    : TDecoratedMDIFrame(title, {}, client, true, module), App(app), BlankWindow(new ScreenBlankWindow(*this))
{
}

zt5xbaseFrame::~zt5xbaseFrame() = default;

std::string zt5xbaseFrame::ClassName()
{
    return std::string(_reserved_names[0]);
}

bool zt5xbaseFrame::Find(TMessage& message)
{
    using Self = zt5xbaseFrame;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvShowModes>(msg::ShowModes),
        OnMessage<Self, &Self::EvSetBlankColor>(msg::SetBlankColor),
        OnMessage<Self, &Self::EvEnterMenuLoop>(msg::EnterMenuLoop),
        OnMessage<Self, &Self::EvExitMenuLoop>(msg::ExitMenuLoop),
        OnCommand<Self, &Self::CmBlankScreen>(cmd::BlankScreen),
        OnCommand<Self, &Self::CmShowtime, &Self::CeShowtime>(cmd::Showtime),
        OnCommand<Self, &Self::CmDesignMode, &Self::CeDesignMode>(cmd::DesignMode),
    };
    return Answer(table, *this, message) || TDecoratedMDIFrame::Find(message);
}

void zt5xbaseFrame::SetupWindow()
{
    TDecoratedMDIFrame::SetupWindow();
    App.Contexts.Add(*this, frameHelp);
    SetHelpContext(topic::MainWindow);
    PostCommand(cmd::InitUserManager);
    if (App.StartShowtime)
        PostCommand(cmd::Showtime);
}

void zt5xbaseFrame::CleanupWindow()
{
    App.Contexts.Remove(*this);
    App.DeactivateHelp();
    ShowPointer(true);
    TDecoratedMDIFrame::CleanupWindow();
}

// Each may answer with a question about unsaved notes.
bool zt5xbaseFrame::CloseNotes()
{
    return UserNotes.CloseProcess() && MeetingNotes.CloseProcess();
}

// The tool bar.

TControlBar* zt5xbaseFrame::SetupToolBar()
{
    ToolBarWnd = new TControlBar(this);
    ToolBarWnd->SetId(cmd::ToolBar);
    App.CreateGadgets(*ToolBarWnd, false);
    ToolBarWnd->SetHintMode(HintMode);
    PlaceToolBar(ToolBarTop);
    ViewGadgetMark = nullptr;
    for (TGadget* gadget = ToolBarWnd->First(); gadget; gadget = ToolBarWnd->Next(gadget))
        ViewGadgetMark = gadget;
    return ToolBarWnd;
}

void zt5xbaseFrame::ClearViewGadgets()
{
    while (TGadget* gadget = ViewGadgetMark ? ToolBarWnd->Next(ViewGadgetMark) : ToolBarWnd->First())
        ToolBarWnd->Remove(gadget);
}

void zt5xbaseFrame::MergeToolbar(const std::vector<uint32_t>& commands)
{
    ClearViewGadgets();
    size_t room = size_t(screen::Area().Width() / buttonWidth);
    for (uint32_t command :
         std::vector(commands.begin(), commands.begin() + ptrdiff_t(std::min(room, commands.size()))))
        if (command == 0)
            ToolBarWnd->Add<TSeparatorGadget>();
        else if (App.GadgetFound(command))
            ToolBarWnd->Add<TButtonGadget>(command);
    if (ToolBarWnd->DesiredHeight() != ToolBarWnd->Bounds().Height())
        Layout();
    ToolBarWnd->LayoutSession();
}

void zt5xbaseFrame::EnableHints(bool on)
{
    HintMode = on ? TGadgetWindow::Hints::On : TGadgetWindow::Hints::Off;
    ToolBarWnd->SetHintMode(HintMode);
    ToolBarWnd->SetHintCommand(0);
}

std::string zt5xbaseFrame::GetHintText(uint32_t command, bool toolTip)
{
    std::string text = App.GetString(command);
    size_t parted = text.find('\n');
    if (!toolTip)
        return text.substr(0, parted);
    if (parted != std::string::npos)
        return text.substr(parted + 1);
    const TMenuItem* item = ShownMenu().Find(command);
    return item ? WithoutMnemonic(item->Text) : std::string();
}

// The status line: messages, meeting, sub-meeting, data source, then the lock keys.

void zt5xbaseFrame::SetStatLine(TStatusBar* bar)
{
    StatusLine = bar;
    StatusLine->SetId(cmd::StatusLine);
    int width = screen::Area().Width();
    int chars = width * 13 / 640 + (width > 750 ? 2 : 0);
    auto field = [](int wide, TextAlign align) {
        return std::make_unique<TTextGadget>(0u, TGadget::Border::Recessed, align, wide);
    };
    StatusLine->InsertField(field(chars, TextAlign::Left));
    StatusLine->InsertField(field(chars, TextAlign::Left));
    StatusLine->InsertField(field(5, TextAlign::Center));
    Insert(*StatusLine, Location::Bottom);
}

void zt5xbaseFrame::UpdateStatusLine()
{
    if (!StatusLine)
        return;
    StatusLine->SetText(App.GetString(text::UserWord) + " " + App.GetUser());
    std::string meeting = App.GetString(text::MeetingWord) + " " + App.GetMeeting();
    if (size_t master = meeting.rfind(_MasterExt); master != std::string::npos)
        meeting = meeting.substr(0, master) + std::string(_MstAppend);
    StatusLine->Field(1)->SetText(meeting);
    std::string part = App.GetSubMeeting();
    StatusLine->Field(2)->SetText(part.empty() ? part : App.GetString(text::SubMeetingWord) + " " + part);
}

void zt5xbaseFrame::SetDataSource(std::string text)
{
    if (StatusLine)
        StatusLine->Field(3)->SetText(std::move(text));
}

int zt5xbaseFrame::GetStatlineHeight() const
{
    return StatusLine && StatusLine->IsShown() ? StatusLine->Bounds().Height() : 0;
}

void zt5xbaseFrame::ForceStatusBarOn(bool on)
{
    ForceStatus = on;
    SetBarShown(StatusLine, on || BarsOf(_AppMode).StatusBar);
}

// The two modes.

void zt5xbaseFrame::MaximizeWindow()
{
    SetRedraw(false); // nobody watches the windows being moved about
    TMDIChild* active = MdiClient()->ActiveChild();
    if (!ShowTime) {
        ChildWasZoomed = active ? active->IsMaximized() : _AppMode.DesignMaximised != 0;
        ToolBarWasShown = ToolBarWnd && ToolBarWnd->IsShown();
        StatusWasShown = StatusLine && StatusLine->IsShown();
    }
    ShowTime = !ShowTime;

    if (ShowTime)
        EnterFullScreen();
    for (TMDIChild* window : MdiClient()->MdiChildren()) {
        if (auto* child = dynamic_cast<baseMDIChild*>(window))
            child->SetPresented(ShowTime);
        window->Restore();
    }
    if (active && (ShowTime || ChildWasZoomed))
        active->Maximize();

    SetShowModes(_AppMode);
    if (!ShowTime) {
        SetBarShown(ToolBarWnd, ToolBarWasShown);
        SetBarShown(StatusLine, ForceStatus || StatusWasShown);
        LeaveFullScreen();
    }
    SetRedraw(true);
    if (active)
        active->Activate();
}

void zt5xbaseFrame::CmShowtime()
{
    MaximizeWindow();
}
void zt5xbaseFrame::CeShowtime(TCommandEnabler& enabler)
{
    enabler.SetCheck(ShowTime);
    enabler.Enable(ShowTime || (App.DocManager() && App.DocManager()->GetCurrentDoc()));
}
void zt5xbaseFrame::CmDesignMode()
{
    if (ShowTime && App.UserYesNo(text::EndShowTime) == control::Yes)
        MaximizeWindow();
}
void zt5xbaseFrame::CeDesignMode(TCommandEnabler& enabler)
{
    enabler.Enable(ShowTime);
}

void zt5xbaseFrame::SetBarShown(TWindow* bar, bool on)
{
    if (bar && bar->IsShown() != on)
        SendCommand(bar->Id());
}

void zt5xbaseFrame::PlaceToolBar(bool atTop)
{
    ToolBarTop = atTop;
    Insert(*ToolBarWnd, atTop ? Location::Top : Location::Bottom);
}

void zt5xbaseFrame::SetShowModes(const tWAPPMODE0x01_tag& modes)
{
    const ShowBars& bars = BarsOf(modes);
    for (TMDIChild* window : MdiClient()->MdiChildren())
        if (auto* child = dynamic_cast<baseMDIChild*>(window))
            child->ShowToolBar(bars);

    SetBarShown(ToolBarWnd, bars.ToolBar);
    if (bars.ToolBar && ToolBarTop != bool(bars.AtTop))
        PlaceToolBar(bars.AtTop);
    SetBarShown(StatusLine, ForceStatus || bars.StatusBar);

    SetMenuBarShown(bars.MenuBar);
    if (!ShowTime)
        ChangeStyle(WindowStyle::Caption, bars.Caption ? WindowStyle::Caption : WindowStyle::None);
    SetCursorState(modes);

    if (DisplayNotice != bool(modes.DisplayNotice)) {
        DisplayNotice = modes.DisplayNotice;
        Post(msg::DisplayChange, 0, DisplayNotice ? screen::PackedSize() : 0);
    }
}

void zt5xbaseFrame::EvShowModes()
{
    SetShowModes(_AppMode);
    ToolBarWasShown = _AppMode.Design.ToolBar;
    StatusWasShown = _AppMode.Design.StatusBar;
}

// The mouse pointer of show time.

void zt5xbaseFrame::ShowPointer(bool on)
{
    if (Pointer.IsShown() == on)
        return;
    screen::ShowPointer(on);
    if (on)
        Pointer.Woken();
    else
        Pointer.Hidden(screen::Pointer());
}

void zt5xbaseFrame::SetCursorState(const tWAPPMODE0x01_tag& modes)
{
    Pointer.SetSteps(modes.PointerDelay, modes.PointerWake);
    ShowPointer(!ShowTime || modes.PointerStays);
}

void zt5xbaseFrame::ProcessMouseMsg(const TMessage& message)
{
    if (!ShowTime || _AppMode.PointerStays)
        return;
    PointerRests.Set(Pointer.Delay());
    if (message.Id != msg::MouseMove || Pointer.Wakes(screen::Pointer()))
        ShowPointer(true);
}

void zt5xbaseFrame::HidePointer()
{
    if (!ShowTime || _AppMode.PointerStays || !Pointer.IsShown())
        return;
    if (MenuOpen)
        return PointerRests.Set(Pointer.Delay());
    if (_AppMode.PointerToCorner && ActiveWindow() == this) {
        TRect area = screen::Area();
        screen::MovePointer({area.right - 1, area.bottom - 1});
    }
    ShowPointer(false);
}

void zt5xbaseFrame::EvEnterMenuLoop()
{
    if (ShowTime && !std::exchange(MenuOpen, true))
        screen::ShowPointer(true);
}
void zt5xbaseFrame::EvExitMenuLoop()
{
    if (std::exchange(MenuOpen, false))
        screen::ShowPointer(false);
}

// The dark screen.

intptr_t zt5xbaseFrame::EvSetBlankColor(uintptr_t, intptr_t color)
{
    BlankWindow->SetBackground(TColor(uint32_t(color)));
    return 0;
}
void zt5xbaseFrame::FitBlankScreen()
{
    BlankWindow->FitScreen();
}
void zt5xbaseFrame::CmBlankScreen()
{
    BlankWindow->Blank();
}
