// Deleting walks down the tree and asks at every folder. What goes, goes to the trash. Where something is kept, so is
// each folder above it.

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
constexpr uint32_t DeleteTemplates = 17643, DeleteFolder = 17668, DeleteUser = 17669, Deleting = 41014;
} // namespace text

namespace {

// The results share their values with the dialog answers, so a person's No or Cancel can be handed
// up the tree as it is.
constexpr uint32_t Deleted = control::Yes, Kept = control::No, Cancelled = control::Cancel;

bool Trash(zt5xbaseApp& app, const std::string& folder)
{
    const bool gone = host::TrashFolder(folder) == FileError::None;
    if (!gone)
        app.DoMessage(text::CannotDelete, {folder});
    return gone;
}

// False when the person may not enter it all, or the disk does not tell it all.
bool MayUseAll(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    // ListChildren is used rather than Children because it can report failure. A folder that
    // cannot be listed must not pass for an empty one, or locked-off content would go with it
    // unasked.
    std::vector<TreeFolder> children;
    if (!folder.ListChildren(children)) {
        users.App.DoMessage(text::CannotDelete, {folder.Path()});
        return false;
    }
    // The folder comes before its children, and the first refusal ends the walk.
    return users.MayUse(parent, folder) &&
           std::ranges::all_of(children, [&](const TreeFolder& child) { return MayUseAll(users, parent, child); });
}

// Asks about those of each folder in it, too.
uint32_t ConfirmVotesGoing(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    // Deepest folders are asked about first. The first answer other than Yes is handed up at once,
    // and the folders above it are not asked about.
    for (const TreeFolder& child : folder.Children())
        if (const uint32_t answer = ConfirmVotesGoing(users, parent, child); answer != control::Yes)
            return answer;
    const int answer = users.ConfirmKillData(parent, folder.Model(), {});
    // A folder without votes counts as a Yes, so that it does not stop the walk.
    return answer == CUserManager::NoData ? control::Yes : uint32_t(answer);
}

uint32_t Delete(CUserManager& users, TWindow* parent, const TreeFolder& folder);

uint32_t DeleteThoseIn(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    // One Kept is remembered while the other children still get their turn; a Cancel ends the loop
    // at once. With three children answered Yes, No, Yes, the first and third are gone and the
    // result is Kept, so the parent stays.
    uint32_t all = Deleted;
    for (const TreeFolder& child : folder.Children()) {
        const bool templates =
            folder.Level() == FolderLevel::User && host::SameNoCase(child.Name(), sysfolder::Templates);
        // The user's templates get a question of their own first. A No counts as Kept without
        // Delete being called, and so keeps the user's folder as well.
        const uint32_t asked = templates ? users.App.DoMessage(text::DeleteTemplates) : control::Yes;
        const uint32_t one = asked == control::Yes ? Delete(users, parent, child) : asked;
        if (one == Cancelled)
            return Cancelled;
        if (one != Deleted)
            all = Kept;
    }
    return all;
}

uint32_t Delete(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    const bool isUser = folder.Level() == FolderLevel::User;
    // The root is never deleted. For it, as for a missing folder, the answer is Cancelled, which
    // also ends a walk that has come this far.
    if (!folder.Exists() || folder.Level() == FolderLevel::Root)
        return Cancelled;
    // Users and master meetings are emptied child by child before they are asked about themselves.
    // Other folders have no such children and go straight to the question.
    if (isUser || folder.Level() == FolderLevel::Master)
        if (const uint32_t below = DeleteThoseIn(users, parent, folder); below != Deleted)
            return below;
    if (const uint32_t answer = users.ConfirmGoing(parent, folder, isUser ? text::DeleteUser : text::DeleteFolder);
        answer != control::Yes)
        return answer;
    // A meeting that stays open keeps its folder, and Kept then holds back each folder above it
    // too.
    if (!users.CloseMeetingIn(folder))
        return Kept;
    const ZTWaitMessage wait(parent, GetString(text::Deleting));
    return Trash(users.App, folder.Path()) ? Deleted : Kept;
}

} // namespace

// Where its votes shall stay, all of it does: they are of no use without their questions.
uint32_t CUserManager::ConfirmGoing(TWindow* parent, const TreeFolder& folder, uint32_t question)
{
    // Missing rights end the whole deletion, while a locked folder is merely kept, so that its
    // neighbours can still be asked about.
    if (!AllowAccess(eAccessLevel::Facilitator, parent) || !MayUseAll(*this, parent, folder))
        return Cancelled;
    if (!IsUnlocked(folder))
        return Kept;
    const uint32_t answer = DoPathConfirm(parent, question, folder.Model(), {}, text::ConfirmCaption);
    // The votes are asked about only after a Yes to the folder itself.
    return answer == control::Yes ? ConfirmVotesGoing(*this, parent, folder) : answer;
}

bool CUserManager::DeleteTemplate(std::string_view folder)
{
    const std::string templates = host::JoinPath(folder, sysfolder::Templates);
    // An empty name or a missing templates folder is a success, as there is nothing to remove.
    return folder.empty() || !_dirExists(templates) || Trash(App, templates);
}

uint32_t CUserManager::DeleteMaster(TWindow* parent)
{
    if (WorkingModel.GetMasterName().empty())
        return Cancelled;
    return Delete(*this, parent, TreeFolder(WorkingModel).UpTo(FolderLevel::Meeting));
}

uint32_t CUserManager::DeleteSubMtg(TWindow* parent)
{
    // Outside a sub-meeting the model would name the folder above it, which must not be deleted in
    // its place.
    return WorkingModel.InSubMeeting() ? Delete(*this, parent, TreeFolder(WorkingModel)) : Cancelled;
}

bool CUserManager::DeleteMaster(TWindow* parent, std::string_view drive, std::string_view user,
                                std::string_view meeting)
{
    const TreeFolder folder = TreeFolder(drive).Child(user).Child(meeting);
    if (Delete(*this, parent, folder) != Deleted)
        return false;
    // The ini above is changed only once the folder is really gone; after Kept or Cancelled its
    // entry must stay.
    RenameInIniAbove(folder, "");
    return true;
}

bool CUserManager::DeleteSubMtg(TWindow* parent, std::string_view drive, std::string_view user, std::string_view master,
                                std::string_view sub)
{
    const TreeFolder folder = TreeFolder(drive).Child(user).Child(master).Child(sub);
    if (Delete(*this, parent, folder) != Deleted)
        return false;
    RenameInIniAbove(folder, "");
    return true;
}

bool CUserManager::DeleteUser(TWindow* parent, DriveBox& drives, std::string_view user)
{
    const TreeFolder folder = TreeFolder(drives.GetText()).Child(user);
    // Read before the deletion, since the ini goes to the trash with the folder.
    const std::string password = folder.IsValid() ? folder.OpenIni()->GetPassword().value_or("") : "";
    if (Delete(*this, parent, folder) != Deleted)
        return false;
    // Several users may share a password, so it leaves the list only when no one uses it any more.
    // That is asked after the folder has gone.
    if (!IsPasswordUsed(password)) {
        Passwords.Remove(password);
        SavePasswords();
    }
    RenameInIniAbove(folder, "");
    return true;
}
