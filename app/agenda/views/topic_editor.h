/*
 * Keeps a working copy of one topic apart from the stored one until Save. The text field and the
 * panel are filled from that copy, and the private overrides give the base class its record, its
 * look and its say in closing.
 */
#pragma once

// Edits one topic: its text, and on the panel below the tool that it runs.

#include "app/agenda/views/agn_edit_view.h"
#include "app/agenda/views/topic_panel.h"
#include "core/richtext/editor/field_editors.h"
#include "core/util/files/tool_files.h"

class AgnEditVw : public AgnBaseEditVw
{
public:
    explicit AgnEditVw(AgnSetDocument& agenda);

    void RefreshTopic(const Topic& stored); // takes its file's new name; what is being edited stays

    std::vector<uint32_t> GetToolBarIds() override;
    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

private:
    // A new topic, with id -1, matches no record, and neither does an editor that is already
    // leaving.
    bool ShowsRecord(int id) override { return !Leaving && id > 0 && id == Edited.Id; }
    // Once a tool has been given, the topic no longer counts as new, even though it has no id yet.
    bool IsNew() const override { return Edited.Id == -1 && Edited.Tool == tool::None; }
    int EditedTopic() const override { return Edited.Id; }
    bool LoadRecord() override;
    void LoadEditors() override;
    bool Save() override;
    bool MayLeave() override;
    void ApplyLook() override;
    void Layout(const TRect& screen) override;

    bool TakeText();
    void ToolChanged();
    void Run(int16_t mode);
    void EvLButtonDblClk(TMouseEvent& event);
    void CmRun(TMessage& command);
    void CmSettings();
    void CmNewTool();
    void CmFromTemplate();
    void CeRun(TCommandEnabler& enabler);

    SpcDspTitle Field;
    AgnTopicDsp* Panel; // its child
    // A copy of the request that opened the editor; its place and side are still needed when
    // loading and saving.
    const tWEDITVIEWINFO_tag Target;
    Topic Edited;
    // Set by Layout; Paint fills it and a double click in it opens the settings.
    TRect Below;
};
