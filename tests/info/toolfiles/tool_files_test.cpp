/*
 * Tests how sets of tool files are opened, saved, renamed, deleted, backed up and restored, with
 * the votes that belong to them. A set lies in a meeting or in its master meeting, while votes on
 * a master's set lie in the sub-meeting under the same file name; so one name can tie together
 * files in several folders, and many tests check that no step mixes up or loses such votes. The
 * helpers queue a person's deeds and run the dialog, and the results are read from the disk. Some
 * tests make files read-only or let the disk fail, to show that a set changes as a whole or not at
 * all.
 */
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/access/secrets.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/browse_dialog.h"
#include "info/toolfiles/file_manage.h"
#include "info/toolfiles/open_save_dialogs.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/toolfiles/roster_dialogs.h"
#include "info/toolfiles/set_transfer.h"
#include "info/toolfiles/tool_backup.h"
#include "info/toolfiles/where_am_i.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/disk.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sample_tool.h"
#include "tests/support/sheets.h"

#include <cstdlib>
#include <filesystem>

namespace {

using host::FileExists;
using testing::HasSubstr;

// Gives the whole content, so that files can be compared by what is in them and not just by being
// there.
std::string Read(const std::string& path)
{
    std::string content;
    host::ReadWholeFile(path, content);
    return content;
}

class ToolFiles : public MeetingFixture
{
protected:
    TWindow* Main() const { return App->MainWindow(); }

    // Opens a new set and takes one vote on it, which leaves a .PQ0 file beside the set. The
    // roster must exist before the vote and is made just once, so that a test may poll several
    // sets.
    SampleDoc* Polled(std::string_view file)
    {
        if (!FileExists(Folder + "ROOM.WPM"))
            MakeRoster("ROOM", 5);
        auto* set = Open<SampleDoc>(MakeSet(file));
        EXPECT_TRUE(set->Vote(1));
        return set;
    }

    // The dialog counts the kinds from Agenda on, hence the subtraction. The result is empty when
    // the dialog is given up.
    std::optional<ToolFileChoice> ChooseToOpen(int tool, const std::function<void(TDialog&)>& deed)
    {
        person::InNextDialog(deed);
        return RunOpenToolDlg(Main(), Manager(), Manager().VisibleTemplates(), tool - tool::Agenda);
    }

    // What happens when OK is pressed is prepared by `answers`.
    void ManageFile(std::string action, std::string newName, const std::function<void()>& answers)
    {
        person::InNextDialog([&](TDialog& dialog) {
            dynamic_cast<TComboBox&>(*dialog.Item(6790)).SetSelIndex(tool::Question - tool::Agenda);
            // Setting the index by code does not tell the dialog of the change, so the notice is
            // sent by hand; without it the list of files would not follow the kind.
            dialog.Item(6790)->Notify(notice::Selected);
            person::Choose(dialog, 6791, action);
            // Deleting needs no new name, so the field is left alone when the name is empty.
            if (!newName.empty())
                person::Fill(dialog, 6789, newName);
            person::Look(dialog, "file-manage");
            answers();
            person::Press(dialog, control::Ok);
            // After a refusal the dialog is still open and has to be closed, or RunFileManage
            // would not return.
            if (!dialog.IsClosing())
                person::Press(dialog, control::Cancel);
        });
        RunFileManage(Main(), Manager());
    }
};

// Puts the test into NORTH, a sub-meeting of TOUR.CON. The folder is set in the constructor, which
// the test framework runs before SetUp.
struct InSubMeeting : ToolFiles
{
    const std::string Master = "C:\\ZT5XDATA\\ANNA\\TOUR.CON\\";
    InSubMeeting() { Folder = Master + "NORTH\\"; }
};

// Puts the test into the master meeting itself; the tests make its sub-meetings as folders inside
// it.
struct InMasterMeeting : ToolFiles
{
    InMasterMeeting() { Folder = "C:\\ZT5XDATA\\ANNA\\TOUR.CON\\"; }
};

TEST_F(ToolFiles, AreOpenedByTheirKindAndName)
{
    MakeSet("A.WLM");
    MakeSet("QUIZ.WQM");
    const auto choice = ChooseToOpen(tool::List, [](TDialog& dialog) {
        EXPECT_EQ(dialog.GetItemText(3566), "A");
        person::Look(dialog, "open");
        // QUIZ exists, but as questions and not as a list, so the dialog refuses it and stays
        // open.
        person::Fill(dialog, 3566, "QUIZ");
        ExpectBox("no file of this kind");
        person::Press(dialog, control::Ok);
        person::Fill(dialog, 3566, "a");
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(choice);
    // The set is found in spite of the small letter, and the path keeps the name as it was typed.
    EXPECT_EQ(choice->Path, Folder + "a.WLM");
}

TEST_F(InSubMeeting, AMastersSetIsOpenedAfterAWarningOrAsACopyWithoutTheMastersVotes)
{
    MakeSetManager(Master + "QUIZ.WQM")->CreateDefaultSet(true);
    // Votes of the master on its own set; the copy made further down must not take them along.
    host::ReplaceFile(Master + "QUIZ.PQ0", "of the master");
    auto choice = ChooseToOpen(tool::Question, [](TDialog& dialog) {
        EXPECT_EQ(dynamic_cast<TComboBox&>(*dialog.Item(3563)).GetCount(), 4) << "no rosters";
        person::Look(dialog, "open-in-sub-meeting");
        // The master's set can be opened in place once the warning has been shown, and then the
        // path is the master's.
        ExpectBox("belongs to the master meeting");
        person::Press(dialog, control::Ok);
    });
    EXPECT_EQ(choice.value().Path, Master + "QUIZ.WQM");

    choice = ChooseToOpen(tool::Question, [](TDialog& dialog) {
        // Button 3573 asks for a copy. The set arrives in the sub-meeting with its settings in the
        // .WQB file, but without the .PQ0 file.
        person::Press(dialog, 3573);
        person::Fill(dialog, 3566, "OURS");
        person::Press(dialog, control::Ok);
    });
    EXPECT_EQ(choice.value().Path, Folder + "OURS.WQM");
    EXPECT_TRUE(FileExists(Folder + "OURS.WQB"));
    EXPECT_FALSE(FileExists(Folder + "OURS.PQ0"));
}

// Both lie under one name.
TEST_F(InSubMeeting, VotesBelongToItsOwnSetAsSoonAsThereIsOne)
{
    MakeRoster("ROOM", 5);
    // Exchange stores the sub-meeting's folder and switches to the master's in one step, so
    // MakeSet, which comes second in this declaration, makes the set there.
    const std::string here = std::exchange(Folder, Master), quiz = MakeSet("QUIZ.WQM");
    ASSERT_TRUE(Open<SampleDoc>(quiz)->Vote(1));
    Folder = here;
    const auto choice = ChooseToOpen(tool::Question, [](TDialog& dialog) {
        // The copy keeps the name QUIZ, so the votes already taken in NORTH now lie beside a set
        // of NORTH's own.
        person::Press(dialog, 3573);
        person::Press(dialog, control::Ok);
    });
    EXPECT_EQ(choice.value().Path, Folder + "QUIZ.WQM");
    EXPECT_TRUE(FileExists(Folder + "QUIZ.PQ0"));
    EXPECT_FALSE(Manager().FindDocument(quiz)) << "it would go on showing these votes";

    // From here on the master's QUIZ must not be reached from NORTH, because its votes would be
    // looked for under a name that belongs to another set. Opening, saving to the master and
    // opening by path are each refused.
    EXPECT_FALSE(ChooseToOpen(tool::Question, [](TDialog& dialog) {
        ExpectBox("NORTH has a document of its own called QUIZ");
        person::Press(dialog, control::Ok);
        person::Press(dialog, control::Cancel);
    }));
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, 3572); // in the master meeting
        ExpectBox("NORTH has a document of its own called QUIZ");
        person::Press(dialog, control::Ok);
        person::Press(dialog, control::Cancel);
    });
    EXPECT_FALSE(RunSaveToolDlg(Main(), Manager(), Open(Folder + "QUIZ.WQM")->DocPath(), "Questions"));
    ExpectBox("NORTH has a document of its own called QUIZ");
    // Even without a dialog in between, the path of the master's set gives no document.
    EXPECT_FALSE(Manager().OpenToolDocument(runmode::Person, quiz));
}

TEST_F(ToolFiles, AreSavedOverAnotherOnlyAfterAQuestionThatNamesItsVotes)
{
    Polled("OLD.WQM");
    person::InNextDialog([&](TDialog& dialog) {
        // The small letters must still be recognised as OLD, whose votes would be lost.
        person::Fill(dialog, 3567, "old");
        person::Look(dialog, "save-as");
        // After No the dialog stays open and the votes are still there; the same OK is then
        // pressed again and answered with Yes.
        ExpectBox("votes", control::No);
        person::Press(dialog, control::Ok);
        EXPECT_TRUE(FileExists(Folder + "OLD.PQ0"));
        ExpectBox("votes", control::Yes);
        person::Press(dialog, control::Ok);
    });
    EXPECT_EQ(RunSaveToolDlg(Main(), Manager(), MakeSet("NEW.WQM"), "Questions"), Folder + "old.WQM");
    EXPECT_TRUE(FileExists(Folder + "OLD.PQ0")) << "it stays until the new one has been written";
}

TEST_F(ToolFiles, ARosterThatVotesNameIsReplacedOnlyAfterAQuestion)
{
    Polled("QUIZ.WQM");
    const std::string other = MakeRoster("OTHER", 5);
    person::InNextDialog([&](TDialog& dialog) {
        // The votes on QUIZ were taken with ROOM, so replacing that roster would change whose
        // votes they are.
        person::Fill(dialog, 3567, "ROOM");
        ExpectBox("the roster ROOM", control::No);
        person::Press(dialog, control::Ok);
        person::Press(dialog, control::Cancel);
    });
    EXPECT_FALSE(RunSaveToolDlg(Main(), Manager(), other, "Roster"));
}

TEST_F(InSubMeeting, VotesOnAMastersSetAreReplacedOnlyAfterAQuestion)
{
    MakeRoster("ROOM", 5);
    const std::string here = std::exchange(Folder, Master);
    ASSERT_TRUE(Open<SampleDoc>(MakeSet("QUIZ.WQM"))->Vote(1));
    Folder = here;
    // One set comes from the sub-meeting and the other from outside all meetings. Saved as QUIZ
    // here, either would take the place of the master's set for the votes that lie in NORTH.
    for (const char* path : {"C:\\ZT5XDATA\\ANNA\\TOUR.CON\\NORTH\\OURS.WQM", "C:\\QUIZ.WQM"}) { // or on a stick
        MakeSetManager(path)->CreateDefaultSet(true);
        person::InNextDialog([&](TDialog& dialog) {
            person::Press(dialog, 3571); // in this sub-meeting
            person::Fill(dialog, 3567, "QUIZ");
            ExpectBox("votes have been taken", control::No);
            person::Press(dialog, control::Ok);
            person::Press(dialog, control::Cancel);
        });
        EXPECT_FALSE(RunSaveToolDlg(Main(), Manager(), Open(path)->DocPath(), "Questions"));
    }

    // The master's own set under its own name needs no question, since the votes were taken on
    // that very set.
    person::InNextDialog([](TDialog& dialog) { person::Press(dialog, control::Ok); });
    EXPECT_TRUE(RunSaveToolDlg(Main(), Manager(), Master + "QUIZ.WQM", "Questions")) << "which takes them along";
}

TEST_F(InMasterMeeting, TheVotesOfSubMeetingsFollowASetThatGetsItsName)
{
    // A set that has no name of its own yet may already have been voted on in sub-meetings, where
    // the votes lie under its first name.
    auto* set = Open<SampleDoc>(MakeSet("QUESTION1.WQM"));
    set->SetUntitled(true);
    for (const char* sub : {"NORTH\\", "SOUTH\\"}) {
        ZTMakeDirectory(Folder + sub);
        // Each file contains the name of its folder, so that the contents read later also prove
        // that the votes were not swapped.
        host::ReplaceFile(Folder + sub + "QUESTION1.PQ0", sub);
    }
    // The new path and the flag have to be set before Commit, which writes the set and moves the
    // votes in the sub-meetings along.
    set->SetDocPath(Folder + "PLANS.WQM");
    set->FlagNewSave();
    ASSERT_TRUE(set->Commit(true));
    EXPECT_EQ(Read(Folder + "NORTH\\PLANS.PQ0") + Read(Folder + "SOUTH\\PLANS.PQ0"), "NORTH\\SOUTH\\");
    EXPECT_FALSE(FileExists(Folder + "NORTH\\QUESTION1.PQ0"));
}

TEST_F(ToolFiles, AreRenamedWithTheirVotesWhileTheyAreOpen)
{
    Polled("QUIZ.WQM");
    // The same name with another kind; renaming the questions must leave this list where it is.
    MakeSet("QUIZ.WLM");
    MakeSet("TAKEN.WQM");
    // Refused because another set of this kind has the name, whatever the capitals.
    ManageFile("Rename", "taken", [] { ExpectBox("TAKEN"); });
    ManageFile("Rename", "TEST", [] { ExpectBox("is open", control::Yes); });
    Settle();
    EXPECT_TRUE(FileExists(Folder + "TEST.PQ0") && FileExists(Folder + "QUIZ.WLM"));
    Open(Folder + "QUIZ.WLM");
    person::InNextDialog([](TDialog& dialog) {
        EXPECT_EQ(dialog.GetItemText(6789), "TAKEN") << "the kind that was chosen last";
        person::Press(dialog, control::Cancel);
    });
    RunFileManage(Main(), Manager());
    Open(Folder + "TEST.WQM");
    // The pattern fits QUIZ.WQM, QUIZ.WQB and QUIZ.PQ0 but not QUIZ.WLM, so it finds anything of
    // the questions that was left behind.
    EXPECT_FALSE(_fileExists(Folder + "QUIZ.?Q?", true));
    ASSERT_TRUE(Manager().GetCurrentTool());
    EXPECT_EQ(Manager().GetCurrentTool()->GetFileName(), "TEST.WQM");
    EXPECT_TRUE(Manager().GetCurrentTool()->DataExists());
}

TEST_F(ToolFiles, ChangeOnlyTheCapitalsOfTheirName)
{
    Polled("QUIZ.WQM");
    ManageFile("Rename", "Quiz", [] { ExpectBox("is open", control::Yes); });
    std::vector<std::string> names;
    // The names are taken from the listing of the folder, which shows the capitals as they are
    // stored.
    for (const FileInfo& file : host::ListFolder(Folder, "QUIZ.?Q?"))
        names.push_back(file.Name);
    EXPECT_THAT(names, testing::IsSupersetOf({"Quiz.WQM", "Quiz.PQ0"}));
    // Not one file of the set may keep the old capitals.
    EXPECT_THAT(names, testing::Each(testing::StartsWith("Quiz.")));
}

TEST_F(InMasterMeeting, ASetIsDeletedWithTheVotesOfSubMeetingsThatHaveNoneOfThatName)
{
    MakeSet("QUIZ.WQM");
    for (const char* sub : {"NORTH\\", "SOUTH\\"}) {
        ZTMakeDirectory(Folder + sub);
        host::ReplaceFile(Folder + sub + "QUIZ.PQ0", "votes");
    }
    // SOUTH gets a set of its own by that name, so the votes there belong to it and must outlive
    // the master's set. Those in NORTH belong to the master's and go with it.
    MakeSetManager(Folder + "SOUTH\\QUIZ.WQM")->CreateDefaultSet(true);
    // Data sets are counted from 1 for people and from 0 in file names, so QUIZ.PQ0 is data set 1.
    ManageFile("Delete", "", [] { ExpectBox("in NORTH data set 1", control::Yes); });
    EXPECT_FALSE(_fileExists(Folder + "QUIZ.*", true) || FileExists(Folder + "NORTH\\QUIZ.PQ0"));
    EXPECT_TRUE(FileExists(Folder + "SOUTH\\QUIZ.PQ0"));
}

TEST_F(InMasterMeeting, TheVotesOfSubMeetingsAreNamedBeforeASetIsReplaced)
{
    MakeSet("QUIZ.WQM");
    ZTMakeDirectory(Folder + "NORTH");
    host::ReplaceFile(Folder + "NORTH\\QUIZ.PQ0", "votes");
    person::InNextDialog([&](TDialog& dialog) {
        person::Fill(dialog, 3567, "QUIZ");
        // The master's folder holds no votes, yet the question must come, because replacing the
        // set would change what the votes in NORTH refer to.
        ExpectBox("in NORTH data set 1", control::No);
        person::Press(dialog, control::Ok);
        person::Press(dialog, control::Cancel);
    });
    EXPECT_FALSE(RunSaveToolDlg(Main(), Manager(), Open(MakeSet("OTHER.WQM"))->DocPath(), "Questions"));
}

TEST_F(InMasterMeeting, AnOldCopyOfItsSetReachesNoneOfItsVotes)
{
    ZTMakeDirectory(Folder + "NORTH");
    host::ReplaceFile(Folder + "NORTH\\QUIZ.PQ0", "votes");
    // The set itself need not be there: its votes are found by its name and by the sub-meetings
    // below its folder.
    EXPECT_TRUE(VotesOf(*MakeSetManager(Folder + "QUIZ.WQM")).Any());
    // Same names in another data folder. Deleting or renaming this copy must not touch the votes
    // of the real meeting.
    EXPECT_FALSE(VotesOf(*MakeSetManager("C:\\OLDDATA\\ANNA\\TOUR.CON\\QUIZ.WQM")).Any());
}

TEST_F(InMasterMeeting, ASetAndItsVotesInSubMeetingsChangeTogetherOrNotAtAll)
{
    const auto quiz = MakeSetManager(MakeSet("QUIZ.WQM"));
    for (const char* sub : {"NORTH\\", "SOUTH\\"}) {
        ZTMakeDirectory(Folder + sub);
        host::ReplaceFile(Folder + sub + "QUIZ.PQ0", sub);
    }
    const std::string locked = Folder + "SOUTH\\QUIZ.PQ0", leftover = Folder + "SOUTH\\TEST.PQ0";
    // The list includes the votes in both sub-meetings, so comparing with it shows whether
    // anything moved anywhere.
    const std::vector<std::string> all = AllFilesOf(*quiz);

    // NORTH could be deleted and SOUTH cannot. The box names the file that failed, and whatever
    // had gone already must be back.
    host::SetReadOnly(locked, true);
    ExpectBox(locked + " could not be deleted");
    EXPECT_FALSE(TrashSet(Manager(), *quiz));
    EXPECT_EQ(AllFilesOf(*quiz), all);
    host::SetReadOnly(locked, false);

    // Votes without a set still block the new name: after the rename they would pass for votes on
    // this one. The dialog and RenameSet each refuse by themselves.
    host::ReplaceFile(leftover, "votes without a set");
    ManageFile("Rename", "TEST", [] { ExpectBox("TEST is there already"); });
    ExpectBox("QUIZ could not be renamed to TEST");
    EXPECT_FALSE(RenameSet(Manager(), *quiz, "TEST"));
    EXPECT_EQ(AllFilesOf(*quiz), all);
    host::DeleteFile(leftover);

    // The failing disk brings up boxes at places that cannot be foretold, so each is simply closed
    // with OK.
    person::InUnexpectedDialog([](TDialog& box) { box.Destroy(control::Ok); });
    const auto test = MakeSetManager(Folder + "TEST.WQM");
    // Repeats the rename with the disk failing at different calls. After a failure the files under
    // the old and new names together must number as many as before, so that none is lost or
    // doubled; after success all of them have the new name.
    BreakDiskAtEachCall(
        {.Work = [&] { return RenameSet(Manager(), *quiz, "TEST"); },
         .AfterFailure = [&] { EXPECT_EQ(AllFilesOf(*quiz).size() + AllFilesOf(*test).size(), all.size()); },
         .AfterSuccess = [&] { EXPECT_EQ(AllFilesOf(*test).size(), all.size()); },
         .Stride = 3});
}

// A listing leaves out what it is denied.
TEST_F(InMasterMeeting, ASetStaysWhileVotesOnItCannotBeSeen)
{
    const auto other = MakeSetManager(MakeSet("OTHER.WQM")), quiz = MakeSetManager(MakeSet("QUIZ.WQM"));
    ZTMakeDirectory(Folder + "NORTH");
    host::ReplaceFile(Folder + "NORTH\\QUIZ.PQ0", "votes");
    const std::vector<std::string> all = AllFilesOf(*quiz);
    // First the folder of the sub-meeting is denied and then the vote file itself.
    for (const char* path : {"/NORTH", "/QUIZ.PQ0"}) {
        // Static, so that the callback below can use it without a capture. It is assigned on each
        // pass, because its initialiser would run just once.
        static std::string denied;
        denied = path;
        host::disk::Watch([](const host::disk::Call& call) {
            // Only asking about the path fails; other calls go through. The votes thus seem absent
            // without being so, and ReplaceSet must notice the difference.
            return call.What == call.Ask && call.Path.ends_with(denied) ? FileError::Denied : FileError::None;
        });
        EXPECT_FALSE(ReplaceSet(Manager(), *other, *quiz, WithVotes::No));
        // Ends the denial before the files are listed, as the listing would otherwise leave out
        // the very file that is checked.
        host::disk::Watch(nullptr);
        EXPECT_EQ(AllFilesOf(*quiz), all);
    }
}

TEST_F(InMasterMeeting, ASetGetsNoNameUnderWhichASubMeetingWithItsVotesHasAnother)
{
    const std::string set = MakeSet("QUESTION1.WQM"), south = Folder + "SOUTH\\";
    ZTMakeDirectory(south);
    host::ReplaceFile(south + "QUESTION1.PQ0", "votes");
    // SOUTH has votes on the master's QUESTION1 and a PLANS of its own. If the master's set became
    // PLANS, those votes would have to lie beside a set they were not taken on.
    MakeSetManager(south + "PLANS.WQM")->CreateDefaultSet(true);
    ManageFile("Rename", "PLANS", [] { ExpectBox("PLANS is there already"); });
    EXPECT_TRUE(FileExists(south + "QUESTION1.PQ0"));
    EXPECT_FALSE(FileExists(south + "PLANS.PQ0"));

    // The same must hold when a set without a name gets its first one through the save dialog.
    Open(set)->SetUntitled(true);
    person::InNextDialog([&](TDialog& dialog) {
        person::Fill(dialog, 3567, "PLANS");
        ExpectBox("PLANS is there already");
        person::Press(dialog, control::Ok);
        if (!dialog.IsClosing())
            person::Press(dialog, control::Cancel);
    });
    EXPECT_FALSE(RunSaveToolDlg(Main(), Manager(), set, "Questions"));
}

TEST_F(ToolFiles, AreBackedUpChangedAndRestoredWithTheirOwnVotesAlone)
{
    SampleDoc* set = Polled("QUIZ.WQM");
    const std::string votes = Read(Folder + "QUIZ.PQ0"), backups = "C:\\ZT5XDATA\\ANNA\\BACKUP\\";
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(*sheet.CurrentPage(), 7239, "MONDAY");
        person::Look(sheet, "backup");
        // Apply already makes the backup; OK then only closes the sheet, so no question about
        // replacing it may appear.
        person::Press(sheet, control::SheetApply);
        person::Press(sheet, control::Ok); // has nothing left to do, and asks nothing
    });
    EXPECT_TRUE(ToolBackup(Main(), Manager(), true));
    set->Vote(2);
    // A second data set that the backup does not have. It has to be gone after restoring, or votes
    // from two states would be mixed.
    host::ReplaceFile(Folder + "QUIZ.PQ1", "later votes");

    InNextSheet([&](TPropertySheet& sheet) {
        TDialog& manage = Turn(sheet, 1);
        // The second rename changes only capitals and must not be refused because of the file
        // itself.
        for (const char* name : {"First", "FIRST"}) {
            person::Choose(manage, 7244, "Rename");
            person::Fill(manage, 7240, name);
            person::Look(sheet, "backup-manage");
            person::Press(sheet, control::SheetApply);
        }
        EXPECT_TRUE(FileExists(backups + "FIRST.WQ!") && !FileExists(backups + "MONDAY.WQ!"));

        person::Fill(Turn(sheet, 0), 7238, "QUIZ");
        // The questions come in this order after OK: first the votes that will be replaced, .PQ0
        // and .PQ1 being data sets 1 and 2, then the roster, and last the report.
        ExpectBox("data sets 1, 2", control::Yes);
        ExpectBox("roster", control::Yes);
        ExpectBox("restored as QUIZ");
        person::Press(sheet, control::Ok);
    });
    EXPECT_TRUE(ToolBackup(Main(), Manager(), false));
    EXPECT_EQ(Read(Folder + "QUIZ.PQ0"), votes);
    EXPECT_FALSE(FileExists(Folder + "QUIZ.PQ1"));
    // Unpacking leaves nothing in the temporary folder.
    EXPECT_TRUE(host::ListFolder(App->GetTempDir()).empty());
}

TEST_F(ToolFiles, OfAProtectedUserAreRestoredAndReplacedOnlyWithThePassword)
{
    Open(MakeSet("QUIZ.WQM"));
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(*sheet.CurrentPage(), 7239, "MONDAY");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(ToolBackup(Main(), Manager(), true));
    const std::string ben = "C:\\ZT5XDATA\\BEN\\";
    ZTMakeDirectory(ben + "BACKUP");
    // A real backup is copied to the other user, so that only the missing password can keep it
    // from being restored.
    host::ReplaceFile(ben + "BACKUP\\MONDAY.WQ!", Read("C:\\ZT5XDATA\\ANNA\\BACKUP\\MONDAY.WQ!"));
    CUsrIni ini(ben + "CRVUSR.INI");
    ini.SetTemplateAccess(2);
    ini.SetPassword(StoredSecret("secret1"));

    InNextSheet([](TPropertySheet& sheet) {
        person::Choose(*sheet.CurrentPage(), 7224, "BEN");
        person::Fill(*sheet.CurrentPage(), 7238, "TUESDAY");
        // Cancels the password dialog that OK brings up. The sheet then has to be closed
        // separately.
        person::Answer(control::Cancel);
        person::Press(sheet, control::Ok);
        person::Press(sheet, control::Cancel);
    });
    ToolBackup(Main(), Manager(), false);
    EXPECT_FALSE(FileExists(Folder + "TUESDAY.WQM"));

    InNextSheet([](TPropertySheet& sheet) {
        person::Choose(*sheet.CurrentPage(), 7224, "BEN");
        // The other direction: writing a backup to the protected user needs the password just as
        // reading one does.
        person::Fill(*sheet.CurrentPage(), 7239, "FRIDAY");
        person::Answer(control::Cancel);
        person::Press(sheet, control::Ok);
        person::Press(sheet, control::Cancel);
    });
    ToolBackup(Main(), Manager(), true);
    EXPECT_FALSE(FileExists(ben + "BACKUP\\FRIDAY.WQ!"));
}

TEST_F(ToolFiles, NameTheUserWhoseBackupTheyReplace)
{
    Polled("QUIZ.WQM");
    const std::string ben = "C:\\ZT5XDATA\\BEN\\";
    ZTMakeDirectory(ben + "BACKUP");
    host::ReplaceFile(ben + "BACKUP\\MONDAY.WQ!", "older");
    CUsrIni(ben + "CRVUSR.INI").SetTemplateAccess(2);
    InNextSheet([](TPropertySheet& sheet) {
        person::Choose(*sheet.CurrentPage(), 7224, "BEN");
        person::Fill(*sheet.CurrentPage(), 7239, "MONDAY");
        person::InNextDialog([](TDialog& box) {
            person::Look(box, "replace-backup");
            // The question must name the user whose file is at stake and not the meeting that is
            // open here.
            EXPECT_THAT(TextsOf(box), AllOf(HasSubstr("named MONDAY"), HasSubstr("BEN"), Not(HasSubstr("BUDGET"))));
            // No means choosing another name, so the sheet stays open; Cancel below also closes
            // the sheet.
            person::Press(box, control::No);
        });
        person::Press(sheet, control::Ok);
        EXPECT_FALSE(sheet.IsClosing());
        ExpectBox("named MONDAY", control::Cancel); // gives up the backup, too
        person::Press(sheet, control::Ok);
        EXPECT_TRUE(sheet.IsClosing());
    });
    ToolBackup(Main(), Manager(), true);
    EXPECT_EQ(Read(ben + "BACKUP\\MONDAY.WQ!"), "older");
}

TEST_F(ToolFiles, CanBeHadBackWhenTheirOnlyBackupWasReplacedOrDeleted)
{
    Polled("QUIZ.WQM");
    // The first pass makes the backup and the second replaces it, which brings up a question.
    for (bool replaces : {false, true}) {
        InNextSheet([replaces](TPropertySheet& sheet) {
            person::Fill(*sheet.CurrentPage(), 7239, "ONLY");
            if (replaces)
                ExpectBox("There is a backup named ONLY", control::Yes);
            person::Press(sheet, control::Ok);
        });
        EXPECT_TRUE(ToolBackup(Main(), Manager(), true));
        // From now on the votes exist only in the backup, so replacing it in the second pass would
        // lose them if the old file were not kept.
        host::DeleteFile(Folder + "QUIZ.PQ0");
    }
    InNextSheet([](TPropertySheet& sheet) {
        person::Choose(Turn(sheet, 1), 7244, "Delete");
        ExpectBox("to the trash", control::Yes);
        person::Press(sheet, control::SheetApply);
        person::Press(sheet, control::Cancel);
    });
    ToolBackup(Main(), Manager(), false);
    EXPECT_FALSE(FileExists("C:\\ZT5XDATA\\ANNA\\BACKUP\\ONLY.WQ!"));
    // The trash follows the desktop convention of a folder below XDG_DATA_HOME. The variable has
    // to be set, since a std::string cannot be made from a null pointer.
    const std::string trash = std::string(std::getenv("XDG_DATA_HOME")) + "/Trash/files/";
    // Two files of one name reached the trash, the replaced backup and the deleted one; the second
    // got a number so as not to overwrite the first.
    EXPECT_TRUE(std::filesystem::exists(trash + "ONLY.WQ!") && std::filesystem::exists(trash + "ONLY.WQ!.2"));
}

TEST_F(ToolFiles, AreTheOldOnesOrTheNewWhereverTheDiskBreaks)
{
    const auto from = MakeSetManager(MakeSet("NEW.WQM")), to = MakeSetManager(MakeSet("OLD.WQM"));
    host::ReplaceFile(Folder + "OLD.PQ0", "votes");
    host::ReplaceFile(Folder + "OLD.WQN", "a note");
    // Maps each file of the set to its content, so two states can be compared as a whole.
    const auto found = [&] {
        std::map<std::string, std::string> files;
        for (const std::string& path : to->Files())
            files[path] = Read(path);
        return files;
    };
    const auto old = found();
    // Both sets were made alike, so after the install the files equal the old ones less the votes
    // and the note, which the new set does not have.
    auto fresh = old;
    fresh.erase(Folder + "OLD.PQ0");
    fresh.erase(Folder + "OLD.WQN");
    // Where the disk breaks for good, nothing can be moved back.
    const auto isKept = [](const auto& file) {
        // Splits the path after the last backslash to find the name under which a file is put
        // aside: OLD.PQ0 becomes .OLD.PQ0.old in the same folder. Each old file must be in one of
        // the two places with its content.
        const size_t name = file.first.rfind('\\') + 1;
        return Read(file.first) == file.second ||
               Read(file.first.substr(0, name) + '.' + file.first.substr(name) + ".old") == file.second;
    };
    person::InUnexpectedDialog([](TDialog& box) { box.Destroy(control::Ok); });
    // After a failure either the new set is complete or each old file can still be found; a
    // mixture of both is not accepted.
    BreakDiskAtEachCall({.Work = [&] { return InstallSet(Manager(), *from, *to); },
                         .AfterFailure = [&] { EXPECT_TRUE(found() == fresh || std::ranges::all_of(old, isKept)); },
                         .AfterSuccess = [&] { EXPECT_TRUE(found() == fresh); },
                         .Stride = 2});
}

TEST_F(ToolFiles, AskWhereTheVotesOfAnotherPollGo)
{
    constexpr uint32_t dataSets = 6806, replace = 6813, fillGaps = 6814;
    SampleDoc* set = Polled("QUIZ.WQM");
    // Runs the deed, presses OK and gives the action that was chosen. The flag holes tells whether
    // the votes have gaps that another poll could fill.
    auto ask = [&](bool holes, const std::function<void(TDialog&)>& deed) {
        DataExists action{};
        person::InNextDialog([&](TDialog& dialog) {
            deed(dialog);
            person::Press(dialog, control::Ok);
        });
        EXPECT_TRUE(RunPollData(Main(), *set, action, holes, nullptr));
        return action;
    };
    // With gaps, filling them is what OK does by itself; without gaps that choice is disabled and
    // the old votes are kept.
    EXPECT_EQ(ask(true, [](TDialog& dialog) { person::Look(dialog, "poll-data"); }), DataExists::FillGaps);
    EXPECT_EQ(ask(false, [](TDialog& dialog) { EXPECT_FALSE(dialog.Item(fillGaps)->IsEnabled()); }), DataExists::Keep);
    EXPECT_EQ(ask(false,
                  [](TDialog& dialog) {
                      // The first OK is answered with No and leaves the dialog open; the Yes waits
                      // for the OK that ask presses after the deed.
                      person::Press(dialog, replace);
                      ExpectBox("deleted", control::No);
                      person::Press(dialog, control::Ok);
                      ExpectBox("deleted", control::Yes);
                  }),
              DataExists::Replace);
    EXPECT_EQ(ask(false, [](TDialog& dialog) { person::Choose(dialog, dataSets, "Data set 2 (new)"); }),
              DataExists::AddRun);
    // Counted from 0, so this is "Data set 2", the new one that was just chosen.
    EXPECT_EQ(set->GetDataSet(), 1);

    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, dataSets, "Data set 1 (ROOM)");
        person::Press(dialog, control::Ok);
    });
    EXPECT_TRUE(RunDataSets(Main(), *set));
    EXPECT_EQ(set->GetDataSet(), 0);

    // The last character of the extension is a hexadecimal digit, so with .PQ0 these copies fill
    // all 16 places and a seventeenth has to be refused.
    for (const char* more : {"1", "2", "3", "4", "5", "6", "7", "8", "9", "A", "B", "C", "D", "E", "F"})
        host::CopyFile(Folder + "QUIZ.PQ0", Folder + "QUIZ.PQ" + more);
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, dataSets, "Data set 17 (new)");
        ExpectBox("All 16 data sets are in use");
        person::Press(dialog, control::Ok);
        person::Press(dialog, control::Cancel);
    });
    DataExists action{};
    EXPECT_FALSE(RunPollData(Main(), *set, action, false, nullptr));
}

TEST_F(ToolFiles, OfferRostersToBecomeActiveOrToFitOldVotes)
{
    MakeRoster("LARGE", 9);
    MakeRoster("AUTO_0", 5);
    MakeRoster("SMALL", 4);
    // The entry for a new roster at polling stands for having no active one, so the stored name is
    // empty.
    for (auto [entry, active] : {std::pair("LARGE", "LARGE"), {"create new at polling", ""}, {"AUTO_0", "AUTO_0"}}) {
        person::InNextDialog([entry = entry](TDialog& dialog) {
            person::Choose(dialog, 3589, entry);
            person::Look(dialog, "rosters");
            person::Press(dialog, control::Ok);
        });
        EXPECT_TRUE(MeetingRosters(Main(), Manager(), false));
        EXPECT_EQ(Manager().Paths().GetActiveRoster(), active);
    }
    // Votes name a roster that is no longer there. The name goes in with this variable and comes
    // back as that of the roster chosen instead, which has four places as asked for.
    std::string file = "GONE.WPM";
    person::InNextDialog([](TDialog& dialog) {
        EXPECT_THAT(dialog.Title(), HasSubstr("GONE"));
        EXPECT_FALSE(dialog.Item(control::Ok)->IsEnabled()) << "whose names shall the votes have?";
        person::Choose(dialog, 3589, "SMALL");
        person::Look(dialog, "gone-roster");
        person::Press(dialog, control::Ok);
    });
    EXPECT_TRUE(SetWildRoster(Main(), Manager(), 4, file));
    EXPECT_EQ(file, "SMALL.WPM");
}

TEST_F(ToolFiles, TellWhereTheyLie)
{
    Open(MakeSet("QUIZ.WQM"));
    person::InNextDialog([](TDialog& dialog) {
        EXPECT_THAT(TextsOf(dialog), testing::AllOf(HasSubstr("BUDGET"), HasSubstr("Questions"), HasSubstr("QUIZ")));
        person::Look(dialog, "where-am-i");
        person::Press(dialog, control::Cancel);
    });
    RunWhereAmI(Main(), Manager());

    std::string folder;
    person::InNextDialog([](TDialog& dialog) {
        auto& tree = dynamic_cast<FolderTree&>(*dialog.Item(6732));
        EXPECT_FALSE(dialog.Item(control::Ok)->IsEnabled());
        tree.SelectPath("c:\\zt5xdata");
        // Keys go to the control that has the focus, so the tree needs it before the first key.
        tree.SetFocus();
        // Right opens a folder and Down steps to its first entry, so the two pairs lead from the
        // data folder to the user and on to the meeting.
        for (int key : {key::Right, key::Down, key::Right, key::Down})
            person::Key(key);
        person::Look(dialog, "browse");
        person::Press(dialog, control::Ok);
    });
    BrowseDlg(Main(), folder).Execute();
    // The dialog gives the folder without a closing backslash, while Folder ends with one.
    EXPECT_EQ(folder + '\\', Folder);
}

} // namespace
