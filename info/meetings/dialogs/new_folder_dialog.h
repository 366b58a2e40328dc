#pragma once

#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/tree_folder.h"

struct NewFolder
{
    enum class From
    {
        Blank,
        Template,
        Backup,
        Copy
    };
    From Kind = From::Blank;
    std::string Name; // of a blank one; the others are named in the dialog that follows
    bool Master = false;
};

// Asks for a new user, meeting or sub-meeting: whichever lives in `home`.
class NewFolderDlg : public ZTUserInputDlg
{
public:
    NewFolderDlg(TWindow* parent, const TreeFolder& home, NewFolder& wanted);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    void EnableNameEdit(bool on);

    NewFolder& Wanted;
};
