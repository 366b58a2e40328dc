#pragma once
// Hands out keypads: each participant is called by name, and the first keypad that is heard is theirs.

#include "app/polling/keypads/keypad_driver.h"
#include "app/polling/poll/polling_view.h"
#include "app/roster/data/par_poll_selection.h"
#include "core/dialogs/boxes/poll_questions.h"

class ParSetDocument;

class ParPollingView : public PollingView
{
public:
    explicit ParPollingView(ParSetDocument& roster);

    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;

protected:
    PollSelectionManager& Sequence() override { return People; }
    PollRules Rules() const override;
    const PollTexts& Texts() const override;
    const tWCHOICE0x04_tag* LoadScreen(const VoteScreen& screen) override;
    bool Save(const VoteScreen&, const PollResult&) override { return true; } // a keypad is stored as it is heard
    int NextViewMode() const override;
    void StyleScreen(PollScrn& screen) override;
    std::span<const uint32_t> DisabledCommands() const override;

    bool Begin() override;
    Verdict Accept(const VoteScreen& screen) override;
    bool Prepare(VoteManager& votes) override;
    void Heard() override;
    bool Check(PollEvent& event) override;
    bool ConfirmStop() override;

private:
    bool Assign(size_t position, KeypadId keypad);
    void CmFontSize(TMessage& message);

    ParSetDocument& Roster;
    ParPollSelectionMgr People;
    tWCHOICE0x04_tag Call;                 // what the screen says
    DataExists Mode = DataExists::Replace; // of those who have a keypad
    bool Answered = false;                 // on this screen
    std::optional<KeypadId> JustGiven;     // to the participant before
};
