// Votes are stored by the positions of a roster. Here a polling document tells who voted: the roster and the group set
// that its votes name. Only a poll makes them the ones that all tools share.

#include "core/app/base_app.h"
#include "core/app/format_text.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/roster_dialogs.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t NoCompatibleRoster = 29100, NoCompatibleGroups = 29101, NoPollingRoster = 29102;
constexpr uint32_t PollingRosterInUse = 29103, AssignKeypads = 29114, FewerPeople = 29115, NobodyIsActive = 49322;
} // namespace text

namespace {

std::string RosterFile(std::string_view name)
{
    return std::string(name) + std::string(ToolExtension(tool::Roster, toolfile::Definition));
}

// Empty when none is active, or its file is gone.
std::string ActiveRosterFile(const IniPathManager& paths)
{
    const std::string active = paths.GetActiveRoster(), file = RosterFile(active);
    return active.empty() || !_fileExists(paths.GetPath(true) + file, false) ? "" : file;
}

// Votes that were restored from another meeting are of other people than those who come now.
void MakeGoneRosters(const std::string& folder)
{
    for (int tool : {tool::Question, tool::List, tool::Group})
        for (const std::string& file : FileList(folder, ToolMask(tool, toolfile::Definition), false))
            for (const auto set = MakeSetManager(folder + file); int number : set->VotedDataSets())
                if (!_fileExists(folder + RosterFile(set->GetVoteRosterName(number)), false))
                    set->MakeGoneRoster(number);
}

bool HasVoteFile(const ToolSetDoc& document)
{
    const std::string path = document.GetDataPath();
    return !path.empty() && _fileExists(path, false);
}

// The roster of a secret vote, and how it would be made now: who may not vote openly has no secret vote either, and a
// deputy's counts as often.
struct SecretVoters
{
    std::string Path;
    tWPARSET0x02_tag Header;
    Participants Before, Now;
};

bool OnOneKeypad(const tWPARTICIPANT0x02_tag& one, const tWPARTICIPANT0x02_tag& other)
{
    return one.Port == other.Port && one.Address == other.Address;
}

// None when there are no others, or they have no keypads yet.
std::optional<SecretVoters> LoadSecretVoters(MtgDocManager& manager, const std::string& roster)
{
    const IniPathManager& paths = manager.Paths();
    const ParSetManager secret(paths.GetPath(true), roster), named(paths.GetPath(true), paths.GetNamedRoster(roster));
    SecretVoters voters = {secret.GetDefPath()};
    Participants people;
    tWPARBEHAVIORS0x02_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    if (host::SameNoCase(secret.GetName(), named.GetName()) ||
        loadParFile(named.GetDefPath(), voters.Header, people) != filecode::Done ||
        loadParBehaviors(named.GetBehPath(), behaviors, look) != filecode::Done ||
        loadParFile(voters.Path, voters.Header, voters.Before) != filecode::Done)
        return std::nullopt;
    std::erase_if(people, [all = people](const auto& one) { return IsGuest(one, all); });
    voters.Now = voters.Before;
    Participants places; // of a roster that is made now: who got a keypad since may have none yet
    tWPARSET0x02_tag set;
    tWPADDEFS0x01_tag keypads = manager.KeypadTable();
    WidenPorts(keypads, people);
    createParAnonymous(keypads, set, places);
    for (const tWPARTICIPANT0x02_tag& place : places) {
        const auto isHere = [&](const auto& one) { return OnOneKeypad(one, place); };
        if (std::ranges::none_of(voters.Before, isHere) &&
            std::ranges::any_of(people, [&](const auto& person) { return person.Active && isHere(person); }))
            voters.Now.push_back(place);
    }
    for (tWPARTICIPANT0x02_tag& voter : voters.Now) {
        const std::optional<size_t> person = HolderOf(people, voter.Port, voter.Address);
        voter.Active = person && people[*person].Active;
        if (person)
            voter.Weight = behaviors.UseWeights ? people[*person].Weight : int16_t(1);
    }
    const bool any = std::ranges::any_of(voters.Now, [](const auto& voter) { return voter.Active != 0; });
    return any ? std::optional(voters) : std::nullopt;
}

// People come and go between two secret votes. Whoever was admitted meanwhile stays, until the roster is changed.
void ExpectWhoeverVotesNow(MtgDocManager& manager, const std::string& roster)
{
    auto voters = LoadSecretVoters(manager, roster);
    if (!voters)
        return;
    const IniPathManager& paths = manager.Paths();
    FileInfo before, now;
    const bool isChanged =
        host::GetFileInfo(voters->Path, before) == FileError::None &&
        host::GetFileInfo(paths.GetPath(true) + RosterFile(paths.GetNamedRoster(roster)), now) == FileError::None &&
        now.Changed.Seconds >= before.Changed.Seconds;
    voters->Now.resize(voters->Before.size());
    for (size_t i = 0; i < voters->Now.size() && !isChanged; ++i)
        voters->Now[i].Active = voters->Before[i].Active;
    if (!isChanged && std::ranges::equal(voters->Before, voters->Now, {}, &tWPARTICIPANT0x02_tag::Weight,
                                         &tWPARTICIPANT0x02_tag::Weight))
        return;
    saveParFile(voters->Path, voters->Header, voters->Now);
    if (TDocument* open = manager.FindDocument(voters->Path))
        open->NotifyViews(vn::PeopleStored);
}

} // namespace

// The roster.

std::string PollingDoc::GetCurParName()
{
    return Manager.Paths().GetCurrent(tool::Roster);
}

std::string PollingDoc::GetVoteRoster()
{
    std::string roster;
    if (CheckSetManager() && HasVoteFile(*this))
        getVoteRoster(GetDataPath(), roster);
    return roster;
}

std::string PollingDoc::GetAlignedParName()
{
    if (!ChosenRoster.empty())
        return ChosenRoster;
    if (!CheckSetManager() || !HasVoteFile(*this))
        return Manager.MtgIni() ? Manager.MtgIni()->GetRosterFile() : "";
    std::string roster;
    const int width = getVoteRoster(GetDataPath(), roster);
    // Votes that name no roster can only be of the current one, if they fit it.
    const bool fits =
        roster.empty() && width > 0 && width == getParUniverse(Manager.PathOf(tool::Roster, GetCurParName()));
    return fits ? GetCurParName() : roster;
}

DocLoan PollingDoc::LendAlignedRoster()
{
    return GetToolTypeId() == tool::Roster ? DocLoan()
                                           : Manager.Lend(Manager.PathOf(tool::Roster, GetAlignedParName()));
}

void PollingDoc::CountRoster()
{
    const std::string name = GetAlignedParName();
    if (RosterCount > 0 && name == CountedRoster)
        return;
    const DocLoan roster = LendAlignedRoster();
    CountedRoster = name;
    RosterCount = roster ? roster->GetRosterCount() + VotersBeyondRoster() : 0;
    RosterSize = roster ? roster->GetRosterSize() : 0;
}

int PollingDoc::VotersBeyondRoster()
{
    std::string roster;
    const int width = CheckSetManager() && HasVoteFile(*this) ? getVoteRoster(GetDataPath(), roster) : 0;
    return std::max(width - getParUniverse(Manager.PathOf(tool::Roster, GetAlignedParName())), 0);
}

int PollingDoc::GetRosterCount()
{
    CountRoster();
    return RosterCount;
}

int PollingDoc::GetRosterSize()
{
    CountRoster();
    return RosterSize;
}

bool PollingDoc::MakeRosterCurrent(const std::string& file)
{
    IniPathManager& paths = Manager.Paths();
    if (file.empty() || !_fileExists(paths.GetPath(true) + file, false) || !paths.SetCurrent(tool::Roster, file))
        return false;
    return true;
}

bool PollingDoc::FindAlignedRoster()
{
    if (!CheckSetManager() || !HasVoteFile(*this))
        return Set != nullptr;
    std::string roster;
    const int universe = getVoteRoster(GetDataPath(), roster);
    return universe > 0 && (!Manager.PathOf(tool::Roster, ChosenRoster.empty() ? roster : ChosenRoster).empty() ||
                            Set->MakeGoneRoster(GetDataSet()) || CompatibleRosterFound(universe, true));
}

bool PollingDoc::AlignRosterToDataSet()
{
    if (!FindAlignedRoster())
        return false;
    const std::string roster = GetAlignedParName();
    return !HasVoteFile(*this) || host::SameNoCase(roster, GetCurParName()) || MakeRosterCurrent(roster);
}

bool PollingDoc::CompatibleRosterFound(int universe, bool report)
{
    std::string roster = GetVoteRoster();
    if (SetWildRoster(Manager.MainWindow(), Manager, universe, roster)) {
        ChosenRoster = roster;
        if (HasVoteFile(*this))
            setVoteRoster(GetDataPath(), roster); // or the question is asked again next time
        return true;
    }
    if (report)
        Manager.App.UserInfo(text::NoCompatibleRoster);
    return false;
}

bool PollingDoc::AlignPollRoster(bool& switched)
{
    switched = AssignmentStarted = false;
    if (!CheckSetManager())
        return false;
    // In secret, too, people vote with the keypads that they have.
    const IniPathManager& paths = Manager.Paths();
    const std::string active = paths.GetActiveRoster(), people = RosterFile(paths.GetNamedRoster(active));
    if (const std::string path = paths.GetPath(true) + people; !paths.HasNames(active) && _fileExists(path, false)) {
        if (auto* open = dynamic_cast<PollingDoc*>(Manager.FindDocument(path)); open && !open->CloseEditors())
            return false;
        if (const DocLoan roster = Manager.Lend(path); roster && !roster->AreKeypadsAssigned())
            return MakeRosterCurrent(people) && ParsAssigned();
    }
    if (!TurnToPresentWeights())
        return false;
    ExpectWhoeverVotesNow(Manager, RosterOfVotes(GetDataSet()));
    Manager.EvClearParCount();
    if (HasVoteFile(*this))
        return FitsRosterSize() && ParsAssigned();
    if (TakeActiveRoster(switched))
        return ParsAssigned();
    Manager.App.SysError(text::NoPollingRoster);
    return false;
}

// Who joined the roster since gets a place among the votes. Fewer than before can only be others, under its name.
bool PollingDoc::FitsRosterSize()
{
    std::string roster;
    const int width = getVoteRoster(GetDataPath(), roster);
    if (width < 0)
        return CheckError(width, GetDataPath());
    if (!AlignRosterToDataSet())
        return false;
    return VotersBeyondRoster() == 0 || (Manager.App.UserYesNo(text::FewerPeople) == control::Yes && NewDataSet());
}

bool PollingDoc::TakeActiveRoster(bool& switched)
{
    if (ActiveRosterFile(Manager.Paths()).empty() && !MakePollRoster())
        return false;
    const std::string file = ActiveRosterFile(Manager.Paths());
    switched = !host::SameNoCase(file, GetCurParName());
    if (!MakeRosterCurrent(file))
        return false;
    ChosenRoster = file;
    return true;
}

// Weights are stored with the roster, so that of earlier votes stays as it is.
bool PollingDoc::HaveOtherWeights(const std::string& roster)
{
    const auto voters = LoadSecretVoters(Manager, roster);
    if (!voters || voters->Now.size() > voters->Before.size())
        return voters.has_value();
    std::vector<int> changed;
    for (size_t row = 0; row < voters->Before.size(); ++row)
        if (voters->Before[row].Weight != voters->Now[row].Weight)
            changed.push_back(int(row));
    if (changed.empty())
        return false;
    TouchedVotes votes;
    votes.AddOfRoster(Manager.Paths().GetPath(true), RosterFile(roster));
    const std::set<int> voted = votes.Rows();
    return std::ranges::any_of(changed, [&](int row) { return voted.contains(row); });
}

bool PollingDoc::MakePollRoster()
{
    IniPathManager& paths = Manager.Paths();
    MakeGoneRosters(paths.GetPath(true));
    const std::string people = paths.GetActiveRoster().empty() ? paths.GetNamedRoster({}) : ""; // else it is gone
    std::string path = paths.GetPath(true) + RosterFile(_AutoPar);
    if (_fileExists(path, true)) {
        path = paths.GetPath(true) + std::string(_AutoPar.substr(0, _AutoPar.size() - 1));
        MakeUniquePath(path, tool::Roster, 1);
    }
    if (path.empty())
        return false;
    // In secret all who have keypads get a place, whatever the ports were last set for.
    ParSetManager roster(paths.GetPath(true), host::SplitPath(path).Name);
    tWPADDEFS0x01_tag keypads = Manager.KeypadTable();
    tWPARSET0x02_tag header;
    Participants voters;
    if (!people.empty())
        loadParFile(paths.GetPath(true) + RosterFile(people), header, voters);
    WidenPorts(keypads, voters);
    if (!roster.CreateDefaultParSet(keypads, true, true) || !paths.SetNamedRoster(roster.GetName(), people) ||
        !paths.SetActiveRoster(roster.GetName())) {
        roster.Delete();
        return false;
    }
    if (const auto secret = LoadSecretVoters(Manager, roster.GetName()))
        saveParFile(secret->Path, secret->Header, secret->Now);
    RosterMade = roster.GetName();
    return true;
}

bool PollingDoc::ParsAssigned()
{
    DocLoan roster = GetCurParDoc();
    if (!roster || roster->AreKeypadsAssigned())
        return true;
    const bool hasVoters = roster->HasActiveParticipant();
    roster.GiveBack();
    if (!hasVoters) {
        Manager.App.DoMessage(text::NobodyIsActive, MsgType::Information, {host::SplitPath(GetCurParName()).Name});
        return false;
    }
    if (Manager.App.UserYesNo(text::AssignKeypads) == control::Yes && Manager.RunParAssignment(*this)) {
        AssignmentStarted = true;
        SeqInfo.ResumeCount = 1;
    }
    return false;
}

void PollingDoc::SaveCurPar()
{
    if (const DocLoan roster = GetToolTypeId() == tool::Roster ? GetCurParDoc() : LendAlignedRoster()) {
        roster->Commit();
        roster->SaveAsCurrent();
    }
}

void PollingDoc::CheckKillRoster()
{
    const std::string name = std::exchange(RosterMade, {});
    if (name.empty())
        return;
    IniPathManager& paths = Manager.Paths();
    TouchedVotes votes;
    votes.AddOfRoster(paths.GetPath(true), RosterFile(name));
    if (votes.Any())
        return;
    const ParSetManager roster(paths.GetPath(true), name);
    if (Manager.FindDocument(roster.GetDefPath()) || !roster.Delete()) {
        Manager.App.UserInfo(text::PollingRosterInUse);
        return;
    }
    Manager.Users().ClearMeeting(nullptr, RosterFile(name), tool::Roster);
    if (host::SameNoCase(paths.GetActiveRoster(), name))
        paths.SetActiveRoster({});
    Manager.EvClearParCount();
}

// The group set.

std::string PollingDoc::GetCurGrpName()
{
    return Manager.Paths().GetCurrent(tool::Group);
}

DocLoan PollingDoc::GetCurGrpDoc()
{
    return Manager.LendGrpDoc();
}

DocLoan PollingDoc::LockGrpWithData()
{
    DocLoan groups = GetCurGrpDoc();
    return groups && groups->LendVotesOf(GetFileName()) ? std::move(groups) : DocLoan();
}

bool PollingDoc::HasValidDataSet(std::string_view roster)
{
    return !roster.empty() && host::SameNoCase(GetVoteRoster(), roster);
}

bool PollingDoc::CurGroupAligned()
{
    const DocLoan groups = GetCurGrpDoc();
    return groups && groups->HasValidDataSet(GetAlignedParName());
}

std::string PollingDoc::GetAlignedGrpName()
{
    if (!CheckSetManager() || !HasVoteFile(*this))
        return GetCurGrpName();
    return ChosenGroups.empty() ? getVoteGroup(GetDataPath()) : ChosenGroups;
}

std::vector<std::string> PollingDoc::GroupSetsToTry()
{
    const IniPathManager& paths = Manager.Paths();
    std::vector<std::string> names = {GetAlignedGrpName(), GetCurGrpName()};
    for (const std::string& folder : {paths.GetPath(true), paths.GetMasterPath(true)})
        std::ranges::copy(FileList(folder, ToolMask(tool::Group, toolfile::Definition), false),
                          std::back_inserter(names));
    return names;
}

DocLoan PollingDoc::LendAlignedGroup()
{
    return LendFitting(GroupSetsToTry());
}

std::vector<DocLoan> PollingDoc::LendGroupsToChoose()
{
    const std::vector<std::string> names = GroupSetsToTry();
    std::vector<DocLoan> sets;
    for (const std::string& name : names)
        if (DocLoan groups = LendFitting({&name, 1});
            groups && std::ranges::find(sets, groups.get(), &DocLoan::get) == sets.end())
            sets.push_back(std::move(groups));
    return sets;
}

// The first group set that has votes of the same roster, and not of others under its name.
DocLoan PollingDoc::LendFitting(std::span<const std::string> groupSets)
{
    if (GetToolTypeId() == tool::Group || GetToolTypeId() == tool::Roster)
        return {};
    const std::string roster = GetAlignedParName();
    for (const std::string& name : groupSets)
        if (DocLoan groups = Manager.Lend(Manager.PathOf(tool::Group, name));
            groups && groups->LendVotesOf(roster) && !groups->VotersBeyondRoster() == !VotersBeyondRoster())
            return groups;
    return {};
}

// Its own data set is back with the last loan.
bool PollingDoc::LendVotesOf(std::string_view roster)
{
    if (HasValidDataSet(roster) && HasVoters(GetDataPath()))
        return true;
    const int fitting = CheckSetManager() ? Set->NewestDataSetOf(roster) : dataset::None;
    if (fitting == dataset::None)
        return false;
    OwnDataSet = OwnDataSet.value_or(GetDataSet());
    TakeDataSet(fitting);
    return true;
}

void PollingDoc::EndLoans()
{
    if (const std::optional<int> own = std::exchange(OwnDataSet, std::nullopt))
        TakeDataSet(*own);
}

void PollingDoc::CutByGroupsOf(const PollingDoc& groups)
{
    ChosenGroups = groups.GetFileName();
    if (CheckSetManager() && HasVoteFile(*this) && !IsReadOnly())
        updateVoteGroup(GetDataPath(), ChosenGroups);
}

bool PollingDoc::StoreVoters()
{
    const DocLoan lent[] = {LendAlignedRoster(), LendAlignedGroup()};
    return std::ranges::all_of(lent, [](const DocLoan& one) { return !one || one->NotifyViews(vn::FilesAreRead); });
}

bool PollingDoc::AlignGroupToDataSet(bool report)
{
    if (GetToolTypeId() == tool::Group || LendAlignedGroup())
        return true;
    if (report)
        Manager.App.UserInfo(
            FormatText(GetString(text::NoCompatibleGroups), {host::SplitPath(GetAlignedParName()).Name}));
    return false;
}
