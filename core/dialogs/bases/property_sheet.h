#pragma once
// The bases of every property sheet and its pages.

#include "core/dialogs/bases/system_dialog.h"
#include "platform/window/dialogs/sheet.h"

class ZTPropertyPage;

struct SheetOptions
{
    TPropertySheet::Kind Kind = TPropertySheet::Kind::Sheet;
    bool HelpButton = false, ApplyButton = true;
    OpensAt Place = OpensAt::Owner;
    uint32_t HelpId = 0; // of the sheet as a whole
};

class ZTPropertySheet : public SystemDialog<TPropertySheet>
{
public:
    // `caption` is the number of a text; 0 for none.
    ZTPropertySheet(TWindow* parent, uint32_t caption, const SheetOptions& options = {}, TModule* module = nullptr);

    bool WasReset = false; // it was cancelled

    void SetSheetTitle(uint32_t text);
    void SetPageTitle(std::string_view title, const ZTPropertyPage& page);
    void SetCurrentPageTitle(std::string_view title) { Tabs().SetLabel(Tabs().GetSel(), title); }
    void EnableOk(bool on) { EnableItem(control::Ok, on); }
    void ZTCancelToClose() { SetItemText(control::Cancel, "&Close"); } // what was done stays done

    bool Find(TMessage& message) override;

private:
    void EvHelp(THelpInfo& info) { ShowHelp(info); }
};

class ZTPropertyPage : public SystemDialog<TPropertyPage>
{
public:
    // `title` is the number of a text; 0 for the title of the template.
    ZTPropertyPage(TPropertySheet& sheet, uint32_t templateId, uint32_t title = 0, TModule* module = nullptr);

    bool ChangesMade = false; // until Apply has kept them

    int PageIndex() const; // from 0

    void Reset(TNotify& notify) override;
    void Help(TNotify& notify) override;
    bool QueryCancel(TNotify& notify) override; // asks whether changes shall be kept
};
