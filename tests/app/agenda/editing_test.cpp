#include "app/agenda/data/topic_clipboard.h"
#include "app/agenda/views/topic_editor.h"
#include "app/common/clipboard/record_clipboard.h"
#include "core/app/base_frame.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/decoration.h"
#include "platform/window/clipboard.h"
#include "tests/app/agenda/agenda_fixture.h"
#include "tests/support/sheets.h"

using namespace testing;

using AgendaEditing = AgendaFixture;

constexpr uint32_t selectedTopic = 5527;

TEST_F(AgendaEditing, WorksByKeyboardAlone)
{
    OpenAgenda({});
    for (const char* text : {"One", "Three"}) {
        Press(key::Insert);
        person::Type(text);
        Press(key::Enter);
    }
    Press(key::Up);
    Press(key::Insert);
    person::Type("Two");
    person::Look(*App->Frame, "agenda_topic_editor");
    Press(key::Enter);
    EXPECT_EQ(Stored(), "One Two Three");

    Press(key::Space);
    Press(key::Up, {.Ctrl = true});
    Press(key::F7);
    person::Type("Say this");
    Press(key::Enter);
    person::Type("and that");
    person::Look(*App->Frame, "agenda_note");
    Press(key::F5);
    std::string note;
    ASSERT_TRUE(Agenda().FetchTopicNote(3, note));
    EXPECT_EQ(labels::Plain(note), "Say this\nand that");
    EXPECT_EQ(Stored(), "Two* One Three");
    person::Look(*App->Frame, "agenda");

    Command(cmd::EditTitle);
    Command(606);
    person::Type("Today");
    Press(key::Enter);
    EXPECT_EQ(labels::Plain(Agenda().Behaviors.Title), "Today");
    EXPECT_THAT(Agenda().Views(), SizeIs(1));
}

TEST_F(AgendaEditing, LosesNoMoveOrTickToAnEditor)
{
    AgnSetDocument& agenda = OpenAgenda({TopicOf("One"), TopicOf("Two")});
    auto* outline = ActiveView<AgendaVw>();
    Press(key::Enter);
    ztbseview* editor = ActiveView();
    Press(key::End);
    person::Type("!");
    outline->SendCommand(cmd::TagRecord);
    outline->SendCommand(cmd::MoveRecordDown);
    ASSERT_TRUE(editor->VnCommit(false));
    EXPECT_EQ(Stored(), "Two One!*");

    ExpectBox("delete this topic", control::Yes);
    outline->SendCommand(cmd::DeleteRecord);
    Settle();
    EXPECT_EQ(Stored(), "Two");
    EXPECT_THAT(agenda.Views(), SizeIs(1)); // the editor has gone with its topic
    Topic gone;
    EXPECT_FALSE(agenda.LoadTopic(1, gone));
}

TEST_F(AgendaEditing, ChoosesMakesAndClearsTheToolOfATopic)
{
    MakeSet("QUIZ.WQM");
    OpenAgenda({TopicOf("Warm-up: who is here?")});
    Press(key::Enter);
    person::InNextDialog([](TDialog& settings) {
        person::Press(settings, 5603);
        person::Look(settings, "agenda_topic_dialog");
        person::Press(settings, control::Ok);
    });
    Press(key::Tab);
    Press(key::Space);
    Press(key::Enter);
    Topic topic;
    ASSERT_TRUE(Agenda().LoadTopic(1, topic));
    EXPECT_EQ(topic.ToolFile, "\\QUIZ.WQM");
    EXPECT_TRUE(topic.Continues);

    // A new tool opens at once, and leads back to the editor.
    Press(key::Enter);
    person::Answer(control::Ok);
    Command(cmd::TopicNewTool);
    ASSERT_EQ(Manager().GetCurrentDoc()->DocPath(), Folder + "Warm-up who is here.WQM");
    Command(cmd::CloseDocument);
    ASSERT_TRUE(ActiveView<AgnEditVw>());

    // A file that is gone: No chooses another one, Yes leaves the topic without a tool.
    host::DeleteFile(Folder + "Warm-up who is here.WQM");
    ExpectBox("does not exist", control::No);
    person::Answer(control::Ok); // with the first set of the meeting
    Press(key::Escape);
    ASSERT_TRUE(ActiveView<AgnEditVw>());
    host::DeleteFile(Folder + "QUIZ.WQM");
    ExpectBox("does not exist", control::Yes);
    Press(key::Enter);
    ASSERT_TRUE(ActiveView<AgendaVw>());
    ASSERT_TRUE(Agenda().LoadTopic(1, topic));
    EXPECT_FALSE(CanRun(topic));
}

TEST_F(AgendaEditing, CopiesTheSelectedTopicWhenNoneIsTagged)
{
    OpenAgenda({TopicOf("One"), TopicOf("Two", "QUIZ.WQM"), TopicOf("Three")});
    Press(key::Down);
    person::InNextDialog([](TDialog& copy) {
        person::Press(copy, selectedTopic);
        person::Press(copy, control::Ok);
    });
    Command(cmd::Copy);
    Command(cmd::Paste);
    EXPECT_EQ(Stored(), "One Two Two Three");
}

TEST_F(AgendaEditing, StaysAtTheTopicWhoseToolWasMade)
{
    OpenAgenda({TopicOf("One"), TopicOf("Two")});
    Press(key::Insert);
    person::Type("Quiz");
    person::Answer(control::Ok);
    Command(cmd::TopicNewTool);
    Command(cmd::GoHome);
    Press(key::Enter);
    ASSERT_EQ(Stored(), "One Quiz Two");
    EXPECT_EQ(ActiveView<AgendaVw>()->GetSelectedIndex(), 1);
}

TEST_F(AgendaEditing, PastesBehindTheSelectionInTheirOwnOrder)
{
    MakeSet("QUIZ.WQM");
    AgnSetDocument& agenda = OpenAgenda({TopicOf("One", "QUIZ.WQM"), TopicOf("Two"), TopicOf("Three")});
    agenda.StoreTopicNote(2, "Note");
    ASSERT_TRUE(CopyTopics(agenda, 1, {.Which = CopyChoice::Selected, .Marks = true, .Title = true}));
    EXPECT_EQ(clipboard::Text(), "#T\r\nAgenda\r\n\r\n#A\r\nOne\r\n#E\r\n");
    ASSERT_TRUE(CopyTopics(agenda, 1, {.Which = CopyChoice::All}));
    EXPECT_THAT(*clipboard::Data("ZT Agn Def"), SizeIs(4 + 3 * 2872));
    ActiveView()->SendCommand(cmd::Paste);
    EXPECT_EQ(Stored(), "One One Two Three Two Three");
    std::string note;
    EXPECT_TRUE(agenda.FetchTopicNote(5, note) && note == "Note");

    clipboard::Put("#T\r\nNew title\r\n#A\r\nRoom #E 4\r\n \r\nLast\r\n\r\n#E");
    ASSERT_TRUE(PasteTopics(agenda, -1));
    EXPECT_THAT(Stored(), EndsWith("Three Room #E 4 Last"));
    EXPECT_EQ(agenda.Behaviors.Title, "New title");
    clipboard::Put("Any text");
    ExpectBox("holds no topics");
    EXPECT_FALSE(PasteTopics(agenda, -1));
}

TEST_F(AgendaEditing, BelievesNothingThatIsPasted)
{
    AgnSetDocument& agenda = OpenAgenda({});
    BlockWriter block;
    block.Count(1);
    block.Add(TopicOf("Evil", "..\\..\\OTHER\\QUIZ.WQM"));
    clipboard::Put("", {{"ZT Agn Def", block.Bytes}}); // its note is missing
    person::Answer(control::Ok);
    EXPECT_FALSE(PasteTopics(agenda, -1));

    clipboard::Put("", {{"ZT Agn Def", block.Bytes + std::string(1024, 'x')}});
    ASSERT_TRUE(PasteTopics(agenda, -1));
    EXPECT_TRUE(agenda.GetTopics().at(0).ToolFile.Empty());
}

TEST_F(AgendaEditing, KeepsItsBehavioursAndHandsTheLogoToTheMeeting)
{
    const std::string path = OpenAgenda({TopicOf("One")}).DocPath();
    const int size = Agenda().LookFeel.Fonts[lookfont::Topics].Size;
    InNextSheet([](TPropertySheet& sheet) {
        person::Choose(*sheet.CurrentPage(), 5581, "Numbers");
        person::Look(sheet, "agenda_behaviours");
        sheet.SelectPage(1);
        person::Press(*sheet.CurrentPage(), 5596);
        person::Fill(*sheet.CurrentPage(), 5631, "C:\\LOGO.BMP");
        person::Look(sheet, "agenda_pictures");
        person::Press(sheet, control::Ok);
    });
    Command(cmd::AgendaBehaviors);
    Command(596);
    Command(cmd::CloseDocument);
    EXPECT_TRUE(Manager().Decoration().ShowLogo);
    EXPECT_EQ(Manager().Decoration().LogoPath, "C:\\LOGO.BMP");

    auto* agenda = Open<AgnSetDocument>(path);
    EXPECT_GT(int(agenda->LookFeel.Fonts[lookfont::Topics].Size), size);
    std::vector<std::string> lines;
    agenda->GetBehaviorListing(lines);
    EXPECT_THAT(lines, AllOf(SizeIs(14), Contains(EndsWith("\tNumbers"))));

    // The picture has come along in the folder of the meeting, from wherever that was.
    Command(cmd::CloseDocument);
    host::ReplaceFile(Folder + "LOGO.BMP", "picture");
    Open<AgnSetDocument>(path);
    EXPECT_EQ(Manager().Decoration().LogoPath, Folder + "LOGO.BMP");
}
