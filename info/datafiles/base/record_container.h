#pragma once

#include "info/datafiles/base/record_order.h"

#include <memory>
#include <span>
#include <utility>
#include <vector>

// Leaves records that are made without a value as the memory is. They are for reading into: to clear those of a large
// file first takes as long as reading them.
template <typename Record>
struct Uncleared : std::allocator<Record>
{
    void construct(Record*) {}
};
template <typename Record>
using RecordArray = std::vector<Record, Uncleared<Record>>;

// Records of one kind, found by id and sorted by their place. What `Find` answers is good until the container changes.
template <typename Record>
class RecordContainer
{
public:
    void Add(const Record& record) { Records.push_back(record); }
    void Add(RecordArray<Record>&& records)
    {
        if (Records.empty())
            Records = std::move(records);
        else
            Copy(records);
    }
    void Copy(std::span<const Record> records) { Records.insert(Records.end(), records.begin(), records.end()); }
    void RemoveAll() { Records.clear(); }

    int Size() const { return static_cast<int>(Records.size()); }
    bool Empty() const { return Records.empty(); }
    std::span<const Record> GetArray() const { return Records; }
    Record& operator[](int index) { return Records[index]; }
    const Record& operator[](int index) const { return Records[index]; }
    auto begin() { return Records.begin(); }
    auto end() { return Records.end(); }
    auto begin() const { return Records.begin(); }
    auto end() const { return Records.end(); }

    const Record* Find(int id) const
    {
        for (const Record& record : Records)
            if (record.Id == id)
                return &record;
        return nullptr;
    }
    Record* Find(int id) { return const_cast<Record*>(std::as_const(*this).Find(id)); }

    void Sort()
    {
        SortByOrder(std::span(Records));
        SyncOrder();
    }
    void SyncOrder() { NumberByPlace(std::span(Records)); }

protected:
    RecordArray<Record> Records;
};
