/*
 * Renames a user, a meeting or a sub-meeting on disk and then brings what depends on the name into
 * line. The CUserManager entry points build a TreeFolder from the texts of the boxes and hand it
 * to Rename, which asks for the new name, has the meeting closed and calls RenameFolder. There the
 * folder moves first, since the files named after it are then looked for under the new path, and
 * the ini comes last. RenameInIniAbove leaves WorkingModel naming the renamed folder, and
 * RenameUser relies on that when it goes on to the template references.
 */
#include "info/meetings/folders/renaming.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

#include <optional>

namespace dialog {
constexpr uint32_t Rename = 1978;
}
namespace text {
constexpr uint32_t NotConfirmed = 41015;
}

namespace {

bool Move(const std::string& from, const std::string& to)
{
    if (host::MoveFile(from, to) == FileError::None)
        return true;
    // What has failed may be the flush, after the move.
    FileInfo info;
    // Counts as moved when the old path is gone and the new one is there. A lookup that ends in
    // another error proves neither, so it is told as a failure on the old path.
    const bool moved =
        host::GetFileInfo(from, info) == FileError::NotFound && host::GetFileInfo(to, info) == FileError::None;
    BaseApp->DoMessage(moved ? text::NotConfirmed : text::CannotRename, MsgType::Error, {moved ? to : from});
    return moved;
}

std::optional<TreeFolder> AskNewName(CUserManager& users, TWindow* parent, const TreeFolder& old)
{
    std::string name = old.ShortName();
    // What was typed stays in `name`, so a refused name comes up again to be corrected. Leaving
    // the dialog without OK gives nullopt.
    while (ZTUserInputDlg(parent, dialog::Rename, name).Execute() == control::Ok) {
        // With the old level Child adds the master extension for a master, and gives an invalid
        // folder when a plain meeting would become a master by its new name.
        const TreeFolder renamed = old.Parent().Child(name, old.Level());
        // The unchanged name is accepted without asking whether it is free, as the folder itself
        // holds it.
        if (renamed == old || users.IsNameFree(parent, renamed))
            return renamed;
    }
    return std::nullopt;
}

bool Rename(CUserManager& users, TWindow* parent, const TreeFolder& old)
{
    const std::optional<TreeFolder> renamed = old.Exists() ? AskNewName(users, parent, old) : std::nullopt;
    // The order counts: the meeting is closed after the person has settled on a name, and before a
    // file is touched. The first step that fails ends the renaming.
    return renamed && users.CloseMeetingIn(old) && RenameFolder(users, old, *renamed);
}

} // namespace

bool RenameFolder(CUserManager& users, const TreeFolder& old, const TreeFolder& renamed)
{
    if (!Move(old.Path(), renamed.Path()))
        return false;
    // Looks under the new path, since the folder has moved by now. A file that cannot follow gets
    // its message from Move but does not stop the rest, as the folder already has its new name.
    const auto follow = [&](const TreeFolder& folder, std::string_view extension) {
        const std::string file = folder.File(old.ShortName() + std::string(extension));
        if (host::FileExists(file))
            Move(file, folder.File(renamed.ShortName() + std::string(extension)));
    };
    for (std::string_view extension : {old.Traits().ArchiveExt, _MtgNoteExt, _ConsLogExt})
        follow(renamed, extension);
    // The log of a consolidation may lie in a sub-meeting.
    for (const TreeFolder& sub : old.Level() == FolderLevel::Master ? renamed.Children() : std::vector<TreeFolder>())
        follow(sub, _ConsLogExt);
    users.RenameInIniAbove(old, renamed.Name());
    return true;
}

// Each branch points WorkingModel at the old place and then changes the one name at the level
// concerned.
void CUserManager::RenameInIniAbove(const TreeFolder& folder, std::string_view newName)
{
    const std::string user = folder.NameAt(FolderLevel::User);
    bool written = false;
    if (folder.Level() == FolderLevel::User) {
        WorkingModel.Copy(folder.Model());
        WorkingModel.SetUserName(newName);
        written = CurrentModel.RenameUser(folder.Model(), WorkingModel);
    } else if (folder.Level() == FolderLevel::SubMeeting) {
        WorkingModel.SetMaster(user, folder.Parent().Name(), folder.Drive());
        WorkingModel.SetSubMeetingName(newName);
        // Only the old name has to be passed, as the model already carries the new one and the
        // master above it.
        written = WorkingModel.RenameSubMtg(folder.Name());
    } else {
        WorkingModel.SetUser(user, folder.Drive());
        WorkingModel.SetMasterName(newName);
        written = WorkingModel.RenameMaster(folder.Name());
    }
    // A failed write is told but does not undo the renaming on disk. The message names the ini
    // that lists the folder: that of the system for a user, that of the parent for the other
    // levels.
    if (!written)
        App.DoMessage(text::CannotUseFile,
                      {folder.Level() == FolderLevel::User ? std::string(_SysIni) : folder.Parent().IniPath()});
}

bool CUserManager::RenameUser(TWindow* parent, DriveBox& drives, std::string_view oldUser)
{
    if (!Rename(*this, parent, TreeFolder(drives.GetText()).Child(oldUser)))
        return false;
    // Without a template folder of this user, the search through all drives is left out.
    if (_dirExists(WorkingModel.UserTemplatePath()))
        RenameTemplateUsers(drives, oldUser);
    return true;
}

void CUserManager::RenameTemplateUsers(DriveBox& drives, std::string_view oldUser)
{
    // This runs after the renaming, so WorkingModel gives the new user name, and the old one has
    // to come in as a parameter.
    const std::string drive = WorkingModel.GetDrive(), oldSource = drive + std::string(oldUser);
    for (int i = 0; i < drives.GetCount(); ++i) {
        if (_IsFloppyDrive(drives.GetEntry(i)[0]))
            continue;
        for (const TreeFolder& user : TreeFolder(drives.GetEntry(i)).Children()) {
            CUsrIni ini(user.IniPath());
            // An ini that names another source is not written. After a failed write the loop goes
            // on with the next user.
            if (host::SameNoCase(ini.GetTemplateUser(), oldSource) &&
                !ini.SetTemplateUser(drive + WorkingModel.GetUserName()))
                App.DoMessage(text::CannotUseFile, {ini.GetIniPath()});
        }
    }
}

bool CUserManager::RenameMtg(TWindow* parent, DriveBox& drives, UserBox& users, std::string_view oldMeeting)
{
    return Rename(*this, parent, TreeFolder(drives.GetText()).Child(users.GetText()).Child(oldMeeting));
}

bool CUserManager::RenameSub(TWindow* parent, DriveBox& drives, UserBox& users, MeetingBox& meetings,
                             std::string_view oldSub)
{
    return Rename(*this, parent,
                  TreeFolder(drives.GetText()).Child(users.GetText()).Child(meetings.GetText()).Child(oldSub));
}
