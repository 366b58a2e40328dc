#pragma once
// The screens of a list's poll: each item on each criterion, and one screen for all pairs of a paired comparison.

#include "info/workspace/documents/poll_selection.h"
#include "records/choice.h"
#include "records/list.h"
#include "records/stem.h"

#include <map>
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
    bool IsPairOfOthers(int itemId, int secondId) const override
    {
        return secondId > 0 && !(ActiveItems.contains(int16_t(itemId)) && ActiveItems.contains(int16_t(secondId)));
    }
    int RemainingListPolls(int mode) const { return PairsLeft() + RemainingPolls(mode); }
    int FindCritScreen(int criterionId) const; // its first one, or -1

    // The pairs of the active items. Building stands on the first, and tells why when it cannot.
    bool BuildPairs();
    bool BeginPairs(const VoteScreen& screen); // the same; where `FillsPairs`, only those without votes
    void ClearPairs();
    const ComparePair* FirstPair();
    const ComparePair* NextPair();
    const ComparePair* CurrentPair() const;
    int PairsLeft() const { return CurrentPair() ? int(Pairs.size()) - Pair - 1 : 0; }
    bool IsLastPair() const { return CurrentPair() && PairsLeft() == 0; }
    void MovePair(int pairs) { Pair += pairs; }                       // on, or back
    bool IsPairStored(const VoteScreen& screen, int ahead = 0) const; // the one that lies so many further on
    bool HasPairsOfUntagged(const VoteScreen& screen) const;          // with votes
    bool FinishPairs() { return IsLastPair() && StartNewRun(); }
    bool CheckPairEvents(PollEvent& event) const;

protected:
    void FillPollingArray() override;
    void LoadRunNumbers() override;
    int StepsOf(const VoteScreen& screen) const override;

private:
    void AddScreen(const tWSTEMPREFIX_tag& item, const tWCRITERIAPREFIX_tag& criterion, uint32_t subset);
    void AddPairScreen(const tWCRITERIAPREFIX_tag& criterion);
    int AllPairs() const { return int(ActiveItems.size() * (ActiveItems.size() - 1) / 2); }
    struct StoredPair
    {
        int16_t First = -1; // the item that was shown first
        bool HasVotes = false;
    };
    using StoredPairs = std::map<std::pair<int16_t, int16_t>, StoredPair>; // by their items, the lower id first
    StoredPairs LoadPairs(int criterionId) const;
    int CountOpenPairs(int criterionId) const;
    bool IsLastToCompare(int item, int criterionId) const;
    // A comparison is of all items. A poll of one adds its pairs to those that there are.
    bool FillsPairs() const { return OnlyMissing || RequestedItem != All; }

    const tWLMDBEHAVIORS0x02_tag& Behaviours;
    std::set<int16_t> ActiveItems;
    std::map<int, int> OpenPairs; // by criterion, where `FillsPairs`
    std::vector<ComparePair> Pairs;
    int Pair = -1;
};
