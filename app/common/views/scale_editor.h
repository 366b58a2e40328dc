#pragma once
// The editors of a question, a group or a criterion: naming, templates, graph labels, and the care for votes when
// answers are taken away. What differs with the kind of scale is left to KeyLabelEditor and KeyRangeEditor.

#include "app/common/views/returning_editor.h"
#include "app/common/views/scaled_items.h"

namespace text {
inline constexpr uint32_t WritePrompt = 49302;
}

struct ScaleEditorText
{
    uint32_t StemId, ChoiceId, PromptId; // controls; no stem where it is 0
    uint32_t ItemBehaviors;              // the command
    uint32_t NoLabelEditor;              // a message
    bool BelowItem = false;              // the item of a list will stand above the scale
    bool GroupKeys = false;              // 1 to 9
};

class ScaleEditor : public ReturningEditor
{
public:
    bool Find(TMessage& message) override;

protected:
    ScaleEditor(PollingDoc& document, const ToolViews& views, const ScaleEditorText& text,
                std::unique_ptr<ScaledItems> items);

    // The fields into `Item`. It harms nothing, so samples and templates call it too. False says why.
    virtual bool ReadFields() = 0;
    virtual void ShowScale() {} // that `Item` has now, but for what was typed
    virtual bool AsksForName() const { return KeepsEmptySet.value_or(true); }

    bool LoadRecord() override;
    bool Save() override;
    bool IsUnsaved() override { return Untitled || IsModified(); }
    bool ChangedSteps() const override { return StoredLabels != FirstLabels; }
    bool ShowsRecord(int id) override { return id == Item.Id && !Leaving; }
    int FrameColour() const override;
    bool HasReadyText() const override { return Item.Id <= 0; }
    std::span<const uint32_t> DisabledCommands() const override;

    bool StoreEditors();    // ReadFields, and what the tool adds
    bool SaveWithoutName(); // for what needs the item in the file
    void TakeChanges();     // a dialog has changed `Item`: it is shown and saved
    std::string DefaultName();

    const ScaleEditorText& Ids;
    std::unique_ptr<ScaledItems> Items;
    ScaledItems::Item Item;
    bool Untitled = false;

private:
    std::optional<TouchedVotes> AskAboutVotes(); // that go when it is saved; none: it must not be
    bool Name();
    void VnSaved(int id);
    void VnDeleted(int id);
    void CmLoadTemplate();
    void CmSaveTemplate();
    void CmGraphLabels();
    void CmItemBehaviors();
    void CmShowSample();

    int StoredLabels = 0, FirstLabels = -1;
    bool NameWaits = false;
    bool CopyPromised = false; // what is saved goes into a copy of the set, and the votes stay
};
