/*
 * Drives the list editors with keys, commands and dialogs, and then reads items and criteria back
 * from the document to see what was stored. Show fills the list behind the scenes and brings up
 * its first view; NewCriterion, Lines and Done then play a person who picks a method, types and
 * saves. Replies to boxes and dialogs are prepared before the key or command that raises them, so
 * these pairs of lines must keep their order.
 */
#include "app/common/commands.h"
#include "app/list/views/criteria_view.h"
#include "app/list/views/list_view.h"
#include "app/list/views/lst_edit_commands.h"
#include "core/util/meeting/choice_keys.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"
#include "platform/window/clipboard.h"
#include "platform/window/frames/frame.h"
#include "tests/app/list/rated_list.h"
#include "tests/support/answers.h"
#include "tests/support/sheets.h"

using testing::ElementsAre;

namespace {

class ListEditing : public RatedList
{
protected:
    // Begin opens the list hidden, so keys have no view to go to until Go has brought one up.
    void Show(const std::vector<std::string>& items)
    {
        Begin(2, items);
        Go(viewid::List);
    }
    void Go(uint32_t view)
    {
        ASSERT_TRUE(Doc->FindView(view));
        Settle();
    }
    void Lines(std::initializer_list<const char*> lines)
    {
        for (const char* line : lines) {
            // Enter goes between the lines and not before the first: {"Low", "High"} becomes Low,
            // Enter, High. The comparison is of pointers, so the first line must not be passed
            // twice.
            if (line != *lines.begin())
                Press(key::Enter);
            person::Type(line);
        }
    }
    void NewCriterion(uint32_t method)
    {
        // The handler has to wait before Insert opens the dialog. Afterwards the editor is open
        // and empty, ready for Lines or Done.
        person::InNextDialog([method](TDialog& dialog) {
            person::Press(dialog, method);
            person::Press(dialog, control::Ok);
        });
        Press(key::Insert);
    }
    void Done()
    {
        person::Answer(control::Ok); // its name
        Press(key::F5);
    }

    // Ids of the buttons that NewCriterion presses to choose a method.
    static constexpr uint32_t ByLabels = 4507, OnScale = 4508, ByPairs = 4509;
};

TEST_F(ListEditing, EnterTakesAnItemAndKeepsItsTextWhenThatFails)
{
    Show({"First", "Last"});
    Doc->Behaviors.EnterAddsItem = 1;
    Press(key::Insert);
    Lines({"Second", "Third"});
    // The file refuses the write while "Third" is in the editor. Enter then brings a box and
    // leaves the text where it is, so the same key stores it once the file can be written again.
    host::SetReadOnly(Doc->GetStemPath(), true);
    ExpectBox("");
    Press(key::Enter);
    host::SetReadOnly(Doc->GetStemPath(), false);
    Press(key::Enter);
    Press(key::Escape); // asks nothing
    EXPECT_TRUE(ActiveView<ListView>());
    // New items went in behind "First", where the list stood, and not at the end.
    EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("First", "Second", "Third", "Last"));
}

TEST_F(ListEditing, NoNewItemIsWithoutAText)
{
    Show({"First"});
    for (const int done : {key::F5, key::Escape}) {
        Press(key::Insert);
        person::Type("Ox");
        // Two strokes take away "Ox" and two blanks follow, so the text is not empty but has
        // nothing to read. Enter stays in the editor, and either way out leaves the list as it
        // was.
        Press(key::Back);
        Press(key::Back);
        person::Type("  ");
        Press(key::Enter);
        EXPECT_FALSE(ActiveView<ListView>());
        Press(done);
        EXPECT_TRUE(ActiveView<ListView>());
        EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("First"));
    }
}

TEST_F(ListEditing, ACriterionOfEachMethodIsWritten)
{
    Show({"Canteen"});
    Press('L', {.Ctrl = true});
    ASSERT_TRUE(ActiveView<CriteriaNameView>());
    NewCriterion(ByLabels);
    Lines({"Low", "High"});
    Done();
    NewCriterion(OnScale);
    person::Type("From @1@ to @7@");
    Done();
    NewCriterion(ByPairs);
    Done();

    ASSERT_TRUE(ActiveView<CriteriaNameView>());
    // Keys come from what was typed: two lines make two labels, and the mark @7@ makes 7 the
    // highest key. Pairs need no text.
    EXPECT_EQ(Criterion(1).LabelCount, 2);
    EXPECT_EQ(Criterion(2).HighestKey, 7);
    EXPECT_EQ(Criterion(3).Kind, pollkind::PairedComparison);
    EXPECT_LT(Criterion(1).Order, Criterion(2).Order);
    EXPECT_LT(Criterion(2).Order, Criterion(3).Order) << "each behind the last one that was written";
}

TEST_F(ListEditing, KeysChangedOnTheSheetOutlastTheEditor)
{
    constexpr uint32_t lowest = 4761, highest = 4763;
    Show({"Canteen"});
    Go(viewid::Criteria);
    NewCriterion(OnScale);
    person::Type("@1@ cheap, @3@ fair, dear@hide5@");
    Done();

    Press(key::Enter);
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(Turn(sheet, 0), lowest, "0");
        person::Fill(Turn(sheet, 0), highest, "1");
        person::Press(sheet, control::Ok);
    });
    // Both the sheet's handler and this reply must be ready before the command, which opens the
    // sheet.
    ExpectBox("range of keys");
    Command(cmd::CriterionBehaviors);
    Press(key::F5);
    EXPECT_EQ(getMinMaxKey(Criterion(1)), (KeyRange{0, 1}));
    // The marks at the ends move with the range, 1 to 0 and 5 to 1. The 3 lies outside 0 to 1, so
    // it loses its marks and stays as plain text.
    EXPECT_EQ(labels::Plain(Criterion(1).KeyLabels), "@0@ cheap, 3 fair, dear@hide1@");
}

TEST_F(ListEditing, KeysFollowTheText)
{
    Show({"Canteen"});
    Go(viewid::Criteria);
    NewCriterion(OnScale);
    person::Type("@1@ cheap, @9@ dear");
    Done();
    // Selecting everything first lets the typing replace the old text; otherwise the old marks
    // would still count.
    const auto rewrite = [&](const char* text) {
        Press('A', {.Ctrl = true});
        person::Type(text);
        Press(key::F5);
    };
    Press(key::Enter);
    ExpectBox("range of keys has changed");
    rewrite("@0@ cheap, @10@ dear");
    EXPECT_EQ(getMinMaxKey(Criterion(1)), (KeyRange{0, 10}));
}

TEST_F(ListEditing, KeysFollowThePromptWhereTheScaleNamesNone)
{
    Show({"Canteen"});
    Go(viewid::Criteria);
    // The scale's own marks win, as 1 to 7 over the prompt's 1 to 5. A lone @0@ in the prompt
    // makes no range, and the keys stay 1 to 10.
    const struct
    {
        const char *Scale, *Prompt;
        KeyRange Keys;
    } cases[] = {
        {"What does it cost?", "@1@ is nothing, @5@ a lot", {1, 5}},
        {"From @1@ to @7@", "@1@ is nothing, @5@ a lot", {1, 7}},
        {"What does it cost?", "Press @0@ if you cannot tell", {1, 10}},
    };
    int id = 0;
    for (const auto& [scale, prompt, keys] : cases) {
        SCOPED_TRACE(prompt);
        NewCriterion(OnScale);
        Lines({scale, prompt});
        Done();
        // Criteria are numbered from 1 in the order they were written, so the counter keeps step
        // with the cases.
        EXPECT_EQ(getMinMaxKey(Criterion(++id)), keys);
    }
}

TEST_F(ListEditing, VotesGoAfterTheSmallerCriterionIsSaved)
{
    Show({"Canteen"});
    Go(viewid::Criteria);
    NewCriterion(ByLabels);
    Lines({"Low", "Fair", "X"});
    Done();
    ASSERT_TRUE(StoreVotes(*Doc, ListVoteHeader(Items[0], 1, pollkind::LabelChoices), {.Votes = {1, 3}}));

    Press(key::Enter);
    Press(key::End, {.Ctrl = true});
    // Takes away "X" and the line break before it. Two labels remain, and the stored vote of 3 has
    // none any more.
    Press(key::Back);
    Press(key::Back);
    // No stops the save and keeps the votes, with the editor still open for the second F5. Yes
    // saves two labels and removes the votes.
    ExpectBox("", control::No);
    Press(key::F5);
    EXPECT_EQ(VotesOn(0, 1), (Keys{1, 3}));
    ExpectBox("", control::Yes);
    Press(key::F5);
    EXPECT_EQ(Criterion(1).LabelCount, 2);
    EXPECT_FALSE(Doc->HasDataRecord(1));
}

TEST_F(ListEditing, ItemsThatArePurgedLeaveTheirNumbersToNobody)
{
    Show({"Canteen", "Bicycles"});
    Doc->Behaviors.ClearItemsOnReset = 1;
    Doc->PurgeItems();
    EXPECT_EQ(Doc->GetStemCount(), 0);
    // AddItem leaves Items alone, so its last entry is still the number of "Bicycles".
    EXPECT_EQ(AddItem(*Doc, "Roof garden"), Items.back() + 1); // other sub-meetings may have rated the first two
}

TEST_F(ListEditing, CuttingKeepsPlaceholdersAndOnlyWholeLinesAreMarks)
{
    Show({"Dear @Client@", "Other"});
    person::Answer(control::Ok);
    person::Answer(control::Yes);
    Command(cmd::Cut);
    Command(cmd::Paste);
    EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("Other", "Dear @Client@"));

    // "#I" and "#E" are marks because they fill their lines. "#Extra work" begins like one but is
    // an item.
    clipboard::Put("#I\n{Braces}\n\n \n#Extra work\n\n#E\n"); // a blank line is no item
    Command(cmd::Paste);
    EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("Other", "Dear @Client@", "{Braces}", "#Extra work"));
}

TEST_F(ListEditing, CriteriaArePastedFromText)
{
    Show({"Canteen"});
    AddCriterion("Value");
    // " and dear" starts with a blank and adds no label, so this criterion has two keys and the
    // next one three. Text brings no names, hence "Criterion 3".
    clipboard::Put("#C\nLow\nHigh\n and dear\n#P\nCost?\n#C\nNo\nMaybe\nYes\n#E\n");
    Go(viewid::Criteria);
    Command(cmd::Paste);
    ASSERT_EQ(Doc->GetCritCount(), 3);
    EXPECT_EQ(labels::Plain(Criterion(2).Prompt.Text), "Cost?");
    EXPECT_EQ(Criterion(2).HighestKey, 2);
    EXPECT_EQ(Criterion(3).HighestKey, 3);
    EXPECT_EQ(Criterion(3).Name.View(), "Criterion 3");
}

TEST_F(ListEditing, AnOpenEditorKeepsTheTagAndTheWeightThatWereSetMeanwhile)
{
    Show({"Canteen"});
    const int id = AddCriterion("Value");
    ASSERT_TRUE(Doc->FindView(viewid::CriterionEditor, id));
    Settle();
    person::Type("How much?");
    // Saved past the open editor, which was loaded with weight 1. Its own save must bring in the
    // text without writing that older weight and tag back.
    ChoicePrompt changed = Criterion(id);
    changed.Weight = 5;
    changed.Active = 0;
    ASSERT_TRUE(Doc->SaveCritRecord(changed, changed.Prompt));
    Press(key::F5);
    EXPECT_EQ(labels::Plain(Criterion(id).KeyLabels), "How much?");
    EXPECT_EQ(Criterion(id).Weight, 5);
    EXPECT_FALSE(Criterion(id).Active);
}

TEST_F(ListEditing, ATitleTakesThePlaceOfTheReadyMadeOne)
{
    Show({"Canteen"});
    // "Ideas" replaces the ready-made title. From then on the title is the list's own, and "Our "
    // goes in front of it.
    for (const char* typed : {"Ideas", "Our "}) {
        ASSERT_TRUE(Doc->FindView(viewid::ListTitleEditor));
        Settle();
        person::Type(typed);
        Press(key::Enter);
    }
    EXPECT_EQ(labels::Plain(Doc->Behaviors.ListTitle), "Our Ideas");

    Manager().AutoSpell = true;
    ASSERT_TRUE(Doc->FindView(viewid::ListTitleEditor));
    Settle();
    person::Type("All ");
    Press(key::Escape); // asks nothing
    EXPECT_EQ(labels::Plain(Doc->Behaviors.ListTitle), "All Our Ideas");
}

TEST_F(ListEditing, ANewItemIsCheckedBeforeTheNextOneBegins)
{
    Show({"First"});
    Doc->Behaviors.EnterAddsItem = 1;
    Manager().AutoSpell = true;
    Press(key::Insert);
    for (const char* meant : {"Second", "Third"}) {
        person::Type("Teh");
        // Has to be ready before Enter, which starts the spelling check; the word given here takes
        // the place of "Teh".
        AnswerWith(6303, meant);
        Press(key::Enter);
    }
    EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("First", "Second", "Third"));
}

TEST_F(ListEditing, WhoeverIsDoneWithAnItemStoresNoOtherText)
{
    Show({"Canteen"});
    const int criterion = AddCriterion("Value");
    ASSERT_TRUE(Doc->FindView(viewid::CriterionEditor, criterion));
    Settle();
    person::Type("How much?");
    // The criterion's editor stays open behind this one with unsaved text. Enter must store the
    // item and nothing of "How much?".
    ASSERT_TRUE(Doc->FindView(viewid::ItemEditor, Doc->GetStems()[0].Id));
    Settle();
    person::Type("New ");
    Press(key::Enter);
    EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("New Canteen"));
    EXPECT_EQ(labels::Plain(Criterion(criterion).KeyLabels), "");
}

TEST_F(ListEditing, AClickOnItsBoxUntagsAnItem)
{
    Show({"First", "Second"});
    auto& rows = dynamic_cast<TOutliner&>(*ActiveView<ListView>()->ChildWithId(4506));
    // Near the left edge the click meets the box and untags the second item; in the middle of the
    // first row it meets the text and changes no tag. Ctrl+L then leaves the view before the tags
    // are read.
    person::Click(rows, {3, rows.ItemRect(1).top + 3});
    person::Click(rows, {rows.ItemRect(0).right / 2, 3});
    Press('L', {.Ctrl = true});
    EXPECT_TRUE(Doc->GetStems()[0].Active);
    EXPECT_FALSE(Doc->GetStems()[1].Active);
}

} // namespace
