// What the user manager asks before it lets somebody do or open something.

#include "core/app/base_app.h"
#include "info/meetings/access/access_dialogs.h"
#include "info/meetings/access/password_dialogs.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/user_manager.h"
#include "platform/host/files/paths.h"

#include <algorithm>
#include <functional>

namespace text {
constexpr uint32_t OfMeeting = 19603, OfUser = 19608;
}

void CUserManager::SetAccessLevel(eAccessLevel level)
{
    AccessLevel = level > eAccessLevel::Administrator ? eAccessLevel::Facilitator : level;
}

bool CUserManager::AllowAccess(eAccessLevel wanted, TWindow* parent)
{
    if (wanted <= AccessLevel)
        return true;
    CSysIni* ini = CurrentModel.SysIni();
    if (wanted > eAccessLevel::Administrator || !ini)
        return false;
    const int level = int(wanted);
    const std::string code = ini->GetLevel(level);
    if (AccessDlg(parent ? parent : App.MainWindow(), wanted, code).Execute() != control::Ok)
        return false;
    AccessLevel = wanted;
    // That of the installation is not ours to keep: it may change there.
    const bool own = TProfile(ini->GetIniPath()).GetString("Access", "Level" + std::to_string(level)) == code;
    if (const std::string hash = own && IsClearSecret(code) ? StoredSecret(code) : ""; !hash.empty())
        ini->SetLevel(level, hash);
    return true;
}

void CUserManager::ChooseAccessLevel(TWindow* parent)
{
    eAccessLevel chosen = AccessLevel;
    if (AccessLevelDlg(parent, chosen).Execute() == control::Ok && AllowAccess(chosen, parent))
        SetAccessLevel(chosen);
}

bool CUserManager::AskPassword(TWindow* parent, CIniBase& ini, std::string_view name, uint32_t kindText)
{
    if (AccessLevel >= eAccessLevel::Administrator)
        return true;
    const std::string stored = ini.GetPassword(), entry = Passwords.EntryOf(stored);
    if (entry.empty())
        return true;
    if (AllowEntryDlg(parent ? parent : App.MainWindow(), entry, name, kindText).Execute() != control::Ok)
        return false;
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
    if (folder.Level() == FolderLevel::Root || !folder.IsValid())
        return true;
    return AskPassword(parent, *folder.OpenIni(), folder.ShortName(),
                       folder.Level() == FolderLevel::User ? text::OfUser : text::OfMeeting);
}

bool CUserManager::ValidatePath(const CPathManager& path)
{
    const TreeFolder folder(path);
    return folder.Level() == FolderLevel::Root || (ValidatePath(folder.Parent().Model()) && MayEnter(nullptr, folder));
}

bool CUserManager::IsPasswordUsed(std::string_view stored) const
{
    const std::string entry = Passwords.EntryOf(stored);
    const std::function<bool(const TreeFolder&)> usedBelow = [&](const TreeFolder& folder) {
        return std::ranges::any_of(folder.Children(), [&](const TreeFolder& child) {
            return Passwords.EntryOf(child.OpenIni()->GetPassword()) == entry || usedBelow(child);
        });
    };
    return !entry.empty() && std::ranges::any_of(host::Drives(), [&](char drive) {
        return usedBelow(TreeFolder({&drive, 1}));
    });
}
