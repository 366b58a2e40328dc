/*
 * Builds the editor that fits the method of a criterion. MakeCriterionEditor reads the kind from
 * EditInfo and picks an instance of EditCritView, which lays menus, toolbar and the list's
 * commands over a base that knows the fields of its method. The document, LstWaysBack, the field
 * texts and an LstCriteria pass through LstEditView into that base. The bases for labels and key
 * ranges come from the common views; the one for pairs is defined here.
 */
#include "app/list/views/editors/criterion_editors.h"

#include "app/common/commands.h"
#include "app/common/views/key_label_editor.h"
#include "app/common/views/key_range_editor.h"
#include "app/list/views/editors/lst_edit_view.h"
#include "app/list/views/lst_criteria.h"
#include "app/list/views/lst_edit_commands.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/screen_colors.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"
#include "info/workspace/commands.h"
#include "records/poll_kind.h"

namespace menu {
constexpr uint32_t Criterion = 138, CriterionPopup = 139;
}
namespace topic {
constexpr uint32_t Labels = 1992020, Range = 8992050, Pairs = 1992060;
}
namespace text {
constexpr uint32_t Labels = 18929, Range = 18930, Pairs = 18931, NoLabelEditor = 18978;
}

namespace {

constexpr uint32_t secondLabelId = 4512, firstFrameId = 101, secondFrameId = 102;

// Given to all three editors. PairEditor takes 4511 for its first label and 4513 for its prompt,
// and puts 4512 between them for the second label.
constexpr ScaleEditorText fields{.StemId = 0,
                                 .ChoiceId = 4511,
                                 .PromptId = 4513,
                                 .ItemBehaviors = cmd::CriterionBehaviors,
                                 .NoLabelEditor = text::NoLabelEditor,
                                 .BelowItem = true};

// A label above each of the two frames in which the items will stand.
class PairEditor : public ScaleEditor
{
public:
    // The parameters must keep this order: LstEditView passes the document and LstWaysBack first,
    // then what EditCritView gave it.
    PairEditor(PollingDoc& document, const ToolViews& views, const ScaleEditorText& text,
               std::unique_ptr<ScaledItems> items)
        : ScaleEditor(document, views, text, std::move(items)), First(this, text.ChoiceId), Second(this, secondLabelId),
          Prompt(this, text.PromptId), FirstFrame(this, firstFrameId), SecondFrame(this, secondFrameId)
    {
        Prompt.SetHint(GetString(::text::WritePrompt));
        AddField(First);
        AddField(Second);
        AddField(Prompt);
        FirstFrame.SetBorder(false);
        SecondFrame.SetBorder(false);
    }

    bool Find(TMessage& message) override
    {
        using Self = PairEditor;
        // Tried before the entries of ScaleEditor, so that the command is disabled for pairs.
        // CeBehaviors in the criteria view does the same when such a criterion is selected.
        static constexpr TResponse<Self> table[] = {
            OnEnable<Self, &Self::ceDisableMenu>(cmd::CriterionBehaviors),
        };
        return Answer(table, *this, message) || ScaleEditor::Find(message);
    }

protected:
    void LoadEditors() override
    {
        // Both labels live in the one field Choice; ReadFields puts them together again from the
        // same two editors.
        SetEditor(Item.Choice, First, Second);
        Prompt.SetEditor(Item.Prompt);
    }

    // The labels are read first. If that fails, the prompt is not read and the result is false.
    bool ReadFields() override { return GetEditor(Item.Choice, First, Second) && Prompt.GetEditor(Item.Prompt); }

    void ApplyLook() override
    {
        // Shared by the view and both frames, so that no patch of another colour shows behind the
        // lines.
        const TColor ground = ScreenColor(Colour(lookcolor::PairGround));
        SetBackground(ground);
        StyleField(First, lookcolor::Prompt, lookcolor::PairGround, lookfont::PairLabels);
        StyleField(Second, lookcolor::Prompt, lookcolor::PairGround, lookfont::PairLabels);
        StyleField(Prompt, lookcolor::Prompt, lookcolor::PairGround, lookfont::PairPrompt);
        for (DividerLine* frame : {&FirstFrame, &SecondFrame}) {
            frame->ColorIndex = Colour(lookcolor::ListLines);
            frame->SetBackground(ground);
        }
    }

    void Layout(const TRect& screen) override
    {
        // All five places come from one call, so that labels, frames and prompt keep their
        // positions to each other on a screen of another size.
        const PairLayout layout = LayoutPairCompPoll(screen);
        First.SetBounds(layout.FirstLabel);
        FirstFrame.SetBounds(layout.FirstItem);
        Second.SetBounds(layout.SecondLabel);
        SecondFrame.SetBounds(layout.SecondItem);
        Prompt.SetBounds(layout.Prompt);
    }

private:
    SpcPrdCmpLabelEditor First, Second;
    SpcPromptEditor Prompt;
    DividerLine FirstFrame, SecondFrame;
};

// Base must have a constructor that takes the document, a ToolViews, a ScaleEditorText and the
// owned ScaledItems, as PairEditor has.
template <class Base>
class EditCritView : public LstEditView<Base>
{
public:
    EditCritView(ListSetDocument& document, uint32_t caption, uint32_t help)
        : LstEditView<Base>(document, fields, std::make_unique<LstCriteria>(document))
    {
        // The base depends on a template parameter, so a bare SetMenus would not be looked up in
        // it; hence this-> here and below.
        this->SetMenus(menu::Criterion, menu::Criterion, menu::CriterionPopup);
        this->SetCaptionTxt(caption);
        this->SetHelpCtxId(help);
    }

    std::vector<uint32_t> GetToolBarIds() override
    {
        return {cmd::SaveCloseView,
                0,
                cmd::FileNotes,
                0,
                cmd::CheckSpelling,
                cmd::GraphLabels,
                cmd::LoadRecordTemplate,
                0,
                cmd::FontSizeUp,
                cmd::FontSizeDown,
                0,
                cmd::Advance,
                0,
                cmd::MeetingLookFeel,
                cmd::PollingBehaviors,
                cmd::GraphBehaviors,
                cmd::CriterionBehaviors,
                0,
                cmd::ShowSample};
    }
};

using EdtCrtKyLblVw = EditCritView<KeyLabelEditor>;
using EdtCrtMaxKeyVw = EditCritView<KeyRangeEditor>;
using EdtCrtPrCmpVw = EditCritView<PairEditor>;

} // namespace

TView* MakeCriterionEditor(ListSetDocument& document)
{
    // The kind must stand in EditInfo before the call, since nothing else is looked at to choose
    // the editor.
    switch (document.EditInfo.Kind) {
    case pollkind::LabelChoices:
        return new EdtCrtKyLblVw(document, text::Labels, topic::Labels);
    case pollkind::MaximumKey:
        return new EdtCrtMaxKeyVw(document, text::Range, topic::Range);
    case pollkind::PairedComparison:
        return new EdtCrtPrCmpVw(document, text::Pairs, topic::Pairs);
    default:
        return nullptr;
    }
}
