#include "info/meetings/merge/incoming_sets.h"

#include "core/util/files/names.h"
#include "core/util/files/tool_file_kind.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_files.h"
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

bool HasNames(const FileSetManager& roster)
{
    int method = RosterMethod::Anonymous;
    getParMethodFlag(roster.GetDefPath(), method);
    return method == RosterMethod::Named;
}

// Whether it has everybody of the other one at the same places, and a row for each vote. Latecomers may have joined it,
// also in the empty rows that every new roster has at its end.
bool HasPeopleOf(const FileSetManager& roster, const FileSetManager& other)
{
    const std::string path = roster.GetDefPath(), otherPath = other.GetDefPath();
    tWPARSET0x02_tag set, otherSet;
    Participants people, others;
    if (loadParFile(path, set, people) < filecode::Nothing ||
        loadParFile(otherPath, otherSet, others) < filecode::Nothing)
        return SameContent(path, otherPath); // of an earlier release
    while (!others.empty() && IsEmptyRow(others.back()))
        others.pop_back();
    const auto known = [](const tWPARTICIPANT0x02_tag& person) { return std::pair(person.Name.Str(), person.Weight); };
    return set.Universe >= otherSet.Universe &&
           std::ranges::mismatch(others, people, {}, known, known).in1 == others.end();
}

bool AreAlike(const FileSetManager& set, const FileSetManager& other)
{
    if (set.GetTool() == tool::Roster)
        return HasPeopleOf(set, other) || HasPeopleOf(other, set);
    if (set.GetTool() == tool::Agenda)
        return SameContent(set.GetDefPath(), other.GetDefPath());
    ItemMeanings ours, theirs;
    return ours.Load(set) && theirs.Load(other) && ours.AreAllIn(theirs);
}

CMtgIni IniOf(const std::string& folder)
{
    return CMtgIni(folder + std::string(_MtgIni));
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
    if (tool == tool::None)
        return nullptr; // the colours and fonts of the meeting itself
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
    }
    // What their topics open has its new name by then.
    std::ranges::stable_partition(Sets, [](const IncomingSet& set) { return set.Tool != tool::Agenda; });
}

// In its place, or in the master meeting above that when it lends such a set.
bool IncomingSets::IsSameThere(const IncomingSet& set, const std::string& name) const
{
    if (set.Design.empty())
        return false;
    const std::string& folder = set.Design.front().Folder;
    const auto ours = MakeSetManager(set.Tool, set.Home, set.Name);
    // Without names people look alike in all meetings. To a sub-meeting the same ones come back.
    if ((set.Tool == tool::Roster && folder.empty() && !HasNames(*ours)) ||
        (set.Tool == tool::Agenda && !FollowedTopics(ours->GetDefPath()).empty()))
        return false;
    const std::string place = host::JoinPath(Target, folder);
    const bool isLent = IsLent(set.Tool) && !HasDesign(set.Tool, place, name);
    const std::string there = !isLent ? place : folder.empty() ? Above : Target;
    return HasDesign(set.Tool, there, name) && AreAlike(*ours, *MakeSetManager(set.Tool, there, name));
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

// "ROOM_1" for "ROOM", and "AUTO_1" for "AUTO_0". Who has come before keeps the one that they got.
std::string IncomingSets::FreeNameFor(const IncomingSet& roster) const
{
    constexpr size_t longest = 20; // that votes can name
    const size_t mark = roster.Name.find_last_not_of("0123456789");
    const bool isNumbered = mark != roster.Name.npos && roster.Name[mark] == '_';
    const std::string stem = isNumbered ? roster.Name.substr(0, mark) : roster.Name;
    for (int number = 1;; ++number) {
        const std::string end = '_' + std::to_string(number), name = stem.substr(0, longest - end.size()) + end;
        if (IsFree(roster, name) || IsSameThere(roster, name))
            return name;
    }
}

std::string IncomingSets::PlaceOf(const File& file, const std::string& name) const
{
    return host::JoinPath(host::JoinPath(Target, file.Folder), name + host::SplitPath(file.From).Ext);
}

bool IncomingSets::KeepsTheirs(const IncomingSet& set) const
{
    if (set.Tool != tool::Roster)
        return set.SameThere && set.NewName == set.Name;
    // Of two rosters of the same people, the one with the latecomers stays.
    const std::string there = host::JoinPath(Target, set.Design.front().Folder);
    return HasDesign(set.Tool, there, set.NewName) &&
           HasPeopleOf(*MakeSetManager(set.Tool, there, set.NewName), *MakeSetManager(set.Tool, set.Home, set.Name));
}

std::map<std::string, std::string> IncomingSets::Places() const
{
    std::map<std::string, std::string> places;
    for (const IncomingSet& set : Sets) {
        const bool keepsTheirs = KeepsTheirs(set);
        for (const File& file : set.Design)
            places[PlaceOf(file, host::SplitPath(file.From).Name)] =
                set.NewName.empty() || keepsTheirs ? "" : PlaceOf(file, set.NewName);
        for (const File& file : set.Votes)
            places[PlaceOf(file, host::SplitPath(file.From).Name)] =
                set.NewName.empty() ? "" : PlaceOf(file, set.NewName);
    }
    return places;
}

// Of what votes or an agenda call "HALL.WPM"; empty when it has kept its name.
std::string IncomingSets::NewNameOf(int tool, const std::string& file, const std::string& namedIn) const
{
    const host::PathParts parts = host::SplitPath(file);
    for (const std::string& home : {host::FolderOf(namedIn), Source})
        for (const IncomingSet& set : Sets)
            if (set.Tool == tool && SameNoCase(set.Name, parts.Name) && SameNoCase(set.Home, home))
                return set.NewName.empty() || set.NewName == set.Name ? "" : set.NewName + parts.Ext;
    return "";
}

std::vector<tWAGNTOPIC0x01_tag> IncomingSets::FollowedTopics(const std::string& agenda) const
{
    std::vector<tWAGNTOPIC0x01_tag> topics, followed;
    loadAgnFile(agenda, topics);
    for (tWAGNTOPIC0x01_tag& topic : topics) {
        const std::string file = NewNameOf(topic.Tool, topic.ToolFile.Str(), topic.OwnFolder ? agenda : Source);
        topic.ToolFile = '\\' + file;
        if (!file.empty())
            followed.push_back(topic);
    }
    return followed;
}

bool IncomingSets::FollowNames() const
{
    const bool followed = std::ranges::all_of(Sets, [&](const IncomingSet& set) {
        const auto follow = [&](const File& file) {
            const std::string place = PlaceOf(file, set.NewName);
            return IsPollData(place) ? FollowInVotes(file, place) : FollowInAgenda(file, place);
        };
        return set.NewName.empty() ||
               (std::ranges::all_of(set.Votes, follow) && std::ranges::all_of(set.Design, follow));
    });
    return followed && GoOnWithVotes();
}

bool IncomingSets::FollowInVotes(const File& votes, const std::string& place) const
{
    std::string roster;
    if (getVoteRoster(place, roster) < 0)
        return true; // statistics name none
    const std::string people = NewNameOf(tool::Roster, roster, votes.From);
    const std::string groups = NewNameOf(tool::Group, getVoteGroup(place), votes.From);
    return (people.empty() || updateVoteRoster(place, people) == filecode::Done) &&
           (groups.empty() || updateVoteGroup(place, groups) == filecode::Done);
}

bool IncomingSets::FollowInAgenda(const File& agenda, const std::string& place) const
{
    if (GetToolId(host::SplitPath(place).Ext) != tool::Agenda)
        return true;
    const std::vector<tWAGNTOPIC0x01_tag> topics = FollowedTopics(agenda.From);
    return topics.empty() || saveAgnFile(place, topics) == filecode::Done;
}

// Each set opens with the votes that were current where they come from.
bool IncomingSets::GoOnWithVotes() const
{
    std::map<std::string, std::string> subMeetings; // where they were, by where they are
    for (const IncomingSet& set : Sets) {
        const std::string extension(ToolExtension(set.Tool, toolfile::Definition));
        for (const File& votes : set.Votes) {
            if (set.NewName.empty())
                continue;
            const std::string there = host::FolderOf(votes.From), here = host::FolderOf(PlaceOf(votes, set.NewName));
            tWFILEINFO_tag info;
            int dataSet = dataset::None;
            const bool isKnown = IniOf(there).GetFile(set.Name + extension, info, dataSet);
            info.Name = set.NewName + extension;
            if (isKnown ? !IniOf(here).SaveFile(info, dataSet) : !IniOf(here).RemoveFileData(info.Name))
                return false;
            if (!votes.Folder.empty())
                subMeetings[here] = there;
        }
    }
    return std::ranges::all_of(subMeetings, [&](const auto& sub) { return GoOnWithPeople(sub.first, sub.second); });
}

// Polls and totals take the people of the ini: those who have come, where nobody has voted with its own roster.
bool IncomingSets::GoOnWithPeople(const std::string& here, const std::string& there) const
{
    CMtgIni ini = IniOf(here);
    const std::string theirs = IniOf(there).GetRosterFile(), renamed = NewNameOf(tool::Roster, theirs, there);
    const std::string come = renamed.empty() ? theirs : renamed, own = ini.GetRosterFile();
    TouchedVotes votes;
    if (!SameNoCase(own, come)) // else it may be the only one there, and not active yet
        votes.AddOfRoster(here, own);
    return votes.Any() || !host::FileExists(here + come) ||
           (ini.SetActiveRoster(host::SplitPath(come).Name) && ini.SetCur(CMtgIni::Tool::Roster, come));
}
