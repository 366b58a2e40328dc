#pragma once
// Votes without keypads: typed on the keyboard, or made up. Both stand in for every active port.

#include "app/polling/keypads/keypad_driver.h"
#include "platform/window/alarm.h"

#include <functional>
#include <random>

class HandDriver : public KeypadDriver
{
public:
    void SetKeypads(std::vector<KeypadId> keypads) override; // it answers for them in turn
    void Open(const KeySet& keys, Listening to) override;
    void Close() override;
    bool IsConnected() const override { return true; }
    std::vector<KeyPress> Take() override;

protected:
    void Press(size_t index, int key);
    std::vector<size_t> Silent() const; // who has not answered

    std::vector<KeypadId> Keypads;
    KeySet Keys; // none while it is closed

private:
    std::vector<bool> Answered;
    std::vector<KeyPress> Inbox;
};

class KeyboardDriver : public HandDriver
{
public:
    void Open(const KeySet& keys, Listening to) override;
    // The vote of the next participant who has none; when all have one, it begins again with the first.
    bool SendDigit(int key, int repeats);

private:
    size_t Again = 0;
};

class SimulationDriver : public HandDriver
{
public:
    enum Command
    {
        One = 1,
        Tenth,
        HalfOfMissing,
        AllMissing,
        EverybodyAnew,
        Trickle // once more stops it
    };

    explicit SimulationDriver(std::function<void()> answered); // called for answers that come by themselves
    void Close() override;
    void SendCommand(int command);

private:
    void Answer(std::vector<size_t> from, size_t count);
    void Drip();

    std::function<void()> Tell;
    std::minstd_rand Random{std::random_device{}()};
    bool Trickles = false;
    TAlarm NextDrop{[this] { Drip(); }};
};
