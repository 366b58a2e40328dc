// The keys and commands of the graph view.

#include "app/polling/commands.h"
#include "app/polling/graph/graph_view.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "core/util/meeting/item_letters.h"
#include "info/settings/subsets/subset_sheet.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/notifications.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t GraphGuide = 49203;
}

namespace {

struct Needs
{
    uint32_t First, Last;
    GraphCommands Group;
};
constexpr Needs CommandGroups[] = {
    {cmd::EditShownItem, cmd::EditShownItem, GraphCommands::EditItem},
    {cmd::EditShownCriterion, cmd::EditShownCriterion, GraphCommands::EditCriterion},
    {cmd::EditShownQuestion, cmd::EditShownGroup, GraphCommands::EditItem},
    {cmd::GraphLabels, cmd::GraphLabels, GraphCommands::Labels},
    {cmd::GraphPreviousPage, cmd::GraphNextPage, GraphCommands::Pages},
    {cmd::GraphSegment, cmd::GraphSegment, GraphCommands::Segment},
    {cmd::GraphGrouping, cmd::GraphGrouping, GraphCommands::Slicing},
    {cmd::ValueMenu, cmd::ShowCounts, GraphCommands::Values},
    {cmd::SortMenu, cmd::SortAscending, GraphCommands::Sorting},
    {cmd::DataBoxMenu, cmd::ToggleDataBox, GraphCommands::DataBox},
    {cmd::GraphSample, cmd::GraphSample, GraphCommands::Sample},
    {cmd::GraphCumulative, cmd::GraphCumulative, GraphCommands::Cumulative},
    {cmd::GraphParticipant, cmd::GraphParticipant, GraphCommands::Participant},
};

// 0 for another command.
int TypeOf(uint32_t command)
{
    return command >= cmd::LstAverages && command <= cmd::QstByGroup ? int(command - cmd::LstAverages) / 2 + 1 : 0;
}

} // namespace

std::vector<uint32_t> GraphView::GetToolBarIds()
{
    return {cmd::FileNotes,        cmd::Print,         0,           cmd::GraphLabels, 0,
            cmd::Advance,          cmd::TurboQuestion, cmd::GoHome, cmd::EndSeries,   0,
            cmd::PollingBehaviors, cmd::GraphBehaviors};
}

std::span<const uint32_t> GraphView::DisabledCommands() const
{
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,  cmd::CloseDocument,  cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::MeetingVariables,
        cmd::SourceKeypads, cmd::SourceKeyboard, cmd::SourceSimulation, cmd::EditTitle,        cmd::EditVotes};
    return commands;
}

bool GraphView::Find(TMessage& message)
{
    using Self = GraphView;
    static constexpr TResponse<Self> events[] = {
        OnMessage<Self, &Self::EvChar>(msg::Char),         OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
        OnMessage<Self, &Self::EvSize>(msg::Size),         OnMessage<Self, &Self::EvRebuild>(msg::RebuildGraphs),
        OnView<Self, &Self::VnBehaviours>(vn::Behaviors),  OnView<Self, &Self::VnLook>(vn::LookFeel),
        OnCommand<Self, &Self::CmNothing>(cmd::ShowGraph),
    };
    // Each of these is greyed and checked by the two functions below, and the graph is drawn anew after it.
    static constexpr TResponse<Self> commands[] = {
        OnCommand<Self, &Self::CmType>(cmd::QstAverages),
        OnCommand<Self, &Self::CmType>(cmd::QstDistribution),
        OnCommand<Self, &Self::CmType>(cmd::QstSpread),
        OnCommand<Self, &Self::CmType>(cmd::QstByGroup),
        OnCommand<Self, &Self::CmType>(cmd::LstAverages),
        OnCommand<Self, &Self::CmType>(cmd::LstDistribution),
        OnCommand<Self, &Self::CmType>(cmd::LstSpread),
        OnCommand<Self, &Self::CmType>(cmd::LstByGroup),
        OnCommand<Self, &Self::CmCumulative>(cmd::GraphCumulative),
        OnCommand<Self, &Self::CmMove>(cmd::GraphFirst),
        OnCommand<Self, &Self::CmMove>(cmd::GraphPrevious),
        OnCommand<Self, &Self::CmMove>(cmd::GraphNext),
        OnCommand<Self, &Self::CmMove>(cmd::GraphLast),
        OnCommand<Self, &Self::CmMove>(cmd::GraphPreviousPage),
        OnCommand<Self, &Self::CmMove>(cmd::GraphNextPage),
        OnCommand<Self, &Self::CmSegment>(cmd::GraphSegment),
        OnCommand<Self, &Self::CmNothing>(cmd::SortMenu),
        OnCommand<Self, &Self::CmSort>(cmd::SortByList),
        OnCommand<Self, &Self::CmSort>(cmd::SortDescending),
        OnCommand<Self, &Self::CmSort>(cmd::SortAscending),
        OnCommand<Self, &Self::CmCycle>(cmd::GraphCycle),
        OnCommand<Self, &Self::CmNothing>(cmd::ValueMenu),
        OnCommand<Self, &Self::CmValues>(cmd::ShowPercentages),
        OnCommand<Self, &Self::CmValues>(cmd::ShowCounts),
        OnCommand<Self, &Self::CmForm>(cmd::ShowBars),
        OnCommand<Self, &Self::CmForm>(cmd::ShowTextForm),
        OnCommand<Self, &Self::CmForm>(cmd::ToggleTextForm),
        OnCommand<Self, &Self::CmNothing>(cmd::DataBoxMenu),
        OnCommand<Self, &Self::CmDataBox>(cmd::ShowDataBox),
        OnCommand<Self, &Self::CmDataBox>(cmd::HideDataBox),
        OnCommand<Self, &Self::CmDataBox>(cmd::ToggleDataBox),
        OnCommand<Self, &Self::CmSubset>(cmd::GraphSubset),
        OnCommand<Self, &Self::CmGrouping>(cmd::GraphGrouping),
        OnCommand<Self, &Self::CmDataSet>(cmd::GraphDataSet),
        OnCommand<Self, &Self::CmRecount>(cmd::GraphRecount),
        OnCommand<Self, &Self::CmLabels>(cmd::GraphLabels),
        OnCommand<Self, &Self::ShowSample>(cmd::GraphSample),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownItem),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownCriterion),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownQuestion),
        OnCommand<Self, &Self::CmEdit>(cmd::EditShownGroup),
        OnCommand<Self, &Self::CmParticipant>(cmd::GraphParticipant),
        OnCommand<Self, &Self::CmOtherParticipant>(cmd::NextScreen),
        OnCommand<Self, &Self::CmOtherParticipant>(cmd::PreviousScreen),
        OnCommand<Self, &Self::CmPollAgain>(cmd::PollAgain),
        OnCommand<Self, &Self::CmEndSeries>(cmd::EndSeries),
    };
    const bool asks = message.What == TMessage::Kind::Enabler;
    TMessage probe = {.What = TMessage::Kind::Command, .Id = message.Id, .Probe = true};
    if ((!asks && message.What != TMessage::Kind::Command) || !Answer(commands, *this, probe))
        return Answer(events, *this, message) || AnswerGuide(message, text::GraphGuide) || ToolView::Find(message);
    if (AnswerListed(message) || message.Probe)
        return true;
    if (asks)
        CeAllowed(*static_cast<TCommandEnabler*>(message.Event));
    else if (IsAllowed(message.Id) && Answer(commands, *this, message) && !Leaving)
        Refresh();
    return true;
}

bool GraphView::IsAllowed(uint32_t command)
{
    for (const Needs& row : CommandGroups)
        if (command >= row.First && command <= row.Last && !Allows(row.Group))
            return false;
    const GraphEngine& engine = Engine();
    switch (command) {
    case cmd::GraphPreviousPage:
        return engine.GetCurrentPage() > 0;
    case cmd::GraphNextPage:
        return engine.GetCurrentPage() < engine.GetPageCount() - 1;
    case cmd::ShowBars:
    case cmd::ShowTextForm:
    case cmd::ToggleTextForm:
        return engine.GetDisplayType() == displaytype::Distribution && !engine.ShowsBoth();
    case cmd::QstByGroup:
    case cmd::LstByGroup:
        return engine.GetSliceState() != SliceState::Refuse;
    case cmd::NextScreen:
    case cmd::PreviousScreen:
        return IsParticipantDisplay(engine.GetDisplayType());
    case cmd::GraphSubset:
        return Polling.FindSubsets();
    case cmd::GraphDataSet:
        return !Polling.SeriesRunning || Polling.SeqInfo.SeqDone;
    case cmd::EndSeries:
        return Polling.SeriesRunning;
    default:
        return true;
    }
}

std::optional<bool> GraphView::IsChecked(uint32_t command)
{
    const GraphSettings& set = Engine().Settings();
    if (const int type = TypeOf(command))
        return set.DisplayType == type;
    switch (command) {
    case cmd::GraphParticipant:
        return IsParticipantDisplay(set.DisplayType);
    case cmd::GraphCumulative:
        return IsCumulativeDisplay(set.DisplayType) || set.DisplayType == displaytype::CorrectByGroup;
    case cmd::GraphSegment:
        return set.Segment;
    case cmd::SortByList:
    case cmd::SortDescending:
    case cmd::SortAscending:
        return int(set.Order) == int(command - cmd::SortByList);
    case cmd::ShowPercentages:
    case cmd::ShowCounts:
        return set.Counts == (command == cmd::ShowCounts);
    case cmd::ShowBars:
    case cmd::ShowTextForm:
    case cmd::ToggleTextForm:
        return (set.ValueMode == valuemode::TextForm) == (command != cmd::ShowBars);
    case cmd::ShowDataBox:
    case cmd::HideDataBox:
    case cmd::ToggleDataBox:
        return set.DataBox == (command != cmd::HideDataBox);
    default:
        return std::nullopt;
    }
}

void GraphView::CeAllowed(TCommandEnabler& enabler)
{
    enabler.Enable(IsAllowed(enabler.Id));
    if (const std::optional<bool> checked = IsChecked(enabler.Id))
        enabler.SetCheck(*checked);
}

// Keys.

void GraphView::EvKeyDown(TKeyEvent& event)
{
    if (event.Ctrl && event.Key >= '0' && event.Key <= '9')
        Family = char(event.Key);
    else if (event.Key != key::F1)
        DefaultProcessing();
    else if (event.Shift)
        BaseApp->HelpDisplay({.Topic = HelpOfType() ? HelpOfType() : GetHelpCtxId()}, ZtHelpManager::Place::HelpWindow);
    else
        HelpKey(event);
}

void GraphView::HelpKey(const TKeyEvent&)
{
    SetDisplay(displaytype::Averages);
}

void GraphView::EvChar(TCharEvent& event)
{
    const char typed = host::UpperChar(event.Char);
    if (typed >= 'A' && typed <= 'Z')
        OnLetter(typed);
    else if (typed >= '0' && typed <= '9')
        OnDigit(typed - '0');
    Family = 0;
    Refresh();
}

void GraphView::OnLetter(char letter)
{
    GraphEngine& engine = Engine();
    const int before = engine.GetCurrentItem();
    const int place = getGraphNumber(Family ? Family : getFamilyPrefix(std::max(before, 0)), letter);
    if (!GoToLetter(place) || !Allows(GraphCommands::Segment))
        return;
    if (place == before && engine.GetSegmentMode())
        SetDisplay(displaytype::Distribution);
    else
        engine.SetSegmentMode(true);
}

void GraphView::OnDigit(int choice)
{
    GraphEngine& engine = Engine();
    const SliceState state = Allows(GraphCommands::Slicing) ? engine.GetSliceChoiceState(choice) : SliceState::Refuse;
    const bool shown = engine.GetDisplayType() == displaytype::Distribution && engine.GetSliceChoice() == choice;
    if (state == SliceState::Refuse || (state == SliceState::Ask && !shown && !ConfirmsSmallSubgroup()))
        return;
    if (engine.SetSliceChoice(choice) && engine.GetDisplayType() == displaytype::ByGroup)
        SetDisplay(displaytype::Distribution);
}

// What the graph shows.

bool GraphView::SetDisplay(int type)
{
    const int shown = Engine().GetDisplayType();
    if (ShowsSubgroups(type) && !CheckSlices(ShowsSubgroups(shown)))
        return false;
    Engine().SetSegmentMode(false);
    const bool taken = Engine().SetDisplayType(type);
    Refresh();
    return taken;
}

void GraphView::CmType(TMessage& message)
{
    SetDisplay(TypeOf(message.Id));
}

int GraphView::CumulativePartner()
{
    switch (Engine().GetDisplayType()) {
    case displaytype::Averages:
        return displaytype::Cumulative;
    case displaytype::Cumulative:
        return displaytype::Averages;
    case displaytype::ByGroup:
        return displaytype::CumulativeByGroup;
    default:
        return displaytype::ByGroup;
    }
}

void GraphView::CmCumulative()
{
    SetDisplay(CumulativePartner());
}

void GraphView::CmMove(TMessage& message)
{
    static constexpr bool (GraphEngine::*moves[])() = {&GraphEngine::GoFirst,        &GraphEngine::GoPrevious,
                                                       &GraphEngine::GoNext,         &GraphEngine::GoLast,
                                                       &GraphEngine::GoPreviousPage, &GraphEngine::GoNextPage};
    const auto move = moves[message.Id - cmd::GraphFirst];
    GraphEngine& engine = Engine();
    if ((engine.*move)() && (message.Id == cmd::GraphPrevious || message.Id == cmd::GraphNext))
        Moved();
}

void GraphView::CmSegment()
{
    Engine().SetSegmentMode(!Engine().GetSegmentMode());
}

void GraphView::CmSort(TMessage& message)
{
    Engine().SortLists(SortOrder(message.Id - cmd::SortByList));
}

void GraphView::CmCycle()
{
    constexpr uint32_t Orders = 3;
    const GraphSettings& set = Engine().Settings();
    if (set.DisplayType == displaytype::Distribution || set.DisplayType == displaytype::ByGroup)
        SendCommand(set.Counts ? cmd::ShowPercentages : cmd::ShowCounts);
    else
        SendCommand(cmd::SortByList + (uint32_t(set.Order) + 1) % Orders);
}

void GraphView::CmValues(TMessage& message)
{
    Applied.Counts = message.Id == cmd::ShowCounts;
    Engine().SetDisplayFlag(Applied.Counts);
    KeepBehaviours(Applied.Counts, Applied.ValueMode);
}

void GraphView::CmForm(TMessage& message)
{
    const bool isText = Engine().Settings().ValueMode == valuemode::TextForm;
    const bool text = message.Id == cmd::ToggleTextForm ? !isText : message.Id == cmd::ShowTextForm;
    Applied.ValueMode = text ? valuemode::TextForm : valuemode::Values;
    Engine().SetValueMode(Applied.ValueMode);
    KeepBehaviours(Applied.Counts, Applied.ValueMode);
}

void GraphView::CmDataBox(TMessage& message)
{
    const bool isOn = Engine().Settings().DataBox;
    Engine().SetDataFlag(message.Id == cmd::ToggleDataBox ? !isOn : message.Id == cmd::ShowDataBox);
}

// Which votes it shows.

void GraphView::CmSubset()
{
    GraphEngine& engine = Engine();
    int subset = engine.Settings().Subset;
    if (!RunSubsetFilter(this, Polling, subset))
        return;
    engine.SetSegmentMode(false);
    engine.SetSubset(subset);
    if (!engine.IsCurrentInSubset())
        engine.GoFirst();
}

void GraphView::CmGrouping()
{
    const DocLoan loan = Polling.AlignGroupToDataSet(false) ? Polling.LendAlignedGroup() : DocLoan();
    if (auto* groups = loan.As<SlicingGroups>())
        groups->ChooseSlicingGroup(*this, Polling.GroupId);
    else if (BaseApp->UserYesNo(Texts().NoGroups) == control::Yes)
        Post(msg::RebuildGraphs, -1);
}

void GraphView::CmDataSet()
{
    CloseFinishedPoll();
    const int16_t groupId = Polling.GroupId;
    if (RunDataSets(this, Polling))
        Reload(groupId > 0 && Polling.AlignGroupToDataSet(true) ? groupId : -1);
}

void GraphView::CmLabels()
{
    ShownRecords shown;
    if (!LoadCurrent(shown) || !AllowAccess(eAccessLevel::Author))
        return;
    if (shown.CriterionId >= 0)
        Polling.SeqInfo.PollItemId = int16_t(shown.Id); // whose bars the editor shows
    if (!Polling.FindView(viewid::GraphLabelEditor, shown.CriterionId >= 0 ? shown.CriterionId : shown.Id))
        BaseApp->SysError(Texts().NoLabelEditor);
}

// One participant.

bool GraphView::ChooseParticipant(ParSelection::Step step)
{
    GraphEngine& engine = Engine();
    if (engine.GetParticipantCount() == 0 && !engine.LoadParticipants())
        return false;
    const tWPARTICIPANT0x02_tag* current = engine.GetCurrentParticipant();
    ParSelection selection = {current ? int(current->Id) : -1, engine.AskForParticipant, step};
    if (!ParSelectionDialog(this, engine.GetParticipantRecords(), selection))
        return false;
    engine.AskForParticipant = selection.Ask;
    return engine.SelectParticipant(selection.Id);
}

void GraphView::ShowParticipant()
{
    const bool loaded = Engine().LoadParticipantValues();
    if (!loaded || !IsParticipantDisplay(Engine().GetDisplayType()))
        SetDisplay(loaded ? displaytype::Participant : displaytype::Averages);
}

void GraphView::CmParticipant()
{
    if (IsParticipantDisplay(Engine().GetDisplayType())) {
        SetDisplay(displaytype::Averages);
        return;
    }
    Engine().AskForParticipant = true;
    if (ChooseParticipant(ParSelection::Step::Keep))
        ShowParticipant();
}

void GraphView::CmOtherParticipant(TMessage& message)
{
    GraphEngine& engine = Engine();
    const bool next = message.Id == cmd::NextScreen;
    const bool moved = engine.AskForParticipant
                           ? ChooseParticipant(next ? ParSelection::Step::Next : ParSelection::Step::Previous)
                       : next ? engine.NextParticipant() || engine.FirstParticipant()
                              : engine.PreviousParticipant() || engine.LastParticipant();
    if (moved)
        ShowParticipant();
}
