/*
 * Puts a thanks text on a full-window child screen and decides where control goes when that screen
 * is left. VnLook copies look, decoration and text from the document into the screen; SetupWindow
 * calls it once, and the look, behaviour and variable notices call it again. Advance and the graph
 * command both run through GoOn, which tries the graph, then the running series, then closing, and
 * last the list or the criteria.
 */
#include "app/list/views/end_segment_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "core/app/status_line.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screens/poll_scrn.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t EndSegment = 18945, EndSegmentGuide = 49213;
}
namespace menu {
constexpr uint32_t EndSegment = 152, EndSegmentPopup = 153;
}
namespace topic {
constexpr uint32_t EndSegment = 1992100;
}

namespace {
constexpr uint32_t ScreenId = 101;
}

EndSegmentVw::EndSegmentVw(ListSetDocument& document)
    : LstBaseView(document), Screen(new EndSegmentScrn(this, ScreenId))
{
    QueryId = viewid::EndSegment;
    SetMenus(menu::EndSegment, menu::EndSegment, menu::EndSegmentPopup);
    SetCaptionTxt(text::EndSegment);
    SetHelpCtxId(topic::EndSegment);
}

std::vector<uint32_t> EndSegmentVw::GetToolBarIds()
{
    return {cmd::Advance,          cmd::TurboQuestion,  cmd::GoHome, cmd::EndSeries, 0,
            cmd::PollingBehaviors, cmd::GraphBehaviors, 0,           cmd::ShowGraph};
}

std::span<const uint32_t> EndSegmentVw::DisabledCommands() const
{
    // The caller gets a span over this array and no copy, so the array has to be static to outlive
    // the call.
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,  cmd::CloseDocument,  cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::Save,
        cmd::SaveAs,        cmd::BackupTool,     cmd::RestoreTool,      cmd::ManageFiles,      cmd::ExportVotes,
        cmd::Print,         cmd::PrinterSetup,   cmd::PrintPreview,     cmd::ManageMeetings,   cmd::MeetingVariables,
        cmd::KeypadTest,    cmd::DefineKeypads,  cmd::ShowtimeModes,    cmd::MeetingStartUp,   cmd::Consolidate,
        cmd::SourceKeypads, cmd::SourceKeyboard, cmd::SourceSimulation, cmd::ChooseDataSet};
    return commands;
}

bool EndSegmentVw::Find(TMessage& message)
{
    using Self = EndSegmentVw;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),           OnView<Self, &Self::VnLook>(vn::LookFeel),
        OnView<Self, &Self::VnLook>(vn::Behaviors),          OnCommand<Self, &Self::CmShowGraph>(cmd::ShowGraph),
        OnCommand<Self, &Self::CmEndSeries>(cmd::EndSeries),
    };
    // The order matters: a message answered by the table goes neither to the guide nor to the base
    // class.
    return Answer(table, *this, message) || AnswerGuide(message, text::EndSegmentGuide) || LstBaseView::Find(message);
}

void EndSegmentVw::SetupWindow()
{
    LstBaseView::SetupWindow();
    VnLook();
    Screen->SetBounds(ClientRect());
}

void EndSegmentVw::EvSize()
{
    LstBaseView::EvSize();
    Screen->SetBounds(ClientRect());
}

bool EndSegmentVw::VnLook()
{
    SetBackground(ScreenColor(Doc.LookFeel.Colours[lookcolor::PollGround]));
    Screen->SetLook(Doc.LookFeel);
    Screen->SetDecoration(Doc.Manager.Decoration());
    // Substitution works on a copy, so ThanksText keeps its variables and the next call can fill
    // them in with newer values.
    auto text = Behaviors.ThanksText;
    subVar(text);
    Screen->SetViewData(text.View());
    return true;
}

void EndSegmentVw::GoOn(int mode)
{
    // A view that is already leaving must not close the poll or switch views a second time.
    if (Leaving)
        return;
    CloseFinishedPoll();
    // A graph that cannot be shown does not end the method: the later branches still find a way
    // out. With mode Graph, no series and InSequence set, a refused graph leads to CloseQuietly.
    // During a series the graph gets Polling as its return mode, so that the series can go on from
    // there.
    if (mode == viewmode::Graph && Route().ShowGraph(Doc.SeriesRunning ? viewmode::Polling : viewmode::None, false))
        return;
    if (Doc.SeriesRunning)
        ContinueSeries();
    else if (InSequence && mode != viewmode::List && mode != viewmode::Names)
        CloseQuietly();
    else
        ShowListOrCriteria(mode);
}

// The series has to end first; if EndSeries refuses, nothing else happens. Outside a sequence the
// list or the criteria are shown and the result is false; within one it is true and no other view
// is asked for.
bool EndSegmentVw::PersonCloses()
{
    if (!EndSeries())
        return false;
    if (!InSequence)
        ShowListOrCriteria(OpenedWith.ReturnMode);
    return InSequence;
}
