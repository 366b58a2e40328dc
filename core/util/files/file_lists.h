#pragma once
// What the lists of the folder dialogs show: names, sorted, without hidden ones.

#include <string>
#include <string_view>
#include <vector>

std::vector<std::string> DirectoryList(std::string_view folder = "", std::string_view mask = "");
// `extension` alone, as "WQM", when `extensionOnly` is set; otherwise a mask of whole names. Empty finds all.
std::vector<std::string> FileList(std::string_view folder, std::string_view extension, bool extensionOnly);
