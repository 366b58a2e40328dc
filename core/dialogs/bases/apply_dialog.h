#pragma once
// The base of dialogs with an Apply button. Once something was applied, Cancel reads Close: it no longer takes anything
// back, and the dialog answers OK.

#include "core/dialogs/bases/dialog_base.h"

class ZTApplyDlg : public ZTDialog
{
public:
    using ZTDialog::ZTDialog;

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void CmOk() override;
    void CmCancel() override;

    void EnableApply() { EnableItem(control::Apply); } // something was changed
    void DisableApply() { EnableItem(control::Apply, false); }
    void SetNoCancel();

protected:
    virtual bool DoApply() { return true; } // false: says why, and the dialog stays
    bool ClosingByOk = false;               // for DoApply: nobody will see the dialog any more

private:
    void CmApply();
    bool NoCancel = false;
};
