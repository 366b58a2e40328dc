#pragma once
// Work that comes back after an interval, or comes once. No window is needed.

#include "platform/window/alarm.h"
#include "platform/window/window.h"

#include <cstdint>
#include <memory>

class Timer
{
public:
    enum class Kind
    {
        Repeating,
        OneShot // stops after its tick
    };
    // Runs from here on. The interval, in milliseconds, is a lower bound; lateness is not made up.
    explicit Timer(int interval, Kind kind = Kind::Repeating);
    virtual ~Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    // The interval goes on from where it began last: one that ran out while the timer stood still ticks at once.
    void Start();
    void Stop();
    bool IsRunning() const { return Running; }

protected:
    // Any timer may be deleted in here, this one included. While a box is open in here the other timers go on.
    virtual void Tick() = 0;

private:
    void Ring();

    int Interval;
    Kind How;
    int64_t Begun;
    bool Running = false;
    bool Ticking = false;
    std::shared_ptr<bool> Alive; // seen by a Tick that deletes its own timer
    TAlarm Alarm;
};

// Posts one message when it is due. Deleting it earlier cancels it.
class OneShotMessageTimer : public Timer
{
public:
    OneShotMessageTimer(int interval, TWindowHandle window, uint32_t message, TNumber param1 = {}, TNumber param2 = {});

protected:
    void Tick() override;

private:
    TWindowHandle Window;
    uint32_t Message;
    TNumber Param1, Param2;
};

// The same for a command, as if a person had given it.
class OneShotCommandTimer : public Timer
{
public:
    OneShotCommandTimer(int interval, TWindowHandle window, uint32_t command);

protected:
    void Tick() override;

private:
    TWindowHandle Window;
    uint32_t Command;
};
