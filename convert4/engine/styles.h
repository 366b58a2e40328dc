#pragma once
// The style of a tool in version 4 becomes its behaviours and its look and feel.

#include <string_view>

struct ConvertedStyle
{
    bool Read; // false: the defaults of version 4 stand in for it
    bool Saved;
};
ConvertedStyle CvtBehaviorFile(int tool, std::string_view source, std::string_view target);
