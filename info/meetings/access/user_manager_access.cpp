// What the user manager asks before it lets somebody do or open something.

#include "core/app/base_app.h"
#include "info/meetings/access/access_dialogs.h"
#include "info/meetings/access/password_dialogs.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>
#include <functional>

namespace text {
constexpr uint32_t OfMeeting = 19603, OfUser = 19608, PasswordUnread = 41017;
}

void CUserManager::SetAccessLevel(eAccessLevel level)
{
    // A number above the highest level falls back to Facilitator: 7 becomes 3, not 4.
    AccessLevel = level > eAccessLevel::Administrator ? eAccessLevel::Facilitator : level;
}

bool CUserManager::AllowAccess(eAccessLevel wanted, TWindow* parent)
{
    // Only a step upwards goes on to ask for a code.
    if (wanted <= AccessLevel)
        return true;
    CSysIni* ini = CurrentModel.SysIni();
    if (wanted > eAccessLevel::Administrator || !ini)
        return false;
    const int level = int(wanted);
    // No value means that the code could not be read, and access is refused. An empty one means
    // that none is set, and the dialog then asks only for OK.
    const std::optional<std::string> stored = ini->GetLevel(level);
    if (!stored) {
        App.DoMessage(text::CannotUseFile, {ini->GetIniPath()});
        return false;
    }
    const std::string& code = *stored;
    if (AccessDlg(parent ? parent : App.MainWindow(), wanted, code).Execute() != control::Ok)
        return false;
    AccessLevel = wanted;
    // That of the installation is not ours to keep: it may change there.
    const bool own = TProfile(ini->GetIniPath()).GetString("Access", "Level" + std::to_string(level)) == code;
    // A readable code is replaced by its hash once it has been typed correctly. If the hash fails,
    // the old code stays in the ini and goes on working.
    if (const std::string hash = own && IsClearSecret(code) ? StoredSecret(code) : ""; !hash.empty())
        ini->SetLevel(level, hash);
    return true;
}

void CUserManager::ChooseAccessLevel(TWindow* parent)
{
    eAccessLevel chosen = AccessLevel;
    // AllowAccess has already raised the level when a higher one was chosen. SetAccessLevel is
    // needed for the way down: from 3 to 1, AllowAccess agrees without asking and changes nothing.
    if (AccessLevelDlg(parent, chosen).Execute() == control::Ok && AllowAccess(chosen, parent))
        SetAccessLevel(chosen);
}

bool CUserManager::AskPassword(TWindow* parent, CIniBase& ini, std::string_view name, uint32_t kindText)
{
    if (AccessLevel >= eAccessLevel::Administrator)
        return true;
    const std::optional<std::string> stored = ini.GetPassword();
    if (!stored) {
        App.DoMessage(text::PasswordUnread, MsgType::Error, {ini.GetIniPath()});
        return false;
    }
    // If the list cannot be loaded, the stored text itself is asked for, so that a readable
    // password is not taken for one that is no longer in force.
    const std::string entry = LoadPasswords() ? Passwords.EntryOf(*stored) : *stored;
    if (entry.empty())
        return true;
    if (AllowEntryDlg(parent ? parent : App.MainWindow(), entry, name, kindText).Execute() != control::Ok)
        return false;
    // The folder held a readable password and the list has its hash. The list must be saved before
    // the ini takes the hash over; if that fails, the ini keeps what it had.
    if (stored != entry && SavePasswords()) // one of an old machine
        ini.SetPassword(entry);
    return true;
}

bool CUserManager::ValidateUser(CUsrIni& ini)
{
    return AskPassword(nullptr, ini, CurrentModel.GetUserName(), text::OfUser);
}

bool CUserManager::ValidateMtg(CMtgIni& ini, std::string_view name)
{
    return AskPassword(nullptr, ini, WithoutMasterExt(name), text::OfMeeting);
}

bool CUserManager::MayEnter(TWindow* parent, const TreeFolder& folder)
{
    // The root has no password to ask for, and an invalid folder is let through without being
    // remembered.
    if (folder.Level() == FolderLevel::Root || !folder.IsValid())
        return true;
    if (!AskPassword(parent, *folder.OpenIni(), folder.ShortName(),
                     folder.Level() == FolderLevel::User ? text::OfUser : text::OfMeeting))
        return false;
    // MayUse finds the folder here and does not ask again, whereas MayEnter itself asks at every
    // call.
    Entered.push_back(folder);
    return true;
}

bool CUserManager::MayUse(TWindow* parent, const TreeFolder& folder)
{
    // The parents come first, up to the root, so a refusal further up ends the matter before this
    // folder's password is asked. For a sub-meeting the order is user, meeting, sub-meeting.
    return folder.Level() == FolderLevel::Root ||
           (MayUse(parent, folder.Parent()) &&
            (std::ranges::find(Entered, folder) != Entered.end() || MayEnter(parent, folder)));
}

void CUserManager::AskPasswordAgain(const TreeFolder& folder)
{
    // Folders below this one are forgotten too, as they were entered by way of it.
    std::erase_if(Entered, [&](const TreeFolder& one) { return folder.Contains(one); });
}

// Whoever has the meeting open has given its passwords.
void CUserManager::ForgetEntered()
{
    Entered.clear();
    const MtgDocManager* manager = DocManager();
    // All three levels are entered again, because MayUse looks for each folder on the way up and
    // would ask for a missing one.
    for (FolderLevel level : {FolderLevel::User, FolderLevel::Meeting, FolderLevel::SubMeeting}) {
        if (manager && manager->IsMeetingOpen())
            Entered.push_back(TreeFolder(CurrentModel).UpTo(level));
    }
}

// Templates are there for whom their user shares them with. By way of the drive of the whole machine, or a link, the
// folder is the same.
bool MayUseFolder(TWindow* parent, std::string_view folder)
{
    CUserManager* users = CUserManager::Current();
    const CPathManager path(host::FromNativePath(host::NativePath(folder)));
    const bool shelf = host::SameNoCase(host::SplitPath(host::FullPath(folder)).Name, sysfolder::Templates);
    // Only a folder of a user below the data root is asked about; the tests before that let
    // everything else pass, as does a run without a user manager.
    return !users || shelf || path.GetUserName().empty() ||
           !host::SameNoCase(path.GetDataRootPath(), sysfolder::DataRoot) || users->MayUse(parent, TreeFolder(path));
}

bool CUserManager::ValidatePath(const CPathManager& path)
{
    const TreeFolder folder(path);
    // Unlike MayUse, this asks for each password on the path again, even if the folder was entered
    // before.
    return folder.Level() == FolderLevel::Root || (ValidatePath(folder.Parent().Model()) && MayEnter(nullptr, folder));
}

bool CUserManager::IsPasswordUsed(std::string_view stored) const
{
    // The password must still be listed when this is called, since a readable one has no entry
    // otherwise and would count as unused.
    const std::string entry = Passwords.EntryOf(stored);
    const std::function<bool(const TreeFolder&)> usedBelow = [&](const TreeFolder& folder) {
        std::vector<TreeFolder> children;
        // A folder that cannot be listed counts as using the password, so that an entry is not
        // dropped while a folder may still need it.
        return !folder.ListChildren(children) || std::ranges::any_of(children, [&](const TreeFolder& child) {
            const std::optional<std::string> password = child.OpenIni()->GetPassword();
            return !password || Passwords.EntryOf(*password) == entry || usedBelow(child); // it may be that one
        });
    };
    // The list serves the whole machine, so all drives are searched; the first folder found ends
    // the search.
    return !entry.empty() && std::ranges::any_of(host::Drives(), [&](char drive) {
        return usedBelow(TreeFolder({&drive, 1}));
    });
}
