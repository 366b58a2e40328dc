/*
 * Drives tool documents through the document manager and checks both the objects in memory and the
 * files they leave on the disk. A test makes a set in the fixture's folder or asks the manager for
 * a new document, then saves, copies, lends or closes it and looks at the folder, the meeting's
 * ini and the open views. Saving under another name takes SetDocPath, FlagNewSave and Commit, in
 * that order. ExpectBox stands before the action that raises the box, and a disk watch is ended
 * with a null callback before the test goes on.
 */
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/workspace/commands.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/disk.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sample_tool.h"

using namespace testing;

using Documents = MeetingFixture;

TEST_F(Documents, OpenOnceAndAreRemembered)
{
    const std::string path = MakeSet("QUIZ.WQM");
    ToolSetDoc* quiz = Open(path);
    ASSERT_TRUE(quiz);
    EXPECT_EQ(ActiveView<SampleView>()->Kind(), viewid::Questions);
    // A second Open of the same path must hand back the same object and add no second view, or two
    // documents would write the same files.
    EXPECT_EQ(Open(path), quiz);
    EXPECT_THAT(quiz->Views(), SizeIs(1));
    // The ini keeps the bare name because the set lies in the meeting's folder; the application's
    // file list keeps the full path.
    EXPECT_EQ(Manager().MtgIni()->GetTool(CMtgIni::Tool::Question, StartUpMode::LastUsed), "QUIZ.WQM");
    EXPECT_THAT(App->Files(), ElementsAre(path));

    EXPECT_TRUE(Command(cmd::CloseDocument));
    EXPECT_THAT(Manager().Documents(), IsEmpty());
}

TEST_F(Documents, ThatHoldNothingGoWhenNobodyWantsThem)
{
    // No deletes the new set's files and Yes keeps them. No goes first: files kept by Yes could
    // still match Question1.* when the No round expects an empty listing.
    for (uint32_t keep : {control::No, control::Yes}) {
        auto* fresh = static_cast<SampleDoc*>(Manager().NewToolDocument(tool::Question));
        ASSERT_TRUE(fresh && fresh->Untitled);
        fresh->Items = false;
        ExpectBox("holds nothing yet", keep);
        Command(cmd::CloseDocument);
        EXPECT_EQ(host::ListFolder(Folder, "Question1.*").empty(), keep == control::No);
    }
}

// A kill may come before any call.
TEST_F(Documents, AreNeverGoneWhileTheMeetingNamesThem)
{
    // The watch callback captures nothing, so it reads the folder from a static and not from the
    // fixture.
    static std::string folder;
    folder = Folder;
    ToolSetDoc* quiz = Manager().NewToolDocument(tool::Question);
    host::disk::Watch([](const host::disk::Call& call) {
        // Deletions below a ".new/" folder do not count; only the removal of the real
        // Question1.WQM is checked. The ini is read afresh from the disk, since that is what the
        // next start would find, and it must name FIRST.WQM by then.
        const bool isDouble = call.Path.find(".new/") != call.Path.npos;
        if (call.What == call.Delete && !isDouble && call.Path.ends_with("Question1.WQM")) {
            const CMtgIni ini(folder + "CRVMTG.INI");
            EXPECT_EQ(ini.GetTool(CMtgIni::Tool::Question, StartUpMode::LastUsed), "FIRST.WQM");
        }
        return FileError::None;
    });
    quiz->SetDocPath(Folder + "FIRST.WQM");
    quiz->FlagNewSave();
    EXPECT_TRUE(quiz->Commit());
    host::disk::Watch(nullptr);
    EXPECT_THAT(host::ListFolder(Folder, "Question1.*"), IsEmpty());
}

TEST_F(Documents, WhoseMakingWasCutShortOpenEmpty)
{
    // An empty .WQM alone does not decide the outcome. Without its .WQB the set opens as an empty
    // one; DAMAGED keeps the other files that MakeSet wrote and is therefore refused with a box.
    host::ReplaceFile(MakeSet("BEGUN.WQM"), "");
    host::DeleteFile(Folder + "BEGUN.WQB");
    EXPECT_TRUE(Open(Folder + "BEGUN.WQM"));

    host::ReplaceFile(MakeSet("DAMAGED.WQM"), "");
    ExpectBox("cannot be read");
    EXPECT_FALSE(Open(Folder + "DAMAGED.WQM"));
}

TEST_F(Documents, TakeTheirVotesToANewName)
{
    MakeRoster("STAFF", 5);
    auto* quiz = static_cast<SampleDoc*>(Manager().NewToolDocument(tool::Question));
    ASSERT_TRUE(quiz->Vote(1));
    const auto saveAs = [&](const std::string& path) {
        quiz->SetDocPath(path);
        quiz->FlagNewSave();
        return quiz->Commit();
    };
    MakeSet("FIRST.WQM");
    // The set about to be replaced has a data set 7 of its own. After the save only data set 0,
    // the vote cast above, may be left; otherwise foreign votes would show up under the new
    // questions.
    host::ReplaceFile(Folder + "FIRST.PQ7", "votes of the set that is replaced");
    ASSERT_TRUE(saveAs(Folder + "FIRST.WQM"));
    EXPECT_THAT(host::ListFolder(Folder, "Question1.*"), IsEmpty());
    EXPECT_THAT(quiz->Set->DataSets(), ElementsAre(0));
    EXPECT_FALSE(quiz->Set->IsUntitled());
    EXPECT_EQ(Manager().Paths().GetCurrent(tool::Question), "FIRST.WQM");

    // This time the document already has a name, so saving copies: FIRST keeps its files, whereas
    // the Question1 files of the untitled set went away.
    ASSERT_TRUE(saveAs(Folder + "SECOND.WQM"));
    EXPECT_TRUE(host::FileExists(Folder + "FIRST.PQ0") && host::FileExists(Folder + "SECOND.PQ0"));

    ExpectBox("keeps the one it has");
    // SetDocPath has already changed the path when Commit fails, so a failed Commit has to put
    // back the earlier one.
    EXPECT_FALSE(saveAs("Q:\\THIRD.WQM"));
    EXPECT_EQ(quiz->DocPath(), Folder + "SECOND.WQM");

    // The whole disk is compared, which also catches leftovers of the failed save and not just
    // damage to FIRST.
    const DiskContent before = ReadDisk();
    host::disk::Watch([](const host::disk::Call& call) {
        return call.What == host::disk::Call::Write ? FileError::DiskFull : FileError::None;
    });
    ExpectBox("keeps the one it has");
    EXPECT_FALSE(saveAs(Folder + "FIRST.WQM"));
    host::disk::Watch(nullptr);
    EXPECT_TRUE(ReadDisk() == before) << "the set that was to be replaced stays";
}

TEST_F(Documents, TakeTheirVotesAlongToTheirFirstName)
{
    MakeRoster("STAFF", 5);
    // For an untitled document Save asks for a name just as SaveAs does. Each round uses another
    // name, so the second save does not meet the set of the first.
    for (uint32_t command : {cmd::Save, cmd::SaveAs}) {
        auto* quiz = static_cast<SampleDoc*>(Manager().NewToolDocument(tool::Question));
        ASSERT_TRUE(quiz->Vote(1));
        person::InNextDialog([&](TDialog& dialog) {
            person::Fill(dialog, 3567, command == cmd::Save ? "NAMED" : "DRAFT");
            person::Press(dialog, control::Ok);
        });
        EXPECT_TRUE(Command(command));
        EXPECT_TRUE(quiz->HasDataRecord(1));
        EXPECT_THAT(host::ListFolder(Folder, "Question1.*"), IsEmpty());
    }
}

TEST_F(Documents, KeepTheVotesOfASubMeetingWhenItTakesOverASetOfItsMaster)
{
    Stop();
    // The sub-meeting NORTH lies inside its master's folder, so "..\QUIZ.WQM" is the master's set.
    // Folder changes between Stop and Start because the meeting is opened from it.
    Folder = "C:\\ZT5XDATA\\ANNA\\TOUR.CON\\NORTH\\";
    Start();
    MakeRoster("STAFF", 5);
    auto* quiz = Open<SampleDoc>(host::FullPath(MakeSet("..\\QUIZ.WQM")));
    ASSERT_TRUE(quiz && quiz->MasterFile() && quiz->Vote(1));
    quiz->SetDocPath(Folder + "QUIZ.WQM");
    quiz->FlagNewSave();
    ASSERT_TRUE(quiz->Commit());
    EXPECT_FALSE(quiz->MasterFile());
    EXPECT_TRUE(quiz->HasDataRecord(1));
}

TEST_F(Documents, TellOfVotesThatCouldNotLearnTheNewNameOfTheirGroups)
{
    MakeRoster("STAFF", 5);
    ASSERT_TRUE(Open<SampleDoc>(MakeSet("QUIZ.WQM"))->Vote(1));
    // Opening the vote file fails, so the change from WHO to TEAMS cannot reach it. The box has to
    // name that file.
    host::disk::Watch([](const host::disk::Call& call) {
        return call.What == host::disk::Call::Open && call.Path.ends_with(".PQ0") ? FileError::Failed : FileError::None;
    });
    ExpectBox("QUIZ.PQ0");
    Manager().CheckMeeting("WHO", "TEAMS", tool::Group, true);
    host::disk::Watch(nullptr);
}

TEST_F(Documents, GoOnInACopyAndLeaveTheirVotesBehind)
{
    MakeRoster("STAFF", 5);
    auto* quiz = Open<SampleDoc>(MakeSet("QUIZ.WQM"));
    ASSERT_TRUE(quiz->Vote(1));
    person::InNextDialog([](TDialog& box) {
        constexpr uint32_t name = 3567;
        box.SetItemText(name, "AGAIN");
        person::Press(box, control::Ok);
    });
    // The document object itself moves on to the copy: the same pointer now has the path AGAIN.WQM
    // and no votes, while the old set stays on the disk with its votes.
    ASSERT_TRUE(quiz->CreateCopy(false));
    EXPECT_EQ(quiz->DocPath(), Folder + "AGAIN.WQM");
    EXPECT_FALSE(quiz->HasPollData());
    EXPECT_TRUE(host::FileExists(Folder + "QUIZ.WQM") && host::FileExists(Folder + "QUIZ.PQ0"));
}

TEST_F(Documents, AreOfferedBeginningWithAKindThatTheMeetingHas)
{
    // Types a name without an extension, so the dialog has to settle the kind, and returns the
    // title of the current document, or an empty string if there is none.
    const auto opened = [&](const std::string& name) {
        person::InNextDialog([=](TDialog& box) {
            constexpr uint32_t nameEdit = 3566;
            box.SetItemText(nameEdit, name);
            person::Press(box, control::Ok);
        });
        Command(cmd::OpenDocument);
        return Manager().GetCurrentDoc() ? Manager().GetCurrentDoc()->Title() : "";
    };
    MakeSet("QUIZ.WQM");
    EXPECT_EQ(opened("QUIZ"), "QUIZ.WQM");
    Open(MakeSet("QUIZ.WLM"));
    Manager().CloseAll();
    EXPECT_EQ(opened("QUIZ"), "QUIZ.WLM"); // used last
}

TEST_F(Documents, ObeyTheSingleWindowButGetTheirNextView)
{
    _AppMode.SingleWindow = 1;
    Manager().UpdateMtgShw();
    auto* quiz = Open<SampleDoc>(MakeSet("QUIZ.WQM"));
    ExpectBox("only one window");
    EXPECT_FALSE(Open(MakeSet("IDEAS.WLM")));

    // Each round asks for the view that is not open, which FindView has to supply even with a
    // single window. The old view is closed after that, so the document is never without one.
    for (uint32_t next : {viewid::Polling, viewid::Questions}) {
        ztbseview* view = quiz->FindView(next);
        ASSERT_TRUE(view);
        quiz->CloseOtherViews(view);
        Settle();
        EXPECT_EQ(ActiveView<SampleView>()->Kind(), next);
        EXPECT_THAT(quiz->Views(), SizeIs(1));
    }
}

TEST_F(Documents, AreLentWithoutAViewAndGoWithTheLastLoan)
{
    EXPECT_FALSE(Manager().LendParDoc());
    MakeRoster("STAFF", 5);
    {
        // The inner loan is a temporary that ends within its statement; the document lives on
        // because outer still holds it. CloseOtherDocs succeeds without closing it, and it is
        // never current as it has no view.
        DocLoan outer = Manager().LendParDoc();
        ASSERT_TRUE(outer);
        EXPECT_EQ(Manager().LendParDoc().get(), outer.get());
        EXPECT_EQ(outer->GetRosterSize(), 5);
        EXPECT_TRUE(Manager().CloseOtherDocs(nullptr));
        EXPECT_THAT(Manager().Documents(), SizeIs(1));
        EXPECT_FALSE(Manager().GetCurrentDoc());
    }
    EXPECT_THAT(Manager().Documents(), IsEmpty());
    EXPECT_THAT(App->Files(), IsEmpty());
}

TEST_F(Documents, ThatAreOpenAreLentWithoutAskingTheDisk)
{
    const std::string path = MakeRoster("STAFF", 5);
    ToolSetDoc* roster = Open(path);
    EXPECT_EQ(Manager().LendParDoc().get(), roster);
    // With the ini moved away the roster's name cannot be looked up on the disk, so this loan can
    // only come from the open document.
    host::MoveFile(Folder + "CRVMTG.INI", Folder + "AWAY.INI");
    DocLoan loan = Manager().LendParDoc();
    EXPECT_EQ(loan.get(), roster);
    host::MoveFile(Folder + "AWAY.INI", Folder + "CRVMTG.INI");

    // A document on loan refuses the user's close command and keeps its view.
    ExpectBox("being accessed");
    Command(cmd::CloseDocument);
    ASSERT_THAT(roster->Views(), SizeIs(1));
    EXPECT_EQ(Open(path, runmode::Hidden), roster);
    // This takes back only the hidden opening before it. The call succeeds, yet the document
    // stays, for its view and the loan still need it.
    EXPECT_TRUE(Manager().CloseDocument(*roster)); // by who opened it without a view
    ASSERT_THAT(roster->Views(), SizeIs(1));

    // CloseAll does not wait for loans. The loan turns null instead of dangling, so whoever holds
    // one must test it before use.
    Manager().CloseAll();
    Settle();
    EXPECT_FALSE(loan);
}
