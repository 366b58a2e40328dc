// What reports ask of an agenda.

#include "app/agenda/data/agn_document.h"
#include "app/agenda/data/topic_tools.h"
#include "core/app/base_app.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/reports/building/screen_builder.h"
#include "info/reports/building/table_builder.h"
#include "info/reports/rotation_desc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"

namespace text {
constexpr uint32_t No = 18636, Yes = 18637, NotApplicable = 18638;
constexpr uint32_t TopicSettings = 20073, ItsTool = 20075, ItsFile = 20076, InMaster = 20077, GoesOn = 20078;
} // namespace text

bool AgnSetDocument::CanPrint()
{
    return GetTopicCount() > 0;
}

std::unique_ptr<Builder> AgnSetDocument::CreateBuilder(int kind)
{
    if (kind == builderkind::Table)
        return std::make_unique<TableBuilder>(*this);
    return kind == builderkind::Screen ? std::make_unique<ScreenBuilder>(*this) : nullptr;
}

bool AgnSetDocument::FillAgnRotations(Rotations& rotations)
{
    rotations.clear();
    for (Topic& topic : GetTopics()) {
        if (topic.Name.Empty())
            topic.Name = labels::Plain(topic.Text);
        rotations.emplace_back().SetName({topic.Id, topic.Name});
    }
    return !rotations.empty();
}

// The settings are a heading, then lines of label, tab and value.
bool AgnSetDocument::LoadAgendaTopic(int id, Topic& topic, std::string& note, std::string& settings)
{
    if (!LoadTopic(id, topic))
        return false;
    note.clear();
    FetchTopicNote(id, note);
    const std::string file = ToolFileOf(topic);
    const uint32_t inMaster = !Manager.Paths().InSubMeeting() ? text::NotApplicable
                              : MasterFile()                  ? text::Yes
                                                              : text::No;
    const std::pair<uint32_t, std::string> lines[] = {
        {text::ItsTool, ToolName(topic.Tool)},
        {text::ItsFile, file},
        {text::InMaster, GetString(inMaster)},
        {text::GoesOn, GetString(topic.Continues > 0 ? text::Yes : text::No)}};
    settings = GetString(text::TopicSettings) + '\n';
    for (const auto& [label, value] : lines)
        settings += GetString(label) + '\t' + value + '\n';
    return true;
}
