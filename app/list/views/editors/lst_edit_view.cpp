/*
 * Holds what the editors of a list have in common: the ways back to other views, the commands they
 * answer or disable, and a toolbar. LstEditView calls these functions from its overrides, and the
 * title editor, which has another base, calls some of them directly.
 */
#include "app/list/views/editors/lst_edit_view.h"

#include "app/common/commands.h"
#include "app/list/views/lst_edit_commands.h"
#include "app/polling/commands.h"
#include "core/app/base_app.h"
#include "core/richtext/editor/editor_protocol.h"
#include "info/workspace/commands.h"
#include "platform/window/frames/frame.h"

namespace text {
constexpr uint32_t NoGraph = 18960, NoPolling = 18976, NoItems = 18981, NoCriteria = 18982;
}

// A const at namespace scope is local to its file unless declared extern before, so the header
// must stay included here.
const ToolViews LstWaysBack{
    .NamesView = viewid::Criteria, .NoPolling = text::NoPolling, .NoNames = text::NoCriteria, .NoGraph = text::NoGraph};

void ShowItemsOrCriteria(ListSetDocument& document, bool items)
{
    if (!document.FindView(items ? viewid::List : viewid::Criteria))
        BaseApp->SysError(items ? text::NoItems : text::NoCriteria);
}

void CloseListViewForPoll(ListSetDocument& document)
{
    // Null when no list is open or the view is no ToolView; the test below covers both.
    auto* list = dynamic_cast<ToolView*>(document.QueryView(viewid::List));
    if (list && document.SeqInfo.ReturnMode == viewmode::Polling)
        list->CloseQuietly();
}

bool AnswerLstEditorCommand(ztbseview& view, ListSetDocument& document, TMessage& message)
{
    // Only the two commands that change between items and criteria are answered here, and the rest
    // go to AnswerLstCommand.
    if (message.What != TMessage::Kind::Command || (message.Id != cmd::GoToItems && message.Id != cmd::GoToCriteria))
        return AnswerLstCommand(view, document, message);
    // A probe only asks whether the command is known, so it gets true but opens nothing.
    if (!message.Probe)
        ShowItemsOrCriteria(document, message.Id == cmd::GoToItems);
    return true;
}

std::span<const uint32_t> LstEditorsDisable()
{
    // Static because the span returned points into it and must outlive the call.
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,     cmd::CloseDocument, cmd::LoadToolTemplate, cmd::SaveToolTemplate, cmd::SaveAs,
        cmd::BackupTool,       cmd::RestoreTool,   cmd::ManageFiles,      cmd::PurgeFile,        cmd::PurgeMeeting,
        cmd::RestoreData,      cmd::Print,         cmd::PrinterSetup,     cmd::PrintPreview,     cmd::ManageMeetings,
        cmd::MeetingVariables, cmd::ShowtimeModes, cmd::Consolidate,      cmd::PrintLabels,      cmd::Undo,
        cmd::ShowGraph,        cmd::PollSelected};
    return commands;
}

std::vector<uint32_t> LstTextEditorsToolBar()
{
    return {cmd::SaveCloseView,
            0,
            cmd::FileNotes,
            0,
            cmd::CheckSpelling,
            0,
            cmd::FontSizeUp,
            cmd::FontSizeDown,
            0,
            cmd::MeetingLookFeel,
            cmd::PollingBehaviors,
            cmd::GraphBehaviors};
}
