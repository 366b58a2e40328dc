// The document manager: a run, its meetings, and their settings.

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/app/view_frame.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "core/util/installation.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/meeting/screen_colors.h"
#include "info/meetings/sheet/run_user_dlg.h"
#include "info/meetings/user_manager.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/decoration.h"
#include "info/toolfiles/convert_files.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/manager/manager_details.h"
#include "info/workspace/manager/single_modes.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t WhatNext = 48040, SettingsUnusable = 49100;
constexpr uint32_t FolderNotMade = 14916, SettingsNotSaved = 17148, MeetingNotOpened = 19634, NoMeeting = 29003;
constexpr uint32_t SourceIsNotKeypads = 29123, StartFileGone = 40005, RecentFileGone = 40006, NotesStillOpen = 40007;
constexpr uint32_t FromKeypads = 40031, FromKeyboard = 40032, FromSimulation = 40033;
} // namespace text

namespace {

using File = MeetingSettings::File;

constexpr int manyViews = 100;

std::string NameOfSource(int32_t source)
{
    switch (source) {
    case DataSource::Keypads:
        return GetString(text::FromKeypads);
    case DataSource::Keyboard:
        return GetString(text::FromKeyboard);
    case DataSource::Simulation:
        return GetString(text::FromSimulation);
    default:
        return {};
    }
}

void Choose(IniPathManager& paths, const CPathManager& meeting)
{
    paths.SetDataRootPath(meeting.GetDataRootPath());
    if (meeting.InSubMeeting())
        paths.SetSubMtg(meeting.GetUserName(), meeting.GetMasterName(), meeting.GetSubMeetingName(),
                        meeting.GetDrive());
    else
        paths.SetMaster(meeting.GetUserName(), meeting.GetMasterName(), meeting.GetDrive());
}

} // namespace

bool TellUnless(bool saved, const std::string& settingsPath)
{
    if (!saved)
        BaseApp->DoMessage(text::SettingsNotSaved, MsgType::Error, {settingsPath});
    return saved;
}

IniPathManager& MtgDocManager::Paths() const
{
    return UserManager->CurrentModel;
}

CMtgIni* MtgDocManager::MtgIni() const
{
    return Paths().MtgIni();
}

std::string MtgDocManager::DataFolder() const
{
    return UserManager->GetCurrentPath();
}

bool MtgDocManager::IsInOpenMeeting(std::string_view path) const
{
    const std::string folder = host::FolderOf(host::FullPath(path));
    return MeetingOpen && (host::SameNoCase(folder, Own->Opened.GetPath(true)) ||
                           host::SameNoCase(folder, Own->Opened.GetMasterPath(true)));
}

bool MtgDocManager::LiesInMeeting(std::string_view path) const
{
    const std::string folder = host::FolderOf(host::FullPath(path));
    const CPathManager meeting(folder);
    return IsInOpenMeeting(path) ||
           (meeting.IsValidMaster() && host::SameNoCase(TreeFolder(meeting).Path() + '\\', folder));
}

// The start of a run.

bool MtgDocManager::Init()
{
    if (!UserManager->InitSystem()) {
        App.DoMessage(text::FolderNotMade, {App.GetStartupPath() + "SYSTEM"});
        return false;
    }
    // The converters find the program's folders there.
    if (const std::string& program = App.GetStartupPath(); !InstallationValue("InstallDir")) {
        SetInstallationValue("InstallDir", program.substr(0, program.size() - 1));
        SetInstallationValue("DataDir",
                             CPathManager(Paths().SysIni()->GetDataDrive(), CPathManager::Kind::Drive).GetDataPath());
    }
    const CSysIni::Zoom zoom = Paths().SysIni()->GetZoomApp();
    App.StartMinimized = zoom == CSysIni::Zoom::Minimized;
    App.StartMaximized = zoom == CSysIni::Zoom::Maximized;
    App.StartShowtime = zoom == CSysIni::Zoom::Showtime;
    return true;
}

void MtgDocManager::CmInitUsrManager()
{
    App.Frame->UpdateStatusLine();
    if (UserManager->UsrStartup())
        OpenMeetingOrAsk();
    else
        DoUserDlg();
}

void MtgDocManager::DoUserDlg()
{
    RunUserDlg(MainWindow(), *this, MeetingOpen ? UserDlgMode::MeetingOpen : UserDlgMode::Startup);
    FollowLocks();
}

bool MtgDocManager::AllowAccess(eAccessLevel level, TWindow* parent)
{
    return UserManager->AllowAccess(level, parent);
}

bool MtgDocManager::EvAllowAccess(uintptr_t, intptr_t level)
{
    return AllowAccess(eAccessLevel(level));
}

// Opening a meeting.

void MtgDocManager::OpenMeetingOrAsk()
{
    if (OpenMeeting())
        return;
    App.UserInfo(text::MeetingNotOpened);
    DoUserDlg();
}

void MtgDocManager::EvOpenMeeting()
{
    // The documents close in the meeting that they belong to.
    const CPathManager wanted = Paths();
    if (MeetingOpen) {
        const std::string file = Paths().ToolFile();
        if (Own->Opened.IsValidMaster())
            Choose(Paths(), Own->Opened);
        if (!CloseMeeting())
            return;
        Choose(Paths(), wanted);
        Paths().SetToolFile(file);
    }
    if (Paths().ToolFile().empty())
        Paths().GetStartToolFile();
    OpenMeetingOrAsk();
}

void MtgDocManager::EvFindTool()
{
    if (!MeetingOpen)
        return EvOpenMeeting();
    Paths().UpdateIniPaths();
    Own->Opened = Paths(); // it may have another name now
    Paths().ChangeToPath();
    App.Frame->UpdateStatusLine();
    UpdateUser();
    if (!GetCurrentDoc() && Paths().GetStartToolFile())
        OpenStartFile();
}

void MtgDocManager::OpenRecentFile(const std::string& path)
{
    const std::string folder = host::FolderOf(host::FullPath(path));
    if (!host::FileExists(path) && !HoldsOwnArchive(folder)) {
        App.DoMessage(text::RecentFileGone, MsgType::Information, {path});
        App.ForgetRecentFile(path);
        return;
    }
    OpenToolDocument(runmode::Person, path);
}

// A document asks the people of its own meeting, and leaves their votes there.
void MtgDocManager::OpenWithItsMeeting(const std::string& path)
{
    const CPathManager meeting(host::FolderOf(host::FullPath(path)));
    if (!UserManager->ValidatePath(meeting) || !CloseMeeting())
        return;
    Choose(Paths(), meeting);
    Paths().SetToolFile(path.substr(path.rfind('\\') + 1));
    OpenMeetingOrAsk();
}

// Before any ini is made: an archive brings its own.
bool MtgDocManager::RestoreArchives()
{
    IniPathManager& paths = Paths();
    if (!HoldsOwnArchive(paths.GetPath()))
        return true;
    const std::string wanted = paths.ToolFile();
    if (paths.GetMasterName().empty()) {
        if (!UserManager->ExpandUser() || !UserManager->MtgStartup())
            return false;
        return RestoreArchives();
    }
    if (!(paths.InSubMeeting() ? UserManager->ExpandSub() : UserManager->ExpandMaster()))
        return false;
    paths.UpdateIniPaths();
    if (wanted.empty())
        paths.GetStartToolFile();
    else
        paths.SetToolFile(wanted);
    return true;
}

bool MtgDocManager::OpenMeeting()
{
    IniPathManager& paths = Paths();
    if (!RestoreArchives() || !paths.IsValidMaster() || !UserManager->MayUse(MainWindow(), TreeFolder(paths)) ||
        !paths.ChangeToPath())
        return false;
    paths.UpdateIniPaths();
    if (ConvertOnOpen)
        ConvertMtg(MainWindow(), paths.GetPath(true));
    Own->Opened = paths;
    Own->Roster = Own->Groups = {};
    MeetingOpen = true;
    UserManager->ForgetEntered();
    App.MDIClient->SetHint(App.GetString(text::WhatNext));
    LoadMtgData();
    UpdateMtgShw();
    App.Frame->UpdateStatusLine();
    UpdateUser();
    OpenStartFile();
    return true;
}

void MtgDocManager::OpenStartFile()
{
    const IniPathManager& paths = Paths();
    const std::string name = paths.ToolFile();
    if (name.empty()) {
        if (paths.MtgIni() && paths.MtgIni()->GetStartUpMode() == StartUpMode::StartUp)
            NewToolDocument(paths.GetTool());
        return;
    }
    for (const std::string& folder : {paths.GetPath(true), paths.GetMasterPath(true)})
        if (_fileExists(folder + name, false)) {
            OpenToolDocument(runmode::Person, folder + name);
            return;
        }
    App.DoMessage(text::StartFileGone, MsgType::Information, {name});
}

bool MtgDocManager::CloseMeeting()
{
    if (!MeetingOpen)
        return true;
    const bool notesAreClosed = std::ranges::all_of(Documents(), [](TDocument* document) {
        auto* set = dynamic_cast<ToolSetDoc*>(document);
        return !set || set->CloseFileNote();
    });
    if (!notesAreClosed)
        return false;
    if (!App.Frame->CloseNotes()) {
        App.UserInfo(text::NotesStillOpen);
        return false;
    }
    if (!CloseOtherDocs(nullptr))
        return false;
    Actions.Clear();
    Own->WantsHome = false;
    HomePath.clear();
    *Decorated = {};
    Own->Settings.SaveChangedLook();
    Own->Settings.Forget();
    MeetingOpen = false;
    if (App.MDIClient)
        App.MDIClient->SetHint({});
    App.Frame->UpdateStatusLine();
    return true;
}

void MtgDocManager::UpdateUser(ToolSetDoc* document)
{
    constexpr StartUpMode last = StartUpMode::LastUsed;
    const IniPathManager& paths = Paths();
    if (!MeetingOpen || !paths.MtgIni())
        return;
    if (document) {
        if (!IsInOpenMeeting(document->DocPath()) || !document->Set || document->Set->IsTurbo())
            return;
        Own->SelectedTool = document->GetToolType();
        const CMtgIni::Tool tool = IniPathManager::GetToolType(document->GetToolType());
        paths.MtgIni()->SetActiveTool(tool, last);
        paths.MtgIni()->SetTool(tool, last, document->GetFileName());
        return;
    }
    if (paths.SysIni() && paths.GetDrive() == paths.SysIni()->GetDataDrive())
        paths.SysIni()->SetUsr(last, paths.GetUserName());
    if (paths.UsrIni())
        paths.UsrIni()->SetMtg(last, paths.GetMasterName());
    if (paths.IsConsolidated())
        paths.MasterIni()->SetSubMtg(last, paths.GetSubMeetingName());
}

void MtgDocManager::EvName(TMessage& message)
{
    const CPathManager& open = Own->Opened;
    std::string& name = *reinterpret_cast<std::string*>(message.Param2);
    if (message.Id == msg::SubMeetingName)
        name = MeetingOpen && open.InSubMeeting() ? open.GetSubMeetingName() : "";
    else if (!MeetingOpen)
        name = GetString(text::NoMeeting);
    else
        name = message.Id == msg::UserName ? open.GetUserName() : open.GetMasterName();
}

// A box of the program's own takes the main window's activity too, but the program stays in front.
void MtgDocManager::EvActivate(TMessage& message)
{
    const auto* event = static_cast<const TFocusEvent*>(message.Event);
    const bool inFront = message.Param1 != 0 || (event && event->Other);
    if (std::exchange(Own->InFront, inFront) != inFront)
        App.NotifyAllViews(vn::AppActivated, inFront);
}

// The settings of the open meeting.

void MtgDocManager::LoadMtgData()
{
    Own->Settings.Load(Paths(), [this] { return ConvertMtg(MainWindow(), Paths().GetPath(true)); });
    std::string unusable;
    for (const std::string& path : Own->Settings.Unusable())
        unusable += '\n' + path;
    if (!unusable.empty())
        App.DoMessage(text::SettingsUnusable, MsgType::Warning, {unusable});
    App.Frame->SetDataSource(NameOfSource(KeypadTable().DataSource));
    SetAppLookFeel();
}

void MtgDocManager::SetAppLookFeel()
{
    App.SetSounds(_MtgLookFeel.SoundsOn);
    App.Frame->Send(msg::SetBlankColor, 0, intptr_t(ScreenColor(_MtgLookFeel.Colours[lookcolor::Curtain]).Value));
}

bool MtgDocManager::ApplyLookFeel()
{
    const bool saved = TellUnless(Own->Settings.SaveChangedLook(), Own->Settings.PathOf(File::LookFeel));
    SetAppLookFeel();
    for (TDocument* document : std::vector(Documents())) {
        if (auto* tool = dynamic_cast<ToolSetDoc*>(document))
            tool->LoadLAFLocal();
        document->NotifyViews(vn::LookFeel);
    }
    return saved;
}

bool MtgDocManager::SaveGraphLabels()
{
    return TellUnless(Own->Settings.Save(File::GraphLabels), Own->Settings.PathOf(File::GraphLabels));
}

void MtgDocManager::UpdateMtgShw(bool ask)
{
    enum MainWindowMode
    {
        Minimized,
        Normal
    };
    if (ask)
        TellBrokenSingleMode(*this);
    App.MaxViews = _AppMode.SingleWindow ? 1 : manyViews;
    App.StartMinimized = _AppMode.MainWindow == Minimized;
    App.StartMaximized = _AppMode.MainWindow > Normal;
    App.StartShowtime = false;
    if (CSysIni* ini = Paths().SysIni())
        ini->SetZoomApp(App.StartMinimized   ? CSysIni::Zoom::Minimized
                        : App.StartMaximized ? CSysIni::Zoom::Maximized
                                             : CSysIni::Zoom::Normal);
    App.ConfirmExit = _AppMode.ConfirmExit;
    App.Frame->Post(msg::ShowModes);
}

const tWPADDEFS0x01_tag& MtgDocManager::KeypadTable() const
{
    return Own->Settings.Keypads;
}

bool MtgDocManager::SetKeypadTable(const tWPADDEFS0x01_tag& table)
{
    MeetingSettings& settings = Own->Settings;
    const tWPADDEFS0x01_tag before = std::exchange(settings.Keypads, table);
    const bool saved = TellUnless(settings.Save(File::Keypads), settings.PathOf(File::Keypads));
    if (!saved)
        settings.Keypads = before; // polls go by the file
    App.Frame->SetDataSource(NameOfSource(KeypadTable().DataSource));
    EvClearParCount();
    App.NotifyAllViews(vn::KeypadsChanged);
    return saved;
}

bool MtgDocManager::DataFromKeypads(bool warn)
{
    const bool keypads = KeypadTable().DataSource == DataSource::Keypads;
    if (!keypads && warn)
        App.UserInfo(text::SourceIsNotKeypads);
    return keypads;
}
