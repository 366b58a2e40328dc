/*
 * These dialogs check the password of a folder, change its lock or remove its password, and take a
 * new password. Results go to the caller's variables only when OK is accepted, so a cancelled
 * dialog changes nothing. A new password passes three tests in turn: the repetition must agree,
 * the length must suffice, and one that is already listed needs the person's consent.
 */
#include "info/meetings/access/password_dialogs.h"

#include "core/app/base_app.h"
#include "platform/host/text.h"

namespace dialog {
constexpr uint32_t NewPassword = 1985, Update = 1986, AllowEntry = 1987;
}
namespace text {
constexpr uint32_t TooShort = 16146, WrongSecret = 16147, NotRepeated = 16148, RepeatedWrongly = 16149;
constexpr uint32_t OfMeeting = 19603, PasswordShared = 17649;
} // namespace text

namespace {

constexpr uint32_t PasswordId = 6667, AgainId = 6668, RemoveId = 6669, LockId = 6671;
constexpr size_t ShortestPassword = 6;

} // namespace

AllowEntryDlg::AllowEntryDlg(TWindow* parent, std::string_view stored, std::string_view folder, uint32_t kindText)
    : ZTUserDlg(parent, dialog::AllowEntry), Stored(stored)
{
    std::string kind = GetString(kindText);
    if (kindText == text::OfMeeting)
        kind.erase(0, 1);
    // The title set in the dialog is the pattern for the folder's name and kind.
    SetTitle(FormatText(Title(), {folder, kind}));
}

void AllowEntryDlg::CmOk()
{
    if (SecretMatches(Stored, GetItemText(PasswordId)))
        return ZTUserDlg::CmOk();
    DoMessage(text::WrongSecret);
    SetItemText(PasswordId, "");
    Item(PasswordId)->SetFocus();
}

UpdateDlg::UpdateDlg(TWindow* parent, bool& lock, bool& remove)
    : ZTUserDlg(parent, dialog::Update), Lock(lock), Remove(remove)
{
}

void UpdateDlg::SetupWindow()
{
    ZTUserDlg::SetupWindow();
    ZTCheck(LockId, Lock);
}

void UpdateDlg::CmOk()
{
    Lock = ZTIsChecked(LockId);
    Remove = ZTIsChecked(RemoveId);
    ZTUserDlg::CmOk();
}

PasswordDlg::PasswordDlg(TWindow* parent, std::string& password, const PasswordList& inForce, bool& lock)
    : ZTUserDlg(parent, dialog::NewPassword), Password(password), InForce(inForce), Lock(lock),
      Entry(this, PasswordId, MaxSecretLength)
{
}

void PasswordDlg::SetupWindow()
{
    ZTUserDlg::SetupWindow();
    ZTCheck(LockId, Lock);
}

// The entry is judged only here, so that Help and Cancel can be pressed while it is unfinished.
bool PasswordDlg::IsAccepted()
{
    const std::string typed = Entry.GetText();
    // Letter case is ignored here because it does not count when a password is checked later
    // either.
    if (!host::SameNoCase(typed, GetItemText(AgainId))) {
        DoMessage(text::RepeatedWrongly);
        return false;
    }
    // The length is tested first, so a password of five characters is refused before the question
    // about sharing can appear.
    return PasswordValidator(ShortestPassword).Valid(typed, Entry) &&
           (InForce.FindTyped(typed).empty() || BaseApp->UserOkCancel(text::PasswordShared) == control::Ok);
}

void PasswordDlg::CmOk()
{
    // A changed lock with both entries empty is a complete answer, and Password stays as it was.
    // With both empty and the lock unchanged, OK asks for a password instead.
    const bool lock = ZTIsChecked(LockId), onlyLock = lock != Lock && Entry.GetText().empty();
    if (onlyLock && GetItemText(AgainId).empty()) {
        Lock = lock;
        ZTUserDlg::CmOk();
    } else if (GetItemText(AgainId).empty()) {
        DoMessage(text::NotRepeated);
        Item(Entry.GetText().empty() ? PasswordId : AgainId)->SetFocus();
    } else if (IsAccepted()) {
        Password = Entry.GetText();
        Lock = lock;
        ZTUserDlg::CmOk();
    } else {
        // Both entries are emptied after a refusal, so the password has to be typed twice again.
        Entry.Clear();
        SetItemText(AgainId, "");
        Entry.SetFocus();
    }
}

void PasswordValidator::Error(TEdit&)
{
    DoMessage(text::TooShort, {Shortest});
}
