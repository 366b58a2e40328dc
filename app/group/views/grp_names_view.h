#pragma once
// The groups of a set in their order, from which they are written, filled, polled and graphed.

#include "app/common/views/question_names_view.h"
#include "app/group/views/grp_base_view.h"

class GroupNamesVw : public GrpViewOf<QuestionNamesView>
{
public:
    explicit GroupNamesVw(GrpSetDocument& groupSet);

    void Advance() override;
    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;
    void EvActivate() override;

protected:
    TextField<256>& TitleText() override { return GroupSet.Behaviors.NamesTitle; }
    bool WantsSample() const override { return GroupSet.Behaviors.ShowPreview != 0; }
    void SetWantsSample(bool on) override { GroupSet.Behaviors.ShowPreview = on; }

    bool MayTag(int row) override;
    void NewRecord(int place) override;
    bool PasteRecords() override;
    int RowAfterPaste(int) override { return Outline().GetCount() - 1; }
    bool PollsSelected() override { return GroupSet.Behaviors.OpenAction == grpopen::Pick; }

private:
    void CmAssign();
    void CeAssign(TCommandEnabler& enabler) { enabler.Enable(MeetingHasRoster && GroupSet.HasItems()); }

    bool MeetingHasRoster = false; // listing the folder each time that the program is idle would be slow
};
