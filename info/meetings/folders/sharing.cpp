// How far a user shares templates, and whose templates that user is offered.

#include "core/app/base_app.h"
#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"

namespace dialog {
constexpr uint32_t Share = 1977;
}

namespace {

constexpr uint32_t UserNameId = 6697, DrivesId = 6508, UsersId = 6509, UsersLabelId = 6638;
// Level n has the button 6698 + n, with n from 0 to share::Delete. SetupWindow and CmOk both count
// on this order.
constexpr uint32_t NotSharedId = 6698; // the levels follow

// Refers to the caller's source and level and changes them in CmOk alone, so a cancelled dialog
// leaves both as they were.
class UserShareDlg : public ZTUserInputDlg
{
public:
    UserShareDlg(TWindow* parent, std::string& user, TreeFolder& source, int& level)
        : ZTUserInputDlg(parent, dialog::Share, user, 0, {}, UserNameId), Source(source), Level(level),
          Drives(this, DrivesId), Users(this, UsersId, share::Use, user, true)
    {
    }

    void SetupWindow() override
    {
        ZTUserInputDlg::SetupWindow();
        ZTCheck(NotSharedId + uint32_t(Level), true);
        // The drive comes first, because ListUsers reads it back from the box.
        Drives.SetDirectory(Source.Drive()[0]);
        ListUsers(Source.Name());
        // Taken from the boxes and not from Source, which the list may be unable to show. CmOk
        // needs to know what the person really saw.
        Shown = Chosen();
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (id == DrivesId && code == notice::Selected)
            ListUsers("");
    }

    void CmOk() override
    {
        // If no button is checked, Level keeps its value.
        for (int level = 0; level <= share::Delete; ++level) {
            if (ZTIsChecked(NotSharedId + uint32_t(level)))
                Level = level;
        }
        // A choice that is the same as at the opening changes nothing. So a stored source that the
        // list could not show survives when just the level is altered.
        if (Chosen().IsValid() && Chosen() != Shown)
            Source = Chosen();
        ZTUserInputDlg::CmOk();
    }

private:
    TreeFolder Chosen() { return TreeFolder(Drives.GetText()).Child(Users.GetText()); }

    void ListUsers(std::string_view select)
    {
        const bool any = Users.SetDirectory(TreeFolder(Drives.GetText()).Path(), select);
        Users.Enable(any);
        EnableItem(UsersLabelId, any);
    }

    TreeFolder& Source;
    // Must stay below Source, from which it is initialised: members are built in the order of
    // their declaration.
    TreeFolder Shown = Source;
    int& Level;
    UserDriveBox Drives;
    AccessUserBox Users;
};

} // namespace

void CUserManager::ShareUser(TWindow* parent, DriveBox& drives, std::string_view user)
{
    const TreeFolder folder = TreeFolder(drives.GetText()).Child(user);
    if (!folder.Exists())
        return;
    CUsrIni ini(folder.IniPath());
    // "C:ANNA"; a user who names the system's is shown as their own source.
    const std::string stored = ini.GetTemplateUser();
    // A colon at position 1 marks a drive with a name: the first letter gives the drive, and the
    // text from position 2 the user. Any other entry falls back on the user's own folder.
    const TreeFolder before = stored.find(':') == 1 ? TreeFolder(stored).Child(stored.substr(2)) : folder;
    TreeFolder source = before;
    // The dialog needs a string it can refer to; what it holds afterwards is not read.
    std::string name(user);
    int level = ini.GetTemplateAccess();
    if (UserShareDlg(parent, name, source, level).Execute() != control::Ok)
        return;
    bool written = ini.SetTemplateAccess(level);
    // Compared with what was read, so an entry in another form is not overwritten merely because
    // the dialog was confirmed.
    if (source != before) {
        SetTemplateSource(source == folder ? "" : source.Drive() + ':' + source.Name());
        // With `&=` this write is made even if the one before has failed, and one message serves
        // both.
        written &= ini.SetTemplateUser(TemplateSource);
    }
    if (!written)
        App.DoMessage(text::CannotUseFile, {ini.GetIniPath()});
}
