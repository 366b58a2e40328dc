#pragma once

// The files opened last, as entries of a menu.

#include <cstdint>
#include <string>
#include <vector>

class TMenu;

namespace cmd {
inline constexpr uint32_t FirstRecentFile = 1201; // the others follow
}

// They take the place of the entry FirstRecentFile. Without files that entry goes.
void ListRecentFiles(TMenu& menu, const std::vector<std::string>& files);
