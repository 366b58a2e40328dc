#pragma once

#include "platform/host/clock.h"
#include "platform/window/application.h"

#include <functional>

// Serves messages until another thread or program has brought this about. False after half a minute.
inline bool Soon(const std::function<bool()>& condition)
{
    for (const int64_t end = host::Milliseconds() + 30'000; host::Milliseconds() < end; host::Sleep(5)) {
        for (int turn = 0; turn < 4; ++turn) // what was posted may post in its turn
            PumpMessages();
        if (condition())
            return true;
    }
    return false;
}
