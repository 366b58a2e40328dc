// The disk or the base station gives out in the middle of a poll.

#include "app/agenda/commands.h"
#include "platform/host/files/disk.h"
#include "platform/host/files/paths.h"
#include "tests/app/room/series_fixture.h"
#include "tests/simulated/brillix_station.h"
#include "tests/support/voted_meeting.h"

#include <filesystem>
#include <utility>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using host::disk::Call;

// Runs the series on a disk that a test can make fail and mend again. Boxes that a test has not
// announced are answered with OK and collected here, so that it can check afterwards what the user
// was told.
class DiskGivesOut : public SeriesFixture
{
protected:
    // Poll empties this at each check, so that the next check sees just the boxes raised since
    // then.
    std::string Told;
    int Boxes = 0;

    void SetUp() override
    {
        // The handler for boxes comes after the base has made and opened the set, so nothing that
        // is shown during that work ends up in Told.
        SeriesFixture::SetUp();
        person::InUnexpectedDialog([&](TDialog& box) {
            Told += TextsOf(box);
            ++Boxes;
            box.Destroy(control::Ok);
        });
    }

    // On every screen, the first and the last included: it fails twice, and then the disk is sound again.
    void Poll(const std::function<void(bool broken)>& setDisk, const char* advice)
    {
        Begin();
        for (int screen = 0; screen < Count(); ++screen) {
            SCOPED_TRACE("screen " + std::to_string(screen));
            ASSERT_TRUE(IsVoting());
            // The disk fails once voting on the screen has begun, so that it is the storing of
            // votes that breaks and not the start of the screen.
            setDisk(true);
            Vote(GetParam().Screens[size_t(screen)]);
            EXPECT_THAT(std::exchange(Told, {}), HasSubstr("votes could not be stored"));
            // The last key in Vote made the first try, as the screen goes on when all have voted.
            // This command makes the second, with the votes that are still held.
            Command(cmd::Advance);
            EXPECT_THAT(std::exchange(Told, {}), HasSubstr(advice));
            EXPECT_EQ(std::exchange(Boxes, 0), 2) << "one for each try";
            setDisk(false);
            ASSERT_TRUE(IsVoting());
            // Nothing of the failed screen may be in the file. At screen 1 of "Questions" it holds
            // {"113"} here, and {"113", "232"} after the third try.
            EXPECT_EQ(StoredKeys(), FirstScreens(screen));
            Command(cmd::Advance);
            EXPECT_EQ(StoredKeys(), FirstScreens(screen + 1));
            EXPECT_EQ(Told, "");
        }
        EXPECT_FALSE(IsVoting());
        EXPECT_FALSE(Statistics().empty());
        ExpectGraphsToAgreeWithVotes();
    }
};

TEST_P(DiskGivesOut, Full)
{
    // Deletes, renames and writes of size 0 still succeed, so the set meets the full disk at the
    // first write that needs room.
    const host::disk::Watcher full = [](const Call& call) {
        return call.What == Call::Write && call.Size > 0 ? FileError::DiskFull : FileError::None;
    };
    Poll([&](bool broken) { host::disk::Watch(broken ? full : nullptr); }, "Make room");
}

// Goes by the order of the enumerators: Write and whatever has a higher value are refused, lower
// values pass. A new kind of call has to be put on the right side of Write.
FileError Locked(const Call& call)
{
    return call.What >= Call::Write ? FileError::ReadOnly : FileError::None;
}

TEST_P(DiskGivesOut, ReadOnly)
{
    Poll([](bool broken) { host::disk::Watch(broken ? Locked : nullptr); }, "allow writing");
}

TEST_P(DiskGivesOut, BeforeTheSetIsOpened)
{
    // Set is not renewed until OpenSet assigns it, so nothing may use it in between.
    Manager().CloseAll();
    host::disk::Watch(Locked);
    OpenSet();
    // A failed assertion in OpenSet leaves only OpenSet. Without this check the test would go on
    // to poll without a set.
    if (Set) {
        Begin();
        Vote(GetParam().Screens[0]);
    }
    host::disk::Watch(nullptr);
    EXPECT_THAT(Told, HasSubstr("allow writing"));
    ASSERT_TRUE(IsVoting());
    // The votes for screen 0 were given while the disk was locked. Now they can be stored, and the
    // poll moves on to screen 1.
    Command(cmd::Advance);
    VoteFrom(1);
    EXPECT_EQ(StoredKeys(), FirstScreens(Count()));
}

TEST_P(DiskGivesOut, PulledOut)
{
    std::string meeting;
    // Folder ends with a separator, which is cut off here. Locate gives the path by which
    // std::filesystem can move the folder.
    ASSERT_EQ(host::Locate(Folder.substr(0, Folder.size() - 1), meeting), FileError::None);
    const std::string away = host::HomeFolder() + "/away";
    Poll([&](bool broken) { std::filesystem::rename(broken ? meeting : away, broken ? away : meeting); }, "stick");
}

// Between two screens: the first is stored, and the next one is still to be read.
TEST_P(DiskGivesOut, PulledOutBeforeTheNextScreen)
{
    // Static, as the watcher below captures nothing. They outlast one series, so they are filled
    // anew in each run, and so is the flag "stored".
    static std::string meeting, away, statistics;
    ASSERT_EQ(host::Locate(Folder.substr(0, Folder.size() - 1), meeting), FileError::None);
    away = host::HomeFolder() + "/away";
    if (GetParam().InSteps) // the statistics, by which the moment is found, come with the last step
        return;
    statistics = host::SplitPath(Set->GetDisplayPath()).Name + host::SplitPath(Set->GetDisplayPath()).Ext;
    Begin();
    static bool stored;
    stored = false;
    // The flag is tested before it is set, so the folder does not vanish during the rename that
    // completes the statistics, but at the next call that is not a delete. Once "away" exists, it
    // is not moved again.
    host::disk::Watch([](const Call& call) {
        if (stored && call.What != Call::Delete && !std::filesystem::exists(away))
            std::filesystem::rename(meeting, away);
        stored |= call.What == Call::Rename && call.Target.ends_with(statistics);
        return FileError::None;
    });
    ExpectBox("put that back", control::Retry); // too soon
    person::InNextDialog([](TDialog& box) {
        // The watcher has to go first: with "away" gone and the flag still set, it would take the
        // folder away again at the next call.
        host::disk::Watch(nullptr);
        std::filesystem::rename(away, meeting);
        person::Press(box, control::Retry);
    });
    VoteFrom(0);
    host::disk::Watch(nullptr);
    EXPECT_EQ(Told, "");
    EXPECT_EQ(StoredKeys(), FirstScreens(Count()));
    ExpectGraphsToAgreeWithVotes();
}

// The room runs out at each write in turn, also between the votes and their statistics.
TEST_P(DiskGivesOut, WhileTheLastScreenIsStored)
{
    // With writes = 2 the first two writes leave 1 and 0 and pass. The third makes it -1 and
    // fails, as do those after it.
    static int writesLeft;
    bool failed = true;
    // Ends with the first round in which no write was refused. A failed expectation ends it too,
    // as otherwise it might go on without end.
    for (int writes = 0; failed && !HasFailure(); ++writes) {
        SCOPED_TRACE("after " + std::to_string(writes) + " writes");
        ASSERT_TRUE(Set->DiscardData());
        Begin();
        for (const std::string& keys : FirstScreens(Count() - 1))
            Vote(keys);
        Told.clear();
        writesLeft = writes;
        host::disk::Watch([](const Call& call) {
            return call.What == Call::Write && --writesLeft < 0 ? FileError::DiskFull : FileError::None;
        });
        Vote(GetParam().Screens.back());
        host::disk::Watch(nullptr);
        failed = writesLeft < 0;
        // Still voting means that the votes did not reach the file, so the same screen is stored
        // once more.
        if (IsVoting()) {
            EXPECT_THAT(Told, HasSubstr("Make room"));
            Command(cmd::Advance);
        } else if (GetParam().InSteps && !Told.empty()) { // all steps are stored, but not their result
            EXPECT_THAT(Told, HasSubstr("disk has room"));
            Manager().CloseAll();
            ASSERT_NO_FATAL_FAILURE(OpenSet());
        }
        EXPECT_FALSE(IsVoting());
        EXPECT_EQ(StoredKeys(), FirstScreens(Count()));
        EXPECT_FALSE(Statistics().empty());
        ExpectGraphsToAgreeWithVotes();
    }
}

// The names of the tests come from the stream operator of Series, so a series needs a unique name
// of letters and digits.
INSTANTIATE_TEST_SUITE_P(In, DiskGivesOut, testing::ValuesIn(AllSeries), testing::PrintToStringParamName());

using StickIsPulled = PollFixture;

TEST_F(StickIsPulled, BeforeATopicAndBeforeTheAgendaComesBack)
{
    VotedMeeting().Make(Manager());
    std::string meeting;
    ASSERT_EQ(host::Locate(Folder.substr(0, Folder.size() - 1), meeting), FileError::None);
    const std::string away = host::HomeFolder() + "/away";
    ASSERT_TRUE(Open(Folder + "DAY.WAM"));
    // The order matters: there is an agenda to go home to only after the topic has been opened
    // from it.
    for (const auto& [command, file] : {std::pair(cmd::OpenTopicTool, "WHO.WGM"), std::pair(cmd::GoHome, "DAY.WAM")}) {
        std::filesystem::rename(meeting, away);
        person::InNextDialog([&](TDialog& box) {
            EXPECT_THAT(TextsOf(box), HasSubstr("put that back"));
            std::filesystem::rename(away, meeting);
            person::Press(box, control::Retry);
        });
        Command(command);
        ASSERT_TRUE(ActiveView());
        EXPECT_EQ(ActiveView()->Document().DocPath(), Folder + file);
    }
}

using StationGivesOut = PollFixture;

TEST_F(StationGivesOut, AfterItHadAnsweredItIsToldAndItsVotesCanBeKept)
{
    constexpr int StationModel = 7;
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(3, DataSource::Keypads, StationModel);
    auto* set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
    AddQuestions(*set, 2);
    ActiveView<ToolView>()->Route().StartPolling({});
    Settle();
    // Without serving messages: on a slow machine the check of the station would come first.
    const auto lit = [&](int remote, char light) {
        // Gives up after 4000 rounds, so a light that does not come fails the test instead of
        // hanging it.
        for (int tries = 0; tries < 4000 && station.Light(remote) != light; ++tries)
            host::Sleep(5);
        return station.Light(remote) == light;
    };
    ASSERT_TRUE(lit(1, 'k'));
    station.Press(2, "3");
    ASSERT_TRUE(lit(2, 'g'));
    ActiveView()->Send(msg::CheckDrivers, 1); // the first check finds all well

    station.Line.PullPlug();
    // These three are announced in the order in which they are to come: look again, give up on the
    // station, keep the votes.
    person::InNextDialog([](TDialog&) { person::Key(key::Enter); }); // looks again
    ExpectBox("Check its cable", control::Abort);
    ExpectBox("keep the votes", control::Yes);
    ASSERT_TRUE(Soon([&] { return !IsVoting(); }));
    // Remote 2 pressed 3, so the second of the three places holds 3 and the others hold no vote.
    EXPECT_THAT(Stored(set->GetDataPath()), ElementsAre(StoredVotes{1, 1, {NoVote, 3, NoVote}}));
    EXPECT_TRUE(KeypadsAreFree());
}

} // namespace
