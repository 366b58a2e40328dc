#pragma once
// The editors of one group: its question and subgroups, and the labels under its bars.

#include "app/common/views/bar_label_editor.h"
#include "app/common/views/key_label_editor.h"
#include "app/group/views/grp_base_view.h"

class GrpEditVw : public KeyLabelEditor
{
public:
    explicit GrpEditVw(GrpSetDocument& groupSet);

    bool Find(TMessage& message) override;
    std::vector<uint32_t> GetToolBarIds() override;

private:
    bool IsLogical() const;
    void CmEquation();
    void CeEquation(TCommandEnabler& enabler);
    void CeBehaviors(TCommandEnabler& enabler) { enabler.Enable(!IsLogical()); }

    GrpSetDocument& GroupSet;
};

class GrpEdtLabelView : public GrpViewOf<BarLabelEditor>
{
public:
    explicit GrpEdtLabelView(GrpSetDocument& groupSet);
};
