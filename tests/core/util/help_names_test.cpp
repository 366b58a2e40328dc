/*
 * Looks up help numbers by name and index in a small text file, and tells through the message code
 * why a lookup has failed.
 */
#include "core/util/help_names.h"

#include "platform/host/files/files.h"

#include <gtest/gtest.h>

TEST(HelpNames, AreFoundWithTheirIndex)
{
    host::ReplaceFile("C:\\TOPICS.TXT", "Name, 1, 500\r\n\r\nName, 2, 0\r\n  name, 2, 700\r\n");
    int message = 5;
    // The entry with number 0 is passed over, so index 2 gives 700.
    EXPECT_EQ(HelpStrToID("C:\\TOPICS.TXT", "NAME", true, message, 2), 700);
    EXPECT_EQ(message, 0);
    EXPECT_EQ(HelpStrToID("C:\\TOPICS.TXT", "Other", true, message, 1), -1);
    EXPECT_EQ(HelpStrToID("C:\\TOPICS.TXT", "Name", false, message, 0), -1);
    EXPECT_EQ(message, 17409);
    HelpStrToID("C:\\TOPICS.TXT", "Name", false, message, 3);
    EXPECT_EQ(message, 17410);
}
