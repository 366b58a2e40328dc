/*
 * Starts this test program a second time as a child and checks that it counts as active until
 * CloseProcess reports it closed, while a process never started counts as closed at once.
 */
#include "core/util/child_process.h"

#include "platform/host/clock.h"
#include "platform/host/files/paths.h"

#include <gtest/gtest.h>

TEST(ChildProcess, IsHeldUntilItHasClosed)
{
    ChildProcess none;
    EXPECT_TRUE(none.CloseProcess());

    // This program itself, resting in the test below.
    ChildProcess child;
    ASSERT_TRUE(
        child.Start(host::ProgramPath(), {"--gtest_also_run_disabled_tests", "--gtest_filter=*DISABLED_Rests"}));
    EXPECT_TRUE(child.CheckActive());
    while (!child.CloseProcess())
        continue;
    EXPECT_FALSE(child.CheckActive());
}

// The prefix keeps this out of normal runs; the flags above start it in the child.
TEST(ChildProcess, DISABLED_Rests)
{
    host::Sleep(60000);
}
