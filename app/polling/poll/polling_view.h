#pragma once
// The whole life of a poll on the screen. A tool fills in what it polls.
//
// Votes, time and messages go on while a box is open. So every handler holds a `Boxes` while it may ask, and no other
// begins meanwhile. By itself a poll goes on only where a person sees it: while it lies open.

#include "app/polling/keypads/vote_loan.h"
#include "app/polling/poll/count_down.h"
#include "app/polling/poll/poll_result.h"
#include "app/polling/tool_view.h"
#include "core/dialogs/boxes/poll_questions.h"
#include "info/pollscreens/vote_screen.h"
#include "records/choice.h"
#include "records/stem.h"

#include <memory>
#include <optional>
#include <set>
#include <vector>

class NonRespond;
class PollScrn;
class PollScrnComp;
class PollScrnMaxKey;
class PollScrnQst;
class PollSelectionManager;
class PollSteps;
class ZTWaitCaret;
struct AppText;
struct KeypadId;

// From the tool's behaviours.
struct PollRules
{
    EventBeh Events;
    bool AllVoted = false, TimeOut = false; // then the poll goes on by itself
    bool Hold = false;                      // each screen waits for the facilitator
    int Polled = 0;                         // for a screen with votes: 0 ask, else a `DataExists`
    int RemainingMode = 0;                  // for `RemainingPolls`
    bool CanAddRun = false;                 // and a screen that is polled again goes by `Polled`; else it is replaced
    bool CloseShowsGraph = false;
    bool Counts = true; // the screen shows responses, time and polls to go, and who is missing
};

struct PollTexts
{
    uint32_t Replace = 0, StopSeries = 0, StopSingle = 0, Drop = 0, Graph = 0, Edit = 0;
    uint32_t NoRoster = 0, NoKeypads = 0, NoRosterToChange = 0, InUse = 0, NoRun = 0, NoResult = 0, Gone = 0;
    uint32_t ReplaceStep = 0; // in a tool that has some
};

class PollingView : public ToolView
{
public:
    PollingView(PollingDoc& document, const ToolViews& table); // not OK when the data set's roster cannot be had
    ~PollingView() override;

    class Boxes
    {
    public:
        explicit Boxes(PollingView* view); // may be null
        ~Boxes();
        Boxes(const Boxes&) = delete;

    private:
        TWindowHandle View;
    };

    bool IsPollActive() const { return Now == State::Voting || Now == State::Unsaved; }
    void Advance() override;
    void GoOnFromElsewhere();                 // a question that waits for its step is shown, and no more
    void Resume();                            // open voting goes on; else the first screen that is not stored opens
    void PollAnew(bool stepsChanged = false); // the present screen, whose records have changed
    // Jumps there and opens voting; the series keeps its place. The run is the one to replace, or -1.
    bool PollItem(int itemId, int criterionId, int run);
    void ReplaceNext(int run) { NextReplaces = run; } // the next screen does
    enum class Then
    {
        GoOn,
        End
    };
    bool StoreScreen(Then then = Then::End); // false: it stays, with its votes
    bool HasAnswers();                       // else leaving it stores nothing, and needs no question
    void DropScreen();
    void OpenAnew();                                   // forgets what was pressed
    bool ComesTooLate();                               // a key that was meant for the screen before
    bool HasGraph();                                   // else ShowGraph is greyed
    void SkipGraphQuestion() { ConfirmGraph = false; } // once

    bool Find(TMessage& message) override;
    void SetupWindow() override;
    void CleanupWindow() override;
    bool CanClose() override;
    bool IdleAction(long count) override;
    std::string GetViewName() override;

protected:
    std::span<const uint32_t> DisabledCommands() const override;

    virtual PollSelectionManager& Sequence() = 0;
    virtual PollRules Rules() const = 0;
    virtual const PollTexts& Texts() const = 0;
    // Loads the records and shows them with one of the three below. Answers the scale of the keys, null on failure.
    virtual const tWCHOICE0x04_tag* LoadScreen(const VoteScreen& screen) = 0;
    // The votes, then the statistics; of a step the votes alone.
    virtual bool Save(const VoteScreen& screen, const PollResult& result) = 0;
    virtual int NextViewMode() const = 0;                                  // after the end
    virtual void EditScreen(uint32_t command, const VoteScreen& screen) {} // opens the editor, to return to mode 3
    virtual PollSteps* Steps() { return nullptr; }
    virtual void SeriesEnded() {}                                  // but not given up
    virtual void ShowAfterwards(int mode) { Route().ShowNames(); } // the names of view mode 4 or 5
    virtual void StyleScreen(PollScrn& screen) {}                  // colours and fonts

    // These the keypad assignment has of its own.
    virtual bool Begin(); // requests the screens and aligns the roster; false gives the poll up
    enum class Verdict
    {
        Take,
        Pass,
        GiveUp
    };
    virtual Verdict Accept(const VoteScreen& screen);
    virtual bool Prepare(VoteManager& votes); // keypads, participants and groups; false gives the poll up
    virtual void Opened() {}                  // the voting
    virtual void Heard();                     // votes have come
    virtual bool Check(PollEvent& event);     // after a screen; with `End` cleared the series goes on
    virtual std::optional<bool> AskToStop();  // whether its votes are kept; none: the person goes on

    void ShowQuestion(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt);
    void ShowMaxKey(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt);
    void ShowPair(const tWSTEM0x01_tag& first, const tWSTEM0x01_tag& second, const tWCHOICE0x04_tag& choice,
                  const tWPROMPT0x01_tag& prompt);
    bool ShowCurrent(); // `LoadScreen` of the sequence's screen, unless it shows already
    void ApplyLook();

    bool PrepareKeypads(VoteManager& votes, PollingDoc& roster); // the first half of `Prepare`
    VoteManager* Votes() const { return Loan.Get(); }            // null unless a screen has the keypads
    bool IsInSteps() const { return Here.InSteps; }
    void StepOnce();    // soon, and only while this voting is open
    void RestKeypads(); // until it is opened anew, or nothing is in its way

    bool PersonCloses() override;
    bool VnAppClosing() override;
    bool VnStaysOpen() override;
    bool VnCloses(); // stores or drops the votes of the screen, if a person has answered that

private:
    enum class State
    {
        Idle,
        Waiting, // a screen shows, and its voting is not open yet
        Voting,
        Unsaved, // voting is closed, and the votes could not be stored
        Between  // a screen is done, and the next one not taken yet
    };

    struct ScreenState;

    // The way through the screens: polling_view.cpp.
    void Start();
    void RequestScreens();
    bool TurnToVoters();
    bool AskAboutVotes();
    void AskForOthers();
    bool HasKeypads();
    void Present();
    void NextScreen();
    Verdict TakeNextScreen();
    Verdict Decide(const VoteScreen& screen, bool again);
    bool BeginScreen(const VoteScreen& screen); // false passes it over
    bool BeginAgain(const VoteScreen& screen, ScreenState before);
    int NextOpenStep();
    bool IsStepDueAnew();
    bool AreStepsBegunAnew() const { return Here.Anew <= Here.StepsBehindFirst; }

    void ExpectEverybody();
    void Wait();
    void OpenWaiting();
    void StoreAndGoOn();
    PollEvent WhatFollows();
    bool Follow(PollEvent event); // false: the poll goes on here
    bool ShowResults(const PollEvent& event, int mode);
    void GiveUp();
    void Walk(bool forward);
    bool WalkToStep(bool forward);
    void WalkToScreen(bool forward);
    void EnterSteps(const VoteScreen& screen, bool fromBehind);
    void JumpBack();
    void WalkBack();
    bool ConfirmStop(); // ends an open voting, unless the person refuses
    bool StoreOrDrop(); // asks which, and ends the series; false: the screen stays
    bool Ask(const AppText& text, bool defaultNo = false);
    bool MayDropVotes();

    // One screen's voting: polling_view_votes.cpp.
    void OpenVoting();
    uint32_t SetUpKeypads(VoteManager& votes, PollingDoc& roster);
    bool WasNewHolder(KeypadId keypad);
    bool PrepareGroups(VoteManager& votes);
    bool TakeLastVotes();
    bool StationsAnswer(Then then);
    void CloseVoting();
    bool IsStored(const VoteScreen& screen);
    bool ReplacesStored();
    std::string WhatOfOthers() const;
    AppText StillOpenQuestion();
    AppText StopQuestion(bool wasInSight);
    bool BringIntoSight();
    uint32_t AskToKeepVotes(const AppText& question);
    bool StoreResult(const VoteScreen& screen);
    int StoredRun(const VoteScreen& screen) const
    {
        return Here.RunToReplace > 0 ? Here.RunToReplace : std::max(screen.Run, screen.LastRun);
    }
    void RecordStored(const VoteScreen& screen);
    void BeginGraphsWith(const VoteScreen& screen, int run);
    void ShowCounts();
    void LookAtRule();
    void SetCountDown();
    void RunCountDown();
    void ArmDriverCheck();
    void CountVotes();
    void CloseMissing();
    void MakeRoomForMissing();
    template <class Change>
    bool ChangeRoster(Change change);
    bool SeatAllKeypads();
    bool AskToExpectNoMore(int missing);
    void ShrinkRoster();
    void EvVotesReady();
    bool IsDue() const;
    bool HaveAllVoted() const;
    void EvGoOn(uintptr_t opening, intptr_t);
    void EvDriverCheck(uintptr_t opening, intptr_t);
    bool LeaveKeypads(Then then);
    bool VnKeypadsRest();
    void EvRestKeypads();
    void WakeKeypads();
    void EvChar(TCharEvent& event);
    void CmSimulate(TMessage& message);
    void CeSimulate(TCommandEnabler& enabler);
    void CmVoteAgain();
    void CmShrinkRoster();
    void CmExpandRoster();
    void TellNobodyHeard();
    void CmReplaceKeypad();
    void CeWhileVoting(TCommandEnabler& enabler);
    bool CanListMissing() const;
    void CmShowMissing();
    void CmHideMissing();
    void CmToggleMissing();
    void CeToggleMissing(TCommandEnabler& enabler);
    void CeMissing(TCommandEnabler& enabler);

    // The window and its commands: polling_view_window.cpp.
    void Bring(PollScrn& screen);
    void Layout();
    uint32_t EvAskGuide();
    void EvSize();
    void EvFocus(TMessage& message);
    void EvActionEnded();
    void CmEndPoll() { CloseByPerson(); }
    bool HasMoreScreens();
    void EvActivate() override;
    bool ClearTheWay();
    bool VnMakesWay();
    bool VnPeopleStored();
    bool VnShowsNothingYet() const { return Now == State::Idle && !Here.Scale; }
    bool VnProgramActive(intptr_t active);
    bool VnLook();
    bool VnOrderChanged();
    bool VnAgree() { return true; }
    void CmAdvance();
    bool HasOwnGraph();
    void CmShowGraph();
    void ShowGraphSoFar();
    void CeShowGraph(TCommandEnabler& enabler);
    void CmWalk(TMessage& message);
    void CeWalk(TCommandEnabler& enabler);
    void CmEdit(TMessage& message);

    PollScrnQst* QuestionScreen = nullptr;
    PollScrnMaxKey* MaxKeyScreen = nullptr;
    PollScrnComp* PairScreen = nullptr;
    PollScrn* Shown = nullptr;
    std::unique_ptr<ZTWaitCaret> Caret;
    NonRespond* Missing = nullptr;
    std::optional<int> AnswersEnd; // left of it

    struct VotingState
    {
        int Responses = 0;
        bool StepAsked = false, ShrinkDue = false;
        bool CameByItself = false;  // the poll went on to it
        bool Admits = false;        // somebody was let in: others may follow
        bool MissingHidden = false; // by a person: they do not come back by themselves
    };
    struct ScreenState
    {
        const tWCHOICE0x04_tag* Scale = nullptr; // null: it does not show yet
        int ToGo = -1;
        bool Walked = false;   // it waits, and nothing was asked about its votes yet: a person went there, say
        int RunToReplace = -1; // the last one
        bool InSteps = false;
        int StepsBehindFirst = 0;
        int Anew = 0; // so many of its last steps are polled whether or not they have votes
        PollResult Result;
        VotingState Voting; // begins anew with each step
    };
    struct Jump
    {
        ScreenState Left;
        bool Waiting;
    };
    struct WalkStart
    {
        int Position;
        ScreenState Left;
    };

    State Now = State::Idle;
    ScreenState Here; // all that is known of one screen: each begins with a new one
    std::optional<Jump> Jumped;
    std::set<int> NewRuns;               // questions that a person polls as another run, until that is stored
    std::optional<WalkStart> WalkedFrom; // the screen that a person went away from, until another voting opens
    int NextReplaces = -1;
    std::optional<bool> KeepsVotes; // the answer, until all windows have agreed to close
    bool OrderChanged = false;
    DataExists SeriesAnswer = DataExists::FillGaps; // about votes that there are; kept while keypads are assigned
    std::optional<bool> AsksOthers;                 // what has votes in another data set; kept as long
    bool ReplacesCriterion = false;                 // the answer at its first item holds for the others
    bool GraphAsked = false, ConfirmGraph = true;

    VoteLoan Loan;
    int Source = 0;  // see DataSource
    int Opening = 0; // counts them, so that what was posted for one voting does nothing to the next
    int OpenBoxes = 0;
    std::optional<int64_t> LetterCame; // when somebody last typed one, which is no vote
    int Expected = 0;
    bool InFront = true, ProgramActive = true;
    CountDown Clock;
    std::unique_ptr<Timer> DriverCheck;
};
