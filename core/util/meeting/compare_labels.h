#pragma once
// How the two sides of a paired comparison share the key labels of one choice.

#include <string_view>

inline constexpr std::string_view _CompareSep = "@CRVPRCMP@"; // between the sides
inline constexpr std::string_view _CompareLabels = "Press key '1'@CRVPRCMP@Press key '2'";
inline constexpr std::string_view _CompareBarLabels = "0\n<10\n10s\n20s\n30s\n40s\n50s\n60s\n70s\n80s\n90s\n100\n";
