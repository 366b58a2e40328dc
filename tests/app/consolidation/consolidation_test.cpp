#include "app/consolidation/consolidation.h"

#include "app/group/data/grp_document.h"
#include "app/list/data/lst_document.h"
#include "app/list/data/pair_scores.h"
#include "core/dialogs/controls/data_lists.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "info/meetings/consolidation_request.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/poll_fixture.h"

#include <map>
#include <random>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The master meeting is open, and has two questions.
class Consolidation : public PollFixture
{
protected:
    Consolidation() { Folder = "C:\\ZT5XDATA\\ANNA\\TOUR.CON\\"; }

    void SetUp() override
    {
        PollFixture::SetUp();
        AddQuestions(*Open<QstSetDocument>(MakeSet("QUIZ.WQM")), 2);
        Request = {.MasterPath = Folder, .LogName = "TOUR.CNL", .Process = {.Confirm = false, .ShowLog = false}};
    }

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

    void Store(const std::string& file, int16_t question, std::vector<int16_t> votes, const char* roster = "ROOM.WPM")
    {
        Store(file, {{1, question, -1, -1, pollkind::LabelChoices, 0, 1, 1}}, votes, roster);
    }

    void Store(const std::string& file, const tWQMDDATARECORDHEADER0x01_tag& record, std::vector<int16_t> votes,
               const char* roster = "ROOM.WPM")
    {
        tWQMDDATAFILEHEADER0x01_tag header;
        defaultVoteSet0x01(header, int(votes.size()));
        header.Roster = roster;
        ASSERT_EQ(saveRsltData(Folder + file, header, record, votes, SaveAs::Addition), filecode::Done);
    }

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
            group.Choice.HighestKey = group.Choice.LabelCount = 2;
            ASSERT_TRUE(set->SaveQuestion(group));
        }
    }

    // Criterion 1 is a scale, criterion 2 compares pairs.
    void AddList(const std::vector<std::string>& items = {"Canteen", "Bicycles"},
                 const std::vector<int>& criteria = {pollkind::MaximumKey, pollkind::PairedComparison})
    {
        auto* list = Open<ListSetDocument>(MakeSet("IDEAS.WLM"), runmode::Hidden);
        for (const std::string& text : items) {
            tWSTEM0x01_tag item;
            list->LoadStemRecord(-1, item);
            item.Text = text;
            item.Order = -1;
            ASSERT_TRUE(list->SaveStemRecord(item));
        }
        for (int kind : criteria) {
            ChoicePrompt criterion;
            list->LoadCritRecord(-1, criterion, criterion.Prompt);
            list->InitCritDefaults(criterion, kind);
            criterion.Name = "Criterion " + std::to_string(list->GetCritNames().size() + 1);
            criterion.Order = -1;
            ASSERT_TRUE(list->SaveCritRecord(criterion, criterion.Prompt));
        }
    }

    tWGRAPHSTATS0x01_tag Statistics(const std::string& file, int item, int criterion = -1) const
    {
        tWGRAPHSTATS0x01_tag statistics;
        EXPECT_EQ(loadDisplayData(Folder + file, item, 1, criterion, statistics, ById), filecode::Done) << file;
        return statistics;
    }

    std::string Log() const
    {
        std::string log;
        host::ReadWholeFile(Folder + "TOUR.CNL", log);
        return log;
    }

    ConsolidStruct Request;
};

} // namespace

TEST_F(Consolidation, PutsThoseWhoVotedIntoOneRosterAndOneDataSet)
{
    TwoSubMeetings();
    Request.Process.Confirm = true;
    ExpectBox("Consolidate 2 sub-meetings into \"TOUR\"?", control::Yes);
    RequestConsolidation(Request);
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"),
                ElementsAre(StoredVotes{1, 1, {1, 2, 3, 3}}, StoredVotes{2, 1, {NoVote, NoVote, 1, 1}}));
    EXPECT_EQ(Manager().Paths().GetCurrent(tool::Roster), "CON_0.WPM");
    EXPECT_EQ(Manager().DataFolder(), Folder);
    EXPECT_THAT(Log(), HasSubstr("QUIZ.WQM: 6 votes of 2 sub-meetings are in data set 1."));
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_EQ(loadDisplayData(Folder + "QUIZ.SQ0", 1, 1, -1, statistics, ById), filecode::Done);
    EXPECT_EQ(float(statistics.Average[0]), 2.25);

    Request.Process.Confirm = Request.Filter.SkipNonResponders = false;
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0")[0].Votes.size(), 4u);
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ1")[0], (StoredVotes{1, 1, {1, NoVote, 2, 3, 3}}));
    EXPECT_EQ(Open<QstSetDocument>(Folder + "QUIZ.WQM")->GetVoteRoster(), "CON_1.WPM");
}

TEST_F(Consolidation, PutsItsTotalUnderTheNewRosterWhateverIsActive)
{
    TwoSubMeetings();
    MakeRoster("STAFF", 2);
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0")[0], (StoredVotes{1, 1, {1, 2, 3, 3}}));
    auto* quiz = Open<QstSetDocument>(Folder + "QUIZ.WQM");
    EXPECT_EQ(quiz->GetVoteRoster(), "CON_0.WPM");
}

TEST_F(Consolidation, LeavesTheRoomToVoteInTheMasterMeeting)
{
    TwoSubMeetings();
    ASSERT_TRUE(Consolidate(Manager(), Request));
    ASSERT_EQ(Manager().Paths().GetActiveRoster(), "");
    ExpectBox("Do you want to poll here anyway?", control::Yes);
    EXPECT_TRUE(Open<QstSetDocument>(MakeSet("LUNCH.WQM"))->AllowPoll());

    auto* quiz = Open<QstSetDocument>(Folder + "QUIZ.WQM");
    ASSERT_TRUE(quiz->VotesAreOfOthers());
    person::Answer(control::Ok);
    DataExists action{};
    EXPECT_TRUE(RunPollData(App->MainWindow(), *quiz, action, false, nullptr));
    EXPECT_EQ(quiz->GetDataSet(), 1) << "the room would vote under the names of the first city";
}

TEST_F(Consolidation, TakesEachDataSetIntoItsOwnSubMeetingAndLeavesOtherRostersOut)
{
    TwoSubMeetings();
    Store("NORTH\\QUIZ.PQ3", 2, {2, 2, 2});
    Store("SOUTH\\QUIZ.PQ3", 2, {3, 3}, "GUESTS.WPM");
    Request.Filter.IntoSubMeeting = true;
    Request.Filter.CurrentDataSetOnly = false;
    ExpectBox("A log of the consolidation names what was left out.");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "AUTO_CON\\QUIZ.PQ0").size(), 2u);
    EXPECT_THAT(Stored(Folder + "AUTO_CON\\QUIZ.PQ1"), ElementsAre(StoredVotes{2, 1, {2, 2, 2, NoVote, NoVote}}));
    EXPECT_FALSE(host::FileExists(Folder + "QUIZ.PQ0"));
    EXPECT_EQ(Manager().DataFolder(), Folder);
    Folder += "AUTO_CON\\";
    EXPECT_THAT(Log(), HasSubstr("another roster, GUESTS.WPM"));
}

TEST_F(Consolidation, SaysWhenNobodyIsLeftOrVotesCannotBeTaken)
{
    AddSubMeeting("EMPTY", 2);
    ExpectBox("Nobody is left");
    EXPECT_FALSE(Consolidate(Manager(), Request));
    EXPECT_FALSE(host::FileExists(Folder + "CON_0.WPM"));

    TwoSubMeetings();
    ASSERT_TRUE(Manager().MtgIni()->SetFileLock(true));
    ExpectBox("is locked");
    EXPECT_FALSE(Consolidate(Manager(), Request));
    ASSERT_TRUE(Manager().MtgIni()->SetFileLock(false));

    host::ReplaceFile(Folder + "NORTH\\QUIZ.PQ0", "no votes");
    ExpectBox("NORTH\\QUIZ.PQ0 cannot be read");
    EXPECT_FALSE(Consolidate(Manager(), Request));
    EXPECT_THAT(Log(), HasSubstr("FAILED"));
    EXPECT_FALSE(host::FileExists(Folder + "QUIZ.PQ0") || host::FileExists(Folder + "CON_0.WPM"));
}

// An empty row is nobody.
TEST_F(Consolidation, NumbersEverybodyOfEachSubMeeting)
{
    TwoSubMeetings();
    tWPARSET0x02_tag set;
    Participants people;
    ASSERT_EQ(loadParFile(Folder + "NORTH\\ROOM.WPM", set, people), filecode::Done);
    people[0].Weight = 5;
    people[1].Name = "";
    people[1].Active = people[2].Active = 0;
    ASSERT_EQ(saveParFile(Folder + "NORTH\\ROOM.WPM", set, people), filecode::Done);

    Request.Filter.SkipNonResponders = false;
    ASSERT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0")[0], (StoredVotes{1, 1, {1, 2, 3, 3}}));
    ASSERT_EQ(loadParFile(Folder + "CON_0.WPM", set, people), filecode::Done);
    std::vector<std::string> names;
    for (const tWPARTICIPANT0x02_tag& person : people) {
        names.emplace_back(person.Name.View());
        EXPECT_EQ((std::pair<int, int>(person.Active, person.Weight)), std::pair(1, 1));
    }
    EXPECT_THAT(names, ElementsAre("Sub1 - Anonymous1", "Sub1 - Anonymous3", "Sub2 - Anonymous1", "Sub2 - Anonymous2"));
}

// Some of the votes would pass for all of them.
TEST_F(Consolidation, IsWholeOrAbsentWhateverTheDiskDoes)
{
    TwoSubMeetings();
    Request.Process.LogMode = ConsLog::None;
    Request.Filter.Groups = Request.Filter.Lists = false;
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
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(1, pollkind::ExclusiveGroups), {1, NoVote, 2});
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(2, overlapping, 0), {1, NoVote, 1});
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(2, overlapping, 1), {2, NoVote, 1});
    // Neither of these is an answer of the one who was away.
    Store("NORTH\\PEOPLE.PG0", GroupWordsHeader(2, overlapping), {1, 0, 3});
    Store("NORTH\\PEOPLE.PG0", GroupVoteHeader(3, pollkind::LogicalExclusiveGroups), {1, 2, 2});
    Store("SOUTH\\PEOPLE.PG0", GroupVoteHeader(1, pollkind::ExclusiveGroups), {2, 2});
    Store("SOUTH\\PEOPLE.PG0", GroupVoteHeader(2, overlapping, 1), {1, 2});
    EXPECT_TRUE(Consolidate(Manager(), Request)) << Log();

    EXPECT_EQ(getVoteGroup(Folder + "QUIZ.PQ0"), "PEOPLE.WGM");
    auto* quiz = Open<QstSetDocument>(Folder + "QUIZ.WQM");
    std::vector<int16_t> words;
    ASSERT_TRUE(quiz->AlignGroupToDataSet(true));
    EXPECT_TRUE(quiz->LoadItemVotes(1, pollkind::ExclusiveGroups, words));
    EXPECT_THAT(words, ElementsAre(1, 2, 2, 2));
    EXPECT_TRUE(quiz->LoadItemVotes(2, overlapping, words));
    EXPECT_THAT(words, ElementsAre(1, 3, 2, 0));
    EXPECT_THAT(Log(), HasSubstr("PEOPLE.WGM: 10 votes"));
}

TEST_F(Consolidation, RatesTheItemsOfAListAnew)
{
    AddList();
    TwoSubMeetings();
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
    EXPECT_EQ(float(Statistics("IDEAS.SL0", 1, 1).Average[0]), 3);
    EXPECT_EQ(float(Statistics("IDEAS.SL0", 1, 2).Average[0]), 75);
}

TEST_F(Consolidation, TakesTheCurrentDataSetsOrAllByTheirNumbers)
{
    AddSubMeeting("NORTH", 2);
    AddSubMeeting("SOUTH", 1);
    for (int16_t number : {0, 1, 2}) {
        Store("NORTH\\QUIZ.PQ" + std::to_string(number), 1, {int16_t(number + 1), 1});
        if (number != 1)
            Store("SOUTH\\QUIZ.PQ" + std::to_string(number), 1, {int16_t(number + 1)});
    }
    ASSERT_TRUE(CMtgIni(Folder + "NORTH\\CRVMTG.INI").SaveFile({.Name = "QUIZ.WQM"}, 1));
    ASSERT_TRUE(CMtgIni(Folder + "SOUTH\\CRVMTG.INI").SaveFile({.Name = "QUIZ.WQM"}, 0));
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"), ElementsAre(StoredVotes{1, 1, {2, 1, 1}}));
    EXPECT_THAT(Log(), HasSubstr("NORTH: QUIZ.WQM, data set 2, is taken: it was polled with ROOM.WPM."));

    Request.Filter.CurrentDataSetOnly = false;
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ1"), ElementsAre(StoredVotes{1, 1, {1, 1, 1}}));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ2"), ElementsAre(StoredVotes{1, 1, {2, 1, NoVote}}));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ3"), ElementsAre(StoredVotes{1, 1, {3, 1, 3}}));

    // After another roster was active none is current: the last votes of this one are, not those of the other.
    Request.Filter.CurrentDataSetOnly = true;
    ASSERT_TRUE(CMtgIni(Folder + "NORTH\\CRVMTG.INI").SaveFile({.Name = "QUIZ.WQM"}, dataset::LookForOne));
    Store("NORTH\\QUIZ.PQ3", 1, {4, 4}, "GUESTS.WPM");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ4"), ElementsAre(StoredVotes{1, 1, {3, 1, 1}}));
}

// Groups that agree, or whose people answer as others do, are no copies of each other.
TEST_F(Consolidation, AddsUpEverybodyHoweverAlikeTheyAnswer)
{
    constexpr int items = 25, criteria = 4;
    AddList(std::vector<std::string>(items, "Idea"), std::vector<int>(criteria, pollkind::MaximumKey));
    std::mt19937 dice(1);
    std::map<std::pair<int, int>, std::vector<int16_t>> sum;
    for (int sub = 1; sub <= 8; ++sub) {
        const std::string name = "TABLE" + std::to_string(sub);
        AddSubMeeting(name, 3);
        VoteMatrix all;
        all.CreateMatrix(3, items * criteria);
        for (int16_t item = 1; item <= items; ++item)
            for (int16_t criterion = 1; criterion <= criteria; ++criterion) {
                std::vector<int16_t> votes = {1, 1, 1};
                if (item > 5)
                    std::ranges::generate(votes, [&] { return int16_t(1 + dice() % 2); });
                std::ranges::copy(votes, std::back_inserter(sum[{item, criterion}]));
                const int column = (item - 1) * criteria + criterion - 1;
                all.GetColHeaders()[size_t(column)] = ListVoteHeader(item, criterion, pollkind::MaximumKey);
                std::ranges::copy(votes, all.Column(column).begin());
                all.SetChanged(column);
            }
        tWQMDDATAFILEHEADER0x01_tag header;
        defaultVoteSet0x01(header, 3);
        header.Roster = "ROOM.WPM";
        ASSERT_GE(saveVoteMatrix(Folder + name + "\\IDEAS.PL0", header, all, 3), 0);
    }
    EXPECT_TRUE(Consolidate(Manager(), Request));
    std::map<std::pair<int, int>, std::vector<int16_t>> total;
    VoteDataFile file;
    ASSERT_EQ(file.OpenExisting(Folder + "IDEAS.PL0"), filecode::Done);
    file.ForEach([&](int, const auto& header, const auto& row) {
        row.CopyTo(total.try_emplace({header.ItemId, header.CriterionId}, size_t(file.Width())).first->second);
    });
    EXPECT_EQ(total, sum);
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
    host::DeleteFile(Folder + "SOUTH\\CRVMTG.INI");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, {1, 2, 3, 3}}));
}

TEST_F(Consolidation, TakesEverybodyWhoVotedAlsoBeyondTheEndOfTheRoster)
{
    TwoSubMeetings();
    host::DeleteFile(Folder + "SOUTH\\QUIZ.PQ0");
    Store("SOUTH\\QUIZ.PQ0", 1, {3, 3, NoVote, 2});
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_EQ(Stored(Folder + "QUIZ.PQ0").at(0), (StoredVotes{1, 1, {1, 2, 3, 3, 2}}));
}

TEST_F(Consolidation, LogsHowManyPeopleThereAreAndWhereNobodyHasVotedYet)
{
    AddSubMeeting("NORTH", 5);
    Store("NORTH\\QUIZ.PQ0", 1, {1, 2, NoVote, NoVote, NoVote});
    for (const char* name : {"SOUTHEAST", "EAST"}) {
        host::CreateFolder(Folder + name);
        Request.SubMeetings.push_back(name);
    }
    for (bool skips : {true, false}) {
        Request.Filter.SkipNonResponders = skips;
        ExpectBox("Not everything was consolidated.");
        EXPECT_TRUE(Consolidate(Manager(), Request));
        EXPECT_THAT(Log(), HasSubstr("\nEAST has no votes on these questions and lists yet."));
        EXPECT_THAT(Log(), HasSubstr(skips ? "NORTH: 2 of 5 participants" : "NORTH: 5 of 5 participants"));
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
    question.Stem.Text = "Move the head office?";
    ASSERT_EQ(saveQuestion(own, set.GetStemExt(), set.GetChoiceExt(), question, Change::Save, KeepPlace::Yes),
              filecode::Done);
    Store("NORTH\\QUIZ.PQ0", 2, {1, 1, 1});
    AddSubMeeting("WEST", 2);
    CMtgIni(Folder + "WEST\\CRVMTG.INI").SetCur(CMtgIni::Tool::Roster, "GONE.WPM");

    ExpectBox("Not everything was consolidated.");
    EXPECT_TRUE(Consolidate(Manager(), Request));
    EXPECT_THAT(Stored(Folder + "QUIZ.PQ0"),
                ElementsAre(StoredVotes{2, 1, {1, 1, 1, 1, 1}}, StoredVotes{1, 1, {NoVote, NoVote, NoVote, 3, 3}}));
    EXPECT_THAT(Log(), AllOf(HasSubstr("NORTH: QUIZ.WQM, \"Move the head office?\", is left out"),
                             HasSubstr("WEST has no votes")));
}
