/*
 * Declares the list view over an agenda document. The outline editing it inherits from works
 * through the private overrides: they hand it the list, load and store the rows, and say what may
 * be tagged, moved, deleted or pasted. The answers come from the document in Agenda and the rows
 * in List. The Cm and Ev members are its handlers, and the Ce members take a command enabler.
 */
#pragma once

// The agenda as the audience sees it: its title and its topics. From here they are arranged, and run.

#include "app/agenda/data/agn_document.h"
#include "app/common/views/outline_editing.h"
#include "core/dialogs/controls/screen_controls.h"
#include "core/util/child_process.h"
#include "info/pollscreens/screens/layouts.h"

using AgnBaseView = OutlineEditing<ztbseview>;

class AgendaVw : public AgnBaseView
{
public:
    explicit AgendaVw(AgnSetDocument& agenda);

    int GetSelectedIndex() const { return List.GetSelIndex(); } // -1 none
    bool LoadSelectedTopic(Topic& topic);

    std::vector<uint32_t> GetToolBarIds() override;
    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool VnVariables() override;

private:
    SelectorListBox& Outline() override { return List; }
    void LoadRows() override;
    bool StoreRows() override;
    void ApplyLook() override;
    // The row is ignored: marks are allowed for the whole agenda or not at all.
    bool MayTag(int row) override { return Agenda.Behaviors.MarksAllowed; }
    bool MayMove() override { return AllowAccess(eAccessLevel::Author); }
    void NewRecord(int place) override;
    void EditRecord(int id) override;
    bool DeleteRecord(int id) override { return Agenda.DeleteTopic(id); }
    bool CopyRecords(CopyMode mode) override;
    bool PasteRecords() override;
    // The argument plays no part; the answer is PastedRow, which is 0 until something sets it.
    int RowAfterPaste(int) override { return PastedRow; }

    void ApplyBehaviors();
    void Layout();
    void ShowEditor(uint32_t viewId, int id, uint32_t failure);
    const AgnNode* Selected() const { return List.GetItem(List.GetSelIndex()); }

    void EvLButtonDblClk(TMouseEvent& event);
    void EvActionDone();
    void CmRun(TMessage& command);
    void CmEditTitle();
    void CmEditTopicNote();
    void CmFontSize(TMessage& command);
    void CmToolNotes();
    void CmPurgeAgenda();
    void CmPurgeTopic();
    void CmBehaviors();
    void CmLookFeel();
    void CmGoHome();
    void CmClose() { Post(msg::Close); }
    void CmUnavailable(TMessage& command) { NotImplemented(command.Id); }
    void CeTag(TCommandEnabler& enabler);
    void CeFontSize(TCommandEnabler& enabler);
    void CeList(TCommandEnabler& enabler);
    void CePurgeAgenda(TCommandEnabler& enabler);
    void CePurgeTopic(TCommandEnabler& enabler);

    // Held by reference, so the document must outlive the view.
    AgnSetDocument& Agenda;
    // Outline() hands this out to the base class. The base is constructed before it, so a base
    // constructor cannot use it yet.
    AgendaListBox List;
    DividerLine Divider;
    ZTStatic Hint; // in place of the topics while there are none
    ListLayout Places;
    ChildProcess ToolNotes;
    int PastedRow = 0;
};
