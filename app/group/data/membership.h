#pragma once
// Who belongs to which choice of a group, in the records of a group set's vote file:
// - an exclusive group has one record with each person's key;
// - an overlapping group has a record of yes and no for each choice;
// - either may have a record for the whole group, which says the same in membership words (see group_slices.h).
// The first two are the single records. Whatever changes them here keeps the third in step.

#include "info/datafiles/results/item_matrix.h"
#include "records/question.h"

#include <optional>
#include <span>
#include <vector>

using MembershipWords = std::vector<int16_t>;

// Of a single record: that of an exclusive group, or with `choice` one of an overlapping group.
tWQMDDATARECORDHEADER0x01_tag GroupVoteHeader(int groupId, int kind, int choice = -1);
tWQMDDATARECORDHEADER0x01_tag GroupWordsHeader(int groupId, int kind);
// Of the record that tells of the group as a whole.
void InitGroupVoteHeader(tWQMDDATARECORDHEADER0x01_tag& header, const tWQUESTION0x01_tag& group);

inline bool IsSingleRecord(const tWQMDDATARECORDHEADER0x01_tag& header)
{
    return header.Variant == votevariant::Raw;
}

// All records of a data set. What is put here is marked as changed.
class Memberships
{
public:
    Memberships(VoteMatrix records, int participants);

    int Participants() const { return Rows; }
    VoteMatrix& Records() { return Matrix; }

    std::optional<std::span<const int16_t>> Votes(const tWQMDDATARECORDHEADER0x01_tag& header) const;
    // Nothing for a group without records.
    std::optional<MembershipWords> Words(int groupId, int kind) const;
    std::optional<MembershipWords> WordsOfSingleRecords(int groupId, int kind) const;

    // Replaces the record or adds it; where `votes` ends nobody has voted.
    void PutVotes(const tWQMDDATARECORDHEADER0x01_tag& header, std::span<const int16_t> votes);
    void PutWords(int groupId, int kind, int choices, std::span<const int16_t> words);

private:
    int ColumnOf(const tWQMDDATARECORDHEADER0x01_tag& header) const;
    void Put(const tWQMDDATARECORDHEADER0x01_tag& header, std::span<const int16_t> values);
    void UpdateWholeGroup(int groupId, int kind);

    VoteMatrix Matrix;
    int Rows;
};
