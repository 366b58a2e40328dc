// What becomes of votes when their question is changed afterwards: in two data sets, in a master meeting with two
// sub-meetings, and on a question that shares the answers.

#include "app/common/views/scale_editor.h"
#include "app/question/views/qst_commands.h"
#include "app/question/views/qst_names_view.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/richtext/editor/spc_edit.h"
#include "core/util/files/kept_files.h"
#include "core/util/meeting/moved_answers.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/documents/touched_votes.h"
#include "platform/testing/broken_disk.h"
#include "platform/window/controls/controls.h"
#include "tests/app/question/question_fixture.h"
#include "tests/support/answers.h"
#include "tests/support/sheets.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Labels = std::vector<std::string>;

// NORTH is open, and votes on the master's questions. SOUTH has voted as well.
class StayingVotes : public QuestionFixture
{
protected:
    static constexpr uint32_t AnswersField = 5207;
    const std::string Master = "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\";
    int City = 0, Town = 0;

    StayingVotes() { Folder = Master + "NORTH\\"; }

    void SetUp() override
    {
        ProgramFixture::SetUp();
        MakeRoster("HALL", 3);
        Folder = Master;
        Set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
        ASSERT_TRUE(Set && Set->MasterFile());
        City = Add("City", {"Berlin", "Lisbon", "Oslo"});
        tWQUESTION0x01_tag town = Stored(City);
        town.Id = town.Stem.Id = town.Order = -1;
        town.Name = "Town";
        ASSERT_TRUE(Set->SaveQuestion(town)); // with the same answers
        Town = town.Id;
        Vote(City, {1, 2, 2});
        Vote(Town, {3, 3, 3});
        ASSERT_TRUE(Set->NewDataSet());
        Vote(City, {2, 2, NoVote});
        host::CreateFolder(Master + "SOUTH");
        ASSERT_EQ(host::CopyFile(Master + "NORTH\\QUIZ.PQ0", Master + "SOUTH\\QUIZ.PQ0"), FileError::None);
        ActiveView<QstNamesVw>()->SelectRecord(City);
    }

    // What each person has said, wherever it is stored: "NORTH 0 City: Berlin Lisbon Lisbon".
    Labels Said()
    {
        Labels lines;
        for (const std::string meeting : {"NORTH", "SOUTH"})
            for (const FileInfo& file : host::ListFolder(Master + meeting, "QUIZ.PQ?")) {
                if (file.Size == 0)
                    continue;
                VoteDataFile votes;
                EXPECT_EQ(votes.Open(Master + meeting + '\\' + file.Name), filecode::Done);
                votes.ForEach([&](int, const auto& header, const auto& row) {
                    const tWQUESTION0x01_tag question = Stored(header.ItemId);
                    std::string line = meeting + ' ' + file.Name.back() + ' ' + question.Name.Str() + ':';
                    for (int person = 0; person < votes.Width(); ++person)
                        line += row[person] == NoVote ? " -" : ' ' + AnswersOf(question.Choice)[size_t(row[person])];
                    lines.push_back(line);
                });
            }
        return lines;
    }

    void Edit(const Labels& answers)
    {
        Press(key::Enter);
        ASSERT_TRUE(ActiveView<ScaleEditor>());
        auto& field = dynamic_cast<SpcEdit&>(*ActiveView()->ChildWithId(AnswersField));
        field.SetFocus();
        field.SendCommand(cmd::SelectAll);
        for (const std::string& answer : answers) {
            if (&answer != &answers[0])
                Press(key::Enter);
            person::Type(answer);
        }
        Press(key::F5);
    }

    Labels Answers()
    {
        const auto all = AnswersOf(Stored(City).Choice);
        return {all.begin(), all.end()};
    }
};

} // namespace

TEST_F(StayingVotes, KeepTheirAnswerOrGoWhenThePersonAgrees)
{
    const Labels before = Said();
    ASSERT_THAT(before, ElementsAre("NORTH 0 City: Berlin Lisbon Lisbon", "NORTH 0 Town: Oslo Oslo Oslo",
                                    "NORTH 1 City: Lisbon Lisbon -", "SOUTH 0 City: Berlin Lisbon Lisbon",
                                    "SOUTH 0 Town: Oslo Oslo Oslo"));
    const struct
    {
        Labels Answers;
        const char* Box; // null: the change is made without a word
    } cases[] = {
        {{"Berlin", "Lisboa", "Oslo"}, nullptr},
        {{"Berlin", "Lisbon", "Oslo", "Paris"}, nullptr},
        {{"Athens", "Berlin", "Lisbon", "Oslo"}, "City: in NORTH data sets 1, 2; in SOUTH data set 1"},
        {{"Berlin", "Lisbon"}, "Town, which shares the answers: in NORTH data set 1; in SOUTH data set 1"},
        {{"Paris", "Lisbon", "Oslo"}, "\"Berlin\" is now \"Paris\""},
    };
    for (const auto& [answers, box] : cases) {
        SCOPED_TRACE(testing::PrintToString(answers));
        const Labels was = Answers();
        if (!box) {
            Edit(answers);
            ASSERT_TRUE(ActiveView<QstNamesVw>());
            Edit({"Berlin", "Lisbon", "Oslo"});
        } else {
            ExpectBox(box, control::No);
            Edit(answers);
            ASSERT_TRUE(ActiveView<ScaleEditor>());
            EXPECT_EQ(Answers(), was);
            ExpectBox("Do you want to save", control::No);
            Press(key::Escape);
        }
        ASSERT_TRUE(ActiveView<QstNamesVw>());
        EXPECT_EQ(Said(), before);
    }

    ExpectBox("delete the votes", control::Yes);
    Edit({"Berlin", "Lisbon"});
    ASSERT_TRUE(ActiveView<QstNamesVw>());
    EXPECT_THAT(Said(), ElementsAre("NORTH 0 City: Berlin Lisbon Lisbon", "NORTH 1 City: Lisbon Lisbon -",
                                    "SOUTH 0 City: Berlin Lisbon Lisbon"));
}

TEST_F(StayingVotes, KeepNoBlankAnswerInAnotherQuestion)
{
    const int river = Add("River", {"Elbe", "Tagus", "Glomma"});
    ActiveView<QstNamesVw>()->SelectRecord(river);
    Edit({"Elbe", "", ""});
    EXPECT_EQ(Stored(river).Choice.LabelCount, 1);
}

TEST_F(StayingVotes, AreAskedAboutWhereverTheirAnswersComeFrom)
{
    constexpr uint32_t zeroKey = 5085, copyButton = 3156, lastButton = 3160, templateName = 7246;
    constexpr uint32_t templateList = 7247;
    const int other = Add("Colour", {"Red", "Green", "Blue"});
    auto& names = *ActiveView<QstNamesVw>();
    names.SelectRecord(other);
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(Turn(sheet, 0), templateName, "Colours");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::KeepAsTemplate));
    names.SelectRecord(City);
    const Labels before = Said();

    // The keys begin elsewhere.
    InNextSheet([](TPropertySheet& sheet) {
        person::Press(Turn(sheet, 0), zeroKey);
        person::Press(sheet, control::Ok);
    });
    ExpectBox("Town, which shares the answers", control::No);
    Command(cmd::QuestionBehaviors);
    EXPECT_EQ(Said(), before);

    const std::pair<uint32_t, std::function<void()>> ways[] = {
        {cmd::TakeScale,
         [] {
             person::InNextDialog([](TDialog& dialog) {
                 person::Press(dialog, lastButton);
                 person::Press(dialog, copyButton);
             });
         }},
        {cmd::LoadRecordTemplate,
         [] {
             InNextSheet([](TPropertySheet& sheet) {
                 person::Choose(Turn(sheet, 0), templateList, "Colours"); // kept as a whole question
                 person::Press(sheet, control::Ok);
             });
         }},
    };
    for (const auto& [command, choose] : ways) {
        Press(key::Enter);
        choose();
        if (command == cmd::TakeScale)
            ExpectBox("\"Berlin\" is now \"Red\"", control::No);
        ASSERT_TRUE(Command(command));
        ExpectBox("is now", control::No);
        Press(key::F5);
        ASSERT_TRUE(ActiveView<ScaleEditor>());
        EXPECT_EQ(Said(), before);
        ExpectBox("Do you want to save", control::No);
        Press(key::Escape);
    }
}

TEST_F(StayingVotes, CountAsCorrectOnlyWhereThatWasSaid)
{
    constexpr uint32_t templateName = 7246, templateList = 7247;
    tWQUESTION0x01_tag quiz = Stored(Add("Capital", {"Berlin", "Lisbon", "Oslo"}));
    quiz.Kind = quiz.Choice.Kind = pollkind::CorrectAnswer;
    quiz.Choice.CorrectKeys = 1 << 2;
    ASSERT_TRUE(Set->SaveQuestion(quiz));
    ActiveView<QstNamesVw>()->SelectRecord(quiz.Id);
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(Turn(sheet, 0), templateName, "Capital");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::KeepAsTemplate));

    ActiveView<QstNamesVw>()->SelectRecord(City);
    Press(key::Enter);
    InNextSheet([](TPropertySheet& sheet) {
        person::Choose(Turn(sheet, 0), templateList, "Capital");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::LoadRecordTemplate));
    Press(key::F5);
    EXPECT_EQ(Stored(City).Choice.CorrectKeys, 1 << 2);
    EXPECT_EQ(Stored(Town).Choice.CorrectKeys, 0) << "it shared the answers";
}

TEST_F(StayingVotes, AreAskedAboutWhenTheyWereAbstentions)
{
    constexpr uint32_t abstainList = 5094;
    constexpr int16_t byTen = 1;
    tWQUESTION0x01_tag city = Stored(City);
    city.Choice.AbstainMode = byTen;
    ASSERT_TRUE(Set->SaveQuestion(city));
    Vote(City, {1, 10, 10});
    for (uint32_t answer : {control::No, control::Yes}) {
        InNextSheet([](TPropertySheet& sheet) {
            person::Choose(Turn(sheet, 0), abstainList, "No key");
            person::Press(sheet, control::Ok);
        });
        ExpectBox("\"(abstaining)\" is now \"(not a vote)\"", answer);
        Command(cmd::QuestionBehaviors);
        EXPECT_EQ(Stored(City).Choice.AbstainMode, answer == control::No ? byTen : 0);
    }
}

TEST_F(StayingVotes, AreAllBackWhenTheAnswersCannotBeSaved)
{
    const Labels before = Said();
    host::SetReadOnly(Set->GetChoicePath(), true);
    ExpectBox("delete the votes", control::Yes);
    ExpectBox("QUIZ");
    Edit({"Athens", "Berlin", "Lisbon", "Oslo"});
    host::SetReadOnly(Set->GetChoicePath(), false);
    EXPECT_EQ(Said(), before);
    ExpectBox("Do you want to save", control::No);
    Press(key::Escape);
}

TEST_F(StayingVotes, GoTogetherWithTheirAnswersWhereverTheProgramIsKilled)
{
    const Labels votes = Said(), answers = Answers();
    tWQUESTION0x01_tag question = Stored(City);
    ScreenText{.Labels = {"Athens", "Berlin", "Lisbon"}}.PutInto(question.Choice, question.Prompt, 10);
    TouchedVotes touched;
    for (int id : {City, Town})
        touched.Add(*Set->Set, {.Id = id});
    std::function<void()> dismissBoxes = [&] {
        person::InNextDialog([&](TDialog& box) {
            dismissBoxes();
            box.Destroy(control::Ok);
        });
    };
    dismissBoxes();
    const auto look = [&](bool done) {
        KeptFiles(App->GetStartupPath()).PutBack(); // the next start
        const bool isOld = !done && Said() == votes && Answers() == answers;
        EXPECT_TRUE(isOld || (Said().empty() && Answers()[1] == "Athens"));
    };
    BreakDiskAtEachCall({.Work =
                             [&] {
                                 tWQUESTION0x01_tag copy = question;
                                 return Set->ChangeWithout(touched, [&] { return Set->SaveQuestion(copy); });
                             },
                         .AfterFailure = [&] { look(false); },
                         .AfterSuccess = [&] { look(true); },
                         .Stride = 13});
    person::IsAnswerLeft();
}

TEST_F(StayingVotes, GoWithTheirQuestionEverywhere)
{
    ExpectBox("in NORTH data sets 1, 2; in SOUTH data set 1", control::No);
    Press(key::Delete);
    EXPECT_THAT(Said(), testing::SizeIs(5));
    ExpectBox("in SOUTH", control::Yes);
    Press(key::Delete);
    EXPECT_THAT(Said(), ElementsAre("NORTH 0 Town: Oslo Oslo Oslo", "SOUTH 0 Town: Oslo Oslo Oslo"));
}
