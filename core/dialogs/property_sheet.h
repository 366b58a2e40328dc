#pragma once
// The bases of every property sheet and its pages.

#include "core/dialogs/open_dialog.h"
#include "platform/window/sheet.h"

#include <optional>

class ZTPropertyPage;

struct SheetOptions
{
    TPropertySheet::Kind Kind = TPropertySheet::Kind::Sheet;
    bool HelpButton = false, ApplyButton = true;
    OpensAt Place = OpensAt::Owner;
    uint32_t HelpId = 0; // of the sheet as a whole
};

class ZTPropertySheet : public TPropertySheet
{
public:
    // `caption` is the number of a text; 0 for none.
    ZTPropertySheet(TWindow* parent, uint32_t caption, const SheetOptions& options = {}, TModule* module = nullptr);

    bool WasReset = false; // it was cancelled
    uint32_t SheetHelpId;  // whose row tells of the sheet as a whole

    void SetSheetTitle(uint32_t text);
    void SetPageTitle(std::string_view title, const ZTPropertyPage& page);
    void SetCurrentPageTitle(std::string_view title) { Tabs().SetLabel(Tabs().GetSel(), title); }
    void EnableOk(bool on) { EnableItem(control::Ok, on); }
    void ZTCancelToClose() { SetItemText(control::Cancel, "&Close"); } // what was done stays done

    void SetupWindow() override;
    void CleanupWindow() override;
    bool Find(TMessage& message) override;

    virtual std::span<const THelpContext> HelpRows() const { return {}; } // found for its pages, too

private:
    void EvHelp(THelpInfo& info) { ShowHelp(info); }
    OpensAt Place;
    std::optional<OpenDialog> Open;
};

class ZTPropertyPage : public TPropertyPage
{
public:
    // `title` is the number of a text; 0 for the title of the template.
    ZTPropertyPage(TPropertySheet& sheet, uint32_t templateId, uint32_t title = 0, TModule* module = nullptr);

    bool ChangesMade = false; // until Apply has kept them
    uint32_t HelpId;          // whose row tells of the page as a whole: its template's unless set

    int PageIndex() const; // from 0

    void SetupWindow() override;
    void CleanupWindow() override;
    void Reset(TNotify& notify) override;
    void Help(TNotify& notify) override;
    bool QueryCancel(TNotify& notify) override; // asks whether changes shall be kept

    // The help topics of the class's own controls, and of its template for the page as a whole.
    virtual std::span<const THelpContext> HelpRows() const { return {}; }

private:
    std::optional<OpenDialog> Open;
};
