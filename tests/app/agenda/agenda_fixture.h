#pragma once

#include "app/agenda/commands.h"
#include "app/agenda/data/topic_tools.h"
#include "app/agenda/views/agenda_view.h"
#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/text_substitution.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "tests/support/program_fixture.h"

inline Topic TopicOf(std::string_view text, std::string_view file = {}, bool continues = false)
{
    Topic topic;
    defaultAgnTopic0x01(topic, -1);
    topic.Order = -1;
    topic.Text = text;
    topic.Tool = int16_t(GetToolId(host::SplitPath(file).Ext));
    topic.OwnFolder = 1;
    topic.Continues = continues;
    SetToolFile(topic, file);
    return topic;
}

class AgendaFixture : public ProgramFixture
{
protected:
    AgnSetDocument& OpenAgenda(Topics topics, std::string_view file = "DAY.WAM")
    {
        auto* agenda = Open<AgnSetDocument>(MakeSet(file));
        for (Topic& topic : topics)
            agenda->SaveTopic(topic);
        Select(1);
        return *agenda;
    }

    AgnSetDocument& Agenda() { return dynamic_cast<AgnSetDocument&>(*Manager().GetCurrentDoc()); }
    void Select(int id) { ActiveView<AgendaVw>()->SelectRecord(id); }

    // "One* Two": as the file has them; a star for a tick.
    std::string Stored()
    {
        Topics topics;
        loadAgnFile(Agenda().DocPath(), topics);
        std::string texts;
        for (const Topic& topic : topics)
            texts += (texts.empty() ? "" : " ") + labels::Plain(topic.Text) + (topic.Ticked ? "*" : "");
        return texts;
    }
};
