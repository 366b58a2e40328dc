/*
 * Polls the audience on the items of a list, either one by one or as pairs. LoadScreen reads the
 * criterion and items of the current screen from the document, picks the display for them and
 * leaves the criterion and the shown item in members for later calls. Save then stores the votes
 * under the screen's ids, or under both ids of the current pair while steps are running.
 * Statistics are stored with the votes of a single question, but for pairs the computing waits
 * until Finish.
 */
#include "app/list/views/lst_polling_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t Polling = 18936, Replace = 18966, Edit = 18967, StopSeries = 18968, StopSingle = 18969;
constexpr uint32_t NoKeypads = 18970, NoRoster = 18971, Graph = 18987, NoRosterToChange = 18988;
constexpr uint32_t Gone = 19038, Drop = 19039, Empty = 19047, InUse = 19049, NoResult = 19050, NoRun = 43031;
} // namespace text
namespace menu {
constexpr uint32_t Polling = 136, PollingPopup = 137;
}

LstPollingView::LstPollingView(ListSetDocument& document) : LstViewOf(document), Screens(document, document.Behaviors)
{
    SetMenus(menu::Polling, menu::Polling, menu::PollingPopup);
    SetCaptionTxt(text::Polling);
    // With ResumeToCaller set, the saved graph state is left alone, so the caller's settings are
    // still there after the poll.
    if (!document.SeqInfo.ResumeToCaller)
        document.SavedGraphState.reset(); // the graphs of a new poll begin as the behaviours say
}

std::vector<uint32_t> LstPollingView::GetToolBarIds()
{
    return {cmd::FileNotes,    0, cmd::DefineKeypads,   cmd::ExpandRoster,
            cmd::ShrinkRoster, 0, cmd::Advance,         cmd::GoHome,
            cmd::EndPoll,      0, cmd::MeetingLookFeel, 0,
            cmd::ShowGraph};
}

std::span<const uint32_t> LstPollingView::DisabledCommands() const
{
    // The returned span refers to this array, which must therefore be static: a local one would be
    // gone as soon as the method returns.
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,  cmd::CloseDocument,  cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::Save,
        cmd::SaveAs,        cmd::BackupTool,     cmd::RestoreTool,      cmd::ManageFiles,      cmd::ExportVotes,
        cmd::Print,         cmd::PrinterSetup,   cmd::PrintPreview,     cmd::ManageMeetings,   cmd::MeetingVariables,
        cmd::KeypadTest,    cmd::DefineKeypads,  cmd::ShowtimeModes,    cmd::MeetingStartUp,   cmd::Consolidate,
        cmd::SourceKeypads, cmd::SourceKeyboard, cmd::SourceSimulation, cmd::SaveCloseView,    cmd::ChooseDataSet};
    return commands;
}

std::span<const uint32_t> LstPollingView::UnavailableCommands() const
{
    static constexpr uint32_t PollingOptions = 894;
    return {&PollingOptions, 1};
}

PollRules LstPollingView::Rules() const
{
    // The settings are read anew on each call. Where an integer becomes a flag, every nonzero
    // value counts as on, so a PollStartMode of 2 sets Hold just as 1 does.
    return {.Events = {Behaviors.PauseRule, Behaviors.GraphRuleFlags, Behaviors.SequenceOrder},
            .AllVoted = Behaviors.AdvanceWhenAllVoted != 0,
            .TimeOut = Behaviors.AdvanceOnTimeout != 0,
            .Hold = Behaviors.PollStartMode != 0,
            .Polled = Behaviors.PollDataRunMode,
            .RemainingMode = Behaviors.PollDataKeepMode};
}

const PollTexts& LstPollingView::Texts() const
{
    // The numbers are matched to the fields of PollTexts by position, so a changed order would
    // show the wrong text without any error from the compiler.
    static constexpr PollTexts texts = {
        text::Replace,  text::StopSeries, text::StopSingle,       text::Drop,  text::Empty, text::Graph,    text::Edit,
        text::NoRoster, text::NoKeypads,  text::NoRosterToChange, text::InUse, text::NoRun, text::NoResult, text::Gone};
    return texts;
}

bool LstPollingView::LoadItem(int id, tWSTEM0x01_tag& item)
{
    // Ids begin at 1; anything lower is refused before the document is asked. Substitution comes
    // after the load because it works on the text just read.
    if (id < 1 || !Doc.LoadStemRecord(id, item))
        return false;
    subVar(item);
    return true;
}

const tWCHOICE0x04_tag* LstPollingView::LoadScreen(const VoteScreen& screen)
{
    // While steps are running the pair decides what is shown, not the screen's ItemId. For a pair
    // of items 4 and 7, ShownItem becomes 4 and item 7 is loaded into other.
    const ComparePair* pair = IsInSteps() ? Screens.CurrentPair() : nullptr;
    ShownItem = pair ? pair->First : screen.ItemId;
    tWPROMPT0x01_tag prompt;
    tWSTEM0x01_tag item, other;
    // The checks run from left to right: first the criterion, then the item, then the second item
    // if there is a pair. The first failure ends the load with null, before anything is displayed.
    if (screen.CriterionId < 1 || !Doc.LoadCritRecord(screen.CriterionId, Criterion, prompt) ||
        !LoadItem(ShownItem, item) || (pair && !LoadItem(pair->Second, other)))
        return nullptr;
    FillPlaceholders(Criterion, prompt);

    // A pair is tested first, so the criterion's Kind matters just for screens without one.
    if (pair)
        ShowPair(item, other, Criterion, prompt);
    else if (Criterion.Kind == pollkind::MaximumKey)
        ShowMaxKey(&item, &Criterion, &prompt);
    else
        ShowQuestion(&item, &Criterion, &prompt);
    // Points into this view, so the next LoadScreen overwrites what the caller holds.
    return &Criterion;
}

bool LstPollingView::Save(const VoteScreen& screen, const PollResult& result)
{
    tWQMDDATARECORDHEADER0x01_tag header = RecordHeaderOf(screen, result);
    // A single question is complete with this one result, so its statistics can be stored at once.
    // A pair is just a part of its comparison, and Finish does the computing for the whole.
    if (!IsInSteps())
        return StoreVotesAndStatistics(Doc, header, result);
    // The header was made for the screen, so the ids of the pair are written over it. This relies
    // on a current pair being there whenever steps are running.
    header.ItemId = Screens.CurrentPair()->First;
    header.SecondId = Screens.CurrentPair()->Second;
    return StoreVotes(Doc, header, result);
}

bool LstPollingView::Erase(const VoteScreen& screen)
{
    // Erasing goes by criterion alone, so it is not limited to the pair now on screen.
    return Doc.EraseCritVotes(screen.CriterionId);
}

// Counting scores a comparison once all its pairs have votes: one that was left out would count as lost for both.
bool LstPollingView::Finish(const VoteScreen&)
{
    return Doc.ComputeDisplayData();
}

int LstPollingView::NextViewMode() const
{
    // The kind of request decides before anything else, even within a sequence. For other requests
    // a sequence gives None; outside one, ReturnToListView chooses between the list and the names.
    if (Doc.SeqInfo.PollRequest == pollrequest::ItemOnCriterion)
        return viewmode::List;
    if (Doc.SeqInfo.PollRequest == pollrequest::Criterion)
        return viewmode::Names;
    return InSequence ? viewmode::None : Doc.ReturnToListView ? viewmode::List : viewmode::Names;
}

void LstPollingView::ShowAfterwards(int mode)
{
    ShowListOrCriteria(mode);
}

void LstPollingView::EditScreen(uint32_t command, const VoteScreen& screen)
{
    // Every other command opens the item editor; for a pair that means its first item, since
    // ShownItem holds no other.
    if (command == cmd::EditShownCriterion)
        Route().ShowEditor(viewid::CriterionEditor, screen.CriterionId, viewmode::Polling);
    else
        Route().ShowEditor(viewid::ItemEditor, ShownItem, viewmode::Polling);
}
