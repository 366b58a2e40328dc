#include "app/polling/poll/count_down.h"

#include "platform/host/clock.h"

#include <algorithm>

namespace {
constexpr int Tenth = 100; // milliseconds
}

CountDown::CountDown(std::function<void()> changed) : Timer(Tenth), Changed(std::move(changed))
{
    Stop();
}

void CountDown::Set(int seconds)
{
    Stop();
    Whole = int64_t(std::max(seconds, 0)) * 1000;
    Used = 0;
}

void CountDown::Run(bool on)
{
    Used = Whole - Milliseconds();
    Since = host::Milliseconds();
    if (on && Used < Whole)
        Start();
    else
        Stop();
}

int64_t CountDown::Milliseconds() const
{
    return std::max<int64_t>(Whole - Used - (IsRunning() ? host::Milliseconds() - Since : 0), 0);
}

int CountDown::Length() const
{
    return int(Whole / Tenth);
}

int CountDown::Left() const
{
    return int((Milliseconds() + Tenth - 1) / Tenth);
}

void CountDown::Tick()
{
    if (IsUp())
        Run(false);
    Changed();
}
