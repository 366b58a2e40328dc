#pragma once

#include "basestation/BrixRemVB.h"
#include "tests/simulated/brillix_station.h"

#include <gtest/gtest.h>

using Answer = std::pair<int, std::string>; // the remote and its keys

inline std::vector<Answer> TakeAnswers(Base19Button& base)
{
    std::vector<Answer> answers;
    while (base.Responses().QuePeekFront() >= 0) {
        std::string keys;
        for (uint8_t key : base.Responses().QuePeekFrontData().Keys)
            keys += KeyCodeToChar(key);
        answers.emplace_back(base.Responses().QueGetNum(), keys);
    }
    return answers;
}

// A simulated station on COM3, opened by the library.
class OpenStation : public testing::Test
{
protected:
    OpenStation()
    {
        Station.Line.ConnectTo(3);
        EXPECT_TRUE(BXInitComPortTryFirst(3));
    }
    ~OpenStation() override
    {
        BXCloseComPort();
        BXClearRemoteQueue();
    }

    // As the program does, again and again: one call takes what it has the time for.
    static void Poll(int remotes)
    {
        for (int call = 0; call < 10; ++call)
            BXDoSingleKeyQueryForNRemotes(remotes);
    }

    simulated::BrillixStation Station{simulated::SerialLine::Pace::AtOnce};
};
