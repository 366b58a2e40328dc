/*
 * Reads a text line by line with mixed line ends, an empty line, a very long one and a last one
 * without a break; only the end gives nullopt.
 */
#include "core/util/files/text_file.h"

#include <gtest/gtest.h>

TEST(TextFile, ReadsLineByLine)
{
    const std::string longLine(2000, 'x');
    host::ReplaceFile("C:\\LINES.TXT", "one\r\n\r\n" + longLine + "\nlast");
    TextFile file;
    ASSERT_EQ(file.Open("C:\\LINES.TXT", TFile::Access::Read), FileError::None);
    EXPECT_EQ(file.ReadString(), "one");
    EXPECT_EQ(file.ReadString(), "");
    EXPECT_EQ(file.ReadString(), longLine);
    EXPECT_EQ(file.ReadString(), "last");
    EXPECT_EQ(file.ReadString(), std::nullopt);
}
