#pragma once
// The names of folders in a path, and those of master meetings among them.

#include <string_view>
#include <vector>

std::vector<std::string_view> FolderNamesIn(std::string_view path); // between its backslashes; also empty ones

bool EndsAsMaster(std::string_view name);
bool IsMasterName(std::string_view meeting); // something stands before that ending
