#include "app/polling/view_route.h"

#include "app/polling/poll/polling_view.h"
#include "core/app/base_app.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"

PollingView* ViewRoute::FindPollingView(PollingDoc& document)
{
    return dynamic_cast<PollingView*>(document.QueryView(viewid::Polling));
}

bool ViewRoute::SwitchTo(int mode, int view, int id, int returnMode, bool close)
{
    tWSEQVIEWINFO_tag& info = Doc.SeqInfo;
    const tWSEQVIEWINFO_tag before = info;
    const bool showsResults = mode == viewmode::Graph || mode == viewmode::EndSegment;
    info.PrevViewMode = info.ViewMode;
    info.ViewMode = int16_t(mode);
    info.ReturnMode = int16_t(returnMode);
    ztbseview* next = showsResults && !Doc.HasItems() ? nullptr : Doc.FindView(uint32_t(view), id);
    if (!next) {
        info = before;
        TellFailure(mode);
        if (close) {
            From.Closing = true;
            Leave(viewmode::None);
        }
        return false;
    }

    From.HandOn(*next);
    auto* names = dynamic_cast<ToolView*>(next);
    if (mode == viewmode::Graph)
        next->PostCommand(cmd::ShowGraph);
    else if (names && names->IsNamesView() && returnMode)
        names->PostCommand(cmd::Advance);
    else if (names && names->IsNamesView())
        names->SelectRequested();
    if (close || !Table.StaysBesideGraph || dynamic_cast<PollingView*>(&From))
        Leave(mode);
    return true;
}

bool ViewRoute::ShowNames(int returnMode)
{
    return SwitchTo(viewmode::Names, Table.NamesView, 0, returnMode);
}

bool ViewRoute::ShowGraph(int returnMode, bool close)
{
    return SwitchTo(viewmode::Graph, viewid::Graph, 0, returnMode, close);
}

bool ViewRoute::ShowEditor(int view, int id, int returnMode)
{
    return SwitchTo(viewmode::Editor, view, id, returnMode);
}

void ViewRoute::TellFailure(int mode)
{
    if (mode == viewmode::Graph || mode == viewmode::EndSegment)
        BaseApp->UserInfo(mode == viewmode::Graph ? Table.NoGraph : Table.NoEndSegment);
    else
        BaseApp->SysError(mode == viewmode::Editor    ? Table.NoEditor
                          : mode == viewmode::Polling ? Table.NoPolling
                                                      : Table.NoNames);
}

void ViewRoute::Leave(int mode)
{
    const bool comesBack = mode == viewmode::Editor || (mode != viewmode::None && Doc.SeriesRunning);
    if (comesBack && dynamic_cast<PollingView*>(&From))
        From.HideFrame();
    else if (auto* view = dynamic_cast<ToolView*>(&From))
        view->CloseQuietly();
    else
        From.Post(msg::Close);
}

// A series that runs was allowed when it began. While a person is asked, an agenda may go on and close the document.
bool ViewRoute::MayPoll()
{
    return (Doc.SeriesRunning || Doc.AllowPoll()) && !From.IsClosing() && Doc.CloseEditors(&From);
}

PollingView* ViewRoute::EnterPolling(int returnMode)
{
    tWSEQVIEWINFO_tag& info = Doc.SeqInfo;
    info.PrevViewMode = info.ViewMode;
    info.ViewMode = viewmode::Polling;
    info.ReturnMode = int16_t(returnMode);
    if (!FindPollingView(Doc))
        Doc.CloseOtherViews(&From);
    auto* poll = dynamic_cast<PollingView*>(Doc.FindView(viewid::Polling));
    if (poll)
        poll->BringToFront();
    else
        TellFailure(viewmode::Polling);
    return poll;
}

bool ViewRoute::StartPolling(const PollOrder& order)
{
    if (!MayPoll())
        return false;
    tWSEQVIEWINFO_tag& info = Doc.SeqInfo;
    const tWSEQVIEWINFO_tag before = info;
    info.PollRequest = int16_t(order.Request);
    info.PollItemId = info.PollQuestionId = int16_t(order.ItemId);
    info.PollCritId = int16_t(order.CriterionId);
    PollingView* poll = EnterPolling(order.ReturnMode);
    if (poll)
        poll->HandOverRun(order.Run);
    const bool inSequence = From.InSequence;
    if (poll)
        From.HandOn(*poll);
    if (!poll || (order.Pick && !poll->PollItem(order.ItemId, order.CriterionId))) {
        if (poll && inSequence)
            poll->HandOn(From);
        if (poll && Doc.SeriesRunning)
            poll->HideFrame();
        else if (poll)
            poll->CloseQuietly();
        info = before;
        From.BringToFront();
        return false;
    }
    if (!order.Pick)
        poll->PostCommand(cmd::Advance);
    Leave(viewmode::Polling);
    return true;
}

bool ViewRoute::ReturnToPolling(bool stepsChanged)
{
    if (!MayPoll())
        return false;
    if (auto* names = dynamic_cast<ToolView*>(Doc.QueryView(uint32_t(Table.NamesView))))
        names->CloseQuietly();
    PollingView* poll = EnterPolling(viewmode::None);
    From.Closing = !poll;
    Leave(viewmode::Polling);
    if (!poll)
        return false;
    From.HandOn(*poll);
    poll->PollAnew(stepsChanged);
    return true;
}
