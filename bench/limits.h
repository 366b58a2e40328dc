#pragma once
// Prints each figure beside its limit. tools/bench fails when a line says that one was missed.

#include <cstdio>
#include <cstdlib>
#include <string>

inline constexpr double FrameMs = 16; // of a display

inline void Report(const std::string& what, double figure, double limit, const char* unit = "ms")
{
    std::printf("  %-66s %9.2f %-5s limit %8.2f  %s\n", what.c_str(), figure, unit, limit,
                figure <= limit ? "ok" : "MISSED");
    std::fflush(stdout);
}

// Work that was not done has no speed.
inline void Require(bool done)
{
    if (done)
        return;
    std::puts("  the work was not done: MISSED");
    std::exit(EXIT_FAILURE);
}

// For work that may take so many times as long as other work in the same run.
inline void ReportRatio(const std::string& what, double time, double compared, double limit)
{
    Report(what, time / compared, limit, "times");
}
