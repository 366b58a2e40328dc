#pragma once
// Makes the graphs of a report. A tool brings the composer that fills them.

#include "info/reports/building/builder.h"

#include <memory>

class GraphCompose;

class GraphBuilder : public Builder
{
public:
    explicit GraphBuilder(ToolSetDoc& document);
    ~GraphBuilder() override;

protected:
    virtual std::unique_ptr<GraphCompose> CreateComposer() = 0; // once for a report
};
