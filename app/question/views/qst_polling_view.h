/*
 * Declares the polling view for questions, which supplies the shared polling view with its
 * sequence of screens, rules, texts and storage.
 */
#pragma once
// Where the audience votes on questions.

#include "app/polling/poll/polling_view.h"
#include "app/question/data/qst_poll_selection.h"
#include "app/question/views/qst_base_view.h"

class QstPollingView : public QstViewOf<PollingView>
{
public:
    explicit QstPollingView(QstSetDocument& document);
    std::vector<uint32_t> GetToolBarIds() override;

protected:
    PollSelectionManager& Sequence() override { return Screens; }
    PollRules Rules() const override;
    const PollTexts& Texts() const override;
    const tWCHOICE0x04_tag* LoadScreen(const VoteScreen& screen) override;
    bool Save(const VoteScreen& screen, const PollResult& result) override;
    int NextViewMode() const override;
    void EditScreen(uint32_t command, const VoteScreen& screen) override;

private:
    QstPollSelectionMgr Screens;
    // A member and not a local, since LoadScreen answers with a pointer to its choices.
    tWQUESTION0x01_tag Question;
};
