#include "app/list/views/lst_views.h"

#include "app/list/views/lst_text_graph.h"
#include "app/list/views/lst_vote_grid.h"

TView* MakeLstView(ListSetDocument& document, uint32_t viewId)
{
    switch (viewId) {
        // PENDING(questions): List, Criteria, ItemEditor, CriterionEditor, ListTitleEditor, EndSegmentEditor,
        // GraphLabelEditor

    case viewid::GraphText:
        return new LvwListTextGraph(document);
    case viewid::VoteGrid:
        return new LstEditPollView(document);

    // PENDING(polling): Polling, Graph, EndSegment
    default:
        return nullptr;
    }
}
