/*
 * Shows the graph as a list of items, each with its figure in place of a bar. The data stays with
 * the graph's engine: Refill looks the graph up through the document, asks its engine for the
 * current values and rebuilds the list. Graph commands, letters and digits go to the graph first
 * and are followed by a Refill, while an item chosen in the list is reported back to the engine.
 * As long as there is a graph, closing is left to it as well.
 */
#include "app/list/views/lst_text_graph.h"

#include "app/common/commands.h"
#include "app/list/graph/lst_graph_engine.h"
#include "app/list/views/lst_graph_view.h"
#include "app/polling/commands.h"
#include "app/polling/graph/graph_view.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/richtext/sample_painters.h"
#include "core/util/meeting/screen_zoom.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screens/vote_painters.h"

namespace menu {
constexpr uint32_t Graph = 149, GraphPopup = 151;
}
namespace text {
constexpr uint32_t Caption = 18942;
}
namespace topic {
constexpr uint32_t Graphs = 8992100;
}

namespace {

// OutlineId ties the list control to its selection notice in Find.
constexpr uint32_t OutlineId = 102, OwnKeys = 156;
// Ten commands in a row stand for the digits 0 to 9, so their numbers must stay consecutive: 768
// is typed as '2'.
constexpr uint32_t FirstSubgroup = 766, LastSubgroup = 775;

// While there is a graph, these go to it before this view's own table is searched, so a table
// entry for one of them would not be reached.
constexpr uint32_t PassedOn[] = {cmd::GoHome,
                                 cmd::Advance,
                                 cmd::EndSeries,
                                 cmd::CloseToolView,
                                 cmd::PollAgain,
                                 cmd::GraphGrouping,
                                 cmd::GraphSubset,
                                 cmd::GraphDataSet,
                                 cmd::SortByList,
                                 cmd::SortAscending,
                                 cmd::SortDescending,
                                 cmd::GraphCycle,
                                 cmd::GraphSample,
                                 cmd::LstAverages,
                                 cmd::LstDistribution,
                                 cmd::LstSpread,
                                 cmd::LstByGroup,
                                 cmd::GraphCumulative,
                                 cmd::GraphParticipant,
                                 cmd::SetAnchor,
                                 cmd::TrimToAnchor,
                                 cmd::ChooseGraphCriteria,
                                 cmd::ChooseGraphWeights,
                                 cmd::ShowCompareList,
                                 cmd::ShowPrimaryList,
                                 cmd::ShowBothLists,
                                 cmd::SwapLists};

} // namespace

LvwListTextGraph::LvwListTextGraph(ListSetDocument& document) : LstBaseView(document), Items(this, OutlineId)
{
    SetMenus(menu::Graph, OwnKeys, menu::GraphPopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::Graphs);
    QueryId = viewid::GraphText;
    Items.SetCheckable(false);
}

std::vector<uint32_t> LvwListTextGraph::GetToolBarIds()
{
    return {cmd::FileNotes,  cmd::Print,        0, cmd::GraphLabels,      0,
            cmd::FontSizeUp, cmd::FontSizeDown, 0, cmd::Advance,          cmd::TurboQuestion,
            cmd::GoHome,     cmd::EndSeries,    0, cmd::PollingBehaviors, cmd::GraphBehaviors};
}

std::span<const uint32_t> LvwListTextGraph::DisabledCommands() const
{
    // Static because the returned span refers to it.
    static constexpr uint32_t disabled[] = {
        cmd::OpenDocument, cmd::CloseDocument, cmd::LoadToolTemplate, cmd::SaveToolTemplate,
        cmd::BackupTool,   cmd::ManageFiles,   cmd::MeetingVariables, cmd::ShowtimeModes,
        cmd::Consolidate,  cmd::SourceKeypads, cmd::SourceKeyboard,   cmd::SourceSimulation,
        cmd::DataBoxMenu,  cmd::ValueMenu,     cmd::ScaleMenu,        cmd::SaveCloseView};
    return disabled;
}

bool LvwListTextGraph::Find(TMessage& message)
{
    using Self = LvwListTextGraph;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnNotice<Self, &Self::ItemChosen>(OutlineId, notice::Selected),
        OnView<Self, &Self::VnItems>(vn::ItemsWritten),
        OnView<Self, &Self::VnLook>(vn::LookFeel),
        OnView<Self, &Self::VnBehaviours>(vn::Behaviors),
        OnCommand<Self, &Self::Refill>(cmd::RefillGraphText),
        OnCommand<Self, &Self::CmFontSize, &Self::CeFontSize>(cmd::FontSizeUp),
        OnCommand<Self, &Self::CmFontSize, &Self::CeFontSize>(cmd::FontSizeDown),
    };
    const bool isCommand = message.What == TMessage::Kind::Command;
    // Enablers are passed on along with commands, so the graph also decides whether its commands
    // are available. Without a graph, both take the ordinary way below.
    if ((isCommand || message.What == TMessage::Kind::Enabler) && std::ranges::count(PassedOn, message.Id) && Graph())
        return PassOn(message);
    // Needs the movement commands to be numbered without gaps from GraphFirst to GraphNextPage, as
    // CmMove does too.
    const bool moves = message.Id >= cmd::GraphFirst && message.Id <= cmd::GraphNextPage;
    if (isCommand && (moves || (message.Id >= FirstSubgroup && message.Id <= LastSubgroup))) {
        // A probe just asks whether the command would be answered: it gets true, but nothing may
        // move or be typed.
        if (!message.Probe)
            moves ? CmMove(message) : TypeInGraph(char('0' + message.Id - FirstSubgroup));
        return true;
    }
    return Answer(table, *this, message) || LstBaseView::Find(message);
}

// Letters choose an item and digits a subgroup, as in the graph.
bool LvwListTextGraph::PreProcessMsg(TMessage& message)
{
    if (message.What != TMessage::Kind::Message || message.Id != msg::KeyDown || !Graph())
        return LstBaseView::PreProcessMsg(message);
    // The cast holds because the test above lets nothing but key presses through.
    const TKeyEvent& pressed = *static_cast<TKeyEvent*>(message.Event);
    const bool digit = pressed.Key >= '0' && pressed.Key <= '9', letter = pressed.Key >= 'A' && pressed.Key <= 'Z';
    // F1 and Ctrl with a digit go on as whole key events, because a plain character could not
    // carry the key or the Ctrl state.
    if (pressed.Key == key::F1 || (digit && pressed.Ctrl))
        return PassOn(message);
    // Letters with Ctrl or Alt are left to the base class, so they are not mistaken for the choice
    // of an item.
    if (!(digit || letter) || pressed.Ctrl || pressed.Alt)
        return LstBaseView::PreProcessMsg(message);
    // The key code itself is the character, so a letter reaches the graph as a capital. Returning
    // true then marks the key as used.
    TypeInGraph(char(pressed.Key));
    return true;
}

void LvwListTextGraph::TypeInGraph(char character)
{
    TCharEvent typed{character};
    if (GraphView* graph = Graph())
        graph->SendEvent(msg::Char, typed);
    // The character may have changed the current item or subgroup in the graph, so the list is
    // read again.
    Refill();
}

bool LvwListTextGraph::PassOn(TMessage& message)
{
    // Callers must have checked that there is a graph; Find and PreProcessMsg both do.
    const bool answered = Graph()->Find(message);
    // Enablers and probes change nothing that is shown, so they need no refill. Closing is tested
    // after the call because the command may have started it.
    if (message.What != TMessage::Kind::Enabler && !message.Probe && !IsClosing())
        Refill();
    return answered;
}

GraphView* LvwListTextGraph::Graph() const
{
    // Looked up on each call and not kept, so no pointer is left over when the graph goes. The
    // result is null without a graph view, and callers must allow for that.
    return dynamic_cast<GraphView*>(Doc.QueryView(viewid::Graph));
}

LstGraphEngine* LvwListTextGraph::Engine() const
{
    return Graph() ? dynamic_cast<LstGraphEngine*>(&Graph()->Engine()) : nullptr;
}

void LvwListTextGraph::SetupWindow()
{
    // The base class sets up first, since both calls below work on the list control.
    LstBaseView::SetupWindow();
    VnLook();
    VnBehaviours();
}

// It is only another face of the graph: that one closes, and takes this along.
bool LvwListTextGraph::PersonCloses()
{
    GraphView* graph = Graph();
    if (graph)
        graph->PostCommand(cmd::CloseToolView);
    // False keeps this window open until the graph takes it along. Without a graph nothing else
    // would close it, so it may go by itself.
    return !graph;
}

void LvwListTextGraph::CleanupWindow()
{
    // Posted and not sent, so the graph deals with it later and not in the middle of this cleanup.
    if (GraphView* graph = Graph())
        graph->Post(msg::GraphTextClosed);
    LstBaseView::CleanupWindow();
}

// What it shows.

PostFixItem LvwListTextGraph::ValueOf(const tWGRAPHVALUES_tag& value, const LstGraphEngine& engine) const
{
    // The same column index serves for spreads and averages.
    const size_t column = size_t(engine.GetSliceChoice());
    if (engine.GetDisplayType() == displaytype::Spread)
        return {.Color = Doc.LookFeel.Colours[lookcolor::Bars],
                .Text = SpreadFigure(value.Spreads[column], engine.Settings().Measure)};
    // Band 0 means no band and gives the ordinary bar colour. Bands count from 1 but their colours
    // from FirstBand, so band 3 takes FirstBand + 2.
    const int band = BandOf(value.Averages[column], value.Bands);
    return {.Color = Doc.LookFeel.Colours[band ? lookcolor::FirstBand + band - 1 : lookcolor::Bars],
            .Text = AverageFigure(value.Averages[column])};
}

void LvwListTextGraph::Refill()
{
    LstGraphEngine* engine = Engine();
    if (engine && !engine->WantsTextList())
        return; // the graph is about to close it
    StemRecordContainer all;
    std::vector<tWSTEM0x01_tag> items;
    std::vector<PostFixItem> values;
    // If there is no engine or a load fails, both vectors stay empty and the list is loaded
    // without lines.
    if (engine && engine->LoadCurrentRecords() && Doc.LoadStemRecords(all)) {
        for (const tWGRAPHVALUES_tag& value : engine->GetCurrentList()) {
            const tWSTEM0x01_tag* item = all.Find(value.ItemId);
            // Values are skipped when their item is not among the document's records or lies
            // outside the chosen subset.
            if (!item || !engine->IsItemInSubset(value))
                continue;
            // Item and value are added together, so both vectors keep the same length and order.
            // The substituted text goes into the new element and leaves the loaded record as it
            // was.
            subVar(*item, items.emplace_back());
            values.push_back(ValueOf(value, *engine));
        }
        const int type = engine->GetDisplayType();
        GraphTitle = engine->PageTitle(type);
        LeftText = engine->SubsetLabel(Doc);
        // Without a subset the left side names the criterion, except in cumulative displays, where
        // it stays empty.
        if (LeftText.empty() && !IsCumulativeDisplay(type))
            LeftText = engine->CurrentRecords().Choice.Name.Str();
        RightText = engine->GroupLabel();
    }
    // The lines must be loaded before one can be selected by its record id; -1 stands for no
    // engine.
    Items.LoadItems(items, values);
    Items.SetEnableArrow(engine && engine->GetAnchorItem() >= 0);
    Items.SelAtRecId(engine ? engine->GetCurrentItemId() : -1);
    Invalidate();
}

// The anchor moves with the current item, as it does in the graph.
void LvwListTextGraph::ItemChosen()
{
    LstGraphEngine* engine = Engine();
    const TNode* node = Items.GetSelectedNode();
    // The anchor is moved if the engine accepts the item and an anchor was already set. Choosing
    // an item therefore never creates one.
    if (engine && node && engine->SelectItemById(node->GetRecId(), true) && engine->GetAnchorItem() >= 0)
        engine->SetAnchorItem(engine->GetCurrentItem());
}

void LvwListTextGraph::CmMove(TMessage& message)
{
    // The order must match the command numbers: GraphFirst gives Home and GraphFirst + 1 gives Up.
    // Find checks the range before calling, which keeps the index within the table.
    static constexpr int keys[] = {key::Home, key::Up, key::Down, key::End, key::PageUp, key::PageDown};
    TKeyEvent pressed{.Key = keys[message.Id - cmd::GraphFirst]};
    // The list moves as if the key had been pressed in it, and the selection it reports comes back
    // through ItemChosen.
    Items.SendEvent(msg::KeyDown, pressed);
}

// How it looks.

bool LvwListTextGraph::VnLook()
{
    ListScnColors colors;
    setupListColors(colors, Doc.LookFeel.Colours);
    SetBackground(ScreenColor(colors.Ground));
    // Taken afresh from the document, so a size set with the font commands lasts until the look is
    // next applied.
    ItemFont = Doc.LookFeel.Fonts[lookfont::ListItems];
    Items.SetDefaultColor({colors.Pictures, colors.Items, colors.Ground});
    Items.SetDefaultFont(ItemFont);
    Refill();
    return true;
}

bool LvwListTextGraph::VnBehaviours()
{
    Items.SetLocks(stdLockSetForList(Behaviors.ItemViewFlagB != 0));
    Items.SetNodeViewProp(Doc.GetOutlineViewProps());
    // The list is fitted again here, so new behaviours take effect without a change of window
    // size.
    EvSize();
    PostCommand(cmd::RefillGraphText); // when the graph has taken them, too
    return true;
}

void LvwListTextGraph::CeFontSize(TCommandEnabler& enabler)
{
    enabler.Enable(Behaviors.ItemViewFlagB > 0 && Items.GetSelectedNode());
}

void LvwListTextGraph::CmFontSize(TMessage& message)
{
    const auto step = message.Id == cmd::FontSizeUp ? LargerFontSize : SmallerFontSize;
    // A result of 0 leaves the font alone. The new size goes into this view's copy and not into
    // the document's fonts.
    if (const int points = step(ItemFont.Size, SizeUnit::Points)) {
        ItemFont.Size = int16_t(points);
        Items.SetDefaultFont(ItemFont);
    }
}

void LvwListTextGraph::EvSize()
{
    Items.SetBounds(Layout().List);
    // The title and side texts are placed around the list, so they must be painted again when it
    // moves.
    Invalidate();
}

void LvwListTextGraph::Paint(TDC& dc, bool, const TRect&)
{
    ListScnColors colors;
    setupListColors(colors, Doc.LookFeel.Colours);
    const ScreenTables tables(Doc.LookFeel.Fonts, _ScreenColors);
    const ScreenInk ink(tables, false);
    const ListLayout layout = Layout();
    dc.FillRect(layout.TitleGround, ink.Ground(colors.TitleGround));
    dc.FillRect(layout.Line, ink.Text(colors.Lines));
    if (!layout.Title.IsEmpty()) {
        SpcShowTitle title;
        ink.Prepare(title, colors.Title, lookfont::ListTitle);
        title.DrawText(dc, GraphTitle, layout.Title);
    }

    ScreenFont beside = ink.Sized(lookfont::AxisLabel);
    // Shrinks the font until one line fits the strip between frame and list. With the list at 40
    // and a frame of 4, the line may be 36 high. The loop also ends when Shrink can go no further.
    while (beside.LineHeight() > layout.List.left - ScreenFrameWidth && beside.Shrink()) {
    }
    TFont turned = beside.Font();
    turned.Turn = 900;
    dc.SetFont(turned);
    dc.SetTextColor(ink.Text(Doc.LookFeel.Colours[lookcolor::AxisLabel]));
    const int margin = (layout.List.left - ScreenFrameWidth - beside.LineHeight()) / 2;
    PaintBeside(dc, LeftText, ScreenFrameWidth + margin);
    PaintBeside(dc, RightText, layout.List.right + margin);
    // Drawn last so that the fills and texts cannot cover the frame.
    DrawScreenFrame(dc, ClientRect(), ink.Text(colors.Lines));
}

void LvwListTextGraph::PaintBeside(TDC& dc, std::string_view text, int left) const
{
    const TRect list = Layout().List;
    // The turned text runs upwards, so it starts half its length below the middle of the list. For
    // a list from 100 to 500 and a text 80 long, it starts at (600 + 80) / 2 = 340 and ends at
    // 260, centred on 300.
    dc.TextOut({left, (list.top + list.bottom + dc.TextExtent(text).cx) / 2}, text);
}
