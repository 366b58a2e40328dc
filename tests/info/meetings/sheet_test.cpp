/*
 * Works the sheet for users and meetings as a person would and checks which meeting is open
 * afterwards and what is on disk. A test of Sheet hands its steps to Manage, which registers them
 * for the next sheet, has the manager show it and comes back when it is closed. Within the steps,
 * the answer to a box is queued before the press that raises the box. The tests of Sheet begin
 * with ANNA's BUDGET open, while FirstStart begins with nothing and starts the program itself.
 */
#include "info/datafiles/tools/roster.h"
#include "info/meetings/dialogs/consolid_dialog.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "records/settings.h"
#include "tests/info/meetings/sheet_visit.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sample_tool.h"

using namespace control;
using testing::ElementsAre;

namespace {

struct FirstStart : MeetingFixture
{
    // The fixture's own SetUp is left out, so the test decides when the program starts, by calling
    // StartWith.
    void SetUp() override {}
};

class Sheet : public MeetingFixture
{
protected:
    Sheet()
    {
        // Constructors run before SetUp, so these folders exist by then. The LastUsed entry is why
        // SOUTH comes up as soon as TOUR is chosen, and why the deletion test ends in SOUTH
        // although nobody picks it.
        Put("ANNA\\TOUR.CON",
            {{"CRVMTG.INI", "[Variables]\r\nStartUpMode=LastUsed\r\n[LastUsed]\r\nSubMeeting=SOUTH\r\n"},
             {"NORTH\\CRVMTG.INI", AnIni},
             {"SOUTH\\CRVMTG.INI", AnIni}});
        Put("BEN\\FAIR", {{"CRVMTG.INI", AnIni}});
        host::CreateFolder(Root + "MANAGER\\NEWMST.CON\\NEWSUB");
    }

    void Manage(std::function<void(Visit)> deed)
    {
        // The steps have to be registered first, since DoUserDlg shows the sheet and returns after
        // it is closed. Callers may therefore capture locals by reference.
        VisitNextSheet(deed);
        Manager().DoUserDlg();
        Settle();
    }

    std::string OpenFolder() const
    {
        // The result is relative to Root and ends in a backslash, as in "BEN\\FAIR\\". With no
        // meeting open it is empty, so a failed opening shows up as a plain mismatch.
        return Manager().IsMeetingOpen() ? Manager().DataFolder().substr(Root.size()) : "";
    }

    void Protect(const std::string& path)
    {
        // The ini receives what Passwords.Add returns, not the text itself. One call serves both a
        // user folder such as BEN and a meeting such as TOUR.CON.
        At(path).OpenIni()->SetPassword(Manager().Users().Passwords.Add("secret1"));
    }
};

} // namespace

TEST_F(FirstStart, LeadsFromAnEmptyMachineToAMeetingThatOpensAgainNextTime)
{
    VisitNextSheet([](Visit visit) {
        person::Look(visit.Sheet, "first-start");
        EXPECT_THAT(visit.Tabs(), ElementsAre("Choose"));
        EXPECT_FALSE(visit.Sheet.Item(Ok)->IsEnabled());
        // Cancel would end the program here. Answering No keeps the sheet up, and the steps below
        // go on in the same visit.
        ExpectBox("close Zentara", No);
        visit.Press(Cancel);

        // Both this answer and the name are used up by the one press of NewUserId, in this order.
        person::Answer(Ok); // the drive is set up
        AnswerWith(NameId, "Zoe");
        visit.Press(NewUserId);
        AnswerWith(NameId, "Kick-off");
        visit.Press(NewMeetingId);
        EXPECT_THAT(visit.Tabs(), ElementsAre("Choose", "User", "Meeting", "Start-up"));
        visit.Press(Ok);
    });
    // The visit was registered once, for the first run. The second run has to find its way to the
    // meeting without a sheet.
    for (int run = 0; run < 2; ++run) {
        StartWith({});
        EXPECT_TRUE(Manager().IsMeetingOpen());
        EXPECT_EQ(Manager().DataFolder(), Root + "Zoe\\Kick-off\\");
        Stop();
    }
}

TEST_F(Sheet, ClosesNothingWhenTheChoiceStays)
{
    Open(MakeSet("QUIZ.WQM"));
    // Ok with the open meeting still chosen must count as no change: had the meeting been closed
    // and opened again, the document would be gone.
    for (uint32_t button : {Ok, Cancel}) {
        Manage([=](Visit visit) { visit.Press(button); });
        EXPECT_EQ(Manager().Documents().size(), 1u);
    }
}

TEST_F(Sheet, OpensAMasterOrItsSubMeeting)
{
    Manage([](Visit visit) {
        visit.Choose(MeetingsId, "TOUR (Master)");
        EXPECT_EQ(visit.Page().GetItemText(SubMeetingsId), "SOUTH");
        EXPECT_THAT(visit.Tabs(), ElementsAre("Choose", "User", "Master meeting", "Sub-meeting", "Start-up"));
        person::Look(visit.Sheet, "select");
        visit.Choose(SubMeetingsId, "NORTH");
        visit.Press(InMasterId);
        // The page for the sub-meeting exists just while the choice is inside the master, so the
        // number of tabs drops from five to four.
        EXPECT_THAT(visit.Tabs(), ElementsAre("Choose", "User", "Master meeting", "Start-up"));
        visit.Press(InSubId);
        EXPECT_FALSE(visit.Page().Item(MeetingsId)->IsEnabled());
        visit.Press(Ok);
    });
    EXPECT_EQ(OpenFolder(), "ANNA\\TOUR.CON\\NORTH\\");
    Manage([](Visit visit) {
        AnswerWith(NameId, "EAST");
        visit.Press(NewSubId);
        visit.Press(3340);
        person::Look(visit.Sheet, "sub-meeting-page");
        EXPECT_EQ(visit.Page().GetItemText(SubMeetingsId), "EAST");
        visit.Press(SheetApply);
        // EAST is selected by now, yet going back to the master before Ok makes the master's own
        // folder the one that opens.
        visit.Press(InMasterId);
        visit.Press(Ok);
    });
    EXPECT_EQ(OpenFolder(), "ANNA\\TOUR.CON\\");
}

TEST_F(Sheet, AsksEachPasswordOnceAndLetsNobodyPastIt)
{
    Protect("BEN");
    Protect("ANNA\\TOUR.CON");
    Manage([](Visit visit) {
        visit.Press(MoreMeetingId);
        visit.Choose(MeetingsId, "TOUR (Master)");
        // The question comes with the action, not with the choice of the meeting. Cancelling it
        // must leave the password in place.
        ExpectBox("TOUR - Protected Meeting", Cancel);
        visit.Run(6527); // would remove it
        visit.Press(SheetApply);

        visit.Choose(UsersId, "BEN");
        // Three ways lead on from a protected user. Refusing the password must leave the visit on
        // the same page whichever is taken, which the template id shows.
        for (uint32_t way : {Ok, MoreUserId, NewMeetingId}) {
            ExpectBox("BEN - Protected User", Cancel);
            visit.Press(way);
            EXPECT_EQ(visit.Page().TemplateId(), 1956u);
        }
        // This is the one time the right password is given. The closing Ok opens BEN's meeting
        // with no further answer queued, so a second question would fail the test.
        AnswerWith(PasswordId, "secret1");
        visit.Press(MoreUserId);
        EXPECT_EQ(visit.Page().GetItemText(UsersId), "BEN");
        person::Look(visit.Sheet, "user-page");
        // Looking at ANNA on the user page does not alter the choice made before: Ok still opens
        // BEN's FAIR.
        visit.Choose(UsersId, "ANNA");
        EXPECT_THAT(visit.Tabs(), ElementsAre("Choose", "User"));
        visit.Press(SheetApply);
        visit.Press(Ok);
    });
    EXPECT_EQ(OpenFolder(), "BEN\\FAIR\\");
}

TEST_F(Sheet, AsksForANewPasswordFromThenOn)
{
    for (const std::string user : {"ANNA", "BEN"})
        Manage([&](Visit visit) {
            // ANNA owns the open meeting and BEN does not, so the two rounds need different
            // answers.
            const bool isOpen = user == "ANNA";
            visit.Choose(UsersId, user);
            visit.Press(MoreUserId);
            person::InNextDialog([=](TDialog& dialog) {
                for (uint32_t entry : {PasswordId, 6668u})
                    person::Fill(dialog, entry, "secret1");
                // ANNA took "secret1" in the first round, so the same text for BEN brings up this
                // message.
                if (!isOpen)
                    ExpectBox("Another folder has this password already");
                person::Press(dialog, Ok);
            });
            visit.Run(6517);
            // Going back to the open meeting by Cancel already asks for the password set a moment
            // ago.
            if (isOpen)
                AnswerWith(PasswordId, "secret1");
            visit.Press(Cancel);
        });
    EXPECT_EQ(OpenFolder(), "ANNA\\BUDGET\\");
    Manage([](Visit visit) {
        visit.Choose(UsersId, "BEN");
        ExpectBox("BEN - Protected User", Cancel);
        visit.Press(MoreUserId);
        visit.Press(Cancel);
    });
}

TEST_F(Sheet, RenamesTheOpenMeetingAndDoesNotEndWithoutOne)
{
    const std::string roster = MakeRoster("PEOPLE", 8);
    tWPARSET0x02_tag set;
    Participants people;
    loadParFile(roster, set, people);
    // Emptying the last of eight participants leaves seven, the number the meeting page must show
    // below.
    people.back().Name = "";
    people.back().Active = 0;
    saveParFile(roster, set, people);
    Manage([](Visit visit) {
        visit.Press(MoreMeetingId);
        person::Look(visit.Sheet, "meeting-page");
        EXPECT_EQ(visit.Page().GetItemText(6644), "7");
        AnswerWith(NameId, "COSTS");
        visit.Run(6524);
        EXPECT_EQ(visit.Page().GetItemText(MeetingsId), "COSTS");
        // Renaming has closed the open meeting, so Cancel has none to return to and asks. No keeps
        // the sheet up until Ok opens COSTS.
        ExpectBox("No meeting is open", No);
        visit.Press(Cancel);
        visit.Press(SheetApply);
        visit.Press(Ok);
    });
    EXPECT_EQ(OpenFolder(), "ANNA\\COSTS\\");
    EXPECT_FALSE(At("ANNA\\BUDGET").Exists());
}

TEST_F(Sheet, LeavesAMeetingAloneThatWillNotClose)
{
    Open(MakeSet("QUIZ.WQM"));
    // From here the open document will not close, so the three actions below, each applied in
    // turn, must leave the disk as it was.
    ActiveView<SampleView>()->Refuses = true;
    Manage([](Visit visit) {
        visit.Press(MoreMeetingId);
        person::Answer(Yes);
        visit.Run(6523);
        AnswerWith(NameId, "COSTS");
        visit.Run(6524);
        visit.Press(SheetApply);
        visit.Press(MoreUserId);
        person::InNextDialog([](TDialog& dialog) {
            person::Press(dialog, 6675);
            person::Press(dialog, Ok);
        });
        visit.Run(6521);
        visit.Press(Cancel);
    });
    EXPECT_EQ(OpenFolder(), "ANNA\\BUDGET\\");
    EXPECT_TRUE(host::FileExists(Folder + "QUIZ.WQM"));
    EXPECT_FALSE(At("ANNA\\TOUR.CON\\NEWSUB").Exists());
    // The view would otherwise go on refusing after the test body has ended.
    ActiveView<SampleView>()->Refuses = false;
}

TEST_F(Sheet, DeletesTheOpenMeetingAndGoesOnWithAnother)
{
    Manage([](Visit visit) {
        visit.Press(MoreMeetingId);
        // Enter alone must not delete. The second run of the same action still finds the meeting
        // and needs an explicit Yes.
        person::InNextDialog([](TDialog&) { person::Key(key::Enter); });
        visit.Run(6523);
        ExpectBox("delete this folder", Yes);
        visit.Run(6523);
        EXPECT_THAT(EntriesOf(visit.Page().Item(MeetingsId)), ElementsAre("TOUR (Master)"));
        person::Look(visit.Sheet, "master-page");
        visit.Press(SheetApply);
        visit.Press(Ok);
    });
    EXPECT_EQ(OpenFolder(), "ANNA\\TOUR.CON\\SOUTH\\");
    EXPECT_FALSE(At("ANNA\\BUDGET").Exists());
}

TEST_F(Sheet, UnpacksAnArchivedMeetingAndThenAsksItsPassword)
{
    // The password goes into the meeting's ini before packing, so it travels with the archive and
    // is asked for when Ok unpacks it.
    Protect("BEN\\FAIR");
    person::Answer(Ok);
    ASSERT_TRUE(Manager().Users().CompressMtg(App->MainWindow(), "C", "BEN", "FAIR", false));
    Manage([](Visit visit) {
        visit.Choose(UsersId, "BEN");
        EXPECT_EQ(visit.Page().GetItemText(6639), "archived");
        AnswerWith(PasswordId, "secret1");
        visit.Press(Ok);
    });
    EXPECT_EQ(OpenFolder(), "BEN\\FAIR\\");
    EXPECT_FALSE(At("BEN\\FAIR").IsArchived());
}

TEST_F(Sheet, LocksAndUnlocksWhatIsOpen)
{
    ToolSetDoc* quiz = Open(MakeSet("QUIZ.WQM"));
    for (bool lock : {true, false}) {
        Manage([&](Visit visit) {
            // The files are locked while the sheet is up. Even after Cancel, the open document and
            // its title must follow the new state.
            EXPECT_TRUE(LockFiles(TreeFolder(Manager().Paths()), lock));
            visit.Press(Cancel);
        });
        EXPECT_EQ(quiz->IsReadOnly(), lock);
        EXPECT_EQ(ActiveView()->Parent()->Title().find("read-only") != std::string::npos, lock);
    }
}

TEST_F(Sheet, KeepsItsLastPageForAdministrators)
{
    CSysIni& ini = *Manager().Paths().SysIni();
    // ABE sorts before ANNA. The dialog below can therefore show ANNA only because she is the one
    // at work, not because she heads the list.
    host::CreateFolder(Root + "ABE");
    Manage([](Visit visit) {
        // Pages count from 0, so 3 is the fourth tab. Cancelling the question keeps the page shut;
        // the second attempt gets in.
        ExpectBox("level 4", Cancel);
        EXPECT_FALSE(visit.Sheet.SelectPage(3));
        ExpectBox("level 4");
        EXPECT_TRUE(visit.Sheet.SelectPage(3));
        person::Look(visit.Sheet, "startup-page");
        person::InNextDialog([](TDialog& dialog) {
            person::Press(dialog, 6601);
            EXPECT_EQ(static_cast<TComboBox*>(dialog.Item(UsersId))->GetSelString(), "ANNA") << "who works";
            person::Choose(dialog, UsersId, "BEN");
            person::Press(dialog, Ok);
        });
        visit.Run(6726);
        person::InNextDialog([](TDialog& dialog) {
            person::Fill(dialog, 6735, "C:\\NOWHERE");
            // A folder that does not exist is turned down with a message and the dialog stays
            // open, so the next Fill goes into the same one.
            ExpectBox("NOWHERE");
            person::Press(dialog, Ok);
            person::Fill(dialog, 6735, Root + "BEN");
            person::Press(dialog, Ok);
        });
        visit.Run(6728);
        AnswerWith(7319, "four");
        visit.Run(6730);
        visit.Press(Cancel);
    });
    // The sheet ended with Cancel, yet the values are there, because Run applied each of them at
    // once.
    EXPECT_EQ(ini.GetUsr(ini.GetStartUpMode()), "BEN");
    EXPECT_EQ(ini.GetSoundPath(), Root + "BEN");
    EXPECT_TRUE(SecretMatches(ini.GetLevel4().value(), "four"));
}

TEST_F(Sheet, ConsolidationOffersTheSubMeetingsThatCanTakePart)
{
    // Four more subfolders that must not be offered, three of them for their names and OLD for the
    // OLD.SMC in it.
    Put("ANNA\\TOUR.CON", {{"AUTO_CON\\A", "x"}, {"NEWSUB\\A", "x"}, {"TEMPLATE\\A", "x"}, {"OLD\\OLD.SMC", "x"}});
    VisitNextSheet([](Visit visit) {
        person::Look(visit.Sheet, "consolidate");
        EXPECT_THAT(EntriesOf(visit.Page().Item(6688)), ElementsAre("NORTH", "SOUTH"));
        visit.Sheet.SelectPage(1);
        visit.Press(6712);
        visit.Press(6684);
        visit.Sheet.SelectPage(2);
        visit.Press(6690);
        visit.Press(Ok);
    });
    const auto request = AskForConsolidation(App->MainWindow(), Manager(), Root + "ANNA\\TOUR.CON");
    ASSERT_TRUE(request);
    // Nobody picked a sub-meeting in the visit, so the request takes both that were offered.
    EXPECT_THAT(request->SubMeetings, ElementsAre("NORTH", "SOUTH"));
    EXPECT_EQ(request->MasterPath + request->LogName, Root + "ANNA\\TOUR.CON\\TOUR.CNL");
    EXPECT_TRUE(request->Filter.IntoSubMeeting && request->Filter.Groups && !request->Filter.Lists);
    EXPECT_EQ(request->Process.LogMode, ConsLog::Summary);
}

TEST_F(Sheet, NamedParticipantsArePurgedAlsoWhereThereAreNoVotes)
{
    // Creates the set STAFF so that a purge asked for nothing but named participants has something
    // to destroy and raises its box.
    ASSERT_TRUE(ParSetManager(Folder, "STAFF").CreateDefaultParSet(Manager().KeypadTable(), false, true));
    ExpectBox("DESTROY the meeting participant data", Yes);
    EXPECT_TRUE(Manager().Users().PurgeMeeting(App->MainWindow(), {.NamedParticipants = true}));
}
