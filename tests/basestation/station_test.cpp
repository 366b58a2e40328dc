/*
 * Tests the BX functions against simulated stations, from finding the port to reading answers as
 * choices, numbers or the teacher's questions. The functions work on one shared driver, BrixBase,
 * so each test must close the port and empty the queue for the next; the OpenStation fixture does
 * so by itself. Keys are pressed on the simulated station, a query moves them into the queue, and
 * the tests then take or read them there.
 */
#include "platform/host/settings.h"
#include "tests/basestation/open_station.h"

#include <gmock/gmock.h>
#include <numeric>

using simulated::BrillixStation;
using simulated::SerialLine;
using testing::UnorderedElementsAre;

TEST(Station, IsFoundOnTheFirstPortThatHasOne)
{
    BrillixStation station;
    SerialLine silent(SerialLine::Pace::AtOnce);
    // COM1 opens but never answers, and COM2 is a line without a station, so the search has to go
    // past both to reach COM3.
    TProfile("@:\\machine.ini").WriteString("Ports", "COM1", "/dev/null");
    silent.ConnectTo(2);
    station.Line.ConnectTo(3);
    EXPECT_TRUE(BXInitComPort());
    EXPECT_EQ(BXGetComPort(), 3);
    EXPECT_EQ(BXStatus(true), 1);

    // Asking for a port without a station fails and gives up the working one too; there is no way
    // back to COM3.
    EXPECT_FALSE(BXInitComPortTryFirst(2));
    EXPECT_FALSE(BXInitialized());
    EXPECT_EQ(BXStatus(true), Base19Button::NoStation);
    TSerialPort again;
    EXPECT_TRUE(again.Open(3)) << "opening another port has closed this one";
    EXPECT_TRUE(again.Open(2)) << "closed, since no station is there";
}

TEST(Station, NeverClosesAPortThatItWasHanded)
{
    BrillixStation station;
    station.Line.ConnectTo(3);
    TSerialPort owner;
    ASSERT_TRUE(owner.Open(3));
    BXInitComPortWithHandle(owner.NativeHandle());
    EXPECT_EQ(BXStatus(false), 1);
    BXCloseComPort();
    EXPECT_FALSE(BXInitialized());
    // The owner can still talk to the station, so closing in the library has left the handed port
    // open.
    EXPECT_TRUE(owner.Write("s", 1));
    EXPECT_EQ(owner.ReadByte(1000), 'S');
}

TEST_F(OpenStation, TakesEveryAnswerOnce)
{
    Station.Press(1, "T");
    Station.Press(98, "2");
    Station.Press(249, "12/4");
    Station.Press(250, "3"); // beyond the number of remotes
    // 250 remotes are numbers 0 to 249, so 249 is the last one asked and the answer of 250 stays
    // in the station.
    Poll(250);
    EXPECT_THAT(TakeAnswers(BrixBase), UnorderedElementsAre(Answer{1, "T"}, Answer{98, "2"}, Answer{249, "12/4"}));
    // A second round finds nothing, since an answer that was taken is not delivered again.
    Poll(250);
    EXPECT_EQ(BXPeekFrontRemote(), -1);
}

TEST(Station, LeavesTimeToItsCallerWhenManyAnswer)
{
    BrillixStation station(SerialLine::Pace::Baud9600);
    station.Line.ConnectTo(3);
    ASSERT_TRUE(BXInitComPortTryFirst(3));
    for (int remote = 1; remote <= 60; ++remote)
        station.Press(remote, "T");
    std::vector<size_t> taken;
    // Ends when all 60 answers are in, or after 60 calls if some never come.
    for (size_t all = 0; all < 60 && taken.size() < 60; all += taken.back()) {
        BXDoSingleKeyQueryForNRemotes(61);
        taken.push_back(TakeAnswers(BrixBase).size());
    }
    EXPECT_EQ(std::accumulate(taken.begin(), taken.end(), size_t(0)), 60u);
    // At 9600 baud a byte takes about a millisecond, so fetching all 60 answers in one call would
    // hold the caller up for long. Each call has to stop early and leave the rest to the next.
    EXPECT_LT(std::ranges::max(taken), 20u);
    BXCloseComPort();
    BXClearRemoteQueue();
}

TEST_F(OpenStation, SwitchesRemotes)
{
    EXPECT_TRUE(BXTurnOnGreenLight(5));
    EXPECT_TRUE(BXTurnOnRedLight(6));
    EXPECT_TRUE(BXProgramRemote(7));
    BXSetAutoOff(true);
    // With both settings on, remote 7 flashes after its answer, which is the f expected below.
    BXSetAutoOffFlash(true);
    Station.Press(7, "1");
    BXDoMultiKeyQueryForNRemotes(9);
    BXSetAutoOff(false);
    BXSetAutoOffFlash(false);
    BXStatus(true); // the station has done all that was asked before
    EXPECT_EQ(Station.Light(5), 'g');
    EXPECT_EQ(Station.Light(6), 'r');
    EXPECT_EQ(Station.Light(7), 'f');

    EXPECT_TRUE(BXAllRemotesOff());
    BXCloseComPort(); // must not cut off the command
    // Opening waits for the station's reply to a status request, so the command sent before it has
    // been carried out by the time the light is read.
    BXInitComPortTryFirst(3);
    EXPECT_EQ(Station.Light(5), 'k');
}

TEST_F(OpenStation, LosesNobodyWhoWaitsBehindTheTeacher)
{
    // Remote 0 is the teacher. Its answer comes back as the spontaneous question and not through
    // the queue, so 7 of the 8 are left for the end.
    for (int remote = 0; remote < 8; ++remote)
        Station.Press(remote, "?2");
    EXPECT_TRUE(BXDoMultiKeyQueryForNRemotes(8));
    EXPECT_EQ(BXGetSpontaneousAnswerAsMC(), 'B');
    EXPECT_FALSE(BXDoMultiKeyQuery());
    EXPECT_FALSE(BXIsSpontaneousQuestion()) << "the teacher has said nothing in this cycle";
    Poll(8);
    EXPECT_EQ(TakeAnswers(BrixBase).size(), 7u);
}

TEST_F(OpenStation, LeavesAnswersWhereTheyAreWhenItsQueueIsFull)
{
    // 256 entries fill the queue, so the query below has no room for the answer of remote 2.
    for (int entry = 0; entry < 256; ++entry)
        BrixBase.Responses().QuePutNum(1, RESP_DATA{.Keys = {2}});
    Station.Press(2, "F");
    BXDoSingleKeyQueryForNRemotes(8);
    EXPECT_EQ(TakeAnswers(BrixBase).size(), 256u);
    // Taking the answers has made room. The answer had stayed in the station and arrives now.
    BXDoSingleKeyQuery();
    EXPECT_THAT(TakeAnswers(BrixBase), UnorderedElementsAre(Answer{2, "F"}));
}

TEST_F(OpenStation, PunishesWhoAnswersTooEarly)
{
    Station.Press(3, "T");
    BXDoSingleKeyQueryForNRemotes(8);
    Station.Press(3, "F");
    Station.Press(4, "T");
    EXPECT_TRUE(BXCheckPenalty());
    EXPECT_FALSE(BXCheckPenalty());
    // Remote 3 had answered before, so its F is dropped and its T stands. Remote 4 had not, and
    // its early answer is kept.
    EXPECT_THAT(TakeAnswers(BrixBase), testing::ElementsAre(Answer{3, "T"}, Answer{4, "T"}));
    BXStatus(true);
    EXPECT_EQ(Station.Light(3), 'k');
}

TEST_F(OpenStation, ReadsAnswersAsWhatIsAskedFor)
{
    // On failure the buffer must keep its contents, which the text shows.
    char text[8] = "before";
    EXPECT_EQ(BXGetDataAsMC(), 0);
    EXPECT_EQ(BXGetDataAsDouble(), 0);
    EXPECT_FALSE(BXGetDataAsNumString(sizeof text, text));
    EXPECT_STREQ(text, "before");
    EXPECT_EQ(BXGetStudentChangeNumber(), -1);
    EXPECT_EQ(BXGetStudentResponseTimeForRem(4), -1);

    Station.Press(12, "1.5");
    Station.Press(8, "^25");
    Station.Press(9, "F");
    Station.Press(10, "?");
    Poll(16);
    EXPECT_EQ(BXGetDataAsDoubleForRem(12), 1.5);
    // Room for three characters means two and the closing zero: "1.5" becomes "1.".
    EXPECT_TRUE(BXGetDataAsNumStringForRem(12, 3, text));
    EXPECT_STREQ(text, "1.");
    // The first digit decides the choice: 1 is A, although the whole number is 1.5.
    EXPECT_EQ(BXGetDataAsMCForRem(12), 'A');
    EXPECT_EQ(BXGetDataAsTFForRem(12), 0);
    EXPECT_TRUE(BXIsStudentChangeForRem(8));
    EXPECT_EQ(BXGetStudentChangeNumberForRem(8), 25);
    EXPECT_EQ(BXGetDataAsYNForRem(9), 'N');
    EXPECT_TRUE(BXCheckForStudentHelpForRem(10));
    EXPECT_GE(BXGetStudentResponseTimeVBForRem(10), 0);

    // Only two counters are asked for, so the 7 must survive. The 2 in "^25" belongs to a
    // student's number and is not counted as B.
    int counts[3] = {0, 0, 7};
    BXGetNumMCAnswers(2, counts);
    EXPECT_THAT(counts, testing::ElementsAre(1, 0, 7));
    EXPECT_EQ(BXNumTrueFalseValue(false), 1);

    Station.Press(5, "12");
    int count = 0;
    // Room for one key: the answer is cut to "1", and the call still succeeds.
    EXPECT_TRUE(BXGetArray(5, 1, text, &count));
    EXPECT_EQ(count, 1);
    EXPECT_EQ(text[0], '1');
}

TEST_F(OpenStation, UnderstandsTheTeacher)
{
    // The order matters, because the first three values are compared with what the library
    // returns; None is used only in this test.
    enum
    {
        Choice,
        Truth,
        Number,
        None
    };
    // A question needs the leading ?. "?2/4" is a number, 0.5, but its first digit still gives the
    // letter B; 9 has no letter, so "?9" gives 0.
    const struct
    {
        const char* Keys;
        int Type;
        char Letter;
        double Value;
    } cases[] = {
        {"?1", Choice, 'A', 1}, {"?T", Truth, 'T', 0}, {"?F", Truth, 'F', 0}, {"?2/4", Number, 'B', 0.5},
        {"?9", Number, 0, 9},   {"?C1", None, 0, 0},   {"?", None, 0, 0},     {"12", None, 0, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Keys);
        Station.Press(0, each.Keys);
        EXPECT_TRUE(BXDoMultiKeyQueryForNRemotes(4));
        ASSERT_EQ(BXIsSpontaneousQuestion(), each.Type != None);
        if (each.Type == None)
            continue;
        EXPECT_EQ(BXGetSpontaneousQuestionType(), each.Type);
        EXPECT_EQ(BXGetSpontaneousAnswerAsDouble(), each.Value);
        EXPECT_EQ(each.Type == Truth ? BXGetSpontaneousAnswerAsTF() : BXGetSpontaneousAnswerAsMC(), each.Letter);
    }
    // Without the ? the key is no question but is still reported as the teacher's button.
    Station.Press(0, "F");
    BXDoMultiKeyQueryForNRemotes(4);
    EXPECT_EQ(BXGetTeacherButtonPress(), 'F');
}
