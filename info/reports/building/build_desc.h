#pragma once

#include <compare>

// One step of a report: the element that each of its tiers stands on.
struct BuildDesc
{
    static constexpr int None = -1;

    int GroupId = None;
    int SubGroup = 0;  // 0: everybody
    int ItemId = None; // a question, list item or topic
    int CriterionId = None;
    int SubsetId = None;
    int ParticipantId = None;
    int GraphId = None; // given when there are statistics to load
    int Run = 1;

    auto operator<=>(const BuildDesc&) const = default;
};
