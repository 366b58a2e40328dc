/*
 * Checks the conversions between votes and words in which bit n - 1 stands for group n.
 */
#include "info/datafiles/votes/group_slices.h"

#include <gtest/gtest.h>
#include <vector>

using Words = std::vector<int16_t>;

TEST(GroupSlices, TurnExclusiveVotesIntoWordsAndBack)
{
    // Votes 1 to 9 become 1 << (vote - 1), so 9 gives 256; others give 0.
    Words votes{-1, 0, 1, 9, 10};
    ConvertExclVoteToGrpSlice(votes);
    EXPECT_EQ(votes, (Words{0, 0, 1, 256, 0}));

    // The lowest bit wins: 6 has bits 1 and 2 and becomes group 2.
    Words slices{0, 1, 6, 256, 512, -1}; // a word beyond the nine groups stays
    ConvertGrpSliceToExclVote(slices);
    EXPECT_EQ(slices, (Words{-1, 1, 2, 9, 512, -1}));
}

TEST(GroupSlices, CollectAndSpreadTheVotesOnOneGroup)
{
    // Index 2 is bit 4. A yes adds it, and -1 counts as empty before that.
    Words slices{0, 1, 1, -1, -1};
    EXPECT_TRUE(ConvertOvrVotesToGrpSlice(2, slices, Words{1, 1, 2, 1, -1}));
    EXPECT_EQ(slices, (Words{4, 5, 1, 4, -1}));

    // Without the bit an existing vote becomes 2, but -1 stays.
    Words votes{-1, 5, -1, 1, 1};
    EXPECT_TRUE(ConvertGrpSliceToOvrVotes(2, votes, Words{4, 3, 3, -1, 4}));
    EXPECT_EQ(votes, (Words{1, 2, -1, 2, 1}));

    for (int index : {-1, 9}) {
        EXPECT_FALSE(ConvertOvrVotesToGrpSlice(index, slices, votes));
        EXPECT_FALSE(ConvertGrpSliceToOvrVotes(index, votes, slices));
    }
    EXPECT_EQ(slices, (Words{4, 5, 1, 4, -1}));
}

TEST(GroupSlices, StopAtTheKeypadsOfAMeetingAndAtTheShorterList)
{
    // Conversion ends after 10000 entries.
    Words votes(20000, 4);
    ConvertExclVoteToGrpSlice(votes);
    EXPECT_EQ(votes[9999], 8);
    EXPECT_EQ(votes[10000], 4);

    Words slices(3, 0);
    EXPECT_TRUE(ConvertOvrVotesToGrpSlice(0, slices, Words(5, 1)));
    EXPECT_EQ(slices, (Words{1, 1, 1}));
}
