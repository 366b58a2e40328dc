// What a list adds to the making of reports.

#include "app/common/data/tool_builders.h"
#include "app/list/data/lst_document.h"
#include "app/list/graph/graph_behaviors.h"
#include "app/polling/audience.h"

namespace {

// Answers the base class's questions about titles, labels and defaults from the document's
// behaviours, and fills graph definitions from records inherited as `First`, `Second`, `Stem` and
// `Prefixes`. The document is held by reference and must outlive this object.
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
    bool BeginPlot(DualPlotDef& graph);
    int GetAltScaleMode();

    ListSetDocument& Doc;
    std::optional<int> ViewScaleMode; // of the graph view, when the report's first plot was built
};

// A null pointer means that the caller has no use for that record. Choice and prompt come from
// `Second`, the side the one-axis graphs are drawn from.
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
    // An empty answer may be a custom title left blank or no custom title; `UsesCustomTitle` tells
    // the two apart.
    return CustomGraphTitle(Doc.Behaviors, Type).value_or("");
}

bool LstGraphCompose::UsesCustomTitle() const
{
    return CustomGraphTitle(Doc.Behaviors, Type).has_value();
}

std::string LstGraphCompose::GetAxisLabelName(GraphAxis axis) const
{
    // A cumulative graph adds criteria up, so no single criterion can name its axis.
    return IsCumulativeDisplay(Type) ? "" : (axis == GraphAxis::First ? First : Second).Choice.Name.Str();
}

int LstGraphCompose::GetItemLabelStyle() const
{
    return Doc.Behaviors.ItemViewMode;
}

int LstGraphCompose::GetMarkedItem() const
{
    // Displays that are not built by the page get -1, whatever `MarkedItem` holds.
    return BuildType(Type, false) == buildtype::Page ? MarkedItem : -1;
}

int LstGraphCompose::GetDefaultPageSize() const
{
    // Zero or less counts as not set: a size of 8 is used as it is, 0 gives way to the base
    // class's default.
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
    // The view is asked until it answers once. Its mode is then kept, so a change in the view
    // leaves later plots of the report on the same scale. Until it answers, the behaviours decide.
    if (GraphEngineState state; !ViewScaleMode && Doc.GetGraphViewState(state))
        ViewScaleMode = state.Settings.AltScaleMode;
    return ViewScaleMode.value_or(int(Doc.Behaviors.AvgSecondStatistic));
}

void LstGraphCompose::FillFrqGraph(SingleBarDef& graph)
{
    // Without statistics the definition is left untouched, so `Valid` is not set here.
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
    // The bars stand for the choices of `Group`, so the statistics are first turned into one value
    // record for the chosen measure.
    graph.SetUpBars(Second.Choice, Group, GraphStatToValue({}, *Second.Statistics, Measure));
    graph.Valid = true;
}

// Sets what the three plots share and answers whether there are item prefixes, without which none
// of them is valid. It must run before a caller's own settings, some of which it would overwrite.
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
    // Both sides or neither: statistics of one criterion alone cannot place anything on two axes.
    if (First.Statistics && Second.Statistics)
        graph.SetGraphStats(*First.Statistics, *Second.Statistics);
    return !Prefixes.empty();
}

void LstGraphCompose::FillAvgDivPlot(DualPlotDef& graph)
{
    // `BeginPlot` stands first in the condition so that it runs whatever the lists hold; behind an
    // empty list the short circuit would skip it.
    graph.Valid = BeginPlot(graph) && !First.Values.empty() && !Second.Values.empty();
    // Replaces the letters that `BeginPlot` has set.
    graph.ValueMode = Doc.Behaviors.AvgLabelMode;
    graph.AssignGraphStats(First.Values, Second.Values);
}

void LstGraphCompose::FillFrqPlot(DualPlotDef& graph)
{
    graph.Valid = BeginPlot(graph) && !First.Votes.empty() && !Second.Votes.empty();
    graph.Statistic = Doc.Behaviors.FreqStatistic;
    // When no audience can be loaded, a default one supplies the weights.
    graph.AssignVoteData(First.Votes, Second.Votes, LoadAudience(Doc).value_or(Audience()).Weights);
    graph.AssignGroupData(Second.Memberships);
}

void LstGraphCompose::FillSubPlot(DualPlotDef& graph)
{
    graph.Valid = BeginPlot(graph);
}

using LstGraphBuilder = GraphBuilderOf<LstGraphCompose, ListSetDocument>;

// The document goes to the base class and is kept here as well, to read the look of pick lists
// from its behaviours.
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

// What is made here works on this document by reference, so it must not outlive it.
std::unique_ptr<Builder> ListSetDocument::CreateBuilder(int kind)
{
    return MakeBuilder<LstGraphBuilder, LstScreenBuilder>(*this, kind, GetSpreadMeasure());
}
