/*
 * Steady milliseconds for waits and timers, and calendar time in the machine's time zone.
 */
#include "platform/host/clock.h"

#include <chrono>
#include <ctime>
#include <thread>

namespace host {

namespace {

using Clock = std::chrono::steady_clock;

const Clock::time_point Start = Clock::now();

} // namespace

int64_t Milliseconds()
{
    return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - Start).count();
}

void Sleep(int milliseconds)
{
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}

DateTime LocalTime()
{
    return ToLocalTime(std::time(nullptr));
}

DateTime ToLocalTime(int64_t secondsSince1970)
{
    const std::time_t time = secondsSince1970;
    std::tm parts = {};
    localtime_r(&time, &parts);
    // tm counts years from 1900 and months from 0, so 124 and 4 become year 2024 and month 5;
    // Weekday keeps its 0 for Sunday.
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_wday,
            parts.tm_hour,        parts.tm_min,     parts.tm_sec};
}

} // namespace host
