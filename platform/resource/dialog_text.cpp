/*
 * Turns the statements of a dialog into a tree of items, guided by tables of kinds, settings and
 * known buttons. ReadDialog reads the head, then ReadItem goes down through the nested lines,
 * calling itself for what stands below. Faults are reported through a callback and reading goes
 * on, so one pass can report several. Numbers and the places of tabs are checked at the end,
 * because both checks need the whole tree.
 */
#include "platform/resource/dialog_text.h"

#include <algorithm>
#include <map>
#include <set>

namespace resource {

namespace {

using Kind = DialogItem::Kind;

// Whether the line of a kind has a number or a text: it is not read, taken if it is there, or
// demanded with a fault when missing.
enum class Need
{
    No,
    May,
    Must
};

// One row says how ReadItem reads a kind: first the number, then the text, then whether lines may
// stand below.
struct KindRow
{
    std::string_view Name;
    Kind What;
    Need Number, Text;
    bool Holds; // other items
};

constexpr KindRow Kinds[] = {
    {"text", Kind::Text, Need::May, Need::Must, false},
    {"picture", Kind::Picture, Need::May, Need::No, false},
    {"line", Kind::Line, Need::May, Need::No, false},
    {"space", Kind::Space, Need::No, Need::No, false},
    {"button", Kind::Button, Need::Must, Need::Must, false},
    {"check", Kind::Check, Need::Must, Need::Must, false},
    {"radio", Kind::Radio, Need::Must, Need::Must, false},
    {"edit", Kind::Edit, Need::Must, Need::May, false},
    {"combo", Kind::Combo, Need::Must, Need::May, false},
    {"list", Kind::List, Need::Must, Need::May, false},
    {"tree", Kind::Tree, Need::Must, Need::May, false},
    {"slider", Kind::Slider, Need::Must, Need::May, false},
    {"gauge", Kind::Gauge, Need::Must, Need::May, false},
    {"scrollbar", Kind::ScrollBar, Need::Must, Need::No, false},
    {"tabs", Kind::Tabs, Need::Must, Need::No, true},
    {"tab", Kind::Tab, Need::No, Need::Must, true},
    {"place", Kind::Place, Need::Must, Need::May, false},
    {"group", Kind::Group, Need::May, Need::Must, true},
    {"row", Kind::Row, Need::No, Need::May, true},
    {"column", Kind::Column, Need::No, Need::No, true},
    {"stack", Kind::Stack, Need::No, Need::No, true},
};

// The settings that take no value. The member pointer says which flag of the item the word turns
// on, so a new switch needs a member and a row here.
struct Switch
{
    std::string_view Name;
    bool DialogItem::*Value;
};
constexpr Switch Switches[] = {
    {"default", &DialogItem::Default},   {"disabled", &DialogItem::Disabled}, {"hidden", &DialogItem::Hidden},
    {"checked", &DialogItem::Checked},   {"mixed", &DialogItem::ThreeState},  {"readonly", &DialogItem::ReadOnly},
    {"password", &DialogItem::Password}, {"sorted", &DialogItem::Sorted},     {"many", &DialogItem::Many},
    {"editable", &DialogItem::Editable}, {"above", &DialogItem::Above},       {"bold", &DialogItem::Bold},
    {"right", &DialogItem::Right},       {"center", &DialogItem::Center},     {"sunken", &DialogItem::Sunken},
    {"even", &DialogItem::Even},
};

struct Size
{
    std::string_view Name;
    int DialogItem::*Value;
};
constexpr Size Sizes[] = {{"chars", &DialogItem::Chars}, {"lines", &DialogItem::Lines}, {"limit", &DialogItem::Limit}};

// Settings whose value is a number of something else. They are apart from the sizes because their
// members are unsigned.
struct Reference
{
    std::string_view Name;
    uint32_t DialogItem::*Value;
};
constexpr Reference References[] = {
    {"label", &DialogItem::LabelId}, {"spin", &DialogItem::Spin}, {"show", &DialogItem::Picture}};

// The buttons that every dialog knows. Close answers as Cancel does, so that Escape closes, too.
struct KnownButton
{
    std::string_view Name;
    uint32_t Id;
    const char* Text;
};
// "cancel" and "close" share the number 2, so a dialog that names both is reported by
// CheckNumbers. The order counts too: a search by number finds "Cancel" first.
constexpr KnownButton KnownButtons[] = {
    {"ok", 1, "OK"},        {"cancel", 2, "Cancel"},   {"close", 2, "Close"}, {"abort", 3, "&Abort"},
    {"retry", 4, "&Retry"}, {"ignore", 5, "&Ignore"},  {"yes", 6, "&Yes"},    {"no", 7, "&No"},
    {"help", 9, "&Help"},   {"apply", 3001, "&Apply"},
};

// Gives a pointer into the table, or null when no row has the name. The table must outlive the
// pointer, which the constant tables here do.
template <class Table>
auto Lookup(const Table& table, std::string_view name)
{
    auto row = std::find_if(std::begin(table), std::end(table), [&](const auto& one) { return one.Name == name; });
    return row == std::end(table) ? nullptr : &*row;
}

// The name has been read already; its values are taken from the reader here. A setting that left a
// value unread would make the next word look wrong.
void ReadSetting(const std::string& name, WordReader& words, DialogItem& item)
{
    if (auto* row = Lookup(Switches, name))
        item.*row->Value = true;
    else if (auto* size = Lookup(Sizes, name))
        item.*size->Value = int(words.NeedNumber(name));
    else if (auto* reference = Lookup(References, name))
        item.*reference->Value = words.NeedNumber(name);
    else if (name == "range") {
        // Two statements, so that the lower bound is surely read first: "range 5 20" gives Low 5
        // and High 20.
        item.Low = int(words.NeedNumber(name));
        item.High = int(words.NeedNumber(name));
    } else
        words.Fault("there is no setting \"" + name + "\"");
}

// Settings may stand in any order. The loop ends at the first word that is not a name, and NeedEnd
// then deals with what is left.
void ReadSettings(WordReader& words, DialogItem& item)
{
    while (std::optional<std::string> name = words.Name())
        ReadSetting(*name, words, item);
    words.NeedEnd();
}

DialogItem ReadItem(const Statement& line, const Faults& faults);

// The buttons named on the line come first, then those described below it. An unknown name is
// reported and left out of the row.
DialogItem ReadButtons(const Statement& line, WordReader& words, const Faults& faults)
{
    DialogItem row{.What = Kind::Buttons, .Line = line.Line};
    while (std::optional<std::string> name = words.Name()) {
        if (auto* known = Lookup(KnownButtons, *name))
            row.Items.push_back({.What = Kind::Button, .Id = known->Id, .Text = known->Text, .Line = line.Line});
        else
            words.Fault("there is no known button \"" + *name + "\"");
    }
    words.NeedEnd();
    for (const Statement& below : line.Below)
        row.Items.push_back(ReadItem(below, faults));
    // Lines below are read by the general ReadItem, which accepts other kinds, so the kinds are
    // checked afterwards.
    if (std::any_of(row.Items.begin(), row.Items.end(), [](auto& item) { return item.What != Kind::Button; }))
        words.Fault("only buttons can stand among the dialog's buttons");
    return row;
}

DialogItem ReadItem(const Statement& line, const Faults& faults)
{
    WordReader words(line, faults);
    std::string name = words.Name().value_or("");
    if (name == "buttons")
        return ReadButtons(line, words, faults);

    const KindRow* kind = Lookup(Kinds, name);
    if (!kind) {
        words.Fault("there is no control of the kind \"" + name + "\"");
        // An empty space takes the place of the unknown control. Its settings and the lines below
        // it are not read, which spares a string of further faults.
        return {.What = Kind::Space, .Line = line.Line};
    }
    DialogItem item{.What = kind->What, .Line = line.Line};
    if (kind->Number == Need::Must)
        item.Id = words.NeedNumber(name);
    else if (kind->Number == Need::May)
        item.Id = words.Number().value_or(0);
    if (kind->Text == Need::Must)
        item.Text = words.NeedText(name);
    else if (kind->Text == Need::May)
        item.Text = words.Text().value_or("");
    ReadSettings(words, item);

    // The fault does not stop the reading: the items below are still read and kept, so their own
    // faults are reported as well.
    if (!kind->Holds && !line.Below.empty())
        words.Fault("nothing can stand below a " + name);
    for (const Statement& below : line.Below)
        item.Items.push_back(ReadItem(below, faults));
    return item;
}

// Visits each item before those inside it, in the order of the text.
template <class Visitor>
void Visit(const std::vector<DialogItem>& items, const Visitor& visitor)
{
    for (const DialogItem& item : items) {
        visitor(item);
        Visit(item.Items, visitor);
    }
}

// Controls, labels and spin arrows share one set of numbers. After "edit 100 label 101 spin 102",
// a button 101 is reported. Zero means that there is no number and may occur often.
void CheckNumbers(const DialogText& dialog, const Faults& faults)
{
    std::set<uint32_t> seen;
    Visit(dialog.Items, [&](const DialogItem& item) {
        for (uint32_t id : {item.Id, item.LabelId, item.Spin}) {
            if (id && !seen.insert(id).second)
                faults(item.Line, "the number " + std::to_string(id) + " is already taken in this dialog");
        }
    });
}

// The comparison catches both mistakes: a tab outside tabs, and something else directly inside
// them. What lies within a tab is checked with inTabs false again, so a tab may hold rows and
// buttons.
void CheckPlaces(const std::vector<DialogItem>& items, bool inTabs, const Faults& faults)
{
    for (const DialogItem& item : items) {
        if ((item.What == Kind::Tab) != inTabs)
            faults(item.Line, "a tab stands in tabs, and nothing else does");
        CheckPlaces(item.Items, item.What == Kind::Tabs, faults);
    }
}

} // namespace

// If a number occurs twice, the first item in the order of the text wins. The pointer leads into
// Items and is good until that tree changes or goes away.
const DialogItem* DialogText::Find(uint32_t id) const
{
    const DialogItem* found = nullptr;
    Visit(Items, [&](const DialogItem& item) {
        if (item.Id == id && !found)
            found = &item;
    });
    return found;
}

// The numbers must be among those of KnownButtons. The first row with a number gives the text, so
// 2 becomes "Cancel" and not "Close".
DialogItem RowOfButtons(const std::vector<uint32_t>& ids)
{
    DialogItem row{.What = Kind::Buttons};
    for (uint32_t id : ids) {
        auto known =
            std::find_if(std::begin(KnownButtons), std::end(KnownButtons), [&](auto& one) { return one.Id == id; });
        row.Items.push_back({.What = Kind::Button, .Id = known->Id, .Text = known->Text});
    }
    return row;
}

DialogText ReadDialog(const Statement& block, const Faults& faults)
{
    WordReader words(block, faults);
    words.Name(); // "dialog"
    // The members are filled from left to right, which matters here: the number has to be taken
    // from the reader before the title.
    DialogText dialog{.Id = words.NeedNumber("dialog"), .Title = words.NeedText("dialog")};
    while (std::optional<std::string> name = words.Name()) {
        if (*name == "sizable")
            dialog.Sizable = true;
        else if (*name == "panel")
            dialog.Panel = true;
        else
            words.Fault("there is no setting \"" + *name + "\" of a dialog");
    }
    words.NeedEnd();
    for (const Statement& line : block.Below)
        dialog.Items.push_back(ReadItem(line, faults));
    CheckNumbers(dialog, faults);
    CheckPlaces(dialog.Items, false, faults);
    return dialog;
}

// Drops all faults, so a mistake in the text shows only in the dialog that comes out. Lines are
// counted from 1.
DialogText ReadDialog(std::string_view text)
{
    Faults none = [](int, const std::string&) {};
    return ReadDialog(ReadBlock(text, 1, none), none);
}

} // namespace resource
