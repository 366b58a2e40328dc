#pragma once
// Dates and times as the user writes them.

#include "platform/host/region.h"

#include <string>

// Empty for a day or month below 1 or a negative year.
std::string FormatWinDate(int day, int month, int year);
// Empty for a negative hour or minute. A negative second leaves the seconds out.
std::string FormatWinTime(int hour, int minute, int second = -1);

// Both use what was read when the program began, or here.
void ReadRegion();

// The same for a given region.
std::string FormatDate(int day, int month, int year, const host::Region& region);
std::string FormatTime(int hour, int minute, int second, const host::Region& region);
