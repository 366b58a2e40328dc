/*
 * Sorts records by their Order with qsortStems, then has syncStems number them by position.
 */
#include "info/datafiles/base/record_order.h"

#include <gtest/gtest.h>
#include <vector>

TEST(RecordOrder, SortsByPlaceKeepsEqualsAndNumbersFromZero)
{
    std::vector<tWSTEM0x01_tag> stems(4);
    int orders[] = {7, 5, 7, -1};
    for (int i = 0; i < 4; ++i) {
        stems[i].Id = static_cast<int16_t>(i);
        stems[i].Order = static_cast<int16_t>(orders[i]);
    }
    qsortStems(stems);
    syncStems(stems);
    // The orders -1, 5, 7, 7 belong to the ids 3, 1, 0, 2; 0 stays before 2.
    int expected[] = {3, 1, 0, 2};
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(int(stems[i].Id), expected[i]);
        EXPECT_EQ(int(stems[i].Order), i);
    }
}
