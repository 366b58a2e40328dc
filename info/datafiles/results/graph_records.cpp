/*
 * Holds graph records in memory and searches, sorts and totals them. The Find functions share one
 * linear search that returns the first match in the current sequence, so sorting can change which
 * record is found. Totals are made by running the records through a collector and adding its
 * result to a container.
 */
#include "info/datafiles/results/graph_records.h"

#include "info/datafiles/base/sort_by_value.h"
#include "info/datafiles/results/collect_cumulative.h"

#include <algorithm>

namespace {

// The pointer leads into the container itself; after a sort it may show another record. It is null
// when nothing fits.
template <typename Fits>
const GraphRecord* FirstThat(const GraphRecordContainer& records, Fits fits)
{
    auto found = std::find_if(records.begin(), records.end(), fits);
    return found == records.end() ? nullptr : &*found;
}

bool FitsGroup(const GraphRecord& record, int group)
{
    return group <= 0 || record.Group == group;
}

} // namespace

tWGRAPHVALUES_tag GraphRecord::GetGraphValue() const
{
    tWGRAPHVALUES_tag value = GraphStatToValue(Header, Statistics, Measure);
    value.Ordinal = static_cast<int16_t>(Ordinal);
    value.FilePosition = static_cast<int16_t>(FilePosition);
    value.Order = static_cast<int16_t>(Order);
    value.SelectionMask = SelectionMask;
    value.Bands = Bands;
    return value;
}

// Compares identity, not contents: records with different statistics are equal if these keys and
// the Ordinal agree.
bool GraphRecord::operator==(const GraphRecord& other) const
{
    return Group == other.Group && Header.ItemId == other.Header.ItemId &&
           Header.CriterionId == other.Header.CriterionId && Header.Run == other.Header.Run && Ordinal == other.Ordinal;
}

const GraphRecord* GraphRecordContainer::Find(const GraphRecord& record) const
{
    return FirstThat(*this, [&](const GraphRecord& other) { return other == record; });
}

const GraphRecord* GraphRecordContainer::Find(int16_t itemId, int16_t criterionId, int16_t run, int group) const
{
    return FirstThat(*this, [&](const GraphRecord& record) {
        const auto& header = record.Header;
        return header.ItemId == itemId && header.CriterionId == criterionId && header.Run == run &&
               FitsGroup(record, group);
    });
}

const GraphRecord* GraphRecordContainer::FindOrdinal(int ordinal, int group) const
{
    return FirstThat(*this,
                     [&](const GraphRecord& record) { return record.Ordinal == ordinal && FitsGroup(record, group); });
}

const GraphRecord* GraphRecordContainer::FindMask(uint32_t mask) const
{
    // A mask of 0 takes the first record; otherwise one shared bit is enough.
    return FirstThat(*this, [&](const GraphRecord& record) { return mask == 0 || (record.SelectionMask & mask) != 0; });
}

std::vector<tWGRAPHVALUES_tag> GraphRecordContainer::GetGraphValueArray() const
{
    std::vector<tWGRAPHVALUES_tag> values;
    values.reserve(Records.size());
    for (const GraphRecord& record : Records)
        values.push_back(record.GetGraphValue());
    return values;
}

void GraphRecordContainer::Sort(SortOrder order, SortKey key, int group)
{
    // Any other order means unsorted, which brings back the sequence of the file.
    if (order != SortOrder::Ascending && order != SortOrder::Descending) {
        std::ranges::stable_sort(Records, {}, &GraphRecord::FilePosition);
        return;
    }
    bool descending = order == SortOrder::Descending;
    // Here group picks a column of the statistics, not the records of a group. The check keeps the
    // index inside the arrays; outside it only the sort by Group below takes place.
    if (group >= 0 && group < tWGRAPHSTATS0x01_tag::Groups)
        SortByValue(Records, descending, [&](const GraphRecord& record) -> float {
            return key == SortKey::Diversity ? record.Statistics.Diversity[group] : record.Statistics.Average[group];
        });
    // Runs last, which makes Group the leading key.
    SortByValue(Records, descending, [](const GraphRecord& record) { return record.Group; });
}

KeyRange GraphRecordContainer::GetMinMaxScale() const
{
    // Without records the start values 10 and 0 are swapped at the end into a scale of 0 to 10.
    // Scales of 1 to 5 and 2 to 7 give 1 to 7.
    int lowest = 10;
    int highest = 0;
    for (const GraphRecord& record : Records) {
        lowest = std::min<int>(lowest, record.Statistics.Lowest);
        highest = std::max<int>(highest, record.Statistics.Highest);
    }
    return {std::min(lowest, highest), std::max(lowest, highest)};
}

bool GraphRecordContainer::CalcCumulative(std::span<const tWSTEMPREFIX_tag> items,
                                          std::span<const ChoiceWeight> weights, GraphRecordContainer& to) const
{
    // The totals are collected apart and added after the loops, because the target may be this
    // same container and must not grow while it is being read.
    std::vector<GraphRecord> sums;
    for (const tWSTEMPREFIX_tag& item : items) {
        ItemAcrossCriteria collector(item.Id, weights);
        for (const GraphRecord& record : Records)
            collector(record);
        if (!collector.IsEmpty())
            sums.push_back(collector.Finish());
    }
    for (const GraphRecord& sum : sums)
        to.Add(sum);
    return !sums.empty();
}

bool GraphRecordContainer::CalcCumulative(Across what, GraphRecordContainer& to) const
{
    auto collect = [&](CollectCumulative&& collector) {
        for (const GraphRecord& record : Records)
            collector(record);
        // Added even when no record was accepted, unlike in the overload for items; the return
        // value tells whether the total holds anything.
        to.Add(collector.Finish());
        return !collector.IsEmpty();
    };
    return what == Across::Questions ? collect(AcrossQuestions()) : collect(AcrossCorrectAnswer());
}
