#pragma once
// Which votes does a change touch? Votes are stored by position: the third key, the fifth row of a roster, the item
// with number 7. Whoever changes what stands there asks here first, and then keeps their meaning, refuses, or asks:
//
//     TouchedVotes votes;
//     votes.Add(set, {.Id = question.Id});
//     if (!votes.Any() || UserYesNo(... votes.Where() ...) == control::Yes)
//         document.ChangeWithout(votes, [&] { return Save(question); });
//
// They are sought in all data sets, and those of a master meeting's set also in all sub-meetings, but for those that
// have a set of their own under its name.

#include "info/workspace/files/file_set_manager.h"
#include "platform/host/files/files.h"

#include <set>
#include <string>
#include <vector>

class TWindow;

struct VoteFile
{
    FileInfo File;
    std::string Set, Roster; // "QUIZ", "HALL.WPM"; no roster where it cannot be read
};
std::vector<VoteFile> VotesOfMeeting(const std::string& folder); // of all its sets, without those of sub-meetings

// What is changed of a set.
struct ChangedItem
{
    static constexpr int All = -1;
    enum class Kind
    {
        Item, // a question, a group or an item of a list
        Criterion
    };

    int Id = All;
    Kind Is = Kind::Item;
};

class TouchedVotes
{
public:
    void Add(const FileSetManager& set, const ChangedItem& item = {});
    void AddCurrent(const FileSetManager& set, const ChangedItem& item); // only in its current data set
    void Add(const TouchedVotes& others);
    void AddAll(const std::string& folder); // of a meeting, without its sub-meetings
    // Of the people in this roster ("HALL.WPM"): all sets of its folder whose votes name it.
    void AddOfRoster(const std::string& folder, const std::string& roster);

    bool AreInSeveralDataSets() const;
    std::set<int> Rows() const; // of the roster, from 0, in which anybody has answered
    bool Any() const { return !Found.empty(); }
    std::string Where(int id = ChangedItem::All) const; // "data set 1; NORTH: data sets 1 and 2"
    std::string Sets() const;                           // their names: "IDEAS, QUIZ"
    bool MayGo(TWindow* parent) const; // asks the passwords of the meetings and sub-meetings in which they lie

    bool Erase(std::string& failed) const; // with their statistics; false, with the file, when one cannot be written

private:
    struct Place
    {
        std::string Set, SubMeeting; // the second is empty for the meeting in which the set lies
        int DataSet;
        std::string Votes, Statistics; // their files
        ChangedItem What;
    };
    void AddDataSet(const FileSetManager& set, int number, const ChangedItem& item);
    static bool EraseIn(const Place& place, std::string& failed);

    std::vector<Place> Found;
};
