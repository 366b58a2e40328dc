#pragma once

// What votes on the items of a set mean. Copies of one set lie in several folders, and each may have been changed
// since: votes that were taken with one copy can join another one only where they mean the same. An answer that the
// other one has besides changes none.

#include "core/util/meeting/moved_answers.h"

#include <map>
#include <optional>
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

    // Whether this record of votes, taken with this set, finds the same item there, and each answer at its key.
    bool Agrees(const ItemMeanings& other, const PollRecordHeader& votes) const;
    // The same, but the item or criterion may have another number there, as a copy has: the record gets that one.
    bool Find(const ItemMeanings& other, PollRecordHeader& votes) const;
    bool AreAllIn(const ItemMeanings& other) const;

    // Empty for an item that is not there. A criterion is added by its name.
    std::string TextOf(int item, int criterion = -1) const;
    bool HasCorrectAnswer(int item) const;
    // Of a record that is not found there: the item or the criterion that the other set lacks.
    std::string LackingIn(const ItemMeanings& other, const PollRecordHeader& votes) const;

private:
    struct Meaning
    {
        std::string Name, Text; // a criterion is asked by its name, so its text begins with that
        tWCHOICE0x04_tag Choice;
        bool HoldsIn(const Meaning& there, Wording wording) const;
        bool IsNamesakeOf(const Meaning& there) const;
    };
    using Meanings = std::map<int, Meaning>; // by id
    static std::optional<int> NumberIn(const Meanings& here, const Meanings& there, int id);
    static bool AreAllIn(const Meanings& here, const Meanings& there);

    Meanings Items, Criteria; // the second in lists alone
};
