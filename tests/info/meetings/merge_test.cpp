// Whole documents, as the program stores them, and where their votes are after a merge.

#include "core/util/files/tool_files.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/archive/compressor.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/folders/filling.h"
#include "info/meetings/merge/merging.h"
#include "info/workspace/files/item_meanings.h"
#include "info/workspace/files/tool_set_managers.h"
#include "tests/info/meetings/users_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Builds small meeting folders on disk, merges one into another and reads the vote files back, to
// see which keys each holds and which roster and grouping it names. The fixture's constructor lays
// out the common folders, and the tests change them before they merge. Boxes that a merge opens
// are answered by handlers set beforehand, so the calls of Answer must come before the merge and
// in the order of the boxes. The numbers here are the controls which those handlers press, fill or
// read.
constexpr uint32_t LeaveOut = 3341, NewName = 3342, Overwrite = 3343, NameId = 6723, SubMeetingId = 6589;
// Whole puts the votes beside those of the target. Apart puts them in a sub-folder named after the
// source, so SPRING into TOUR.CON ends in TOUR.CON\SPRING.
constexpr MergeOptions Whole = {.CopyDesigns = true, .CopyData = true},
                       Apart = {.CopyDesigns = true, .DataApart = true};

// SPRING was polled. AUTUMN has other sets under the same names, the master meeting TOUR the same question set.
class Merge : public UsersTest
{
protected:
    Merge()
    {
        // The third entry has to yield TOUR.CON as well as NORTH, for a question set is saved in
        // TOUR.CON itself below.
        for (const char* meeting : {"SPRING", "AUTUMN", "TOUR.CON\\NORTH"})
            host::CreateFolder(Root + "ANNA\\" + meeting);
        MakeRoster("SPRING", {"Ada", "Bob", "Cyd"});
        MakeSet<GrpSetManager>("SPRING", "TEAMS", {"Where do you work?"});
        MakeSet<QstSetManager>("SPRING", "PLANS", {"Move the head office?"});
        MakeAgenda("SPRING", "\\PLANS.WQM");
        Vote("SPRING\\TEAMS.PG0", {1, 2, 2});
        // Two vote files belong to the one set PLANS, told apart by the last digit of the
        // extension. A rename or an overwrite of PLANS has to reach both.
        Vote("SPRING\\PLANS.PQ0", {1, 1, 3});
        Vote("SPRING\\PLANS.PQ1", {2, 2, 2});

        // The same three names as in SPRING with other contents, so that a merge of the two meets
        // a clash for the roster, the grouping and the questions.
        MakeRoster("AUTUMN", {"Uma", "Vic", "Wes"});
        MakeSet<GrpSetManager>("AUTUMN", "TEAMS", {"Are you new here?"});
        MakeSet<QstSetManager>("AUTUMN", "PLANS", {"Buy the harbour site?"});
        Vote("AUTUMN\\TEAMS.PG0", {2, 2, 1});

        // The text equals that of SPRING's set, so PLANS is no clash here. NORTH holds votes only;
        // the questions they answer lie one folder up.
        MakeSet<QstSetManager>("TOUR.CON", "PLANS", {"Move the head office?"});
        Vote("TOUR.CON\\NORTH\\PLANS.PQ0", {3, 3});
    }

    static std::string In(const std::string& place) { return Root + "ANNA\\" + place; }

    // One keypad for each person, all on the first port: a count of 3 gives 3 keypads with 3 as
    // the highest address. The count must fit in an int16_t.
    static tWPADDEFS0x01_tag Keypads(size_t count)
    {
        tWPADDEFS0x01_tag keypads;
        defaultKeypadSettings0x01(keypads);
        keypads.Ports[0].HighestAddress = keypads.Ports[0].Keypads = int16_t(count);
        return keypads;
    }

    // Creates a default roster with as many keypads as there are names, then loads it, fills in
    // the rows and saves it again. Like the other makers it returns void, because the ASSERT
    // macros leave the function with a plain return; a failure ends the helper, not the test that
    // called it.
    static void MakeRoster(const std::string& meeting, const std::vector<std::string>& names, int16_t weight = 1)
    {
        ParSetManager roster(In(meeting), "ROOM");
        ASSERT_TRUE(roster.CreateDefaultParSet(Keypads(names.size()), false, true));
        tWPARSET0x02_tag set;
        Participants people;
        ASSERT_EQ(loadParFile(roster.GetDefPath(), set, people), filecode::Done);
        // Runs over the rows that were loaded and takes a name for each, so the roster may not
        // have more rows than names were given.
        for (size_t i = 0; i < people.size(); ++i) {
            people[i].Name = names[i];
            people[i].Weight = weight;
        }
        ASSERT_EQ(saveParFile(roster.GetDefPath(), set, people), filecode::Done);
    }

    static int PeopleIn(const std::string& roster)
    {
        tWPARSET0x02_tag set;
        Participants people;
        EXPECT_EQ(loadParFile(In(roster), set, people), filecode::Done);
        // Rows without a name are not necessarily empty: two keypads without names still count as
        // 2 people in ToASubMeetingTheSamePeopleComeBack.
        return int(people.size() - std::ranges::count_if(people, IsEmptyRow));
    }

    // Set is the manager class, so the same steps make a grouping or a question set. The class
    // needs a constructor from folder and name, CreateDefaultSet and the getters for the path and
    // the two extensions.
    template <class Set>
    static void MakeSet(const std::string& meeting, const std::string& name, const std::vector<std::string>& texts)
    {
        Set set(In(meeting), name);
        ASSERT_TRUE(set.CreateDefaultSet(true));
        for (const std::string& text : texts) {
            tWQUESTION0x01_tag question;
            defaultQuestion0x01(question, -1);
            question.Stem.Text = text;
            question.Choice.Kind = question.Kind = pollkind::LabelChoices;
            // Must agree with the three labels parted by \par in the next line. The votes of these
            // tests therefore use keys 1 to 3.
            question.Choice.HighestKey = question.Choice.LabelCount = 3;
            question.Choice.KeyLabels = "Yes\\par No\\par Later";
            ASSERT_EQ(saveQuestion(set.GetDefPath(), set.GetStemExt(), set.GetChoiceExt(), question, Change::Save,
                                   KeepPlace::No),
                      filecode::Done);
        }
    }

    // The agenda is called DAY in each meeting, and its single topic refers to the question set by
    // file name. That reference has to follow when a merge renames the set.
    static void MakeAgenda(const std::string& meeting, const std::string& file)
    {
        AgnSetManager set(In(meeting), "DAY");
        ASSERT_TRUE(set.CreateDefaultSet(true));
        tWAGNTOPIC0x01_tag topic;
        defaultAgnTopic0x01(topic, -1);
        topic.Tool = tool::Question;
        topic.ToolFile = file;
        ASSERT_EQ(saveAgnTopic(set.GetDefPath(), topic, Change::Save, KeepPlace::No), filecode::Done);
    }

    static std::string TopicOf(const std::string& agenda)
    {
        std::vector<tWAGNTOPIC0x01_tag> topics;
        loadAgnFile(In(agenda), topics);
        // An agenda without topics gives an empty text, so the comparison in the test fails
        // instead of reading past the end.
        return topics.empty() ? "" : topics[0].ToolFile.Str();
    }

    // Saves one poll with a key for each person: {1, 2, 2} is a vote of three people. The header
    // names the roster and TEAMS.WGM by file name alone, even in folders that hold no such files,
    // as in TOUR.CON\NORTH.
    static void Vote(const std::string& file, const std::vector<int16_t>& keys, const char* roster = "ROOM.WPM")
    {
        tWQMDDATAFILEHEADER0x01_tag header;
        defaultVoteSet0x01(header, int(keys.size()));
        header.Roster = roster;
        header.Grouping = "TEAMS.WGM";
        ASSERT_EQ(
            saveRsltData(In(file), header, {{1, 1, -1, -1, pollkind::LabelChoices, 0, 1, 1}}, keys, SaveAs::Addition),
            filecode::Done);
    }

    // "PLANS.PQ0 113 ROOM.WPM TEAMS.WGM", for each vote file of the folder.
    static std::vector<std::string> VotesIn(const std::string& meeting)
    {
        std::vector<std::string> lines;
        // The pattern also fits extensions such as PDF and PNG. Use this only on folders without
        // such files, or OpenExisting is tried on them too.
        for (const FileInfo& info : host::ListFolder(In(meeting), "*.P??", host::ListKind::Files)) {
            VoteDataFile file;
            // The reference stays good for this turn of the loop only, since the next emplace_back
            // may move the strings.
            std::string& line = lines.emplace_back(info.Name + ' ');
            EXPECT_EQ(file.OpenExisting(In(meeting + '\\' + info.Name)), filecode::Done) << info.Name;
            file.ForEach([&](int, const auto&, const auto& row) {
                // Keys are written without a separator, so 1, 1, 3 becomes "113". That is clear
                // only while each key has one digit.
                for (int i = 0; i < file.Width(); ++i)
                    line += std::to_string(row[i]);
            });
            line += ' ' + file.GetHeader().Roster.Str() + ' ' + file.GetHeader().Grouping.Str();
        }
        // Makes the result independent of the order in which the folder is listed, as ElementsAre
        // compares place by place.
        std::ranges::sort(lines);
        return lines;
    }

    // Reads the set from the given folder only, not from a master meeting above it. A set that
    // can't be loaded gives an empty text.
    static std::string QuestionOf(const std::string& meeting, const std::string& name)
    {
        ItemMeanings items;
        return items.Load(QstSetManager(In(meeting), name)) ? items.TextOf(1) : "";
    }

    // The source is SPRING in each call. Tests that merge another meeting call MergeFolders
    // themselves.
    void Into(const std::string& meeting, MergeOptions options)
    {
        EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\SPRING"), At("ANNA\\" + meeting), options));
    }

    // In the next box, which must name the set, and the sub-meeting where it lies in one.
    static void Answer(const std::string& set, uint32_t button, const std::string& newName = "",
                       const std::string& subMeeting = "")
    {
        // Captures by value, because the box opens during the merge, when Answer has long returned
        // and its arguments are gone.
        person::InNextDialog([=](TDialog& box) {
            EXPECT_THAT(TextOfMessage(box), HasSubstr(set));
            EXPECT_THAT(box.GetItemText(SubMeetingId), HasSubstr(subMeeting));
            person::Press(box, button);
        });
        // NewName leads to a second box for the name, so its handler is set here, right behind the
        // first. The confirmation after Overwrite is not included: callers add an Answer of their
        // own for it, as they may confirm or cancel.
        if (button == NewName)
            person::InNextDialog([=](TDialog& box) {
                person::Fill(box, NameId, newName);
                person::Press(box, control::Ok);
            });
    }
};

} // namespace

TEST_F(Merge, VotesKeepTheirPeopleAndQuestionsUnderNewNames)
{
    MakeAgenda("AUTUMN", "\\PLANS.WQM");
    Answer("PLANS.WQM", NewName, "MOVES");
    Answer("TEAMS.WGM", NewName, "CREWS");
    Answer("DAY.WAM", NewName, "VISIT"); // alike, but theirs opens their questions
    Into("AUTUMN", Whole);
    // No box asks about ROOM: it holds other people, so SPRING's roster takes the next free name,
    // ROOM_1. The headers of the incoming votes must follow all the new names, while AUTUMN's own
    // 221 still points to ROOM and TEAMS.
    EXPECT_THAT(VotesIn("AUTUMN"),
                ElementsAre("CREWS.PG0 122 ROOM_1.WPM CREWS.WGM", "MOVES.PQ0 113 ROOM_1.WPM CREWS.WGM",
                            "MOVES.PQ1 222 ROOM_1.WPM CREWS.WGM", "TEAMS.PG0 221 ROOM.WPM TEAMS.WGM"));
    // The renamed agenda opens the renamed questions and AUTUMN's agenda its own. With both on
    // PLANS, SPRING's agenda would open the harbour question.
    EXPECT_EQ(TopicOf("AUTUMN\\VISIT.WAM"), "\\MOVES.WQM");
    EXPECT_EQ(TopicOf("AUTUMN\\DAY.WAM"), "\\PLANS.WQM");
}

// Their rosters are alike.
TEST_F(Merge, PeopleWithoutNamesAreOthersUnlessTheirMeetingIsKeptApartOnceMore)
{
    for (const char* meeting : {"SPRING", "WINTER"}) {
        host::CreateFolder(In(meeting));
        for (const char* roster : {"AUTO_0", "Everybody in hall 12"})
            ASSERT_TRUE(ParSetManager(In(meeting), roster).CreateDefaultParSet(Keypads(3), true, true));
    }
    // Leaves only the two PLANS files, and the next lines give each a roster without names.
    host::DeleteFile(In("SPRING\\TEAMS.PG0"));
    ASSERT_EQ(updateVoteRoster(In("SPRING\\PLANS.PQ0"), "AUTO_0.WPM"), filecode::Done);
    ASSERT_EQ(updateVoteRoster(In("SPRING\\PLANS.PQ1"), "Everybody in hall 12.WPM"), filecode::Done);
    Into("WINTER", Whole);
    // Equal rosters without names don't prove equal people, so both get new names. The long one
    // has 20 characters and keeps that length: "12" gives way to "_1".
    EXPECT_THAT(VotesIn("WINTER"),
                ElementsAre("PLANS.PQ0 113 AUTO_1.WPM TEAMS.WGM", "PLANS.PQ1 222 Everybody in hall _1.WPM TEAMS.WGM"));

    // The first merge makes TOUR.CON\SPRING and asks nothing. The second finds the votes of the
    // first there and asks, but the rosters keep their names, as this is the same meeting again.
    Into("TOUR.CON", Apart);
    Answer("PLANS.WQM", Overwrite);
    Answer("PLANS.WQM", control::Ok);
    Answer("votes here: PLANS", control::Yes);
    Into("TOUR.CON", Apart);
    EXPECT_EQ(VotesIn("TOUR.CON\\SPRING"), VotesIn("SPRING"));
}

TEST_F(Merge, WhatIsLeftOutLeavesNoVotesToOthers)
{
    // No is no answer to "Overwrite theirs?".
    Answer("PLANS.WQM", Overwrite);
    // Cancelling the confirmation leaves PLANS out. SPRING's votes 113 and 222 must then stay
    // behind too, or they would count as answers to the harbour question.
    Answer("PLANS.WQM", control::Cancel);
    Answer("TEAMS.WGM", Overwrite);
    Answer("TEAMS.WGM", control::Ok);
    // The overwrite was confirmed, but No spares the votes it would have cost: AUTUMN keeps its
    // 221, and SPRING's 122 does not come.
    Answer("votes here: TEAMS", control::No);
    Into("AUTUMN", Whole);
    EXPECT_THAT(VotesIn("AUTUMN"), ElementsAre("TEAMS.PG0 221 ROOM.WPM TEAMS.WGM"));
    EXPECT_EQ(QuestionOf("AUTUMN", "PLANS"), "Buy the harbour site?");
}

TEST_F(Merge, IntoAMasterMeetingWithTheSameQuestionsAsksNothing)
{
    Put("ANNA\\TOUR.CON", {{"DEED.PDF", "from a CD"}});
    // A read-only file in the target must not make the merge fail.
    ASSERT_EQ(host::SetReadOnly(In("TOUR.CON\\DEED.PDF"), true), FileError::None);
    Into("TOUR.CON", Apart);
    // No handler was set, so nothing may be asked. ROOM keeps its name, because the new sub-folder
    // has no other roster to clash with.
    EXPECT_THAT(VotesIn("TOUR.CON\\SPRING"),
                ElementsAre("PLANS.PQ0 113 ROOM.WPM TEAMS.WGM", "PLANS.PQ1 222 ROOM.WPM TEAMS.WGM",
                            "TEAMS.PG0 122 ROOM.WPM TEAMS.WGM"));
    EXPECT_THAT(VotesIn("TOUR.CON\\NORTH"), ElementsAre("PLANS.PQ0 33 ROOM.WPM TEAMS.WGM"));
}

TEST_F(Merge, ASecondTimeReplacesTheVotesOfThatSubMeetingAlone)
{
    // The second object is made before its folder exists and is asked after each merge, so its
    // getters have to see the file as it is at that moment.
    CMtgIni ini(In("SPRING\\CRVMTG.INI")), there(In("TOUR.CON\\SPRING\\CRVMTG.INI"));
    // Vote set 0 is recorded although PLANS.PQ1 exists too, so that a merge which simply picks the
    // latest set would show.
    ASSERT_TRUE(ini.SetCur(CMtgIni::Tool::Roster, "ROOM.WPM") && ini.SaveFile({.Name = "PLANS.WQM"}, 0));
    ASSERT_TRUE(ini.SetActiveRoster("ROOM"));
    Into("TOUR.CON", Apart);
    EXPECT_EQ(there.GetActiveRoster(), "ROOM");
    EXPECT_EQ(there.GetCur(CMtgIni::Tool::Roster), "ROOM.WPM");
    EXPECT_EQ(there.GetFileSet("PLANS.WQM"), 0) << "not the last one";

    // From here SPRING has one vote file less and one person more than what was merged before.
    host::DeleteFile(In("SPRING\\PLANS.PQ1"));
    ASSERT_TRUE(ParSetManager(In("SPRING"), "ROOM").Delete());
    MakeRoster("SPRING", {"Ada", "Bob", "Cyd", "Dan"});
    Answer("PLANS.WQM", Overwrite);
    Answer("PLANS.WQM", control::Ok);
    Answer("votes here: PLANS", control::Yes);
    Answer("TEAMS.WGM", LeaveOut);
    Into("TOUR.CON", Apart);
    // PLANS.PQ1 is gone, since the overwrite clears the old votes of the set before the new ones
    // come. TEAMS was left out, so its 122 is still the copy from the first merge.
    EXPECT_THAT(VotesIn("TOUR.CON\\SPRING"),
                ElementsAre("PLANS.PQ0 113 ROOM.WPM TEAMS.WGM", "TEAMS.PG0 122 ROOM.WPM TEAMS.WGM"));
    EXPECT_EQ(there.GetActiveRoster(), "ROOM") << "or the next total leaves out these votes";
    EXPECT_EQ(getParUniverse(In("TOUR.CON\\SPRING\\ROOM.WPM")), 4) << "Dan has come late";
    EXPECT_THAT(VotesIn("TOUR.CON\\NORTH"), ElementsAre("PLANS.PQ0 33 ROOM.WPM TEAMS.WGM"));
}

// A tour goes on here and, from its backup TRIP, on another machine. Totals count the votes of the current roster.
TEST_F(Merge, ToASubMeetingTheSamePeopleComeBack)
{
    // Here is the roster of TOUR.CON\SOUTH, the target, and There that of TRIP.CON\SOUTH, from
    // which the votes come. Votes and People are what the target must show afterwards.
    struct Case
    {
        std::vector<std::string> Here, There; // empty: without names
        uint32_t Button;                      // 0: nothing is asked
        const char* Votes;
        int People;
        int16_t WeightHere = 1;
    };
    // A roster that only continues the other, or fills a nameless row, is joined without a box:
    // two and three people give 3. A different weight is asked about, and so is a shifted list:
    // the first row is Nat here but Ole there, so the votes of row 1 would go to the wrong person.
    for (const auto& [here, there, button, votes, people, weight] :
         {Case{{}, {}, 0, "PLANS.PQ0 12 ROOM.WPM TEAMS.WGM", 2},
          Case{{"Nat", "Ole"}, {"Nat", "Ole", "Pia"}, 0, "PLANS.PQ0 12 ROOM.WPM TEAMS.WGM", 3},
          Case{{"Nat", "Ole", "Pia"}, {"Nat", "Ole"}, 0, "PLANS.PQ0 12 ROOM.WPM TEAMS.WGM", 3},
          Case{{"Nat", "Ole", ""}, {"Nat", "Ole", "Pia"}, 0, "PLANS.PQ0 12 ROOM.WPM TEAMS.WGM", 3},
          Case{{"Nat", "Ole", "Pia"}, {"Nat", "Ole", ""}, 0, "PLANS.PQ0 12 ROOM.WPM TEAMS.WGM", 3},
          Case{{"Nat", "Ole"}, {"Nat", "Ole"}, LeaveOut, "PLANS.PQ0 12 ROOM.WPM TEAMS.WGM", 2, 5},
          Case{{"Nat", "Ole", "Pia"}, {"Ole", "Pia"}, Overwrite, "PLANS.PQ0 12 ROOM.WPM TEAMS.WGM", 2},
          Case{{"Nat", "Ole", "Pia"}, {"Ole", "Pia"}, NewName, "PLANS.PQ0 12 HALL.WPM TEAMS.WGM", 2}}) {
        SCOPED_TRACE(testing::PrintToString(there) + " to " + testing::PrintToString(here));
        for (const auto& [master, names] : {std::pair("TOUR.CON", here), {"TRIP.CON", there}}) {
            const std::string south = std::string(master) + "\\SOUTH";
            // Each case starts from an empty folder, or rosters and votes of the case before would
            // take part.
            host::RemoveTree(In(south));
            host::CreateFolder(In(south));
            if (names.empty())
                ASSERT_TRUE(ParSetManager(In(south), "ROOM").CreateDefaultParSet(Keypads(2), true, true));
            else
                MakeRoster(south, names, south.starts_with("TOUR") ? weight : 1);
            CMtgIni ini(In(south + "\\CRVMTG.INI"));
            // Both sides start without a chosen vote set for PLANS. Only the source gets set 0
            // below, so a 0 in the target at the end must have come with the votes.
            ASSERT_TRUE(ini.SetActiveRoster(names.empty() ? "" : "ROOM") &&
                        ini.SaveFile({.Name = "PLANS.WQM"}, dataset::None));
        }
        ASSERT_TRUE(CMtgIni(In("TRIP.CON\\SOUTH\\CRVMTG.INI")).SaveFile({.Name = "PLANS.WQM"}, 0));
        Vote("TRIP.CON\\SOUTH\\PLANS.PQ0", {1, 2});
        if (button)
            Answer("ROOM.WPM", button, "HALL", "SOUTH");
        if (button == Overwrite)
            Answer("ROOM.WPM", control::Ok);
        EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\TRIP.CON"), At("ANNA\\TOUR.CON"),
                                 {.CopyDesigns = true, .WithSubMeetings = true, .CopyData = true}));
        EXPECT_THAT(VotesIn("TOUR.CON\\SOUTH"), ElementsAre(votes));
        const CMtgIni ini(In("TOUR.CON\\SOUTH\\CRVMTG.INI"));
        // The expected line also tells which roster must be current: HALL.WPM in the last case,
        // ROOM.WPM in the others.
        EXPECT_THAT(votes, HasSubstr(ini.GetRosterFile()));
        EXPECT_EQ(ini.GetRosterFile(), ini.GetActiveRoster() + ".WPM") << "or the next poll makes one of its own";
        EXPECT_EQ(PeopleIn("TOUR.CON\\SOUTH\\" + ini.GetRosterFile()), people);
        EXPECT_EQ(ini.GetFileSet("PLANS.WQM"), 0) << "it was purged, and would open without votes";
    }
}

TEST_F(Merge, ASecondTimePeopleKeepTheNameThatTheirRosterGot)
{
    host::DeleteFile(In("AUTUMN\\TEAMS.PG0"));
    // With these and the votes gone, only the roster can clash, and the first merge needs no
    // answers.
    ASSERT_TRUE(QstSetManager(In("AUTUMN"), "PLANS").Delete() && GrpSetManager(In("AUTUMN"), "TEAMS").Delete());
    Into("AUTUMN", Whole);
    ASSERT_TRUE(ParSetManager(In("SPRING"), "ROOM").Delete());
    MakeRoster("SPRING", {"Ada", "Bob", "Cyd", "Dan"});
    Vote("SPRING\\LATER.PQ0", {3, 2, 1, 1});
    MakeSet<QstSetManager>("SPRING", "LATER", {"Where to?"});
    Answer("PLANS.WQM", LeaveOut);
    Answer("TEAMS.WGM", LeaveOut);
    // SPRING's roster now has Dan as a fourth row. It must be known again as ROOM_1 and extended
    // there; a further copy under another name would part the new votes from the earlier ones.
    Into("AUTUMN", Whole);
    // The votes of PLANS and TEAMS are from the first merge. Their three keys still fit ROOM_1,
    // because Dan was added behind the others.
    EXPECT_THAT(VotesIn("AUTUMN"),
                ElementsAre("LATER.PQ0 3211 ROOM_1.WPM TEAMS.WGM", "PLANS.PQ0 113 ROOM_1.WPM TEAMS.WGM",
                            "PLANS.PQ1 222 ROOM_1.WPM TEAMS.WGM", "TEAMS.PG0 122 ROOM_1.WPM TEAMS.WGM"));
    EXPECT_EQ(getParUniverse(In("AUTUMN\\ROOM_1.WPM")), 4);
}

TEST_F(Merge, ANewSubMeetingPollsWithTheActiveRosterThoughNobodyHasVotedYet)
{
    host::CreateFolder(In("WINTER"));
    MakeRoster("WINTER", {"Xia", "Yan"});
    // The dot is part of the name: "Hall 1.5" must not lose ".5" as if that were an extension.
    // ROOM lies beside it, so a merge that takes just any roster can be told from one that takes
    // the active one.
    ASSERT_TRUE(ParSetManager(In("WINTER"), "ROOM").Copy(In("WINTER"), "Hall 1.5", false));
    ASSERT_TRUE(CMtgIni(In("WINTER\\CRVMTG.INI")).SetActiveRoster("Hall 1.5"));
    EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\WINTER"), At("ANNA\\TOUR.CON"), Apart));
    EXPECT_EQ(CMtgIni(In("TOUR.CON\\WINTER\\CRVMTG.INI")).GetActiveRoster(), "Hall 1.5");
}

TEST_F(Merge, OverwritingASetOfAMasterMeetingTakesItsVotesInAllSubMeetings)
{
    ASSERT_TRUE(QstSetManager(In("TOUR.CON"), "PLANS").Delete());
    // Two questions, so that the count of 1 at the end proves that SPRING's set replaced this one
    // and was not added to it.
    MakeSet<QstSetManager>("TOUR.CON", "PLANS", {"Buy the harbour site?", "And the hotel?"});
    Vote("TOUR.CON\\PLANS.PQ1", {2});
    Answer("PLANS.WQM", Overwrite);
    Answer("PLANS.WQM", control::Ok);
    // One Yes covers the votes in TOUR.CON and those in NORTH. It is asked though only designs are
    // copied, since the old votes would otherwise stand under a new question.
    Answer("votes here: PLANS", control::Yes);
    Into("TOUR.CON", {.CopyDesigns = true});
    EXPECT_THAT(VotesIn("TOUR.CON\\NORTH"), IsEmpty());
    EXPECT_EQ(getQuestionCount(In("TOUR.CON\\PLANS.WQM")), 1);
}

TEST_F(Merge, AMasterMeetingBringsItsSubMeetingsWithTheirVotes)
{
    host::CreateFolder(In("FAIR.CON\\WEST"));
    MakeSet<QstSetManager>("FAIR.CON", "PLANS", {"Buy the harbour site?"});
    MakeRoster("TOUR.CON\\NORTH", {"Nat", "Ole"});
    Vote("FAIR.CON\\WEST\\PLANS.PQ0", {2});
    ASSERT_TRUE(CMtgIni(In("TOUR.CON\\NORTH\\CRVMTG.INI")).SetCur(CMtgIni::Tool::Roster, "ROOM.WPM"));
    // The set is renamed in the master, but the votes on it lie in NORTH. They have to become
    // MOVES.PQ0 there, while WEST still votes on FAIR.CON's own PLANS.
    Answer("PLANS.WQM", NewName, "MOVES");
    EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\FAIR.CON"),
                             {.CopyDesigns = true, .WithSubMeetings = true, .CopyData = true}));
    EXPECT_THAT(VotesIn("FAIR.CON\\NORTH"), ElementsAre("MOVES.PQ0 33 ROOM.WPM TEAMS.WGM"));
    EXPECT_EQ(CMtgIni(In("FAIR.CON\\NORTH\\CRVMTG.INI")).GetCur(CMtgIni::Tool::Roster), "ROOM.WPM");
    EXPECT_THAT(VotesIn("FAIR.CON\\WEST"), ElementsAre("PLANS.PQ0 2 ROOM.WPM TEAMS.WGM"));
}

TEST_F(Merge, VotesThatHaveGoneWithTheMastersSetAreNotAskedAboutAgain)
{
    host::CreateFolder(In("FAIR.CON\\NORTH"));
    MakeSet<QstSetManager>("FAIR.CON", "PLANS", {"Buy the harbour site?"});
    Vote("FAIR.CON\\NORTH\\PLANS.PQ0", {2});
    // NORTH has a set of its own under the master's name, so PLANS comes up twice in this merge:
    // in the master and in the sub-meeting.
    MakeSet<QstSetManager>("TOUR.CON\\NORTH", "PLANS", {"Who cooks?"});
    Answer("PLANS.WQM", Overwrite);
    Answer("PLANS.WQM", control::Ok);
    // This Yes already removes the 2 from FAIR.CON\NORTH. When NORTH's own PLANS follows, no votes
    // are left to ask about, and no further handler is set.
    Answer("votes here: PLANS", control::Yes);
    EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\FAIR.CON"),
                             {.CopyDesigns = true, .WithSubMeetings = true, .CopyData = true}));
    EXPECT_THAT(VotesIn("FAIR.CON\\NORTH"), ElementsAre("PLANS.PQ0 33 ROOM.WPM TEAMS.WGM"));
}

TEST_F(Merge, OpensArchivedSubMeetingsFirst)
{
    host::CreateFolder(In("FAIR.CON\\NORTH"));
    MakeSet<QstSetManager>("FAIR.CON", "HALLS", {"Which hall?"});
    Vote("FAIR.CON\\NORTH\\HALLS.PQ0", {1, 2});
    Put("ANNA\\FAIR.CON\\NORTH", {{"CRVMTG.INI", AnIni}});
    Put("ANNA\\TOUR.CON\\NORTH", {{"CRVMTG.INI", AnIni}});
    const MergeOptions all = {.CopyDesigns = true, .WithSubMeetings = true, .CopyData = true};
    // The first pass archives the source, the second the target. Both must end with the votes of
    // HALLS and PLANS together.
    for (const char* archived : {"TOUR.CON\\NORTH", "FAIR.CON\\NORTH"}) {
        const TreeFolder north = At(std::string("ANNA\\") + archived);
        ASSERT_TRUE(MasterDirMgr(App, north.Path(), {}).Compress("NORTH.SMC", north.Path(), "DOC", true));
        EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\FAIR.CON"), all));
        ASSERT_TRUE(Users.ExpandMtgPath(In("FAIR.CON\\NORTH")));
        EXPECT_THAT(VotesIn("FAIR.CON\\NORTH"),
                    ElementsAre("HALLS.PQ0 12 ROOM.WPM TEAMS.WGM", "PLANS.PQ0 33 ROOM.WPM TEAMS.WGM"));
        // With the source's NORTH gone, the second merge has no votes to bring there. It shows
        // that the archived target keeps the two files it has.
        host::RemoveTree(In("TOUR.CON\\NORTH"));
    }
}

TEST_F(Merge, AMasterMeetingLeavesTheVotesOfItsSubMeetingsBehindWhereThereAreNone)
{
    host::CreateFolder(In("TRIP.CON"));
    Vote("TOUR.CON\\PLANS.PQ0", {2, 1, 1});
    MakeRoster("TOUR.CON", {"Nat", "Ole", "Pia"});
    Answer("PLANS.WQM", NewName, "MOVES");
    // WithSubMeetings is not set and AUTUMN has no sub-meetings, so only the master's own 211
    // comes and NORTH's 33 stays.
    EXPECT_TRUE(
        MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\AUTUMN"), {.CopyDesigns = true, .CopyData = true}));
    EXPECT_THAT(VotesIn("AUTUMN"),
                ElementsAre("MOVES.PQ0 211 ROOM_1.WPM TEAMS.WGM", "TEAMS.PG0 221 ROOM.WPM TEAMS.WGM"));
    // The target is itself a sub-meeting, so the votes go straight into it and not into another
    // folder below.
    EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\TRIP.CON\\NORTH"),
                             {.CopyDesigns = true, .DataApart = true}));
    EXPECT_THAT(VotesIn("TRIP.CON\\NORTH"), ElementsAre("PLANS.PQ0 211 ROOM.WPM TEAMS.WGM"));
}

TEST_F(Merge, OtherFilesAreAskedAboutOnlyWhereTheyDiffer)
{
    Put("ANNA\\SPRING", {{"KEYPADS.DEF", "24"}, {"DEFAULT.WMB", "red"}, {"MAP.PNG", "old"}, {"LOGO.PNG", "same"}});
    Put("ANNA\\WINTER", {{"KEYPADS.DEF", "100"}, {"DEFAULT.WMB", "blue"}, {"MAP.PNG", "new"}, {"LOGO.PNG", "same"}});
    // The one handler is for the picture that differs. LOGO.PNG is equal, and the two settings
    // files are kept without a box although they differ too.
    Answer("MAP.PNG", LeaveOut);
    Into("WINTER", Whole);
    const Tree files = TreeOf("ANNA\\WINTER");
    EXPECT_EQ(files.at("KEYPADS.DEF"), "100") << "a meeting keeps its own settings";
    EXPECT_EQ(files.at("DEFAULT.WMB"), "blue") << "and colours";
    EXPECT_EQ(files.at("MAP.PNG"), "new");
}

// "Votes" alone is ticked.
TEST_F(Merge, VotesBringWhatTheyNeed)
{
    host::CreateFolder(In("WINTER"));
    // This roster lies in another meeting. The path in the header must come through unchanged, as
    // the comparison of both folders shows.
    Vote("SPRING\\PLANS.PQ2", {1}, "..\\AUTUMN\\ROOM.WPM");
    Into("WINTER", {.CopyData = true});
    EXPECT_EQ(VotesIn("WINTER"), VotesIn("SPRING"));
    for (const char* file : {"PLANS.WQM", "PLANS.WQS", "TEAMS.WGM", "ROOM.WPM"})
        EXPECT_TRUE(host::FileExists(In("WINTER\\" + std::string(file)))) << file;
    // No vote refers to the agenda, so it does not come along.
    EXPECT_FALSE(host::FileExists(In("WINTER\\DAY.WAM")));

    host::CreateFolder(In("FAIR.CON"));
    host::CreateFolder(In("TOUR.CON\\SOUTH"));
    // Now two sub-meetings vote on one set of their master. The set has to arrive in FAIR.CON
    // itself, where both find it.
    Vote("TOUR.CON\\SOUTH\\PLANS.PQ0", {1});
    EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\FAIR.CON"),
                             {.WithSubMeetings = true, .CopyData = true}));
    EXPECT_EQ(QuestionOf("FAIR.CON", "PLANS"), "Move the head office?") << "for all sub-meetings";
}

// A sub-meeting votes on the questions of its master meeting.
TEST_F(Merge, ASubMeetingBringsTheQuestionsOfItsVotesToAnotherMaster)
{
    const TreeFolder north = At("ANNA\\TOUR.CON\\NORTH");
    const SaveOptions all = {.Design = true, .SubMeetings = true, .PollData = true};
    const std::string backup = Root + "NORTH.SMB";
    ASSERT_TRUE(ArchiveFolderTo(App, north, backup, all));
    // Restored to its old place, the backup must not leave a second copy of PLANS beside the
    // votes, as TOUR.CON already lends the same set.
    ASSERT_TRUE(RestoreFolder(App, backup, north));
    EXPECT_THAT(NamesIn("ANNA\\TOUR.CON\\NORTH"), ElementsAre("PLANS.PQ0")) << "they are there already";
    EXPECT_TRUE(CopyFolder(App, north, At("ANNA\\TOUR.CON\\SOUTH"), all));
    EXPECT_THAT(NamesIn("ANNA\\TOUR.CON\\SOUTH"), ElementsAre("PLANS.PQ0"));

    host::CreateFolder(In("FAIR.CON"));
    // The same name with another question: if the votes came alone, 33 would be read as an answer
    // about the harbour site.
    MakeSet<QstSetManager>("FAIR.CON", "PLANS", {"Buy the harbour site?"});
    EXPECT_TRUE(CopyFolder(App, north, At("ANNA\\FAIR.CON\\NORTH"), all));
    EXPECT_TRUE(RestoreFolder(App, backup, At("ANNA\\FAIR.CON\\SOUTH")));
    for (const char* sub : {"FAIR.CON\\NORTH", "FAIR.CON\\SOUTH"}) {
        EXPECT_EQ(VotesIn(sub), VotesIn("TOUR.CON\\NORTH"));
        // Looks in the sub-meeting itself, so the set must have come along with the copy and also
        // inside the backup.
        EXPECT_EQ(QuestionOf(sub, "PLANS"), "Move the head office?");
    }
}

// Its people and its agenda are its own, also where its master meeting has the same.
TEST_F(Merge, ASubMeetingKeepsWhatNoMasterLends)
{
    host::CreateFolder(In("FAIR.CON"));
    // Roster and agenda are equal in master and sub-meeting. Questions in this position are left
    // to the master, so a rule that went by equal contents alone would drop these files.
    for (const char* place : {"TOUR.CON", "TOUR.CON\\NORTH", "FAIR.CON"}) {
        MakeRoster(place, {"Nat", "Ole"});
        MakeAgenda(place, "\\PLANS.WQM");
    }
    const TreeFolder north = At("ANNA\\TOUR.CON\\NORTH");
    const SaveOptions all = {.Design = true, .SubMeetings = true, .PollData = true};
    EXPECT_TRUE(CopyFolder(App, north, At("ANNA\\TOUR.CON\\SOUTH"), all));
    // Copy, backup with restore, and merge each have to keep the two files; the loop at the end
    // checks one sub-meeting for each way.
    EXPECT_TRUE(ArchiveFolderTo(App, north, Root + "NORTH.SMB", all) && RestoreFolder(App, Root + "NORTH.SMB", north));
    EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\FAIR.CON"),
                             {.CopyDesigns = true, .WithSubMeetings = true, .CopyData = true}));
    for (const char* sub : {"TOUR.CON\\SOUTH", "TOUR.CON\\NORTH", "FAIR.CON\\NORTH"})
        for (const char* file : {"\\ROOM.WPM", "\\DAY.WAM"})
            EXPECT_TRUE(host::FileExists(In(sub + std::string(file)))) << sub << file;
}
