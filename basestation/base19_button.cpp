#include "basestation/base19_button.h"

#include "platform/host/clock.h"

#include <algorithm>
#include <utility>

// In milliseconds.
static constexpr int EchoWait = 200;
static constexpr int PromptWait = 30; // a station that is there, and not busy, takes less
static constexpr int FlagsWait = 500;
static constexpr int FirstKeyWait = 1000, NextKeyWait = 200, AllKeysWait = 1000;
static constexpr int ProgramWait = 2000;
static constexpr int CallTime = 100; // after which a cycle is left to the next call

static constexpr int TeacherRemote = 0;
static constexpr int EndOfKeys = 0xFF;
static constexpr size_t MaxKeys = 255;
static constexpr int LateBytes = 512; // more than the line carries while a call waits

bool Base19Button::InitComPort(int port)
{
    PortNumber = port;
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
    InStep = Silent = false;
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

// What has arrived counts even when this machine was too busy to look for it in time.
std::optional<uint8_t> Base19Button::ReadBefore(int64_t end)
{
    return Port.ReadByte(std::max<int64_t>(end - host::Milliseconds(), 0));
}

bool Base19Button::Send(std::initializer_list<int> bytes)
{
    const std::vector<uint8_t> data(bytes.begin(), bytes.end());
    return Port.Write(data.data(), data.size());
}

bool Base19Button::Exchange(char command, const std::function<bool()>& rest, int tries)
{
    // Whoever polls a station that fell silent has other work, too: until it is heard again it gets one short chance.
    Silent = Silent && Port.InputCount() == 0;
    const int wait = Silent ? PromptWait : EchoWait;
    for (tries = Silent ? 1 : tries; tries > 0; --tries) {
        if (!Call(command, wait))
            InStep = false;
        else if (rest())
            return true;
        Port.Clear(); // what the station has not taken by now must not reach it later
    }
    return false;
}

// Sends a command and waits for its echo. Other bytes are noise, or belong to an exchange that was given up.
bool Base19Button::Call(char command, int wait)
{
    Port.ClearInput();
    Silent = true;
    const int64_t end = host::Milliseconds() + wait;
    if (!Send({command}))
        return false;
    // What has come in time is still read afterwards; a device that never stops sending is not.
    for (int late = 0; late<LateBytes; late += host::Milliseconds()> end) {
        const auto byte = ReadBefore(end);
        if (!byte)
            break;
        Silent = false;
        if (*byte == command - 'a' + 'A')
            return true;
    }
    return false;
}

bool Base19Button::Command(char command, int argument)
{
    return Exchange(command, [&] { return Send({argument}); });
}

char Base19Button::Status(bool quick)
{
    Silent = false; // who asks this wants to know
    std::optional<uint8_t> status;
    const auto read = [&] {
        status = Port.ReadByte(EchoWait);
        return status.has_value();
    };
    InStep = Exchange('s', read, quick ? 1 : Tries);
    return status.value_or(NoStation);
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
    return Exchange('p', [&] {
        const auto result = Send({0xAA, remote}) ? Port.ReadByte(ProgramWait) : std::nullopt;
        InStep = InStep && result;
        return result == 0;
    });
}

bool Base19Button::GetArray(int remote, std::vector<uint8_t>& keys)
{
    if (Exchange('b', [&] { return AskForKeys(remote) && ReadKeys(keys); }))
        return true;
    keys.clear();
    return false;
}

// When an echo was lost or late, the station may have taken the repeated command for the number of a remote. This
// number completes the request then, and the keys of that other remote come before the last byte was sent.
bool Base19Button::AskForKeys(int remote)
{
    if (InStep)
        return Send({remote, 0});
    return Send({remote}) && !Port.ReadByte(PromptWait) && Send({0});
}

// A list that breaks off, ends on 0 or holds what is no key, is none.
bool Base19Button::ReadKeys(std::vector<uint8_t>& keys)
{
    keys.clear();
    auto byte = Port.ReadByte(FirstKeyWait);
    const int64_t end = host::Milliseconds() + AllKeysWait;
    while (byte && *byte > 0 && *byte <= LastKey && keys.size() < MaxKeys && host::Milliseconds() < end) {
        keys.push_back(*byte);
        byte = Port.ReadByte(NextKeyWait);
    }
    InStep = byte == EndOfKeys || byte == 0;
    return byte == EndOfKeys && !keys.empty();
}

// The station answers with one bit for each remote. What is wrong in them comes out when the remote is asked.
bool Base19Button::AskWhoAnswered(QueryType type, int remotes)
{
    if (remotes == StoredNumber)
        remotes = Remotes;
    if (!(type == QueryType::SingleKey ? SetToSingleButtonQueryMode(remotes) : SetToQueryMode(remotes)))
        return false;

    const int64_t end = host::Milliseconds() + FlagsWait;
    const int count = std::min(remotes, AllRemotes);
    for (int first = 0; first < std::max(count, 1); first += 8) {
        const auto flags = ReadBefore(end);
        if (!flags) {
            InStep = false;
            break;
        }
        for (int remote = first; remote < std::min(first + 8, count); ++remote)
            if ((*flags >> (remote - first) & 1) &&
                std::ranges::find(Pending, remote, &Waiting::Remote) == Pending.end())
                Pending.push_back({remote});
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
    const int remote = Pending.front().Remote;
    RESP_DATA answer;
    const bool answered = GetArray(remote, answer.Keys);
    const bool followed = InStep;
    // Switched off, a remote would lose its answer to a moment's trouble on the line. The next cycle asks once more.
    if (!followed && !std::exchange(Pending.front().AskedInVain, true))
        return false;
    Pending.pop_front();
    if (answered)
        take(remote, answer);
    else
        RemoteOff(remote);
    return followed;
}

bool Base19Button::CheckForResponses(QueryType type, int remotes)
{
    const int64_t end = host::Milliseconds() + CallTime;
    Teacher.Keys.clear();
    const bool goesOn = std::exchange(InCycle, false) && !Pending.empty();
    if (!goesOn && !AskWhoAnswered(type, remotes))
        return false;

    const auto take = [&](int remote, RESP_DATA& answer) {
        Answers.QuePutNum(remote, std::move(answer));
        if (AutoOff)
            Dismiss(remote);
    };
    while (!Pending.empty() && Pending.front().Remote != TeacherRemote && Answers.HasRoom()) {
        // A random one comes next, so that low numbers have no advantage.
        if (Pending.size() > 1)
            std::swap(Pending.front(), Pending[1 + Random() % (Pending.size() - 1)]);
        if (Pending.front().Remote == TeacherRemote)
            break;
        if (!ServeNext(take))
            return false;
        InCycle = host::Milliseconds() >= end;
        if (InCycle)
            return false;
    }
    if (Pending.empty() || Pending.front().Remote != TeacherRemote)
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
    std::erase_if(Pending, [](const Waiting& waiting) { return waiting.Remote == TeacherRemote; });
    while (!Pending.empty() && ServeNext(take)) {
    }
    return true;
}
