// Before a poll begins, and before any votes are touched for it: would its roster count everybody in the room?

#include "core/app/base_app.h"
#include "core/util/files/files.h"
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

#include <algorithm>

namespace text {
constexpr uint32_t RosterLacksKeypads = 49320;
}

namespace {

bool IsAutomatic(const std::string& path)
{
    int method = RosterMethod::Named;
    return IsNumberedAs(host::SplitPath(path).Name, _AutoPar) && getParMethodFlag(path, method) == filecode::Done &&
           method == RosterMethod::Anonymous;
}

// How many of the ports' keypads a roster has no participant for.
int LackingKeypads(const std::string& path, const tWPADDEFS0x01_tag& table)
{
    tWPARSET0x02_tag set;
    Participants everybody, roster;
    createParAnonymous(table, set, everybody);
    if (loadParFile(path, set, roster) != filecode::Done)
        return 0;
    return int(std::ranges::count_if(everybody, [&](const tWPARTICIPANT0x02_tag& wanted) {
        return std::ranges::none_of(roster, [&](const tWPARTICIPANT0x02_tag& participant) {
            return participant.Port == wanted.Port && participant.Address == wanted.Address;
        });
    }));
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
    return TurnToActiveRoster() && TurnToAllKeypads();
}

// Votes are taken with the active roster. Those of other people stay as they are, in a data set of their own.
bool PollingDoc::TurnToActiveRoster()
{
    const std::string voted = host::SplitPath(GetVoteRoster()).Name, active = Manager.Paths().GetActiveRoster();
    if (voted.empty() || host::SameNoCase(voted, active))
        return true;
    const int own = Set->NewestDataSetOf(active);
    return own == dataset::None ? NewDataSet() : LoadDataSet(own, true);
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

bool PollingDoc::TurnToAllKeypads()
{
    const tWPADDEFS0x01_tag& table = Manager.KeypadTable();
    const std::string path = RosterToPollWith();
    const int lacking = table.DataSource == DataSource::Keypads && IsAutomatic(path) ? LackingKeypads(path, table) : 0;
    if (lacking == 0)
        return true;
    const uint32_t answer = Manager.App.UserConfirm(
        FormatText(GetString(text::RosterLacksKeypads), {host::SplitPath(path).Name, lacking, getParCount(table)}));
    if (answer != control::Yes)
        return answer == control::No;
    return TurnToOthers();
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
