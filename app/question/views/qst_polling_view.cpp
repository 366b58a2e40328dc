/*
 * Runs the voting on the questions of a set, as the question side of the shared polling view. The
 * base calls the overrides: Rules and Texts tell it how to behave, LoadScreen puts a question up,
 * Save stores the votes, and NextViewMode says where to go afterwards. LoadScreen leaves its
 * question in a member, and what it returns points into that member.
 */
#include "app/question/views/qst_polling_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t Polling = 19319, Edit = 19339, StopSeries = 19340, StopSingle = 19341, Graph = 19342;
constexpr uint32_t NoKeypads = 19343, NoRoster = 19344, InUse = 29133;
constexpr uint32_t Replace = 43010, Drop = 43011, Empty = 43012, NoRosterToChange = 43013, Gone = 43014;
} // namespace text
namespace menu {
constexpr uint32_t Polling = 194, PollingPopup = 195;
}

QstPollingView::QstPollingView(QstSetDocument& document) : QstViewOf(document), Screens(document, document.Behaviors)
{
    SetMenus(menu::Polling, menu::Polling, menu::PollingPopup);
    SetCaptionTxt(text::Polling);
}

std::vector<uint32_t> QstPollingView::GetToolBarIds()
{
    return {cmd::FileNotes,
            cmd::DefineKeypads,
            cmd::ExpandRoster,
            cmd::ShrinkRoster,
            0,
            cmd::EditShownQuestion,
            0,
            cmd::Advance,
            cmd::GoHome,
            cmd::EndPoll,
            0,
            cmd::MeetingLookFeel,
            0,
            cmd::ShowGraph};
}

PollRules QstPollingView::Rules() const
{
    // Put together afresh at each call, so a change of Behaviors shows the next time the rules are
    // asked for. The behaviors hold their switches as numbers, and anything but zero counts as on.
    return {.Events = {.PauseRule = Behaviors.PauseRule},
            .AllVoted = Behaviors.AdvanceWhenAllVoted != 0,
            .TimeOut = Behaviors.AdvanceOnTimeout != 0,
            .Hold = Behaviors.PollStartMode != 0,
            .Polled = Doc.GetDataHandling(),
            .RemainingMode = Doc.GetDataHandling(),
            .CanAddRun = true};
}

const PollTexts& QstPollingView::Texts() const
{
    // Static, because the method returns a reference that must outlive the call.
    static constexpr PollTexts texts = {.Replace = text::Replace,
                                        .StopSeries = text::StopSeries,
                                        .StopSingle = text::StopSingle,
                                        .Drop = text::Drop,
                                        .Empty = text::Empty,
                                        .Graph = text::Graph,
                                        .Edit = text::Edit,
                                        .NoRoster = text::NoRoster,
                                        .NoKeypads = text::NoKeypads,
                                        .NoRosterToChange = text::NoRosterToChange,
                                        .InUse = text::InUse,
                                        .Gone = text::Gone,
                                        .EmptyDefaultsToNo = true};
    return texts;
}

const tWCHOICE0x04_tag* QstPollingView::LoadScreen(const VoteScreen& screen)
{
    // An id below 1 is no question and is not looked up. Null tells the base that there is nothing
    // to show.
    if (screen.ItemId < 1 || !Doc.LoadQuestion(screen.ItemId, Question))
        return nullptr;
    // From here on the member holds the question as shown, not as stored; the kind tested below
    // and the choices returned are those of the shown form. The returned pointer is good until the
    // next screen is loaded, which overwrites the same member.
    Question = ShownQuestion(Question);
    if (Question.Kind == pollkind::LabelChoices || Question.Kind == pollkind::CorrectAnswer)
        ShowQuestion(&Question.Stem, &Question.Choice, &Question.Prompt);
    else
        ShowMaxKey(nullptr, &Question.Choice, &Question.Prompt);
    return &Question.Choice;
}

bool QstPollingView::Save(const VoteScreen& screen, const PollResult& result)
{
    // Made for the question as it is now. If a run with the same item and run number is stored,
    // its whole header is taken instead: votes for item 7, run 2 go back under the header that run
    // 2 already has. Without such a run this header stands and a new run is stored.
    tWQMDDATARECORDHEADER0x01_tag header = RecordHeaderOf(screen, result);
    // A question that has got or lost its correct answer since is of another kind than the run that it replaces.
    for (const tWQMDDATARECORDHEADER0x01_tag& stored : Doc.Votes.LoadHeaders())
        if (stored.ItemId == header.ItemId && stored.Run == header.Run)
            header = stored;
    return StoreVotesAndStatistics(Doc, header, result);
}

int QstPollingView::NextViewMode() const
{
    // A turbo set that was asked from the names list does not stop here; it falls through to the
    // rule below.
    if (Doc.IsTurboSet() && Doc.SeqInfo.ReturnMode != viewmode::Names)
        return viewmode::None; // back to where it was asked
    // A series under way names no next view, while a single question, or a poll outside a
    // sequence, leads back to the names list.
    return InSequence && Doc.SeqInfo.PollRequest != pollrequest::Single ? viewmode::None : viewmode::Names;
}

void QstPollingView::EditScreen(uint32_t, const VoteScreen& screen)
{
    Route().ShowEditor(viewid::QuestionEditor, screen.ItemId, viewmode::Polling);
}
