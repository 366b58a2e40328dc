/*
 * Follows the path from user to meeting to sub-meeting, keeps the ini object of each level beside
 * its name, and works out what opens at the start. InitCrvSys has to succeed before UsrStartup,
 * which reads the user from the system's ini; the user's ini then names the meeting, and the
 * meeting's ini the sub-meeting and the tool file. Moving to another user or meeting first clears
 * the levels below. Tool settings are read and written through MtgIni, which picks the ini of the
 * innermost open level and is null without one.
 */
#include "info/workspace/files/ini_path_manager.h"

#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace {

constexpr StartUpMode bothModes[] = {StartUpMode::StartUp, StartUpMode::LastUsed};

template <class Ini>
std::unique_ptr<Ini> IniIn(const std::string& folder, std::string_view name)
{
    // Without a folder there is no object, because the bare file name would point into the current
    // directory.
    return folder.empty() ? nullptr : std::make_unique<Ini>(folder + std::string(name));
}

// Where an ini names `old` as what opens at the start, or as last used, it names `name` from now on.
template <class Ini>
bool Replace(Ini* ini, std::string (Ini::*get)(StartUpMode) const, bool (Ini::*set)(StartUpMode, std::string_view),
             std::string_view old, std::string_view name)
{
    // Without an ini or an old name there is nothing to do, and that counts as success. The test
    // for an empty `old` matters: it would match each empty entry and fill in `name`. Both modes
    // are tried even if the first write fails.
    bool written = true;
    for (StartUpMode mode : bothModes)
        if (ini && !old.empty() && host::SameNoCase((ini->*get)(mode), old))
            written &= (ini->*set)(mode, name);
    return written;
}

// The answer tells whether there is an ini, not whether the tool could be written.
bool CompleteLastTool(CMtgIni* ini)
{
    if (ini && !ini->HasActiveTool(StartUpMode::LastUsed))
        ini->SetActiveTool(CMtgIni::Tool::List, StartUpMode::LastUsed);
    return ini != nullptr;
}

} // namespace

IniPathManager::IniPathManager() : StartTool(tool::List) {}

IniPathManager::IniPathManager(std::string_view programFolder) : ProgramFolder(programFolder), StartTool(tool::List)
{
    SetDrive(host::SplitPath(programFolder).Drive);
}

IniPathManager::~IniPathManager() = default;

CMtgIni* IniPathManager::MtgIni() const
{
    // A sub-meeting whose ini was not made gives null and does not fall back on the master's,
    // whose settings belong to another level.
    if (InSubMeeting())
        return Sub.get();
    return GetMasterName().empty() ? nullptr : Master.get();
}

bool IniPathManager::InitCrvSys()
{
    const std::string folder = host::JoinPath(ProgramFolder, "SYSTEM");
    Sys = std::make_unique<CSysIni>(host::JoinPath(folder, _SysIni));
    // The object is dropped when folder or file cannot be made, so a Sys that is set means that
    // its file was there. The Make functions below differ: they keep the object and only answer
    // false.
    if (!ZTMakeDirectory(folder) || !Sys->Create())
        Sys.reset();
    return Sys != nullptr;
}

// The start.

bool IniPathManager::Missing(std::string folder, std::string_view ini)
{
    // `ini` is the file that named the lost folder, one level above it: the system's for a user,
    // the user's for a meeting. Returns false so that callers can leave with it.
    MissingPath = std::move(folder);
    MissingIni = ini;
    return false;
}

bool IniPathManager::UsrStartup()
{
    // Cleared first, so that after a false an empty MissingPath means that nothing was set to
    // open, and a filled one that the folder named there was not found.
    MissingPath = MissingIni = {};
    if (!Sys)
        return false;
    const std::string drive = Sys->GetDataDrive();
    const std::string user = Sys->GetUsr(Sys->GetStartUpMode());
    Init();
    Usr.reset();
    ClearMeetingLevels();
    // If the data drive is absent, the program's own drive is used.
    SetDrive(_drvExists(drive[0]) ? drive : host::SplitPath(ProgramFolder).Drive);
    if (user.empty())
        return false;
    if (!SetUserName(user) || !host::FolderExists(GetUserPath())) {
        // The name is taken back before the path is put together, so no half-opened user remains.
        SetUserName({});
        return Missing(GetDataPath(true) + user, _SysIni);
    }
    MakeUsrIni();
    // An archive ends the start here with true and no meeting opened, because the folder must be
    // restored first.
    return HoldsOwnArchive(GetUserPath()) || MtgStartup();
}

bool IniPathManager::MtgStartup()
{
    MissingPath = MissingIni = {};
    ClearMeetingLevels();
    const std::string meeting = Usr ? Usr->GetInitMtg() : "";
    if (meeting.empty())
        return false;
    if (!SetMasterName(meeting) || !IsValidMaster()) {
        SetMasterName({});
        return Missing(GetUserPath(true) + meeting, _UsrIni);
    }
    MakeMasterIni();
    // A sub-meeting is looked up only in a consolidated meeting. If its folder is lost the answer
    // is false, but the meeting itself stays set.
    if (const std::string part = IsConsolidated() ? Master->GetInitSubMtg() : ""; !part.empty()) {
        if (!SetSubMeetingName(part) || !IsValidSubMeeting()) {
            SetSubMeetingName({});
            return Missing(GetMasterPath(true) + part, _MtgIni);
        }
        MakeSubIni();
    }
    // Comes last, since it reads the ini of the level reached by now. Having no tool file does not
    // make the start fail.
    GetStartToolFile();
    return true;
}

// The levels and their files.

void IniPathManager::ClearMeetingLevels()
{
    // Names and ini objects go together, so that no ini outlives the level it belongs to.
    // StartTool keeps its value.
    SetMasterName({});
    SetSubMeetingName({});
    Master.reset();
    Sub.reset();
    StartFile.clear();
}

bool IniPathManager::SetUser(std::string_view user, std::string_view drive)
{
    const std::string name(user), onDrive(drive); // they may be this model's own
    if (!onDrive.empty())
        SetDrive(onDrive);
    ClearMeetingLevels();
    // The answer is about the name alone; whether the ini could be made is not reported.
    const bool named = SetUserName(name);
    MakeUsrIni();
    return named;
}

bool IniPathManager::SetMaster(std::string_view user, std::string_view meeting, std::string_view drive)
{
    // Copied before SetUser clears the levels, because the argument may be a view of this object's
    // own meeting name. SetSubMtg copies for the same reason.
    const std::string name(meeting);
    if (!SetUser(user, drive) || !SetMasterName(name))
        return false;
    MakeMasterIni();
    return true;
}

bool IniPathManager::SetSubMtg(std::string_view user, std::string_view meeting, std::string_view subMeeting,
                               std::string_view drive)
{
    const std::string name(subMeeting);
    if (!SetMaster(user, meeting, drive) || !SetSubMeetingName(name))
        return false;
    MakeSubIni();
    return true;
}

bool IniPathManager::MakeUsrIni()
{
    Usr = IniIn<CUsrIni>(GetUserPath(true), _UsrIni);
    return Usr && Usr->Create();
}

bool IniPathManager::MakeMasterIni()
{
    Master = IniIn<CMtgIni>(GetMasterPath(true), _MtgIni);
    return Master && Master->Create();
}

bool IniPathManager::MakeSubIni()
{
    Sub = IniIn<CMtgIni>(GetSubMeetingPath(true), _MtgIni);
    return Sub && Sub->Create();
}

void IniPathManager::UpdateIniPaths()
{
    // The user's ini is only pointed at its new path; those of the meetings are also created if
    // they are missing.
    Usr = IniIn<CUsrIni>(GetUserPath(true), _UsrIni);
    MakeMasterIni();
    MakeSubIni();
}

bool IniPathManager::UpdateMasterIni()
{
    // While a sub-meeting of a consolidated meeting has its ini, the master's is left alone and
    // the answer is false.
    return !(IsConsolidated() && Sub) && CompleteLastTool(Master.get());
}

bool IniPathManager::UpdateSubMtgIni()
{
    return CompleteLastTool(Sub.get());
}

void IniPathManager::NullMaster()
{
    // Must come before the levels are cleared, which would take away both the name to look for and
    // its path.
    Replace(Usr.get(), &CUsrIni::GetMtg, &CUsrIni::SetMtg, GetMasterName(), "");
    ClearMeetingLevels();
}

void IniPathManager::NullSubMtg()
{
    Replace(Master.get(), &CMtgIni::GetSubMtg, &CMtgIni::SetSubMtg, GetSubMeetingName(), "");
    ClearSubMtg();
    Sub.reset();
}

void IniPathManager::ClearSubMtg()
{
    // Only the name goes; NullSubMtg drops the ini object as well.
    SetSubMeetingName({});
}

bool IniPathManager::RenameUser(const CPathManager& old, const CPathManager& renamed)
{
    // The system's ini names a user without a drive and means the data drive. A user of the same
    // name on another drive must not change that entry, so this succeeds without a write.
    return !Sys || renamed.GetDrive() != Sys->GetDataDrive() ||
           Replace(Sys.get(), &CSysIni::GetUsr, &CSysIni::SetUsr, old.GetUserName(), renamed.GetUserName());
}

bool IniPathManager::RenameMaster(std::string_view old)
{
    // The manager must already be on the new name, which is what gets written in place of `old`.
    return Replace(Usr.get(), &CUsrIni::GetMtg, &CUsrIni::SetMtg, old, GetMasterName());
}

bool IniPathManager::RenameSubMtg(std::string_view old)
{
    return Replace(Master.get(), &CMtgIni::GetSubMtg, &CMtgIni::SetSubMtg, old, GetSubMeetingName());
}

bool IniPathManager::SetTemplateUsr(std::string_view user)
{
    return Usr && Usr->SetTemplateUser(user);
}

// The tool file.

CMtgIni::Tool IniPathManager::GetToolType(int tool)
{
    using Tool = CMtgIni::Tool;
    // The list is not tried, because it is also the answer for a tool that has no counterpart
    // here.
    for (Tool one : {Tool::Group, Tool::Question, Tool::Agenda, Tool::Roster})
        if (ToolOf(one) == tool)
            return one;
    return Tool::List;
}

int IniPathManager::ToolOf(CMtgIni::Tool tool)
{
    // In the order of the enum, whose number is the index. Active, with 6, lies outside and gives
    // the list.
    constexpr int tools[] = {tool::Group, tool::Question, tool::List, tool::Agenda, tool::Roster};
    return size_t(tool) < std::size(tools) ? tools[size_t(tool)] : int(tool::List);
}

bool IniPathManager::GetStartToolFile()
{
    const CMtgIni* ini = MtgIni();
    return GetToolFile(ini ? ToolOf(ini->GetActiveTool(ini->GetStartUpMode())) : int(tool::List));
}

bool IniPathManager::GetToolFile(int tool)
{
    // The way there and back turns an unknown tool into the list, so that StartTool fits the file
    // read below.
    StartTool = ToolOf(GetToolType(tool));
    StartFile = MtgIni() ? MtgIni()->GetInitTool(GetToolType(tool)) : "";
    return !StartFile.empty();
}

void IniPathManager::SetToolFile(std::string_view name)
{
    StartFile = std::string(name);
    // A name with an unknown extension is kept, but StartTool stays as it was.
    if (const int tool = GetToolId(host::SplitPath(StartFile).Ext); tool != tool::None)
        StartTool = tool;
}

std::string IniPathManager::GetCurrent(int tool) const
{
    return MtgIni() ? MtgIni()->GetCur(GetToolType(tool)) : "";
}

bool IniPathManager::SetCurrent(int tool, std::string_view file)
{
    // False means either that no meeting is open or that the write failed; the getters answer an
    // empty text without a meeting.
    return MtgIni() && MtgIni()->SetCur(GetToolType(tool), file);
}

bool IniPathManager::GetFileInfo(std::string_view name, tWFILEINFO_tag& info, int& dataSet) const
{
    return MtgIni() && MtgIni()->GetFile(name, info, dataSet);
}

bool IniPathManager::SaveFileInfo(const tWFILEINFO_tag& info, int dataSet)
{
    return MtgIni() && MtgIni()->SaveFile(info, dataSet);
}

std::string IniPathManager::GetActiveRoster() const
{
    return MtgIni() ? MtgIni()->GetActiveRoster() : "";
}

bool IniPathManager::SetActiveRoster(std::string_view name)
{
    return MtgIni() && MtgIni()->SetActiveRoster(name);
}
