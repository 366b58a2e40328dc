/*
 * Gives the views of a tool their common conduct: captions, menus, storing and above all closing.
 * Find routes messages to the handlers, after answering the query for the view's own id. A close
 * passes CanClose, which may ask the person, and then CleanupWindow, which acts on the flags and
 * answers gathered on the way. InSequence ties one view to the running action of the agenda, so
 * its end moves the agenda on or back.
 */
#include "info/workspace/views/base_view.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/app/view_frame.h"
#include "core/util/meeting/open_meeting.h"
#include "info/pollscreens/vote_screen.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "info/workspace/sound_cues.h"
#include "platform/host/files/paths.h"
#include "platform/window/front.h"

#include <algorithm>
#include <utility>

namespace text {
constexpr uint32_t KeepEmptySet = 29117, BackToWorkspace = 29124, ReadOnlyTitle = 40003;
}

ztbseview::ztbseview(zt5xbsedoc& document, TWindow* parent)
    : TWindowView(document, parent), OpenedWith(document.SeqInfo)
{
    const int16_t mode = OpenedWith.SeqAgendaFlag;
    // Taken only if the document has no other view; a later one gets it through HandOn.
    InSequence = document.LastView() && (mode == runmode::Results || mode == runmode::Poll || mode == runmode::Agenda);
    ChangeStyle({}, WindowStyle::TabStop);
}

zt5xbsedoc& ztbseview::BaseDoc() const
{
    return static_cast<zt5xbsedoc&>(Document());
}

// The flag moves and is never copied, so closing both views cannot end the action twice. Handing
// on to itself changes nothing.
void ztbseview::HandOn(ztbseview& next)
{
    if (&next != this && std::exchange(InSequence, false))
        next.InSequence = true;
}

bool ztbseview::Find(TMessage& message)
{
    // The message counts as handled even when ShowsRecord says no; the answer is in the result. A
    // view whose QueryId is 0 skips this.
    if (message.What == TMessage::Kind::View && QueryId && message.Id == QueryId) {
        message.Result = ShowsRecord(int(message.Param2));
        return true;
    }
    using Self = ztbseview;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnCommit>(vn::Commit),
        OnView<Self, &Self::VnFilesAreRead>(vn::FilesAreRead),
        OnView<Self, &Self::VnVariables>(vn::Variables),
        OnView<Self, &Self::VnAppClosing>(vn::AppClosing),
        OnView<Self, &Self::VnIsKept>(vn::IsKept),
        OnView<Self, &Self::VnStaysOpen>(vn::StaysOpen),
        OnView<Self, &Self::VnDisplayChanged>(vn::DisplayChanged),
        OnView<Self, &Self::VnCloseEditors>(vn::CloseEditors),
        OnMessage<Self, &Self::EvActivate>(msg::ViewActivated),
        OnMessage<Self, &Self::EvDeactivateAndCommit>(msg::ViewDeactivated),
        OnMessage<Self, &Self::EvViewClosing>(msg::ViewClosing),
        OnMessage<Self, &Self::EvContextMenu>(msg::ContextMenu),
        OnCommand<Self, &Self::cmGoHome, &Self::CeGoHome>(cmd::GoHome),
        OnCommand<Self, &Self::cmSaveCloseView>(cmd::SaveCloseView),
    };
    return Answer(table, *this, message) || TWindowView::Find(message);
}

// What the frame shows.

void ztbseview::SetMenus(uint32_t menu, uint32_t keys, uint32_t popup)
{
    MenuId = menu;
    KeysId = keys;
    PopupId = popup;
}

std::string ztbseview::GetViewName()
{
    return CaptionId ? GetString(CaptionId) : TWindowView::GetViewName();
}

bool ztbseview::SetDocTitle(std::string_view docName, int)
{
    // A document with a path shows the bare file name; one without keeps the name it was given.
    std::string name = Document().DocPath().empty() ? std::string(docName) : host::SplitPath(docName).Name;
    if (auto* tool = dynamic_cast<ToolSetDoc*>(&Document()); tool && tool->IsReadOnly())
        name = FormatText(GetString(text::ReadOnlyTitle), {name});
    // Without a name, or with one equal to the view's, the title is the view name alone, not
    // "Questions: Questions".
    SetTitle(name.empty() || name == GetViewName() ? GetViewName() : name + ": " + GetViewName());
    return true;
}

std::string ztbseview::GetString(uint32_t text)
{
    // The qualifier reaches the global function; without it this one would call itself.
    return ::GetString(text);
}

TWindow* ztbseview::GetMainWindow() const
{
    return BaseApp->MainWindow();
}

bool ztbseview::IsShowtime() const
{
    return BaseApp->Frame && BaseApp->Frame->IsShowTime();
}

void ztbseview::BringToFront()
{
    auto* frame = dynamic_cast<TMDIChild*>(Parent());
    if (!frame)
        return;
    // A hidden frame is first shown without activation, so that activating it is left to the one
    // call below.
    if (!frame->IsShown())
        frame->Show(ShowAs::NoActivate);
    frame->Activate();
    frame->TakeFocus();
}

void ztbseview::HideFrame()
{
    if (auto* frame = dynamic_cast<TMDIChild*>(Parent()))
        frame->Hide();
}

bool ztbseview::IsFrameHidden() const
{
    return Parent() && !Parent()->IsShown();
}

void ztbseview::EvActivate()
{
    if (BaseApp->Frame)
        BaseApp->Frame->ForceStatusBarOn(StatusBar);
}

// While the manager is asking whether to close, losing the activation stores nothing: the person
// may yet drop the edits.
void ztbseview::EvDeactivateAndCommit()
{
    if (!BaseDoc().Manager.AsksToClose())
        VnCommit(false);
}

void ztbseview::EvSize()
{
    DefaultProcessing();
}

// Its controls may keep their bounds, while their fonts grow.
bool ztbseview::VnDisplayChanged(int)
{
    // Sends each window a size event with its present size, which makes it lay itself out although
    // its bounds are unchanged.
    const auto layOut = [](TWindow& window) {
        TSizeEvent event{.Client = window.ClientRect().Size()};
        window.SendEvent(msg::Size, event);
    };
    layOut(*this);
    // Walks a copy, since a handler that adds or removes children would upset a loop over the list
    // itself.
    for (TWindow* control : std::vector(Children()))
        layOut(*control);
    Invalidate();
    return true;
}

void ztbseview::EvContextMenu(TMouseEvent& event)
{
    if (!PopupId)
        return;
    // The command goes to the focused control if it lies within this view, and otherwise to the
    // view.
    TWindow* focus = FocusWindow();
    TWindow& target = focus && focus->IsChildOf(this) ? *focus : *this;
    TMenu menu = BaseApp->Modules.GetPopup(PopupId);
    const TMenuItem* showTime = IsShowtime() ? BaseApp->Frame->Menu().Find(cmd::Showtime) : nullptr;
    if (showTime) // its menu bar is hidden
        menu.Items.insert(menu.Items.end(), {{.What = TMenuItem::Kind::Separator}, *showTime});
    const uint32_t command = menu.Track(target, event.Screen);
    if (command && LiesOpen(*this)) // another view may have come while the menu was open
        target.PostCommand(command);
}

// Closing.

bool ztbseview::IsHomeOfTool()
{
    constexpr uint32_t homes[] = {viewid::List,   viewid::Criteria, viewid::Questions,
                                  viewid::Groups, viewid::Agenda,   viewid::RosterGrid};
    return std::ranges::any_of(homes, [&](uint32_t id) { return Notice(id, 0, false); });
}

// KeepsEmptySet is tested for holding an answer, not for its value: after a yes or a no the
// question is not repeated. Cancel stores nothing and returns false, so the next attempt asks
// again.
bool ztbseview::AskAboutEmptySet()
{
    auto* tool = dynamic_cast<ToolSetDoc*>(&Document());
    if (KeepsEmptySet || !tool || !tool->Untitled || tool->HasItems() || BaseApp->Closing || !tool->LastView())
        return true;
    const uint32_t keep =
        BaseApp->UserConfirm(FormatText(GetString(text::KeepEmptySet), {host::SplitPath(tool->DocPath()).Name}),
                             zt5xbaseApp::Default::Second);
    if (keep != control::Cancel)
        KeepsEmptySet = keep == control::Yes;
    return keep != control::Cancel;
}

// Whoever closes a whole document, or all of them, wants no window back.
bool ztbseview::ConfirmLastView()
{
    // The question comes last in the chain, so any earlier reason closes the view silently. Here
    // too KeepsEmptySet counts with either answer.
    auto* tool = dynamic_cast<ToolSetDoc*>(&Document());
    return !tool || KeepsEmptySet || GoingHome || InSequence || Closing || tool->Manager.IsClearingDesk() ||
           tool->Manager.AsksToClose() || IsHomeOfTool() || BaseApp->UserYesNo(text::BackToWorkspace) == control::Yes;
}

bool ztbseview::CanClose()
{
    // The empty set comes first, because an answer to it spares the question about the last view.
    // When the program closes, that second question is skipped.
    const bool agreed = AskAboutEmptySet() && (BaseApp->Closing || !BaseDoc().LastView() || ConfirmLastView()) &&
                        TWindowView::CanClose();
    // A refusal at any stage clears the answers already given, so they cannot act on a later
    // close.
    if (!agreed)
        VnStaysOpen();
    return agreed;
}

void ztbseview::CleanupWindow()
{
    // Only a clear no drops the files; without an answer they stay.
    if (auto* tool = dynamic_cast<ToolSetDoc*>(&Document()); tool && !KeepsEmptySet.value_or(true))
        tool->DropFiles = true;
    // The argument is false only for a view that is Leaving and neither Closing nor GoingHome:
    // then the agenda goes on. A view closed by hand has none of the three set, gives true and
    // leads back.
    if (std::exchange(InSequence, false))
        BaseDoc().EndSequence(!Leaving || Closing || GoingHome);
    TWindowView::CleanupWindow();
}

// Stores before it closes: other documents first, then the edits in each view, then the document
// itself, and only then do its other views go. A refusal on the way returns false with this
// document's remaining views still open.
bool ztbseview::ClearDesktop()
{
    zt5xbsedoc& document = BaseDoc();
    if (!document.Manager.CloseOtherDocs(&document))
        return false;
    // A copy, because committing can close views and change the document's list.
    for (TView* view : std::vector(document.Views())) {
        if (std::ranges::find(document.Views(), view) == document.Views().end())
            continue; // it closed while another one asked
        if (auto* other = dynamic_cast<ztbseview*>(view); other && !other->VnCommit(false)) {
            other->BringToFront(); // with what cannot be stored, or should not be
            return false;
        }
    }
    if (!document.Commit())
        return false;
    document.CloseOtherViews(this);
    return document.LastView();
}

void ztbseview::cmSaveCloseView()
{
    if (Document().Commit())
        CloseWindow();
}

void ztbseview::cmGoHome()
{
    // Set before anything is asked, so that ConfirmLastView puts no question and CleanupWindow
    // reports a return. It is taken back if the person refuses.
    GoingHome = true;
    MtgDocManager& manager = BaseDoc().Manager;
    // The second time it ends what waits behind this view.
    if (!manager.AskToMakeWay([this] { return VnAppClosing() && CanClose(); }) || !VnAppClosing()) {
        GoingHome = false;
        return;
    }
    // A view in sequence needs no call: Destroy leads to CleanupWindow, which ends the action.
    // GoHome as well would ask for the way back twice.
    if (!InSequence)
        manager.GoHome();
    Destroy();
}

void ztbseview::CeGoHome(TCommandEnabler& enabler)
{
    const MtgDocManager& manager = BaseDoc().Manager;
    const bool atHome = BaseDoc().DocPath() == manager.HomePath && Notice(viewid::Agenda, 0, false);
    // Open to a running action even without a home agenda, as there is still something to end.
    // Otherwise a home must be set and not be what this view shows.
    enabler.Enable(manager.Actions.Running() || (manager.HomePathSet() && !atHome));
}

// Small services.

bool ztbseview::AllowAccess(eAccessLevel level)
{
    return GetMainWindow()->Send(msg::AllowAccess, 0, intptr_t(level)) != 0;
}

void ztbseview::PlaySnd(int cue)
{
    const auto* tool = dynamic_cast<ToolSetDoc*>(&Document());
    // The switch is the meeting's alone: a tool with sounds of its own only keeps an old copy of it.
    if (!tool || !_MtgLookFeel.SoundsOn || cue < soundcue::Screen || cue > soundcue::End)
        return;
    const tWMTGLOOKFEEL0x05_tag& look = tool->LookFeel;
    // The range check above leaves three cues, so the last branch can only be the end: cue 2 takes
    // QuarterCue and cue 3 EndCue.
    const int sound = cue == soundcue::Screen    ? look.ScreenCue
                      : cue == soundcue::Quarter ? look.QuarterCue
                                                 : look.EndCue;
    PlayCue(SoundSetPath(), sound, look.SoundFiles);
}

void ztbseview::ResetInsertKey()
{
    screen::SetOverwrite(false);
}

void ztbseview::NotImplemented(uint32_t command)
{
    BaseApp->NotImplemented(command);
}
