// The figures of tables, as an export shows them; VotedMeeting tells who voted how.

#include "info/reports/settings/prn_label.h"
#include "tests/app/reports/varied_votes.h"

using namespace testing;
using enum RptRotationObj;

namespace {

struct ExportedTables : ReportFixture
{
    std::string Path = Folder + "OUT.CSV";

    // Sends the report to Path instead of a printer and answers whether it was written. Without
    // append an existing file is replaced.
    bool Export(ReportObject& report, bool append = false)
    {
        report.Settings.OutputKind = PrintSettings::Output::Csv;
        report.Settings.ExportFile = Path;
        report.Settings.AppendExport = append;
        return report.ExportCsv();
    }

    // Exports one kind of table and answers the whole file. The file is written anew each time, so
    // results of several calls can be compared or joined.
    std::string Csv(const std::string& file, RptReportTable kind, RotationLevels levels = {},
                    const std::function<void(PrintSettings&)>& change = {})
    {
        ReportObject report(Document(file));
        ChooseTables(report.Settings, kind, levels);
        // Runs after ChooseTables, so a test can override what that has set, such as the
        // rotations.
        if (change)
            change(report.Settings);
        // EXPECT and not ASSERT, because googletest allows ASSERT only in functions that return
        // void.
        EXPECT_TRUE(Export(report));
        return ContentOf(Path);
    }
};

} // namespace

TEST_F(ExportedTables, CountTheVotesOfEverybodyAndOfEachSubgroup)
{
    // Five people press 1, four press 4 and three press 5: 36 / 12 gives the average 3.0. In the
    // north the keys are 5, 4, 1 and 1, and 11 / 4 is shown as 2.8. An empty field is a key the
    // question doesn't have, such as 0 or 6, while a 0 is a key that nobody pressed.
    const std::string text = Csv("QUIZ.WQM", RptReportTable::General, {Items, Groups});
    EXPECT_THAT(text, StartsWith(R"("","","","","","","Frequency of Responses","","","","","","","","","","",""
"Question","Scale","N","Abs","Avg","Div","0","1","2","3","4","5","6","7","8","9","10"
"All participants Subgroup"
)"));
    // The squares of 0 to 11, plus 4, modulo 5; of those in the north: 0, 3, 6 and 9.
    EXPECT_THAT(text, ContainsRegex("\"Strategy is clear\",5,12,0,3.0,[0-9]+,,5,0,0,4,3,,,,,\n"));
    // The three lines skipped must not be empty, so the match can't run on into the table of
    // another subgroup.
    EXPECT_THAT(text,
                ContainsRegex("\"North Subgroup\"\n([^\n]+\n){3}\"Strategy is clear\",5,4,0,2.8,[0-9]+,,2,0,0,1,1,"));
    EXPECT_THAT(text, Not(HasSubstr("Lunch")));
}

// Five votes for key 1, four for 4 and three for 5: a variance of 3, where 4 is the most.
TEST_F(ExportedTables, AndGraphsShowTheChosenMeasureOfSpreadUnderItsOwnName)
{
    // Diversity is the variance as a share of its maximum, 3 / 4 or 75, and consensus is what
    // remains to 100. The standard deviation is the root of 3.
    const struct
    {
        SpreadMeasure Measure;
        std::string Header, Figure;
    } cases[] = {{SpreadMeasure::Diversity, "Div", "75"},
                 {SpreadMeasure::Consensus, "Con", "25"},
                 {SpreadMeasure::StandardDeviation, "SD", "1.73"},
                 {SpreadMeasure::Variance, "Var", "3.00"}};
    auto& quiz = dynamic_cast<QstSetDocument&>(Document("QUIZ.WQM"));
    for (const auto& [measure, header, figure] : cases) {
        // The measure is set in the open document without saving it. Both the export and the graph
        // records have to follow it.
        quiz.Behaviors.DataDisplayMode = int16_t(measure);
        EXPECT_THAT(Csv("QUIZ.WQM", RptReportTable::General, {Items}),
                    AllOf(HasSubstr("\"Avg\",\"" + header + "\","),
                          HasSubstr("\"Strategy is clear\",5,12,0,3.0," + figure + ",,5,")));

        GraphRecordContainer records;
        ASSERT_TRUE(quiz.BuildGraphRecords(records));
        const GraphRecord* strategy = records.Find(4, -1, 1, 0);
        ASSERT_TRUE(strategy);
        // The graph holds the unrounded figure, 1.732 where the file says 1.73, hence the
        // tolerance.
        EXPECT_NEAR(strategy->GetGraphValue().Spreads[0], std::stod(figure), 0.01) << header;
    }
}

TEST_F(ExportedTables, GoThroughTheSelectedSubsetsAndSkipALevelThatHasNone)
{
    // Keeps the second subset alone, so questions outside it, such as Founded, must vanish from
    // the file.
    const auto selectOpinions = [](PrintSettings& settings) {
        settings.SetRotations(Subsets, {settings.GetAllRotations(Subsets, Elements::All).at(1)});
    };
    EXPECT_THAT(Csv("QUIZ.WQM", RptReportTable::General, {Items, Subsets}, selectOpinions),
                AllOf(HasSubstr("\"Opinions Subset\"\n\"Strategy"), Not(HasSubstr("Founded"))));
    // The list has no subsets. Asking for that level must give the same text as leaving it out,
    // not an empty file.
    EXPECT_EQ(Csv("IDEAS.WLM", RptReportTable::General, {Items, Subsets, Criteria}),
              Csv("IDEAS.WLM", RptReportTable::General, {Items, Criteria}));
}

TEST_F(ExportedTables, ScoreAQuiz)
{
    // A label may contain percent signs. They are plain text and must arrive in the file as they
    // stand.
    host::ReplaceFile(PrnLabel::PathIn(Folder), "CAR_OF=%s%n of\r\n");
    // The number of scored questions differs between people: 2 of 3 is rounded to 67, while 2 of 2
    // makes 100.
    EXPECT_THAT(Csv("QUIZ.WQM", RptReportTable::QuizByParticipant),
                AllOf(HasSubstr("1,\"\",\"Anna Berg\",\"0 %s%n of 3\",0\n2,\"\",\"Ben Okafor\",\"3 %s%n of 3\",100\n"),
                      HasSubstr("4,\"\",\"Dev Novak\",\"2 %s%n of 3\",67\n"),
                      EndsWith("12,\"\",\"Femi Okafor\",\"2 %s%n of 2\",100\n\n")));
    // A label file that exists is read but not rewritten.
    EXPECT_EQ(ContentOf(PrnLabel::PathIn(Folder)), "CAR_OF=%s%n of\r\n");
    // Eight of eleven votes for the correct key 2 make 73 percent. Mood has votes but an empty
    // percentage, as it isn't scored.
    EXPECT_THAT(Csv("QUIZ.WQM", RptReportTable::QuizClass),
                AllOf(HasSubstr("\"Largest market\",73,11,0,,0,8,0,3,,"), HasSubstr("\"Mood\",,12,0,")));
    // The star marks an answer that was correct: "*2" where 2 is right, but a bare "4" where 1 is.
    EXPECT_THAT(Csv("QUIZ.WQM", RptReportTable::QuizFeedback), HasSubstr(R"("Dev Novak"
"Question","Self","Correct","Class average %"
"Founded","4",1,67
"Largest market","*2",2,73
)"));
}

TEST_F(ExportedTables, ScoreAQuestionOnceThoughItWasPolledAgain)
{
    const auto scores = [&] {
        return Csv("QUIZ.WQM", RptReportTable::QuizByParticipant) + Csv("QUIZ.WQM", RptReportTable::QuizClass);
    };
    const std::string before = scores();
    auto& quiz = dynamic_cast<QstSetDocument&>(Document("QUIZ.WQM"));
    // The two headers differ in their last field alone, the run.
    const VoteStore::Header first{{1, 1, -1, -1, pollkind::CorrectAnswer, 0, 1, 1}},
        again{{1, 1, -1, -1, pollkind::CorrectAnswer, 0, 1, 2}};
    // Everybody gives the same answer in the second run. If it were scored too, or instead of the
    // first, totals or percentages would move.
    ASSERT_TRUE(quiz.Votes.SaveVotes(again, VotesBy([](int) { return 1; }), SaveAs::Addition));
    EXPECT_EQ(scores(), before);

    // Now the first run is empty and the second holds the original answers. The scores stay equal
    // only if a run without votes is passed over.
    ASSERT_TRUE(quiz.Votes.SaveVotes(first, VotesBy([](int) { return NoVote; }), SaveAs::Replacement));
    ASSERT_TRUE(
        quiz.Votes.SaveVotes(again, VotesBy([&](int who) { return Meeting.AnswerOf(who, 1); }), SaveAs::Replacement));
    EXPECT_EQ(scores(), before) << "nobody has voted in the first run";
}

TEST_F(ExportedTables, TellHowManyOfEachSubgroupAbstained)
{
    constexpr int16_t byTen = 1;
    auto& quiz = dynamic_cast<QstSetDocument&>(Document("QUIZ.WQM"));
    tWQUESTION0x01_tag question;
    ASSERT_TRUE(quiz.LoadQuestion(4, question));
    // From here on key 10 counts as an abstention and no longer as a vote.
    question.Choice.AbstainMode = byTen;
    ASSERT_TRUE(quiz.SaveQuestion(question));
    const VoteStore::Header votes{{1, 4, -1, -1, pollkind::LabelChoices, 0, 1, 1}};
    const auto answer = [](int who) { return who == 0 || who == 1 || who == 3 ? 10 : 2; }; // 0 and 3 are in the north
    ASSERT_TRUE(quiz.Votes.SaveVotes(votes, VotesBy(answer), SaveAs::Replacement));
    // Three of twelve abstain, which leaves 9 votes with an average of 2.0. The north has
    // participants 0, 3, 6 and 9, of whom two abstain and two vote. Had the tens been counted,
    // both averages would be higher.
    EXPECT_THAT(Csv("QUIZ.WQM", RptReportTable::General, {Items, Groups}),
                AllOf(HasSubstr("\"Strategy is clear\",5,9,3,2.0,"),
                      ContainsRegex("\"North Subgroup\"\n([^\n]+\n){3}\"Strategy is clear\",5,2,2,2.0,")));
    EXPECT_THAT(Csv("QUIZ.WQM", RptReportTable::Feedback), HasSubstr("\"Strategy is clear\",\"10\",9,3,2.0,"))
        << "other programs read the key";
}

TEST_F(ExportedTables, LoseOnlyTheRowOfSomebodyWhoIsNotInTheVotes)
{
    const std::string text = Csv("QUIZ.WQM", RptReportTable::QuizByParticipant, {}, [](PrintSettings& settings) {
        // GetRotations gives a copy here, so the changed list has to be set again. No participant
        // has the number 99, and the row that was Ben Okafor's drops out while those around it
        // stay.
        Rotations people = settings.GetRotations(Participants);
        people.at(1).SetRecId(99);
        settings.SetRotations(Participants, people);
    });
    EXPECT_THAT(text, AllOf(HasSubstr("Anna Berg"), Not(HasSubstr("Ben Okafor")), HasSubstr("Dev Novak")));
}

// The cumulative table adds up both criteria: key 3 gets four votes from each and shows 8. The
// keys 2 to 5 with 4, 8, 8 and 4 votes sum to 84, and 84 / 24 is 3.5.
TEST_F(ExportedTables, OfAListHoldEveryRatingWhateverTheOrder)
{
    // The second item was not rated on the first criterion.
    EXPECT_THAT(Csv("IDEAS.WLM", RptReportTable::General, {Criteria, Items}),
                HasSubstr("\"B-Shorten the weekly meeting Item\"\n\"Effort\",5,12,0,2.5,"));
    const std::string byGroup = Csv("IDEAS.WLM", RptReportTable::General, {Items, Groups, Criteria});
    size_t rows = 0;
    // The search goes on one character behind each hit, so every row is counted once and the loop
    // ends.
    for (size_t at = 0; (at = byGroup.find("\"B-Shorten", at + 1)) != std::string::npos;)
        ++rows;
    EXPECT_EQ(rows, 6u) << "on Effort, for everybody and five subgroups";
    // Importance 2, 3, 4 and Effort 3, 4, 5, each by four people.
    EXPECT_THAT(Csv("IDEAS.WLM", RptReportTable::Cumulative),
                HasSubstr("\"A-Open an office in Lisbon\",3.5,,0,4,8,8,4,,"));
}

TEST_F(ExportedTables, NameTheMembersOfEachSubgroup)
{
    // The empty line after the names closes the list, so nobody else can be in the subgroup
    // unnoticed.
    EXPECT_THAT(Csv("WHO.WGM", RptReportTable::Membership),
                HasSubstr("\"South Subgroup\"\n\"Ben Okafor\"\n\"Elif Tanaka\"\n\"Ben Silva\"\n\"Elif Berg\"\n\n"));
    EXPECT_THAT(Csv("PEOPLE.WPM", RptReportTable::Roster), HasSubstr("2,\"\",\"Ben Okafor\",\"Y\",2,1,1,"));
}

TEST_F(ExportedTables, KnowRunsPairsAndGroupsThatOverlap)
{
    // Has to come before the exports, as it adds the second run, the overlapping subgroups and the
    // pairs that are looked for below.
    AddVariety([this](const char* file) -> ToolSetDoc& { return Document(file); });
    const std::string questions = Csv("QUIZ.WQM", RptReportTable::General, {Items, Groups});
    // The second run gets a row of its own right below the first, with its own average, instead of
    // being mixed into it.
    EXPECT_THAT(questions, ContainsRegex("\"Strategy is clear\",5,12,0,3.0,[^\n]+\n\"Strategy is clear\",5,12,0,4.5,"));
    // Participants 0 and 6, who both pressed 4 the second time.
    EXPECT_THAT(questions, ContainsRegex("\"Northern sales Subgroup\"\n([^\n]+\n){4}\"Strategy is clear\",5,2,0,4.0,"));
    // Anna Berg belongs to both subgroups and must be listed in each.
    EXPECT_THAT(Csv("WHO.WGM", RptReportTable::Membership),
                AllOf(HasSubstr("\"Northern sales Subgroup\"\n\"Anna Berg\"\n\"Anna Okafor\"\n\n"),
                      HasSubstr("\"Repair Subgroup\"\n\"Anna Berg\"\n\"Ben Okafor\"\n")));
    // Nine people give the first item all its pairs, three give it none.
    const std::string ratings = Csv("IDEAS.WLM", RptReportTable::General);
    // Nine times 100 and three times 0 make 900, and 900 / 12 is 75.0. The twelve votes stand at
    // the two ends of the row.
    EXPECT_THAT(ratings,
                ContainsRegex("\"Priority Criterion\"\n"
                              "\"A-Open an office in Lisbon\",101,12,0,75.0,[0-9]+,3,0,0,0,0,0,0,0,0,0,0,9\n"));
    EXPECT_THAT(ratings, HasSubstr("\"Effort Criterion\"\n\"A-Open an office in Lisbon\",5,12,"));
    EXPECT_THAT(Csv("IDEAS.WLM", RptReportTable::Feedback), HasSubstr("\"A-Open an office in Lisbon\",\"100\",12,"));
}

TEST_F(ExportedTables, OfAllCriteriaHoldTheFiguresOfASingleComparisonInPairs)
{
    auto& list = dynamic_cast<ListSetDocument&>(Document("IDEAS.WLM"));
    AddPairedComparison(list);
    // With the two rated criteria gone, the comparison in pairs is all that the cumulative table
    // can draw on.
    ASSERT_TRUE(list.DeleteCritRecord(1) && list.DeleteCritRecord(2));
    EXPECT_THAT(Csv("IDEAS.WLM", RptReportTable::Cumulative),
                HasSubstr("\"A-Open an office in Lisbon\",75.0,3,0,0,0,0,0,0,0,0,0,0,9\n"));
}

TEST_F(ExportedTables, AreAppendedAlsoToAMissingFileAndTellAFailure)
{
    ReportObject report(Document("QUIZ.WQM"));
    report.Settings.PrintWhat |= printwhat::Graphs;
    // Appending to a file that doesn't exist yet creates it and is no failure.
    ASSERT_TRUE(Export(report, true));
    const std::string once = ContentOf(Path);
    ASSERT_TRUE(Export(report, true));
    EXPECT_EQ(ContentOf(Path), once + once);
    // The folder had no label file before, so the export has written one with the standard texts.
    EXPECT_THAT(ContentOf(PrnLabel::PathIn(Folder)), HasSubstr("HF_PAGE=Page:\r\n")) << "a meeting gets its labels";

    host::SetReadOnly(Path, true);
    ExpectBox("could not be written to " + Path);
    // This call replaces instead of appending. When it fails, the box names the path and the old
    // content is still complete.
    EXPECT_FALSE(Export(report));
    EXPECT_EQ(ContentOf(Path), once + once);
}
