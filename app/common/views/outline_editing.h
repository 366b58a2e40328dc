#pragma once

// What a view with an outline of a tool's records does with them: they are ordered, tagged, deleted, cut, copied and
// pasted here. `Base` is ToolView or ztbseview.

#include "app/common/clipboard/copy_dialog.h"
#include "core/outline/record_list_box.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/views/base_view.h"

#include <map>

struct OutlineTexts
{
    uint32_t Saved;                   // the notification for a saved record
    uint32_t ClipboardFormat;         // its name
    uint32_t Delete, DeleteWithVotes; // asked first; the second takes where the votes lie
    uint32_t OutOfStep, NotInFile;    // when the outline is stored; the second takes text and id
    uint32_t Untagged;                // cannot be polled
};

template <class Base>
class OutlineEditing : public Base
{
public:
    template <class... Arguments>
    explicit OutlineEditing(const OutlineTexts& texts, Arguments&... ofBase) : Base(ofBase...), Says(texts)
    {
    }

    void SelectRecord(int id); // the selection stays when no row has it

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
    virtual bool MayMove() { return true; }

    virtual void NewRecord(int place) = 0; // behind that row; -1 in an empty outline
    virtual void EditRecord(int id) = 0;
    virtual bool DeleteRecord(int id) = 0; // with its votes
    virtual TouchedVotes VotesOn(int id) { return {}; }
    virtual bool CopyRecords(CopyMode mode) = 0; // asks which; true when the clipboard has them
    virtual bool PasteRecords() = 0;
    virtual int RowAfterPaste(int rowsBefore) { return rowsBefore - 1; }

    // Gives the stored records the places and tags of their rows. False, after a message, when they are not the same.
    template <class Record>
    bool TakeRows(std::vector<Record>& stored);

    void Reload(int row);
    void Select(int row);
    int SelectedId(); // -1 none
    bool SelectedIsTagged() { return Outline().GetTagState(Outline().GetSelIndex()); }
    bool MayAdd(); // asks for the access level

    void CmEdit();
    void CeSelection(TCommandEnabler& enabler) { enabler.Enable(SelectedId() >= 0); }

    const OutlineTexts& Says;
    bool Dirty = false;

private:
    bool InStep(size_t stored);
    void TellMissing(const TNode& node);
    void LookAtClipboard();

    bool VnRevert(bool clear);
    bool VnIsDirty() { return Dirty; }
    void VnSaved(int id); // selects it only when somebody has just written it
    void StoreNow();      // an editor that stores brings the rows from the file
    void VnLookFeel() { ApplyLook(); }
    void EvSetFocus() { Outline().SetFocus(); }
    int EvSelectRecord(uintptr_t id, intptr_t);

    void CmNew();
    void CmTag();
    void CmMove(TMessage& command);
    void CmDelete();
    void CmCut();
    void CmCopy();
    void CmPaste();
    void CeMove(TMessage& command);
    void CeRows(TCommandEnabler& enabler) { enabler.Enable(Outline().GetCount() > 0); }
    void CePaste(TCommandEnabler& enabler) { enabler.Enable(Pasteable); }

    bool Pasteable = false; // asking the desktop each time that the program is idle would be slow
};

template <class Base>
template <class Record>
bool OutlineEditing<Base>::TakeRows(std::vector<Record>& stored)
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
            OutlineFields<Record>::Show(*record, node.IsTagged());
        } else
            TellMissing(node);
    }
    return true;
}
