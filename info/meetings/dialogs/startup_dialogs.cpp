#include "info/meetings/dialogs/startup_dialogs.h"

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/workspace/files/ini_path_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace dialog {
constexpr uint32_t UserStart = 1958, MeetingStart = 1959, SystemStart = 1960;
}
namespace text {
constexpr uint32_t Agenda = 19645, Group = 19646, List = 19647, Question = 19648;
}

namespace {

constexpr uint32_t NoUserId = 6599, LastUserId = 6600, ThisUserId = 6601, UsersId = 6509, UsersLabelId = 6643;
constexpr uint32_t UserFrameId = 6547, NoMeetingId = 6736, LastMeetingId = 6737;
constexpr uint32_t MeetingFrameId = 6548, NothingId = 6602, LastUsedId = 6604, ToolId = 6605, ToolAndFileId = 6606;
constexpr uint32_t ToolsId = 6607, FilesId = 6608, ToolsLabelId = 6593, FilesLabelId = 6641;
constexpr uint32_t SubMeetingHelpId = 2004, MasterHelpId = 2005;

constexpr struct
{
    uint32_t Text;
    CMtgIni::Tool Tool;
} StartTools[] = {{text::Agenda, CMtgIni::Tool::Agenda},
                  {text::Group, CMtgIni::Tool::Group},
                  {text::List, CMtgIni::Tool::List},
                  {text::Question, CMtgIni::Tool::Question}};

// The dialog stays open when its choice could not be kept.
bool Kept(bool written, const CIniBase& ini)
{
    if (!written)
        DoMessage(text::CannotUseFile, {ini.GetIniPath()});
    return written;
}

} // namespace

StartupDlg::StartupDlg(TWindow* parent, CSysIni& ini)
    : ZTUserDlg(parent, dialog::SystemStart), Ini(ini), Users(this, UsersId, TreeFolder(ini.GetDataDrive()).Path())
{
}

void StartupDlg::SetupWindow()
{
    ZTUserDlg::SetupWindow();
    const StartUpMode mode = Ini.GetStartUpMode();
    ZTCheck(mode == StartUpMode::None ? NoUserId : mode == StartUpMode::StartUp ? ThisUserId : LastUserId, true);
    const int fixed = Users.FindEntryNoCase(Ini.GetUsr(StartUpMode::StartUp));
    Chosen = std::max(fixed < 0 ? Users.FindEntryNoCase(Ini.GetUsr(StartUpMode::LastUsed)) : fixed, 0);
    EnableUsers();
}

void StartupDlg::EnableUsers()
{
    const bool inUse = Users.GetCount() > 0 && ZTIsChecked(ThisUserId);
    Users.SetSelIndex(inUse ? Chosen : -1);
    Users.Enable(inUse);
    EnableItem(UsersLabelId, inUse);
}

void StartupDlg::EvCommand(uint32_t id, int code)
{
    if (id == UsersId && code == notice::Selected)
        Chosen = Users.GetSelIndex();
    else if (code == notice::Clicked)
        EnableUsers();
}

void StartupDlg::CmOk()
{
    const StartUpMode mode = ZTIsChecked(ThisUserId) ? StartUpMode::StartUp
                             : ZTIsChecked(NoUserId) ? StartUpMode::None
                                                     : StartUpMode::LastUsed;
    const std::string user = Users.GetSelString();
    if (Kept((user.empty() || Ini.SetUsr(StartUpMode::StartUp, user)) && Ini.SetStartUpMode(mode), Ini))
        ZTUserDlg::CmOk();
}

UsrStartDlg::UsrStartDlg(TWindow* parent, std::string_view user, CUsrIni& ini)
    : ZTUserDlg(parent, dialog::UserStart), Ini(ini)
{
    FillInTitle(*this, host::Upper(user));
    FillInTitle(*Item(UserFrameId), host::Upper(user));
}

void UsrStartDlg::SetupWindow()
{
    ZTUserDlg::SetupWindow();
    ZTCheck(Ini.GetStartUpMode() == StartUpMode::None ? NoMeetingId : LastMeetingId, true);
}

void UsrStartDlg::CmOk()
{
    // A user who names a fixed meeting keeps it.
    const bool opens = ZTIsChecked(LastMeetingId), changed = opens != (Ini.GetStartUpMode() != StartUpMode::None);
    if (!changed || Kept(Ini.SetStartUpMode(opens ? StartUpMode::LastUsed : StartUpMode::None), Ini))
        ZTUserDlg::CmOk();
}

MtgStartDlg::MtgStartDlg(TWindow* parent, std::string_view meeting, CMtgIni& ini)
    : ZTUserDlg(parent, dialog::MeetingStart), Ini(ini), Tools(this, ToolsId),
      Files(this, FilesId, host::FolderOf(ini.GetIniPath()))
{
    const std::string name = host::Upper(WithoutMasterExt(meeting));
    FillInTitle(*this, name);
    FillInTitle(*Item(MeetingFrameId), name);
    if (IsMasterName(meeting))
        HelpId = MasterHelpId;
    else if (host::Upper(ini.GetIniPath()).find(_MasterExt) != std::string::npos)
        HelpId = SubMeetingHelpId;
}

void MtgStartDlg::SetupWindow()
{
    ZTUserDlg::SetupWindow();
    const StartUpMode mode = Ini.GetStartUpMode();
    const CMtgIni::Tool active = Ini.GetActiveTool(StartUpMode::StartUp);
    for (const auto& [name, tool] : StartTools) {
        const int index = Tools.AddString(GetString(name));
        if (mode == StartUpMode::StartUp && tool == active)
            ToolIndex = index;
    }
    if (mode == StartUpMode::StartUp)
        StartFile = Ini.GetTool(active, mode);
    ZTCheck(mode == StartUpMode::None       ? NothingId
            : mode == StartUpMode::LastUsed ? LastUsedId
            : StartFile.empty()             ? ToolId
                                            : ToolAndFileId,
            true);
    ShowChoice();
}

void MtgStartDlg::ShowChoice()
{
    const bool withFile = ZTIsChecked(ToolAndFileId), withTool = withFile || ZTIsChecked(ToolId);
    Tools.SetSelIndex(withTool ? ToolIndex : -1);
    Tools.Enable(withTool);
    EnableItem(ToolsLabelId, withTool);
    Files.Enable(withFile);
    EnableItem(FilesLabelId, withFile);
    Files.ClearList();
    const int tool = IniPathManager::ToolOf(StartTools[ToolIndex].Tool);
    EnableItem(control::Ok, !withFile || Files.SetDirectory({}, host::SplitPath(StartFile).Name,
                                                            ToolExtension(tool, toolfile::Definition)));
}

void MtgStartDlg::EvCommand(uint32_t id, int code)
{
    const bool otherTool = id == ToolsId && code == notice::Selected && Tools.GetSelIndex() >= 0;
    if (otherTool)
        ToolIndex = Tools.GetSelIndex();
    if (otherTool || code == notice::Clicked)
        ShowChoice();
}

void MtgStartDlg::CmOk()
{
    constexpr StartUpMode fixed = StartUpMode::StartUp;
    const StartUpMode mode = ZTIsChecked(LastUsedId) ? StartUpMode::LastUsed
                             : Tools.IsEnabled()     ? fixed
                                                     : StartUpMode::None;
    const CMtgIni::Tool tool = StartTools[ToolIndex].Tool;
    bool written = StartFile.empty() || Ini.SetTool(Ini.GetActiveTool(fixed), fixed, "");
    if (mode == fixed)
        written &= Ini.SetActiveTool(tool, fixed) && Ini.SetTool(tool, fixed, Files.GetEntry(Files.GetSelIndex()));
    if (Kept(written && Ini.SetStartUpMode(mode), Ini))
        ZTUserDlg::CmOk();
}
