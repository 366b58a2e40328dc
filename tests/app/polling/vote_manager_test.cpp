#include "app/polling/keypads/shared_keypads.h"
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
        Loan->ExpandRoster(Roster, Loan->Others());
    }

    bool Lit(int remote, char light)
    {
        return Soon([&] { return Station.Light(remote) == light; });
    }

    simulated::BrillixStation Station;
    tWPADDEFS0x01_tag Table;
    Participants Roster;
    TWindow Window;
    SharedKeypads Keypads;
    VoteLoan Loan{Keypads, Window.Handle()};
};

} // namespace

TEST_F(Votes, AreLentToOneWindowAtATime)
{
    TWindow other;
    EXPECT_FALSE(VoteLoan(Keypads, other.Handle()));
    Seat(2);
    Open(DataSource::Keyboard);
    Loan = {};
    EXPECT_TRUE(VoteLoan(Keypads, other.Handle()));
}

TEST_F(Votes, StayWhileAnotherPollHasTheStation)
{
    Seat(3);
    Open(DataSource::Keypads);
    Station.Press(1, "1");
    ASSERT_TRUE(Counts(1));
    Loan->Rest();

    VoteLoan first = std::exchange(Loan, VoteLoan(Keypads, Window.Handle()));
    ASSERT_TRUE(Loan);
    Open(DataSource::Keypads);
    Station.Press(2, "2");
    ASSERT_TRUE(Counts(1));
    EXPECT_FALSE(first->GoOn());
    Loan = {};
    Loan = std::move(first);
    ASSERT_TRUE(Loan->GoOn() && IsConnected());
    Station.Press(3, "3");
    ASSERT_TRUE(Counts(2));
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(1, NoVote, 3));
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

TEST_F(Votes, OfALargerRosterThanTheActiveOneCount)
{
    Table.Ports[StationPort - 1].HighestAddress = 2;
    Seat(5);
    WidenPorts(Table, Roster);
    Open(DataSource::Keypads);
    Station.Press(5, "4");
    EXPECT_TRUE(Counts(1) && Lit(5, 'g'));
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

TEST_F(Votes, OfADeputyAreNotThoseOfWhoeverHadTheKeypadBefore)
{
    Seat(3);
    Roster[2].Address = Roster[1].Address;
    Roster[1].Active = Roster[2].Active = 0;
    Open(DataSource::Keypads);
    Station.Press(2, "4");
    ASSERT_TRUE(Lit(2, 'r'));
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, NoVote, 4));
    ASSERT_TRUE(Lit(2, 'g'));

    // The member is back, and misses a vote.
    Roster[1].Active = 1;
    Roster[2].Active = 0;
    Loan->SetupParArray(Roster, false);
    Loan->StartPoll();
    Loan->ShrinkRoster(Roster);
    Loan->SetupParArray(Roster, false);
    ASSERT_TRUE(Soon([&] { return Station.Press(2, "3"), Station.Light(2) == 'r'; }));
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 3, NoVote));
}

TEST_F(Votes, OfAGuestJoinLastAlsoWhenTheRosterStillListsTheKeypad)
{
    Seat(3);
    Roster[0].Name = "Müller, Ann";
    Roster[1].Name = "Søn, Bo";
    Roster[1].Active = Roster[2].Active = 0;
    Open(DataSource::Keypads);
    for (int remote : {2, 3}) {
        Station.Press(remote, "4");
        ASSERT_TRUE(Lit(remote, 'r'));
    }
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 4, NoVote));
    EXPECT_FALSE(Loan->HearsInactive());
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 4, 4));
}

TEST_F(Votes, OfWhoeverPressesBehindTheQuestionWaitForTheNext)
{
    Seat(3);
    Roster[1].Active = Roster[2].Active = 0;
    Open(DataSource::Keypads);
    Station.Press(2, "4");
    ASSERT_TRUE(Lit(2, 'r'));
    Loan->EvKeypadScan();
    const std::set<KeypadId> asked = Loan->Others();
    Station.Press(3, "4");
    ASSERT_TRUE(Lit(3, 'r'));
    Loan->EvKeypadScan();
    Loan->ExpandRoster(Roster, asked);
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 4, NoVote));
    EXPECT_TRUE(Loan->HearsInactive());
}

TEST_F(Votes, OfAGuestJoinLastAlsoInSecret)
{
    Seat(3);
    Roster[1].Active = Roster[2].Active = 0;
    std::map<KeypadId, tWPARTICIPANT0x02_tag> members;
    for (int16_t address : {1, 2, 4}) { // the last has joined them since
        tWPARTICIPANT0x02_tag& member = members[{Roster[0].Port, address}];
        member.Name = address == 2 ? "Søn, Bo" : "Müller, Ann";
        member.Weight = address == 4 ? 5 : 1;
    }
    Loan->SetMembers(members);
    Open(DataSource::Keypads);
    for (int remote : {2, 3, 4}) {
        Station.Press(remote, "4");
        ASSERT_TRUE(Lit(remote, 'r'));
    }
    Loan->EvKeypadScan();
    ASSERT_EQ(Loan->Returning().size(), 2u);
    EXPECT_EQ(Loan->Returning()[0].Name, "Søn, Bo");
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 4, NoVote, 4));
    EXPECT_FALSE(Loan->HearsInactive());
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 4, 4, 4));
    EXPECT_EQ(Roster[3].Weight, 5);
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
    EXPECT_THAT(Loan->HandedOnWithVotes(Roster), ElementsAre(KeypadOf(Roster[0]))) << "they may have done so before";
    Loan->SetupParArray(Roster, false, {KeypadOf(Roster[0])});
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(1, 2, 3, NoVote));
    EXPECT_EQ(Loan->GetMaxVotes(), 4);
    Station.Press(2, "4");
    Station.Press(9, "5");
    ASSERT_TRUE(Soon([&] {
        return Loan->EvKeypadScan(), Loan->GetFinalMap() == std::vector<int16_t>{4, 2, 5, NoVote};
    }));
    EXPECT_EQ(Loan->ProcessVotes(), 3);
}

TEST_F(Votes, StayWithMembersWhoseKeypadsAreSwappedInSecret)
{
    Seat(2);
    std::map<KeypadId, tWPARTICIPANT0x02_tag> members;
    for (const tWPARTICIPANT0x02_tag& person : Roster)
        members[{person.Port, person.Address}].Name = "Cat";
    Loan->SetMembers(members);
    Open(DataSource::Keypads);
    Station.Press(1, "1");
    ASSERT_TRUE(Counts(1));
    Station.Press(2, "2");
    ASSERT_TRUE(Counts(2));
    Roster[0].Address = 2;
    Roster[1].Address = 1;
    Roster[1].Active = 0;
    EXPECT_TRUE(Loan->IsSomebodys(KeypadOf(Roster[0])));
    Loan->SetMembers({*members.begin()});
    EXPECT_FALSE(Loan->IsSomebodys(KeypadOf(Roster[0]))) << "it may be one that a member tried";
    Loan->SetupParArray(Roster, false, {KeypadOf(Roster[0])});
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(1, 2));
}

TEST_F(Votes, OnAKeypadThatWasReplacedAdmitNobody)
{
    Seat(3);
    Roster[2].Active = 0;
    Roster[2].Name = "Cleo"; // takes her own keypad for broken
    Open(DataSource::Keypads);
    Station.Press(3, "1");
    Station.Press(9, "2");
    ASSERT_TRUE(Lit(3, 'r') && Lit(9, 'r'));
    Loan->EvKeypadScan();
    Roster[2].Address = 9;
    Loan->SetupParArray(Roster, false);
    EXPECT_FALSE(Loan->HearsOthers());
}

TEST_F(Votes, AreNotThoseOfWhoeverHadTheKeypadBefore)
{
    Seat(3);
    Open(DataSource::Keypads);
    Station.Press(1, "2");
    Station.Press(9, "4"); // a spare one, to see whether it works
    ASSERT_TRUE(Lit(1, 'g') && Lit(9, 'r'));
    Roster[0].Address = 9;
    Roster[1].Address = 1;
    Loan->SetupParArray(Roster, false);
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(2, NoVote, NoVote));
    ASSERT_TRUE(Lit(1, 'r'));
    EXPECT_EQ(Station.Light(9), 'r');
    Station.Press(9, "5");
    EXPECT_TRUE(Lit(9, 'g'));
    EXPECT_TRUE(Soon([&] { return Loan->EvKeypadScan(), Loan->GetFinalMap()[0] == 5; }));
}

TEST_F(Votes, OfOnePersonCountOnceWhenASpareKeypadBecomesTheirs)
{
    Seat(5);
    Roster[0].Name = "Ann"; // the spare keypads have been admitted without a name
    Open(DataSource::Keypads);
    for (int remote : {3, 1, 2, 4}) { // the third one was tried, and the first person has got the fourth one
        Station.Press(remote, std::to_string(remote));
        ASSERT_TRUE(Lit(remote, 'g'));
    }
    for (auto [person, spare] : {std::pair{1, 4}, {2, 3}}) {
        Roster[size_t(person - 1)].Address = int16_t(spare);
        Roster[size_t(spare - 1)].Address = int16_t(person);
        Roster[size_t(spare - 1)].Active = 0;
        EXPECT_EQ(Loan->HandedOnWithVotes(Roster).size(), 1u);
        Loan->SetupParArray(Roster, false);
    }
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(4, 2, NoVote, NoVote, NoVote));
    EXPECT_EQ(Loan->GetMaxVotes(), 3);
    EXPECT_TRUE(Lit(3, 'r') && Lit(4, 'g'));
}

TEST_F(Votes, OfAGuestStayWhenAMemberWhoHasNotVotedGetsTheKeypad)
{
    Seat(3);
    Roster[0].Name = "Ann";
    Open(DataSource::Keypads);
    Station.Press(2, "4");
    ASSERT_TRUE(Lit(2, 'g'));
    Roster[0].Address = 2;
    Roster[1].Address = 1;
    Roster[1].Active = 0;
    const std::vector<KeypadId> voted = Loan->HandedOnWithVotes(Roster);
    EXPECT_THAT(voted, ElementsAre(KeypadOf(Roster[0])));
    Loan->SetupParArray(Roster, false, {voted.begin(), voted.end()});
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(NoVote, 4, NoVote));
    EXPECT_TRUE(Lit(2, 'r'));
}

TEST_F(Votes, OfKeypadsThatJoinTheRosterAreKept)
{
    Seat(3);
    Roster[1].Active = 0;
    Open(DataSource::Keypads);
    for (int remote : {1, 2, 9}) {
        Station.Press(remote, std::to_string(remote % 5));
        ASSERT_TRUE(Lit(remote, remote == 1 ? 'g' : 'r'));
    }
    EXPECT_TRUE(Counts(1));
    Admit(); // first those whom the roster knows: a guest may press, too
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(1, 2, NoVote));
    EXPECT_TRUE(Lit(2, 'g') && Lit(9, 'r'));
    Admit();
    EXPECT_THAT(Loan->GetFinalMap(), ElementsAre(1, 2, NoVote, 4));
    EXPECT_TRUE(Lit(2, 'g') && Lit(9, 'g'));
    EXPECT_EQ(Roster.back().Address, 9);

    Loan->ShrinkRoster(Roster);
    EXPECT_TRUE(Roster[0].Active && Roster[1].Active && !Roster[2].Active && Roster[3].Active);
}
