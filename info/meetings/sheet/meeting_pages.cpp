#include "info/meetings/sheet/meeting_pages.h"

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/tools/roster.h"
#include "info/meetings/dialogs/consolid_dialog.h"
#include "info/meetings/dialogs/startup_dialogs.h"
#include "info/meetings/sheet/select_page.h"
#include "info/meetings/sheet/user_dlg.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"

#include <algorithm>
#include <functional>

namespace dialog {
constexpr uint32_t MeetingPage = 1954, SubMeetingPage = 1955;
}

namespace {

constexpr uint32_t MeetingsId = 6510, SubMeetingsId = 6511, ConsolidateId = 6528, LogId = 6529, StartPrefId = 6530;
constexpr uint32_t UserId = 6638, FilesId = 6641, HasDataId = 6642, DateId = 6643, ParticipantsId = 6644;
constexpr uint32_t ConsDateId = 6651, ConsDateLabelId = 6652, SubCountLabelId = 6647;
constexpr uint32_t SubCountId = 6639, MasterNameId = 6639;
constexpr uint32_t MasterHelpId = 2006;

constexpr FolderPage::ActionIds MeetingActions = {
    .None = 6531, .Note = 6522, .Delete = 6523, .Rename = 6524, .SaveAs = 6525, .Compress = 6526, .Protect = 6527};
constexpr FolderPage::ActionIds SubActions = {
    .None = 6538, .Note = 6532, .Delete = 6533, .Rename = 6534, .SaveAs = 6535, .Compress = 6536, .Protect = 6537};

// It lies where the result went, and is named for the master meeting.
std::string LogPath(const TreeFolder& folder)
{
    return folder.File(folder.UpTo(FolderLevel::Master).ShortName() + std::string(_ConsLogExt));
}

long CountSubMeetings(const TreeFolder& master)
{
    return std::ranges::count_if(master.Children(), [](const TreeFolder& sub) {
        return !sub.IsModel() && !host::SameNoCase(sub.Name(), sysfolder::Templates) &&
               !host::SameNoCase(sub.Name(), sysfolder::Backups);
    });
}

// A roster ends in empty rows.
int CountParticipants(const TreeFolder& folder)
{
    const std::string name = CMtgIni(folder.IniPath()).GetRosterFile();
    tWPARSET0x02_tag set;
    Participants people;
    if (name.empty() || loadParFile(folder.File(name), set, people) != filecode::Done)
        return 0;
    return int(std::ranges::count_if(people, std::not_fn(IsEmptyRow)));
}

} // namespace

BaseMtgPage::BaseMtgPage(UserDlg& sheet, uint32_t templateId, FolderLevel level, uint32_t boxId, const ActionIds& ids,
                         std::initializer_list<uint32_t> ownActions)
    : FolderPage(sheet, templateId, level, ids, ownActions), Names(this, boxId)
{
}

void BaseMtgPage::ShowFolder(const TreeFolder& folder)
{
    FolderPage::ShowFolder(folder);
    const bool ofMaster = folder.Level() != FolderLevel::Meeting;
    SetItemText(UserId, folder.NameAt(FolderLevel::User));
    ShowItem(ConsDateLabelId, ofMaster);
    ShowItem(LogId, ofMaster);
    EnableItem(LogId, folder.IsValid() && !folder.IsModel() && _fileExists(LogPath(folder), false));
    for (uint32_t id : {FilesId, HasDataId, DateId, ParticipantsId, ConsDateId})
        SetItemText(id, "");
    if (!folder.IsValid())
        return;
    SetItemText(FilesId, std::to_string(FileList(folder.Path(), "", false).size()));
    ShowYesNo(HasDataId, Users.HasData(folder.Path()));
    SetItemText(DateId, _GetFileDate(folder.IniPath(), true));
    SetItemText(ParticipantsId, Owner.StartupMode ? "unavailable" : std::to_string(CountParticipants(folder)));
    if (const std::string date = CMtgIni(folder.IniPath()).GetConsDate(); ofMaster)
        SetItemText(ConsDateId, date.empty() ? _No : date);
}

void BaseMtgPage::RunOwn(uint32_t action, const TreeFolder& folder)
{
    if (action == LogId)
        Users.App.RunNotePad(LogPath(folder), LogViewer);
}

MtgPage::MtgPage(UserDlg& sheet)
    : BaseMtgPage(sheet, dialog::MeetingPage, FolderLevel::Meeting, MeetingsId, MeetingActions,
                  {ConsolidateId, LogId, StartPrefId})
{
}

void MtgPage::ShowFolder(const TreeFolder& meeting)
{
    BaseMtgPage::ShowFolder(meeting);
    const bool master = meeting.Level() == FolderLevel::Master, unpacked = meeting.IsValid() && !meeting.IsArchived();
    HelpId = master ? MasterHelpId : TemplateId();
    Owner.SetMtgPageTitle(master);
    ShowItem(SubCountLabelId, master && unpacked);
    SetItemText(SubCountId, master && unpacked ? std::to_string(CountSubMeetings(meeting)) : "");
    ShowItem(ConsolidateId, master);
    EnableItem(ConsolidateId, unpacked && !meeting.IsModel());
    EnableItem(StartPrefId, unpacked);
}

void MtgPage::RunOwn(uint32_t action, const TreeFolder& meeting)
{
    if (action == ConsolidateId)
        DoConsolidate(meeting);
    else if (action == StartPrefId && Users.AllowAccess(eAccessLevel::Author, &Owner)) {
        CMtgIni ini(meeting.IniPath());
        MtgStartDlg(&Owner, meeting.Name(), ini).Execute();
    } else
        BaseMtgPage::RunOwn(action, meeting);
}

// The tools that do it work in the current path, so another meeting cannot stay open meanwhile.
void MtgPage::DoConsolidate(const TreeFolder& master)
{
    std::optional<ConsolidStruct> request = AskForConsolidation(&Owner, Owner.Manager, master.Path());
    if (!request)
        return;
    const TreeFolder current(Users.CurrentModel);
    if (current != master) {
        if (!Users.CloseMeetingIn(current))
            return;
        master.OpenIn(Users.CurrentModel);
    }
    Users.CurrentModel.ChangeToPath();
    request->Owner = &Owner;
    RequestConsolidation(*request);
}

bool MtgPage::Delete(const TreeFolder& meeting)
{
    return Users.DeleteMaster(&Owner, meeting.Drive(), meeting.NameAt(FolderLevel::User), meeting.Name());
}

bool MtgPage::Rename(const TreeFolder& meeting)
{
    UsrSelectPage& boxes = Owner.SyncedSelectionPage();
    return Users.RenameMtg(&Owner, boxes.Drives, boxes.UserNames, meeting.Name());
}

void MtgPage::SaveAs(const TreeFolder& meeting)
{
    UsrSelectPage& boxes = Owner.SyncedSelectionPage();
    Users.SaveAsMtg(&Owner, boxes.Drives, boxes.UserNames, meeting.Name(), !meeting.IsArchived());
}

SubMtgPage::SubMtgPage(UserDlg& sheet)
    : BaseMtgPage(sheet, dialog::SubMeetingPage, FolderLevel::SubMeeting, SubMeetingsId, SubActions, {LogId})
{
}

void SubMtgPage::ShowFolder(const TreeFolder& sub)
{
    BaseMtgPage::ShowFolder(sub);
    SetItemText(MasterNameId, sub.Parent().ShortName());
}

bool SubMtgPage::Delete(const TreeFolder& sub)
{
    return Users.DeleteSubMtg(&Owner, sub.Drive(), sub.NameAt(FolderLevel::User), sub.Parent().Name(), sub.Name());
}

bool SubMtgPage::Rename(const TreeFolder& sub)
{
    UsrSelectPage& boxes = Owner.SyncedSelectionPage();
    return Users.RenameSub(&Owner, boxes.Drives, boxes.UserNames, boxes.Meetings, sub.Name());
}

void SubMtgPage::SaveAs(const TreeFolder& sub)
{
    UsrSelectPage& boxes = Owner.SyncedSelectionPage();
    Users.SaveAsSubMtg(&Owner, boxes.Drives, boxes.UserNames, boxes.Meetings, sub.Name());
}
