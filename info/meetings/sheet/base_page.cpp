#include "info/meetings/sheet/base_page.h"

#include "info/meetings/sheet/select_page.h"
#include "info/meetings/sheet/user_dlg.h"

#include <algorithm>
#include <utility>

BasePage::BasePage(UserDlg& sheet, uint32_t templateId)
    : ZTUserPage(sheet, templateId), Owner(sheet), Users(sheet.Users)
{
}

ActionPage::ActionPage(UserDlg& sheet, uint32_t templateId, std::vector<uint32_t> actions)
    : BasePage(sheet, templateId), Actions(std::move(actions))
{
}

// Comes after each Apply, too.
bool ActionPage::SetActive(TNotify& notify)
{
    const bool entered = Owner.LastPage != this;
    if (std::exchange(BackToSelect, false) || (entered && !MayEnter())) {
        notify.GoToPage = Owner.SelectionPage().TemplateId();
        return true;
    }
    Owner.LastPage = this;
    Owner.EnableOk(false);
    Owner.SetDefaultButton(control::SheetApply);
    Changed();
    ChooseNoAction();
    Refresh(entered);
    return true;
}

bool ActionPage::KillActive(TNotify& notify)
{
    Changed(false);
    return BasePage::KillActive(notify);
}

bool ActionPage::Apply(TNotify&)
{
    if (!IsCurrent())
        return true;
    if (Action() == Actions.front())
        BackToSelect = true;
    else
        Run(Action());
    return true;
}

uint32_t ActionPage::Action() const
{
    const auto checked = std::ranges::find_if(Actions, [&](uint32_t id) { return ZTIsChecked(id); });
    return checked == Actions.end() ? Actions.front() : *checked;
}

void ActionPage::ChooseNoAction()
{
    ZTCheck(Actions.front(), true);
}

void ActionPage::DropDisabledAction()
{
    if (const TWindow* radio = Item(Action()); !radio->IsEnabled() || !radio->IsShown())
        ChooseNoAction();
}
