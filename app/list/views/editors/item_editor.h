/*
 * Holds one item record between loading and saving. Its Id decides how the editor behaves: -1
 * means a new item, for which Enter may go on to another, and a real id ties the editor to that
 * record.
 */
#pragma once
// Edits one item of a list, in the place that it has on a vote screen.

#include "app/list/views/editors/lst_edit_view.h"
#include "core/dialogs/controls/screen_controls.h"
#include "core/richtext/editor/field_editors.h"

class EditStemView : public LstEditView<ReturningEditor>
{
public:
    explicit EditStemView(ListSetDocument& document);

    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    std::vector<uint32_t> GetToolBarIds() override;

protected:
    bool LoadRecord() override;
    void LoadEditors() override { Field.SetEditor(Item); }
    bool Save() override;
    void ApplyLook() override;
    void Layout(const TRect& screen) override;
    int FrameColour() const override;
    void EnterPressed() override;
    bool IsNew() const override { return Item.Id == -1; }
    // False once the editor is leaving, even for its own item, so that it no longer counts as
    // showing it.
    bool ShowsRecord(int id) override { return id == Item.Id && !Leaving; }

private:
    bool AddsMore() const { return IsNew() && Doc.Behaviors.EnterAddsItem; } // Enter begins the next item
    void VnDeleted(int id);
    void CmShowSample();
    void CmBehaviors();

    SpcStemEditor Field;
    DividerLine Line;
    tWSTEM0x01_tag Item;
};
