/*
 * Gives the agenda's editors their common toolbar, commands, colours and way of closing. Enter
 * posts the save-and-close command, and Finish marks the closing as the person's own through
 * ByPerson. CanClose uses up that mark: it settles the unsaved changes, asks MayLeave, and brings
 * up the agenda if this editor is the last view. Derived editors supply the field, the record and
 * the topic id that ShowAgenda selects.
 */
#include "app/agenda/views/agn_edit_view.h"

#include "app/agenda/commands.h"
#include "app/agenda/dialogs/agn_behavior_sheet.h"
#include "app/agenda/views/agenda_view.h"
#include "app/common/commands.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/screen_colors.h"
#include "info/pollscreens/screen_style.h"
#include "info/workspace/commands.h"
#include "platform/window/frames/frame.h"

namespace text {
constexpr uint32_t SaveChanges = 18601;
}

namespace {
constexpr uint32_t dividerId = 101;
}

AgnBaseEditVw::AgnBaseEditVw(AgnSetDocument& agenda, uint32_t viewId)
    : TextEditorView(agenda, text::SaveChanges), Agenda(agenda), Divider(this, dividerId)
{
    // VnTopicDeleted later tells the title editor from the others by this id.
    QueryId = viewId;
}

std::vector<uint32_t> AgnBaseEditVw::GetToolBarIds()
{
    // AgendaBehaviors has to stay the last entry: the topic editor inserts its own button just
    // before it.
    return {cmd::SaveCloseView, 0, cmd::FileNotes,      0, cmd::CheckSpelling, 0, cmd::FontSizeUp,
            cmd::FontSizeDown,  0, cmd::AgendaBehaviors};
}

std::span<const uint32_t> AgnBaseEditVw::DisabledCommands() const
{
    // Static, because the span that is returned only points at the array and would dangle if the
    // array died with the call.
    static constexpr uint32_t commands[] = {
        cmd::OpenDocument,  cmd::CloseDocument,  cmd::LoadToolTemplate, cmd::SaveToolTemplate,
        cmd::SaveAs,        cmd::BackupTool,     cmd::RestoreTool,      cmd::ManageFiles,
        cmd::PurgeFile,     cmd::PurgeMeeting,   cmd::RestoreData,      cmd::Print,
        cmd::PrinterSetup,  cmd::PrintPreview,   cmd::ManageMeetings,   cmd::MeetingVariables,
        cmd::DefineKeypads, cmd::KeypadTest,     cmd::Consolidate,      cmd::PrintLabels,
        cmd::SourceKeypads, cmd::SourceKeyboard, cmd::SourceSimulation, cmd::Undo};
    return commands;
}

bool AgnBaseEditVw::Find(TMessage& message)
{
    using Self = AgnBaseEditVw;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnIsDirty>(vn::IsDirty),
        OnView<Self, &Self::VnTopicDeleted>(vn::RecordDeleted),
        OnCommand<Self, &Self::CmBehaviors>(cmd::AgendaBehaviors),
        OnCommand<Self, &Self::CmBehaviors>(cmd::PollingBehaviors),
        OnCommand<Self, &Self::CmLookFeel>(cmd::ToolLookFeel),
        OnCommand<Self, &Self::CmGoHome, &Self::ceEnableMenu>(cmd::GoHome),
    };
    // The table is tried first, so a command listed in it does not reach the base class once it is
    // answered.
    return Answer(table, *this, message) || TextEditorView::Find(message);
}

void AgnBaseEditVw::SetGround(int ground)
{
    // The background takes a finished colour, while the divider takes indexes. These are plain
    // fields, so the line has to be told to repaint afterwards.
    SetBackground(ScreenColor(Colour(ground)));
    Divider.ColorIndex = Colour(lookcolor::AgendaLines);
    Divider.SecondColorIndex = Colour(ground);
    Divider.Invalidate();
}

int AgnBaseEditVw::FrameColour() const
{
    return lookcolor::AgendaLines;
}

// Closing.

void AgnBaseEditVw::EnterPressed()
{
    PostCommand(cmd::SaveCloseView);
}

void AgnBaseEditVw::Finish()
{
    // The mark holds just for the base's Finish, so that a CanClose called within it knows who is
    // closing. It is reset after that call, so the view must still exist when the call returns.
    ByPerson = true;
    TextEditorView::Finish();
    ByPerson = false;
}

// It may open anew, when a tool has led back to this editor alone.
ztbseview* AgnBaseEditVw::ShowAgenda()
{
    // A null from FindView stays null through the cast, and the callers then go without the
    // agenda. An editor without a topic passes -1 to SelectRecord.
    auto* topics = dynamic_cast<AgendaVw*>(Agenda.FindView(viewid::Agenda));
    if (topics)
        topics->SelectRecord(EditedTopic());
    return topics;
}

bool AgnBaseEditVw::CanClose()
{
    // Read and cleared in one step, so that a refused closing does not leave the mark for the next
    // one. AskSave comes before MayLeave, which counts on the changes being saved or dropped. A
    // closing not begun by the person skips MayLeave.
    const bool byPerson = std::exchange(ByPerson, false);
    if (!AskSave() || (byPerson && !MayLeave()))
        return false;
    if (byPerson && Agenda.LastView())
        if (ztbseview* home = ShowAgenda())
            HandOn(*home);
    return TextEditorView::CanClose();
}

void AgnBaseEditVw::CmGoHome()
{
    // If the commit fails there is no home view, and nothing is closed.
    if (ztbseview* home = Agenda.Commit() ? ShowAgenda() : nullptr)
        Agenda.CloseOtherViews(home);
}

void AgnBaseEditVw::VnTopicDeleted(int id)
{
    // The title editor shows no topic, so it stays open whichever topic is deleted.
    if (QueryId != viewid::AgendaTitleEditor && ShowsRecord(id))
        Abandon();
}

void AgnBaseEditVw::CmBehaviors()
{
    RunAgnBehSheet(GetMainWindow(), Agenda);
}

void AgnBaseEditVw::CmLookFeel()
{
    RunAgnLookFeel(GetMainWindow(), Agenda);
}
