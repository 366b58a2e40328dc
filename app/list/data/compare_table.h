#pragma once
// The order in which the pairs of a paired comparison are polled. It stands in a text file that people may rearrange:
//
//     3
//     AB BC CA
//
// A section begins with its number of items and ends at an empty line; "A" is the first active item of the list.

#include <string>
#include <string_view>
#include <utility>
#include <vector>

inline constexpr int FewestCompared = 2, MostCompared = 25;

// The one that the program brings: each pair once, no item twice in a row where that can be helped, and each about as
// often first as second.
std::string DefaultCompareTable();

// The lines of a section, joined by blanks. Answer 1; 0 without such a section; -1 when the file cannot be read.
int FindCompareSection(std::string_view table, int items, std::string& text);
int ReadCompareTable(std::string_view path, int items, std::string& text);
// From the program's folder, where the default one is put when there is none.
bool LoadCompareOrder(int items, std::string& text);

// The items' numbers, from 0. Empty unless the text names every pair of so many items; what is no pair, or one that
// was there already, is passed over.
std::vector<std::pair<int, int>> PairsOf(std::string_view text, int items);
