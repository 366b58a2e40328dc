#include "app/group/graph/group_bars.h"

#include "app/group/data/group_kinds.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/graph_def.h"

namespace {

std::string Filled(TextField<1024> title)
{
    subVar(title);
    return title.Str();
}

} // namespace

tWQUESTION0x01_tag AsAWhole(tWQUESTION0x01_tag group)
{
    subVar(group);
    subOverlapGroup(group, "...");
    return group;
}

void SetUpGroupBars(SingleBarDef& graph, const tWGMDBEHAVIORS0x02_tag& behaviors, const tWQUESTION0x01_tag& group,
                    const tWGRAPHSTATS0x01_tag& stats, bool counts)
{
    graph.SetUpBars(group.Choice, stats, counts, 0);
    if (behaviors.FreqCheckA && !IsOverlappingGroup(group.Kind) && stats.Responses[0] > 0)
        graph.Average = +stats.Average[0];
    if (behaviors.FreqCheckB)
        graph.Abstentions = +stats.Counts[0][tWGRAPHSTATS0x01_tag::Abstentions];
}

bool UsesTitleText(const tWGMDBEHAVIORS0x02_tag& behaviors)
{
    return behaviors.CustomTitle ? !behaviors.TitleFromQuestion : !_MtgTitles.GroupTitleFromQuestion;
}

std::string GetTitleText(const tWGMDBEHAVIORS0x02_tag& behaviors)
{
    return Filled(behaviors.CustomTitle ? behaviors.GraphTitle : _MtgTitles.Titles[GraphTitle::Groups].Text);
}

std::string GroupGraphTitle(const tWGMDBEHAVIORS0x02_tag& behaviors, const tWQUESTION0x01_tag& group)
{
    return UsesTitleText(behaviors) ? GetTitleText(behaviors) : AsAWhole(group).Stem.Text.Str();
}
