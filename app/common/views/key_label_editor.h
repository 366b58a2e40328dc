#pragma once
// The editor of a scale with a label for each key.

#include "app/common/views/scale_editor.h"
#include "core/dialogs/controls/screen_controls.h"
#include "core/richtext/editor/field_editors.h"

class KeyLabelEditor : public ScaleEditor
{
public:
    KeyLabelEditor(PollingDoc& document, const ToolViews& views, const ScaleEditorText& text,
                   std::unique_ptr<ScaledItems> items);
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    void LoadEditors() override;
    void ShowScale() override;
    bool ReadFields() override;
    void ApplyLook() override;
    void Layout(const TRect& screen) override;

    // Children of the view.
    SpcStemEditor* Stem; // may be null
    SpcKyLblChoiceEditor* Labels;
    SpcPromptEditor* Prompt;
    DividerLine* Line;
};
