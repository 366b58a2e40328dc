#pragma once
// All that the rest of the program needs of the group tool. Its own rooms:
//
//     data/      the document, memberships, equations, sequence, graphs, export and reports: no windows
//     views/     what opens in the main window
//     dialogs/   what opens over it

#include <cstdint>
#include <span>
#include <string_view>

class MtgDocManager;
class PollingDoc;
struct tWQUESTION0x01_tag;

void RegisterGroupTool(MtgDocManager& manager);

// Whether a group has room for so many answers.
bool FitsIntoGroup(int answers);

// Adds a copy of the question to the set, as an exclusive group. `votes` may be empty; `roster` names the file of those
// who gave them. Tells why not.
bool AddGroupFromQuestion(PollingDoc& groupSet, const tWQUESTION0x01_tag& question, std::span<const int16_t> votes,
                          std::string_view roster);
