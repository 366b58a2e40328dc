#pragma once
// The commands with which only lists are edited.

#include <cstdint>

namespace cmd {
inline constexpr uint32_t LoadItemsFromList = 591, SaveItemsToList = 592, ItemFontSize = 595;
inline constexpr uint32_t EditEndSegment = 621, EditCriteriaWeights = 866;
inline constexpr uint32_t ItemBehaviors = 895, CriterionBehaviors = 898;
inline constexpr uint32_t GoToItems = 948, GoToCriteria = 949; // Ctrl+L leads from one to the other
inline constexpr uint32_t StoreTitle = 1024;
} // namespace cmd
