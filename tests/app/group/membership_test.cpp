/*
 * Checks that votes and words of membership bits, two ways to write and read the same records,
 * stay in step for exclusive and for overlapping groups. Later steps of a test build on the
 * records left by earlier ones.
 */
#include "app/group/data/membership.h"

#include <gtest/gtest.h>

namespace {

using Row = std::vector<int16_t>;

Row VotesOf(const Memberships& all, const tWQMDDATARECORDHEADER0x01_tag& header)
{
    const auto votes = all.Votes(header);
    return votes ? Row(votes->begin(), votes->end()) : Row();
}

} // namespace

TEST(Memberships, KeysAndWordsSayTheSame)
{
    Memberships all({}, 4);
    const auto header = GroupVoteHeader(1, pollkind::ExclusiveGroups);
    EXPECT_FALSE(all.Words(1, pollkind::ExclusiveGroups));
    all.PutVotes(header, Row{3, -1, 0, 12});
    // Choice n is bit n - 1, so 3 becomes 4, while 0 and 12 name no choice and give 0.
    EXPECT_EQ(all.Words(1, pollkind::ExclusiveGroups), Row({4, 0, 0, 0}));
    all.PutWords(1, pollkind::ExclusiveGroups, 3, Row{0, 1, 6});
    EXPECT_EQ(VotesOf(all, header), Row({-1, 1, 2, -1}));
    EXPECT_EQ(all.Records().Cols(), 1);
}

TEST(Memberships, TheRecordOfAWholeGroupFollowsThoseOfItsChoices)
{
    constexpr int kind = pollkind::OverlappingGroups;
    Memberships all({}, 3);
    all.PutVotes(GroupVoteHeader(2, kind, 1), Row{1, 2, -1});
    EXPECT_EQ(all.Words(2, kind), Row({2, 0, 0}));

    all.PutVotes(GroupWordsHeader(2, kind), Row{2, 0});
    EXPECT_EQ(all.Words(2, kind), Row({2, 0, 0})) << "who was never set is in no choice";

    all.PutWords(2, kind, 3, Row{5, 0, 0});
    EXPECT_EQ(VotesOf(all, GroupVoteHeader(2, kind, 0)), Row({1, -1, -1}));
    // Word 5 holds choices 0 and 2. A person taken out of choice 1 gets 2 there, and whoever had
    // no vote keeps -1.
    EXPECT_EQ(VotesOf(all, GroupVoteHeader(2, kind, 1)), Row({2, 2, -1}));
    EXPECT_EQ(VotesOf(all, GroupWordsHeader(2, kind)), Row({5, 0, 0}));

    all.PutVotes(GroupVoteHeader(2, kind, 1), Row{2, 1, 1});
    EXPECT_EQ(all.Words(2, kind), Row({5, 2, 2}));
    EXPECT_EQ(all.Records().Cols(), 4);
}
