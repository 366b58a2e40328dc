#pragma once
// Menus and keyboard short cuts, from resources or built item by item.

#include "platform/window/window.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct TMenuItem
{
    enum class Kind
    {
        Command,
        Popup,
        Separator
    };
    Kind What = Kind::Command;
    uint32_t Id = 0;
    std::string Text; // "&Open...\tCtrl+O"
    std::vector<TMenuItem> Items;
    int Group = 0; // of a top-level pop-up: where it goes when a child's menu is merged
};

// A frame's menu. A child window's menu merges into it by group: 0 file, 1 edit, 2 view, 3 tools, 4 window, 5 help.
// A group that both have comes from the child.
class TMenu
{
public:
    TMenu() = default;
    explicit TMenu(std::vector<TMenuItem> items) : Items(std::move(items)) {}

    bool IsEmpty() const { return Items.empty(); }
    const TMenuItem* Find(uint32_t command) const;
    TMenuItem* Find(uint32_t command);
    bool Remove(uint32_t command);
    TMenu Merged(const TMenu& child) const;

    std::vector<TMenuItem> Items;

    // Opens as a pop-up and answers the command chosen, 0 for none; enablers of `window` are asked first.
    uint32_t Track(TWindow& window, TPoint screen) const;
};

struct TAccelerator
{
    int Key = 0;
    bool Ctrl = false, Shift = false, Alt = false;
    uint32_t Command = 0;
    bool Matches(const TKeyEvent& event) const;
};
using TAccelerators = std::vector<TAccelerator>;
