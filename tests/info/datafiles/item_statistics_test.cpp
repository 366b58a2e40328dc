/*
 * Checks how votes are counted for an audience, first directly and then by way of files. Votes,
 * weights and group membership belong together by their position in the lists. The last test
 * stores polls in a vote file, counts them with CountVotes, writes the result with storeDisplays
 * and compares what is read back with a direct count.
 */
#include "info/datafiles/results/item_statistics.h"

#include "info/datafiles/results/display_data.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "platform/testing/broken_disk.h"

#include <gtest/gtest.h>

namespace {

constexpr const char* VotePath = "C:\\SET.PL0";
constexpr const char* DisplayPath = "C:\\SET.SL0";
constexpr tWCHOICE0x04_tag ThreeKeys = {.HighestKey = 3, .Kind = pollkind::LabelChoices};

// The first person weighs 10 and the others 1 each, so a count shows at once whether weights were
// used. An empty membership puts nobody into a group.
Audience FivePeople(bool useWeights, std::vector<int16_t> membership = {})
{
    Participants people;
    for (int id = 0; id < 5; ++id)
        people.push_back(AnonymousParticipant(id, 1, id + 1));
    people[0].Weight = 10;
    return Audience(people, useWeights, membership);
}

// Adds one poll of five votes to the vote file. Calls build on each other, so one file can hold
// several polls and several variants of one item.
void Store(int16_t item, int16_t kind, int16_t variant, std::vector<int16_t> votes)
{
    tWQMDDATAFILEHEADER0x01_tag file;
    defaultVoteSet0x01(file, 5);
    const tWQMDDATARECORDHEADER0x01_tag header = {{1, item, -1, -1, kind, variant, 1, 1}};
    ASSERT_EQ(saveRsltData(VotePath, file, header, votes, SaveAs::Addition), filecode::Done);
}

// Stands in for the lookup of an item's scale: item 2 has none, and the others take the kind from
// the stored header.
std::optional<tWCHOICE0x04_tag> ChoiceOf(const tWQMDDATARECORDHEADER0x01_tag& header)
{
    tWCHOICE0x04_tag choice = ThreeKeys;
    choice.Kind = header.Kind;
    return header.ItemId == 2 ? std::nullopt : std::optional(choice);
}

} // namespace

TEST(ItemStatistics, TakeWeightsAndGroupsByPosition)
{
    const std::vector<int16_t> votes = {1, 2, 2, NoVote, 3};
    const tWGRAPHSTATS0x01_tag stats = ItemStatistics(votes, FivePeople(true, {1, 2}), ThreeKeys, ThreeKeys.Kind);
    // 10 + 1 + 1 + 1 = 13: the fourth person has not voted.
    EXPECT_EQ(int(stats.Responses[0]), 13);
    // Membership covers two people: the first is in group 1 with weight 10, the second in group 2
    // with weight 1.
    EXPECT_EQ(int(stats.Responses[1]), 10);
    EXPECT_EQ(int(stats.Responses[2]), 1);
    EXPECT_EQ(int(ItemStatistics(votes, FivePeople(false), ThreeKeys, ThreeKeys.Kind).Responses[0]), 4);
    // Logical groups count the missing vote as well, hence 5 instead of 4.
    EXPECT_EQ(int(ItemStatistics(votes, {}, ThreeKeys, pollkind::LogicalExclusiveGroups).Responses[0]), 5);

    tWCHOICE0x04_tag unmarked = ThreeKeys;
    // -1 means that no key is marked, although as a mask it would have every bit set.
    unmarked.CorrectKeys = -1;
    EXPECT_EQ(int(ItemStatistics(votes, {}, unmarked, pollkind::CorrectAnswer).Sum[0]), 0);
}

TEST(ItemStatistics, OfOverlappingGroupsCountEachYes)
{
    const std::vector<int16_t> a = {1, 1, 1, 2, 2}, b = {1, 1, 2, 2, NoVote}, c = {1, 1, 1, 1, 2};
    const std::span<const int16_t> subgroups[] = {a, b, c};
    const tWGRAPHSTATS0x01_tag stats = OverlapStatistics(subgroups, FivePeople(false), ThreeKeys);
    // Key n holds the yes votes, those of 1, in subgroup n. All five people count as responses,
    // even the one without a vote in b.
    EXPECT_EQ((std::vector<int>{stats.Counts[0][1], stats.Counts[0][2], stats.Counts[0][3], stats.Responses[0]}),
              (std::vector{3, 2, 4, 5}));
    EXPECT_EQ(int(stats.Kind), pollkind::OverlappingGroups);
}

// With weights on both sides, and an empty row is nobody.
TEST(ItemStatistics, OfLogicalGroupsAreAShareOfEverybody)
{
    Participants people;
    for (int id = 0; id < 4; ++id)
        people.push_back(AnonymousParticipant(id, 1, id + 1));
    people[0].Weight = 5;
    people[3].Active = 0;
    people[3].Name = "";
    const std::vector<int16_t> votes = {1, NoVote, NoVote, NoVote};
    const tWGRAPHSTATS0x01_tag stats =
        ItemStatistics(votes, Audience(people, true), ThreeKeys, pollkind::LogicalExclusiveGroups);
    // Weights 5 + 1 + 1 make 7. The fourth row is inactive and nameless and adds nothing.
    EXPECT_EQ((std::pair<int, int>(stats.Counts[0][1], stats.Responses[0])), std::pair(5, 7));
}

TEST(ItemStatistics, AreRebuiltAsTheyWereCountedLiveOrNotAtAll)
{
    const std::vector<int16_t> votes = {1, 2, 2, NoVote, 3};
    Store(1, pollkind::LabelChoices, votevariant::Raw, votes);
    Store(2, pollkind::LabelChoices, votevariant::Raw, votes); // its item is gone
    Store(3, pollkind::PairedComparison, votevariant::Raw, {1, 2, 1, 2, 1});
    Store(3, pollkind::PairedComparison, votevariant::Scores, {0, 50, 100, 50, 50});
    const Audience audience = FivePeople(true, {1, 1, 2, 2, 4});
    const auto rebuild = [&] {
        // A new container for each run, as rebuild is called repeatedly and records would pile up.
        GraphRecordContainer counted;
        return CountVotes(VotePath, audience, ChoiceOf, counted) &&
               storeDisplays(DisplayPath, 7, counted) == filecode::Done;
    };
    ASSERT_TRUE(rebuild());

    GraphRecordContainer records;
    getAllDisplays(DisplayPath, records);
    // Four polls give two records: item 2 is dropped, and the two variants of item 3 become one.
    ASSERT_EQ(records.size(), 2);
    const tWGRAPHSTATS0x01_tag live = ItemStatistics(votes, audience, ThreeKeys, ThreeKeys.Kind);
    EXPECT_EQ(std::memcmp(&records[0].Statistics, &live, sizeof live), 0);
    // Comes from the scores, 250 / 5 = 50. Weights do not enter, or it would be 250 / 14.
    EXPECT_EQ(float(records[1].Statistics.Average[0]), 50);

    host::DeleteFile(DisplayPath); // one that says the same is left alone
    // With the display file gone, the rebuild has to write again, so that the breaks reach the
    // writing too.
    BreakDiskAtEachCall({.Work = rebuild});
}
