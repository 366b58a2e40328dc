#pragma once
// Lets a person pick a folder from the tree of drives.

#include "core/dialogs/bases/dialog_base.h"
#include "info/toolfiles/folder_tree.h"

class BrowseDlg : public ZTDialog
{
public:
    // After OK `folder` is the choice, without a backslash at the end. Another template has other words for it.
    BrowseDlg(TWindow* parent, std::string& folder, uint32_t templateId = 0);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void CmOk() override;
    std::span<const THelpContext> HelpRows() const override;

private:
    void EvSelChanged();

    std::string& Folder;
    FolderTree Tree;
};
