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
#include "info/workspace/files/file_set_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/clock.h"
#include "platform/window/front.h"

#include <utility>

namespace text {
constexpr uint32_t WaitingGuide = 49205, KeypadsGuide = 49206, KeyboardGuide = 49207, SimulationGuide = 49208;
constexpr uint32_t UnsavedGuide = 49209, InactiveGuide = 49216, AssignGuide = 49219;
constexpr uint32_t InPlaceOfStored = 29141, StillOpen = 29142, StopUnfinished = 29143, OthersLater = 29148;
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
    QuestionScreen = new PollScrnQst(this, QuestionScreenId);
    MaxKeyScreen = new PollScrnMaxKey(this, MaxKeyScreenId);
    PairScreen = new PollScrnComp(this, PairScreenId);
}

PollingView::~PollingView() = default;

std::string PollingView::GetViewName()
{
    const std::string name = ztbseview::GetViewName();
    return Now == State::Voting && Rules().Counts ? Polling.TellHowPeopleVote(name) : name;
}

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
        OnMessage<Self, &Self::EvRestKeypads>(msg::RestKeypads),
        OnMessage<Self, &Self::EvActionEnded>(msg::ActionDone),
        OnMessage<Self, &Self::EvAskGuide>(msg::AskGuide),
        OnMessage<Self, &Self::EvChar>(msg::Char),
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvFocus>(msg::KillFocus),
        OnView<Self, &Self::VnCloses>(vn::Closes),
        OnView<Self, &Self::VnMakesWay>(vn::MakesWay),
        OnView<Self, &Self::VnKeypadsRest>(vn::KeypadsRest),
        OnView<Self, &Self::VnPeopleStored>(vn::PeopleStored),
        OnView<Self, &Self::VnShowsNothingYet>(vn::ShowsNothingYet),
        OnView<Self, &Self::VnProgramActive>(vn::AppActivated),
        OnView<Self, &Self::VnLook>(vn::LookFeel),
        OnView<Self, &Self::VnAgree>(vn::Behaviors),
        OnView<Self, &Self::VnOrderChanged>(vn::ItemsWritten),
        OnCommand<Self, &Self::CmAdvance>(cmd::Advance),
        OnCommand<Self, &Self::CmShowGraph, &Self::CeShowGraph>(cmd::ShowGraph),
        OnCommand<Self, &Self::CmWalk, &Self::CeWalk>(cmd::NextScreen),
        OnCommand<Self, &Self::CmWalk, &Self::CeWalk>(cmd::PreviousScreen),
        OnCommand<Self, &Self::CmVoteAgain>(cmd::VoteAgain),
        OnCommand<Self, &Self::CmShrinkRoster, &Self::CeWhileVoting>(cmd::ShrinkRoster),
        OnCommand<Self, &Self::CmExpandRoster, &Self::CeWhileVoting>(cmd::ExpandRoster),
        OnCommand<Self, &Self::CmReplaceKeypad, &Self::CeWhileVoting>(cmd::ReplaceKeypad),
        OnCommand<Self, &Self::CmToggleMissing, &Self::CeToggleMissing>(cmd::ToggleMissing),
        OnCommand<Self, &Self::CmShowMissing, &Self::CeMissing>(cmd::ShowMissing),
        OnCommand<Self, &Self::CmHideMissing, &Self::CeMissing>(cmd::HideMissing),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownItem),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownCriterion),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownQuestion),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownGroup),
        OnCommand<Self, &Self::CmEndPoll>(cmd::EndPoll),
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
    Polling.PollEnded();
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
    AnswersEnd.reset();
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
    if (Loan->HearsInactive())
        return text::InactiveGuide;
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
    if (Now != State::Idle)
        return;
    BringToFront();
    PostCommand(cmd::Advance);
}

// Commands.

void PollingView::CmAdvance()
{
    if (Parent()->IsMinimized())
        BringToFront(); // the next screen must not open where nobody sees it
    else if (!IsFrameHidden() && !ComesTooLate())
        Advance();
}

// Where somebody has voted, the facilitator has seen the screen. Who writes without looking up means no "go on" by the
// blank behind a word.
bool PollingView::ComesTooLate()
{
    constexpr int aWord = 1000;
    if (PersonActs() && LetterCame && host::Milliseconds() - *LetterCame < aWord)
        return true;
    return Here.Voting.CameByItself && Rules().Counts ? IsMeantForLast(Surprise)
                                                      : Here.Voting.Responses == 0 && IsMeantForLast();
}

void PollingView::CmWalk(TMessage& message)
{
    if (Polling.SeriesRunning && Now != State::Idle && OpenBoxes == 0)
        Walk(message.Id == cmd::NextScreen);
}

void PollingView::CeWalk(TCommandEnabler& enabler)
{
    const bool behindFirst = Sequence().HasPrevRunScreen() || (Here.InSteps && Steps()->Left() < Here.StepsBehindFirst);
    enabler.Enable(Polling.SeriesRunning && (enabler.Id == cmd::NextScreen || behindFirst));
}

// Amid the steps of a screen there is none of it yet, and its open step would be lost.
bool PollingView::HasGraph()
{
    return !Here.InSteps || Steps()->Left() == 0 || (Now == State::Waiting && Steps()->Left() == Here.StepsBehindFirst);
}

void PollingView::CeShowGraph(TCommandEnabler& enabler)
{
    enabler.Enable(HasGraph());
}

// The graph is that of the screen here. Only between two votings of a series it is that of the last one, unless a
// person has walked.
bool PollingView::HasOwnGraph()
{
    const VoteScreen* screen = Sequence().CurrScreen();
    const bool inBetween = Now == State::Between || (Now == State::Waiting && !Here.Walked);
    return screen && screen->Run > 0 && !(inBetween && Polling.SeqInfo.FirstPolledId >= 0);
}

void PollingView::CmShowGraph()
{
    if (Now == State::Idle || OpenBoxes > 0 || !Table.NoGraph || !HasGraph())
        return;
    Boxes boxes(this);
    const bool confirm = std::exchange(ConfirmGraph, true);
    bool store = HasAnswers();
    if (!store && Now == State::Voting) {
        if (!StationsAnswer(Then::GoOn))
            return;                        // it may hold what the graph would lack
        store = Here.Voting.Responses > 0; // meanwhile
    }
    if (store) {
        PollEvent due;
        if (!Here.InSteps)
            Sequence().CheckEvents(due, Rules().Events);
        if ((confirm && !due.ShowGraph && !Ask(Texts().Graph)) || !IsPollActive())
            return;
    }
    GraphAsked = true;
    if (store)
        StoreAndGoOn();
    else
        ShowGraphSoFar();
    GraphAsked = false;
}

// Nothing is stored for a screen on which nobody has voted, and it is still to be polled afterwards. Only one that was
// polled again for a graph keeps its votes.
void PollingView::ShowGraphSoFar()
{
    const bool hasOwn = HasOwnGraph(), walked = hasOwn && Now == State::Waiting && Here.Walked;
    if (hasOwn)
        BeginGraphsWith(*Sequence().CurrScreen(), StoredRun(*Sequence().CurrScreen()));
    if (IsPollActive()) {
        const bool again = Jumped || Polling.SeqInfo.ResumeToCaller;
        DropScreen();
        JumpBack();
        if (!again) {
            Wait();
            Polling.SeriesRunning = true; // a single screen waits behind the graph like those of a series
        }
    }
    if (!Follow(WhatFollows())) {
        if (Now != State::Waiting)
            NextScreen();
    } else if (walked)
        WalkBack();
}

void PollingView::CmEdit(TMessage& message)
{
    const uint32_t command = message.Id;
    if (OpenBoxes > 0 || !(IsPollActive() || Now == State::Waiting))
        return;
    Boxes boxes(this);
    if (!AllowAccess(eAccessLevel::Author) || (HasAnswers() && !Ask(Texts().Edit, true)))
        return;
    DropScreen();
    Wait();
    EditScreen(command, VoteScreen(*Sequence().CurrScreen()));
}

// The ways out.

bool PollingView::HasMoreScreens()
{
    return Sequence().TotalPolls() > 1;
}

bool PollingView::ConfirmStop()
{
    if (IsPollActive()) {
        if (!KeepsVotes && OpenBoxes == 0)
            KeepsVotes = AskToStop();
        Polling.QuietAbort = KeepsVotes && Polling.Manager.AsksToClose();
        return Polling.QuietAbort || (KeepsVotes && VnCloses());
    }
    if (Now != State::Waiting || IsFrameHidden() || !Rules().Counts)
        return true;
    Boxes boxes(this);
    return !HasMoreScreens() || Polling.MayEndSeries();
}

bool PollingView::StoreOrDrop()
{
    KeepsVotes = AskToStop();
    return KeepsVotes && VnCloses();
}

// Until then another window may refuse, and people go on voting.
bool PollingView::VnCloses()
{
    const std::optional<bool> keeps = std::exchange(KeepsVotes, std::nullopt);
    if (!keeps)
        return true;
    if (!*keeps)
        DropScreen();
    else if (!StoreScreen())
        return false;
    Polling.SeriesRunning = false;
    return true;
}

std::string PollingView::WhatOfOthers() const
{
    return Here.Voting.Responses < Expected ? GetString(text::OthersLater) : "";
}

AppText PollingView::StillOpenQuestion()
{
    if (ReplacesStored())
        return text::InPlaceOfStored;
    return FormatText(GetString(text::StillOpen) + WhatOfOthers(),
                      {Polling.Set->GetName(), Here.Voting.Responses, Expected});
}

AppText PollingView::StopQuestion(bool wasInSight)
{
    if (!wasInSight || ReplacesStored())
        return StillOpenQuestion();
    // A screen with votes counts as polled.
    if (Polling.SeriesRunning && Here.Voting.Responses < Expected && !IsStored(*Sequence().CurrScreen()))
        return FormatText(GetString(text::StopUnfinished) + WhatOfOthers(), {Here.Voting.Responses, Expected});
    return Polling.SeriesRunning ? Texts().StopSeries : Texts().StopSingle;
}

// People go on voting behind the box. A vote that has become complete meanwhile is not the one it was about, and the
// next question says so.
uint32_t PollingView::AskToKeepVotes(const AppText& question)
{
    using Default = zt5xbaseApp::Default;
    const Boxes boxes(this);
    const bool wasComplete = Here.Voting.Responses >= Expected;
    const uint32_t answer = BaseApp->UserConfirm(question, ReplacesStored() ? Default::Second : Default::First);
    const bool isOther = !wasComplete && Here.Voting.Responses >= Expected && !ReplacesStored();
    return answer == control::No && isOther ? AskToKeepVotes(StillOpenQuestion()) : answer;
}

// The screen stands behind the boxes about it. False: the person was somewhere else, and is told which one is meant.
bool PollingView::BringIntoSight()
{
    const bool wasInSight = LiesOpen(*this);
    BringToFront();
    return wasInSight;
}

std::optional<bool> PollingView::AskToStop()
{
    Boxes boxes(this);
    const bool wasInSight = BringIntoSight();
    if (HasMoreScreens() && !Polling.MayEndSeries())
        return std::nullopt;
    // Somebody may have voted meanwhile.
    const uint32_t answer = HasAnswers() ? AskToKeepVotes(StopQuestion(wasInSight)) : control::No;
    if (answer == control::Cancel || (answer == control::Yes && !LeaveKeypads(Then::End)))
        return std::nullopt;
    if (Now == State::Voting)
        RestKeypads();
    return answer == control::Yes;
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
    Polling.Manager.Actions.DropBehind(Polling.ActionNumber);
    Follow({.ShowGraph = Rules().CloseShowsGraph && Polling.DataExists(), .End = true});
    return false; // it has made way, or closes by itself
}

// Behind a graph or an editor, that one asks.
bool PollingView::VnAppClosing()
{
    return IsFrameHidden() || (ConfirmStop() && ToolView::VnAppClosing());
}

bool PollingView::VnStaysOpen()
{
    Polling.QuietAbort = false;
    KeepsVotes.reset();
    return ToolView::VnStaysOpen();
}

void PollingView::EvActivate()
{
    ToolView::EvActivate();
    if (Here.Scale && !(Loan && Loan->HasKeypads()) && Polling.Manager.GetActiveView() == this)
        ClearTheWay();
}

// The room votes on what it sees: a vote that is open elsewhere rests, or comes to the front.
bool PollingView::ClearTheWay()
{
    if (BorrowVoteManager(Handle()))
        return true;
    const bool isClear = BaseApp->AllViewsAgree(vn::MakesWay);
    if (isClear)
        BringToFront();
    return isClear;
}

// The screen stays behind the other poll with its votes, and takes more when it is in front again.
bool PollingView::VnMakesWay()
{
    return Now != State::Voting || !Loan->HasKeypads() || (OpenBoxes == 0 && LeaveKeypads(Then::GoOn));
}
