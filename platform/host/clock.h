#pragma once

#include <cstdint>

namespace host {

// Milliseconds of a steady clock: for every wait and timer. Starts near 0 and does not wrap.
int64_t Milliseconds();
void Sleep(int milliseconds);

struct DateTime
{
    int Year = 0, Month = 0, Day = 0, Weekday = 0, Hour = 0, Minute = 0, Second = 0; // Weekday: 0 is Sunday
};
DateTime LocalTime();
DateTime ToLocalTime(int64_t secondsSince1970);

} // namespace host
