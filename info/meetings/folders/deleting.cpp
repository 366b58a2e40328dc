// One question names all that lies in a folder, after the passwords in it were asked. Only Yes sends it to the trash,
// whole; any other answer leaves everything where it was.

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

#include <algorithm>

namespace text {
constexpr uint32_t DeleteFolder = 17668, DeleteUser = 17669;
constexpr uint32_t Deleting = 41014, GoesToo = 41053, VotesInside = 41054, ItsTemplates = 41055, ItsBackups = 41056;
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

std::string NameOf(const TreeFolder& folder)
{
    return host::SameNoCase(folder.Name(), sysfolder::Templates) ? GetString(text::ItsTemplates)
           : host::SameNoCase(folder.Name(), sysfolder::Backups) ? GetString(text::ItsBackups)
                                                                 : folder.ShortName();
}

std::string NamesIn(const TreeFolder& folder)
{
    std::string names;
    for (const TreeFolder& child : folder.Children()) {
        if (!host::ListFolder(child.Path()).empty())
            names += (names.empty() ? "" : ", ") + NameOf(child);
    }
    constexpr size_t longest = 800; // the buttons stay on the screen
    return names.size() <= longest ? names : names.substr(0, names.rfind(", ", longest)) + ", ...";
}

// False when the person may not enter it all, or the disk does not tell it all.
bool MayUseAll(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    std::vector<TreeFolder> children;
    if (!folder.ListChildren(children)) {
        users.App.DoMessage(text::CannotDelete, {folder.Path()});
        return false;
    }
    return users.MayUse(parent, folder) &&
           std::ranges::all_of(children, [&](const TreeFolder& child) { return MayUseAll(users, parent, child); });
}

// It, or one below.
bool HoldsVotes(const CUserManager& users, const TreeFolder& folder)
{
    return users.HasData(folder.Path()) ||
           std::ranges::any_of(folder.Children(), [&](const TreeFolder& child) { return HoldsVotes(users, child); });
}

uint32_t SendToTrash(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    if (!folder.Exists() || folder.Level() == FolderLevel::Root)
        return Cancelled;
    const uint32_t question = folder.Level() == FolderLevel::User ? text::DeleteUser : text::DeleteFolder;
    if (const uint32_t answer = users.ConfirmGoing(parent, folder, question); answer != control::Yes)
        return answer;
    if (!users.CloseMeetingIn(folder))
        return Kept;
    const ZTWaitMessage wait(parent, GetString(text::Deleting));
    return Trash(users.App, folder.Path()) ? Deleted : Kept;
}

} // namespace

uint32_t CUserManager::ConfirmGoing(TWindow* parent, const TreeFolder& folder, uint32_t question)
{
    if (!AllowAccess(eAccessLevel::Facilitator, parent) || !MayUseAll(*this, parent, folder) || !IsUnlocked(folder))
        return Kept;
    const std::string names = NamesIn(folder);
    const std::string more = (names.empty() ? "" : FormatText(GetString(text::GoesToo), {names})) +
                             (HoldsVotes(*this, folder) ? GetString(text::VotesInside) : "");
    return DoPathConfirm(parent, question, folder.Model(), {more}, text::ConfirmCaption);
}

bool CUserManager::DeleteTemplate(std::string_view folder)
{
    const std::string templates = host::JoinPath(folder, sysfolder::Templates);
    return folder.empty() || !_dirExists(templates) || Trash(App, templates);
}

uint32_t CUserManager::DeleteMaster(TWindow* parent)
{
    if (WorkingModel.GetMasterName().empty())
        return Cancelled;
    return SendToTrash(*this, parent, TreeFolder(WorkingModel).UpTo(FolderLevel::Meeting));
}

uint32_t CUserManager::DeleteSubMtg(TWindow* parent)
{
    return WorkingModel.InSubMeeting() ? SendToTrash(*this, parent, TreeFolder(WorkingModel)) : Cancelled;
}

bool CUserManager::DeleteMaster(TWindow* parent, std::string_view drive, std::string_view user,
                                std::string_view meeting)
{
    const TreeFolder folder = TreeFolder(drive).Child(user).Child(meeting);
    if (SendToTrash(*this, parent, folder) != Deleted)
        return false;
    RenameInIniAbove(folder, "");
    return true;
}

bool CUserManager::DeleteSubMtg(TWindow* parent, std::string_view drive, std::string_view user, std::string_view master,
                                std::string_view sub)
{
    const TreeFolder folder = TreeFolder(drive).Child(user).Child(master).Child(sub);
    if (SendToTrash(*this, parent, folder) != Deleted)
        return false;
    RenameInIniAbove(folder, "");
    return true;
}

bool CUserManager::DeleteUser(TWindow* parent, DriveBox& drives, std::string_view user)
{
    const TreeFolder folder = TreeFolder(drives.GetText()).Child(user);
    const std::string password = folder.IsValid() ? folder.OpenIni()->GetPassword().value_or("") : "";
    if (SendToTrash(*this, parent, folder) != Deleted)
        return false;
    if (!IsPasswordUsed(password)) {
        Passwords.Remove(password);
        SavePasswords();
    }
    RenameInIniAbove(folder, "");
    return true;
}
