#include "info/meetings/sheet/user_dlg.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "info/meetings/sheet/meeting_pages.h"
#include "info/meetings/sheet/select_page.h"
#include "info/meetings/sheet/startup_page.h"
#include "info/meetings/sheet/user_page.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"

#include <algorithm>

namespace text {
constexpr uint32_t ChooseAMeeting = 16150, ChooseAUser = 16151, ReallyExit = 17642, OpenArchived = 17648;
constexpr uint32_t MasterTab = 19602, MeetingTab = 19603, UsersAndMeetings = 19607;
constexpr uint32_t UserNoteOpen = 41055, MeetingNoteOpen = 41056, SubNoteOpen = 41057;
} // namespace text

namespace {

enum : size_t
{
    SelectPlace,
    UserPlace,
    MeetingPlace,
    SubMeetingPlace
};

} // namespace

void RunUserDlg(TWindow* parent, MtgDocManager& manager, UserDlgMode mode)
{
    UserDlg sheet(parent, manager, mode);
    sheet.Execute();
    if (TWindow* main = manager.App.MainWindow(); main && sheet.Request)
        main->Post(sheet.Request);
}

UserDlg::UserDlg(TWindow* parent, MtgDocManager& manager, UserDlgMode mode)
    : ZTUserSheet(parent, text::UsersAndMeetings, {.HelpButton = true}), Manager(manager), Users(manager.Users()),
      StartupMode(mode == UserDlgMode::Startup),
      Choice(Users.CurrentModel), AllPages{std::make_unique<UsrSelectPage>(*this), std::make_unique<UserPage>(*this),
                                           std::make_unique<MtgPage>(*this), std::make_unique<SubMtgPage>(*this),
                                           std::make_unique<StartupPage>(*this)}
{
    Users.ForgetEntered();
}

// What is to be opened now may be without being asked again.
UserDlg::~UserDlg()
{
    if (Request != msg::OpenMeeting)
        Users.ForgetEntered();
}

UsrSelectPage& UserDlg::SelectionPage() const
{
    return static_cast<UsrSelectPage&>(*AllPages[SelectPlace]);
}

UsrSelectPage& UserDlg::SyncedSelectionPage() const
{
    SelectionPage().ListUsers(Choice);
    return SelectionPage();
}

// Pages can only be added at the end, so all behind the first difference go, and those that apply come back.
void UserDlg::UpdatePages(bool noneBehind)
{
    std::vector<TPropertyPage*> wanted;
    bool behind = false;
    for (const auto& page : AllPages) {
        if (!behind || (!noneBehind && page->Applies()))
            wanted.push_back(page.get());
        behind |= page.get() == CurrentPage();
    }
    const size_t same = size_t(std::ranges::mismatch(wanted, Pages()).in1 - wanted.begin());
    while (Pages().size() > same)
        RemovePage(*Pages().back());
    for (size_t i = same; i < wanted.size(); ++i)
        AddPage(*wanted[i]);
}

void UserDlg::SetMtgPageTitle(bool master)
{
    BasePage& page = *AllPages[MeetingPlace];
    page.SetTitle(master ? GetString(text::MasterTab) : GetString(text::MeetingTab).erase(0, 1));
    if (size_t(page.PageIndex()) < Pages().size())
        SetPageTitle(page.Title(), page);
}

void UserDlg::SelectPageOf(FolderLevel level)
{
    SelectPage(*AllPages[level == FolderLevel::User         ? UserPlace
                         : level == FolderLevel::SubMeeting ? SubMeetingPlace
                                                            : MeetingPlace]);
}

ChildProcess& UserDlg::OwnNote(FolderLevel level)
{
    return level == FolderLevel::User ? UserNote : level == FolderLevel::SubMeeting ? SubNote : MeetingNote;
}

bool UserDlg::IsOpen(const TreeFolder& folder) const
{
    return Manager.IsMeetingOpen() && folder.Contains(TreeFolder(Users.CurrentModel));
}

// The notes of the open meeting and of its user are the main window's, and may outlive the sheet.
void UserDlg::RunNote(const TreeFolder& folder)
{
    if (!folder.Exists() || !CanAccess(folder))
        return;
    zt5xbaseFrame* frame = Manager.App.Frame;
    ChildProcess& own = OwnNote(folder.Level());
    ChildProcess& editor = !frame || !IsOpen(folder)             ? own
                           : folder.Level() == FolderLevel::User ? frame->UserNotes
                                                                 : frame->MeetingNotes;
    if (own.CheckActive() || editor.CheckActive())
        Manager.App.UserInfo(folder.Parent().ForChildren(text::UserNoteOpen, text::MeetingNoteOpen, text::SubNoteOpen));
    else
        Manager.RunNotes(folder.NotePath(), editor);
}

bool UserDlg::CloseNoteOf(FolderLevel level)
{
    return CloseNote(OwnNote(level));
}

bool UserDlg::OpenChoice()
{
    if (!CanAccess(Choice))
        return false;
    if (Manager.IsMeetingOpen() && Choice == TreeFolder(Users.CurrentModel) && !Choice.IsArchived()) {
        Request = msg::FindTool;
        return true;
    }
    if (Manager.IsMeetingOpen() && !Manager.CloseMeeting())
        return true;
    Choice.OpenIn(Users.CurrentModel);
    Users.CurrentModel.GetStartToolFile();
    if (!Users.CurrentModel.ChangeToPath())
        Manager.App.DoMessage(text::FolderNotMade, {Choice.Path()});
    Request = msg::OpenMeeting;
    return true;
}

void UserDlg::CmCancel()
{
    if (MayCancel())
        ZTUserSheet::CmCancel();
}

// The program cannot go on without a meeting.
bool UserDlg::MayCancel()
{
    if (StartupMode)
        return LeaveApp();
    if (Manager.IsMeetingOpen())
        return CanAccess(TreeFolder(Users.CurrentModel).UpTo(FolderLevel::User));
    zt5xbaseApp& app = Manager.App;
    if (Choice.Level() == FolderLevel::Root)
        return app.UserYesNo(text::ChooseAUser) == control::No && LeaveApp();
    const TreeFolder meeting = Choice.UpTo(FolderLevel::Meeting);
    if (meeting.Level() != FolderLevel::User && meeting.IsArchived()) {
        if (const uint32_t answer = app.DoMessage(text::OpenArchived); answer != control::No)
            return answer == control::Yes && OpenChoice();
    }
    if (app.UserYesNo(text::ChooseAMeeting, zt5xbaseApp::Default::Second) != control::Yes)
        return false;
    app.Quit();
    return true;
}

bool UserDlg::LeaveApp()
{
    if (Manager.App.UserYesNo(text::ReallyExit) != control::Yes)
        return false;
    Manager.App.Quit();
    return true;
}
