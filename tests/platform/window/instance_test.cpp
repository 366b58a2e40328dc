/*
 * Plays both sides in one process, the instance that listens under a name and the one that sends
 * it a message.
 */
#include "platform/window/instance.h"

#include "platform/window/application.h"

#include <gtest/gtest.h>
#include <thread>

TEST(Instance, HandsItsWishToTheOneThatRunsAndNeverWaitsForIt)
{
    EXPECT_FALSE(instance::Tell("alone", "show"));

    std::vector<std::string> told;
    ASSERT_TRUE(instance::Listen("first", [&](const std::string& message) { told.push_back(message); }));
    // The name is already taken.
    EXPECT_FALSE(instance::Listen("first", [](const std::string&) {}));
    for (int i = 0; i < 9; ++i)
        EXPECT_TRUE(instance::Tell("first", "show")); // busy: no loop turns
    std::string page(3000, 'x');
    EXPECT_TRUE(instance::Tell("first", page));
    // Nine short messages and a long one were sent; five are enough to go on.
    while (told.size() < 5)
        PumpMessages();
    EXPECT_EQ(told.front(), "show");
    instance::Leave();
    EXPECT_FALSE(instance::Tell("first", "show"));
}
