#pragma once
// The bases of the windows that manage users, meetings and folders. Each brings the help rows of its family.

#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/bases/property_sheet.h"
#include "core/dialogs/boxes/input_dialogs.h"

class ChildProcess;

class ZTUserSheet : public ZTPropertySheet
{
public:
    using ZTPropertySheet::ZTPropertySheet;
    std::span<const THelpContext> HelpRows() const override;
};

class ZTUserPage : public ZTPropertyPage
{
public:
    using ZTPropertyPage::ZTPropertyPage;
    std::span<const THelpContext> HelpRows() const override;
};

class ZTUserDlg : public ZTDialog
{
public:
    using ZTDialog::ZTDialog;
    std::span<const THelpContext> HelpRows() const override;
};

// Around one name. Without a validator of the caller's it takes what a folder may be called.
class ZTUserInputDlg : public ZTInputDlg
{
public:
    static constexpr uint32_t NameId = 6723;

    ZTUserInputDlg(TWindow* parent, uint32_t templateId, std::string& name);
    ZTUserInputDlg(TWindow* parent, uint32_t templateId, std::string& name, int limit,
                   std::unique_ptr<TValidator> validator, uint32_t editId = NameId, const InputTexts& texts = {});
    std::span<const THelpContext> HelpRows() const override;
};

// Puts a name into the place that a window's title, or a control's text, keeps for it.
void FillInTitle(TWindow& window, std::string_view name);
// Asks an editor of notes to close. False, after a message, while it stays open.
bool CloseNote(ChildProcess& editor);
