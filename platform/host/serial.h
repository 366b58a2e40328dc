#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>

// A serial line of the machine: 9600 baud, 8 data bits, no parity, 1 stop bit; it sends while CTS allows it.
class TSerialPort
{
public:
    TSerialPort() = default;
    TSerialPort(const TSerialPort&) = delete;
    TSerialPort& operator=(const TSerialPort&) = delete;
    ~TSerialPort() { Close(); }

    // Opens COM1 to COM9, for this process alone. The section [Ports] of the machine's settings names their devices
    // (COM3=/dev/ttyUSB0); without it they are /dev/ttyS0 to /dev/ttyS8.
    bool Open(int number);
    // Uses a line that someone else has opened and set up, and will close.
    void Adopt(int handle);
    void Close();

    bool IsOpen() const { return Handle >= 0; }
    int NativeHandle() const { return Handle; }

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
    int64_t OutputEnd = 0; // when the line has had the time to send all that was written
};
