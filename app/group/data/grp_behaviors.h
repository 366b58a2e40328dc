#pragma once
// The behaviours of a group set as tables: for the pages of its sheets, and for the summary of reports.

#include "app/common/behaviors/behavior_fields.h"
#include "records/group.h"
#include "records/names.h"

enum class GrpPage
{
    Sequence,
    Distribution,
    Slicing,
    Title
};
const BehaviorPageText& GrpPageText(GrpPage page);

inline constexpr uint32_t FirstSlicingGroupBox = 4099; // its page adds the set's groups

void ListGrpBehaviors(std::vector<std::string>& lines, const tWGMDBEHAVIORS0x02_tag& behaviors,
                      const tWMTGLOOKFEEL0x05_tag& look, std::span<const tWPICKEMNAME_tag> groups);
