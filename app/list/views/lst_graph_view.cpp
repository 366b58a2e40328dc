/*
 * Draws the results of a list's polls, for one criterion or for two side by side. The Graphs
 * engine holds the votes, the shown list, the current item and the anchor; commands change the
 * engine and then call Refresh, and Build turns its state into a drawing. Two tables say which
 * command groups each graph type allows, and both the enablers and several handlers ask them
 * through Allows. A separate text form follows the graph by a posted message and closes together
 * with this view.
 */
#include "app/list/views/lst_graph_view.h"

#include "app/common/commands.h"
#include "app/list/data/lst_poll_selection.h"
#include "app/list/dialogs/alt_crit_dialog.h"
#include "app/list/dialogs/other_list_dialogs.h"
#include "app/list/dialogs/weight_dialog.h"
#include "app/list/views/lst_text_graph.h"
#include "app/polling/commands.h"
#include "app/polling/sample_wind.h"
#include "core/app/base_app.h"
#include "info/datafiles/base/pick_names.h"
#include "info/pollscreens/screen_style.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/notifications.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t Graph = 18942, NoLabelEditor = 18962, AgainInactive = 19034, NotAgainHere = 19036, AgainSure = 19037;
constexpr uint32_t Failed = 19040, EndSeries = 19041, Trim = 19042, None = 19043, NoGroups = 19044, Anonymity = 19045;
constexpr uint32_t NotTrimmed = 43032;
} // namespace text
namespace menu {
constexpr uint32_t Graph = 149, GraphPopup = 151;
}
namespace topic {
constexpr uint32_t Scores = 8992123;
}

namespace {

constexpr uint32_t FollowWithText = 43000; // posted to the view itself

using enum GraphCommands;
// Each row joins a display type to its help topic and to the command groups that it allows while
// one list is shown. A group missing from a row makes Allows false for that type.
constexpr GraphType OneList[] = {
    {displaytype::Averages,
     8992110,
     {EditCriterion, Anchor, Pages, Segment, Slicing, Sorting, DataBox, Sample, Cumulative, Participant}},
    {displaytype::Distribution,
     8992120,
     {EditItem, EditCriterion, Labels, Slicing, Values, DataBox, Sample, Participant}},
    {displaytype::Spread, 8992130, {EditCriterion, Anchor, Pages, Segment, Slicing, Sorting, Participant}},
    {displaytype::ByGroup, 8992140, {EditItem, EditCriterion, Slicing, Values, Sample, Cumulative, Participant}},
    {displaytype::Participant, 8992170, {Pages, Segment, Sorting, Participant}},
    {displaytype::Cumulative, 8992118, {Anchor, Pages, Segment, Slicing, Sorting, DataBox, Cumulative}},
    {displaytype::CumulativeByGroup, 8992148, {Pages, Slicing, Sorting, Cumulative}},
};
// The cumulative types have no row here, which is why CmLists leaves them before it selects a
// list.
constexpr GraphType BothLists[] = {
    {displaytype::Averages, 8992112, {Segment, Slicing, Sample, ScaleByData, Scale, Participant}},
    {displaytype::Distribution, 8992122, {EditItem, Slicing, Sample, ScaleByData, Scale, Participant}},
    {displaytype::Spread, 8992132, {Segment, Slicing, Sample, Participant}},
    {displaytype::ByGroup, 8992142, {EditItem, Slicing, Sample, Participant}},
    {displaytype::Participant, 8992172, {Segment, Sample, Participant}},
};

GraphType TypeOf(const GraphEngine& engine)
{
    // The same display type can allow different commands in the two tables: Averages has Sorting
    // for one list but not for both.
    return FindType(engine.ShowsBoth() ? std::span<const GraphType>(BothLists) : OneList, engine.GetDisplayType());
}

int ScaleModeOf(uint32_t command)
{
    // Two commands are mapped by name. The others give their distance from PlainScale, so
    // PlainScale itself gives 0, and their ids must keep the same spacing as the scale modes.
    return command == cmd::AverageCross  ? scalemode::AtAverages
           : command == cmd::NarrowScale ? scalemode::Narrowed
                                         : int(command - cmd::PlainScale);
}

} // namespace

LstGraphView::LstGraphView(ListSetDocument& document) : LstViewOf(document), Graphs(document)
{
    SetMenus(menu::Graph, menu::Graph, menu::GraphPopup);
    SetCaptionTxt(text::Graph);
    Open();
}

std::span<const uint32_t> LstGraphView::DisabledCommands() const
{
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,   cmd::CloseDocument,    cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::BackupTool,
        cmd::ManageFiles,    cmd::MeetingVariables, cmd::ShowtimeModes,    cmd::Consolidate,      cmd::SourceKeypads,
        cmd::SourceKeyboard, cmd::SourceSimulation, cmd::EditTitle,        cmd::EditVotes,        cmd::SaveCloseView};
    return commands;
}

std::span<const uint32_t> LstGraphView::UnavailableCommands() const
{
    static constexpr uint32_t commands[] = {746, 888, 968, 974}; // no menu has them
    return commands;
}

bool LstGraphView::Find(TMessage& message)
{
    using Self = LstGraphView;
    // Records written elsewhere and changed weights both end in ReloadValues. The four list
    // commands share one handler, as do the four scale commands, and each handler reads the
    // command from the message.
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::ReloadValues>(msg::WeightsChanged),
        OnMessage<Self, &Self::EvTextFormClosed>(msg::GraphTextClosed),
        OnMessage<Self, &Self::FollowWithTextForm>(FollowWithText),
        OnView<Self, &Self::VnRecordsChanged>(vn::ItemsWritten),
        OnView<Self, &Self::VnRecordsChanged>(vn::CriterionSaved),
        OnCommand<Self, &Self::Refresh>(cmd::RefillGraphText),
        OnCommand<Self, &Self::CmAnchor, &Self::CeAnchor>(cmd::SetAnchor),
        OnCommand<Self, &Self::CmTrim, &Self::CeTrim>(cmd::TrimToAnchor),
        OnCommand<Self, &Self::CmCriteria>(cmd::ChooseGraphCriteria),
        OnCommand<Self, &Self::CmWeights>(cmd::ChooseGraphWeights),
        OnCommand<Self, &Self::CmLists, &Self::CeLists>(cmd::ShowCompareList),
        OnCommand<Self, &Self::CmLists, &Self::CeLists>(cmd::ShowPrimaryList),
        OnCommand<Self, &Self::CmLists, &Self::CeLists>(cmd::ShowBothLists),
        OnCommand<Self, &Self::CmLists, &Self::CeLists>(cmd::SwapLists),
        OnCommand<Self, &Self::CmScale, &Self::CeScale>(cmd::PlainScale),
        OnCommand<Self, &Self::CmScale, &Self::CeScale>(cmd::MiddleCross),
        OnCommand<Self, &Self::CmScale, &Self::CeScale>(cmd::AverageCross),
        OnCommand<Self, &Self::CmScale, &Self::CeScale>(cmd::NarrowScale),
        OnCommand<Self, &Self::CmEndSeries>(cmd::EndSeries),
    };
    return Answer(table, *this, message) || LstViewOf::Find(message);
}

const GraphTexts& LstGraphView::Texts() const
{
    static constexpr GraphTexts texts = {text::None,     text::Failed,       text::NoLabelEditor, text::Anonymity,
                                         text::NoGroups, text::NotAgainHere, text::AgainSure,     text::AgainInactive};
    return texts;
}

int LstGraphView::GroundColour() const
{
    return lookcolor::BarsGround;
}

bool LstGraphView::IsPaired() const
{
    // There may be no current value, for example without data, and then the answer is no.
    const tWGRAPHVALUES_tag* value = Graphs.GetCurrentValue();
    return value && value->Kind == pollkind::PairedComparison;
}

bool LstGraphView::Allows(GraphCommands group) const
{
    // Paired comparisons are barred from the cumulative commands even where the table lists them,
    // so asking the table alone is not enough.
    return TypeOf(Graphs).Commands.Has(group) && !(group == Cumulative && IsPaired());
}

uint32_t LstGraphView::HelpOfType()
{
    // The distribution of a paired comparison has a topic of its own, but just while a single list
    // is shown. In all other cases the table decides.
    const bool scores = Graphs.GetDisplayType() == displaytype::Distribution && !Graphs.ShowsBoth() && IsPaired();
    return scores ? topic::Scores : TypeOf(Graphs).Topic;
}

void LstGraphView::HelpKey(const TKeyEvent& key)
{
    // With Ctrl held the key is left alone and does not reach the base class.
    if (!key.Ctrl)
        GraphView::HelpKey(key);
}

// Behaviours and the first graph.

GraphBehaviours LstGraphView::Behaviours() const
{
    // Field names on the two sides do not always match: Order comes from AvgSortOrder, while
    // AvgOrder feeds DisplayMode. Check the pairs here before renaming or reusing a behaviour.
    return {.Counts = Behaviors.FreqMode,
            .ValueMode = Behaviors.FreqKind,
            .Measure = Behaviors.DataDisplayMode,
            .ItemsPerPage = Behaviors.AvgPageSize,
            .Order = Behaviors.AvgSortOrder,
            .ScaleMode = Behaviors.AvgStatistic,
            .AltScaleMode = Behaviors.AvgSecondStatistic,
            .DisplayMode = Behaviors.AvgOrder,
            .DisplayStyle = Behaviors.AvgLabelMode,
            .FirstType = Behaviors.DspFirstGraphKind};
}

void LstGraphView::KeepBehaviours(int counts, int valueMode)
{
    // Just these two settings go back into the document's behaviours, and they are not written to
    // the file here.
    Behaviors.FreqMode = int16_t(counts);
    Behaviors.FreqKind = int16_t(valueMode);
}

void LstGraphView::FirstGraph()
{
    // Gives the two sets of behaviour fields one shape, so the code below need not know which of
    // them applies.
    struct First
    {
        int TwoAxes, Primary, Compare, Type, Subset, ItemId;
    };
    const tWSEQVIEWINFO_tag& info = Doc.SeqInfo;
    const tWLMDBEHAVIORS0x02_tag& b = Behaviors;
    const bool fromPoll = info.PrevViewMode == viewmode::Polling || info.PrevViewMode == viewmode::EndSegment;
    // A finished sequence opens with the Dsp settings unless the graph follows a poll that pauses
    // by another rule. Coming from Polling with SeqDone set, AtTheEnd or Never gives the Dsp set
    // and item -1; any other rule gives the Seq set and the item last polled. Coming from the list
    // with SeqDone set gives the Dsp set whatever the rule.
    const bool ofAll =
        info.SeqDone && (!fromPoll || b.PauseRule == pauserule::AtTheEnd || b.PauseRule == pauserule::Never);
    // Values go in by position: the field ending in Crit2 becomes Primary and the one ending in
    // Crit becomes Compare. Swapping them would exchange the axes.
    const First first = ofAll ? First{b.DspFirstGraph,     b.DspFirstGraphCrit2,  b.DspFirstGraphCrit,
                                      b.DspFirstGraphKind, b.DspFirstGraphSubset, -1}
                              : First{b.SeqFirstGraph,     b.SeqFirstGraphCrit2,  b.SeqFirstGraphCrit,
                                      b.SeqFirstGraphKind, b.SeqFirstGraphSubset, info.LastPolledItemId};

    // SubsetJustPolled is a marker and no real subset, so it is replaced by the subset of the last
    // poll before the engine sees it.
    Graphs.SetSubset(first.Subset == SubsetJustPolled ? int(info.LastSubset) : first.Subset);
    Graphs.SetCriteria(first.Compare, first.Primary);
    Graphs.SetDisplayType(FirstTypeOf(first.Type));
    // Subset, criteria and type have to be set before the data is loaded and the engine reset. The
    // lists are chosen after that and the item is selected last, because its place depends on the
    // list shown.
    Graphs.LoadSlice();
    Graphs.Reset();
    if (first.TwoAxes > 0)
        ChooseListsFor(first.ItemId, first.Primary != first.Compare);
    Graphs.SelectItemById(first.ItemId, true);
}

// Both, where both have something to say about the item.
void LstGraphView::ChooseListsFor(int itemId, bool twoWanted)
{
    // An id below 1 names no item, so both lists count as having it. With the item in Compare
    // alone, Compare is shown; with it in both but the same criterion on both axes, Primary is
    // enough. If neither list has it, the selection stays as it is.
    bool inCompare = true, inPrimary = true;
    if (itemId >= 1)
        Graphs.FindItemInBoth(itemId, inCompare, inPrimary);
    // Compares the criteria that the engine now holds and not the configured ones, since two
    // different settings may lead to the same criterion.
    const bool oneCriterion = twoWanted && Graphs.GetCompareCriterion() == Graphs.GetPrimaryCriterion();
    if (inCompare || inPrimary)
        Graphs.SelectList(!inPrimary                   ? GraphList::Compare
                          : inCompare && !oneCriterion ? GraphList::Both
                                                       : GraphList::Primary);
}

// The graph.

GraphDefinition LstGraphView::Build()
{
    const int type = Graphs.GetDisplayType();
    // Both group types take the same path; the type is passed on just for bars, as the plot for
    // two lists has no cumulative form.
    const bool byGroup = type == displaytype::ByGroup || type == displaytype::CumulativeByGroup;
    if (Graphs.ShowsBoth()) {
        DualPlotDef plot;
        if (type == displaytype::Distribution)
            Graphs.FillVotePlot(plot);
        else if (byGroup)
            Graphs.FillSubgroupPlot(plot);
        else
            Graphs.FillItemPlot(plot, type);
        return plot;
    }
    SingleBarDef bars;
    // Distribution is tested first because it shows votes of one item, while the last branch
    // covers the types that show a value per item.
    if (type == displaytype::Distribution)
        Graphs.FillFrequencyGraph(bars, Graphs.Settings().ValueMode == valuemode::TextForm);
    else if (byGroup)
        Graphs.FillSubgroupGraph(bars, type);
    else
        Graphs.FillItemGraph(bars, type);
    return bars;
}

bool LstGraphView::LoadCurrent(ShownRecords& records)
{
    // On failure the caller's records stay untouched. On success they count as active just when
    // both parts are: an item with Active 1 and a criterion with Active 0 give false.
    if (!Graphs.LoadCurrentRecords())
        return false;
    const tWSTEM0x01_tag& item = Graphs.ItemRecord();
    const auto& [criterion, prompt] = Graphs.CurrentRecords();
    records = {item, criterion, prompt, item.Id, criterion.Id, 1, item.Active > 0 && criterion.Active > 0};
    return true;
}

bool LstGraphView::VnRecordsChanged()
{
    ReloadValues();
    return true;
}

void LstGraphView::ShowSample()
{
    if (!Graphs.ShowsBoth())
        return GraphView::ShowSample();
    if (!Graphs.LoadBothRecords())
        return;
    // With two lists there are two criteria for the same item, so each gets a sample window of its
    // own, the primary one first.
    for (const CriterionRecords* criterion : {&Graphs.PrimaryRecords(), &Graphs.CompareRecords()})
        (new ZTSampleWind(Doc, &Graphs.ItemRecord(), &criterion->Choice, &criterion->Prompt, this))->Create();
}

void LstGraphView::CmLists(TMessage& message)
{
    const uint32_t command = message.Id;
    if (command == cmd::SwapLists)
        Graphs.SwapInCompare();
    else {
        // The display type has to change before the list does, since a cumulative display has no
        // form for two lists. Swapping keeps the type, because it does not choose a list.
        if (IsCumulativeDisplay(Graphs.GetDisplayType()))
            SetDisplay(CumulativePartner());
        Graphs.SelectList(command == cmd::ShowBothLists     ? GraphList::Both
                          : command == cmd::ShowCompareList ? GraphList::Compare
                                                            : GraphList::Primary);
    }
    Refresh();
}

void LstGraphView::CeLists(TCommandEnabler& enabler)
{
    const bool compare = !Graphs.GetList(GraphList::Compare).empty(),
               primary = !Graphs.GetList(GraphList::Primary).empty();
    // SwapLists falls under Both here, as it too needs data on both sides.
    const ShownLists lists = enabler.Id == cmd::ShowCompareList   ? ShownLists::Compare
                             : enabler.Id == cmd::ShowPrimaryList ? ShownLists::Primary
                                                                  : ShownLists::Both;
    // A list with data is needed for each side that the command shows. If Compare is empty and
    // Primary is not, ShowPrimaryList is the one command left enabled.
    enabler.Enable((compare || lists == ShownLists::Primary) && (primary || lists == ShownLists::Compare));
    if (enabler.Id != cmd::SwapLists)
        enabler.SetCheck(Graphs.Settings().Shown == lists);
}

void LstGraphView::CmScale(TMessage& message)
{
    // The tables grant Scale for two lists alone, so with one list the command does nothing even
    // if it arrives by another way than the menu.
    if (!Allows(Scale))
        return;
    Graphs.SetAltScaleMode(ScaleModeOf(message.Id));
    Refresh();
}

void LstGraphView::CeScale(TCommandEnabler& enabler)
{
    // The comparison relies on the command ids: PlainScale and MiddleCross must not lie above
    // MiddleCross, and the two scales that depend on data must.
    enabler.Enable(Allows(enabler.Id <= cmd::MiddleCross ? Scale : ScaleByData));
    enabler.SetCheck(Graphs.ShowsBoth() && Graphs.Settings().AltScaleMode == ScaleModeOf(enabler.Id));
}

void LstGraphView::CmCriteria()
{
    // The shown list and, further down, the current item are noted first, because new criteria and
    // loading replace the state they are read from. Both are put back at the end.
    const ShownLists shown = Graphs.Settings().Shown;
    AltCritParams choice = {Graphs.GetCompareCriterion(), Graphs.GetPrimaryCriterion(), shown != ShownLists::Primary,
                            shown != ShownLists::Compare};
    const ListSetDocument::Names names = Doc.GetCritNames();
    // Offers criteria that have votes and whose names can still be found; an id without a name is
    // passed over.
    for (int id : Graphs.GetCriteriaWithData())
        if (const tWPICKEMNAME_tag* name = FindName(names, id))
            choice.Criteria.push_back({name->Id, name->Name});
    const int itemId = Graphs.GetCurrentItemId();
    if (!RunAltCritDlg(this, choice))
        return;
    Graphs.SetCriteria(choice.First, choice.Second);
    Graphs.LoadData();
    // ShownLists says what is on view and GraphList what to select, so the value is translated
    // case by case.
    Graphs.SelectList(shown == ShownLists::Both      ? GraphList::Both
                      : shown == ShownLists::Compare ? GraphList::Compare
                                                     : GraphList::Primary);
    Graphs.SelectItemById(itemId, true);
    Refresh();
}

void LstGraphView::CmWeights()
{
    // The message is posted and not handled at once, so the values are loaded again after this
    // command has finished.
    if (RunCritWeightDlg(this, Doc))
        Post(msg::WeightsChanged);
}

// The anchor.

void LstGraphView::CmAnchor()
{
    if (!Allows(Anchor))
        return;
    // Works as a switch, with -1 for no anchor. With the anchor at 3 and item 3 current it is
    // removed; with item 5 current it moves to 5.
    Graphs.SetAnchorItem(Graphs.GetAnchorItem() == Graphs.GetCurrentItem() ? -1 : Graphs.GetCurrentItem());
    Refresh();
}

void LstGraphView::CeAnchor(TCommandEnabler& enabler)
{
    // An anchor divides the list, which takes at least two items.
    enabler.Enable(Allows(Anchor) && Graphs.GetCurrentListCount() > 1);
    enabler.SetCheck(Graphs.GetAnchorItem() >= 0);
}

void LstGraphView::Moved()
{
    // Lets an existing anchor follow the current item, but does not set one where there is none.
    if (Graphs.GetAnchorItem() >= 0)
        Graphs.SetAnchorItem(Graphs.GetCurrentItem());
}

void LstGraphView::CmTrim()
{
    if (Graphs.GetAnchorItem() < 0 || BaseApp->UserYesNo(text::Trim) != control::Yes)
        return;
    bool inPlace = true;
    std::string path;
    // The warning comes when the dialog was confirmed and trimming failed; leaving the dialog
    // brings none.
    if (RunTrimListDlg(this, Doc, inPlace, path) && !Trim(inPlace, path))
        BaseApp->UserWarning(text::NotTrimmed);
    // Once the first question has been answered with yes, the anchor goes in every case, also
    // after a cancelled dialog or a failure.
    Graphs.SetAnchorItem(-1);
    Refresh();
}

bool LstGraphView::Trim(bool inPlace, const std::string& path)
{
    std::vector<tWSTEM0x01_tag> items;
    // Nothing is written until the items have been read and marked, so a failure in either step
    // leaves the list and the other file alone.
    if (!Doc.GetItemList(items) || !Graphs.MarkItemsToAnchor(items))
        return false;
    return inPlace ? Doc.SaveStemArrayPlaces(items) : Doc.SaveStemsToList(path, items);
}

// The text form. It follows afterwards: the graph may be in the middle of opening, or have got its command from it.

void LstGraphView::Changed()
{
    if (Graphs.GetSegmentMode())
        Moved(); // the anchor is drawn at the item that stands out
    // TextFormOpen counts as well as the wish for a form: a form that is no longer wanted needs
    // one more message to be closed.
    if (TextFormOpen || Graphs.WantsTextList())
        Post(FollowWithText);
}

void LstGraphView::FollowWithTextForm()
{
    // Gives null when there is no such view or it is of another class, and the code below treats
    // both alike.
    auto* form = dynamic_cast<LvwListTextGraph*>(Doc.QueryView(viewid::GraphText));
    if (Leaving || !Graphs.WantsTextList()) {
        // The graph comes to the front before the form closes, unless it is leaving itself.
        if (form && !Leaving)
            BringToFront();
        if (form)
            form->CloseQuietly();
        TextFormOpen = false;
        return;
    }
    // FindView is asked just when no form was there, so an existing form is used again.
    if (!form)
        form = dynamic_cast<LvwListTextGraph*>(Doc.FindView(viewid::GraphText));
    // Becomes false if no form could be had, and Changed then posts again while one is still
    // wanted.
    TextFormOpen = form;
    if (form)
        form->PostCommand(cmd::RefillGraphText);
}

void LstGraphView::CleanupWindow()
{
    // Goes through a copy, because closing a form can change the document's list of views during
    // the loop. The forms close before the base class cleans up, since they show this graph's
    // data.
    for (TView* view : std::vector(Doc.Views()))
        if (auto* form = dynamic_cast<LvwListTextGraph*>(view))
            form->CloseQuietly();
    LstViewOf::CleanupWindow();
}

// Making way.

void LstGraphView::Edit(uint32_t command, const ShownRecords& records)
{
    // Any command other than EditShownCriterion opens the item editor. Graph as the return mode
    // brings the person back here afterwards.
    if (command == cmd::EditShownCriterion)
        Route().ShowEditor(viewid::CriterionEditor, records.CriterionId, viewmode::Graph);
    else
        Route().ShowEditor(viewid::ItemEditor, records.Id, viewmode::Graph);
}

void LstGraphView::ShowNames()
{
    ShowListOrCriteria(OpenedWith.ReturnMode);
}

void LstGraphView::CmEndSeries()
{
    // A series whose sequence is done needs no question, since nothing would be cut short. Without
    // a running series the command does nothing.
    if (!Doc.SeriesRunning || (!Doc.SeqInfo.SeqDone && BaseApp->UserYesNo(text::EndSeries) != control::Yes))
        return;
    // The old value is kept and put back after EndSeries, so the silence covers this one call:
    // false becomes true for the call and is false again afterwards.
    const bool quiet = std::exchange(Doc.QuietAbort, true); // it has been asked
    EndSeries();
    Doc.QuietAbort = quiet;
    CloseByPerson();
}
