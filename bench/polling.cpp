// Polls of a large audience: how soon a vote shows, a screen follows, and statistics are counted anew.

#include "app/consolidation/consolidation.h"
#include "app/question/views/qst_commands.h"
#include "bench/best_time.h"
#include "bench/limits.h"
#include "info/datafiles/tools/roster.h"
#include "info/meetings/consolidation_request.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/tool_set_managers.h"
#include "tests/simulated/brillix_station.h"
#include "tests/support/poll_fixture.h"

namespace {

// Runs whole polls through the main window and times what the audience or the operator waits for.
// Polling starts a poll with Begin, then Painted sends a command and forces the painting, so a
// figure ends when the result is on the screen. One test uses simulated answers for a long series,
// another a simulated station in good and bad states. Consolidating has no poll on the screen: it
// writes the results of sub-meetings straight to files and times their merging.
constexpr int People = 2000, Questions = 1000;
constexpr double NextScreenMs = 100;
constexpr uint32_t OneAnswer = cmd::FirstSimulation, AllAnswer = cmd::FirstSimulation + 3;

// Participants are numbered in groups of 250: id 249 gets 1 and 250, id 250 gets 2 and 1. A failed
// assertion leaves only this function, and the calling test goes on.
void WriteRoster(const std::string& path, int people)
{
    tWPARSET0x02_tag header;
    defaultParset0x02(header);
    header.Universe = header.Count = header.CreatedCount = int16_t(people);
    Participants roster;
    for (int id = 0; id < people; ++id)
        roster.push_back(AnonymousParticipant(id, id / 250 + 1, id % 250 + 1));
    host::DeleteFile(path);
    ASSERT_EQ(saveParFile(path, header, roster), filecode::Done);
}

class Polling : public PollFixture
{
protected:
    QstSetDocument& Begin(int questions)
    {
        auto* set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
        AddQuestions(*set, questions);
        set->Behaviors.PauseRule = pauserule::AtTheEnd;
        // At 0, so that the screens change by the tests' own Advance commands, which are what is
        // timed.
        set->Behaviors.AdvanceWhenAllVoted = 0;
        App->MainWindow()->SetSize({1920, 1080});
        EXPECT_TRUE(App->MainWindow()->IsVisible());
        ActiveView<ToolView>()->Route().StartPolling({});
        Settle();
        return *set;
    }

    double Painted(uint32_t command, int rounds = 1)
    {
        return BestMilliseconds(
            [&] {
                EXPECT_TRUE(Command(command));
                App->MainWindow()->Update();
            },
            rounds);
    }
};

class Consolidating : public PollFixture
{
protected:
    // GoogleTest runs the constructor before SetUp, so the fixture's setup already finds this
    // folder.
    Consolidating() { Folder = "C:\\ZT5XDATA\\ANNA\\TOUR.CON\\"; }
};

} // namespace

TEST_F(Polling, ALongSeries)
{
    Seat(250, DataSource::Simulation);
    // Replaces the roster with one of 2,000 people, after Seat and before Begin starts the poll.
    WriteRoster(Folder + "ROOM.WPM", People);
    QstSetDocument& set = Begin(Questions);
    Report("from an answer to its count on the screen", Painted(OneAnswer, 15), FrameMs);

    std::vector<double> screens;
    // Leaves 999 figures, one for each step from a question to the next. The answers come before
    // the clock starts. The last question is left open for the step to the graph below.
    for (int question = 1; question < Questions; ++question) {
        Command(AllAnswer);
        screens.push_back(Painted(cmd::Advance));
    }
    // The best of nine neighbouring screens, so that one slow moment does not decide the ratio.
    // around(10) takes indexes 5 to 13 and around(994) takes 989 to 997, within the 999 figures. A
    // new index must keep 5 before it and 3 after it.
    const auto around = [&](int screen) { return *std::min_element(&screens[screen - 5], &screens[screen + 4]); };
    const double tenth = around(10), last = around(Questions - 6);
    Report("from one screen to the next, at worst", std::ranges::max(screens), NextScreenMs);
    ReportRatio("the thousandth screen, beside the tenth", last, tenth, 2);

    Command(AllAnswer);
    Report("from the last one to the graph", Painted(cmd::Advance), 10 * FrameMs);
    const std::vector<StoredVotes> stored = Stored(set.GetDataPath());
    // Proves that the work timed above was done: each question is stored, and the last one has a
    // vote from each of the 2,000 people.
    ASSERT_EQ(stored.size(), size_t(Questions));
    EXPECT_EQ(std::ranges::count_if(stored.back().Votes, [](int vote) { return vote != NoVote; }), People);
    person::Look(*App->MainWindow(), "graph-of-a-large-audience");
    Command(cmd::QstDistribution);
    Command(cmd::GraphFirst);
    Report("from graph to graph", Painted(cmd::GraphNext, 15), FrameMs);
    Report("counting 1,000 questions anew", BestMilliseconds([&] { EXPECT_TRUE(set.ComputeDisplayData()); }, 3), 1000);
}

// A screen closes when the station has told what it still holds.
TEST_F(Polling, WithAStation)
{
    constexpr int Keypads = 250, DoubleClick = 500;
    simulated::BrillixStation station(simulated::SerialLine::Pace::Baud9600);
    station.Line.ConnectTo(1);
    Seat(Keypads, DataSource::Keypads, 7);
    QstSetDocument& set = Begin(50);
    // Returns nothing but reports the slowest of five screens. Five calls and the single Advance
    // between them make 26 steps, so the 50 questions last; more calls need more questions.
    const auto measure = [&](const std::string& state, double limit, int presses = 0) {
        double worst = 0;
        for (int screen = 0; screen < 5; ++screen) {
            // Waits 600 ms, longer than DoubleClick, so that no two Advance commands fall within
            // that time.
            host::Sleep(DoubleClick + 100);
            PumpMessages();
            // Runs before the clock starts, so that the votes are waiting when the screen is left.
            // With the default of 0 nobody presses.
            for (int remote = 1; remote <= presses; ++remote)
                station.Press(remote, "2");
            const int before = set.PollItem;
            worst = std::max(worst, Painted(cmd::Advance));
            EXPECT_NE(set.PollItem, before);
        }
        Report("from one screen to the next at worst, the station " + state, worst, limit);
    };
    measure("idle", 250);
    measure("full of votes", 3000, Keypads);
    // The callback replaces a character by nothing here, and by 200 question marks further down.
    station.Line.Disturb([](char) { return std::string(); }, {});
    // The expectation must stand before the Advance that brings the box up. Its answer, Ignore,
    // sets the state that the next figure measures.
    ExpectBox("No base station answers", control::Ignore);
    Command(cmd::Advance);
    measure("silent, and ignored", 500);
    station.Line.Disturb([](char) { return std::string(200, '?'); }, {});
    measure("noisy", 500);
    station.Line.PullPlug();
    measure("unplugged", 500);
}

TEST_F(Consolidating, TenSubMeetings)
{
    constexpr int Each = 200, Asked = 100;
    AddQuestions(*Open<QstSetDocument>(MakeSet("QUIZ.WQM")), Asked);
    ConsolidStruct request = {
        .MasterPath = Folder, .LogName = "TOUR.CNL", .Process = {.Confirm = false, .ShowLog = false}};
    tWQMDDATAFILEHEADER0x01_tag header;
    defaultVoteSet0x01(header, Each);
    header.Roster = "ROOM.WPM";
    // Ten folders, A to J, each with its own roster, settings and results.
    for (char letter = 'A'; letter < 'K'; ++letter) {
        const std::string folder = Folder + request.SubMeetings.emplace_back(1, letter) + '\\';
        host::CreateFolder(folder);
        WriteRoster(folder + "ROOM.WPM", Each);
        CMtgIni(folder + "CRVMTG.INI").SetCur(CMtgIni::Tool::Roster, "ROOM.WPM");
        std::vector<int16_t> votes(Each, 2);
        // The odd vote moves with the letter: A has it at index 0, J at index 9.
        votes[size_t(letter - 'A')] = 1; // equal ones would pass for copies
        for (int16_t question = 1; question <= Asked; ++question)
            saveRsltData(folder + "QUIZ.PQ0", header, {{1, question, -1, -1, pollkind::LabelChoices, 0, 1, 1}}, votes,
                         SaveAs::Addition);
    }
    Report("ten sub-meetings of 200 participants and 100 questions",
           BestMilliseconds([&] { EXPECT_TRUE(Consolidate(Manager(), request)); }, 3), 2000);
}
