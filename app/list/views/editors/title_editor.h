#pragma once
// Edits the title that stands above the items of a list.

#include "app/common/views/text_editor_view.h"
#include "core/dialogs/controls/screen_controls.h"
#include "core/richtext/editor/field_editors.h"

class ListSetDocument;

class LstEditTitleVw : public TextEditorView
{
public:
    explicit LstEditTitleVw(ListSetDocument& document);

    bool Find(TMessage& message) override;
    bool CanClose() override;
    std::vector<uint32_t> GetToolBarIds() override;

protected:
    bool HasReadyText() const override;
    void LoadEditors() override;
    bool Save() override;
    void ApplyLook() override;
    void Layout(const TRect& screen) override;
    int FrameColour() const override;
    void EnterPressed() override;
    std::span<const uint32_t> DisabledCommands() const override;
    bool ShowsRecord(int) override { return !Leaving; }

private:
    void CmClose() { CloseWindow(); } // which stores a title that has been spell-checked

    ListSetDocument& Doc;
    SpcTitleEditor Field;
    DividerLine Line;
};
