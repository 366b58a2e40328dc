#pragma once
// Property sheets and wizards. A page's window is made when it is first shown, and a page never shown gets no call.
// Showing a page: `SetActive`, which may send on to another page. Leaving one: `KillActive`, which may refuse. OK and
// Apply ask it too, then call `Apply` of every page that exists; one that refuses is shown. Cancel asks `QueryCancel`
// of the current page, then calls `Reset`. The result is 1 after OK or any Apply that went through, else 2.

#include "platform/window/dialogs/dialog.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class TPropertySheet;

// What a notice to a page may answer by itself.
struct TNotify
{
    uint32_t GoToPage = 0; // SetActive, WizBack, WizNext: the template of the page to show instead; 0 none
};

class TPropertyPage : public TDialog
{
public:
    // Enters itself with the sheet. Without a title the tab bears that of the template.
    TPropertyPage(TPropertySheet& sheet, uint32_t templateId, std::string_view title = {}, TModule* module = nullptr);
    ~TPropertyPage() override;

    virtual bool SetActive(TNotify& notify) { return true; }        // false: the next page
    virtual bool KillActive(TNotify& notify) { return CanClose(); } // false: stays
    virtual bool Apply(TNotify& notify) { return true; }            // false: is shown, the sheet stays
    virtual void Reset(TNotify& notify) {}
    virtual void Help(TNotify& notify) {}
    virtual bool QueryCancel(TNotify& notify) { return false; } // true: the sheet stays open
    virtual bool WizBack(TNotify& notify) { return true; }      // false: stays, as the two below
    virtual bool WizNext(TNotify& notify) { return true; }
    virtual bool WizFinish(TNotify& notify) { return true; }

    TPropertySheet& Sheet() const { return *Owner; }
    void Changed(bool on = true); // switches the sheet's Apply
    bool Create() override;       // only when the sheet shows it
    bool Find(TMessage& message) override;
    // What its own controls tell and no table answers. Buttons go on to the sheet.
    void EvCommand(uint32_t id, int code) override;

private:
    friend class TPropertySheet;
    TPropertySheet* Owner;
    bool HasChanged = false;
    bool Wanted = false;
};

namespace control {
inline constexpr uint32_t SheetApply = 44704, WizardBack = 44705, WizardNext = 44706, WizardFinish = 44707;
}

// Its buttons are controls of the dialog: `EnableItem(control::Ok, false)`, `SetItemText(control::Cancel, "&Close")`,
// `ShowItem(control::SheetApply, false)`. The Help button is hidden until it is shown.
class TPropertySheet : public TDialog
{
public:
    enum class Kind
    {
        Sheet,
        Wizard
    };
    TPropertySheet(TWindow* parent, std::string_view title, uint32_t startPage = 0, Kind kind = Kind::Sheet,
                   TModule* module = nullptr);
    ~TPropertySheet() override;

    int Execute() override;
    void AddPage(TPropertyPage& page); // at the end, also while the sheet is open
    void RemovePage(TPropertyPage& page);
    const std::vector<TPropertyPage*>& Pages() const;
    TPropertyPage* CurrentPage() const;
    bool SelectPage(int index);
    bool SelectPage(TPropertyPage& page);
    bool Apply(); // as the button does
    void PageChanged(TPropertyPage& page, bool changed = true);
    void SetWizardButtons(bool back, bool next, bool finish);
    TTabControl& Tabs() const;

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override; // Ctrl+Tab turns the pages
    void CmOk() override;
    void CmCancel() override;

    struct SheetImpl;

protected:
    void Arranged() override;
    void FocusFirst() override;

private:
    bool Leave();
    void ShowPage(size_t index);
    void ShowFirst();
    size_t IndexWith(uint32_t templateId) const;
    bool ApplyPages();
    void MakeRoom();
    void Turn(bool forward);
    void CmBack() { Turn(false); }
    void CmNext() { Turn(true); }
    void CmFinish();
    void CmHelp();
    void TabChosen();
    std::unique_ptr<SheetImpl> Book;
};
