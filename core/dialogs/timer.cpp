#include "core/dialogs/timer.h"

#include "platform/host/clock.h"

#include <algorithm>

Timer::Timer(int interval, Kind kind)
    : Interval(interval), How(kind), Begun(host::Milliseconds()), Alive(std::make_shared<bool>(true)),
      Alarm([this] { Ring(); })
{
    Start();
}

Timer::~Timer() = default;

void Timer::Start()
{
    Running = true;
    if (!Ticking)
        Alarm.Set(int(std::max<int64_t>(0, Begun + Interval - host::Milliseconds())));
}

void Timer::Stop()
{
    Running = false;
    Alarm.Clear();
}

void Timer::Ring()
{
    Begun = host::Milliseconds();
    Running = How == Kind::Repeating;
    Ticking = true;
    std::weak_ptr<bool> alive = Alive;
    Tick();
    if (alive.expired())
        return;
    Ticking = false;
    if (Running)
        Start();
}

OneShotMessageTimer::OneShotMessageTimer(int interval, TWindowHandle window, uint32_t message, TNumber param1,
                                         TNumber param2)
    : Timer(interval, Kind::OneShot), Window(window), Message(message), Param1(param1), Param2(param2)
{
}

void OneShotMessageTimer::Tick()
{
    TWindow::PostTo(Window, Message, Param1, Param2);
}

OneShotCommandTimer::OneShotCommandTimer(int interval, TWindowHandle window, uint32_t command)
    : Timer(interval, Kind::OneShot), Window(window), Command(command)
{
}

void OneShotCommandTimer::Tick()
{
    TWindow::PostCommandTo(Window, Command);
}
