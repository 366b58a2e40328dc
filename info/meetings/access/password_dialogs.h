#pragma once
// The passwords of users, meetings and sub-meetings.

#include "info/meetings/access/secrets.h"
#include "info/meetings/dialogs/user_dialog_bases.h"

// Ends with OK once the password has been typed. `kindText` is the number of the word for that kind of folder.
class AllowEntryDlg : public ZTUserDlg
{
public:
    AllowEntryDlg(TWindow* parent, std::string_view stored, std::string_view folder, uint32_t kindText);
    void CmOk() override;

private:
    std::string Stored;
};

// For a folder that has a password.
class UpdateDlg : public ZTUserDlg
{
public:
    UpdateDlg(TWindow* parent, bool& lock, bool& remove);

    void SetupWindow() override;
    void CmOk() override;

private:
    bool &Lock, &Remove;
};

// For one that has none. `password` gets what was typed; it stays empty when only the lock was changed.
class PasswordDlg : public ZTUserDlg
{
public:
    PasswordDlg(TWindow* parent, std::string& password, const PasswordList& inForce, bool& lock);

    void SetupWindow() override;
    void CmOk() override;

private:
    bool IsAccepted();

    std::string& Password;
    const PasswordList& InForce;
    bool& Lock;
    TEdit Entry;
};

class PasswordValidator : public TValidator
{
public:
    explicit PasswordValidator(size_t shortest) : Shortest(shortest) {}

    bool IsValid(std::string_view text) override { return text.size() >= Shortest; }
    void Error(TEdit& edit) override;

private:
    size_t Shortest;
};
