#pragma once
// The screens of a list's poll: each item on each criterion, and one screen for all pairs of a paired comparison.

#include "info/workspace/documents/poll_selection.h"
#include "records/choice.h"
#include "records/list.h"
#include "records/stem.h"

#include <set>

namespace graphrule { // the bits of the behaviours' `GraphRuleFlags`
inline constexpr int AfterItem = 1, AfterCriterion = 2, AfterSubset = 4, AtEnd = 8;
}

struct ComparePair
{
    int16_t First = -1, Second = -1; // ids of items
    uint32_t FirstSubsets = 0, SecondSubsets = 0;
};

class LstPollSelectionMgr : public BsePollSelectionMgr
{
public:
    LstPollSelectionMgr(PollingDoc& document, const tWLMDBEHAVIORS0x02_tag& behaviours);

    bool CheckEvents(PollEvent& event, const EventBeh& ignored) override; // by the list's own rules
    bool StartNewRun() override { return SetCurrentRun(1); }
    int RemainingListPolls(int mode) const { return PairsLeft() + RemainingPolls(mode); }
    int FindCritScreen(int criterionId) const; // its first one, or -1

    // The pairs of the active items. Building stands on the first, and tells why when it cannot.
    bool BuildPairs();
    // The same. An unfinished comparison has only those without votes, unless it begins anew.
    bool BeginPairs(const VoteScreen& screen, bool anew);
    bool IsPairStored(const VoteScreen& screen) const; // the current one
    void ClearPairs();
    const ComparePair* FirstPair();
    const ComparePair* NextPair();
    const ComparePair* CurrentPair() const;
    int PairsLeft() const { return CurrentPair() ? int(Pairs.size()) - Pair - 1 : 0; }
    bool IsFirstPair() const { return Pair == 0; }
    bool IsLastPair() const { return CurrentPair() && PairsLeft() == 0; }
    bool FinishPairs() { return IsLastPair() && StartNewRun(); }
    bool CheckPairEvents(PollEvent& event) const;

protected:
    void FillPollingArray() override;
    void LoadRunNumbers() override;
    int StepsOf(const VoteScreen& screen) const override;

private:
    void AddScreen(const tWSTEMPREFIX_tag& item, const tWCRITERIAPREFIX_tag& criterion, uint32_t subset);
    void AddPairScreen(const tWCRITERIAPREFIX_tag& criterion);
    std::set<std::pair<int, int>> StoredPairs(int criterionId) const; // the ids of their items

    const tWLMDBEHAVIORS0x02_tag& Behaviours;
    int ActiveItems = 0;
    std::vector<ComparePair> Pairs;
    int Pair = -1;
};
