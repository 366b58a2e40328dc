/*
 * Declares the results view, which plugs question data into the shared GraphView through its
 * overrides. The view owns its engine, while behaviours and kept state live in the document.
 */
#pragma once
// The results of a question set.

#include "app/polling/graph/graph_view.h"
#include "app/question/graph/qst_graph_engine.h"
#include "app/question/views/qst_base_view.h"

class QstGraphView : public QstViewOf<GraphView>
{
public:
    explicit QstGraphView(QstSetDocument& document);

    GraphEngine& Engine() override { return Graphs; }
    bool LoadCurrent(ShownRecords& records) override;
    bool Find(TMessage& message) override;

protected:
    std::span<const uint32_t> UnavailableCommands() const override;
    GraphDefinition Build() override;
    bool Allows(GraphCommands group) const override;
    const GraphTexts& Texts() const override;
    uint32_t HelpOfType() override;
    // Handed out by reference from the document, so the state outlives this view and a later one
    // can take it up.
    std::optional<GraphEngineState>& KeptState() override { return Doc.SavedGraphState; }
    GraphBehaviours Behaviours() const override;
    void KeepBehaviours(int counts, int valueMode) override;
    void FirstGraph() override;
    void Restored() override;
    bool GoToLetter(int place) override;
    void Edit(uint32_t command, const ShownRecords& records) override;
    // A turbo set never returns to the poll from here; for others the base decides.
    bool ReturnsToPoll() const override { return !Doc.IsTurboSet() && GraphView::ReturnsToPoll(); }
    int CumulativePartner() override;

private:
    int PlaceOfLastPolled() const;
    bool IsOddOneOut() const;
    bool VnQuestionSaved();
    void CmEditShown();

    // As a member of the derived class it is built after the base, so the base constructor must
    // not count on Engine.
    QstGraphEngine Graphs;
};
