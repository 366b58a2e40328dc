#pragma once

#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/base/pick_names.h"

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
