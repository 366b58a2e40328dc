/*
 * Keeps OK in step with the tree's selection and, when it is pressed, writes the selected path
 * straight into the caller's string, which otherwise stays as it was.
 */
#include "info/toolfiles/browse_dialog.h"

namespace {

namespace dialog {
constexpr uint32_t Browse = 1961;
}
constexpr uint32_t TreeId = 6732;

} // namespace

// Folder is a reference, so the caller's string must outlive the dialog. A templateId of 0 selects
// the standard template.
BrowseDlg::BrowseDlg(TWindow* parent, std::string& folder, uint32_t templateId)
    : ZTDialog(parent, templateId ? templateId : dialog::Browse), Folder(folder), Tree(this, TreeId)
{
    // Help stays that of the standard template, even when the caller passes another one.
    HelpId = dialog::Browse;
}

void BrowseDlg::SetupWindow()
{
    ZTDialog::SetupWindow();
    // Sets OK for the initial state, before the person has selected anything.
    EvSelChanged();
}

bool BrowseDlg::Find(TMessage& message)
{
    using Self = BrowseDlg;
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::EvSelChanged>(TreeId, notice::Selected),
    };
    return Answer(table, *this, message) || ZTDialog::Find(message);
}

void BrowseDlg::EvSelChanged()
{
    EnableItem(control::Ok, Tree.GetSel() != 0);
}

void BrowseDlg::CmOk()
{
    Folder = Tree.SelectedPath();
    ZTDialog::CmOk();
}

std::span<const THelpContext> BrowseDlg::HelpRows() const
{
    static constexpr THelpContext rows[] = {{8700900, 0, dialog::Browse}, {8700911, 0, TreeId}};
    return rows;
}
