#pragma once

#include <string>

// Whether a folder, or one below it, holds a file that waits for the up-converter.
bool HasOutdatedFiles(const std::string& folder);
