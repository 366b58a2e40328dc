/*
 * Keeps the place where templates are read and written, and runs the box in which it is chosen.
 * Chosen is one variable for the whole program: the path functions read it, and each TmpLocDlg
 * shows and changes it. ShowLocation goes from Chosen to the boxes and corrects it by what they
 * can show; TransferLocation goes the other way and tells the page by a posted message.
 */
#include "info/toolfiles/templates/template_location.h"

#include "info/meetings/user_manager.h"
#include "info/workspace/files/ini_path_manager.h"
#include "platform/host/text.h"

namespace {

namespace dialog {
constexpr uint32_t Location = 1937;
}
constexpr uint32_t MeetingText = 7216, UserText = 7217, UserBoxId = 7224, InMeetingBox = 7225, MeetingBoxId = 7226;

struct Location
{
    std::string Root, User, Meeting; // no meeting: the user's own folder
} Chosen;

// The user whose templates the open one works with; that one itself unless it names another on the same drive.
std::string TemplateUserOf(const IniPathManager& paths)
{
    const std::string named = paths.UsrIni() ? paths.UsrIni()->GetTemplateUser() : "";
    CPathManager other(paths);
    // The setting is a drive of two characters followed by the user: N:U1 gives U1 when the open
    // user is on N: as well. A shorter text, another drive or a name that is refused leaves the
    // open user.
    if (named.size() > 2 && host::SameNoCase(named.substr(0, 2), paths.GetDrive()) &&
        other.SetUserName(named.substr(2)))
        return other.GetUserName();
    return paths.GetUserName();
}

} // namespace

std::string GetTemplateUserPath()
{
    return Chosen.Root + Chosen.User + '\\';
}

std::string GetTemplateLocation()
{
    return GetTemplateUserPath() + (Chosen.Meeting.empty() ? "" : Chosen.Meeting + '\\');
}

std::string GetTemplateSysPath()
{
    // With root D:\M\, user U1 and meeting M1 this is D:\M\U1\M1\TEMPLATE\, and without a meeting
    // D:\M\U1\TEMPLATE\.
    return GetTemplateLocation() + "TEMPLATE\\";
}

TmpLocDlg::TmpLocDlg(TWindow* page, const IniPathManager& paths)
    : ZTDialog(page, dialog::Location), Paths(paths), Users(this, UserBoxId, share::Use, paths.GetUserName(), true),
      Meetings(this, MeetingBoxId, "", true)
{
    Place = OpensAt::Sheet;
    // Another data path drops the whole choice. A meeting is kept only while its user is the open
    // one; another chosen user stays, but without the meeting.
    if (!host::SameNoCase(Chosen.Root, paths.GetDataPath(true)))
        Chosen = {.Root = paths.GetDataPath(true)};
    if (!host::SameNoCase(Chosen.User, paths.GetUserName()))
        Chosen.Meeting.clear();
    if (Chosen.User.empty())
        Chosen.User = TemplateUserOf(paths);
    SetItemText(UserText, paths.GetUserName());
    SetItemText(MeetingText, paths.GetShortMtgName());
}

void TmpLocDlg::CreateAt(TDialog& page, uint32_t placeholder)
{
    if (!IsCreated())
        Create();
    page.PlaceOver(placeholder, *this);
    Show();
}

// What is gone or no longer shared is not offered; then the choice becomes what the boxes show.
void TmpLocDlg::ShowLocation()
{
    Users.SetDirectory(Chosen.Root, Chosen.User);
    if (!host::SameNoCase(Users.GetSelString(), Chosen.User)) {
        Chosen = {Chosen.Root, Paths.GetUserName(), ""};
        Users.SetDirectory(Chosen.Root, Chosen.User);
    }
    const bool inMeeting = !Chosen.Meeting.empty() && Meetings.SetDirectory(GetTemplateUserPath(), Chosen.Meeting) &&
                           MayUseFolder(this, GetTemplateUserPath() + Meetings.GetText());
    // TransferLocation takes a filled list for a chosen meeting, so it has to be empty here.
    if (!inMeeting)
        Meetings.ClearList();
    Chosen.Meeting = inMeeting ? Meetings.GetText() : "";
    ZTCheck(InMeetingBox, inMeeting);
    Users.Enable(!inMeeting);
    Meetings.Enable(inMeeting);
}

bool TmpLocDlg::Find(TMessage& message)
{
    using Self = TmpLocDlg;
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::TransferLocation>(UserBoxId, notice::Selected),
        OnNotice<Self, &Self::TransferLocation>(MeetingBoxId, notice::Selected),
        OnCommand<Self, &Self::MeetingLevelChanged>(InMeetingBox),
    };
    return Answer(table, *this, message) || ZTDialog::Find(message);
}

void TmpLocDlg::TransferLocation()
{
    Chosen.User = Users.GetSelString();
    Chosen.Meeting = Meetings.GetCount() > 0 ? Meetings.GetText() : "";
    ShowLocation();
    Parent()->Post(msg::TemplateLocationChanged);
}

void TmpLocDlg::MeetingLevelChanged()
{
    Chosen.Meeting = ZTIsChecked(InMeetingBox) ? Paths.GetMasterName() : "";
    // The boxes are filled first because TransferLocation reads the choice back from them;
    // otherwise the meeting just set would be lost.
    ShowLocation();
    TransferLocation();
}

std::span<const THelpContext> TmpLocDlg::HelpRows() const
{
    static constexpr THelpContext rows[] = {
        {8110021, 0, UserBoxId}, {8110022, 0, InMeetingBox}, {8110023, 0, MeetingBoxId}};
    return rows;
}
