#pragma once
// The four kinds of groups: a person is in one choice or in several, by a poll or by equations.

#include "records/poll_kind.h"
#include "records/question.h"

#include <algorithm>

inline constexpr int MostSubgroups = 9;

constexpr bool IsGroupKind(int kind)
{
    return kind >= pollkind::ExclusiveGroups && kind <= pollkind::LogicalOverlappingGroups;
}

constexpr bool IsOverlappingGroup(int kind)
{
    return kind == pollkind::OverlappingGroups || kind == pollkind::LogicalOverlappingGroups;
}

// Older files count the kinds from 0.
constexpr int16_t CurrentGroupKind(int16_t stored)
{
    return IsGroupKind(stored + pollkind::ExclusiveGroups) ? int16_t(stored + pollkind::ExclusiveGroups) : stored;
}

// As many as a membership word can tell apart.
inline int SubgroupCount(const tWQUESTION0x01_tag& group)
{
    return std::clamp<int>(group.Choice.LabelCount, 0, MostSubgroups);
}
