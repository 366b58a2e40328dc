/*
 * Shows which tool a topic runs, its file, whether that lies in the master, and whether the topic
 * goes on to the next. The editor calls Refresh after each load or change of tool, and the panel
 * only reads the topic. A double click beside its buttons is passed to the editor as the command
 * for the settings.
 */
#include "app/agenda/views/topic_panel.h"

#include "app/agenda/commands.h"
#include "app/agenda/data/topic_tools.h"
#include "core/app/base_app.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"

namespace dialog {
constexpr uint32_t TopicPanel = 1575;
}
namespace text {
constexpr uint32_t No = 18636, Yes = 18637, NotApplicable = 18638, RunsFile = 18639, RunsNoFile = 18640;
}

namespace {
constexpr uint32_t headline = 5612, toolText = 5613, fileText = 5614, masterText = 5615, goesOnText = 5617;
} // namespace

AgnTopicDsp::AgnTopicDsp(TWindow& editor, const AgnSetDocument& agenda)
    : TDialog(&editor, dialog::TopicPanel, ModuleOfDialog(dialog::TopicPanel)), Agenda(agenda)
{
}

void AgnTopicDsp::Refresh(const Topic& topic)
{
    const bool keypadTest = topic.Tool == topictool::KeypadTest;
    const std::string name = host::SplitPath(ToolFileOf(topic)).Name;
    const bool present = ToolFileExists(Agenda, topic);
    // Yes or No is given only for a file that exists while in a submeeting; a missing file, or
    // being outside a submeeting, shows as not applicable.
    const uint32_t inMaster = !present || !Agenda.Manager.Paths().InSubMeeting() ? text::NotApplicable
                              : ToolLiesInMaster(Agenda, topic)                  ? text::Yes
                                                                                 : text::No;
    SetItemText(headline,
                keypadTest ? ToolName(topic.Tool) : GetString(name.empty() ? text::RunsNoFile : text::RunsFile));
    SetItemText(toolText, ToolName(topic.Tool));
    // A keypad test has no file to show. For other tools, a missing file named Vote reads "Vote
    // (does not exist!)", and an empty name leaves the line blank.
    SetItemText(fileText, keypadTest                ? GetString(text::NotApplicable)
                          : name.empty() || present ? name
                                                    : name + " (does not exist!)");
    SetItemText(masterText, GetString(inMaster));
    SetItemText(goesOnText, GetString(topic.Continues > 0 ? text::Yes : text::No));
}

bool AgnTopicDsp::PreProcessMsg(TMessage& message)
{
    const auto isOnButton = [&](uint32_t id) {
        return Item(id)->ScreenRect().Contains(static_cast<TMouseEvent*>(message.Event)->Screen);
    };
    // The id is tested first, because isOnButton treats the event as a mouse event. Double clicks
    // on a button stay with the dialog.
    if (message.Id != msg::LButtonDblClk || std::ranges::any_of(Buttons, isOnButton))
        return TDialog::PreProcessMsg(message);
    Parent()->PostCommand(cmd::TopicSettings);
    return true;
}
