// The voting on one screen, from its opening to its votes on the disk.

#include "app/polling/audience.h"
#include "app/polling/commands.h"
#include "app/polling/keypads/keypad_map.h"
#include "app/polling/keypads/vote_manager.h"
#include "app/polling/poll/disk_trouble.h"
#include "app/polling/poll/non_respond.h"
#include "app/polling/poll/poll_steps.h"
#include "app/polling/poll/polled_roster.h"
#include "app/polling/poll/polling_view.h"
#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/subsets.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"
#include "info/pollscreens/poll_selection_manager.h"
#include "info/pollscreens/screens/poll_scrn.h"
#include "info/pollscreens/screens/wait_caret.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/keypad_ports.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/clock.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"
#include "platform/window/front.h"
#include "platform/window/wait.h"

#include <utility>

namespace text {
constexpr uint32_t ExpectNoMore = 29140, InactiveVote = 29144, NobodyHeard = 29145, MayReturn = 29146,
                   WasNewHolder = 29149;
}

namespace {

constexpr int CountDownBits = 3, TenthsOfSecond = 10;
constexpr int MillisecondsToCome = 500; // for keys, from the keypad to here

int SecondsToVote(const tWMTGLOOKFEEL0x05_tag& look, const PollRules& rules)
{
    return rules.Counts && look.CountDown & CountDownBits ? std::max<int>(look.CountDownSeconds, 0) : 0;
}

// Of those who vote in secret with this roster, if any do.
std::map<KeypadId, tWPARTICIPANT0x02_tag> KeypadsOfMembers(MtgDocManager& manager, const std::string& voters)
{
    std::map<KeypadId, tWPARTICIPANT0x02_tag> keypads;
    const std::string people = manager.Paths().GetNamedRoster(voters);
    const std::string extension(ToolExtension(tool::Roster, toolfile::Definition));
    VoteManager::Participants members;
    if (people.empty() || host::SameNoCase(people, voters))
        return keypads;
    const DocLoan loan = manager.Lend(manager.PathOf(tool::Roster, people + extension));
    auto* roster = loan.As<PolledRoster>();
    if (!roster || !roster->LoadParticipants(members))
        return keypads;
    std::erase_if(members, [all = members](const auto& one) { return one.Address == 0 || IsGuest(one, all); });
    for (const tWPARTICIPANT0x02_tag& one : members) {
        tWPARTICIPANT0x02_tag& member = keypads[KeypadOf(one)];
        member = members[*HolderOf(members, one.Port, one.Address)];
        member.Weight = roster->UsesWeights() ? member.Weight : int16_t(1);
    }
    return keypads;
}

// Somebody else may hold the keypad by now, and would vote under that name.
bool MayReturn(const VoteManager::Participants& people)
{
    std::string names;
    for (const tWPARTICIPANT0x02_tag& person : people)
        names += (names.empty() ? "" : ", ") + person.Name.Str() + " (" + std::to_string(person.Address) + ')';
    return names.empty() || BaseApp->UserYesNo(FormatText(GetString(text::MayReturn), {names})) == control::Yes;
}

} // namespace

// Opening.

void PollingView::OpenVoting()
{
    Caret.reset();
    if (!ClearTheWay())
        return Polling.SeriesRunning ? Wait() : GiveUp();
    Loan = BorrowVoteManager(Handle());
    if (!Loan) {
        BaseApp->UserInfo(Texts().InUse);
        if (Polling.SeriesRunning)
            return Wait(); // until the other poll has ended
    }
    if (!Loan || !Prepare(*Loan) || !Loan)
        return GiveUp();

    Loan->IgnoreDrivers(Polling.GetIgnoreKeypadDrivers());
    Loan->SetScale(*Here.Scale, Here.Scale->Kind);
    Loan->StartPoll();
    Now = State::Voting;
    WalkedFrom.reset();
    SetDocTitle(Polling.Title(), 0);
    ScreenChanged();
    Polling.SeqInfo.SeqDone = 0;
    ++Opening;
    Here.Voting = {};
    Expected = Loan->GetMaxVotes();
    SetCountDown();
    RunCountDown();
    ShowCounts();
    ArmDriverCheck();
    Opened();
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
    const uint32_t missing = SetUpKeypads(votes, document);
    if (missing)
        BaseApp->UserInfo(missing);
    return !missing;
}

// Answers the text that says what is missing, or 0.
uint32_t PollingView::SetUpKeypads(VoteManager& votes, PollingDoc& document)
{
    auto* roster = dynamic_cast<PolledRoster*>(&document);
    VoteManager::Participants participants;
    if (!roster || !roster->LoadParticipants(participants))
        return Texts().NoRoster;
    tWPADDEFS0x01_tag table;
    roster->LoadKeypadSettings(table);
    // The ports were last set for the audience of the active roster. Others may have keypads of their own.
    const IniPathManager& paths = Polling.Manager.Paths();
    const std::string voters = host::SplitPath(document.GetFileName()).Name;
    if (!paths.GetNamedRoster(voters).empty() || !host::SameNoCase(voters, paths.GetActiveRoster()))
        WidenPorts(table, participants);
    Source = table.DataSource;
    if (votes.SetKeypadType(table, Source) == 0)
        return Texts().NoKeypads;
    votes.SetupParArray(participants, roster->UsesWeights());
    votes.SetMembers(KeypadsOfMembers(Polling.Manager, voters));
    return 0;
}

// Who comes, leaves or gets another keypad while people vote.
bool PollingView::VnPeopleStored()
{
    if (Now != State::Voting)
        return true;
    const DocLoan loan = Polling.LendAlignedRoster();
    auto* roster = loan.As<PolledRoster>();
    VoteManager::Participants participants;
    if (!roster || !roster->LoadParticipants(participants))
        return true;
    std::set<KeypadId> others;
    for (const KeypadId keypad : Loan->HandedOnWithVotes(participants))
        if (!WasNewHolder(keypad))
            others.insert(keypad);
    if (Now != State::Voting)
        return true;
    Loan->SetupParArray(participants, roster->UsesWeights(), others);
    Loan->SetMembers(KeypadsOfMembers(Polling.Manager, host::SplitPath(Polling.GetAlignedParName()).Name));
    CountVotes();
    return true;
}

bool PollingView::WasNewHolder(KeypadId keypad)
{
    Boxes boxes(this);
    const TextArguments where = {Polling.Set->GetName(), keypad.Address};
    using Default = zt5xbaseApp::Default;
    return BaseApp->UserYesNo(FormatText(GetString(text::WasNewHolder), where),
                              Loan->IsSomebodys(keypad) ? Default::Second : Default::First) == control::Yes;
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
    const int missing = Expected - Here.Voting.Responses;
    if (look.AutoNonResponders && !Here.Voting.MissingHidden && Here.Voting.Responses > 0 && Loan->DriverCount() <= 1 &&
        missing <= look.NonResponderLimit)
        CmShowMissing();
    LookAtRule();
}

void PollingView::CountVotes()
{
    Loan->EvKeypadScan();
    Polling.SetIgnoreKeypadDrivers(Polling.GetIgnoreKeypadDrivers() & Loan->IgnoredDrivers());
    Here.Voting.Responses = Loan->ProcessVotes();
    Expected = Loan->GetMaxVotes();
    if (Missing)
        Missing->Refresh();
    MakeRoomForMissing();
    ShowCounts();
}

void PollingView::ShowCounts()
{
    if (Shown && Rules().Counts)
        Shown->SetCounters({Here.Voting.Responses, Expected, Clock.Left(), Clock.Length(),
                            Polling.LookFeel.ShowRemaining > 0 && Here.ToGo > 0 ? Here.ToGo : -1});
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
    return Here.Voting.StepAsked || (rules.AllVoted && HaveAllVoted()) || (rules.TimeOut && Clock.IsUp());
}

// Whoever is inactive by mistake sees a red light, and can still be admitted; behind them, whoever is unknown.
bool PollingView::HaveAllVoted() const
{
    const bool mayFollow = Here.Voting.Admits ? Loan->HearsOthers() : Loan->HearsInactive();
    return Expected > 0 && Here.Voting.Responses >= Expected && !mayFollow;
}

void PollingView::LookAtRule()
{
    if (IsDue())
        Post(msg::PollGoesOn, Opening);
}

// A box, a menu or a window may have gone from before it.
bool PollingView::IdleAction(long count)
{
    WakeKeypads();
    LookAtRule();
    return ToolView::IdleAction(count);
}

void PollingView::StepOnce()
{
    Here.Voting.StepAsked = true;
    LookAtRule();
}

void PollingView::EvGoOn(uintptr_t opening, intptr_t)
{
    if (int(opening) != Opening || !IsDue())
        return;
    Advance();
    Here.Voting.CameByItself = Now == State::Voting;
    if (auto* graph = dynamic_cast<ToolView*>(Polling.QueryView(viewid::Graph)))
        graph->CameByItself = true;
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
    if (OpenBoxes > 0)
        return ArmDriverCheck();
    Boxes boxes(this);
    if (StationsAnswer(Then::GoOn))
        ArmDriverCheck(); // a plug may be pulled at any time
}

// What was pressed for this screen is still on its way. Typed and made up votes are the facilitator's own.
bool PollingView::VnKeypadsRest()
{
    if (Now != State::Voting || Source != DataSource::Keypads)
        return true;
    ++Opening;
    DriverCheck = std::make_unique<OneShotMessageTimer>(MillisecondsToCome, Handle(), msg::RestKeypads);
    return true;
}

void PollingView::EvRestKeypads()
{
    DriverCheck.reset();
    if (Now != State::Voting)
        return;
    if (Polling.Manager.GetActiveView() == this)
        return ArmDriverCheck();
    RestKeypads();
}

// With all that was pressed until now. False: they hold votes that the station does not tell.
bool PollingView::LeaveKeypads(Then then)
{
    Boxes boxes(this);
    if (Now == State::Voting && TakeLastVotes() && (!Rules().Counts || StationsAnswer(then)))
        RestKeypads();
    return !Loan || !Loan->HasKeypads();
}

void PollingView::RestKeypads()
{
    CountVotes();
    ++Opening;
    DriverCheck.reset();
    Loan->Rest();
}

// Behind a box people would still answer the question that it came from.
void PollingView::WakeKeypads()
{
    if (Now != State::Voting || KeepsVotes || Loan->HasKeypads() || OpenBoxes > 0 ||
        Polling.Manager.GetActiveView() != this || !Loan->GoOn())
        return;
    Here.Voting.CameByItself = true; // F5 was for the screen before
    ScreenChanged();
    RunCountDown();
    ArmDriverCheck();
}

// Or the facilitator goes on without those that do not. Else the screen stays, for the votes that they hold, unless the
// poll was given up.
bool PollingView::StationsAnswer(Then then)
{
    const unsigned ports = Loan->CheckDrivers(), ignored = Polling.GetIgnoreKeypadDrivers();
    if (!ports)
        return true;
    const uint32_t answer = DriverNotFoundMB(this, ports, Loan->AreDriven(ports) ? 0 : text::PortsNotDriven);
    if (Now != State::Voting)
        return false;
    if (answer == control::Ignore) {
        Polling.SetIgnoreKeypadDrivers(ignored | ports);
        Loan->IgnoreDrivers(ignored | ports);
    }
    if (answer == control::Ignore || (answer == control::Abort && then == Then::End))
        return true;
    if (answer == control::Abort) {
        CountVotes();
        Loan->IgnoreDrivers(ignored | ports); // nothing more is said about them while the votes are stored
        if (!Rules().Counts || Here.Voting.Responses == 0 || StoreOrDrop()) {
            GiveUp();
            return false;
        }
        if (Now != State::Voting)
            return false;
        Loan->IgnoreDrivers(ignored);
    }
    if (Clock.IsUp())
        SetCountDown(); // nobody could vote while it ran
    RunCountDown();
    ArmDriverCheck();
    return false;
}

void PollingView::EvChar(TCharEvent& event)
{
    const char typed = event.Char;
    const int key = typed == '0'                   ? 10
                    : typed == 'z' || typed == 'Z' ? 0
                    : typed >= '1' && typed <= '9' ? typed - '0'
                                                   : -1;
    if (Now != State::Voting || Source != DataSource::Keyboard || key < 0) {
        if (typed > ' ')
            LetterCame = host::Milliseconds();
        DefaultProcessing();
    } else if (Loan->SendDigit(key))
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
    Boxes boxes(this);
    if (MayDropVotes())
        OpenAnew();
}

void PollingView::OpenAnew()
{
    if (Now != State::Voting)
        return;
    CloseMissing();
    Loan->StartPoll();
    ++Opening;
    ArmDriverCheck();
    SetCountDown();
    RunCountDown();
    CountVotes();
}

// Who has not voted.

bool PollingView::CanListMissing() const
{
    return Now == State::Voting && Expected - Here.Voting.Responses <= NonRespond::Most;
}

void PollingView::CmShowMissing()
{
    if (Missing || !CanListMissing())
        return;
    Missing = new NonRespond(this, *Loan, {});
    ApplyLook();
    Missing->Create();
    MakeRoomForMissing();
}

void PollingView::CmHideMissing()
{
    Here.Voting.MissingHidden |= Missing != nullptr;
    CloseMissing();
}

void PollingView::CmToggleMissing()
{
    if (Missing)
        CmHideMissing();
    else
        CmShowMissing();
}

void PollingView::CeToggleMissing(TCommandEnabler& enabler)
{
    enabler.Enable(Missing || CanListMissing());
}

void PollingView::CeMissing(TCommandEnabler& enabler)
{
    const bool on = Missing || (Polling.LookFeel.AutoNonResponders && !Here.Voting.MissingHidden);
    enabler.SetCheck(on == (enabler.Id == cmd::ShowMissing));
}

void PollingView::CloseMissing()
{
    if (Missing)
        std::exchange(Missing, nullptr)->Destroy();
    MakeRoomForMissing();
}

// The list gets narrower as people vote. The answers keep their places all the same.
void PollingView::MakeRoomForMissing()
{
    const int beside = Missing ? Missing->RoomBeside().right : ClientRect().right;
    AnswersEnd = beside < ClientRect().right ? std::min(beside, AnswersEnd.value_or(beside)) : std::optional<int>();
    for (PollScrn* screen : std::initializer_list<PollScrn*>{QuestionScreen, MaxKeyScreen, PairScreen})
        screen->SetAnswersEnd(AnswersEnd);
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

// An automatic roster grows with the ports: whoever comes late votes with the others.
bool PollingView::SeatAllKeypads()
{
    const tWPADDEFS0x01_tag& table = Polling.Manager.KeypadTable();
    const IniPathManager& paths = Polling.Manager.Paths();
    if (table.DataSource != DataSource::Keypads || !Polling.PollsAnonymously() ||
        !paths.GetNamedRoster(paths.GetActiveRoster()).empty()) // in secret only members are expected
        return true;
    const DocLoan loan = Polling.LendAlignedRoster();
    auto* roster = loan.As<PolledRoster>();
    tWPARSET0x02_tag set;
    Participants people, everybody;
    if (!roster || !roster->LoadParticipants(people))
        return true; // the voting says why
    createParAnonymous(table, set, everybody);
    const size_t before = people.size();
    for (const tWPARTICIPANT0x02_tag& wanted : everybody)
        if (std::ranges::none_of(std::span(people).first(before), [&](const tWPARTICIPANT0x02_tag& participant) {
                return participant.Port == wanted.Port && participant.Address == wanted.Address;
            }))
            people.push_back(AnonymousParticipant(int(people.size()), wanted.Port, wanted.Address));
    return people.size() == before || roster->StoreParticipants(people);
}

void PollingView::CeWhileVoting(TCommandEnabler& enabler)
{
    enabler.Enable(Now == State::Voting);
}

void PollingView::CmShrinkRoster()
{
    if (Now != State::Voting)
        return;
    CountVotes();
    const int missing = Expected - Here.Voting.Responses;
    if (Here.Voting.Responses == 0 || (missing > 0 && !AskToExpectNoMore(missing)))
        return;
    Here.Voting.ShrinkDue = true;
    Advance();
}

bool PollingView::AskToExpectNoMore(int missing)
{
    Boxes boxes(this);
    const std::string latecomers = Loan->HearsInactive() ? GetString(text::InactiveVote) : "";
    return BaseApp->UserYesNo(FormatText(GetString(text::ExpectNoMore), {missing}) + latecomers,
                              zt5xbaseApp::Default::Second) == control::Yes &&
           Now == State::Voting;
}

void PollingView::ShrinkRoster()
{
    if (std::exchange(Here.Voting.ShrinkDue, false))
        ChangeRoster([&](VoteManager::Participants& participants) { Loan->ShrinkRoster(participants); });
}

void PollingView::CmExpandRoster()
{
    if (Now != State::Voting)
        return;
    Boxes boxes(this);
    Here.Voting.Admits = true;
    Loan->EvKeypadScan();
    if (!Loan->HearsOthers())
        return TellNobodyHeard();
    std::set<KeypadId> heard = Loan->Others(); // behind the box others may press, whom it does not name
    const Participants returning = Loan->Returning();
    if (!MayReturn(returning))
        for (const tWPARTICIPANT0x02_tag& person : returning)
            heard.erase(KeypadOf(person));
    if (heard.empty() || Now != State::Voting)
        return;
    ChangeRoster([&](auto& participants) { Loan->ExpandRoster(participants, heard); });
    if (Now == State::Voting)
        CountVotes();
}

// A keypad that no port serves stays dark, whatever its holder presses.
void PollingView::TellNobodyHeard()
{
    if (const std::vector<KeypadId> served = Loan->Keypads(); Polling.Manager.DataFromKeypads(true) && !served.empty())
        BaseApp->DoMessage(text::NobodyHeard, MsgType::Information, {served.front().Address, served.back().Address});
}

void PollingView::CmReplaceKeypad()
{
    if (Now != State::Voting)
        return;
    Boxes boxes(this);
    const DocLoan loan = Polling.LendAlignedRoster();
    auto* roster = loan.As<PolledRoster>();
    if (roster)
        roster->ReplaceKeypad(this);
    else
        BaseApp->UserInfo(Texts().NoRoster);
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

void PollingView::DropScreen()
{
    const bool wasActive = IsPollActive();
    CloseVoting();
    Loan = {};
    if (wasActive)
        Now = State::Between;
}

// What was pressed until now counts, and may still lie in the station. The screen stays meanwhile, and counts.
bool PollingView::TakeLastVotes()
{
    Clock.Run(false);
    Loan->CallLast();
    WaitUntil([&] { return !Loan || Loan->HasAll(); });
    return Now == State::Voting && Loan;
}

bool PollingView::HasAnswers()
{
    if (!Rules().Counts)
        return IsPollActive();
    Boxes boxes(this);
    if (Now == State::Voting)
        CountVotes();
    if (Now == State::Voting && Here.Voting.Responses == 0 && TakeLastVotes()) {
        CountVotes();
        RunCountDown(); // whoever is asked now may stay
    }
    return IsPollActive() && Here.Voting.Responses > 0;
}

// Older votes of the screen, or of its present step.
bool PollingView::IsStored(const VoteScreen& screen)
{
    return Here.InSteps ? IsStepDueAnew() || Steps()->HasVotes(screen) : screen.Run > 0;
}

bool PollingView::ReplacesStored()
{
    return !Here.Result.NewRun && IsStored(*Sequence().CurrScreen());
}

bool PollingView::StoreScreen(Then then)
{
    if (!IsPollActive())
        return true;
    Boxes boxes(this);
    if (Now == State::Voting && !(TakeLastVotes() && (!Rules().Counts || StationsAnswer(then)))) {
        Here.Voting.ShrinkDue = false;
        return false;
    }
    const VoteScreen screen = *Sequence().CurrScreen();
    if (std::exchange(Now, State::Unsaved) == State::Voting) {
        CloseVoting();
        CountVotes();
        Here.Result.Votes = Loan->GetFinalMap();
        Here.Result.Statistics = Loan->GetMatrix();
        ShrinkRoster();
    }

    const bool unanswered = Here.Voting.Responses == 0 && IsStored(screen); // then the older votes stay
    Here.Result.NewRun &= !unanswered;
    const int run = Here.Result.NewRun ? screen.Run + 1 : StoredRun(screen);
    Here.Result.Run = int16_t(Rules().CanAddRun ? run : 1);
    if (!unanswered && !StoreResult(screen)) {
        TellVotesNotStored(Polling);
        return false;
    }
    DropScreen();
    if (IsStepDueAnew())
        Here.Anew = Steps()->Left();
    if (NextOpenStep() > 0)
        return true;
    if (std::exchange(Here.InSteps, false) && !Steps()->Finish(screen))
        BaseApp->UserInfo(Texts().NoResult);
    RecordStored(screen);
    return true;
}

bool PollingView::StoreResult(const VoteScreen& screen)
{
    Polling.QuietDisk = true; // one box tells it all
    // First, or a kill could leave groups that have voted, and that no other tool finds.
    if (host::FolderExists(Polling.GetMeetingPath()))
        Polling.SaveAsCurrent();
    const PollSteps::Older older = IsStepDueAnew() ? Steps()->MakeWay(screen) : PollSteps::Older::StayUntilReplaced;
    const bool stored = older != PollSteps::Older::Failed && Save(screen, Here.Result);
    if (older == PollSteps::Older::Gone)
        Here.Anew = 0;
    Polling.QuietDisk = false;
    // Who votes on a question in between is chosen for that one alone.
    if (stored && Here.Voting.Responses > 0 && (Polling.RosterBefore == "" || !Polling.Manager.LeftFor(&Polling)))
        Polling.RosterBefore.reset();
    return stored;
}

void PollingView::RecordStored(const VoteScreen& screen)
{
    NewRuns.erase(screen.ItemId);
    Sequence().SetRunNumbers(); // a screen without votes has none
    BeginGraphsWith(screen, Here.Result.Run);
    tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    if (info.FirstPolledId < 0) {
        info.FirstPolledId = info.LastPolledId;
        info.FirstPolledRun = info.LastPolledRun;
    }
    Polling.SaveFileInfo(screen.ItemId, screen.CriterionId);
    Polling.SaveCurPar();
    JumpBack();
}

void PollingView::BeginGraphsWith(const VoteScreen& screen, int run)
{
    tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    info.LastPolledId = info.LastPolledItemId = int16_t(screen.ItemId);
    info.LastPolledCritId = int16_t(screen.CriterionId);
    info.LastPolledRun = int16_t(run);
    info.LastSubset = int16_t(getSubsetFromMask(screen.Subset));
    if (info.CurrentCritId != screen.CriterionId)
        info.PreviousCritId = std::exchange(info.CurrentCritId, int16_t(screen.CriterionId));
}
