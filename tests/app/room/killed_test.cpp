// A program that is killed leaves the disk as it was before one of its calls. So the series runs once, every such state
// is kept, and the program is started on each of them.

#include "info/workspace/files/ini_path_manager.h"
#include "platform/host/files/disk.h"
#include "tests/app/room/series_fixture.h"

#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

using Files = std::map<fs::path, std::string>; // with the empty, the hidden and the half-written

Files ReadFiles()
{
    Files files;
    for (const auto& entry : fs::recursive_directory_iterator(host::HomeFolder()))
        if (entry.is_regular_file()) {
            std::ostringstream content;
            content << std::ifstream(entry.path(), std::ios::binary).rdbuf();
            files[entry] = content.str();
        }
    return files;
}

Files Visible(Files files)
{
    std::erase_if(files, [](const auto& file) { return file.first.filename().native().starts_with('.'); });
    return files;
}

void PutBack(const Files& files)
{
    for (const auto& [path, content] : ReadFiles())
        if (!files.contains(path) || files.at(path) != content)
            fs::remove(path);
    for (const auto& [path, content] : files)
        if (!fs::exists(path)) {
            fs::create_directories(path.parent_path());
            std::ofstream(path, std::ios::binary) << content;
        }
}

class Killed : public SeriesFixture
{
protected:
    struct Moment
    {
        Files Disk;
        int ScreensLeftBehind;
    };
    static inline std::vector<Moment> Moments;
    static inline int ScreensLeftBehind = 0;

    // The series, and what `begin` does to start it.
    void Record(const std::function<void()>& begin, const Keys& screens)
    {
        Moments.clear();
        ScreensLeftBehind = 0;
        host::disk::Watch([](const host::disk::Call& call) {
            if (call.What >= call.Write)
                KeepMoment();
            return FileError::None;
        });
        begin();
        for (const std::string& keys : screens) {
            EXPECT_TRUE(IsVoting());
            Vote(keys);
            ++ScreensLeftBehind;
            KeepMoment();
        }
        host::disk::Watch(nullptr);
        ASSERT_EQ(StoredKeys(), screens);
    }

    void AtEachMoment(const std::function<void(int screensLeftBehind)>& look)
    {
        for (size_t number = 0; number < Moments.size() && !HasFailure(); ++number) {
            SCOPED_TRACE("moment " + std::to_string(number) + " of " + std::to_string(Moments.size()));
            Stop();
            PutBack(Moments[number].Disk);
            ASSERT_NO_FATAL_FAILURE(Start());
            ASSERT_NO_FATAL_FAILURE(OpenSet());
            look(Moments[number].ScreensLeftBehind);
        }
    }

private:
    // Of the moments that differ only in a hidden file that is being written, the last one stands for all.
    static void KeepMoment()
    {
        Files disk = ReadFiles();
        if (!Moments.empty() && Visible(Moments.back().Disk) == Visible(disk))
            Moments.pop_back();
        Moments.push_back({std::move(disk), ScreensLeftBehind});
    }
};

TEST_P(Killed, ItHasWhatItLeftBehindAndGoesOnFromThere)
{
    ASSERT_NO_FATAL_FAILURE(Record([&] { Begin(); }, FirstScreens(Count())));
    const auto whole = Statistics();
    ASSERT_FALSE(whole.empty());

    AtEachMoment([&](int screensLeftBehind) {
        const int stored = int(StoredKeys().size());
        ASSERT_THAT(stored, testing::AnyOf(screensLeftBehind, screensLeftBehind + 1));
        ASSERT_EQ(StoredKeys(), FirstScreens(stored));
        if (stored > 0) { // by this the other tools find the groups
            EXPECT_EQ(Manager().Paths().GetCurrent(Set->GetToolTypeId()), Set->GetFileName());
        }
        ExpectGraphsToAgreeWithVotes();

        if (stored < Count()) {
            if (stored > 0)
                person::Answer(control::Ok); // to what is offered: only the screens without votes
            Begin();
            VoteFrom(stored);
        }
        EXPECT_EQ(StoredKeys(), FirstScreens(Count()));
        EXPECT_EQ(Statistics(), whole);
    });
}

INSTANTIATE_TEST_SUITE_P(In, Killed, testing::ValuesIn(AllSeries), testing::PrintToStringParamName());

// Here the files hold as many records before as after, so that no count tells the stale statistics.
using KilledReplacing = Killed;

TEST_P(KilledReplacing, ItsGraphsShowTheVotesThatItHas)
{
    Begin();
    VoteFrom(0);
    dynamic_cast<QstSetDocument&>(*Set).Behaviors.PollDataKeepMode = int(DataExists::Replace);
    Keys anew = FirstScreens(Count());
    anew[0] = "333";
    ASSERT_NO_FATAL_FAILURE(Record([&] { Begin(); }, anew));

    AtEachMoment([&](int screensLeftBehind) {
        EXPECT_THAT(StoredKeys(), testing::AnyOf(anew, screensLeftBehind > 0 ? anew : FirstScreens(Count())));
        ExpectGraphsToAgreeWithVotes();
    });
}

INSTANTIATE_TEST_SUITE_P(In, KilledReplacing, testing::Values(AllSeries[0]), testing::PrintToStringParamName());

} // namespace
