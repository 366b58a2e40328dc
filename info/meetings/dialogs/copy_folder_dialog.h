#pragma once

#include "info/meetings/boxes/folder_picker.h"
#include "info/meetings/dialogs/user_dialog_bases.h"

// Asks which user, meeting or sub-meeting shall be copied: one of the kind that lives in `home`.
class CopyFolderDlg : public ZTUserDlg
{
public:
    CopyFolderDlg(TWindow* parent, const TreeFolder& home, TreeFolder& chosen);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    void ShowChoice();

    const FolderLevel Level;
    FolderPicker Boxes;
    TreeFolder& Chosen;
};
