/*
 * Reads menus and tables of keys from statements. The key of a menu item is used twice: ReadMenu
 * puts its name into the item's text for people to see, and ReadMenuKeys makes an accelerator of
 * it. Both walk the same nested lines, but separately, so a caller that wants the menu and its
 * keys has to call both. Key names from menus and from keys blocks go through ReadKey.
 */
#include "platform/resource/menu_text.h"

#include <algorithm>
#include <iterator>

namespace resource {

namespace {

// Where a pop-up of the menu bar goes when a child's menu merges into the frame's.
constexpr std::string_view Groups[] = {"file", "edit", "view", "tools", "window", "help"};

struct KeyName
{
    std::string_view Name;
    int Key;
};
constexpr KeyName KeyNames[] = {
    {"Enter", key::Enter},
    {"Escape", key::Escape},
    {"Tab", key::Tab},
    {"Space", key::Space},
    {"Backspace", key::Back},
    {"Insert", key::Insert},
    {"Delete", key::Delete},
    {"Home", key::Home},
    {"End", key::End},
    {"PageUp", key::PageUp},
    {"PageDown", key::PageDown},
    {"Left", key::Left},
    {"Up", key::Up},
    {"Right", key::Right},
    {"Down", key::Down},
    {"Add", key::Add},
    {"Subtract", key::Subtract},
    {"F1", key::F1},
    {"F2", key::F2},
    {"F3", key::F3},
    {"F4", key::F4},
    {"F5", key::F5},
    {"F6", key::F6},
    {"F7", key::F7},
    {"F8", key::F8},
    {"F9", key::F9},
    {"F10", key::F10},
    {"F11", key::F11},
    {"F12", key::F12},
};

// A capital letter or a digit is its own key code, so "A" gives 65. Small letters are not
// accepted. Other names must match the table exactly, and key::Other stands for an unknown one.
int KeyNamed(std::string_view name)
{
    if (name.size() == 1 && ((name[0] >= 'A' && name[0] <= 'Z') || (name[0] >= '0' && name[0] <= '9')))
        return name[0];
    auto row = std::find_if(std::begin(KeyNames), std::end(KeyNames), [&](auto& one) { return one.Name == name; });
    return row == std::end(KeyNames) ? key::Other : row->Key;
}

TMenuItem ReadPopup(const Statement& line, WordReader& words, const Faults& faults);

TMenuItem ReadCommand(WordReader& words)
{
    TMenuItem item{
        .What = TMenuItem::Kind::Command, .Id = words.NeedNumber("item"), .Text = words.NeedText("item"), .Items = {}};
    // The key's name goes behind a tab: an item "&Open" with key Ctrl+O gets the text
    // "&Open\tCtrl+O". Whether such a key exists is not tested here but in CollectKeys.
    if (!words.AtEnd() && words.Name() == "key")
        item.Text += "\t" + words.Name().value_or("");
    words.NeedEnd();
    return item;
}

TMenuItem ReadItem(const Statement& line, const Faults& faults)
{
    WordReader words(line, faults);
    std::string kind = words.Name().value_or("");
    if (kind == "popup")
        return ReadPopup(line, words, faults);
    // Popups have left by now, so lines below can belong to nothing that holds them. They are
    // reported and not read.
    if (!line.Below.empty())
        words.Fault("only a popup holds other items");
    if (kind == "item")
        return ReadCommand(words);
    if (kind != "line")
        words.Fault("a menu has items, popups and lines, not \"" + kind + "\"");
    // A separator also takes the place of an unknown kind, after the fault above, so that the rest
    // of the menu can be read.
    return {.What = TMenuItem::Kind::Separator, .Text = {}, .Items = {}};
}

TMenuItem ReadPopup(const Statement& line, WordReader& words, const Faults& faults)
{
    TMenuItem popup{.What = TMenuItem::Kind::Popup, .Text = words.NeedText("popup"), .Items = {}};
    if (std::optional<std::string> name = words.Name()) {
        // The group is kept as its position in Groups, so "view" gives 2. Changing the order of
        // that table changes the numbers.
        auto group = std::find(std::begin(Groups), std::end(Groups), *name);
        if (group == std::end(Groups))
            words.Fault("there is no menu group \"" + *name + "\"");
        else
            popup.Group = int(group - std::begin(Groups));
    }
    words.NeedEnd();
    for (const Statement& below : line.Below)
        popup.Items.push_back(ReadItem(below, faults));
    return popup;
}

// Looks through the words for the name "key" and takes the word behind it, then does the same for
// the lines below, so keys in nested popups are found.
void CollectKeys(const Statement& line, const Faults& faults, TAccelerators& keys)
{
    // Stops one word before the end, as the word behind "key" is read too. Adding 1 on the left
    // keeps an empty line from wrapping below zero.
    for (size_t i = 0; i + 1 < line.Words.size(); i++) {
        // The kind of the word counts as well, so an item whose quoted text is "key" is not
        // mistaken for one.
        if (line.Words[i].What != Word::Kind::Name || line.Words[i].Text != "key")
            continue;
        std::optional<TAccelerator> accelerator = ReadKey(line.Words[i + 1].Text);
        if (!accelerator) {
            faults(line.Line, "there is no key \"" + line.Words[i + 1].Text + "\"");
            continue;
        }
        // The command is the item's number, which stands second, behind "item". That word exists,
        // since the loop runs only when there are at least two.
        accelerator->Command = line.Words[1].Number;
        keys.push_back(*accelerator);
    }
    for (const Statement& below : line.Below)
        CollectKeys(below, faults, keys);
}

} // namespace

std::optional<TAccelerator> ReadKey(std::string_view name)
{
    TAccelerator result;
    // Each round cuts off one modifier with its plus sign: "Ctrl+Shift+F5" sets Ctrl, then Shift,
    // and leaves "F5". One unknown modifier makes the whole name invalid. The plus key itself is
    // written "Add", because a "+" separates.
    for (size_t plus; (plus = name.find('+')) != std::string_view::npos; name.remove_prefix(plus + 1)) {
        std::string_view with = name.substr(0, plus);
        if (with == "Ctrl")
            result.Ctrl = true;
        else if (with == "Shift")
            result.Shift = true;
        else if (with == "Alt")
            result.Alt = true;
        else
            return {};
    }
    // With nothing behind the last plus, as in "Ctrl+", the name is empty, matches no key and
    // gives no result.
    result.Key = KeyNamed(name);
    return result.Key == key::Other ? std::nullopt : std::optional(result);
}

// Reads what stands below the head; the head itself, with the menu's number, is left to the
// caller.
TMenu ReadMenu(const Statement& block, const Faults& faults)
{
    TMenu menu;
    for (const Statement& line : block.Below)
        menu.Items.push_back(ReadItem(line, faults));
    return menu;
}

TAccelerators ReadMenuKeys(const Statement& menu, const Faults& faults)
{
    TAccelerators keys;
    CollectKeys(menu, faults, keys);
    return keys;
}

TAccelerators ReadKeys(const Statement& block, const Faults& faults)
{
    TAccelerators keys;
    for (const Statement& line : block.Below) {
        std::optional<TAccelerator> accelerator = ReadKey(line.Words.front().Text);
        // A line is exactly a key and a number, such as "Ctrl+S 100". Any other line is reported
        // and skipped, and the keys after it are still read.
        if (!accelerator || line.Words.size() != 2 || line.Words[1].What != Word::Kind::Number) {
            faults(line.Line, "a key and the number of its command are needed");
            continue;
        }
        accelerator->Command = line.Words[1].Number;
        keys.push_back(*accelerator);
    }
    return keys;
}

} // namespace resource
