/*
 * Builds poll records from short vote lists and checks what their container does with them: adding
 * them up, sorting, finding, walking and spanning their scales. Record makes the input by running
 * the votes through ComputeStatistics, and Items reduces a container to its item ids, so that
 * order and selection can be compared at once. The sums go into a second container, to which
 * CalcCumulative adds its result.
 */
#include "info/datafiles/results/graph_records.h"

#include "info/datafiles/results/collect_cumulative.h"
#include "info/datafiles/results/statistics.h"

#include <gtest/gtest.h>
#include <vector>

namespace {

// Belongs to run 1. A test that wants another run, group or position sets it on the record before
// adding it.
GraphRecord Record(int item, int criterion, const std::vector<int16_t>& votes, PollScale scale = {})
{
    GraphRecord record;
    record.Header.ItemId = static_cast<int16_t>(item);
    record.Header.CriterionId = static_cast<int16_t>(criterion);
    record.Header.Kind = scale.Kind;
    record.Header.Run = 1;
    record.Statistics = ComputeStatistics({.Votes = votes}, scale);
    return record;
}

std::vector<int> Items(const GraphRecordContainer& records)
{
    std::vector<int> items;
    for (const GraphRecord& record : records)
        items.push_back(record.Header.ItemId);
    return items;
}

const PollScale Comparison{.Kind = pollkind::PairedComparison};
// Bit 1 of CorrectKeys stands for key 1, so a vote of 1 is right and the others are wrong.
const PollScale Correct{.Kind = pollkind::CorrectAnswer, .Lowest = 1, .Highest = 4, .CorrectKeys = 1 << 1};

} // namespace

// Weights multiply the votes of a criterion. Item 1 has two votes of 4 at weight 1 and three at
// weight 2, which makes 2 * 1 + 3 * 2 = 8 votes of 4.
TEST(GraphRecords, AddAnItemUpAcrossItsWeightedCriteria)
{
    GraphRecordContainer records, sums;
    records.Add(Record(1, 10, {4, 4}, {.Lowest = 1, .Highest = 5}));
    records.Add(Record(1, 11, {4, 4, 4}, {.Lowest = 0, .Highest = 4}));
    records.Add(Record(1, 12, {1}));               // has no weight
    records.Add(Record(2, 10, {100}, Comparison)); // is never added up
    records.Add(Record(3, 10, {2, 3}));

    // Sums are made for these items, with ids 1 to 3.
    tWSTEMPREFIX_tag items[3];
    for (int i = 0; i < 3; ++i)
        items[i].Id = static_cast<int16_t>(i + 1);
    ChoiceWeight weights[2];
    weights[0].Id = 10;
    weights[0].Weight = 1;
    weights[1].Id = 11;
    weights[1].Weight = 2;
    EXPECT_TRUE(records.CalcCumulative(items, weights, sums));

    // Item 2 has nothing but a comparison and so gets no sum at all. This is an assertion because
    // sums[0] is read next.
    ASSERT_EQ(Items(sums), (std::vector<int>{1, 3}));
    const GraphRecord& sum = sums[0];
    EXPECT_EQ(int(sum.Statistics.Counts[0][4]), 8);
    // The vote of 1 under criterion 12 is left out, as no weight names that criterion.
    EXPECT_EQ(int(sum.Statistics.Counts[0][1]), 0);
    EXPECT_EQ(int(sum.Statistics.Responses[0]), 8);
    EXPECT_FLOAT_EQ(sum.Statistics.Average[0], 4);
    EXPECT_EQ(int(sum.Statistics.Lowest), 0);
    EXPECT_EQ(int(sum.Statistics.Highest), 10);
    // 97 marks a sum across criteria, and -1 below says that it belongs to no single criterion.
    EXPECT_EQ(int(sum.Header.Kind), 97);
    EXPECT_EQ(int(sum.Statistics.Kind), 97);
    EXPECT_EQ(int(sum.Header.CriterionId), -1);

    // Without items there is nothing to add up, and the call says so.
    EXPECT_FALSE(records.CalcCumulative(std::span<tWSTEMPREFIX_tag>(), {}, sums));
}

// Both sums run over all runs, and each question lands in one of them according to its kind.
TEST(GraphRecords, AddQuestionsUpApartFromCorrectAnswers)
{
    GraphRecordContainer records, questions, correct;
    records.Add(Record(1, -1, {1, 1, 1, 2}, Correct));
    records.Add(Record(2, -1, {1, 2, 2, 2}, Correct));
    records.Add(Record(3, -1, {2, 4}));
    records.Add(Record(4, -1, {3}, {.Kind = pollkind::ExclusiveGroups}));
    for (GraphRecord again : {Record(1, -1, {1, 1, 1, 1}, Correct), Record(3, -1, {9, 9})}) {
        again.Header.Run = 2; // after the talk
        records.Add(again);
    }

    EXPECT_TRUE(records.CalcCumulative(GraphRecordContainer::Across::CorrectAnswers, correct));
    // Right votes are 3 of 4 and 1 of 4 in the first run and 4 of 4 in the second: 8 of 12, or
    // about 66.7 percent.
    EXPECT_FLOAT_EQ(correct[0].Statistics.Average[0], 100 * 8 / 12.f);
    EXPECT_EQ(int(correct[0].Header.Kind), 98);
    EXPECT_EQ(int(correct[0].Header.ItemId), -1);

    EXPECT_TRUE(records.CalcCumulative(GraphRecordContainer::Across::Questions, questions));
    EXPECT_EQ(int(questions[0].Statistics.Responses[0]), 5);
    // 2 + 4 + 3 + 9 + 9 = 27 from five votes. The question on exclusive groups counts here too.
    EXPECT_FLOAT_EQ(questions[0].Statistics.Average[0], 27 / 5.f);

    GraphRecordContainer none;
    EXPECT_FALSE(none.CalcCumulative(GraphRecordContainer::Across::Questions, questions));
    // The failed call has added a record as well: the first is the sum from above, the second is
    // empty with a Kind of 0. Callers must go by the return value, not by the size.
    ASSERT_EQ(questions.size(), 2);
    EXPECT_EQ(int(questions[1].Header.Kind), 0);
}

// Items 1 and 3 are equal in both keys, which shows whether a sort keeps their order. Item 4 is
// alone in group 6 and has the lowest average.
TEST(GraphRecords, SortWithinTheirGroupsAndKeepEqualsInOrder)
{
    GraphRecordContainer records;
    struct
    {
        int item, group;
        float average, diversity;
    } rows[] = {{1, 5, 2, 90}, {2, 5, 3, 10}, {3, 5, 2, 90}, {4, 6, 1, 50}};
    for (auto& row : rows) {
        GraphRecord record;
        record.Header.ItemId = static_cast<int16_t>(row.item);
        record.Group = row.group;
        // Runs against the item ids, so that list order differs from the order of adding.
        record.FilePosition = -row.item;
        // Only column 2 is filled. A sort that looked at another column would find all rows equal.
        record.Statistics.Average[2] = row.average;
        record.Statistics.Diversity[2] = row.diversity;
        records.Add(record);
    }
    records.Sort(SortOrder::Ascending, SortKey::Average, 2);
    // Group comes before key: item 4 stays last although its average of 1 is the lowest.
    EXPECT_EQ(Items(records), (std::vector<int>{1, 3, 2, 4}));
    records.Sort(SortOrder::Descending, SortKey::Diversity, 2);
    // Descending turns the groups round too, so group 6 leads with 50 before the 90 of group 5.
    // Items 1 and 3 are not turned round.
    EXPECT_EQ(Items(records), (std::vector<int>{4, 1, 3, 2}));
    records.Sort(SortOrder::List, SortKey::Average, 2);
    // List order goes by FilePosition, from -4 up to -1, and pays no heed to the key.
    EXPECT_EQ(Items(records), (std::vector<int>{4, 3, 2, 1}));
}

TEST(GraphRecords, AreFoundByWhatIsKnownOfThem)
{
    GraphRecordContainer records;
    EXPECT_EQ(records.FindMask(0), nullptr);
    EXPECT_EQ(records.Current(), nullptr);
    // The two records differ in group and mask alone, so those decide which one is found.
    for (int group : {3, 4}) {
        GraphRecord record = Record(1, 10, {4});
        record.Group = group;
        record.Ordinal = 20;
        record.SelectionMask = 1u << group;
        records.Add(record);
    }
    // The arguments are item, criterion, run and group. Group 0 fits any group, and the first
    // match wins.
    EXPECT_EQ(records.Find(1, 10, 1, 0), &records[0]);
    EXPECT_EQ(records.Find(1, 10, 1, 4), &records[1]);
    EXPECT_EQ(records.Find(1, 10, 2, 0), nullptr);
    EXPECT_EQ(records.FindOrdinal(20, 4), &records[1]);
    EXPECT_EQ(records.FindMask(1u << 4), &records[1]);
    // A mask of 0 gives the first record, or null in an empty container as above.
    EXPECT_EQ(records.FindMask(0), &records[0]);
    EXPECT_EQ(records.Find(records[1]), &records[1]);

    records.First();
    records.Next();
    EXPECT_EQ(records.Current(), &records[1]);
    records.Next();
    // One step more than needed: going on past the end must leave the walk done, with -1 as the
    // item id.
    records.Next();
    EXPECT_TRUE(records.IsDone());
    EXPECT_EQ(records.GetItemId(), -1);
}

TEST(GraphRecords, SpanTheScalesOfTheirItems)
{
    // The records have no votes, so the range can come from their scales alone.
    auto range = [](std::initializer_list<std::pair<int16_t, int16_t>> scales) {
        GraphRecordContainer records;
        for (auto [lowest, highest] : scales)
            records.Add(Record(1, 1, {}, {.Lowest = lowest, .Highest = highest}));
        return records.GetMinMaxScale();
    };
    EXPECT_EQ(range({{1, 5}, {0, 10}}), (KeyRange{0, 10}));
    EXPECT_EQ(range({{3, 3}}), (KeyRange{3, 3}));
    // Without records the range falls back to 0 to 10.
    EXPECT_EQ(range({}), (KeyRange{0, 10}));
}
