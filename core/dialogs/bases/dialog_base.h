#pragma once
// The base of every dialog. A class names its template; whichever module holds it is found.

#include "core/dialogs/bases/system_dialog.h"

class ZTDialog : public SystemDialog<TDialog>
{
public:
    ZTDialog(TWindow* parent, uint32_t templateId, TModule* module = nullptr);

    bool Changed = false; // something must be kept

    bool Find(TMessage& message) override;

private:
    void CmHelp() { ShowHelpPage(*this, HelpId); }
    void EvHelp(THelpInfo& info);
};

// The module that holds a dialog; null when none does.
TModule* ModuleOfDialog(uint32_t templateId);
