// The statistics of a full room after every vote: 10,000 voters, each in up to nine groups.

#include "info/datafiles/results/statistics.h"
#include "bench/limits.h"

#include <algorithm>
#include <chrono>
#include <random>
#include <vector>

namespace {

constexpr int Voters = 10000;
constexpr int Runs = 200;

// The median leaves out the few runs that the system interrupts. Of 200 times it takes the one at
// index 100 in sorted order, the upper of the two in the middle.
double MedianMilliseconds(const PollAnswers& answers, const PollScale& scale, int64_t& checksum)
{
    std::vector<double> times;
    for (int i = 0; i < Runs; ++i) {
        auto start = std::chrono::steady_clock::now();
        // Adding a result that the caller later tests keeps the compiler from dropping the call as
        // unused.
        checksum += ComputeStatistics(answers, scale).Sum[0];
        std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        times.push_back(time.count());
    }
    std::ranges::nth_element(times, times.begin() + Runs / 2);
    return times[Runs / 2];
}

} // namespace

int main()
{
    // The fixed seed and the plain remainders give the same votes in every run and with every
    // standard library, which the library's distributions would not.
    std::mt19937 random(1);
    std::vector<int16_t> keys(Voters), scores(Voters), weights(Voters), groups(Voters);
    for (int i = 0; i < Voters; ++i) {
        keys[i] = static_cast<int16_t>(random() % 10 + 1);
        scores[i] = static_cast<int16_t>(random() % 101);
        weights[i] = static_cast<int16_t>(random() % 5);
        // Nine bits, one for each group: 5 is binary 101, a voter in the first and the third
        // group, and 0 is a voter in none.
        groups[i] = static_cast<int16_t>(random() % 512);
    }
    struct
    {
        const char* what;
        PollAnswers answers;
        PollScale scale;
    } polls[] = {
        {"keys", {keys, weights, groups}, {}},
        {"correct answers", {keys, weights, groups}, {.Kind = pollkind::CorrectAnswer, .CorrectKeys = 8}},
        {"paired comparison", {scores, weights, groups}, {.Kind = pollkind::PairedComparison}},
    };
    int64_t checksum = 0;
    for (auto& poll : polls)
        Report(poll.what, MedianMilliseconds(poll.answers, poll.scale, checksum), 1);
    return checksum == 0;
}
