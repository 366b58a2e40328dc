#include "platform/host/clock.h"
#include "tests/basestation/open_station.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <map>
#include <random>
#include <thread>
#include <unistd.h>

using simulated::BrillixStation;
using simulated::SerialLine;
using Manner = BrillixStation::Manner;

namespace {

constexpr const char* Noise = "\x80"; // no key, no letter of the station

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
    explicit Connection(Manner manner)
        : Station(SerialLine::Pace::AtOnce, manner), Handle(open(Station.Line.Device().c_str(), O_RDWR | O_NOCTTY))
    {
        Base.SetComPortHandle(Handle);
    }
    ~Connection()
    {
        Base.DeInitComPort();
        close(Handle);
    }

    BrillixStation Station;
    Base19Button Base;

private:
    int Handle;
};

// One byte of a round suffers a fault.
void HarmOneByte(Manner manner, const Fault& fault, bool toDevice, int index)
{
    SCOPED_TRACE(testing::Message() << "byte " << index << (toDevice ? " to the station " : " to the program ")
                                    << fault.Name << (manner == Manner::Simple ? ", simple station" : ""));
    Connection connection(manner);
    connection.Base.SetAutoOff(true);
    ASSERT_EQ(connection.Base.Status(false), 1);
    connection.Station.Press(5, "T");
    connection.Station.Press('b', "F"); // nobody asks for this one, unless a command is taken for a number
    const auto once = [&fault, index, count = 0](char byte) mutable {
        return count++ == index ? fault.Disturb(byte) : std::string(1, byte);
    };
    if (toDevice)
        connection.Station.Line.Disturb({}, once);
    else
        connection.Station.Line.Disturb(once, {});
    for (int round = 0; round < 5; ++round)
        connection.Base.CheckForResponses(QueryType::SingleKey, 8);
    EXPECT_THAT(TakeAnswers(connection.Base), testing::ElementsAre(Answer{5, "T"}));
}

// Among these remotes are the numbers that are letters of the station, too.
constexpr int FirstRemote = 90, LastRemote = 119;

std::string KeyOf(int remote)
{
    return {"123456789"[remote % 9]};
}

void PressAll(BrillixStation& station)
{
    for (int remote = FirstRemote; remote <= LastRemote; ++remote)
        station.Press(remote, KeyOf(remote));
}

// What came over the line whole is there, once; and nobody has an answer that is not his.
void ExpectFaithful(Connection& connection)
{
    std::map<int, int> answers;
    for (const auto& [remote, keys] : TakeAnswers(connection.Base)) {
        EXPECT_EQ(keys, KeyOf(remote)) << "remote " << remote;
        EXPECT_EQ(++answers[remote], 1) << "remote " << remote;
    }
    for (const auto& delivery : connection.Station.Deliveries())
        EXPECT_TRUE(!delivery.Whole || answers[delivery.Remote] == 1) << "remote " << delivery.Remote;
    EXPECT_GT(answers.size(), 20u);
}

void PollOverNoise(Manner manner, int seed)
{
    SCOPED_TRACE(testing::Message() << "seed " << seed << (manner == Manner::Simple ? ", simple station" : ""));
    Connection connection(manner);
    PressAll(connection.Station);
    std::mt19937 random(seed);
    const auto disturb = [&random](char byte) {
        return random() % 60 == 0 ? Faults[random() % std::size(Faults)].Disturb(byte) : std::string(1, byte);
    };
    connection.Station.Line.Disturb(disturb, disturb);
    for (int round = 0; round < 10; ++round)
        connection.Base.CheckForResponses(QueryType::SingleKey, LastRemote + 1);
    connection.Station.Line.Mend();
    connection.Base.CheckForResponses(QueryType::SingleKey);
    ExpectFaithful(connection);
}

} // namespace

TEST(DisturbedLine, LosesNoAnswerToOneBadByte)
{
    for (const Fault& fault : Faults) {
        std::vector<std::jthread> connections;
        for (Manner manner : {Manner::Careful, Manner::Simple}) {
            for (int index = 0; index < 6; ++index)
                connections.emplace_back(HarmOneByte, manner, std::cref(fault), false, index);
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
    PressAll(connection.Station);
    connection.Base.SetNumberOfRemotes(LastRemote + 1);
    int left = 60;
    const auto pull = [&left](char byte) { return left-- > 0 ? std::string(1, byte) : std::string(); };
    connection.Station.Line.Disturb(pull, pull);

    // One remote is waited for, not each that has an answer to give.
    const int64_t start = host::Milliseconds();
    EXPECT_FALSE(connection.Base.CheckForResponses(QueryType::SingleKey));
    EXPECT_EQ(connection.Base.Status(true), Base19Button::NoStation);
    EXPECT_LT(host::Milliseconds() - start, 4000);

    connection.Station.Line.Mend();
    for (int call = 0; call < 5; ++call)
        connection.Base.CheckForResponses(QueryType::SingleKey);
    ExpectFaithful(connection);
}

TEST(DisturbedLine, NoticesThatItsAdapterIsGone)
{
    {
        BrillixStation station;
        station.Line.ConnectTo(3);
        ASSERT_TRUE(BXInitComPortTryFirst(3));
        station.Press(1, "T");
    }
    EXPECT_FALSE(BXDoSingleKeyQueryForNRemotes(8));
    EXPECT_FALSE(BXInitComPortTryFirst(3));
}
