#include "app/list/graph/lst_builders.h"

#include "app/list/data/lst_document.h"
#include "app/list/graph/graph_behaviors.h"
#include "info/reports/building/graph_builder.h"
#include "info/reports/building/screen_builder.h"
#include "info/reports/building/table_builder.h"

void LstGraphCompose::GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const
{
    if (item)
        *item = Stem;
    if (choice)
        *choice = Second.Choice;
    if (prompt)
        *prompt = Second.Prompt;
}

bool LstGraphCompose::ShowsQuestion() const
{
    return Type == displaytype::Distribution && Doc.Behaviors.FreqKind == valuemode::TextForm;
}

std::string LstGraphCompose::GetCustomTitle() const
{
    return CustomGraphTitle(Doc.Behaviors, Type).value_or("");
}

bool LstGraphCompose::UsesCustomTitle() const
{
    return CustomGraphTitle(Doc.Behaviors, Type).has_value();
}

std::string LstGraphCompose::GetAxisLabelName(GraphAxis axis) const
{
    return IsCumulativeDisplay(Type) ? "" : (axis == GraphAxis::First ? First : Second).Choice.Name.Str();
}

int LstGraphCompose::GetItemLabelStyle() const
{
    return Doc.Behaviors.ItemViewMode;
}

int LstGraphCompose::GetMarkedItem() const
{
    return BuildType(Type, false) == buildtype::Page ? MarkedItem : -1;
}

int LstGraphCompose::GetDefaultPageSize() const
{
    return Doc.Behaviors.AvgPageSize > 0 ? Doc.Behaviors.AvgPageSize : GraphCompose::GetDefaultPageSize();
}

int LstGraphCompose::GetDefaultDiversity() const
{
    return Doc.Behaviors.DataDisplayMode;
}

int LstGraphCompose::GetDefaultPerCnt() const
{
    return Doc.Behaviors.FreqMode;
}

int LstGraphCompose::GetAvgDivLabelMode() const
{
    return Doc.Behaviors.AvgOrder;
}

int LstGraphCompose::GetFrqLabelMode() const
{
    return Doc.Behaviors.FreqKind;
}

int LstGraphCompose::GetAltScaleMode()
{
    if (GraphEngineState state; !ViewScaleMode && Doc.GetGraphViewState(state))
        ViewScaleMode = state.Settings.AltScaleMode;
    return ViewScaleMode.value_or(int(Doc.Behaviors.AvgSecondStatistic));
}

void LstGraphCompose::FillFrqGraph(SingleBarDef& graph)
{
    if (!Second.Statistics)
        return;
    graph.ValueMode = GetFrqLabelMode();
    graph.SetUpBars(Second.Choice, *Second.Statistics, Counts, ShownColumn());
    AddDistributionFigures(graph, Doc.Behaviors, *Second.Statistics, ShownColumn());
    graph.Valid = true;
}

void LstGraphCompose::FillSubGraph(SingleBarDef& graph)
{
    if (!Second.Statistics)
        return;
    graph.SetUpBars(Second.Choice, Group, GraphStatToValue({}, *Second.Statistics, Measure));
    graph.Valid = true;
}

bool LstGraphCompose::BeginPlot(DualPlotDef& graph)
{
    const auto [first, second] = GetMinMaxKeys();
    graph.SetScalesFor(Type, Measure, first, second);
    graph.SetAxisLabels(First.Choice, Second.Choice);
    graph.AssignStemPrefixes(Prefixes);
    graph.ValueMode = valuemode::Letters;
    graph.ScaleMode = GetAltScaleMode();
    graph.Column = ShownColumn();
    graph.Subset = Subset;
    graph.HighestGroup = GroupKeys.High;
    graph.ItemId = Stem.Id;
    if (First.Statistics && Second.Statistics)
        graph.SetGraphStats(*First.Statistics, *Second.Statistics);
    return !Prefixes.empty();
}

void LstGraphCompose::FillAvgDivPlot(DualPlotDef& graph)
{
    graph.Valid = BeginPlot(graph) && !First.Values.empty() && !Second.Values.empty();
    graph.ValueMode = Doc.Behaviors.AvgLabelMode;
    graph.AssignGraphStats(First.Values, Second.Values);
}

void LstGraphCompose::FillFrqPlot(DualPlotDef& graph)
{
    graph.Valid = BeginPlot(graph) && !First.Votes.empty() && !Second.Votes.empty();
    graph.Statistic = Doc.Behaviors.FreqStatistic;
    graph.AssignVoteData(First.Votes, Second.Votes);
    graph.AssignGroupData(Second.Memberships);
}

void LstGraphCompose::FillSubPlot(DualPlotDef& graph)
{
    graph.Valid = BeginPlot(graph);
}

namespace {

class LstGraphBuilder : public GraphBuilder
{
public:
    explicit LstGraphBuilder(ListSetDocument& document) : GraphBuilder(document), List(document) {}

protected:
    std::unique_ptr<GraphCompose> CreateComposer() override { return std::make_unique<LstGraphCompose>(List); }

private:
    ListSetDocument& List;
};

class LstScreenBuilder : public ScreenBuilder
{
public:
    explicit LstScreenBuilder(ListSetDocument& document) : ScreenBuilder(document), List(document) {}

protected:
    int GetPickListIdStyle() const override { return List.Behaviors.ItemViewMode; }
    bool IsPickListUniform() const override { return List.Behaviors.ItemViewFlagB != 0; }

private:
    ListSetDocument& List;
};

} // namespace

std::unique_ptr<Builder> MakeListBuilder(ListSetDocument& document, int kind)
{
    switch (kind) {
    case builderkind::Table:
        return std::make_unique<TableBuilder>(document, document.GetSpreadMeasure());
    case builderkind::Graph:
        return std::make_unique<LstGraphBuilder>(document);
    case builderkind::Screen:
        return std::make_unique<LstScreenBuilder>(document);
    default:
        return nullptr;
    }
}
