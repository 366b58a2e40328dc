// The voting on one screen, from its opening to its votes on the disk.

#include "app/polling/audience.h"
#include "app/polling/commands.h"
#include "app/polling/keypads/vote_manager.h"
#include "app/polling/poll/disk_trouble.h"
#include "app/polling/poll/non_respond.h"
#include "app/polling/poll/poll_steps.h"
#include "app/polling/poll/polled_roster.h"
#include "app/polling/poll/polling_view.h"
#include "core/app/base_app.h"
#include "core/util/meeting/subsets.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/pollscreens/poll_selection_manager.h"
#include "info/pollscreens/screens/poll_scrn.h"
#include "info/pollscreens/screens/wait_caret.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/keypad_ports.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/files.h"
#include "platform/window/front.h"
#include "platform/window/wait.h"

#include <utility>

namespace {

constexpr int CountDownBits = 3, TenthsOfSecond = 10;

int SecondsToVote(const tWMTGLOOKFEEL0x05_tag& look, const PollRules& rules)
{
    return rules.Counts && look.CountDown & CountDownBits ? std::max<int>(look.CountDownSeconds, 0) : 0;
}

} // namespace

// Opening.

void PollingView::OpenVoting()
{
    Caret.reset();
    Loan = BorrowVoteManager(Handle());
    if (!Loan)
        BaseApp->UserInfo(Texts().InUse);
    if (!Loan || !Prepare(*Loan) || !Loan)
        return GiveUp();

    Loan->IgnoreDrivers(Polling.GetIgnoreKeypadDrivers());
    Loan->SetScale(*Scale, Scale->Kind);
    Loan->StartPoll();
    Now = State::Voting;
    ScreenChanged();
    Polling.SeqInfo.SeqDone = Polling.SeqInfo.ResumeToCaller = 0;
    ++Opening;
    StepAsked = ShrinkDue = MissingHidden = false;
    Responses = 0;
    Expected = Loan->GetMaxVotes();
    SetCountDown();
    RunCountDown();
    ShowCounts();
    ArmDriverCheck();
}

bool PollingView::Prepare(VoteManager& votes)
{
    const DocLoan roster = Polling.LendAlignedRoster();
    if (!roster)
        BaseApp->UserInfo(Texts().NoRoster);
    return roster && PrepareKeypads(votes, *roster) && PrepareGroups(votes);
}

bool PollingView::PrepareKeypads(VoteManager& votes, PollingDoc& document)
{
    if (!document.CloseEditors(this))
        return false;
    auto* roster = dynamic_cast<PolledRoster*>(&document);
    VoteManager::Participants participants;
    if (!roster || !roster->LoadParticipants(participants)) {
        BaseApp->UserInfo(Texts().NoRoster);
        return false;
    }
    tWPADDEFS0x01_tag table;
    roster->LoadKeypadSettings(table);
    Source = table.DataSource;
    if (votes.SetKeypadType(table, Source) == 0) {
        BaseApp->UserInfo(Texts().NoKeypads);
        return false;
    }
    votes.SetupParArray(participants, roster->UsesWeights());
    return true;
}

bool PollingView::PrepareGroups(VoteManager& votes)
{
    if (Polling.GroupId <= 0)
        return true;
    const DocLoan groups = Polling.AlignGroupToDataSet(true) ? Polling.LendAlignedGroup() : DocLoan();
    if (groups && !groups->CloseEditors())
        return false;
    if (const auto membership = LoadMembership(Polling, Polling.GroupId))
        votes.PassInGrpArray(*membership);
    else
        Polling.GroupId = -1;
    return true;
}

// While people vote.

void PollingView::EvVotesReady()
{
    if (Now == State::Voting)
        Heard();
}

void PollingView::Heard()
{
    CountVotes();
    const tWMTGLOOKFEEL0x05_tag& look = Polling.LookFeel;
    const int missing = Expected - Responses;
    if (look.AutoNonResponders && !MissingHidden && Responses > 0 && Loan->DriverCount() <= 1 &&
        missing <= look.NonResponderLimit)
        CmShowMissing();
    LookAtRule();
}

void PollingView::CountVotes()
{
    Loan->EvKeypadScan();
    Responses = Loan->ProcessVotes();
    Expected = Loan->GetMaxVotes();
    if (Missing)
        Missing->Refresh();
    MakeRoomForMissing();
    ShowCounts();
}

void PollingView::ShowCounts()
{
    if (Shown && Rules().Counts)
        Shown->SetCounters({Responses, Expected, Clock.Left(), Clock.Length(),
                            Polling.LookFeel.ShowRemaining > 0 && ToGo > 0 ? ToGo : -1});
}

void PollingView::SetCountDown()
{
    Clock.Set(SecondsToVote(Polling.LookFeel, Rules()));
}

// A count-down of another length begins anew; else it goes on where it was.
bool PollingView::VnLook()
{
    ApplyLook();
    if (Clock.Length() != SecondsToVote(Polling.LookFeel, Rules()) * TenthsOfSecond) {
        SetCountDown();
        RunCountDown();
    }
    ShowCounts();
    return true;
}

void PollingView::RunCountDown()
{
    Clock.Run(Now == State::Voting && InFront && ProgramActive);
}

bool PollingView::IsDue() const
{
    if (Now != State::Voting || OpenBoxes > 0 || !LiesOpen(*this))
        return false;
    const PollRules rules = Rules();
    return StepAsked || (rules.AllVoted && Expected > 0 && Responses >= Expected) || (rules.TimeOut && Clock.IsUp());
}

void PollingView::LookAtRule()
{
    if (IsDue())
        Post(msg::PollGoesOn, Opening);
}

// A box, a menu or a window may have gone from before it.
bool PollingView::IdleAction(long count)
{
    LookAtRule();
    return ToolView::IdleAction(count);
}

void PollingView::StepOnce()
{
    StepAsked = true;
    LookAtRule();
}

void PollingView::EvGoOn(uintptr_t opening, intptr_t)
{
    if (int(opening) == Opening && IsDue())
        Advance();
}

void PollingView::ArmDriverCheck()
{
    if (Source == DataSource::Keypads)
        DriverCheck = std::make_unique<OneShotMessageTimer>(Loan->GetTimeOut(), Handle(), msg::CheckDrivers, Opening);
}

void PollingView::EvDriverCheck(uintptr_t opening, intptr_t)
{
    if (int(opening) != Opening) // the station has not had its time for this one yet
        return;
    DriverCheck.reset();
    if (Now != State::Voting)
        return;
    if (OpenBoxes == 0) {
        Boxes boxes(this);
        DriversAnswer();
    }
    if (Now == State::Voting)
        ArmDriverCheck(); // a plug may be pulled at any time
}

// Or the facilitator goes on without those that do not. False: the screen stays open, or the poll was given up.
bool PollingView::DriversAnswer()
{
    Loan->EvKeypadScan();
    const unsigned ports = Loan->CheckDrivers();
    Polling.SetIgnoreKeypadDrivers(Polling.GetIgnoreKeypadDrivers() & Loan->IgnoredDrivers()); // one may have answered
    if (!ports)
        return true;
    const uint32_t answer = DriverNotFoundMB(this, ports, Loan->AreDriven(ports) ? 0 : text::PortsNotDriven);
    if (Now != State::Voting || answer == control::Retry)
        return false;
    Loan->IgnoreDrivers(ports);
    if (answer == control::Ignore) {
        Polling.SetIgnoreKeypadDrivers(Polling.GetIgnoreKeypadDrivers() | ports);
        return true;
    }
    CountVotes();
    if (!Rules().Counts || Responses == 0 || StoreOrDrop())
        GiveUp();
    return false;
}

void PollingView::EvChar(TCharEvent& event)
{
    const char typed = event.Char;
    const int key = typed == '0'                   ? 10
                    : typed == 'z' || typed == 'Z' ? 0
                    : typed >= '1' && typed <= '9' ? typed - '0'
                                                   : -1;
    if (Now != State::Voting || Source != DataSource::Keyboard || key < 0)
        DefaultProcessing();
    else if (Loan->SendDigit(key))
        Heard();
}

void PollingView::CmSimulate(TMessage& message)
{
    if (Now != State::Voting)
        return;
    Loan->SendCommand(int(message.Id - cmd::FirstSimulation) + 1);
    Heard();
}

void PollingView::CeSimulate(TCommandEnabler& enabler)
{
    enabler.Enable(Now == State::Voting && Source == DataSource::Simulation);
}

void PollingView::CmVoteAgain()
{
    if (Now != State::Voting)
        return;
    CloseMissing();
    Loan->ResetKeypads();
    ++Opening;
    SetCountDown();
    RunCountDown();
    CountVotes();
}

// Who has not voted.

void PollingView::CmShowMissing()
{
    if (Missing || Now != State::Voting || Expected - Responses > NonRespond::Most)
        return;
    Missing = new NonRespond(this, *Loan, {});
    ApplyLook();
    Missing->Create();
    MakeRoomForMissing();
}

void PollingView::CmHideMissing()
{
    MissingHidden |= Missing != nullptr;
    CloseMissing();
}

void PollingView::CmToggleMissing()
{
    if (Missing)
        CmHideMissing();
    else
        CmShowMissing();
}

void PollingView::CeMissing(TCommandEnabler& enabler)
{
    const bool on = Missing || (Polling.LookFeel.AutoNonResponders && !MissingHidden);
    enabler.SetCheck(on == (enabler.Id == cmd::ShowMissing));
}

void PollingView::CloseMissing()
{
    if (Missing)
        std::exchange(Missing, nullptr)->Destroy();
    MakeRoomForMissing();
}

// The answers stand beside the list.
void PollingView::MakeRoomForMissing()
{
    const int end = Missing ? Missing->RoomBeside().right : ClientRect().right;
    for (PollScrn* screen : std::initializer_list<PollScrn*>{QuestionScreen, MaxKeyScreen, PairScreen})
        screen->SetAnswersEnd(end < ClientRect().right ? std::optional(end) : std::nullopt);
}

// The roster.

template <class Change>
bool PollingView::ChangeRoster(Change change)
{
    const DocLoan loan = Polling.LendAlignedRoster();
    auto* roster = loan.As<PolledRoster>();
    VoteManager::Participants participants;
    if (!roster || !roster->LoadParticipants(participants)) {
        BaseApp->UserInfo(Texts().NoRosterToChange);
        return false;
    }
    const VoteManager::Participants before = participants;
    change(participants);
    const bool stored = roster->StoreParticipants(participants);
    if (!stored && Loan)
        Loan->SetupParArray(before, roster->UsesWeights());
    Polling.Manager.EvClearParCount();
    return stored;
}

void PollingView::CmShrinkRoster()
{
    if (Now != State::Voting)
        return;
    CountVotes();
    ShrinkDue = Responses > 0;
    if (ShrinkDue)
        Advance();
}

void PollingView::ShrinkRoster()
{
    if (std::exchange(ShrinkDue, false))
        ChangeRoster([&](VoteManager::Participants& participants) { Loan->ShrinkRoster(participants); });
}

void PollingView::CmExpandRoster()
{
    if (Now != State::Voting)
        return;
    ChangeRoster([&](auto& participants) { Loan->ExpandRoster(participants); });
    CountVotes();
}

void PollingView::CmReplaceKeypad()
{
    if (Now != State::Voting)
        return;
    Boxes boxes(this);
    const DocLoan loan = Polling.LendAlignedRoster();
    auto* roster = loan.As<PolledRoster>();
    if (!roster)
        BaseApp->UserInfo(Texts().NoRoster);
    VoteManager::Participants participants;
    if (!roster || !roster->ReplaceKeypad(this) || !roster->LoadParticipants(participants) || Now != State::Voting)
        return;
    Loan->SetupParArray(participants, roster->UsesWeights());
    CountVotes();
}

// The end of a voting.

void PollingView::CloseVoting()
{
    Clock.Run(false);
    DriverCheck.reset();
    CloseMissing();
    Caret.reset();
    if (Loan)
        Loan->EndPoll();
}

void PollingView::DropScreen(MadeRoster roster)
{
    const bool wasActive = IsPollActive();
    CloseVoting();
    Loan = {};
    if (wasActive)
        Now = State::Between;
    if (roster == MadeRoster::Delete && RosterSwitched)
        Polling.CheckKillRoster();
}

// What was pressed until now counts, and may still lie in the station. The screen stays meanwhile, and counts.
bool PollingView::TakeLastVotes()
{
    Clock.Run(false);
    Loan->CallLast();
    WaitUntil([&] { return !Loan || Loan->HasAll(); });
    const bool done = Now == State::Voting && (!Rules().Counts || DriversAnswer());
    RunCountDown();
    return done;
}

bool PollingView::StoreScreen(Then poll)
{
    if (!IsPollActive())
        return true;
    Boxes boxes(this);
    if (Now == State::Voting && !TakeLastVotes()) {
        ShrinkDue = false;
        return false;
    }
    const VoteScreen screen = *Sequence().CurrScreen();
    if (std::exchange(Now, State::Unsaved) == State::Voting) {
        CloseVoting();
        CountVotes();
        Result.Votes = Loan->GetFinalMap();
        Result.Statistics = Loan->GetMatrix();
        ShrinkRoster();
    }
    if (poll == Then::Ends && Responses == 0) {
        DropScreen();
        return true;
    }
    const bool keepsOlder =
        Responses == 0 && !Decided.MayBeEmpty && ReplacesVotes(); // nobody's votes take no place of others
    Decided.NewRun &= !keepsOlder;
    const int run = Decided.NewRun ? screen.Run + 1 : Decided.Run > 0 ? Decided.Run : screen.Run;
    Result.Run = int16_t(Rules().CanAddRun ? run : 1);
    if (!keepsOlder && !StoreResult(screen)) {
        TellVotesNotStored(Polling);
        return false;
    }
    DropScreen();
    if (InSteps)
        EndStep(screen);
    else if (Decided.NewRun || screen.Run <= 0)
        Sequence().StartNewRun();
    if (!InSteps)
        RecordStored(screen);
    return true;
}

bool PollingView::StoreResult(const VoteScreen& screen)
{
    Polling.QuietDisk = true; // one box tells it all
    // First, or a kill could leave groups that have voted, and that no other tool finds.
    if (host::FolderExists(Polling.GetMeetingPath()))
        Polling.SaveAsCurrent();
    const bool stored = (!Decided.EraseSteps || EraseSteps(screen)) && Save(screen, Result);
    Polling.QuietDisk = false;
    return stored;
}

// Whose votes lie in the data set does not change with them: an empty one would take the active roster.
bool PollingView::EraseSteps(const VoteScreen& screen)
{
    const std::string path = Polling.GetDataPath();
    VoteDataFile votes;
    const bool exists = votes.OpenExisting(path) == filecode::Done;
    const tWQMDDATAFILEHEADER0x01_tag names = votes.GetHeader();
    votes.Close();
    if (!Steps()->Erase(screen) || (exists && saveRsltHeader(path, names) != filecode::Done))
        return false;
    Decided.EraseSteps = false;
    return true;
}

// With the last one comes the result. Until all have votes the screen is unfinished.
void PollingView::EndStep(const VoteScreen& screen)
{
    InSteps = !Steps()->IsLast();
    if (!InSteps && !Steps()->Finish(screen))
        BaseApp->UserInfo(Texts().NoResult);
    Sequence().SetRunNumbers();
}

void PollingView::RecordStored(const VoteScreen& screen)
{
    tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    info.LastPolledId = info.LastPolledItemId = int16_t(screen.ItemId);
    info.LastPolledCritId = int16_t(screen.CriterionId);
    info.LastPolledRun = Result.Run;
    info.LastSubset = int16_t(getSubsetFromMask(screen.Subset));
    if (info.CurrentCritId != screen.CriterionId)
        info.PreviousCritId = std::exchange(info.CurrentCritId, int16_t(screen.CriterionId));
    Polling.SaveFileInfo(screen.ItemId, screen.CriterionId);
    Polling.SaveCurPar();
    JumpBack();
}
