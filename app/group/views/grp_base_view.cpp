#include "app/group/views/grp_base_view.h"

#include "app/common/commands.h"
#include "app/common/views/outline_view.h"
#include "app/group/dialogs/grp_behavior_sheets.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t NoPolling = 16040, NoNames = 18792, NoGraph = 18793, NoEditor = 18794;
}

const ToolViews GrpToolViews{.NamesView = viewid::Groups,
                             .NoPolling = text::NoPolling,
                             .NoNames = text::NoNames,
                             .NoGraph = text::NoGraph,
                             .NoEditor = text::NoEditor,
                             .StaysBesideGraph = true};

namespace {

struct GrpCommands
{
    ztbseview& View;
    GrpSetDocument& GroupSet;

    void CmSubsets() { ManageSubsets(View, GroupSet, true); }

    void CmExport() { GroupSet.AskForExport(&View); }

    void CmPollingBehaviors() { RunGrpSeqBehaviors(GroupSet, &View); }
    void CmGraphBehaviors() { RunGrpDspBehaviors(GroupSet, &View); }
    void CmLookFeel() { RunGrpToolBehaviors(GroupSet, &View); }
    void CeGroups(TCommandEnabler& enabler) { enabler.Enable(GroupSet.HasItems()); }
};

} // namespace

bool AnswerGrpCommand(ztbseview& view, GrpSetDocument& groupSet, TMessage& message)
{
    using Self = GrpCommands;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmSubsets, &Self::CeGroups>(cmd::ManageSubsets),
        OnCommand<Self, &Self::CmExport, &Self::CeGroups>(cmd::ExportVotes),
        OnCommand<Self, &Self::CmPollingBehaviors>(cmd::PollingBehaviors),
        OnCommand<Self, &Self::CmGraphBehaviors>(cmd::GraphBehaviors),
        OnCommand<Self, &Self::CmLookFeel>(cmd::ToolLookFeel),
    };
    GrpCommands commands{view, groupSet};
    return Answer(table, commands, message);
}
