#pragma once
// The base station. A call to it can last seconds, so a thread of its own makes them all; the window leaves orders and
// takes answers, and waits for that thread only when the program ends.

#include "app/polling/keypads/keypad_driver.h"
#include "platform/window/message.h"

#include <condition_variable>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <thread>

namespace host {
class Object;
}

class StationDriver : public KeypadDriver
{
public:
    struct Setup
    {
        int Port = 1; // COM1
        int LowestAddress = 1, HighestAddress = 1;
        TWindowHandle Window = {}; // is posted msg::VotesReady
    };

    ~StationDriver() override;
    void SetUp(const Setup& setup) { Next = setup; } // for the next `Open`

    void SetKeypads(std::vector<KeypadId> keypads) override; // the others get the red light
    void PassOn(KeypadId keypad) override;
    void Open(const KeySet& keys, Listening to) override;
    void Close() override;
    bool IsConnected() const override;
    std::vector<KeyPress> Take() override;
    void CallLast() override;
    bool HasAll() const override;

private:
    struct Order
    {
        Setup Where;
        KeySet Keys;
        Listening To = Listening::Answers;
        bool Listen = false;
        int Round = 0;
    };

    enum class Call
    {
        None,
        New, // the thread has not seen it yet
        Heard,
        Unanswered
    };

    void Give(Order order);

    // The station's thread.
    void Run();
    bool Rest(int milliseconds, int round); // false when another order has come
    bool RestUntilCalled(int milliseconds, int round);
    void Listen(host::Object& station, const Order& order);
    bool Connect(host::Object& station, const Order& order);
    bool Wipe(host::Object& station, const Order& order);
    void Disconnect(host::Object& station, const Order& order);
    std::vector<int> Fetch(host::Object& station, const Order& order); // the remotes that have answered
    bool IsTaken(int remote, int key, const Order& order);
    void Deliver(const std::vector<KeyPress>& presses, const Order& order);
    bool CameTooLate(const Order& order) const; // what was delivered last
    void ShowWhoCounts(host::Object& station, const Order& order);
    bool Light(host::Object& station, bool green, int remote); // whether the station has heard it
    bool Counts(KeypadId keypad) const;
    bool HearsCall(); // once
    void Report(int round, bool connected, bool hasAll);

    int OpenPort = 0;
    int64_t LastLit = 0; // host::Milliseconds
    bool Dark = true;    // no light burns
    // Of this round, and whether their keypad's light is green. After trouble it is not known.
    std::map<int, std::optional<bool>> Voters;
    std::optional<int> First; // of this round

    Setup Next;
    std::thread Thread;

    mutable std::mutex Mutex; // for all that follows
    std::condition_variable Wake;
    Order Latest;
    bool Ending = false;
    bool Connected = false;
    std::vector<KeyPress> Inbox;
    std::set<KeypadId> Counted;
    std::set<KeypadId> PassedOn; // what they said was their former holders'
    Call LastCall = Call::None;
    int RoundCutOff = 0; // the last one that ended before all its answers were taken
};
