#pragma once

#include <string>

// While the folder is gone, as with a memory stick, asks to put it back. False: the person has given up.
bool AwaitFolder(const std::string& folder);
