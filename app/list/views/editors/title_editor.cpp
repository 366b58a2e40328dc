/*
 * Edits the list's title, which is kept in the document's behaviors. It builds on TextEditorView
 * and not on LstEditView, so it connects the list's commands, disabled commands and toolbar
 * itself. LoadEditors fills the field from ListTitle, and Save reads it back and stores it. Enter,
 * the store command and closing lead there by different ways.
 */
#include "app/list/views/editors/title_editor.h"

#include "app/common/commands.h"
#include "app/list/views/editors/lst_edit_view.h"
#include "app/list/views/lst_edit_commands.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/screen_colors.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"
#include "info/workspace/commands.h"

namespace menu {
constexpr uint32_t Title = 282, TitlePopup = 283;
}
namespace topic {
constexpr uint32_t Title = 1992050;
}
namespace text {
constexpr uint32_t Caption = 18940, SaveChanges = 18933;
}

namespace {

constexpr uint32_t lineId = 102, fieldId = 4511;

} // namespace

LstEditTitleVw::LstEditTitleVw(ListSetDocument& document)
    : TextEditorView(document, text::SaveChanges), Doc(document), Field(this, fieldId), Line(this, lineId)
{
    QueryId = viewid::ListTitleEditor;
    SetMenus(menu::Title, menu::Title, menu::TitlePopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::Title);
    AddField(Field);
}

std::vector<uint32_t> LstEditTitleVw::GetToolBarIds()
{
    return LstTextEditorsToolBar();
}

std::span<const uint32_t> LstEditTitleVw::DisabledCommands() const
{
    return LstEditorsDisable();
}

bool LstEditTitleVw::Find(TMessage& message)
{
    using Self = LstEditTitleVw;
    // The question whether the title has changed, the command to store it and the command to close
    // are answered here before the base sees them.
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::IsModified>(vn::IsDirty),
        OnCommand<Self, &Self::Finish>(cmd::StoreTitle),
        OnCommand<Self, &Self::CmClose>(cmd::CloseToolView),
    };
    // The list's general commands come last, so that the base can answer first.
    return Answer(table, *this, message) || TextEditorView::Find(message) || AnswerLstCommand(*this, Doc, message);
}

void LstEditTitleVw::LoadEditors()
{
    Field.SetEditor(Doc.Behaviors.ListTitle);
}

bool LstEditTitleVw::HasReadyText() const
{
    // A fresh set of defaults is made to compare with. It is the title in the document that is
    // compared, not what stands in the field, and a title typed to match the default counts as
    // ready text too.
    tWLMDBEHAVIORS0x02_tag ready;
    defaultListBehaviors0x02(ready);
    return Doc.Behaviors.ListTitle.View() == ready.ListTitle.View();
}

bool LstEditTitleVw::Save()
{
    return Field.GetEditor(Doc.Behaviors.ListTitle) && Doc.SaveLAFLocal(); // which makes the list show it
}

void LstEditTitleVw::EnterPressed()
{
    // Posted, so that the closing does not run inside the handling of the key.
    PostCommand(cmd::SaveCloseView);
}

bool LstEditTitleVw::CanClose()
{
    // Storing comes before the base is asked, and the base's answer alone decides whether the
    // window may close.
    if (IsSpellCheckDue())
        StoreFinished();
    return TextEditorView::CanClose();
}

int LstEditTitleVw::FrameColour() const
{
    return lookcolor::ListLines;
}

void LstEditTitleVw::ApplyLook()
{
    SetBackground(ScreenColor(Colour(lookcolor::ListTitleGround)));
    StyleField(Field, lookcolor::ListTitle, lookcolor::ListTitleGround, lookfont::ListTitle);
    Line.ColorIndex = Colour(lookcolor::ListLines);
}

void LstEditTitleVw::Layout(const TRect& screen)
{
    const TitleLayout layout = LayoutTitle(screen);
    Field.SetBounds(layout.Editor);
    Line.SetBounds(layout.Line);
}
