#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// A sum as a stored field can hold it.
inline int32_t Saturate(int64_t value)
{
    using Limits = std::numeric_limits<int32_t>;
    return static_cast<int32_t>(std::clamp<int64_t>(value, Limits::min(), Limits::max()));
}
