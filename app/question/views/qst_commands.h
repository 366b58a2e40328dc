#pragma once
// The commands that only the question tool has.

#include <cstdint>

namespace cmd {
inline constexpr uint32_t QuestionToGroup = 872, QuestionBehaviors = 902;
}
