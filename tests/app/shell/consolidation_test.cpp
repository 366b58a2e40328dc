/*
 * Merges votes from several sub-meeting folders into one total in the master folder and checks the
 * result through the files it leaves behind. The fixture builds sub-meetings as folders with their
 * own roster, ini and vote files, and gathers their names in one request. A test bends these files
 * or the request's filter, announces the message boxes it expects, runs the consolidation, and
 * then reads back the vote files, the CON_n.WPM roster, the statistics or the log. Folder and the
 * request live as long as the test, so a second run in the same test meets the results of the
 * first.
 */
#include "app/shell/consolidation.h"

#include "app/group/data/grp_document.h"
#include "app/list/data/lst_document.h"
#include "core/dialogs/controls/data_lists.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/pair_scores.h"
#include "info/meetings/consolidation_request.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/poll_fixture.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The master meeting is open, and has two questions.
class Consolidation : public PollFixture
{
protected:
    // The constructor runs before SetUp, so the base class already finds this folder when it
    // prepares the meeting. The closing backslash is needed, because paths are made by plain
    // concatenation, as in Folder + name.
    Consolidation() { Folder = "C:\\ZT5XDATA\\ANNA\\TOUR.CON\\"; }

    void SetUp() override
    {
        PollFixture::SetUp();
        AddQuestions(*Open<QstSetDocument>(MakeSet("QUIZ.WQM")), 2);
        // With Confirm and ShowLog off, a run shows only the boxes that a test expects. The filter
        // keeps its defaults: non-responders are skipped, only one data set per sub-meeting is
        // taken, and the total goes into the master folder itself.
        Request = {.MasterPath = Folder, .LogName = "TOUR.CNL", .Process = {.Confirm = false, .ShowLog = false}};
    }

    // Makes a sub-meeting that has a roster but no votes yet. The roster comes from the keypad
    // table: with 3 as the highest address of the first port, it gets three rows. The name joins
    // the request last, so a failed assertion before that keeps the sub-meeting out of the run.
    void AddSubMeeting(const std::string& name, int16_t participants)
    {
        const std::string folder = Folder + name + '\\';
        host::CreateFolder(folder);
        tWPADDEFS0x01_tag keypads = Manager().KeypadTable();
        keypads.Ports[0].HighestAddress = participants;
        ASSERT_TRUE(ParSetManager(folder, "ROOM").CreateDefaultParSet(keypads, true, true));
        CMtgIni ini(folder + "CRVMTG.INI");
        ASSERT_TRUE(ini.Create() && ini.SetCur(CMtgIni::Tool::Roster, "ROOM.WPM"));
        Request.SubMeetings.push_back(name);
    }

    // Short form for the first poll of a plain question. The last number in the record header is
    // the run, which comes back as the second member of StoredVotes.
    void Store(const std::string& file, int16_t question, std::vector<int16_t> votes, const char* roster = "ROOM.WPM")
    {
        Store(file, {{1, question, -1, -1, pollkind::LabelChoices, 0, 1, 1}}, votes, roster);
    }

    // Votes are given by position: the first belongs to row 1 of the roster, and NoVote holds the
    // place of somebody who did not answer. The file is relative to the master folder. Its last
    // digit counts from 0 while messages count from 1, so QUIZ.PQ0 is "data set 1".
    void Store(const std::string& file, const tWQMDDATARECORDHEADER0x01_tag& record, std::vector<int16_t> votes,
               const char* roster = "ROOM.WPM")
    {
        tWQMDDATAFILEHEADER0x01_tag header;
        defaultVoteSet0x01(header, int(votes.size()));
        header.Roster = roster;
        // Saving as an addition lets several calls fill one data set. A test that wants other
        // votes in the same file has to delete the file first.
        ASSERT_EQ(saveRsltData(Folder + file, header, record, votes, SaveAs::Addition), filecode::Done);
    }

    // The basic case of most tests. Nobody in NORTH has seen question 2, and its second
    // participant has not voted at all. With non-responders skipped, four people remain, and
    // question 1 adds up to 1, 2, 3, 3. SOUTH's records are stored in reverse order on purpose of
    // showing that totals do not depend on it.
    void TwoSubMeetings()
    {
        AddSubMeeting("NORTH", 3);
        AddSubMeeting("SOUTH", 2);
        Store("NORTH\\QUIZ.PQ0", 1, {1, NoVote, 2});
        Store("SOUTH\\QUIZ.PQ0", 2, {1, 1});
        Store("SOUTH\\QUIZ.PQ0", 1, {3, 3});
    }

    // Group 1 is exclusive, group 2 overlaps.
    void AddGroups()
    {
        auto* set = Open<GrpSetDocument>(MakeSet("PEOPLE.WGM"));
        for (int kind : {pollkind::ExclusiveGroups, pollkind::OverlappingGroups}) {
            tWQUESTION0x01_tag group;
            set->NewGroupRecord(group, kind);
            group.Name = group.Stem.Text = kind == pollkind::ExclusiveGroups ? "Main work" : "Skills";
            group.Order = -1;
            group.Choice.KeyLabels = "Sales\\par Repair";
            // Must agree with the number of labels in the line above, which "\\par" divides into
            // two.
            group.Choice.HighestKey = group.Choice.LabelCount = 2;
            ASSERT_TRUE(set->SaveQuestion(group));
        }
    }

    // Items 1 and 2. Criterion 1 is a scale, criterion 2 compares pairs.
    void AddList()
    {
        auto* list = Open<ListSetDocument>(MakeSet("IDEAS.WLM"), runmode::Hidden);
        for (const char* text : {"Canteen", "Bicycles"}) {
            tWSTEM0x01_tag item;
            list->LoadStemRecord(-1, item);
            item.Text = text;
            item.Order = -1;
            ASSERT_TRUE(list->SaveStemRecord(item));
        }
        for (int kind : {pollkind::MaximumKey, pollkind::PairedComparison}) {
            ChoicePrompt criterion;
            list->LoadCritRecord(-1, criterion, criterion.Prompt);
            list->InitCritDefaults(criterion, kind);
            // The name turns up in messages behind the item's text, as in "Canteen (Liking)".
            criterion.Name = kind == pollkind::MaximumKey ? "Value" : "Liking";
            criterion.Order = -1;
            ASSERT_TRUE(list->SaveCritRecord(criterion, criterion.Prompt));
        }
    }

    // Reads the figures of one item or question from a results file in the master folder.
    // Questions have no criterion and pass -1. The check is an EXPECT, since an ASSERT cannot
    // leave a function that returns a value; the file name in the message tells which call failed.
    tWGRAPHSTATS0x01_tag Statistics(const std::string& file, int item, int criterion = -1) const
    {
        tWGRAPHSTATS0x01_tag statistics;
        EXPECT_EQ(loadDisplayData(Folder + file, item, 1, criterion, statistics, ById), filecode::Done) << file;
        return statistics;
    }

    // Looks in Folder as it is at the time of the call, so a test whose results went elsewhere has
    // to change Folder first.
    std::string Log() const
    {
        std::string log;
        host::ReadWholeFile(Folder + "TOUR.CNL", log);
        return log;
    }

    // Shared by all runs of a test: filter settings and sub-meetings stay in it until they are
    // changed.
    ConsolidStruct Request;
};

} // namespace

TEST_F(Consolidation, PutsThoseWhoVotedIntoOneRosterAndOneDataSet)
{
    TwoSubMeetings();
    Request.Process.Confirm = true;
    // A box has to be announced before the call that opens it.
    ExpectBox("Consolidate 2 sub-meetings into \"TOUR\"?", control::Yes);
    RequestConsolidation(Request);
    // The columns are NORTH 1, NORTH 3, SOUTH 1 and SOUTH 2. NORTH 2 is gone, and the two who
    // never saw question 2 have NoVote there, so that a column means the same person in each
    // record.
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"),
                ElementsAre(StoredVotes{1, 1, {1, 2, 3, 3}}, StoredVotes{2, 1, {NoVote, NoVote, 1, 1}}));
    EXPECT_EQ(Manager().Paths().GetCurrent(tool::Roster), "CON_0.WPM");
    EXPECT_EQ(Manager().DataFolder(), Folder);
    // Two votes from NORTH and two times two from SOUTH. The NoVote entries that fill up question
    // 2 are not counted.
    EXPECT_THAT(Log(), HasSubstr("QUIZ.WQM: 6 votes of 2 sub-meetings are in data set 1."));
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_EQ(loadDisplayData(Folder + "QUIZ.SQ0", 1, 1, -1, statistics, ById), filecode::Done);
    // (1 + 2 + 3 + 3) / 4.
    EXPECT_EQ(float(statistics.Average[0]), 2.25);

    // The second run keeps everybody, so NORTH 2 comes back as a NoVote in the second column. It
    // must not touch the first total: it takes the next free data set and a roster of its own,
    // CON_1.WPM.
    Request.Process.Confirm = Request.Filter.SkipNonResponders = false;
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0")[0].Votes.size(), 4u);
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ1")[0], (StoredVotes{1, 1, {1, NoVote, 2, 3, 3}}));
    EXPECT_EQ(Open<QstSetDocument>(Folder + "QUIZ.WQM")->GetVoteRoster(), "CON_1.WPM");
}

TEST_F(Consolidation, PutsItsTotalUnderTheNewRosterWhateverIsActive)
{
    TwoSubMeetings();
    // This roster has two rows and could not hold the four voters of the total.
    MakeRoster("STAFF", 2);
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0")[0], (StoredVotes{1, 1, {1, 2, 3, 3}}));
    auto* quiz = Open<QstSetDocument>(Folder + "QUIZ.WQM");
    EXPECT_EQ(quiz->GetVoteRoster(), "CON_0.WPM");

    // The total fills data set 0, so the new one gets number 1. In the list for voting, number 1
    // has to come first, which shows that the total is not offered.
    ASSERT_TRUE(quiz->NewDataSet());
    ZTDataCombo forVotes(nullptr, 1);
    quiz->FillDataSets(forVotes, true);
    EXPECT_EQ(forVotes.GetItemData(0), 1) << "nobody votes in a total";
}

TEST_F(Consolidation, TakesEachDataSetIntoItsOwnSubMeetingAndLeavesOtherRostersOut)
{
    TwoSubMeetings();
    // NORTH 2 votes only here. As everybody's votes in all data sets are looked at, all three of
    // NORTH are in the roster this time, and the total has five columns.
    Store("NORTH\\QUIZ.PQ3", 2, {2, 2, 2});
    Store("SOUTH\\QUIZ.PQ3", 2, {3, 3}, "GUESTS.WPM");
    Request.Filter.IntoSubMeeting = true;
    Request.Filter.CurrentDataSetOnly = false;
    ExpectBox("polled with another roster, GUESTS.WPM");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "AUTO_CON\\QUIZ.PQ0").size(), 2u);
    // Data set 4 of the sub-meetings becomes data set 2 of the result, without a gap. SOUTH's
    // votes in it belong to other people, so its two columns hold NoVote, though the same two rows
    // count in data set 1.
    EXPECT_THAT(Stored(Folder + "AUTO_CON\\QUIZ.PQ1"), ElementsAre(StoredVotes{2, 1, {2, 2, 2, NoVote, NoVote}}));
    EXPECT_FALSE(host::FileExists(Folder + "QUIZ.PQ0"));
    EXPECT_EQ(Manager().DataFolder(), Folder);
    // From here on Log() reads the log beside the results. The checks above still need the master
    // folder.
    Folder += "AUTO_CON\\";
    EXPECT_THAT(Log(), HasSubstr("another roster, GUESTS.WPM"));
}

TEST_F(Consolidation, SaysWhenNobodyIsLeftOrVotesCannotBeTaken)
{
    // There is a roster but no vote, so skipping non-responders leaves no one. A run that fails
    // must not leave a roster behind either.
    AddSubMeeting("EMPTY", 2);
    ExpectBox("Nobody is left");
    EXPECT_FALSE(Consolidate(Manager(), Request));
    EXPECT_FALSE(host::FileExists(Folder + "CON_0.WPM"));

    TwoSubMeetings();
    ASSERT_TRUE(Manager().MtgIni()->SetFileLock(true));
    ExpectBox("is locked");
    EXPECT_FALSE(Consolidate(Manager(), Request));
    // Unlocked again, so that the next run can fail only because of the damaged file.
    ASSERT_TRUE(Manager().MtgIni()->SetFileLock(false));

    host::ReplaceFile(Folder + "NORTH\\QUIZ.PQ0", "no votes");
    ExpectBox("NORTH\\QUIZ.PQ0 cannot be read");
    EXPECT_FALSE(Consolidate(Manager(), Request));
    EXPECT_THAT(Log(), HasSubstr("FAILED"));
    // SOUTH could still be read, but a total without NORTH would look complete. Therefore neither
    // votes nor roster may be there.
    EXPECT_FALSE(host::FileExists(Folder + "QUIZ.PQ0") || host::FileExists(Folder + "CON_0.WPM"));
}

// Observers weigh nothing, and an empty row is nobody.
TEST_F(Consolidation, TakesEverybodyAsTheyCountInTheirSubMeeting)
{
    TwoSubMeetings();
    // Loads a roster, lets the caller edit its rows, and saves it again with its other settings
    // unchanged.
    const auto change = [&](const std::string& roster, auto&& edit) {
        tWPARSET0x02_tag set;
        Participants people;
        ASSERT_EQ(loadParFile(Folder + roster, set, people), filecode::Done);
        edit(people);
        ASSERT_EQ(saveParFile(Folder + roster, set, people), filecode::Done);
    };
    // Row 1 counts five times, row 2 becomes an empty row, and row 3 an observer who votes but has
    // no weight.
    change("NORTH\\ROOM.WPM", [](Participants& people) {
        people[0].Weight = 5;
        people[1].Name = "";
        people[1].Active = people[2].Weight = people[2].Active = 0;
    });
    // This one has weights, and does not use them.
    change("SOUTH\\ROOM.WPM", [](Participants& people) { people[0].Weight = 9; });
    // Whether weights are used is kept in the behaviors file and not in the roster, so both files
    // have to be read to know what somebody counts.
    const std::string path = ParSetManager(Folder + "SOUTH\\", "ROOM").GetBehPath();
    tWPARBEHAVIORS0x02_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    ASSERT_EQ(loadParBehaviors(path, behaviors, look), filecode::Done);
    behaviors.UseWeights = 0;
    ASSERT_EQ(saveParBehaviors(path, behaviors, look), filecode::Done);

    // With this filter off, NORTH 2 can only be missing because the row is empty, and not for want
    // of a vote.
    Request.Filter.SkipNonResponders = false;
    ASSERT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0")[0], (StoredVotes{1, 1, {1, 2, 3, 3}}));
    const tWGRAPHSTATS0x01_tag statistics = Statistics("QUIZ.SQ0", 1);
    // The weights are 5, 0, 1 and 1, which makes 7 responses. The observer's 2 adds nothing to the
    // sum of 11, and SOUTH 1 counts once instead of nine times.
    EXPECT_EQ((std::pair<int, int>(statistics.Responses[0], statistics.Sum[0])), std::pair(7, 5 * 1 + 3 + 3));
    tWPARSET0x02_tag set;
    Participants people;
    ASSERT_EQ(loadParFile(Folder + "CON_0.WPM", set, people), filecode::Done);
    // NORTH 3 moves up to the second row and has to remain inactive there.
    EXPECT_EQ((std::vector<int>{people[0].Active, people[1].Active}), (std::vector{1, 0}));
    std::vector<std::string> names;
    for (const tWPARTICIPANT0x02_tag& person : people)
        names.emplace_back(person.Name.View());
    // The number in a name is the row in the sub-meeting, so NORTH #3 keeps its 3 though it is now
    // second.
    EXPECT_THAT(names, ElementsAre("NORTH #1", "NORTH #3", "SOUTH #1", "SOUTH #2"));
}

// Some of the votes would pass for all of them.
TEST_F(Consolidation, IsWholeOrAbsentWhateverTheDiskDoes)
{
    TwoSubMeetings();
    Request.Process.LogMode = ConsLog::None;
    Request.Filter.Groups = Request.Filter.Lists = false;
    // A broken disk can raise different messages depending on where it breaks, so whatever box
    // appears is closed with OK.
    person::InUnexpectedDialog([](TDialog& box) { box.Destroy(control::Ok); });
    // A data set that may be there already is passed over.
    const auto result = [&] {
        std::vector<StoredVotes> votes;
        for (const FileInfo& file : host::ListFolder(Folder, "QUIZ.PQ?", host::ListKind::Files))
            std::ranges::copy(Stored(Folder + file.Name), std::back_inserter(votes));
        return votes;
    };
    const std::vector<StoredVotes> whole = {{1, 1, {1, 2, 3, 3}}, {2, 1, {NoVote, NoVote, 1, 1}}};
    BreakDiskAtEachCall({.Work = [&] { return Consolidate(Manager(), Request); },
                         .AfterFailure = [&] { EXPECT_TRUE(result().empty() || result() == whole); },
                         .AfterSuccess = [&] { EXPECT_EQ(result(), whole); },
                         .Stride = 61});
}

TEST_F(Consolidation, CountsAQuestionOnceThoughItsAnswerWasMarkedInBetween)
{
    AddSubMeeting("NORTH", 2);
    AddSubMeeting("SOUTH", 2);
    Store("NORTH\\QUIZ.PQ0", 1, {1, 2});
    // The same question and the same run, stored as another kind of question. If the kind told
    // records apart, there would be two totals, each with NoVote for half of the people.
    Store("SOUTH\\QUIZ.PQ0", {{1, 1, -1, -1, pollkind::CorrectAnswer, 0, 1, 1}}, {3, 3});
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"), ElementsAre(StoredVotes{1, 1, {1, 2, 3, 3}}));
}

TEST_F(Consolidation, KeepsEverybodyInTheirGroups)
{
    constexpr int overlapping = pollkind::OverlappingGroups;
    AddGroups();
    TwoSubMeetings();
    CMtgIni(Folder + "NORTH\\CRVMTG.INI").SetCur(CMtgIni::Tool::Group, "PEOPLE.WGM");
    // Overlapping groups are stored as one record per choice, with 1 for belonging to it and 2 for
    // not belonging.
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(1, pollkind::ExclusiveGroups), {1, NoVote, 2});
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(2, overlapping, 0), {1, NoVote, 1});
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(2, overlapping, 1), {2, NoVote, 1});
    // Neither of these is an answer of the one who was away.
    Store("NORTH\\PEOPLE.PG0", GroupWordsHeader(2, overlapping), {1, 0, 3});
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(3, pollkind::LogicalExclusiveGroups), {1, 2, 2});
    Store("SOUTH\\PEOPLE.PG0", GroupVoteHeader(1, pollkind::ExclusiveGroups), {2, 2});
    // SOUTH was asked about the second skill only.
    Store("SOUTH\\PEOPLE.PG0", GroupVoteHeader(2, overlapping, 1), {1, 2});
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();

    auto* quiz = Open<QstSetDocument>(Folder + "QUIZ.WQM");
    std::vector<int16_t> words;
    // Puts the group votes in step with the data set of the questions before they are read through
    // the question set.
    ASSERT_TRUE(quiz->AlignGroupToDataSet(true));
    EXPECT_TRUE(quiz->LoadItemVotes(1, pollkind::ExclusiveGroups, words));
    EXPECT_THAT(words, ElementsAre(1, 2, 2, 2));
    EXPECT_TRUE(quiz->LoadItemVotes(2, overlapping, words));
    // One bit per choice: NORTH 1 has only the first skill and gets 1, NORTH 3 has both and gets 1
    // + 2 = 3, SOUTH 1 has only the second and gets 2, SOUTH 2 has none and gets 0.
    EXPECT_THAT(words, ElementsAre(1, 3, 2, 0));
    // Four votes on the exclusive group, two on the first skill and four on the second. The
    // records with words and the logical group add nothing.
    EXPECT_THAT(Log(), HasSubstr("PEOPLE.WGM: 10 votes"));
}

TEST_F(Consolidation, RatesTheItemsOfAListAnew)
{
    AddList();
    TwoSubMeetings();
    // The copy is taken before the lines below change pair, so score remains a plain record of
    // item 1 without a second item.
    auto pair = ListVoteHeader(1, 2, pollkind::PairedComparison), score = pair;
    pair.SecondId = 2;
    pair.Variant = votevariant::Raw;
    Store("NORTH\\IDEAS.PL0", ListVoteHeader(1, 1, pollkind::MaximumKey), {1, NoVote, 2});
    Store("SOUTH\\IDEAS.PL0", ListVoteHeader(1, 1, pollkind::MaximumKey), {4, 5});
    Store("NORTH\\IDEAS.PL0", pair, {1, NoVote, 1});
    Store("NORTH\\IDEAS.PL0", score, {100, NoVote, 100});
    Store("SOUTH\\IDEAS.PL0", pair, {2, 1});
    Store("SOUTH\\IDEAS.PL0", score, {0, 100});
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();
    // (1 + 2 + 4 + 5) / 4.
    EXPECT_EQ(float(Statistics("IDEAS.SL0", 1, 1).Average[0]), 3);
    // Three of the four voters prefer item 1 to item 2, which is worth 100 each, and the fourth
    // gives it 0.
    EXPECT_EQ(float(Statistics("IDEAS.SL0", 1, 2).Average[0]), 75);
}

TEST_F(Consolidation, TellsOfACriterionThatOnlyOlderVotesHave)
{
    AddList();
    AddSubMeeting("NORTH", 2);
    for (int criterion : {1, 2})
        Store("NORTH\\IDEAS.PL0", ListVoteHeader(1, criterion, pollkind::MaximumKey), {1, 2});
    // The newer data set has criterion 1 only. It is taken as a whole and not filled up from the
    // older one, so criterion 2 is reported as left out.
    Store("NORTH\\IDEAS.PL1", ListVoteHeader(1, 1, pollkind::MaximumKey), {3, 3});
    ExpectBox("\"Canteen (Liking)\", is left out: it was polled in data set 1 only");
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();
    // The mean of 3 and 3; the older votes would have given 1.5.
    EXPECT_EQ(float(Statistics("IDEAS.SL0", 1, 1).Average[0]), 3);
}

// Last year's, a rehearsal, and the real ones.
TEST_F(Consolidation, TakesTheNewestVotesOfTheActiveRosterWhateverWasLookedAt)
{
    AddSubMeeting("NORTH", 3);
    AddSubMeeting("SOUTH", 3);
    Store("NORTH\\QUIZ.PQ0", 1, {3, 3, 3}, "OLD.WPM");
    Store("NORTH\\QUIZ.PQ1", 1, {2, 2, 2});
    Store("NORTH\\QUIZ.PQ1", 2, {2, 2, 2});
    Store("NORTH\\QUIZ.PQ2", 1, {1, 1, 1});
    Store("SOUTH\\QUIZ.PQ0", 1, {3, 3, 3}, "OLD.WPM");
    // Now both rosters exist in NORTH, so the choice cannot rest on one of the files being absent.
    ASSERT_TRUE(ParSetManager(Folder + "NORTH", "ROOM").Copy(Folder + "NORTH", "OLD", false));
    CMtgIni ini(Folder + "NORTH\\CRVMTG.INI");
    // The active roster and the one that was opened last differ here. Votes are taken by the
    // active one.
    ASSERT_TRUE(ini.SetActiveRoster("ROOM") && ini.SetCur(CMtgIni::Tool::Roster, "OLD.WPM"));
    // The ini names each data set in turn as the current one, which must not change the choice. As
    // each run adds a result, the loop's number is also that of the data set with the new total.
    for (int lookedAt : {0, 1, 2}) {
        ASSERT_TRUE(ini.SaveFile({.Name = "QUIZ.WQM"}, lookedAt));
        ExpectBox("SOUTH: QUIZ.WQM, data set 1, is left out: it was polled with another roster, OLD.WPM");
        EXPECT_TRUE(Consolidate(Manager(), Request));
        // Only NORTH's three are in the total, with the votes from its data set 3. SOUTH has
        // nothing but votes of the old roster.
        EXPECT_THAT(Stored(Folder + "QUIZ.PQ" + std::to_string(lookedAt)), ElementsAre(StoredVotes{1, 1, {1, 1, 1}}));
        EXPECT_THAT(Log(), HasSubstr("NORTH: QUIZ.WQM, data set 3, is taken: it was polled with ROOM.WPM."));
        EXPECT_THAT(Log(), HasSubstr("is left out: it was polled in data set 2 only"));
        EXPECT_THAT(Log(), HasSubstr("NORTH: QUIZ.WQM, data set 1, is left out: it was polled with another roster"));
    }
}

// Data set 2 is last year's, and its number was the higher one already. Data set 3 was for trying the projector.
TEST_F(Consolidation, TakesTheVotesThatWereTakenLastWhateverTheirNumber)
{
    AddSubMeeting("NORTH", 2);
    Store("NORTH\\QUIZ.PQ0", 1, {3, 3});
    Store("NORTH\\QUIZ.PQ0", 2, {NoVote, NoVote});
    Store("NORTH\\QUIZ.PQ1", 1, {2, 2});
    Store("NORTH\\QUIZ.PQ1", 2, {2, 2});
    Store("NORTH\\QUIZ.PQ1", 3, {2, 2});
    // A data set without a single vote does not count as the latest poll, though its number is the
    // highest and its file is new.
    Store("NORTH\\QUIZ.PQ2", 1, {NoVote, NoVote});
    const std::string lastYear = Folder + "NORTH\\QUIZ.PQ1";
    // The date is set before the two changes below. They write to the old file, and must not make
    // last year's votes look like the latest.
    ASSERT_EQ(host::SetFileDate(lastYear, {1'700'000'000}), FileError::None);
    // Neither is a vote.
    ASSERT_EQ(updateVoteGroup(lastYear, "PEOPLE.WGM"), filecode::Done);
    ASSERT_EQ(eraseQstData(lastYear, 3), filecode::Done);

    ExpectBox("NORTH: QUIZ.WQM, \"Question 2?\", is left out: it was polled in data set 2 only");
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"),
                ElementsAre(StoredVotes{1, 1, {3, 3}}, StoredVotes{2, 1, {NoVote, NoVote}}));
    EXPECT_THAT(Log(), HasSubstr("NORTH: QUIZ.WQM, data set 1, is taken"));

    Request.Filter.CurrentDataSetOnly = false;
    // The first run has filled data set 1. The older votes come first and the latest last, so
    // NORTH's data set 2 stands before its data set 1.
    ExpectBox("QUIZ.WQM, data set 2, holds data set 2 of NORTH.\nQUIZ.WQM, data set 3, holds data set 1 of NORTH.");
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();
}

// North was polled in two weeks, and for its groups in the first. South has joined in the second, and says so twice.
TEST_F(Consolidation, PutsTheNewestVotesTogetherThenThoseBeforeThem)
{
    AddGroups();
    AddSubMeeting("NORTH", 2);
    AddSubMeeting("SOUTH", 1);
    Store("NORTH\\QUIZ.PQ0", 1, {1, 1});
    Store("NORTH\\QUIZ.PQ1", 1, {2, 2});
    Store("SOUTH\\QUIZ.PQ0", 1, {3});
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(1, pollkind::ExclusiveGroups), {1, 2});
    Store("SOUTH\\PEOPLE.PG0", GroupVoteHeader(1, pollkind::ExclusiveGroups), {1});
    Store("SOUTH\\PEOPLE.PG1", GroupVoteHeader(1, pollkind::ExclusiveGroups), {2});
    Request.Filter.CurrentDataSetOnly = false;
    // Data sets are matched from the latest backwards, not by number: NORTH's second goes with
    // SOUTH's only one, and NORTH's first stands alone.
    ExpectBox("QUIZ.WQM, data set 1, holds data set 1 of NORTH.\n"
              "QUIZ.WQM, data set 2, holds data set 2 of NORTH, 1 of SOUTH.");
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"), ElementsAre(StoredVotes{1, 1, {1, 1, NoVote}}));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ1"), ElementsAre(StoredVotes{1, 1, {2, 2, 3}}));
    // All data sets are asked for, yet groups give one total with the latest answer of each
    // person: SOUTH's 2 replaces its earlier 1.
    EXPECT_THAT(Stored(Folder + "PEOPLE.PG0"), ElementsAre(StoredVotes{1, 1, {1, 2, 2}}));
    EXPECT_FALSE(host::FileExists(Folder + "PEOPLE.PG1"));
}

// South had laughed at the first time.
TEST_F(Consolidation, PutsTheLastVotesTogetherWhereOneSubMeetingHasRepeatedThem)
{
    AddSubMeeting("NORTH", 2);
    AddSubMeeting("SOUTH", 1);
    // Two polls of question 1 within one data set that differ only in their run number.
    const auto run = [](int16_t number) {
        return tWQMDDATARECORDHEADER0x01_tag{1, 1, -1, -1, pollkind::LabelChoices, 0, 1, number};
    };
    Store("NORTH\\QUIZ.PQ0", run(1), {1, 2});
    Store("SOUTH\\QUIZ.PQ0", run(1), {3});
    Store("SOUTH\\QUIZ.PQ0", run(2), {1});
    ExpectBox("QUIZ.WQM, \"Question 1");
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"),
                ElementsAre(StoredVotes{1, 1, {NoVote, NoVote, 3}}, StoredVotes{1, 2, {1, 2, 1}}));

    const QstSetManager set(Folder, "QUIZ");
    tWQUESTION0x01_tag question;
    ASSERT_EQ(loadQuestion(set.GetDefPath(), set.GetStemExt(), set.GetChoiceExt(), 0, question), filecode::Done);
    // Only the master's question becomes a quiz question. The votes stay as they were, so the
    // other order in the next total comes from the kind alone.
    question.Kind = question.Choice.Kind = pollkind::CorrectAnswer;
    question.Choice.CorrectKeys = 1 << 1;
    ASSERT_EQ(
        saveQuestion(set.GetDefPath(), set.GetStemExt(), set.GetChoiceExt(), question, Change::Save, KeepPlace::Yes),
        filecode::Done);
    ExpectBox("the first answers, which a quiz counts, are together");
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ1"),
                ElementsAre(StoredVotes{1, 1, {1, 2, 3}}, StoredVotes{1, 2, {NoVote, NoVote, 1}}));
}

// North was polled further after its safety copy was made. South and West agree.
TEST_F(Consolidation, CountsACopyOnceAndEverybodyWhoMerelyAnsweredAlike)
{
    std::vector<int16_t> votes;
    for (int16_t person = 0; person < 24; ++person)
        votes.push_back(1 + person % 2);
    // Both have the same 24 votes on question 1, which chance hardly explains. For the two people
    // of SOUTH and WEST the same agreement says little.
    for (const char* name : {"BACKUP", "NORTH"}) {
        AddSubMeeting(name, 24);
        Store(name + std::string("\\QUIZ.PQ0"), 1, votes);
    }
    Store("NORTH\\QUIZ.PQ0", 2, votes);
    for (const char* name : {"SOUTH", "WEST"}) {
        AddSubMeeting(name, 2);
        Store(name + std::string("\\QUIZ.PQ0"), 1, {1, 1});
    }
    const auto setDate = [&](const std::string& name, int64_t seconds) {
        ASSERT_EQ(host::SetFileDate(Folder + name + "\\QUIZ.PQ0", {seconds}), FileError::None);
    };
    setDate("BACKUP", 1'700'000'000);
    setDate("WEST", 1'700'000'000);
    ExpectBox("BACKUP is left out: NORTH has the same votes");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    // NORTH's 24 votes once, and then four times a 1 from SOUTH and WEST, who both count.
    std::vector<int16_t> total = votes;
    total.insert(total.end(), 4, 1);
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, total}));

    // Now the copy has votes of its own, and West may be one of South.
    Store("BACKUP\\QUIZ.PQ0", 2, std::vector<int16_t>(24, 3));
    // SOUTH and WEST now agree in their dates as well as their votes. This brings a warning, but
    // both are still counted.
    setDate("SOUTH", 1'700'000'000);
    setDate("NORTH", 1'750'000'000);
    ExpectBox(
        "QUIZ.WQM: SOUTH and WEST have votes that are the same, person by person.\n\n"
        "Not everything was consolidated:\n\nBACKUP: votes on QUIZ.WQM are left out that were copied from NORTH.");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    const std::vector<int16_t> counted = Stored(Folder + "QUIZ.PQ1").at(1).Votes; // on the first question
    EXPECT_EQ(counted.size(), 24u + 24 + 2 + 2);
    // These are BACKUP's places: 52 people in all, of whom 24 have no vote on this question.
    EXPECT_EQ(std::ranges::count(counted, NoVote), 24);
}

TEST_F(Consolidation, TellsOfACopyInWhichAVoteWasCorrectedOrRepeated)
{
    std::vector<int16_t> votes;
    for (int16_t person = 0; person < 24; ++person)
        votes.push_back(1 + person % 2);
    std::vector<int16_t> corrected = votes;
    // The sixth participant had a 2. One changed vote is enough to make the files differ, while
    // question 1 remains the same in both.
    corrected[5] = 3;
    const std::vector<int16_t> repeated(24, 3);
    for (const char* name : {"NORTH", "RETURNED"})
        AddSubMeeting(name, 24);
    for (const auto& later : {corrected, repeated}) {
        for (const char* name : {"NORTH", "RETURNED"}) {
            // Otherwise the second pass would add its records to those of the first.
            host::DeleteFile(Folder + name + "\\QUIZ.PQ0");
            Store(name + std::string("\\QUIZ.PQ0"), 1, votes);
            Store(name + std::string("\\QUIZ.PQ0"), 2, name[0] == 'N' ? votes : later);
        }
        ExpectBox("Some people may count twice.");
        EXPECT_TRUE(Consolidate(Manager(), Request));
    }
}

TEST_F(Consolidation, CountsOnceWhatStayedInACopyForOtherPeople)
{
    AddQuestions(*Open<QstSetDocument>(MakeSet("MORE.WQM")), 2);
    const std::vector<int16_t> votes = {1, 2, 1, 2, 1, 2, 1};
    for (const char* name : {"EAST", "NORTH"}) {
        AddSubMeeting(name, 7);
        Store(name + std::string("\\QUIZ.PQ0"), 1, votes);
        Store(name + std::string("\\QUIZ.PQ0"), 2, std::vector<int16_t>(7, NoVote)); // who counts twice there?
        // Equal dates and equal, varied votes mark QUIZ as a copy. MORE is different: agreeing on
        // question 1 proves nothing when everybody gave the same answer, and on question 2 the two
        // differ.
        host::SetFileDate(Folder + name + "\\QUIZ.PQ0", {1'700'000'000});
        Store(name + std::string("\\MORE.PQ0"), 1, std::vector<int16_t>(7, 1)); // all agree in both
    }
    Store("NORTH\\MORE.PQ0", 2, std::vector<int16_t>(7, 1));
    Store("EAST\\MORE.PQ0", 2, std::vector<int16_t>(7, 2));
    host::SetFileDate(Folder + "EAST\\MORE.PQ0", {2'000'000'000});
    ExpectBox("Warning\n\nNot everything was consolidated:\n\nEAST: votes on QUIZ.WQM are left out that were copied");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    // EAST's seven people keep their columns, since their votes on MORE count, but they have
    // NoVote on QUIZ.
    std::vector<int16_t> total(7, NoVote);
    total.insert(total.end(), votes.begin(), votes.end());
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, total}));
    // Nobody's vote on MORE may be dropped along with the copied ones.
    for (const StoredVotes& more : Stored(Folder + "MORE.PQ0"))
        EXPECT_EQ(std::ranges::count(more.Votes, NoVote), 0);
}

TEST_F(Consolidation, TellsOfABackupThatWasRestoredBesideRepeatedVotes)
{
    TwoSubMeetings();
    // SOUTH has voted again, so its newest data set no longer resembles BACKUP. The match is with
    // its older one, which has to be compared although it is not the one that is taken.
    Store("SOUTH\\QUIZ.PQ1", 1, {1, 2});
    AddSubMeeting("BACKUP", 2);
    Store("BACKUP\\QUIZ.PQ0", 1, {3, 3});
    for (const char* name : {"SOUTH", "BACKUP"})
        host::SetFileDate(Folder + name + "\\QUIZ.PQ0", {1'700'000'000});
    ExpectBox("BACKUP and SOUTH have votes");
    EXPECT_TRUE(Consolidate(Manager(), Request));
}

TEST_F(Consolidation, ScoresOnlyThePairsThatTheMasterHas)
{
    AddList();
    AddSubMeeting("NORTH", 1);
    // A record with a second item is a raw comparison, where 1 stands for the first item and 2 for
    // the second. Without a second item it holds the finished score.
    const auto store = [&](int item, int second, int16_t vote) {
        auto header = ListVoteHeader(item, 2, pollkind::PairedComparison);
        header.SecondId = int16_t(second);
        header.Variant = second > 0 ? votevariant::Raw : votevariant::Scores;
        Store("NORTH\\IDEAS.PL0", header, {vote});
    };
    // Item 1 beats 2, item 2 beats 3, and item 3 beats 1, so each has 50 in NORTH.
    for (const auto& [first, second, vote] : {std::tuple{1, 2, 1}, {2, 3, 1}, {1, 3, 2}}) // each wins once
        store(first, second, int16_t(vote));
    const int none = ListVoteHeader(1, 2, pollkind::PairedComparison).SecondId;
    for (int item : {1, 2, 3}) // the last one is North's own
        store(item, none, 50);
    EXPECT_TRUE(Consolidate(Manager(), Request));
    // The master has no item 3, and only the comparison of 1 with 2 remains. Item 1 has won it, so
    // the scores are 100 and 0, and NORTH's stored 50 must not be taken over.
    EXPECT_EQ(float(Statistics("IDEAS.SL0", 1, 2).Average[0]), 100);
    EXPECT_EQ(float(Statistics("IDEAS.SL0", 2, 2).Average[0]), 0);
}

TEST_F(Consolidation, SaysWhatToDoWhenEarlierResultsFillAllDataSets)
{
    TwoSubMeetings();
    const QstSetManager set(Folder, "QUIZ");
    for (int number = 0; number < dataset::Count; ++number)
        Store(host::SplitPath(set.GetDataPath(number)).Name + host::SplitPath(set.GetDataPath(number)).Ext, 1, {1});
    ExpectBox("all 16 data sets of QUIZ.WQM are in use");
    EXPECT_FALSE(Consolidate(Manager(), Request));
    EXPECT_FALSE(host::FileExists(Folder + "CON_0.WPM"));
}

// As when a plain meeting has been merged into the master meeting: its ini does not come along.
TEST_F(Consolidation, TakesTheOnlyRosterOfASubMeetingThatWasNeverOpened)
{
    TwoSubMeetings();
    // Without the ini nothing names the active roster, and ROOM.WPM is the only one in the folder.
    host::DeleteFile(Folder + "SOUTH\\CRVMTG.INI");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, {1, 2, 3, 3}}));
}

TEST_F(Consolidation, TakesVotesThatWereRestoredWithoutTheirAutomaticRoster)
{
    TwoSubMeetings();
    host::DeleteFile(Folder + "SOUTH\\ROOM.WPM");
    ASSERT_TRUE(CMtgIni(Folder + "SOUTH\\CRVMTG.INI").SetCur(CMtgIni::Tool::Roster, ""));
    // Deleted first, as the old file holds votes that were stored under ROOM.WPM.
    host::DeleteFile(Folder + "SOUTH\\QUIZ.PQ0");
    // The votes name a roster that does not exist in SOUTH, and its ini names none. Nothing
    // contradicts the votes, so they are taken.
    Store("SOUTH\\QUIZ.PQ0", 1, {3, 3}, "AUTO_0.WPM");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, {1, 2, 3, 3}}));
}

TEST_F(Consolidation, TakesEverybodyWhoVotedAlsoBeyondTheEndOfTheRoster)
{
    TwoSubMeetings();
    host::DeleteFile(Folder + "SOUTH\\QUIZ.PQ0");
    // The roster has two rows but there are four votes. The third place is empty and belongs to
    // nobody; the fourth has a vote and must become a person.
    Store("SOUTH\\QUIZ.PQ0", 1, {3, 3, NoVote, 2});
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, {1, 2, 3, 3, 2}}));
}

TEST_F(Consolidation, LosesNoVotesToAnswersThatTheMasterHasBesides)
{
    TwoSubMeetings();
    const QstSetManager set(Folder, "QUIZ");
    // NORTH gets its own copy while the questions are still alike. SOUTH has no such file and is
    // taken to have used the master's.
    ASSERT_TRUE(set.Copy(Folder + "NORTH", "QUIZ", false));
    const auto append = [&](const std::string& path, const std::string& answers, int16_t count) {
        tWQUESTION0x01_tag question;
        ASSERT_EQ(loadQuestion(path, set.GetStemExt(), set.GetChoiceExt(), 0, question), filecode::Done);
        // Adds labels behind the existing ones, so keys 1 to 3 keep their meaning and earlier
        // votes remain valid.
        question.Choice.KeyLabels = question.Choice.KeyLabels.Str() + answers;
        question.Choice.HighestKey = question.Choice.LabelCount = count;
        ASSERT_EQ(saveQuestion(path, set.GetStemExt(), set.GetChoiceExt(), question, Change::Save, KeepPlace::Yes),
                  filecode::Done);
    };
    append(Folder + "QUIZ.WQM", "\\par None of these", 4);
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, {1, 2, 3, 3}}));
    EXPECT_THAT(Log(), HasSubstr("QUIZ.WQM: 6 votes of 2 sub-meetings"));

    // Now it is NORTH that has a label the master lacks. Its votes could mean something the total
    // cannot show, so the question is left out.
    append(Folder + "NORTH\\QUIZ.WQM", "\\par None of these\\par Ask me later", 5);
    ExpectBox("NORTH: QUIZ.WQM, \"Question 1?\", is left out: the master meeting's file does not have it in the same");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    // SOUTH's two votes on each of the two questions.
    EXPECT_THAT(Log(), HasSubstr("QUIZ.WQM: 4 votes of 1 sub-meeting are"));
    // Question 1 was all that NORTH had, so nothing of its data set is taken.
    EXPECT_THAT(Log(), Not(HasSubstr("NORTH: QUIZ.WQM, data set 1, is taken")));
}

// North has changed the first question, and then pasted the master's in. Meanwhile the master has got another one.
TEST_F(Consolidation, FindsACopyOfAQuestionByItsWords)
{
    TwoSubMeetings();
    const QstSetManager set(Folder, "QUIZ");
    ASSERT_TRUE(set.Copy(Folder + "NORTH", "QUIZ", false));
    // Always starts from the first question of the file. A negative id makes the result a new
    // question at the end; the ids of stem and choices have to go too, or they would still point
    // to the first question's.
    const auto save = [&](const std::string& path, int16_t id, const std::string& text) {
        tWQUESTION0x01_tag question;
        ASSERT_EQ(loadQuestion(path, set.GetStemExt(), set.GetChoiceExt(), 0, question), filecode::Done);
        if (id < 0)
            question.Stem.Id = question.Choice.Id = question.Order = id;
        question.Id = id;
        question.Stem.Text = text;
        ASSERT_EQ(saveQuestion(path, set.GetStemExt(), set.GetChoiceExt(), question, Change::Save, KeepPlace::Yes),
                  filecode::Done);
    };
    const std::string own = Folder + "NORTH\\QUIZ.WQM";
    save(own, 1, "Move the head office?");
    save(own, -1, "Question 1");
    save(Folder + "QUIZ.WQM", -1, "Question 3?");
    // NORTH's question 3 is the pasted one, while number 3 in the master is something else. Going
    // by the number would credit these votes to the wrong question.
    Store("NORTH\\QUIZ.PQ0", 3, {2, 1, 2});
    ExpectBox("NORTH: QUIZ.WQM, \"Move the head office?\", is left out");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"),
                ElementsAre(StoredVotes{1, 1, {2, 1, 2, 3, 3}}, StoredVotes{2, 1, {NoVote, NoVote, NoVote, 1, 1}}));

    // Which of two is meant?
    save(own, -1, "Question 1?");
    ExpectBox("NORTH: QUIZ.WQM, \"Question 1\", is left out");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    // Two of NORTH's questions now fit the same one of the master, and neither is chosen. With no
    // votes left, NORTH's people disappear from the roster too.
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ1").at(0), (StoredVotes{2, 1, {1, 1}}));
}

TEST_F(Consolidation, LogsHowManyPeopleThereAreAndWhereNobodyHasVotedYet)
{
    AddSubMeeting("NORTH", 5);
    const std::string path = Folder + "NORTH\\ROOM.WPM";
    tWPARSET0x02_tag set;
    Participants people;
    ASSERT_EQ(loadParFile(path, set, people), filecode::Done);
    for (size_t spare : {3, 4}) {
        people.at(spare).Name = "";
        people.at(spare).Active = 0;
    }
    ASSERT_EQ(saveParFile(path, set, people), filecode::Done);
    Store("NORTH\\QUIZ.PQ0", 1, {1, 2, NoVote, NoVote, NoVote});
    // A bare folder without ini or roster, which has to be reported and not stop the run.
    host::CreateFolder(Folder + "EAST");
    Request.SubMeetings.push_back("EAST");
    // This one is better prepared, but has not voted either.
    AddGroups();
    AddSubMeeting("WEST", 2);
    // Group membership alone is not a vote on a question or list, so WEST is named in the box as
    // well.
    Store("WEST\\PEOPLE.PG0", GroupVoteHeader(1, pollkind::ExclusiveGroups), {1, 2});
    for (bool skips : {true, false}) {
        Request.Filter.SkipNonResponders = skips;
        ExpectBox("EAST has no votes on these questions and lists yet.\n"
                  "WEST has no votes on these questions and lists yet.");
        EXPECT_TRUE(Consolidate(Manager(), Request));
        // Two of the five rows are empty and do not count as participants. Of the three others one
        // has not voted, and is included only when non-responders are kept.
        EXPECT_THAT(Log(), HasSubstr(skips ? "NORTH: 2 of 3 participants" : "NORTH: 3 of 3 participants"));
    }
}

TEST_F(Consolidation, AddsUpOnlyWhatWasAskedAlikeAndTellsOfTheRest)
{
    TwoSubMeetings();
    const QstSetManager set(Folder, "QUIZ");
    ASSERT_TRUE(set.Copy(Folder + "NORTH", "QUIZ", false));
    const std::string own = Folder + "NORTH\\QUIZ.WQM";
    tWQUESTION0x01_tag question;
    ASSERT_EQ(loadQuestion(own, set.GetStemExt(), set.GetChoiceExt(), 0, question), filecode::Done);
    // The number stays the same and only the words change, so the number alone must not be enough
    // to add up the votes.
    question.Stem.Text = "Move the head office?";
    ASSERT_EQ(saveQuestion(own, set.GetStemExt(), set.GetChoiceExt(), question, Change::Save, KeepPlace::Yes),
              filecode::Done);
    Store("NORTH\\QUIZ.PQ0", 2, {1, 1, 1});
    AddSubMeeting("WEST", 2);
    // WEST's ini names a roster that does not exist. As it has no votes either, this is only
    // logged.
    CMtgIni(Folder + "WEST\\CRVMTG.INI").SetCur(CMtgIni::Tool::Roster, "GONE.WPM");

    ExpectBox("NORTH: QUIZ.WQM, \"Move the head office?\", is left out");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"),
                ElementsAre(StoredVotes{2, 1, {1, 1, 1, 1, 1}}, StoredVotes{1, 1, {NoVote, NoVote, NoVote, 3, 3}}));
    EXPECT_THAT(Log(), HasSubstr("WEST has no votes"));
}
