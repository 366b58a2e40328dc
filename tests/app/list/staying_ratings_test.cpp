// What becomes of ratings when their criterion or their items are changed afterwards, in a master meeting with two
// sub-meetings.

#include "app/common/commands.h"
#include "app/list/views/criteria_view.h"
#include "app/list/views/list_view.h"
#include "app/list/views/lst_edit_commands.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/commands.h"
#include "platform/window/frames/frame.h"
#include "tests/app/list/rated_list.h"
#include "tests/support/sheets.h"

using testing::ElementsAre;

namespace {

using Lines = std::vector<std::string>;

// NORTH is open. SOUTH has rated as well.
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

    // "NORTH 0 Canteen, Worth: 1 3"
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
                        line += ' ' + std::to_string(row[person]);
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

TEST_F(StayingRatings, GoOnlyWhenTheirAnswersMoveAndThePersonAgrees)
{
    const Lines before = Said();
    ASSERT_THAT(before, ElementsAre("NORTH 0 Canteen, Worth: 1 3", "NORTH 0 Bicycles, Cost: 5 1",
                                    "SOUTH 0 Canteen, Worth: 1 3", "SOUTH 0 Bicycles, Cost: 5 1"));
    Rewrite(Worth, {"Cheap", "Fair", "Dear"}); // asks nothing
    Rewrite(Cost, {"Who will like this? @1@ nothing @5@ a lot"});
    ASSERT_TRUE(ActiveView<CriteriaNameView>());
    const struct
    {
        int Criterion;
        Lines Scale;
        const char* Box;
        uint32_t Answer = control::No;
    } cases[] = {
        {Worth, {"Dear", "Fair", "Cheap"}, "Worth: in NORTH data set 1; in SOUTH data set 1"},
        {Worth, {"Cheap", "Fair"}, "Worth: in NORTH data set 1; in SOUTH data set 1"},
        {Cost, {"What does it cost? @1@nothing@7@a lot"}, "Purge the votes first", control::Ok},
        {Cost, {"What does it cost?", "@1@ is nothing, @7@ a lot"}, "Purge the votes first", control::Ok},
    };
    for (const auto& [criterion, scale, box, answer] : cases) {
        SCOPED_TRACE(box);
        ExpectBox(box, answer);
        Rewrite(criterion, scale);
        ExpectBox(box, answer);
        Press(key::F5); // not by trying again, either
        ExpectBox("save", control::No);
        Press(key::Escape);
        ASSERT_TRUE(ActiveView<CriteriaNameView>());
        EXPECT_EQ(Said(), before);
    }
    ExpectBox("Worth", control::Yes);
    Rewrite(Worth, {"Cheap", "Dear"});
    EXPECT_THAT(Said(), ElementsAre("NORTH 0 Bicycles, Cost: 5 1", "SOUTH 0 Bicycles, Cost: 5 1"));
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
