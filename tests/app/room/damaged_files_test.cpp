// Each file of a meeting in turn is cut or altered, also those of its user and of the system.

#include "app/polling/tool_view.h"
#include "core/util/files/tool_files.h"
#include "info/reports/settings/print_settings.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/meeting_settings.h"
#include "platform/host/files/disk.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"
#include "platform/testing/broken_disk.h"
#include "platform/window/dialogs/sheet.h"
#include "tests/support/poll_fixture.h"
#include "tests/support/voted_meeting.h"

#include <filesystem>
#include <fstream>
#include <random>

using testing::HasSubstr;

namespace {

// The quiz has to stay first: Sets[0] is what the tests open when they want to poll.
constexpr const char* Sets[] = {"QUIZ.WQM", "IDEAS.WLM", "WHO.WGM", "PEOPLE.WPM", "DAY.WAM"};

// One parameter of DamagedFiles: the files whose names fit Mask. Name becomes part of the test's
// name, so it may hold only letters and digits.
struct Share
{
    const char* Name;
    const char* Mask;
    size_t Files; // so many at least
    // When false, no poll is held after the damage.
    bool ConcernsQuiz = true;

    friend std::ostream& operator<<(std::ostream& out, const Share& share) { return out << share.Name; }
};

// Makes the voted meeting once for each test and keeps a copy of the whole disk. A test then
// alters a file with Write, starts the program on it, reads in Told what the boxes said, and calls
// Restore before the next damage.
class Damage : public PollFixture
{
protected:
    // The texts of all boxes that were cancelled since StartProgram or Opens last emptied it.
    std::string Told;
    // Content by path, relative to the home folder, as Write expects it.
    DiskContent Sound;

    // With every file that a day's work leaves behind, and set to open by itself.
    void SetUp() override
    {
        PollFixture::SetUp();
        VotedMeeting().Make(Manager());
        for (const char* file : Sets) {
            ToolSetDoc* set = Open(Folder + file);
            ASSERT_TRUE(set && PrintSettings(*set).WriteFile({}, WithLists::Yes));
            set->InitSubsets();
            set->SaveFileInfo(1);
        }
        const MeetingSettings settings;
        for (int file = 0; file < int(MeetingSettings::File::Count); ++file)
            ASSERT_TRUE(settings.SaveIn(MeetingSettings::File(file), Folder));
        Manager().Paths().SysIni()->SetStartUpMode(StartUpMode::LastUsed);
        Manager().Paths().UsrIni()->SetStartUpMode(StartUpMode::LastUsed);
        // The copy is taken only after the program has stopped, so that it also holds whatever is
        // written on the way out.
        Stop();
        Sound = ReadDisk();
    }

    static void Write(const std::string& file, const std::string& content)
    {
        std::ofstream out(host::HomeFolder() + "/" + file, std::ios::binary);
        // Flushing before the test makes a failed write show here and not go unnoticed when the
        // stream closes.
        ASSERT_TRUE(out << content << std::flush) << file;
    }

    void Restore()
    {
        Stop();
        // Everything is removed first, because the program may have made files that Sound does not
        // know and the next round must not find.
        for (const auto& [file, content] : ReadDisk())
            std::filesystem::remove(host::HomeFolder() + "/" + file);
        for (const auto& [file, content] : Sound)
            Write(file, content);
    }

    // Lets a report be made, and leaves all other boxes.
    void Listen()
    {
        person::InUnexpectedDialog([&](TDialog& box) {
            // The exchange comes first, so whichever box appears next uses up the permission. Only
            // a property sheet gets Ok; any other box is noted and cancelled, even when a report
            // was asked for.
            const bool goesOn = std::exchange(AsksForReport, false) && dynamic_cast<TPropertySheet*>(&box);
            if (goesOn)
                return person::Press(box, control::Ok);
            Told += TextsOf(box);
            box.Destroy(control::Cancel);
        });
    }

    void StartProgram(const StartOptions& options)
    {
        Told.clear();
        // The handler has to be in place before the program exists, as damaged files may bring up
        // boxes while it starts.
        Listen();
        App = MakeApp();
        App->Options = options;
        Settle();
        App->ConfirmExit = false;
    }
    // Folder ends with a backslash, which the path given at the start must not have.
    void StartInMeeting() { StartProgram({.Path = Folder.substr(0, Folder.size() - 1)}); }

    void CloseAll()
    {
        // Actions go before the documents, so that no step still waiting opens something while
        // Settle runs.
        Manager().Actions.Clear();
        Manager().CloseAll();
        Settle();
    }

    bool Opens(const std::string& file)
    {
        CloseAll();
        // Emptied after closing, so that Told holds only what this opening brings.
        Told.clear();
        return Open(Folder + file);
    }

    void LookAtReportAndGraph()
    {
        App->MainWindow()->Picture();
        AsksForReport = true;
        Command(cmd::Print);
        // If printing showed no box, the permission is still there and would press Ok in some
        // later sheet.
        AsksForReport = false;
        Command(cmd::ShowGraph);
        App->MainWindow()->Picture();
    }

    // Of the quiz, which is open: the one that was never asked.
    bool PollLastQuestion()
    {
        auto* quiz = dynamic_cast<QstSetDocument*>(Manager().GetCurrentTool());
        // The quiz must be the current tool. What its data file holds is compared before and after
        // the poll, so true means that a vote really reached the disk.
        const size_t before = Stored(quiz->GetDataPath()).size();
        quiz->SeqInfo.ResumeCount = 1;
        quiz->ActivatePoll(pollrequest::Series);
        Settle();
        Vote("1");
        Command(cmd::Advance);
        return Stored(quiz->GetDataPath()).size() > before;
    }

    std::string FileNamed(const std::string& name) const
    {
        // The slash makes the whole name count: QUIZ.WQC does not find MYQUIZ.WQC. A missing name
        // is reported, and the test goes on with the bare name.
        for (const auto& [file, content] : Sound)
            if (file.ends_with('/' + name))
                return file;
        ADD_FAILURE() << name << " is not there";
        return name;
    }

private:
    bool AsksForReport = false;
};

class DamagedFiles : public Damage, public testing::WithParamInterface<Share>
{
protected:
    // Cut; altered in its head, where versions and counts stand; altered all over, less and less.
    static std::string Damaged(std::string content, int round, std::mt19937& dice)
    {
        // Round 0 leaves between none and all but one of the bytes. Odd rounds change one byte at
        // 25 to 40, wrapped round in shorter files. Other rounds change 1 + size / (5 * round *
        // round) bytes: of 2000 bytes, round 2 draws 101 and round 6 draws 12. A byte may be drawn
        // twice or get its old value. The content must not be empty, as its size is the divisor.
        constexpr size_t identifier = 25, head = 16;
        if (round == 0)
            content.resize(dice() % content.size());
        else if (round % 2)
            content[(identifier + dice() % head) % content.size()] = char(dice());
        else
            for (size_t count = 0; count < 1 + content.size() / size_t(round * round * 5); ++count)
                content[dice() % content.size()] = char(dice());
        return content;
    }

    // Damage may end in two ways: the meeting does not open and a box names the file, or it opens
    // and every set opens too, except the one that the damaged file belongs to, which may be
    // refused by name.
    void ExpectToOpenOrToBeNamed(const std::string& name)
    {
        if (name.ends_with(".INI")) { // they say what opens; what they no longer tell, a person chooses
            StartProgram({});
            Stop();
        }
        StartInMeeting();
        if (!Manager().IsMeetingOpen()) {
            EXPECT_THAT(Told, HasSubstr(name));
            return;
        }
        for (const std::string set : Sets) {
            // Names are compared without their extensions: damage to QUIZ.SQ0 excuses only
            // QUIZ.WQM, and damage to KEYPADS.DEF excuses no set at all.
            const bool isHit = host::SplitPath(set).Name == host::SplitPath(name).Name;
            if (!Opens(set)) {
                EXPECT_TRUE(isHit) << set << " does not open: " << Told;
                EXPECT_THAT(Told, HasSubstr(name));
            } else if (isHit)
                LookAtReportAndGraph();
        }
        // The loop ended with another set, so the quiz is opened again. This also empties Told for
        // the check below.
        if (!GetParam().ConcernsQuiz || !Opens(Sets[0]))
            return;
        // The result is left aside, as only a complaint about storing counts as a failure here.
        PollLastQuestion();
        EXPECT_THAT(Told, testing::Not(HasSubstr("could not be stored")));
    }
};

// ZT_SEED alters other bytes, and more often.
TEST_P(DamagedFiles, OpenOrAreRefusedByName)
{
    const char* seed = getenv("ZT_SEED");
    // Without ZT_SEED the seed is fixed, so each run does the same damage.
    std::mt19937 dice(seed ? unsigned(atoi(seed)) : 1);
    size_t files = 0;
    for (const auto& [file, content] : Sound) {
        const std::string name = std::filesystem::path(file).filename();
        if (!host::MatchMask(name, GetParam().Mask))
            continue;
        ++files;
        // The short run cuts every file and then alters it in one way, by turns: the first file
        // has files at 1 and gets round 2, the second gets round 1.
        for (int round : seed ? std::vector{0, 1, 2, 3, 6} : std::vector{0, 1 + int(files % 2)}) {
            SCOPED_TRACE(file + ", round " + std::to_string(round));
            if (getenv("ZT_MOVES"))
                fprintf(stderr, "%s, round %d\n", file.c_str(), round);
            const std::string altered = Damaged(content, round, dice);
            Write(file, altered);
            // Makes sure that the damage is on the disk before the program starts; otherwise the
            // round would prove nothing.
            ASSERT_EQ(ReadDisk()[file], altered);
            ExpectToOpenOrToBeNamed(name);
            Restore();
        }
    }
    // Catches a mask that no longer finds its files, with which the loop would pass without
    // testing anything.
    EXPECT_GE(files, GetParam().Files);
}

const Share Shares[] = {{"Questions", "QUIZ.*", 8}, {"List", "IDEAS.*", 8, false}, {"Groups", "WHO.*", 8},
                        {"Roster", "PEOPLE.*", 3},  {"Agenda", "DAY.*", 4, false}, {"Settings", "*.DEF", 5},
                        {"Look", "*.WMB", 1},       {"Inis", "*.INI", 3}};
INSTANTIATE_TEST_SUITE_P(Of, DamagedFiles, testing::ValuesIn(Shares), testing::PrintToStringParamName());

TEST_F(Damage, IsDoneToEveryFile)
{
    for (const auto& [file, content] : Sound) {
        const std::string name = std::filesystem::path(file).filename();
        // A new kind of file that no share covers fails here, so the table above cannot fall
        // behind what SetUp leaves on the disk.
        EXPECT_TRUE(std::ranges::any_of(Shares, [&](const Share& share) { return host::MatchMask(name, share.Mask); }))
            << file;
    }
}

TEST_F(Damage, ToAVersionNumberIsNoEarlierRelease)
{
    struct
    {
        const char* File;
        size_t Place;
        char Version;
        const char* Words;
    } const cases[] = {{"QUIZ.WQC", 27, 0, "QUIZ.WQC cannot be read"},
                       {"QUIZ.WQC", 27, 99, "QUIZ.WQC cannot be read"},
                       {"QUIZ.WQC", 27, 2, "QUIZ.WQC was made with an earlier release"},
                       {"KEYPADS.DEF", 25, 0, "KEYPADS.DEF\n\nStandard settings"},
                       {"DEFAULT.WMB", 25, 99, "DEFAULT.WMB\n\nStandard settings"}};
    for (const auto& one : cases) {
        const std::string file = FileNamed(one.File);
        // Exactly one byte is exchanged, counted from 0, and the length stays. A file shorter than
        // Place makes replace throw.
        Write(file, std::string(Sound[file]).replace(one.Place, 1, 1, one.Version));
        StartInMeeting();
        Open(Folder + "QUIZ.WQM");
        EXPECT_THAT(Told, HasSubstr(one.Words));
        // The box that offers to convert is cancelled by the handler, so no conversion may be
        // tried, let alone fail.
        EXPECT_THAT(Told, testing::Not(HasSubstr("unable to convert"))) << "it was declined";
        Restore();
    }
}

TEST_F(Damage, ToStatisticsKeepsNoVoteFromBeingStored)
{
    const std::string file = FileNamed("QUIZ.SQ0");
    // Only the first byte changes, so the file keeps its length and any growth comes from the
    // poll.
    Write(file, "?" + Sound[file].substr(1));
    StartInMeeting();
    EXPECT_TRUE(Opens(Sets[0]) && PollLastQuestion());
    EXPECT_EQ(Told, "");
    // Besides the vote, the statistics must have grown beyond their sound size, although they were
    // damaged when the poll began.
    EXPECT_GT(ReadDisk()[file].size(), Sound[file].size());
}

} // namespace
