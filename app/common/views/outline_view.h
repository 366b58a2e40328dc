#pragma once
// The view from which a tool is worked between polls: an outline of its records, which are ordered, tagged, deleted, cut,
// copied and pasted here. Order and tags are stored when the view commits.

#include "app/common/clipboard/copy_dialog.h"
#include "app/polling/tool_view.h"
#include "core/outline/record_list_box.h"

#include <map>

struct OutlineTexts
{
    uint32_t Saved;                   // the notification for a saved record
    uint32_t ClipboardFormat;         // its name
    uint32_t Delete, DeleteWithVotes; // asked first
    uint32_t OutOfStep, NotInFile;    // when the outline is stored; the second takes text and id
    uint32_t Untagged;                // cannot be polled
};

class OutlineView : public ToolView
{
public:
    OutlineView(PollingDoc& document, const ToolViews& views, const OutlineTexts& texts)
        : ToolView(document, views), Says(texts)
    {
    }

    void SelectRecord(int id); // the selection stays when no row has it

    bool IsNamesView() const override { return true; }
    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool CanClose() override;
    bool VnCommit(bool force) override;
    void EvActivate() override;

protected:
    virtual SelectorListBox& Outline() = 0;
    virtual void LoadRows() = 0;
    virtual bool StoreRows() = 0; // see TakeRows
    virtual void ApplyLook() = 0;
    virtual void SelectionChanged() {}
    virtual bool MayTag(int row) { return true; } // false says why

    virtual void NewRecord(int place) = 0; // behind that row; -1 in an empty outline
    virtual void EditRecord(int id) = 0;
    virtual bool DeleteRecord(int id) = 0; // and then its votes
    virtual bool CopyRecords(CopyMode mode) = 0; // asks which; true when the clipboard has them
    virtual bool PasteRecords() = 0;
    virtual int RowAfterPaste(int rowsBefore) { return rowsBefore - 1; }

    // Polling.
    virtual bool PollsSelected() = 0; // Advance would poll the selected record alone
    virtual bool CanPoll();
    virtual void PollSelected() = 0;  // which is tagged; the desk is clear
    bool ClearForPoll();              // other windows close, and this one is stored
    void CannotPoll(uint32_t message); // tells it; an agenda then goes on
    virtual void PrepareGraph() {}
    virtual int16_t GraphReturnMode() const;

    // Gives the stored records the places and tags of their rows. False, after a message, when they are not the same.
    template <class Record>
    bool TakeRows(std::vector<Record>& stored);

    void Reload(int row);
    void Select(int row);
    int SelectedId(); // -1 none
    bool SelectedIsTagged() { return Outline().GetTagState(Outline().GetSelIndex()); }
    bool MayAdd(); // asks for the access level

    bool PersonCloses() override { return InterruptRunningPoll(); }
    std::span<const uint32_t> UnavailableCommands() const override;
    void CmEdit();
    void CmPollSelected();
    void CeSelection(TCommandEnabler& enabler) { enabler.Enable(SelectedId() >= 0); }

    bool Dirty = false;

private:
    bool InStep(size_t stored);
    void TellMissing(const TNode& node);
    void LookAtClipboard();
    bool VnRevert(bool clear);
    bool VnIsDirty() { return Dirty; }
    void VnSaved(int id);
    void VnLookFeel() { ApplyLook(); }
    void EvSetFocus() { Outline().SetFocus(); }
    void CmNew();
    void CmTag();
    void CmMove(TMessage& command);
    void CmDelete();
    void CmCut();
    void CmCopy();
    void CmPaste();
    void CmGraph();
    void CmDataSets();
    void CeMove(TMessage& command);
    void CeRows(TCommandEnabler& enabler) { enabler.Enable(Outline().GetCount() > 0); }
    void CePaste(TCommandEnabler& enabler) { enabler.Enable(Pasteable); }
    void CePoll(TCommandEnabler& enabler) { enabler.Enable(CanPoll()); }
    void CeTagged(TCommandEnabler& enabler) { enabler.Enable(SelectedIsTagged()); }
    void CeDataSets(TCommandEnabler& enabler);

    const OutlineTexts& Says;
    bool Pasteable = false; // asking the desktop each time that the program is idle would be slow
};

template <class Record>
bool OutlineView::TakeRows(std::vector<Record>& stored)
{
    if (!InStep(stored.size()))
        return false;
    std::map<int, Record*> byId;
    for (Record& record : stored)
        byId[int(record.Id)] = &record;
    for (int row = 0; row < Outline().GetCount(); ++row) {
        const TNode& node = *Outline().GetNodeAtIndex(row);
        if (Record* record = byId[node.GetRecId()]) {
            record->Order = int16_t(row);
            record->Active = node.IsTagged();
        } else
            TellMissing(node);
    }
    return true;
}
