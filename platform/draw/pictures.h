#pragma once
// Where pictures come from: each module brings a list of them.

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

// `list` has a line for each picture: its number, "=", and the name of an icon of the desktop's theme or of an SVG
// file of the module. Several names make a strip, side by side. "#" begins a comment.
//
//     24337 = document-print
//     10163 = folder folder-open drive-harddisk media-optical
//     10055 = waiting.svg
//
// `file` gives the module's files by name; what it answers must stay for the life of the program. Returns the numbers
// in the list. A number that is already known keeps its picture.
std::vector<uint32_t> AddPictures(std::string_view list, const std::function<std::string_view(std::string_view)>& file);
