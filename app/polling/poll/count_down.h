#pragma once
// The time that people have for a vote. It is read from the clock, so that no late tick makes it longer.

#include "core/dialogs/timer.h"

#include <functional>

class CountDown : private Timer
{
public:
    explicit CountDown(std::function<void()> changed);

    void Set(int seconds); // 0: there is none. It rests until it is told to run
    void Run(bool on);
    int Length() const; // in tenths of a second
    int Left() const;   // the same, rounded up
    bool IsUp() const { return Whole > 0 && Left() == 0; }

private:
    void Tick() override;
    int64_t Milliseconds() const;

    std::function<void()> Changed;
    int64_t Whole = 0, Used = 0; // milliseconds; the second up to `Since`
    int64_t Since = 0;
};
