// With which roster, and into which data set, a poll takes its votes.

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <set>

namespace text {
constexpr uint32_t HasNoNames = 40029, StillNew = 40034;
}

namespace {

bool IsAutomatic(const std::string& path)
{
    int method = RosterMethod::Named;
    return IsNumberedAs(host::SplitPath(path).Name, _AutoPar) && getParMethodFlag(path, method) == filecode::Done &&
           method == RosterMethod::Anonymous;
}

bool IsMadeByPerson(const std::string& path)
{
    int method = RosterMethod::Consolidated;
    return getParMethodFlag(path, method) == filecode::Done && method != RosterMethod::Consolidated &&
           !IsAutomatic(path);
}

// The newest votes with names, where one set alone was polled without: the automatic roster of a secret vote stays
// active, and whoever polls another set, or the next question, may have forgotten it. Not for the same question: a
// second ballot is secret, too.
VoteFile NamedVotesBefore(const std::string& automatic, const std::string& set, int question)
{
    const std::string folder = host::FolderOf(automatic);
    VoteFile newest;
    std::set<std::pair<std::string, int>> secret;
    for (const VoteFile& votes : VotesOfMeeting(folder)) {
        VoteDataFile file;
        const std::string roster = folder + votes.Roster;
        if (!host::SameNoCase(roster, automatic)) {
            if (votes.File.Changed.Seconds >= newest.File.Changed.Seconds && IsMadeByPerson(roster))
                newest = votes;
        } else if (file.OpenExisting(folder + votes.File.Name) == filecode::Done) {
            file.ForEach([&](int, const auto& header, const auto& row) {
                if (HasVotes(header, row))
                    secret.emplace(host::Upper(votes.Set), header.ItemId);
            });
        }
    }
    if (secret.empty() || secret.begin()->first != secret.rbegin()->first)
        return {};
    const bool inOtherSet = secret.begin()->first != host::Upper(set);
    return inOtherSet || (secret.size() == 1 && secret.begin()->second != question) ? newest : VoteFile();
}

// Shall the poll be one with names, as those votes were? Yes when it is.
uint32_t AskForNames(MtgDocManager& manager, const std::string& set, const std::string& roster,
                     zt5xbaseApp::Default proposed)
{
    const TextArguments names = {set, roster, manager.Paths().GetActiveRoster(), roster};
    const uint32_t answer = manager.App.UserConfirm(FormatText(GetString(text::HasNoNames), names), proposed);
    return answer == control::Yes && !manager.Paths().SetActiveRoster(roster) ? control::Cancel : answer;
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
    // It was chosen for a series that came to nothing, perhaps by mistake.
    const uint32_t answer = WantsNew ? Manager.App.UserConfirm(text::StillNew) : control::Yes;
    if (answer == control::Cancel)
        return false;
    if (answer == control::No)
        WantsNew.reset();
    if (WantsNew && !TurnToNew(*WantsNew))
        return false;
    if (const int own = DataSetToOpen(); DataExists() && own != GetDataSet())
        LoadDataSet(own, false); // another one was only looked at
    return TurnToActiveRoster();
}

// Votes are taken with the active roster. Those of other people stay as they are, in a data set of their own.
bool PollingDoc::TurnToActiveRoster()
{
    using Default = zt5xbaseApp::Default;
    const int question = SeqInfo.PollRequest == pollrequest::Single            ? SeqInfo.PollQuestionId
                         : SeqInfo.PollRequest == pollrequest::ItemOnCriterion ? SeqInfo.PollItemId
                                                                               : -1;
    const VoteFile named =
        PollsAnonymously() ? NamedVotesBefore(RosterToPollWith(), Set->GetName(), question) : VoteFile();
    const bool asked = !named.Set.empty();
    if (asked &&
        AskForNames(Manager, named.Set, host::SplitPath(named.Roster).Name, Default::Second) == control::Cancel)
        return false;
    const std::string voted = host::SplitPath(GetVoteRoster()).Name, active = Manager.Paths().GetActiveRoster();
    if (voted.empty() || host::SameNoCase(voted, active))
        return true;
    if (const int own = Set->NewestDataSetOf(active); own != dataset::None)
        return LoadDataSet(own, true);
    const std::string people = Manager.PathOf(tool::Roster, GetVoteRoster());
    const bool losesNames = !asked && PollsAnonymously() && !people.empty() && !IsAutomatic(people);
    const uint32_t answer = losesNames ? AskForNames(Manager, Set->GetName(), voted, Default::First) : control::No;
    return answer == control::No ? NewDataSet() : answer == control::Yes;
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
