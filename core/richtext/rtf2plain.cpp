/*
 * Collects the characters that parsing a label hands to PrintChar, and gives them as a string or
 * in a zero-filled field.
 */
#include "core/richtext/rtf2plain.h"

#include <algorithm>

std::string Rtf2Plain::Convert(std::string_view label)
{
    Result.clear();
    Parse(label);
    return std::move(Result);
}

void Rtf2Plain::Convert(std::span<char> field, std::string_view label)
{
    if (field.empty())
        return;
    std::string plain = Convert(label).substr(0, field.size() - 1);
    std::ranges::fill(std::ranges::copy(plain, field.begin()).out, field.end(), '\0');
}
