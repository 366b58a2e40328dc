#pragma once

// The base of every view of a tool. Its constructor says what the frame around it shall show:
//
//     SetMenus(menu::Agenda, menu::Agenda);
//     SetCaptionTxt(text::AgendaView);
//     SetHelpCtxId(topic::Agenda);
//     QueryId = viewid::Agenda;

#include "info/meetings/access/access_level.h"
#include "info/workspace/documents/base_doc.h"

#include <optional>
#include <string>
#include <vector>

class ztbseview : public TWindowView
{
public:
    explicit ztbseview(zt5xbsedoc& document, TWindow* parent = nullptr);

    tWSEQVIEWINFO_tag OpenedWith; // the document's `SeqInfo` when the view was made
    // The view's end ends the agenda's action. Exactly one view of a running topic has it; see HandOn.
    bool InSequence = false;
    // Has done its step, or made way for another view: it closes without a question, and the agenda goes on with the
    // next topic. One that closes otherwise leads back to the agenda.
    bool Leaving = false;
    bool Closing = false;              // ends without finishing its step, or could not open the next view
    bool GoingHome = false;            // on the way to the agenda
    bool Discarded = false;            // the person drops the edits: nothing is changed, unless the view stays open
    std::optional<bool> KeepsEmptySet; // what the person has answered about a set without content
    bool StatusBar = false;            // wants the status bar, whatever the show modes say

    zt5xbsedoc& BaseDoc() const;
    void HandOn(ztbseview& next); // InSequence, when this view makes way for another

    // The menu holds the view's own pop-ups alone, in the groups edit, view and tools. They join the main menu; one
    // with the title of a main one, as "&View", stands at the head of that. `popup` opens at a right click.
    void SetMenus(uint32_t menu, uint32_t keys, uint32_t popup = 0);
    void SetCaptionTxt(uint32_t text) { CaptionId = text; }
    void SetHelpCtxId(uint32_t topic) { HelpTopic = topic; }
    uint32_t GetMenuId() const { return MenuId; }
    uint32_t GetKeysId() const { return KeysId; }
    uint32_t GetHelpCtxId() const { return HelpTopic; }
    // Commands; 0 leaves a gap. Those that the main bar has anyway are left out.
    virtual std::vector<uint32_t> GetToolBarIds() { return {}; }
    virtual bool UsesEditBar() { return false; }

    std::string GetViewName() override; // the caption text
    std::string GetPrompt() { return GetViewName(); }
    bool SetDocTitle(std::string_view docName, int index) override; // "QUIZ: Questions"
    static std::string GetString(uint32_t text);
    TWindow* GetMainWindow() const;
    bool IsShowtime() const;

    // The window around the view.
    void BringToFront(); // also one that was hidden
    void HideFrame();
    bool IsFrameHidden() const;

    bool CanClose() override;
    virtual bool AskSave() { return true; } // about unsaved edits; false: the view stays
    bool ClearDesktop();                    // closes the other documents, commits this one, closes its other views
    bool AllowAccess(eAccessLevel level);
    void PlaySnd(int cue); // 1 after a screen, 2 a quarter, 3 the end
    static void ResetInsertKey();
    void NotImplemented(uint32_t command);

    bool Find(TMessage& message) override;
    void CleanupWindow() override;

    // Handlers, also for the tables of derived views.
    virtual void EvActivate();
    virtual void EvDeactivateAndCommit(); // editors do nothing
    virtual void EvViewClosing() {}       // its frame is asked to close
    void EvSize();
    virtual bool VnCommit(bool force) { return true; }
    virtual bool VnFilesAreRead(bool all) { return VnCommit(false); }
    virtual bool VnVariables() { return true; }
    virtual bool VnAppClosing() { return true; }
    bool VnIsKept() { return !AskSave() || !AskAboutEmptySet(); }
    virtual bool VnStaysOpen()
    {
        Discarded = false;
        KeepsEmptySet.reset();
        return true;
    }
    virtual bool VnCloseEditors(bool keep) { return true; }
    virtual bool VnDisplayChanged(int packedSize); // lays out anew, by msg::Size
    void cmSaveCloseView();
    void cmGoHome();
    void ceEnableMenu(TCommandEnabler& enabler) { enabler.Enable(true); }
    void ceDisableMenu(TCommandEnabler& enabler) { enabler.Enable(false); }
    virtual bool ShowsRecord(int id) { return true; }

protected:
    uint32_t QueryId = 0; // its `viewid`, whose query it then answers when ShowsRecord agrees

private:
    bool IsHomeOfTool();
    bool AskAboutEmptySet(); // false: the view stays
    bool ConfirmLastView();
    void EvContextMenu(TMouseEvent& event);
    void CeGoHome(TCommandEnabler& enabler);

    uint32_t MenuId = 0, KeysId = 0, PopupId = 0, CaptionId = 0, HelpTopic = 0;
};
