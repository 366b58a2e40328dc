/*
 * Opens, leaves and packs whole meetings and checks what the application restores, inherits or
 * refuses. Switch moves to another meeting by a posted message, Drop sends a file to the frame,
 * and Stop followed by Start or StartWith plays a new run on the same disk. Settings that the next
 * run should find are therefore made before Stop, and answers to dialogs are prepared before the
 * step that opens them. Folder follows the meeting a test asked for, which is not necessarily the
 * one that is open.
 */
#include "core/app/base_frame.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/settings/settings.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/commands.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"
#include "platform/testing/broken_disk.h"
#include "platform/window/frames/recent_menu.h"
#include "tests/support/contents.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sample_tool.h"

using namespace testing;

namespace {

const std::string anna = "C:\\ZT5XDATA\\ANNA\\";

class Meetings : public MeetingFixture
{
protected:
    void Switch(std::string_view meeting)
    {
        // Folder changes even if the open meeting refuses to close. Tests that expect to stay in
        // or return to BUDGET therefore name it by its path or compare the meeting's name.
        Folder = anna + std::string(meeting) + '\\';
        host::CreateFolder(Folder);
        Manager().Paths().SetMaster("ANNA", meeting, "C");
        // The message is only queued here; Settle has it handled before the test looks at the
        // result.
        App->Frame->Post(msg::OpenMeeting);
        Settle();
    }

    void Drop(const std::string& path)
    {
        TDropEvent dropped{{path}};
        App->Frame->SendEvent(msg::DropFiles, dropped);
    }

    void StartWithLastUsed()
    {
        const IniPathManager& paths = Manager().Paths();
        // All three levels are set, so that system, user and meeting each lead on to what was used
        // last. With the test's own start-up choice at one level, the chain would end there.
        for (CIniBase* ini : std::initializer_list<CIniBase*>{paths.SysIni(), paths.UsrIni(), paths.MtgIni()})
            ini->SetStartUpMode(StartUpMode::LastUsed);
    }
};

} // namespace

TEST_F(Meetings, OpenAgainWhereTheLastRunEnded)
{
    StartWithLastUsed();
    const std::string quiz = MakeSet("QUIZ.WQM");
    Open(quiz);
    Stop();
    StartWith({});
    EXPECT_EQ(App->GetMeeting(), "BUDGET");
    ASSERT_TRUE(Manager().GetCurrentDoc());
    EXPECT_EQ(Manager().GetCurrentDoc()->DocPath(), quiz);

    Stop();
    // The set vanishes between two runs. The start reports the missing file but must still open
    // the meeting.
    host::DeleteFile(quiz);
    ExpectBox("QUIZ.WQM, which this meeting opens");
    StartWith({});
    EXPECT_TRUE(Manager().IsMeetingOpen());
}

TEST_F(Meetings, BeginWithANewDocumentOfTheToolThatTheyName)
{
    StartWithLastUsed();
    // Only the meeting's own ini is changed back: the two levels above still lead to this meeting,
    // which then begins with a new document of the tool named here.
    Manager().MtgIni()->SetStartUpMode(StartUpMode::StartUp);
    Manager().MtgIni()->SetActiveTool(CMtgIni::Tool::Question, StartUpMode::StartUp);
    Stop();
    StartWith({});
    ASSERT_TRUE(Manager().GetCurrentDoc());
    EXPECT_EQ(dynamic_cast<ToolSetDoc&>(*Manager().GetCurrentDoc()).GetToolTypeId(), tool::Question);
}

TEST_F(Meetings, OpenFromTheirArchiveWithAllTheirFiles)
{
    StartWithLastUsed();
    Open(MakeSet("QUIZ.WQM"));
    const std::string budget = Folder;
    Switch("OTHER");
    // Counted after the switch, when BUDGET is closed and its files are at rest. Packing leaves a
    // single file in the folder, and switching back must bring back this same number.
    const size_t files = host::ListFolder(budget).size();
    person::InUnexpectedDialog(
        [](TDialog& box) { person::Press(box, box.Item(control::Yes) ? control::Yes : control::Ok); });
    ASSERT_TRUE(Manager().Users().CompressMtg(App->Frame, "C", "ANNA", "BUDGET", false));
    ASSERT_THAT(host::ListFolder(budget), SizeIs(1));
    Switch("BUDGET");
    EXPECT_THAT(host::ListFolder(budget), SizeIs(files));
    ASSERT_TRUE(Manager().GetCurrentDoc());
    EXPECT_EQ(Manager().GetCurrentDoc()->Title(), "QUIZ.WQM");
}

TEST_F(Meetings, OpenAtTheStartOutOfTheArchiveOfTheirUser)
{
    StartWithLastUsed();
    const std::string quiz = MakeSet("QUIZ.WQM");
    Open(quiz);
    ASSERT_TRUE(Manager().CloseMeeting());
    // ANNA must not be the current user while her folder is packed, so the meeting is closed and
    // another user set first.
    Manager().Paths().SetUser("MANAGER", "C");
    person::InUnexpectedDialog(
        [](TDialog& box) { person::Press(box, box.Item(control::Yes) ? control::Yes : control::Ok); });
    ASSERT_TRUE(Manager().Users().CompressUser(App->Frame, "C", "ANNA", false));
    // Shows that the set exists only in the archive now, so finding it after the start proves that
    // it was unpacked.
    ASSERT_FALSE(host::FileExists(quiz));
    Stop();
    StartWith({});
    EXPECT_EQ(App->GetMeeting(), "BUDGET");
    EXPECT_TRUE(Manager().FindDocument(quiz));
}

TEST_F(Meetings, StayOpenWhenADocumentRefuses)
{
    Open(MakeSet("QUIZ.WQM"));
    ActiveView<SampleView>()->Refuses = true;
    Switch("OTHER");
    // Compared with the literal path because Switch has already pointed Folder at OTHER.
    EXPECT_EQ(Manager().DataFolder(), anna + "BUDGET\\");
    EXPECT_EQ(App->GetMeeting(), "BUDGET");
}

TEST_F(Meetings, OpenWithARecentFile)
{
    const std::string quiz = MakeSet("QUIZ.WQM");
    Open(quiz);
    Switch("OTHER");
    // The entry belongs to BUDGET while OTHER is open, so choosing it has to change the meeting as
    // well.
    ASSERT_TRUE(App->Frame->ShownMenu().Find(cmd::FirstRecentFile));
    EXPECT_EQ(App->Frame->ShownMenu().Find(cmd::FirstRecentFile)->Text, "&1 " + quiz);
    Command(cmd::FirstRecentFile);
    EXPECT_EQ(App->GetMeeting(), "BUDGET");
    EXPECT_TRUE(Manager().FindDocument(quiz));

    Command(cmd::CloseDocument);
    host::DeleteFile(quiz);
    ExpectBox("no longer there");
    // Choosing an entry whose file is gone reports it and takes it off the menu.
    Command(cmd::FirstRecentFile);
    EXPECT_FALSE(App->Frame->ShownMenu().Find(cmd::FirstRecentFile));
}

TEST_F(Meetings, OpenWithADocumentThatIsDroppedIntoTheWindow)
{
    const std::string quiz = MakeSet("QUIZ.WQM");
    Switch("OTHER");
    Drop(quiz);
    EXPECT_EQ(App->GetMeeting(), "BUDGET");
    EXPECT_TRUE(Manager().FindDocument(quiz));
}

TEST_F(Meetings, TakeInASetFromOutsideWithoutTheVotesBesideIt)
{
    MakeRoster("STAFF", 5);
    ASSERT_TRUE(Open<SampleDoc>(MakeSet("QUIZ.WQM"))->Vote(1));
    Manager().CloseAll();
    // Gathers each file on the disk with Question1 in its path, together with its content.
    // Comparing two such pictures shows that working with a set from outside leaves the original
    // untouched.
    const auto filesSent = [] {
        DiskContent files = ReadDisk();
        std::erase_if(files, [](const auto& file) { return file.first.find("Question1") == std::string::npos; });
        return files;
    };
    // Three places that are not the open meeting: the root of the drive, a folder whose last two
    // parts look like this very meeting, and a folder below the meeting's own.
    for (const std::string& outside :
         {std::string("C:\\"), std::string("C:\\STICK\\ANNA\\BUDGET\\"), Folder + "PLANS\\"}) {
        const std::string path = outside + "Question1.WQM";
        host::CreateFolder(outside);
        // QUIZ.* includes the vote file, so there are votes beside the set which the document must
        // not take for its own.
        for (const FileInfo& file : host::ListFolder(Folder, "QUIZ.*"))
            host::CopyFile(Folder + file.Name, outside + "Question1" + host::SplitPath(file.Name).Ext);
        MakeSetManager(path)->SetUntitled(true); // it was sent before it had a name
        // Taken after SetUntitled, since that call changes the set.
        const DiskContent before = filesSent();
        Drop(path);
        EXPECT_EQ(App->GetMeeting(), "BUDGET");
        auto* brought = dynamic_cast<SampleDoc*>(Manager().FindDocument(path));
        ASSERT_TRUE(brought);
        EXPECT_FALSE(brought->HasPollData());
        ExpectBox("lies in no meeting");
        EXPECT_FALSE(brought->AllowPoll());

        // The failing place comes first: the document must stay a template after it and still be
        // able to go into the meeting's folder.
        for (const std::string& place : {std::string("Q:\\"), Folder}) {
            if (place != Folder)
                ExpectBox("keeps the one it has");
            brought->SetDocPath(place + "BROUGHT.WQM");
            brought->FlagNewSave();
            EXPECT_EQ(brought->Commit(true), place == Folder);
            EXPECT_EQ(brought->TemplateFlag, place != Folder);
        }
        // From the second round on, BROUGHT.WQM with a vote from the round before is already
        // there. The save replaces it, and neither that vote nor the untitled mark of the set sent
        // may come through.
        EXPECT_FALSE(brought->HasPollData() || MakeSetManager(Folder + "BROUGHT.WQM")->IsUntitled());
        EXPECT_TRUE(brought->AllowPoll() && brought->Vote(1));
        Manager().CloseAll();
        EXPECT_EQ(filesSent(), before);
    }

    // With no meeting open there is nowhere to take the set in, so the drop ends in the box and no
    // document.
    Manager().CloseMeeting();
    ExpectBox("lies in no meeting");
    Drop("C:\\Question1.WQM");
    EXPECT_THAT(Manager().Documents(), IsEmpty());
}

TEST_F(Meetings, ThatAreProtectedAskForTheirPasswordOnEveryWay)
{
    const auto type = [](std::string password, uint32_t button = control::Ok) {
        person::InNextDialog([=](TDialog& box) {
            person::Type(password);
            person::Press(box, button);
        });
    };
    const std::string quiz = MakeSet("QUIZ.WQM");
    Open(quiz);
    // The meeting's ini holds what Add returns, not the password, and the list of passwords is
    // saved separately. Both must be written before Stop for the next run to ask.
    Manager().MtgIni()->SetPassword(Manager().Users().Passwords.Add("Sesame"));
    Manager().Users().SavePasswords();
    Stop();
    // The password was entered as "Sesame"; here it is typed in capitals and further down in small
    // letters, and both are accepted.
    type("SESAME");
    Start(); // the command line
    Switch("OTHER");

    // Cancelling has to leave OTHER open without any document, both for the recent file and for
    // the drop.
    type("", control::Cancel);
    Command(cmd::FirstRecentFile);
    type("", control::Cancel);
    Drop(quiz);
    EXPECT_EQ(App->GetMeeting(), "OTHER");
    EXPECT_THAT(Manager().Documents(), IsEmpty());
    type("sesame");
    Command(cmd::FirstRecentFile);
    EXPECT_TRUE(Manager().FindDocument(quiz));

    Stop();
    // Read after Stop, when both files have been written. The content is put in capitals first, so
    // the password is found in whatever case it might have been stored.
    for (const std::string& ini : {anna + "BUDGET\\CRVMTG.INI", std::string("C:\\ZT5XWIN\\SYSTEM\\CRVSYS.INI")})
        EXPECT_THAT(host::Upper(ContentOf(ini)), AllOf(HasSubstr("$"), Not(HasSubstr("SESAME"))));
}

TEST_F(Meetings, InheritSettingsButNeverOverwriteThoseOfAnotherRelease)
{
    tWVARIABLESET0x01_tag variables = _MtgVariables;
    variables.Variables[0].Value = "Acme";
    // Saved in the user's folder, one level above the meetings. OTHER has no VARIABLE.DEF, so it
    // takes this one over and gets a file of its own.
    saveVariables(anna + "VARIABLE.DEF", variables);
    tWPADDEFS0x01_tag keypads = Manager().KeypadTable();
    keypads.Ports[0].HighestAddress = 7;
    saveKeypadSettings(anna + "KEYPADS.DEF", keypads);
    std::string newer = ContentOf(anna + "KEYPADS.DEF");
    // The structure is the last thing in the file, so its first byte lies sizeof keypads before
    // the end.
    newer[newer.size() - sizeof keypads] = 9; // its version
    host::CreateFolder(anna + "OTHER");
    host::ReplaceFile(anna + "OTHER\\KEYPADS.DEF", newer);

    ExpectBox("Standard settings");
    Switch("OTHER");
    EXPECT_EQ(_MtgVariables.Variables[0].Value, "Acme");
    EXPECT_TRUE(host::FileExists(Folder + "VARIABLE.DEF"));
    // Neither the user's 7 nor anything from the unreadable file: a meeting whose own file cannot
    // be read runs on standard settings.
    EXPECT_EQ(int(Manager().KeypadTable().Ports[0].HighestAddress), 50);
    ExpectBox("KEYPADS.DEF");
    Command(cmd::SourceSimulation);
    EXPECT_NE(Manager().KeypadTable().DataSource, DataSource::Simulation); // polls go by the file
    Manager().CloseMeeting();
    // The file must be the same byte for byte after a refused change and after closing, or the
    // newer release would lose its settings.
    EXPECT_EQ(ContentOf(Folder + "KEYPADS.DEF"), newer);
}

TEST_F(Meetings, KeepTheirKeypadPorts)
{
    Open(MakeSet("QUIZ.WQM"));
    Command(cmd::SourceKeypads);
    // Every refused Ok leaves the dialog open, so one visit can run through all the errors. 251 is
    // above the limit of 250; with 40 the range from 11 to 40 is valid and makes 40 - 11 + 1 = 30
    // keypads.
    person::InNextDialog([](TDialog& ports) {
        person::Press(ports, 4120);
        person::Choose(ports, 4121, "Brillix");
        person::Fill(ports, 4122, "11");
        person::Fill(ports, 4123, "251");
        person::Look(ports, "keypad_ports");
        ExpectBox("COM3 must be numbers from 1 to 250");
        person::Press(ports, control::Ok);
        person::Fill(ports, 4123, "40");
        ExpectBox("keypads on COM1 could not vote");
        person::Press(ports, control::Ok);
        person::Press(ports, 4100);
        // The second press clears the tick set at the beginning, which brings up the box; the
        // third sets it again so that Ok can succeed.
        person::Press(ports, 4120);
        ExpectBox("tick the port");
        person::Press(ports, control::Ok);
        person::Press(ports, 4120);
        person::Press(ports, control::Ok);
    });
    Command(cmd::DefineKeypads);
    tWPADDEFS0x01_tag stored;
    ASSERT_EQ(loadKeypadSettings(Folder + "KEYPADS.DEF", stored), 1);
    // COM3 has index 2, as the ports are counted from 0.
    const tWPADSETUP_tag third = stored.Ports[2];
    EXPECT_THAT((std::vector<int>{stored.PortsInUse, stored.ActivePorts, third.Model, third.Keypads}),
                ElementsAre(9, 1, 7, 30));
    EXPECT_THAT(ActiveView<SampleView>()->Received, Contains(vn::KeypadsChanged));

    // Asking for the polling view makes a poll active, and from then on the ports may not be
    // changed.
    Manager().GetCurrentTool()->FindView(viewid::Polling);
    ExpectBox("while a poll is active");
    Command(cmd::DefineKeypads);
}

TEST_F(Meetings, ArePurgedOfNamelessRostersAndBlankListsOnly)
{
    MakeRoster("AUTO_1", 5);
    ASSERT_TRUE(Open<SampleDoc>(MakeSet("QUIZ.WQM"))->Vote(1));
    Manager().CloseAll();
    // Made after the vote, so QUIZ.PQ0 refers to AUTO_1 and nothing needs AUTO_0.
    MakeRoster("AUTO_0", 5);
    MakeSet("BLANK.WLM");
    // MakeSet runs first and creates the set; its result is cut back to the folder so that the
    // .WLS beside the .WLM can be overwritten.
    host::ReplaceFile(MakeSet("DAMAGED.WLM").substr(0, Folder.size()) + "DAMAGED.WLS", "no list items");
    ExpectBox("rosters of anonymous", control::Yes);
    ExpectBox("AUTO_1"); // votes need it
    EXPECT_TRUE(Manager().PurgeAnonPars(Folder));
    EXPECT_TRUE(host::FileExists(Folder + "AUTO_1.WPM") && !host::FileExists(Folder + "AUTO_0.WPM"));
    // Without the votes AUTO_1 is free to go. The call after that returns false because no
    // nameless roster is left.
    host::DeleteFile(Folder + "QUIZ.PQ0");
    ExpectBox("rosters of anonymous", control::Yes);
    EXPECT_TRUE(Manager().PurgeAnonPars(Folder));
    EXPECT_FALSE(Manager().PurgeAnonPars(Folder));
    // The joined text is empty only if both are, so neither setting may still name a purged
    // roster.
    EXPECT_EQ(Manager().Paths().GetActiveRoster() + Manager().Paths().GetCurrent(tool::Roster), "");
    PurgeBlankLists(Folder);
    // DAMAGED stays because a list that cannot be read is not known to be blank, and QUIZ belongs
    // to another tool.
    EXPECT_THAT(host::ListFolder(Folder, "*.W?M"),
                ElementsAre(Field(&FileInfo::Name, "DAMAGED.WLM"), Field(&FileInfo::Name, "QUIZ.WQM")));
}
