/*
 * Turns a view number into a newly allocated view of the given group set and hands back the bare
 * pointer. A new kind of view needs its case in this switch, or its number yields null.
 */
#include "app/group/views/grp_views.h"

#include "app/group/views/grp_editors.h"
#include "app/group/views/grp_graph_view.h"
#include "app/group/views/grp_names_view.h"
#include "app/group/views/grp_polling_view.h"
#include "info/workspace/notifications.h"

TView* MakeGrpView(GrpSetDocument& groupSet, uint32_t viewId)
{
    switch (viewId) {
    case viewid::Groups:
        return new GroupNamesVw(groupSet);
    case viewid::GroupEditor:
        return new GrpEditVw(groupSet);
    case viewid::GraphLabelEditor:
        return new GrpEdtLabelView(groupSet);
    case viewid::Polling:
        return new GrpPollingView(groupSet);
    case viewid::Graph:
        return new GrpGraphView(groupSet);
    default:
        return nullptr;
    }
}
