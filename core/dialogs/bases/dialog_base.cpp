/*
 * Finds the module for a dialog's template and routes its help: the Help button, or a help request
 * with Shift down, opens the page of the whole, and a plain request asks about the single item.
 */
#include "core/dialogs/bases/dialog_base.h"

#include "core/app/base_app.h"

TModule* ModuleOfDialog(uint32_t templateId)
{
    return BaseApp ? BaseApp->Modules.GetDialogModule(templateId) : nullptr;
}

// A module given by the caller wins; the lookup by template runs only for null.
ZTDialog::ZTDialog(TWindow* parent, uint32_t templateId, TModule* module)
    : SystemDialog(parent, templateId, module ? module : ModuleOfDialog(templateId))
{
}

bool ZTDialog::Find(TMessage& message)
{
    using Self = ZTDialog;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvHelp>(msg::Help),
        OnCommand<Self, &Self::CmHelp>(control::Help),
    };
    return Answer(table, *this, message) || TDialog::Find(message);
}

void ZTDialog::EvHelp(THelpInfo& info)
{
    if (ShiftIsDown())
        CmHelp();
    else
        ShowHelp(info);
}
