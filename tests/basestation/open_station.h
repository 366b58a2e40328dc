#pragma once

#include "basestation/BrixRemVB.h"
#include "tests/simulated/brillix_station.h"

#include <gtest/gtest.h>

// A simulated station on COM3, opened by the library.
class OpenStation : public testing::Test
{
protected:
    explicit OpenStation(simulated::BrillixStation::Manner manner = simulated::BrillixStation::Manner::Careful)
        : Station(simulated::SerialLine::Pace::AtOnce, manner)
    {
        Station.Line.ConnectTo(3);
        EXPECT_TRUE(BXInitComPortTryFirst(3));
    }
    ~OpenStation() override
    {
        BXCloseComPort();
        BXClearRemoteQueue();
    }

    using Answer = std::pair<int, std::string>;
    static std::vector<Answer> TakeAnswers()
    {
        std::vector<Answer> answers;
        while (BXPeekFrontRemote() >= 0) {
            std::string keys;
            for (uint8_t key : BrixBase.Responses().QuePeekFrontData().Keys)
                keys += KeyCodeToChar(key);
            answers.emplace_back(BXRemoveFrontRemote(), keys);
        }
        return answers;
    }

    simulated::BrillixStation Station;
};
