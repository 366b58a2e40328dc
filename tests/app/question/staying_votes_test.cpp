// What becomes of votes when their question is changed afterwards: in a master meeting with two sub-meetings, and on a
// question that shares the answers.

#include "app/common/views/scale_editor.h"
#include "app/question/views/qst_commands.h"
#include "app/question/views/qst_names_view.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/richtext/editor/spc_edit.h"
#include "core/util/meeting/moved_answers.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/documents/touched_votes.h"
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

    // The base SetUp and MakeRoster run while Folder names NORTH. SetUp turns it to Master
    // afterwards, so that the set is made there.
    StayingVotes() { Folder = Master + "NORTH\\"; }

    void SetUp() override
    {
        // QuestionFixture::SetUp is passed over on purpose: it would make the roster and the set
        // in the same folder.
        ProgramFixture::SetUp();
        MakeRoster("HALL", 3);
        Folder = Master;
        Set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
        ASSERT_TRUE(Set && Set->MasterFile());
        City = Add("City", {"Berlin", "Lisbon", "Oslo"});
        tWQUESTION0x01_tag town = Stored(City);
        // Without ids of its own the copy would overwrite City. SaveQuestion writes the new id
        // into town, from where it is taken below.
        town.Id = town.Stem.Id = town.Order = -1;
        town.Name = "Town";
        ASSERT_TRUE(Set->SaveQuestion(town)); // with the same answers
        Town = town.Id;
        Vote(City, {1, 2, 2});
        Vote(Town, {3, 3, 3});
        host::CreateFolder(Master + "SOUTH");
        // SOUTH gets its votes as a copy of the file, so this has to follow both calls of Vote.
        ASSERT_EQ(host::CopyFile(Master + "NORTH\\QUIZ.PQ0", Master + "SOUTH\\QUIZ.PQ0"), FileError::None);
        // Edit opens whatever question is selected, and the tests begin with City.
        ActiveView<QstNamesVw>()->SelectRecord(City);
    }

    // What each person has said, wherever it is stored: "NORTH 0 City: Berlin Lisbon Lisbon".
    Labels Said()
    {
        // The files are read directly, not through Set, so votes of a closed meeting and of data
        // sets that aren't loaded are seen too. The last character of a file name tells the data
        // set.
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
                    // A key is an index into AnswersOf, whose entry 0 comes before the first
                    // label. City's keys 1, 2, 2 thus read Berlin, Lisbon, Lisbon.
                    for (int person = 0; person < votes.Width(); ++person)
                        line += row[person] == NoVote ? " -" : ' ' + AnswersOf(question.Choice)[size_t(row[person])];
                    lines.push_back(line);
                });
            }
        return lines;
    }

    // Replaces the answers as a person would: Enter opens the selected question, the whole field
    // is typed anew with one answer a line, and F5 saves. The list of names must be active. Boxes
    // that saving brings up have to be announced before the call.
    void Edit(const Labels& answers)
    {
        Press(key::Enter);
        ASSERT_TRUE(ActiveView<ScaleEditor>());
        auto& field = dynamic_cast<SpcEdit&>(*ActiveView()->ChildWithId(AnswersField));
        field.SetFocus();
        field.SendCommand(cmd::SelectAll);
        for (const std::string& answer : answers) {
            // Comparing addresses finds the first answer even if a later one has the same text.
            if (&answer != &answers[0])
                Press(key::Enter);
            person::Type(answer);
        }
        Press(key::F5);
    }

    Labels Answers()
    {
        const auto all = AnswersOf(Stored(City).Choice);
        // Skips entry 0 and stops after LabelCount, so just the labels in use are compared.
        return {all.begin() + 1, all.begin() + 1 + Stored(City).Choice.LabelCount};
    }

    void GiveUp()
    {
        // An editor that is still open proves that saving was refused. Its changes are then
        // dropped, which leads back to the list.
        ASSERT_TRUE(ActiveView<ScaleEditor>());
        ExpectBox("Do you want to save", control::No);
        Press(key::Escape);
        ASSERT_TRUE(ActiveView<QstNamesVw>());
    }
};

} // namespace

TEST_F(StayingVotes, KeepTheirAnswerOrGoWhenThePersonAgrees)
{
    const Labels before = Said(), cities = Answers();
    ASSERT_THAT(before, ElementsAre("NORTH 0 City: Berlin Lisbon Lisbon", "NORTH 0 Town: Oslo Oslo Oslo",
                                    "SOUTH 0 City: Berlin Lisbon Lisbon", "SOUTH 0 Town: Oslo Oslo Oslo"));
    // Neither list moves an answer to another key: the first puts new texts on keys 2 and 3, the
    // second adds key 4. Stored votes still point to the same places, so nobody is asked.
    for (const Labels& answers : {Labels{"Berlin", "Lisboa", "Rome"}, {"Berlin", "Lisbon", "Oslo", "Paris"}}) {
        Edit(answers); // asks nothing
        ASSERT_TRUE(ActiveView<QstNamesVw>());
        EXPECT_EQ(Answers(), answers);
        // Puts the old cities back without the editor, so that the next round starts from the same
        // answers.
        tWQUESTION0x01_tag city = Stored(City);
        ScreenText{.Labels = cities}.PutInto(city.Choice, city.Prompt, 10);
        ASSERT_TRUE(Set->SaveQuestion(city));
    }
    // Each of these would make stored keys wrong: an answer in front shifts all others, a swap
    // exchanges 1 and 2, the third list loses key 3, and the last loses Lisbon and moves Oslo from
    // 3 to 2. City has no vote on key 3, but Town, which shares the answers, has three.
    for (const Labels& answers : {Labels{"Athens", "Berlin", "Lisbon", "Oslo"},
                                  {"Lisbon", "Berlin", "Oslo"},
                                  {"Berlin", "Lisbon"},
                                  {"Berlin", "Oslo", "Rome"}}) {
        SCOPED_TRACE(testing::PrintToString(answers));
        // What the box calls data set 1 is the file that ends in 0. No leaves both the answers and
        // the votes alone.
        ExpectBox("City: in NORTH data set 1; in SOUTH data set 1\nTown: in NORTH data set 1; in SOUTH", control::No);
        Edit(answers);
        GiveUp();
        EXPECT_EQ(Answers(), cities);
        EXPECT_EQ(Said(), before);
    }
    tWQUESTION0x01_tag town = Stored(Town);
    town.Name = "";
    ASSERT_TRUE(Set->SaveQuestion(town));
    ExpectBox("Untitled " + std::to_string(Town) + ": in NORTH data set 1", control::Yes); // as the list calls it
    Edit({"Berlin", "Lisbon"});
    ASSERT_TRUE(ActiveView<QstNamesVw>());
    EXPECT_EQ(Answers(), (Labels{"Berlin", "Lisbon"}));
    // Yes deletes all votes of both questions in both meetings, even those for Berlin and Lisbon,
    // which kept their keys.
    EXPECT_THAT(Said(), IsEmpty());
}

TEST_F(StayingVotes, StayInSeveralDataSetsWhileACopyTakesTheChange)
{
    // The second data set gets votes too. From then on the change can't be saved in this set, and
    // a copy is offered instead.
    ASSERT_TRUE(Set->NewDataSet());
    Vote(City, {2, 2, NoVote});
    const Labels before = Said(), cities = Answers();
    const std::string quiz = Set->DocPath();
    ExpectBox("Several data sets hold votes");
    // This first F5 brings the box alone. Each later one asks for a name: it is cancelled, then
    // refused as taken, then accepted as AGAIN. Until then the editor stays open and the stored
    // answers don't change.
    Edit({"Berlin", "Oslo"});
    ASSERT_TRUE(ActiveView<ScaleEditor>());
    person::Answer(control::Cancel); // the name of the copy
    Press(key::F5);
    ASSERT_TRUE(ActiveView<ScaleEditor>());
    EXPECT_EQ(Answers(), cities);
    person::Answer(control::Ok); // with the name that is offered
    ExpectBox("QUIZ is there already");
    Press(key::F5);
    ASSERT_TRUE(ActiveView<ScaleEditor>());
    EXPECT_EQ(Said(), before);
    AnswerWith(3567, "AGAIN");
    Press(key::F5);
    EXPECT_EQ(host::SplitPath(Set->DocPath()).Name, "AGAIN");
    EXPECT_EQ(Answers(), (Labels{"Berlin", "Oslo"}));
    // The copy comes without data sets, so the new answers contradict no votes in it.
    EXPECT_FALSE(Set->HasDataSets());

    // Answers reads through Set, which must point to the original again before its answers can be
    // compared.
    Set = Open<QstSetDocument>(quiz);
    EXPECT_EQ(Answers(), cities);
    EXPECT_EQ(Said(), before);
}

TEST_F(StayingVotes, KeepTheirKeysUntilTheyArePurged)
{
    constexpr uint32_t zeroKey = 5085, highestKey = 5109;
    const Labels before = Said();
    // The box belongs to the first Ok, which leaves the sheet open. The second Ok closes it, as
    // nothing is left to refuse.
    InNextSheet([](TPropertySheet& sheet) {
        person::Press(Turn(sheet, 0), zeroKey);
        ExpectBox("first purge this data");
        person::Press(sheet, control::Ok);
        person::Press(sheet, control::Ok); // the check has gone back
    });
    Command(cmd::QuestionBehaviors);
    EXPECT_EQ(Said(), before);

    tWQUESTION0x01_tag rating = Stored(Add("Tea", {}, pollkind::MaximumKey));
    rating.Choice.KeyLabels = "How is the tea, from @1@ to @5@?";
    rating.Choice.HighestKey = rating.Choice.LabelCount = 5;
    ASSERT_TRUE(Set->SaveQuestion(rating));
    // Two people pressed 5, which would lie outside a range that ends at 4.
    Vote(rating.Id, {1, 5, 5});
    InNextSheet([](TPropertySheet& sheet) {
        // The range can be narrowed here and through the marks in the text. Both ways are tried,
        // and both have to be refused while the votes exist.
        person::Fill(Turn(sheet, 0), highestKey, "4");
        ExpectBox("first purge this data");
        person::Press(sheet, control::Ok);
        person::Press(sheet, control::Ok);
    });
    Command(cmd::QuestionBehaviors);
    Press(key::Enter);
    Press('A', {.Ctrl = true});
    person::Type("How is the tea, from @1@ to @4@?");
    ExpectBox("first purge this data");
    Press(key::F5);
    GiveUp();
    // The stored range still includes the 5 that was voted.
    EXPECT_EQ(getMinMaxKey(Stored(rating.Id).Choice), (KeyRange{1, 5}));
}

TEST_F(StayingVotes, AreAskedAboutWhereverTheirAnswersComeFrom)
{
    constexpr uint32_t copyButton = 3156, lastButton = 3160, templateName = 7246, templateList = 7247,
                       wholeQuestions = 7258;
    // The same cities with the first two exchanged: if City took them over, a vote for Berlin
    // would read Lisbon.
    const int other = Add("Colour", {"Lisbon", "Berlin", "Oslo"});
    auto& names = *ActiveView<QstNamesVw>();
    names.SelectRecord(other);
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(Turn(sheet, 0), templateName, "Colours");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::KeepAsTemplate));
    names.SelectRecord(City);
    const Labels before = Said();
    // Each command comes with a function that lines up the answers to its dialogs. It has to run
    // before the command does.
    const std::pair<uint32_t, std::function<void()>> ways[] = {
        {cmd::TakeScale,
         [] {
             person::InNextDialog([](TDialog& dialog) {
                 person::Press(dialog, lastButton);
                 person::Press(dialog, copyButton);
             });
             // Taking a scale asks here already, and once more at F5 below. The template is asked
             // about at F5 alone.
             ExpectBox("DESTROY THE DATA", control::No); // it is saved at once
         }},
        {cmd::LoadRecordTemplate,
         [] {
             InNextSheet([](TPropertySheet& sheet) {
                 person::Press(Turn(sheet, 0), wholeQuestions);
                 person::Choose(Turn(sheet, 0), templateList, "Colours");
                 person::Press(sheet, control::Ok);
             });
         }},
    };
    for (const auto& [command, choose] : ways) {
        Press(key::Enter);
        choose();
        ASSERT_TRUE(Command(command));
        ExpectBox("DESTROY THE DATA", control::No);
        Press(key::F5);
        GiveUp();
        EXPECT_EQ(Said(), before);
    }
}

TEST_F(StayingVotes, KeepTheirAnswersWhenTheyCannotBeDeleted)
{
    const Labels cities = Answers();
    const std::string votes = Master + "NORTH\\QUIZ.PQ0";
    // Deleting is agreed to, but the file in NORTH refuses it. The box then names that file.
    host::SetReadOnly(votes, true);
    ExpectBox("DESTROY THE DATA", control::Yes);
    ExpectBox("QUIZ.PQ0");
    Edit({"Athens", "Berlin", "Lisbon", "Oslo"});
    // The file is made writable again before the checks, so that it doesn't stay locked after the
    // test.
    host::SetReadOnly(votes, false);
    // The new answers aren't stored when the old votes could not go, since those votes would then
    // point to other cities.
    EXPECT_EQ(Answers(), cities);
    GiveUp();
}

TEST_F(StayingVotes, GoWithTheirQuestionEverywhere)
{
    ExpectBox("in NORTH data set 1; in SOUTH data set 1", control::No);
    Press(key::Delete);
    // Two questions in two meetings make four lines, so No has removed nothing.
    EXPECT_THAT(Said(), testing::SizeIs(4));
    ExpectBox("in SOUTH", control::Yes);
    Press(key::Delete);
    // Town shares its answers with City but keeps its votes: here the question goes, not the
    // answers.
    EXPECT_THAT(Said(), ElementsAre("NORTH 0 Town: Oslo Oslo Oslo", "SOUTH 0 Town: Oslo Oslo Oslo"));
}
