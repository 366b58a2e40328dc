#pragma once

#include <charconv>
#include <optional>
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

// Nothing unless the text is a whole number, with nothing before or behind it.
inline std::optional<int> WholeNumber(std::string_view text)
{
    int number = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

} // namespace host
