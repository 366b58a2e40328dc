#include "app/agenda/agenda_tool.h"

#include "app/agenda/data/agn_document.h"
#include "app/agenda/views/agn_views.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"

namespace text {
constexpr uint32_t Agenda = 18599;
}

namespace {

// A topic that was run from its editor leads back there.
TView* MakeFirstView(ToolSetDoc& document)
{
    auto& agenda = static_cast<AgnSetDocument&>(document);
    const bool inEditor = agenda.SeqInfo.ViewMode == viewmode::Editor && agenda.HasTopic(agenda.EditInfo.Id);
    return MakeAgnView(agenda, inEditor ? viewid::TopicEditor : viewid::Agenda);
}

} // namespace

void RegisterAgendaTool(MtgDocManager& manager)
{
    manager.RegisterTool({.Tool = tool::Agenda,
                          .Description = text::Agenda,
                          .MakeDocument = [](MtgDocManager& owner) { return new AgnSetDocument(owner); },
                          .MakeView = MakeFirstView});
}
