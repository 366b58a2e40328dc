// Deleting walks down the tree and asks at every folder. Only who agrees to all of it sends the folder to the trash,
// whole; any other answer ends the questions and leaves everything where it was.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/files.h"
#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "platform/host/files/trees.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t DeleteTemplates = 17643, DeleteFolder = 17668, DeleteUser = 17669;
constexpr uint32_t Deleting = 41014;
} // namespace text

namespace {

constexpr uint32_t Deleted = control::Yes, Kept = control::No, Cancelled = control::Cancel;

bool Trash(zt5xbaseApp& app, const std::string& folder)
{
    const bool gone = host::TrashFolder(folder) == FileError::None;
    if (!gone)
        app.DoMessage(text::CannotDelete, {folder});
    return gone;
}

class Deletion
{
public:
    Deletion(CUserManager& users, TWindow* parent) : Users(users), Parent(parent) {}

    uint32_t Run(const TreeFolder& folder)
    {
        if (!folder.Exists() || folder.Level() == FolderLevel::Root)
            return Cancelled;
        const uint32_t answer = Ask(folder);
        if (answer != Deleted)
            return answer;
        const ZTWaitMessage wait(Parent, GetString(text::Deleting));
        return Trash(Users.App, folder.Path()) ? Deleted : Kept;
    }

private:
    uint32_t Ask(const TreeFolder& folder)
    {
        const bool isUser = folder.Level() == FolderLevel::User;
        if (isUser || folder.Level() == FolderLevel::Master) {
            if (const uint32_t below = AskBelow(folder); below != Deleted)
                return below;
        }
        const CPathManager path = folder.Model();
        const uint32_t answer =
            DoPathConfirm(Parent, isUser ? text::DeleteUser : text::DeleteFolder, path, {}, text::ConfirmCaption);
        if (answer != control::Yes)
            return answer;
        if (!IsUnlocked(folder.Path()))
            return Kept;
        const int votes = isUser ? CUserManager::NoData : Users.ConfirmKillData(Parent, path, {});
        return votes == CUserManager::NoData ? Deleted : uint32_t(votes);
    }

    uint32_t AskBelow(const TreeFolder& folder)
    {
        std::vector<TreeFolder> children;
        if (!folder.ListChildren(children)) { // some may have a password
            Users.App.DoMessage(text::CannotDelete, {folder.Path()});
            return Cancelled;
        }
        for (const TreeFolder& child : children) {
            if (const uint32_t answer = AskChild(child); answer != Deleted)
                return answer;
        }
        return Deleted;
    }

    uint32_t AskChild(const TreeFolder& child)
    {
        if (child.Level() != FolderLevel::SubMeeting && host::SameNoCase(child.Name(), sysfolder::Templates))
            return Users.App.DoMessage(text::DeleteTemplates);
        return Users.MayEnter(Parent, child) ? Ask(child) : Kept;
    }

    CUserManager& Users;
    TWindow* Parent;
};

bool Delete(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    return folder.Exists() && users.CloseMeetingIn(folder) && Deletion(users, parent).Run(folder) == Deleted;
}

} // namespace

bool CUserManager::DeleteTemplate(std::string_view folder)
{
    const std::string templates = host::JoinPath(folder, sysfolder::Templates);
    return folder.empty() || !_dirExists(templates) || Trash(App, templates);
}

uint32_t CUserManager::DeleteMaster(TWindow* parent)
{
    if (WorkingModel.GetMasterName().empty())
        return Cancelled;
    return Deletion(*this, parent).Run(TreeFolder(WorkingModel).UpTo(FolderLevel::Meeting));
}

uint32_t CUserManager::DeleteSubMtg(TWindow* parent)
{
    return WorkingModel.InSubMeeting() ? Deletion(*this, parent).Run(TreeFolder(WorkingModel)) : Cancelled;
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
    const std::string password = folder.IsValid() ? folder.OpenIni()->GetPassword().value_or("") : "";
    if (!Delete(*this, parent, folder))
        return false;
    if (!IsPasswordUsed(password)) {
        Passwords.Remove(password);
        SavePasswords();
    }
    RenameInIniAbove(folder, "");
    return true;
}
