// The user manager's own life, the start of a run, and its paths. Its operations on folders stand in folders/.

#include "info/meetings/user_manager.h"

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/toolfiles/convert_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>
#include <utility>

namespace text {
constexpr uint32_t NoSuchLevel = 16154, ToolFileMissing = 16420, StartFolderMissing = 17140, NameMissing = 19851;
constexpr uint32_t NamedMeetingMissing = 41004, ReplaceMeeting = 41040, ReplaceBackup = 41041;
} // namespace text

namespace {

constexpr size_t LongestTemplateSource = 23;
CUserManager* TheCurrent = nullptr;

// "BAK&" and "BAK&.CON" stand for the folders BAK and BAK.CON of a floppy disk. Empty for any other name.
std::string WithoutMarker(std::string name)
{
    name = WithoutMasterExt(name);
    return name.ends_with(_DummyTxt.back()) ? name.substr(0, name.size() - 1) : "";
}

} // namespace

CUserManager::CUserManager(zt5xbaseApp& app, std::string_view startupFolder) : App(app), CurrentModel(startupFolder)
{
    TheCurrent = this;
}

CUserManager::~CUserManager()
{
    CloseSystem();
    if (TheCurrent == this)
        TheCurrent = nullptr;
}

CUserManager* CUserManager::Current()
{
    return TheCurrent;
}

bool CUserManager::InitSystem()
{
    if (!CurrentModel.InitCrvSys())
        return false;
    CSysIni& ini = *CurrentModel.SysIni();
    PasswordsOnDisk.reset();
    LoadPasswords();
    App.Diagnose = ini.AllowWriterHelp();
    if (ini.GetForceMigration()) {
        ConvertOverall(App.MainWindow());
        ini.SetForceMigration(false);
    }
    return true;
}

void CUserManager::CloseSystem()
{
    SavePasswords();
}

bool CUserManager::LoadPasswords()
{
    if (PasswordsOnDisk || !CurrentModel.SysIni())
        return PasswordsOnDisk.has_value();
    PasswordsOnDisk = CurrentModel.SysIni()->GetNames();
    if (PasswordsOnDisk)
        Passwords = PasswordList(*PasswordsOnDisk);
    return PasswordsOnDisk.has_value();
}

// Only what has changed is written, and never over a list that could not be read.
bool CUserManager::SavePasswords()
{
    if (!LoadPasswords())
        return false;
    if (Passwords.Entries() == PasswordsOnDisk)
        return true;
    if (!CurrentModel.SysIni() || !CurrentModel.SysIni()->SetNames(Passwords.Entries()))
        return false;
    PasswordsOnDisk = Passwords.Entries();
    return true;
}

MtgDocManager* CUserManager::DocManager() const
{
    return dynamic_cast<MtgDocManager*>(App.DocManager());
}

void CUserManager::SetTemplateSource(std::string_view name)
{
    TemplateSource = name.empty() || name.size() > LongestTemplateSource ? sysfolder::ModelUser : name;
    if (MtgDocManager* manager = DocManager())
        manager->TemplateSource = TemplateSource;
}

bool CUserManager::UsrStartup()
{
    if (!CurrentModel.SysIni())
        return false;
    const StartOptions& options = App.Options;
    if (options.Access > int(eAccessLevel::Administrator))
        App.DoMessage(text::NoSuchLevel);
    else if (options.Access == int(eAccessLevel::Administrator))
        AllowAccess(eAccessLevel::Administrator);
    else if (options.Access > 0)
        SetAccessLevel(eAccessLevel(options.Access));

    if (!TakeCommandLinePath() && !CurrentModel.UsrStartup()) {
        TellMissingFolder();
        return false;
    }
    if (options.Tool)
        CurrentModel.GetToolFile(options.Tool);
    DoToolFileOverride();
    return ValidatePath(CurrentModel);
}

bool CUserManager::TakeCommandLinePath()
{
    const std::string& path = App.Options.Path;
    if (path.empty())
        return false;
    CPathManager named;
    const bool hasMeeting = named.SetPath(path) && named.IsValidMaster();
    const bool hasSub = hasMeeting && named.InSubMeeting() && named.IsValidSubMeeting();
    if (!hasMeeting || (named.InSubMeeting() && !hasSub))
        App.DoMessage(text::NamedMeetingMissing, MsgType::Information, {path});
    if (hasMeeting) {
        TreeFolder(named).UpTo(hasSub ? FolderLevel::SubMeeting : FolderLevel::Meeting).OpenIn(CurrentModel);
        CurrentModel.GetStartToolFile();
    }
    return hasMeeting;
}

bool CUserManager::MtgStartup()
{
    if (CurrentModel.MtgStartup())
        return true;
    TellMissingFolder();
    return false;
}

void CUserManager::TellMissingFolder()
{
    if (!CurrentModel.MissingPath.empty())
        App.DoMessage(text::StartFolderMissing, {std::exchange(CurrentModel.MissingPath, ""), CurrentModel.MissingIni});
}

void CUserManager::DoToolFileOverride()
{
    const std::string& name = App.Options.ToolFile;
    if (name.empty())
        return;
    const std::string path = CurrentModel.GetPath(true) + name;
    if (_fileExists(path, false))
        CurrentModel.SetToolFile(name);
    else
        App.DoMessage(text::ToolFileMissing, {path});
}

CMtgIni* CUserManager::GetMtgIni() const
{
    return CurrentModel.MtgIni();
}

std::string CUserManager::GetCurrentPath() const
{
    return UseMasterPath ? CurrentModel.GetMasterPath(true) : CurrentModel.GetPath(true);
}

CPathManager& CUserManager::PathCopy()
{
    WorkingModel.Copy(CurrentModel);
    return WorkingModel;
}

bool CUserManager::IsCurrentMtg(const CPathManager& path) const
{
    return path.UsesSameDrive(CurrentModel) && path.UsesSameUserName(CurrentModel) &&
           path.UsesSameMasterName(CurrentModel);
}

bool CUserManager::IsCurrentSubMtg(const CPathManager& path) const
{
    return IsCurrentMtg(path) && path.UsesSameSubMeetingName(CurrentModel);
}

bool CUserManager::IsFloppyDrv() const
{
    return _IsFloppyDrive(CurrentModel.GetDrive()[0]);
}

MtgDocManager* CUserManager::ManagerOfMeetingIn(const TreeFolder& folder) const
{
    MtgDocManager* manager = DocManager();
    return manager && manager->IsMeetingOpen() && folder.Contains(TreeFolder(CurrentModel)) ? manager : nullptr;
}

bool CUserManager::CloseMeetingIn(const TreeFolder& folder)
{
    MtgDocManager* manager = ManagerOfMeetingIn(folder);
    return !manager || manager->CloseMeeting();
}

bool CUserManager::StoreMeetingIn(const TreeFolder& folder)
{
    MtgDocManager* manager = ManagerOfMeetingIn(folder);
    return !manager || manager->StoreDocuments();
}

bool CUserManager::NotaPath(TWindow* parent, const CPathManager& path)
{
    if (!_dirExists(path.GetPath()) && !_fileExists(path.GetPath(), false))
        return true;
    DoPathError(parent, text::NameTaken, path, {}, text::ErrorCaption);
    return false;
}

bool CUserManager::IsNameFree(TWindow* parent, const TreeFolder& folder)
{
    if (folder.IsValid())
        return NotaPath(parent, folder.Model());
    if (folder.Name().empty())
        App.UserInfo(text::NameMissing);
    else
        App.DoMessage(text::NameRefused, MsgType::Error, {folder.ShortName()});
    return false;
}

bool CUserManager::MtgCleared(TWindow* parent)
{
    const TreeFolder folder(WorkingModel);
    if (!folder.Exists())
        return true;
    return App.UserYesNo(text::ReplaceMeeting, zt5xbaseApp::Default::Second) == control::Yes &&
           (folder.Level() == FolderLevel::SubMeeting ? DeleteSubMtg(parent) : DeleteMaster(parent)) == control::Yes;
}

bool CUserManager::MakeValidPath(TWindow* parent, std::string_view name, bool overwrite)
{
    if (name.empty()) {
        App.UserInfo(text::NameMissing);
        return false;
    }
    // A name that the model has refused has left it on the folder above.
    const TreeFolder folder(WorkingModel);
    if (!host::SameNoCase(folder.ShortName(), WithoutMasterExt(name))) {
        App.DoMessage(text::NameRefused, MsgType::Error, {name});
        return false;
    }
    if (!(overwrite && MtgCleared(parent)) && !NotaPath(parent, WorkingModel))
        return false;
    if (ZTMakeDirectory(folder.Path()))
        return true;
    App.DoMessage(text::FolderNotMade, {folder.Path()});
    return false;
}

bool CUserManager::FloppyPathOk(CPathManager& path)
{
    const std::string user = path.GetUserName(), meeting = path.IsConsolidated() ? path.GetMasterName() : "";
    const std::string given = path.GetPath();
    const bool named = (user.empty() || path.SetUserName(WithoutMarker(user))) &&
                       (meeting.empty() || path.SetMasterName(WithoutMarker(meeting), true));
    if (named && ZTMakeDirectory(path.GetPath()))
        return true;
    App.DoMessage(text::FolderNotMade, {named ? path.GetPath() : given});
    return false;
}

bool CUserManager::FileExists(std::string_view folder, std::string_view name, bool ask)
{
    if (!_fileExists(host::JoinPath(folder, name), false))
        return false;
    if (ask)
        return App.UserYesNo(text::ReplaceBackup, zt5xbaseApp::Default::Second) != control::Yes;
    App.DoMessage(text::FileNameTaken, {name});
    return true;
}

bool HasMeetingFolders(std::string_view userFolder)
{
    return std::ranges::any_of(DirectoryList(userFolder),
                               [](const std::string& name) { return !host::SameNoCase(name, sysfolder::Templates); });
}
