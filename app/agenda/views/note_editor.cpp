/*
 * Loads a topic together with its note, lets the note be edited, and stores the note alone. The
 * topic's text is kept in Shown for painting above the field.
 */
#include "app/agenda/views/note_editor.h"

#include "app/agenda/views/agn_title.h"
#include "info/pollscreens/screen_style.h"

namespace menu {
constexpr uint32_t NoteEditor = 257, NoteEditorPopup = 258;
}
namespace topic {
constexpr uint32_t NoteEditor = 4992010;
}
namespace text {
constexpr uint32_t NoteEditor = 18645;
}

AgnEditNoteVw::AgnEditNoteVw(AgnSetDocument& agenda)
    : AgnBaseEditVw(agenda, viewid::TopicNote), Field(this, FieldId), TopicId(agenda.EditInfo.Id)
{
    AddField(Field);
    SetMenus(menu::NoteEditor, menu::NoteEditor, menu::NoteEditorPopup);
    SetCaptionTxt(text::NoteEditor);
    SetHelpCtxId(topic::NoteEditor);
}

// A note that cannot be read is not offered as an empty one, which would be saved over it.
bool AgnEditNoteVw::LoadRecord()
{
    return Agenda.LoadTopic(TopicId, Shown) && Agenda.FetchTopicNote(TopicId, Note);
}

bool AgnEditNoteVw::Save()
{
    // If the field cannot give its text, the stored note is left as it was.
    return Field.GetEditor(Note) && Agenda.StoreTopicNote(TopicId, Note);
}

void AgnEditNoteVw::ApplyLook()
{
    SetGround(lookcolor::NoteGround);
    StyleField(Field, lookcolor::Note, lookcolor::NoteGround, lookfont::Note);
}

void AgnEditNoteVw::Layout(const TRect& screen)
{
    // Places is kept, because Paint needs the title's rectangle again.
    Places = LayoutListPickem(screen, true);
    Field.SetBounds(Places.List);
    Divider.SetBounds(Places.Line);
}

void AgnEditNoteVw::Paint(TDC& dc, bool erase, const TRect& area)
{
    const FixedScreenZoom zoom(ScreenZoom(*this));
    // Takes the colours and font of the topics, not of the note.
    DrawAgendaTitle(dc, Shown.Text, Places, Look, {lookcolor::Topics, lookcolor::AgendaGround, lookfont::Topics});
    AgnBaseEditVw::Paint(dc, erase, area);
}
