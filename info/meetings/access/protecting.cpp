/*
 * ProtectFolder reads a folder's password and lock from its ini, shows the dialog that fits, and
 * carries out what was chosen. The password list of the user manager must be loaded before the
 * stored password can be judged. Each change of a password goes to the list first and to the
 * folder's ini second.
 */
#include "info/meetings/access/protecting.h"

#include "core/app/base_app.h"
#include "info/meetings/access/password_dialogs.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"

namespace text {
constexpr uint32_t NoHash = 41006;
}

namespace {

// The list goes to the disk at once: a run that ends badly must not leave the folder open.
bool Store(CUserManager& users, CIniBase& ini, std::string_view password)
{
    const bool listed = users.SavePasswords();
    if (listed && ini.SetPassword(password))
        return true;
    // The message names the file that failed: the system ini for the list, otherwise the folder's
    // own.
    users.App.DoMessage(text::CannotUseFile, {listed ? ini.GetIniPath() : users.CurrentModel.SysIni()->GetIniPath()});
    return false;
}

bool SetPassword(CUserManager& users, CIniBase& ini, std::string_view typed)
{
    const std::string entry = users.Passwords.Add(typed);
    if (entry.empty())
        users.App.SysError(text::NoHash);
    return !entry.empty() && Store(users, ini, entry);
}

} // namespace

Protection ProtectFolder(CUserManager& users, TWindow* parent, const TreeFolder& folder)
{
    const std::unique_ptr<CIniBase> ini = folder.OpenIni();
    const std::optional<std::string> known = ini->GetPassword();
    if (!known || !users.LoadPasswords()) {
        users.App.DoMessage(text::CannotUseFile,
                            {known ? users.CurrentModel.SysIni()->GetIniPath() : ini->GetIniPath()});
        return Protection::NoNewPassword;
    }
    const std::string& stored = *known;
    // A password stored as typed that is no longer listed is not in force, so such a folder gets
    // the dialog for a new one.
    const bool hasOne = users.Passwords.InForce(stored), wasLocked = ini->GetFileLock();
    bool lock = wasLocked, remove = false;
    std::string typed;
    if ((hasOne ? UpdateDlg(parent, lock, remove).Execute()
                : PasswordDlg(parent, typed, users.Passwords, lock).Execute()) != control::Ok)
        return Protection::NoNewPassword;

    if (lock != wasLocked)
        LockFiles(folder, lock);
    // The ini must be emptied before the search, or this folder itself would count as a user of
    // the password. The entry leaves the list only when no other folder shares it.
    if (remove && Store(users, *ini, "") && !users.IsPasswordUsed(stored)) {
        users.Passwords.Remove(stored);
        users.SavePasswords();
    }
    return !typed.empty() && SetPassword(users, *ini, typed) ? Protection::NewPassword : Protection::NoNewPassword;
}
