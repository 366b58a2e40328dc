#pragma once
// The results of a list, as graphs show them. Every statistic belongs to one item on one criterion, so the engine works
// with two chosen criteria: the primary one, and one to compare it with. An item's place is its position in the list.

#include "app/polling/graph/graph_engine.h"
#include "info/datafiles/results/graph_records.h"
#include "info/datafiles/results/item_matrix.h"
#include "info/pollscreens/graphs/graph_def.h"

class ListSetDocument;

// In place of the id of a criterion.
namespace criterionchoice {
inline constexpr int First = -2, LastPolled = -1, Current = 0;
}

// With their placeholders filled.
struct CriterionRecords
{
    tWCHOICE0x04_tag Choice;
    tWPROMPT0x01_tag Prompt;
};

class LstGraphEngine : public GraphEngine
{
public:
    explicit LstGraphEngine(ListSetDocument& document) : Doc(document) {}

    bool LoadData() override;
    void Unload() override;
    bool BuildCumulative() override;
    bool SwapInCompare() override;
    bool SelectItem(int place, bool align) override;
    void SaveState(GraphEngineState& state) const override;
    bool RestoreState(const GraphEngineState& state) override;
    bool LoadSlice() override;
    bool LoadParticipants() override;
    bool LoadParticipantValues() override;

    // Each an id or a `criterionchoice`. False when no criterion has results.
    bool SetCriteria(int compare, int primary);
    int GetPrimaryCriterion() const { return Primary; } // -1 none
    int GetCompareCriterion() const { return Compare; }
    int GetCurrentCriterion() const { return Set.Shown == ShownLists::Compare ? Compare : Primary; }
    const std::vector<int>& GetCriteriaWithData() const { return Criteria; }
    float GetCriterionAverage(int column) const; // over all items of the subset

    int GetCurrentItemId() const;          // -1 none
    int GetItemPosition(int itemId) const; // -1 when the list has no such item
    bool SelectItemById(int itemId, bool align) { return LoadData() && SelectItem(GetItemPosition(itemId), align); }
    bool FindItemInList(GraphList list, int itemId) const;
    bool FindItemInBoth(int itemId, bool& inCompare, bool& inPrimary) const;

    // Read the current item and the current criterion, or both criteria. False when one cannot be read: it is cleared.
    bool LoadCurrentRecords();
    bool LoadBothRecords();
    int GetCurrentMethod(); // -1 when it cannot be read
    const tWSTEM0x01_tag& ItemRecord() const { return Item; }
    const CriterionRecords& PrimaryRecords() const { return OfPrimary; }
    const CriterionRecords& CompareRecords() const { return OfCompare; }
    const CriterionRecords& CurrentRecords() const { return Set.Shown == ShownLists::Compare ? OfCompare : OfPrimary; }

    bool WantsTextList() const;
    std::string PageTitle(int type) const; // rich text, of a graph of many items

    // Each flushes the definition, and answers whether it is valid then.
    bool FillItemGraph(SingleBarDef& graph, int type);
    bool FillFrequencyGraph(SingleBarDef& graph, bool longLabels = false);
    bool FillSubgroupGraph(SingleBarDef& graph, int type, bool longLabels = false);
    bool FillItemPlot(DualPlotDef& graph, int type);
    bool FillVotePlot(DualPlotDef& graph);
    bool FillSubgroupPlot(DualPlotDef& graph);

    // For trimming: of these items, those that stand at or before the anchor become active, the others not.
    bool MarkItemsToAnchor(std::span<tWSTEM0x01_tag> items) const;

private:
    struct Totals;

    bool HasResults();
    int Resolved(int choice) const;
    int FirstCriterionBut(int other) const;
    bool LoadItemValues();
    Values ValuesOf(int criterion);
    const tWGRAPHSTATS0x01_tag* StatisticsOf(int place, int criterion) const;
    bool AddRatings(Totals& totals, int place, size_t criterion) const;
    bool IsPlaceInSubset(size_t place) const;
    bool LoadItem();
    bool LoadCriterion(int id, CriterionRecords& records);

    void SetWords(GraphDef& graph, int type, bool ofItem) const;
    int ColumnFor(int type) const { return IsParticipantDisplay(type) ? 0 : Slice.Choice; }
    bool BeginPlot(DualPlotDef& graph, int type, bool ofItem);
    bool SetItemStatistics(DualPlotDef& graph) const;

    ListSetDocument& Doc;
    int Primary = -1, Compare = -1;
    bool Loaded = false;
    std::vector<tWSTEMPREFIX_tag> Order;
    std::vector<int> Criteria; // that have results
    std::vector<int> Weights;  // of each of them; 0: it does not count
    GraphRecordContainer Statistics;
    DisplayMatrix Results; // the same: a row for each item, a column for each of those criteria
    tWSTEM0x01_tag Item;
    CriterionRecords OfPrimary, OfCompare;
};
