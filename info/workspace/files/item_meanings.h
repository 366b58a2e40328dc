#pragma once

// What votes on the items of a set mean. Copies of one set lie in several folders, and each may have been changed
// since: votes that were taken with one copy can join another one only where both say the same.

#include <map>
#include <string>

class FileSetManager;
struct PollRecordHeader;

class ItemMeanings
{
public:
    // False when a file cannot be read, or the set is no group set, question set or list.
    bool Load(const FileSetManager& set);

    // Whether this record of votes has the same item, with the same text and the same keys, in both.
    bool Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const;
    bool AreAllIn(const ItemMeanings& other) const;

    std::string TextOf(int item) const; // empty for one that is not there

private:
    struct Meaning
    {
        std::string Text, Keys;
        bool operator==(const Meaning& other) const;
    };
    using Meanings = std::map<int, Meaning>; // by id
    static bool AreSame(const Meanings& some, const Meanings& others, int id);
    static bool AreAllIn(const Meanings& some, const Meanings& others);

    Meanings Items, Criteria; // the second in lists alone
};
