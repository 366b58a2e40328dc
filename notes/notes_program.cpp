/*
 * Decides from the command line whether to edit a file, open the help window or show a popup, and
 * starts the window for it. ReadWish sorts the arguments, and IsDoneElsewhere first offers the
 * task to a running program, which listens under a name made the same way. If none takes it, the
 * program opens its own window and, unless that is a popup, listens for later requests.
 */
#include "notes/notes_program.h"

#include "notes/help_popup.h"
#include "notes/help_window.h"
#include "notes/note_editor.h"
#include "notes/texts.h"
#include "platform/host/clock.h"
#include "platform/host/process.h"
#include "platform/host/text.h"
#include "platform/window/clipboard.h"
#include "platform/window/dialogs/dialog.h"
#include "platform/window/instance.h"
#include "platform/window/wait.h"

#include <cstdio>
#include <cstdlib>

namespace {

constexpr const char* helpWindow = "help"; // by which others speak to it

// A file is edited in one window only.
std::string NameOfEditor(const std::string& file)
{
    // The full path in upper case makes different spellings of one path give one name. Teller and
    // listener both use this function, so they must go on agreeing.
    return "notes-" + std::to_string(std::hash<std::string>()(host::Upper(host::FullPath(file))));
}

// A file and a topic to show, or nothing: then the program that needed help has ended.
void DoInHelp(HelpWindow& window, const std::string& wanted)
{
    if (wanted.empty())
        return window.CloseWindow();
    // IsDoneElsewhere joins the two with "\n": "A.TXT\n12" gives the file "A.TXT" and the topic
    // 12. If that file can't be opened, the window keeps what it shows.
    size_t parted = std::min(wanted.find('\n'), wanted.size() - 1);
    HelpShelf shelf;
    if (!shelf.Open(wanted.substr(0, parted)))
        return;
    window.ShowShelf(std::move(shelf), uint32_t(std::strtoul(wanted.c_str() + parted + 1, nullptr, 10)));
    window.BringToTop();
}

} // namespace

Wish ReadWish(const std::vector<std::string>& arguments)
{
    Wish wish;
    TRect place;
    // The first argument that is no option is the file, and a later one is the topic. Text that is
    // no number gives topic 0, which leads to the title page if no book has it.
    for (const std::string& argument : arguments)
        if (argument == "-help")
            wish.Help = true;
        else if (std::sscanf(argument.c_str(), "-popup=%d,%d,%d,%d", &place.left, &place.top, &place.right,
                             &place.bottom) == 4)
            wish.Beside = place;
        else if (wish.File.empty())
            wish.File = argument;
        else
            wish.Topic = uint32_t(std::strtoul(argument.c_str(), nullptr, 10));
    return wish;
}

bool IsDoneElsewhere(const Wish& wish)
{
    if (!wish.Help)
        return instance::Tell(NameOfEditor(wish.File), "show");
    // A popup is not handed on; it runs in a program of its own, beside the help window if there
    // is one.
    return !wish.Beside && instance::Tell(helpWindow, wish.File + "\n" + std::to_string(wish.Topic));
}

NotesProgram::NotesProgram(Wish wish) : TApplication("Zentara notes", &Texts()), Asked(std::move(wish)) {}

void NotesProgram::InitMainWindow()
{
    Asked.Help ? OpenHelp() : OpenNotes();
}

void NotesProgram::OpenNotes()
{
    NoteFile file;
    if (file.Read(Asked.File) != FileError::None)
        return GiveUp(text::NotOpened, text::Notes);
    auto* window = new NoteEditor(std::move(file));
    SetMainWindow(window);
    // The listener holds a bare pointer to the window. What the message says doesn't matter here:
    // being called is enough to show the window again.
    instance::Listen(NameOfEditor(Asked.File), [window](const std::string&) { window->ShowAgain(); });
}

// The program that comes to the front asks at once for what was copied here, and would wait for seconds.
int NotesProgram::TermInstance(int status)
{
    // Waits until the clipboard belongs to someone else, but for no more than about half a second.
    const auto end = host::Milliseconds() + 500;
    WaitUntil([=] { return !clipboard::IsOwn() || host::Milliseconds() > end; });
    return TApplication::TermInstance(status);
}

void NotesProgram::OpenHelp()
{
    HelpShelf shelf;
    if (!shelf.Open(Asked.File))
        return GiveUp(text::NoHelp, text::Help);
    const HelpPage* page = shelf.Page(Asked.Topic);
    // If no book has the topic, the help window opens instead. Otherwise Find can't give null,
    // because Page chose this page by the same search.
    if (Asked.Beside && page)
        return SetMainWindow(new HelpPopup(*page->Find(Asked.Topic), *Asked.Beside, [this](uint32_t topic) {
            // A link starts the program without -popup, so its topic goes to the open help window
            // or to a new one.
            TProcess().Start("NOTES", {"-help", Asked.File, std::to_string(topic)});
        }));
    auto* window = new HelpWindow(std::move(shelf), Asked.Topic);
    SetMainWindow(window);
    instance::Listen(helpWindow, [window](const std::string& wanted) { DoInHelp(*window, wanted); });
}

void NotesProgram::GiveUp(uint32_t why, uint32_t title)
{
    // No main window has been set at this point, so the message has no parent, and the program is
    // told to end with status 1.
    MessageBox(nullptr, TextOf(why, Asked.File), TextOf(title), BoxButtons::Ok, BoxIcon::Error);
    Quit(1);
}
