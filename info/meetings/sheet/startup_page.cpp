#include "info/meetings/sheet/startup_page.h"

#include "core/app/base_app.h"
#include "info/meetings/access/access_dialogs.h"
#include "info/meetings/dialogs/location_dialog.h"
#include "info/meetings/dialogs/startup_dialogs.h"
#include "info/meetings/sheet/user_dlg.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/settings/dictionary_dialog.h"

namespace dialog {
constexpr uint32_t StartupPage = 1997;
}
namespace text {
constexpr uint32_t ForEverybody = 19610;
}

namespace {

constexpr uint32_t StartUserId = 6726, LocationsId = 6728, NoneId = 6729, CodesId = 6730, DictionariesId = 6741;
constexpr uint32_t HeadId = 6731;

} // namespace

StartupPage::StartupPage(UserDlg& sheet)
    : ActionPage(sheet, dialog::StartupPage, {NoneId, StartUserId, LocationsId, CodesId, DictionariesId})
{
}

bool StartupPage::Applies() const
{
    return Owner.Choice.Level() != FolderLevel::Root && Users.CurrentModel.SysIni();
}

bool StartupPage::MayEnter()
{
    return Users.AllowAccess(eAccessLevel::Administrator, &Owner);
}

void StartupPage::Refresh(bool)
{
    SetItemText(HeadId, GetString(text::ForEverybody));
}

void StartupPage::Run(uint32_t action)
{
    CSysIni& ini = *Users.CurrentModel.SysIni();
    if (action == StartUserId)
        StartupDlg(&Owner, ini).Execute();
    else if (action == LocationsId)
        LocationDlg(&Owner, ini).Execute();
    else if (action == CodesId)
        DoAccess();
    else if (action == DictionariesId)
        RunDictionaryDlg(&Owner);
}

void StartupPage::DoAccess()
{
    CSysIni& ini = *Users.CurrentModel.SysIni();
    AccessCodeDlg::Codes codes;
    for (int level = 2; size_t(level) < codes.size() + 2; ++level) {
        const std::optional<std::string> code = ini.GetLevel(level);
        if (!code)
            return (void)DoMessage(text::CannotUseFile, {ini.GetIniPath()});
        codes[size_t(level) - 2] = *code;
    }
    if (AccessCodeDlg(&Owner, codes).Execute() == control::Ok &&
        !(ini.SetLevel2(codes[0]) && ini.SetLevel3(codes[1]) && ini.SetLevel4(codes[2])))
        DoMessage(text::CannotUseFile, {ini.GetIniPath()});
}
