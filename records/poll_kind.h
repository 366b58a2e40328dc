#pragma once
// How an item is answered: the kind of its choice scale, kept with the scale, its votes and statistics.

#include <cstdint>

namespace pollkind {
inline constexpr int16_t LabelChoices = 1;
inline constexpr int16_t MaximumKey = 2;
inline constexpr int16_t PairedComparison = 4;
inline constexpr int16_t CorrectAnswer = 6;
inline constexpr int16_t Cumulative = 97;              // statistics alone: over many items or criteria
inline constexpr int16_t CumulativeCorrectAnswer = 98; // statistics alone: over correct-answer questions
inline constexpr int16_t ExclusiveGroups = 100;
inline constexpr int16_t OverlappingGroups = 101;
inline constexpr int16_t LogicalExclusiveGroups = 102;
inline constexpr int16_t LogicalOverlappingGroups = 103;
} // namespace pollkind

constexpr bool IsLogicalGroup(int kind)
{
    return kind == pollkind::LogicalExclusiveGroups || kind == pollkind::LogicalOverlappingGroups;
}
