// PENDING(lead)
#include "info/settings/about_dialog.h"
#include "info/settings/dictionary_dialog.h"
#include "info/settings/look_feel/look_feel_sheet.h"
#include "info/settings/show_modes_sheet.h"
#include "info/settings/subsets/subset_sheet.h"
#include "info/settings/variables_sheet.h"
#include "info/toolfiles/file_manage.h"
#include "info/toolfiles/open_save_dialogs.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/toolfiles/roster_dialogs.h"
#include "info/toolfiles/templates/behavior_templates.h"
#include "info/toolfiles/templates/item_templates.h"
#include "info/toolfiles/templates/tool_templates.h"
#include "info/toolfiles/tool_backup.h"
#include "info/toolfiles/where_am_i.h"
std::optional<ToolFileChoice> RunOpenToolDlg(TWindow*, MtgDocManager&, std::span<const TDocTemplate* const>, int,
                                             std::string_view)
{
    return {};
}
std::optional<std::string> RunSaveToolDlg(TWindow*, MtgDocManager&, std::string_view, std::string_view,
                                          std::string_view)
{
    return {};
}
void RunWhereAmI(TWindow*, MtgDocManager&) {}
bool RunDataSets(TWindow*, PollingDoc&, bool)
{
    return false;
}
bool RunPollData(TWindow*, PollingDoc&, DataExists&, bool, BsePollSelectionMgr*)
{
    return false;
}
bool RunPicklistBeh(TWindow*, std::string_view, std::string&, bool&)
{
    return false;
}
bool RunEditExercise(TWindow*, EditFlags&)
{
    return false;
}
bool MeetingRosters(TWindow*, MtgDocManager&, bool)
{
    return false;
}
bool SetWildRoster(TWindow*, MtgDocManager&, int, std::string&)
{
    return false;
}
bool RunFileManage(TWindow*, MtgDocManager&)
{
    return false;
}
bool ToolBackup(TWindow*, MtgDocManager&, bool)
{
    return false;
}
bool CritTemplate(TWindow*, tWCHOICE0x04_tag&, tWPROMPT0x01_tag&, TemplateAction)
{
    return false;
}
bool QuestionTemplate(TWindow*, tWQUESTION0x01_tag&, TemplateAction, bool)
{
    return false;
}
bool GroupTemplate(TWindow*, tWQUESTION0x01_tag&, TemplateAction, bool)
{
    return false;
}
bool ToolTemplates(TWindow*, MtgDocManager&, bool)
{
    return false;
}
bool AgnTemplates(TWindow*, tWAGNTOPIC0x01_tag&, MtgDocManager&)
{
    return false;
}
bool RunTemplates(TWindow*, std::string&, tWBEHTEMPLATE_tag&, ToolSetDoc*)
{
    return false;
}
bool RunMtgbeh(tWMTGLOOKFEEL0x05_tag&, TWindow*)
{
    return false;
}
bool RunToolBehovr(TWindow*, ToolSetDoc&, uint32_t, uint32_t)
{
    return false;
}
bool RunMtgvar(tWVARIABLESET0x01_tag&, TWindow*, bool&)
{
    return false;
}
bool RunMtgshw(tWAPPMODE0x01_tag&, TWindow*)
{
    return false;
}
bool RunSubsetManage(ToolSetDoc&, TWindow*, bool)
{
    return false;
}
bool RunSubsetFilter(TWindow*, ToolSetDoc&, int&)
{
    return false;
}
void RunDictionaryDlg(TWindow*) {}
void RunAboutDlg(TWindow*, MtgDocManager&) {}
