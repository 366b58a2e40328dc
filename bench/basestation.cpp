// A full round of 250 remotes, beside the time that a line of 9600 baud needs for the bytes of that round.

#include "basestation/BrixRemVB.h"
#include "platform/host/clock.h"
#include "tests/simulated/brillix_station.h"

#include <cstdio>

int main()
{
    constexpr int Remotes = 250;
    simulated::BrillixStation station(simulated::SerialLine::Pace::Baud9600);
    station.Line.ConnectTo(9);
    if (!BXInitComPortTryFirst(9))
        return 1;
    for (int remote = 1; remote < Remotes; ++remote)
        station.Press(remote, "T");

    const int bytesBefore = station.Line.BytesCarried();
    const int64_t start = host::Milliseconds();
    BXDoSingleKeyQueryForNRemotes(Remotes);
    const double took = host::Milliseconds() - start;
    const double line = (station.Line.BytesCarried() - bytesBefore) * 10 / 9.6;

    std::printf("%d answers in %.0f ms; the line alone needs %.0f ms (+%.1f %%, allowed are 10)\n", BXNumNewResponses(),
                took, line, (took / line - 1) * 100);
    return BXNumNewResponses() == Remotes - 1 && took <= line * 1.1 ? 0 : 1;
}
