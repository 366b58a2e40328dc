/*
 * Edits the agenda's title, which lives in the document's Behaviors. The base class handles
 * closing; here the field is set up, styled, placed and saved.
 */
#include "app/agenda/views/title_editor.h"

#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"

namespace menu {
constexpr uint32_t TitleEditor = 259, TitleEditorPopup = 260;
}
namespace topic {
constexpr uint32_t TitleEditor = 4992030;
}
namespace text {
constexpr uint32_t TitleEditor = 18608;
}

AgnEditTitleVw::AgnEditTitleVw(AgnSetDocument& agenda)
    : AgnBaseEditVw(agenda, viewid::AgendaTitleEditor), Field(this, FieldId)
{
    AddField(Field);
    SetMenus(menu::TitleEditor, menu::TitleEditor, menu::TitleEditorPopup);
    SetCaptionTxt(text::TitleEditor);
    SetHelpCtxId(topic::TitleEditor);
}

bool AgnEditTitleVw::Save()
{
    TextField<1024> title;
    // A field that cannot give its text ends the save before Behaviors is touched.
    if (!Field.GetEditor(title))
        return false;
    // Has to be set before SaveLAFLocal, which is not handed the title but saves from the
    // document.
    Agenda.Behaviors.Title = title;
    return Agenda.SaveLAFLocal();
}

void AgnEditTitleVw::ApplyLook()
{
    SetGround(lookcolor::AgendaTitleGround);
    StyleField(Field, lookcolor::AgendaTitle, lookcolor::AgendaTitleGround, lookfont::AgendaTitle);
}

void AgnEditTitleVw::Layout(const TRect& screen)
{
    // Not kept as in the note editor, since nothing is painted from it later.
    const TitleLayout places = LayoutTitle(screen);
    Field.SetBounds(places.Editor);
    Divider.SetBounds(places.Line);
}
