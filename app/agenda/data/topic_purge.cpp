#include "app/agenda/data/topic_purge.h"

#include "app/agenda/data/agn_document.h"
#include "app/agenda/data/topic_tools.h"
#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/dialogs/purge_dialogs.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/text.h"

#include <algorithm>

namespace text {
constexpr uint32_t PurgeAllTopics = 18623, ReallyPurgeAll = 18624, ReallyPurgeTopic = 18625;
constexpr uint32_t TopicHasNoData = 18626, AgendaHasNoData = 18646, PolledBefore = 18665, PolledBehind = 18666;
constexpr uint32_t DataAreProtected = 17208, ProtectedCaption = 18613, PurgeFile = 17709, ConfirmCaption = 19619;
constexpr uint32_t NotOfSubAgendas = 40200;
} // namespace text

namespace {

enum class Purged
{
    Nothing, // there was nothing to purge
    Handled, // purged, or kept on purpose
    Stopped
};

bool Agrees(uint32_t question)
{
    return BaseApp->UserYesNo(question, zt5xbaseApp::Default::Second) == control::Yes;
}

void DeleteVotes(AgnSetDocument& agenda, const Topic& topic, PollingDoc* open)
{
    if (open)
        return open->PurgeData({.PollData = true});
    const std::string path = agenda.Manager.Paths().GetPath(true) + ToolFileOf(topic);
    if (!MakeSetManager(path)->DeleteData())
        agenda.CheckError(filecode::CannotWrite, path);
    agenda.Manager.Users().CheckCurrentData(path, topic.Tool);
}

// Each purge does to a list what its sheet says: that of one file offers to drop the items, that of all does not.
enum class Scope
{
    OneTopic,
    AllTopics
};

void PurgeList(AgnSetDocument& agenda, const std::string& path, Scope scope)
{
    if (PurgeBlankList(path) || scope == Scope::AllTopics)
        return;
    if (const DocLoan list = agenda.Manager.Lend(path))
        list->PurgeItems();
}

Purged PurgeTopic(TWindow& parent, AgnSetDocument& agenda, const Topic& topic, Scope scope)
{
    if (!_MtgPurge.PollData && !_MtgPurge.BlankLists) // only participants go: nobody is asked about votes
        return Purged::Nothing;
    if (topic.Tool == tool::Agenda) {
        BaseApp->UserInfo(text::NotOfSubAgendas);
        return Purged::Nothing;
    }
    const std::string file = ToolFileOf(topic), path = TopicToolPath(agenda, topic);
    auto* open = dynamic_cast<PollingDoc*>(agenda.Manager.FindDocument(path));
    if (open && open->QueryViews(viewid::Polling)) {
        BaseApp->UserInfo(GetString(text::PolledBefore) + file + GetString(text::PolledBehind));
        return Purged::Stopped;
    }
    const bool blankList = topic.Tool == tool::List && _MtgPurge.BlankLists;
    if (!blankList && !HasToolData(agenda, topic))
        return Purged::Nothing;

    const CPathManager& meeting = agenda.Manager.Paths();
    if (topic.KeepsData)
        return DoPathOk(&parent, text::DataAreProtected, meeting, file, text::ProtectedCaption) ? Purged::Handled
                                                                                                : Purged::Stopped;
    const uint32_t answer = _MtgPurge.ConfirmEach
                                ? DoPathConfirm(&parent, text::PurgeFile, meeting, {file}, text::ConfirmCaption)
                                : control::Yes;
    if (answer == control::Yes && _MtgPurge.PollData)
        DeleteVotes(agenda, topic, open);
    if (answer == control::Yes && blankList)
        PurgeList(agenda, path, scope);
    return answer == control::Cancel ? Purged::Stopped : Purged::Handled;
}

// Several topics may run one file. Its votes are asked about once, and stay when one of them keeps them.
Topics OneForEachFile(const Topics& all)
{
    Topics ones;
    for (const Topic& topic : all) {
        const std::string file = ToolFileOf(topic);
        const auto same =
            std::ranges::find_if(ones, [&](const Topic& one) { return host::SameNoCase(ToolFileOf(one), file); });
        if (same != ones.end())
            same->KeepsData |= topic.KeepsData;
        else if (!file.empty())
            ones.push_back(topic);
    }
    return ones;
}

void PurgeAllTopics(TWindow& parent, AgnSetDocument& agenda)
{
    bool found = false;
    for (const Topic& topic : OneForEachFile(agenda.GetTopics())) {
        const Purged purged = PurgeTopic(parent, agenda, topic, Scope::AllTopics);
        if (purged == Purged::Stopped)
            return;
        found |= purged == Purged::Handled;
    }
    MtgDocManager& manager = agenda.Manager;
    found |= _MtgPurge.AnonParticipants && manager.PurgeAnonPars(manager.DataFolder());
    found |= _MtgPurge.NamedParticipants && manager.PurgeNamedPars(manager.DataFolder());
    if (!found)
        BaseApp->UserInfo(text::AgendaHasNoData);
}

} // namespace

void PurgeAgendaData(TWindow& parent, AgnSetDocument& agenda)
{
    if (agenda.GetTopicCount() > 0 && Agrees(text::PurgeAllTopics) &&
        (!_MtgPurge.ConfirmPurge || Agrees(text::ReallyPurgeAll)) && RunPurge_Batch(_MtgPurge, &parent, true))
        PurgeAllTopics(parent, agenda);
    _MtgPurge.BlankLists = false;
}

void PurgeTopicData(TWindow& parent, AgnSetDocument& agenda, int topicId)
{
    Topic topic;
    const bool hasFile = agenda.LoadTopic(topicId, topic) && !ToolFileOf(topic).empty();
    if (!hasFile || (RunPurge_File(_MtgPurge, ToolFileOf(topic), &parent, topic.Tool != tool::List) &&
                     (!_MtgPurge.ConfirmPurge || Agrees(text::ReallyPurgeTopic)) &&
                     PurgeTopic(parent, agenda, topic, Scope::OneTopic) == Purged::Nothing))
        BaseApp->UserInfo(text::TopicHasNoData);
    _MtgPurge.BlankLists = false;
}
