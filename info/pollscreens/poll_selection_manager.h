#pragma once
// Which screen of a poll comes next. A tool fills in its screens and their runs; this walks through them.

#include "info/pollscreens/vote_screen.h"

#include <optional>
#include <span>
#include <vector>

class PollSelectionManager
{
public:
    static constexpr int All = -1;     // items or criteria
    static constexpr int AddsRuns = 2; // the mode in which polled screens are polled again

    virtual ~PollSelectionManager() = default;

    // Each request makes the screens anew and puts the cursor before the first.
    void RequestSeries();
    void RequestLoop(); // begins again behind the last screen
    void RequestVote(int itemId, int criterionId = All);
    void RequestFill(); // of the present request only what is not polled yet
    bool FillsGaps() const { return Fill; }
    void Reset();

    void BuildPollingArray();
    void SetRunNumbers();

    // Null: there is none, and the cursor is behind the last screen, or before the first. What they answer is good
    // until the next request.
    const VoteScreen* NextRunScreen(); // runnable, and wanted by the request
    const VoteScreen* PrevRunScreen(); // any runnable one
    const VoteScreen* LastRunScreen();
    const VoteScreen* CurrScreen() const;
    bool HasPrevRunScreen() const;

    // Jump to a screen and keep the cursor, unless one is kept already. `SetSavedScreen` goes back to it.
    bool LoadQstScreen(int questionId);
    bool LoadCritScreen(int itemId, int criterionId); // the pairs of a criterion serve every item
    void SetSavedScreen();

    bool SeriesStarted() const;         // a runnable screen has votes
    bool ContainsHoles() const;         // one behind the cursor has none
    int RemainingPolls(int mode) const; // behind the cursor, each step counted; -1 in a loop

    int LocateScreenQuestion(int questionId) const; // its first screen, or -1
    void SetRunNumber(int questionId, int run);     // of all its screens

    std::span<const VoteScreen> AllScreens() const { return Screens; }
    int Position() const { return Cursor; }

    virtual bool CheckEvents(PollEvent& event, const EventBeh& behaviour) { return false; }
    virtual int GetDataSet() const { return 0; }
    virtual void SetDataSet(int dataSet) {}
    // Gives the current screen, and its like in other subsets, the next run. Only after its votes are stored.
    virtual bool StartNewRun() { return CurrScreen() && SetCurrentRun(CurrScreen()->Run + 1); }

protected:
    virtual void FillPollingArray() = 0; // appends the screens to `Screens`, in order
    virtual void LoadRunNumbers() {}     // raises each screen's run to the highest of the vote file
    virtual int StepsOf(const VoteScreen& screen) const { return 1; } // the polls that a runnable one takes

    bool IsRequested(int itemId, int criterionId = All) const; // for `FillPollingArray`
    bool IsWanted(const VoteScreen& screen) const;             // runnable, and in a fill not polled yet
    std::span<const VoteScreen> ScreensAhead() const;          // behind the cursor
    const VoteScreen* PeekNext() const;                        // the next wanted one; never comes round
    int TotalPolls() const;                                    // of all runnable screens
    bool SetCurrentRun(int run);                               // for `StartNewRun`; false without a current screen

    std::vector<VoteScreen> Screens;
    int Cursor = -1; // -1: before the first; the number of screens: behind the last
    bool Series = true, Fill = false, Loop = false;
    int RequestedItem = All, RequestedCriterion = All;
    bool BySubset = false; // set by a tool that orders its screens by subset

private:
    void Request(bool series, bool loop, int itemId, int criterionId);
    bool JumpTo(int position);

    std::optional<int> SavedCursor;
};
