#include "app/common/views/key_label_editor.h"

#include "core/app/base_app.h"
#include "core/util/meeting/moved_answers.h"
#include "core/util/meeting/screen_colors.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"
#include "records/poll_kind.h"

namespace text {
constexpr uint32_t WriteQuestion = 49300, WriteAnswers = 49301;
}

namespace {

constexpr uint32_t lineId = 101;

} // namespace

KeyLabelEditor::KeyLabelEditor(PollingDoc& document, const ToolViews& views, const ScaleEditorText& text,
                               std::unique_ptr<ScaledItems> items)
    : ScaleEditor(document, views, text, std::move(items)),
      Stem(text.StemId ? new SpcStemEditor(this, text.StemId) : nullptr),
      Labels(text.GroupKeys ? new SpcGrpChoiceEditor(this, text.ChoiceId)
                            : new SpcKyLblChoiceEditor(this, text.ChoiceId)),
      Prompt(new SpcPromptEditor(this, text.PromptId)), Line(new DividerLine(this, lineId))
{
    if (Stem) {
        Stem->SetHint(GetString(::text::WriteQuestion));
        AddField(*Stem);
    }
    Labels->SetHint(GetString(::text::WriteAnswers));
    Prompt->SetHint(GetString(::text::WritePrompt));
    AddField(*Labels);
    AddField(*Prompt);
}

void KeyLabelEditor::LoadEditors()
{
    if (Stem)
        Stem->SetEditor(Item.Stem);
    Labels->SetEditor(Item.Choice, Items->ShowsKeyNumbers());
    Prompt->SetEditor(Item.Prompt);
}

void KeyLabelEditor::ShowScale()
{
    if (Labels->IsModified()) {
        Labels->SetZeroFlag(Item.Choice.ZeroKey != 0);
        Labels->Invalidate();
        return;
    }
    Labels->SetEditor(Item.Choice, Items->ShowsKeyNumbers());
    Labels->SetModified(false);
}

bool KeyLabelEditor::ReadFields()
{
    tWCHOICE0x04_tag choice = Item.Choice;
    if ((Stem && !Stem->GetEditor(Item.Stem)) || !Labels->GetEditor(choice) || !Prompt->GetEditor(Item.Prompt))
        return false;
    // A template may have brought another kind.
    if (!Ids.GroupKeys)
        choice.Kind = pollkind::LabelChoices;
    FollowAnswers(Item.Choice, choice);
    Item.Choice = choice;
    return true;
}

void KeyLabelEditor::ApplyLook()
{
    SetBackground(ScreenColor(Colour(lookcolor::PollGround)));
    if (Stem)
        StyleField(*Stem, lookcolor::Stem, lookcolor::StemGround, lookfont::Stem);
    StyleField(*Labels, lookcolor::Choices, lookcolor::PollGround, lookfont::Choices);
    StyleField(*Prompt, lookcolor::Prompt, lookcolor::PollGround, lookfont::Prompt);
    Line->ColorIndex = Colour(lookcolor::PollFrame);
}

void KeyLabelEditor::Layout(const TRect& screen)
{
    const PollLayout layout = LayoutPolling(screen);
    if (Stem)
        Stem->SetBounds(layout.Stem);
    Line->SetBounds(layout.Line);
    Labels->SetBounds(layout.Choices);
    Prompt->SetBounds(layout.Prompt);
}

void KeyLabelEditor::Paint(TDC& dc, bool erase, const TRect& area)
{
    if (Stem)
        dc.FillRect(LayoutPolling(Surface.Area()).Band, ScreenColor(Colour(lookcolor::StemGround)));
    ScaleEditor::Paint(dc, erase, area);
}
