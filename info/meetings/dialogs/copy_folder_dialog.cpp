#include "info/meetings/dialogs/copy_folder_dialog.h"

namespace dialog {
constexpr uint32_t CopyFolder = 1975;
}

namespace {

constexpr uint32_t DrivesId = 6508, UsersId = 6509, MeetingsId = 6510, SubMeetingsId = 6511;
constexpr uint32_t MeetingLabelId = 6639, SubMeetingLabelId = 6640;
constexpr uint32_t MeetingHelpId = 1999, SubMeetingHelpId = 2000, MasterHelpId = 2001;

} // namespace

CopyFolderDlg::CopyFolderDlg(TWindow* parent, const TreeFolder& home, TreeFolder& chosen)
    : ZTUserDlg(parent, dialog::CopyFolder),
      Level(home.ForChildren(FolderLevel::User, FolderLevel::Meeting, FolderLevel::SubMeeting)),
      Boxes(*this,
            {DrivesId, UsersId, Level >= FolderLevel::Meeting ? MeetingsId : 0,
             Level == FolderLevel::SubMeeting ? SubMeetingsId : 0},
            home),
      Chosen(chosen)
{
    if (Boxes.SubMeetings)
        Boxes.Meetings->SetMasterOnly(true);
}

void CopyFolderDlg::SetupWindow()
{
    ZTUserDlg::SetupWindow();
    for (uint32_t id : {MeetingsId, MeetingLabelId})
        ShowItem(id, Boxes.Meetings.has_value());
    for (uint32_t id : {SubMeetingsId, SubMeetingLabelId})
        ShowItem(id, Boxes.SubMeetings.has_value());
    Boxes.Fill();
    ShowChoice();
}

void CopyFolderDlg::EvCommand(uint32_t id, int code)
{
    if (Boxes.Follow(id, code))
        ShowChoice();
}

void CopyFolderDlg::ShowChoice()
{
    constexpr uint32_t helpIds[] = {dialog::CopyFolder, dialog::CopyFolder, MeetingHelpId, MasterHelpId,
                                    SubMeetingHelpId};
    const TreeFolder folder = Boxes.Chosen(Level);
    HelpId = helpIds[size_t(folder.Level())];
    EnableItem(control::Ok, folder.IsValid());
}

void CopyFolderDlg::CmOk()
{
    Chosen = Boxes.Chosen(Level);
    ZTUserDlg::CmOk();
}
