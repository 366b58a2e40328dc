// notes FILE                         edits a text
// notes -help FILE [TOPIC [-popup=LEFT,TOP,RIGHT,BOTTOM]]
//                                    shows a page of help; with the last one, its text alone beside that place

#include "notes/help_popup.h"
#include "notes/help_window.h"
#include "notes/note_editor.h"
#include "notes/texts.h"
#include "platform/host/process.h"
#include "platform/host/text.h"
#include "platform/window/application.h"
#include "platform/window/dialog.h"
#include "platform/window/instance.h"

#include <cstdio>
#include <cstdlib>
#include <optional>

namespace {

constexpr const char* helpWindow = "help";

struct Wish
{
    bool Help = false;
    std::optional<TRect> Beside;
    std::string File;
    uint32_t Topic = 0;
};

Wish ReadWish(const std::vector<std::string>& arguments)
{
    Wish wish;
    TRect place;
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

// A file is edited in one window only.
std::string NameOfEditor(const std::string& file)
{
    return "notes-" + std::to_string(std::hash<std::string>()(host::Upper(host::FullPath(file))));
}

void BringUp(TWindow& window)
{
    if (window.IsMinimized())
        window.Show();
    window.BringToTop();
}

class NotesProgram : public TApplication
{
public:
    explicit NotesProgram(Wish wish) : TApplication("Zentara notes", &Texts()), Asked(std::move(wish)) {}

    void InitMainWindow() override { Asked.Help ? OpenHelp() : OpenNotes(); }

private:
    void OpenNotes()
    {
        NoteFile file;
        if (file.Read(Asked.File) != FileError::None)
            return GiveUp(text::NotOpened, text::Notes);
        auto* window = new NoteEditor(std::move(file));
        SetMainWindow(window);
        instance::Listen(NameOfEditor(Asked.File), [window](const std::string&) { BringUp(*window); });
    }

    void OpenHelp()
    {
        HelpShelf shelf;
        if (!shelf.Open(Asked.File))
            return GiveUp(text::NoHelp, text::Help);
        const HelpPage* page = shelf.Page(Asked.Topic);
        if (Asked.Beside && page)
            return SetMainWindow(new HelpPopup(*page->Find(Asked.Topic), *Asked.Beside, [this](uint32_t topic) {
                TProcess().Start("NOTES", {"-help", Asked.File, std::to_string(topic)});
            }));
        auto* window = new HelpWindow(std::move(shelf), Asked.Topic);
        SetMainWindow(window);
        instance::Listen(helpWindow, [window](const std::string& wanted) { ShowIn(*window, wanted); });
    }

    void GiveUp(uint32_t why, uint32_t title)
    {
        MessageBox(nullptr, TextOf(why, Asked.File), TextOf(title), BoxButtons::Ok, BoxIcon::Error);
        Quit(1);
    }

    static void ShowIn(HelpWindow& window, const std::string& wanted)
    {
        size_t parted = wanted.find('\n');
        HelpShelf shelf;
        if (parted == std::string::npos || !shelf.Open(wanted.substr(0, parted)))
            return;
        window.ShowShelf(std::move(shelf), uint32_t(std::strtoul(wanted.c_str() + parted + 1, nullptr, 10)));
        BringUp(window);
    }

    Wish Asked;
};

// A window that is open already does what is wanted.
bool IsDoneElsewhere(const Wish& wish)
{
    if (!wish.Help)
        return instance::Tell(NameOfEditor(wish.File), "show");
    return !wish.Beside && instance::Tell(helpWindow, wish.File + "\n" + std::to_string(wish.Topic));
}

} // namespace

int main(int argc, char** argv)
{
    TApplication::SetArguments(argc, argv);
    Wish wish = ReadWish(TApplication::Arguments());
    if (wish.File.empty())
        return 1;
    return IsDoneElsewhere(wish) ? 0 : NotesProgram(std::move(wish)).Run();
}
