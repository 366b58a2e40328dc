#include "app/agenda/views/agenda_view.h"

#include "app/agenda/commands.h"
#include "app/agenda/data/topic_clipboard.h"
#include "app/agenda/data/topic_purge.h"
#include "app/agenda/data/topic_run.h"
#include "app/agenda/data/topic_tools.h"
#include "app/agenda/dialogs/agn_behavior_sheet.h"
#include "app/agenda/views/agn_title.h"
#include "app/agenda/views/agn_views.h"
#include "app/common/commands.h"
#include "app/common/views/look_font.h"
#include "app/polling/commands.h"
#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/app/status_line.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/vote_painters.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/window/front.h"

namespace menu {
constexpr uint32_t Agenda = 251, AgendaPopup = 253;
}
namespace topic {
constexpr uint32_t AgendaView = 4992000;
}
namespace text {
constexpr uint32_t AgendaGuide = 49204;
constexpr uint32_t Agenda = 18599, RestNotRun = 18622, TopicHasNoFile = 18629, DeleteTopic = 18630;
constexpr uint32_t NoTopicEditor = 18643, NoTitleEditor = 18644, AgendaIsHome = 18663;
constexpr uint32_t OutOfStep = 14920, NotInFile = 14921, TopicFormat = 40206, NoTopicsYet = 40207;
} // namespace text

namespace {

constexpr uint32_t outlineId = 5506, dividerId = 101, hintId = 102;
constexpr uint32_t makeSubTopic = 599;

constexpr OutlineTexts outlineTexts{.Saved = vn::TopicSaved,
                                    .ClipboardFormat = text::TopicFormat,
                                    .Delete = text::DeleteTopic,
                                    .DeleteWithVotes = text::DeleteTopic,
                                    .OutOfStep = text::OutOfStep,
                                    .NotInFile = text::NotInFile};

} // namespace

AgendaVw::AgendaVw(AgnSetDocument& agenda)
    : AgnBaseView(outlineTexts, agenda), Agenda(agenda), List(this, outlineId), Divider(this, dividerId),
      Hint(this, hintId)
{
    Hint.SetText(GetString(text::NoTopicsYet));
    Hint.SetJustification(VertAlign::Middle, TextAlign::Center);
    Agenda.RunsTopics = false;
    QueryId = viewid::Agenda;
    SetMenus(menu::Agenda, menu::Agenda, menu::AgendaPopup);
    SetCaptionTxt(text::Agenda);
    SetHelpCtxId(topic::AgendaView);
}

std::vector<uint32_t> AgendaVw::GetToolBarIds()
{
    return {cmd::CloseDocument,
            0,
            cmd::PurgeAgenda,
            0,
            cmd::DefineKeypads,
            0,
            cmd::NewRecord,
            cmd::EditRecord,
            0,
            cmd::FontSizeUp,
            cmd::FontSizeDown,
            cmd::MoveRecordUp,
            cmd::MoveRecordDown,
            0,
            cmd::Advance,
            cmd::OpenTopicTool,
            0,
            cmd::AgendaBehaviors,
            0,
            cmd::ShowGraph};
}

bool AgendaVw::Find(TMessage& message)
{
    using Self = AgendaVw;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::ApplyBehaviors>(vn::Behaviors),
        OnMessage<Self, &Self::Layout>(msg::Size),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnMessage<Self, &Self::EvActionDone>(msg::ActionDone),
        OnCommand<Self, &Self::CmRun, &Self::CeSelection>(cmd::Advance),
        OnCommand<Self, &Self::CmRun, &Self::CeSelection>(cmd::ShowGraph),
        OnCommand<Self, &Self::CmRun, &Self::CeSelection>(cmd::OpenTopicTool),
        OnCommand<Self, &Self::CmRun, &Self::CeList>(cmd::OpenTopicList),
        OnCommand<Self, &Self::CmEditTitle>(cmd::EditTitle),
        OnCommand<Self, &Self::CmEditTopicNote, &Self::CeSelection>(cmd::TopicNote),
        OnCommand<Self, &Self::CmFontSize, &Self::CeFontSize>(cmd::FontSizeUp),
        OnCommand<Self, &Self::CmFontSize, &Self::CeFontSize>(cmd::FontSizeDown),
        OnCommand<Self, &Self::CmToolNotes>(cmd::TopicToolNotes),
        OnCommand<Self, &Self::CmPurgeAgenda, &Self::CePurgeAgenda>(cmd::PurgeAgenda),
        OnCommand<Self, &Self::CmPurgeTopic, &Self::CePurgeTopic>(cmd::PurgeTopic),
        OnCommand<Self, &Self::CmBehaviors>(cmd::AgendaBehaviors),
        OnCommand<Self, &Self::CmLookFeel>(cmd::ToolLookFeel),
        OnCommand<Self, &Self::CmGoHome, &Self::ceEnableMenu>(cmd::GoHome),
        OnCommand<Self, &Self::CmClose>(cmd::CloseToolView),
        OnCommand<Self, &Self::CmUnavailable>(makeSubTopic),
        OnCommand<Self, &Self::CmUnavailable>(cmd::EditFind),
        OnCommand<Self, &Self::CmUnavailable>(cmd::EditReplace),
        OnCommand<Self, &Self::CmUnavailable>(cmd::EditFindNext),
        OnCommand<Self, &Self::CmUnavailable>(cmd::CheckSpelling),
        OnEnable<Self, &Self::CeTag>(cmd::TagRecord),
    };
    return Answer(table, *this, message) || AnswerGuide(message, text::AgendaGuide) || AgnBaseView::Find(message);
}

void AgendaVw::SetupWindow()
{
    AgnBaseView::SetupWindow();
    ApplyBehaviors();
}

// How it looks.

void AgendaVw::ApplyLook()
{
    const tWMTGLOOKFEEL0x05_tag& look = Agenda.LookFeel;
    const uint8_t ground = look.Colours[lookcolor::AgendaGround];
    SetBackground(ScreenColor(ground));
    Divider.ColorIndex = look.Colours[lookcolor::AgendaLines];
    Divider.SecondColorIndex = ground;
    List.SetDefaultColor({look.Colours[lookcolor::AgendaPictures], look.Colours[lookcolor::Topics], ground});
    List.SetDefaultFont(look.Fonts[lookfont::Topics]);
    List.RecalcHeight();
    Hint.SetDefaultColor(look.Colours[lookcolor::Topics], ground);
    Hint.SetFontTable(look.Fonts, lookfont::Sample);
    Divider.Invalidate();
    Invalidate();
}

void AgendaVw::ApplyBehaviors()
{
    const tWAGNBEHAVIORS0x01_tag& behaviors = Agenda.Behaviors;
    VnCommit(false);
    StatusBar = behaviors.StatusBar != 0;
    if (BaseApp->Frame)
        BaseApp->Frame->ForceStatusBarOn(StatusBar);
    List.SetLocks(stdLockSetForList(behaviors.UniformText != 0));
    List.SetNodeViewProp(
        IdString(std::clamp(int(behaviors.OutlineStyle), int(IdString::None), int(IdString::Numbers))));
    List.RecalcHeight();
    Layout();
}

// The topics fit into any window, and scroll by themselves.
void AgendaVw::Layout()
{
    const TRect screen = ClientRect();
    if (screen.IsEmpty())
        return;
    Places = LayoutListPickem(screen, Agenda.Behaviors.ShowTitle != 0);
    List.SetBounds(Places.List);
    Hint.SetBounds(Places.List);
    Divider.SetBounds(Places.Line);
    Divider.Show(Agenda.Behaviors.ShowTitle ? ShowAs::NoActivate : ShowAs::Hidden);
    Invalidate();
}

void AgendaVw::Paint(TDC& dc, bool, const TRect&)
{
    const tWMTGLOOKFEEL0x05_tag& look = Agenda.LookFeel;
    DrawAgendaTitle(dc, Agenda.Behaviors.Title, Places, look,
                    {lookcolor::AgendaTitle, lookcolor::AgendaTitleGround, lookfont::AgendaTitle});
    DrawScreenFrame(dc, ClientRect(), ScreenColor(look.Colours[lookcolor::AgendaLines]));
}

// The topics.

void AgendaVw::LoadRows()
{
    Topics topics = Agenda.GetTopics();
    for (Topic& topic : topics)
        subVar(topic);
    List.LoadItems(topics);
    Hint.Show(topics.empty() ? ShowAs::NoActivate : ShowAs::Hidden);
}

bool AgendaVw::StoreRows()
{
    Topics topics = Agenda.GetTopics();
    return TakeRows(topics) && Agenda.SaveTopics(topics);
}

bool AgendaVw::VnVariables()
{
    if (!VnCommit(false))
        return false;
    Reload(GetSelectedIndex());
    Invalidate();
    return true;
}

bool AgendaVw::LoadSelectedTopic(Topic& topic)
{
    return SelectedId() >= 0 && Agenda.LoadTopic(SelectedId(), topic);
}

void AgendaVw::ShowEditor(uint32_t viewId, int id, uint32_t failure)
{
    if (!Agenda.FindView(viewId, id))
        BaseApp->SysError(failure);
}

void AgendaVw::NewRecord(int place)
{
    Agenda.EditInfo = {.Place = int16_t(place)};
    if (!Agenda.CreateView([this] { return MakeAgnView(Agenda, viewid::TopicEditor); }))
        BaseApp->SysError(text::NoTopicEditor);
}

void AgendaVw::EditRecord(int id)
{
    ShowEditor(viewid::TopicEditor, id, text::NoTopicEditor);
}

void AgendaVw::CmEditTitle()
{
    if (AllowAccess(eAccessLevel::Author))
        ShowEditor(viewid::AgendaTitleEditor, 0, text::NoTitleEditor);
}

void AgendaVw::EvLButtonDblClk(TMouseEvent& event)
{
    if (Places.Title.Contains(event.At))
        CmEditTitle();
}

void AgendaVw::CmEditTopicNote()
{
    if (SelectedId() >= 0)
        ShowEditor(viewid::TopicNote, SelectedId(), text::NoTopicEditor);
}

bool AgendaVw::CopyRecords(CopyMode mode)
{
    const std::optional<CopyChoice> choice = RunAgnCopyDlg(this, mode);
    return choice && CopyTopics(Agenda, SelectedId(), *choice);
}

bool AgendaVw::PasteRecords()
{
    const int before = List.GetCount(), place = GetSelectedIndex();
    const bool pasted = PasteTopics(Agenda, place);
    PastedRow = place + List.GetCount() - before; // each saved topic has been shown
    return pasted;
}

void AgendaVw::CeTag(TCommandEnabler& enabler)
{
    enabler.Enable(Selected() && Agenda.Behaviors.MarksAllowed);
}

// The size holds only while the agenda keeps fonts of its own, and the agenda opens anew after each topic.
void AgendaVw::CmFontSize(TMessage& command)
{
    if (Agenda.Behaviors.UniformText && StepLookFont(Agenda.LookFeel, lookfont::Topics, command.Id == cmd::FontSizeUp))
        Agenda.SaveLAFLocal();
}

void AgendaVw::CeFontSize(TCommandEnabler& enabler)
{
    enabler.Enable(Selected() && Agenda.Behaviors.UniformText > 0);
}

// Running them.

void AgendaVw::CmRun(TMessage& command)
{
    if (command.Id == cmd::Advance && IsMeantForLast())
        return;
    if (SelectedId() >= 0 && VnCommit(false))
        RunTopic(Agenda, SelectedId(), RunModeOf(command.Id), viewmode::Agenda);
}

void AgendaVw::CeList(TCommandEnabler& enabler)
{
    enabler.Enable(Selected() && Selected()->Item.Tool == tool::List);
}

void AgendaVw::EvActionDone()
{
    ScreenChanged();
    if (Agenda.Manager.GetLastResult().RestDropped)
        BaseApp->UserInfo(text::RestNotRun);
}

// A sub-agenda leads back to the one that runs it.
void AgendaVw::CmGoHome()
{
    if (Agenda.ActionNumber != 0)
        cmGoHome();
    else
        BaseApp->UserInfo(text::AgendaIsHome);
}

// Their tools.

void AgendaVw::CmToolNotes()
{
    Topic topic;
    if (!AllowAccess(eAccessLevel::Author))
        return;
    const std::string path = LoadSelectedTopic(topic) ? TopicToolPath(Agenda, topic) : "";
    if (path.empty())
        BaseApp->UserInfo(text::TopicHasNoFile);
    else if (auto* open = dynamic_cast<ToolSetDoc*>(Agenda.Manager.FindDocument(path)))
        open->EditFileNote();
    else
        Agenda.Manager.RunNotes(MakeSetManager(path)->GetNotePath(), ToolNotes);
}

void AgendaVw::CmPurgeAgenda()
{
    if (AllowAccess(eAccessLevel::Facilitator) && VnCommit(false))
        PurgeAgendaData(*this, Agenda);
}

void AgendaVw::CePurgeAgenda(TCommandEnabler& enabler)
{
    enabler.Enable(!Agenda.TemplateFlag && List.GetCount() > 0);
}

void AgendaVw::CmPurgeTopic()
{
    if (SelectedId() >= 0 && AllowAccess(eAccessLevel::Facilitator))
        PurgeTopicData(*this, Agenda, SelectedId());
}

void AgendaVw::CePurgeTopic(TCommandEnabler& enabler)
{
    enabler.Enable(!Agenda.TemplateFlag && Selected() && Selected()->Item.Tool != tool::None &&
                   !Selected()->Item.KeepsData);
}

void AgendaVw::CmBehaviors()
{
    RunAgnBehSheet(GetMainWindow(), Agenda);
}

void AgendaVw::CmLookFeel()
{
    RunAgnLookFeel(GetMainWindow(), Agenda);
}
