#include "app/polling/keypads/vote_manager.h"

#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"
#include "platform/host/clock.h"
#include "platform/window/application.h"
#include "platform/window/wait.h"
#include "tests/simulated/brillix_station.h"
#include "tests/support/soon.h"

#include <gmock/gmock.h>

using testing::Each;
using testing::ElementsAre;

namespace {

constexpr int StationModel = 7, StationPort = 3;

class Votes : public testing::Test
{
protected:
    Votes()
    {
        defaultKeypadSettings0x01(Table);
        Table.Ports[0].Active = 0;
        Table.Ports[StationPort - 1] = {.Model = StationModel, .Active = 1, .LowestAddress = 1, .HighestAddress = 20};
        Station.Line.ConnectTo(StationPort);
    }

    void Seat(int people)
    {
        for (int id = 0; id < people; ++id)
            Roster.push_back(AnonymousParticipant(id, StationPort, id + 1));
    }

    void Open(int source, int highestKey = 5, int abstainMode = 0)
    {
        ASSERT_GT(Loan->SetKeypadType(Table, source), 0);
        Loan->SetupParArray(Roster, false);
        Loan->SetScale({.HighestKey = int16_t(highestKey), .AbstainMode = int16_t(abstainMode)},
                       pollkind::LabelChoices);
        Loan->StartPoll();
        ASSERT_TRUE(IsConnected());
    }

    bool IsConnected()
    {
        return Soon([&] { return !(Loan->CheckDrivers() & 1 << (StationPort - 1)); });
    }

    bool Counts(int responders)
    {
        return Soon([&] { return Loan->EvKeypadScan(), Loan->ProcessVotes() == responders; });
    }

    void Admit()
    {
        Loan->EvKeypadScan();
        Loan->ExpandRoster(Roster);
    }

    bool Lit(int remote, char light)
    {
        return Soon([&] { return Station.Light(remote) == light; });
    }

    simulated::BrillixStation Station;
    tWPADDEFS0x01_tag Table;
    Participants Roster;
    TWindow Window;
    VoteManager Manager;
    VoteLoan Loan{Manager, Window.Handle()};
};

} // namespace

TEST_F(Votes, AreLentToOneWindowAtATime)
{
    TWindow other;
    EXPECT_FALSE(VoteLoan(Manager, other.Handle()));
    Seat(2);
    Open(DataSource::Keyboard);
    Loan = {};
    EXPECT_TRUE(VoteLoan(Manager, other.Handle()));
}

TEST_F(Votes, FromTheKeyboardGoRoundTheActiveParticipants)
{
    Seat(4);
    Roster[1].Active = 0;
    Roster[2].Address = 0;
    Open(DataSource::Keyboard);
    EXPECT_EQ(Loan->GetMaxVotes(), 3);
    EXPECT_FALSE(Loan->SendDigit(6));
    for (int key : {1, 2, 3, 4})
        Loan->SendDigit(key);
    Loan->EndPoll();
    EXPECT_FALSE(Loan->SendDigit(5));
    Loan->EvKeypadScan();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(4, NoVote, 2, 3));
    EXPECT_EQ(Loan->ProcessVotes(), 3);
    EXPECT_EQ(Loan->GetMatrix().Sum[0], 9);
}

TEST_F(Votes, AreMadeUpAsTheSimulationIsTold)
{
    Seat(20);
    Open(DataSource::Simulation, 2);
    for (auto [command, responders] : {std::pair{1, 1}, {2, 3}, {3, 12}, {6, 20}, {5, 20}}) {
        Loan->SendCommand(command);
        EXPECT_TRUE(Counts(responders)) << command;
    }
    EXPECT_THAT(Loan->GetFinalMap(), Each(testing::AnyOf(1, 2)));
    Loan->ResetKeypads();
    EXPECT_EQ(Loan->Missing(30).size(), 20u);
}

TEST_F(Votes, OfAStationCountOnceEachAndTheLastKeyHolds)
{
    Seat(20);
    Roster[19].Address = 1;   // the first participant has that keypad
    constexpr int byZero = 2; // which is the tenth answer's key, too
    Open(DataSource::Keypads, 10, byZero);
    EXPECT_EQ(Loan->GetMaxVotes(), 19);
    for (int remote = 0; remote <= 19; ++remote)
        Station.Press(remote, remote == 2 ? "0" : remote == 3 ? "F" : "4");
    ASSERT_TRUE(Counts(19));
    ASSERT_TRUE(Lit(1, 'g'));
    Station.Press(1, "7");
    ASSERT_TRUE(Soon([&] { return Loan->EvKeypadScan(), Loan->GetFinalMap()[0] == 7; }));
    Station.Press(4, "?");
    ASSERT_TRUE(Lit(4, 'r'));
    Loan->EndPoll();

    std::vector<int16_t> expected(20, 4);
    expected[0] = 7, expected[1] = 10, expected[2] = 2, expected[19] = NoVote;
    EXPECT_EQ(Loan->GetFinalMap(), expected);
}

TEST_F(Votes, ThatSendTheScreenOnStillGetTheirLights)
{
    Seat(20);
    Open(DataSource::Keypads);
    Station.Line.Disturb({}, [](char byte) {
        host::Sleep(byte == 'g' ? 10 : 0); // the window is faster than the lights
        return std::string(1, byte);
    });
    for (int remote = 1; remote <= 20; ++remote)
        Station.Press(remote, "1");
    ASSERT_TRUE(Counts(20));
    Loan->EndPoll();
    Open(DataSource::Keypads);
    for (int remote = 1; remote <= 20; ++remote)
        ASSERT_TRUE(Soon([&] { return !Station.Confirmed(remote).empty(); })) << remote;
}

TEST_F(Votes, PressedBeforeTheLastCallCount)
{
    Seat(20);
    Open(DataSource::Keypads);
    for (const char* key : {"2", "4"}) {
        for (int remote = 1; remote <= 20; ++remote)
            Station.Press(remote, key);
        Loan->CallLast();
        WaitUntil([&] { return Loan->HasAll(); });
    }
    Station.Press(1, "1");
    Loan->EndPoll();
    EXPECT_EQ(Loan->GetFinalMap(), std::vector<int16_t>(20, 4));

    Open(DataSource::Keypads);
    ASSERT_TRUE(Soon([&] { return !Loan->CheckDrivers(); })); // else it begins anew when the plug is back
    Station.Line.PullPlug();
    Loan->CallLast();
    Station.Press(1, "2");
    WaitUntil([&] { return Loan->HasAll(); });
    EXPECT_EQ(Loan->CheckDrivers(), 1u << (StationPort - 1));
    Station.Line.Mend();
    ASSERT_TRUE(Counts(1));
    EXPECT_TRUE(Soon([&] { return !Loan->CheckDrivers(); }));
}

TEST_F(Votes, GetTheirLightsWhenTheStationAnswersAgain)
{
    Seat(20);
    Open(DataSource::Keypads);
    Station.Line.Disturb({}, [lost = 0](char byte) mutable {
        return byte == 'g' && ++lost < 5 ? std::string() : std::string(1, byte); // one call tries it three times
    });
    for (int remote = 1; remote <= 10; ++remote)
        Station.Press(remote, "1");
    for (int remote = 1; remote <= 10; ++remote)
        ASSERT_TRUE(Lit(remote, 'g')) << remote;

    simulated::BrillixStation restarted;
    restarted.Line.ConnectTo(StationPort);
    Station.Line.PullPlug();
    for (int remote = 1; remote <= 10; ++remote)
        ASSERT_TRUE(Soon([&] { return restarted.Light(remote) == 'g'; })) << remote;
}

TEST_F(Votes, LeaveNoLightToTheNextScreenAfterTroubleOnTheLine)
{
    Seat(2);
    Open(DataSource::Keypads);
    Station.Press(1, "1");
    ASSERT_TRUE(Lit(1, 'g'));
    Loan->EndPoll();
    Station.Line.Disturb({}, [lost = 0](char byte) mutable {
        return byte == 'k' && ++lost < 5 ? std::string() : std::string(1, byte); // one call tries it three times
    });
    Open(DataSource::Keypads);
    EXPECT_EQ(Station.Light(1), 'k');
    Station.Press(2, "2");
    ASSERT_TRUE(Counts(1));
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 2));
}

TEST_F(Votes, PressedBetweenTwoScreensCountForNeither)
{
    Seat(3);
    Open(DataSource::Keypads);
    Loan->EndPoll();
    Station.Press(1, "1");
    Open(DataSource::Keypads);
    Station.Press(2, "2");
    ASSERT_TRUE(Counts(1));
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 2, NoVote));
}

TEST_F(Votes, ThatTheStationHoldsComeWhenItsPlugIsBack)
{
    Seat(20);
    Open(DataSource::Keypads);
    for (int remote = 1; remote <= 10; ++remote)
        Station.Press(remote, "1");
    ASSERT_TRUE(Counts(10));
    Station.Line.PullPlug();
    for (int remote = 11; remote <= 20; ++remote)
        Station.Press(remote, "2");
    ASSERT_TRUE(Soon([&] { return Loan->CheckDrivers() != 0; }));
    Station.Line.Mend();
    ASSERT_TRUE(Counts(20));
    EXPECT_EQ(Loan->GetMatrix().Counts[0][2], 10);
}

TEST_F(Votes, ComeFromTheFirstStationAndTheOthersAreNamed)
{
    Table.Ports[0].Active = 1; // a model whose language is not known
    Table.Ports[4] = Table.Ports[StationPort - 1];
    Seat(2);
    Roster[1].Port = 5;
    Open(DataSource::Keypads);
    EXPECT_EQ(Loan->GetMaxVotes(), 1);
    EXPECT_EQ(Loan->CheckDrivers(), 0b10001u);
    Loan->IgnoreDrivers(0b10001);
    EXPECT_EQ(Loan->CheckDrivers(), 0u);
    Station.Press(1, "3");
    EXPECT_TRUE(Counts(1));

    Loan->EndPoll();
    defaultKeypadSettings0x01(Table);
    EXPECT_EQ(Loan->SetKeypadType(Table, DataSource::Keypads), 0);
}

TEST_F(Votes, StayWithTheirPeopleWhenKeypadsAreReplaced)
{
    Seat(4);
    Open(DataSource::Keypads);
    for (int remote : {1, 2, 3})
        Station.Press(remote, std::to_string(remote));
    ASSERT_TRUE(Counts(3));
    Roster[1].Name = "Bo";
    Roster[0].Address = 2; // the second leaves, and hands their keypad on
    Roster[1].Address = 1;
    Roster[1].Active = 0;
    Roster[2].Address = 9;
    Loan->SetupParArray(Roster, false);
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(1, 2, 3, NoVote));
    EXPECT_EQ(Loan->GetMaxVotes(), 4);
    Station.Press(2, "4");
    Station.Press(9, "5");
    ASSERT_TRUE(Soon([&] {
        return Loan->EvKeypadScan(), Loan->GetFinalMap() == std::vector<int16_t>{4, 2, 5, NoVote};
    }));
    EXPECT_EQ(Loan->ProcessVotes(), 3);
}

TEST_F(Votes, AreNotThoseOfWhoeverHadTheKeypadBefore)
{
    Seat(3);
    Open(DataSource::Keypads);
    Station.Press(1, "2");
    Station.Press(9, "4"); // a spare one, to see whether it works
    ASSERT_TRUE(Lit(1, 'g') && Lit(9, 'r'));
    Roster[0].Address = 9;
    Loan->SetupParArray(Roster, false);
    Roster[1].Address = 1;
    Loan->SetupParArray(Roster, false);
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(2, NoVote, NoVote));
    EXPECT_TRUE(Lit(1, 'r') && Lit(9, 'r')); // neither has said anything for its new holder
    Station.Press(9, "5");
    EXPECT_TRUE(Lit(9, 'g'));
    EXPECT_TRUE(Soon([&] { return Loan->EvKeypadScan(), Loan->GetFinalMap()[0] == 5; }));
}

TEST_F(Votes, OfKeypadsThatJoinTheRosterAreKept)
{
    Seat(4);
    Roster[1].Active = Roster[3].Active = 0;
    Roster[3].Address = 2; // which the second had before
    Open(DataSource::Keypads);
    for (int remote : {1, 2, 9}) {
        Station.Press(remote, std::to_string(remote % 5));
        ASSERT_TRUE(Lit(remote, remote == 1 ? 'g' : 'r'));
    }
    EXPECT_TRUE(Counts(1));
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(1, NoVote, NoVote, 2, 4));
    EXPECT_TRUE(Lit(2, 'g') && Lit(9, 'g'));
    EXPECT_EQ(Roster.back().Address, 9);

    Loan->ShrinkRoster(Roster);
    EXPECT_TRUE(Roster[0].Active && !Roster[1].Active && !Roster[2].Active && Roster[3].Active && Roster[4].Active);
}
