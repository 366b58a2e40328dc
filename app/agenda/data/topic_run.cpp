#include "app/agenda/data/topic_run.h"

#include "app/agenda/commands.h"
#include "app/agenda/data/topic_tools.h"
#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/files/await_folder.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"

#include <algorithm>

namespace text {
constexpr uint32_t TopicIsNoList = 18627, TopicHasNoTool = 18628, AgendaHasNoResults = 18647, NoVotesYet = 18667;
}

namespace {

// 0: there is none.
uint32_t RefusalOf(const AgnSetDocument& agenda, const Topic& topic, int16_t mode)
{
    if (!CanRun(topic))
        return text::TopicHasNoTool;
    if (mode == runmode::ListView && topic.Tool != tool::List)
        return text::TopicIsNoList;
    if (mode != runmode::Results)
        return 0;
    return topic.Tool == tool::Agenda ? text::AgendaHasNoResults : HasToolData(agenda, topic) ? 0 : text::NoVotesYet;
}

tWAGNACTION_tag ActionOf(const AgnSetDocument& agenda, const Topic& topic, int16_t mode, int16_t origin)
{
    return {.RunMode = topic.Tool == tool::Agenda ? runmode::Agenda : mode,
            .Origin = origin,
            .Tool = topic.Tool,
            .TopicId = topic.Id,
            .Valid = true,
            .ToolPath = TopicToolPath(agenda, topic),
            .AgendaPath = agenda.DocPath()};
}

} // namespace

int16_t RunModeOf(uint32_t command)
{
    switch (command) {
    case cmd::ShowGraph:
        return runmode::Results;
    case cmd::OpenTopicList:
        return runmode::ListView;
    case cmd::OpenTopicTool:
        return runmode::Names;
    default:
        return runmode::Poll;
    }
}

Topics StretchFrom(std::span<const Topic> topics, size_t first, bool onlyTicked)
{
    Topics stretch = {topics[first]};
    for (const Topic& topic : topics.subspan(first + 1)) {
        if (!CanRun(topic) || (onlyTicked && topic.Ticked <= 0))
            continue;
        if (topic.Continues <= 0 || stretch.back().Tool == tool::Agenda)
            break;
        stretch.push_back(topic);
    }
    return stretch;
}

bool RunTopic(AgnSetDocument& agenda, int id, int16_t mode, int16_t origin)
{
    if (!AwaitFolder(agenda.GetMeetingPath()) || (mode == runmode::Poll && !agenda.AllowPoll()))
        return false;
    agenda.SaveAsCurrent();
    const Topics topics = agenda.GetTopics();
    const auto first = std::ranges::find_if(topics, [id](const Topic& topic) { return topic.Id == id; });
    if (const uint32_t refusal = first == topics.end() ? text::TopicHasNoTool : RefusalOf(agenda, *first, mode)) {
        agenda.Manager.App.UserInfo(refusal);
        return false;
    }
    const bool goesOn = mode == runmode::Poll && origin == viewmode::Agenda;
    const Topics stretch =
        goesOn ? StretchFrom(topics, size_t(first - topics.begin()), agenda.Behaviors.OnlyTicked > 0) : Topics{*first};

    MtgDocManager& manager = agenda.Manager;
    agenda.RunsTopics = true;
    manager.HomePath = agenda.DocPath();
    for (const Topic& topic : stretch)
        manager.RegisterAction(ActionOf(agenda, topic, mode, origin), &topic == &stretch.back());
    return true;
}
