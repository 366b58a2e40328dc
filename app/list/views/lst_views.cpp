/*
 * Turns a view id into a newly allocated view bound to the given list document. The switch is
 * where an id meets its class, so a further view needs a case here as well as its include. No
 * pointer is kept here: the caller alone receives the new view.
 */
#include "app/list/views/lst_views.h"

#include "app/list/views/criteria_view.h"
#include "app/list/views/editors/criterion_editors.h"
#include "app/list/views/editors/end_segment_editor.h"
#include "app/list/views/editors/item_editor.h"
#include "app/list/views/editors/lst_label_view.h"
#include "app/list/views/editors/title_editor.h"
#include "app/list/views/end_segment_view.h"
#include "app/list/views/list_view.h"
#include "app/list/views/lst_graph_view.h"
#include "app/list/views/lst_polling_view.h"
#include "app/list/views/lst_text_graph.h"
#include "app/list/views/lst_vote_grid.h"

TView* MakeLstView(ListSetDocument& document, uint32_t viewId)
{
    switch (viewId) {
    case viewid::List:
        return new ListView(document);
    case viewid::Criteria:
        return new CriteriaNameView(document);
    case viewid::ItemEditor:
        return new EditStemView(document);
    // Calls a maker instead of naming a class, unlike the other cases, so which editor comes back
    // is settled there.
    case viewid::CriterionEditor:
        return MakeCriterionEditor(document);
    case viewid::ListTitleEditor:
        return new LstEditTitleVw(document);
    case viewid::EndSegmentEditor:
        return new EditEndSegmentVw(document);
    case viewid::GraphLabelEditor:
        return new LstEdtLabelView(document);

    case viewid::GraphText:
        return new LvwListTextGraph(document);
    case viewid::VoteGrid:
        return new LstEditPollView(document);

    case viewid::Polling:
        return new LstPollingView(document);
    case viewid::Graph:
        return new LstGraphView(document);
    case viewid::EndSegment:
        return new EndSegmentVw(document);
    default:
        // Nothing has been constructed for an unknown id, so the result must be tested before use.
        return nullptr;
    }
}
