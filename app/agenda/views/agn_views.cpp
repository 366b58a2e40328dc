/*
 * Turns a view id into a new view, and passes a topic's changed file name on to its editor.
 */
#include "app/agenda/views/agn_views.h"

#include "app/agenda/views/agenda_view.h"
#include "app/agenda/views/note_editor.h"
#include "app/agenda/views/title_editor.h"
#include "app/agenda/views/topic_editor.h"

TView* MakeAgnView(AgnSetDocument& agenda, uint32_t viewId)
{
    switch (viewId) {
    case viewid::Agenda:
        return new AgendaVw(agenda);
    case viewid::TopicEditor:
        return new AgnEditVw(agenda);
    case viewid::AgendaTitleEditor:
        return new AgnEditTitleVw(agenda);
    case viewid::TopicNote:
        return new AgnEditNoteVw(agenda);
    default:
        return nullptr;
    }
}

void RefreshTopicEditor(ztbseview* editor, const tWAGNTOPIC0x01_tag& topic)
{
    // The cast gives null for a null editor and for a view of another kind, so both are passed
    // over.
    if (auto* view = dynamic_cast<AgnEditVw*>(editor))
        view->RefreshTopic(topic);
}
