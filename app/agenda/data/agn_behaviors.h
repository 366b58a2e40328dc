#pragma once

// The pages on which an agenda's behaviours are set.

#include "app/common/behaviors/behavior_fields.h"

namespace agncontrol {
inline constexpr uint32_t ChooseWatermark = 3026, ChooseLogo = 3035, WatermarkFile = 5630, LogoFile = 5631;
inline constexpr uint32_t ShowWatermark = 5595, ShowLogo = 5596;
} // namespace agncontrol

extern const BehaviorPageText AgnDisplayPage, AgnPicturesPage;
