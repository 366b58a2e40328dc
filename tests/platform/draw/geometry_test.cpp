/*
 * Checks how MulDiv rounds and when it gives up.
 */
#include "platform/draw/geometry.h"

#include <gtest/gtest.h>

TEST(MulDiv, RoundsHalfAwayFromZeroAndRefusesWhatHasNoAnswer)
{
    struct
    {
        // 7 / 2 is 3.5 and gives 4, with a minus -4. Division by zero and results too large for an
        // int give -1.
        int a, b, c, result;
    } cases[] = {
        {7, 1, 2, 4},
        {-7, 1, 2, -4},
        {7, 1, -2, -4},
        {1, 1, 3, 0},
        {5, 10, 0, -1},
        {100, 72, 96, 75},
        {2000000000, 2000000000, 1, -1},
        {2000000000, 3, 4, 1500000000},
    };
    for (auto& c : cases)
        EXPECT_EQ(MulDiv(c.a, c.b, c.c), c.result) << c.a << " * " << c.b << " / " << c.c;
}
