#include "info/meetings/consolidation_request.h"

#include "core/app/base_app.h"

void RequestConsolidation(const ConsolidStruct& request)
{
    if (TWindow* frame = BaseApp->MainWindow())
        frame->Send(msg::Consolidate, 0, reinterpret_cast<intptr_t>(&request));
}
