#include "core/dialogs/timer.h"

#include "platform/host/clock.h"
#include "platform/window/application.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>

namespace {

class Counter : public Timer
{
public:
    using Timer::Timer;
    int Ticks = 0;
    std::function<void()> Deed;

protected:
    void Tick() override
    {
        ++Ticks;
        if (auto deed = Deed)
            deed();
    }
};

// Serves the loop until something has happened, or for so long that it never will.
bool Wait(const std::function<bool()>& done, int milliseconds = 30'000)
{
    for (int64_t end = host::Milliseconds() + milliseconds; host::Milliseconds() < end; host::Sleep(1)) {
        PumpMessages();
        if (done())
            return true;
    }
    return false;
}
void Pass(int milliseconds)
{
    Wait([] { return false; }, milliseconds);
}

} // namespace

TEST(Timer, TicksAgainAndAgainWhileItRuns)
{
    int64_t start = host::Milliseconds();
    Counter timer(20);
    timer.Deed = [&] {
        if (timer.Ticks >= 4) // however long this machine takes to look again
            timer.Stop();
    };
    ASSERT_TRUE(Wait([&] { return timer.Ticks == 3; }));
    EXPECT_GE(host::Milliseconds() - start, 60);

    timer.Stop();
    Pass(60);
    EXPECT_EQ(timer.Ticks, 3);
    timer.Start(); // its interval is over
    PumpMessages();
    host::Sleep(5);
    PumpMessages();
    EXPECT_EQ(timer.Ticks, 4);
}

TEST(Timer, LetsTheOthersGoOnWhileItWaitsInItsTick)
{
    Counter slow(5), fast(5);
    slow.Deed = [&] {
        int before = fast.Ticks;
        EXPECT_TRUE(Wait([&] { return fast.Ticks >= before + 3; }));
        EXPECT_EQ(slow.Ticks, 1);
        slow.Stop();
    };
    ASSERT_TRUE(Wait([&] { return !slow.IsRunning(); }));
    Pass(20);
    EXPECT_EQ(slow.Ticks, 1);
}

TEST(Timer, MayDeleteAnyTimerInItsTick)
{
    auto self = std::make_unique<Counter>(5), other = std::make_unique<Counter>(5);
    self->Deed = [&] {
        other.reset();
        self.reset();
    };
    EXPECT_TRUE(Wait([&] { return !self; }));
    Pass(20);
}

TEST(Timer, PostsItsMessageOnce)
{
    class Window : public TWindow
    {
    public:
        bool Find(TMessage& message) override
        {
            if (message.Id == msg::User + 7)
                Sum += int(message.Param1) + int(message.Param2);
            return TWindow::Find(message);
        }
        int Sum = 0;
    } window;
    OneShotMessageTimer timer(5, window.Handle(), msg::User + 7, 2, -1);
    auto cancelled = std::make_unique<OneShotMessageTimer>(5, window.Handle(), msg::User + 7, 100);
    cancelled.reset();
    ASSERT_TRUE(Wait([&] { return window.Sum != 0; }));
    Pass(30);
    EXPECT_EQ(window.Sum, 1);
    EXPECT_FALSE(timer.IsRunning());
}
