/*
 * Checks which window the notes program makes from its arguments, and how the help window moves
 * between pages. The arguments become a wish, and InitMainWindow alone turns this into an editor,
 * a help window or a popup, with no need to run the program. The help window is shown for real and
 * worked with keys, with the selection in its tree telling which page it is on.
 */
#include "notes/help_popup.h"
#include "notes/help_window.h"
#include "notes/note_editor.h"
#include "notes/notes_program.h"
#include "platform/host/files/files.h"
#include "platform/testing/person.h"

#include <gmock/gmock.h>

using namespace testing;

TEST(NotesProgram, OpensTheWindowThatIsAskedFor)
{
    std::string help = host::TempFolder() + "\\BOOK.HLP", note = host::TempFolder() + "\\NEW.TXT";
    host::ReplaceFile(help, "page 7 \"Title\"\nText\nitem 8 \"Item\"\nIts text\n");
    // Each case expects exactly one of the three kinds. A popup needs a topic that exists: 8 gets
    // one, while 9 falls back to the full window.
    struct
    {
        std::vector<std::string> arguments;
        bool editor, window, popup;
    } cases[] = {
        {{note}, true, false, false},
        {{"-help", help}, false, true, false},
        {{"-help", help, "8"}, false, true, false},
        {{"-help", help, "8", "-popup=10,20,30,40"}, false, false, true},
        {{"-help", help, "9", "-popup=10,20,30,40"}, false, true, false}, // no such topic: the title page
    };
    for (auto& c : cases) {
        NotesProgram program(ReadWish(c.arguments));
        program.InitMainWindow();
        TWindow* window = program.MainWindow();
        EXPECT_EQ(dynamic_cast<NoteEditor*>(window) != nullptr, c.editor);
        EXPECT_EQ(dynamic_cast<HelpWindow*>(window) != nullptr, c.window);
        EXPECT_EQ(dynamic_cast<HelpPopup*>(window) != nullptr, c.popup);
    }

    NotesProgram program(ReadWish({"-help", note}));
    // The answer has to wait before InitMainWindow, which raises the message itself. Afterwards
    // there is no main window at all.
    person::Answer(control::Ok); // "could not be opened"
    program.InitMainWindow();
    EXPECT_FALSE(person::IsAnswerLeft());
    EXPECT_EQ(program.MainWindow(), nullptr);
}

TEST(HelpWindow, FollowsLinksAndFindsTheWayBack)
{
    std::string help = host::TempFolder() + "\\LINKS.HLP";
    host::ReplaceFile(help,
                      "page 17 \"First\"\nSee [the second](18).\n\npage 18 \"Second\"\nText\nitem 19 \"Item\"\nText\n");
    HelpShelf shelf;
    ASSERT_TRUE(shelf.Open(help));
    TApplication program("Help");
    // Topic 0 asks for no page in particular and gives the first.
    auto* window = new HelpWindow(shelf, 0);
    program.SetMainWindow(window);
    window->Create();
    window->Show();
    PumpMessages();
    auto* tree = dynamic_cast<TTreeWindow*>(window->ChildWithId(100));
    ASSERT_TRUE(tree);
    auto shown = [&] { return tree->GetText(tree->GetSel()); };
    EXPECT_EQ(shown(), "First");

    // Tab moves to the page's link and Enter follows it.
    person::Key(key::Tab);
    person::Key(key::Enter);
    EXPECT_EQ(shown(), "Second");
    person::Key(key::Left, {.Alt = true});
    EXPECT_EQ(shown(), "First");
    person::Key(key::Left, {.Alt = true}); // no further back
    EXPECT_EQ(shown(), "First");

    // Item 19 has no entry of its own selected; the page that holds it is.
    window->ShowShelf(shelf, 19);
    EXPECT_EQ(shown(), "Second");
    person::Key(key::Escape);
    // The window can still be asked, as Escape only begins its closing.
    EXPECT_TRUE(window->IsClosing());
}
