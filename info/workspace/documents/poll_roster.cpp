// With which roster, and into which data set, a poll takes its votes.

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/pollscreens/vote_screen.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <utility>

namespace text {
constexpr uint32_t NoPollingRoster = 29102, NamesAgain = 40029, MembersAgain = 40050, OlderInGraph = 40051,
                   StillNew = 40034, SecretAgain = 40036, NamesInGraph = 40037, OthersInGraph = 40047,
                   IntoChosen = 40048, InSecret = 40046, WithNames = 40055, SecretInGraph = 40056, NamesThere = 40057;
}

namespace {

// With their names, or in secret.
bool AreSamePeople(const IniPathManager& paths, const std::string& roster, const std::string& other)
{
    const std::string people = paths.GetNamedRoster(roster);
    return host::SameNoCase(roster, other) ||
           (!people.empty() && host::SameNoCase(people, paths.GetNamedRoster(other)));
}

bool IsIn(const VotedScreens& votes, const VoteScreen& asked)
{
    return std::ranges::any_of(votes,
                               [&](const auto& voted) { return asked.Asks(voted.first.first, voted.first.second); });
}

bool AreAllIn(const VotedScreens& votes, std::span<const VoteScreen> asked)
{
    return std::ranges::all_of(asked,
                               [&](const VoteScreen& screen) { return !screen.IsRunnable() || IsIn(votes, screen); });
}

// Once somebody agrees. False: cancelled.
bool TurnTo(MtgDocManager& manager, const std::string& roster, uint32_t question, zt5xbaseApp::Default proposed)
{
    IniPathManager& paths = manager.Paths();
    if (roster.empty() || !_fileExists(ParSetManager(paths.GetPath(true), roster).GetDefPath(), false))
        return true;
    const uint32_t answer = manager.App.UserConfirm(FormatText(GetString(question), {roster}), proposed);
    return answer == control::No || (answer == control::Yes && paths.SetActiveRoster(roster));
}

} // namespace

std::string PollingDoc::RosterToPollWith()
{
    return GetToolTypeId() == tool::Roster ? DocPath() : ToolSetDoc::RosterToPollWith();
}

bool PollingDoc::TurnToVoters(std::span<const VoteScreen> asked)
{
    if (GetToolTypeId() == tool::Roster)
        return true;
    if (SeqInfo.ResumeToCaller)
        return MayAskVotersOfGraph(asked);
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
    return TurnToLastVotes() && TurnToActiveRoster(asked);
}

// What a graph shows is replaced where it lies.
bool PollingDoc::MayAskVotersOfGraph(std::span<const VoteScreen> asked)
{
    IniPathManager& paths = Manager.Paths();
    const int shown = GetDataSet();
    const std::string voters = Set->GetVoteRosterName(shown), active = paths.GetActiveRoster();
    if (voters.empty())
        return true;
    if (VotesIn(shown).empty()) // its poll ended before anybody had voted
        return TurnToVotersOf(shown);
    const auto agrees = [&](const std::string& question) {
        return Manager.App.UserYesNo(question, zt5xbaseApp::Default::Second) == control::Yes;
    };
    if (!IsOfActivePeople(shown))
        return agrees(FormatText(GetString(text::OthersInGraph), {NameOfDataSet(shown)}));
    if (const int last = DataSetToOpen(); last != shown && host::SameNoCase(voters, Set->GetVoteRosterName(last))) {
        if (!agrees(FormatText(GetString(text::OlderInGraph), {NameOfDataSet(shown), last + 1})))
            return false;
    } else if (IsSecret(shown)
                   ? paths.HasNames(active)
                   : !host::SameNoCase(voters, active) || AreAllIn(VotesOfActivePeople(Taken::InSecret), asked)) {
        if (!agrees(GetString(IsSecret(shown) ? text::SecretInGraph : text::NamesInGraph)))
            return false;
    }
    // As from the list: after a secret vote the next one asks about names.
    return !IsSecret(shown) || !paths.HasNames(active) || paths.ChooseRoster(voters);
}

// A person may have chosen another data set for these votes. Before a series they choose again.
bool PollingDoc::TurnToLastVotes()
{
    const int last = DataSetToOpen(), chosen = GetDataSet();
    if (!DataExists() || last == chosen)
        return true;
    const uint32_t answer = !IsChosen || SeqInfo.PollRequest == pollrequest::Series || !IsOfActivePeople(chosen) ||
                                    HaveOtherWeights(Set->GetVoteRosterName(chosen)) // they could not go there
                                ? control::No
                                : Manager.App.UserConfirm(FormatText(GetString(text::IntoChosen),
                                                                     {NameOfDataSet(chosen), NameOfDataSet(last)}));
    return answer == control::Yes ? TurnToVotersOf(chosen) : answer == control::No && LoadDataSet(last, false);
}

bool PollingDoc::TurnToActiveRoster(std::span<const VoteScreen> asked)
{
    return (Manager.Paths().GetActiveRoster().empty() || AgreeOnSecrecy(asked)) && GoOnInSecret(asked) &&
           TurnToVotesOfActiveRoster();
}

// Those of other people stay as they are, in a data set of their own, and so do those that counted differently.
bool PollingDoc::TurnToVotesOfActiveRoster()
{
    IniPathManager& paths = Manager.Paths();
    if (const std::string before = paths.GetActiveRoster();
        HaveOtherWeights(before) && !paths.ChooseRoster({}, paths.GetNamedRoster(before)))
        return false;
    const std::string voted = host::SplitPath(GetVoteRoster()).Name, active = paths.GetActiveRoster();
    if (voted.empty() || host::SameNoCase(voted, active))
        return true;
    const int own = Set->NewestDataSetOf(active);
    return own == dataset::None ? NewDataSet() : LoadDataSet(own, true);
}

std::string PollingDoc::RosterOfVotes(int dataSet)
{
    const std::string voted = Set->GetVoteRosterName(dataSet);
    return voted.empty() ? Manager.Paths().GetActiveRoster() : voted;
}

std::string PollingDoc::TellHowPeopleVote(const std::string& title)
{
    const IniPathManager& paths = Manager.Paths();
    const std::string voters = RosterOfVotes(GetDataSet());
    return paths.GetNamedRoster(voters).empty()
               ? title
               : FormatText(GetString(paths.HasNames(voters) ? text::WithNames : text::InSecret), {title});
}

// A graph may show secret votes that are older than those of the active roster.
bool PollingDoc::TurnToPresentWeights()
{
    IniPathManager& paths = Manager.Paths();
    const std::string voters = RosterOfVotes(GetDataSet()), active = paths.GetActiveRoster();
    if (!HaveOtherWeights(voters))
        return true;
    const bool isActive = !paths.HasNames(active) && AreSamePeople(paths, voters, active);
    return (isActive || paths.ChooseRoster({}, paths.GetNamedRoster(voters))) && TurnToVotesOfActiveRoster();
}

// People who vote in secret again need no other data set, though they have voted on another document meanwhile. Whoever
// has just chosen a new roster wants what is asked again beside the votes before. Groups cut the votes of their own
// roster alone.
bool PollingDoc::GoOnInSecret(std::span<const VoteScreen> asked)
{
    IniPathManager& paths = Manager.Paths();
    const std::string active = paths.GetActiveRoster(), people = paths.GetNamedRoster(active);
    const bool isForVotes = GetToolTypeId() == tool::Group && !active.empty();
    if (people.empty() || paths.HasNames(active) || isForVotes || Set->NewestDataSetOf(active) != dataset::None)
        return true;
    const std::vector<int> numbers = Set->VotedDataSets();
    const auto last = std::ranges::find_if(std::views::reverse(numbers), [&](int number) {
        return IsSecret(number) && host::SameNoCase(paths.GetNamedRoster(Set->GetVoteRosterName(number)), people);
    });
    if (last == numbers.rend() || HaveOtherWeights(Set->GetVoteRosterName(*last)))
        return true;
    const VotedScreens votes = active.empty() ? VotesIn(*last) : VotedScreens();
    return std::ranges::any_of(asked, [&](const VoteScreen& screen) { return IsIn(votes, screen); }) ||
           paths.ChooseRoster(Set->GetVoteRosterName(*last));
}

VotedScreens PollingDoc::VotesIn(int dataSet)
{
    VotedScreens screens;
    VoteDataFile file;
    if (file.OpenExisting(Set->GetDataPath(dataSet)) == filecode::Done)
        file.ForEach([&](int, const tWQMDDATARECORDHEADER0x01_tag& header, const auto& row) {
            if (HasVotes(header, row))
                screens[{header.ItemId, header.CriterionId}] = dataSet;
        });
    return screens;
}

bool PollingDoc::IsOfActivePeople(int dataSet)
{
    const std::string voters = Set->GetVoteRosterName(dataSet);
    return !voters.empty() && AreSamePeople(Manager.Paths(), voters, Manager.Paths().GetActiveRoster());
}

bool PollingDoc::IsSecret(int dataSet)
{
    return !Manager.Paths().HasNames(Set->GetVoteRosterName(dataSet));
}

VotedScreens PollingDoc::VotesOfActivePeople(Taken how)
{
    VotedScreens votes;
    for (int number : Set->VotedDataSets())
        if (IsOfActivePeople(number) && IsSecret(number) == (how == Taken::InSecret))
            for (const auto& [screen, last] : VotesIn(number))
                votes[screen] = last;
    return votes;
}

bool PollingDoc::WasAskedBothWays(const std::set<int>& dataSets)
{
    const auto counts = [&](int dataSet) { return dataSets.empty() || dataSets.contains(dataSet); };
    const VotedScreens secret = VotesOfActivePeople(Taken::InSecret);
    return std::ranges::any_of(VotesOfActivePeople(Taken::WithNames), [&](const auto& open) {
        const auto other = secret.find(open.first);
        return other != secret.end() && counts(open.second) && counts(other->second);
    });
}

// Whoever chose other people may forget to change back, unless these have the document to themselves.
bool PollingDoc::HaveOnlyVoted(std::string_view others)
{
    return Set->NewestDataSetOf(others) != dataset::None && std::ranges::all_of(Set->VotedDataSets(), [&](int number) {
               return Manager.Paths().GetNamedRoster(Set->GetVoteRosterName(number)).empty();
           });
}

// What was voted on in secret is asked so again. Between open and secret votes people forget to change the active
// roster.
bool PollingDoc::AgreeOnSecrecy(std::span<const VoteScreen> asked)
{
    using Default = zt5xbaseApp::Default;
    const IniPathManager& paths = Manager.Paths();
    const std::string active = paths.GetActiveRoster();
    if (std::ranges::none_of(asked, &VoteScreen::IsRunnable))
        return true;
    const VotedScreens secret = VotesOfActivePeople(Taken::InSecret), open = VotesOfActivePeople(Taken::WithNames);
    const bool wasSecret = AreAllIn(secret, asked);
    if (PollsAnonymously()) {
        const bool areOthers = paths.GetNamedRoster(active).empty();
        if ((areOthers && HaveOnlyVoted(active)) || (wasSecret && !AreAllIn(open, asked)))
            return true;
        return TurnTo(Manager, paths.GetLastNamed(), areOthers ? text::MembersAgain : text::NamesAgain,
                      !areOthers && !wasSecret && AreAllIn(open, asked) ? Default::First : Default::Second) &&
               (!areOthers || host::SameNoCase(paths.GetActiveRoster(), active) || AgreeOnSecrecy(asked));
    }

    // Where all was secret so far, something new may be, too, whatever was chosen for votes elsewhere; and so it may
    // while names were only agreed to for one vote. What is left of a series that was begun in secret is not asked with
    // names unasked.
    bool isBegun = false, isLeft = false;
    for (const VoteScreen& screen : asked)
        if (screen.IsRunnable()) {
            const bool wasAsked = IsIn(secret, screen);
            isBegun |= wasAsked;
            isLeft |= !wasAsked && !IsIn(open, screen);
        }
    const bool areNamesChosen = paths.GetNamedRoster({}).empty();
    const bool mayBeSecret = !secret.empty() && (open.empty() || (isLeft && !areNamesChosen));
    return !(wasSecret || mayBeSecret || (isBegun && isLeft)) ||
           TurnTo(Manager, Set->GetVoteRosterName(std::ranges::max(std::views::values(secret))), text::SecretAgain,
                  wasSecret || isBegun || open.empty() ? Default::First : Default::Second);
}

// What this data set has asked again was not decided there.
VotedScreens PollingDoc::OtherVotes(int dataSet)
{
    const IniPathManager& paths = Manager.Paths();
    const std::string roster = RosterOfVotes(dataSet);
    std::vector<int> numbers;
    if (!paths.GetNamedRoster(roster).empty())
        numbers = Set->VotedDataSets();
    std::erase_if(numbers, [&](int other) {
        const std::string voters = Set->GetVoteRosterName(other);
        return host::SameNoCase(voters, roster) || !AreSamePeople(paths, voters, roster);
    });
    if (numbers.empty()) // as in most meetings, after each screen
        return {};

    VotedScreens own = VotesIn(dataSet), others;
    own.insert(BeginsAnew.begin(), BeginsAnew.end());
    for (int other : numbers)
        others.merge(VotesIn(other));
    std::erase_if(others, [&](const auto& asked) { return own.contains(asked.first); });
    return others;
}

bool PollingDoc::HasOtherBallot(std::span<const VoteScreen> asked)
{
    VotedScreens votes = IsSecret(GetDataSet()) ? OtherVotes(GetDataSet()) : VotedScreens();
    std::erase_if(votes, [&](const auto& voted) { return !IsSecret(voted.second); });
    return std::ranges::any_of(asked, [&](const VoteScreen& screen) { return IsIn(votes, screen); });
}

bool PollingDoc::IsRunOff(std::span<const VoteScreen> asked)
{
    return DataExists() && IsSecret(GetDataSet()) && std::ranges::any_of(asked, &VoteScreen::IsRunnable) &&
           AreAllIn(VotesOfActivePeople(Taken::InSecret), asked);
}

// One that came to nothing leaves the votes in sight that were there before.
void PollingDoc::PollEnded()
{
    QuietAbort = false;
    ChosenRoster.clear();
    BeginsAnew.clear();
    if (const auto before = std::exchange(RosterBefore, std::nullopt))
        Manager.Paths().SetActiveRoster(*before);
    if (FoundDataSet()) {
        WantsNew.reset();
        RosterMade.clear();
    } else
        CheckKillRoster();
    if (HasDataSets() && !FoundDataSet())
        TakeDataSet(DataSetToOpen());
}

bool PollingDoc::PollsAnonymously()
{
    const std::string roster = host::SplitPath(RosterToPollWith()).Name;
    return !roster.empty() && !Manager.Paths().HasNames(roster);
}

bool PollingDoc::TurnToOthers()
{
    if (!GetVoteRoster().empty() && !NewDataSet())
        return false;
    if (Manager.Paths().ChooseRoster({}) && MakePollRoster())
        return true;
    Manager.App.SysError(text::NoPollingRoster);
    return false;
}

bool PollingDoc::TurnToVotersOf(int dataSet)
{
    IniPathManager& paths = Manager.Paths();
    const std::string voters = Set->GetVoteRosterName(dataSet);
    return LoadDataSet(dataSet, true) && (voters.empty() || paths.ChooseRoster(voters));
}

bool PollingDoc::MayJoin(int dataSet)
{
    return IsSecret(dataSet) || !PollsAnonymously() || !IsOfActivePeople(dataSet) ||
           Manager.App.UserYesNo(FormatText(GetString(text::NamesThere), {NameOfDataSet(dataSet)}),
                                 zt5xbaseApp::Default::Second) == control::Yes;
}

bool PollingDoc::TurnToNew(Voters voters)
{
    WantsNew = voters;
    return voters == Voters::Others ? TurnToOthers() : NewDataSet();
}
