// Votes are stored by the positions of a roster. Here a polling document tells who voted: the roster and the group set
// that its votes name. An empty data set takes the active roster.

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/roster_dialogs.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t NoCompatibleRoster = 29100, NoCompatibleGroups = 29101, NoPollingRoster = 29102;
constexpr uint32_t PollingRosterInUse = 29103, AssignKeypads = 29114;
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

bool HasVoteFile(const ToolSetDoc& document)
{
    const std::string path = document.GetDataPath();
    return !path.empty() && _fileExists(path, false);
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
    if (!CheckSetManager() || !HasVoteFile(*this)) {
        const std::string active = ActiveRosterFile(Manager.Paths());
        return active.empty() ? GetCurParName() : active;
    }
    std::string roster;
    const int width = getVoteRoster(GetDataPath(), roster);
    // Votes that name no roster can only be of the current one, if they fit it.
    const bool fits =
        roster.empty() && width > 0 && width == getParUniverse(Manager.PathOf(tool::Roster, GetCurParName()));
    return fits ? GetCurParName() : roster;
}

bool PollingDoc::VotesAreOfOthers()
{
    return CheckSetManager() && HasVoteFile(*this) &&
           !host::SameNoCase(GetAlignedParName(), ActiveRosterFile(Manager.Paths()));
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
    RosterCount = roster ? roster->GetRosterCount() : 0;
    RosterSize = roster ? roster->GetRosterSize() : 0;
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
    return !file.empty() && _fileExists(paths.GetPath(true) + file, false) && paths.SetCurrent(tool::Roster, file);
}

bool PollingDoc::AlignRosterToDataSet()
{
    if (!CheckSetManager() || !HasVoteFile(*this))
        return Set != nullptr;
    std::string roster;
    const int universe = getVoteRoster(GetDataPath(), roster);
    return universe > 0 && (MakeRosterCurrent(GetAlignedParName()) || CompatibleRosterFound(universe, true));
}

bool PollingDoc::CompatibleRosterFound(int universe, bool report)
{
    std::string roster = GetVoteRoster();
    if (SetWildRoster(Manager.MainWindow(), Manager, universe, roster) && MakeRosterCurrent(roster)) {
        if (HasVoteFile(*this))
            setVoteRoster(GetDataPath(), roster); // or the question is asked again next time
        ClearParCount();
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
    Manager.EvClearParCount();
    if (HasVoteFile(*this))
        return AlignRosterToDataSet() && ParsAssigned();
    if (TakeActiveRoster(switched))
        return ParsAssigned();
    Manager.App.SysError(text::NoPollingRoster);
    return false;
}

bool PollingDoc::TakeActiveRoster(bool& switched)
{
    if (ActiveRosterFile(Manager.Paths()).empty() && !MakePollRoster())
        return false;
    const std::string file = ActiveRosterFile(Manager.Paths());
    switched = !host::SameNoCase(file, GetCurParName());
    return MakeRosterCurrent(file);
}

// It stays active until a person chooses another.
bool PollingDoc::MakePollRoster()
{
    IniPathManager& paths = Manager.Paths();
    std::string path = paths.GetPath(true) + RosterFile(_AutoPar);
    if (_fileExists(path, true)) {
        path = paths.GetPath(true) + std::string(_AutoPar.substr(0, _AutoPar.size() - 1));
        MakeUniquePath(path, tool::Roster, 1);
    }
    if (path.empty())
        return false;
    ParSetManager roster(paths.GetPath(true), host::SplitPath(path).Name);
    if (!roster.CreateDefaultParSet(Manager.KeypadTable(), true, true) || !paths.SetActiveRoster(roster.GetName())) {
        roster.Delete();
        return false;
    }
    RosterMade = roster.GetName();
    return true;
}

bool PollingDoc::ParsAssigned()
{
    DocLoan roster = GetCurParDoc();
    if (!roster || roster->AreKeypadsAssigned())
        return true;
    roster.GiveBack();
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
    return CheckSetManager() && HasVoteFile(*this) ? getVoteGroup(GetDataPath()) : GetCurGrpName();
}

// The group set that the votes name, or the current one: whichever has votes of the same roster.
DocLoan PollingDoc::LendAlignedGroup()
{
    if (GetToolTypeId() == tool::Group || GetToolTypeId() == tool::Roster)
        return {};
    const std::string roster = GetAlignedParName();
    for (const std::string& name : {GetAlignedGrpName(), GetCurGrpName()})
        if (DocLoan groups = Manager.Lend(Manager.PathOf(tool::Group, name)); groups && groups->LendVotesOf(roster))
            return groups;
    return {};
}

// Its own data set is back with the last loan.
bool PollingDoc::LendVotesOf(std::string_view roster)
{
    if (HasValidDataSet(roster))
        return true;
    const int fitting = CheckSetManager() ? Set->HighestDataSetOf(roster) : dataset::None;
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

bool PollingDoc::AlignGroupToDataSet(bool report)
{
    if (GetToolTypeId() == tool::Group || LendAlignedGroup())
        return true;
    if (report)
        Manager.App.UserInfo(text::NoCompatibleGroups);
    return false;
}
