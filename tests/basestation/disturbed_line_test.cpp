/*
 * Checks that faults on the serial line neither lose, repeat nor misdirect an answer. Most tests
 * build a Connection, a simulated station with its own driver, so that many can run side by side
 * in threads. They press keys, put a disturbance on the line and poll until the answers or
 * deliveries are in. What the driver queued is then compared with the keys pressed or with the
 * station's own record of deliveries. The last tests take the device away or replace it by one
 * that is no station.
 */
#include "platform/host/clock.h"
#include "tests/basestation/open_station.h"

#include <atomic>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <map>
#include <random>
#include <set>
#include <thread>
#include <unistd.h>

using simulated::BrillixStation;
using simulated::SerialLine;
using Manner = BrillixStation::Manner;

namespace {

constexpr const char* Noise = "\x80"; // no key, no letter of the station

// Each fault turns one byte into what arrives in its place; an empty string drops the byte.
const struct Fault
{
    const char* Name;
    SerialLine::Disturbance Disturb;
} Faults[] = {
    {"lost", [](char) { return std::string(); }},
    {"changed", [](char) { return std::string(Noise); }},
    {"after noise", [](char byte) { return Noise + std::string(1, byte); }},
    {"late",
     [](char byte) {
         host::Sleep(250);
         return std::string(1, byte);
     }},
};

// A station with a driver of its own, beside others: most of what happens here is waiting.
class Connection
{
public:
    // Members are initialised in the order of their declaration, so Station must stay ahead of
    // Handle: its device has to exist before it is opened.
    explicit Connection(Manner manner)
        : Station(SerialLine::Pace::AtOnce, manner), Handle(open(Station.Line.Device().c_str(), O_RDWR | O_NOCTTY))
    {
        Base.SetComPortHandle(Handle);
    }
    ~Connection()
    {
        // The driver lets go of the handle before it is closed. Other connections open devices at
        // the same time, and a freed descriptor number can be given out again at once.
        Base.DeInitComPort();
        close(Handle);
    }

    BrillixStation Station;
    Base19Button Base;

private:
    int Handle;
};

// Polls as the program does, again and again, until something is so; and a few times more, since nothing may follow.
void Poll(Connection& connection, const std::function<bool()>& so)
{
    // The limit of 100 calls makes a lost answer end in a failed expectation instead of an endless
    // loop.
    for (int call = 0; call < 100 && !so(); ++call)
        connection.Base.CheckForResponses(QueryType::SingleKey);
    for (int call = 0; call < 4; ++call)
        connection.Base.CheckForResponses(QueryType::SingleKey);
}

// One byte of a round suffers a fault.
void HarmOneByte(Manner manner, const Fault& fault, bool toDevice, int index)
{
    SCOPED_TRACE(testing::Message() << "byte " << index << (toDevice ? " to the station " : " to the program ")
                                    << fault.Name << (manner == Manner::Simple ? ", simple station" : ""));
    Connection connection(manner);
    connection.Base.SetAutoOff(true);
    connection.Base.SetNumberOfRemotes(8);
    // The station has to be up before the fault is set, so that byte 0 is the first byte of the
    // round and not one of the greeting.
    while (connection.Base.Status(true) != 1) {
    }
    connection.Station.Press(5, "T");
    connection.Station.Press('b', "F"); // nobody asks for this one, unless a command is taken for a number
    // Each byte of the chosen direction advances the count, and only the one at the index is
    // disturbed. A repeated attempt therefore goes through unharmed.
    const auto once = [&fault, index, count = 0](char byte) mutable {
        return count++ == index ? fault.Disturb(byte) : std::string(1, byte);
    };
    if (toDevice)
        connection.Station.Line.Disturb({}, once);
    else
        connection.Station.Line.Disturb(once, {});
    Poll(connection, [&] { return connection.Base.Responses().NumResponses() > 0; });
    EXPECT_THAT(TakeAnswers(connection.Base), testing::ElementsAre(Answer{5, "T"}));
}

// Among these remotes are the numbers that are letters of the station, too.
constexpr int FirstRemote = 90, LastRemote = 119;

std::string KeyOf(int remote)
{
    // Remote 90 has key 1, 91 key 2, and 98 key 9. Neighbours differ, so an answer booked for the
    // remote next to its owner is noticed.
    return {"123456789"[remote % 9]};
}

void PressAll(Connection& connection)
{
    for (int remote = FirstRemote; remote <= LastRemote; ++remote)
        connection.Station.Press(remote, KeyOf(remote));
    // The number of remotes is one more than the highest number asked, as they count from 0.
    connection.Base.SetNumberOfRemotes(LastRemote + 1);
}

bool AllWereAsked(const Connection& connection)
{
    std::set<int> remotes;
    for (const auto& delivery : connection.Station.Deliveries())
        remotes.insert(delivery.Remote);
    // There are 30 remotes and the difference is 29, so this needs all of them. The set counts a
    // repeated delivery once.
    return remotes.size() > LastRemote - FirstRemote;
}

// What came over the line whole is there, once; and nobody has an answer that is not his.
void ExpectFaithful(Connection& connection)
{
    std::map<int, int> answers;
    for (const auto& [remote, keys] : TakeAnswers(connection.Base)) {
        EXPECT_EQ(keys, KeyOf(remote)) << "remote " << remote;
        EXPECT_EQ(++answers[remote], 1) << "remote " << remote;
    }
    // A delivery that was cut short may be missing from the answers, but a whole one must be there
    // exactly once.
    for (const auto& delivery : connection.Station.Deliveries())
        EXPECT_TRUE(!delivery.Whole || answers[delivery.Remote] == 1) << "remote " << delivery.Remote;
    // Without this, a line on which hardly anything got through would pass.
    EXPECT_GT(answers.size(), 20u);
}

void PollOverNoise(Manner manner, int seed)
{
    SCOPED_TRACE(testing::Message() << "seed " << seed << (manner == Manner::Simple ? ", simple station" : ""));
    Connection connection(manner);
    PressAll(connection);
    std::mt19937 random(seed);
    const auto disturb = [&random](char byte) {
        // About one byte in 60 is hit, in either direction, by one of the four faults.
        return random() % 60 == 0 ? Faults[random() % std::size(Faults)].Disturb(byte) : std::string(1, byte);
    };
    connection.Station.Line.Disturb(disturb, disturb);
    Poll(connection, [&] { return AllWereAsked(connection); });
    connection.Station.Line.Mend();
    // With a condition that holds at once, only the four closing calls are made, now over a clean
    // line.
    Poll(connection, [] { return true; });
    ExpectFaithful(connection);
}

} // namespace

TEST(DisturbedLine, LosesNoAnswerToOneBadByte)
{
    // The threads join when the vector goes, so the test does not end before its last connection
    // has.
    std::vector<std::jthread> connections;
    for (const Fault& fault : Faults) {
        for (Manner manner : {Manner::Careful, Manner::Simple}) {
            for (int index = 0; index < 6; ++index)
                connections.emplace_back(HarmOneByte, manner, std::cref(fault), false, index);
            // Seven bytes go out in a round with one answer: o, the highest remote, b, the remote,
            // 0, k and the remote again.
            for (int index = 0; index < 7; ++index)
                connections.emplace_back(HarmOneByte, manner, std::cref(fault), true, index);
        }
    }
}

TEST(DisturbedLine, MixesNoAnswersUp)
{
    std::vector<std::jthread> connections;
    for (Manner manner : {Manner::Careful, Manner::Simple})
        for (int seed = 1; seed <= 4; ++seed)
            connections.emplace_back(PollOverNoise, manner, seed);
}

TEST(DisturbedLine, OutlivesAPulledPlug)
{
    Connection connection(Manner::Careful);
    PressAll(connection);
    constexpr int beforePull = 60;
    std::atomic<int> carried = 0;
    // Both directions share one count. Bytes are still counted after the sixtieth, though they no
    // longer arrive.
    const auto pull = [&carried](char byte) { return ++carried <= beforePull ? std::string(1, byte) : std::string(); };
    connection.Station.Line.Disturb(pull, pull);

    while (carried < beforePull)
        EXPECT_FALSE(connection.Base.CheckForResponses(QueryType::SingleKey));
    EXPECT_EQ(connection.Base.Status(true), Base19Button::NoStation);
    // As swallowed bytes count too, this limits what the driver sends into the dead line to fewer
    // than 20 bytes.
    EXPECT_LT(carried, beforePull + 20) << "one remote is asked in vain, not each that has an answer to give";

    connection.Station.Line.Mend();
    Poll(connection, [&] { return AllWereAsked(connection); });
    ExpectFaithful(connection);
}

TEST(DisturbedLine, NoticesThatItsAdapterIsGone)
{
    {
        // The station lives only in this block; at its end the device disappears while the library
        // still has COM3 open.
        BrillixStation station;
        station.Line.ConnectTo(3);
        ASSERT_TRUE(BXInitComPortTryFirst(3));
        station.Press(1, "T");
    }
    EXPECT_FALSE(BXDoSingleKeyQueryForNRemotes(8));
    EXPECT_FALSE(BXInitComPortTryFirst(3));
}

TEST(WrongDevice, ThatNeverStopsSendingIsNoStation)
{
    // Reading here gives zero bytes without end, so a driver that waited for silence before it
    // went on would never return.
    const int endless = open("/dev/zero", O_RDWR);
    Base19Button base;
    base.SetComPortHandle(endless);
    EXPECT_EQ(base.Status(true), Base19Button::NoStation);
    base.DeInitComPort();
    close(endless);
}
