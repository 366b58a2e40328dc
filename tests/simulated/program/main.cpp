// A base station without hardware, for who tries the program: see tools/station.

#include "platform/host/clock.h"
#include "platform/host/settings.h"
#include "tests/simulated/brillix_station.h"

#include <algorithm>
#include <iostream>
#include <numeric>
#include <random>
#include <sstream>

static constexpr const char* Help = R"(
  12 2       remote 12 presses 2 (keys: 0 to 9 . / - T F ! ^ ? C; 1 to 6 are the choices A to F)
  all 30     remotes 1 to 30 press 1 to 6, within ten seconds
  lights 30  shows the lights of remotes 1 to 30: g for green, r for red, f for flashing, - for dark
  greens 30  shows the last keys of remotes 1 to 30 that got a green light, - for none
  pull       pulls the plug
  plug       puts it in again
Ctrl+D ends.
)";

static void PressAll(simulated::BrillixStation& station, int count)
{
    std::mt19937 random{std::random_device{}()};
    // At least one remote even for a count of 0 or less, which also keeps the division below from
    // dividing by zero.
    std::vector<int> remotes(std::clamp(count, 1, 250));
    std::iota(remotes.begin(), remotes.end(), 1);
    std::ranges::shuffle(remotes, random);
    for (int remote : remotes) {
        // Spreads the presses over ten seconds whatever the count: 250 remotes are 40 milliseconds
        // apart.
        host::Sleep(10'000 / remotes.size());
        // The remainder is 0 to 5, which gives the keys '1' to '6'.
        station.Press(remote, std::string(1, '1' + random() % 6));
    }
}

static void ShowLights(const simulated::BrillixStation& station, int count)
{
    for (int remote = 1; remote <= count; ++remote) {
        const char light = station.Light(remote);
        // A remote never touched has the light 0 and shows as dark, like one switched off.
        std::cout << (light && light != 'k' ? light : '-');
    }
    std::cout << '\n';
}

static void ShowGreens(const simulated::BrillixStation& station, int count)
{
    for (int remote = 1; remote <= count; ++remote) {
        const std::string keys = station.Confirmed(remote);
        std::cout << (keys.empty() ? "-" : keys);
    }
    std::cout << '\n';
}

int main(int argc, char** argv)
{
    const std::string port = std::string("COM") + (argc > 1 ? argv[1] : "1");
    // Read before the station connects, so that the former setting can be put back at the end.
    const std::string before = host::MachineSetting("Ports", port);
    simulated::BrillixStation station(simulated::SerialLine::Pace::Baud9600);
    station.Line.ConnectTo(port.back() - '0');
    std::cout << port << " is a simulated Brillix station now.\n" << Help << "> " << std::flush;

    // Runs until the input ends. The prompt is in the loop's last part, so it follows whichever
    // command was given.
    for (std::string line; std::getline(std::cin, line); std::cout << "> " << std::flush) {
        std::istringstream words(line);
        std::string what, keys;
        words >> what >> keys;
        // "12 2" gives remote 12 and the keys "2". A word that starts with no digit, or an empty
        // line, gives -1; Press refuses that at the end of the chain below, and the help appears.
        const int remote = isdigit(what[0]) ? atoi(what.c_str()) : -1;
        // Without a number the commands for several remotes take 30.
        const int count = keys.empty() ? 30 : atoi(keys.c_str());
        if (what == "pull")
            station.Line.PullPlug();
        else if (what == "plug")
            station.Line.Mend();
        else if (what == "all")
            PressAll(station, count);
        else if (what == "lights")
            ShowLights(station, count);
        else if (what == "greens")
            ShowGreens(station, count);
        else if (!station.Press(remote, keys))
            std::cout << Help;
    }

    // Reached when the input ends. An empty former value is taken to mean that there was no such
    // key, so the key is removed rather than written back empty.
    TProfile settings("@:\\machine.ini");
    if (before.empty())
        settings.RemoveKey("Ports", port);
    else
        settings.WriteString("Ports", port, before);
    std::cout << '\n';
}
