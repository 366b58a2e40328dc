/*
 * Lets the shared views and editors work on questions without knowing the question tool. Most
 * calls pass to the document or its dialogs, and the texts table supplies the wording and ids. The
 * rule kept here is that a label question's kind follows from whether it has correct keys.
 */
#include "app/question/views/qst_items.h"

#include "app/question/data/qst_document.h"
#include "app/question/dialogs/qst_behavior_sheets.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t Name = 1741;
}

namespace text {
constexpr uint32_t SaveChanges = 19312, SaveLabels = 19313, NameCaption = 19314, NamePrompt = 19315;
constexpr uint32_t NoEditor = 19330, DefaultName = 19334, NoLabels = 19368;
constexpr uint32_t KeysChanged = 19359, KeysNotRising = 19360, BadLowestKey = 19361, BadHighestKey = 19362,
                   KeysHaveVotes = 44011;
constexpr uint32_t DestroyVotes = 44012, SaveIntoCopy = 19369, NoLabelEditor = 44014;
} // namespace text

namespace {

constexpr ScaledItemTexts texts{
    .EditorView = viewid::QuestionEditor,
    .Saved = vn::QuestionSaved,
    .NameDialog = dialog::Name,
    .NameCaption = text::NameCaption,
    .NamePrompt = text::NamePrompt,
    .DefaultName = text::DefaultName,
    .SaveChanges = text::SaveChanges,
    .SaveLabels = text::SaveLabels,
    .NoLabels = text::NoLabels,
    .DestroyVotes = text::DestroyVotes,
    .OtherDataSet = text::OtherDataSetHasVotes,
    .SaveIntoCopy = text::SaveIntoCopy,
    .NoEditor = text::NoEditor,
    .NoLabelEditor = text::NoLabelEditor,
    .TooManyBars = text::TooManyBars,
    .Keys = {text::KeysNotRising, text::BadLowestKey, text::BadHighestKey, text::KeysChanged, text::KeysHaveVotes},
    .NoHighestKey = text::KeysNotRising,
};

} // namespace

// The base takes the document for its general work; Questions keeps the same one under its own
// type, for defaults and behaviours.
QstItems::QstItems(QstSetDocument& document) : QuestionSetItems(document, texts), Questions(document) {}

void QstItems::MakeNew(Item& item, int kind)
{
    Questions.InitQuestionDefaults(item, kind);
}

bool QstItems::RunTemplate(TWindow* parent, Item& item, TemplateAction action, bool inEditor)
{
    // The kinds must be cleared before the template is loaded. Inside an editor they stay, since
    // that editor was opened for one kind.
    if (action == TemplateAction::Load && !inEditor)
        item.Kind = item.Choice.Kind = 0; // a new question may become either kind
    return QuestionTemplate(parent, item, action, inEditor);
}

bool QstItems::RunBehaviors(TWindow* parent, Item& item)
{
    return RunQstChoiceBehaviors(Questions, parent, item);
}

bool QstItems::SaveBehaviors()
{
    return Questions.SaveBehaviors();
}

bool QstItems::ShowsKeyNumbers() const
{
    return !Questions.Behaviors.HideKeyNumbers;
}

bool QstItems::ShowsCounts() const
{
    // The same setting that QstGraphView reads as Counts and writes in KeepBehaviours, so a switch
    // made in the graph shows here too.
    return Questions.Behaviors.FreqMode != 0;
}

bool QstItems::CanBeCorrect(const Item& item) const
{
    // Both kinds are accepted because Complete turns one into the other; a key range is not among
    // them.
    return item.Choice.Kind == pollkind::LabelChoices || item.Choice.Kind == pollkind::CorrectAnswer;
}

void QstItems::Complete(Item& item) const
{
    if (CanBeCorrect(item))
        item.Choice.Kind = item.Choice.CorrectKeys ? pollkind::CorrectAnswer : pollkind::LabelChoices;
}
