// Deleting walks down the tree and asks at every folder. Where something is kept, so is each folder above it.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/file_manager.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t DeleteTemplates = 17643, DeleteFolder = 17668, DeleteUser = 17669, ForeignFolder = 41012;
constexpr uint32_t Deleting = 41014;
} // namespace text

namespace {

constexpr uint32_t Deleted = control::Yes, Kept = control::No, Cancelled = control::Cancel;

class Deletion
{
public:
    Deletion(CUserManager& users, TWindow* parent, FileManager& files) : Users(users), Parent(parent), Files(files) {}

    uint32_t Run(const TreeFolder& folder)
    {
        if (!folder.Exists() || folder.Level() == FolderLevel::Root)
            return Cancelled;
        const bool isUser = folder.Level() == FolderLevel::User;
        if (isUser || folder.Level() == FolderLevel::Master) {
            if (const uint32_t below = RunBelow(folder); below != Deleted)
                return below;
        }
        const CPathManager path = folder.Model();
        const uint32_t answer =
            DoPathConfirm(Parent, isUser ? text::DeleteUser : text::DeleteFolder, path, {}, text::ConfirmCaption);
        if (answer != control::Yes)
            return answer;
        if (!IsUnlocked(folder.Path()))
            return Kept;
        const int data = isUser ? CUserManager::NoData : Users.ConfirmKillData(Parent, path, {});
        if (data == control::Cancel)
            return Cancelled;
        return Remove(folder, data == control::No) ? Deleted : Kept;
    }

private:
    uint32_t RunBelow(const TreeFolder& folder)
    {
        uint32_t all = Deleted;
        for (const FileInfo& child : host::ListFolder(folder.Path(), "*", host::ListKind::Folders)) {
            const uint32_t one = RunChild(folder, child);
            if (one == Cancelled)
                return Cancelled;
            if (one != Deleted)
                all = Kept;
        }
        return all;
    }

    uint32_t RunChild(const TreeFolder& folder, const FileInfo& info)
    {
        const TreeFolder child = folder.Child(info.Name);
        if (!child.IsValid() || info.Link) {
            Users.App.DoMessage(text::ForeignFolder, MsgType::Information, {folder.File(info.Name)});
            return Kept;
        }
        if (folder.Level() == FolderLevel::User && host::SameNoCase(info.Name, sysfolder::Templates)) {
            if (const uint32_t answer = Users.App.DoMessage(text::DeleteTemplates); answer != control::Yes)
                return answer;
        }
        return Users.MayEnter(Parent, child) ? Run(child) : Kept;
    }

    // False when the folder stays.
    bool Remove(const TreeFolder& folder, bool keepData)
    {
        const ZTWaitMessage wait(Parent, GetString(text::Deleting));
        for (const std::string& path : FilesExcept(folder.Path(), keepData ? _DataMask : "")) {
            if (!removeFile(path, true))
                return Fails(text::CannotDelete, path);
        }
        if (!Users.DeleteTemplate(folder.Path(), Files))
            return Fails(text::CannotDelete, folder.ShelfPath(Shelf::Templates));
        if (keepData)
            return false;
        return host::RemoveFolder(folder.Path()) == FileError::None || Fails(text::CannotDelete, folder.Path());
    }

    bool Fails(uint32_t message, const std::string& path)
    {
        Users.App.DoMessage(message, {path});
        return false;
    }

    CUserManager& Users;
    TWindow* Parent;
    FileManager& Files;
};

bool Delete(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    FileManager files({.StopOnError = true});
    return folder.Exists() && users.CloseMeetingIn(folder) && Deletion(users, parent, files).Run(folder) == Deleted;
}

} // namespace

bool CUserManager::DeleteTemplate(std::string_view folder, FileManager& files)
{
    const std::string templates = host::JoinPath(folder, sysfolder::Templates);
    if (folder.empty() || !_dirExists(templates))
        return true;
    files.SetSourceDir(templates);
    return files.DeleteFiles(FileFilter::All(), {}) && host::RemoveFolder(templates) == FileError::None;
}

uint32_t CUserManager::DeleteMaster(TWindow* parent, FileManager& files)
{
    if (WorkingModel.GetMasterName().empty())
        return Cancelled;
    return Deletion(*this, parent, files).Run(TreeFolder(WorkingModel).UpTo(FolderLevel::Meeting));
}

uint32_t CUserManager::DeleteSubMtg(TWindow* parent, FileManager& files)
{
    return WorkingModel.InSubMeeting() ? Deletion(*this, parent, files).Run(TreeFolder(WorkingModel)) : Cancelled;
}

bool CUserManager::DeleteMaster(TWindow* parent, std::string_view drive, std::string_view user,
                                std::string_view meeting)
{
    const TreeFolder folder = TreeFolder(drive).Child(user).Child(meeting);
    if (!Delete(*this, parent, folder))
        return false;
    RenameInIniAbove(folder, "");
    return true;
}

bool CUserManager::DeleteSubMtg(TWindow* parent, std::string_view drive, std::string_view user, std::string_view master,
                                std::string_view sub)
{
    const TreeFolder folder = TreeFolder(drive).Child(user).Child(master).Child(sub);
    if (!Delete(*this, parent, folder))
        return false;
    RenameInIniAbove(folder, "");
    return true;
}

bool CUserManager::DeleteUser(TWindow* parent, DriveBox& drives, std::string_view user)
{
    const TreeFolder folder = TreeFolder(drives.GetText()).Child(user);
    const std::string password = folder.IsValid() ? folder.OpenIni()->GetPassword() : "";
    if (!Delete(*this, parent, folder))
        return false;
    if (!IsPasswordUsed(password)) {
        Passwords.Remove(password);
        SavePasswords();
    }
    RenameInIniAbove(folder, "");
    return true;
}
