#pragma once
// The subsets of a tool and the items in them, while somebody changes both. Subsets are named by their row, from 0.

#include "info/settings/subsets/label_list.h"
#include "records/settings.h"

#include <string_view>

class SubsetEdit
{
public:
    SubsetEdit(const tWSUBSET0x02_tag& subsets, LabelList labels);

    tWSUBSET0x02_tag Record;
    LabelList Labels;

    int Count() const { return Record.Count; }
    bool IsFull() const;
    bool HasName(std::string_view name) const; // in any letter case

    int Add(std::string_view name); // at the end, with the lowest free bit; answers its row
    void Delete(int row);           // its items leave it
    void Swap(int row, int other);

    const std::string& TextOf(int item) const;
    std::vector<int> Inside(int row) const;
    std::vector<int> Outside(int row) const; // those that may join it
    void PutIn(int row, int item);
    void TakeOut(int row, int item);
    bool MayBeExclusive() const; // no item is in two subsets

private:
    void Empty(int row);
    uint32_t MaskOf(int row) const; // 0 for a row that is not there
    void Renumber();
};
