// A full round of 250 remotes, beside what the line needs for the same bytes: by its 9600 baud, and when the bare bytes
// are read and written with nothing in between, which tells how much of the rest is the machine's.

#include "basestation/BrixRemVB.h"
#include "bench/best_time.h"
#include "bench/limits.h"
#include "tests/simulated/brillix_station.h"

#include <fcntl.h>
#include <unistd.h>

static constexpr int Remotes = 250;
static constexpr int Rounds = 5;

static void PressAll(simulated::BrillixStation& station)
{
    for (int remote = 1; remote < Remotes; ++remote)
        station.Press(remote, "T");
}

static void ExchangeBareBytes(int line)
{
    const auto exchange = [line](std::initializer_list<uint8_t> bytes, ssize_t expected) {
        char answer[64];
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
    const int line = open(station.Line.Device().c_str(), O_RDWR | O_NOCTTY);
    BXInitComPortWithHandle(line);

    const int before = station.Line.BytesCarried();
    const auto poll = [&] {
        BXClearRemoteQueue();
        PressAll(station);
        while (BXNumNewResponses() < Remotes - 1)
            BXDoSingleKeyQueryForNRemotes(Remotes);
    };
    const double round = BestMilliseconds(poll, Rounds);
    const double ideal = (station.Line.BytesCarried() - before) / Rounds * 10 / 9.6;
    const auto pass = [&] {
        PressAll(station);
        ExchangeBareBytes(line);
    };
    const double bare = BestMilliseconds(pass, Rounds);

    ReportRatio("a round of 250, beside what its bytes need at 9600 baud", round, ideal, 1.1);
    ReportRatio("beside what the bare bytes take here", round, bare, 1.1);
}
