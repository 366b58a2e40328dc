#pragma once

// The base of the agenda's editors: one field and a line. Enter saves and closes; the agenda is there afterwards.

#include "app/agenda/data/agn_document.h"
#include "app/common/views/text_editor_view.h"
#include "core/dialogs/controls/screen_controls.h"

class AgnBaseEditVw : public TextEditorView
{
public:
    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;
    bool CanClose() override;

protected:
    static constexpr uint32_t FieldId = 5510;

    AgnBaseEditVw(AgnSetDocument& agenda, uint32_t viewId);

    virtual bool MayLeave() { return true; } // after the changes have been saved or dropped
    virtual int EditedTopic() const { return -1; }
    void SetGround(int ground); // a `lookcolor`
    int FrameColour() const override;
    void EnterPressed() override;
    void Finish() override;
    std::span<const uint32_t> DisabledCommands() const override;

    AgnSetDocument& Agenda;
    DividerLine Divider;

private:
    ztbseview* ShowAgenda();
    bool VnIsDirty() { return IsUnsaved(); }
    void VnTopicDeleted(int id);
    void CmBehaviors();
    void CmLookFeel();
    void CmGoHome();
};
