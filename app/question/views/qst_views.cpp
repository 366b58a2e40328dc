#include "app/question/views/qst_views.h"

#include "info/workspace/notifications.h"

TView* MakeQstView(QstSetDocument& document, uint32_t viewId)
{
    switch (viewId) {
    // PENDING(questions): names, editors, label editor, vote grid
    // PENDING(polling): viewid::Polling and viewid::Graph
    default:
        return nullptr;
    }
}
