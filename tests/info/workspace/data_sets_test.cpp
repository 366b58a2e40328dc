/*
 * Checks which data set a question or group set works with, whose roster its votes belong to, and
 * what becomes of the stored votes. Tests make sets and rosters in a meeting folder, vote through
 * sample documents, then reopen, switch or damage something and look again. The current roster,
 * the current group set and the meeting's ini entries are shared by all open documents, so the
 * order in which a test makes and votes matters. One test drives a made-up series of screens
 * instead, to see which cues, graphs and endings follow each screen.
 */
#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sample_tool.h"

using namespace testing;

namespace {

class DataSets : public MeetingFixture
{
protected:
    // Tests call this again after closing the set and count on its earlier votes still being
    // there.
    SampleDoc* OpenQuiz() { return Open<SampleDoc>(MakeSet("QUIZ.WQM")); }

    // The roster is made first, because the votes go down under the one that is current. A failed
    // ASSERT leaves this helper but not the test that called it.
    void VoteIn(SampleDoc& document, int dataSet, std::string_view roster)
    {
        MakeRoster(roster, 5);
        ASSERT_TRUE(document.LoadDataSet(dataSet, false));
        ASSERT_TRUE(document.Vote(1));
    }
};

class InSubMeeting : public DataSets
{
protected:
    const std::string Master = "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\";
    // The constructor runs before SetUp, so the fixture is set up with the sub-meeting as its
    // folder.
    InSubMeeting() { Folder = Master + "NORTH\\"; }
};

class Screens14 : public BsePollSelectionMgr
{
public:
    using BsePollSelectionMgr::BsePollSelectionMgr;
    int Count = 14, PerSubset = 0;

    // What each screen brings about: its cue, "g" for a graph, "." for the end.
    std::string Run(int16_t rule, int most = 100)
    {
        std::string told;
        // The limit is tested before the next screen is taken, so a stopped run stays on its last
        // screen. A loop needs the limit, as it has no end of its own.
        while (most-- > 0 && NextRunScreen()) {
            PollEvent event;
            CheckEvents(event, {.PauseRule = rule});
            told += std::to_string(event.SoundCue) + (event.ShowGraph ? "g" : "") + (event.End ? "." : "");
        }
        return told;
    }
    bool StartNewRun() override { return true; }

private:
    void FillPollingArray() override
    {
        // Subsets are single bits: with PerSubset 2, five screens get 1, 1, 2, 2, 4. A PerSubset
        // of 0 gives subset 0 and skips the division.
        BySubset = PerSubset > 0;
        for (int i = 0; i < Count; ++i)
            Screens.push_back({.Kind = screenkind::Question,
                               .ItemId = i + 1,
                               .Active = true,
                               .Subset = BySubset ? 1u << i / PerSubset : 0});
    }
};

} // namespace

TEST_F(DataSets, AreChosenOnOpeningByWhatTheMeetingRemembers)
{
    SampleDoc* quiz = OpenQuiz();
    VoteIn(*quiz, 1, "STAFF 1.5");
    VoteIn(*quiz, 3, "STAFF 1.5");
    VoteIn(*quiz, 5, "GUESTS");
    MakeRoster("NOBODY", 5);
    // A marker for this table alone: it selects NullFiles below and is not saved as an entry.
    constexpr int noEntry = -2;
    const struct
    {
        int Entry;
        const char* Roster;
        // Votes exist in 1 and 3 for STAFF 1.5 and in 5 for GUESTS. An entry that has votes wins
        // over the roster. None opens a new set, 5 + 1 = 6. LookForOne takes the roster's highest,
        // 3, or a new one if it has none; entry 9, without votes, also leads to 3. With no entry
        // at all, a roster without votes gets the highest set in use, 5.
        int Opens;
    } cases[] = {{1, "GUESTS", 1},
                 {dataset::None, "STAFF 1.5", 6},
                 {dataset::LookForOne, "STAFF 1.5", 3},
                 {dataset::LookForOne, "NOBODY", 6},
                 {9, "STAFF 1.5", 3},
                 {noEntry, "STAFF 1.5", 3},
                 {noEntry, "NOBODY", 5}};
    for (const auto& one : cases) {
        // The choice is made on opening, so the entry and the roster are put in place while no
        // document is open. The earlier quiz pointer must not be used after this.
        Manager().CloseOtherDocs(nullptr);
        CMtgIni& ini = *Manager().MtgIni();
        one.Entry == noEntry ? ini.NullFiles() : ini.SaveFile({.Name = "QUIZ.WQM"}, one.Entry);
        ini.SetActiveRoster(one.Roster);
        EXPECT_EQ(OpenQuiz()->GetDataSet(), one.Opens) << one.Entry << " " << one.Roster;
    }
}

// Two classes take turns with one open quiz.
TEST_F(DataSets, FollowTheActiveRosterInOpenDocuments)
{
    SampleDoc* quiz = OpenQuiz();
    VoteIn(*quiz, 0, "CLASS A");
    MakeRoster("CLASS B", 4);
    const auto activate = [&](const char* roster) {
        // The answer is prepared before the command that brings up the dialog. CLASS A is made
        // active in between, so that each choice is a real change.
        person::InNextDialog([=](TDialog& box) {
            constexpr uint32_t rosters = 3589;
            person::Choose(box, rosters, roster);
            person::Press(box, control::Ok);
        });
        Manager().Paths().SetActiveRoster("CLASS A");
        Command(cmd::MeetingRosters);
    };
    activate("CLASS B");
    // CLASS B has no votes yet, so the quiz moves on from data set 0 to the free set 1. Once B has
    // voted there, a roster still to be created gets set 2.
    EXPECT_EQ(quiz->GetDataSet(), 1);
    bool switched = false;
    ASSERT_TRUE(quiz->AlignPollRoster(switched) && quiz->Vote(1));
    EXPECT_EQ(quiz->GetVoteRoster(), "CLASS B.WPM");
    activate("create new at polling");
    EXPECT_EQ(quiz->GetDataSet(), 2);
    Manager().Paths().SetActiveRoster("CLASS B");
}

TEST_F(DataSets, NameWhoVotedWhateverIsCurrent)
{
    auto* groups = Open<SampleDoc>(MakeSet("TEAMS.WGM"));
    VoteIn(*groups, 0, "STAFF");
    VoteIn(*groups, 1, "GUESTS"); // which the group set opens with
    Manager().CloseDocument(*groups);
    SampleDoc* quiz = OpenQuiz();
    VoteIn(*quiz, 0, "STAFF");
    VoteIn(*quiz, 1, "OTHERS");
    // Data set 1 was voted by OTHERS, a roster with no votes in TEAMS.WGM, so no group data fits
    // it.
    ExpectBox("compatible roster");
    EXPECT_FALSE(quiz->AlignGroupToDataSet(true));

    // PAIR is now current, yet data set 0 keeps to STAFF with its 5 members, and to the group
    // votes in set 0, although the group set would open with 1.
    MakeRoster("PAIR", 2);
    ASSERT_TRUE(quiz->LoadDataSet(0, true));
    EXPECT_EQ(quiz->GetAlignedParName(), "STAFF.WPM");
    EXPECT_EQ(quiz->LendAlignedRoster()->GetFileName(), "STAFF.WPM");
    EXPECT_TRUE(quiz->GetRosterCount() == 5 && quiz->GetRosterSize() == 5);
    EXPECT_EQ(quiz->LendAlignedGroup()->GetDataSet(), 0);
    EXPECT_TRUE(quiz->Vote(2)); // as the current one's, which the file does not take over
    EXPECT_EQ(quiz->GetVoteRoster(), "STAFF.WPM");

    // Data set 2 has no votes and so no roster of its own; the current PAIR with its 2 members
    // applies.
    ASSERT_TRUE(quiz->LoadDataSet(2, true));
    EXPECT_EQ(quiz->GetAlignedParName(), "PAIR.WPM");
    EXPECT_TRUE(quiz->GetRosterCount() == 2 && quiz->GetRosterSize() == 2);
}

TEST_F(DataSets, AreCutByTheGroupSetThatTheyName)
{
    SampleDoc* quiz = OpenQuiz();
    const auto meet = [&](const char* set) {
        VoteIn(*Open<SampleDoc>(MakeSet(set)), 0, "STAFF");
        Manager().Paths().SetCurrent(tool::Group, set);
    };
    const auto cutBy = [&] { return quiz->LendAlignedGroup()->GetFileName(); };
    meet("REGION.WGM");
    VoteIn(*quiz, 0, "STAFF");
    // AGE.WGM becomes the current group set after the vote, but the votes name REGION.WGM.
    meet("AGE.WGM");
    EXPECT_EQ(cutBy(), "REGION.WGM");
}

// As after trying the projector: a screen that closed without votes has left a record.
TEST_F(DataSets, WithoutVotesAreNoRosters)
{
    auto* groups = Open<SampleDoc>(MakeSet("AGE.WGM"));
    VoteIn(*groups, 0, "STAFF");
    tWQMDDATAFILEHEADER0x01_tag file;
    defaultVoteSet0x01(file, 5);
    file.Roster = "STAFF.WPM";
    // Loading data set 1 first makes GetDataPath point there. The record written names STAFF as
    // well, so just its lack of votes keeps the highest set at 0.
    ASSERT_TRUE(groups->LoadDataSet(1, false));
    ASSERT_EQ(saveRsltData(groups->GetDataPath(), file, {{1, 1, -1, -1, 0, 0, 1, 1}}, {}, SaveAs::Addition),
              filecode::Done);
    EXPECT_EQ(groups->Set->HighestDataSetOf("STAFF"), 0);
}

TEST_F(DataSets, KeepTheOtherVotesWhenTheLastOnesAreCutShort)
{
    SampleDoc* quiz = OpenQuiz();
    VoteIn(*quiz, 0, "STAFF");
    ASSERT_TRUE(quiz->Vote(2));
    // The document is closed before its file is cut and opened again afterwards, so that it reads
    // the shortened content.
    ASSERT_TRUE(Manager().CloseDocument(*quiz));
    const std::string votes = Folder + "QUIZ.PQ0";
    std::string content;
    ASSERT_EQ(host::ReadWholeFile(votes, content), FileError::None);
    host::ReplaceFile(votes, content.substr(0, content.size() - 3));

    quiz = OpenQuiz();
    EXPECT_EQ(getRsltCount(votes), 1);
    EXPECT_TRUE(quiz->Vote(2));
    // The new vote takes the place of the broken record: the count goes from 1 to 2, with no
    // remnant in between.
    EXPECT_EQ(getRsltCount(votes), 2);
}

TEST_F(DataSets, GoOnWithWhoJoinedTheRosterSince)
{
    SampleDoc* quiz = OpenQuiz();
    VoteIn(*quiz, 0, "STAFF");
    ASSERT_TRUE(appendNamedParFile(Folder + "STAFF.WPM", 7, Manager().KeypadTable()));
    tWPARSET0x02_tag set;
    loadParSet(Folder + "STAFF.WPM", set);
    // With Unassigned left at 1, AlignPollRoster would ask about the keypads and return false, as
    // WaitForTheKeypadAssignment shows.
    set.Unassigned = 0;
    saveParSet(Folder + "STAFF.WPM", set);

    bool switched = false;
    ASSERT_TRUE(quiz->AlignPollRoster(switched));
    EXPECT_TRUE(quiz->Vote(2));
    // The two newcomers start no new data set. The first vote is read with NoVote in their places,
    // the second with all seven answers.
    EXPECT_THAT(quiz->Set->DataSets(), ElementsAre(0));
    VoteMatrix votes;
    ASSERT_EQ(loadVoteMatrix(quiz->GetDataPath(), votes, 7), 2);
    EXPECT_THAT(votes.Column(0), ElementsAre(1, 1, 1, 1, 1, NoVote, NoVote));
    EXPECT_THAT(votes.Column(1), ElementsAre(1, 1, 1, 1, 1, 1, 1));
}

TEST_F(DataSets, GetARosterMadeThatGoesAgainUnlessSomebodyVoted)
{
    SampleDoc* quiz = OpenQuiz();
    // The pass without a vote comes first. It must remove AUTO_0 and clear the active roster, or
    // the second pass would have nothing to switch to.
    for (bool vote : {false, true}) {
        bool switched = false;
        ASSERT_TRUE(quiz->AlignPollRoster(switched));
        EXPECT_TRUE(switched);
        EXPECT_EQ(quiz->GetRosterCount(), 50);
        EXPECT_TRUE(!vote || quiz->Vote(1));
        quiz->CheckKillRoster();
        EXPECT_EQ(host::FileExists(Folder + "AUTO_0.WPM"), vote);
        EXPECT_EQ(Manager().Paths().GetActiveRoster(), vote ? "AUTO_0" : "");
    }
}

TEST_F(DataSets, AreNeverClearedByAPresetAnswer)
{
    SampleDoc* quiz = OpenQuiz();
    VoteIn(*quiz, 0, "STAFF");
    Screens14 sequence(*quiz);
    quiz->DataHandling = int(DataExists::Replace);
    DataExists answer = DataExists::Keep;
    // The preset replaces the Keep passed in, but the stored record is still there afterwards: the
    // answer is reported, not carried out.
    ASSERT_TRUE(quiz->DataDispatched(false, answer, sequence));
    EXPECT_EQ(answer, DataExists::Replace);
    EXPECT_TRUE(quiz->HasDataRecord(1));
}

TEST_F(DataSets, WaitForTheKeypadAssignment)
{
    const std::string roster = MakeRoster("STAFF", 5);
    tWPARSET0x02_tag set;
    loadParSet(roster, set);
    set.Unassigned = 1;
    saveParSet(roster, set);
    SampleDoc* quiz = OpenQuiz();
    // The polling view is kept here, since the roster's view takes its place in front while
    // keypads are assigned.
    auto* poll = static_cast<SampleView*>(quiz->FindView(viewid::Polling));
    ExpectBox("not assigned", control::Yes);
    bool switched = false;
    EXPECT_FALSE(quiz->AlignPollRoster(switched));
    EXPECT_TRUE(quiz->AssignmentStarted);
    Settle();
    ASSERT_EQ(Manager().GetCurrentDoc()->DocPath(), roster);
    // The poll must not hear that the assignment is done until the roster window closes, and then
    // just once.
    EXPECT_THAT(poll->Received, Not(Contains(msg::ActionDone)));
    ActiveView()->CloseWindow();
    Settle();
    EXPECT_EQ(ActiveView(), poll);
    EXPECT_THAT(poll->Received, Contains(msg::ActionDone).Times(1));
}

TEST_F(DataSets, TellWhatIsDueAfterEachScreen)
{
    SampleDoc* quiz = OpenQuiz();
    quiz->LookFeel.ScreenCue = quiz->LookFeel.QuarterCue = quiz->LookFeel.EndCue = 1;
    Screens14 sequence(*quiz);
    // Digits are cues: 1 for a screen, 2 for a quarter, 3 for the end. Quarters round up, so 14
    // screens have them at 4, 7 and 11, and 12 screens at 3, 6 and 9; a series of 11 has none.
    for (auto [count, told] : {std::pair{11, "11111111113g."}, {12, "112112112113g."}, {14, "11121121112113g."}}) {
        sequence.Count = count;
        sequence.RequestSeries();
        EXPECT_EQ(sequence.Run(pauserule::AtTheEnd), told);
    }
    quiz->LookFeel.QuarterCue = 0;
    sequence.RequestSeries();
    // A quarter cue that is switched off leaves its screen silent (0) instead of falling back to
    // the screen cue.
    EXPECT_EQ(sequence.Run(pauserule::Never), "11101101110113.");

    sequence.Count = 5;
    sequence.PerSubset = 2;
    sequence.RequestSeries();
    // The graph comes after the last screen of each subset. Four screens end within subset bit 2.
    EXPECT_EQ(sequence.Run(pauserule::EachSubset, 4), "11g11g");
    EXPECT_EQ(quiz->CurrentSubset, 2);

    sequence.Count = 2;
    sequence.PerSubset = 0;
    sequence.RequestLoop();
    constexpr int16_t ofVersion4 = 1;
    // Three steps through two screens pass the end without a "." or an end cue. The second rule
    // carries on in the same loop, and the value 1 works like EachScreen.
    for (int16_t rule : {pauserule::EachScreen, ofVersion4})
        EXPECT_EQ(sequence.Run(rule, 3), "1g1g1g");
}

TEST_F(InSubMeeting, ASetOfTheMasterKeepsItsVotesHere)
{
    MakeRoster("STAFF", 5);
    // The roster stays in NORTH while the quiz is made in the master's folder; "here" keeps the
    // way to the votes.
    const std::string here = std::exchange(Folder, Master);
    SampleDoc* quiz = OpenQuiz();
    ASSERT_TRUE(quiz->MasterFile());
    ASSERT_TRUE(quiz->Vote(1) && quiz->Vote(2));
    EXPECT_THAT(host::ListFolder(Master, "QUIZ.PQ?"), IsEmpty());
    EXPECT_EQ(Manager().Paths().SubIni()->GetFileSet("QUIZ.WQM"), 0);

    // SOUTH uses the master's set too; WEST has one of its own under that name.
    for (const char* other : {"SOUTH\\", "WEST\\"}) {
        host::CreateFolder(Master + other);
        // The copies become data set 3, so removal has to reach beyond the set that is open, 0.
        host::CopyFile(here + "QUIZ.PQ0", Master + other + "QUIZ.PQ3");
    }
    host::CopyFile(Master + "QUIZ.WQM", Master + "WEST\\QUIZ.WQM");
    quiz->RemoveSubDataRecords(1);
    EXPECT_TRUE(!quiz->HasDataRecord(1) && quiz->HasDataRecord(2));
    // With record 2 gone as well, SOUTH's file is empty and is deleted. WEST's votes belong to its
    // own QUIZ.WQM and stay.
    quiz->RemoveSubDataRecords(2);
    EXPECT_FALSE(host::FileExists(Master + "SOUTH\\QUIZ.PQ3"));
    EXPECT_TRUE(host::FileExists(Master + "WEST\\QUIZ.PQ3"));
}
