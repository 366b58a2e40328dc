#include "app/common/views/vote_grid_view.h"

#include "app/common/data/vote_store.h"
#include "app/common/views/scaled_items.h"
#include "app/polling/commands.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/grid/grid_pane.h"
#include "core/grid/grid_wnd.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "records/poll_kind.h"

#include <cstdlib>

namespace topic {
constexpr uint32_t VoteGrid = 8992040;
}

namespace {

constexpr uint32_t gridId = 101;
constexpr int rowHeight = 18, columnWidth = 70, namesWidth = 105;

std::string CellText(int16_t vote, const VoteValInfo& keys)
{
    if (vote < 0)
        return {};
    return IsAbstention(vote, keys.Abstain, {keys.Min, keys.Max}) ? "A" : std::to_string(vote);
}

int16_t CellVote(const std::string& text, const VoteValInfo& keys)
{
    if (text.empty())
        return NoVote;
    return int16_t(text[0] == 'A' || text[0] == 'a' ? getAbstainKey(keys.Abstain) : std::atoi(text.c_str()));
}

// A to Z, then 2A to 2Z, and so on.
std::string ColumnName(int column)
{
    constexpr int letters = 26;
    return (column < letters ? "" : std::to_string(column / letters + 1)) + char('A' + column % letters);
}

} // namespace

VoteValInfo KeysOfVotes(const tWCHOICE0x04_tag& choice)
{
    const KeyRange keys =
        choice.Kind == pollkind::PairedComparison ? getMinMaxKeyCompareDualGraph() : getMinMaxKey(choice);
    return {choice.AbstainMode, keys.Low, keys.High};
}

VoteGridView::VoteGridView(PollingDoc& document, uint32_t saveQuestion)
    : ztbseview(document), Polling(document), Tables(new GridWnd(this, {0, 0, 10, 10}, gridId)),
      SaveQuestion(saveQuestion)
{
    QueryId = viewid::VoteGrid;
    SetHelpCtxId(topic::VoteGrid);
    if (!document.AlignRosterToDataSet())
        NotOK();
}

bool VoteGridView::Find(TMessage& message)
{
    using Self = VoteGridView;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::IsDirty>(vn::IsDirty),
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvVoteRange>(msg::GridVoteRange),
        OnCommand<Self, &Self::CmClose>(cmd::CloseToolView),
        OnCommand<Self, &Self::CmDataSet>(cmd::GraphDataSet),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::OpenDocument),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::LoadToolTemplate),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::SaveToolTemplate),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::BackupTool),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::ManageFiles),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::Print),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::PrinterSetup),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::PrintPreview),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::ManageMeetings),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::MeetingVariables),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::ShowtimeModes),
        OnEnable<Self, &Self::ceDisableMenu>(cmd::Consolidate),
    };
    return Answer(table, *this, message) || ztbseview::Find(message);
}

std::vector<uint32_t> VoteGridView::GetToolBarIds()
{
    return {cmd::Save, cmd::SaveCloseView};
}

void VoteGridView::SetupWindow()
{
    ztbseview::SetupWindow();
    EvSize();
    Fill();
}

void VoteGridView::EvSize()
{
    Tables->SetBounds(ClientRect());
}

void VoteGridView::EvSetFocus()
{
    LookForPurge();
    Tables->SetFocus();
}

void VoteGridView::EvActivate()
{
    ztbseview::EvActivate();
    LookForPurge();
}

// The tables.

VoteGridView::Records VoteGridView::StoredRecords()
{
    return VoteStore(Polling).LoadHeaders();
}

void VoteGridView::LookForPurge()
{
    if (!IsDirty() && (DataSet != Polling.GetDataSet() || !std::ranges::equal(StoredRecords(), Known, isEqual)))
        Fill();
}

void VoteGridView::Fill()
{
    ZTWaitCursor wait;
    Discarded = false;
    const bool inFront = Polling.Manager.GetActiveView() == this;
    Tables->DeleteAll();
    DataSet = Polling.GetDataSet();
    Known = StoredRecords();
    const bool hasVotes = Polling.DataExists() && Polling.AlignRosterToDataSet();
    Sheets = hasVotes ? LoadSheets() : std::vector<VoteSheet>();
    for (const VoteSheet& sheet : Sheets) {
        Tables->AddGrid(sheet.Name, sheet.Id);
        FillPane(*Tables->GetGrid(Tables->GetGridCount() - 1), sheet);
    }
    Tables->SetCurGrid(0);
    Tables->ClearDirty();
    // Just after a box the focus is nowhere, and the table that goes hands it to another window.
    if (inFront) {
        BringToFront();
        Tables->SetFocus();
    }
}

void VoteGridView::FillPane(GridPane& pane, const VoteSheet& sheet)
{
    const int rows = std::min(Polling.GetRosterCount(), sheet.Votes.Rows());
    pane.GetControl<GridVoteEditEx>(CellType::AskedVote)->SetViewPtr(this);
    pane.DeferLayout(true);
    pane.SetRowHdrWidth(namesWidth);
    for (int row = 0; row < rows; ++row)
        pane.AddRow(row, "Anonymous " + std::to_string(row + 1), rowHeight);
    for (int column = 0; column < sheet.Votes.Cols(); ++column) {
        const VoteValInfo& keys = sheet.Keys[size_t(column)];
        pane.AddCol(column, ColumnName(column), columnWidth, CellType::AskedVote,
                    sheet.Votes.GetColHeaders()[size_t(column)].ItemId);
        for (int row = 0; row < rows; ++row)
            if (const int16_t vote = sheet.Votes.At(row, column); vote >= 0)
                pane.SetData({GridColumn(column), GridRow(row)}, CellText(vote, keys));
    }
    pane.DeferLayout(false);
}

bool VoteGridView::EvVoteRange(uintptr_t cell, intptr_t editor)
{
    const size_t column = size_t(reinterpret_cast<const CellItem*>(cell)->Place.Column);
    for (size_t i = 0; i < Sheets.size(); ++i)
        if (Tables->GetGrid(int(i)) == Tables->GetCurGrid()) {
            reinterpret_cast<GridVoteEdit*>(editor)->SetVoteValInfo(Sheets[i].Keys[column]);
            return true;
        }
    return false;
}

// Saving and closing.

bool VoteGridView::IsDirty()
{
    return !Discarded && Tables->IsDirty();
}

bool VoteGridView::SaveChanged()
{
    bool saved = true;
    const Records stored = StoredRecords();
    const auto isPurged = [&](const tWQMDDATARECORDHEADER0x01_tag& record) {
        const auto isThis = [&](const auto& other) { return isEqual(other, record); };
        return std::ranges::any_of(Known, isThis) && std::ranges::none_of(stored, isThis);
    };
    for (size_t i = 0; i < Sheets.size(); ++i) {
        GridPane& pane = *Tables->GetGrid(int(i));
        VoteSheet& sheet = Sheets[i];
        if (!pane.IsDirty())
            continue;
        for (int column = 0; column < sheet.Votes.Cols(); ++column) {
            const VoteValInfo& keys = sheet.Keys[size_t(column)];
            sheet.Votes.SetChanged(column,
                                   pane.IsDirtyCol(column) && !isPurged(sheet.Votes.GetColHeaders()[size_t(column)]));
            for (int row = 0; sheet.Votes.IsChanged(column) && row < pane.Rows().Count(); ++row)
                sheet.Votes.At(row, column) = CellVote(pane.GetData({GridColumn(column), GridRow(row)}), keys);
        }
        if (SaveSheet(sheet))
            pane.ClearDirty();
        else
            saved = false;
    }
    return saved;
}

// Into the data set that the votes came from.
bool VoteGridView::Save()
{
    const int current = Polling.GetDataSet();
    if (current != DataSet && !Polling.LoadDataSet(DataSet, true))
        return false;
    const bool saved = SaveChanged();
    if (current == DataSet) {
        RecountGraphs(Polling);
    } else {
        Polling.ComputeDisplayData();
        Polling.LoadDataSet(current, true);
    }
    if (saved)
        LookForPurge(); // what was typed for purged votes is not stored, and goes from sight
    return saved;
}

bool VoteGridView::VnCommit(bool)
{
    return Tables->OkToClose() && (!IsDirty() || Save());
}

bool VoteGridView::VnCloseEditors(bool keep)
{
    if (keep || !VnCommit(false))
        return false;
    Post(msg::Close);
    return true;
}

bool VoteGridView::AskSave()
{
    if (!Tables->OkToClose())
        return false;
    if (!IsDirty())
        return true;
    BringToFront(); // whose votes are meant?
    const uint32_t answer = BaseApp->DoMessage(SaveQuestion, MsgType::Confirm, {}, "Information");
    Discarded = answer == control::No;
    return answer == control::No || (answer == control::Yes && Save());
}

bool VoteGridView::CanClose()
{
    return AskSave() && ztbseview::CanClose();
}

void VoteGridView::CmClose()
{
    if (GridPane* pane = Tables->GetCurGrid(); !pane || !pane->CancelEdit())
        CloseWindow();
}

void VoteGridView::CmDataSet()
{
    if (!Tables->OkToClose() || !RunDataSets(this, Polling))
        return;
    if (AskSave())
        Fill();
    else
        Polling.LoadDataSet(DataSet, true);
}
