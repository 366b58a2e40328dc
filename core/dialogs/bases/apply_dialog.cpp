/*
 * Lets changes take effect while the dialog stays open. Apply and OK both pass CanClose and then
 * DoApply, which derived classes override; once Apply has succeeded, NoCancel is set and Cancel
 * ends the dialog with the code of OK.
 */
#include "core/dialogs/bases/apply_dialog.h"

#include "core/dialogs/controls/tab_stops.h"

bool ZTApplyDlg::Find(TMessage& message)
{
    using Self = ZTApplyDlg;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmApply>(control::Apply),
    };
    return Answer(table, *this, message) || ZTDialog::Find(message);
}

void ZTApplyDlg::SetupWindow()
{
    ZTDialog::SetupWindow();
    DisableApply();
}

void ZTApplyDlg::SetNoCancel()
{
    SetItemText(control::Cancel, "&Close");
    NoCancel = true;
}

void ZTApplyDlg::CmApply()
{
    if (!CanClose())
        return; // an edit is wrong, and has said so
    if (DoApply())
        SetNoCancel();
    TWindow* apply = Item(control::Apply);
    // Focus moves on before the button is disabled, as a disabled window gets no keyboard input.
    if (apply->HasFocus())
        SetFocusToNextTabStop(*apply);
    DisableApply();
}

void ZTApplyDlg::CmOk()
{
    if (!CanClose())
        return;
    ClosingByOk = true;
    if (DoApply())
        Destroy(control::Ok);
    ClosingByOk = false;
}

void ZTApplyDlg::CmCancel()
{
    Destroy(NoCancel ? control::Ok : control::Cancel);
}
