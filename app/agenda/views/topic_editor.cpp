/*
 * Edits a working copy of one topic, Edited, whose text is in the field and whose tool is shown on
 * the panel below. The panel's buttons come in as commands, change the tool in Edited and go
 * through ToolChanged, which marks the editor as changed and redraws the panel. The text enters
 * Edited through TakeText, when saving or before a new tool is made. Running a tool commits first,
 * and closing goes through MayLeave, which looks for the tool's file.
 */
#include "app/agenda/views/topic_editor.h"

#include "app/agenda/commands.h"
#include "app/agenda/data/topic_run.h"
#include "app/agenda/data/topic_tools.h"
#include "app/agenda/dialogs/new_tool_dialog.h"
#include "app/agenda/dialogs/topic_dialog.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"
#include "info/toolfiles/templates/tool_templates.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/draw/colors.h"
#include "platform/draw/dc.h"

namespace menu {
constexpr uint32_t TopicEditor = 254, TopicEditorPopup = 255;
}
namespace topic {
constexpr uint32_t TopicEditor = 4992020;
}
namespace text {
constexpr uint32_t FileIsGone = 18604, TopicEditor = 18607, FileIsNotInMaster = 18664, TopicGuide = 49212;
}

AgnEditVw::AgnEditVw(AgnSetDocument& agenda)
    : AgnBaseEditVw(agenda, viewid::TopicEditor), Field(this, FieldId), Panel(new AgnTopicDsp(*this, agenda)),
      Target(agenda.EditInfo)
{
    // An id of 0 or less becomes -1, the mark of a topic not stored yet, which LoadRecord and
    // IsNew test for.
    Edited.Id = Target.Id > 0 ? Target.Id : int16_t(-1);
    AddField(Field);
    SetMenus(menu::TopicEditor, menu::TopicEditor, menu::TopicEditorPopup);
    SetCaptionTxt(text::TopicEditor);
    SetHelpCtxId(topic::TopicEditor);
}

std::vector<uint32_t> AgnEditVw::GetToolBarIds()
{
    std::vector<uint32_t> commands = AgnBaseEditVw::GetToolBarIds();
    // The base's list ends in FontSizeDown, 0, AgendaBehaviors. Inserting before its last entry
    // gives FontSizeDown, 0, OpenTopicTool, 0, AgendaBehaviors.
    commands.insert(commands.end() - 1, {cmd::OpenTopicTool, 0});
    return commands;
}

bool AgnEditVw::Find(TMessage& message)
{
    using Self = AgnEditVw;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnCommand<Self, &Self::CmRun, &Self::CeRun>(cmd::Advance),
        OnCommand<Self, &Self::CmRun, &Self::CeRun>(cmd::OpenTopicList),
        OnCommand<Self, &Self::CmRun, &Self::CeRun>(cmd::OpenTopicTool),
        OnCommand<Self, &Self::CmSettings>(cmd::TopicSettings),
        OnCommand<Self, &Self::CmNewTool>(cmd::TopicNewTool),
        OnCommand<Self, &Self::CmFromTemplate>(cmd::TopicFromTemplate),
        OnCommand<Self, &Self::CmSettings>(AgnTopicDsp::SettingsButton),
        OnCommand<Self, &Self::CmNewTool>(AgnTopicDsp::NewToolButton),
        OnCommand<Self, &Self::CmFromTemplate>(AgnTopicDsp::TemplateButton),
    };
    return Answer(table, *this, message) || AnswerGuide(message, text::TopicGuide) || AgnBaseEditVw::Find(message);
}

void AgnEditVw::SetupWindow()
{
    // Created before the base sets up the window, so that the panel's items exist for LoadEditors
    // and Layout, which use them.
    Panel->Create();
    AgnBaseEditVw::SetupWindow();
}

// How it looks.

void AgnEditVw::ApplyLook()
{
    SetGround(lookcolor::AgendaGround);
    StyleField(Field, lookcolor::Topics, lookcolor::AgendaGround, lookfont::TopicEditor);
}

void AgnEditVw::Layout(const TRect& screen)
{
    const TopicEditorLayout places = LayoutAgnTopicEditor(screen);
    Below = places.Below;
    Field.SetBounds(places.Editor);
    Divider.SetBounds(places.Line);
    const TSize size = Panel->NeededSize();
    // Centres the panel, but never further left than the frame. On a screen from 0 to 1000, a
    // panel 600 wide starts at 200; one 1100 wide would start at -50 and is put at
    // ScreenFrameWidth instead.
    const int left = std::max(screen.left + (screen.Width() - size.cx) / 2, ScreenFrameWidth);
    Panel->SetBounds({left, places.Panel.top, left + size.cx, places.Panel.top + size.cy});
}

void AgnEditVw::Paint(TDC& dc, bool erase, const TRect& area)
{
    dc.FillRect(Below, ColorOf(SystemColor::Face));
    AgnBaseEditVw::Paint(dc, erase, area);
}

// The Tab key goes round the field and the panel's buttons, which Enter presses as in a dialog.
bool AgnEditVw::PreProcessMsg(TMessage& message)
{
    // Null unless a key went down, so the tests below let other messages through to the base.
    const auto* press = message.Id == msg::KeyDown ? static_cast<TKeyEvent*>(message.Event) : nullptr;
    if (const TWindow* focus = FocusWindow(); press && press->Key == key::Enter && focus && focus->IsChildOf(Panel)) {
        // A button's id is also its command in the table of Find, so posting it does what a click
        // does.
        PostCommand(focus->Id());
        return true;
    }
    // Tab with Ctrl is left to the base class.
    if (!press || press->Key != key::Tab || press->Ctrl)
        return AgnBaseEditVw::PreProcessMsg(message);
    std::vector<TWindow*> stops = {&Field};
    for (uint32_t button : AgnTopicDsp::Buttons)
        stops.push_back(Panel->Item(button));
    const size_t place = size_t(std::ranges::find_if(stops, &TWindow::HasFocus) - stops.begin());
    // Shift adds one less than the count instead of subtracting, which keeps the unsigned sum from
    // going below zero. With four stops, Tab from the last gives (3 + 1) % 4 = 0, and Shift+Tab
    // from the first gives (0 + 3) % 4 = 3. If no stop has the focus, place is 4, and Tab goes to
    // 5 % 4 = 1.
    stops[(place + (press->Shift ? stops.size() - 1 : 1)) % stops.size()]->SetFocus();
    return true;
}

void AgnEditVw::EvLButtonDblClk(TMouseEvent& event)
{
    // The area below the line, outside the text field, opens the topic's settings.
    if (Below.Contains(event.At))
        CmSettings();
}

// The record.

bool AgnEditVw::LoadRecord()
{
    if (!Agenda.LoadTopic(Edited.Id, Edited))
        return false;
    // A new topic has no place of its own yet, so it takes the one asked for when the editor was
    // opened.
    if (Edited.Id == -1)
        Edited.Order = Target.Place;
    return true;
}

void AgnEditVw::LoadEditors()
{
    Field.SetEditor(Edited.Text);
    Panel->Refresh(Edited);
}

bool AgnEditVw::TakeText()
{
    TextField<1024> text;
    // On failure Edited keeps its former text, and the callers stop there.
    if (!Field.GetEditor(text))
        return false;
    Edited.Text = text;
    return true;
}

bool AgnEditVw::Save()
{
    // Place and tick are the outline's, and may have changed while this was open.
    Agenda.CommitOutline();
    // Runs after the outline is committed, so the stored tick is the current one; without this,
    // saving would put back the tick from when the editor opened. A new topic has nothing stored
    // to read.
    if (Topic stored; Edited.Id > 0 && Agenda.LoadTopic(Edited.Id, stored))
        Edited.Ticked = stored.Ticked;
    return TakeText() && Agenda.SaveTopic(Edited, Target.InsertBefore ? Side::Before : Side::After, KeepPlace::Yes);
}

void AgnEditVw::RefreshTopic(const Topic& stored)
{
    // The stored name is taken only if the tool is the same and the file named here is no longer
    // found. A file chosen here but not saved yet is thus kept as long as it exists.
    if (Edited.Tool == stored.Tool && !ToolFileExists(Agenda, Edited))
        Edited.ToolFile = stored.ToolFile;
    Panel->Refresh(Edited);
}

// A topic is not left with a file that cannot be found, unless the person wants it so.
bool AgnEditVw::MayLeave()
{
    const std::string file = ToolFileOf(Edited);
    // A topic without a file, or a turbo topic, has nothing to look for.
    if (file.empty() || IsTurboTopic(Edited))
        return true;
    if (!Agenda.MasterFile()) {
        if (ToolFileExists(Agenda, Edited))
            return true;
        // Without a master file, Yes leaves the topic as it is. Any other answer keeps the editor
        // open and posts the command for the settings, where another file can be chosen.
        if (BaseApp->UserYesNo(text::FileIsGone) != control::Yes) {
            PostCommand(cmd::TopicSettings);
            return false;
        }
    } else {
        // A tool in a folder of its own is looked for there, any other in the master's path.
        const bool reachable = Edited.OwnFolder ? ToolFileExists(Agenda, Edited)
                                                : _fileExists(Agenda.Manager.Paths().GetMasterPath(true) + file, false);
        // A reachable file counts as Yes without a question. Yes leaves with the tool as it is, No
        // goes on to clear it below, and any other answer stays in the editor.
        if (const uint32_t keep = reachable ? control::Yes : BaseApp->UserConfirm(text::FileIsNotInMaster);
            keep != control::No)
            return keep == control::Yes;
    }
    ClearTool(Edited);
    ToolChanged();
    // CanClose has already asked about changes by now, so the cleared tool must be saved here. If
    // that fails, the editor stays open.
    return SaveNow();
}

// Its tool.

void AgnEditVw::ToolChanged()
{
    // Marks the change so that closing asks about it, and gives the focus back to the text after a
    // button or a dialog had it.
    SetModified(true);
    Panel->Refresh(Edited);
    Field.SetFocus();
}

void AgnEditVw::CmSettings()
{
    if (RunAgnTopicDlg(this, Agenda, Edited))
        ToolChanged();
}

// The new tool opens, to be filled, and leads back here.
void AgnEditVw::CmNewTool()
{
    // The text on screen goes into Edited first, so the tool is made for the topic as it now
    // reads.
    if (!TakeText() || !MakeToolForTopic(this, Agenda, Edited))
        return;
    ToolChanged();
    if (Edited.Tool != topictool::KeypadTest)
        Run(runmode::Names);
}

void AgnEditVw::CmFromTemplate()
{
    // Works on a copy, so that giving up the choice of a template leaves Edited untouched.
    Topic topic = Edited;
    if (!AgnTemplates(this, topic, Agenda.Manager))
        return;
    SetToolLocation(Agenda, topic, false); // its files are in the data folder
    Edited = topic;
    ToolChanged();
}

void AgnEditVw::Run(int16_t mode)
{
    // The tool runs only once the topic is committed. The id is read after that, since before it a
    // new topic has -1.
    if (VnCommit(false))
        RunTopic(Agenda, Edited.Id, mode, viewmode::Editor);
}

void AgnEditVw::CmRun(TMessage& command)
{
    // One handler serves three commands; the mode is worked out from the id of the command.
    Run(RunModeOf(command.Id));
}

void AgnEditVw::CeRun(TCommandEnabler& enabler)
{
    // Judged by the topic as edited here, so a tool just chosen counts before it is saved.
    enabler.Enable(CanRun(Edited));
}
