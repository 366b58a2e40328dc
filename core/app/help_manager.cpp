#include "core/app/help_manager.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/dialogs/bases/help_hooks.h"
#include "core/dialogs/boxes/message_box.h"
#include "platform/host/text.h"
#include "platform/window/instance.h"

#include <cstdlib>

namespace {

constexpr uint32_t mainFile = 18513; // and one for each of the nine millions behind it
constexpr uint32_t noTopic = 18531;

std::string Written(const TRect& r)
{
    std::string text;
    for (int edge : {r.left, r.top, r.right, r.bottom})
        text += (text.empty() ? "" : ",") + std::to_string(edge);
    return text;
}

} // namespace

uint32_t ZtHelpManager::HelpFileOf(int topic)
{
    int million = topic / 1'000'000;
    return million >= 1 && million <= 9 ? mainFile + uint32_t(million) : mainFile;
}

void ZtHelpManager::SetHelpPath(uint32_t fileText)
{
    std::string name = host::Upper(BaseApp->GetString(fileText));
    if (name.empty())
        return;
    if (name.find('.') == std::string::npos)
        name += ".HLP";
    Path = BaseApp->GetStartupPath() + "HELP\\" + name;
}

uint32_t ZtHelpManager::FindTopic(const THelpInfo& info) const
{
    if (info.Topic)
        return info.Topic;
    if (uint32_t topic = Contexts.Find(info.Item ? info.Item : BaseApp->Frame, info.Control, info.Control))
        return topic;
    // The texts may hold a control's topic under its number.
    int topic = info.Control ? std::atoi(BaseApp->GetString(info.Control).c_str()) : 0;
    return topic > 0 ? uint32_t(topic) : 0;
}

void ZtHelpManager::HelpContents()
{
    SetHelpPath(mainFile);
    BaseApp->RunNotes({"-help", Path});
}

void ZtHelpManager::DeactivateHelp()
{
    if (!Path.empty())
        instance::Tell("help", "");
}

void ZtHelpManager::HelpDisplay(const THelpInfo& info, Place where)
{
    uint32_t topic = FindTopic(info);
    if (Diagnose)
        HelpUFindHook(topic, info, where);
    if (!topic) {
        BaseApp->DoMessage(noTopic, MsgType::Information);
        return;
    }
    SetHelpPath(HelpFileOf(int(topic)));
    std::vector<std::string> arguments{"-help", Path, std::to_string(topic)};
    if (where == Place::PopUp)
        arguments.push_back("-popup=" +
                            Written(info.Place.IsEmpty() && info.Item ? info.Item->ScreenRect() : info.Place));
    BaseApp->RunNotes(arguments);
}

void ZtHelpManager::HelpUFindHook(uint32_t topic, const THelpInfo& info, Place where)
{
    bool inTable = Contexts.Find(info.Item, info.Control, info.Control) != 0;
    std::string_view from = info.Topic ? "ExStyle" : inTable ? "HelpTable" : topic ? "StringTable" : "Unknown";
    std::string text =
        HelpUFindHooks(topic, info.Control, from, where == Place::HelpWindow ? HelpKind::Page : HelpKind::WhatsThis);
    ZTMessageBox(nullptr).DoMessage(
        text, info.Item ? "Control/Dialog/Window - Context Help" : "Menu Help - Context Help", {});
}
