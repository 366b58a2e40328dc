#include "app/common/views/outline_view.h"

#include "app/common/clipboard/record_clipboard.h"
#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "core/app/base_app.h"
#include "core/dialogs/wait.h"
#include "core/richtext/editor_protocol.h"
#include "info/datafiles/text_substitution.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/notifications.h"
#include "info/workspace/polling_doc.h"
#include "info/workspace/requests.h"
#include "platform/window/frame.h"

bool OutlineView::Find(TMessage& message)
{
    using Self = OutlineView;
    const uint32_t outline = Outline().Id();
    const TResponse<Self> own[] = {
        OnView<Self, &Self::VnSaved>(Says.Saved),
        OnNotice<Self, &Self::SelectionChanged>(outline, notice::Selected),
        OnNotice<Self, &Self::CmEdit>(outline, notice::DoubleClicked),
    };
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnIsDirty>(vn::IsDirty),
        OnView<Self, &Self::VnRevert>(vn::Revert),
        OnView<Self, &Self::VnLookFeel>(vn::LookFeel),
        OnView<Self, &Self::LookAtClipboard>(vn::AppActivated),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnCommand<Self, &Self::CmNew>(cmd::NewRecord),
        OnCommand<Self, &Self::CmEdit, &Self::CeSelection>(cmd::EditRecord),
        OnCommand<Self, &Self::CmTag, &Self::CeSelection>(cmd::TagRecord),
        OnCommand<Self, &Self::CmMove, &Self::CeMove>(cmd::MoveRecordUp),
        OnCommand<Self, &Self::CmMove, &Self::CeMove>(cmd::MoveRecordDown),
        OnCommand<Self, &Self::CmDelete, &Self::CeSelection>(cmd::DeleteRecord),
        OnCommand<Self, &Self::CmCut, &Self::CeRows>(cmd::Cut),
        OnCommand<Self, &Self::CmCopy, &Self::CeRows>(cmd::Copy),
        OnCommand<Self, &Self::CmPaste, &Self::CePaste>(cmd::Paste),
        OnCommand<Self, &Self::CmGraph>(cmd::ShowGraph),
        OnCommand<Self, &Self::CmPollSelected, &Self::CeTagged>(cmd::PollSelected),
        OnCommand<Self, &Self::CmDataSets, &Self::CeDataSets>(cmd::ChooseDataSet),
        OnEnable<Self, &Self::CePoll>(cmd::Advance),
    };
    return AnswerListed(message) || Answer(own, *this, message) || Answer(table, *this, message) ||
           ToolView::Find(message);
}

std::span<const uint32_t> OutlineView::UnavailableCommands() const
{
    static constexpr uint32_t commands[] = {cmd::EditFind, cmd::EditReplace, cmd::EditFindNext, cmd::CheckSpelling};
    return commands;
}

void OutlineView::SetupWindow()
{
    ToolView::SetupWindow();
    ApplyLook();
    Reload(0);
}

void OutlineView::EvActivate()
{
    LookAtClipboard();
    ToolView::EvActivate();
}

void OutlineView::LookAtClipboard()
{
    Pasteable = CanPaste(GetString(Says.ClipboardFormat));
}

bool OutlineView::CanClose()
{
    VnCommit(false); // a failure is told, and must not keep the window open for ever
    return ToolView::CanClose();
}

// The rows.

void OutlineView::Reload(int row)
{
    LoadRows();
    Dirty = false;
    Select(row);
}

void OutlineView::Select(int row)
{
    Outline().SetSelIndex(std::min(std::max(row, 0), Outline().GetCount() - 1));
    SelectionChanged();
}

void OutlineView::SelectRecord(int id)
{
    if (const int row = Outline().FindNode(id); row >= 0)
        Select(row);
}

int OutlineView::SelectedId()
{
    const TNode* node = Outline().GetSelectedNode();
    return node ? node->GetRecId() : -1;
}

bool OutlineView::VnRevert(bool clear)
{
    if (!clear)
        Reload(0);
    Dirty = false;
    return true;
}

void OutlineView::VnSaved(int id)
{
    LoadRows();
    Dirty = false;
    Select(Outline().FindNode(id));
}

bool OutlineView::VnCommit(bool force)
{
    if (!force && !Dirty)
        return true;
    if (!Polling.IsOpen() || !StoreRows())
        return false;
    Dirty = false;
    return true;
}

bool OutlineView::InStep(size_t stored)
{
    if (int(stored) == Outline().GetCount())
        return true;
    BaseApp->DoMessage(Says.OutOfStep);
    return false;
}

void OutlineView::TellMissing(const TNode& node)
{
    BaseApp->DoMessage(Says.NotInFile, {labels::Plain(node.GetText()), node.GetRecId()});
}

// Editing.

bool OutlineView::MayAdd()
{
    return AllowAccess(eAccessLevel::Author) && (SelectedId() >= 0 || Outline().GetCount() == 0) && VnCommit(false);
}

void OutlineView::CmNew()
{
    if (!MayAdd())
        return;
    ResetInsertKey();
    NewRecord(Outline().GetSelIndex());
}

void OutlineView::CmEdit()
{
    if (SelectedId() >= 0 && AllowAccess(eAccessLevel::Author) && VnCommit(false))
        EditRecord(SelectedId());
}

void OutlineView::CmTag()
{
    const int row = Outline().GetSelIndex();
    if (row >= 0 && MayTag(row)) {
        Outline().ToggleItem(row);
        Dirty = true;
    }
}

void OutlineView::CmMove(TMessage& command)
{
    const int row = Outline().GetSelIndex();
    const bool down = command.Id == cmd::MoveRecordDown;
    if (!Outline().MoveNodeAtIndex(row, down))
        return;
    Dirty = true;
    Select(down ? row + 1 : row - 1);
}

void OutlineView::CeMove(TMessage& command)
{
    const int row = Outline().GetSelIndex();
    const int last = command.Id == cmd::MoveRecordDown ? Outline().GetCount() - 1 : 0;
    static_cast<TCommandEnabler*>(command.Event)->Enable(row >= 0 && row != last);
}

void OutlineView::CmDelete()
{
    const int row = Outline().GetSelIndex(), id = SelectedId();
    if (id < 0 || !AllowAccess(eAccessLevel::Facilitator))
        return;
    const uint32_t question = Polling.DataExists() ? Says.DeleteWithVotes : Says.Delete;
    if (BaseApp->UserYesNo(question, zt5xbaseApp::Default::Second) != control::Yes || !VnCommit(false))
        return;
    DeleteRecord(id);
    Reload(row); // as the file has them, whatever came of it
}

void OutlineView::CmCut()
{
    if (SelectedId() < 0 || !AllowAccess(eAccessLevel::Facilitator) || !VnCommit(false) || !CopyRecords(CopyMode::Cut))
        return;
    Pasteable = true;
    CmDelete();
}

void OutlineView::CmCopy()
{
    if (SelectedId() >= 0 && AllowAccess(eAccessLevel::Author) && VnCommit(false) && CopyRecords(CopyMode::Copy))
        Pasteable = true;
}

void OutlineView::CmPaste()
{
    if (!AllowAccess(eAccessLevel::Author) || !VnCommit(false))
        return;
    ZTWaitCursor wait;
    const int before = Outline().GetCount();
    if (!PasteRecords())
        return;
    LoadRows();
    Select(RowAfterPaste(before));
}

// Polls and graphs.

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
    if (!InSequence)
        return;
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
    Polling.SeqInfo.SeqDone = 1;
    PrepareGraph();
    Route().ShowGraph(GraphReturnMode(), false);
}

void OutlineView::CmDataSets()
{
    RunDataSets(this, Polling, false);
}

void OutlineView::CeDataSets(TCommandEnabler& enabler)
{
    enabler.Enable(Polling.HasPollData());
}
