/*
 * Builds, reads and interprets the text that gives the order of paired comparisons.
 * LoadCompareOrder takes the section for a number of items from the program's file, or writes a
 * generated table there when the file is absent; PairsOf turns such a section into index pairs.
 */
#include "app/list/data/compare_table.h"

#include "core/app/base_app.h"
#include "platform/host/files/files.h"

#include <cstdlib>
#include <set>
#include <sstream>

namespace {

constexpr int PairsInLine = 20;

// As in a tournament: in each round everybody meets somebody else.
std::string Section(int items)
{
    // An odd number gets an empty seat: 3 items sit on 4 seats, and pairs with seat 3 are dropped
    // below, which leaves BC CA AB.
    const int seats = items + items % 2, turning = seats - 1;
    std::string text = std::to_string(items);
    int written = 0;
    for (int round = 0; round < turning; ++round)
        for (int table = 0; table < seats / 2; ++table) {
            // Table 0 keeps the last seat in place; at the others the two seats add up to twice
            // the round, modulo `turning`.
            const auto [low, high] =
                std::minmax({(round + table) % turning, table == 0 ? turning : (round + turning - table) % turning});
            if (high >= items)
                continue;
            // An odd sum puts the lower letter first, so 0 and 1 give AB but 0 and 2 give CA.
            const bool lowFirst = (low + high) % 2 == 1;
            text += written++ % PairsInLine == 0 ? '\n' : ' ';
            text += {char('A' + (lowFirst ? low : high)), char('A' + (lowFirst ? high : low))};
        }
    return text + "\n\n";
}

} // namespace

std::string DefaultCompareTable()
{
    std::string table;
    for (int items = FewestCompared; items <= MostCompared; ++items)
        table += Section(items);
    return table;
}

int FindCompareSection(std::string_view table, int items, std::string& text)
{
    text.clear();
    if (items < FewestCompared || items > MostCompared)
        return 0;
    std::istringstream lines{std::string(table)};
    std::string line;
    // Lines of pairs yield 0 here, which no section can have as its number.
    while (std::getline(lines, line) && std::strtol(line.c_str(), nullptr, 10) != items) {
    }
    while (std::getline(lines, line)) {
        line.erase(line.find_last_not_of(" \t\r") + 1);
        if (line.empty())
            break;
        text += (text.empty() ? "" : " ") + line;
    }
    return text.empty() ? 0 : 1;
}

int ReadCompareTable(std::string_view path, int items, std::string& text)
{
    text.clear();
    std::string table;
    return host::ReadWholeFile(path, table) == FileError::None ? FindCompareSection(table, items, text) : -1;
}

bool LoadCompareOrder(int items, std::string& text)
{
    const std::string folder = BaseApp->GetStartupPath() + "SUPPORT", path = folder + "\\COMPARE.TBL";
    // A file that is there but cannot be read or lacks the section fails; the default does not
    // step in.
    if (host::AskForFile(path) != Presence::NotThere)
        return ReadCompareTable(path, items, text) == 1;
    const std::string table = DefaultCompareTable();
    host::CreateFolder(folder);
    host::ReplaceFile(path, table); // a poll needs no folder that can be written
    return FindCompareSection(table, items, text) == 1;
}

std::vector<std::pair<int, int>> PairsOf(std::string_view text, int items)
{
    std::vector<std::pair<int, int>> pairs;
    std::set<std::pair<int, int>> seen;
    std::istringstream tokens{std::string(text)};
    for (std::string token; tokens >> token;) {
        // A single letter gets -1 as its partner and is passed over.
        const int first = token[0] - 'A', second = token.size() > 1 ? token[1] - 'A' : -1;
        const std::pair<int, int> both = std::minmax(first, second);
        if (both.first >= 0 && both.second < items && first != second && seen.insert(both).second)
            pairs.emplace_back(first, second);
    }
    if (int(pairs.size()) != items * (items - 1) / 2)
        pairs.clear();
    return pairs;
}
