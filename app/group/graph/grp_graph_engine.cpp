#include "app/group/graph/grp_graph_engine.h"

#include "app/group/data/grp_document.h"
#include "app/group/graph/group_bars.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/base/pick_names.h"
#include "info/pollscreens/graphs/graph_def.h"

bool GrpGraphEngine::LoadData()
{
    if (Loaded)
        return true;
    if (!GroupSet.GetAllDisplays(Statistics))
        return false;
    Values values = ValuesOf(Statistics, Set.Measure);
    const std::vector<tWPICKEMNAME_tag> names = GroupSet.LoadQuestionNames();
    int16_t place = 0;
    for (tWGRAPHVALUES_tag& value : values) {
        const tWPICKEMNAME_tag* name = FindName(names, value.ItemId);
        value.Ordinal = place++;
        value.SelectionMask = name ? name->Subsets : 0;
        value.Kind = name ? name->Kind : value.Kind;
    }
    Loaded = true;
    SetList(GraphList::Primary, std::move(values));
    return true;
}

void GrpGraphEngine::Unload()
{
    Loaded = false;
    GraphEngine::Unload();
}

bool GrpGraphEngine::LoadCurrentGroup(tWQUESTION0x01_tag& group)
{
    if (!LoadData() || !GetCurrentValue() || !GroupSet.LoadItem(GetCurrentValue()->ItemId, group))
        return false;
    group = AsAWhole(group);
    group.Name = PickName(group).Name;
    return true;
}

bool GrpGraphEngine::BuildBarGraph(SingleBarDef& graph, Labels labels)
{
    graph.Flush();
    tWQUESTION0x01_tag group;
    if (!LoadCurrentGroup(group) || !IsCurrentInSubset())
        return false;

    const tWGRAPHSTATS0x01_tag& stats = Statistics[GetCurrentValue()->FilePosition].Statistics;
    graph.DisplayType = displaytype::Distribution;
    graph.ValueMode = Set.ValueMode;
    graph.SetTitle(GroupGraphTitle(GroupSet.Behaviors, group), GetCurrentItem());
    graph.SetAxisLabels(group.Name, _MtgLabels.Labels[Set.Counts ? GraphLabel::Frequency : GraphLabel::Percent], "");
    graph.SetSubsetLabel(SubsetLabel(GroupSet));
    SetUpGroupBars(graph, GroupSet.Behaviors, group, stats, Set.Counts);
    if (labels == Labels::OfKeys)
        graph.SetUpLongLabels(group.Choice);
    Box = {.Respondents = stats.Responses[0],
           .Abstentions = AbstentionsIn(stats, 0, group.Choice),
           .Measure = Set.Measure,
           .Kind = group.Kind};
    return graph.Valid = true;
}
