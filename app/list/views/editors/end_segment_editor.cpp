/*
 * Sets up the editor of the text in Behaviors.ThanksText and gives it its look and place. The text
 * belongs to the behaviors and not to a record, so loading fills the field from there, and saving
 * writes it back and then stores the behaviors.
 */
#include "app/list/views/editors/end_segment_editor.h"

#include "app/common/commands.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/screen_colors.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"
#include "info/workspace/commands.h"

namespace menu {
constexpr uint32_t EndSegmentEditor = 154, EndSegmentEditorPopup = 155;
}
namespace topic {
constexpr uint32_t EndSegmentEditor = 1992110;
}
namespace text {
constexpr uint32_t Caption = 18944, SaveChanges = 18934;
}

namespace {

constexpr uint32_t fieldId = 4511;

} // namespace

EditEndSegmentVw::EditEndSegmentVw(ListSetDocument& document)
    : LstEditView(document, text::SaveChanges), Field(this, fieldId)
{
    QueryId = viewid::EndSegmentEditor;
    SetMenus(menu::EndSegmentEditor, menu::EndSegmentEditor, menu::EndSegmentEditorPopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::EndSegmentEditor);
    AddField(Field);
}

std::vector<uint32_t> EditEndSegmentVw::GetToolBarIds()
{
    // There is one text to edit, so the shared set of buttons is enough as it stands.
    return LstTextEditorsToolBar();
}

int EditEndSegmentVw::FrameColour() const
{
    return lookcolor::ListLines;
}

void EditEndSegmentVw::ApplyLook()
{
    SetBackground(ScreenColor(Colour(lookcolor::BelowItemEditor)));
    StyleField(Field, lookcolor::ItemEditor, lookcolor::ItemEditorGround, lookfont::ItemEditor);
}

void EditEndSegmentVw::Layout(const TRect& screen)
{
    // The field takes the place that the choices have in the LayoutMaxKeyPoll layout.
    Field.SetBounds(LayoutMaxKeyPoll(screen).Choices);
}
