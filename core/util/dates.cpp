/*
 * Writes dates and times by the order, separators and leading zeros of a region. The two Win
 * functions pass on the one region kept in TheRegion, which is read at its first use and again by
 * ReadRegion; the other two take theirs from the caller and share no state.
 */
#include "core/util/dates.h"

#include <algorithm>

namespace {

host::Region& TheRegion()
{
    static host::Region region = host::UserRegion();
    return region;
}

std::string TwoDigits(int number)
{
    return (number < 10 ? "0" : "") + std::to_string(number);
}

} // namespace

void ReadRegion()
{
    TheRegion() = host::UserRegion();
}

std::string FormatWinDate(int day, int month, int year)
{
    return FormatDate(day, month, year, TheRegion());
}

std::string FormatWinTime(int hour, int minute, int second)
{
    return FormatTime(hour, minute, second, TheRegion());
}

std::string FormatDate(int day, int month, int year, const host::Region& region)
{
    if (day <= 0 || month <= 0 || year < 0)
        return "";
    const int first = region.MonthFirst ? month : day;
    const int second = region.MonthFirst ? day : month;
    // DateZero concerns the first number alone: without it, 4 July 2024 with the month first and
    // "/" is "7/04/2024".
    return (region.DateZero ? TwoDigits(first) : std::to_string(first)) + region.DateSeparator + TwoDigits(second) +
           region.DateSeparator + TwoDigits(year);
}

std::string FormatTime(int hour, int minute, int second, const host::Region& region)
{
    if (hour < 0 || minute < 0)
        return "";
    // Noon stays 12, midnight stays 0.
    const int shown = region.TwelveHours && hour > 12 ? hour - 12 : hour;
    std::string time = region.TimeZero ? TwoDigits(shown) : std::to_string(shown);
    time += region.TimeSeparator + TwoDigits(minute);
    if (second >= 0)
        time += region.TimeSeparator + TwoDigits(second);
    // Asks the hour itself, not the shown one: 12 and 13 are evening, 0 and 11 morning.
    if (region.TwelveHours)
        time += hour > 11 ? region.Evening : region.Morning;
    return time;
}
