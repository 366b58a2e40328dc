#pragma once
// What a report goes through, tier by tier: the user's choice of items, groups, criteria, subsets and participants.

#include "info/reports/rotation_desc.h"

#include <array>
#include <vector>

// The tiers as a rotation word codes them, three bits each from the first tier in bits 12 to 14 down to the fifth.
enum class RptRotationObj
{
    None,
    Items, // the tool's own: questions, list items or topics
    Groups,
    Criteria,
    Subsets,
    Participants
};

struct RotationList
{
    static constexpr int Tiers = 5;

    uint32_t RotationWord = 0;
    std::array<int32_t, Tiers> Counts = {};                 // as last stored or read
    std::array<std::vector<RotationDesc>, Tiers> Rotations; // a RptRotationObj stands at its number less one

    void Flush(); // the word stays
    int CopyRotations(const RotationList& from);
};

// True when anything was copied.
bool CopyRotationContainer(const std::vector<RotationDesc>& from, std::vector<RotationDesc>& to);
// Keeps one whole group, the first, and all subgroups.
void ReduceOverallGroups(std::vector<RotationDesc>& rotations);
void RemoveSubGroups(std::vector<RotationDesc>& rotations);

// A second numbering of the tiers, where every tool's items have their own. `tool` is a tool's number.
enum class DataRotation
{
    None,
    ListItems,
    Criteria,
    Questions,
    Groups,
    Participants,
    Subsets
};
bool ConvertObj2DataRotation(RptRotationObj tier, DataRotation& rotation, int tool);
bool ConvertData2ObjRotation(DataRotation rotation, RptRotationObj& tier, int tool);
