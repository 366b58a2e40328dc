#pragma once

#include <string>
#include <string_view>

namespace host {

// How the user writes dates and times, as the desktop has it.
struct Region
{
    bool MonthFirst = true;
    bool DateZero = false; // the first number of a date has two digits: 05.03.1998
    std::string DateSeparator = "/";
    bool TwelveHours = true;
    bool TimeZero = false; // the hour has two digits
    std::string TimeSeparator = ":";
    std::string Morning = "am", Evening = "pm"; // behind a time of twelve hours
};
Region UserRegion();

// From the patterns of the C library, like "%d.%m.%Y" and "%H:%M:%S".
Region RegionOf(std::string_view date, std::string_view time);

} // namespace host
