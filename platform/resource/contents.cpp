/*
 * Indexes the statements in a module's files by kind and number, and parses one when it is asked
 * for. The constructor cuts the files into blocks and notes where each stands; the getters find a
 * block and read it anew on each call, dropping its faults. Check reads the same blocks again but
 * collects the faults, starting from those that were met while indexing.
 */
#include "platform/resource/contents.h"

#include "platform/resource/menu_text.h"

#include <algorithm>
#include <array>
#include <charconv>

namespace resource {

namespace {

constexpr std::array<std::pair<std::string_view, ResourceKind>, 3> Kinds{
    {{"dialog", ResourceKind::Dialog}, {"menu", ResourceKind::Menu}, {"keys", ResourceKind::Accelerators}}};

bool HoldsStatements(std::string_view name)
{
    return name.ends_with(".txt") && !name.starts_with("help/") && !name.ends_with("pictures.txt");
}

// A block begins at a line whose first character is neither white space nor "#". Indented, empty
// and comment lines therefore belong to the block above them.
bool BeginsBlock(std::string_view line)
{
    return !line.empty() && std::string_view(" \t\r\n#").find(line.front()) == std::string_view::npos;
}

std::string_view FirstWord(std::string_view text)
{
    return text.substr(0, text.find_first_of(" \t\r\n"));
}

// The word must be the beginning of the text. When nothing but blanks follows it, the search gives
// npos, and the minimum turns that into an empty rest.
std::string_view Behind(std::string_view word, std::string_view text)
{
    text.remove_prefix(word.size());
    text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
    return text;
}

// Digits at the front are enough: what follows them is not looked at. On failure the number keeps
// the value it had, which callers use as their default.
bool ReadNumber(std::string_view word, uint32_t& number)
{
    return std::from_chars(word.data(), word.data() + word.size(), number).ec == std::errc();
}

// "5.3.0.1": two numbers of 16 bits in each half.
TVersion ReadVersion(std::string_view text)
{
    uint32_t part[4] = {};
    for (uint32_t& one : part) {
        ReadNumber(text, one);
        text.remove_prefix(std::min(text.find('.') + 1, text.size()));
        if (text.empty())
            break;
    }
    return {part[0] << 16 | (part[1] & 0xFFFF), part[2] << 16 | (part[3] & 0xFFFF)};
}

} // namespace

// The blocks keep views into the files' texts and do not copy them, so those texts must live as
// long as this object.
Contents::Contents(std::vector<ModuleFile> files) : Files(std::move(files))
{
    for (size_t file = 0; file < Files.size(); file++) {
        if (!HoldsStatements(Files[file].Name))
            continue;
        Block block{file, 0, {}};
        std::string_view rest = Files[file].Text;
        for (int line = 1; !rest.empty(); line++) {
            // The length of the line with its line break. A last line without one ends at the end
            // of the text: for "ab" the result is min(npos, 1) + 1 = 2.
            size_t end = std::min(rest.find('\n'), rest.size() - 1) + 1;
            if (BeginsBlock(rest)) {
                if (block.Line)
                    Enter(block);
                block = {file, line, rest.substr(0, 0)};
            }
            if (block.Line)
                block.Text = {block.Text.data(), block.Text.size() + end};
            rest.remove_prefix(end);
        }
        if (block.Line)
            Enter(block);
    }
}

// A block that starts with a number is a text; otherwise its first word is looked up in Kinds and
// the number is taken from behind it. Words that are not in the table go to EnterHead.
void Contents::Enter(const Block& block)
{
    std::string_view first = FirstWord(block.Text);
    auto kind = ResourceKind::Text;
    uint32_t number = 0;
    if (!ReadNumber(first, number)) {
        auto row = std::find_if(Kinds.begin(), Kinds.end(), [&](auto& one) { return one.first == first; });
        if (row == Kinds.end())
            return EnterHead(block);
        kind = row->second;
        ReadNumber(Behind(first, block.Text), number);
    }
    // The first block with a number stays, and a later one of the same kind is reported. The same
    // number may be used once in each kind, as a menu and its keys do.
    if (!Blocks[int(kind)].emplace(number, block).second)
        FaultsOf(block, &Misplaced)(block.Line, "the number " + std::to_string(number) + " is already taken");
}

// What stands once in a module.
void Contents::EnterHead(const Block& block)
{
    std::string_view first = FirstWord(block.Text);
    if (first == "version")
        Release = ReadVersion(Behind(first, block.Text));
    else if (first == "product") {
        Statement line = Read(block, &Misplaced);
        ProductName = line.Words.size() < 2 ? "" : line.Words[1].Text;
    } else
        FaultsOf(block, &Misplaced)(block.Line, "\"" + std::string(first) + "\" begins nothing that a module holds");
}

const Contents::Block* Contents::Find(ResourceKind kind, uint32_t id) const
{
    auto found = Blocks[int(kind)].find(id);
    return found == Blocks[int(kind)].end() ? nullptr : &found->second;
}

// The returned function refers to the block and does not copy it, so it must not outlive the
// block. With a null list it swallows the faults, as the getters want it.
Faults Contents::FaultsOf(const Block& block, Wrong* wrong) const
{
    return [this, &block, wrong](int line, const std::string& what) {
        if (wrong)
            wrong->push_back(std::string(Files[block.File].Name) + ":" + std::to_string(line) + ": " + what);
    };
}

Statement Contents::Read(const Block& block, Wrong* wrong) const
{
    return ReadBlock(block.Text, block.Line, FaultsOf(block, wrong));
}

bool Contents::Has(ResourceKind kind, uint32_t id) const
{
    return Find(kind, id) != nullptr;
}

std::vector<uint32_t> Contents::All(ResourceKind kind) const
{
    std::vector<uint32_t> numbers;
    for (auto& [id, block] : Blocks[int(kind)])
        numbers.push_back(id);
    // The map has no order of its own; sorting also gives Check a steady order for its reports.
    std::sort(numbers.begin(), numbers.end());
    return numbers;
}

std::string Contents::Text(uint32_t id) const
{
    const Block* block = Find(ResourceKind::Text, id);
    if (!block)
        return {};
    Statement line = Read(*block);
    return line.Words.size() < 2 ? std::string() : line.Words[1].Text;
}

DialogText Contents::Dialog(uint32_t id) const
{
    const Block* block = Find(ResourceKind::Dialog, id);
    return block ? ReadDialog(Read(*block), FaultsOf(*block, nullptr)) : DialogText();
}

TMenu Contents::Menu(uint32_t id) const
{
    const Block* block = Find(ResourceKind::Menu, id);
    return block ? ReadMenu(Read(*block), FaultsOf(*block, nullptr)) : TMenu();
}

// Keys come from two places: the keys block and the menu of the same number. Either may be absent,
// and those of the keys block stand first.
TAccelerators Contents::Accelerators(uint32_t id) const
{
    TAccelerators keys;
    if (const Block* block = Find(ResourceKind::Accelerators, id))
        keys = ReadKeys(Read(*block), FaultsOf(*block, nullptr));
    if (const Block* menu = Find(ResourceKind::Menu, id)) {
        TAccelerators inMenu = ReadMenuKeys(Read(*menu), FaultsOf(*menu, nullptr));
        keys.insert(keys.end(), inMenu.begin(), inMenu.end());
    }
    return keys;
}

std::vector<std::string_view> Contents::FilesIn(std::string_view folder) const
{
    std::vector<std::string_view> found;
    for (const ModuleFile& file : Files) {
        // The slash keeps a folder from matching a longer name: "help" finds "help/a.txt" but not
        // "helpers/a.txt".
        if (file.Name.starts_with(std::string(folder) + "/"))
            found.push_back(file.Text);
    }
    return found;
}

std::string_view Contents::File(std::string_view name) const
{
    auto found = std::find_if(Files.begin(), Files.end(), [&](auto& file) { return file.Name == name; });
    return found == Files.end() ? std::string_view() : found->Text;
}

// The readers for menus and keys look at what is below the head, so the head is checked here with
// a reader of its own. ReadDialog checks its head itself, hence the early return.
void Contents::CheckOne(ResourceKind kind, const Block& block, Wrong& wrong) const
{
    Faults faults = FaultsOf(block, &wrong);
    Statement statement = Read(block, &wrong);
    WordReader words(statement, faults);
    switch (kind) {
    case ResourceKind::Text:
        words.Number();
        words.NeedText("a number");
        break;
    case ResourceKind::Dialog:
        ReadDialog(statement, faults);
        return;
    case ResourceKind::Menu:
    case ResourceKind::Accelerators:
        words.Name();
        words.NeedNumber(kind == ResourceKind::Menu ? "menu" : "keys");
        // A menu is read twice, since ReadMenu takes a key's name as plain text and ReadMenuKeys
        // is what reports an unknown key.
        kind == ResourceKind::Menu ? (void)(ReadMenu(statement, faults), ReadMenuKeys(statement, faults))
                                   : (void)ReadKeys(statement, faults);
        break;
    case ResourceKind::Picture:
        return;
    }
    words.NeedEnd();
}

std::vector<std::string> Contents::Check() const
{
    Wrong wrong = Misplaced;
    for (int kind = 0; kind < int(std::size(Blocks)); kind++) {
        for (uint32_t id : All(ResourceKind(kind)))
            CheckOne(ResourceKind(kind), Blocks[kind].at(id), wrong);
    }
    return wrong;
}

} // namespace resource
