// The life of a master meeting, led from the sheet "Users and meetings".

#include "app/common/commands.h"
#include "app/group/data/grp_document.h"
#include "app/group/views/grp_commands.h"
#include "app/polling/graph/graph_view.h"
#include "info/meetings/access/secrets.h"
#include "info/toolfiles/set_transfer.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "tests/support/on_tour.h"
#include "tests/support/poll_fixture.h"

using namespace control;

namespace {

// The helpers share Folder: EnterNewSubMeeting points it at the sub-meeting just made, and
// PollInNewSubMeeting votes there. A test that needs a path in an earlier sub-meeting must build
// it before it enters the next one.
class MasterMeeting : public OnTour<PollFixture>
{
protected:
    void EnterNewSubMeeting(const std::string& name, int participants)
    {
        // The name is queued before NewSubId is pressed, because that press asks for it.
        Manage([&](Visit visit) {
            visit.Press(InSubId);
            AnswerWith(NameId, name);
            visit.Press(NewSubId);
            visit.Press(Ok);
        });
        // Folder has to follow the manager, so that Folder + "QUIZ.PQ0" means the votes of this
        // sub-meeting and not those of the one before.
        Folder = Manager().DataFolder();
        Seat(participants);
    }

    // Each character of keys is one participant and that person's vote: "113" seats three people,
    // who press 1, 1 and 3.
    void PollInNewSubMeeting(const std::string& name, std::string_view keys)
    {
        EnterNewSubMeeting(name, int(keys.size()));
        auto* set = Open<QstSetDocument>(Quiz);
        // The polling must not move on by itself when the last vote is in, as the Advance at the
        // end is what closes it.
        set->Behaviors.PauseRule = pauserule::Never;
        set->Behaviors.AdvanceWhenAllVoted = 0;
        ActiveView<ToolView>()->Route().StartPolling({});
        Settle();
        Vote(keys);
        Command(cmd::Advance);
    }

    // Closes all documents after reading, so that the next visit to the sheet starts with none
    // open. The call to the base class is qualified, since the plain name would call this method
    // again.
    std::vector<double> Bars()
    {
        Open(Quiz);
        Command(cmd::ShowGraph);
        const std::vector<double> values = PollFixture::Bars();
        Manager().CloseAll();
        Settle();
        return values;
    }

    // The set lies in the folder of the master meeting, while its votes go to the sub-meetings'
    // folders. Root belongs to a base class and is therefore ready when this member is
    // initialised.
    const std::string Quiz = Root + "ANNA\\TOUR.CON\\QUIZ.WQM";
};

} // namespace

TEST_F(MasterMeeting, DeletesVotesOfAProtectedSubMeetingOnlyWithItsPassword)
{
    AddQuestions(*Open<QstSetDocument>(MakeSet("QUIZ.WQM")), 1);
    PollInNewSubMeeting("NORTH", "113");
    // Folder still means NORTH here. The path of its votes is kept in the next line for the same
    // reason: entering SOUTH moves Folder away.
    ASSERT_TRUE(CMtgIni(Folder + "CRVMTG.INI").SetPassword(StoredSecret("forNorth")));
    const std::string votes = Folder + "QUIZ.PQ0";
    PollInNewSubMeeting("SOUTH", "12");
    Open(Quiz);
    // The first box agrees to the deletion, and only the password is refused. With no answer left
    // over, both questions must have been asked.
    ExpectBox("These votes are deleted with it", Yes);
    person::Answer(Cancel); // the password
    EXPECT_TRUE(Command(cmd::DeleteRecord));
    EXPECT_FALSE(person::IsAnswerLeft());

    Manager().CloseAll();

    const CPathManager place(host::FolderOf(Quiz));
    // Replacing the whole set would delete the same votes by another way, so it asks for NORTH's
    // password too. One refusal makes the result No for all sub-meetings, and the file of votes
    // must still be there.
    ExpectBox("in NORTH data set 1", Yes);
    person::Answer(Cancel);
    EXPECT_EQ(ConfirmReplace(App->MainWindow(), place, *MakeSetManager(Quiz), 0), No) << "all of it";
    EXPECT_FALSE(person::IsAnswerLeft());
    EXPECT_TRUE(host::FileExists(votes));
}

TEST_F(MasterMeeting, ExportsTheVotesOfASubMeetingIntoItsOwnFolder)
{
    AddQuestions(*Open<QstSetDocument>(MakeSet("QUIZ.WQM")), 1);
    // Only the first pair names its type; the second is converted to it.
    for (const auto& [name, keys] : {std::pair("NORTH", "113"), {"SOUTH", "12"}}) {
        PollInNewSubMeeting(name, keys);
        Open(Quiz);
        // The answers are queued before the command, which asks its questions while it runs.
        AnswerWith(7388, "RESULT");
        person::InNextDialog([](TDialog& dialog) {
            // SOUTH, too, has a data set 1, although NORTH has voted before: the numbers start
            // afresh in each sub-meeting.
            EXPECT_EQ(dialog.GetItemText(7392), "Data set 1 (ROOM)");
            person::Press(dialog, Ok);
        });
        ExpectBox("were exported");
        EXPECT_TRUE(Command(cmd::ExportVotes));
        EXPECT_TRUE(host::FileExists(Root + "ANNA\\TOUR.CON\\" + name + "\\RESULT.CSV"));
    }
    // The set itself lies in this folder, so an export that went by the place of the set would end
    // here.
    EXPECT_FALSE(host::FileExists(Root + "ANNA\\TOUR.CON\\RESULT.CSV"));
}

TEST_F(MasterMeeting, LendsGroupsToWhichASubMeetingAssignsItsPeople)
{
    // The set is made before the sub-meeting is entered and so belongs to the master meeting.
    const std::string groups = MakeSet("WHO.WGM");
    tWQUESTION0x01_tag region;
    auto* set = Open<GrpSetDocument>(groups);
    set->NewGroupRecord(region, pollkind::ExclusiveGroups);
    region.Order = -1;
    // The text holds two labels, divided by \par, so the number of labels and the highest key are
    // both 2.
    region.Choice.KeyLabels = "North\\par South";
    region.Choice.HighestKey = region.Choice.LabelCount = 2;
    ASSERT_TRUE(set->SaveQuestion(region));
    EnterNewSubMeeting("NORTH", 3);
    Open(groups);
    person::InNextDialog([](TDialog& dialog) {
        constexpr uint32_t outside = 4159, in = 3040;
        // Choose goes by the text of an entry, so the text of the first one is read from the list.
        // One of the three participants is moved.
        person::Choose(dialog, outside, static_cast<TListBox*>(dialog.Item(outside))->GetString(0));
        person::Press(dialog, in);
        person::Press(dialog, Ok);
    });
    ASSERT_TRUE(Command(cmd::AssignToGroups));
    // This counts stored records, not people: a record has a vote for each participant, as the
    // last test shows with NORTH's three.
    EXPECT_EQ(Stored(Folder + "WHO.PG0").size(), 1u);
}

TEST_F(MasterMeeting, ShowsTheSameGraphAfterItWasBackedUpDeletedAndRestored)
{
    AddQuestions(*Open<QstSetDocument>(MakeSet("QUIZ.WQM")), 1);
    PollInNewSubMeeting("NORTH", "113");
    PollInNewSubMeeting("SOUTH", "12");

    Manage([](Visit visit) {
        visit.Press(InMasterId);
        visit.Press(MoreMeetingId);
        // Prepared before Run(6528), during which the sheet appears.
        VisitNextSheet([](Visit consolidation) {
            person::Press(Turn(consolidation.Sheet, 2), 6693); // the log stays closed
            ExpectBox("Consolidate 2 sub-meetings", Yes);
            consolidation.Press(Ok);
        });
        visit.Run(6528);
        EXPECT_TRUE(visit.Page().Item(6529)->IsEnabled()) << "there is a log";
        visit.Press(SheetApply);
        visit.Press(Ok);
    });
    const std::vector<double> before = Bars();
    ASSERT_EQ(before.size(), 3u);
    // The five votes are 1, 1, 3 from NORTH and 1, 2 from SOUTH: three for the first choice and
    // one for each other. The ratio 3 : 1 : 1 holds for counts as well as for percentages.
    EXPECT_EQ(before[0], 3 * before[1]);
    EXPECT_EQ(before[1], before[2]);
    // Three empty bars would pass both comparisons above.
    EXPECT_GT(before[1], 0);

    Manage([](Visit visit) {
        visit.Press(MoreMeetingId);
        person::InNextDialog([](TDialog& saveAs) {
            person::Press(saveAs, 6574);
            person::Press(saveAs, Ok);
        });
        visit.Run(6525);
        // The master has votes of its own since the consolidation, so its folder brings the same
        // two boxes as those of NORTH and SOUTH: six in all.
        for (int i = 0; i < 3; ++i) { // its sub-meetings, then itself
            ExpectBox("delete this folder", Yes);
            ExpectBox("There are votes here: QUIZ", Yes);
        }
        visit.Run(6523);
        // If the folder were still there, the restoring below would prove nothing.
        EXPECT_FALSE(At("ANNA\\TOUR.CON").Exists());

        person::InNextDialog([](TDialog& newMeeting) {
            person::Press(newMeeting, 6571);
            // Queued between the two presses, as the Ok of this dialog brings up one more box.
            person::Answer(Ok);
            person::Press(newMeeting, Ok);
        });
        visit.Press(NewMeetingId);
        visit.Press(Ok);
    });
    ASSERT_EQ(Manager().DataFolder(), Root + "ANNA\\TOUR.CON\\");
    EXPECT_EQ(Bars(), before);
    // The consolidated graph could be right without this: the sub-meeting's own votes must be back
    // too, person by person.
    EXPECT_EQ(Stored(Root + "ANNA\\TOUR.CON\\NORTH\\QUIZ.PQ0").at(0).Votes, (std::vector<int16_t>{1, 1, 3}));
}
