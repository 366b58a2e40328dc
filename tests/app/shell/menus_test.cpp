// A command that no table answers is greyed for ever, and nobody is told why.

#include "app/common/commands.h"
#include "app/group/views/grp_commands.h"
#include "core/app/base_frame.h"
#include "core/richtext/spc_static.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/answers.h"
#include "tests/support/program_fixture.h"
#include "tests/support/voted_meeting.h"

namespace {

// One parameter of the suite: a file of the voted meeting and the views that are opened on it in
// turn.
struct Views
{
    const char* File;
    std::vector<uint32_t> Ids;
};

// GoogleTest finds this by the type of its argument and uses it to print the parameter, which
// would otherwise appear as raw bytes.
void PrintTo(const Views& views, std::ostream* out)
{
    *out << views.File;
}

// Goes down through the submenus. Items that are no command add nothing themselves, and a command
// that stands in several places keeps the text found last.
void Collect(const std::vector<TMenuItem>& items, std::map<uint32_t, std::string>& commands)
{
    for (const TMenuItem& item : items) {
        if (item.What == TMenuItem::Kind::Command)
            commands[item.Id] = item.Text;
        Collect(item.Items, commands);
    }
}

class Menus : public ProgramFixture, public testing::WithParamInterface<Views>
{
protected:
    // Of the menu bar, the view's keys and its buttons.
    std::map<uint32_t, std::string> Offered(ztbseview& view) const
    {
        // The map holds a command once, however many ways lead to it. Later sources overwrite
        // earlier ones, so a command with a button, a key and a menu item is reported with its
        // menu text.
        std::map<uint32_t, std::string> commands;
        for (uint32_t button : view.GetToolBarIds())
            commands[button] = "a button";
        for (const TAccelerator& key : App->Modules.GetAccelerators(view.GetKeysId()))
            commands[key.Command] = "a key";
        // Drops the id 0 that buttons or keys have brought in. The menu is added afterwards, so
        // its items are not filtered.
        commands.erase(0);
        Collect(App->Frame->ShownMenu().Items, commands);
        return commands;
    }

    // Looks for a handler with a probe instead of sending the command, so nothing is carried out.
    // The search starts at the window that receives commands, climbs through its parents and ends
    // at the application; the first hit decides.
    bool IsAnswered(uint32_t command) const
    {
        TMessage probe{.What = TMessage::Kind::Command, .Id = command, .Probe = true};
        for (TWindow* window = App->Frame->CommandTarget(); window; window = window->Parent())
            if (window->Find(probe))
                return true;
        return App->Find(probe);
    }
};

TEST_P(Menus, OfferOnlyWhatIsAnswered)
{
    // Made once, before the loop: the files outlast the restarts of the program below.
    VotedMeeting().Make(Manager());
    for (uint32_t id : GetParam().Ids) {
        ToolSetDoc* document = Open(Folder + GetParam().File);
        ASSERT_TRUE(document);
        ztbseview* view = document->FindView(id, 1);
        Settle();
        // Fatal on purpose: Offered needs the pointer, and it reads the menu that is shown, which
        // is the right one only while this view is active.
        ASSERT_TRUE(view && ActiveView() == view) << "view " << id;
        for (const auto& [command, text] : Offered(*view))
            EXPECT_TRUE(IsAnswered(command)) << "view " << id << ", command " << command << ": " << text;
        // Leaving an editor may raise a question, and whatever it is gets Cancel. The restart then
        // gives the next view a fresh program, which is why the document is opened anew in each
        // round.
        person::InUnexpectedDialog([](TDialog& box) { box.Destroy(control::Cancel); });
        Stop();
        Start();
    }
}

using Presenter = ProgramFixture;

TEST_F(Presenter, ChangesNothingThatWasPreparedWithoutTheCodeForIt)
{
    VotedMeeting().Make(Manager());
    Manager().Users().SetAccessLevel(eAccessLevel::Presenter);
    using namespace cmd;
    // Only what differs between the tools stands here; the four commands that all of them share
    // are added in the loop. QUIZ.WQM thus gets eight commands and DAY.WAM five.
    const std::pair<const char*, std::vector<uint32_t>> cases[] = {
        {"QUIZ.WQM", {RenameRecord, NewFromTemplate, GraphLabels, EditVotes}},
        {"WHO.WGM", {RenameRecord, NewFromTemplate, GraphLabels}},
        {"IDEAS.WLM", {EditTitle, EditVotes}},
        {"DAY.WAM", {EditTitle}},
    };
    for (const auto& [file, ownCommands] : cases) {
        ASSERT_TRUE(Open(Folder + file));
        std::vector<uint32_t> commands = {NewRecord, EditRecord, DeleteRecord, Cut};
        commands.insert(commands.end(), ownCommands.begin(), ownCommands.end());
        for (uint32_t command : commands) {
            // A presenter's command is not greyed but refused with a box. So Command returns true,
            // and the check for leftover answers is what shows that the box came: without it, a
            // command that went through silently would pass.
            ExpectBox("access level", control::Cancel);
            EXPECT_TRUE(Command(command)) << file << ", command " << command;
            EXPECT_FALSE(person::IsAnswerLeft()) << file << ", command " << command;
        }
        Manager().CloseAll();
        Settle();
    }
}

// With a set that lies there beside its votes: whose they are, the open meeting cannot know.
using MemoryStick = ProgramFixture;

TEST_F(MemoryStick, ShowsItsDocumentsWithoutVotesAndLetsNobodyVote)
{
    VotedMeeting().Make(Manager());
    // A plain folder outside the data folder is enough to stand for the stick.
    const std::string stick = "C:\\STICK\\";
    host::CreateFolder(stick);
    for (const char* kind : {"*.W*", "*.P*", "*.S*"})
        for (const FileInfo& file : host::ListFolder(Folder, kind, host::ListKind::Files))
            host::CopyFile(Folder + file.Name, stick + file.Name);
    // Taken after the copying, so that the copies count as the state that must not change.
    const DiskContent before = ReadDisk();
    for (const char* file : {"QUIZ.WQM", "IDEAS.WLM", "WHO.WGM", "DAY.WAM"}) {
        SCOPED_TRACE(file);
        // Dropping the file on the frame opens it by its path, without going through the folder of
        // the open meeting.
        TDropEvent dropped{{stick + file}};
        App->Frame->SendEvent(msg::DropFiles, dropped);
        Settle();
        ASSERT_TRUE(ActiveView());
        // These two commands are still answered, with a box that says why nothing happens. The
        // ones that work on votes, below, are not answered at all.
        ExpectBox("lies in no meeting");
        EXPECT_TRUE(Command(cmd::Advance));
        ExpectBox("no graph to show yet");
        EXPECT_TRUE(Command(cmd::ShowGraph));
        for (uint32_t ofVotes : {cmd::EditVotes, cmd::AssignToGroups, cmd::PurgeFile})
            EXPECT_FALSE(Command(ofVotes)) << ofVotes;
        Manager().CloseAll();
        Settle();
    }
    DiskContent after = ReadDisk();
    // Erased from `after` alone, so the comparison also needs this file to be missing in `before`.
    // A document opened above that snapshot could put it there and make the test fail.
    after.erase("C/ZT5XDATA/ZTMRU.INI"); // the files that were used last
    EXPECT_EQ(after, before);
}

using Writer = ProgramFixture;

// Runs six editors through four ways of leaving, 24 rounds in all. Each round types the same wrong
// word, and the text is checked after the four rounds of an editor.
TEST_F(Writer, IsAskedOnceAboutAMisspeltWordHoweverTheEditorIsLeft)
{
    constexpr uint32_t correction = 6303;
    // AsksToSave tells whether this way of leaving first asks about the changes; the other two
    // keep them without a question.
    const struct
    {
        const char* Name;
        bool AsksToSave;
        std::function<void()> Leave;
    } ways[] = {{"F5", false, [] { Press(key::F5); }},
                {"the tool bar", false, [&] { Command(cmd::SaveCloseView); }},
                {"Escape", true, [] { Press(key::Escape); }},
                {"the window's button", true, [&] { ActiveView()->Parent()->Send(msg::Close); }}};
    const std::pair<const char*, uint32_t> editors[] = {
        {"QUIZ.WQM", viewid::QuestionEditor},   {"IDEAS.WLM", viewid::ItemEditor},
        {"IDEAS.WLM", viewid::ListTitleEditor}, {"WHO.WGM", viewid::GroupEditor},
        {"DAY.WAM", viewid::AgendaTitleEditor}, {"DAY.WAM", viewid::TopicNote}};
    VotedMeeting().Make(Manager());
    Manager().AutoSpell = true;
    for (const auto& [file, editor] : editors) {
        ToolSetDoc* document = Open(Folder + file);
        ASSERT_TRUE(document);
        for (const auto& [name, asksToSave, leave] : ways) {
            SCOPED_TRACE(file + (" " + std::to_string(editor)) + ", " + name);
            ASSERT_TRUE(document->FindView(editor, 1));
            Settle();
            person::Type("Teh ");
            // The editor of the list's title brings no such question. An answer queued for it
            // would be left over and fail the check below.
            if (asksToSave && editor != viewid::ListTitleEditor)
                ExpectBox("change", control::Yes);
            // Queued after the answer about saving, because the spelling is asked about only once
            // the text is to be kept.
            AnswerWith(correction, "The");
            leave();
            Settle();
            EXPECT_FALSE(person::IsAnswerLeft());
        }
        ASSERT_TRUE(document->FindView(editor, 1));
        Settle();
        // Each round adds its word in front of what is there, so four corrected words must stand
        // at the start. A way of leaving that lost the text or the correction would leave fewer.
        // The cast is to a reference and throws if the focus is not in a text editor.
        EXPECT_THAT(dynamic_cast<SpcStatic&>(*TWindow::FocusWindow()).Text().Chars(),
                    testing::StartsWith("The The The The "));
        Manager().CloseAll();
        Settle();
    }

    // The audience is shown no such box.
    ASSERT_TRUE(Open(Folder + "QUIZ.WQM")->FindView(viewid::QuestionEditor, 1));
    Settle();
    // From here on no answer is queued, unlike in the rounds above: the same wrong word and the
    // same key must pass without a box.
    Command(cmd::Showtime);
    person::Type("Teh ");
    Press(key::F5);
}

using namespace viewid;

// Not the text form of a list's graph: it shows the graph's menu, and greys what it cannot do.
INSTANTIATE_TEST_SUITE_P(Of, Menus,
                         testing::Values(Views{"QUIZ.WQM",
                                               {Questions, QuestionEditor, Polling, Graph, GraphLabelEditor, VoteGrid}},
                                         Views{"IDEAS.WLM",
                                               {List, ItemEditor, ListTitleEditor, EndSegmentEditor, EndSegment,
                                                Criteria, CriterionEditor, Polling, Graph, GraphLabelEditor, VoteGrid}},
                                         Views{"WHO.WGM", {Groups, GroupEditor, Polling, Graph, GraphLabelEditor}},
                                         Views{"PEOPLE.WPM", {RosterGrid, Polling}},
                                         Views{"DAY.WAM", {Agenda, TopicEditor, AgendaTitleEditor, TopicNote}}),
                         [](const auto& views) { return host::SplitPath(views.param.File).Name; });

} // namespace
