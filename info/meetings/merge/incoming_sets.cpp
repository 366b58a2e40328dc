#include "info/meetings/merge/incoming_sets.h"

#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_file_kind.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/item_meanings.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>
#include <set>

using host::SameNoCase;

namespace {

struct FileKind
{
    int Tool = tool::None;
    bool OfPoll = false; // votes or statistics of a data set
};

FileKind KindOf(std::string_view extension)
{
    const ToolFileKind kind = KindOfToolFile(extension);
    for (int tool = tool::Agenda; tool <= tool::Roster; ++tool) {
        const auto beginsAs = [&](int file) {
            const std::string_view known = ToolExtension(tool, file);
            return !known.empty() && SameNoCase(extension.substr(0, 3), known.substr(0, 3));
        };
        if (kind == ToolFileKind::Design && beginsAs(toolfile::Definition))
            return {tool, false};
        if (kind == ToolFileKind::PollData && tool != tool::Roster &&
            (beginsAs(toolfile::Votes) || beginsAs(toolfile::Display)))
            return {tool, true};
    }
    return {};
}

std::string WithBackslash(std::string_view folder)
{
    return folder.empty() || folder.ends_with('\\') ? std::string(folder) : std::string(folder) + '\\';
}

// "C:\...\QUIZ.SQ3" stands beside "C:\...\QUIZ.PQ3".
std::string VotesBeside(std::string path)
{
    path[path.size() - 3] = 'P';
    return path;
}

bool HaveSamePeople(const std::string& one, const std::string& other)
{
    tWPARSET0x02_tag set;
    Participants people[2];
    return loadParFile(one, set, people[0]) == filecode::Done && loadParFile(other, set, people[1]) == filecode::Done &&
           SamePeople(people[0], people[1]);
}

bool IsAnonymous(const std::string& roster)
{
    int method = RosterMethod::Anonymous;
    getParMethodFlag(roster, method);
    return method == RosterMethod::Anonymous;
}

} // namespace

bool IncomingSet::Is(int tool, std::string_view name, std::string_view source) const
{
    return Tool == tool && SameNoCase(Name, name) && SameNoCase(Source, source);
}

IncomingSets::IncomingSets(std::string_view source, std::string_view target, std::string_view above)
    : Source(WithBackslash(source)), Target(WithBackslash(target)), Above(WithBackslash(above))
{
}

bool IncomingSets::KeepsTheirs(const IncomingSet& set) const
{
    if (!set.SameThere || !SameNoCase(set.Name, set.NewName))
        return false;
    const auto changed = [&](const std::string& folder) {
        FileInfo info;
        const std::string path = MakeSetManager(set.Tool, folder, set.Name)->GetDefPath();
        return host::GetFileInfo(path, info) == FileError::None ? info.Changed.Seconds : 0;
    };
    // What is kept apart for these people alone takes the weights that they have got since.
    return set.Tool != tool::Roster || set.Home().empty() || changed(set.Source) <= changed(PlaceOf(set.Home(), ""));
}

// What comes.

const IncomingSet* IncomingSets::Find(int tool, std::string_view name, std::string_view source) const
{
    const auto found = std::ranges::find_if(Sets, [&](const IncomingSet& set) { return set.Is(tool, name, source); });
    return found == Sets.end() ? nullptr : &*found;
}

IncomingSet& IncomingSets::Get(int tool, const std::string& name, const std::string& source)
{
    const auto found = std::ranges::find_if(Sets, [&](const IncomingSet& set) { return set.Is(tool, name, source); });
    return found == Sets.end() ? Sets.emplace_back(IncomingSet{tool, name, source}) : *found;
}

bool IncomingSets::AddFile(const std::string& path, const std::string& folder)
{
    const host::PathParts parts = host::SplitPath(path);
    const FileKind kind = KindOf(parts.Ext);
    const std::string from = host::FolderOf(path);
    if (kind.Tool == tool::None)
        return true;
    if (!kind.OfPoll) {
        Get(kind.Tool, parts.Name, from).Design.push_back({path, folder});
        return true;
    }

    File file{path, folder};
    VoteDataFile votes;
    const bool isPoll = votes.OpenExisting(VotesBeside(path)) == filecode::Done;
    if (votes.DiskFailed())
        return false;
    if (isPoll) {
        file.Roster = votes.GetHeader().Roster.Str();
        file.Grouping = votes.GetHeader().Grouping.Str();
    }
    // A sub-meeting votes on its own set, or on that of its master meeting.
    for (const std::string& home : {from, Source})
        if (host::FileExists(MakeSetManager(kind.Tool, home, parts.Name)->GetDefPath())) {
            Get(kind.Tool, parts.Name, home).Votes.push_back(file);
            return true;
        }
    if (isPoll || DisplayDataFile().OpenExisting(path) == filecode::Done)
        Strays.push_back(file);
    return true;
}

bool IncomingSets::Collect(std::vector<FolderFiles>& tree)
{
    if (!ListTheirs())
        return false;
    for (const FolderFiles& folder : tree)
        for (const std::string& path : folder.Paths)
            if (!AddFile(path, folder.Name))
                return false;

    std::vector<File> votes;
    for (const IncomingSet& set : Sets)
        std::ranges::copy(set.Votes, std::back_inserter(votes));
    for (const File& file : votes) {
        const std::string roster = host::SplitPath(file.Roster).Name, from = host::FolderOf(file.From);
        // The name comes from a file, and may hold anything.
        const bool exists =
            !roster.empty() && host::FileExists(MakeSetManager(tool::Roster, from, roster)->GetDefPath());
        if (exists && !Find(tool::Roster, roster, from))
            AddDefinition(Get(tool::Roster, roster, from), file.Folder, tree);
    }
    for (IncomingSet& set : Sets) {
        set.SameThere = set.Design.empty() && VotesOnTheirs(set);
        if (set.Design.empty() && !set.SameThere)
            AddDefinition(set, set.Votes.front().Folder, tree);
    }
    for (IncomingSet& set : Sets) {
        set.SameThere = set.SameThere || IsSameThere(set);
        if (!set.SameThere && ArePartedFromVotes(set) && !IsFree(set, set.Name)) {
            MoveToVotes(set, tree);
            set.SameThere = IsSameThere(set);
        }
    }
    const auto rank = [](const IncomingSet& set) { return set.Tool == tool::Roster ? 0 : set.Tool; };
    Sets.sort([&](const IncomingSet& a, const IncomingSet& b) { return rank(a) < rank(b); });
    return true;
}

void IncomingSets::AddDefinition(IncomingSet& set, const std::string& folder, std::vector<FolderFiles>& tree)
{
    tree.push_back({folder, MakeSetManager(set.Tool, set.Source, set.Name)->DesignFiles()});
    for (const std::string& path : tree.back().Paths)
        set.Design.push_back({path, folder});
}

// Whether the votes that lay beside the set go into a sub-meeting, and the set above it.
bool IncomingSets::ArePartedFromVotes(const IncomingSet& set)
{
    return !set.Votes.empty() && std::ranges::all_of(set.Votes, [&](const File& votes) {
        return SameNoCase(host::FolderOf(votes.From), set.Source) && !SameNoCase(votes.Folder, set.Home());
    });
}

// A sub-meeting's own set goes before that of its master meeting, and a total takes what is the same in both.
void IncomingSets::MoveToVotes(IncomingSet& set, std::vector<FolderFiles>& tree)
{
    for (FolderFiles& folder : tree)
        std::erase_if(folder.Paths, [&](const std::string& path) {
            return std::ranges::find(set.Design, path, &File::From) != set.Design.end();
        });
    set.Design.clear();
    AddDefinition(set, set.Votes.front().Folder, tree);
}

// What is there.

bool IncomingSets::ListTheirs()
{
    std::vector<FileInfo> folders;
    if (host::ListFolder(Target, "*", host::ListKind::Folders, folders) != FileError::None)
        return false;
    folders.push_back({}); // the meeting itself
    for (const FileInfo& folder : folders) {
        std::vector<FileInfo> files;
        if (host::ListFolder(Target + folder.Name, "*", host::ListKind::Files, files) != FileError::None)
            return false;
        for (const FileInfo& file : files)
            TheirFiles[host::Upper(folder.Name)].push_back(file.Name);
    }
    return true;
}

// Of one name, in one folder. With `ofPoll` only votes and statistics, else only definitions.
std::vector<std::string> IncomingSets::TheirSet(int tool, std::string_view name, const std::string& folder,
                                                bool ofPoll) const
{
    std::vector<std::string> paths;
    if (const auto files = TheirFiles.find(host::Upper(folder)); files != TheirFiles.end())
        for (const std::string& file : files->second) {
            const host::PathParts parts = host::SplitPath(file);
            const FileKind kind = KindOf(parts.Ext);
            if (kind.Tool == tool && kind.OfPoll == ofPoll && SameNoCase(parts.Name, name))
                paths.push_back(PlaceOf(folder, file));
        }
    return paths;
}

// All that a set would mix with: also votes in sub-meetings, on the set of their master meeting.
std::vector<std::string> IncomingSets::Theirs(const IncomingSet& set, std::string_view name) const
{
    std::set<std::string> folders = {host::Upper(set.Home())};
    for (const File& votes : set.Votes)
        folders.insert(host::Upper(votes.Folder));
    if (set.Home().empty())
        for (const auto& [folder, files] : TheirFiles)
            if (TheirSet(set.Tool, name, folder, false).empty())
                folders.insert(folder);
    std::vector<std::string> paths;
    for (const std::string& folder : folders)
        for (bool ofPoll : {true, false})
            std::ranges::move(TheirSet(set.Tool, name, folder, ofPoll), std::back_inserter(paths));
    return paths;
}

bool IncomingSets::IsFree(const IncomingSet& set, std::string_view name) const
{
    return Theirs(set, name).empty() && std::ranges::none_of(Sets, [&](const IncomingSet& other) {
               return &other != &set && other.Tool == set.Tool && SameNoCase(other.Home(), set.Home()) &&
                      SameNoCase(other.NewName.empty() ? other.Name : other.NewName, name);
           });
}

bool IncomingSets::IsSame(const IncomingSet& set, const std::string& folder) const
{
    const auto own = MakeSetManager(set.Tool, set.Source, set.Name), other = MakeSetManager(set.Tool, folder, set.Name);
    if (set.Tool == tool::Roster)
        return HaveSamePeople(own->GetDefPath(), other->GetDefPath());
    if (set.Votes.empty())
        return std::ranges::all_of(own->DesignFiles(), [&](const std::string& path) {
            return SameContent(path, other->GetFolder() + host::SplitPath(path).Name + host::SplitPath(path).Ext);
        });
    ItemMeanings ours, theirs;
    return ours.Load(*own) && theirs.Load(*other) && ours.AreAllIn(theirs);
}

// Whether votes that come without their set find it, in the meeting that they go to or in its master meeting.
bool IncomingSets::VotesOnTheirs(const IncomingSet& set) const
{
    const std::string& folder = set.Home();
    if (!TheirSet(set.Tool, set.Name, folder, true).empty())
        return false;
    for (const std::string& place : {PlaceOf(folder, ""), Target, Above})
        if (!place.empty() && host::FileExists(MakeSetManager(set.Tool, place, set.Name)->GetDefPath()))
            return IsSame(set, place);
    return false;
}

bool IncomingSets::IsSameThere(const IncomingSet& set) const
{
    const std::string place = PlaceOf(set.Home(), "");
    const std::string definition = MakeSetManager(set.Tool, place, set.Name)->GetDefPath();
    if (!host::FileExists(definition) || !IsSame(set, place))
        return false;
    // The same keypads may be in other hands.
    return set.Tool != tool::Roster || !IsAnonymous(definition) || !BringsVotes(set) || !HaveTheirPeopleVoted(set) ||
           BringsTheirVotes(set);
}

std::vector<std::string> IncomingSets::InTheWay(const IncomingSet& set) const
{
    if (!set.SameThere)
        return Theirs(set, set.Name);
    std::set<std::string> folders;
    for (const File& votes : set.Votes)
        folders.insert(votes.Folder);
    std::vector<std::string> paths;
    for (const std::string& folder : folders) {
        std::ranges::move(TheirSet(set.Tool, set.Name, folder, true), std::back_inserter(paths));
        if (!SameNoCase(folder, set.Home()))
            std::ranges::move(TheirSet(set.Tool, set.Name, folder, false), std::back_inserter(paths));
    }
    return paths;
}

bool IncomingSets::Fits(const IncomingSet& set) const
{
    return set.SameThere ? InTheWay(set).empty() : IsFree(set, set.Name);
}

bool IncomingSets::BringsVotes(const IncomingSet& set) const
{
    return !set.Votes.empty() || std::ranges::any_of(Sets, [&](const IncomingSet& other) {
        return std::ranges::any_of(other.Votes,
                                   [&](const File& votes) { return NamedBy(votes, set.Tool, votes.Roster) == &set; });
    });
}

// Some of them, as where a meeting comes for the second time.
bool IncomingSets::BringsTheirVotes(const IncomingSet& roster) const
{
    const auto isThere = [&](const File& votes) {
        return NamedBy(votes, tool::Roster, votes.Roster) == &roster &&
               SameContent(votes.From, PlaceOf(votes.Folder, votes.From.substr(host::FolderOf(votes.From).size())));
    };
    return std::ranges::any_of(Sets,
                               [&](const IncomingSet& other) { return std::ranges::any_of(other.Votes, isThere); });
}

bool IncomingSets::HaveTheirPeopleVoted(const IncomingSet& roster) const
{
    return HaveVoted(roster.Name, roster.Home());
}

bool IncomingSets::HaveVoted(std::string_view theirRoster, const std::string& folder) const
{
    const auto files = TheirFiles.find(host::Upper(folder));
    return files != TheirFiles.end() && std::ranges::any_of(files->second, [&](const std::string& file) {
               std::string named;
               return KindOf(host::SplitPath(file).Ext).OfPoll && getVoteRoster(PlaceOf(folder, file), named) > 0 &&
                      SameNoCase(host::SplitPath(named).Name, theirRoster);
           });
}

bool IncomingSets::MeetsVotesIn(const IncomingSet& set, std::string_view folder) const
{
    return std::ranges::any_of(InTheWay(set), [&](const std::string& path) {
        return KindOf(host::SplitPath(path).Ext).OfPoll &&
               SameNoCase(host::FolderOf(path), PlaceOf(std::string(folder), ""));
    });
}

bool IncomingSets::RemoveTheirs(const IncomingSet& set)
{
    const bool removed = std::ranges::all_of(InTheWay(set), [&](const std::string& path) {
        std::string roster;
        if (KindOf(host::SplitPath(path).Ext).OfPoll && getVoteRoster(path, roster) > 0)
            Replaced.insert(host::Upper(host::FolderOf(path) + host::SplitPath(roster).Name));
        return host::DeleteFile(path) == FileError::None;
    });
    TheirFiles.clear();
    return removed && ListTheirs();
}

std::string IncomingSets::KeptApart() const
{
    std::string names;
    for (const IncomingSet& set : Sets)
        if (!set.SameThere && !set.NewName.empty() && !set.Votes.empty() && !set.Home().empty() &&
            SameNoCase(set.Source, Source) &&
            host::FileExists(MakeSetManager(set.Tool, Target, set.NewName)->GetDefPath()))
            names += set.NewName + '\n';
    return names;
}

// Where it goes.

const IncomingSet* IncomingSets::NamedBy(const File& votes, int tool, std::string_view file) const
{
    const std::string name = host::SplitPath(file).Name;
    const IncomingSet* beside = Find(tool, name, host::FolderOf(votes.From));
    return beside ? beside : Find(tool, name, Source);
}

std::string IncomingSets::PlaceOf(const std::string& folder, const std::string& file) const
{
    return Target + WithBackslash(folder) + file;
}

std::string IncomingSets::NewPlace(const IncomingSet& set, const File& file) const
{
    const IncomingSet* roster = file.Roster.empty() ? nullptr : NamedBy(file, tool::Roster, file.Roster);
    const bool stays = set.NewName.empty() || (roster && roster->NewName.empty());
    return stays ? "" : PlaceOf(file.Folder, set.NewName + host::SplitPath(file.From).Ext);
}

std::map<std::string, std::string> IncomingSets::Places() const
{
    std::map<std::string, std::string> places;
    const auto usual = [&](const File& file) {
        return PlaceOf(file.Folder, file.From.substr(host::FolderOf(file.From).size()));
    };
    for (const File& file : Strays)
        places[usual(file)] = "";
    for (const IncomingSet& set : Sets) {
        for (const File& file : set.Design)
            places[usual(file)] = KeepsTheirs(set) ? "" : NewPlace(set, file);
        for (const File& file : set.Votes)
            places[usual(file)] = NewPlace(set, file);
    }
    return places;
}

bool IncomingSets::FollowNames() const
{
    for (const IncomingSet& set : Sets) {
        if (set.Tool == tool::Roster && !set.NewName.empty() && !BeginIni(set))
            return false;
        for (const File& file : set.Votes)
            if (const std::string place = NewPlace(set, file); !place.empty() &&
                                                               SameNoCase(file.From, VotesBeside(file.From)) &&
                                                               !(FollowNames(file, place) && FollowInIni(set, file)))
                return false;
        for (const File& file : set.Design)
            if (const std::string place = NewPlace(set, file);
                set.Tool == tool::Agenda && !KeepsTheirs(set) && !place.empty() && !FollowInAgenda(set, place))
                return false;
    }
    return true;
}

bool IncomingSets::FollowNames(const File& votes, const std::string& place) const
{
    const auto follow = [&](int tool, const std::string& named, auto rename) {
        const IncomingSet* set = named.empty() ? nullptr : NamedBy(votes, tool, named);
        if (!set || SameNoCase(set->Name, set->NewName) || (set->SameThere && set->NewName.empty()))
            return true;
        const std::string_view extension = ToolExtension(tool, toolfile::Definition);
        return rename(place, set->NewName.empty() ? "" : set->NewName + std::string(extension)) == filecode::Done;
    };
    return follow(tool::Roster, votes.Roster, updateVoteRoster) && follow(tool::Group, votes.Grouping, updateVoteGroup);
}

// A new sub-meeting goes on with the rosters of the meeting that it comes from. So does one whose people have lost all
// their votes to those that come.
bool IncomingSets::BeginIni(const IncomingSet& roster) const
{
    const CMtgIni before(roster.Source + std::string(_MtgIni));
    CMtgIni ini(PlaceOf(roster.Home(), std::string(_MtgIni)));
    const std::string extension(ToolExtension(tool::Roster, toolfile::Definition));
    const auto newName = [&](const std::string& file) {
        const IncomingSet* set = Find(tool::Roster, host::SplitPath(file).Name, roster.Source);
        return set ? set->NewName : "";
    };
    const std::string active = newName(before.GetActiveRoster() + extension);
    const std::string current = newName(before.GetCur(CMtgIni::Tool::Roster));
    const std::string theirs = ini.GetActiveRoster();
    const bool goesOn = ini.Exists() && (!Replaced.contains(host::Upper(PlaceOf(roster.Home(), theirs))) ||
                                         HaveVoted(theirs, roster.Home()));
    return goesOn || (active.empty() && current.empty()) ||
           ((ini.Exists() || ini.Create()) && ini.SetActiveRoster(active) &&
            ini.SetCur(CMtgIni::Tool::Roster, current.empty() ? "" : current + extension));
}

// Its graph shows the same votes as before.
bool IncomingSets::FollowInIni(const IncomingSet& set, const File& votes) const
{
    const CMtgIni before(host::FolderOf(votes.From) + std::string(_MtgIni));
    CMtgIni ini(PlaceOf(votes.Folder, std::string(_MtgIni)));
    if (!ini.Exists())
        return true;
    const std::string extension(ToolExtension(set.Tool, toolfile::Definition)), name = set.NewName + extension;
    const int current = before.GetFileSet(set.Name + extension);
    tWFILEINFO_tag info;
    int known = dataset::None;
    return current < 0 || current >= dataset::Count || ini.GetFile(name, info, known) ||
           ini.SaveFile({.Name = name}, current);
}

IncomingSet* IncomingSets::FindAgendaToPart()
{
    const auto found = std::ranges::find_if(Sets, [&](const IncomingSet& set) {
        std::vector<tWAGNTOPIC0x01_tag> topics;
        return set.Tool == tool::Agenda && KeepsTheirs(set) &&
               loadAgnFile(AgnSetManager(set.Source, set.Name).GetDefPath(), topics) == filecode::Done &&
               std::ranges::any_of(topics, [&](const auto& topic) { return RenamedBy(topic, set); });
    });
    return found == Sets.end() ? nullptr : &*found;
}

const IncomingSet* IncomingSets::RenamedBy(const tWAGNTOPIC0x01_tag& topic, const IncomingSet& agenda) const
{
    const IncomingSet* set = Find(topic.Tool, host::SplitPath(topic.ToolFile.View()).Name, agenda.Source);
    return set && !set->NewName.empty() && !SameNoCase(set->Name, set->NewName) ? set : nullptr;
}

bool IncomingSets::FollowInAgenda(const IncomingSet& agenda, const std::string& place) const
{
    std::vector<tWAGNTOPIC0x01_tag> topics;
    if (GetToolId(host::SplitPath(place).Ext) != tool::Agenda || loadAgnFile(place, topics) != filecode::Done)
        return true;
    bool changed = false;
    for (tWAGNTOPIC0x01_tag& topic : topics)
        if (const IncomingSet* set = RenamedBy(topic, agenda)) {
            topic.ToolFile = '\\' + set->NewName + host::SplitPath(topic.ToolFile.View()).Ext;
            changed = true;
        }
    return !changed || saveAgnFile(place, topics) == filecode::Done;
}
