#pragma once

#include "basestation/response_line.h"
#include "platform/host/serial.h"

#include <deque>
#include <functional>
#include <initializer_list>
#include <optional>
#include <random>
#include <vector>

enum class QueryType
{
    SingleKey = 0,
    MultiKey = 1
};

enum class BASE_TYPE
{
    Buttons19 = 1
};

// The base station of the 19-button remotes, on a serial line. Remote 0 is the teacher's.
//
// Every command is a letter that the station repeats in upper case before it takes the rest. All functions wait for the
// station, up to three tries of some hundred milliseconds, and say what came of it. While a station is silent they wait
// for a moment only, so that a window can poll it.
class Base19Button
{
public:
    static constexpr int AllRemotes = 255;
    static constexpr int StoredNumber = -1; // of remotes

    Base19Button() = default;
    ~Base19Button() { DeInitComPort(); }

    bool InitComPort(int port); // opens it, and closes it again when no station answers
    bool InitComPort();         // the first of COM1 to COM9 with a station
    void SetComPortHandle(int handle);
    void DeInitComPort();
    bool Initialized() const { return Port.IsOpen(); }
    int GetComPort() const { return PortNumber; }
    int GetComPortHandle() const { return Port.NativeHandle(); }
    void ClearSerialQueue() { Port.Clear(); }
    void ClearRemoteQueue(); // forgets every answer, and who has one to give

    static constexpr char NoStation = '\xFF';
    char Status(bool quick); // what the station sends, or NoStation; quick: one try
    bool RemoteOff(int remote);
    bool AllRemotesOff() { return RemoteOff(AllRemotes); }
    bool TurnOnRedLight(int remote);
    bool TurnOnGreenLight(int remote);
    bool FlashAllLights(int remote);
    bool ProgramRemote(int remote);
    bool SetToQueryMode(int remotes);
    bool SetToSingleButtonQueryMode(int remotes);
    bool GetArray(int remote, std::vector<uint8_t>& keys); // the keys that a remote has sent, never none

    // Asks who has answered, and takes the answers into the response line. True when the teacher has answered, too.
    // When there are many, the next calls take the rest: none lasts much longer than a tenth of a second.
    bool CheckForResponses(QueryType type, int remotes = StoredNumber);
    // Takes answers given too early, one from each remote, all in one call. True when there were any.
    bool CheckPenalty(int remotes = StoredNumber);

    CResponseLine& Responses() { return Answers; }
    const RESP_DATA& GetTeacherResponse() const { return Teacher; }

    void SetNumberOfRemotes(int remotes) { Remotes = remotes; }
    // After its answer was taken, a remote is switched off or, with the second switch, flashes.
    void SetAutoOff(bool on) { AutoOff = on; }
    bool GetAutoOff() const { return AutoOff; }
    void SetAutoOffFlash(bool on) { AutoOffFlash = on; }
    bool GetAutoOffFlash() const { return AutoOffFlash; }
    BASE_TYPE GetType() const { return BASE_TYPE::Buttons19; }

private:
    using Take = std::function<void(int remote, RESP_DATA& answer)>;
    static constexpr int Tries = 3;
    struct Waiting
    {
        int Remote;
        bool AskedInVain = false;
    };

    bool Exchange(char command, const std::function<bool()>& rest, int tries = Tries);
    bool Call(char command, int wait);
    bool Command(char command, int argument);
    bool Send(std::initializer_list<int> bytes);
    std::optional<uint8_t> ReadBefore(int64_t end);
    bool AskForKeys(int remote);
    bool ReadKeys(std::vector<uint8_t>& keys);

    bool AskWhoAnswered(QueryType type, int remotes);
    bool ServeNext(const Take& take);
    void Dismiss(int remote);

    TSerialPort Port;
    int PortNumber = 1;
    bool InStep = false; // the station is known to wait for a command
    bool Silent = false; // nothing has come after the last command
    int Remotes = 0;
    bool AutoOff = false, AutoOffFlash = false;

    std::deque<Waiting> Pending; // the remotes that have an answer to give
    bool InCycle = false;        // the last call left some of them for the next one
    std::minstd_rand Random{std::random_device{}()};
    CResponseLine Answers;
    RESP_DATA Teacher;
};
