#pragma once
// Subsets of questions and list items have numbers from 1 to 16, and a bit each.

#include <bit>
#include <cstdint>

constexpr uint32_t getSubsetMask(int subset)
{
    return subset >= 1 && subset <= 16 ? 1u << (subset - 1) : 0;
}

// 0 when it is not the mask of one subset.
constexpr int getSubsetFromMask(uint32_t mask)
{
    return std::has_single_bit(mask) && mask <= getSubsetMask(16) ? std::countr_zero(mask) + 1 : 0;
}
