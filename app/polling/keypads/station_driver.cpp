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
constexpr int QueryPause = 250, ConnectPause = 500;
constexpr int Linger = 2000; // the port stays open for the next screen
constexpr int Glance = 300;  // the least that a light burns, as the last vote may bring the next screen

constexpr int NoKey = -1;

bool IsThere(host::Object& station)
{
    constexpr int NoStation = '\xFF';
    return station.Call<int>("Status", true) != NoStation;
}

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

// Who answers after the last call. A query names each remote once, and goes on over several fetches; one may have begun
// before the call. So all has come when a remote answers for the third time, or when nobody does, twice in a row.
class LastQuery
{
public:
    bool EndsWith(const std::vector<int>& remotes)
    {
        Silent = remotes.empty() ? Silent + 1 : 0;
        bool thrice = false;
        for (int remote : remotes)
            thrice |= ++Times[remote] == 3;
        return thrice || Silent == 2;
    }

private:
    std::map<int, int> Times;
    int Silent = 0;
};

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

void StationDriver::SetKeypads(std::vector<KeypadId> keypads)
{
    std::lock_guard lock(Mutex);
    Counted = {keypads.begin(), keypads.end()};
}

void StationDriver::PassOn(KeypadId keypad)
{
    std::lock_guard lock(Mutex);
    PassedOn.insert(keypad);
}

void StationDriver::Open(const KeySet& keys, Listening to)
{
    Give({.Where = Next, .Keys = keys, .To = to, .Listen = true});
    if (!Thread.joinable())
        Thread = std::thread([this] { Run(); });
}

void StationDriver::Close()
{
    Give({.Where = Next});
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
        PassedOn.clear();
        Connected = false;
        LastCall = Call::None;
    }
    Wake.notify_one();
}

bool StationDriver::IsConnected() const
{
    std::lock_guard lock(Mutex);
    return Connected && LastCall != Call::Unanswered;
}

std::vector<KeyPress> StationDriver::Take()
{
    std::lock_guard lock(Mutex);
    return std::exchange(Inbox, {});
}

void StationDriver::CallLast()
{
    {
        std::lock_guard lock(Mutex);
        if (!Latest.Listen)
            return;
        LastCall = Call::New;
    }
    Wake.notify_one();
}

bool StationDriver::HasAll() const
{
    std::lock_guard lock(Mutex);
    return LastCall == Call::None || LastCall == Call::Unanswered;
}

void StationDriver::Run()
{
    const std::shared_ptr<host::Object> station = host::CreateObject(StationClass);
    if (!station)
        return;
    Order order;
    for (;;) {
        std::unique_lock lock(Mutex);
        Wake.wait(lock, [&] { return Ending || Latest.Round != order.Round; });
        if (Ending)
            break;
        order = Latest;
        lock.unlock();

        if (order.Listen)
            Listen(*station, order);
        else if (Rest(Linger, order.Round))
            for (Disconnect(*station, order); !Dark && Rest(ConnectPause, order.Round);)
                Disconnect(*station, order); // the plug was out
    }
    Disconnect(*station, order);
}

bool StationDriver::Rest(int milliseconds, int round)
{
    std::unique_lock lock(Mutex);
    return !Wake.wait_for(lock, std::chrono::milliseconds(milliseconds),
                          [&] { return Ending || Latest.Round != round; });
}

bool StationDriver::RestUntilCalled(int milliseconds, int round)
{
    std::unique_lock lock(Mutex);
    const auto isOver = [&] { return Ending || Latest.Round != round; };
    Wake.wait_for(lock, std::chrono::milliseconds(milliseconds), [&] { return isOver() || LastCall == Call::New; });
    return !isOver();
}

void StationDriver::Listen(host::Object& station, const Order& order)
{
    if (OpenPort && OpenPort != order.Where.Port)
        Disconnect(station, order);
    if (!Rest(int(std::max<int64_t>(LastLit + Glance - host::Milliseconds(), 0)), order.Round))
        return;
    std::optional<LastQuery> last;
    const auto hearCall = [&] {
        if (HearsCall())
            last.emplace();
    };
    for (hearCall(); !Wipe(station, order); hearCall()) {
        Report(order.Round, false, false);
        if (!RestUntilCalled(ConnectPause, order.Round))
            return;
    }
    Voters.clear();
    First.reset();
    Report(order.Round, true, false);

    // A call fetches only some of the answers, so the next one follows at once.
    for (int pause = 0; RestUntilCalled(pause, order.Round);) {
        hearCall();
        const std::vector<int> remotes = Fetch(station, order);
        // An adapter that was pulled out comes back as a new device. The station keeps its answers meanwhile.
        const bool connected = !remotes.empty() || Connect(station, order);
        if (connected)
            ShowWhoCounts(station, order);
        const bool hasAll = last && connected && last->EndsWith(remotes);
        if (hasAll)
            last.reset();
        Report(order.Round, connected, hasAll);
        pause = !connected ? ConnectPause : remotes.empty() && !last ? QueryPause : 0;
    }
}

bool StationDriver::Connect(host::Object& station, const Order& order)
{
    if (OpenPort && IsThere(station))
        return true;
    for (auto& [remote, green] : Voters)
        green.reset(); // a station without power loses its lights
    OpenPort = station.Call<bool>("InitComPortTryFirst", order.Where.Port) ? order.Where.Port : 0;
    return OpenPort;
}

// The lights and the keys of the last screen go. The station has heard of it only when it answers afterwards.
bool StationDriver::Wipe(host::Object& station, const Order& order)
{
    if (!Connect(station, order))
        return false;
    station.Call("ClearSerialQueue");
    station.Call("SetNumberOfRemotes", order.Where.HighestAddress + 1);
    const bool off = station.Call<bool>("AllRemotesOff");
    station.Call("ClearRemoteQueue");
    Dark = off && IsThere(station);
    return Dark;
}

std::vector<int> StationDriver::Fetch(host::Object& station, const Order& order)
{
    if (!OpenPort)
        return {};
    station.Call("DoSingleKeyQuery");
    std::vector<int> remotes, refused;
    std::vector<KeyPress> presses;
    for (int remote; (remote = station.Call<int>("PeekFrontRemote")) >= 0; station.Call("RemoveFrontRemote")) {
        if (remote < std::max(order.Where.LowestAddress, 1) || remote > order.Where.HighestAddress)
            continue;
        remotes.push_back(remote);
        const int key = KeyOf(station, remote, order.Keys);
        if (IsTaken(remote, key, order))
            presses.push_back({int16_t(order.Where.Port), int16_t(remote), int16_t(key)});
        else
            refused.push_back(remote);
    }
    if (!presses.empty())
        Deliver(presses, order);
    for (const KeyPress& press : presses)
        Voters[press.Address].reset(); // each press is answered
    for (int remote : refused)
        if (!Light(station, false, remote))
            break;
    return remotes;
}

bool StationDriver::IsTaken(int remote, int key, const Order& order)
{
    if (order.To == Listening::FirstKeypad) {
        if (!First && Counts({int16_t(order.Where.Port), int16_t(remote)}))
            First = remote;
        return remote == First;
    }
    return order.To == Listening::EveryKey || (key != NoKey && order.Keys[size_t(key)]);
}

// A vote that counts gets its light, also when it has ended the round, or the station did not hear of it at first.
// Keypads join the roster while people vote.
void StationDriver::ShowWhoCounts(host::Object& station, const Order& order)
{
    for (auto& [remote, green] : Voters) {
        const bool counts = Counts({int16_t(order.Where.Port), int16_t(remote)});
        if (green == counts)
            continue;
        if (CameTooLate(order) || !Light(station, counts, remote))
            return;
        green = counts;
    }
}

bool StationDriver::Light(host::Object& station, bool green, int remote)
{
    Dark = false;
    const bool answered = station.Call<bool>(green ? "TurnOnGreenLight" : "TurnOnRedLight", remote);
    LastLit = host::Milliseconds();
    return answered;
}

void StationDriver::Disconnect(host::Object& station, const Order& order)
{
    if (OpenPort || !Dark)
        Wipe(station, order);
    if (std::exchange(OpenPort, 0))
        station.Call("CloseComPort");
}

bool StationDriver::HearsCall()
{
    std::lock_guard lock(Mutex);
    const bool isNew = LastCall == Call::New;
    if (isNew)
        LastCall = Call::Heard;
    return isNew;
}

void StationDriver::Report(int round, bool connected, bool hasAll)
{
    std::lock_guard lock(Mutex);
    if (Latest.Round != round)
        return;
    Connected = connected;
    if (LastCall == Call::New)
        return; // this tells of the time before it
    if (hasAll)
        LastCall = Call::None;
    else if (!connected && LastCall == Call::Heard)
        LastCall = Call::Unanswered;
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
        for (const KeyPress& press : presses)
            PassedOn.erase(press.Keypad());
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

bool StationDriver::Counts(KeypadId keypad) const
{
    std::lock_guard lock(Mutex);
    return Counted.contains(keypad) && !PassedOn.contains(keypad);
}
