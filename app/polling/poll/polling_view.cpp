// The way of a poll through its screens.

#include "app/polling/poll/polling_view.h"

#include "app/polling/keypads/vote_manager.h"
#include "app/polling/poll/disk_trouble.h"
#include "app/polling/poll/poll_steps.h"
#include "app/polling/poll/polled_roster.h"
#include "core/app/base_app.h"
#include "info/pollscreens/poll_selection_manager.h"
#include "info/pollscreens/screens/wait_caret.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/await_folder.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "platform/window/front.h"

#include <algorithm>
#include <utility>

namespace text {
constexpr uint32_t DropStoredNowhere = 29134, NothingToPoll = 49304;
}

PollingView::Boxes::Boxes(PollingView* view) : View(view ? view->Handle() : TWindowHandle::None)
{
    if (view)
        ++view->OpenBoxes;
}

PollingView::Boxes::~Boxes()
{
    if (auto* view = FromHandle<PollingView>(View))
        --view->OpenBoxes;
}

bool PollingView::Ask(uint32_t text, bool defaultNo)
{
    using Default = zt5xbaseApp::Default;
    return BaseApp->UserYesNo(text, defaultNo ? Default::Second : Default::First) == control::Yes && !IsClosing();
}

void PollingView::Advance()
{
    if (OpenBoxes > 0 || Leaving)
        return;
    Boxes boxes(this);
    if (IsPollActive())
        StoreAndGoOn();
    else if (!AwaitFolder(Polling.GetMeetingPath()))
        GiveUp();
    else if (Now == State::Idle || (Now == State::Between && !Polling.SeriesRunning))
        Start();
    else if (Now == State::Waiting && !OrderChanged)
        OpenWaiting();
    else
        NextScreen();
    if (Now != State::Idle || !Polling.AssignmentStarted)
        Polling.SeqInfo.ResumeCount = 0;
}

void PollingView::Resume()
{
    if (IsPollActive())
        return;
    if (!Polling.SeriesRunning)
        Polling.SeqInfo.ResumeCount = 1;
    Advance();
}

// Beginning.

void PollingView::Start()
{
    Now = State::Idle;
    InSteps = OrderChanged = AsksAtScreens = false;
    Jumped.reset();
    Polling.AssignmentStarted = false;
    Polling.SeqInfo.SeqDone = 0;
    if (Begin()) {
        if (Rules().Counts && std::ranges::none_of(Sequence().AllScreens(), &VoteScreen::IsRunnable))
            BaseApp->UserInfo(text::NothingToPoll);
        return TakeNextScreen() == Verdict::Take ? Present() : GiveUp();
    }
    if (Polling.AssignmentStarted)
        Polling.SeriesRunning = false; // until msg::ActionDone
    else
        GiveUp();
}

bool PollingView::Begin()
{
    const tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    switch (info.PollRequest) {
    case pollrequest::Single:
        Sequence().RequestVote(info.PollQuestionId);
        break;
    case pollrequest::ItemOnCriterion:
    case pollrequest::Criterion:
        Sequence().RequestVote(info.PollItemId, info.PollCritId);
        break;
    case pollrequest::Loop:
        Sequence().RequestLoop();
        break;
    default:
        if (!RequestSeries())
            return false;
    }
    const bool oneScreen = info.PollRequest == pollrequest::Single || (info.PollRequest == pollrequest::Criterion &&
                                                                       info.PollItemId != -1 && info.PollCritId != -1);
    Polling.SeriesRunning = !oneScreen;

    const int dataSet = Polling.GetDataSet();
    if (!Polling.AlignPollRoster(RosterSwitched) || !MayStoreVotes(Polling))
        return false;
    if (Polling.GetDataSet() != dataSet)
        Sequence().SetRunNumbers();
    return true;
}

bool PollingView::RequestSeries()
{
    Sequence().RequestSeries();
    if (!Polling.DataExists() || !Sequence().SeriesStarted())
        return true;
    const bool ofOthers = Polling.VotesAreOfOthers();
    DataExists answer = DataExists::FillGaps;
    if (Polling.SeqInfo.ResumeCount <= 0 &&
        !(HasKeypads() && Polling.DataDispatched(Sequence().ContainsHoles(), answer, Sequence())))
        return false;
    Sequence().RequestSeries(); // the data set may be another one now, or empty
    if (answer == DataExists::FillGaps)
        Sequence().RequestFill();
    AsksAtScreens = ofOthers && answer == DataExists::Keep;
    return true;
}

// Asked before anything can erase votes for a poll that then could not begin.
bool PollingView::HasKeypads()
{
    const VoteLoan trial = BorrowVoteManager(Handle());
    if (!trial)
        BaseApp->UserInfo(Texts().InUse);
    const DocLoan roster = Polling.LendAlignedRoster();
    return trial && (!roster || PrepareKeypads(*trial, *roster));
}

// From screen to screen.

void PollingView::NextScreen()
{
    if (OrderChanged && Polling.SeriesRunning) {
        Polling.SeqInfo.ResumeCount = 1;
        return Start();
    }
    const Verdict verdict = TakeNextScreen();
    if (verdict != Verdict::Pass)
        return verdict == Verdict::Take ? Present() : GiveUp();

    PollEvent event;
    Check(event);
    if (!event.End && !event.NoScreen && Sequence().Position() < 0 && !Sequence().AllScreens().empty())
        return NextScreen(); // the check has begun another round
    event.End = true;
    Follow(event);
}

// Pass: there is none.
PollingView::Verdict PollingView::TakeNextScreen()
{
    Scale = nullptr;
    if (InSteps && Steps()->Next())
        return Verdict::Take;
    // A loop in which every screen is passed over would never end.
    for (size_t left = Sequence().AllScreens().size() + 1; left > 0 && Sequence().NextRunScreen(); --left) {
        const VoteScreen screen = *Sequence().CurrScreen();
        if (!Enter(screen))
            continue;
        if (const Verdict verdict = Accept(screen); verdict != Verdict::Pass)
            return IsClosing() ? Verdict::GiveUp : verdict;
    }
    InSteps = false;
    return Verdict::Pass;
}

bool PollingView::Enter(const VoteScreen& screen)
{
    Decided = {.NewRun = screen.Run <= 0, .Run = std::exchange(RunHanded, -1)};
    if (!BeginSteps(screen))
        return false;
    if (!InSteps || screen.Run > 0 || !Steps()->IsStored(screen))
        return true;
    Steps()->Finish(screen); // all of them have votes, and only the result was still to come
    Sequence().SetRunNumbers();
    InSteps = false;
    return false;
}

bool PollingView::BeginSteps(const VoteScreen& screen, bool anew)
{
    Scale = nullptr;
    const bool hasSteps = Steps() && Steps()->HasSteps(screen);
    InSteps = hasSteps && Steps()->Begin(screen, anew);
    return InSteps == hasSteps;
}

bool PollingView::ReplacesVotes()
{
    const VoteScreen& screen = *Sequence().CurrScreen();
    return Decided.EraseSteps || (InSteps ? Steps()->IsStored(screen) : screen.Run > 0);
}

PollingView::Verdict PollingView::Accept(const VoteScreen& screen)
{
    return Decide(screen, Polling.SeqInfo.ResumeToCaller);
}

// `again`: a person has asked for this very screen.
PollingView::Verdict PollingView::Decide(const VoteScreen& screen, bool again)
{
    const bool isUnfinished = screen.Run < 0;
    if (screen.Run == 0 || (isUnfinished && !again && Sequence().FillsGaps()))
        return Verdict::Take;
    const PollRules rules = Rules();
    auto answer = DataExists(rules.Polled);
    if (again && !rules.CanAddRun)
        answer = DataExists::Replace;
    else if (rules.Polled == 0 || isUnfinished || (AsksAtScreens && !again)) {
        ExpectEverybody();
        ShowCurrent();
        answer = rules.CanAddRun ? DataExists::AddRun : DataExists::Replace;
        if (!RunDataExists(this, answer, {.AddRun = rules.CanAddRun, .Keep = !again}))
            return Verdict::GiveUp;
    }
    switch (answer) {
    case DataExists::Replace:
        if (!AllowAccess(eAccessLevel(3)) || (isUnfinished && !BeginSteps(screen, true)))
            return Verdict::Pass;
        Decided.EraseSteps = InSteps;
        return Verdict::Take;
    case DataExists::AddRun:
        if (!rules.CanAddRun)
            BaseApp->UserInfo(Texts().NoRun);
        Decided.NewRun = true;
        return rules.CanAddRun ? Verdict::Take : Verdict::Pass;
    case DataExists::Keep:
        return isUnfinished ? Verdict::Take : Verdict::Pass; // it goes on
    default:
        return Verdict::GiveUp;
    }
}

bool PollingView::ShowCurrent()
{
    const VoteScreen* screen = Sequence().CurrScreen();
    if (Scale || !screen)
        return Scale;
    Polling.PollItem = int16_t(screen->ItemId);
    Polling.PollCriterion = int16_t(screen->CriterionId);
    Scale = AwaitFolder(Polling.GetMeetingPath()) ? LoadScreen(*screen) : nullptr;
    const int ahead = Sequence().RemainingPolls(Rules().RemainingMode);
    ToGo = ahead < 0 ? -1 : ahead + (InSteps ? Steps()->Left() : 0);
    Responses = 0;
    ShowCounts();
    return Scale;
}

void PollingView::Present()
{
    if (!ShowCurrent()) {
        BaseApp->UserInfo(Texts().Gone);
        GiveUp();
    } else if (Rules().Hold)
        Wait();
    else
        OpenVoting();
}

// Until the first voting opens, and tells who can answer.
void PollingView::ExpectEverybody()
{
    if (Expected > 0)
        return;
    std::vector<tWPARTICIPANT0x02_tag> participants;
    const DocLoan loan = Polling.LendAlignedRoster();
    if (auto* roster = loan.As<PolledRoster>(); roster && roster->LoadParticipants(participants))
        Expected = int(KeypadMap::OfEverybody(participants).Seats().size());
}

void PollingView::Wait()
{
    Now = State::Waiting;
    ScreenChanged();
    Responses = 0;
    ExpectEverybody();
    SetCountDown();
    ShowCounts();
    if (!Caret)
        Caret = std::make_unique<ZTWaitCaret>(*this, Polling.Manager.Decoration());
    Caret->Generate();
}

void PollingView::OpenWaiting()
{
    if (!ShowCurrent())
        return Present();
    if (Decided.Unasked) {
        const bool isDone = Sequence().CurrScreen()->Run > 0;
        Decided.EraseSteps = isDone && InSteps && Steps()->IsFirst();
        if (ReplacesVotes() && !(Ask(Texts().Replace, true) && AllowAccess(eAccessLevel(3))))
            return;
        Decided = {.NewRun = !isDone, .EraseSteps = Decided.EraseSteps};
    }
    OpenVoting();
}

void PollingView::PollAnew(bool stepsChanged)
{
    if (Now != State::Waiting)
        return Resume();
    Boxes boxes(this);
    Scale = nullptr;
    Sequence().SetRunNumbers(); // the editor may have erased votes
    const VoteScreen screen = *Sequence().CurrScreen();
    Decided.NewRun |= screen.Run <= 0;
    if (stepsChanged && !BeginSteps(screen))
        return NextScreen();
    OpenWaiting();
}

bool PollingView::PollItem(int itemId, int criterionId)
{
    Boxes boxes(this);
    if (IsPollActive() || (Now == State::Idle && !Begin()))
        return false;
    const Jump left = {InSteps, Now == State::Waiting, Decided};
    const bool found =
        criterionId < 0 ? Sequence().LoadQstScreen(itemId) : Sequence().LoadCritScreen(itemId, criterionId);
    if (found && !Jumped)
        Jumped = left;
    Verdict verdict = Verdict::Pass;
    if (found && Enter(*Sequence().CurrScreen())) {
        Jumped->InSteps &= !InSteps; // a tool keeps the steps of one screen
        verdict = Decide(*Sequence().CurrScreen(), true);
    }
    if (verdict == Verdict::Take && ShowCurrent()) {
        OpenVoting();
        return true;
    }
    if (verdict != Verdict::GiveUp)
        BaseApp->UserInfo(Texts().Gone);
    JumpBack();
    return false;
}

void PollingView::JumpBack()
{
    if (!Jumped)
        return;
    Sequence().SetSavedScreen();
    const Jump left = *std::exchange(Jumped, std::nullopt);
    Scale = nullptr;
    InSteps = left.InSteps;
    Decided = left.Decided;
    if (left.Waiting && Sequence().CurrScreen() && (InSteps || BeginSteps(*Sequence().CurrScreen()))) {
        Now = State::Waiting;
        Decided.Unasked = true;
    }
}

void PollingView::Walk(bool forward)
{
    Boxes boxes(this);
    if (IsPollActive() && !Ask(Responses < Expected ? Texts().Drop : text::DropStoredNowhere, true))
        return;
    DropScreen();
    JumpBack();
    Scale = nullptr;
    const VoteScreen* screen = Sequence().CurrScreen();
    if (!screen || !InSteps || !Steps()->Walk(*screen, forward))
        WalkToScreen(forward);
    Decided.Unasked = true;
    if (ShowCurrent())
        Wait();
    else
        Present();
}

// Where there is none in that direction, the poll stays on its screen.
void PollingView::WalkToScreen(bool forward)
{
    PollSelectionManager& sequence = Sequence();
    const auto step = [&](bool on) { return on ? sequence.NextRunScreen() : sequence.PrevRunScreen(); };
    for (bool direction : {forward, !forward})
        for (size_t left = sequence.AllScreens().size(); left > 0 && step(direction); --left)
            if (Enter(*sequence.CurrScreen())) {
                if (InSteps && !direction)
                    Steps()->EnterFromBehind(*sequence.CurrScreen());
                return;
            }
}

// After a screen.

void PollingView::StoreAndGoOn()
{
    const bool jumped = Jumped.has_value();
    if (!StoreScreen(Then::GoesOn))
        return;
    if (!AwaitFolder(Polling.GetMeetingPath()))
        return GiveUp();
    // Whoever jumped away from a screen that is not done sees the result before that one goes on.
    GraphAsked |= jumped && !Jumped && (InSteps || Now == State::Waiting);
    const PollEvent event = WhatFollows();
    if (event.SoundCue)
        PlaySnd(event.SoundCue);
    if (Follow(event))
        return;
    if (Now == State::Waiting)
        Present();
    else
        NextScreen();
}

PollEvent PollingView::WhatFollows()
{
    PollEvent event;
    if (Now == State::Waiting)
        return event;
    if (InSteps && !Steps()->IsLast())
        Steps()->CheckStep(event);
    else
        Check(event);
    // A jump from before the first screen comes back to there.
    event.NoScreen &= Sequence().Position() >= 0;
    return event;
}

bool PollingView::Check(PollEvent& event)
{
    return Sequence().CheckEvents(event, Rules().Events);
}

void PollingView::GiveUp()
{
    DropScreen();
    const tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    const bool backToGraph = Now == State::Idle && info.ResumeToCaller && info.PrevViewMode == viewmode::Graph;
    Now = State::Between;
    Polling.SeriesRunning = false;
    Closing = !backToGraph;
    Follow({.ShowGraph = backToGraph, .End = true});
}

bool PollingView::Follow(PollEvent event)
{
    if (IsClosing())
        return true;
    ScreenChanged();
    if (std::exchange(GraphAsked, false) && !Closing) {
        event.ShowGraph = true;
        event.EndSegment = false;
        event.End |= !Polling.SeriesRunning;
    }
    event.End |= event.NoScreen;
    const int mode = event.End ? NextViewMode() : viewmode::Polling;
    if (event.End) {
        Polling.SeqInfo.SeqDone = 1;
        if (!Closing)
            SeriesEnded();
    }
    if (ShowResults(event, mode))
        return true;
    if (!event.End)
        return false;

    Polling.SeriesRunning = false;
    if (mode == viewmode::List || mode == viewmode::Names)
        ShowAfterwards(mode);
    else
        CloseQuietly();
    return true;
}

// A graph that cannot open does not end the poll.
bool PollingView::ShowResults(const PollEvent& event, int mode)
{
    if (event.EndSegment)
        return Route().SwitchTo(viewmode::EndSegment, viewid::EndSegment, 0, event.ShowGraph ? viewmode::Graph : mode,
                                false);
    return event.ShowGraph && Route().ShowGraph(mode, false);
}
