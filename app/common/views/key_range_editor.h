#pragma once
// The editor of a rating: one text, whose placeholders name the lowest and the highest key.

#include "app/common/views/scale_editor.h"
#include "core/dialogs/controls/screen_controls.h"
#include "core/richtext/editor/field_editors.h"
#include "core/util/meeting/choice_keys.h"

class KeyRangeEditor : public ScaleEditor
{
public:
    KeyRangeEditor(PollingDoc& document, const ToolViews& views, const ScaleEditorText& text,
                   std::unique_ptr<ScaledItems> items);
    bool ValidateScreen() override { return FindKeyRange().has_value(); }

protected:
    void LoadEditors() override;
    bool ReadFields() override;
    void ApplyLook() override;
    void Layout(const TRect& screen) override;

private:
    KeyRange WrittenKeys();
    std::optional<KeyRange> FindKeyRange(); // nothing says why

    SpcMaxKeyChoiceEditor Scale;
    SpcPromptEditor Prompt;
    ZTStatic Hint; // nobody could guess how keys are named
};

// The keys that "@3@" and "@hide3@" name in a plain text. A lowest key of 11, or a highest one of -1: it names none
// that could be that. Nothing when it names no key at all.
std::optional<KeyRange> KeysNamedIn(std::string_view text);
