// The document manager: running the actions of an agenda. Documents open from a posted message, never inside the
// handler that closes one.

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/await_folder.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/manager_details.h"
#include "info/workspace/notifications.h"
#include "info/workspace/views/base_view.h"
#include "platform/host/text.h"
#include "platform/window/dialogs/dialog.h"

#include <algorithm>

namespace text {
constexpr uint32_t NoSequence = 19629, TopicFileGone = 19630, ResultsFileGone = 19631;
}

namespace {

// Null for a missing document, for one without views, and for a first view of another class, so
// callers need one check only.
ztbseview* FirstView(const TDocument* document)
{
    return document && !document->Views().empty() ? dynamic_cast<ztbseview*>(document->Views().front()) : nullptr;
}

// Looks through the whole tree of child windows. A dialog that is already closing no longer
// counts, though a child of it may.
bool WaitsForAnswer(const TWindow& window)
{
    const auto* dialog = dynamic_cast<const TDialog*>(&window);
    return (dialog && dialog->IsModal() && !dialog->IsClosing()) ||
           std::ranges::any_of(window.Children(), [](const TWindow* child) { return WaitsForAnswer(*child); });
}

// The turbo question set is made when it is first needed.
bool FindToolFile(const tWAGNACTION_tag& action)
{
    if (action.ToolPath.empty())
        return false;
    if (_fileExists(action.ToolPath, false))
        return true;
    // The file is missing here. Only a turbo set is made anew; any other path fails.
    const std::unique_ptr<FileSetManager> set = MakeSetManager(action.ToolPath);
    return set && set->IsTurbo() && set->CreateDefaultSet(true);
}

} // namespace

// While a view is being brought back the answer is Back, even if an action further down is
// running; see ReturnFrom.
int MtgDocManager::RunMode() const
{
    return Actions.Running() && !Own->ComingBack ? Actions.Running()->RunMode : runmode::Back;
}

// Without `startNow` the action is only added, so a caller can gather several and start them with
// the last one.
void MtgDocManager::RegisterAction(const tWAGNACTION_tag& action, bool startNow)
{
    Actions.Append(action);
    if (!startNow)
        return;
    if (!Actions.HasActions()) {
        App.SysError(text::NoSequence);
        return;
    }
    HoldScreen(true);
    // An action with a waiter leaves the other documents open, as the waiting view is among them.
    // Any other needs them all closed, and does not begin if one refuses.
    if (action.Waiter || CloseOtherDocs(nullptr))
        Actions.Begin();
    Actions.DropAppended();
    // Posted after a refusal too: EvNextAction then ends in ReleaseScreen, which can lift the hold
    // set above.
    PostNextStep();
}

// In show time the audience keeps seeing the last screen until the next one stands.
void MtgDocManager::HoldScreen(bool held)
{
    // A hold begins only in show time, but is lifted at any time, so leaving show time cannot
    // freeze the frame. The exchange comes last and lets only a change through: holding twice
    // turns redrawing off once, and one release turns it on again.
    if (App.Frame && (!held || App.Frame->IsShowTime()) && std::exchange(Own->ScreenHeld, held) != held)
        App.Frame->SetRedraw(!held);
}

// A poll may begin with a question to the facilitator.
void MtgDocManager::ReleaseScreen()
{
    constexpr int soon = 20;
    ztbseview* view = GetActiveView();
    // While the question is open the hold stays as it is and the timer is set to look again.
    // Otherwise the screen is freed, unless a further step is already due.
    if (Own->ScreenHeld && view && view->Notice(vn::ShowsNothingYet, 0, false) && WaitsForAnswer(*MainWindow()))
        Own->LookAgain.Set(soon);
    else
        HoldScreen(Actions.HasStep());
}

// The hold starts before the message is posted, so nothing is drawn between the end of one step
// and the start of the next.
void MtgDocManager::PostNextStep()
{
    if (!MainWindow() || MainWindow()->IsClosing())
        return;
    HoldScreen(true);
    MainWindow()->Post(msg::NextAction);
}

// The number comes from the document that ends; without one, as from GoHome, the running action is
// meant. While the desk is being cleared no next step is posted, since those documents close on
// behalf of something else.
void MtgDocManager::EndAction(const TDocument* document, const ResultStruct& result)
{
    const auto* ending = dynamic_cast<const zt5xbsedoc*>(document);
    const uint32_t number = ending ? ending->ActionNumber : Actions.Running() ? Actions.Running()->Number : 0;
    if (Own->ClearingDesk)
        Actions.DropBeside(number);
    else if (Actions.End(number, result))
        PostNextStep();
}

// A step that is due goes first, and the call does nothing. A running action is given up, which
// leads back by way of its own end. Only with neither is the home agenda asked for.
void MtgDocManager::GoHome()
{
    if (Actions.HasStep())
        return;
    if (Actions.Running())
        return EndAction(nullptr, {ActionStatus::GivenUp});
    Own->WantsHome = HomePathSet();
    PostNextStep();
}

// The handle of the polling view goes along as the waiter. It keeps the other documents open in
// RegisterAction and StartAction, and tells ReturnFrom whom to notify. False means that nothing
// was started.
bool MtgDocManager::RunParAssignment(zt5xbsedoc& waiting)
{
    const ztbseview* view = waiting.QueryView(viewid::Polling);
    const std::string roster = DesignatedPath(tool::Roster);
    if (!view || roster.empty())
        return false;
    RegisterAction({.RunMode = runmode::Poll,
                    .Tool = tool::Roster,
                    .Valid = true,
                    .ToolPath = roster,
                    .Waiter = uint32_t(view->Handle())},
                   true);
    return true;
}

void MtgDocManager::RunTurboQuestion()
{
    // The path must be taken before RegisterAction, which closes this document. ReturnFrom opens
    // it again; with an empty path it opens nothing.
    const ToolSetDoc* left = GetCurrentTool();
    RegisterAction({.RunMode = runmode::Poll,
                    .Origin = viewmode::Agenda,
                    .Tool = tool::Question,
                    .Valid = true,
                    .ToolPath = QstSetManager(Paths().GetPath(true), TurboSetName).GetDefPath(),
                    .AgendaPath = left ? left->DocPath() : ""},
                   true);
}

// Each step takes two messages. The first, with 0, does the work and posts the second, with 1,
// which only releases the screen. A step that is taken cancels a wish to go home.
void MtgDocManager::EvNextAction(uintptr_t stepShown, intptr_t)
{
    if (stepShown)
        return ReleaseScreen();
    if (const std::optional<AgendaActions::Step> step = Actions.TakeStep()) {
        Own->WantsHome = false;
        if (step->What == AgendaActions::Step::Kind::Start)
            StartAction(step->Action);
        else
            ReturnFrom(step->Action);
        if (Actions.HasStep()) // what the view that waited has ended meanwhile
            PostNextStep();
    } else if (std::exchange(Own->WantsHome, false)) {
        const std::string home = HomePath;
        if (CloseOtherDocs(FindDocument(home)))
            if (ToolSetDoc* agenda = OpenToolDocument(runmode::Agenda, home))
                agenda->FindView(viewid::Agenda);
    }
    MainWindow()->Post(msg::NextAction, true); // behind what the new view has been posted
}

void MtgDocManager::StartAction(const tWAGNACTION_tag& action)
{
    // With a waiter only the roster itself is closed, so that it can be opened anew for this
    // action.
    if (!(action.Waiter ? CloseByPath(action.ToolPath) : CloseOtherDocs(nullptr))) {
        // The rest must not run with whatever is started next.
        if (Actions.End(action.Number, {ActionStatus::GivenUp, !action.Waiter}))
            PostNextStep();
        return;
    }
    ztbseview* view = FirstView(OpenForAction(action));
    if (view && action.RunMode == runmode::Results && action.Tool != topictool::KeypadTest)
        view->PostCommand(cmd::ShowGraph);
    // Without a view nothing would ever close and end the action, so it is given up at once.
    if (!view && Actions.End(action.Number, {ActionStatus::GivenUp}))
        PostNextStep();
}

TDocument* MtgDocManager::OpenForAction(const tWAGNACTION_tag& action)
{
    if (action.Tool == topictool::KeypadTest) {
        auto* test = reinterpret_cast<TDocument*>(MainWindow()->Send(msg::KeypadTest, runmode::Poll));
        if (ztbseview* view = FirstView(test)) {
            // This document was made by whoever answers the message, so number and flag are set
            // afterwards. The flag makes the closing view end the action, and the number tells
            // EndAction which one.
            view->BaseDoc().ActionNumber = action.Number;
            view->InSequence = true;
        }
        return test;
    }
    if (!AwaitFolder(DataFolder()))
        return nullptr;
    if (!FindToolFile(action)) {
        App.DoMessage(action.RunMode == runmode::Results ? text::ResultsFileGone : text::TopicFileGone,
                      MsgType::Information, {action.ToolPath});
        return nullptr;
    }
    // Must be set before the document is opened, since opening is what takes it up.
    Own->Next.ActionNumber = action.Number;
    return OpenToolDocument(action.RunMode, action.ToolPath);
}

void MtgDocManager::ReturnFrom(const tWAGNACTION_tag& action)
{
    if (action.Waiter) {
        // The polling view goes on with a roster that no view holds.
        CloseByPath(action.ToolPath);
        // The handle is looked up afresh, as the waiting view may have closed while the roster was
        // open.
        if (auto* view = TWindow::FromHandle<ztbseview>(TWindowHandle(action.Waiter)); view && !view->IsClosing()) {
            view->BringToFront();
            view->Post(msg::ActionDone);
        }
        return;
    }
    if (action.AgendaPath.empty() || !AwaitFolder(DataFolder()) || !_fileExists(action.AgendaPath, false))
        return;
    CloseOtherDocs(FindDocument(action.AgendaPath));
    // What comes back may itself be a topic, and leads on to its own agenda.
    if (const tWAGNACTION_tag* below = Actions.Running(); below && host::SameNoCase(below->ToolPath, action.AgendaPath))
        Own->Next = {.AgendaFlag = below->RunMode, .ActionNumber = below->Number};
    // Comes after the assignment above, which replaces the whole of `Next`. Only the editor is
    // restored by name; any other origin gives None.
    Own->Next.ViewMode = action.Origin == viewmode::Editor ? viewmode::Editor : viewmode::None;
    Own->Next.TopicId = action.TopicId;
    // Lets RunMode answer Back while the agenda opens, even when an action below it is running.
    const Meanwhile comingBack(Own->ComingBack, true);
    if (ztbseview* view = FirstView(OpenToolDocument(runmode::Back, action.AgendaPath))) {
        // Sent, not posted: the record is selected before the view hears that its action is done.
        view->Send(msg::SelectRecord, uintptr_t(action.TopicId));
        view->Post(msg::ActionDone);
    }
}
