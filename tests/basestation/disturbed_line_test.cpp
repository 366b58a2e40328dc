#include "platform/host/clock.h"
#include "tests/basestation/open_station.h"

#include <gmock/gmock.h>
#include <random>

using simulated::BrillixStation;
using simulated::SerialLine;
using Manner = BrillixStation::Manner;
using testing::ElementsAre;

static const char* const Noise = "\x80"; // no key, no letter of the station

static std::string Late(char byte)
{
    host::Sleep(250);
    return {byte};
}

static const struct Fault
{
    const char* Name;
    SerialLine::Disturbance Disturb;
} Faults[] = {
    {"Lost", [](char) { return std::string(); }},
    {"Changed", [](char) { return std::string(Noise); }},
    {"AfterNoise", [](char byte) { return Noise + std::string(1, byte); }},
    {"Late", Late},
};

// Each byte of a round in turn suffers a fault, once.
class FaultyByte : public OpenStation, public testing::WithParamInterface<std::tuple<Manner, int>>
{
protected:
    FaultyByte() : OpenStation(std::get<Manner>(GetParam())) {}
};

TEST_P(FaultyByte, HarmsNoAnswer)
{
    BXSetAutoOff(true);
    const Fault& fault = Faults[std::get<int>(GetParam())];
    for (bool toDevice : {false, true})
        for (int index = 0; index < (toDevice ? 7 : 6); ++index) {
            SCOPED_TRACE(testing::Message() << "byte " << index << (toDevice ? " to the station" : " to the program"));
            const auto once = [&fault, index, count = 0](char byte) mutable {
                return count++ == index ? fault.Disturb(byte) : std::string(1, byte);
            };
            BXStatus(true); // it has done all that was asked before
            Station.Press(5, "T");
            toDevice ? Station.Line.Disturb({}, once) : Station.Line.Disturb(once, {});
            for (int round = 0; round < 3; ++round)
                BXDoSingleKeyQueryForNRemotes(8);
            EXPECT_THAT(TakeAnswers(), ElementsAre(Answer{5, "T"}));
            Station.Line.Mend();
        }
    BXSetAutoOff(false);
}

INSTANTIATE_TEST_SUITE_P(, FaultyByte,
                         testing::Combine(testing::Values(Manner::Careful, Manner::Simple), testing::Range(0, 4)),
                         [](const auto& info) {
                             return std::string(std::get<0>(info.param) == Manner::Careful ? "Careful" : "Simple") +
                                    Faults[std::get<1>(info.param)].Name;
                         });

// A whole audience answers. Remotes have numbers that are letters of the station, too.
class Audience : public OpenStation
{
protected:
    static constexpr int First = 60, Last = 119;

    explicit Audience(Manner manner = Manner::Careful) : OpenStation(manner)
    {
        for (int remote = First; remote <= Last; ++remote)
            Station.Press(remote, KeyOf(remote));
        BXSetNumberOfRemotes(Last + 1);
    }

    static std::string KeyOf(int remote) { return {"123456789"[remote % 9]}; }

    // What came over the line whole is there, once; and nobody has an answer that is not his.
    void ExpectFaithful()
    {
        std::map<int, int> answers;
        for (const auto& [remote, keys] : TakeAnswers()) {
            EXPECT_EQ(keys, KeyOf(remote)) << "remote " << remote;
            EXPECT_EQ(++answers[remote], 1) << "remote " << remote;
        }
        for (const auto& delivery : Station.Deliveries())
            EXPECT_TRUE(!delivery.Whole || answers[delivery.Remote] == 1) << "remote " << delivery.Remote;
        EXPECT_GT(answers.size(), 45u);
    }
};

class NoisyLine : public Audience, public testing::WithParamInterface<Manner>
{
protected:
    NoisyLine() : Audience(GetParam()) {}
};

TEST_P(NoisyLine, MixesNothingUp)
{
    std::mt19937 random(1);
    const auto disturb = [&random](char byte) {
        return random() % 80 == 0 ? Faults[random() % std::size(Faults)].Disturb(byte) : std::string(1, byte);
    };
    Station.Line.Disturb(disturb, disturb);
    for (int round = 0; round < 30; ++round)
        BXDoSingleKeyQuery();
    Station.Line.Mend();
    BXDoSingleKeyQuery();
    ExpectFaithful();
}

INSTANTIATE_TEST_SUITE_P(, NoisyLine, testing::Values(Manner::Careful, Manner::Simple),
                         [](const auto& info) { return info.param == Manner::Careful ? "Careful" : "Simple"; });

TEST_F(Audience, OutlivesAPulledPlug)
{
    int left = 100;
    const auto pull = [&left](char byte) { return left-- > 0 ? std::string(1, byte) : std::string(); };
    Station.Line.Disturb(pull, pull);

    // One remote is waited for, not each that has an answer to give.
    const int64_t start = host::Milliseconds();
    EXPECT_FALSE(BXDoSingleKeyQuery());
    EXPECT_FALSE(BXDoSingleKeyQuery());
    EXPECT_EQ(BXStatus(false), Base19Button::NoStation);
    EXPECT_LT(host::Milliseconds() - start, 4000);

    Station.Line.Mend();
    BXDoSingleKeyQuery();
    BXDoSingleKeyQuery();
    ExpectFaithful();
}

TEST(Adapter, MayVanish)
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
