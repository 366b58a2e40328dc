#pragma once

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

inline void ClearDataBoxValues(DataBoxValues& values)
{
    values = {};
}
