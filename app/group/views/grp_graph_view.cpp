#include "app/group/views/grp_graph_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "core/app/base_app.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"

namespace menu {
constexpr uint32_t GroupGraph = 318, GroupGraphPopup = 319;
}
namespace text {
constexpr uint32_t GroupGraph = 18769, NoGraph = 18832, Failed = 18844, NoLabelEditor = 18802, Recount = 18833;
constexpr uint32_t NotAgainHere = 45014, AgainSure = 18796, AgainInactive = 18840;
} // namespace text
namespace topic {
constexpr uint32_t GroupDistribution = 8992220;
}

GrpGraphView::GrpGraphView(GrpSetDocument& groupSet) : GrpViewOf(groupSet), Graphs(groupSet)
{
    SetMenus(menu::GroupGraph, menu::GroupGraph, menu::GroupGraphPopup);
    SetCaptionTxt(text::GroupGraph);
    SetHelpCtxId(topic::GroupDistribution); // most keys of the other graphs do nothing here
    Open();
}

bool GrpGraphView::Find(TMessage& message)
{
    using Self = GrpGraphView;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmRecount>(cmd::GraphRecount),
    };
    return Answer(table, *this, message) || GrpViewOf::Find(message);
}

void GrpGraphView::CmRecount()
{
    if (BaseApp->UserYesNo(text::Recount) == control::Yes)
        Reload();
}

GraphDefinition GrpGraphView::Build()
{
    SingleBarDef bars;
    const bool inWords = Graphs.Settings().ValueMode == valuemode::TextForm;
    Graphs.BuildBarGraph(bars, inWords ? GrpGraphEngine::Labels::OfKeys : GrpGraphEngine::Labels::OfBars);
    return bars;
}

bool GrpGraphView::LoadCurrent(ShownRecords& records)
{
    tWQUESTION0x01_tag group;
    if (!Graphs.LoadCurrentGroup(group))
        return false;
    records = {group.Stem, group.Choice, group.Prompt, group.Id};
    records.Active = group.Active > 0;
    return true;
}

bool GrpGraphView::Allows(GraphCommands group) const
{
    using enum GraphCommands;
    return group == EditItem || group == Labels || group == Values || group == DataBox || group == Sample;
}

const GraphTexts& GrpGraphView::Texts() const
{
    static constexpr GraphTexts texts = {.None = text::NoGraph,
                                         .Failed = text::Failed,
                                         .NoLabelEditor = text::NoLabelEditor,
                                         .NotAgainHere = text::NotAgainHere,
                                         .AgainSure = text::AgainSure,
                                         .AgainInactive = text::AgainInactive};
    return texts;
}

uint32_t GrpGraphView::HelpOfType()
{
    return topic::GroupDistribution;
}

GraphBehaviours GrpGraphView::Behaviours() const
{
    return {.Counts = GroupSet.Behaviors.FreqMode, .ValueMode = GroupSet.Behaviors.FreqKind};
}

void GrpGraphView::KeepBehaviours(int counts, int valueMode)
{
    GroupSet.Behaviors.FreqMode = int16_t(counts);
    GroupSet.Behaviors.FreqKind = int16_t(valueMode);
}

void GrpGraphView::FirstGraph()
{
    Graphs.SetDisplayType(displaytype::Distribution, true);
    if (!Graphs.Reset())
        return;
    const int polled = Graphs.FindValue(OpenedWith.LastPolledId, OpenedWith.LastPolledRun);
    Graphs.GoToItem(polled >= 0 ? polled : Graphs.GetFirstInFile());
}

void GrpGraphView::Edit(uint32_t, const ShownRecords& records)
{
    Route().ShowEditor(viewid::GroupEditor, records.Id, viewmode::Graph);
}
