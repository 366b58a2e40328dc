/*
 * Drives question sets by keys, typed text and commands, then looks at the stored records and at
 * the window that ends up active. Answers to dialogs and boxes are queued first, because they must
 * be waiting when the key or command that raises them is handled. Stored and VotesOf tell what was
 * saved, ActiveView where the person was led. The helpers share the fixture's Set, so a test whose
 * set closes has to assign it anew or do without it.
 */
#include "app/common/clipboard/record_clipboard.h"
#include "app/common/views/bar_label_editor.h"
#include "app/common/views/scale_editor.h"
#include "app/common/views/vote_grid_view.h"
#include "app/question/views/qst_commands.h"
#include "app/question/views/qst_graph_view.h"
#include "app/question/views/qst_names_view.h"
#include "app/question/views/qst_polling_view.h"
#include "core/grid/grid_pane.h"
#include "core/grid/grid_wnd.h"
#include "core/richtext/spc_static.h"
#include "core/util/meeting/choice_labels.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"
#include "platform/window/application.h"
#include "platform/window/clipboard.h"
#include "platform/window/frames/frame.h"
#include "tests/app/question/question_fixture.h"
#include "tests/support/answers.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

namespace {

constexpr uint32_t labelsField = 5207, nameEdit = 4090, ratingButton = 5217, copyAllButton = 5227, marksCheck = 5225;

class Editing : public QuestionFixture
{
protected:
    // Has to come before the key that saves, since the answer waits until the name is asked for.
    static void NameIt(std::string name) { AnswerWith(nameEdit, name); }

    // Changes only the open editor and saves nothing, so the caller decides with F5 and the queued
    // answer what becomes of the shorter list.
    void EditAndDropLastLabel()
    {
        Press(key::Enter);
        ActiveView()->ChildWithId(labelsField)->SetFocus();
        Press(key::End, {.Ctrl = true});
        // The size of the literal includes its terminating zero, so this presses Back five times:
        // four for the letters of Blue and one for the line break before it. Red and Green remain,
        // without an empty third line.
        for (size_t i = 0; i < std::size("Blue"); ++i)
            Press(key::Back);
    }

    void Paste()
    {
        // Tests fill the clipboard while the view is already active, so its activation is repeated
        // by hand before the command is sent.
        ActiveView()->EvActivate();
        EXPECT_TRUE(Command(cmd::Paste));
    }

    // Strips the markup from a copy of the choice, so the question passed in stays as it is. The
    // range begins at the lowest key, which may be 0.
    static std::vector<std::string> LabelsOf(const tWQUESTION0x01_tag& question)
    {
        tWCHOICE0x04_tag plain = question.Choice;
        plain.KeyLabels = labels::Plain(plain.KeyLabels);
        return getChoiceLabels(plain, getMinMaxKey(plain).Low, getMinMaxKey(plain).High);
    }
};

TEST_F(Editing, QuestionsAreWrittenAndOrderedByKeyboardAndFoundAgain)
{
    // Insert first asks what sort of question is wanted, and Ok takes the dialog as it stands.
    person::Answer(control::Ok);
    Press(key::Insert);
    person::Type("Colour?");
    Press(key::Tab);
    person::Type("Red");
    Press(key::Enter);
    person::Type("Green");
    Press(key::Enter);
    NameIt("Colour");
    Press(key::F5);
    ASSERT_TRUE(ActiveView<QstNamesVw>());

    // The rating question gets no typed labels. Its range of 0 to 5, checked below, is the one
    // written as @0@ and @5@ in the text.
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, ratingButton);
        person::Press(dialog, control::Ok);
    });
    Press(key::Insert);
    person::Type("Lunch, from @0@ to @5@");
    NameIt("Lunch");
    Press(key::F5);
    EXPECT_THAT(Names(), ElementsAre("Colour", "Lunch"));
    // Ctrl+Up puts Lunch before Colour and Space takes its tick away. Neither is followed by a
    // save command, so closing the document must not lose them.
    Press(key::Up, {.Ctrl = true});
    Press(key::Space);

    // The path is copied while the document still exists, because Set must not be used between the
    // closing and the assignment below.
    const std::string path = Set->DocPath();
    Command(cmd::CloseDocument);
    Set = Open<QstSetDocument>(path);
    EXPECT_THAT(Names(), ElementsAre("Lunch", "Colour"));
    EXPECT_THAT(LabelsOf(Stored(1)), ElementsAre("Red", "Green"));
    EXPECT_EQ(getMinMaxKey(Stored(2).Choice), (KeyRange{0, 5}));
    EXPECT_TRUE(Stored(1).Active);
    EXPECT_FALSE(Stored(2).Active);
}

TEST_F(Editing, TextsThatWereGivenUpAreChangedAgainWhenTheirWindowsStayOpen)
{
    // With the confirmation of the exit itself off, the boxes about changed questions are the ones
    // left to answer.
    App->ConfirmExit = false;
    const int colour = Add("Colour"), size = Add("Size");
    auto* other = Open<QstSetDocument>(MakeSet("OTHER.WQM"));
    tWQUESTION0x01_tag tea = Stored(colour);
    // An id of -1 makes SaveQuestion store a new record. It writes the new id back into tea, which
    // the table below relies on.
    tea.Id = -1;
    ASSERT_TRUE(other->SaveQuestion(tea));
    // Closing the application or the other documents reaches editors in both sets. CloseDocument
    // concerns one set, so its row takes both questions from that set.
    const struct
    {
        QstSetDocument& Second;
        int Id;
        std::function<bool()> Close;
    } ways[] = {{*other, tea.Id, [&] { return App->CanClose(); }},
                {*other, tea.Id, [&] { return Manager().CloseOtherDocs(nullptr); }},
                {*Set, size, [&] { return Manager().CloseDocument(*Set); }}};
    std::string word = "One ";
    for (const auto& [second, secondId, close] : ways) {
        const std::pair<QstSetDocument*, int> questions[] = {{Set, colour}, {&second, secondId}};
        std::vector<ztbseview*> editors;
        for (const auto& [set, id] : questions) {
            ASSERT_TRUE(set->OpenQuestionEditor(id, pollkind::LabelChoices, -1));
            Settle();
            person::Type(word);
            editors.push_back(ActiveView());
        }
        // No gives up the text of one editor, then Cancel at the other stops the closing as a
        // whole. The text given up must count as changed again, since its window stays open.
        ExpectBox("question has been changed", control::No);
        ExpectBox("question has been changed", control::Cancel);
        EXPECT_FALSE(close());

        // Had the No left its editor marked as unchanged, F5 would store nothing there and the
        // search for the word would fail.
        for (ztbseview* editor : editors) {
            editor->BringToFront();
            Press(key::F5);
        }
        for (const auto& [set, id] : questions) {
            tWQUESTION0x01_tag stored;
            ASSERT_TRUE(set->LoadQuestion(id, stored));
            EXPECT_THAT(stored.Stem.Text.Str(), testing::HasSubstr(word));
        }
        // The word grows from "One " to "Now One " and "Now Now One ", so text left by an earlier
        // round cannot satisfy the search in a later one.
        word.insert(0, "Now ");
    }
}

TEST_F(Editing, SignsAreWrittenWhereTheyAreTyped)
{
    const int id = Add("Plan"); // whose text is "Plan?"
    const std::string text = " Save $40, or 30% (R&D's long-term plan).";
    Press(key::Enter);
    // End and Left put the caret between the n and the question mark, so the signs are inserted
    // into existing text and the mark has to stay behind them.
    Press(key::End);
    Press(key::Left);
    person::Type(text);
    Press(key::F5);
    EXPECT_EQ(labels::Plain(Stored(id).Stem.Text), "Plan" + text + "?");
}

TEST_F(Editing, AWindowSmallerThanTheScreenShowsAllOfItAndBreaksLinesAlike)
{
    const std::string answer = "An answer that is so long that it takes more than one line on the screen of any room";
    Add("Colour", {answer, answer});
    Press(key::Enter);
    auto& labels = dynamic_cast<SpcStatic&>(*ActiveView()->ChildWithId(labelsField));
    const TSize whole = screen::Area().Size();
    ActiveView()->SetBounds({{}, whole});
    Settle();
    // The count at full size is the measure for the same text at half the height.
    const size_t lines = labels.TextLines().Lines().size();

    ActiveView()->SetBounds({0, 0, whole.cx, whole.cy / 2});
    Settle();
    // The part of a field inside the window equals the field itself only if nothing of it sticks
    // out.
    for (const TWindow* field : ActiveView()->Children())
        EXPECT_EQ(field->Bounds() & TRect(0, 0, whole.cx, whole.cy / 2), field->Bounds());
    EXPECT_TRUE(labels.TextLines().Fits());
    // Fitting alone is not enough: both long answers must wrap into as many lines as before.
    EXPECT_EQ(labels.TextLines().Lines().size(), lines);
}

TEST_F(Editing, ATurboQuestionIsPolledAtOnceAndThePollHasTheKeys)
{
    const std::string asked = Set->DocPath(); // the set closes meanwhile, and opens again
    Add("First");
    ASSERT_TRUE(Command(cmd::TurboQuestion));
    person::Type("Break?");
    Press(key::Tab);
    person::Type("Yes");
    // From here each F5 leads one step on: from the editor to the poll, from there to the graph,
    // and then to the names of the same set.
    Press(key::F5);
    ASSERT_TRUE(ActiveView<QstPollingView>());
    // A poll is running, so a second turbo question must be refused.
    EXPECT_FALSE(Command(cmd::TurboQuestion));
    // No window is given the focus by hand. The vote arrives only if the poll took the keyboard
    // when it opened.
    person::Type("1");
    Press(key::F5);
    EXPECT_TRUE(ActiveView<QstGraphView>());
    Press(key::F5);
    EXPECT_TRUE(ActiveView<QstNamesVw>());
    EXPECT_EQ(ActiveView()->Document().DocPath(), asked);
}

TEST_F(Editing, ALoopKeepsEachRoundAsARun)
{
    Add("Colour");
    Set->Behaviors.OpenAction = qstopen::Loop;
    Set->Behaviors.PauseRule = pauserule::Never;
    // This F5 starts the loop from the names. Those below end a round, and after the first of them
    // the poll must be on screen again.
    Press(key::F5);
    for (const char* vote : {"1", "2"}) { // no box comes between them
        ASSERT_TRUE(ActiveView<QstPollingView>());
        person::Type(vote);
        Press(key::F5);
    }
    // Two rounds of the same question must leave two headers, not one that was overwritten,
    // although the keep mode reads 0.
    EXPECT_EQ(Set->Votes.LoadHeaders().size(), 2u);
    EXPECT_EQ(Set->Behaviors.PollDataKeepMode, 0);
}

TEST_F(Editing, ATurboQuestionIsAskedOfTheActiveRoster)
{
    // Takes one turbo question through poll and graph back to the names. The roster is read while
    // the graph is still active, because the last F5 leaves the document that knows it.
    const auto isAskedOf = [&](const std::string& roster) {
        EXPECT_TRUE(Command(cmd::TurboQuestion));
        person::Type("Break?");
        Press(key::Tab);
        person::Type("Yes");
        Press(key::F5);
        EXPECT_TRUE(ActiveView<QstPollingView>());
        person::Type("1");
        Press(key::F5);
        const std::string asked = static_cast<PollingDoc&>(ActiveView()->Document()).GetVoteRoster();
        Press(key::F5);
        return asked == roster + ".WPM";
    };
    MakeRoster("MONDAY", 3);
    EXPECT_TRUE(isAskedOf("MONDAY"));
    // The second roster is made after a finished poll, so a turbo question that held on to MONDAY
    // would fail here.
    MakeRoster("THURSDAY", 3);
    EXPECT_TRUE(isAskedOf("THURSDAY"));
}

TEST_F(Editing, TheSelectedQuestionIsStillSelectedAfterAGraph)
{
    // The votes belong to First while Second is selected, so the way back must not select the
    // question that has data instead. Both keys that leave the graph are tried.
    Vote(Add("First"), {1, 2, 3, 3});
    const int selected = Add("Second");
    Add("Third");
    Press(key::Up);
    ASSERT_EQ(ActiveView()->Send(msg::SelectRecord), selected);
    for (int back : {key::Escape, key::F5}) {
        Press(key::F6);
        ASSERT_TRUE(ActiveView<QstGraphView>());
        Press(back);
        ASSERT_TRUE(ActiveView<QstNamesVw>());
        EXPECT_EQ(ActiveView()->Send(msg::SelectRecord), selected);
    }
}

TEST_F(Editing, TicksAndOrderOutliveWhatAnOlderWindowStores)
{
    const int colour = Add("Colour"), size = Add("Size");
    Vote(colour, {1, 2, 3, 3});
    ActiveView()->Send(msg::SelectRecord, colour);
    Press(key::F6);
    Command(cmd::GraphLabels);
    // The label is typed but not yet stored. Its window stays open behind the names while they
    // change the tick of one question and the order of both.
    person::Fill(*ActiveView(), BarLabelEditor::FirstField, "R");
    Set->QueryView(viewid::Graph)->BringToFront();
    Press(key::Escape);
    ASSERT_TRUE(ActiveView<QstNamesVw>());
    ActiveView()->Send(msg::SelectRecord, size);
    Press(key::Space);
    Press(key::Up, {.Ctrl = true});
    // Saving has to store the waiting label of Colour without bringing back the order from before
    // the move.
    EXPECT_TRUE(Command(cmd::Save));
    EXPECT_THAT(Names(), ElementsAre("Size", "Colour"));
    EXPECT_FALSE(Stored(size).Active);
    EXPECT_EQ(getChoiceBarLabels(Stored(colour).Choice, 1, 1).front(), "R");
}

TEST_F(Editing, TheSelectedQuestionIsPolledBesideTheOpenEditorOfAnother)
{
    const int open = Add("Colour"), selected = Add("Size");
    Vote(open, {1, 2, 3, 3});
    // Leaves an unsaved change in the editor of Colour, then selects Size in the names. The next
    // command thus meets an edited question that is not the selected one.
    const auto editBeside = [&](const std::function<void()>& edit) {
        ActiveView()->Send(msg::SelectRecord, open);
        Press(key::Enter);
        edit();
        Set->QueryView(viewid::Questions)->BringToFront();
        ActiveView()->Send(msg::SelectRecord, selected);
    };
    editBeside([] { person::Type("Which "); });
    EXPECT_TRUE(Command(cmd::Save));
    EXPECT_EQ(ActiveView()->Send(msg::SelectRecord), selected);
    editBeside([] { person::Type("Tell: "); });
    // The poll has to take Size, the selected question, and not the one whose editor is open.
    Press(key::F5, {.Shift = true});
    ASSERT_TRUE(ActiveView<QstPollingView>());
    EXPECT_EQ(Set->SeqInfo.PollQuestionId, selected);
    ExpectBox("keep the votes", control::No);
    Press(key::Escape);

    ASSERT_TRUE(ActiveView<QstNamesVw>());
    // White goes in front of Red and moves the other answers up by one key. A vote of 1 for Red
    // would then count for White, so storing this calls for the question about the data.
    editBeside([this] {
        ActiveView()->ChildWithId(labelsField)->SetFocus();
        Press(key::Home, {.Ctrl = true});
        person::Type("White");
        Press(key::Enter);
    });
    // No must stop the poll as well: the editor with the refused change comes to the front, and
    // the votes stay.
    ExpectBox("DESTROY THE DATA", control::No);
    Press(key::F5, {.Shift = true});
    EXPECT_TRUE(ActiveView<ScaleEditor>()) << "what should not be stored is shown";
    EXPECT_EQ(VotesOf(open), (Keys{1, 2, 3, 3}));
}

TEST_F(Editing, AnEditorLeadsBackToTheGraphOrWithoutVotesToTheNames)
{
    const int id = Add("Colour");
    Vote(id, {1, 2, 3, 3});
    Press(key::F6);
    Command(cmd::EditShownQuestion);
    ActiveView()->ChildWithId(labelsField)->SetFocus();
    Press(key::End, {.Ctrl = true});
    // A label added at the end leaves keys 1 to 3 with their meaning, so no box about the votes is
    // expected.
    Press(key::Enter);
    person::Type("Another");
    // Closing the frame instead of pressing F5 has to store the label, too, and lead back to the
    // graph from which the editor was opened.
    ActiveView()->Parent()->Send(msg::Close);
    EXPECT_TRUE(ActiveView<QstGraphView>());
    EXPECT_EQ(LabelsOf(Stored(id)).back(), "Another");

    Command(cmd::EditShownQuestion);
    ActiveView()->ChildWithId(labelsField)->SetFocus();
    // One answer replaces all four. Agreeing deletes the votes, so there is no graph to return to
    // and the names take its place.
    Press('A', {.Ctrl = true});
    person::Type("One");
    ExpectBox("DESTROY THE DATA", control::Yes);
    ExpectBox("no graph to show");
    Press(key::F5);
    ASSERT_TRUE(ActiveView<QstNamesVw>());
    Press(key::Enter);
    ASSERT_TRUE(ActiveView<ScaleEditor>());
    Press(key::F5); // and speaks of no graph
    EXPECT_TRUE(ActiveView<QstNamesVw>());
}

TEST_F(Editing, VotesGoOnlyWhenFewerAnswersWereAgreedToAndSaved)
{
    const int id = Add("Colour"), other = Add("Shade");
    Vote(id, {1, 2, 3, 3});
    Vote(other, {2, 2, 2, 2});
    // Shade was added last and is selected, so Up is needed to edit Colour.
    Press(key::Up);
    EditAndDropLastLabel();

    // The sheet takes the shortened list from the fields before it is cancelled. F5 must still
    // notice that an answer is gone compared with what is stored, and ask before any votes are
    // deleted.
    person::InNextDialog([](TDialog& sheet) { person::Press(sheet, control::Cancel); });
    Command(cmd::QuestionBehaviors); // reads the fields
    ExpectBox("DESTROY THE DATA", control::No);
    Press(key::F5);
    // After No the editor stays open with its two labels, while the stored question still has
    // three and all its votes.
    EXPECT_TRUE(ActiveView<ScaleEditor>());
    EXPECT_EQ(Stored(id).Choice.LabelCount, 3);
    EXPECT_EQ(VotesOf(id), (Keys{1, 2, 3, 3}));

    ExpectBox("DESTROY THE DATA", control::Yes);
    Press(key::F5);
    EXPECT_THAT(LabelsOf(Stored(id)), ElementsAre("Red", "Green"));
    // Agreeing empties the votes of this question. Shade has votes in the same set and must keep
    // them.
    EXPECT_THAT(VotesOf(id), IsEmpty());
    EXPECT_EQ(VotesOf(other), (Keys{2, 2, 2, 2}));
}

TEST_F(Editing, TheCorrectAnswerKeepsItsMark)
{
    tWQUESTION0x01_tag colour = Stored(Add("Colour"));
    // Bit n stands for key n, and the answers count from 1, so 1 << 3 marks Blue.
    colour.Choice.CorrectKeys = 1 << 3;
    ASSERT_TRUE(Set->SaveQuestion(colour));
    Vote(colour.Id, {1, 2, 3, 3});
    EditAndDropLastLabel();
    // The refusal leaves the editor with Red and Green and the caret at the end. Enter and Blue
    // restore the third line, and the mark must return with it though its answer was gone for a
    // while.
    ExpectBox("DESTROY THE DATA", control::No);
    Press(key::F5);
    Press(key::Enter);
    person::Type("Blue"); // back again
    Press(key::F5);
    EXPECT_EQ(Stored(colour.Id).Choice.CorrectKeys, 1 << 3);

    Press(key::Enter);
    ActiveView()->ChildWithId(labelsField)->SetFocus();
    Press(key::Home, {.Ctrl = true});
    // With White in front, Blue moves from key 3 to key 4. The mark follows the answer, so 1 << 3
    // has to become 1 << 4.
    person::Type("White");
    Press(key::Enter);
    ExpectBox("DESTROY THE DATA", control::Yes);
    Press(key::F5);
    EXPECT_THAT(LabelsOf(Stored(colour.Id)), ElementsAre("White", "Red", "Green", "Blue"));
    EXPECT_EQ(Stored(colour.Id).Choice.CorrectKeys, 1 << 4);

    Press(key::Enter);
    person::Type("Which "); // a better question, with the last answer first
    Press(key::Tab);
    Press('A', {.Ctrl = true});
    // Blue goes from key 4 to key 1, which shows that the mark is found by the words of the answer
    // and not by its place. No box is expected, because the votes went with the previous change.
    for (const char* answer : {"Blue", "White", "Red"}) {
        person::Type(answer);
        Press(key::Enter);
    }
    person::Type("Green");
    Press(key::F5);
    EXPECT_EQ(Stored(colour.Id).Choice.CorrectKeys, 1 << 1);
}

TEST_F(Editing, DeletingTakesTheVotesOfThatQuestionOnly)
{
    const int kept = Add("Colour"), id = Add("Shade");
    Vote(kept, {1, 2, 3, 3});
    Vote(id, {2, 2, 2, 2});
    // Shade was added last, so Delete acts on it. The box must speak of the data set in which its
    // votes are stored.
    ExpectBox("data set 1", control::Yes);
    Press(key::Delete);
    EXPECT_THAT(Names(), ElementsAre("Colour"));
    EXPECT_THAT(VotesOf(id), IsEmpty());
    EXPECT_EQ(VotesOf(kept), (Keys{1, 2, 3, 3}));
}

TEST_F(Editing, CopiedQuestionsComeBackAsRecordsAndAsText)
{
    tWQUESTION0x01_tag colour = Stored(Add("Colour"));
    // Pasting checks the records it finds, and this value must not make one count as damaged.
    colour.Choice.AbstainMode = -1; // of version 4
    ASSERT_TRUE(Set->SaveQuestion(colour));
    Add("Tea", {"Yes", "No"});
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, copyAllButton);
        person::Press(dialog, marksCheck);
        person::Press(dialog, control::Ok);
    });
    Command(cmd::Copy);
    // The text is fetched now because the clipboard also holds the records, which the first paste
    // takes. Putting back the text alone makes the second paste read that.
    const std::string text = clipboard::Text().value();
    Paste();
    clipboard::Put(text);
    Paste();

    ASSERT_EQ(Set->GetQuestionCount(), 6);
    // Two questions and two pastes of two make six. Ids 3 and 4 come from the records, 5 and 6
    // from the text, so Colour is at 3 and 5 with Tea right after it. Each copy needs a scale of
    // its own, or editing it would change its source.
    for (int id : {3, 5}) {
        EXPECT_EQ(labels::Plain(Stored(id).Stem.Text), "Colour?");
        EXPECT_THAT(LabelsOf(Stored(id + 1)), ElementsAre("Yes", "No"));
        EXPECT_FALSE(Set->IsChoiceShared(Stored(id)));
    }
}

TEST_F(Editing, PastedTextIsTakenLiterallyAndCountsFromTheZeroKey)
{
    // New questions now begin at key 0, so the two answers below get keys 0 and 1 instead of 1 and
    // 2.
    Set->Behaviors.NewZeroKey = 1;
    // Braces and backslashes steer rich text, so they have to be escaped on the way in to come out
    // as they were written.
    clipboard::Put("#S\nIs {a\\b} a set?\n#C\nYes\nNo\n#E\n");
    Paste();
    EXPECT_EQ(labels::Plain(Stored(1).Stem.Text), "Is {a\\b} a set?");
    EXPECT_EQ(Stored(1).Name, "Is {a\\b} a set?");
    EXPECT_EQ(getMinMaxKey(Stored(1).Choice), (KeyRange{0, 1}));

    clipboard::Put("Just some words");
    ExpectBox("holds no questions");
    Paste();
    EXPECT_EQ(Set->GetQuestionCount(), 1);

    // Thirteen answers are offered, but keys 0 to 10 hold eleven. Eleven and Twelve are dropped,
    // and "10" is the last label.
    clipboard::Put("#S\nWhich?\n#C\n0\n1\n2\n3\n4\n5\n6\n7\n8\n9\n10\nEleven\nTwelve\n#E\n");
    Paste();
    EXPECT_EQ(getMinMaxKey(Stored(2).Choice), (KeyRange{0, 10}));
    EXPECT_EQ(LabelsOf(Stored(2)).back(), "10");

    // The first question of this text is short enough, the second is not. The count stays at 2, so
    // a text that fails in one place adds nothing at all.
    clipboard::Put("#S\nWhich?\n#C\nYes\n#S\n" + std::string(1100, 'x') + "\n#E\n");
    ExpectBox("no room");
    Paste();
    EXPECT_EQ(Set->GetQuestionCount(), 2);
}

TEST_F(Editing, ADamagedBlockOnTheClipboardAddsNothing)
{
    const tWQUESTION0x01_tag sound = Stored(Add("Colour"));
    tWQUESTION0x01_tag otherKind = sound, tooManyKeys = sound;
    otherKind.Choice.Kind = pollkind::PairedComparison;
    tooManyKeys.Choice.HighestKey = 200;
    // Every block carries two records. A count of 3 promises more than there is and -1 is no
    // count; in the last two cases the count is right but the second record is not. The first
    // record is sound each time, so a paste that stored as it read would leave an extra name.
    const std::pair<int, tWQUESTION0x01_tag> cases[] = {{3, sound}, {-1, sound}, {2, otherKind}, {2, tooManyKeys}};
    for (const auto& [count, second] : cases) {
        BlockWriter block;
        block.Add(int32_t(count));
        block.Add(sound);
        block.Add(second);
        clipboard::Put("text", {{"ZT Qst Def", block.Bytes}});
        ExpectBox("clipboard");
        Paste();
        EXPECT_THAT(Names(), ElementsAre("Colour"));
    }
}

TEST_F(Editing, NoChangeDeletesVotesWithoutTheCodeForIt)
{
    const int id = Add("Colour");
    Vote(id, {1, 2, NoVote, 3});
    Manager().Users().SetAccessLevel(eAccessLevel::Author);
    TouchedVotes votes;
    votes.Add(*Set->Set, {.Id = id});
    ExpectBox("access level", control::Cancel);
    // The change itself would report success, so false can come only from the cancelled request
    // for access. The two calls below delete votes by other routes and have to ask as well.
    EXPECT_FALSE(Set->ChangeWithout(votes, [] { return true; }));
    ExpectBox("access level", control::Cancel);
    EXPECT_FALSE(Set->EraseQuestionData(id));
    ExpectBox("access level", control::Cancel);
    EXPECT_FALSE(Set->RemoveSubDataRecords(id));
    EXPECT_EQ(VotesOf(id), (Keys{1, 2, NoVote, 3}));
}

TEST_F(Editing, EscapeLeadsFromAGraphToTheNames)
{
    Vote(Add("Colour"), {1, 2, NoVote, 3});
    Press(key::F6);
    ASSERT_TRUE(ActiveView<QstGraphView>());
    Press(key::Escape);
    EXPECT_TRUE(ActiveView<QstNamesVw>());
}

TEST_F(Editing, WhoOpensAGraphFromTheListChoosesItsDataSetFirst)
{
    constexpr uint32_t dataSets = 6806;
    Vote(Add("Colour"), {1, 2, NoVote, 3});
    // The new data set becomes the current one. The dialog nevertheless has to offer the one with
    // votes, which the list calls 1 and GetDataSet counts as 0.
    ASSERT_TRUE(Set->NewDataSet()); // an empty one, as when other people come
    person::InNextDialog([](TDialog& dialog) {
        // Without a Cancel button, the person cannot leave the choice of the data set open.
        EXPECT_FALSE(dialog.Item(control::Cancel)->IsShown());
        EXPECT_EQ(static_cast<TComboBox*>(dialog.Item(dataSets))->GetSelString(), "Data set 1 (HALL)");
        person::Press(dialog, control::Ok);
    });
    Press(key::F6);
    ASSERT_TRUE(ActiveView<QstGraphView>());
    EXPECT_EQ(Set->GetDataSet(), 0);
}

TEST_F(Editing, AGraphWithinAPollShowsItsOwnVotesUnasked)
{
    Vote(Add("Colour"), {1, 2, NoVote, 3});
    ASSERT_TRUE(Set->NewDataSet());
    Press(key::F5);
    person::Type("12");
    // No handler waits for a dialog here: from within a poll, the graph must open at once and stay
    // with index 1, the data set just made.
    Press(key::F6);
    ASSERT_TRUE(ActiveView<QstGraphView>());
    EXPECT_EQ(Set->GetDataSet(), 1);
}

TEST_F(Editing, TheGridHasTheRosterOfItsVotes)
{
    Vote(Add("Colour"), {1, 2, NoVote, 3});
    // This roster has two people, while the votes came from four. Row 3 is the fourth person, whom
    // a grid built on the newer roster would not have.
    MakeRoster("OFFICE", 2);
    ASSERT_TRUE(Set->LoadDataSet(0, true));
    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    ASSERT_TRUE(Command(cmd::EditVotes));
    ASSERT_TRUE(ActiveView<VoteGridView>());
    EXPECT_EQ(ActiveView<VoteGridView>()->Grid().GetCurGrid()->GetData({GridColumn(0), GridRow(3)}), "3");
}

TEST_F(Editing, AQuestionHasOneLetterInItsGraphAndAmongTheVotes)
{
    const int closedTooEarly = Add("Gone");
    // A run without a single vote still belongs to the question. Once that question is deleted,
    // Colour has to be the first in both places: position 0 in the graph and column A in the grid.
    Vote(closedTooEarly, {NoVote, NoVote, NoVote, NoVote});
    Vote(Add("Colour"), {1, 2, NoVote, 3});
    ASSERT_TRUE(Set->DeleteQuestion(closedTooEarly));
    ASSERT_TRUE(Command(cmd::ShowGraph));
    const GraphDefinition graph = ActiveView<QstGraphView>()->CurrentGraph();
    EXPECT_EQ(std::get<SingleBarDef>(graph).TitlePosition, 0);
    Press(key::Escape);
    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    ASSERT_TRUE(Command(cmd::EditVotes));
    const GridPane& votes = *ActiveView<VoteGridView>()->Grid().GetCurGrid();
    EXPECT_EQ(votes.GetColName(0), "A");
    EXPECT_EQ(votes.GetData({GridColumn(0), GridRow(3)}), "3");
}

TEST_F(Editing, OnlyScalesOfTheOwnKindCanBeShared)
{
    constexpr uint32_t useButton = 3154, firstButton = 3157, nextButton = 3159;
    Add("Lunch", {}, pollkind::MaximumKey);
    const int lender = Add("Tea", {"Yes", "No"}), id = Add("Coffee");
    Press(key::Enter);
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, firstButton);
        // The scale of Lunch is of another kind and may not be shared. If the dialog begins with
        // it, the next one is Tea, whose scale can be used.
        if (!dialog.ChildWithId(useButton)->IsEnabled())
            person::Press(dialog, nextButton);
        person::Look(dialog, "share_scale");
        person::Press(dialog, useButton);
    });
    Command(cmd::TakeScale);
    // Sharing means one scale for both questions, so the ids must be equal. Equal labels alone
    // could also come from a copy.
    EXPECT_EQ(Stored(id).Choice.Id, Stored(lender).Choice.Id);
    EXPECT_THAT(LabelsOf(Stored(id)), ElementsAre("Yes", "No"));
}

TEST_F(Editing, AQuestionThatWasLeftOutStaysOutWhenAWordIsMended)
{
    tWQUESTION0x01_tag kept = Stored(Add("Warm", {"Yes", "No"}));
    // Stored directly, so the editor opens on a question that is already left out.
    kept.Active = 0;
    ASSERT_TRUE(Set->SaveQuestion(kept));
    Press(key::Enter);
    person::Type("Very ");
    Press(key::F5);
    // Shows that F5 did store something; otherwise the check of the tick would pass on an
    // untouched record.
    EXPECT_NE(Stored(kept.Id).Stem.Text, kept.Stem.Text);
    EXPECT_EQ(Stored(kept.Id).Active, 0);
}

TEST_F(Editing, AnswersOfAnotherQuestionComeWithoutItsCorrectOne)
{
    constexpr uint32_t useButton = 3154, copyButton = 3156, firstButton = 3157;
    tWQUESTION0x01_tag heparin = Stored(Add("Heparin", {"Protamine", "Naloxone"}));
    // The kind is kept in the question and again in its choice, and both have to say that there is
    // a correct answer.
    heparin.Kind = heparin.Choice.Kind = pollkind::CorrectAnswer;
    heparin.Choice.CorrectKeys = 1 << 1;
    ASSERT_TRUE(Set->SaveQuestion(heparin));
    const int morphine = Add("Morphine");
    Press(key::Enter);
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, firstButton);
        EXPECT_FALSE(dialog.ChildWithId(useButton)->IsEnabled()) << "what is correct would be shared, too";
        // A copy brings the labels but neither the mark nor the kind. Morphine ends with no
        // correct key, while Heparin keeps 1 << 1.
        person::Press(dialog, copyButton);
    });
    Command(cmd::TakeScale);
    EXPECT_THAT(LabelsOf(Stored(morphine)), ElementsAre("Protamine", "Naloxone"));
    EXPECT_EQ(Stored(morphine).Choice.CorrectKeys, 0);
    EXPECT_EQ(Stored(morphine).Kind, pollkind::LabelChoices);
    EXPECT_EQ(Stored(heparin.Id).Choice.CorrectKeys, 1 << 1);
}

TEST_F(Editing, KeysThatAreChangedBesideAnOpenEditorStay)
{
    const int id = Add("Coffee", {"Yes", "No"});
    Press(key::Enter);
    person::Type("Black ");
    // The record is changed behind the editor, which was opened before and holds a typed word. F5
    // has to store the word without writing back the key settings it began with.
    tWQUESTION0x01_tag keys = Stored(id);
    keys.Choice.AbstainMode = keys.Choice.ZeroKey = 1;
    ASSERT_TRUE(Set->SaveQuestion(keys));
    Press(key::F5);
    EXPECT_NE(Stored(id).Stem.Text.Str().find("Black"), std::string::npos);
    EXPECT_TRUE(Stored(id).Choice.AbstainMode == 1 && Stored(id).Choice.ZeroKey == 1);
}

TEST_F(Editing, AGroupIsMadeOfARunThatIsStored)
{
    constexpr uint32_t runList = 5220;
    const int id = Add("Colour");
    // The last argument is the number of the run. With runs 2 and 5 the list must go by the stored
    // numbers, as Run 5 is only the second of them.
    Vote(id, {1, 1, 1, 1}, 2);
    Vote(id, {1, 2, 3, 3}, 5);
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, runList, "Run 5");
        person::Press(dialog, control::Ok);
    });
    ExpectBox("was successfully converted");
    EXPECT_TRUE(Command(cmd::QuestionToGroup));
}

TEST_F(Editing, NoGroupIsMadeOfMoreAnswersThanItHolds)
{
    Add("Board", {"1", "2", "3", "4", "5", "6", "7", "8", "9", "10"});
    // Ten answers are one more than a group has room for. The command still returns true, since
    // explaining the refusal counts as handling it.
    ExpectBox("up to nine subgroups, and this question has 10 answers");
    EXPECT_TRUE(Command(cmd::QuestionToGroup));
}

TEST_F(Editing, ChangedBarLabelsAreAskedAboutInEveryWayBack)
{
    const int id = Add("Colour");
    tWQUESTION0x01_tag sharing = Stored(id);
    // Question and text get new ids, but the choice keeps its own. Saving therefore makes a second
    // question that shares the scale of the first.
    sharing.Id = sharing.Stem.Id = sharing.Order = -1;
    ASSERT_TRUE(Set->SaveQuestion(sharing));
    ActiveView<QstNamesVw>()->SelectRecord(id);
    for (int16_t mode : {viewmode::None, viewmode::Polling, viewmode::Graph}) {
        Command(cmd::GraphLabels);
        // Set only after the label window is open, so that each way back is tried. Every one has
        // to ask, stay on Cancel, and store on Yes.
        Set->SeqInfo.ReturnMode = mode;
        const std::string label = "Bar " + std::to_string(mode);
        person::Fill(*ActiveView(), BarLabelEditor::FirstField + 1, label);
        // The field filled above belongs to key 2, and Ctrl+K marks that key as the correct one.
        // This is the 1 << 2 found after the loop.
        Press('K', {.Ctrl = true});
        ExpectBox("labels have been changed", control::Cancel);
        Press(key::Escape);
        ASSERT_TRUE(ActiveView<BarLabelEditor>());
        ExpectBox("labels have been changed", control::Yes);
        Press(key::Escape);
        EXPECT_THAT(getChoiceBarLabels(Stored(id).Choice, 1, 3),
                    ElementsAre("", label, "")); // the others follow theirs
        ASSERT_TRUE(ActiveView<QstNamesVw>());
    }
    EXPECT_EQ(Stored(id).Choice.CorrectKeys, 1 << 2);
    EXPECT_EQ(Stored(id).Kind, pollkind::CorrectAnswer);
    EXPECT_EQ(Stored(sharing.Id).Choice.CorrectKeys, 0) << "another question may have another correct answer";
}

TEST_F(Editing, AnswersThatAreSharedAreNotUndoneByAnOpenEditor)
{
    constexpr uint32_t useButton = 3154, firstButton = 3157;
    const int tea = Add("Tea", {"Yes", "No"}), coffee = Add("Coffee");
    Press(key::Enter);
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, firstButton);
        person::Press(dialog, useButton);
    });
    Command(cmd::TakeScale);
    ASSERT_EQ(Stored(coffee).Choice.Id, Stored(tea).Choice.Id);
    // Coffee now uses the scale of Tea. Its editor stays open with this word while the shared
    // answers are changed through the other question.
    person::Type("Black ");
    Set->QueryView(viewid::Questions)->BringToFront();
    ActiveView()->Send(msg::SelectRecord, tea);
    Press(key::Enter);
    Press(key::Tab);
    Press(key::End, {.Ctrl = true});
    Press(key::Enter);
    person::Type("Maybe");
    Press(key::F5);
    ASSERT_THAT(LabelsOf(Stored(tea)), ElementsAre("Yes", "No", "Maybe"));
    // This editor still has the two answers it took over. Storing its text must not put them back
    // in place of the three, which would undo the change for both questions.
    Set->QueryView(viewid::QuestionEditor, coffee)->BringToFront();
    Press(key::F5);
    EXPECT_NE(Stored(coffee).Stem.Text.Str().find("Black"), std::string::npos);
    EXPECT_THAT(LabelsOf(Stored(tea)), ElementsAre("Yes", "No", "Maybe"));
    EXPECT_THAT(LabelsOf(Stored(coffee)), ElementsAre("Yes", "No", "Maybe"));

    ActiveView<QstNamesVw>()->SelectRecord(coffee);
    Press(key::Enter);
    person::Type("Very ");
    Set->QueryView(viewid::Questions)->BringToFront();
    // The label window and the text editor of Coffee are now open together. The text is stored
    // first and the mark on key 1 afterwards, and the mark must reach Coffee but not Tea, although
    // they share a scale.
    Command(cmd::GraphLabels);
    Press('K', {.Ctrl = true});
    Set->QueryView(viewid::QuestionEditor, coffee)->BringToFront();
    Press(key::F5);
    Set->QueryView(viewid::GraphLabelEditor, coffee)->BringToFront();
    Press(key::Enter);
    EXPECT_EQ(Stored(coffee).Choice.CorrectKeys, 1 << 1);
    EXPECT_EQ(Stored(tea).Choice.CorrectKeys, 0);
}

TEST_F(Editing, F5InTheLabelsPollsTheirQuestion)
{
    Add("Colour");
    const int size = Add("Size");
    ActiveView()->Send(msg::SelectRecord, size);
    Command(cmd::GraphLabels);
    // F5 has to store this label without a box before it starts the poll, and to poll Size rather
    // than the first question.
    person::Fill(*ActiveView(), BarLabelEditor::FirstField + 1, "NO");
    Press(key::F5);
    ASSERT_TRUE(ActiveView<QstPollingView>());
    EXPECT_EQ(Set->SeqInfo.PollQuestionId, size);
    EXPECT_EQ(getChoiceBarLabels(Stored(size).Choice, 1, 2), (std::vector<std::string>{"", "NO"}));
}

TEST_F(Editing, TheLabelsOfANewQuestionLeadBackToItsEditor)
{
    // With -1 the editor opens for a question that has no record yet, so its labels cannot be
    // stored on their own.
    ASSERT_TRUE(Set->OpenQuestionEditor(-1, pollkind::LabelChoices, -1));
    Settle();
    person::Type("Tea?");
    ASSERT_TRUE(Command(cmd::GraphLabels));
    person::Fill(*ActiveView(), BarLabelEditor::FirstField, "Yes");
    // Enter hands the label to the waiting editor. It is stored with the question by the F5 below,
    // once a name has been given.
    Press(key::Enter);
    EXPECT_TRUE(ActiveView<ScaleEditor>());
    NameIt("Tea");
    Press(key::F5);
    EXPECT_THAT(Names(), ElementsAre("Tea"));
    EXPECT_THAT(getChoiceBarLabels(Stored(1).Choice, 1, 1), ElementsAre("Yes"));
}

TEST_F(Editing, ACorrectedVoteIsStoredAndAFailureKeepsTheGridOpen)
{
    const int id = Add("Colour");
    Vote(id, {1, 2, NoVote, 3});
    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    ASSERT_TRUE(Command(cmd::EditVotes));
    ASSERT_TRUE(ActiveView<VoteGridView>());
    // Enter opens the first cell, where 3 replaces 1. The next Enter moves down, and there 1
    // replaces 2, which gives 3, 1, none and 3.
    Press(key::Enter);
    person::Type("3");
    Press(key::Enter);
    person::Type("1"); // typing alone begins to edit
    Press(key::Enter);

    const std::string votes = Set->GetDataPath();
    // Yes to storing now fails, and the second box reports it. The grid must stay with both
    // corrections, because the second Escape stores them without their being typed again.
    host::SetReadOnly(votes, true);
    ExpectBox("", control::Yes);
    ExpectBox("");
    Press(key::Escape);
    ASSERT_TRUE(ActiveView<VoteGridView>());

    host::SetReadOnly(votes, false);
    ExpectBox("", control::Yes);
    Press(key::Escape);
    EXPECT_TRUE(ActiveView<QstNamesVw>());
    EXPECT_EQ(VotesOf(id), (Keys{3, 1, NoVote, 3}));
}

TEST_F(Editing, VotesAreStoredOnlyWhenAPersonSaysSo)
{
    const int id = Add("Colour");
    Vote(id, {1, 2, 1, 3});
    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    ASSERT_TRUE(Command(cmd::EditVotes));
    // Both windows are kept by pointer, since the test goes back to each after the other has
    // become active.
    ztbseview* votes = ActiveView();
    auto* other = Open<QstSetDocument>(MakeSet("OTHER.WQM"));
    ASSERT_TRUE(other->OpenQuestionEditor(-1, pollkind::LabelChoices, -1));
    Settle();
    person::Type("Tea?");
    ztbseview* text = ActiveView();
    votes->BringToFront();
    Press(key::Enter);
    person::Type("3");
    Press(key::Enter);
    App->ConfirmExit = false;
    text->BringToFront();
    // Going to another window is no consent, so the corrected 3 must not be in the store yet.
    EXPECT_EQ(VotesOf(id), (Keys{1, 2, 1, 3}));
    votes->BringToFront();
    // No gives up the votes, then Cancel at the question keeps the application open. The grid
    // still holds its correction and has to ask again at the Escape below, where Yes turns 1, 2,
    // 1, 3 into 3, 2, 1, 3.
    ExpectBox("polling data has changed", control::No);
    ExpectBox("question has been changed", control::Cancel);
    EXPECT_FALSE(App->CanClose());
    EXPECT_EQ(VotesOf(id), (Keys{1, 2, 1, 3}));
    votes->BringToFront();
    ExpectBox("polling data has changed", control::Yes);
    Press(key::Escape);
    EXPECT_EQ(VotesOf(id), (Keys{3, 2, 1, 3}));
}

TEST_F(Editing, AnOpenGridBringsNoPurgedVotesBack)
{
    const int colour = Add("Colour"), size = Add("Size");
    Vote(colour, {1, 2, 1, 3});
    Vote(size, {1, 1, 2, 3});
    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    ASSERT_TRUE(Command(cmd::EditVotes));
    Press(key::Enter);
    person::Type("3");
    Press(key::Enter);
    // The votes are erased while the grid holds a change to them. Saving must not write that
    // change back as if the run still existed.
    ASSERT_TRUE(Set->EraseQuestionVotes(colour));
    ASSERT_TRUE(Command(cmd::Save));
    // The column of Colour has to disappear from the open grid, too, leaving the one for Size. The
    // store then has a single header with its id.
    EXPECT_EQ(ActiveView<VoteGridView>()->Grid().GetCurGrid()->Columns().Count(), 1);
    const std::vector<VoteStore::Header> left = Set->Votes.LoadHeaders();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(int(left.front().ItemId), size);
}

} // namespace
