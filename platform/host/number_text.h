#pragma once

#include <charconv>
#include <string_view>

namespace host {

// The number with which a text begins, in any country alike; 0 without one.
template <class Number = int>
Number NumberAt(std::string_view text)
{
    Number number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

} // namespace host
