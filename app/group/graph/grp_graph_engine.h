#pragma once
// The graphs of a group set: for each group that has votes, a bar for each choice.

#include "app/polling/graph/graph_engine.h"
#include "info/datafiles/results/graph_records.h"

class GrpSetDocument;
class SingleBarDef;

class GrpGraphEngine : public GraphEngine
{
public:
    explicit GrpGraphEngine(GrpSetDocument& groupSet) : GroupSet(groupSet) {}

    bool LoadData() override; // statistics that are missing are counted from the votes
    void Unload() override;

    bool LoadCurrentGroup(tWQUESTION0x01_tag& group); // with its variables filled in
    enum class Labels
    {
        OfBars,
        OfKeys
    };
    bool BuildBarGraph(SingleBarDef& graph, Labels labels = Labels::OfBars);

private:
    GrpSetDocument& GroupSet;
    bool Loaded = false;
    GraphRecordContainer Statistics;
};
