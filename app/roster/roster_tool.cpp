/*
 * Registers the roster with the document manager: its description and the factories for its
 * document and view.
 */
#include "app/roster/roster_tool.h"

#include "app/roster/data/par_document.h"
#include "app/roster/views/par_names_view.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"

namespace text {
constexpr uint32_t RosterFile = 45001;
}

void RegisterRosterTool(MtgDocManager& manager)
{
    // MakeView casts without a check, so it must be given a document that MakeDocument made.
    manager.RegisterTool({
        .Tool = tool::Roster,
        .Description = text::RosterFile,
        .MakeDocument = [](MtgDocManager& owner) { return new ParSetDocument(owner); },
        .MakeView = [](ToolSetDoc& roster) { return new ParNamesVw(static_cast<ParSetDocument&>(roster)); },
    });
}
