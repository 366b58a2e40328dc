/*
 * Saves equations of several groups into one file and checks their order, their limits and the
 * counts in the file.
 */
#include "info/datafiles/tools/groups.h"
#include "tests/info/datafiles/failing_disk.h"

namespace {

constexpr const char* Path = "C:\\SET.WGL";

// Gives back the id under which the text was saved: for a group of -1 that is the 11 passed along,
// and -1 means failure.
int Save(int group, int equation, const std::string& text)
{
    auto id = static_cast<int16_t>(group);
    return saveLogicEquation(Path, text, id, 11, equation) ? id : -1;
}

std::string Load(int group, int equation)
{
    std::string text;
    return loadLogicEquation(Path, text, group, equation) ? text : "(unreadable)";
}

} // namespace

TEST(Groups, KeepTheirEquationsInTheOrderTheyCame)
{
    host::DeleteFile(Path);
    for (const auto& [group, equation] : {std::pair(4, 1), {6, 1}, {4, 3}})
        ASSERT_EQ(Save(group, equation, "old"), group);
    const std::string before = ContentOf(Path);
    EXPECT_EQ(Save(4, 3, "new"), 4);
    EXPECT_EQ(ContentOf(Path).size(), before.size());
    EXPECT_EQ(Save(4, 2, "added"), 4);
    EXPECT_EQ(ContentOf(Path).substr(0, 85 + 8), before.substr(0, 85 + 6) + std::string("\3\0", 2)); // equations of 4
    EXPECT_EQ(Save(-1, 1, "another group"), 11);
    // 127 characters are the most that fit; 128 are refused.
    EXPECT_EQ(Save(5, 1, std::string(127, 'x')), 5);
    EXPECT_EQ(Save(5, 2, std::string(128, 'x')), -1);

    EXPECT_EQ(Load(4, 1) + Load(4, 3) + Load(4, 2) + Load(6, 1), "oldnewaddedold");
    EXPECT_EQ(Load(5, 1).size(), 127u);
    // An equation or group that is not there loads as empty text, not as a failure.
    EXPECT_EQ(Load(5, 2) + Load(7, 1), "");
    // The escapes are octal, so \13 is 11.
    EXPECT_EQ(ContentOf(Path).substr(81, 4), std::string("\4\0\13\0", 4)); // four groups, the highest id 11
    EXPECT_EQ(getMaxGroup(Path), 0);
}
