// What becomes of ratings when their criterion or their items are changed afterwards, in a master meeting with two
// sub-meetings.

#include "app/common/commands.h"
#include "app/list/views/criteria_view.h"
#include "app/list/views/list_view.h"
#include "app/list/views/lst_edit_commands.h"
#include "core/util/meeting/moved_answers.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/commands.h"
#include "platform/window/frames/frame.h"
#include "tests/app/list/rated_list.h"
#include "tests/support/sheets.h"

using testing::ElementsAre;

namespace {

using Lines = std::vector<std::string>;

// NORTH is open, and has rated in two data sets. SOUTH has rated as well.
class StayingRatings : public RatedList
{
protected:
    const std::string Master = "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\";
    int Worth = 0, Cost = 0;

    StayingRatings() { Folder = Master + "NORTH\\"; }

    void SetUp() override
    {
        RatedList::SetUp();
        MakeRoster("ROOM", 2);
        Folder = Master;
        Doc = Open<ListSetDocument>(MakeSet("IDEAS.WLM"));
        ASSERT_TRUE(Doc && Doc->MasterFile());
        for (const char* text : {"Canteen", "Bicycles"})
            Items.push_back(AddItem(*Doc, text));
        Worth = AddWritten("Worth", pollkind::LabelChoices, "Little\\par Some\\par Much");
        Cost = AddWritten("Cost", pollkind::MaximumKey, "What does it cost? @1@nothing@5@a lot");
        Rate(0, Worth, {1, 3});
        Rate(1, Cost, {5, 1});
        host::CreateFolder(Master + "SOUTH");
        ASSERT_EQ(host::CopyFile(Master + "NORTH\\IDEAS.PL0", Master + "SOUTH\\IDEAS.PL0"), FileError::None);
        ASSERT_TRUE(Doc->NewDataSet());
        Rate(0, Worth, {2, 2});
        ASSERT_TRUE(Doc->FindView(viewid::Criteria));
        Settle();
    }

    int AddWritten(const std::string& name, int method, const std::string& text)
    {
        ChoicePrompt criterion = Criterion(AddCriterion(name, method));
        criterion.KeyLabels = "{\\rtf1 " + text + "}";
        criterion.LowestKey = 1;
        criterion.HighestKey = criterion.LabelCount = int16_t(method == pollkind::LabelChoices ? 3 : 5);
        EXPECT_TRUE(Doc->SaveCritRecord(criterion, criterion.Prompt));
        return criterion.Id;
    }

    // "NORTH 0 Canteen, Worth: Little Much"
    Lines Said()
    {
        Lines lines;
        for (const std::string meeting : {"NORTH", "SOUTH"})
            for (const FileInfo& file : host::ListFolder(Master + meeting, "IDEAS.PL?")) {
                VoteDataFile votes;
                EXPECT_EQ(votes.Open(Master + meeting + '\\' + file.Name), filecode::Done);
                votes.ForEach([&](int, const auto& header, const auto& row) {
                    tWSTEM0x01_tag item;
                    EXPECT_TRUE(Doc->LoadStemRecord(header.ItemId, item));
                    const ChoicePrompt criterion = Criterion(header.CriterionId);
                    std::string line = meeting + ' ' + file.Name.back() + ' ' + labels::Plain(item.Text) + ", " +
                                       criterion.Name.Str() + ':';
                    for (int person = 0; person < votes.Width(); ++person)
                        line += ' ' + AnswersOf(criterion)[size_t(row[person])];
                    lines.push_back(line);
                });
            }
        return lines;
    }

    void Rewrite(int criterion, const Lines& lines)
    {
        ActiveView<CriteriaNameView>()->SelectRecord(criterion);
        Press(key::Enter);
        Press('A', {.Ctrl = true});
        for (const std::string& line : lines) {
            if (&line != &lines[0])
                Press(key::Enter);
            person::Type(line);
        }
        Press(key::F5);
    }
};

} // namespace

TEST_F(StayingRatings, CountForOtherWordsOnlyWhenThatIsMeant)
{
    const Lines before = Said();
    ASSERT_THAT(before, ElementsAre("NORTH 0 Canteen, Worth: Little Much", "NORTH 0 Bicycles, Cost: a lot nothing",
                                    "NORTH 1 Canteen, Worth: Some Some", "SOUTH 0 Canteen, Worth: Little Much",
                                    "SOUTH 0 Bicycles, Cost: a lot nothing"));
    const struct
    {
        int Criterion;
        Lines Scale;
        const char* Box;
    } cases[] = {
        {Worth, {"Much", "Some", "Little"}, "Worth: in NORTH data set 1; in SOUTH data set 1"},
        {Worth, {"Cheap", "Fair", "Dear"}, "Worth: in NORTH data sets 1, 2; in SOUTH data set 1"},
        {Cost, {"What does it cost? @1@a lot@5@nothing"}, "Cost: in NORTH data set 1; in SOUTH data set 1"},
        {Cost,
         {"Who will like this? @1@ nothing @5@ a lot"},
         "\"What does it cost? 1nothing5a lot\" is now \"Who will like this? 1 nothing 5 a lot\""},
    };
    for (const auto& [criterion, scale, box] : cases) {
        SCOPED_TRACE(box);
        ExpectBox(box, control::No);
        Rewrite(criterion, scale);
        ExpectBox("save", control::No);
        Press(key::Escape);
        ASSERT_TRUE(ActiveView<CriteriaNameView>());
        EXPECT_EQ(Said(), before);
    }
    Rewrite(Cost, {"Whta does it cost? @1@nothing@5@a lot"}); // asks nothing
    EXPECT_TRUE(ActiveView<CriteriaNameView>());
    EXPECT_EQ(Said(), before);
}

// Where no other text says what was asked, graphs call the votes by the name.
TEST_F(StayingRatings, AreAskedAboutWhenTheirCriterionGetsAnotherName)
{
    const auto rename = [&](int criterion, const std::string& name, const char* box = nullptr, uint32_t button = 0) {
        ActiveView<CriteriaNameView>()->SelectRecord(criterion);
        person::InNextDialog([=](TDialog& dialog) {
            person::Type(name);
            person::Press(dialog, control::Ok);
        });
        if (box)
            ExpectBox(box, button);
        Command(cmd::RenameRecord);
        return Criterion(criterion).Name.Str();
    };
    EXPECT_EQ(rename(Worth, "Danger", "\"Worth\" is now \"Danger\"", control::No), "Worth");
    EXPECT_EQ(rename(Worth, "Danger", "NORTH data sets 1, 2; in SOUTH data set 1", control::Yes), "Danger");
    EXPECT_EQ(rename(Cost, "Price"), "Price");
    const int unnamed = AddWritten("Criterion 3", pollkind::LabelChoices, "A\\par B\\par C");
    Rate(0, unnamed, {1, 2});
    EXPECT_EQ(rename(unnamed, "Beauty"), "Beauty");
}

TEST_F(StayingRatings, KeepTheirItemsWhenOthersComeAndAllAreMoved)
{
    const Lines before = Said();
    ASSERT_TRUE(Doc->FindView(viewid::List));
    Settle();
    person::Answer(control::Ok);
    ASSERT_TRUE(Command(cmd::Copy) && Command(cmd::Paste));
    Press(key::Home);
    ASSERT_TRUE(Command(cmd::MoveRecordDown) && Command(cmd::MoveRecordDown));
    EXPECT_TRUE(Doc->Commit());
    EXPECT_THAT(Texts(Doc->GetStems()), testing::SizeIs(4));
    EXPECT_NE(Texts(Doc->GetStems())[0], "Canteen");
    EXPECT_EQ(Said(), before);
}
