#include "info/meetings/dialogs/pick_archive_dialog.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"
#include "platform/window/dialogs/choosers.h"

namespace dialog {
constexpr uint32_t UserTemplate = 1969, MeetingTemplate = 1970, SubTemplate = 1971;
constexpr uint32_t UserBackup = 1972, MeetingBackup = 1973, SubBackup = 1974;
} // namespace dialog
namespace text {
constexpr uint32_t ReallyDelete = 17910;
}

namespace {

constexpr uint32_t DrivesId = 6508, UsersId = 6716, MastersId = 6717, TemplatesId = 6714, BackupsId = 6715;
constexpr uint32_t ListLabelId = 6641, NameLabelId = 6545, BrowsedFolderId = 6655, NotesId = 3005;
constexpr uint32_t TemplateModeIds[] = {6660, 6659, 6658}, BackupModeIds[] = {6719, 6720, 6721};

uint32_t TemplateFor(const TreeFolder& home, Shelf shelf)
{
    return shelf == Shelf::Templates
               ? home.ForChildren(dialog::UserTemplate, dialog::MeetingTemplate, dialog::SubTemplate)
               : home.ForChildren(dialog::UserBackup, dialog::MeetingBackup, dialog::SubBackup);
}

FolderPicker::Ids BoxesFor(const TreeFolder& home, Shelf shelf)
{
    using Ids = FolderPicker::Ids;
    return home.ForChildren(Ids{DrivesId}, Ids{DrivesId, UsersId},
                            shelf == Shelf::Templates ? Ids{.Meeting = MastersId} : Ids{DrivesId, UsersId, MastersId});
}

} // namespace

PickArchiveDlg::PickArchiveDlg(TWindow* parent, CUserManager& users, Shelf shelf, PickedArchive& picked)
    : ZTUserInputDlg(parent, TemplateFor(picked.Home, shelf), picked.Name), Users(users), Kind(shelf), Picked(picked),
      Boxes(*this, BoxesFor(picked.Home, shelf), picked.Source),
      Files(this, shelf == Shelf::Templates ? TemplatesId : BackupsId)
{
    FillInTitle(*this, host::Upper(picked.Home.NameAt(FolderLevel::User)));
    if (Boxes.Drives)
        Boxes.Drives->IncludeFloppies(shelf == Shelf::Backups);
    if (Boxes.Meetings)
        Boxes.Meetings->SetMasterOnly(true);
}

void PickArchiveDlg::SetupWindow()
{
    ZTUserInputDlg::SetupWindow();
    ZTCheck(IdOf(Mode::Select), true);
    Boxes.Fill();
    FillFileList();
    if (Picked.Path.empty())
        return;
    // After a name that was refused, the dialog comes back as it was.
    const host::PathParts before = host::SplitPath(Picked.Path);
    const int found = Files.FindExactString(before.Name + before.Ext);
    if (found >= 0 && host::SameNoCase(Picked.Path, host::JoinPath(Folder(), Files.GetString(found))))
        Files.SetSelIndex(found);
    else
        TakeFromElsewhere(Picked.Path);
    Edit.SetText(Picked.Name);
    EnableControls();
}

uint32_t PickArchiveDlg::IdOf(Mode mode) const
{
    return (Kind == Shelf::Templates ? TemplateModeIds : BackupModeIds)[size_t(mode)];
}

PickArchiveDlg::Mode PickArchiveDlg::CurrentMode() const
{
    return ZTIsChecked(IdOf(Mode::Rename))   ? Mode::Rename
           : ZTIsChecked(IdOf(Mode::Delete)) ? Mode::Delete
                                             : Mode::Select;
}

int PickArchiveDlg::TemplateAccess() const
{
    if (TemplateId() != dialog::MeetingTemplate || Users.GetAccessLevel() >= eAccessLevel::Administrator)
        return share::Delete;
    const TreeFolder user = Boxes.Chosen(FolderLevel::User);
    return user.IsValid() ? CUsrIni(user.IniPath()).GetTemplateAccess() : 0;
}

std::string PickArchiveDlg::Folder() const
{
    return Boxes.Chosen(Picked.Home.Level()).ShelfPath(Kind);
}

std::string PickArchiveDlg::ChosenPath() const
{
    if (!Browsed.empty())
        return Browsed;
    return Files.GetSelIndex() < 0 ? "" : host::JoinPath(Folder(), Files.GetSelString());
}

void PickArchiveDlg::FillFileList()
{
    Browsed.clear();
    SetItemText(BrowsedFolderId, "");
    Files.ClearList();
    const FolderLevel level = Picked.Home.ForChildren(FolderLevel::User, FolderLevel::Meeting, FolderLevel::SubMeeting);
    std::string extension(TraitsOf(level).ExtOn(Kind).substr(1));
    if (level == FolderLevel::Meeting)
        extension[1] = '?'; // and those of master meetings
    if (const std::string folder = Folder(); !folder.empty())
        Files.MakeList(folder, extension);
    Files.SetSelIndex(0);
    CopyNameFromList();
}

void PickArchiveDlg::CopyNameFromList()
{
    Notes.CloseProcess();
    Edit.SetText(CurrentMode() == Mode::Delete ? "" : host::SplitPath(ChosenPath()).Name);
    EnableControls();
}

void PickArchiveDlg::EnableControls()
{
    const int access = TemplateAccess();
    const bool listed = Browsed.empty(), any = !ChosenPath().empty(), named = !Edit.GetStrippedText().empty();
    EnableItem(IdOf(Mode::Select), access >= share::Use);
    EnableItem(IdOf(Mode::Rename), access >= share::Rename && listed);
    EnableItem(IdOf(Mode::Delete), access >= share::Delete && listed);
    const Mode mode = CurrentMode();
    const bool allowed = any && Item(IdOf(mode))->IsEnabled();
    Files.Enable(Files.GetCount() > 0);
    EnableItem(ListLabelId, Files.GetCount() > 0);
    EnableItem(NotesId, any);
    EnableItem(NameId, any && mode != Mode::Delete);
    EnableItem(NameLabelId, any && mode != Mode::Delete);
    EnableItem(control::Browse, mode == Mode::Select);
    EnableItem(control::Ok, allowed && named && mode == Mode::Select);
    EnableItem(control::Apply, allowed && (mode == Mode::Delete || (mode == Mode::Rename && named)));
}

bool PickArchiveDlg::Find(TMessage& message)
{
    using Self = PickArchiveDlg;
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::EnableControls>(NameId, notice::Changed),
        OnCommand<Self, &Self::CmApply>(control::Apply),
        OnCommand<Self, &Self::CmNotes>(NotesId),
        OnCommand<Self, &Self::CmBrowse>(control::Browse),
    };
    return Answer(table, *this, message) || ZTUserInputDlg::Find(message);
}

void PickArchiveDlg::EvCommand(uint32_t id, int code)
{
    if (Boxes.Follow(id, code)) {
        Boxes.HasDisk();
        FillFileList();
    } else if (id == Files.Id() && code == notice::Selected) {
        Browsed.clear();
        SetItemText(BrowsedFolderId, "");
        CopyNameFromList();
    } else if (code == notice::Clicked && (CurrentMode() == Mode::Delete || Edit.GetText().empty()))
        CopyNameFromList();
    else if (code == notice::Clicked)
        EnableControls();
}

void PickArchiveDlg::CmApply()
{
    const std::string path = ChosenPath();
    if (!Users.AllowAccess(eAccessLevel::Administrator, this) || !CloseNote(Notes))
        return;
    if (CurrentMode() == Mode::Rename ? RenameArchive(path) : DeleteArchive(path))
        FillFileList();
}

bool PickArchiveDlg::RenameArchive(const std::string& path)
{
    const std::string name = Edit.GetStrippedText() + host::SplitPath(path).Ext;
    const std::string renamed = host::JoinPath(Folder(), name);
    if (!Edit.IsValid(true) || (!host::SameNoCase(renamed, path) && Users.FileExists(Folder(), name)))
        return false;
    if (!_isValidName(name) || host::MoveFile(path, renamed) != FileError::None) {
        BaseApp->DoMessage(text::CannotRename, MsgType::Error, {path});
        return false;
    }
    host::MoveFile(_changeExt(path, _MtgNoteExt), _changeExt(renamed, _MtgNoteExt)); // if it has one
    return true;
}

bool PickArchiveDlg::DeleteArchive(const std::string& path)
{
    if (DoMessage(text::ReallyDelete, {Files.GetSelString()}) != control::Yes)
        return false;
    if (!removeFile(path, true))
        DoMessage(text::CannotDelete, {path});
    return true;
}

void PickArchiveDlg::CmNotes()
{
    if (MtgDocManager* manager = Users.DocManager())
        manager->RunNotes(_changeExt(ChosenPath(), _MtgNoteExt), Notes);
}

void PickArchiveDlg::CmBrowse()
{
    const bool ofSub = TemplateId() == dialog::SubBackup;
    const std::optional<std::string> path = ChooseFileToOpen(
        this, {.Title = "Load Meeting Backup",
               .Filter = ofSub ? "Sub-meeting backup|*.SMB|" : "Meeting backup|*.MTB|Master backup|*.MSB|",
               .Folder = Boxes.Chosen(FolderLevel::Root).Drive() + ":\\",
               .DefaultExt = ofSub ? "SMB" : "MTB",
               .MustExist = true});
    if (path)
        TakeFromElsewhere(*path);
}

void PickArchiveDlg::TakeFromElsewhere(const std::string& path)
{
    Browsed = path;
    SetItemText(BrowsedFolderId, Browsed);
    Files.SetSelIndex(-1);
    CopyNameFromList();
}

void PickArchiveDlg::CmOk()
{
    if ((Browsed.empty() && !Boxes.HasDisk()) || !CloseNote(Notes))
        return;
    Picked.Path = ChosenPath();
    Picked.Source = Boxes.Chosen(Picked.Home.Level());
    if (TemplateId() == dialog::SubTemplate)
        Picked.Home = Picked.Source;
    ZTUserInputDlg::CmOk();
}

void PickArchiveDlg::CmCancel()
{
    if (CloseNote(Notes))
        ZTUserInputDlg::CmCancel();
}
