#include "app/common/views/bar_label_editor.h"

#include "app/common/commands.h"
#include "app/common/views/look_font.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "core/dialogs/controls/label_edit.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/richtext/font_sizes.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/notifications.h"
#include "records/poll_kind.h"

#include <numeric>
#include <utility>

namespace text {
constexpr uint32_t LabelsTooLong = 44020, LabelGuide = 49214, QuestionLabelGuide = 49215;
}
namespace topic {
constexpr uint32_t BarLabels = 8992300;
}

namespace {

constexpr int longestLabel = 100, fieldGap = 3;
constexpr size_t room = sizeof(tWCHOICE0x04_tag::BarLabels) - 1; // for all labels, each with its line end

} // namespace

BarLabelEditor::BarLabelEditor(PollingDoc& document, const ToolViews& views, std::unique_ptr<ScaledItems> items)
    : ToolView(document, views), Items(std::move(items)), Target(document.EditInfo)
{
    QueryId = viewid::GraphLabelEditor;
    SetHelpCtxId(topic::BarLabels);
    for (uint32_t bar = 0; bar < MostBars; ++bar)
        Fields.push_back(new ZtLabelEdit(this, FirstField + bar, longestLabel));
    Item.Id = Target.Id < 1 ? int16_t(-1) : Target.Id;
    if (!Load())
        NotOK();
}

bool BarLabelEditor::Find(TMessage& message)
{
    const bool fromField = message.What == TMessage::Kind::Notice && message.Id - FirstField < Graph.Bars.size();
    if (fromField && (message.Code == ZtLabelEdit::PreviousField || message.Code == ZtLabelEdit::NextField)) {
        const size_t count = Graph.Bars.size(), step = message.Code == ZtLabelEdit::NextField ? 1 : count - 1;
        ZtLabelEdit& next = *Fields[(message.Id - FirstField + step) % count];
        next.SetFocus();
        next.SetSelection(0, -1);
        return true;
    }

    using Self = BarLabelEditor;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::IsModified>(vn::IsDirty),
        OnView<Self, &Self::VnRevert>(vn::Revert),
        OnView<Self, &Self::ApplyLook>(vn::LookFeel),
        OnView<Self, &Self::VnDeleted>(vn::RecordDeleted),
        OnMessage<Self, &Self::Layout>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnCommand<Self, &Self::CmFinish>(cmd::SaveCloseView),
        OnCommand<Self, &Self::CmFill>(cmd::FillBarLabels),
        OnCommand<Self, &Self::CmMark, &Self::CeMark>(cmd::MarkCorrect),
        OnCommand<Self, &Self::CmClearMarks, &Self::CeClearMarks>(cmd::ClearCorrect),
        OnCommand<Self, &Self::CmFontSize>(cmd::FontSizeUp),
        OnCommand<Self, &Self::CmFontSize>(cmd::FontSizeDown),
        OnCommand<Self, &Self::CmShowSample>(cmd::LabelSample),
        OnCommand<Self, &Self::CmShowSample>(cmd::LabelSampleButton),
    };
    const bool hasCorrectOnes = Polling.GetToolTypeId() == tool::Question && Item.Choice.Kind != pollkind::MaximumKey;
    const uint32_t guide = hasCorrectOnes ? text::QuestionLabelGuide : text::LabelGuide;
    return Answer(table, *this, message) || AnswerGuide(message, guide) || ToolView::Find(message);
}

std::vector<uint32_t> BarLabelEditor::GetToolBarIds()
{
    return {cmd::SaveCloseView, 0, cmd::FileNotes, 0, cmd::FontSizeUp,
            cmd::FontSizeDown,  0, cmd::Advance,   0, cmd::LabelSampleButton};
}

std::span<const uint32_t> BarLabelEditor::DisabledCommands() const
{
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument, cmd::CloseDocument, cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::SaveAs,
        cmd::BackupTool,   cmd::RestoreTool,   cmd::ManageFiles,      cmd::ExportVotes,      cmd::Print,
        cmd::PrinterSetup, cmd::PrintPreview,  cmd::ManageMeetings,   cmd::Consolidate,      cmd::PrintLabels};
    return commands;
}

// The sample graph.

bool BarLabelEditor::Load()
{
    if (!Items->LoadOrMake(Item, Target))
        return false;

    const ScaledItems::Item shown = ShownQuestion(Item);
    const bool counts = Items->ShowsCounts();
    tWGRAPHSTATS0x01_tag statistics;
    simulateBars(statistics, shown.Choice);
    Graph.Flush();
    if (Items->HasText(shown))
        Graph.SetTitle(shown);
    Graph.SetAxisLabels(_MtgLabels.Labels[counts ? GraphLabel::Frequency : GraphLabel::Percent], "");
    Graph.SetUpBars(shown.Choice, statistics, counts, 0);
    Graph.Valid = true;
    if (Graph.Bars.size() <= MostBars)
        return !Graph.Bars.empty();
    BaseApp->UserInfo(Items->Texts.TooManyBars);
    Graph.Bars.resize(MostBars);
    return false;
}

void BarLabelEditor::SetupWindow()
{
    ToolView::SetupWindow();
    ShowLabels();
    ApplyLook();
}

void BarLabelEditor::Offer(size_t bar, const std::string& label)
{
    Fields[bar]->SetText(label);
    Offered[bar] = Fields[bar]->GetText();
}

void BarLabelEditor::ShowLabels()
{
    tWCHOICE0x04_tag untyped = ShownQuestion(Item).Choice;
    untyped.BarLabels = "";
    std::vector<std::string> answers = BarLabelsOf(untyped);
    answers.resize(Graph.Bars.size());
    Offered.assign(Graph.Bars.size(), "");
    for (size_t bar = 0; bar < Fields.size(); ++bar) {
        const bool used = bar < Graph.Bars.size();
        Fields[bar]->Show(used ? ShowAs::NoActivate : ShowAs::Hidden);
        Fields[bar]->Enable(used);
        if (!used)
            continue;
        // The field stands in for the drawn label, which keeps one line free for it.
        std::string label = std::exchange(Graph.Bars[bar].Label, std::string("M"));
        removeCntrlChars(label);
        removeCntrlChars(answers[bar]);
        Offer(bar, answers[bar]);
        Fields[bar]->SetText(label);
        Fields[bar]->SetSelection(0, Fields[bar]->HasFocus() ? -1 : 0);
    }
    Unchanged = Typed();
    FillDue = WereEmpty = _strcompact(Item.Choice.BarLabels).empty();
}

void BarLabelEditor::ApplyLook()
{
    const tWMTGLOOKFEEL0x05_tag& look = Polling.LookFeel;
    GraphBarScnColors colours;
    GraphBarScnFonts fonts;
    setupGraphingColors(colours, look.Colours);
    defaultGraphingFonts(fonts);
    Drawer.SetColorTable(_ScreenColors);
    Drawer.SetFontTable(look.Fonts);
    Drawer.SetDefaultColor(colours);
    Drawer.SetDefaultFonts(fonts);
    SetBackground(ScreenColor(look.Colours[lookcolor::ListGround]));
    for (ZtLabelEdit* field : Fields) {
        field->SetDefaultColor(colours.Labels, colours.Ground);
        field->SetDefaultFont(FontDescToLogFont(look.Fonts[fonts.Labels]));
    }
    Layout();
}

void BarLabelEditor::Layout()
{
    if (ClientRect().IsEmpty() || Unchanged.empty())
        return;
    Places = Drawer.GetEditArray(ClientRect(), Graph);
    for (size_t bar = 0; bar < Places.Labels.size(); ++bar) {
        TRect place = Places.Labels[bar];
        place.right -= fieldGap;
        Fields[bar]->MoveWindow(place);
    }
    Invalidate();
    if (std::exchange(FillDue, false))
        PostCommand(cmd::FillBarLabels); // once the window has the size that it keeps
}

void BarLabelEditor::Paint(TDC& dc, bool, const TRect&)
{
    Drawer.Draw(dc, ClientRect(), Graph);
    const TColor frame = ScreenColor(Polling.LookFeel.Colours[lookcolor::BarLabels]);
    for (size_t bar = 0; bar < Graph.Bars.size(); ++bar)
        dc.FrameRect(Fields[bar]->Bounds().Grown(1, 1), frame);
}

void BarLabelEditor::EvSetFocus()
{
    Fields.front()->SetFocus();
    Fields.front()->SetSelection(0, -1);
}

void BarLabelEditor::CmFill()
{
    tWCHOICE0x04_tag choice = ShownQuestion(Item).Choice;
    choice.BarLabels = "";
    std::vector<std::string> labels = BarLabelsOf(choice);
    labels.resize(Graph.Bars.size());
    const int fitting =
        Fields.front()->ClientRect().Width() / std::max(1, MetricsOf(Fields.front()->Font()).AverageWidth);
    const size_t limit = size_t(std::clamp(fitting, 1, longestLabel));
    for (size_t bar = 0; bar < labels.size(); ++bar) {
        removeCntrlChars(labels[bar]);
        Offer(bar, labels[bar].substr(0, limit));
        Fields[bar]->SetSelection(0, Fields[bar]->HasFocus() ? -1 : 0);
    }
}

void BarLabelEditor::CmFontSize(TMessage& command)
{
    if (!StepLookFont(Polling.LookFeel, lookfont::BarLabels, command.Id == cmd::FontSizeUp))
        return;
    Items->SaveBehaviors();
    Polling.NotifyViews(vn::LookFeel);
    VnCommit(true);
}

void BarLabelEditor::CmShowSample()
{
    Items->ShowVoteScreen(this, Item);
}

// Correct answers.

int BarLabelEditor::FocusedBar() const
{
    const auto found = std::ranges::find_if(Fields, &TWindow::HasFocus);
    return found == Fields.end() ? -1 : int(found - Fields.begin());
}

int16_t BarLabelEditor::CorrectKeys() const
{
    int keys = 0;
    for (int bar = 0; bar < int(Graph.Bars.size()); ++bar)
        keys |= Graph.GetArrowDn(bar) << (Graph.FirstKey + bar);
    return Items->CanBeCorrect(Item) ? int16_t(keys) : Item.Choice.CorrectKeys;
}

void BarLabelEditor::ToggleMark(int bar)
{
    if (bar < 0 || !Items->CanBeCorrect(Item))
        return;
    Graph.SetArrowDn(bar, !Graph.GetArrowDn(bar));
    Layout(); // marks need room above the bars
}

void BarLabelEditor::EvLButtonDblClk(TMouseEvent& event)
{
    const auto hit = std::ranges::find_if(Places.Bars, [&](const TRect& bar) { return bar.Contains(event.At); });
    if (hit != Places.Bars.end())
        ToggleMark(int(hit - Places.Bars.begin()));
}

void BarLabelEditor::CmClearMarks()
{
    for (GraphBar& bar : Graph.Bars)
        bar.Correct = false;
    Layout();
}

void BarLabelEditor::CeMark(TCommandEnabler& enabler)
{
    enabler.Enable(Items->CanBeCorrect(Item));
    enabler.SetCheck(FocusedBar() >= 0 && Graph.GetArrowDn(FocusedBar()));
}

void BarLabelEditor::CeClearMarks(TCommandEnabler& enabler)
{
    enabler.Enable(Items->CanBeCorrect(Item) && CorrectKeys() != 0);
}

// Saving and closing.

// What was left as it was offered follows its answer, whole. The bars of pairs stand for no answers.
std::vector<std::string> BarLabelEditor::Typed() const
{
    std::vector<std::string> labels;
    for (size_t bar = 0; bar < Graph.Bars.size(); ++bar)
        labels.push_back(Fields[bar]->GetText());
    if (Item.Choice.Kind == pollkind::PairedComparison && labels != Offered)
        return labels;
    for (size_t bar = 0; bar < labels.size(); ++bar)
        if (labels[bar] == Offered[bar])
            labels[bar].clear();
    return labels;
}

bool BarLabelEditor::IsModified()
{
    return !Discarded && (Typed() != Unchanged || CorrectKeys() != Item.Choice.CorrectKeys);
}

bool BarLabelEditor::Save()
{
    const std::vector<std::string> labels = Typed();
    const auto addLine = [](size_t sum, const std::string& label) { return sum + label.size() + 1; };
    if (const size_t needed = std::accumulate(labels.begin(), labels.end(), size_t(0), addLine); needed > room) {
        BaseApp->DoMessage(text::LabelsTooLong, MsgType::Warning, {needed - room});
        return false;
    }

    // An editor may have saved the item meanwhile.
    ScaledItems::Item item = Item;
    if (item.Id > 0 && !Items->Load(Item.Id, item))
        return false;
    setChoiceBarLabels(item.Choice, labels, 1, int(labels.size()));
    const bool marksChanged = Items->CanBeCorrect(item) && item.Choice.CorrectKeys != CorrectKeys();
    if (marksChanged) {
        item.Choice.CorrectKeys = CorrectKeys();
        item.Kind = item.Choice.Kind = item.Choice.CorrectKeys ? pollkind::CorrectAnswer : pollkind::LabelChoices;
        Items->StopSharing(item);
    }
    if (!Items->Save(item, Target.InsertBefore ? Side::Before : Side::After))
        return false;
    Item = item;
    Unchanged = labels;
    WereEmpty = false;
    if (marksChanged && Polling.DataExists())
        RecountGraphs(Polling);
    else if (ztbseview* graph = Polling.QueryView(viewid::Graph))
        graph->VnVariables(); // takes its texts anew
    return true;
}

bool BarLabelEditor::VnCommit(bool force)
{
    return (!force && !IsModified()) || Save();
}

// Only the labels: the editor from which they were opened is not done yet, and must not ask for its item's name.
void BarLabelEditor::CmFinish()
{
    if (VnCommit(false))
        CloseWindow();
}

bool BarLabelEditor::VnRevert(bool clear)
{
    if ((!clear || IsModified()) && Load()) {
        ShowLabels();
        Layout();
    }
    return true;
}

void BarLabelEditor::VnDeleted(int id)
{
    if (id != Item.Id)
        return;
    Discarded = true;
    CloseQuietly();
}

bool BarLabelEditor::VnCloseEditors(bool keep)
{
    if (keep || !VnCommit(false))
        return false;
    CloseQuietly();
    return true;
}

bool BarLabelEditor::AskSave()
{
    if (!IsModified())
        return true;
    BringToFront(); // which labels are meant?
    const uint32_t answer = BaseApp->UserConfirm(Items->Texts.SaveLabels);
    if (answer == control::Yes)
        return Save();
    const bool leavesNone = WereEmpty && Typed() != Unchanged;
    return Discarded =
               answer == control::No && (!leavesNone || BaseApp->UserYesNo(Items->Texts.NoLabels) == control::Yes);
}

bool BarLabelEditor::CanClose()
{
    if (!AskSave()) {
        StaysOpen();
        return false;
    }
    return ToolView::CanClose();
}

void BarLabelEditor::Advance()
{
    if (!VnCommit(false) || !Polling.CloseEditors(this))
        return;
    if (!Polling.QueryView(viewid::Polling))
        Route().StartPolling(OrderToPoll());
    else if (Polling.QueryView(viewid::Graph))
        CloseQuietly();
    else
        Route().ReturnToPolling(); // it is hidden behind an editor that has just closed
}
