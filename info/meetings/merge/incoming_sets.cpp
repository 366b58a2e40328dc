#include "info/meetings/merge/incoming_sets.h"

#include "core/util/files/tool_file_kind.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/workspace/files/item_meanings.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

using host::SameNoCase;

namespace {

bool HasDesign(int tool, const std::string& folder, const std::string& name)
{
    return !folder.empty() && host::FileExists(MakeSetManager(tool, folder, name)->GetDefPath());
}

bool AsksTheSame(const FileSetManager& set, const FileSetManager& other)
{
    if (set.GetTool() == tool::Roster || set.GetTool() == tool::Agenda)
        return SameContent(set.GetDefPath(), other.GetDefPath());
    ItemMeanings ours, theirs;
    return ours.Load(set) && theirs.Load(other) && ours.AreAllIn(theirs);
}

} // namespace

IncomingSets::IncomingSets(std::string_view source, std::string_view target, std::string_view above)
    : Source(host::JoinPath(source, "")), Target(target), Above(above)
{
}

IncomingSet* IncomingSets::SetOf(const std::string& path)
{
    const host::PathParts parts = host::SplitPath(path);
    const bool isPollData = IsPollData(path);
    if (!isPollData && KindOfToolFile(parts.Ext) != ToolFileKind::Design)
        return nullptr;
    const int tool = GetToolId("W" + parts.Ext.substr(2, 1) + 'M');
    std::string home = host::FolderOf(path);
    // A sub-meeting votes on its own set, or on that of its master meeting.
    if (isPollData && !HasDesign(tool, home, parts.Name) && HasDesign(tool, Source, parts.Name))
        home = Source;
    return &Get(tool, parts.Name, home);
}

IncomingSet& IncomingSets::Get(int tool, const std::string& name, const std::string& home)
{
    const auto found = std::ranges::find_if(Sets, [&](const IncomingSet& set) {
        return set.Tool == tool && SameNoCase(set.Name, name) && SameNoCase(set.Home, home);
    });
    return found == Sets.end() ? Sets.emplace_back(IncomingSet{tool, name, home}) : *found;
}

void IncomingSets::Bring(IncomingSet& set, const std::string& folder, std::vector<FolderFiles>& tree)
{
    if (!set.Design.empty())
        return;
    tree.push_back({folder, MakeSetManager(set.Tool, set.Home, set.Name)->DesignFiles()});
    for (const std::string& path : tree.back().Paths)
        set.Design.push_back({path, folder});
}

void IncomingSets::Collect(std::vector<FolderFiles>& tree)
{
    for (const FolderFiles& folder : tree)
        for (const std::string& path : folder.Paths)
            if (IncomingSet* set = SetOf(path))
                (IsPollData(path) ? set->Votes : set->Design).push_back({path, folder.Name});
    std::vector<File> votes;
    for (const IncomingSet& set : Sets)
        std::ranges::copy(set.Votes, std::back_inserter(votes));
    for (const File& file : votes) {
        std::string roster;
        const std::string home = host::FolderOf(file.From);
        if (getVoteRoster(file.From, roster) > 0 && HasDesign(tool::Roster, home, host::SplitPath(roster).Name))
            Bring(Get(tool::Roster, host::SplitPath(roster).Name, home), file.Folder, tree);
    }
    for (IncomingSet& set : Sets) {
        // What several sub-meetings have voted on is their master's.
        const auto isElsewhere = [&](const File& file) { return file.Folder != set.Votes.front().Folder; };
        if (set.Design.empty())
            Bring(set, std::ranges::any_of(set.Votes, isElsewhere) ? "" : set.Votes.front().Folder, tree);
        set.SameThere = IsSameThere(set);
    }
}

// In its place, or in the master meeting above that when it lends such a set.
bool IncomingSets::IsSameThere(const IncomingSet& set) const
{
    if (set.Design.empty())
        return false;
    const std::string& folder = set.Design.front().Folder;
    const std::string place = host::JoinPath(Target, folder);
    const bool isLent = IsLent(set.Tool) && !HasDesign(set.Tool, place, set.Name);
    const std::string there = !isLent ? place : folder.empty() ? Above : Target;
    return HasDesign(set.Tool, there, set.Name) &&
           AsksTheSame(*MakeSetManager(set.Tool, set.Home, set.Name), *MakeSetManager(set.Tool, there, set.Name));
}

std::vector<std::string> IncomingSets::InTheWay(const IncomingSet& set, const std::string& name) const
{
    std::vector<std::string> paths;
    const auto add = [&](const std::string& folder, bool withDesign) {
        const auto theirs = MakeSetManager(set.Tool, host::JoinPath(Target, folder), name);
        std::ranges::move(withDesign ? theirs->Files() : theirs->DataFiles(), std::back_inserter(paths));
    };
    const std::string home = (set.Design.empty() ? set.Votes : set.Design).front().Folder;
    if (!set.SameThere || !SameNoCase(set.Name, name)) {
        add(home, true);
        if (home.empty()) // sub-meetings have voted on it, unless they have one of their own
            for (const FileInfo& sub : host::ListFolder(Target, "*", host::ListKind::Folders))
                if (!HasDesign(set.Tool, host::JoinPath(Target, sub.Name), name))
                    add(sub.Name, false);
    }
    for (const File& votes : set.Votes)
        add(votes.Folder, !SameNoCase(votes.Folder, home));
    std::ranges::sort(paths);
    paths.erase(std::ranges::unique(paths).begin(), paths.end());
    return paths;
}

bool IncomingSets::IsFree(const IncomingSet& set, const std::string& name) const
{
    return InTheWay(set, name).empty() && std::ranges::none_of(Sets, [&](const IncomingSet& other) {
               return &other != &set && other.Tool == set.Tool &&
                      (SameNoCase(other.Name, name) || SameNoCase(other.NewName, name));
           });
}

std::string IncomingSets::PlaceOf(const File& file, const std::string& name) const
{
    return host::JoinPath(host::JoinPath(Target, file.Folder), name + host::SplitPath(file.From).Ext);
}

std::map<std::string, std::string> IncomingSets::Places() const
{
    std::map<std::string, std::string> places;
    for (const IncomingSet& set : Sets) {
        const bool keepsTheirs = set.SameThere && set.NewName == set.Name;
        for (const File& file : set.Design)
            places[PlaceOf(file, host::SplitPath(file.From).Name)] =
                set.NewName.empty() || keepsTheirs ? "" : PlaceOf(file, set.NewName);
        for (const File& file : set.Votes)
            places[PlaceOf(file, host::SplitPath(file.From).Name)] =
                set.NewName.empty() ? "" : PlaceOf(file, set.NewName);
    }
    return places;
}

// Of the roster or group set that these votes name as "HALL.WPM"; empty when it has kept its name.
std::string IncomingSets::NewNameOf(int tool, const std::string& file, const std::string& votes) const
{
    const host::PathParts parts = host::SplitPath(file);
    for (const std::string& home : {host::FolderOf(votes), Source})
        for (const IncomingSet& set : Sets)
            if (set.Tool == tool && SameNoCase(set.Name, parts.Name) && SameNoCase(set.Home, home))
                return set.NewName.empty() || set.NewName == set.Name ? "" : set.NewName + parts.Ext;
    return "";
}

bool IncomingSets::FollowNames() const
{
    for (const IncomingSet& set : Sets)
        for (const File& file : set.Votes) {
            const std::string place = PlaceOf(file, set.NewName);
            std::string roster;
            if (set.NewName.empty() || getVoteRoster(place, roster) < 0)
                continue; // statistics name none
            const std::string people = NewNameOf(tool::Roster, roster, file.From);
            const std::string groups = NewNameOf(tool::Group, getVoteGroup(place), file.From);
            if ((!people.empty() && updateVoteRoster(place, people) != filecode::Done) ||
                (!groups.empty() && updateVoteGroup(place, groups) != filecode::Done))
                return false;
        }
    return true;
}
