#include "info/meetings/sheet/folder_page.h"

#include "core/util/files/names.h"
#include "info/meetings/access/protecting.h"
#include "info/meetings/boxes/directory_boxes.h"
#include "info/meetings/sheet/user_dlg.h"
#include "info/meetings/user_manager.h"

namespace {

constexpr uint32_t DriveId = 6637, ArchivedId = 6648, LockedId = 6649, PasswordId = 6650;
constexpr uint32_t LockedLabelId = 6653, PasswordLabelId = 6654;

std::vector<uint32_t> AllOf(const FolderPage::ActionIds& ids, std::initializer_list<uint32_t> own)
{
    std::vector<uint32_t> all = {ids.None, ids.Note, ids.Delete, ids.Rename, ids.SaveAs, ids.Compress, ids.Protect};
    all.insert(all.end(), own);
    return all;
}

} // namespace

FolderPage::FolderPage(UserDlg& sheet, uint32_t templateId, FolderLevel level, const ActionIds& ids,
                       std::initializer_list<uint32_t> ownActions)
    : ActionPage(sheet, templateId, AllOf(ids, ownActions)), Level(level), Ids(ids)
{
}

bool FolderPage::Applies() const
{
    return !Owner.Choice.NameAt(Level).empty() && Owner.Choice.UpTo(Level).IsValid();
}

TreeFolder FolderPage::Home() const
{
    return Owner.Choice.UpTo(Level == FolderLevel::User      ? FolderLevel::Root
                             : Level == FolderLevel::Meeting ? FolderLevel::User
                                                             : FolderLevel::Master);
}

bool FolderPage::MayEnter()
{
    return Users.AllowAccess(eAccessLevel::Facilitator, &Owner) && Owner.CanAccess(Owner.Choice.UpTo(Level));
}

void FolderPage::Refresh(bool entered)
{
    if (entered)
        Selected = Owner.Choice.NameAt(Level);
    Box().SetSysFilter(!Owner.ModelMode);
    Box().SetDirectory(Home().Path(), Selected);
    ShowSelection();
}

void FolderPage::EvCommand(uint32_t id, int code)
{
    if (id != Box().Id() || code != notice::Selected)
        return;
    if (Owner.CloseNoteOf(Level))
        ShowSelection();
    else
        Box().SetSelIndex(Box().FindEntryNoCase(Selected));
}

void FolderPage::ShowSelection()
{
    const TreeFolder folder = Shown();
    Selected = folder.Name();
    Owner.UpdatePages(Level != FolderLevel::SubMeeting && !folder.Contains(Owner.Choice));
    ShowFolder(folder);
    DropDisabledAction();
}

void FolderPage::ShowYesNo(uint32_t id, bool yes)
{
    SetItemText(id, yes ? _Yes : _No);
}

void FolderPage::ShowFolder(const TreeFolder& folder)
{
    const bool usable = folder.IsValid(), unpacked = usable && !folder.IsArchived();
    SetItemText(DriveId, folder.Drive() + ':');
    ShowYesNo(ArchivedId, folder.IsArchived());
    SetItemText(LockedId, "");
    SetItemText(PasswordId, "");
    if (unpacked) {
        const std::unique_ptr<CIniBase> ini = folder.OpenIni();
        ShowYesNo(LockedId, ini->GetFileLock());
        const std::optional<std::string> password = ini->GetPassword();
        ShowYesNo(PasswordId, !password || Users.Passwords.InForce(*password));
    }
    for (uint32_t id : {LockedLabelId, PasswordLabelId, Ids.Protect})
        EnableItem(id, unpacked);
    for (uint32_t id : {Ids.Note, Ids.SaveAs})
        EnableItem(id, usable);
    for (uint32_t id : {Ids.Delete, Ids.Rename})
        EnableItem(id, usable && !folder.IsModel());
}

// The box also offers folders whose password has not been asked on the way here.
void FolderPage::Run(uint32_t action)
{
    const TreeFolder folder = Shown();
    if (!folder.Exists() || !Owner.CanAccess(folder))
        return;
    if (action == Ids.Note)
        Owner.RunNote(folder);
    else if (action == Ids.Delete)
        DoDelete(folder);
    else if (action == Ids.Rename)
        DoRename(folder);
    else if (action == Ids.SaveAs)
        SaveAs(folder);
    else if (action == Ids.Protect)
        DoProtect(folder);
    else
        RunOwn(action, folder);
}

void FolderPage::DoDelete(const TreeFolder& folder)
{
    if (!Owner.CloseNoteOf(Level))
        return;
    const bool deleted = Delete(folder);
    // Where a folder is kept, some of those in it may have gone all the same.
    while (Owner.Choice.Level() != FolderLevel::Root && !Owner.Choice.Exists())
        Owner.Choice = Owner.Choice.Parent();
    if (deleted) {
        Owner.AskPasswordAgain(folder);
        BackToSelect = Box().GetCount() == 1;
    }
}

void FolderPage::DoRename(const TreeFolder& folder)
{
    if (!Owner.CloseNoteOf(Level) || !Rename(folder))
        return;
    const TreeFolder renamed(Users.WorkingModel), before = Owner.Choice;
    Selected = renamed.Name();
    Owner.AskPasswordAgain(folder);
    if (!folder.Contains(before))
        return;
    Owner.Choice = renamed;
    for (FolderLevel below : {FolderLevel::Meeting, FolderLevel::SubMeeting}) {
        if (below > Level && !before.NameAt(below).empty())
            Owner.Choice = Owner.Choice.Child(before.NameAt(below));
    }
}

void FolderPage::DoProtect(const TreeFolder& folder)
{
    if (ProtectFolder(Users, &Owner, folder) == Protection::NewPassword)
        Owner.AskPasswordAgain(folder);
}
