// notes FILE                        edits a text
// notes -help FILE [TOPIC [-popup]] shows a page of help

#include "notes/help_window.h"
#include "notes/note_editor.h"
#include "notes/texts.h"
#include "platform/host/files.h"
#include "platform/window/application.h"
#include "platform/window/dialog.h"
#include "platform/window/instance.h"

#include <cstdlib>
#include <optional>

namespace {

constexpr const char* helpWindow = "help";

struct Wish
{
    bool Help = false, Popup = false;
    std::string File;
    uint32_t Topic = 0;
};

Wish ReadWish(const std::vector<std::string>& arguments)
{
    Wish wish;
    for (const std::string& argument : arguments)
        if (argument == "-help")
            wish.Help = true;
        else if (argument == "-popup")
            wish.Popup = true;
        else if (wish.File.empty())
            wish.File = argument;
        else
            wish.Topic = uint32_t(std::strtoul(argument.c_str(), nullptr, 10));
    return wish;
}

class NotesProgram : public TApplication
{
public:
    explicit NotesProgram(Wish wish) : TApplication("Zentara notes", &Texts()), Asked(std::move(wish)) {}

    void InitMainWindow() override
    {
        std::string text;
        FileError fault = host::ReadWholeFile(Asked.File, text);
        bool fresh = !Asked.Help && fault == FileError::NotFound; // a note that is only now begun
        if (fault != FileError::None && !fresh)
            return GiveUp(Asked.Help ? text::NoHelp : text::NotOpened);
        if (!Asked.Help)
            return SetMainWindow(new NoteEditor(Asked.File, text));

        std::vector<HelpPage> pages = ReadHelpPages(text);
        const HelpPage* page = FindPage(pages, Asked.Topic);
        if (Asked.Popup && page)
            return SetMainWindow(new HelpPopup(*page));
        auto* window = new HelpWindow(std::move(pages), Asked.Topic);
        SetMainWindow(window);
        instance::Listen(helpWindow, [window](const std::string& wanted) { ShowIn(*window, wanted); });
    }

private:
    void GiveUp(uint32_t why)
    {
        MessageBox(nullptr, TextOf(why, Asked.File), TextOf(text::Help), BoxButtons::Ok, BoxIcon::Error);
        Quit(1);
    }

    static void ShowIn(HelpWindow& window, const std::string& wanted)
    {
        size_t parted = wanted.find('\n');
        std::string content;
        if (parted == std::string::npos || host::ReadWholeFile(wanted.substr(0, parted), content) != FileError::None)
            return;
        window.ShowPages(ReadHelpPages(content), uint32_t(std::strtoul(wanted.c_str() + parted + 1, nullptr, 10)));
        window.Show(window.IsMinimized() ? ShowAs::Normal : ShowAs::NoActivate);
        window.BringToTop();
    }

    Wish Asked;
};

} // namespace

int main(int argc, char** argv)
{
    TApplication::SetArguments(argc, argv);
    Wish wish = ReadWish(TApplication::Arguments());
    if (wish.File.empty())
        return 1;
    // The help window that is open already shows the page.
    if (wish.Help && !wish.Popup && instance::Tell(helpWindow, wish.File + "\n" + std::to_string(wish.Topic)))
        return 0;
    return NotesProgram(std::move(wish)).Run();
}
