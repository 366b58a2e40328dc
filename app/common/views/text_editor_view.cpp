#include "app/common/views/text_editor_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "app/polling/greyed_commands.h"
#include "core/app/base_app.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/richtext/editor/spc_edit.h"
#include "core/richtext/spelling/spell_block.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/strings.h"
#include "info/pollscreens/screens/vote_painters.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/window/application.h"

#include <algorithm>
#include <utility>

namespace text {
constexpr uint32_t NoDictionary = 16997, NothingMisspelt = 17529;
}

namespace {

constexpr int thirdColour = 33; // of the look and feel

} // namespace

TextEditorView::TextEditorView(ToolSetDoc& document, uint32_t saveQuestion)
    : EditBarView(document), Look(document.LookFeel), SaveQuestion(saveQuestion)
{
}

bool TextEditorView::Find(TMessage& message)
{
    if (AnswerGreyed(DisabledCommands(), message))
        return true;
    if (message.What == TMessage::Kind::Message && message.Id == msg::EditorFont && !message.Probe && !IsClosing())
        FocusMoved(uint32_t(message.Param1)); // an editor tells its font when it gets the focus

    using Self = TextEditorView;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnLookFeel>(vn::LookFeel),
        OnView<Self, &Self::VnRevert>(vn::Revert),
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
        OnMessage<Self, &Self::EvChar>(msg::Char),
        OnCommand<Self, &Self::Finish>(cmd::SaveCloseView),
        OnCommand<Self, &Self::CmClose>(cmd::CloseToolView),
        OnCommand<Self, &Self::CmCheckSpelling>(cmd::CheckSpelling),
    };
    return Answer(table, *this, message) || EditBarView::Find(message);
}

void TextEditorView::SetupWindow()
{
    EditBarView::SetupWindow();
    if (!LoadRecord())
        Abandon();
    ApplyLook();
    LoadEditors();
    SetModified(false);
    EvSize();
}

// How it looks.

uint8_t TextEditorView::Colour(int element) const
{
    return Look.Colours[element];
}

void TextEditorView::StyleField(SpcEdit& field, int ink, int ground, int font) const
{
    const bool modified = field.IsModified();
    field.SetDefaultColor(Colour(ink), Colour(ground), Colour(thirdColour));
    field.SetDefaultFont(Look.Fonts[font]);
    field.SetModified(modified);
}

void TextEditorView::VnLookFeel()
{
    ApplyLook();
    Invalidate();
}

void TextEditorView::EvSize()
{
    if (const TRect screen = Surface.Measure(); !screen.IsEmpty())
        Layout(screen);
    Invalidate();
}

void TextEditorView::Paint(TDC& dc, bool, const TRect&)
{
    Surface.PaintAround(dc);
    DrawScreenFrame(dc, Surface.Area(), ScreenColor(Colour(FrameColour())));
    // An empty field could not be found otherwise.
    for (const SpcEdit* field : Fields)
        if (field->IsVisible())
            dc.FrameRect(field->Bounds().Grown(1, 1), TColor(0xC0, 0xC0, 0xC0));
}

// The fields.

void TextEditorView::FocusMoved(uint32_t field)
{
    const auto found = std::ranges::find(Fields, field, &SpcEdit::Id);
    if (found == Fields.end() || *found == Current || !(*found)->HasFocus())
        return;
    if (SpcEdit* before = std::exchange(Current, *found))
        before->TurnOffSelection();
    if (HasReadyText() && !Current->IsModified())
        Current->OfferToReplace();
    HoldFocusHWnd(Current);
}

void TextEditorView::EvSetFocus()
{
    (Current ? Current : Fields.front())->SetFocus();
}

void TextEditorView::NextField(bool backwards)
{
    const size_t place = size_t(std::ranges::find_if(Fields, &SpcEdit::HasFocus) - Fields.begin());
    Fields[(place + (backwards ? Fields.size() - 1 : 1)) % Fields.size()]->SetFocus();
}

void TextEditorView::EvKeyDown(TKeyEvent& event)
{
    if (event.Key == key::Tab)
        NextField(event.Shift);
    else
        DefaultProcessing();
}

void TextEditorView::EvChar(TCharEvent& event)
{
    if (event.Char == key::Enter)
        EnterPressed();
}

bool TextEditorView::IsModified() const
{
    return std::ranges::any_of(Fields, &SpcEdit::IsModified);
}

void TextEditorView::SetModified(bool modified)
{
    for (SpcEdit* field : Fields)
        field->SetModified(modified);
}

bool TextEditorView::IsBlank() const
{
    return std::ranges::all_of(Fields, [](const SpcEdit* field) { return _isBlank(field->Text().Chars()); });
}

bool TextEditorView::SpellCheck()
{
    bool asked = false;
    for (SpcEdit* field : Fields)
        asked |= field->SpellCheck();
    return asked;
}

// Who asks for it is answered in any case.
void TextEditorView::CmCheckSpelling()
{
    if (!OpenSpeller().HasDictionary())
        BaseApp->DoMessage(text::NoDictionary);
    else if (!SpellCheck())
        BaseApp->UserInfo(text::NothingMisspelt);
}

// Saving and closing.

void TextEditorView::Refill()
{
    if (!LoadRecord())
        return;
    LoadEditors();
    SetModified(false);
    Invalidate();
}

bool TextEditorView::VnRevert(bool clear)
{
    if (!clear || IsModified())
        Refill();
    return true;
}

// A save may make a copy of the document, which asks every view to commit.
bool TextEditorView::SaveNow()
{
    if (std::exchange(Saving, true))
        return true;
    const bool saved = Save();
    Saving = false;
    if (saved)
        SetModified(false);
    return saved;
}

bool TextEditorView::VnCommit(bool)
{
    return IsNothing() || !IsUnsaved() || SaveNow();
}

bool TextEditorView::VnCloseEditors(bool keep)
{
    if (keep || !VnCommit(false))
        return false;
    Leaving = true;
    Post(msg::Close);
    return true;
}

void TextEditorView::Abandon()
{
    Abandoned = Leaving = true;
    Post(msg::Close);
}

bool TextEditorView::AskSave()
{
    if (IsNothing() || !IsModified())
        return true;
    BringToFront(); // which text is meant?
    const uint32_t answer = BaseApp->UserConfirm(SaveQuestion);
    if (answer == control::Yes)
        return StoreFinished();
    if (answer != control::No)
        return false;
    Discarded = true;
    return true;
}

bool TextEditorView::CanClose()
{
    ByPerson = false;
    return AskSave() && EditBarView::CanClose();
}

bool TextEditorView::IsSpellCheckDue() const
{
    return BaseDoc().Manager.AutoSpell && (!IsShowtime() || _AppMode.SpellCheckInShowtime);
}

// Whichever way a person leaves, this is done once: afterwards nothing counts as modified.
bool TextEditorView::StoreFinished()
{
    if (!IsNothing() && IsModified() && IsSpellCheckDue())
        SpellCheck();
    return VnCommit(false);
}

void TextEditorView::Finish()
{
    if (StoreFinished())
        CloseWindow();
}

void TextEditorView::CmClose()
{
    if (!AskSave())
        return;
    ByPerson = true;
    CloseWindow();
}
