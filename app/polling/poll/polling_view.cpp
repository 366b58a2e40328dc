// The way of a poll through its screens.

#include "app/polling/poll/polling_view.h"

#include "app/polling/keypads/vote_manager.h"
#include "app/polling/poll/disk_trouble.h"
#include "app/polling/poll/poll_steps.h"
#include "core/app/base_app.h"
#include "info/pollscreens/poll_selection_manager.h"
#include "info/pollscreens/screens/wait_caret.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/await_folder.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "platform/window/front.h"

#include <algorithm>
#include <utility>

namespace text {
constexpr uint32_t DropStoredNowhere = 29134, SecretToo = 40035, NamedToo = 40039, NothingToPoll = 49304,
                   MayReplaceIn = 40052;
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

bool PollingView::Ask(const AppText& text, bool defaultNo)
{
    using Default = zt5xbaseApp::Default;
    return BaseApp->UserYesNo(text, defaultNo ? Default::Second : Default::First) == control::Yes && !IsClosing();
}

bool PollingView::MayDropVotes()
{
    return !HasAnswers() || Ask(Here.Voting.Responses < Expected ? Texts().Drop : text::DropStoredNowhere, true);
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

void PollingView::GoOnFromElsewhere()
{
    Boxes boxes(this);
    if (Now == State::Waiting && !OrderChanged && Rules().Hold)
        Present();
    else
        PostCommand(cmd::Advance);
}

void PollingView::Resume()
{
    if (IsPollActive())
        return;
    if (!Polling.SeriesRunning) {
        int16_t& resumed = Polling.SeqInfo.ResumeCount;
        if (resumed <= 0 && !TurnToVoters()) // a turbo question begins here
            return GiveUp();
        resumed = 1;
    }
    Advance();
}

// Beginning.

void PollingView::Start()
{
    Now = State::Idle;
    Here = {};
    OrderChanged = false;
    Jumped.reset();
    WalkedFrom.reset();
    Polling.AssignmentStarted = false;
    Polling.SeqInfo.SeqDone = 0;
    if (!Polling.SeriesRunning) // else it only goes on
        Polling.SeqInfo.FirstPolledId = -1;
    SeqInfo = Polling.SeqInfo;
    if (Begin()) {
        SeriesAnswer = DataExists::FillGaps; // what resumes the series polls what is missing
        const bool any = std::ranges::any_of(Sequence().AllScreens(), &VoteScreen::IsRunnable);
        if (Rules().Counts && !any)
            BaseApp->UserInfo(text::NothingToPoll);
        const Verdict verdict = TakeNextScreen();
        if (verdict == Verdict::Take)
            return Present();
        if (verdict == Verdict::GiveUp || !any || Polling.SeqInfo.ResumeToCaller)
            return GiveUp();
        Now = State::Between;
        Follow({.End = true}); // all votes are kept
        return;
    }
    if (Polling.AssignmentStarted)
        Polling.SeriesRunning = false; // until msg::ActionDone
    else
        GiveUp();
}

bool PollingView::Begin()
{
    const tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    ReplacesCriterion = false;
    if (info.ResumeCount <= 0 && !TurnToVoters())
        return false;
    RequestScreens(); // with the votes of those who vote now
    if (info.PollRequest == pollrequest::Series && !AskAboutVotes())
        return false;
    if (info.PollRequest == pollrequest::Loop)
        AskForOthers();
    const bool isSeries = info.PollRequest == pollrequest::Series || info.PollRequest == pollrequest::Loop;
    Polling.SeriesRunning = isSeries || (info.PollRequest != pollrequest::Single && HasMoreScreens());

    const int dataSet = Polling.GetDataSet();
    bool switched = false;
    if (!Polling.AlignPollRoster(switched) || !MayStoreVotes(Polling))
        return false;
    if (Polling.GetDataSet() != dataSet)
        Sequence().SetRunNumbers();
    return SeatAllKeypads();
}

void PollingView::RequestScreens()
{
    const auto& info = Polling.SeqInfo;
    switch (info.PollRequest) {
    case pollrequest::Single:
        return Sequence().RequestVote(info.PollQuestionId);
    case pollrequest::ItemOnCriterion:
    case pollrequest::Criterion:
        return Sequence().RequestVote(info.PollItemId, info.PollCritId);
    case pollrequest::Loop:
        return Sequence().RequestLoop();
    default:
        Sequence().RequestSeries();
    }
}

bool PollingView::TurnToVoters()
{
    Polling.RosterBefore = Polling.Manager.Paths().GetActiveRoster();
    RequestScreens(); // what was voted on in secret is asked so again
    return Polling.TurnToVoters(Sequence().AllScreens());
}

bool PollingView::AskAboutVotes()
{
    const int before = Polling.GetDataSet();
    if (Polling.DataExists() && !Sequence().SeriesStarted())
        Sequence().TurnToStarted();
    if (!Polling.DataExists() || !Sequence().SeriesStarted()) {
        if (Polling.IsRunOff(Sequence().AllScreens()))
            return Polling.TurnToNew(PollingDoc::Voters::Same);
        AskForOthers();
        return true;
    }
    Sequence().RequestFill(); // so that a screen which lacks some of its steps counts as a gap
    if (Polling.SeqInfo.ResumeCount <= 0) {
        SeriesAnswer = DataExists::FillGaps;
        if (!HasKeypads() || !Polling.DataDispatched(Sequence().ContainsHoles(), SeriesAnswer, Sequence())) {
            Sequence().SetDataSet(before);
            return false;
        }
    }
    Sequence().RequestSeries(); // the data set may be another one now, or empty
    const bool isDeleted = SeriesAnswer == DataExists::Replace && Polling.GetDataHandling() == 0;
    // What has votes here now was to be kept.
    if (SeriesAnswer == DataExists::FillGaps || (isDeleted && !Sequence().IsPartlyDone())) {
        Sequence().RequestFill();
        if (!Polling.HasOtherBallot(Sequence().AllScreens()))
            return true;
    }
    AskForOthers();
    return true;
}

// What was voted on in secret does not get names unasked, nor the other way round.
void PollingView::AskForOthers()
{
    const bool inSecret = Polling.Manager.Paths().GetActiveRoster().empty() || Polling.PollsAnonymously();
    const bool wantsNew = SeriesAnswer == DataExists::AddRun && !Polling.DataExists();
    if (!Sequence().IsPartlyDone() || (inSecret && (wantsNew || !Sequence().ContainsHoles()))) // as in a run-off
        return Sequence().PassOverOthers(false);
    if (Polling.SeqInfo.ResumeCount <= 0 || !AsksOthers)
        AsksOthers = Ask(inSecret ? text::NamedToo : text::SecretToo, true);
    Sequence().PassOverOthers(!*AsksOthers);
}

// Asked before anything can erase votes for a poll that then could not begin.
bool PollingView::HasKeypads()
{
    if (!ClearTheWay())
        return false;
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
    if (const int ahead = NextOpenStep()) {
        Steps()->Move(ahead);
        Here.Scale = nullptr;
        Here.Walked = false;
        return Verdict::Take;
    }
    // A loop in which every screen is passed over would never end.
    for (size_t left = Sequence().AllScreens().size() + 1; left > 0 && Sequence().NextRunScreen(); --left) {
        const VoteScreen screen = *Sequence().CurrScreen();
        if (!BeginScreen(screen))
            continue;
        if (const Verdict verdict = Accept(screen); verdict != Verdict::Pass)
            return IsClosing() ? Verdict::GiveUp : verdict;
    }
    Here = {};
    return Verdict::Pass;
}

// So many steps on. 0: whatever lies behind this one has its votes.
int PollingView::NextOpenStep()
{
    if (Here.InSteps)
        for (int ahead = 1; ahead <= Steps()->Left(); ++ahead)
            if (Steps()->Left() - ahead < Here.Anew || !Steps()->HasVotes(*Sequence().CurrScreen(), ahead))
                return ahead;
    return 0;
}

bool PollingView::IsStepDueAnew()
{
    return Here.InSteps && Steps()->Left() < Here.Anew;
}

bool PollingView::BeginScreen(const VoteScreen& screen)
{
    Here = {.RunToReplace = std::exchange(NextReplaces, -1)};
    const bool hasSteps = Steps() && Steps()->HasSteps(screen);
    Here.InSteps = hasSteps && Steps()->Begin(screen);
    Here.StepsBehindFirst = Here.InSteps ? Steps()->Left() : 0;
    return Here.InSteps == hasSteps;
}

// Once more, from its first step on: which run gets the votes was answered before.
bool PollingView::BeginAgain(const VoteScreen& screen, ScreenState before)
{
    NextReplaces = before.RunToReplace;
    const bool begun = BeginScreen(screen);
    Here.Walked = before.Walked;
    Here.Result.NewRun = before.Result.NewRun;
    if (before.Anew > 0) // also those that an editor has added
        Here.Anew = before.Anew + std::max(Here.StepsBehindFirst - before.StepsBehindFirst, 0);
    return begun;
}

PollingView::Verdict PollingView::Accept(const VoteScreen& screen)
{
    return Decide(screen, Polling.SeqInfo.ResumeToCaller);
}

// `again`: a person has asked for this very screen.
PollingView::Verdict PollingView::Decide(const VoteScreen& screen, bool again)
{
    Here.Result.NewRun = screen.Run <= 0;
    if (Here.Result.NewRun)
        return Verdict::Take;
    const PollRules rules = Rules();
    const bool replaces = again ? !rules.CanAddRun : ReplacesCriterion;
    DataExists answer = replaces ? DataExists::Replace : DataExists(rules.Polled);
    if (int(answer) == 0) {
        ExpectEverybody();
        ShowCurrent();
        answer = rules.CanAddRun ? DataExists::AddRun : DataExists::Replace;
        const std::string mayReplace =
            Here.InSteps ? Steps()->MayErase(screen)
                         : FormatText(GetString(text::MayReplaceIn), {Polling.NameOfDataSet(Polling.GetDataSet())});
        if (!RunDataExists(this, answer,
                           {.AddRun = rules.CanAddRun,
                            .Keep = !again && (HasMoreScreens() || Polling.Manager.Actions.Running()),
                            .MayReplace = mayReplace}))
            return Verdict::GiveUp;
        ReplacesCriterion =
            answer == DataExists::Replace && !again && Polling.SeqInfo.PollRequest == pollrequest::Criterion;
    }
    switch (answer) {
    case DataExists::Replace:
        Here.Anew = Here.InSteps ? Steps()->Left() + 1 : 0;
        return AllowAccess(eAccessLevel::Facilitator) ? Verdict::Take : again ? Verdict::GiveUp : Verdict::Pass;
    case DataExists::AddRun:
        if (!rules.CanAddRun)
            BaseApp->UserInfo(Texts().NoRun);
        else
            NewRuns.insert(screen.ItemId);
        Here.Result.NewRun = true;
        return rules.CanAddRun ? Verdict::Take : Verdict::Pass;
    case DataExists::Keep:
        if (!Here.InSteps || (Steps()->HasVotes(screen) && NextOpenStep() == 0))
            return Verdict::Pass;
        EnterSteps(screen, false); // the next one is a step without votes
        Here.Scale = nullptr;
        return Verdict::Take;
    default:
        return Verdict::GiveUp;
    }
}

bool PollingView::ShowCurrent()
{
    const VoteScreen* screen = Sequence().CurrScreen();
    if (Here.Scale || !screen)
        return Here.Scale;
    Polling.PollItem = int16_t(screen->ItemId);
    Polling.PollCriterion = int16_t(screen->CriterionId);
    Here.Scale = AwaitFolder(Polling.GetMeetingPath()) ? LoadScreen(*screen) : nullptr;
    const int ahead = Sequence().RemainingPolls(Rules().RemainingMode);
    Here.ToGo = ahead < 0 ? -1 : ahead + (Here.InSteps ? Steps()->Left() : 0);
    Here.Voting.Responses = 0;
    ShowCounts();
    return Here.Scale;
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
    const VoteLoan trial = BorrowVoteManager(Handle());
    const DocLoan roster = Polling.LendAlignedRoster();
    if (trial && roster && SetUpKeypads(*trial, *roster) == 0)
        Expected = trial->GetMaxVotes();
}

void PollingView::Wait()
{
    Now = State::Waiting;
    ScreenChanged();
    Here.Voting = {};
    ExpectEverybody();
    SetCountDown();
    ShowCounts();
    if (!Caret)
        Caret = std::make_unique<ZTWaitCaret>(*this, Polling.Manager.Decoration());
    Caret->Generate();
    if (Polling.Manager.GetActiveView() == this)
        ClearTheWay();
}

void PollingView::OpenWaiting()
{
    if (!ShowCurrent())
        return Present();
    if (Here.Walked) {
        const VoteScreen screen = *Sequence().CurrScreen();
        const bool polled = IsStored(screen) && !NewRuns.contains(screen.ItemId);
        const bool isAgreed = IsStepDueAnew() && AreStepsBegunAnew();
        const AppText question = !Here.InSteps     ? Texts().Replace
                                 : IsStepDueAnew() ? AppText(Steps()->MayErase(screen))
                                                   : Texts().ReplaceStep;
        if (polled && !isAgreed && !(Ask(question, true) && AllowAccess(eAccessLevel(3))))
            return;
        Here.Result.NewRun = !polled;
        Here.Walked = false;
    }
    OpenVoting();
}

void PollingView::PollAnew(bool stepsChanged)
{
    if (Now != State::Waiting)
        return Resume();
    Boxes boxes(this);
    Here.Scale = nullptr;
    if (!Here.InSteps)
        Sequence().SetRunNumbers(); // the editor may have erased votes
    const VoteScreen screen = *Sequence().CurrScreen();
    if (stepsChanged) {
        if (!BeginAgain(screen, Here))
            return NextScreen();
        if (Here.InSteps) { // steps that have votes keep them
            EnterSteps(screen, true);
            Here.Walked |= Steps()->HasVotes(screen) && !IsStepDueAnew();
        }
    }
    Here.Result.NewRun |= screen.Run <= 0;
    if (Here.Walked && ShowCurrent())
        Wait(); // whoever came back to mend a word has not asked for other votes
    else
        Present();
}

bool PollingView::PollItem(int itemId, int criterionId, int run)
{
    Boxes boxes(this);
    if (IsPollActive() || (Now == State::Idle && !Begin()))
        return false;
    const Jump left = {Here, Now == State::Waiting};
    const bool found =
        criterionId < 0 ? Sequence().LoadQstScreen(itemId) : Sequence().LoadCritScreen(itemId, criterionId);
    if (found && !Jumped)
        Jumped = left;
    Verdict verdict = Verdict::Pass;
    NextReplaces = found ? run : -1;
    if (found && BeginScreen(*Sequence().CurrScreen())) {
        Jumped->Left.InSteps &= !Here.InSteps; // a tool keeps the steps of one screen
        verdict = Decide(*Sequence().CurrScreen(), true);
    }
    if (verdict == Verdict::Take && ShowCurrent()) {
        Present();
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
    const Jump jump = *std::exchange(Jumped, std::nullopt);
    Here = jump.Left;
    Here.Scale = nullptr;
    if (jump.Waiting && Sequence().CurrScreen() && (Here.InSteps || BeginAgain(*Sequence().CurrScreen(), jump.Left))) {
        Now = State::Waiting;
        Here.Walked = true;
    }
}

// The series goes on there, as if nobody had gone away.
void PollingView::WalkBack()
{
    if (!WalkedFrom)
        return;
    const WalkStart from = *std::exchange(WalkedFrom, std::nullopt);
    Sequence().GoTo(from.Position);
    const VoteScreen* screen = Sequence().CurrScreen();
    if (!screen || !BeginAgain(*screen, from.Left)) {
        Now = State::Between;
        return;
    }
    Here.Walked |= Here.InSteps;
    if (Here.InSteps)
        EnterSteps(*screen, false);
}

void PollingView::Walk(bool forward)
{
    Boxes boxes(this);
    if (!MayDropVotes())
        return;
    const bool leavesOpen = Now == State::Waiting || IsPollActive();
    DropScreen();
    JumpBack();
    if (leavesOpen && !WalkedFrom)
        WalkedFrom = WalkStart{Sequence().Position(), Here};
    Here.Scale = nullptr;
    if (!WalkToStep(forward))
        WalkToScreen(forward);
    Here.Walked = true;
    if (ShowCurrent())
        Wait();
    else
        Present();
}

// Nobody walks past a step that is still to be polled: the screen is left as a whole. Whoever walks on polls single
// ones, unless the first of them have been polled anew.
bool PollingView::WalkToStep(bool forward)
{
    if (!Here.InSteps || (forward ? Steps()->Left() == 0 || !Steps()->HasVotes(*Sequence().CurrScreen())
                                  : Steps()->Left() == Here.StepsBehindFirst))
        return false;
    if (forward)
        Here.Anew = AreStepsBegunAnew() ? std::min(Here.Anew, Steps()->Left()) : 0;
    Steps()->Move(forward ? 1 : -1);
    return true;
}

// On the first step that is still to be polled. Where all have some, the last one can be mended from behind, and
// whoever comes from before polls them all again.
void PollingView::EnterSteps(const VoteScreen& screen, bool fromBehind)
{
    if (IsStepDueAnew() || !Steps()->HasVotes(screen))
        return;
    if (const int ahead = NextOpenStep())
        Steps()->Move(ahead);
    else if (fromBehind)
        Steps()->Move(Steps()->Left());
    else
        Here.Anew = Steps()->Left() + 1;
}

// Where there is none in that direction, the poll stays on its screen.
void PollingView::WalkToScreen(bool forward)
{
    PollSelectionManager& sequence = Sequence();
    const auto step = [&](bool on) { return on ? sequence.NextRunScreen() : sequence.PrevRunScreen(); };
    for (bool direction : {forward, !forward})
        for (size_t left = sequence.AllScreens().size(); left > 0 && step(direction); --left)
            if (BeginScreen(*sequence.CurrScreen())) {
                if (Here.InSteps)
                    EnterSteps(*sequence.CurrScreen(), !direction);
                return;
            }
}

// After a screen.

void PollingView::StoreAndGoOn()
{
    const bool jumped = Jumped.has_value();
    if (!StoreScreen(Then::GoOn))
        return;
    if (!AwaitFolder(Polling.GetMeetingPath()))
        return GiveUp();
    // Whoever jumped away from a screen that is not done sees the result before that one goes on.
    GraphAsked |= jumped && !Jumped && (Here.InSteps || Now == State::Waiting);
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
    if (NextOpenStep() > 0)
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
    Closing = Now != State::Idle || !info.ResumeToCaller || info.PrevViewMode != viewmode::Graph;
    Now = State::Between;
    Polling.SeriesRunning = false;
    Follow({.End = true});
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
    const tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    const bool forGraph = event.End && !Closing && info.ResumeToCaller; // which then leads where it led before
    event.ShowGraph |= forGraph;
    const int mode = forGraph ? +info.ReturnMode : event.End ? NextViewMode() : viewmode::Polling;
    if (event.End) {
        Polling.SeqInfo.SeqDone = 1;
        if (!Closing)
            SeriesEnded();
        if (forGraph && !Polling.DataExists()) // it shows what was there before
            Polling.PollEnded();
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
