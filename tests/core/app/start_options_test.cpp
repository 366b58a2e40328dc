#include "core/app/start_options.h"

#include "platform/host/files/files.h"

#include <gtest/gtest.h>

namespace {

struct Told
{
    StartOptions Options;
    std::vector<uint32_t> Faults;
};

Told Read(std::string_view line)
{
    Told told;
    told.Options =
        ReadCommandLine(line, "C:\\ZT5XWIN\\", [&](uint32_t id, const TextArguments&) { told.Faults.push_back(id); });
    return told;
}

using Faults = std::vector<uint32_t>;

} // namespace

TEST(CommandLine, SetsToolFileAndAccessOrSaysWhatIsWrong)
{
    struct
    {
        const char* line;
        int tool;
        const char* file;
        int access;
        Faults faults;
    } cases[] = {
        {"", 0, "", 0, {}},
        {"-tool=qst -file=budget", 3, "budget.WQM", 0, {}},
        {"/file=budget.wqm", 3, "budget.wqm", 0, {}},
        {"-file=C:\\x\\budget.WLM -tool=qst", 4, "budget.WLM", 0, {}}, // the file's extension says more
        {"-file=budget", 0, "", 0, {16421}},
        {"-file=\\x\\", 0, "", 0, {16419}},
        {"-TOOL = agn -access = 3", 1, "", 3, {}},
        {"-access=0 -access=much", 0, "", 0, {16413, 16413}},
        {"-tool=abc", 0, "", 0, {16412}},
        {"-colour=red -tool=par", 5, "", 0, {16411}},
        {"-path -tool=qst", 0, "", 0, {16409}},
        {"-tool=qst =lst -access=2", 3, "", 0, {16410}},
        {"-tool=lst word", 4, "", 0, {16408}},
    };
    for (auto& c : cases) {
        Told told = Read(c.line);
        EXPECT_EQ(told.Options.Tool, c.tool) << c.line;
        EXPECT_EQ(told.Options.ToolFile, c.file) << c.line;
        EXPECT_EQ(told.Options.Access, c.access) << c.line;
        EXPECT_EQ(told.Faults, c.faults) << c.line;
    }
}

TEST(CommandLine, TakesOnlyPathsOfMeetings)
{
    struct
    {
        const char* given;
        const char* path;
    } cases[] = {
        {"C:\\ZT5XDATA\\ANNA\\BUDGET", "C:\\ZT5XDATA\\ANNA\\BUDGET"},
        {"\\ANNA\\BUDGET\\", "C:\\ZT5XDATA\\ANNA\\BUDGET"},
        {"D:\\zt5xdata\\ANNA\\BUDGET", "D:\\ZT5XDATA\\ANNA\\BUDGET"},
        {"C:\\ZT5XDATA\\ANNA\\BUDGET\\EAST", "C:\\ZT5XDATA\\ANNA\\BUDGET.CON\\EAST"},
        {"\\ANNA\\BUDGET.CON\\EAST", "C:\\ZT5XDATA\\ANNA\\BUDGET.CON\\EAST"},
        {"\\ANNA\\BUDGET\\SET.WQM", "C:\\ZT5XDATA\\ANNA\\BUDGET"},
        {"C:\\ZT5XDATA\\ANNA", ""},
        {"BUDGET", ""},
        {"\\ANNA\\BUDGET\\EAST\\WEST", ""},
        {"\\ANNA\\..\\BEN\\BUDGET", ""},
        {"\\OTHER\\ZT5XDATA\\ANNA", ""},
        {"", ""},
    };
    for (auto& c : cases)
        EXPECT_EQ(MeetingPathOf(c.given, "C:\\ZT5XWIN\\"), c.path) << c.given;

    Told told = Read("-path=\"\\ANNA B\\BUDGET\" -tool=qst");
    EXPECT_EQ(told.Options.Path, "C:\\ZT5XDATA\\ANNA B\\BUDGET");
    EXPECT_EQ(told.Options.Tool, 3);
    EXPECT_EQ(Read("-path=nowhere").Faults, Faults{16418});
}

TEST(CommandLine, ReadsItsSwitchesFromAFile)
{
    std::string longLine = "-file=" + std::string(600, 'x');
    ASSERT_EQ(host::CreateFolder("C:\\ZT5XWIN"), FileError::Exists);
    ASSERT_EQ(host::ReplaceFile("C:\\ZT5XWIN\\ROOM.CFG", "-tool=lst word\r\n" + longLine + "\r\n-access=4"),
              FileError::None);
    Told told = Read("room");
    EXPECT_EQ(told.Options.Tool, 4);
    EXPECT_EQ(told.Options.Access, 4);
    EXPECT_EQ(told.Faults, Faults{16422});
    EXPECT_EQ(Read("hall").Faults, Faults{16417});
    EXPECT_EQ(Read("C:\\ZT5XWIN\\").Faults, Faults{16414});
}
