#pragma once
// The documents that a merge brings. Each goes as a whole, wherever its files lie: its votes must not land on the
// questions of another set.

#include "info/meetings/archive/compressor.h"
#include "records/agenda.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct IncomingSet
{
    struct File
    {
        std::string From, Folder; // the second is below the meeting that gets the file
    };

    int Tool;
    std::string Name, Home; // without extension; the folder of its design, with a backslash
    std::vector<File> Design = {}, Votes = {};
    bool SameThere = false;   // the other meeting asks the same: only the votes need to go there
    std::string NewName = {}; // there; empty when it is left out
};

class IncomingSets
{
public:
    // `target` gets the files. `above` is its master meeting when it is a sub-meeting, else empty.
    IncomingSets(std::string_view source, std::string_view target, std::string_view above);

    // Finds the sets among these files, and adds the questions and the people that votes cannot do without.
    void Collect(std::vector<FolderFiles>& tree);
    std::vector<IncomingSet>& All() { return Sets; }                         // agendas last
    bool IsSameThere(const IncomingSet& set, const std::string& name) const; // once those before it have their names

    // Their files that a set would meet under this name, in the meeting and in its sub-meetings.
    std::vector<std::string> InTheWay(const IncomingSet& set, const std::string& name) const;
    bool IsFree(const IncomingSet& set, const std::string& name) const; // there, and among those that come
    std::string FreeNameFor(const IncomingSet& roster) const;

    // Once all have their names: where each file of a set goes, by the place that it would have had; empty when it is
    // left out. When they are there, votes and agendas name what has got a new name, and the inis what is current.
    std::map<std::string, std::string> Places() const;
    bool FollowNames() const;

private:
    using File = IncomingSet::File;

    IncomingSet* SetOf(const std::string& path);
    IncomingSet& Get(int tool, const std::string& name, const std::string& home);
    void Bring(IncomingSet& set, const std::string& folder, std::vector<FolderFiles>& tree); // unless it comes anyway
    bool KeepsTheirs(const IncomingSet& set) const; // its design, under the new name
    std::string PlaceOf(const File& file, const std::string& name) const;
    std::string NewNameOf(int tool, const std::string& file, const std::string& namedIn) const;
    std::vector<tWAGNTOPIC0x01_tag> FollowedTopics(const std::string& agenda) const; // that open a new name
    bool FollowInVotes(const File& votes, const std::string& place) const;
    bool FollowInAgenda(const File& agenda, const std::string& place) const;
    bool GoOnWithVotes() const;
    bool GoOnWithPeople(const std::string& here, const std::string& there) const;

    const std::string Source, Target, Above; // the first with its backslash
    std::vector<IncomingSet> Sets;
};
