#pragma once
// One graphed item as graphs, reports and sorted tables use it.

#include "records/votes.h"

#include <array>
#include <span>

// The values are those of the tools' settings.
enum class SpreadMeasure
{
    Diversity,
    Consensus,
    StandardDeviation,
    Variance
};

enum class SortOrder
{
    List, // as the items stand in their list
    Descending,
    Ascending
};

// The values are those of the graphs' settings, in which anything else sorts by average too.
enum class SortKey
{
    Average = 0,
    Diversity = 3
};

struct ColourBands
{
    int16_t Count = 0;
    std::array<float, 6> Limits = {};
};

// The ten values of an average or spread are for everybody, then for the groups 1 to 9.
struct tWGRAPHVALUES_tag
{
    int16_t Ordinal = 0;
    int16_t KeyCount = 0;
    int16_t FilePosition = 0;
    int16_t Order = 0;
    int16_t ItemId = 0;
    int16_t CriterionId = 0;
    int16_t Run = 0;
    int16_t Kind = 0; // see pollkind
    ColourBands Bands;
    uint32_t SelectionMask = 0;
    std::array<float, tWGRAPHSTATS0x01_tag::Groups> Averages = {};
    std::array<float, tWGRAPHSTATS0x01_tag::Groups> Spreads = {};
};

double getGraphStatDiversity(const tWGRAPHSTATS0x01_tag& stats, int group, SpreadMeasure measure);

// The positions, colour bands and mask of the answer stay 0.
tWGRAPHVALUES_tag GraphStatToValue(const PollRecordHeader& header, const tWGRAPHSTATS0x01_tag& stats,
                                   SpreadMeasure measure);

// By the average or the spread of one group; items with the same value stay in list order.
void qsortDisplayByAvg(std::span<tWGRAPHVALUES_tag> values, SortOrder order, int group);
void qsortDisplayByDiv(std::span<tWGRAPHVALUES_tag> values, SortOrder order, int group);
