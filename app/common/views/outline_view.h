#pragma once

// The view from which a tool is worked between polls: an outline of its records, and the way to polls and graphs.

#include "app/common/views/outline_editing.h"
#include "app/polling/tool_view.h"

class ToolSetDoc;

class OutlineView : public OutlineEditing<ToolView>
{
public:
    OutlineView(PollingDoc& document, const ToolViews& views, const OutlineTexts& texts)
        : OutlineEditing(texts, document, views)
    {
    }

    bool IsNamesView() const override { return true; }
    void SelectRequested() override { SelectRecord(Requested()); }
    bool Find(TMessage& message) override;

protected:
    virtual int16_t& Requested() = 0; // in the document's `SeqInfo`: which record to poll, or to select
    virtual bool PollsSelected() = 0; // Advance would poll the selected record alone
    virtual bool CanPoll();
    virtual void PollSelected() = 0;                            // which is tagged; the desk is clear
    bool ReadyToAdvance(bool hasItems, uint32_t nothingToPoll); // tells why not; then ClearForPoll
    bool ClearForPoll();                                        // other windows close, and this one is stored
    void CannotPoll(uint32_t message);                          // tells it; an agenda then goes on
    virtual void PrepareGraph() {}
    virtual int16_t GraphReturnMode() const;

    bool PersonCloses() override { return InterruptRunningPoll(); }
    std::span<const uint32_t> UnavailableCommands() const override;

    void CmPollSelected();
    void OpenView(uint32_t viewId, uint32_t failure); // another one of the tool, beside this

private:
    void BackToAgenda();
    void CmGraph();
    void CmDataSets();
    void CePoll(TCommandEnabler& enabler) { enabler.Enable(CanPoll()); }
    void CeTagged(TCommandEnabler& enabler) { enabler.Enable(SelectedIsTagged()); }
    void CmEndSeries() { CloseByPerson(); }
    void CeEndSeries(TCommandEnabler& enabler);
    void CeDataSets(TCommandEnabler& enabler);
};

// The subset sheet, for an author, once the view has stored what it shows.
void ManageSubsets(ztbseview& view, ToolSetDoc& document, bool labelLock);
