#pragma once
// Pick lists name questions, choices and criteria. What a person changes there goes back into the records.

#include "info/reports/rotation_desc.h"
#include "records/names.h"

#include <algorithm>
#include <span>
#include <string>
#include <vector>

// A record without a name is called by its id.
template <typename Record>
tWPICKEMNAME_tag PickName(const Record& record)
{
    tWPICKEMNAME_tag name = {record.Order, record.Id, record.Name, record.Active, record.Subsets, record.Kind};
    if (name.Name.Empty())
        name.Name = "Untitled " + std::to_string(record.Id);
    return name;
}

template <typename Record>
void TakePickName(const tWPICKEMNAME_tag& name, Record& record)
{
    record.Order = name.Order;
    record.Name = name.Name.View();
    record.Active = name.Active;
    record.Subsets = name.Subsets;
    record.Kind = name.Kind;
}

inline const tWPICKEMNAME_tag* FindName(std::span<const tWPICKEMNAME_tag> names, int id)
{
    const auto found = std::ranges::find_if(names, [id](const tWPICKEMNAME_tag& name) { return name.Id == id; });
    return found == names.end() ? nullptr : &*found;
}

inline std::vector<RotationDesc> PickRotations(std::span<const tWPICKEMNAME_tag> names)
{
    std::vector<RotationDesc> rotations(names.size());
    for (size_t i = 0; i < names.size(); ++i)
        rotations[i].SetPickemName(names[i]);
    return rotations;
}
