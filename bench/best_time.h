#pragma once
// What a piece of work costs: the best of many rounds, so that whatever else the machine does weighs little.

#include <algorithm>
#include <chrono>
#include <limits>

template <class Work>
double BestMilliseconds(Work work, int rounds = 15)
{
    double best = std::numeric_limits<double>::max();
    for (int round = 0; round < rounds; ++round) {
        auto start = std::chrono::steady_clock::now();
        work();
        std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        best = std::min(best, time.count());
    }
    return best;
}
