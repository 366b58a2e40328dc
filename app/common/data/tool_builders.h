#pragma once
// The builders of a tool's reports.

#include "info/pollscreens/graphs/graph_compose.h"
#include "info/reports/building/graph_builder.h"
#include "info/reports/building/screen_builder.h"
#include "info/reports/building/table_builder.h"

// `Compose` is the tool's composer, which is made from its document.
template <class Compose, class ToolDoc>
class GraphBuilderOf : public GraphBuilder
{
public:
    explicit GraphBuilderOf(ToolDoc& document) : GraphBuilder(document), Composed(document) {}

protected:
    std::unique_ptr<GraphCompose> CreateComposer() override { return std::make_unique<Compose>(Composed); }

private:
    ToolDoc& Composed;
};

// By `builderkind`; null for another number.
template <class Graphs, class Screens = ScreenBuilder, class ToolDoc>
std::unique_ptr<Builder> MakeBuilder(ToolDoc& document, int kind, SpreadMeasure measure)
{
    switch (kind) {
    case builderkind::Table:
        return std::make_unique<TableBuilder>(document, measure);
    case builderkind::Graph:
        return std::make_unique<Graphs>(document);
    case builderkind::Screen:
        return std::make_unique<Screens>(document);
    default:
        return nullptr;
    }
}
