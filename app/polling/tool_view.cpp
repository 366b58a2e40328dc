#include "app/polling/tool_view.h"

#include "app/polling/commands.h"
#include "app/polling/greyed_commands.h"
#include "app/polling/poll/polling_view.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/notifications.h"
#include "platform/window/front.h"

#include <algorithm>
#include <utility>

ToolView::ToolView(PollingDoc& document, const ToolViews& table) : ztbseview(document), Polling(document), Table(table)
{
}

bool ToolView::Find(TMessage& message)
{
    using Self = ToolView;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmAdvance>(cmd::Advance),
        OnCommand<Self, &Self::CmCloseView>(cmd::CloseToolView),
    };
    return AnswerListed(message) || Answer(table, *this, message) || ztbseview::Find(message);
}

bool ToolView::AnswerListed(TMessage& message)
{
    if (AnswerGreyed(DisabledCommands(), message))
        return true;
    if (message.What == TMessage::Kind::Command && std::ranges::count(UnavailableCommands(), message.Id)) {
        if (!message.Probe)
            NotImplemented(message.Id);
        return true;
    }
    return false;
}

bool ToolView::CanClose()
{
    if (Leaving)
        return TWindowView::CanClose();
    return (!std::exchange(ByPerson, false) || PersonCloses()) && ztbseview::CanClose();
}

void ToolView::CloseByPerson()
{
    ByPerson = true;
    CloseWindow();
    ByPerson = false;
}

void ToolView::CloseQuietly()
{
    Leaving = true;
    Post(msg::Close);
}

void ToolView::CloseFinishedPoll()
{
    if (!Polling.SeriesRunning || !Polling.SeqInfo.SeqDone)
        return;
    Polling.SeriesRunning = false;
    if (PollingView* poll = ViewRoute::FindPollingView(Polling)) {
        poll->Leaving = true;
        poll->CloseWindow();
    }
}

bool ToolView::EndSeries()
{
    CloseFinishedPoll();
    return !Polling.SeriesRunning || Polling.AbortSeries(*this);
}

void ToolView::ContinueSeries()
{
    const tWSEQVIEWINFO_tag& info = Polling.SeqInfo;
    Route().StartPolling({.Request = info.PollRequest, .ItemId = info.PollItemId, .CriterionId = info.PollCritId});
}

bool ToolView::VnAppClosing()
{
    const bool mayGo = Polling.GetToolType() == tool::Roster || !Polling.SeriesRunning || Polling.AbortSeries(*this);
    return mayGo && ztbseview::VnAppClosing();
}

void ToolView::CmAdvance()
{
    if (IsMeantForLast())
        return;
    Advance();
    ScreenChanged();
}

void ToolView::CmCloseView()
{
    if (QueryId == viewid::Graph || InterruptRunningPoll())
        CloseByPerson();
}

bool ToolView::InterruptRunningPoll()
{
    if (PollingView* poll = ViewRoute::FindPollingView(Polling)) {
        const bool isRoster = Polling.GetToolType() == tool::Roster;
        std::optional<PollAbort> choice;
        bool keepVotes = true;
        {
            PollingView::Boxes boxes(poll);
            if (!Polling.InterruptPoll(this, choice, keepVotes, poll->IsPollActive(),
                                       isRoster ? GraphOffer::No : GraphOffer::Yes))
                return false;
        }
        if (choice == PollAbort::ShowGraph) {
            if (poll == this)
                poll->SkipGraphQuestion();
            PostCommand(cmd::ShowGraph);
            return false;
        }
        if (choice == PollAbort::Resume) {
            if (poll != this && !Polling.CloseEditors(this))
                return false;
            poll->BringToFront();
            poll->Resume();
            if (poll == this)
                return false;
            HandOn(*poll);
            Leaving = true;
            return true;
        }
        if (choice && !StopPoll(*poll, keepVotes))
            return false;
    }
    const int runMode = Polling.SeqInfo.SeqAgendaFlag;
    const bool workedIn = runMode == runmode::ListView || runMode == runmode::Names;
    if (IsNamesView() && (Polling.GetToolType() == tool::Roster ? workedIn : runMode > 0))
        InSequence = true;
    return true;
}

bool ToolView::StopPoll(PollingView& poll, bool keepVotes)
{
    if (!keepVotes)
        poll.DropScreen(PollingView::MadeRoster::Delete);
    else if (!poll.StoreScreen(PollingView::Then::Ends))
        return false;
    Polling.SeriesRunning = false;
    // Hidden, it would keep the document open where nobody sees it.
    if (&poll != this) {
        poll.HandOn(*this);
        poll.Leaving = true;
        poll.CloseWindow();
    }
    return true;
}
