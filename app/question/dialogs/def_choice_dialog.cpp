/*
 * Leafs through the answer scales of a question set, shows each as a sample, and writes the chosen
 * one into the caller's question record. ShowScale is the centre: opening the dialog and moving by
 * button or key all lead there, and it redraws the sample and decides which buttons are enabled.
 * Take then copies the scale at Shown and closes the dialog with Ok. Nothing is saved here, so the
 * caller has to store the question when the answer is true.
 */
#include "app/question/dialogs/def_choice_dialog.h"

#include "app/common/views/scaled_items.h"
#include "app/question/data/qst_document.h"
#include "core/dialogs/bases/dialog_base.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screens/poll_scrn.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t Scales = 1739;
}

namespace {

constexpr uint32_t samplePlace = 5229, numberText = 5234;
constexpr uint32_t firstButton = 3157, previousButton = 3158, nextButton = 3159, lastButton = 3160;
constexpr uint32_t shareButton = 3154, unshareButton = 3155, copyButton = 3156;

// Decides which of the two sample windows draws a scale, and whether the question may share it.
bool IsRange(const tWCHOICE0x04_tag& choice)
{
    return choice.Kind == pollkind::MaximumKey;
}

class DefChoiceDlg : public ZTDialog
{
public:
    DefChoiceDlg(TWindow* parent, QstSetDocument& document, tWQUESTION0x01_tag& question)
        : ZTDialog(parent, dialog::Scales), Question(question), Labels(this, 0), Range(this, 0)
    {
        ChoiceRecordContainer all;
        document.Choices.LoadAllChoices(all);
        // Copied into a vector, because sorting and leafing need places that can be indexed.
        Scales.assign(all.begin(), all.end());
        std::ranges::sort(Scales, {}, [](const ChoicePrompt& scale) -> int { return scale.Id; });
        IsShared = question.Id > 0 && document.IsChoiceShared(question);
        // A question with an id above 0 is itself part of the count, so there are others only from
        // a count of 2. For a new question a count of 1 is enough.
        HasOthers = document.GetQuestionCount() > (question.Id > 0 ? 1 : 0);

        for (PollScrn* sample : Samples()) {
            sample->SetLook(document.LookFeel, true);
            sample->SetSample(true);
        }
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        for (PollScrn* sample : Samples())
            PlaceOver(samplePlace, *sample);
        // With scale ids 2, 5 and 9 and a question that uses 5, the dialog opens at place 1. A new
        // question, or one whose scale is not in the list, starts at place 0.
        const auto own = std::ranges::find_if(Scales, [&](const ChoicePrompt& scale) { return IsOwn(scale); });
        ShowScale(own == Scales.end() ? 0 : int(own - Scales.begin()));
    }

    void EvCommand(uint32_t id, int code) override
    {
        // Previous and next may ask for a place just outside the list, which ShowScale pulls back.
        // Unshare and copy are one act for Take, as both pass false.
        if (id == firstButton || id == lastButton)
            ShowScale(id == firstButton ? 0 : Last());
        else if (id == previousButton || id == nextButton)
            ShowScale(Shown + (id == nextButton ? 1 : -1));
        else if (id == shareButton || id == unshareButton || id == copyButton)
            Take(id == shareButton);
        else
            ZTDialog::EvCommand(id, code);
    }

    bool PreProcessMsg(TMessage& message) override
    {
        // The keys are handled before the base class gets the message, and take the same way as a
        // click. This way does not ask whether the button is enabled, so the limits in ShowScale
        // matter: Left at place 0 shows place 0 again.
        static constexpr std::pair<int, uint32_t> keys[] = {
            {key::Home, firstButton}, {key::Left, previousButton}, {key::Right, nextButton}, {key::End, lastButton}};
        for (auto [pressed, button] : keys)
            if (message.Id == msg::KeyDown && static_cast<TKeyEvent*>(message.Event)->Key == pressed) {
                EvCommand(button, notice::Clicked);
                return true;
            }
        return ZTDialog::PreProcessMsg(message);
    }

    void CmOk() override {} // only the three buttons take a scale

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 1203000, .Control = dialog::Scales}, {.Topic = 1203011, .Control = samplePlace},
            {.Topic = 1203023, .Control = firstButton},    {.Topic = 1203021, .Control = previousButton},
            {.Topic = 1203022, .Control = nextButton},     {.Topic = 1203024, .Control = lastButton},
            {.Topic = 1203031, .Control = shareButton},    {.Topic = 1203032, .Control = copyButton},
            {.Topic = 1203033, .Control = unshareButton},  {.Topic = 1203041, .Control = numberText},
        };
        return rows;
    }

private:
    std::array<PollScrn*, 2> Samples() { return {&Labels, &Range}; }
    int Last() const { return int(Scales.size()) - 1; }
    // The id of the choice counts only for a stored question; a new one has no scale of its own
    // whatever its record holds.
    bool IsOwn(const ChoicePrompt& scale) const { return Question.Id > 0 && scale.Id == Question.Choice.Id; }

    void ShowScale(int place)
    {
        // The order of min and max matters for an empty list: Last() is -1, min(0, -1) gives -1,
        // and max lifts it to 0. With four scales, place 4 becomes 3.
        Shown = std::max(0, std::min(place, Last()));
        const ChoicePrompt* scale = Scales.empty() ? nullptr : &Scales[size_t(Shown)];
        const bool own = scale && IsOwn(*scale);
        // The editor would save a scale of the other kind as its own, and so change the questions that share it.
        // Which answer is correct belongs to one question, so marked answers can only be copied.
        const bool fits = scale && IsRange(*scale) == IsRange(Question.Choice) && scale->CorrectKeys <= 0;
        // With an empty list Last() is -1 and scale is null, so all seven conditions are false.
        // The question's own scale can be copied if it is shared or if the set has no other
        // question; unsharing it needs a shared one.
        const std::pair<uint32_t, bool> buttons[] = {
            {firstButton, Shown > 0},
            {previousButton, Shown > 0},
            {nextButton, Shown < Last()},
            {lastButton, Shown < Last()},
            {shareButton, HasOthers && fits && !own},
            {copyButton, scale && (!own || IsShared || !HasOthers)},
            {unshareButton, own && IsShared},
        };
        for (auto [id, on] : buttons)
            EnableItem(id, on);
        // Reaching the last scale disables the very button that was pressed. The focus then moves
        // to Cancel, which the table above leaves alone, so that the keyboard keeps working.
        if (const TWindow* focus = FocusWindow(); !focus || !focus->IsEnabled())
            Item(control::Cancel)->SetFocus();
        if (scale)
            ShowSample(*scale);
    }

    void ShowSample(const ChoicePrompt& scale)
    {
        // ShownQuestion takes a whole question, so the scale and its prompt are wrapped in a
        // temporary one. The entry in Scales keeps its text as stored, which is what Take copies.
        tWQUESTION0x01_tag shown;
        shown.Choice = scale;
        shown.Prompt = scale.Prompt;
        shown = ShownQuestion(shown);
        Labels.SetViewData(nullptr, &shown.Choice, &shown.Prompt);
        Range.SetViewData(nullptr, &shown.Choice, &shown.Prompt);
        // Both samples lie over the same place and have the same data; the kind of the scale
        // decides which of them is visible.
        Labels.Show(IsRange(scale) ? ShowAs::Hidden : ShowAs::NoActivate);
        Range.Show(IsRange(scale) ? ShowAs::NoActivate : ShowAs::Hidden);
        SetItemText(numberText, std::to_string(scale.Id));
    }

    void Take(bool share)
    {
        if (const ChoicePrompt& scale = Scales[size_t(Shown)]; !IsOwn(scale)) { // else it stays as it was typed
            // Prompt and kind travel with the scale, or the question would describe other keys
            // than its choice holds. The marked answers of the scale's former user are dropped.
            Question.Choice = scale;
            Question.Choice.CorrectKeys = 0;
            Question.Prompt = scale.Prompt;
            Question.Kind = scale.Kind;
        }
        // When shared, the question keeps the id of the scale, and that id is the tie between
        // them. An id of -1 cuts it, also for the question's own scale, whose content then stays
        // unchanged.
        if (!share)
            Question.Choice.Id = -1;
        CloseWindow(control::Ok);
    }

    // The caller's own record, written by Take alone; a cancelled dialog leaves it as it was.
    tWQUESTION0x01_tag& Question;
    PollScrnQst Labels;
    PollScrnMaxKey Range;
    std::vector<ChoicePrompt> Scales;
    int Shown = 0;
    bool IsShared, HasOthers;
};

} // namespace

bool RunDefChoiceDlg(TWindow* parent, QstSetDocument& document, tWQUESTION0x01_tag& question)
{
    // The check comes first, since the dialog loads the scales as soon as it is constructed.
    return document.CheckSetManager() && DefChoiceDlg(parent, document, question).Execute() == int(control::Ok);
}
