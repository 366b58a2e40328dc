#pragma once

#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/tree_folder.h"

// Gives a drive its data root with the model user: a copy of another drive's, or an empty one.
class PathSetupDlg : public ZTUserDlg
{
public:
    PathSetupDlg(TWindow* parent, const TreeFolder& root);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    const TreeFolder ModelUser;
    ZTDriveBox Sources;
};
