#pragma once
// What the roster's two views share.

#include "app/polling/view_route.h"
#include "info/workspace/notifications.h"

namespace text {
inline constexpr uint32_t RosterGridNotOpened = 18792;
}

inline constexpr ToolViews RosterViews = {.NamesView = viewid::RosterGrid, .NoNames = text::RosterGridNotOpened};
