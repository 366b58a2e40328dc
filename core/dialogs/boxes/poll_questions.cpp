/*
 * Asks two questions, each with a list of actions to choose from and OK. The dialogs share a base
 * that fills the list through Offer, where each entry carries the value of an enum, so that a
 * choice is read back by value and not by position. The caller's variables are bound by reference
 * and written only in CmOk; after any other end they hold what they held before. The Run functions
 * turn the result of the dialog into true for OK.
 */
#include "core/dialogs/boxes/poll_questions.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"

namespace dialog {
constexpr uint32_t DataExists = 1512, PollAbort = 1865;
}
namespace text {
constexpr uint32_t VotesExist = 17413, AddRun = 17414, ReplaceVotes = 17415, KeepVotes = 17418;
constexpr uint32_t FillKeypads = 17416, KeepKeypads = 17417, ReplaceKeypads = 17419;
constexpr uint32_t MayReplace = 19641;
constexpr uint32_t ResumePoll = 19832, ShowGraph = 19833, EndPoll = 19835;
} // namespace text

namespace {

constexpr uint32_t dataExistsList = 3579, pollAbortList = 6804, keepVotesBox = 6805;

// A list of what can be done, the first entry chosen.
class ChoiceDialog : public ZTDialog
{
public:
    ChoiceDialog(TWindow* parent, uint32_t templateId, uint32_t list) : ZTDialog(parent, templateId), List(this, list)
    {
        Place = OpensAt::LowerRight;
    }

    std::span<const THelpContext> HelpRows() const override
    {
        // One table serves both dialogs, so it names the templates and controls of each. It is
        // static because the span that is returned only points to it.
        static constexpr THelpContext rows[] = {
            {.Topic = 8221050, .Control = dialog::DataExists}, {.Topic = 8221051, .Control = dataExistsList},
            {.Topic = 8221000, .Control = dialog::PollAbort},  {.Topic = 8221021, .Control = pollAbortList},
            {.Topic = 8221022, .Control = keepVotesBox},
        };
        return rows;
    }

protected:
    // Appends an entry and chooses the first one again, so the order of the calls decides both the
    // order on the screen and what OK means when nobody touches the list.
    template <class Value>
    void Offer(uint32_t text, Value value)
    {
        List.SetItemTextData(-1, text, intptr_t(value));
        List.SetSelIndex(0);
    }
    ZTDataCombo List;
};

class DataExistsDlg : public ChoiceDialog
{
public:
    DataExistsDlg(TWindow* parent, DataExists& choice, const DataExistsOffer& offer)
        : ChoiceDialog(parent, dialog::DataExists, dataExistsList), Choice(choice)
    {
        // With Keep and AddRun both offered the list reads keep, add, replace, and keep is chosen.
        // With neither, replace is the only entry and so the chosen one; CmOk still asks before it
        // is accepted.
        if (offer.Of == DataExistsOffer::Data::Votes) {
            SetTitle(GetString(text::VotesExist));
            if (offer.Keep)
                Offer(text::KeepVotes, DataExists::Keep);
            if (offer.AddRun)
                Offer(text::AddRun, DataExists::AddRun);
            Offer(text::ReplaceVotes, DataExists::Replace);
            return;
        }
        if (offer.FillGaps)
            Offer(text::FillKeypads, DataExists::FillGaps);
        Offer(text::KeepKeypads, DataExists::Keep);
        Offer(text::ReplaceKeypads, DataExists::Replace);
    }

    void CmOk() override
    {
        auto chosen = DataExists(List.GetSelData());
        // Replacing needs a second yes, with No as the default. Any other answer returns before
        // Choice is written and before the base closes the dialog, so another entry can be chosen.
        if (chosen == DataExists::Replace &&
            BaseApp->UserYesNo(text::MayReplace, zt5xbaseApp::Default::Second) != control::Yes)
            return;
        Choice = chosen;
        ChoiceDialog::CmOk();
    }

private:
    DataExists& Choice;
};

class PollAbortDlg : public ChoiceDialog
{
public:
    PollAbortDlg(TWindow* parent, PollAbort& choice, bool& keepVotes, GraphOffer graph)
        : ChoiceDialog(parent, dialog::PollAbort, pollAbortList), Choice(choice), KeepVotes(keepVotes)
    {
        Offer(text::EndPoll, PollAbort::End);
        Offer(text::ResumePoll, PollAbort::Resume);
        if (graph == GraphOffer::Yes)
            Offer(text::ShowGraph, PollAbort::ShowGraph);
    }

    bool Find(TMessage& message) override
    {
        using Self = PollAbortDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EvChoice>(pollAbortList, notice::Selected),
        };
        // The table comes first; whatever it does not answer, such as the buttons, is left to the
        // base.
        return Answer(table, *this, message) || ChoiceDialog::Find(message);
    }

    void CmOk() override
    {
        Choice = PollAbort(List.GetSelData());
        // Read from the box even while it is disabled, since EvChoice puts the value that belongs
        // to the entry there.
        KeepVotes = ZTIsChecked(keepVotesBox);
        ChoiceDialog::CmOk();
    }

private:
    // The box is a person's choice only where the poll ends; the graph needs the votes, and a poll that goes on has
    // them.
    void EvChoice()
    {
        auto chosen = PollAbort(List.GetSelData());
        bool free = chosen == PollAbort::End;
        // While the box is disabled its tick was set by the code, so only an enabled box is
        // remembered. Example: ticked at End, Wanted becomes true; Resume disables and clears the
        // box; ShowGraph ticks it but leaves Wanted alone; back at End the box is enabled and
        // ticked again from Wanted. Reading must come before EnableItem, which changes the state
        // that is tested here.
        if (Item(keepVotesBox)->IsEnabled())
            Wanted = ZTIsChecked(keepVotesBox);
        EnableItem(keepVotesBox, free);
        ZTCheck(keepVotesBox, free ? Wanted : chosen == PollAbort::ShowGraph);
    }

    PollAbort& Choice;
    bool& KeepVotes;
    bool Wanted = false;
};

} // namespace

bool RunDataExists(TWindow* parent, DataExists& choice, const DataExistsOffer& offer)
{
    return DataExistsDlg(parent, choice, offer).Execute() == int(control::Ok);
}

bool RunPollAbort(TWindow* parent, PollAbort& choice, bool& keepVotes, GraphOffer graph)
{
    return PollAbortDlg(parent, choice, keepVotes, graph).Execute() == int(control::Ok);
}
