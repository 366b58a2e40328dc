#pragma once
// The commands that only the group tool has.

#include <cstdint>

namespace cmd {
inline constexpr uint32_t GroupEquation = 870, AssignToGroups = 871, GroupBehaviors = 901;
}
