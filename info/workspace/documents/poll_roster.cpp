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
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace text {
constexpr uint32_t RosterLacksKeypads = 49320, OtherRosterIsActive = 49321;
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
    if (GetToolTypeId() == tool::Roster)
        return DocPath();
    const std::string voted = GetVoteRoster();
    return voted.empty() || AwaitsNewRoster() ? ToolSetDoc::RosterToPollWith() : Manager.Paths().GetPath(true) + voted;
}

bool PollingDoc::AllowPoll()
{
    return ToolSetDoc::AllowPoll() && (GetToolTypeId() == tool::Roster || (TurnToActiveRoster() && TurnToAllKeypads()));
}

// Another roster has become active since these votes were taken. They show until the next poll.
bool PollingDoc::AwaitsNewRoster()
{
    tWFILEINFO_tag info;
    int entry = dataset::None;
    const std::string voted = GetVoteRoster();
    return !voted.empty() && IsRecorded() && Manager.Paths().GetFileInfo(GetFileName(), info, entry) &&
           entry == dataset::LookForOne &&
           !host::SameNoCase(host::SplitPath(voted).Name, Manager.Paths().GetActiveRoster());
}

// Questions made up on the spot all go into one set, and nobody thinks of the roster that it began with.
bool PollingDoc::TurnToActiveRoster()
{
    const std::string voted = host::SplitPath(GetVoteRoster()).Name, active = Manager.Paths().GetActiveRoster();
    if (AwaitsNewRoster()) {
        const std::string path = RosterToPollWith();
        const int fitting = HighestDataSetOf(path.substr(host::FolderOf(path).size()));
        return fitting == dataset::None ? NewDataSet() : LoadDataSet(fitting, true);
    }
    if (!Set || !host::SameNoCase(Set->GetName(), TurboSetName) || voted.empty() || active.empty() ||
        host::SameNoCase(voted, active))
        return true;
    const uint32_t answer =
        Manager.App.UserConfirm(FormatText(GetString(text::OtherRosterIsActive), {voted, active, active}));
    return answer == control::No || (answer == control::Yes && NewDataSet());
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
    return (GetVoteRoster().empty() || NewDataSet()) && MakePollRoster();
}
