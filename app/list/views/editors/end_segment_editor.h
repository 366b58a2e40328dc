#pragma once
// Edits the text that the audience sees when a part of a list's poll has ended.

#include "app/list/views/editors/lst_edit_view.h"
#include "core/richtext/editor/field_editors.h"

class EditEndSegmentVw : public LstEditView<ReturningEditor>
{
public:
    explicit EditEndSegmentVw(ListSetDocument& document);
    std::vector<uint32_t> GetToolBarIds() override;

protected:
    void LoadEditors() override { Field.SetEditor(Doc.Behaviors.ThanksText); }
    bool Save() override { return Field.GetEditor(Doc.Behaviors.ThanksText) && Doc.SaveBehaviors(); }
    void ApplyLook() override;
    void Layout(const TRect& screen) override;
    int FrameColour() const override;

private:
    SpcEndSegmentEditor Field;
};
