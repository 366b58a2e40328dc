#include "info/meetings/sheet/user_page.h"

#include "info/meetings/dialogs/startup_dialogs.h"
#include "info/meetings/sheet/select_page.h"
#include "info/meetings/sheet/user_dlg.h"
#include "info/meetings/user_manager.h"

namespace dialog {
constexpr uint32_t UserPage = 1953;
}

namespace {

constexpr uint32_t UsersId = 6509, ShareId = 6518, StartPrefId = 6519, PropagateId = 6521, ModelModeId = 6541;
constexpr FolderPage::ActionIds UserActions = {
    .None = 6520, .Note = 6512, .Delete = 6513, .Rename = 6514, .SaveAs = 6515, .Compress = 6516, .Protect = 6517};

} // namespace

UserPage::UserPage(UserDlg& sheet)
    : FolderPage(sheet, dialog::UserPage, FolderLevel::User, UserActions, {ShareId, StartPrefId, PropagateId}),
      UserNames(this, UsersId, "")
{
}

void UserPage::Refresh(bool entered)
{
    UserNames.SetKept(Owner.Choice.NameAt(FolderLevel::User)); // whose password has been given
    ZTCheck(ModelModeId, Owner.ModelMode);
    FolderPage::Refresh(entered);
}

void UserPage::EvCommand(uint32_t id, int code)
{
    if (id != ModelModeId || code != notice::Clicked)
        return FolderPage::EvCommand(id, code);
    if (Users.AllowAccess(eAccessLevel::Administrator, &Owner))
        Owner.ModelMode = ZTIsChecked(ModelModeId);
    ChooseNoAction();
    Refresh(false);
}

void UserPage::ShowFolder(const TreeFolder& user)
{
    FolderPage::ShowFolder(user);
    const bool unpacked = user.IsValid() && !user.IsArchived();
    EnableItem(ShareId, unpacked && !user.IsModel());
    EnableItem(PropagateId, unpacked && !user.IsModel());
    EnableItem(StartPrefId, unpacked);
}

void UserPage::RunOwn(uint32_t action, const TreeFolder& user)
{
    if (action == ShareId)
        Users.ShareUser(&Owner, Owner.SelectionPage().Drives, user.Name());
    else if (action == PropagateId)
        Users.PropagateUser(&Owner, Owner.SelectionPage().Drives, user.Name());
    else if (action == StartPrefId && Users.AllowAccess(eAccessLevel::Author, &Owner)) {
        CUsrIni ini(user.IniPath());
        UsrStartDlg(&Owner, user.Name(), ini).Execute();
    }
}

bool UserPage::Delete(const TreeFolder& user)
{
    return Users.AllowAccess(eAccessLevel::Administrator, &Owner) &&
           Users.DeleteUser(&Owner, Owner.SelectionPage().Drives, user.Name());
}

bool UserPage::Rename(const TreeFolder& user)
{
    return Users.RenameUser(&Owner, Owner.SelectionPage().Drives, user.Name());
}

void UserPage::SaveAs(const TreeFolder& user)
{
    Users.SaveAsUser(&Owner, Owner.SelectionPage().Drives, user.Name());
}
