/*
 * Keeps the memberships of groups as columns of a vote matrix, in two forms. Single records hold a
 * key for each person or, in overlapping groups, the answers for one subgroup; the combined record
 * holds a word for each person with a bit for each choice. Headers made here identify the columns.
 * The single records lead: when they change through `PutVotes` or `PutWords`, a combined record
 * that exists is made anew from them.
 */
#include "app/group/data/membership.h"

#include "app/group/data/group_kinds.h"
#include "info/datafiles/votes/group_slices.h"
#include "info/datafiles/votes/vote_data.h"

#include <algorithm>

using RecordHeader = tWQMDDATARECORDHEADER0x01_tag;

RecordHeader GroupVoteHeader(int groupId, int kind, int choice)
{
    RecordHeader header;
    defaultRecordHeader0x01(header);
    header.ItemId = int16_t(groupId);
    header.SecondId = int16_t(choice);
    header.Kind = int16_t(kind);
    header.Flags = header.Run = 1;
    return header;
}

RecordHeader GroupWordsHeader(int groupId, int kind)
{
    // The variant alone sets the combined record apart from the single record with the same group
    // and kind.
    RecordHeader header = GroupVoteHeader(groupId, kind);
    header.Variant = votevariant::GroupSlices;
    return header;
}

void InitGroupVoteHeader(RecordHeader& header, const tWQUESTION0x01_tag& group)
{
    header =
        IsOverlappingGroup(group.Kind) ? GroupWordsHeader(group.Id, group.Kind) : GroupVoteHeader(group.Id, group.Kind);
}

// The matrix decides the number of rows once it has columns; the count of participants serves only
// an empty one, and a negative count becomes 0.
Memberships::Memberships(VoteMatrix records, int participants)
    : Matrix(std::move(records)), Rows(Matrix.Cols() > 0 ? Matrix.Rows() : std::max(participants, 0))
{
}

// Files of earlier releases may hold a record twice; the last one counts.
int Memberships::ColumnOf(const RecordHeader& header) const
{
    int column = Matrix.Cols() - 1;
    while (column >= 0 && !isEqual(Matrix.GetColHeaders()[column], header))
        --column;
    return column;
}

std::optional<std::span<const int16_t>> Memberships::Votes(const RecordHeader& header) const
{
    const int column = ColumnOf(header);
    return column < 0 ? std::nullopt : std::optional(Matrix.Column(column));
}

std::optional<MembershipWords> Memberships::Words(int groupId, int kind) const
{
    // The combined record is preferred; the single ones are converted only where it is missing.
    const auto stored = Votes(GroupWordsHeader(groupId, kind));
    if (!stored)
        return WordsOfSingleRecords(groupId, kind);
    MembershipWords words(stored->begin(), stored->end());
    // A word is a set of bits, so a missing vote must become 0, which is no subgroup at all.
    std::ranges::replace(words, NoVote, int16_t(0));
    return words;
}

std::optional<MembershipWords> Memberships::WordsOfSingleRecords(int groupId, int kind) const
{
    std::optional<MembershipWords> words;
    if (const auto keys = Votes(GroupVoteHeader(groupId, kind))) {
        words.emplace(keys->begin(), keys->end());
        ConvertExclVoteToGrpSlice(*words);
    }
    // Adds the subgroups to what the key record gave, or to zeros if there is none. Without a
    // record of either sort the result stays empty, which differs from a group in which nobody is
    // a member.
    for (int choice = 0; choice < MostSubgroups; ++choice) {
        if (const auto answers = Votes(GroupVoteHeader(groupId, kind, choice))) {
            if (!words)
                words.emplace(Rows);
            ConvertOvrVotesToGrpSlice(choice, *words, *answers);
        }
    }
    return words;
}

void Memberships::Put(const RecordHeader& header, std::span<const int16_t> values)
{
    if (Rows == 0)
        return;
    // Fewer values than rows leave the remaining people without a vote; surplus values are
    // dropped.
    std::vector<int16_t> row(Rows, NoVote);
    std::copy_n(values.begin(), std::min(values.size(), row.size()), row.begin());

    // Must be found out before the column is added, since the header would be found afterwards. A
    // new column is written in any case, an existing one only if its values differ.
    const bool isNew = ColumnOf(header) < 0;
    if (Matrix.Cols() == 0 && Matrix.CreateMatrix(Rows, 1) > 0)
        Matrix.GetColHeaders()[0] = header;
    else if (isNew)
        Matrix.AddColumn(header);
    // Goes through all columns, so that every copy of a record held twice gets the same values.
    for (int column = 0; column < Matrix.Cols(); ++column) {
        if (isEqual(Matrix.GetColHeaders()[column], header) &&
            (isNew || !std::ranges::equal(row, Matrix.Column(column)))) {
            std::ranges::copy(row, Matrix.Column(column).begin());
            Matrix.SetChanged(column);
        }
    }
}

void Memberships::PutVotes(const RecordHeader& header, std::span<const int16_t> votes)
{
    Put(header, votes);
    // Writing the combined record itself does not lead to another update.
    if (IsSingleRecord(header))
        UpdateWholeGroup(header.ItemId, header.Kind);
}

void Memberships::PutWords(int groupId, int kind, int choices, std::span<const int16_t> words)
{
    if (!IsOverlappingGroup(kind)) {
        // The conversion works in place, so it gets a copy and the caller's words stay intact.
        std::vector<int16_t> keys(words.begin(), words.end());
        ConvertGrpSliceToExclVote(keys);
        Put(GroupVoteHeader(groupId, kind), keys);
    }
    for (int choice = 0; IsOverlappingGroup(kind) && choice < MostSubgroups; ++choice) {
        const RecordHeader header = GroupVoteHeader(groupId, kind, choice);
        if (choice >= choices && !Votes(header)) // the record of a choice that was removed must lose its members
            continue;
        std::vector<int16_t> answers(Rows, NoVote);
        if (const auto stored = Votes(header))
            answers.assign(stored->begin(), stored->end());
        ConvertGrpSliceToOvrVotes(choice, answers, words);
        Put(header, answers);
    }
    // Comes last, because it reads back the single records written above.
    UpdateWholeGroup(groupId, kind);
}

void Memberships::UpdateWholeGroup(int groupId, int kind)
{
    const RecordHeader header = GroupWordsHeader(groupId, kind);
    // Only refreshes a combined record and does not create one; `Words` manages without it.
    if (ColumnOf(header) < 0)
        return;
    if (const auto words = WordsOfSingleRecords(groupId, kind))
        Put(header, *words);
}
