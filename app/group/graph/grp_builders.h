#pragma once
// The graphs of a group set's reports.

#include "info/reports/building/graph_builder.h"

class GrpSetDocument;

class GrpGraphBuilder : public GraphBuilder
{
public:
    explicit GrpGraphBuilder(GrpSetDocument& groupSet);

protected:
    std::unique_ptr<GraphCompose> CreateComposer() override;

private:
    GrpSetDocument& GroupSet;
};
