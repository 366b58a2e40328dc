#pragma once
// The whole life of a poll on the screen. A tool fills in what it polls.
//
// Votes, time and messages go on while a box is open. So every handler holds a `Boxes` while it may ask, and no other
// begins meanwhile. By itself a poll goes on only where a person sees it: while it lies open.

#include "app/polling/keypads/vote_loan.h"
#include "app/polling/poll/count_down.h"
#include "app/polling/poll/poll_result.h"
#include "app/polling/tool_view.h"
#include "info/pollscreens/vote_screen.h"
#include "records/choice.h"
#include "records/stem.h"

#include <memory>
#include <optional>

class NonRespond;
class PollScrn;
class PollScrnComp;
class PollScrnMaxKey;
class PollScrnQst;
class PollSelectionManager;
class PollSteps;
class ZTWaitCaret;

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
    uint32_t Replace = 0, StopSeries = 0, StopSingle = 0, Drop = 0, Empty = 0, Graph = 0, Edit = 0;
    uint32_t NoRoster = 0, NoKeypads = 0, NoRosterToChange = 0, InUse = 0, NoRun = 0, NoResult = 0, Gone = 0;
    bool EmptyDefaultsToNo = false;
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
    void Resume();                              // open voting goes on; else the first screen that is not stored opens
    void PollAnew(bool stepsChanged = false);   // the present screen, whose records have changed
    bool PollItem(int itemId, int criterionId); // jumps there and opens voting; the series keeps its place
    void HandOverRun(int run) { RunHanded = run; }
    enum class Then
    {
        GoesOn,
        Ends // and a screen on which nobody has voted is still missing
    };
    bool StoreScreen(Then poll); // false: it stays, with its votes
    enum class MadeRoster
    {
        Keep,
        Delete
    };
    void DropScreen(MadeRoster roster = MadeRoster::Keep);
    void SkipGraphQuestion() { ConfirmGraph = false; } // once

    bool Find(TMessage& message) override;
    void SetupWindow() override;
    void CleanupWindow() override;
    bool CanClose() override;
    bool IdleAction(long count) override;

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
    virtual void Heard();                     // votes have come
    virtual bool Check(PollEvent& event);     // after a screen; with `End` cleared the series goes on
    virtual bool ConfirmStop();               // ends an open voting, unless the person refuses
    bool StoreOrDrop();                       // asks which, and ends the series; false: the screen stays

    void ShowQuestion(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt);
    void ShowMaxKey(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt);
    void ShowPair(const tWSTEM0x01_tag& first, const tWSTEM0x01_tag& second, const tWCHOICE0x04_tag& choice,
                  const tWPROMPT0x01_tag& prompt);
    bool ShowCurrent(); // `LoadScreen` of the sequence's screen, unless it shows already
    void ApplyLook();

    bool PrepareKeypads(VoteManager& votes, PollingDoc& roster); // the first half of `Prepare`
    VoteManager* Votes() const { return Loan.Get(); }            // null unless a screen has the keypads
    bool IsInSteps() const { return InSteps; }
    void StepOnce(); // soon, and only while this voting is open

    bool PersonCloses() override;
    bool VnAppClosing() override;

private:
    enum class State
    {
        Idle,
        Waiting, // a screen shows, and its voting is not open yet
        Voting,
        Unsaved, // voting is closed, and the votes could not be stored
        Between  // a screen is done, and the next one not taken yet
    };

    // The way through the screens: polling_view.cpp.
    void Start();
    bool RequestSeries();
    bool HasKeypads();
    void Present();
    void NextScreen();
    Verdict TakeNextScreen();
    Verdict Decide(const VoteScreen& screen, bool again);
    bool Enter(const VoteScreen& screen); // false passes it over
    bool BeginSteps(const VoteScreen& screen, bool anew = false);
    bool ReplacesVotes(); // those of the present screen or step would take the place of others

    void ExpectEverybody();
    void Wait();
    void OpenWaiting();
    void StoreAndGoOn();
    PollEvent WhatFollows();
    bool Follow(PollEvent event); // false: the poll goes on here
    bool ShowResults(const PollEvent& event, int mode);
    void GiveUp();
    void Walk(bool forward);
    void WalkToScreen(bool forward);
    void JumpBack();
    bool Ask(uint32_t text, bool defaultNo = false);

    // One screen's voting: polling_view_votes.cpp.
    void OpenVoting();
    bool PrepareGroups(VoteManager& votes);
    bool TakeLastVotes();
    bool DriversAnswer();
    void CloseVoting();
    bool StoreResult(const VoteScreen& screen);
    bool EraseSteps(const VoteScreen& screen);
    void EndStep(const VoteScreen& screen);
    void RecordStored(const VoteScreen& screen);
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
    void ShrinkRoster();
    void EvVotesReady();
    bool IsDue() const;
    void EvGoOn(uintptr_t opening, intptr_t);
    void EvDriverCheck(uintptr_t opening, intptr_t);
    void EvChar(TCharEvent& event);
    void CmSimulate(TMessage& message);
    void CeSimulate(TCommandEnabler& enabler);
    void CmVoteAgain();
    void CmShrinkRoster();
    void CmExpandRoster();
    void CmReplaceKeypad();
    void CmShowMissing();
    void CmHideMissing();
    void CmToggleMissing();
    void CeMissing(TCommandEnabler& enabler);

    // The window and its commands: polling_view_window.cpp.
    void Bring(PollScrn& screen);
    void Layout();
    uint32_t EvAskGuide();
    void EvSize();
    void EvFocus(TMessage& message);
    void EvActionEnded();
    void CmEndPoll() { CloseByPerson(); }
    bool VnIsDirty();
    bool VnShowsNothingYet() const { return Now == State::Idle && !Scale; }
    bool VnProgramActive(intptr_t active);
    bool VnLook();
    bool VnOrderChanged();
    bool VnAgree() { return true; }
    void CmShowGraph();
    void CmWalk(TMessage& message);
    void CeWalk(TCommandEnabler& enabler);
    void CmEdit(TMessage& message);
    void CmGoHome();

    PollScrnQst* QuestionScreen = nullptr;
    PollScrnMaxKey* MaxKeyScreen = nullptr;
    PollScrnComp* PairScreen = nullptr;
    PollScrn* Shown = nullptr;
    std::unique_ptr<ZTWaitCaret> Caret;
    NonRespond* Missing = nullptr;
    bool MissingHidden = false; // by a person: it does not come back by itself

    State Now = State::Idle;
    const tWCHOICE0x04_tag* Scale = nullptr;
    PollResult Result;
    int RunHanded = -1; // for the next screen
    // What was decided about the votes of the present screen. Each screen begins with a new one.
    struct Decision
    {
        bool Unasked = false;    // a person has walked to it: it waits, and asks before it opens
        bool NewRun = false;     // else they replace those of a run
        int Run = -1;            // this one, or the last
        bool EraseSteps = false; // the old steps go when the first new one is stored
        bool MayBeEmpty = false; // they replace others though nobody has voted
    } Decided;
    bool InSteps = false; // of the present screen
    bool OrderChanged = false;
    bool AsksAtScreens = false; // as a person has chosen for this series, whatever is preset
    bool GraphAsked = false, ConfirmGraph = true;
    bool RosterSwitched = false, ShrinkDue = false;
    struct Jump
    {
        bool InSteps, Waiting; // of the screen that was left
        Decision Decided;
    };
    std::optional<Jump> Jumped;

    VoteLoan Loan;
    int Source = 0;  // see DataSource
    int Opening = 0; // counts them, so that what was posted for one voting does nothing to the next
    int OpenBoxes = 0;
    bool StepAsked = false;
    int Responses = 0, Expected = 0, ToGo = -1;
    bool InFront = true, ProgramActive = true;
    CountDown Clock;
    std::unique_ptr<Timer> DriverCheck;
};
