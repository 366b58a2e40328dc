#pragma once

#include "info/meetings/access/access_level.h"
#include "info/meetings/dialogs/user_dialog_bases.h"

#include <vector>

class CUserManager;
class UserDlg;

// A page of the sheet "Users and meetings".
class BasePage : public ZTUserPage
{
public:
    BasePage(UserDlg& sheet, uint32_t templateId);

    virtual bool Applies() const = 0; // to the sheet's choice
    bool IsCurrent() const { return Sheet().CurrentPage() == this; }

protected:
    UserDlg& Owner;
    CUserManager& Users;
};

// One that offers actions as radio buttons. Apply runs the chosen one; the first leads back to the selection page.
class ActionPage : public BasePage
{
public:
    ActionPage(UserDlg& sheet, uint32_t templateId, std::vector<uint32_t> actions);

    bool SetActive(TNotify& notify) override;
    bool KillActive(TNotify& notify) override;
    bool Apply(TNotify& notify) override;
    void EvCommand(uint32_t id, int code) override {}

protected:
    virtual bool MayEnter() = 0;
    virtual void Refresh(bool entered) = 0; // else after an action
    virtual void Run(uint32_t action) = 0;

    void ChooseNoAction();
    void DropDisabledAction();
    bool BackToSelect = false;

private:
    uint32_t Action() const;

    const std::vector<uint32_t> Actions;
};
