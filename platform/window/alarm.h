#pragma once
// Calls once, in the windows' own thread, when its time has come; also while a dialog is open. The host sleeps until
// the first of all alarms.

#include <functional>
#include <memory>

class TAlarm
{
public:
    explicit TAlarm(std::function<void()> ring); // may destroy the alarm
    ~TAlarm();
    void Set(int milliseconds); // from now; replaces an earlier time
    void Clear();

private:
    struct Impl;
    std::unique_ptr<Impl> State;
};
