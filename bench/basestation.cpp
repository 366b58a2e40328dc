// A full round of 250 remotes, beside what the line needs for the same bytes: by its 9600 baud, and when the bare bytes
// are read and written with nothing in between, which tells how much of the rest is the machine's.

#include "basestation/BrixRemVB.h"
#include "tests/simulated/brillix_station.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fcntl.h>
#include <functional>
#include <unistd.h>

static constexpr int Remotes = 250;

static double Measure(const std::function<void()>& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static void PressAll(simulated::BrillixStation& station)
{
    for (int remote = 1; remote < Remotes; ++remote)
        station.Press(remote, "T");
}

static void ExchangeBareBytes(int line)
{
    char answer[64];
    const auto exchange = [&](std::initializer_list<uint8_t> bytes, int expected) {
        if (write(line, bytes.begin(), bytes.size()) < 0)
            return;
        while (expected > 0)
            expected -= std::max<ssize_t>(read(line, answer, expected), 0);
    };
    exchange({'o'}, 1);
    exchange({Remotes - 1}, Remotes / 8 + 1);
    for (int remote = 1; remote < Remotes; ++remote) {
        exchange({'b'}, 1);
        exchange({uint8_t(remote), 0}, 2);
    }
}

int main()
{
    simulated::BrillixStation station(simulated::SerialLine::Pace::Baud9600);
    station.Line.ConnectTo(9);
    const int line = open(station.Line.Device().c_str(), O_RDWR | O_NOCTTY);
    if (line < 0 || !BXInitComPortTryFirst(9))
        return 1;

    std::puts("answers   round   bare bytes   9600 baud   (ms)");
    for (int run = 0; run < 5; ++run) {
        PressAll(station);
        const int before = station.Line.BytesCarried();
        const double round = Measure([] { BXDoSingleKeyQueryForNRemotes(Remotes); });
        const double ideal = (station.Line.BytesCarried() - before) * 10 / 9.6;
        const int answers = BXNumNewResponses();
        BXClearRemoteQueue();

        PressAll(station);
        const double bare = Measure([&] { ExchangeBareBytes(line); });
        std::printf("%7d %7.0f %12.0f %11.0f   round +%.1f %% over 9600 baud, %+.1f %% over bare bytes\n", answers, round,
                    bare, ideal, (round / ideal - 1) * 100, (round / bare - 1) * 100);
    }
}
