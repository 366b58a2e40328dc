#include "platform/host/files/disk.h"
#include "platform/host/files/paths.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/program_fixture.h"
#include "tests/support/voted_meeting.h"

#include <filesystem>
#include <fstream>
#include <random>

namespace {

constexpr const char* Sets[] = {"QUIZ.WQM", "IDEAS.WLM", "WHO.WGM", "PEOPLE.WPM", "DAY.WAM"};

class DamagedFiles : public ProgramFixture, public testing::WithParamInterface<const char*>
{
protected:
    std::string Told;

    static void Write(const std::string& file, const std::string& content)
    {
        std::ofstream out(host::HomeFolder() + "/" + file, std::ios::binary);
        ASSERT_TRUE(out << content << std::flush) << file;
    }

    // Opens it, looks at its results, and closes it.
    bool Use(const std::string& file)
    {
        Told.clear();
        const bool opens = Open(Folder + file);
        if (opens) {
            Command(cmd::ShowGraph);
            App->MainWindow()->Picture();
        }
        Manager().Actions.Clear();
        Manager().CloseAll();
        Settle();
        return opens;
    }
};

// ZT_SEED alters other bytes, and more often.
TEST_P(DamagedFiles, OpenOrAreRefusedByName)
{
    VotedMeeting().Make(Manager());
    person::InUnexpectedDialog([&](TDialog& box) {
        Told += TextsOf(box);
        box.Destroy(control::Cancel);
    });
    const std::string set = GetParam(), name = host::SplitPath(set).Name;
    const char* seed = getenv("ZT_SEED");
    std::mt19937 dice(seed ? unsigned(atoi(seed)) : 1);

    const DiskContent sound = ReadDisk();
    int damaged = 0;
    for (const auto& [file, content] : sound) {
        if (std::filesystem::path(file).stem() != name)
            continue;
        for (int round = 0; round < (seed ? 12 : 2); ++round, ++damaged) {
            std::string altered = content;
            if (round == 0)
                altered.resize(dice() % content.size());
            for (size_t count = 0; round > 0 && count < 1 + content.size() / (round * round * 20); ++count)
                altered[dice() % content.size()] = char(dice());
            SCOPED_TRACE(file + ", round " + std::to_string(round));
            Write(file, altered);
            ASSERT_EQ(ReadDisk()[file], altered);

            if (!Use(set)) {
                EXPECT_THAT(Told, testing::HasSubstr(name));
            }
            // Only the roster is needed by all.
            const std::string other = Sets[dice() % std::size(Sets)];
            if (!Use(other) && other != set && name != "PEOPLE")
                ADD_FAILURE() << other << " does not open: " << Told;

            for (const auto& [path, bytes] : sound)
                Write(path, bytes);
        }
    }
    EXPECT_GT(damaged, 0);
}

INSTANTIATE_TEST_SUITE_P(Of, DamagedFiles, testing::ValuesIn(Sets),
                         [](const auto& file) { return host::SplitPath(file.param).Name; });

} // namespace
