#include "info/meetings/sheet/select_page.h"

#include "core/app/base_app.h"
#include "info/meetings/sheet/path_setup_dialog.h"
#include "info/meetings/sheet/user_dlg.h"
#include "info/meetings/user_manager.h"

namespace dialog {
constexpr uint32_t SelectPage = 1956;
}
namespace text {
constexpr uint32_t Archived = 19615, MakeAUser = 41020, MakeAMeeting = 41021, ChooseAndOpen = 41022;
}

namespace {

constexpr uint32_t HintId = 41100, DrivesId = 6508, DriveLabelId = 6546, InMasterId = 6539, InSubMeetingId = 6540;

struct LevelControls
{
    FolderLevel Level;
    uint32_t Box, Add, Note, More, Status, Frame;
};
constexpr LevelControls UserRow = {FolderLevel::User, 6509, 3332, 3333, 3334, 6638, 0};
constexpr LevelControls MeetingRow = {FolderLevel::Meeting, 6510, 3335, 3336, 3337, 6639, 6548};
constexpr LevelControls SubRow = {FolderLevel::SubMeeting, 6511, 3338, 3339, 3340, 6640, 6549};

const LevelControls& RowOf(FolderLevel level)
{
    return level == FolderLevel::User ? UserRow : level == FolderLevel::SubMeeting ? SubRow : MeetingRow;
}

bool IsUnpacked(const TreeFolder& folder)
{
    return folder.IsValid() && !folder.IsArchived();
}

} // namespace

UsrSelectPage::UsrSelectPage(UserDlg& sheet)
    : BasePage(sheet, dialog::SelectPage), Drives(this, DrivesId), UserNames(this, UserRow.Box),
      Meetings(this, MeetingRow.Box), SubMeetings(this, SubRow.Box)
{
}

// The other pages may have changed any folder, so all is read anew.
bool UsrSelectPage::SetActive(TNotify&)
{
    const bool first = !Owner.LastPage;
    Owner.LastPage = this;
    Owner.SetDefaultButton(control::Ok);
    Enable(Drives.SetDirectory(Owner.Choice.Drive()[0]));
    EnableItem(DriveLabelId, Drives.GetCount() > 1);
    ListUsers(Owner.Choice);
    ShowChoice();
    if (first)
        FocusNextStep();
    return true;
}

bool UsrSelectPage::Apply(TNotify&)
{
    return !IsCurrent() || Owner.OpenChoice();
}

TreeFolder UsrSelectPage::Shown(FolderLevel level) const
{
    TreeFolder folder(Drives.GetEntry(Drives.GetSelIndex()));
    if (level >= FolderLevel::User)
        folder = folder.Child(UserNames.GetText());
    if (level >= FolderLevel::Meeting)
        folder = folder.Child(Meetings.GetText());
    return level == FolderLevel::SubMeeting ? folder.Child(SubMeetings.GetText()) : folder;
}

void UsrSelectPage::ListUsers(const TreeFolder& wanted)
{
    std::string user = wanted.NameAt(FolderLevel::User);
    if (const CSysIni* ini = Users.CurrentModel.SysIni(); ini && user.empty())
        user = ini->GetUsr(StartUpMode::LastUsed);
    UserNames.SetSysFilter(!Owner.ModelMode);
    UserNames.SetDirectory(Shown(FolderLevel::Root).Path(), user);
    ListMeetings(wanted);
}

void UsrSelectPage::ListMeetings(const TreeFolder& wanted)
{
    const TreeFolder user = Shown(FolderLevel::User);
    Meetings.ClearList();
    Meetings.SetSysFilter(!Owner.ModelMode);
    if (IsUnpacked(user)) {
        const std::string meeting = user.Contains(wanted) ? wanted.NameAt(FolderLevel::Meeting) : "";
        Meetings.SetDirectory(user.Path(), meeting.empty() ? CUsrIni(user.IniPath()).GetInitMtg() : meeting);
    }
    if (Shown(FolderLevel::Meeting).Contains(wanted))
        ListSubMeetings(wanted.NameAt(FolderLevel::SubMeeting), wanted.Level() == FolderLevel::SubMeeting);
    else
        ListBelowMeeting();
}

void UsrSelectPage::ListBelowMeeting()
{
    const TreeFolder meeting = Shown(FolderLevel::Meeting);
    const std::string sub = meeting.IsValid() ? CMtgIni(meeting.IniPath()).GetInitSubMtg() : "";
    ListSubMeetings(sub, !sub.empty());
}

void UsrSelectPage::ListSubMeetings(std::string_view select, bool inSubMeeting)
{
    const TreeFolder meeting = Shown(FolderLevel::Meeting);
    const bool master = meeting.Level() == FolderLevel::Master && IsUnpacked(meeting);
    SubMeetings.ClearList();
    SubMeetings.SetSysFilter(!Owner.ModelMode);
    const bool inSub = master && SubMeetings.SetDirectory(meeting.Path(), select) && inSubMeeting;
    ZTCheck(InMasterId, master && !inSub);
    ZTCheck(InSubMeetingId, inSub);
    for (uint32_t id : {InMasterId, InSubMeetingId, SubRow.Frame})
        EnableItem(id, master);
    KeptSubMeeting = SubMeetings.GetSelIndex();
}

void UsrSelectPage::ShowLevel(FolderLevel level, bool mayChoose, bool inUse)
{
    const LevelControls& row = RowOf(level);
    const TreeFolder folder = Shown(level);
    const bool there = inUse && folder.IsValid();
    EnableItem(row.Box, mayChoose && !folder.Name().empty());
    EnableItem(row.Add, mayChoose);
    EnableItem(row.Note, mayChoose && there);
    EnableItem(row.More, mayChoose && there);
    SetItemText(row.Status, !there                ? ""
                            : folder.IsArchived() ? GetString(text::Archived)
                            : folder.IsModel()    ? "model"
                                                  : "");
}

void UsrSelectPage::ShowChoice()
{
    const bool inSub = ZTIsChecked(InSubMeetingId);
    SubMeetings.SetSelIndex(inSub ? KeptSubMeeting : -1);
    const TreeFolder user = Shown(FolderLevel::User), meeting = Shown(FolderLevel::Meeting);
    TreeFolder& choice = Owner.Choice;
    choice = Shown(FolderLevel::SubMeeting);
    while (choice.Level() != FolderLevel::Root && choice.Name().empty())
        choice = choice.Parent();

    ShowLevel(FolderLevel::User, true, true);
    ShowLevel(FolderLevel::Meeting, IsUnpacked(user) && !inSub, true);
    ShowLevel(FolderLevel::SubMeeting, inSub, inSub);
    EnableItem(MeetingRow.Frame, IsUnpacked(user) && !inSub);
    const bool mayOpen = choice.IsValid() && (meeting.IsValid() || user.IsArchived());
    Owner.EnableOk(mayOpen);
    SetItemText(HintId, GetString(user.Name().empty()                  ? text::MakeAUser
                                  : meeting.Name().empty() && !mayOpen ? text::MakeAMeeting
                                                                       : text::ChooseAndOpen));
    Owner.SetMtgPageTitle(meeting.Level() == FolderLevel::Master);
    Owner.UpdatePages();
}

void UsrSelectPage::FocusNextStep()
{
    const bool inSub = ZTIsChecked(InSubMeetingId);
    const LevelControls& row = inSub ? SubRow : Item(MeetingRow.Add)->IsEnabled() ? MeetingRow : UserRow;
    Item(Item(row.Box)->IsEnabled() ? row.Box : row.Add)->SetFocus();
}

void UsrSelectPage::EvCommand(uint32_t id, int code)
{
    if (id == DrivesId && code == notice::Selected)
        return Follow(FolderLevel::Root);
    if ((id == InMasterId || id == InSubMeetingId) && code == notice::Clicked)
        return ShowChoice();
    for (const LevelControls& row : {UserRow, MeetingRow, SubRow}) {
        if (id == row.Box && code == notice::Selected)
            Follow(row.Level);
        else if (id == row.Add && code == notice::Clicked)
            Add(row.Level);
        else if (id == row.Note && code == notice::Clicked)
            Owner.RunNote(Shown(row.Level));
        else if (id == row.More && code == notice::Clicked)
            Owner.SelectPageOf(row.Level);
    }
}

// The choice in the box of this level has changed. While the notes of the one before stay open, so does that choice.
void UsrSelectPage::Follow(FolderLevel level)
{
    const TreeFolder root = Shown(FolderLevel::Root);
    if (level == FolderLevel::Root)
        ListUsers(root);
    else if (!Owner.CloseNoteOf(level))
        ListUsers(Owner.Choice);
    else if (level == FolderLevel::User)
        ListMeetings(root);
    else if (level == FolderLevel::Meeting)
        ListBelowMeeting();
    else
        KeptSubMeeting = SubMeetings.GetSelIndex();
    ShowChoice();
}

// On a new system the program also begins to go on where it has stopped.
bool UsrSelectPage::HasModels()
{
    const TreeFolder root = Shown(FolderLevel::Root);
    if (root.Child(sysfolder::ModelUser).Exists())
        return true;
    if (PathSetupDlg(&Owner, root).Execute() != control::Ok)
        return false;
    CSysIni* ini = Users.CurrentModel.SysIni();
    if (ini && ini->GetStartUpMode() == StartUpMode::None && ini->GetUsr(StartUpMode::LastUsed).empty())
        ini->SetStartUpMode(StartUpMode::LastUsed);
    return true;
}

void UsrSelectPage::Add(FolderLevel level)
{
    const TreeFolder home = Shown(level).Parent();
    if (!Users.AllowAccess(eAccessLevel::Author, &Owner) || !Owner.CanAccess(home))
        return;
    std::string name;
    const bool made = level == FolderLevel::User      ? HasModels() && Users.CreateUser(&Owner, Drives, name)
                      : level == FolderLevel::Meeting ? Users.CreateMtg(&Owner, Drives, UserNames, name)
                                                      : Users.CreateSubMtg(&Owner, Drives, UserNames, Meetings, name);
    if (!made)
        return;
    // One that was restored over another may have another password.
    if (!name.empty())
        Owner.AskPasswordAgain(home.Child(name));
    ListUsers(name.empty() ? Owner.Choice : home.Child(name));
    ShowChoice();
    FocusNextStep();
}
