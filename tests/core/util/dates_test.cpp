/*
 * Writes dates and times for regions made from a date and a time pattern, and compares the
 * strings.
 */
#include "core/util/dates.h"

#include <gtest/gtest.h>

TEST(Dates, FollowTheRegion)
{
    const host::Region us = host::RegionOf("%m/%d/%Y", "%r");
    const host::Region german = host::RegionOf("%d.%m.%Y", "%T");
    // The arguments are day, month, year. The US pattern drops the zero of the leading month but
    // keeps that of the day.
    EXPECT_EQ(FormatDate(5, 3, 1998, us), "3/05/1998");
    EXPECT_EQ(FormatDate(5, 3, 1998, german), "05.03.1998");
    EXPECT_EQ(FormatDate(5, 3, 1998, host::RegionOf("%Y-%m-%d", "%T")), "05-03-1998"); // the year is always last
    EXPECT_EQ(FormatDate(5, 3, 1998, host::RegionOf("%e.%m.%Y", "%T")), "5.03.1998");
    // A second of -1 leaves the seconds out, and midnight is written as hour 0, not 12.
    EXPECT_EQ(FormatTime(0, 5, -1, us), "0:05am");
    EXPECT_EQ(FormatTime(12, 5, 9, us), "12:05:09pm");
    EXPECT_EQ(FormatTime(15, 5, -1, us), "3:05pm");
    EXPECT_EQ(FormatTime(9, 5, 7, german), "09:05:07");
    // Joined, so both the day 0 and the hour -1 must give an empty string.
    EXPECT_EQ(FormatDate(0, 3, 1998, us) + FormatTime(-1, 0, 0, us), "");
}
