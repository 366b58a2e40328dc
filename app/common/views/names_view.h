#pragma once
// The names of a tool's questions, groups or criteria under a title, and beside them a sample of the selected one.

#include "app/common/views/outline_view.h"
#include "app/common/views/scaled_items.h"
#include "core/dialogs/controls/screen_controls.h"
#include "info/pollscreens/screens/poll_scrn.h"

struct NamesViewText
{
    OutlineTexts Outline;
    uint32_t TitleId, ListId; // controls
    uint32_t NoSample, Empty; // texts in place of sample and list
    uint32_t ItemBehaviors;   // commands, which the tools number apart
    uint32_t NewFromTemplate, KeepAsTemplate;
};

class NamesView : public OutlineView
{
public:
    NamesView(PollingDoc& document, const ToolViews& views, const NamesViewText& text,
              std::unique_ptr<ScaledItems> items);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool VnVariables() override;

protected:
    // Where the tool's behaviours keep them.
    virtual TextField<256>& TitleText() = 0;
    virtual bool WantsSample() const = 0;
    virtual void SetWantsSample(bool on) = 0;

    SelectorListBox& Outline() override { return List; }
    void LoadRows() override;
    bool StoreRows() override;
    void ApplyLook() override;
    void SelectionChanged() override;
    void EditRecord(int id) override;
    bool DeleteRecord(int id) override;
    TouchedVotes VotesOn(int id) override;

    // Those that a copy takes, as they are stored. None when one cannot be read.
    std::optional<std::vector<ScaledItems::Item>> LoadChosen(const CopyChoice& choice);
    const tWPICKEMNAME_tag* SelectedName() const; // null: none

    std::unique_ptr<ScaledItems> Items;

private:
    std::array<PollScrn*, 3> Samples() { return {&LabelSample, &RangeSample, &PairSample}; }
    PollScrn* FillSample(); // the one that shows the selected item; null when there is none
    void EvSize();
    void EvLButtonDblClk(TMouseEvent& event);
    void CmRename();
    void CmNewFromTemplate();
    void CmKeepAsTemplate();
    void CmGraphLabels();
    void CmItemBehaviors();
    void CmNamesBehaviors();
    void CmShowSample();
    void CmToggleSample();
    void CeToggleSample(TCommandEnabler& enabler);

    const NamesViewText& Text;
    ZTStatic Heading;
    PickemListBox List;
    DividerLine Frame;
    PollScrnQst LabelSample;
    PollScrnMaxKey RangeSample;
    PollScrnComp PairSample;
    ZTStatic NoSample, Empty;
    bool SampleShown = false;
};
