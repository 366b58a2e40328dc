#include "app/agenda/data/topic_tools.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t NoTool = 18632, Agenda = 18618, Groups = 18617, Questions = 18616, List = 18615, Roster = 18633;
constexpr uint32_t KeypadTest = 18634, NoToolFile = 18635;
} // namespace text

std::string ToolFileOf(const tWAGNTOPIC0x01_tag& topic)
{
    std::string_view file = topic.ToolFile;
    file.remove_prefix(file.starts_with('\\'));
    const host::PathParts parts = host::SplitPath(file);
    const bool plain = !parts.Name.empty() && file.find_first_of(":*?/\\") == file.npos;
    return plain && topic.Tool != tool::None && GetToolId(parts.Ext) == topic.Tool ? std::string(file) : "";
}

void SetToolFile(tWAGNTOPIC0x01_tag& topic, std::string_view file)
{
    topic.ToolFile = file.empty() ? "" : '\\' + std::string(file);
}

void ClearTool(tWAGNTOPIC0x01_tag& topic)
{
    topic.Tool = tool::None;
    topic.ToolFile = "";
    topic.OwnFolder = 0;
}

bool CanRun(const tWAGNTOPIC0x01_tag& topic)
{
    return topic.Tool == topictool::KeypadTest || !ToolFileOf(topic).empty();
}

bool IsTurboTopic(const tWAGNTOPIC0x01_tag& topic)
{
    return topic.Tool == tool::Question && host::SameNoCase(host::SplitPath(ToolFileOf(topic)).Name, TurboSetName);
}

std::string ToolName(int tool)
{
    constexpr uint32_t names[] = {text::NoTool, text::Agenda, text::Groups,     text::Questions,
                                  text::List,   text::Roster, text::KeypadTest, text::NoToolFile};
    return tool >= 0 && tool < int(std::size(names)) ? GetString(names[tool]) : "";
}

void AcceptForeignTopic(tWAGNTOPIC0x01_tag& topic)
{
    topic.Version = 1;
    topic.Id = topic.Order = -1;
    topic.Name.Close();
    topic.Text.Close();
    SetToolFile(topic, ToolFileOf(topic));
    if (!CanRun(topic) && topic.Tool != topictool::NoFile)
        ClearTool(topic);
    topic.Ticked = topic.Ticked != 0;
    topic.Continues = topic.Continues > 0;
    topic.KeepsData = topic.KeepsData != 0;
    topic.OwnFolder = topic.OwnFolder != 0;
}

std::string TopicToolPath(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic)
{
    const std::string file = ToolFileOf(topic);
    const IniPathManager& paths = agenda.Manager.Paths();
    if (file.empty() || !agenda.Set)
        return {};
    if (!paths.InSubMeeting() || agenda.TemplateFlag)
        return agenda.Set->GetFolder() + file;
    const std::string own = paths.GetPath(true) + file, master = paths.GetMasterPath(true) + file;
    if (agenda.MasterFile())
        return _fileExists(own, false) ? own : master;
    // A copied sub-meeting names sets as its own that its master meeting lends.
    const bool isLent = IsLent(topic.Tool) && !IsTurboTopic(topic) && _fileExists(master, false);
    return topic.OwnFolder && !isLent ? own : agenda.Manager.InPlaceOf(master);
}

bool ToolFileExists(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic)
{
    const std::string path = TopicToolPath(agenda, topic);
    return IsTurboTopic(topic) || (!path.empty() && _fileExists(path, false));
}

bool ToolLiesInMaster(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic)
{
    const IniPathManager& paths = agenda.Manager.Paths();
    return paths.InSubMeeting() &&
           host::SameNoCase(TopicToolPath(agenda, topic), paths.GetMasterPath(true) + ToolFileOf(topic));
}

void SetToolLocation(const ToolSetDoc& agenda, tWAGNTOPIC0x01_tag& topic, bool inMaster)
{
    topic.OwnFolder = !agenda.Manager.Paths().InSubMeeting() || inMaster == agenda.MasterFile();
}

bool HasToolData(const ToolSetDoc& agenda, const tWAGNTOPIC0x01_tag& topic)
{
    const auto set = MakeSetManager(agenda.Manager.Paths().GetPath(true) + ToolFileOf(topic));
    return set && !set->DataSets().empty();
}
