#pragma once
// The audience sorts itself: one key for an exclusive group, yes or no for each subgroup of an overlapping one.

#include "app/group/data/grp_poll_selection.h"
#include "app/group/views/grp_base_view.h"
#include "app/polling/poll/polling_view.h"

class GrpPollingView : public GrpViewOf<PollingView>
{
public:
    explicit GrpPollingView(GrpSetDocument& groupSet);

    std::vector<uint32_t> GetToolBarIds() override;

protected:
    PollSelectionManager& Sequence() override { return Groups; }
    PollSteps* Steps() override { return &Groups; }
    PollRules Rules() const override;
    const PollTexts& Texts() const override;
    const tWCHOICE0x04_tag* LoadScreen(const VoteScreen& screen) override;
    bool Prepare(VoteManager& votes) override;
    bool Save(const VoteScreen& screen, const PollResult& result) override;
    int NextViewMode() const override;
    void EditScreen(uint32_t command, const VoteScreen& screen) override;
    void SeriesEnded() override;

private:
    GrpPollSelectionMgr Groups;
    tWQUESTION0x01_tag Group, Asked; // as it is defined; as the screen shows it
};
