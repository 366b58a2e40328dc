#pragma once

#include <string>
#include <string_view>

// Whether it is of a release that the up-converter knows, rather than current or damaged.
bool IsOutdatedFile(std::string_view path);
// Whether a folder, or one below it, holds a file that waits for the up-converter.
bool HasOutdatedFiles(const std::string& folder);
