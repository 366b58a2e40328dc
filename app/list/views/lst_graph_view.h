/*
 * Puts the results of a list on screen as a graph. The view owns the engine and lends it to the
 * shared graph code through Engine(), so that code works on this list's data. The engine's saved
 * state lives in the document and not here, so it can outlast the window.
 */
#pragma once
// The results of a list: bars of one criterion, or a plot of two.

#include "app/list/graph/lst_graph_engine.h"
#include "app/list/views/lst_base_view.h"
#include "app/polling/graph/graph_view.h"

namespace cmd {
// The text form of the graph passes the anchor, criteria, weight and list commands on to this view
// by these numbers.
inline constexpr uint32_t SetAnchor = 623, TrimToAnchor = 624;
inline constexpr uint32_t ChooseGraphCriteria = 745, ChooseGraphWeights = 866;
inline constexpr uint32_t ShowCompareList = 954, ShowPrimaryList = 955, ShowBothLists = 956, SwapLists = 957;
// The numbers skip 883, so a range test from PlainScale to NarrowScale would also take in a number
// that has no name here.
inline constexpr uint32_t ScaleMenu = 880, PlainScale = 881, MiddleCross = 882, AverageCross = 884, NarrowScale = 885;
} // namespace cmd

class LstGraphView : public LstViewOf<GraphView>
{
public:
    explicit LstGraphView(ListSetDocument& document);

    LstGraphEngine& Engine() override { return Graphs; }
    bool LoadCurrent(ShownRecords& records) override;
    bool Find(TMessage& message) override;
    void CleanupWindow() override;

protected:
    std::span<const uint32_t> DisabledCommands() const override;
    std::span<const uint32_t> UnavailableCommands() const override;
    GraphDefinition Build() override;
    bool Allows(GraphCommands group) const override;
    const GraphTexts& Texts() const override;
    uint32_t HelpOfType() override;
    // Hands out the document's own optional by reference: what is written to it stays after this
    // view is gone, and LstPollingView may empty it.
    std::optional<GraphEngineState>& KeptState() override { return Doc.SavedGraphState; }
    GraphBehaviours Behaviours() const override;
    void KeepBehaviours(int counts, int valueMode) override;
    void FirstGraph() override;
    void Changed() override;
    void Moved() override;
    void Edit(uint32_t command, const ShownRecords& records) override;
    void ShowNames() override;
    void HelpKey(const TKeyEvent& key) override;
    void ShowSample() override;
    int GroundColour() const override;

private:
    bool IsPaired() const;
    void ChooseListsFor(int itemId, bool twoWanted);
    void FollowWithTextForm();
    bool Trim(bool inPlace, const std::string& path);

    void EvTextFormClosed() { TextFormOpen = false; }
    bool VnRecordsChanged();
    void CmAnchor();
    void CeAnchor(TCommandEnabler& enabler);
    void CmTrim();
    // Item 0 is a valid anchor, so the test is for 0 or more; a negative index means that none is
    // set.
    void CeTrim(TCommandEnabler& enabler) { enabler.Enable(Graphs.GetAnchorItem() >= 0); }
    void CmCriteria();
    void CmWeights();
    void CmLists(TMessage& message);
    void CeLists(TCommandEnabler& enabler);
    void CmScale(TMessage& message);
    void CeScale(TCommandEnabler& enabler);
    void CmEndSeries();

    LstGraphEngine Graphs;
    bool TextFormOpen = false;
};
