#pragma once
// What the program is started for, and the window that does it.

#include "platform/window/application.h"

#include <optional>
#include <string>
#include <vector>

struct Wish
{
    bool Help = false; // else the file is edited
    std::string File;
    uint32_t Topic = 0;
    std::optional<TRect> Beside; // the topic's text alone, beside this place on the screen
};
Wish ReadWish(const std::vector<std::string>& arguments);

// True when a window that is open already does what is wanted.
bool IsDoneElsewhere(const Wish& wish);

class NotesProgram : public TApplication
{
public:
    explicit NotesProgram(Wish wish);
    void InitMainWindow() override;
    int TermInstance(int status) override;

private:
    void OpenNotes();
    void OpenHelp();
    void GiveUp(uint32_t why, uint32_t title);

    Wish Asked;
};
