#include "app/polling/keypads/hand_drivers.h"

#include <algorithm>
#include <numeric>
#include <utility>

namespace {
constexpr int DropTime = 100; // milliseconds
}

void HandDriver::SetKeypads(std::vector<KeypadId> keypads)
{
    std::vector<bool> answered(keypads.size());
    for (size_t i = 0; i < Keypads.size(); ++i)
        if (const auto kept = Answered[i] ? std::ranges::find(keypads, Keypads[i]) : keypads.end();
            kept != keypads.end())
            answered[size_t(kept - keypads.begin())] = true;
    Keypads = std::move(keypads);
    Answered = std::move(answered);
}

void HandDriver::Open(const KeySet& keys, Listening to)
{
    Close();
    Keys = to == Listening::Answers ? keys : ~KeySet();
}

void HandDriver::Close()
{
    Keys.reset();
    Answered.assign(Keypads.size(), false);
    Inbox.clear();
}

std::vector<KeyPress> HandDriver::Take()
{
    return std::exchange(Inbox, {});
}

void HandDriver::Press(size_t index, int key)
{
    Answered[index] = true;
    Inbox.push_back({Keypads[index].Port, Keypads[index].Address, int16_t(key)});
}

std::vector<size_t> HandDriver::Silent() const
{
    std::vector<size_t> silent;
    for (size_t index = 0; index < Answered.size(); ++index)
        if (!Answered[index])
            silent.push_back(index);
    return silent;
}

void KeyboardDriver::Open(const KeySet& keys, Listening to)
{
    HandDriver::Open(keys, to);
    Again = 0;
}

bool KeyboardDriver::SendDigit(int key, int repeats)
{
    if (key < 0 || key >= int(Keys.size()) || !Keys[size_t(key)] || Keypads.empty())
        return false;
    const std::vector<size_t> silent = Silent();
    for (size_t turn = 0; turn < size_t(std::max(repeats, 1)); ++turn)
        Press(turn < silent.size() ? silent[turn] : Again++ % Keypads.size(), key);
    return true;
}

SimulationDriver::SimulationDriver(std::function<void()> answered) : Tell(std::move(answered)) {}

void SimulationDriver::Close()
{
    HandDriver::Close();
    Trickles = false;
    NextDrop.Clear();
}

void SimulationDriver::SendCommand(int command)
{
    const std::vector<size_t> silent = Silent();
    std::vector<size_t> everybody(Keypads.size());
    std::iota(everybody.begin(), everybody.end(), 0);
    switch (command) {
    case One:
        return Answer(silent.empty() ? everybody : silent, 1);
    case Tenth:
        return Answer(silent, (everybody.size() + 9) / 10);
    case HalfOfMissing:
        return Answer(silent, (silent.size() + 1) / 2);
    case AllMissing:
        return Answer(silent, silent.size());
    case EverybodyAnew:
        return Answer(everybody, everybody.size());
    case Trickle:
        Trickles = !Trickles;
        return Trickles ? NextDrop.Set(DropTime) : NextDrop.Clear();
    }
}

void SimulationDriver::Answer(std::vector<size_t> from, size_t count)
{
    std::vector<int> keys;
    for (size_t key = 0; key < Keys.size(); ++key)
        if (Keys[key])
            keys.push_back(int(key));
    if (keys.empty())
        return;
    std::ranges::shuffle(from, Random);
    from.resize(std::min(count, from.size()));
    for (size_t index : from)
        Press(index, keys[Random() % keys.size()]);
}

void SimulationDriver::Drip()
{
    Answer(Silent(), 1);
    Trickles = !Silent().empty();
    if (Trickles)
        NextDrop.Set(DropTime);
    Tell();
}
