/*
 * Keeps the membership of each item as bits in its mask, one bit for each subset. A subset's bit
 * comes from its Number, not from its row, so subsets can be reordered or deleted without touching
 * the masks of the others. Queries and changes turn a row into its bit through MaskOf, which
 * answers 0 for a row out of range.
 */
#include "info/settings/subsets/subset_edit.h"

#include "core/util/meeting/subsets.h"
#include "platform/host/text.h"

namespace {

constexpr int MostSubsets = 16;

template <class Test>
std::vector<int> ItemsWhere(const LabelList& labels, Test test)
{
    std::vector<int> items;
    for (size_t i = 0; i < labels.size(); ++i) {
        if (test(labels[i].Mask))
            items.push_back(int(i));
    }
    return items;
}

} // namespace

SubsetEdit::SubsetEdit(const tWSUBSET0x02_tag& subsets, LabelList labels) : Record(subsets), Labels(std::move(labels))
{
    // The count bounds the loops over the subset array, so a damaged record must not carry it
    // outside: 20 becomes 16 and -1 becomes 0.
    Record.Count = int16_t(std::clamp<int>(Record.Count, 0, MostSubsets));
}

bool SubsetEdit::IsFull() const
{
    return Count() == MostSubsets;
}

bool SubsetEdit::HasName(std::string_view name) const
{
    return std::any_of(Record.Subsets, Record.Subsets + Count(),
                       [&](const tWSUBSETNAME0x02_tag& subset) { return host::SameNoCase(subset.Name, name); });
}

// The list must not be full. The new subset takes the lowest free number: if bits 0, 1 and 3 are
// in use, the binary value 1011 has two ones at its low end, so the number is 2.
int SubsetEdit::Add(std::string_view name)
{
    uint32_t used = 0;
    for (int row = 0; row < Count(); ++row)
        used |= MaskOf(row);
    tWSUBSETNAME0x02_tag& subset = Record.Subsets[Count()];
    subset.Number = int16_t(std::countr_one(used));
    subset.Order = Record.Count;
    subset.Name = name;
    // The count must grow before Empty is called, as MaskOf gives no bit for a row beyond it.
    const int row = Record.Count++;
    Empty(row); // what came from another document may have its bit
    return row;
}

void SubsetEdit::Empty(int row)
{
    for (int item : Inside(row))
        TakeOut(row, item);
}

void SubsetEdit::Delete(int row)
{
    // Must come first, while the row still yields its bit. Otherwise items would keep that bit,
    // and a later subset given the same number would find them inside.
    Empty(row);
    std::copy(Record.Subsets + row + 1, Record.Subsets + Count(), Record.Subsets + row);
    --Record.Count;
    Renumber();
}

void SubsetEdit::Swap(int row, int other)
{
    std::swap(Record.Subsets[row], Record.Subsets[other]);
    Renumber();
}

const std::string& SubsetEdit::TextOf(int item) const
{
    const tagLabelSet& labels = Labels[size_t(item)];
    return Record.LabelChoice ? labels.SecondLabel : labels.Label;
}

std::vector<int> SubsetEdit::Inside(int row) const
{
    return ItemsWhere(Labels, [&](uint32_t mask) { return mask & MaskOf(row); });
}

std::vector<int> SubsetEdit::Outside(int row) const
{
    // Pasted items may bring the bits of subsets that this tool does not have.
    uint32_t taken = MaskOf(row);
    for (int other = 0; Record.Exclusive && other < Count(); ++other)
        taken |= MaskOf(other);
    return ItemsWhere(Labels, [&](uint32_t mask) { return !(mask & taken); });
}

void SubsetEdit::PutIn(int row, int item)
{
    uint32_t& mask = Labels[size_t(item)].Mask;
    // In an exclusive set the new bit replaces the whole mask, so joining one subset leaves all
    // others.
    mask = MaskOf(row) | (Record.Exclusive ? 0 : mask);
}

void SubsetEdit::TakeOut(int row, int item)
{
    uint32_t& mask = Labels[size_t(item)].Mask;
    mask = Record.Exclusive ? 0 : mask & ~MaskOf(row);
}

bool SubsetEdit::MayBeExclusive() const
{
    // An exclusive set always passes, so the choice can be switched off again.
    return Record.Exclusive || Count() < 2 ||
           ItemsWhere(Labels, [](uint32_t mask) { return std::popcount(mask) > 1; }).empty();
}

uint32_t SubsetEdit::MaskOf(int row) const
{
    // Number counts from 0 but getSubsetMask is given a number from 1, hence the added one.
    return row >= 0 && row < Count() ? getSubsetMask(Record.Subsets[row].Number + 1) : 0;
}

void SubsetEdit::Renumber()
{
    for (int16_t row = 0; row < Count(); ++row)
        Record.Subsets[row].Order = row;
}
