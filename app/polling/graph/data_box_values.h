/*
 * Carries the figures shown beside a graph and reads the abstentions out of stored statistics.
 * Clearing restores the member defaults, so a figure left unset counts as absent.
 */
#pragma once

#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/results/graph_records.h"
#include "info/datafiles/results/graph_values.h"

// The figures beside a graph; -1 for one that it has not.
struct DataBoxValues
{
    float Average = -1;
    float OverallAverage = -1; // of all items
    float PercentCorrect = -1;
    float Spread = -1;
    int Respondents = -1;
    int Abstentions = -1;
    SpreadMeasure Measure = SpreadMeasure::Diversity;
    int Kind = 0; // see pollkind

    bool operator==(const DataBoxValues&) const = default;
};

inline int AbstentionsIn(const tWGRAPHSTATS0x01_tag& statistics, int column, const tWCHOICE0x04_tag& choice)
{
    const bool canAbstain = getAbstainKey(choice.AbstainMode) >= 0;
    // Zero means that nobody abstained; -1 means that the choice has no abstain key, and the data
    // box then leaves the line out.
    return canAbstain ? +statistics.Counts[column][tWGRAPHSTATS0x01_tag::Abstentions] : -1;
}

inline void ClearDataBoxValues(DataBoxValues& values)
{
    values = {};
}
