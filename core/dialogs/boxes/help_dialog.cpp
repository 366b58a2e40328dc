/*
 * Shows the help topic whose number is typed in, as a pop-up or in the help window. Neither button
 * closes the dialog, so several numbers can be tried in a row.
 */
#include "core/dialogs/boxes/help_dialog.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"

#include <cstdlib>

namespace dialog {
constexpr uint32_t Help = 1518;
}

namespace {

constexpr uint32_t topicEdit = 3583, thisHelp = 3038, pageHelp = 3039;
// Seven digits reach 9999999 at most, which fits the int that atoi returns.
constexpr int digits = 7;

class HlpDlg : public ZTDialog
{
public:
    explicit HlpDlg(TWindow* parent) : ZTDialog(parent, dialog::Help), Topic(this, topicEdit, digits) {}

    bool Find(TMessage& message) override
    {
        using Self = HlpDlg;
        static constexpr TResponse<Self> table[] = {
            OnCommand<Self, &Self::CmThisHelp>(thisHelp),
            OnCommand<Self, &Self::CmPageHelp>(pageHelp),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

private:
    void CmThisHelp() { Show(ZtHelpManager::Place::PopUp); }
    void CmPageHelp() { Show(ZtHelpManager::Place::HelpWindow); }
    void Show(ZtHelpManager::Place where)
    {
        // Text that doesn't start with a number, or none at all, gives topic 0.
        BaseApp->HelpDisplay({.Topic = uint32_t(std::atoi(Topic.GetText().c_str())), .Item = this}, where);
    }
    TEdit Topic;
};

} // namespace

void HelpDialog(TWindow* parent)
{
    HlpDlg(parent).Execute();
}
