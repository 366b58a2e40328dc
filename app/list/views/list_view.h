/*
 * Declares the view that joins the shared outline editing to the items of a list. The outline base
 * reaches the list's own data through the overrides for loading, storing, editing and polling, and
 * works on the box that Outline returns. Two behaviour flags decide about the title and the common
 * font, and both layout and command enabling depend on them.
 */
#pragma once
// The items of a list under its title, as the audience sees them while they are gathered.

#include "app/common/views/outline_view.h"
#include "app/list/views/lst_base_view.h"
#include "core/dialogs/controls/screen_controls.h"
#include "info/pollscreens/screens/layouts.h"

class ListView : public LstViewOf<OutlineView>
{
public:
    explicit ListView(ListSetDocument& document);

    void SelectItem(int id) { SelectRecord(id); }

    void Advance() override;
    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool VnVariables() override;

protected:
    SelectorListBox& Outline() override { return Items; }
    void LoadRows() override;
    bool StoreRows() override;
    void ApplyLook() override;
    void SelectionChanged() override;

    // Returned by reference, so the base class can read the wanted item and also write to it in
    // the document's sequence data.
    int16_t& Requested() override { return Doc.SeqInfo.PollItemId; }
    void NewRecord(int place) override;
    void EditRecord(int id) override;
    bool DeleteRecord(int id) override;
    TouchedVotes VotesOn(int id) override { return Doc.VotesOnItem(id); }
    bool CopyRecords(CopyMode mode) override;
    bool PasteRecords() override;

    bool PollsSelected() override { return Behaviors.OpenAction == lstopen::FromItem; }
    bool CanPoll() override;
    void PollSelected() override;
    int16_t GraphReturnMode() const override { return viewmode::List; }
    std::span<const uint32_t> UnavailableCommands() const override;

private:
    bool ShowsTitle() const { return Behaviors.ItemViewFlagA != 0; }
    // Greater than zero counts as yes, so a negative value means no, whereas ShowsTitle takes any
    // value but zero as yes.
    bool HasOneFont() const { return Behaviors.ItemViewFlagB > 0; }
    void Layout();
    // The selection index is read before the rows are rebuilt and is handed on so that it can be
    // restored.
    void VnItemsWritten() { Reload(Items.GetSelIndex()); }
    void EvLButtonDblClk(TMouseEvent& event);
    void CmLoadItems();
    void CmSaveItems();
    void CmEditTitle();
    void CmEditEndSegment();
    void CmCriteria();
    void CmFontSize(TMessage& command);
    void CmSubsets();
    void CmItemBehaviors();
    void CeFontSize(TCommandEnabler& enabler) { enabler.Enable(HasOneFont() && SelectedId() >= 0); }

    DividerLine Line;
    StemListBox Items;
    ZTStatic Empty; // says how to begin
    // Filled by Layout and read by Paint and by the double click, so drawing and hit testing use
    // the same title area.
    ListLayout Places;
};
