#pragma once
// The statistics of many items at once: found, sorted and added up for graphs and reports.

#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/results/graph_values.h"
#include "records/stem.h"

#include <span>
#include <vector>

struct GraphRecord
{
    tWQMDDISPLAYRECORDHEADER0x01_tag Header;
    tWGRAPHSTATS0x01_tag Statistics;
    SpreadMeasure Measure = SpreadMeasure::Diversity;
    int Group = -1; // the grouping question that split the statistics, -1 for none
    int Ordinal = 0;
    int FilePosition = 0;
    int Order = 0;
    uint32_t SelectionMask = 0;
    ColourBands Bands;

    tWGRAPHVALUES_tag GetGraphValue() const;
    // Shows one participant's answer in place of everybody's average.
    void SetParticipantVote(int16_t key) { Statistics.Average[0] = key; }

    bool operator==(const GraphRecord& other) const;
};

class GraphRecordContainer
{
public:
    enum class Across
    {
        Questions,
        CorrectAnswers
    };

    void Add(const GraphRecord& record) { Records.push_back(record); }
    void RemoveAll() { Records.clear(); }
    int size() const { return static_cast<int>(Records.size()); }
    bool empty() const { return Records.empty(); }
    GraphRecord& operator[](int index) { return Records[index]; }
    const GraphRecord& operator[](int index) const { return Records[index]; }
    auto begin() { return Records.begin(); }
    auto end() { return Records.end(); }
    auto begin() const { return Records.begin(); }
    auto end() const { return Records.end(); }

    // A cursor for callers that keep their place between steps.
    void First() { Cursor = 0; }
    void Next() { Cursor += IsDone() ? 0 : 1; }
    bool IsDone() const { return Cursor >= Records.size(); }
    GraphRecord* Current() { return IsDone() ? nullptr : &Records[Cursor]; }
    int16_t GetItemId() const { return IsDone() ? int16_t(-1) : Records[Cursor].Header.ItemId; }

    // The first that fits, or null; good until records are added, sorted or removed. A group of 0 or below fits any.
    const GraphRecord* Find(const GraphRecord& record) const;
    const GraphRecord* Find(int16_t itemId, int16_t criterionId, int16_t run, int group) const;
    const GraphRecord* FindOrdinal(int ordinal, int group) const;
    const GraphRecord* FindMask(uint32_t mask) const; // shares a bit with `mask`; 0 fits any

    std::vector<tWGRAPHVALUES_tag> GetGraphValueArray() const;

    // Within their groups by the average or the stored diversity in column `group`; in list order by their place in the
    // file.
    void Sort(SortOrder order, SortKey key, int group);
    KeyRange GetMinMaxScale() const;

    // Adds a record for each item that has ratings: their sum over all criteria, with the criteria's weights.
    bool CalcCumulative(std::span<const tWSTEMPREFIX_tag> items, std::span<const ChoiceWeight> weights,
                        GraphRecordContainer& to) const;
    // Adds one record for all items together; a cleared one, and false, when there was none to add up.
    bool CalcCumulative(Across what, GraphRecordContainer& to) const;

private:
    std::vector<GraphRecord> Records;
    size_t Cursor = 0;
};
