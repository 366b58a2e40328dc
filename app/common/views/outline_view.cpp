#include "app/common/views/outline_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "core/richtext/editor/editor_protocol.h"
#include "info/settings/subsets/subset_sheet.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t OutlineGuide = 49201;
}

bool OutlineView::Find(TMessage& message)
{
    using Self = OutlineView;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmGraph>(cmd::ShowGraph),
        OnCommand<Self, &Self::CmPollSelected, &Self::CeTagged>(cmd::PollSelected),
        OnCommand<Self, &Self::CmDataSets, &Self::CeDataSets>(cmd::ChooseDataSet),
        OnCommand<Self, &Self::CmEndSeries, &Self::CeEndSeries>(cmd::EndSeries),
        OnEnable<Self, &Self::CePoll>(cmd::Advance),
    };
    return AnswerListed(message) || Answer(table, *this, message) || AnswerGuide(message, text::OutlineGuide) ||
           OutlineEditing::Find(message);
}

std::span<const uint32_t> OutlineView::UnavailableCommands() const
{
    static constexpr uint32_t commands[] = {cmd::EditFind, cmd::EditReplace, cmd::EditFindNext, cmd::CheckSpelling};
    return commands;
}

void OutlineView::OpenView(uint32_t viewId, uint32_t failure)
{
    if (VnCommit(false) && !Polling.FindView(viewId))
        BaseApp->SysError(failure);
}

bool OutlineView::CanPoll()
{
    return SelectedId() >= 0 && (SelectedIsTagged() || !(PollsSelected() || Outline().GetCount() == 1));
}

bool OutlineView::ClearForPoll()
{
    if (!ClearDesktop() || !VnCommit(false))
        return false;
    Polling.SeqInfo.SeqDone = 0;
    return true;
}

bool OutlineView::ReadyToAdvance(bool hasItems, uint32_t nothingToPoll)
{
    if (hasItems && CanPoll())
        return ClearForPoll();
    BaseApp->UserInfo(hasItems ? Says.Untagged : nothingToPoll);
    return false;
}

void OutlineView::CmPollSelected()
{
    if (!SelectedIsTagged())
        BaseApp->UserInfo(Says.Untagged);
    else if (ClearForPoll())
        PollSelected();
}

void OutlineView::CannotPoll(uint32_t message)
{
    BaseApp->SysError(message);
    if (InSequence)
        BackToAgenda();
}

void OutlineView::BackToAgenda()
{
    Closing = true;
    Polling.CloseOtherViews(this);
    CloseQuietly();
}

int16_t OutlineView::GraphReturnMode() const
{
    return viewmode::Names;
}

void OutlineView::CmGraph()
{
    if (!ClearDesktop())
        return;
    // An agenda that has asked for the results alone comes back after them.
    const bool forAgenda = InSequence && Polling.SeqInfo.SeqAgendaFlag == runmode::Results;
    Polling.SeqInfo.SeqDone = 1;
    Requested() = int16_t(SelectedId()); // is selected again when the graph closes
    PrepareGraph();
    Route().ShowGraph(forAgenda ? viewmode::None : GraphReturnMode(), false);
}

void OutlineView::CmDataSets()
{
    RunDataSets(this, Polling);
}

// Back to the agenda, where neither a menu nor a button shows the way.
void OutlineView::CeEndSeries(TCommandEnabler& enabler)
{
    enabler.Enable(IsShowtime() && Polling.SeqInfo.SeqAgendaFlag > 0);
}

void OutlineView::CeDataSets(TCommandEnabler& enabler)
{
    enabler.Enable(Polling.HasPollData());
}

void ManageSubsets(ztbseview& view, ToolSetDoc& document, bool labelLock)
{
    if (view.AllowAccess(eAccessLevel::Author) && view.VnCommit(false))
        RunSubsetManage(document, &view, labelLock);
}
