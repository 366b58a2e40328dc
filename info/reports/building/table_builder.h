#pragma once
// Makes the tables of a report. A tool that has nothing to add uses it as it is.

#include "info/datafiles/graph_values.h"
#include "info/reports/building/builder.h"

class TableBuilder : public Builder
{
public:
    // `measure`: what the column of the spread shows.
    explicit TableBuilder(ToolSetDoc& document, SpreadMeasure measure = SpreadMeasure::Diversity);
    ~TableBuilder() override;
};
