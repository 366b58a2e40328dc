#include "app/common/views/outline_editing.h"

#include "app/common/clipboard/record_clipboard.h"
#include "app/common/commands.h"
#include "app/polling/tool_view.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/edit_bar_view.h"
#include "platform/window/frames/frame.h"

#include <algorithm>
#include <ranges>

template <class Base>
bool OutlineEditing<Base>::Find(TMessage& message)
{
    using Self = OutlineEditing;
    const uint32_t outline = Outline().Id();
    const TResponse<Self> own[] = {
        OnView<Self, &Self::VnSaved>(Says.Saved),
        OnNotice<Self, &Self::SelectionChanged>(outline, notice::Selected),
        OnNotice<Self, &Self::CmTag>(outline, notice::Changed),
        OnNotice<Self, &Self::CmEdit>(outline, notice::DoubleClicked),
    };
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnIsDirty>(vn::IsDirty),
        OnView<Self, &Self::VnRevert>(vn::Revert),
        OnView<Self, &Self::VnLookFeel>(vn::LookFeel),
        OnView<Self, &Self::LookAtClipboard>(vn::AppActivated),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvSelectRecord>(msg::SelectRecord),
        OnCommand<Self, &Self::CmNew>(cmd::NewRecord),
        OnCommand<Self, &Self::CmEdit, &Self::CeSelection>(cmd::EditRecord),
        OnCommand<Self, &Self::CmTag, &Self::CeSelection>(cmd::TagRecord),
        OnCommand<Self, &Self::CmMove, &Self::CeMove>(cmd::MoveRecordUp),
        OnCommand<Self, &Self::CmMove, &Self::CeMove>(cmd::MoveRecordDown),
        OnCommand<Self, &Self::CmDelete, &Self::CeSelection>(cmd::DeleteRecord),
        OnCommand<Self, &Self::CmCut, &Self::CeRows>(cmd::Cut),
        OnCommand<Self, &Self::CmCopy, &Self::CeRows>(cmd::Copy),
        OnCommand<Self, &Self::CmPaste, &Self::CePaste>(cmd::Paste),
    };
    return Answer(own, *this, message) || Answer(table, *this, message) || Base::Find(message);
}

template <class Base>
void OutlineEditing<Base>::SetupWindow()
{
    Base::SetupWindow();
    ApplyLook();
    Reload(0);
}

template <class Base>
void OutlineEditing<Base>::EvActivate()
{
    LookAtClipboard();
    ApplyLook(); // an editor may have changed a colour of the palette
    Base::EvActivate();
}

template <class Base>
void OutlineEditing<Base>::LookAtClipboard()
{
    Pasteable = CanPaste(::GetString(Says.ClipboardFormat));
}

template <class Base>
bool OutlineEditing<Base>::CanClose()
{
    VnCommit(false); // a failure is told, and must not keep the window open for ever
    return Base::CanClose();
}

// The rows.

template <class Base>
void OutlineEditing<Base>::Reload(int row)
{
    LoadRows();
    Dirty = false;
    Select(row);
}

template <class Base>
void OutlineEditing<Base>::Select(int row)
{
    Outline().SetSelIndex(std::min(std::max(row, 0), Outline().GetCount() - 1));
    SelectionChanged();
}

template <class Base>
void OutlineEditing<Base>::SelectRecord(int id)
{
    if (const int row = Outline().FindNode(id); row >= 0)
        Select(row);
}

template <class Base>
int OutlineEditing<Base>::EvSelectRecord(uintptr_t id, intptr_t)
{
    SelectRecord(int(id));
    return SelectedId();
}

template <class Base>
int OutlineEditing<Base>::SelectedId()
{
    const TNode* node = Outline().GetSelectedNode();
    return node ? node->GetRecId() : -1;
}

template <class Base>
bool OutlineEditing<Base>::VnRevert(bool clear)
{
    if (!clear)
        Reload(0);
    Dirty = false;
    return true;
}

template <class Base>
void OutlineEditing<Base>::VnSaved(int id)
{
    auto* editor = dynamic_cast<EditBarView*>(this->BaseDoc().Manager.GetActiveView());
    const int selected = editor && editor->ShowsRecord(id) ? id : SelectedId();
    LoadRows();
    Dirty = false;
    Select(Outline().FindNode(selected));
}

template <class Base>
bool OutlineEditing<Base>::VnCommit(bool force)
{
    if (!force && !Dirty)
        return true;
    if (!this->Document().IsOpen() || !StoreRows())
        return false;
    Dirty = false;
    return true;
}

template <class Base>
void OutlineEditing<Base>::StoreNow()
{
    Dirty = true;
    VnCommit(false);
}

template <class Base>
bool OutlineEditing<Base>::InStep(size_t stored)
{
    if (int(stored) == Outline().GetCount())
        return true;
    BaseApp->DoMessage(Says.OutOfStep);
    return false;
}

template <class Base>
void OutlineEditing<Base>::TellMissing(const TNode& node)
{
    BaseApp->DoMessage(Says.NotInFile, {labels::Plain(node.GetText()), node.GetRecId()});
}

// Editing.

template <class Base>
bool OutlineEditing<Base>::MayAdd()
{
    return this->AllowAccess(eAccessLevel::Author) && (SelectedId() >= 0 || Outline().GetCount() == 0) &&
           VnCommit(false);
}

template <class Base>
void OutlineEditing<Base>::CmNew()
{
    if (MayAdd())
        NewRecord(Outline().GetSelIndex());
}

template <class Base>
void OutlineEditing<Base>::CmEdit()
{
    if (SelectedId() >= 0 && this->AllowAccess(eAccessLevel::Author) && VnCommit(false))
        EditRecord(SelectedId());
}

template <class Base>
void OutlineEditing<Base>::CmTag()
{
    const int row = Outline().GetSelIndex();
    if (row >= 0 && MayTag(row)) {
        Outline().ToggleItem(row);
        StoreNow();
    }
}

template <class Base>
void OutlineEditing<Base>::CmMove(TMessage& command)
{
    const int row = Outline().GetSelIndex();
    const bool down = command.Id == cmd::MoveRecordDown;
    if (!MayMove() || !Outline().MoveNodeAtIndex(row, down))
        return;
    Select(down ? row + 1 : row - 1);
    StoreNow();
}

template <class Base>
void OutlineEditing<Base>::CeMove(TMessage& command)
{
    const int row = Outline().GetSelIndex();
    const int last = command.Id == cmd::MoveRecordDown ? Outline().GetCount() - 1 : 0;
    static_cast<TCommandEnabler*>(command.Event)->Enable(row >= 0 && row != last);
}

template <class Base>
void OutlineEditing<Base>::CmDelete()
{
    const int row = Outline().GetSelIndex(), id = SelectedId();
    if (id < 0 || !this->AllowAccess(eAccessLevel::Facilitator))
        return;
    const TouchedVotes votes = VotesOn(id);
    const std::string question =
        votes.Any() ? FormatText(::GetString(Says.DeleteWithVotes), {votes.Where()}) : ::GetString(Says.Delete);
    if (BaseApp->UserYesNo(question, zt5xbaseApp::Default::Second) != control::Yes || !VnCommit(false))
        return;
    DeleteRecord(id);
    Reload(row); // as the file has them, whatever came of it
}

template <class Base>
void OutlineEditing<Base>::CmCut()
{
    if (SelectedId() < 0 || !this->AllowAccess(eAccessLevel::Facilitator) || !VnCommit(false) ||
        !CopyRecords(CopyMode::Cut))
        return;
    Pasteable = true;
    CmDelete();
}

template <class Base>
void OutlineEditing<Base>::CmCopy()
{
    if (SelectedId() >= 0 && this->AllowAccess(eAccessLevel::Author) && VnCommit(false) && CopyRecords(CopyMode::Copy))
        Pasteable = true;
}

template <class Base>
void OutlineEditing<Base>::CmPaste()
{
    if (!this->AllowAccess(eAccessLevel::Author) || !VnCommit(false))
        return;
    ZTWaitCursor wait;
    const int before = Outline().GetCount();
    if (!PasteRecords())
        return;
    LoadRows();
    Select(RowAfterPaste(before));
}

template class OutlineEditing<ToolView>;
template class OutlineEditing<ztbseview>;
