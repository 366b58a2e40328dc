/*
 * Hands a consolidation request to the main window, provided MayUseFolder accepts each of its
 * sub-meetings; a single refusal ends it before anything is sent.
 */
#include "info/meetings/consolidation_request.h"

#include "core/app/base_app.h"
#include "info/meetings/user_manager.h"

#include <algorithm>

void RequestConsolidation(const ConsolidStruct& request)
{
    const auto mayUse = [&](const std::string& sub) { return MayUseFolder(request.Owner, request.MasterPath + sub); };
    if (!std::ranges::all_of(request.SubMeetings, mayUse))
        return;
    if (TWindow* frame = BaseApp->MainWindow())
        frame->Send(msg::Consolidate, 0, reinterpret_cast<intptr_t>(&request));
}
