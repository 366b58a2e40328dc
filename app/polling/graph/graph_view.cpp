// The graph view: how it opens, draws, reloads and makes way.

#include "app/polling/graph/graph_view.h"

#include "app/polling/commands.h"
#include "app/polling/graph/data_box.h"
#include "app/polling/sample_wind.h"
#include "core/app/base_app.h"
#include "info/pollscreens/graphs/bar_graph.h"
#include "info/pollscreens/graphs/plot_graph.h"
#include "info/pollscreens/graphs/text_graph.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"

#include <set>
#include <utility>

namespace topic {
constexpr uint32_t Graph = 8992100;
}

namespace {

template <class Colors, class Fonts, class Drawer>
Drawer StyledDrawer(const tWMTGLOOKFEEL0x05_tag& look)
{
    Colors colors;
    Fonts fonts;
    setupGraphingColors(colors, look.Colours);
    defaultGraphingFonts(fonts);
    Drawer drawer;
    drawer.SetColorTable(_ScreenColors);
    drawer.SetFontTable(look.Fonts);
    // The text drawer has other names for these setters. The test must be made at compile time,
    // since neither branch would compile for the other kind of drawer.
    if constexpr (std::is_same_v<Drawer, ZTGraphText>) {
        drawer.SetDspColor(colors);
        drawer.SetDspFonts(fonts);
    } else {
        drawer.SetDefaultColor(colors);
        drawer.SetDefaultFonts(fonts);
    }
    return drawer;
}

// A box may open during a reload, and another be asked for meanwhile: one at a time for each tool.
class OneReload
{
public:
    // The insertion fails when the tool is already in the set. Only the object that put it there
    // takes it out, so an inner attempt that gives up does not end the outer one's claim.
    explicit OneReload(int tool) : Tool(tool), First(Running.insert(tool).second) {}
    ~OneReload()
    {
        if (First)
            Running.erase(Tool);
    }
    explicit operator bool() const { return First; }

private:
    static inline std::set<int> Running;
    int Tool;
    bool First;
};

} // namespace

GraphView::GraphView(PollingDoc& document, const ToolViews& table) : ToolView(document, table)
{
    QueryId = viewid::Graph;
    SetHelpCtxId(topic::Graph);
}

// The order matters: data set and group are settled first, because restoring the state loads slice
// and values from them. It calls virtual methods that only the tool's class defines, so it cannot
// run from this class's own constructor.
void GraphView::Open()
{
    Polling.SeqInfo.ResumeToCaller = 0;
    const int from = Polling.SeqInfo.PrevViewMode;
    if (from != viewmode::Polling)
        Polling.AlignRosterToDataSet(); // without one, what was counted once still shows
    // Taking the state out of the document makes it serve once; a later opening begins afresh
    // unless a state is kept again.
    const std::optional<GraphEngineState> kept = std::exchange(KeptState(), std::nullopt);
    // Whoever comes back from an editor or a poll, or is within a series, is not asked for the
    // data sets again.
    const bool midway = kept || from == viewmode::Polling || from == viewmode::EndSegment || Polling.SeriesRunning;
    if (!midway && Polling.HasMultipleDataSets(true))
        RunDataSets(GetMainWindow(), Polling, true);
    if (Polling.GroupId > 0 && !Polling.AlignGroupToDataSet(true))
        Polling.GroupId = -1;

    // This is set even when a kept state is restored and nothing is applied, because later changes
    // of the behaviours are compared with it.
    Applied = Behaviours();
    if (kept && Engine().RestoreState(*kept))
        Restored();
    else {
        ApplyBehaviours(nullptr);
        FirstGraph();
    }
    if (!Engine().LoadData())
        return NotOK();
    // The first graph keeps the promise of anonymity, too.
    if (ShowsSubgroups(Engine().GetDisplayType()) && !CheckSlices(kept.has_value()))
        Engine().SetDisplayType(displaytype::Distribution);
}

void GraphView::SetupWindow()
{
    ToolView::SetupWindow();
    Polling.SaveAsCurrent();
    VnLook();
    Refresh();
}

// Meanwhile anything may have changed that the figures rest on: a weight, a membership, a correct answer.
void GraphView::EvActivate()
{
    ToolView::EvActivate();
    // The flag is cleared as it is read, so one return loads the values once, and an activation
    // with no deactivation before it loads nothing.
    if (std::exchange(WasBehind, false))
        ReloadValues();
}

void GraphView::EvDeactivateAndCommit()
{
    ToolView::EvDeactivateAndCommit();
    WasBehind = true;
}

// Behaviours.

int GraphView::FirstTypeOf(int behaviour)
{
    return behaviour >= displaytype::Averages && behaviour <= displaytype::ByGroup ? behaviour
                                                                                   : displaytype::Distribution;
}

// Without an earlier set everything is applied. With one, only fields that differ are, so what a
// person changed in the graph stays: if ItemsPerPage goes from 10 to 5, only SetItemsPerPage is
// called, and a value mode chosen by hand survives.
void GraphView::ApplyBehaviours(const GraphBehaviours* before)
{
    static constexpr std::pair<int GraphBehaviours::*, bool (GraphEngine::*)(int)> settings[] = {
        {&GraphBehaviours::Counts, &GraphEngine::SetDisplayFlag},
        {&GraphBehaviours::ValueMode, &GraphEngine::SetValueMode},
        {&GraphBehaviours::Measure, &GraphEngine::SetDiversityType},
        {&GraphBehaviours::ItemsPerPage, &GraphEngine::SetItemsPerPage},
        {&GraphBehaviours::ScaleMode, &GraphEngine::SetScaleMode},
        {&GraphBehaviours::AltScaleMode, &GraphEngine::SetAltScaleMode},
        {&GraphBehaviours::DisplayMode, &GraphEngine::SetDisplayMode},
        {&GraphBehaviours::DisplayStyle, &GraphEngine::SetDisplayStyle},
    };
    for (const auto& [field, set] : settings)
        if (!before || before->*field != Applied.*field)
            (Engine().*set)(Applied.*field);
    // The order stands apart from the table because its setter takes a SortOrder and not an int.
    if (!before || before->Order != Applied.Order)
        Engine().SortLists(SortOrder(Applied.Order));
}

bool GraphView::VnBehaviours()
{
    const GraphBehaviours before = std::exchange(Applied, Behaviours());
    ApplyBehaviours(&before);
    // The measure goes into the values as they are loaded, so drawing them again would not be
    // enough.
    if (before.Measure != Applied.Measure)
        ReloadValues();
    Refresh();
    return true;
}

int GraphView::GroundColour() const
{
    return lookcolor::ListGround;
}

bool GraphView::VnLook()
{
    SetBackground(ScreenColor(Polling.LookFeel.Colours[GroundColour()]));
    if (Box)
        Box->SetColorsAndFont(
            BoxLook(Polling.LookFeel, lookcolor::BaseLine, GroundColour(), lookcolor::BaseLine, lookfont::BarLabels));
    Invalidate(false);
    return true;
}

// Drawing.

GraphDefinition GraphView::CurrentGraph()
{
    // When loading fails the definition holds neither bars nor plot, and painting then shows the
    // text for no graph.
    GraphDefinition graph = Engine().LoadData() ? Build() : GraphDefinition();
    if (auto* bars = std::get_if<SingleBarDef>(&graph))
        bars->Decoration = Polling.Manager.Decoration();
    if (auto* plot = std::get_if<DualPlotDef>(&graph))
        plot->Decoration = Polling.Manager.Decoration();
    return graph;
}

void GraphView::Refresh()
{
    // Settings may change before the window exists or while it closes. The engine has them by
    // then, and SetupWindow draws the first time.
    if (!IsCreated() || IsClosing())
        return;
    Drawn = CurrentGraph();
    // The text form needs the records of the item. If they cannot be loaded it is emptied again,
    // and painting falls back to the bars.
    TextForm.reset();
    const GraphSettings& set = Engine().Settings();
    if (set.DisplayType == displaytype::Distribution && set.ValueMode == valuemode::TextForm &&
        !LoadCurrent(TextForm.emplace()))
        TextForm.reset();
    // The box comes after the graph, because building the graph may first load the values that the
    // box shows.
    UpdateDataBox();
    Invalidate(false);
    Changed();
}

void GraphView::Paint(TDC& dc, bool, const TRect&)
{
    const tWMTGLOOKFEEL0x05_tag& look = Polling.LookFeel;
    const auto* bars = std::get_if<SingleBarDef>(&Drawn);
    const auto* plot = std::get_if<DualPlotDef>(&Drawn);
    const auto drawer = StyledDrawer<GraphBarScnColors, GraphBarScnFonts, SingleBarGraphVert>(look);
    // The data box shall hide neither the end of the title nor the last bar.
    const TRect place = Box ? Box->RoomBeside() : ClientRect();
    // The drawers get only the room beside the box, so the strip to its right is filled here. With
    // a client width of 800 and room up to 600, that is 600 to 800; without a box the strip has no
    // width.
    dc.FillRect({place.right, place.top, ClientRect().right, place.bottom}, ScreenColor(look.Colours[GroundColour()]));
    if (plot && plot->Valid)
        StyledDrawer<GraphXYScnColors, GraphXYScnFonts, DualAxisGraph>(look).Draw(dc, place, *plot);
    else if (!bars || !bars->Valid)
        drawer.DisplayNoGraph(dc, place, GetString(Texts().None), Polling.Manager.Decoration());
    else if (TextForm)
        DrawTextForm(dc, place, *bars);
    else
        drawer.Draw(dc, place, *bars);
}

void GraphView::DrawTextForm(TDC& dc, const TRect& place, const SingleBarDef& bars)
{
    PollScnColors colors;
    PollScnFonts fonts;
    setupPollingColors(colors, Polling.LookFeel.Colours);
    defaultPollingFonts(fonts);
    auto drawer = StyledDrawer<GraphBarScnColors, GraphBarScnFonts, ZTGraphText>(Polling.LookFeel);
    drawer.SetQstColor(colors);
    drawer.SetQstFonts(fonts);
    drawer.SetQuestionData(TextForm->ShowsItem ? &TextForm->Item : nullptr, &TextForm->Choice, &TextForm->Prompt);
    drawer.SetGraphData(bars);
    drawer.Draw(dc, place);
}

void GraphView::UpdateDataBox()
{
    // Both the setting and the display type must want the box. A type that does not allow it hides
    // it but leaves the setting, so it comes back with the next type that does.
    const bool wanted = Engine().Settings().DataBox && Allows(GraphCommands::DataBox);
    if (wanted && !Box) {
        Box = new DataBox(this, {},
                          BoxLook(Polling.LookFeel, lookcolor::BarLabels, lookcolor::DataBoxGround, lookcolor::BaseLine,
                                  lookfont::BarLabels));
        Box->Create();
    }
    // Once made, the box is hidden and not destroyed, and it gets new values even while hidden.
    if (!Box)
        return;
    Box->Update(Engine().GetDataBoxValues());
    Box->Show(wanted ? ShowAs::NoActivate : ShowAs::Hidden);
}

void GraphView::EvSize()
{
    ToolView::EvSize();
    if (Box)
        Box->PositionWindow();
    Invalidate(false);
}

void GraphView::ShowSample()
{
    if (ShownRecords shown; LoadCurrent(shown))
        (new ZTSampleWind(Polling, shown.ShowsItem ? &shown.Item : nullptr, &shown.Choice, &shown.Prompt, this))
            ->Create();
}

// Reloading.

void GraphView::EvRebuild(uintptr_t parameter, intptr_t)
{
    // Only the low 16 bits count, and they are signed: 65535 becomes -1, which removes the group,
    // while 0 means a recount with the present one.
    const int groupId = int16_t(parameter);
    Reload(groupId == 0 ? std::nullopt : std::optional(groupId));
}

// Counts the votes again, for another group if one is given, and brings the graph back to where it
// stood. The state is pushed before Unload and popped after it, because popping loads slice and
// values from the new count.
void GraphView::Reload(std::optional<int> groupId)
{
    // The engine's stack holds a single state, so a reload within a reload would replace the one
    // that the outer reload still has to pop.
    const OneReload one(Polling.GetToolType());
    if (!one)
        return;
    GraphEngine& engine = Engine();
    // Back to everybody before the state is pushed, else the restored graph would ask for a column
    // of the former group.
    engine.SetSliceChoice(0);
    engine.PushState();
    const int16_t groupBefore = Polling.GroupId;
    Polling.GroupId = int16_t(groupId.value_or(groupBefore));
    const bool rebuilt = Polling.ComputeDisplayData();
    // The former group must be back before PopState, which loads the slice by the document's
    // group.
    if (!rebuilt)
        Polling.GroupId = groupBefore;
    engine.Unload();
    engine.PopState();
    if (!rebuilt) {
        Refresh();
        BaseApp->UserInfo(Texts().Failed);
        return RebuildFailed();
    }
    // The new group may have smaller subgroups than the former one, so consent is asked for anew.
    // If it is not given, the tool's first type shows, except the one by group, which would show
    // the same votes.
    if (ShowsSubgroups(engine.GetDisplayType()) && !CheckSlices(false)) {
        const int first = FirstTypeOf(Behaviours().FirstType);
        engine.SetDisplayType(first == displaytype::ByGroup ? displaytype::Distribution : first);
    }
    Refresh();
}

// Reads the values again without a new count, so unlike Reload it leaves group and subgroup as
// they are.
void GraphView::ReloadValues()
{
    const OneReload one(Polling.GetToolType());
    if (!one)
        return;
    Engine().PushState();
    Engine().Unload();
    Engine().PopState();
    Refresh();
}

// A refusal holds in every case. The question is put only for the middle state, and not when the
// same votes were on the screen before.
bool GraphView::CheckSlices(bool shownAlready)
{
    const SliceState state = Engine().GetSliceState();
    return state == SliceState::Show || (state == SliceState::Ask && (shownAlready || ConfirmsSmallSubgroup()));
}

bool GraphView::ConfirmsSmallSubgroup()
{
    // Only Yes lets the votes show; any other answer counts as no.
    return BaseApp->UserYesNo(Texts().Anonymity, zt5xbaseApp::Default::Second) == control::Yes;
}

// Making way.

void GraphView::KeepState()
{
    // A fresh state replaces one kept earlier, and the next Open takes it.
    Engine().SaveState(KeptState().emplace());
}

bool GraphView::ReturnsToPoll() const
{
    return Polling.SeriesRunning && !Polling.SeqInfo.SeqDone;
}

void GraphView::Advance()
{
    // A second call while the view is already leaving must not move the sequence on twice.
    if (Leaving)
        return;
    if (ReturnsToPoll())
        return ContinueSeries();
    // Marked as done before anything closes; from here on ReturnsToPoll as defined here answers
    // false.
    Polling.SeqInfo.SeqDone = 1;
    CloseFinishedPoll();
    if (LeadsToAgenda())
        CloseQuietly();
    else
        ShowNames();
}

// True lets the view close. False keeps that from happening, either because the series was not
// ended or because the names take over instead.
bool GraphView::PersonCloses()
{
    if (!EndSeries())
        return false;
    if (LeadsToAgenda())
        return true;
    ShowNames();
    return false;
}

// Else to the view in which somebody has asked for the graph.
bool GraphView::LeadsToAgenda() const
{
    return InSequence && OpenedWith.ReturnMode != viewmode::Names && OpenedWith.ReturnMode != viewmode::List;
}

void GraphView::CmEdit(TMessage& message)
{
    const uint32_t command = message.Id;
    ShownRecords shown;
    // The tests run from left to right, and ending the series comes last: a command that is not
    // allowed, or a person without access, must not end it.
    if (!IsAllowed(command) || !LoadCurrent(shown) || !AllowAccess(eAccessLevel::Author) || !EndSeries())
        return;
    KeepState();
    Edit(command, shown);
}

// Only a graph of one item can be voted on again, so averages qualify only while a segment stands
// out. The records are loaded within the test, and the kind of the choice is read only after that
// has worked.
bool GraphView::CanPollAgain(ShownRecords& shown)
{
    const GraphSettings& set = Engine().Settings();
    const bool oneItem = set.DisplayType == displaytype::Distribution || set.DisplayType == displaytype::ByGroup ||
                         (set.DisplayType == displaytype::Averages && set.Segment);
    if (!oneItem || Engine().ShowsBoth() || !LoadCurrent(shown) || shown.Choice.Kind == pollkind::PairedComparison)
        BaseApp->UserInfo(Texts().NotAgainHere);
    else if (!shown.Active)
        BaseApp->UserInfo(Texts().AgainInactive);
    else
        return BaseApp->UserYesNo(Texts().AgainSure, zt5xbaseApp::Default::Second) == control::Yes;
    return false;
}

void GraphView::CmPollAgain()
{
    ShownRecords shown;
    if (!CanPollAgain(shown))
        return;
    CloseFinishedPoll();
    const bool inSeries = Polling.SeriesRunning;
    // Outside a series the other windows must go first. If that is refused, nothing has been kept
    // yet that would need undoing.
    if (!inSeries && !ClearDesktop())
        return;
    // Kept before polling starts, so that the graph which opens after the vote finds it.
    KeepState();
    Polling.SeqInfo.ResumeToCaller = !inSeries;
    Polling.SeqInfo.LastPolledId = int16_t(shown.Id); // where the graphs go on when nobody votes
    Polling.SeqInfo.LastPolledRun = int16_t(shown.Run);
    if (PollAgain(shown, inSeries))
        return;
    // The poll did not start. A state left here would make the next opening pass for a return, and
    // skip the question about data sets.
    KeptState().reset();
    Polling.SeqInfo.ResumeToCaller = 0;
}

bool GraphView::PollAgain(const ShownRecords& shown, bool inSeries)
{
    // No criterion, below 0, asks for the item as a whole: -1 gives Single, 4 gives Criterion.
    // Within a series this is not used, since the request that began the series goes on.
    const int alone = shown.CriterionId < 0 ? pollrequest::Single : pollrequest::Criterion;
    return Route().StartPolling({.ReturnMode = inSeries ? viewmode::None : OpenedWith.ReturnMode,
                                 .Request = inSeries ? Polling.SeqInfo.PollRequest : alone,
                                 .ItemId = shown.Id,
                                 .CriterionId = shown.CriterionId,
                                 .Run = shown.Run,
                                 .Pick = inSeries});
}
