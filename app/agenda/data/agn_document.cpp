#include "app/agenda/data/agn_document.h"

#include "app/agenda/data/topic_tools.h"
#include "app/agenda/views/agn_views.h"
#include "app/common/data/document_file.h"
#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/topic_notes.h"
#include "info/pollscreens/screens/decoration.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/missing_file.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/views/base_view.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t Agenda = 18599, NoteNotStored = 18658, NoteNotRead = 18659;
}

namespace {

// One that lies beside its agenda is found there also after the meeting has moved.
std::string PictureAt(const std::string& path, std::string_view agenda)
{
    const host::PathParts parts = host::SplitPath(path);
    const std::string beside = host::FolderOf(agenda) + parts.Name + parts.Ext;
    return !host::FileExists(path) && host::FileExists(beside) ? beside : path;
}

} // namespace

AgnSetDocument::AgnSetDocument(MtgDocManager& manager)
    : ToolSetDoc(manager), Cache(CachedFileOf(*this, &ToolSetDoc::GetDefPath)),
      BehaviorsOnDisk(*this, Behaviors,
                      {defaultAgnBehaviors0x01, loadAgnBehaviors, saveAgnBehaviors, transferAgnBehaviors})
{
}

std::string AgnSetDocument::GetApplicationTitle()
{
    return GetString(text::Agenda);
}

int AgnSetDocument::GetToolTypeId()
{
    return tool::Agenda;
}

// Opening.

bool AgnSetDocument::Open(OpenMode mode, std::string_view path)
{
    if (!ToolSetDoc::Open(mode, path))
        return false;
    SettleLocations();
    return true;
}

// An agenda that was brought into a master meeting runs the files of its sub-meetings. One that begins there, without
// topics, keeps what is chosen for each.
void AgnSetDocument::SettleLocations()
{
    const CPathManager folder(Set->GetFolder());
    tWAGNSET0x01_tag header;
    if (!folder.IsConsolidated() || folder.InSubMeeting() || IsReadOnly() || !Cache.LoadSetHeader(header) ||
        header.ResetLocations <= 0)
        return;
    if (header.Count > 0 && (MasterFile() || !ResetTopicLocations() || !Cache.LoadSetHeader(header)))
        return;
    header.ResetLocations = 0;
    Cache.SaveSetHeader(header);
}

int AgnSetDocument::VerifyFiles()
{
    Topics topics;
    return Verify({{GetDefPath(), [&](auto& path) { return loadAgnFile(path, topics); }},
                   {GetBehPath(), BehaviorsOnDisk.Reader()}});
}

void AgnSetDocument::ClearSetManager()
{
    ToolSetDoc::ClearSetManager();
    Cache.Forget();
}

// Topics.

Topics AgnSetDocument::GetTopics()
{
    return CheckSetManager() ? Cache.Load().value_or(Topics()) : Topics();
}

int AgnSetDocument::GetTopicCount()
{
    return CheckSetManager() ? Cache.GetCount() : 0;
}

bool AgnSetDocument::HasTopic(int id)
{
    Topic topic;
    return id > 0 && LoadTopic(id, topic);
}

bool AgnSetDocument::LoadTopic(int id, Topic& topic)
{
    return CheckSetManager() && Cache.LoadTopic(id, topic);
}

bool AgnSetDocument::SaveTopic(Topic& topic, Side side, KeepPlace keep)
{
    const bool isNew = topic.Id == -1;
    CommitOutline(); // which is filled anew afterwards
    if (!CheckSetManager() || !Cache.SaveTopic(topic, side, keep))
        return false;
    // It may have the id of one that was deleted.
    if (std::string note;
        isNew && !IsMissingOrEmpty(GetStemPath()) && loadTopicNote(GetStemPath(), note, topic.Id) && !note.empty())
        StoreTopicNote(topic.Id, {});
    NotifyViews(vn::TopicSaved, topic.Id);
    return true;
}

bool AgnSetDocument::SaveTopics(std::span<const Topic> topics)
{
    return CheckSetManager() && Cache.SavePlaces(topics);
}

void AgnSetDocument::CommitOutline()
{
    if (ztbseview* view = QueryView(viewid::Agenda))
        view->VnCommit(false);
}

bool AgnSetDocument::DeleteTopic(int id)
{
    if (!CheckSetManager() || !Cache.DeleteTopic(id))
        return false;
    NotifyViews(vn::RecordDeleted, id);
    return true;
}

bool AgnSetDocument::ResetTopicLocations()
{
    Topics topics = GetTopics();
    for (Topic& topic : topics)
        topic.OwnFolder = 0;
    return SaveTopics(topics);
}

void AgnSetDocument::UpdateToolFileName(std::string_view oldName, std::string_view newName, int tool,
                                        bool inCurrentFolder)
{
    // Only an agenda of a sub-meeting tells its own files from those of the master meeting.
    const bool onlyOwn = inCurrentFolder && CPathManager(Set->GetFolder()).InSubMeeting();
    Topics changed;
    for (Topic& topic : GetTopics())
        if (topic.Tool == tool && host::SameNoCase(ToolFileOf(topic), oldName) && (topic.OwnFolder || !onlyOwn)) {
            SetToolFile(topic, newName);
            changed.push_back(topic);
        }
    if (SaveTopics(changed))
        for (const Topic& topic : changed)
            RefreshTopicEditor(FindTopicEditor(topic.Id), topic);
}

bool AgnSetDocument::FetchTopicNote(int id, std::string& note)
{
    if (!CheckSetManager())
        return false;
    std::string read;
    if (id == -1 || IsMissingOrEmpty(GetStemPath()))
        return true;
    if (!loadTopicNote(GetStemPath(), read, id)) {
        Manager.App.UserInfo(text::NoteNotRead);
        return false;
    }
    note = std::move(read);
    return true;
}

bool AgnSetDocument::StoreTopicNote(int id, const std::string& note)
{
    int16_t topicId = int16_t(id);
    if (id > 0 && CheckSetManager() && saveTopicNote(GetStemPath(), note, topicId, id))
        return true;
    Manager.App.UserInfo(text::NoteNotStored);
    return false;
}

// Views.

ztbseview* AgnSetDocument::FindTopicEditor(int id)
{
    return QueryView(viewid::TopicEditor, id);
}

ztbseview* AgnSetDocument::FindTopicNoteView(int id)
{
    return QueryView(viewid::TopicNote, id);
}

ztbseview* AgnSetDocument::OpenViewById(uint32_t viewId, int id)
{
    if (viewId == viewid::TopicEditor || viewId == viewid::TopicNote)
        EditInfo = {.Id = int16_t(id), .HasTarget = id > 0};
    return CreateView([&] { return MakeAgnView(*this, viewId); });
}

// Behaviours.

// An agenda that is only looked into, as when a file is renamed, changes nothing on the screens.
void AgnSetDocument::PublishDecoration()
{
    if (Template() == Manager.TemplateOf(tool::Agenda, TemplateUse::Lending))
        return;
    Manager.Decoration() = {.ShowLogo = Behaviors.ShowLogo != 0,
                            .LogoPath = PictureAt(Behaviors.LogoPath.Str(), DocPath()),
                            .LogoPosition = Behaviors.LogoPosition,
                            .ShowWatermark = Behaviors.ShowWatermark != 0,
                            .WatermarkPath = PictureAt(Behaviors.WatermarkPath.Str(), DocPath()),
                            .WatermarkDisplay = Behaviors.WatermarkDisplay};
}

bool AgnSetDocument::LoadLAFLocal()
{
    const bool loaded = BehaviorsOnDisk.LoadLocal();
    PublishDecoration();
    return loaded;
}

bool AgnSetDocument::WriteBehaviors()
{
    PublishDecoration();
    return BehaviorsOnDisk.Save();
}

bool AgnSetDocument::SaveLAFLocal()
{
    PublishDecoration();
    return BehaviorsOnDisk.SaveLocal();
}

BehaviorSource AgnSetDocument::BehaviorsForSheet()
{
    BehaviorSource source = BehaviorsOnDisk.Source(eBEHEDITTYPE::All);
    source.Save = [this] { return WriteBehaviors(); };
    return source;
}
