#include "app/polling/keypads/station_driver.h"

#include "app/polling/keypads/vote_loan.h"
#include "platform/host/classes.h"
#include "platform/host/clock.h"
#include "platform/window/window.h"

#include <algorithm>
#include <utility>

namespace {

constexpr std::string_view StationClass = "{EE066E02-04A1-404C-B6D6-C7F3350C93CD}";

// In milliseconds.
constexpr int QueryPause = 250, ConnectPause = 2000;
constexpr int Linger = 2000; // the port stays open for the next screen
constexpr int Glance = 300;  // the least that a light burns, as the last vote may bring the next screen

constexpr int NoKey = -1;

int KeyOf(host::Object& station, int remote, const KeySet& keys)
{
    const std::string number = station.Call<std::string>("GetDataAsNumString", remote);
    if (number == "10" || (number == "0" && keys[10] && !keys[0]))
        return 10;
    if (number.size() == 1 && number[0] >= '0' && number[0] <= '9')
        return number[0] - '0';
    const int truth = station.Call<int>("GetDataAsTF", remote);
    return truth == 'T' ? 1 : truth == 'F' ? 2 : NoKey;
}

} // namespace

StationDriver::~StationDriver()
{
    {
        std::lock_guard lock(Mutex);
        Ending = true;
    }
    Wake.notify_one();
    if (Thread.joinable())
        Thread.join();
}

void StationDriver::Open(const KeySet& keys, bool test)
{
    Give({.Where = Next, .Keys = keys, .Test = test, .Listen = true});
    if (!Thread.joinable())
        Thread = std::thread([this] { Run(); });
}

void StationDriver::Close()
{
    Give({});
}

void StationDriver::Give(Order order)
{
    {
        std::lock_guard lock(Mutex);
        if (!order.Listen && !Latest.Listen)
            return;
        if (!Inbox.empty())
            RoundCutOff = Latest.Round;
        order.Round = Latest.Round + 1;
        Latest = order;
        Inbox.clear();
        Connected = false;
    }
    Wake.notify_one();
}

bool StationDriver::IsConnected() const
{
    std::lock_guard lock(Mutex);
    return Connected;
}

std::vector<KeyPress> StationDriver::Take()
{
    std::lock_guard lock(Mutex);
    return std::exchange(Inbox, {});
}

void StationDriver::Run()
{
    const std::shared_ptr<host::Object> station = host::CreateObject(StationClass);
    if (!station)
        return;
    for (int done = 0;;) {
        std::unique_lock lock(Mutex);
        Wake.wait(lock, [&] { return Ending || Latest.Round != done; });
        if (Ending)
            break;
        const Order order = Latest;
        lock.unlock();

        done = order.Round;
        if (order.Listen)
            Listen(*station, order);
        else if (Rest(Linger, order.Round))
            Disconnect(*station);
    }
    Disconnect(*station);
}

bool StationDriver::Rest(int milliseconds, int round)
{
    std::unique_lock lock(Mutex);
    return !Wake.wait_for(lock, std::chrono::milliseconds(milliseconds),
                          [&] { return Ending || Latest.Round != round; });
}

void StationDriver::Listen(host::Object& station, const Order& order)
{
    if (OpenPort != order.Where.Port)
        Disconnect(station);
    while (!Connect(station, order))
        if (!Rest(ConnectPause, order.Round))
            return;
    if (!Rest(int(std::max<int64_t>(LastLit + Glance - host::Milliseconds(), 0)), order.Round))
        return;
    station.Call("ClearSerialQueue");
    station.Call("SetNumberOfRemotes", order.Where.HighestAddress + 1);
    station.Call("AllRemotesOff");
    station.Call("ClearRemoteQueue");
    SetConnected(Connect(station, order), order.Round); // when it answers, it has forgotten the old keys

    // A call fetches only some of the answers, so the next one follows at once.
    for (int pause = 0; Rest(pause, order.Round);) {
        if (Fetch(station, order)) {
            pause = 0;
            continue;
        }
        // An adapter that was pulled out comes back as a new device. The station keeps its answers meanwhile.
        const bool connected = Connect(station, order);
        SetConnected(connected, order.Round);
        pause = connected ? QueryPause : ConnectPause;
    }
}

bool StationDriver::Connect(host::Object& station, const Order& order)
{
    constexpr int NoStation = '\xFF';
    if (OpenPort && station.Call<int>("Status", true) != NoStation)
        return true;
    OpenPort = station.Call<bool>("InitComPortTryFirst", order.Where.Port) ? order.Where.Port : 0;
    return OpenPort;
}

bool StationDriver::Fetch(host::Object& station, const Order& order)
{
    if (!OpenPort)
        return false;
    station.Call("DoSingleKeyQuery");
    std::vector<KeyPress> votes, refused;
    for (int remote; (remote = station.Call<int>("PeekFrontRemote")) >= 0; station.Call("RemoveFrontRemote")) {
        if (remote < std::max(order.Where.LowestAddress, 1) || remote > order.Where.HighestAddress)
            continue;
        const int key = KeyOf(station, remote, order.Keys);
        const bool counts = order.Test || (key != NoKey && order.Keys[size_t(key)]);
        (counts ? votes : refused).push_back({int16_t(order.Where.Port), int16_t(remote), int16_t(key)});
    }
    if (!votes.empty())
        Deliver(votes, order);
    // A vote that counts gets its light, also when it has ended the round.
    for (const KeyPress& vote : votes)
        if (!CameTooLate(order))
            Light(station, "TurnOnGreenLight", vote.Address);
    for (const KeyPress& press : refused)
        Light(station, "TurnOnRedLight", press.Address);
    return !votes.empty() || !refused.empty();
}

void StationDriver::Light(host::Object& station, std::string_view how, int remote)
{
    station.Call(how, remote);
    LastLit = host::Milliseconds();
}

void StationDriver::Disconnect(host::Object& station)
{
    if (!std::exchange(OpenPort, 0))
        return;
    station.Call("AllRemotesOff");
    station.Call("CloseComPort");
}

void StationDriver::SetConnected(bool connected, int round)
{
    std::lock_guard lock(Mutex);
    if (Latest.Round == round)
        Connected = connected;
}

// All at once, so that they count or come too late together.
void StationDriver::Deliver(const std::vector<KeyPress>& presses, const Order& order)
{
    {
        std::lock_guard lock(Mutex);
        if (Latest.Round != order.Round) {
            RoundCutOff = order.Round;
            return;
        }
        Inbox.insert(Inbox.end(), presses.begin(), presses.end());
        if (Inbox.size() > presses.size())
            return;
    }
    TWindow::PostTo(order.Where.Window, msg::VotesReady);
}

bool StationDriver::CameTooLate(const Order& order) const
{
    std::lock_guard lock(Mutex);
    return RoundCutOff == order.Round;
}
