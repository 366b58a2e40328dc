// Votes are stored by the positions of a roster. Here a polling document sees to it that the roster and the group set
// which all tools share are those of its votes.

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/roster_dialogs.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t NoCompatibleRoster = 29100, NoCompatibleGroups = 29101, NoPollingRoster = 29102;
constexpr uint32_t PollingRosterInUse = 29103, AssignKeypads = 29114, RosterHasGrown = 29115;
} // namespace text

namespace {

std::string RosterFile(std::string_view name)
{
    return std::string(name) + std::string(ToolExtension(tool::Roster, toolfile::Definition));
}

bool HasVotes(const ToolSetDoc& document)
{
    const std::string path = document.GetDataPath();
    return !path.empty() && _fileExists(path, false);
}

bool AnyVotesName(const std::string& folder, const std::string& roster)
{
    for (int tool : {tool::Group, tool::Question, tool::List})
        for (const FileInfo& file :
             host::ListFolder(folder, ToolMask(tool, toolfile::Votes) + '?', host::ListKind::Files)) {
            // What cannot be read may name it.
            std::string named;
            if (file.Size > 0 && (getVoteRoster(folder + file.Name, named) <= 0 || host::SameNoCase(named, roster)))
                return true;
        }
    return false;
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
    if (CheckSetManager() && HasVotes(*this))
        getVoteRoster(GetDataPath(), roster);
    return roster;
}

DocLoan PollingDoc::LendOtherRoster()
{
    return GetToolTypeId() == tool::Roster ? DocLoan() : GetCurParDoc();
}

int PollingDoc::GetRosterCount()
{
    if (RosterCount < 0)
        if (const DocLoan roster = LendOtherRoster()) {
            RosterCount = roster->GetRosterCount();
            RosterSize = roster->GetRosterSize();
        }
    return std::max(RosterCount, 0);
}

int PollingDoc::GetRosterSize()
{
    if (RosterSize < 0) {
        ClearParCount();
        PollingDoc::GetRosterCount();
    }
    return std::max(RosterSize, 0);
}

bool PollingDoc::MakeRosterCurrent(const std::string& file)
{
    IniPathManager& paths = Manager.Paths();
    if (file.empty() || !_fileExists(paths.GetPath(true) + file, false) || !paths.SetCurrent(tool::Roster, file))
        return false;
    Manager.EvClearParCount();
    return true;
}

bool PollingDoc::AlignRosterToDataSet()
{
    if (!CheckSetManager() || !HasVotes(*this))
        return Set != nullptr;
    std::string roster;
    const int universe = getVoteRoster(GetDataPath(), roster);
    if (universe <= 0)
        return false;
    return host::SameNoCase(roster, GetCurParName()) || MakeRosterCurrent(roster) ||
           CompatibleRosterFound(universe, true);
}

bool PollingDoc::CompatibleRosterFound(int universe, bool report)
{
    std::string roster;
    if (SetWildRoster(Manager.MainWindow(), Manager, universe, roster) && MakeRosterCurrent(roster)) {
        if (HasVotes(*this))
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
    Manager.EvClearParCount();
    if (HasVotes(*this))
        return FitsRosterSize() && ParsAssigned();
    if (TakeActiveRoster(switched))
        return ParsAssigned();
    Manager.App.SysError(text::NoPollingRoster);
    return false;
}

// A vote file takes no record of another width.
bool PollingDoc::FitsRosterSize()
{
    std::string roster;
    const int width = getVoteRoster(GetDataPath(), roster);
    if (width < 0)
        return CheckError(width, GetDataPath());
    if (!AlignRosterToDataSet())
        return false;
    return width == GetRosterSize() || (Manager.App.UserYesNo(text::RosterHasGrown) == control::Yes && NewDataSet());
}

bool PollingDoc::TakeActiveRoster(bool& switched)
{
    const IniPathManager& paths = Manager.Paths();
    const std::string active = paths.GetActiveRoster();
    if ((active.empty() || !_fileExists(paths.GetPath(true) + RosterFile(active), false)) && !MakePollRoster())
        return false;
    const std::string file = RosterFile(paths.GetActiveRoster());
    switched = !host::SameNoCase(file, GetCurParName());
    return MakeRosterCurrent(file);
}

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
    if (const DocLoan roster = GetCurParDoc()) {
        roster->Commit();
        roster->SaveAsCurrent();
    }
}

void PollingDoc::CheckKillRoster()
{
    const std::string name = std::exchange(RosterMade, {});
    IniPathManager& paths = Manager.Paths();
    if (name.empty() || AnyVotesName(paths.GetPath(true), RosterFile(name)))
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
    return groups && HasVotes(*groups) ? std::move(groups) : DocLoan();
}

bool PollingDoc::HasValidDataSet(std::string_view roster)
{
    return !roster.empty() && host::SameNoCase(GetVoteRoster(), roster);
}

std::string PollingDoc::RosterOfGroups()
{
    const std::string voted = GetVoteRoster();
    return voted.empty() ? GetCurParName() : voted;
}

bool PollingDoc::CurGroupAligned()
{
    const DocLoan groups = GetCurGrpDoc();
    return groups && groups->HasValidDataSet(RosterOfGroups());
}

DocLoan PollingDoc::LendAlignedGroup()
{
    if (GetToolTypeId() == tool::Group || GetToolTypeId() == tool::Roster)
        return {};
    DocLoan groups = GetCurGrpDoc();
    return groups && groups->HasValidDataSet(RosterOfGroups()) ? std::move(groups) : DocLoan();
}

bool PollingDoc::AlignGroupToDataSet(bool report)
{
    if (GetToolTypeId() == tool::Group)
        return true;
    const std::string roster = RosterOfGroups();
    if (const DocLoan groups = GetCurGrpDoc();
        groups && (groups->HasValidDataSet(roster) || groups->LoadDataSet(groups->HighestDataSetOf(roster), false)))
        return true;
    if (report)
        Manager.App.UserInfo(text::NoCompatibleGroups);
    return false;
}
