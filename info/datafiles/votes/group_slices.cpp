/*
 * Converts between votes on groups and membership words, in which each of nine groups has a bit.
 * The exclusive pair of functions turns a whole vote into a word and back in place; the other pair
 * handles one group at a time, so a full word is built by a call for each group. Positions from
 * 10000 on are left alone.
 */
#include "info/datafiles/votes/group_slices.h"

#include "records/votes.h"

#include <algorithm>
#include <bit>

namespace {

constexpr int GroupCount = 9;
constexpr size_t MaxPositions = 10000; // keypads of a meeting

constexpr int16_t Member = 1;
constexpr int16_t NoMember = 2;

template <typename Value>
std::span<Value> WithinMeeting(std::span<Value> values)
{
    return values.first(std::min(values.size(), MaxPositions));
}

bool IsGroupIndex(int index)
{
    return index >= 0 && index < GroupCount;
}

} // namespace

// A vote for group 3 becomes 4 and one for group 9 becomes 256. Anything outside 1 to 9 becomes 0.
void ConvertExclVoteToGrpSlice(std::span<int16_t> votes)
{
    for (int16_t& vote : WithinMeeting(votes))
        vote = vote >= 1 && vote <= GroupCount ? static_cast<int16_t>(1 << (vote - 1)) : 0;
}

void ConvertGrpSliceToExclVote(std::span<int16_t> slices)
{
    for (int16_t& slice : WithinMeeting(slices)) {
        // The lowest group wins: a word of 6 has groups 2 and 3 and becomes vote 2. A word of -1
        // stays as it is.
        if (unsigned groups = GroupsOfSlice(slice))
            slice = static_cast<int16_t>(std::countr_zero(groups) + 1);
        else if (slice == 0)
            slice = NoVote;
    }
}

bool ConvertOvrVotesToGrpSlice(int groupIndex, std::span<int16_t> slices, std::span<const int16_t> votes)
{
    if (!IsGroupIndex(groupIndex))
        return false;
    size_t count = WithinMeeting(votes.first(std::min(votes.size(), slices.size()))).size();
    for (size_t i = 0; i < count; ++i)
        if (votes[i] == Member)
            slices[i] = static_cast<int16_t>((slices[i] == -1 ? 0 : slices[i]) | 1 << groupIndex);
    return true;
}

bool ConvertGrpSliceToOvrVotes(int groupIndex, std::span<int16_t> votes, std::span<const int16_t> slices)
{
    if (!IsGroupIndex(groupIndex))
        return false;
    size_t count = WithinMeeting(votes.first(std::min(votes.size(), slices.size()))).size();
    for (size_t i = 0; i < count; ++i) {
        if (GroupsOfSlice(slices[i]) >> groupIndex & 1)
            votes[i] = Member;
        else if (votes[i] != NoVote)
            votes[i] = NoMember;
    }
    return true;
}
