/*
 * Builds a small DOS meeting on disk, runs the ConvertDos engine over it and reads the result back
 * with the loaders of the current data files. Convert() runs one engine from settings to report,
 * and VotesIn() and GraphsIn() flatten a results file into rows of numbers, so that one comparison
 * covers a whole file. The Version4 fixture puts the meeting in place before each of its tests; a
 * test then adds, damages or pre-creates files and converts. The disk is the only state that
 * passes from one Convert() call to the next, so the order of PutFiles() and Convert() decides
 * what a test proves.
 */
#include "convert4/engine/convert_dos.h"

#include "convert4/engine/dos_text.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/lists.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/datafiles/votes/vote_data.h"
#include "platform/testing/broken_disk.h"
#include "tests/convert4/dos_files.h"

#include <gmock/gmock.h>
#include <random>

namespace {

using testing::EndsWith;
using testing::HasSubstr;
using Numbers = std::vector<int>;
using Rows = std::vector<Numbers>;

// New ends in a backslash and Old does not: a file name is appended directly to New, while paths
// below Old need their own separator.
const std::string Old = "C:\\ZT4XDATA\\SMITH\\MEET.CON", New = "C:\\ZT5XDATA\\SMITH\\MEET.CON\\";

// The default settings name the parent folder of Old and the root of the target, so a whole-folder
// run must descend into MEET.CON and rebuild SMITH\MEET.CON below ZT5XDATA. Each call makes a new
// engine, so a second call knows of the first only through the files it finds.
ConversionReport Convert(const tConvertSettings& settings = {"C:\\ZT4XDATA\\SMITH", "C:\\ZT5XDATA", WholeFolder})
{
    ConvertDos engine;
    engine.SetSettings(settings);
    engine.CvtDostoWin();
    return engine.TakeReport();
}

// Item, subgroup, criterion, kind and variant of each record, then its votes.
Rows VotesIn(const std::string& path)
{
    // A file that does not open gives no rows, just like one without records, so a missing file
    // shows up as an empty result and not as an error.
    Rows rows;
    VoteDataFile file;
    if (file.OpenExisting(path) == filecode::Done)
        file.ForEach([&](int, const auto& header, const auto& votes) {
            // Only the first four votes are taken, one for each person in the roster of the test
            // meeting. A vote of -1 is not counted: 1, 1, 3, -1 in QUIZ.PQ0 becomes the counts 2,
            // 0, 1 in QUIZ.SQ0.
            rows.push_back({header.ItemId, header.SecondId, header.CriterionId, header.Kind, header.Variant, votes[0],
                            votes[1], votes[2], votes[3]});
        });
    return rows;
}

// Item, kind, highest key, and the counts of the keys 1 to 3.
Rows GraphsIn(const std::string& path)
{
    Rows rows;
    GraphRecordContainer graphs;
    getAllDisplays(path, graphs);
    for (const GraphRecord& graph : graphs) {
        const tWGRAPHSTATS0x01_tag& counted = graph.Statistics;
        // For scores the slots are not the scores themselves: 100, 0 and 50 in IDEAS.PL0 give 1,
        // 1, 1 here, although nobody scored 1, 2 or 3.
        rows.push_back({graph.Header.ItemId, counted.Kind, counted.Highest, counted.Counts[0][1], counted.Counts[0][2],
                        counted.Counts[0][3]});
    }
    return rows;
}

class Version4 : public testing::Test
{
protected:
    Version4() { PutFiles(Old, DosMeeting()); }
};

} // namespace

TEST(DosTexts, EndAtTheirContentAndComeInTodaysCharacters)
{
    // Each pair is the content of a 25-byte field and the text expected from it. Block and control
    // characters turn into blanks within the text and are dropped at its end, and a full field
    // yields just 23 characters. A padded empty field gives one blank, but a field of zero bytes
    // gives nothing. Some literals are split because a hex escape would otherwise swallow a
    // following letter such as B as another digit.
    const std::pair<std::string, std::string> names[] = {
        {"Yes", "Yes"},
        {"A\xDB"
         "B\x01\x02\xDB",
         "A B"},
        {"Andr\x82", "Andr\xE9"},
        {"\x9A"
         "ber\xC4",
         "\xDC"
         "ber"},
        {"", " "},
        {std::string(25, 'x'), std::string(23, 'x')},
        {std::string(25, '\0'), ""},
    };
    for (const auto& [field, text] : names)
        EXPECT_EQ(VBtoCString(Padded(field, 25)), text);
    // Pads the text to the 512 bytes of a label block. The second argument limits how many labels
    // are taken, so of Low, Medium and High two remain.
    const auto labels = [](const std::string& block, int lines, Labels kind = Labels::OfKeys) {
        return CvtChoiceTextBlock(Padded(block, 512), lines, kind);
    };
    EXPECT_THAT(labels("Low\\Medium\\High", 2), EndsWith("\\cf3 Low\\par Medium}"));
    // Braces must be escaped and the accented letter written as a hex code, since the result is
    // rich text in which a bare brace would open or close a group.
    EXPECT_THAT(labels("YES\\{\x82} 50", 2), EndsWith("\\cf3 YES\\par \\{\\'e9\\} 50}"));
    // Two sides are joined by a marker instead of a paragraph break, and what follows the double
    // blank after the second side is dropped.
    EXPECT_THAT(labels("Left side\\Right  ignored", 12, Labels::OfTwoSides), EndsWith(" Left side@CRVPRCMP@Right}"));
    // Written as a four-character hex code each, 512 accented letters would need 2048 characters,
    // so the conversion has to stop early to stay below 1024.
    EXPECT_LT(labels(std::string(512, '\x82'), 1).size(), 1024u);
    EXPECT_EQ(CvtChoiceShortLabels(Padded("A\\B\\C\\D", 64), 3), "A\n B\n C");
}

TEST_F(Version4, QuestionsComeWithAllTheirVotesAndGraphs)
{
    EXPECT_THAT(Convert().Problems, testing::IsEmpty());
    QstRecordContainer questions;
    ASSERT_EQ(getAllQuestions(New + "QUIZ.WQM", ".WQS", ".WQC", questions), filecode::Done);
    ASSERT_EQ(questions.Size(), 3);
    // The braces and the backslash mean something in rich text, so they come back unchanged only
    // if they were escaped when the stem was written.
    EXPECT_EQ(labels::Plain(questions[1].Stem.Text), "How much {caf\xE9} in C:\\CAFE?");
    EXPECT_THAT(questions[1].Choice.KeyLabels.Str(), EndsWith("Low\\par Medium\\par HIGH 5}"));
    EXPECT_EQ((Numbers{questions[1].Kind, questions[2].Id, questions[2].Kind, questions[2].Choice.CorrectKeys}),
              (Numbers{1, 7, 6, 8}));
    // Both records keep the item numbers 4 and 7 of their questions, and not the places 1 and 2
    // that these have in the list.
    EXPECT_EQ(VotesIn(New + "QUIZ.PQ0"), (Rows{{4, -1, -1, 1, 0, 1, 1, 3, -1}, {7, -1, -1, 6, 0, 3, 3, 3, 2}}));
    EXPECT_EQ(VotesIn(New + "QUIZ.PQA"), (Rows{{2, -1, -1, 1, 0, 2, 2, 2, 2}}));
    EXPECT_EQ(GraphsIn(New + "QUIZ.SQ0"), (Rows{{4, 1, 3, 2, 0, 1}, {7, 6, 3, 0, 1, 3}}));
    std::string roster;
    EXPECT_EQ(getVoteRoster(New + "QUIZ.PQ0", roster), 4);
    EXPECT_EQ(roster, "STAFF.WPM");

    tWQMDBEHAVIORS0x01_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    ASSERT_EQ(loadQstBehaviors(New + "QUIZ.WQB", behaviors, look), filecode::Done);
    EXPECT_TRUE(behaviors.GraphTitles[0] == "All polls" && behaviors.DataDisplayMode == 3 && look.QuarterCue == 2);
}

TEST_F(Version4, ListsKeepRatingsAndScores)
{
    Convert();
    ChoiceRecordContainer criteria;
    ASSERT_EQ(getAllChoices(New + "IDEAS.WLC", criteria), filecode::Done);
    EXPECT_EQ((Numbers{criteria[1].LowestKey, criteria[1].HighestKey, criteria[1].LabelCount}), (Numbers{1, 2, 12}));
    EXPECT_THAT(criteria[1].KeyLabels.Str(), HasSubstr("Left side@CRVPRCMP@Right side"));
    EXPECT_EQ(VotesIn(New + "IDEAS.PL0"), (Rows{{1, -1, 1, 1, 0, 1, 2, 3, 3}, {1, -1, 2, 4, 2, 100, 0, 50, -1}}));
    EXPECT_EQ(GraphsIn(New + "IDEAS.SL0"), (Rows{{1, 1, 3, 1, 1, 2}, {1, 4, 100, 1, 1, 1}}));
    tWLMDBEHAVIORS0x02_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    // Starts at 1 so that the check for 0 below proves that the call has written the flag.
    int untitled = 1;
    ASSERT_EQ(loadLmdBehaviors(New + "IDEAS.WLB", behaviors, look), filecode::Done);
    EXPECT_TRUE(behaviors.ListTitle == "Our ideas" && behaviors.DataDisplayMode == 2);
    EXPECT_FALSE(behaviors.ThanksText.Empty()) << "a blank page would come after each item";
    EXPECT_TRUE(getLmdUntitledFlag(New + "IDEAS.WLM", untitled) == filecode::Done && !untitled);
}

TEST_F(Version4, GroupsAreCountedAnewFromTheirAnswers)
{
    Convert();
    QstRecordContainer groups;
    ASSERT_EQ(getAllQuestions(New + "TEAMS.WGM", ".WGS", ".WGC", groups), filecode::Done);
    ASSERT_EQ(groups.Size(), 2);
    EXPECT_EQ(groups[0].Stem.Text.Str() + groups[1].Stem.Text.Str(), "RegionMarkets");
    // Item 5 has one row for each of its subgroups 0 to 2 and a last row, variant 1, that sums
    // them up as bits for each person. The first person answered 1, 2, 1, so subgroups 0 and 2 are
    // set: 1 + 4 = 5. The fourth answered 2, 1, 2, which sets subgroup 1 alone and gives 2, and
    // the third did not answer and gives 0.
    EXPECT_EQ(VotesIn(New + "TEAMS.PG0"), (Rows{{2, -1, -1, 100, 0, 1, 1, 3, -1},
                                                {5, 0, -1, 101, 0, 1, 1, -1, 2},
                                                {5, 1, -1, 101, 0, 2, 2, -1, 1},
                                                {5, 2, -1, 101, 0, 1, 2, -1, 2},
                                                {5, -1, -1, 101, 1, 5, 1, 0, 2}}));
    // For item 5 the counts are people per subgroup, not votes per key: answer 1 occurs twice in
    // subgroup 0 and once each in subgroups 1 and 2, hence 2, 1, 1.
    EXPECT_EQ(GraphsIn(New + "TEAMS.SG0"), (Rows{{2, 100, 3, 2, 0, 1}, {5, 101, 3, 2, 1, 1}}));
    tWGMDBEHAVIORS0x02_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    ASSERT_EQ(loadGrpBehaviors(New + "TEAMS.WGB", behaviors, look), filecode::Done);
    EXPECT_TRUE(behaviors.ExclusiveQuestion == "Where from?" && behaviors.MinRespondents == 4);
}

TEST_F(Version4, RosterAgendaAndTemplatesComeToo)
{
    Convert();
    tWPARSET0x02_tag set;
    Participants people;
    ASSERT_EQ(loadParFile(New + "STAFF.WPM", set, people), filecode::Done);
    ASSERT_EQ(people.size(), 4u);
    // The fourth person has no name but must keep a place in the list, as votes are stored by
    // position.
    EXPECT_TRUE(people[2].Name == "Ren\xE9" && people[2].Id == 2 && people[2].Address == 3 && people[3].Name.Empty());
    tWPARBEHAVIORS0x02_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    EXPECT_TRUE(loadParBehaviors(New + "STAFF.WPB", behaviors, look) == filecode::Done && behaviors.UseWeights == 1);

    std::vector<tWAGNTOPIC0x01_tag> topics;
    ASSERT_EQ(loadAgnFile(New + "DAY.WAM", topics), filecode::Done);
    std::string told;
    // Name, file and tool number run together, so one string checks the order and the links of all
    // topics. The first gives "The quiz", "\QUIZ.WQM" and 3; Lunch has no file and gives 0.
    for (const auto& topic : topics)
        told += topic.Name.Str() + topic.ToolFile.Str() + std::to_string(topic.Tool) + ' ';
    EXPECT_EQ(told, "The quiz\\QUIZ.WQM3 Ideas\\IDEAS.WLM4 Lunch0 ");

    std::vector<tWTEMPLATERECORD0x02_tag> templates;
    ASSERT_EQ(LoadChoiceTemplateFile(New + "TEMPLATE.CHT", templates), filecode::Done);
    ASSERT_EQ(templates.size(), 3u);
    EXPECT_TRUE(templates[0].Choice.Kind == 4 && templates[1].Choice.Kind == 0 && templates[2].Stem.Text == "Agreed?");
    // The templates go into the .CHT file alone and must not turn up as an exercise of their own
    // as well.
    EXPECT_FALSE(_fileExists(New + "TEMPLATE.W*", true));
}

TEST_F(Version4, ASubMeetingUsesTheExercisesOfItsMaster)
{
    auto files = DosMeeting();
    // ROOM gets votes and an agenda but no question or group list, so the items that the votes
    // belong to can be found only in the folder above.
    PutFiles(Old + "\\ROOM",
             {{"QUIZ.VQ0", files["QUIZ.VQ0"]}, {"TEAMS.VG0", files["TEAMS.VG0"]}, {"DAY.DAM", files["DAY.DAM"]}});
    EXPECT_THAT(Convert().Problems, testing::IsEmpty());
    EXPECT_EQ(VotesIn(New + "ROOM\\QUIZ.PQ0"), VotesIn(New + "QUIZ.PQ0"));
    EXPECT_EQ(GraphsIn(New + "ROOM\\TEAMS.SG0").size(), 2u);
    EXPECT_FALSE(_fileExists(New + "ROOM\\QUIZ.W*", true));
    std::vector<tWAGNTOPIC0x01_tag> topics;
    ASSERT_EQ(loadAgnFile(New + "ROOM\\DAY.WAM", topics), filecode::Done);
    // The quiz is marked as lying in the master's folder, while Lunch, which has no file at all,
    // counts as the folder's own.
    EXPECT_TRUE(topics[0].OwnFolder == 0 && topics[2].OwnFolder == 1);
}

TEST_F(Version4, ALaterRunAddsTheVotesThatCameSince)
{
    Convert();
    const std::string quiz = ContentOf(New + "QUIZ.WQM"), votes = ContentOf(New + "QUIZ.PQ0");
    const std::string taken = DosMeeting()["QUIZ.VQ0"];
    // The changed stems would alter QUIZ.WQM if the list were converted again. The comparisons
    // below show that an existing list and existing votes stay as they are, while the votes of a
    // run that is not there yet are added.
    PutFiles(Old, {{"QUIZ.VQ1", taken}, {"QUIZ.DQS", DosSet("STEMS", {DosStem(7, 2, "Another question")})}});
    PutFiles(Old + "\\ROOM", {{"QUIZ.VQ0", taken}}); // with the lists of its master
    // A repeat with nothing new leaves five alone, as TwiceGivesTheSameAndTheSourceIsOnlyRead
    // shows; the files added here bring that down to four.
    EXPECT_EQ(Convert().LeftAlone, 4);
    EXPECT_EQ(ContentOf(New + "QUIZ.WQM"), quiz);
    EXPECT_EQ(ContentOf(New + "QUIZ.PQ0"), votes);
    EXPECT_FALSE(VotesIn(New + "QUIZ.PQ1").empty() || VotesIn(New + "ROOM\\QUIZ.PQ0").empty());
}

TEST_F(Version4, VotesNameTheRosterThatIsThere)
{
    // The content is no valid roster. It must survive all the same, and the converted votes must
    // still refer to it by name.
    PutFiles(New, {{"STAFF.WPM", "mine"}});
    Convert();
    std::string roster;
    getVoteRoster(New + "QUIZ.PQ0", roster);
    EXPECT_EQ(roster + ContentOf(New + "STAFF.WPM"), "STAFF.WPMmine");
}

TEST_F(Version4, DamagedStylesBecomeDefaults)
{
    // A damaged style file is reported but does not hold up the exercise: the list still arrives
    // with its three questions and the behaviors can be loaded. The second round repeats this over
    // the files that the first has made.
    PutFiles(Old, {{"QUIZ.DQB", "damaged"}});
    for (const bool overwrite : {false, true}) {
        EXPECT_EQ(Convert({Old + "\\QUIZ", New + "QUIZ", tool::Question, overwrite}).Problems.size(), 1u);
        tWQMDBEHAVIORS0x01_tag behaviors;
        tWMTGLOOKFEEL0x05_tag look;
        EXPECT_EQ(loadQstBehaviors(New + "QUIZ.WQB", behaviors, look), filecode::Done);
        EXPECT_EQ(getQuestionCount(New + "QUIZ.WQM"), 3);
    }
}

TEST_F(Version4, ATopicKeepsTheExerciseThatOnlyItsSubMeetingHas)
{
    // OWN.DQM lies only in ROOM and QUIZ.DQM only in the folder above, so the two topics have to
    // end up with different folder marks.
    PutFiles(Old + "\\ROOM", {{"OWN.DQM", DosMeeting()["QUIZ.DQM"]},
                              {"DAY.DAM", DosFile("AGENDA", Bytes(316).Word(260, 2),
                                                  {DosTopic("Ours", "OWN.DQM"), DosTopic("Theirs", "QUIZ.DQM")})}});
    // The target is spelled in lower case, unlike New, and the result must still be found under
    // New.
    Convert({Old + "\\ROOM\\DAY", "c:\\zt5xdata\\smith\\meet.con\\room\\day", tool::Agenda}); // as browsed for
    std::vector<tWAGNTOPIC0x01_tag> topics;
    ASSERT_EQ(loadAgnFile(New + "ROOM\\DAY.WAM", topics), filecode::Done);
    EXPECT_TRUE(topics[0].OwnFolder == 1 && topics[1].OwnFolder == 0);
}

TEST_F(Version4, TwiceGivesTheSameAndTheSourceIsOnlyRead)
{
    // With the source set read-only, a conversion that tried to write to it could not pass
    // unnoticed. The count of files at the end shows that nothing was added beside them either.
    for (const auto& [name, content] : DosMeeting())
        host::SetReadOnly(Old + '\\' + name, true);
    EXPECT_EQ(Convert().LeftAlone, 0);
    const DiskContent once = ReadDisk();
    EXPECT_EQ(Convert().LeftAlone, 5);
    for (const auto& [name, id] : {std::pair("QUIZ", tool::Question), {"TEAMS", tool::Group}, {"DAY", tool::Agenda}})
        EXPECT_THAT(Convert({Old + '\\' + name, New + name, id, true}).Problems, testing::IsEmpty());
    // Covers a plain repeat and three overwriting runs, so the converted content must not depend
    // on when or how often it is written.
    EXPECT_TRUE(ReadDisk() == once);
    EXPECT_EQ(host::ListFolder(Old).size(), DosMeeting().size());
}

TEST_F(Version4, OverwritingBeginsAfreshButNotFromADamagedSource)
{
    // Stands for a target in use: a list, votes of a run, a backup and a roster, each with a
    // content that shows whether it was touched.
    PutFiles(New, {{"QUIZ.WQM", "mine"}, {"QUIZ.PQ3", "mine"}, {"QUIZ.WQ!", "backup"}, {"STAFF.WPM", "mine"}});
    PutFiles(Old, {{"QUIZ.DQC", "damaged"}});
    const tConvertSettings overwrite = {Old + "\\QUIZ", New + "QUIZ", tool::Question, true};
    EXPECT_EQ(Convert(overwrite).Problems.size(), 1u);
    EXPECT_THAT(ContentOf(New + "convert.log"), HasSubstr("QUIZ.DQC"));
    // The damaged choices must be noticed before anything of the target is removed, or the earlier
    // exercise would be lost without a replacement.
    EXPECT_EQ(ContentOf(New + "QUIZ.WQM") + ContentOf(New + "QUIZ.PQ3"), "minemine");
    PutFiles(Old, DosMeeting());
    Convert(overwrite);
    EXPECT_EQ(getQuestionCount(New + "QUIZ.WQM"), 3);
    // The votes of the replaced exercise are gone and add nothing to the string, since they would
    // not fit the new list. The backup and the roster are no part of the overwriting and remain.
    EXPECT_EQ(ContentOf(New + "QUIZ.PQ3") + ContentOf(New + "QUIZ.WQ!") + ContentOf(New + "STAFF.WPM"), "backupmine");
}

TEST(Version4OnABrokenDisk, LeavesEachFileMissingOrWhole)
{
    auto files = DosMeeting();
    std::erase_if(files,
                  [](const auto& file) { return !file.first.starts_with("TEAMS") || file.first == "TEAMS.DGB"; });
    PutFiles(Old, files);
    // Work makes a new engine in each round, so that nothing is remembered from a round that
    // failed, and its result tells whether the engine noticed a problem.
    BreakDiskAtEachCall({.Work =
                             [] {
                                 ConvertDos engine;
                                 engine.SetSettings({"C:\\ZT4XDATA\\SMITH", "C:\\ZT5XDATA", WholeFolder});
                                 engine.CvtDostoWin();
                                 return engine.Problems().empty();
                             },
                         .Stride = 3});
}

// The sanitizers watch.
TEST(DamagedVersion4, IsNamedInTheLogAndTheRestConverts)
{
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(4);
    for (const auto& [name, content] : DosMeeting()) {
        SCOPED_TRACE(name);
        for (const bool cut : {true, false}) {
            auto files = DosMeeting();
            // An undamaged roster that is not part of DosMeeting(), so the loop never picks it for
            // damage. Its arrival proves that one bad file does not stop the others.
            files["WHOLE.DPM"] = DosRoster(1, 1);
            // A cut takes 3 to 22 bytes off the end. Otherwise the length stays and 60 random
            // bytes are written behind the first 25, so a file must be longer than 25 bytes.
            files[name].resize(cut ? content.size() - 3 - random() % 20 : content.size());
            for (int n = cut ? 0 : 60; n > 0; --n)
                files[name][25 + random() % (content.size() - 25)] = static_cast<char>(random());
            // Without this the files of the round before would count as already there and be left
            // alone, and the damaged source would not be put to the test.
            host::RemoveTree("C:\\ZT5XDATA");
            PutFiles(Old, files);
            Convert();
            EXPECT_TRUE(host::FileExists(New + "WHOLE.WPM"));
            // Only a cut file has to be named in the log, because random bytes may still leave it
            // readable. The log of a whole folder lies in the converted folder itself, here SMITH.
            EXPECT_TRUE(!cut || name == "TEMPLATE.DQM" ||
                        ContentOf("C:\\ZT5XDATA\\SMITH\\convert.log").find(name) != std::string::npos);
        }
    }
}
