#pragma once

#include <algorithm>
#include <compare>

// Sorts by a number that may come from a damaged file and be none. Equal records keep their order.
template <typename Records, typename Value>
void SortByValue(Records&& records, bool descending, Value value)
{
    std::stable_sort(records.begin(), records.end(), [&](const auto& a, const auto& b) {
        return descending ? std::weak_order(value(b), value(a)) < 0 : std::weak_order(value(a), value(b)) < 0;
    });
}
