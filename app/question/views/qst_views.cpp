/*
 * Creates the view of a question set that belongs to a view id. The editor id alone does not
 * settle the class, so MakeEditor goes on to look at the kind of question in EditInfo.
 */
#include "app/question/views/qst_views.h"

#include "app/question/views/qst_editors.h"
#include "app/question/views/qst_graph_view.h"
#include "app/question/views/qst_label_view.h"
#include "app/question/views/qst_names_view.h"
#include "app/question/views/qst_polling_view.h"
#include "app/question/views/qst_vote_grid.h"
#include "info/workspace/notifications.h"
#include "records/poll_kind.h"

namespace {

TView* MakeEditor(QstSetDocument& document)
{
    // EditInfo must be filled in before an editor is asked for. Questions with and without a
    // correct answer share one editor, and an unknown kind gives null, which MakeQstView passes
    // on.
    switch (document.EditInfo.Kind) {
    case pollkind::LabelChoices:
    case pollkind::CorrectAnswer:
        return new QstKyLblVw(document);
    case pollkind::MaximumKey:
        return new QstMaxKeyVw(document);
    default:
        return nullptr;
    }
}

} // namespace

TView* MakeQstView(QstSetDocument& document, uint32_t viewId)
{
    switch (viewId) {
    case viewid::Questions:
        return new QstNamesVw(document);
    case viewid::QuestionEditor:
        return MakeEditor(document);
    case viewid::GraphLabelEditor:
        return new QstEdtLabelView(document);
    case viewid::VoteGrid:
        return new QstEditPollView(document);
    case viewid::Polling:
        return new QstPollingView(document);
    case viewid::Graph:
        return new QstGraphView(document);
    default:
        return nullptr;
    }
}
