#pragma once
// Property sheets and wizards. A page's window is made when it is first shown, and a page never shown gets no call.
// Showing a page: `SetActive`, which may send on to another page. Leaving one: `KillActive`, which may refuse. OK and
// Apply ask it too, then call `Apply` of every page that exists; one that refuses is shown. Cancel asks `QueryCancel`
// of the current page, then calls `Reset`. The result is 1 after OK or any Apply that went through, else 2.

#include "platform/window/dialog.h"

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
    TPropertyPage(TPropertySheet& sheet, uint32_t templateId, std::string_view title = {}, TModule* module = nullptr);

    virtual bool SetActive(TNotify& notify) { return true; }
    virtual bool KillActive(TNotify& notify) { return true; } // false: stays
    virtual bool Apply(TNotify& notify) { return true; }      // false: is shown, the sheet stays
    virtual void Reset(TNotify& notify) {}
    virtual void Help(TNotify& notify) {}
    virtual bool QueryCancel(TNotify& notify) { return false; } // true: the sheet stays open
    virtual bool WizBack(TNotify& notify) { return true; }
    virtual bool WizNext(TNotify& notify) { return true; }
    virtual bool WizFinish(TNotify& notify) { return true; }

    TPropertySheet& Sheet() const { return *Owner; }
    void Changed(bool on = true); // switches the sheet's Apply

private:
    TPropertySheet* Owner;
};

class TPropertySheet : public TWindow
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

    virtual int Execute();
    void AddPage(TPropertyPage& page); // also while the sheet is open; pages are the caller's or the sheet's children
    void RemovePage(TPropertyPage& page);
    const std::vector<TPropertyPage*>& Pages() const;
    TPropertyPage* CurrentPage() const;
    bool SelectPage(int index);
    bool SelectPage(TPropertyPage& page);
    bool Apply(); // as the button does
    void PageChanged(TPropertyPage& page, bool changed = true);

    void EnableButton(uint32_t id, bool on = true); // the numbers below
    void SetButtonText(uint32_t id, std::string_view text);
    void SetWizardButtons(bool back, bool next, bool finish);
    TTabControl& Tabs() const;

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void CloseWindow(int result = control::Cancel) override;

    struct SheetImpl;

protected:
    QWidget* MakeWidget(QWidget* parent) override;
    std::unique_ptr<SheetImpl> State;
};

namespace control {
inline constexpr uint32_t SheetApply = 44704, WizardBack = 44705, WizardNext = 44706, WizardFinish = 44707;
}
