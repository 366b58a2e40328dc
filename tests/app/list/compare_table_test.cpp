/*
 * Checks the built-in table that sets the order of pairs for each number of items, and the reading
 * of a table written by hand.
 */
#include "app/list/data/compare_table.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(CompareTable, HasEachPairOnceAndEachItemAboutAsOftenFirstAsSecond)
{
    const std::string table = DefaultCompareTable();
    std::string text;
    for (int items = FewestCompared; items <= MostCompared; ++items) {
        ASSERT_EQ(FindCompareSection(table, items, text), 1);
        const auto pairs = PairsOf(text, items);
        // An empty result fails here too, as 0 * 3 - 1 wraps to a huge number.
        ASSERT_EQ(text.size(), pairs.size() * 3 - 1) << items;
        std::vector<int> lead(items);
        for (auto [first, second] : pairs)
            ++lead[first], --lead[second];
        EXPECT_THAT(lead, testing::Each(testing::AnyOf(-1, 0, 1))) << items;
    }
    EXPECT_EQ(FindCompareSection(table, MostCompared + 1, text), 0);
}

TEST(CompareTable, IsReadAsPeopleMayWriteIt)
{
    std::string text;
    ASSERT_EQ(FindCompareSection("2\r\nAB\r\n\r\n3 items\r\nCA,\r\nAB  BC\r\n\r\nXY\r\n", 3, text), 1);
    EXPECT_THAT(PairsOf(text, 3), ElementsAre(std::pair{2, 0}, std::pair{0, 1}, std::pair{1, 2}));
    // Three items need AB, AC and BC. One missing, repeated, unknown or half pair voids the whole
    // text.
    for (const char* faulty : {"AB AC", "AB AC AA", "AB AC AD", "AB AC BA", "AB AC b", "AB AC B"})
        EXPECT_THAT(PairsOf(faulty, 3), IsEmpty()) << faulty;
    EXPECT_EQ(ReadCompareTable("C:\\NONE.TBL", 3, text), -1);
}
