#pragma once

#include <string_view>

// The help topic of a control by its name and index, from a text file with lines "name, index, topic"; -1 when it has
// none. `message` tells the user why there is no file to look in, and is 0 when there is.
int HelpStrToID(std::string_view file, std::string_view name, bool useFile, int& message, int index);
