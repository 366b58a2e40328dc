#pragma once
// Votes on groups, and the membership words that say the same: bit g-1 of a participant's word stands for group g.

#include <cstdint>
#include <span>

// The groups of a word as bits; a word that was never set (-1) has none.
inline unsigned GroupsOfSlice(int16_t slice)
{
    return slice == -1 ? 0 : slice & 0x1ff;
}

// In place.
void ConvertExclVoteToGrpSlice(std::span<int16_t> votes);
void ConvertGrpSliceToExclVote(std::span<int16_t> slices);

// One group (0 to 8) of a question that allows several. False, and nothing done, for any other index.
bool ConvertOvrVotesToGrpSlice(int groupIndex, std::span<int16_t> slices, std::span<const int16_t> votes);
bool ConvertGrpSliceToOvrVotes(int groupIndex, std::span<int16_t> votes, std::span<const int16_t> slices);
