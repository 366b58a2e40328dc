#pragma once
// The base of every dialog. A class names its template; whichever module holds it is found.

#include "core/dialogs/open_dialog.h"

#include <optional>

class ZTDialog : public TDialog
{
public:
    ZTDialog(TWindow* parent, uint32_t templateId, TModule* module = nullptr);

    bool Changed = false; // something must be kept
    uint32_t HelpId;      // whose row tells of the dialog as a whole: its template's unless set

    void SetupWindow() override;
    void CleanupWindow() override;
    bool Find(TMessage& message) override;

    // The help topics of the class's own controls, and of its template for the dialog as a whole.
    virtual std::span<const THelpContext> HelpRows() const { return {}; }

protected:
    OpensAt Place = OpensAt::Owner;

private:
    void CmHelp() { ShowHelpPage(*this, HelpId); }
    void EvHelp(THelpInfo& info);
    std::optional<OpenDialog> Open;
};

// The module that holds a dialog; null when none does.
TModule* ModuleOfDialog(uint32_t templateId);

// Check boxes and radio buttons by number. GetItemCheck tells the third state, too.
inline void ZTCheck(TDialog& dialog, uint32_t id, bool on)
{
    dialog.SetItemCheck(id, on ? CheckState::Checked : CheckState::Unchecked);
}
inline bool ZTIsChecked(const TDialog& dialog, uint32_t id)
{
    return dialog.GetItemCheck(id) == CheckState::Checked;
}
