#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>

// A serial line of the machine: 9600 baud, 8 data bits, no parity, 1 stop bit; it sends while CTS allows it.
//
// One thread reads and writes. A second one may wait for input, and is let go by EndWait before the port is closed.
class TSerialPort
{
public:
    enum class Event
    {
        Input,
        TimeOut,
        Ended, // by EndWait
        Lost   // the port is closed, or its device has gone
    };

    TSerialPort();
    TSerialPort(const TSerialPort&) = delete;
    TSerialPort& operator=(const TSerialPort&) = delete;
    ~TSerialPort();

    // Opens COM1 to COM9, for this process alone. The section [Ports] of the machine's settings names their devices
    // (COM3=/dev/ttyUSB0); without it they are /dev/ttyS0 to /dev/ttyS8.
    bool Open(int number);
    // Uses a line that someone else has opened and set up, and will close.
    void Adopt(int handle);
    void Close();

    bool IsOpen() const { return Handle >= 0; }
    int NativeHandle() const { return Handle; }

    // Waits for input without taking it.
    Event WaitForInput(int milliseconds);
    // From any thread: ends the WaitForInput that goes on, or else the next one.
    void EndWait();

    int InputCount() const;
    size_t Read(void* to, size_t size); // what has arrived; never waits
    std::optional<uint8_t> ReadByte(int milliseconds);
    bool Write(const void* from, size_t size, int milliseconds = 200);

    void ClearInput();
    void Clear(); // drops what waits to be sent, too

    void SetDtr(bool on);
    void SetRts(bool on);

private:
    int Handle = -1;
    bool Owned = false;
    int Wake = -1;
    int64_t OutputEnd = 0; // when the line has had the time to send all that was written
};
