/*
 * Copies and thins the element lists of a report's tiers and translates between the two numberings
 * of the tiers. The translation depends on the tool, because the Items tier stands for other
 * elements in each: ItemsOf gives that meaning, and both directions ask it. The thinning functions
 * work in place and keep the order of what stays.
 */
#include "info/reports/rotation_list.h"

#include "core/util/files/tool_files.h"

#include <utility>

namespace {

// Both tests are needed: an element without a subgroup number yields 0 too, but answers false.
bool IsWholeGroup(const RotationDesc& rotation)
{
    int subGroup = 0;
    return rotation.GetSubGrpId(subGroup) && subGroup == 0;
}

DataRotation ItemsOf(int toolId)
{
    switch (toolId) {
    case tool::Group:
        return DataRotation::Groups;
    case tool::Question:
        return DataRotation::Questions;
    case tool::List:
        return DataRotation::ListItems;
    case tool::Roster:
        return DataRotation::Participants;
    default:
        return DataRotation::None;
    }
}

} // namespace

void RotationList::Flush()
{
    Counts = {};
    for (auto& rotations : Rotations)
        rotations.clear();
}

int RotationList::CopyRotations(const RotationList& from)
{
    // The counts are taken from the copied lists, so outdated ones in the source are not carried
    // over. RotationWord stays as it was here.
    Rotations = from.Rotations;
    for (int i = 0; i < Tiers; ++i)
        Counts[i] = static_cast<int32_t>(Rotations[i].size());
    return Counts.back();
}

bool CopyRotationContainer(const std::vector<RotationDesc>& from, std::vector<RotationDesc>& to)
{
    to = from;
    return !to.empty();
}

void ReduceOverallGroups(std::vector<RotationDesc>& rotations)
{
    // The first whole group gets the old value false and stays, later ones get true and go.
    // Subgroups fail the first test and never touch the flag.
    bool found = false;
    std::erase_if(rotations,
                  [&](const RotationDesc& rotation) { return IsWholeGroup(rotation) && std::exchange(found, true); });
}

void RemoveSubGroups(std::vector<RotationDesc>& rotations)
{
    // Without the context test, elements that are no groups would go as well.
    std::erase_if(rotations,
                  [](const RotationDesc& rotation) { return rotation.IsGroupContext() && !IsWholeGroup(rotation); });
}

bool ConvertObj2DataRotation(RptRotationObj tier, DataRotation& rotation, int tool)
{
    static constexpr DataRotation rotations[] = {DataRotation::None,    DataRotation::None,
                                                 DataRotation::Groups,  DataRotation::Criteria,
                                                 DataRotation::Subsets, DataRotation::Participants};
    if (tier < RptRotationObj::None || tier > RptRotationObj::Participants)
        return false;
    const DataRotation found = tier == RptRotationObj::Items ? ItemsOf(tool) : rotations[static_cast<int>(tier)];
    // Items fails for a tool that has none of its own, while None converts to None.
    if (found == DataRotation::None && tier != RptRotationObj::None)
        return false;
    rotation = found;
    return true;
}

bool ConvertData2ObjRotation(DataRotation rotation, RptRotationObj& tier, int tool)
{
    static constexpr RptRotationObj tiers[] = {
        RptRotationObj::None,   RptRotationObj::Items,        RptRotationObj::Criteria, RptRotationObj::Items,
        RptRotationObj::Groups, RptRotationObj::Participants, RptRotationObj::Subsets};
    if (rotation < DataRotation::None || rotation > DataRotation::Subsets)
        return false;
    // The tool's own elements come back as Items: Groups gives Items under tool::Group, but Groups
    // under tool::Question.
    const bool own = rotation != DataRotation::None && rotation == ItemsOf(tool);
    tier = own ? RptRotationObj::Items : tiers[static_cast<int>(rotation)];
    return true;
}
