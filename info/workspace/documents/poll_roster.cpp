// With which roster, and into which data set, a poll takes its votes.

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t HasNoNames = 40029;
}

namespace {

bool IsAutomatic(const std::string& path)
{
    int method = RosterMethod::Named;
    return IsNumberedAs(host::SplitPath(path).Name, _AutoPar) && getParMethodFlag(path, method) == filecode::Done &&
           method == RosterMethod::Anonymous;
}

} // namespace

std::string PollingDoc::RosterToPollWith()
{
    return GetToolTypeId() == tool::Roster ? DocPath() : ToolSetDoc::RosterToPollWith();
}

bool PollingDoc::TurnToVoters()
{
    if (GetToolTypeId() == tool::Roster || SeqInfo.ResumeToCaller) // what a graph shows is replaced where it lies
        return true;
    if (SeqInfo.PollRequest == pollrequest::Series)
        WantsNew.reset(); // is asked again
    if (WantsNew && !TurnToNew(*WantsNew))
        return false;
    if (const int own = DataSetToOpen(); DataExists() && own != GetDataSet())
        LoadDataSet(own, false); // another one was only looked at
    return TurnToActiveRoster();
}

// Votes are taken with the active roster. Those of other people stay as they are, in a data set of their own.
bool PollingDoc::TurnToActiveRoster()
{
    const std::string voted = host::SplitPath(GetVoteRoster()).Name, active = Manager.Paths().GetActiveRoster();
    if (voted.empty() || host::SameNoCase(voted, active))
        return true;
    if (const int own = Set->NewestDataSetOf(active); own != dataset::None)
        return LoadDataSet(own, true);
    const std::string people = Manager.PathOf(tool::Roster, GetVoteRoster());
    if (PollsAnonymously() && !people.empty() && !IsAutomatic(people)) { // often left from a straw poll
        const TextArguments names = {Set->GetName(), voted, active, voted};
        switch (Manager.App.UserConfirm(FormatText(GetString(text::HasNoNames), names))) {
        case control::Yes:
            return Manager.Paths().SetActiveRoster(voted);
        case control::No:
            break;
        default:
            return false;
        }
    }
    return NewDataSet();
}

// One that came to nothing leaves the votes in sight that were there before.
void PollingDoc::PollEnded()
{
    ChosenRoster.clear();
    if (FoundDataSet())
        WantsNew.reset();
    else
        CheckKillRoster();
    if (HasDataSets() && !FoundDataSet())
        TakeDataSet(DataSetToOpen());
}

bool PollingDoc::PollsAnonymously()
{
    return IsAutomatic(RosterToPollWith());
}

bool PollingDoc::TurnToOthers()
{
    return (GetVoteRoster().empty() || NewDataSet()) && MakePollRoster();
}

bool PollingDoc::TurnToNew(Voters voters)
{
    WantsNew = voters;
    return voters == Voters::Others ? TurnToOthers() : NewDataSet();
}
