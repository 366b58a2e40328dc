#pragma once
// Pick lists name questions, choices and criteria. What a person changes there goes back into the records.

#include "info/datafiles/base/file_codes.h"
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

template <typename Record>
const Record* FindById(std::span<const Record> records, int id)
{
    const auto found = std::ranges::find_if(records, [id](const Record& record) { return record.Id == id; });
    return found == records.end() ? nullptr : &*found;
}

inline const tWPICKEMNAME_tag* FindName(std::span<const tWPICKEMNAME_tag> names, int id)
{
    return FindById(names, id);
}

// Of a record file: the name with that id or at that place, and the way of names back into their records.
template <typename Record, typename File>
int LoadPickName(File file, std::string_view path, tWPICKEMNAME_tag& name, int selector)
{
    Record record;
    record.Id = name.Id;
    const int code = file.LoadRecord(path, record, selector);
    if (code == filecode::Done)
        name = PickName(record);
    return code;
}

template <typename Record, typename File>
int SavePickNames(File file, std::string_view path, std::span<const tWPICKEMNAME_tag> names)
{
    return file.AlterRecords(path, [&](Record& record) {
        const tWPICKEMNAME_tag* name = FindName(names, record.Id);
        if (name)
            TakePickName(*name, record);
        return name != nullptr;
    });
}

inline std::vector<RotationDesc> PickRotations(std::span<const tWPICKEMNAME_tag> names)
{
    std::vector<RotationDesc> rotations(names.size());
    for (size_t i = 0; i < names.size(); ++i)
        rotations[i].SetPickemName(names[i]);
    return rotations;
}
