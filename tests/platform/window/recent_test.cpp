/*
 * Fills a list of three recent files and reads it back through a second object on the same file.
 */
#include "platform/window/frames/recent.h"

#include <gtest/gtest.h>

TEST(RecentFiles, KeepTheLastOnesInOrder)
{
    TRecentFiles recent("C:\\RECENT.INI", 3);
    for (const char* path : {"C:\\A", "C:\\B", "C:\\C", "c:\\a", "C:\\D"})
        recent.SaveMenuChoice(path);
    // c:\a replaces C:\A and moves up; C:\D then pushes out C:\B.
    EXPECT_EQ(TRecentFiles("C:\\RECENT.INI", 3).Files(), (std::vector<std::string>{"C:\\D", "c:\\a", "C:\\C"}));
    recent.RemoveMenuChoice("C:\\A");
    EXPECT_EQ(recent.Files(), (std::vector<std::string>{"C:\\D", "C:\\C"}));
}
