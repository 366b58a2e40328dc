/*
 * Works the note editor with simulated keys, clicks and answers, and compares what reaches the
 * file byte for byte. Each test begins with the same two-line file in the temporary folder, and
 * most of them open it as the main window of a program. Answers to questions and file choosers are
 * queued before the call that raises them, because that call does not return until it is answered.
 */
#include "notes/note_editor.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "tests/support/contents.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

constexpr uint32_t save = 2, saveAs = 4;

class Notes : public Test
{
protected:
    void SetUp() override { host::ReplaceFile(Path, "one\r\ntwo\r\n"); }
    void TearDown() override
    {
        // The planted failure and the read-only mark go first, or they could spoil the deletion
        // and leave the file to the next test.
        host::testing::FailOperation(0);
        host::SetReadOnly(Path, false);
        host::DeleteFile(Path);
    }

    NoteEditor& Open()
    {
        NoteFile file;
        EXPECT_EQ(file.Read(Path), FileError::None);
        auto* editor = new NoteEditor(std::move(file));
        // The program is given the editor as its main window, so nothing here deletes it.
        Program.SetMainWindow(editor);
        editor->Create();
        editor->Show();
        PumpMessages();
        return *editor;
    }

    std::string Path = host::TempFolder() + "\\NOTES.TXT";
    TApplication Program{"Notes"};
};

} // namespace

TEST_F(Notes, KeepTheLineEndsOfTheirFile)
{
    // The view has bare \n, but the file keeps its own line ends. The new first line takes \n only
    // where the file has nothing else; the mixed and the empty file get \r\n. The last row checks
    // that unusual bytes and a tab pass through unchanged.
    struct
    {
        const char *before, *shown, *after;
    } cases[] = {
        {"a\r\nb\r\n", "a\nb\n", "x\r\na\r\nb\r\n"},
        {"a\nb", "a\nb", "x\na\nb"},
        {"a\r\nb\nc", "a\nb\nc", "x\r\na\r\nb\r\nc"}, // mixed
        {"", "", "x\r\n"},
        {"nbsp\xA0 \x81\t.", "nbsp\xA0 \x81\t.", "x\r\nnbsp\xA0 \x81\t."},
    };
    for (auto& c : cases) {
        host::ReplaceFile(Path, c.before);
        NoteEditor& editor = Open();
        EXPECT_EQ(editor.ClientWindow()->Title(), c.shown);
        // The caret stands at the end after opening, so it must be moved to put the new line on
        // top.
        person::Key(key::Home, {.Ctrl = true});
        person::Type("x");
        person::Key(key::Enter);
        editor.SendCommand(save);
        EXPECT_EQ(ContentOf(Path), c.after);
        EXPECT_TRUE(editor.CanClose());
    }
}

TEST_F(Notes, AskAboutWhatIsNotSaved)
{
    NoteEditor& editor = Open();
    EXPECT_TRUE(editor.CanClose());
    // Tab is text here and does not move the focus.
    person::Key(key::Tab);
    person::Answer(control::Cancel);
    EXPECT_FALSE(editor.CanClose());
    // No lets the window close without writing. The text still counts as unsaved, so the next call
    // asks again.
    person::Answer(control::No);
    EXPECT_TRUE(editor.CanClose());
    EXPECT_EQ(ContentOf(Path), "one\r\ntwo\r\n");
    person::Answer(control::Yes);
    EXPECT_TRUE(editor.CanClose());
    EXPECT_EQ(ContentOf(Path), "one\r\ntwo\r\n\t");
    EXPECT_TRUE(editor.CanClose()); // nothing left to ask about
    EXPECT_FALSE(person::IsAnswerLeft());
}

TEST_F(Notes, ShowANewerLogThatCameMeanwhile)
{
    NoteEditor& editor = Open();
    host::ReplaceFile(Path, "newer");
    editor.ShowAgain();
    EXPECT_EQ(editor.ClientWindow()->Title(), "newer");

    // Typing makes the text unsaved, and from then on ShowAgain leaves it alone.
    person::Type("x");
    host::ReplaceFile(Path, "newest");
    editor.ShowAgain();
    EXPECT_EQ(editor.ClientWindow()->Title(), "xnewer"); // what was typed stays
}

TEST_F(Notes, StayOpenWhenTheDiskIsFullAndCanGoElsewhere)
{
    NoteEditor& editor = Open();
    person::Type("new");

    // The first file operation from here on fails. Yes therefore leads to an error box, which
    // needs its own Ok, and the editor refuses to close.
    host::testing::FailOperation(1, FileError::DiskFull);
    person::Answer(control::Yes);
    person::InNextDialog([&](TDialog& box) { person::Press(box, control::Ok); });
    EXPECT_FALSE(editor.CanClose());
    EXPECT_FALSE(person::IsAnswerLeft());
    // A failed save must leave the old contents whole, not cut short.
    EXPECT_EQ(ContentOf(Path), "one\r\ntwo\r\n");

    std::string other = host::TempFolder() + "\\OTHER.TXT";
    person::AnswerFile(other);
    editor.SendCommand(saveAs);
    EXPECT_EQ(ContentOf(other), "one\r\ntwo\r\nnew");
    // The editor now belongs to the new file, so closing raises no question about the old one.
    EXPECT_THAT(editor.Title(), StartsWith("OTHER.TXT"));
    EXPECT_TRUE(editor.CanClose());
}

TEST_F(Notes, OfAFileThatCanOnlyBeReadTakeNothing)
{
    host::SetReadOnly(Path, true);
    NoteEditor& editor = Open();
    EXPECT_THAT(editor.Title(), HasSubstr("can only be read"));
    person::Type("x");
    person::Key(key::Tab);
    // Had the keys changed the text, this would ask.
    EXPECT_TRUE(editor.CanClose());

    std::string other = host::TempFolder() + "\\COPY.TXT"; // which can be written
    person::AnswerFile(other);
    editor.SendCommand(saveAs);
    person::Click(*editor.ClientWindow(), {50, 100}); // below the last line
    person::Type("x");
    editor.SendCommand(save);
    EXPECT_EQ(ContentOf(other), "one\r\ntwo\r\nx");
}

TEST_F(Notes, BeginWithAFileThatIsNotThere)
{
    host::DeleteFile(Path);
    // Open expects no error even for a missing file, and the file appears only with the first
    // save.
    NoteEditor& editor = Open();
    EXPECT_TRUE(editor.CanClose());
    EXPECT_FALSE(host::FileExists(Path));
    person::Type("first");
    editor.SendCommand(save);
    EXPECT_EQ(ContentOf(Path), "first");
}
