#pragma once

#include "info/meetings/consolidation_request.h"

#include <optional>
#include <string_view>

class MtgDocManager;

// Runs the consolidation sheet on the folder of a master meeting. Nothing when it is cancelled or no sub-meeting is
// chosen; else what to hand to RequestConsolidation.
std::optional<ConsolidStruct> AskForConsolidation(TWindow* parent, MtgDocManager& manager, std::string_view master);
