#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <functional>
#include <mutex>
#include <optional>
#include <string>

namespace simulated {

// The far end of a serial line, for a device that is simulated: a pseudo-terminal that carries bytes at the pace of a
// real line, and loses, changes or delays them on request. A program opens the near end as any other port.
class SerialLine
{
public:
    enum class Pace
    {
        Baud9600,
        AtOnce
    };
    // What arrives when a byte is sent: the byte, another one, several, none. It may sleep: a line has one order.
    using Disturbance = std::function<std::string(char byte)>;

    explicit SerialLine(Pace pace);
    SerialLine(const SerialLine&) = delete;
    ~SerialLine(); // to the program, its adapter is gone

    void ConnectTo(int port) const; // makes it the COM port of the machine's settings
    std::string Device() const { return Name; }

    // For the device's thread. Receive answers nothing when the time is over (-1: never), or after Stop.
    std::optional<uint8_t> Receive(int milliseconds = -1);
    bool Send(uint8_t byte); // whether it arrived as it was sent, and in time
    void Stop();

    void Disturb(Disturbance toProgram, Disturbance toDevice);
    void PullPlug() { Disturb(LoseAll, LoseAll); }
    void Mend() { Disturb({}, {}); }
    int BytesCarried() const { return Carried; }

private:
    using Clock = std::chrono::steady_clock;

    static std::string LoseAll(char) { return {}; }
    std::string Carry(char byte, const Disturbance& disturbance);
    void TakeTime();

    std::string Name;
    int DeviceEnd, ProgramEnd, Wake;
    const Clock::duration ByteTime;
    Clock::time_point Free;
    std::string Arrived;
    std::atomic<int> Carried = 0;

    std::mutex Mutex;
    Disturbance ToProgram, ToDevice;
};

} // namespace simulated
