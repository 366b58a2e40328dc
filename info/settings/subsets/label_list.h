#pragma once
// How a document hands its items to the subset sheet, and takes them back: one entry for each, in their order.

#include <cstdint>
#include <string>
#include <vector>

struct tagLabelSet
{
    uint32_t Mask = 0;       // a bit for each subset that the item is in
    std::string Label;       // plain text
    std::string SecondLabel; // of lists: "Item 3"
};

class LabelList : public std::vector<tagLabelSet>
{
public:
    using vector::vector;
};
