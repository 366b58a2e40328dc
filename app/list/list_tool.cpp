/*
 * Registers the list tool with the manager, giving it the two functions that make its document and
 * its views.
 */
#include "app/list/list_tool.h"

#include "app/list/data/lst_document.h"
#include "app/list/views/lst_views.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"

namespace text {
constexpr uint32_t Lists = 42000;
}

void RegisterListTool(MtgDocManager& manager)
{
    manager.RegisterTool({
        .Tool = tool::List,
        .Description = text::Lists,
        .MakeDocument = [](MtgDocManager& owner) { return new ListSetDocument(owner); },
        .MakeView =
            [](ToolSetDoc& list) {
                const bool criteria = list.SeqInfo.ViewMode == viewmode::Names;
                // ViewMode Names opens the criteria and any other value the items. The cast relies
                // on MakeDocument above, which creates a ListSetDocument.
                return MakeLstView(static_cast<ListSetDocument&>(list), criteria ? viewid::Criteria : viewid::List);
            },
    });
}
