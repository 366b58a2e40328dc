#pragma once

// What votes on the items of a set mean. Copies of one set lie in several folders, and each may have been changed
// since: votes that were taken with one copy count with another one only where the item has the same number, the same
// text and the same keys.

#include "core/util/meeting/choice_keys.h"
#include "records/question.h"

#include <map>
#include <span>
#include <string>

class FileSetManager;
struct PollRecordHeader;

class ItemMeanings
{
public:
    // False when a file cannot be read, or the set is no group set, question set or list.
    bool Load(const FileSetManager& set);
    void Take(std::span<const tWQUESTION0x01_tag> questions);
    void Take(std::span<const tWSTEM0x01_tag> items, std::span<const ChoicePrompt> criteria);

    // Whether this record of votes, taken with this set, finds the same item there.
    bool Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const;
    bool AreAllIn(const ItemMeanings& other) const;

    // Empty for an item that is not there. A criterion is added by its name.
    std::string TextOf(int item, int criterion = -1) const;
    // Of a record that does not agree: the item or the criterion that the other set lacks.
    std::string LackingIn(const ItemMeanings& other, const PollRecordHeader& votes) const;

private:
    struct Meaning
    {
        std::string Name, Text;
        tWCHOICE0x04_tag Choice;
        bool operator==(const Meaning& there) const;
    };
    using Meanings = std::map<int, Meaning>; // by id
    static bool IsIn(const Meanings& here, const Meanings& there, int id);

    Meanings Items, Criteria; // the second in lists alone
};
