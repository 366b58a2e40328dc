#include "basestation/base19_button.h"

#include "platform/host/clock.h"

#include <algorithm>
#include <utility>

// In milliseconds.
static constexpr int EchoWait = 200;
static constexpr int FlagsWait = 500;
static constexpr int FirstKeyWait = 1000, NextKeyWait = 200, AllKeysWait = 1000;
static constexpr int ProgramWait = 2000;

static constexpr int Tries = 3;
static constexpr int TeacherRemote = 0;
static constexpr int NoRemote = 254; // beyond the last one; means nothing as a command either
static constexpr int EndOfKeys = 0xFF;
static constexpr size_t MaxKeys = 255;

bool Base19Button::InitComPort(int port)
{
    PortNumber = port;
    InStep = false;
    if (!Port.Open(port))
        return false;
    if (Status(false) == NoStation)
        Port.Close();
    return Port.IsOpen();
}

bool Base19Button::InitComPort()
{
    for (int port = 1; port <= 9; ++port)
        if (InitComPort(port))
            return true;
    return false;
}

void Base19Button::SetComPortHandle(int handle)
{
    Port.Adopt(handle);
    InStep = false;
    ClearSerialQueue();
}

void Base19Button::DeInitComPort()
{
    Port.Close();
}

void Base19Button::ClearRemoteQueue()
{
    Pending.clear();
    Answers.QueFlush();
}

std::optional<uint8_t> Base19Button::ReadBefore(int64_t end)
{
    const int64_t left = end - host::Milliseconds();
    return left > 0 ? Port.ReadByte(left) : std::nullopt;
}

bool Base19Button::Send(std::initializer_list<int> bytes)
{
    const std::vector<uint8_t> data(bytes.begin(), bytes.end());
    return Port.Write(data.data(), data.size());
}

// Sends a command and waits for its echo. Other bytes are noise, or belong to an exchange that was given up.
bool Base19Button::Call(char command)
{
    if (InStep) {
        Port.ClearInput();
    } else {
        // The station may still wait for the rest of a command, which is two bytes at most.
        Port.Clear();
        Send({NoRemote, NoRemote});
    }
    InStep = false;

    const int64_t end = host::Milliseconds() + EchoWait;
    if (!Send({command}))
        return false;
    while (const auto byte = ReadBefore(end))
        if (*byte == command - 'a' + 'A')
            return true;
    return false;
}

bool Base19Button::Exchange(char command, const std::function<bool()>& rest)
{
    for (int tries = 0; tries < Tries; ++tries) {
        // After an exchange that broke off, an echo may be a late one: its status tells that the station is done.
        if (!InStep)
            Status(true);
        if (InStep && Call(command) && rest()) {
            InStep = true;
            return true;
        }
    }
    return false;
}

bool Base19Button::Command(char command, int argument)
{
    return Exchange(command, [&] { return Send({argument}); });
}

char Base19Button::Status(bool quick)
{
    for (int tries = quick ? 1 : Tries; tries > 0; --tries) {
        if (!Call('s'))
            continue;
        if (const auto status = Port.ReadByte(EchoWait)) {
            InStep = true;
            return *status;
        }
    }
    return NoStation;
}

bool Base19Button::RemoteOff(int remote)
{
    return Command('k', remote);
}

bool Base19Button::TurnOnRedLight(int remote)
{
    return Command('r', remote);
}

bool Base19Button::TurnOnGreenLight(int remote)
{
    return Command('g', remote);
}

bool Base19Button::FlashAllLights(int remote)
{
    return Command('f', remote);
}

bool Base19Button::SetToQueryMode(int remotes)
{
    Remotes = remotes;
    return Command('q', remotes - 1);
}

bool Base19Button::SetToSingleButtonQueryMode(int remotes)
{
    Remotes = remotes;
    return Command('o', remotes - 1);
}

bool Base19Button::ProgramRemote(int remote)
{
    return Exchange('p', [&] { return Send({0xAA, remote}) && Port.ReadByte(ProgramWait) == 0; });
}

bool Base19Button::GetArray(int remote, std::vector<uint8_t>& keys)
{
    if (Exchange('b', [&] { return Send({remote, 0}) && ReadKeys(keys); }))
        return true;
    keys.clear();
    return false;
}

// A list that breaks off, or holds what is no key, is none.
bool Base19Button::ReadKeys(std::vector<uint8_t>& keys)
{
    keys.clear();
    auto byte = Port.ReadByte(FirstKeyWait);
    const int64_t end = host::Milliseconds() + AllKeysWait;
    while (byte && *byte > 0 && *byte <= LastKey && keys.size() < MaxKeys && host::Milliseconds() < end) {
        keys.push_back(*byte);
        byte = Port.ReadByte(NextKeyWait);
    }
    InStep = byte == EndOfKeys;
    return InStep && !keys.empty();
}

// The station answers with one bit for each remote. What is wrong in them comes out when the remote is asked.
bool Base19Button::AskWhoAnswered(QueryType type, int remotes)
{
    if (remotes == StoredNumber)
        remotes = Remotes;
    if (!(type == QueryType::SingleKey ? SetToSingleButtonQueryMode(remotes) : SetToQueryMode(remotes)))
        return false;

    const int64_t end = host::Milliseconds() + FlagsWait;
    const int count = std::min(remotes, NoRemote);
    for (int first = 0; first < std::max(count, 1); first += 8) {
        const auto flags = ReadBefore(end);
        if (!flags) {
            InStep = false;
            break;
        }
        for (int remote = first; remote < std::min(first + 8, count); ++remote)
            if ((*flags >> (remote - first) & 1) && std::ranges::find(Pending, remote) == Pending.end())
                Pending.push_back(remote);
    }
    return true;
}

void Base19Button::Dismiss(int remote)
{
    if (AutoOffFlash)
        FlashAllLights(remote);
    else
        RemoteOff(remote);
}

// False when the station did not follow. The cycle ends then: its caller waits for one such remote, not for all.
bool Base19Button::ServeNext(const Take& take)
{
    const int remote = Pending.front();
    RESP_DATA answer;
    if (GetArray(remote, answer.Keys)) {
        Pending.pop_front();
        take(remote, answer);
        return true;
    }
    const bool followed = InStep;
    if (!RemoteOff(remote))
        return false;
    Pending.pop_front();
    return followed;
}

bool Base19Button::CheckForResponses(QueryType type, int remotes)
{
    Teacher.Keys.clear();
    if (!AskWhoAnswered(type, remotes))
        return false;

    const auto take = [&](int remote, RESP_DATA& answer) {
        Answers.QuePutNum(remote, std::move(answer));
        if (AutoOff)
            Dismiss(remote);
    };
    while (!Pending.empty() && Pending.front() != TeacherRemote && Answers.HasRoom()) {
        // A random one comes next, so that low numbers have no advantage.
        if (Pending.size() > 1)
            std::swap(Pending.front(), Pending[1 + Random() % (Pending.size() - 1)]);
        if (Pending.front() != TeacherRemote && !ServeNext(take))
            return false;
    }
    if (Pending.empty() || Pending.front() != TeacherRemote)
        return false;

    Pending.pop_front();
    GetArray(TeacherRemote, Teacher.Keys);
    Teacher.Time = ResponseTime();
    if (AutoOff)
        Dismiss(TeacherRemote);
    return !Teacher.Keys.empty();
}

bool Base19Button::CheckPenalty(int remotes)
{
    if (!AskWhoAnswered(QueryType::SingleKey, remotes) || Pending.empty())
        return false;

    const auto take = [&](int remote, RESP_DATA& answer) {
        answer.Time = ResponseTime();
        if (!Answers.QueFind(remote))
            Answers.PenaltyPut(remote, std::move(answer));
        Dismiss(remote);
    };
    std::erase(Pending, TeacherRemote);
    while (!Pending.empty() && ServeNext(take)) {
    }
    return true;
}
