#include "app/question/views/qst_views.h"

#include "app/question/views/qst_graph_view.h"
#include "app/question/views/qst_polling_view.h"
#include "info/workspace/notifications.h"

TView* MakeQstView(QstSetDocument& document, uint32_t viewId)
{
    switch (viewId) {
    // PENDING(questions): names, editors, label editor, vote grid
    case viewid::Polling:
return new QstPollingView(document);
case viewid::Graph:
return new QstGraphView(document);
    default:
        return nullptr;
    }
}
