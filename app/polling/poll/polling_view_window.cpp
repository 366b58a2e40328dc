// The polling view as a window: its screens, its commands, and the ways out.

#include "app/polling/commands.h"
#include "app/polling/keypads/vote_manager.h"
#include "app/polling/poll/non_respond.h"
#include "app/polling/poll/poll_steps.h"
#include "app/polling/poll/polling_view.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "info/pollscreens/poll_selection_manager.h"
#include "info/pollscreens/screens/poll_scrn.h"
#include "info/pollscreens/screens/wait_caret.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"

#include <utility>

namespace text {
constexpr uint32_t WaitingGuide = 49205, KeypadsGuide = 49206, KeyboardGuide = 49207, SimulationGuide = 49208;
constexpr uint32_t UnsavedGuide = 49209, AssignGuide = 49219;
} // namespace text
namespace topic {
constexpr uint32_t Polling = 8992060;
}

namespace {
constexpr uint32_t QuestionScreenId = 101, MaxKeyScreenId = 102, PairScreenId = 103;
}

PollingView::PollingView(PollingDoc& document, const ToolViews& table)
    : ToolView(document, table), Clock([this] {
          ShowCounts();
          LookAtRule();
      })
{
    QueryId = viewid::Polling;
    SetHelpCtxId(topic::Polling);
    if (!document.AlignRosterToDataSet()) {
        NotOK();
        return;
    }
    QuestionScreen = new PollScrnQst(this, QuestionScreenId);
    MaxKeyScreen = new PollScrnMaxKey(this, MaxKeyScreenId);
    PairScreen = new PollScrnComp(this, PairScreenId);
}

PollingView::~PollingView() = default;

std::span<const uint32_t> PollingView::DisabledCommands() const
{
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,     cmd::CloseDocument, cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::Save,
        cmd::SaveAs,           cmd::BackupTool,    cmd::RestoreTool,      cmd::ManageFiles,      cmd::FileNotes,
        cmd::ExportVotes,      cmd::Print,         cmd::PrinterSetup,     cmd::PrintPreview,     cmd::ManageMeetings,
        cmd::MeetingVariables, cmd::KeypadTest,    cmd::DefineKeypads,    cmd::ShowtimeModes,    cmd::MeetingStartUp,
        cmd::Consolidate,      cmd::SourceKeypads, cmd::SourceKeyboard,   cmd::SourceSimulation};
    return commands;
}

bool PollingView::Find(TMessage& message)
{
    using Self = PollingView;
    constexpr auto simulate = [](uint32_t offset) {
        return OnCommand<Self, &Self::CmSimulate, &Self::CeSimulate>(cmd::FirstSimulation + offset);
    };
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvVotesReady>(msg::VotesReady),
        OnMessage<Self, &Self::EvGoOn>(msg::PollGoesOn),
        OnMessage<Self, &Self::EvDriverCheck>(msg::CheckDrivers),
        OnMessage<Self, &Self::EvActionEnded>(msg::ActionDone),
        OnMessage<Self, &Self::EvAskGuide>(msg::AskGuide),
        OnMessage<Self, &Self::EvChar>(msg::Char),
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvFocus>(msg::KillFocus),
        OnView<Self, &Self::VnIsDirty>(vn::IsDirty),
        OnView<Self, &Self::VnShowsNothingYet>(vn::ShowsNothingYet),
        OnView<Self, &Self::VnProgramActive>(vn::AppActivated),
        OnView<Self, &Self::VnLook>(vn::LookFeel),
        OnView<Self, &Self::VnAgree>(vn::Behaviors),
        OnView<Self, &Self::VnOrderChanged>(vn::ItemsWritten),
        OnCommand<Self, &Self::CmShowGraph>(cmd::ShowGraph),
        OnCommand<Self, &Self::CmWalk, &Self::CeWalk>(cmd::NextScreen),
        OnCommand<Self, &Self::CmWalk, &Self::CeWalk>(cmd::PreviousScreen),
        OnCommand<Self, &Self::CmVoteAgain>(cmd::VoteAgain),
        OnCommand<Self, &Self::CmShrinkRoster>(cmd::ShrinkRoster),
        OnCommand<Self, &Self::CmExpandRoster>(cmd::ExpandRoster),
        OnCommand<Self, &Self::CmReplaceKeypad>(cmd::ReplaceKeypad),
        OnCommand<Self, &Self::CmToggleMissing>(cmd::ToggleMissing),
        OnCommand<Self, &Self::CmShowMissing, &Self::CeMissing>(cmd::ShowMissing),
        OnCommand<Self, &Self::CmHideMissing, &Self::CeMissing>(cmd::HideMissing),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownItem),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownCriterion),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownQuestion),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownGroup),
        OnCommand<Self, &Self::CmEndPoll>(cmd::EndPoll),
        OnCommand<Self, &Self::CmGoHome>(cmd::GoHome),
        simulate(0),
        simulate(1),
        simulate(2),
        simulate(3),
        simulate(4),
        simulate(5),
    };
    return Answer(table, *this, message) || ToolView::Find(message);
}

void PollingView::SetupWindow()
{
    ToolView::SetupWindow();
    MaxKeyScreen->Hide();
    PairScreen->Hide();
    Shown = QuestionScreen;
    ApplyLook();
    Layout();
}

void PollingView::CleanupWindow()
{
    DropScreen();
    Now = State::Between;
    Shown = nullptr;
    Polling.SeqInfo.ResumeToCaller = 0; // or the next series would replace votes unasked, and leave out all pairs
    if (!Leaving)
        Polling.SeriesRunning = false;
    ToolView::CleanupWindow();
}

// The screens.

void PollingView::Bring(PollScrn& screen)
{
    if (!Shown || Shown == &screen)
        return;
    screen.Show(ShowAs::NoActivate);
    std::exchange(Shown, &screen)->Hide();
}

void PollingView::ShowQuestion(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice,
                               const tWPROMPT0x01_tag* prompt)
{
    QuestionScreen->SetViewData(item, choice, prompt);
    Bring(*QuestionScreen);
}

void PollingView::ShowMaxKey(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt)
{
    MaxKeyScreen->SetViewData(item, choice, prompt);
    Bring(*MaxKeyScreen);
}

void PollingView::ShowPair(const tWSTEM0x01_tag& first, const tWSTEM0x01_tag& second, const tWCHOICE0x04_tag& choice,
                           const tWPROMPT0x01_tag& prompt)
{
    PairScreen->SetViewData(&first, &second, &choice, &prompt);
    Bring(*PairScreen);
}

void PollingView::ApplyLook()
{
    const tWMTGLOOKFEEL0x05_tag& look = Polling.LookFeel;
    SetBackground(ScreenColor(look.Colours[lookcolor::PollGround]));
    for (PollScrn* screen : std::initializer_list<PollScrn*>{QuestionScreen, MaxKeyScreen, PairScreen}) {
        screen->SetLook(look);
        screen->SetDecoration(Polling.Manager.Decoration());
        screen->SetBarState(look.BarState, look.CountDown);
        StyleScreen(*screen);
        screen->InvalidateScreen();
    }
    if (Missing)
        Missing->SetColorsAndFont(BoxLook(look, lookcolor::NonResponders, lookcolor::PollGround,
                                          lookcolor::NonResponders, lookfont::NonResponders));
}

void PollingView::Layout()
{
    for (PollScrn* screen : std::initializer_list<PollScrn*>{QuestionScreen, MaxKeyScreen, PairScreen})
        screen->SetBounds(ClientRect());
    if (Missing)
        Missing->PositionWindow();
    MakeRoomForMissing();
    if (Caret)
        Caret->DoLayout();
}

uint32_t PollingView::EvAskGuide()
{
    if (Now == State::Waiting)
        return text::WaitingGuide;
    if (Now == State::Unsaved)
        return text::UnsavedGuide;
    if (Now != State::Voting)
        return 0;
    if (!Rules().Counts)
        return text::AssignGuide;
    return Source == DataSource::Keyboard     ? text::KeyboardGuide
           : Source == DataSource::Simulation ? text::SimulationGuide
                                              : text::KeypadsGuide;
}

void PollingView::EvSize()
{
    ToolView::EvSize();
    Layout();
}

void PollingView::EvFocus(TMessage& message)
{
    InFront = message.Id == msg::SetFocus;
    RunCountDown();
    DefaultProcessing();
}

bool PollingView::VnProgramActive(intptr_t active)
{
    ProgramActive = active;
    RunCountDown();
    return true;
}

bool PollingView::VnOrderChanged()
{
    OrderChanged = Polling.SeriesRunning;
    return true;
}

void PollingView::EvActionEnded()
{
    BringToFront();
    if (Now == State::Idle)
        PostCommand(cmd::Advance);
}

// Commands.

void PollingView::CmWalk(TMessage& message)
{
    if (Polling.SeriesRunning && Now != State::Idle && OpenBoxes == 0)
        Walk(message.Id == cmd::NextScreen);
}

void PollingView::CeWalk(TCommandEnabler& enabler)
{
    const bool behindFirst = Sequence().HasPrevRunScreen() || (InSteps && !Steps()->IsFirst());
    enabler.Enable(Polling.SeriesRunning && (enabler.Id == cmd::NextScreen || behindFirst));
}

void PollingView::CmShowGraph()
{
    if (Now == State::Idle || OpenBoxes > 0 || !Table.NoGraph)
        return;
    Boxes boxes(this);
    const bool confirm = std::exchange(ConfirmGraph, true);
    bool store = IsPollActive();
    if (store) {
        CountVotes();
        const bool mayBeEmpty = Responses == 0 && Ask(Texts().Empty, Texts().EmptyDefaultsToNo);
        PollEvent due;
        if ((Responses > 0 || mayBeEmpty) && !InSteps)
            Sequence().CheckEvents(due, Rules().Events);
        if ((confirm && !due.ShowGraph && !Ask(Texts().Graph)) || !IsPollActive())
            return;
        CountVotes(); // people have voted behind the boxes
        store = Responses > 0 || mayBeEmpty;
        Decided.MayBeEmpty = mayBeEmpty;
    }
    GraphAsked = true;
    if (store)
        StoreAndGoOn();
    else {
        if (IsPollActive()) {
            DropScreen();
            JumpBack();
        }
        if (!Follow(WhatFollows()) && Now != State::Waiting)
            NextScreen();
    }
    GraphAsked = Decided.MayBeEmpty = false;
}

void PollingView::CmEdit(TMessage& message)
{
    const uint32_t command = message.Id;
    if (OpenBoxes > 0 || !(IsPollActive() || Now == State::Waiting))
        return;
    Boxes boxes(this);
    if (!AllowAccess(eAccessLevel::Author) ||
        (IsPollActive() && (BaseApp->UserConfirm(Texts().Edit) != control::Yes || IsClosing())))
        return;
    DropScreen();
    Wait();
    EditScreen(command, VoteScreen(*Sequence().CurrScreen()));
}

// The ways out.

bool PollingView::ConfirmStop()
{
    if (!IsPollActive())
        return true;
    return OpenBoxes == 0 && StoreOrDrop();
}

bool PollingView::StoreOrDrop()
{
    Boxes boxes(this);
    const uint32_t answer = BaseApp->UserConfirm(Polling.SeriesRunning ? Texts().StopSeries : Texts().StopSingle);
    if (answer == control::No)
        DropScreen();
    else if (answer != control::Yes || !StoreScreen(Then::Ends))
        return false;
    Polling.SeriesRunning = false;
    return true;
}

bool PollingView::CanClose()
{
    if (Leaving || ConfirmStop())
        return ToolView::CanClose();
    StaysOpen();
    return false;
}

bool PollingView::PersonCloses()
{
    Polling.SeriesRunning = false;
    Follow({.ShowGraph = Rules().CloseShowsGraph && Polling.DataExists(), .End = true});
    Closing = true; // so an agenda runs no next topic
    return false;   // it has made way, or closes by itself
}

bool PollingView::VnAppClosing()
{
    return ConfirmStop() && ToolView::VnAppClosing();
}

bool PollingView::VnIsDirty()
{
    if (!IsPollActive() || OpenBoxes > 0)
        return false;
    Boxes boxes(this);
    if (Ask(Texts().StopSingle))
        return !StoreScreen(Then::Ends);
    DropScreen();
    return false;
}

void PollingView::CmGoHome()
{
    if (!ConfirmStop())
        return;
    Polling.SeriesRunning = false;
    cmGoHome();
}
