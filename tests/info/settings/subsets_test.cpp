/*
 * Tests how the items of a tool are sorted into subsets, first on the bare SubsetEdit and then
 * through its dialogs. Each label carries a mask with one bit for each subset it is in, and a
 * subset keeps its bit when its row moves. The last test goes the whole way: it makes subsets,
 * fills one, saves them after a failed attempt and picks one in the filter.
 */
#include "core/util/files/tool_files.h"
#include "core/util/meeting/subsets.h"
#include "info/datafiles/settings/settings.h"
#include "info/settings/subsets/subset_edit.h"
#include "info/settings/subsets/subset_sheet.h"
#include "platform/host/files/files.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sheets.h"

namespace {

using testing::ElementsAre;

// Starts from the default record and three labels, items 0 to 2, and adds the subsets in the given
// order, so "A" is row 0.
SubsetEdit WithSubsets(std::initializer_list<const char*> names)
{
    tWSUBSET0x02_tag record;
    defaultSubset0x02(record);
    SubsetEdit edit(record, LabelList(3));
    for (const char* name : names)
        edit.Add(name);
    return edit;
}

TEST(SubsetEdit, GivesTheBitOfADeletedSubsetToTheNextWithoutItsMembers)
{
    SubsetEdit edit = WithSubsets({"A", "B", "C"});
    edit.Record.Exclusive = 0;
    // The first argument is the row and the second the item: item 0 is now in both B and C, so the
    // subsets cannot be exclusive until B is deleted.
    edit.PutIn(1, 0);
    edit.PutIn(2, 0);
    EXPECT_FALSE(edit.MayBeExclusive());
    edit.Delete(1);
    EXPECT_TRUE(edit.MayBeExclusive());
    // Sets a stale bit for the number that B has left free. D takes over Number 1 at row 2 and
    // must clear that bit, or item 1 would be in D from the start.
    edit.Labels[1].Mask = getSubsetMask(2); // as of a question that was copied from elsewhere
    const int row = edit.Add("D");
    EXPECT_EQ(row, 2);
    EXPECT_EQ(edit.Record.Subsets[row].Number, 1);
    EXPECT_THAT(edit.Inside(row), ElementsAre());

    // The rows were A, C, D and become C, A, D. Item 0 moves along with C, and Order is numbered
    // anew to match the rows.
    edit.Swap(1, 0);
    EXPECT_THAT(edit.Inside(0), ElementsAre(0));
    EXPECT_EQ(edit.Record.Subsets[0].Order, 0);
}

TEST(SubsetEdit, OffersOnlyFreeItemsWhenEachBelongsToOneSubset)
{
    SubsetEdit edit = WithSubsets({"A", "B"});
    // Item 1 now belongs to row 0 and is not offered to row 1 while subsets are exclusive, as they
    // are by default here.
    edit.PutIn(0, 1);
    edit.Labels[2].Mask = 1 << 9; // of a subset that this tool does not have
    EXPECT_THAT(edit.Outside(1), ElementsAre(0, 2));
    edit.Record.Exclusive = 0;
    EXPECT_THAT(edit.Outside(1), ElementsAre(0, 1, 2));
}

// A list whose labels live in memory, so the test can read the masks directly from Items after the
// dialogs have handed them back.
struct Fruit : ToolSetDoc
{
    using ToolSetDoc::ToolSetDoc;
    int GetToolTypeId() override { return tool::List; }
    void GetSubsetLabels(LabelList& labels) override { labels = Items; }
    void SetSubsetLabels(const LabelList& labels) override { Items = labels; }
    LabelList Items = {{0, "Apple"}, {0, "Pear"}, {0, "Pineapple"}};
};

using Subsets = MeetingFixture;

TEST_F(Subsets, AreNamedFilledFoundAndChosen)
{
    Fruit list(Manager());
    ASSERT_TRUE(list.Open(OpenMode::ReadWrite, MakeSet("FRUIT.WLM")));
    int subset = 0;
    ExpectBox("No subsets");
    EXPECT_FALSE(RunSubsetFilter(App->MainWindow(), list, subset));

    auto type = [](uint32_t edit, std::string text) {
        // Captures by value, because the deed runs at a later press, when the arguments of type
        // are gone.
        person::InNextDialog([=](TDialog& input) {
            person::Fill(input, edit, text);
            person::Press(input, control::Ok);
        });
    };
    InNextSheet([&](TPropertySheet& sheet) {
        TDialog& names = Turn(sheet, 0);
        type(6775, "Local");
        person::Press(names, 3351);
        // One press gets both answers: "LOCAL" is refused because capitals do not count, and the
        // dialog asks again and gets "Exotic".
        type(6775, "LOCAL");
        ExpectBox("already");
        type(6775, "Exotic");
        person::Press(names, 3351);
        // Moves Exotic above Local, which is why it is stored as Subsets[0] further down.
        person::Press(names, 3354);
        person::Look(sheet, "subsets");

        TDialog& members = Turn(sheet, 1);
        person::Choose(members, 6762, "Pineapple");
        person::Press(members, 3040);
        // Each search goes on from the last find, runs from the one list into the other and starts
        // again at the top: Apple, Pear, Pineapple, Apple.
        for (auto [listId, found] :
             {std::pair(6762u, "Apple"), {6762u, "Pear"}, {6763u, "Pineapple"}, {6762u, "Apple"}}) {
            type(6774, "p");
            person::Press(members, 3041);
            auto& box = dynamic_cast<TListBox&>(*members.Item(listId));
            ASSERT_EQ(box.GetSelIndexes().size(), 1u);
            EXPECT_EQ(box.GetString(box.GetSelIndexes()[0]), found);
        }
        person::Look(sheet, "subset-members");
        host::SetReadOnly(list.GetSubsetPath(), true);
        ExpectBox("subsets");
        person::Press(sheet, control::Ok);
        ASSERT_FALSE(sheet.IsClosing());
        host::SetReadOnly(list.GetSubsetPath(), false);
        // The failed OK left the changes unsaved, so Cancel asks about them, and Yes saves now
        // that the file can be written.
        ExpectBox("not saved", control::Yes);
        person::Press(sheet, control::Cancel);
    });
    EXPECT_TRUE(RunSubsetManage(list, App->MainWindow(), false));
    // Exotic was made second and has Number 1, so its mask is 1 << 1 = 2, although it now stands
    // in the first row.
    EXPECT_EQ(list.Items[2].Mask, 2u);
    tWSUBSET0x02_tag stored;
    loadSubsets(list.GetSubsetPath(), stored);
    EXPECT_EQ(stored.Subsets[0].Name, "Exotic");

    person::InNextDialog([](TDialog& filter) {
        person::Choose(filter, 6281, "Exotic");
        person::Press(filter, control::Ok);
    });
    EXPECT_TRUE(RunSubsetFilter(App->MainWindow(), list, subset));
    // The filter counts from 1 and goes by the number, not by the row.
    EXPECT_EQ(subset, 2);
}

} // namespace
