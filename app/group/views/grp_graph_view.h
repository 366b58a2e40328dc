#pragma once
// How the audience is spread over the subgroups, one group at a time.

#include "app/group/graph/grp_graph_engine.h"
#include "app/group/views/grp_base_view.h"
#include "app/polling/graph/graph_view.h"

class GrpGraphView : public GrpViewOf<GraphView>
{
public:
    explicit GrpGraphView(GrpSetDocument& groupSet);

    GraphEngine& Engine() override { return Graphs; }
    bool LoadCurrent(ShownRecords& records) override;
    bool Find(TMessage& message) override;

protected:
    GraphDefinition Build() override;
    bool Allows(GraphCommands group) const override;
    const GraphTexts& Texts() const override;
    uint32_t HelpOfType() override;
    std::optional<GraphEngineState>& KeptState() override { return GroupSet.SavedGraphState; }
    GraphBehaviours Behaviours() const override;
    void KeepBehaviours(int counts, int valueMode) override;
    void FirstGraph() override;
    void Edit(uint32_t command, const ShownRecords& records) override;
    void RebuildFailed() override {} // the graph stays as it was
    void HelpKey(const TKeyEvent&) override { DefaultProcessing(); }

private:
    void CmRecount();

    GrpGraphEngine Graphs;
};
