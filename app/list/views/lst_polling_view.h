/*
 * Declares the polling view of a list, which also acts as its own step runner for paired
 * comparisons. The shared polling code gets the screens through Sequence() and the steps through
 * Steps(). Both lead to the same selection manager, so the place among the screens and the place
 * among the pairs are kept together.
 */
#pragma once
// Where the audience rates the items of a list, or compares them pair by pair.

#include "app/list/data/lst_poll_selection.h"
#include "app/list/views/lst_base_view.h"
#include "app/polling/poll/poll_steps.h"
#include "app/polling/poll/polling_view.h"

class LstPollingView : public LstViewOf<PollingView>, private PollSteps
{
public:
    explicit LstPollingView(ListSetDocument& document);
    std::vector<uint32_t> GetToolBarIds() override;

protected:
    std::span<const uint32_t> DisabledCommands() const override;
    std::span<const uint32_t> UnavailableCommands() const override;
    PollSelectionManager& Sequence() override { return Screens; }
    PollRules Rules() const override;
    const PollTexts& Texts() const override;
    const tWCHOICE0x04_tag* LoadScreen(const VoteScreen& screen) override;
    bool Save(const VoteScreen& screen, const PollResult& result) override;
    int NextViewMode() const override;
    void ShowAfterwards(int mode) override;
    void EditScreen(uint32_t command, const VoteScreen& screen) override;
    // PollSteps is a private base, so outside code cannot convert the view to it; this method
    // hands the interface to the polling code.
    PollSteps* Steps() override { return this; }

private:
    // The pairs.
    bool HasSteps(const VoteScreen& screen) const override { return screen.Method == pollkind::PairedComparison; }
    bool Begin(const VoteScreen& screen, bool anew) override { return Screens.BeginPairs(screen, anew); }
    bool Next() override { return Screens.NextPair(); }
    bool IsFirst() const override { return Screens.IsFirstPair(); }
    bool IsLast() const override { return Screens.IsLastPair(); }
    int Left() const override { return Screens.PairsLeft(); }
    bool IsStored(const VoteScreen& screen) const override { return Screens.IsPairStored(screen); }
    void CheckStep(PollEvent& event) override { Screens.CheckPairEvents(event); }
    bool Erase(const VoteScreen& screen) override;
    bool Finish(const VoteScreen& screen) override;

    bool LoadItem(int id, tWSTEM0x01_tag& item);

    // Passed out by reference from Sequence(), and asked directly by the pair methods above.
    LstPollSelectionMgr Screens;
    // A member and not a local of LoadScreen, because that method returns a pointer to it.
    tWCHOICE0x04_tag Criterion;
    // Stays -1 until the first LoadScreen.
    int ShownItem = -1; // the first of a pair
};
