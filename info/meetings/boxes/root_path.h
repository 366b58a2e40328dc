#pragma once

#include <string>
#include <string_view>

// A box keeps its root with a backslash at the end; an empty one changes nothing.
inline void TakeRoot(std::string& kept, std::string_view root)
{
    if (!root.empty())
        kept = std::string(root) + (root.ends_with('\\') ? "" : "\\");
}
