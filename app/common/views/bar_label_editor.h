#pragma once
// The short labels under the bars of a question, a group or a criterion, written in their places on a sample graph. Of
// a question the correct answers are marked here, too.

#include "app/common/views/scaled_items.h"
#include "app/polling/tool_view.h"
#include "info/pollscreens/graphs/bar_graph.h"
#include "info/workspace/requests.h"

class ZtLabelEdit;

class BarLabelEditor : public ToolView
{
public:
    static constexpr int MostBars = 12;
    static constexpr uint32_t FirstField = 100;

    // The document's EditInfo tells what to edit. Not OK when that cannot be read, or has too many bars.
    BarLabelEditor(PollingDoc& document, const ToolViews& views, std::unique_ptr<ScaledItems> items);

    void Advance() override; // to the poll
    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool CanClose() override;
    bool AskSave() override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    std::vector<uint32_t> GetToolBarIds() override;
    bool VnCommit(bool force) override;
    bool VnCloseEditors(bool keep) override;
    void EvDeactivateAndCommit() override {}

protected:
    virtual PollOrder OrderToPoll() { return {.Request = pollrequest::Single, .ItemId = Item.Id}; }
    std::span<const uint32_t> DisabledCommands() const override;
    bool ShowsRecord(int id) override { return id == Item.Id && !Leaving; }

    std::unique_ptr<ScaledItems> Items;
    ScaledItems::Item Item;

private:
    bool Load();
    void ShowLabels();
    void ApplyLook();
    void Layout();
    void Offer(size_t bar, const std::string& label);
    std::vector<std::string> Typed() const; // empty where the bar follows its answer
    int16_t CorrectKeys() const;
    bool IsModified();
    bool Save();
    int FocusedBar() const; // -1 none
    void ToggleMark(int bar);

    bool VnRevert(bool clear);
    void VnDeleted(int id);
    void EvSetFocus();
    void EvLButtonDblClk(TMouseEvent& event);
    void CmFinish();
    void CmFill();
    void CmMark() { ToggleMark(FocusedBar()); }
    void CmClearMarks();
    void CmFontSize(TMessage& command);
    void CmShowSample();
    void CeMark(TCommandEnabler& enabler);
    void CeClearMarks(TCommandEnabler& enabler);

    tWEDITVIEWINFO_tag Target;
    SingleBarDef Graph;
    SingleBarGraphVert Drawer;
    GraphEditPlaces Places;
    std::vector<ZtLabelEdit*> Fields;   // children of the view; one for each bar is in use
    std::vector<std::string> Offered;   // what they say of the answers, as far as there is room
    std::vector<std::string> Unchanged; // what was typed when they were loaded or saved
    bool FillDue = false, WereEmpty = false;
};
