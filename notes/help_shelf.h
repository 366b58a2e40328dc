#pragma once
// All books of a folder, in the order of their topics: help opens in one of them, and the others are a click away.

#include "notes/help_file.h"

#include <string>
#include <string_view>

class HelpShelf
{
public:
    // The folder of the file; false when the file itself can't be read or holds no page.
    bool Open(std::string_view file);

    const std::vector<HelpBook>& Books() const { return All; }
    const HelpPage* Page(uint32_t topic) const; // null when no book tells about it
    uint32_t Opened() const { return First; }   // the title page of the file itself

private:
    std::vector<HelpBook> All;
    uint32_t First = 0;
};
