/*
 * Declares the class that fills a list's report graphs, and the function that makes a report
 * builder by its kind. Titles, label styles and defaults are overrides that the base class asks
 * for, while each Fill method completes one graph definition. The class keeps a reference to the
 * document, which must therefore outlive it.
 */
#pragma once
// What a list adds to the making of reports.

#include "info/pollscreens/graphs/graph_compose.h"

#include <memory>

class Builder;
class ListSetDocument;

class LstGraphCompose : public GraphCompose
{
public:
    explicit LstGraphCompose(ListSetDocument& document) : Doc(document) {}

    void GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const override;
    bool ShowsQuestion() const override;

protected:
    std::string GetItemTitle() const override { return Stem.Text.Str(); }
    std::string GetCustomTitle() const override;
    bool UsesCustomTitle() const override;
    std::string GetAxisLabelName(GraphAxis axis) const override;
    int GetItemLabelStyle() const override;
    int GetMarkedItem() const override;

    void FillFrqGraph(SingleBarDef& graph) override;
    void FillSubGraph(SingleBarDef& graph) override;
    void FillAvgDivPlot(DualPlotDef& graph) override;
    void FillFrqPlot(DualPlotDef& graph) override;
    void FillSubPlot(DualPlotDef& graph) override;

    int GetDefaultPageSize() const override;
    int GetDefaultDiversity() const override;
    int GetDefaultPerCnt() const override;
    int GetAvgDivLabelMode() const override;
    int GetFrqLabelMode() const override;

private:
    // Sets what the plots have in common; its answer is a condition for a valid plot, so callers
    // must not ignore it.
    bool BeginPlot(DualPlotDef& graph);
    int GetAltScaleMode();

    ListSetDocument& Doc;
    std::optional<int> ViewScaleMode; // of the graph view, when the report's first plot was built
};

// By `builderkind`; null for another number.
std::unique_ptr<Builder> MakeListBuilder(ListSetDocument& document, int kind);
