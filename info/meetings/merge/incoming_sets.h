#pragma once
// The documents that a merge brings. Each goes as a whole, wherever its files lie: its votes must not land on the
// questions of another set, nor on the people of another roster.

#include "info/meetings/archive/compressor.h"

#include <list>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

struct tWAGNTOPIC0x01_tag;

struct IncomingSet
{
    struct File
    {
        std::string From, Folder;               // the folder is one below the meeting that gets the file
        std::string Roster = {}, Grouping = {}; // that these votes, or those of these statistics, name
    };

    int Tool;
    std::string Name;   // without extension
    std::string Source; // the folder of its definition, with a backslash
    std::vector<File> Design = {}, Votes = {};
    bool SameThere = false;   // the other meeting has the same one: only the votes need to go there
    std::string NewName = {}; // there; empty when it is left out

    bool Is(int tool, std::string_view name, std::string_view source) const;
    const std::string& Home() const { return (Design.empty() ? Votes : Design).front().Folder; }
};

class IncomingSets
{
public:
    // `target` gets the files. `above` is its master meeting when it is a sub-meeting, else empty.
    IncomingSets(std::string_view source, std::string_view target, std::string_view above);

    // Finds the sets among these files, and adds the definitions and rosters that votes cannot do without. False when
    // the disk does not tell.
    bool Collect(std::vector<FolderFiles>& tree);
    // Rosters come first, then group sets: the votes of the others name them.
    std::list<IncomingSet>& All() { return Sets; }

    bool Fits(const IncomingSet& set) const;                          // under its own name
    bool IsFree(const IncomingSet& set, std::string_view name) const; // there, and among those that come
    bool BringsVotes(const IncomingSet& set) const;
    bool HaveTheirPeopleVoted(const IncomingSet& roster) const;
    // Whether votes in this folder below the other meeting are in its way.
    bool MeetsVotesIn(const IncomingSet& set, std::string_view folder) const;
    bool RemoveTheirs(const IncomingSet& set);
    // One that is the same there, but would name other sets, as its own have got new names.
    IncomingSet* FindAgendaToPart();
    // Those that a sub-meeting gets for its votes alone, as its master meeting has others: a line for each.
    std::string KeptApart() const;

    // Once all is decided: where each file of a set goes, by the place that it would have had; empty when left out.
    std::map<std::string, std::string> Places() const;
    // Then the votes and agendas that have come name what they named before, and the same ones are current.
    bool FollowNames() const;

private:
    using File = IncomingSet::File;

    bool AddFile(const std::string& path, const std::string& folder);
    void AddDefinition(IncomingSet& set, const std::string& folder, std::vector<FolderFiles>& tree);
    static bool ArePartedFromVotes(const IncomingSet& set);
    void MoveToVotes(IncomingSet& set, std::vector<FolderFiles>& tree);
    const IncomingSet* Find(int tool, std::string_view name, std::string_view source) const;
    IncomingSet& Get(int tool, const std::string& name, const std::string& source);

    bool ListTheirs();
    std::vector<std::string> TheirSet(int tool, std::string_view name, const std::string& folder, bool ofPoll) const;
    std::vector<std::string> Theirs(const IncomingSet& set, std::string_view name) const;
    bool IsSame(const IncomingSet& set, const std::string& folder) const;
    std::vector<std::string> InTheWay(const IncomingSet& set) const;
    bool IsSameThere(const IncomingSet& set) const;
    bool VotesOnTheirs(const IncomingSet& set) const;
    bool KeepsTheirs(const IncomingSet& set) const;
    bool BringsTheirVotes(const IncomingSet& roster) const;
    bool HaveVoted(std::string_view theirRoster, const std::string& folder) const;

    const IncomingSet* NamedBy(const File& votes, int tool, std::string_view file) const;
    std::string PlaceOf(const std::string& folder, const std::string& file) const;
    std::string NewPlace(const IncomingSet& set, const File& file) const;
    bool FollowNames(const File& votes, const std::string& place) const;
    bool BeginIni(const IncomingSet& roster) const;
    bool FollowInIni(const IncomingSet& set, const File& votes) const;
    const IncomingSet* RenamedBy(const tWAGNTOPIC0x01_tag& topic, const IncomingSet& agenda) const;
    bool FollowInAgenda(const IncomingSet& agenda, const std::string& place) const;

    const std::string Source, Target, Above;                    // with their backslash
    std::map<std::string, std::vector<std::string>> TheirFiles; // by the folder below their meeting
    std::set<std::string> Replaced;                             // their rosters, in capitals, that have lost votes
    std::list<IncomingSet> Sets;
    std::vector<File> Strays; // votes whose set is gone: they would land on another one
};
