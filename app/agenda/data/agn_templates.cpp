// A whole agenda, or one topic, as a template: an archive of all that has been put together in the temporary folder.

#include "app/agenda/data/agn_document.h"
#include "app/agenda/data/topic_tools.h"
#include "app/agenda/views/agenda_view.h"
#include "app/common/clipboard/record_clipboard.h"
#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/topic_notes.h"
#include "info/workspace/files/template_staging.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"

namespace text {
constexpr uint32_t TemplateWithoutTopics = 18657, TopicTemplateDamaged = 40201;
}

namespace {

using Note = TextField<LongestNote + 1>;

AgendaVw* ActiveRunView(AgnSetDocument& agenda)
{
    auto* view = dynamic_cast<AgendaVw*>(agenda.Manager.GetActiveView());
    return view && &view->Document() == &agenda ? view : nullptr;
}

std::string TopicRecordPath(const std::string& staging, std::string_view name)
{
    return host::JoinPath(staging, std::string(name) + std::string(_DefExt));
}

// Null when the topic names no tool that a template could hold, or one that is gone.
std::unique_ptr<FileSetManager> SetOfTopic(const AgnSetDocument& agenda, const Topic& topic)
{
    const std::string path = TopicToolPath(agenda, topic);
    return topic.Tool != tool::Agenda && _fileExists(path, true) ? MakeSetManager(path) : nullptr;
}

bool StageSet(AgnSetDocument& agenda, const FileSetManager& set, const std::string& staging)
{
    return set.Copy(staging, set.GetName(), false) || agenda.CheckError(filecode::CannotWrite, staging);
}

// The staged agenda names only files that come with it.
bool StageToolFiles(AgnSetDocument& agenda, const std::string& stagedAgenda, const std::string& staging, bool withFiles)
{
    Topics topics;
    if (const int code = loadAgnFile(stagedAgenda, topics); code < filecode::Nothing)
        return agenda.CheckError(code, stagedAgenda);
    if (topics.empty())
        return BaseApp->UserYesNo(text::TemplateWithoutTopics) == control::Yes;
    for (Topic& topic : topics) {
        const bool namesFile = topic.Tool == tool::Agenda || !ToolFileOf(topic).empty();
        const auto set = withFiles && namesFile ? SetOfTopic(agenda, topic) : nullptr;
        if (set && !StageSet(agenda, *set, staging))
            return false;
        if (!withFiles || (namesFile && !set))
            ClearTool(topic);
        topic.OwnFolder = 1;
    }
    return agenda.CheckError(saveAgnFile(stagedAgenda, topics), stagedAgenda);
}

// The record, and behind it the note when there is one.
bool StageTopic(AgnSetDocument& agenda, const std::string& staging, std::string_view name)
{
    AgendaVw* view = dynamic_cast<AgendaVw*>(agenda.QueryView(viewid::Agenda));
    Topic topic;
    std::string note;
    if (!view || !view->LoadSelectedTopic(topic) || !agenda.FetchTopicNote(topic.Id, note))
        return false;
    const auto set = SetOfTopic(agenda, topic);
    if (!set)
        return agenda.CheckError(filecode::CannotRead, TopicToolPath(agenda, topic));
    EmptyStagingFolder(staging);
    if (!StageSet(agenda, *set, staging))
        return false;
    topic.Id = topic.Order = -1;
    topic.Ticked = topic.Unused1058 = topic.Continues = 0;
    topic.OwnFolder = 1;
    BlockWriter block;
    block.Add(topic);
    if (Note field; !note.empty())
        block.Add(field = note);
    return host::ReplaceFile(TopicRecordPath(staging, name), block.Bytes) == FileError::None ||
           agenda.CheckError(filecode::CannotWrite, staging);
}

} // namespace

bool AgnSetDocument::MakeTemplate(std::string_view path, const MakeTemplateOptions& options)
{
    const std::string staging = Manager.App.GetTempDir(), name = host::SplitPath(path).Name;
    if (staging.empty() || path.find('\\') == path.npos)
        return false;
    const bool staged = options.WholeAgenda ? ToolSetDoc::MakeTemplate(path, {.Compress = false}) &&
                                                  StageToolFiles(*this, host::JoinPath(staging, name + GetDefExt()),
                                                                 staging, options.WithToolFiles)
                                            : StageTopic(*this, staging, name);
    if (!staged)
        EmptyStagingFolder(staging);
    return staged && (!options.Compress || CompressStagingFolder(staging, path));
}

bool AgnSetDocument::CanLoadTemplate()
{
    return ActiveRunView(*this) != nullptr;
}

bool AgnSetDocument::GetTemplateFile(std::string& name)
{
    AgendaVw* view = ActiveRunView(*this);
    Topic topic;
    if (!view || !view->LoadSelectedTopic(topic) || topic.Tool == tool::Agenda ||
        !host::FileExists(TopicToolPath(*this, topic)))
        return false;
    name = ToolFileOf(topic);
    return true;
}

bool AgnSetDocument::LoadTemplateTopic(std::string_view name, std::string_view file)
{
    AgendaVw* view = ActiveRunView(*this);
    if (!view)
        return false;
    const std::string path = TopicRecordPath(Manager.App.GetTempDir(), name);
    std::string bytes;
    host::ReadWholeFile(path, bytes);
    host::DeleteFile(path);
    BlockReader block(bytes);
    Topics read;
    std::vector<Note> note;
    if (!block.Read(1, read)) {
        Manager.App.SysError(text::TopicTemplateDamaged);
        return false;
    }
    Topic& topic = read.front();
    topic.Tool = int16_t(GetToolId(host::SplitPath(file).Ext));
    SetToolFile(topic, file);
    AcceptForeignTopic(topic);
    SetToolLocation(*this, topic, false); // its files are copied into the data folder
    if (!Commit())
        return false;
    topic.Order = int16_t(view->GetSelectedIndex());
    if (!SaveTopic(topic))
        return false;
    view->SelectRecord(topic.Id);
    if (block.Read(1, note) && !note.front().Empty())
        StoreTopicNote(topic.Id, note.front().Str());
    return true;
}
