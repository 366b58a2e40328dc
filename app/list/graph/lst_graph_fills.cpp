// How the list's engine fills the definitions of its graphs.

#include "app/list/data/lst_document.h"
#include "app/list/graph/graph_behaviors.h"
#include "app/list/graph/lst_graph_engine.h"
#include "app/polling/audience.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/tools/text_substitution.h"

std::string LstGraphEngine::PageTitle(int type) const
{
    // Without a current participant the title is empty; it does not fall back to the meeting's.
    if (IsParticipantDisplay(type))
        return GetCurrentParticipant() ? labels::FromPlain(GetCurrentParticipant()->Name) : "";
    const int usual = type == displaytype::Spread       ? GraphTitle::Variability
                      : type == displaytype::Cumulative ? GraphTitle::AllCriteria
                                                        : GraphTitle::AllPolls;
    // A copy, so that neither the list's own title nor the substitution alters the meeting's
    // titles.
    tWDSPTITLE_tag title = _MtgTitles.Titles[usual];
    if (const std::optional<std::string> own = CustomGraphTitle(Doc.Behaviors, type))
        title.Text = *own;
    subVar(title);
    return title.Text.Str();
}

// Callers must have loaded their records first, because the title of a single item is taken from
// `Item`.
void LstGraphEngine::SetWords(GraphDef& graph, int type, bool ofItem) const
{
    graph.DisplayType = type;
    graph.Measure = Set.Measure;
    graph.ItemLabelStyle = Doc.Behaviors.ItemViewMode;
    if (ofItem || Set.Segment)
        graph.SetTitle(Item, GetCurrentItem());
    else
        graph.SetTitle(PageTitle(type));

    // Over groups, the label names the question whose choices form the groups. A participant's
    // graph shows one person and so names no group; other graphs name the one chosen.
    const bool overGroups = type == displaytype::ByGroup || type == displaytype::CumulativeByGroup;
    const std::string group = overGroups ? Slice.Question.Name.Str() : IsParticipantDisplay(type) ? "" : GroupLabel();
    graph.SetAxisLabels(ValueAxisLabel(type, Set.Measure, Set.Counts || ShowsBoth()), group);
    graph.SetSubsetLabel(SubsetLabel(Doc));
}

// One axis.

bool LstGraphEngine::FillItemGraph(SingleBarDef& graph, int type)
{
    // Flushing comes before the checks, so an early return leaves no trace of the former graph.
    graph.Flush();
    if (!LoadCurrentRecords())
        return false;
    const Values page = GetPageValues();
    if (page.empty())
        return false;
    const tWCHOICE0x04_tag& criterion = CurrentRecords().Choice;
    const bool cumulative = IsCumulativeDisplay(type);
    // A participant's figures stand in column 0, other figures in the column of the chosen group.
    const int column = ColumnFor(type);
    SetWords(graph, type, false);
    if (!cumulative)
        graph.NameLabel = criterion.Name.Str();
    graph.ValueMode = Set.DisplayMode;

    // A negative anchor means that none is set, and then it adds no mark.
    int marked = GetAnchorItem(), marks = marked >= 0 ? barmark::Anchor : 0;
    if (Set.Segment) {
        // The current value used below cannot be null: without a current item `LoadCurrentRecords`
        // has already failed.
        marked = GetCurrentItem();
        marks |= barmark::Current;
        if (type == displaytype::Averages)
            graph.SetAverage(GetCurrentValue()->Averages[size_t(column)]);
        graph.SetDiversityText(type == displaytype::Spread, GetCurrentValue()->Spreads[size_t(column)]);
    }
    graph.SetUpBars(page, Set.ItemsPerPage, type, Set.Measure, column, marked, marks);

    // Starts the box afresh. The scores of paired comparisons are no ratings, so their box gets no
    // overall average.
    Box = {.Kind = cumulative ? pollkind::Cumulative : criterion.Kind};
    if (Box.Kind != pollkind::PairedComparison) {
        // `Grand` holds the weighted average that `BuildCumulative` worked out over the rated
        // items; `GetCriterionAverage` covers one criterion, without weights.
        Box.OverallAverage = cumulative ? Grand.Averages[size_t(column)] : GetCriterionAverage(column);
        Box.Measure = Set.Measure;
    }
    return graph.Valid = true;
}

bool LstGraphEngine::FillFrequencyGraph(SingleBarDef& graph, bool longLabels)
{
    graph.Flush();
    if (!LoadCurrentRecords() || !IsCurrentInSubset())
        return false;
    // The current item is a place in the list, which is also its row in the matrix. It can lack
    // statistics for this criterion, and then there is no graph.
    const tWGRAPHSTATS0x01_tag* statistics = StatisticsOf(GetCurrentItem(), GetCurrentCriterion());
    if (!statistics)
        return false;
    const tWCHOICE0x04_tag& criterion = CurrentRecords().Choice;
    // The chosen group's column, as the distribution is drawn from stored counts and not from a
    // participant's list.
    const int column = Slice.Choice;
    SetWords(graph, displaytype::Distribution, true);
    graph.NameLabel = criterion.Name.Str();
    graph.ValueMode = Set.ValueMode;
    graph.SetUpBars(criterion, *statistics, Set.Counts, column);
    if (longLabels)
        graph.SetUpLongLabels(criterion);
    AddDistributionFigures(graph, Doc.Behaviors, *statistics, column);

    Box = BoxOf(*statistics, criterion, criterion.Kind);
    return graph.Valid = true;
}

bool LstGraphEngine::FillSubgroupGraph(SingleBarDef& graph, int type, bool longLabels)
{
    graph.Flush();
    // An id below 0 means that no question divides the participants, so there are no groups to
    // draw.
    if (!LoadCurrentRecords() || !IsCurrentInSubset() || Slice.Id < 0)
        return false;
    SetWords(graph, type, true);
    // A sum belongs to several criteria, so no single name is put on it.
    if (!IsCumulativeDisplay(type))
        graph.NameLabel = CurrentRecords().Choice.Name.Str();
    graph.SetUpBars(CurrentRecords().Choice, Slice.Question, *GetCurrentValue());
    if (longLabels)
        graph.SetUpLongLabels(Slice.Question);
    return graph.Valid = true;
}

// Two axes: the compare criterion upwards, the primary one across.

bool LstGraphEngine::BeginPlot(DualPlotDef& graph, int type, bool ofItem)
{
    // Prepares what the three plots share and leaves `Valid` to the caller, whose own checks are
    // still to come.
    graph.Flush();
    if (!LoadBothRecords() || (ofItem && !IsCurrentInSubset()))
        return false;
    SetWords(graph, type, ofItem);
    // Compare comes first in each pair, here and where the data is assigned. Turning round one
    // call alone would put labels, scales and data on different axes.
    graph.SetAxisLabels(OfCompare.Choice, OfPrimary.Choice);
    graph.SetScalesFor(type, Set.Measure, PlotKeysOf(OfCompare.Choice), PlotKeysOf(OfPrimary.Choice));
    graph.AssignStemPrefixes(Order);
    graph.ValueMode = ofItem ? valuemode::Letters : Set.DisplayStyle;
    graph.ScaleMode = Set.AltScaleMode;
    graph.Column = ColumnFor(type);
    graph.Subset = Set.Subset;
    graph.HighestGroup = Slice.Keys.High;
    // -1 for a plot of many items, which has no item of its own.
    graph.ItemId = ofItem ? Item.Id : -1;
    return true;
}

// A point needs a figure on both axes. If either criterion has no statistics for the current item,
// nothing is handed over and the callers leave the plot invalid.
bool LstGraphEngine::SetItemStatistics(DualPlotDef& graph) const
{
    const tWGRAPHSTATS0x01_tag* compare = StatisticsOf(GetCurrentItem(), Compare);
    const tWGRAPHSTATS0x01_tag* primary = StatisticsOf(GetCurrentItem(), Primary);
    if (compare && primary)
        graph.SetGraphStats(*compare, *primary);
    return compare && primary;
}

bool LstGraphEngine::FillItemPlot(DualPlotDef& graph, int type)
{
    if (!BeginPlot(graph, type, false))
        return false;
    // The participant lists are used as a pair, so that both axes show the same person.
    if (IsParticipantDisplay(type))
        graph.AssignGraphStats(GetList(GraphList::CompareParticipant), GetList(GraphList::PrimaryParticipant));
    else
        graph.AssignGraphStats(GetList(GraphList::Compare), GetList(GraphList::Primary));
    return graph.Valid = true;
}

bool LstGraphEngine::FillVotePlot(DualPlotDef& graph)
{
    if (!BeginPlot(graph, displaytype::Distribution, true) || !SetItemStatistics(graph))
        return false;
    graph.Statistic = Doc.Behaviors.FreqStatistic;
    // Group numbers start at 1, so bit 0 stays clear. Hiding groups 2 and 5 gives 4 + 32 = 36.
    for (int group = 1; group < tWGRAPHSTATS0x01_tag::Groups; ++group)
        if (GetSliceChoiceState(group) != SliceState::Show)
            graph.HiddenGroups |= 1u << group;
    std::vector<int16_t> compare, primary, memberships;
    // Single votes are passed on only when those of both criteria can be read. Without them the
    // plot is still valid and rests on the statistics.
    if (Doc.LoadVoteRecord(Item.Id, Compare, OfCompare.Choice.Kind, compare) &&
        Doc.LoadVoteRecord(Item.Id, Primary, OfPrimary.Choice.Kind, primary))
        graph.AssignVoteData(compare, primary, LoadAudience(Doc).value_or(Audience()).Weights);
    // Memberships are the votes on the question that forms the groups; they too can be missing
    // without making the plot invalid.
    if (Slice.Id >= 0 && Doc.LoadItemVotes(Slice.Id, Slice.Question.Kind, memberships))
        graph.AssignGroupData(memberships);
    return graph.Valid = true;
}

bool LstGraphEngine::FillSubgroupPlot(DualPlotDef& graph)
{
    // The order matters: `SetItemStatistics` looks up the criteria and the current item that
    // `BeginPlot` has loaded and checked.
    return graph.Valid = BeginPlot(graph, displaytype::ByGroup, true) && SetItemStatistics(graph);
}
