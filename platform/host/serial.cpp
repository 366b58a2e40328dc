#include "platform/host/serial.h"

#include "platform/host/clock.h"
#include "platform/host/settings.h"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <linux/serial.h>
#include <poll.h>
#include <string>
#include <sys/file.h>
#include <sys/ioctl.h>
#include <termios.h>
#include <unistd.h>

namespace {

std::string DeviceOf(int number)
{
    return host::MachineSetting("Ports", "COM" + std::to_string(number), "/dev/ttyS" + std::to_string(number - 1));
}

bool Configure(int handle)
{
    termios settings;
    if (tcgetattr(handle, &settings) != 0)
        return false;
    cfmakeraw(&settings);
    settings.c_iflag &= ~IXOFF;          // would send bytes of its own
    settings.c_iflag |= IGNBRK | IGNPAR; // bytes that the receiver itself knows to be broken
    settings.c_cflag &= ~(CSTOPB | PARENB);
    settings.c_cflag |= CS8 | CREAD | CLOCAL | CRTSCTS;
    cfsetspeed(&settings, B9600);
    return tcsetattr(handle, TCSANOW, &settings) == 0;
}

// Some USB adapters collect input for 16 ms before they deliver it, unless they are told that someone waits.
void AskForPromptInput(int handle)
{
    serial_struct settings;
    if (ioctl(handle, TIOCGSERIAL, &settings) != 0)
        return;
    settings.flags |= ASYNC_LOW_LATENCY;
    ioctl(handle, TIOCSSERIAL, &settings);
}

// poll(), which a signal does not cut short.
bool Poll(pollfd& handle, int milliseconds)
{
    const int64_t end = host::Milliseconds() + milliseconds;
    for (;;) {
        const int64_t left = std::max<int64_t>(end - host::Milliseconds(), 0);
        const int found = poll(&handle, 1, left);
        if (found >= 0 || errno != EINTR)
            return found > 0;
    }
}

void SetModemLine(int handle, int line, bool on)
{
    ioctl(handle, on ? TIOCMBIS : TIOCMBIC, &line);
}

} // namespace

bool TSerialPort::Open(int number)
{
    Close();
    if (number < 1 || number > 9)
        return false;
    // Without O_NONBLOCK, opening would wait for a carrier.
    const int handle = open(DeviceOf(number).c_str(), O_RDWR | O_NOCTTY | O_NONBLOCK | O_CLOEXEC);
    if (handle < 0)
        return false;
    if (flock(handle, LOCK_EX | LOCK_NB) != 0 || !Configure(handle)) {
        close(handle);
        return false;
    }
    Adopt(handle);
    Owned = true;
    AskForPromptInput(handle);
    SetDtr(true);
    SetRts(true);
    Clear();
    return true;
}

void TSerialPort::Adopt(int handle)
{
    Close();
    Handle = handle;
    OutputEnd = 0;
}

void TSerialPort::Close()
{
    if (Owned) {
        // What a silent station has not taken would keep close() waiting.
        Clear();
        SetDtr(false);
        close(Handle);
    }
    Handle = -1;
    Owned = false;
}

int TSerialPort::InputCount() const
{
    int count = 0;
    return ioctl(Handle, FIONREAD, &count) == 0 ? count : 0;
}

size_t TSerialPort::Read(void* to, size_t size)
{
    const size_t waiting = std::min<size_t>(InputCount(), size);
    return waiting > 0 ? std::max<ssize_t>(read(Handle, to, waiting), 0) : 0;
}

std::optional<uint8_t> TSerialPort::ReadByte(int milliseconds)
{
    pollfd input = {Handle, POLLIN, 0};
    uint8_t byte = 0;
    if (IsOpen() && Poll(input, milliseconds) && Read(&byte, 1) == 1)
        return byte;
    return {};
}

bool TSerialPort::Write(const void* from, size_t size, int milliseconds)
{
    const char* data = static_cast<const char*>(from);
    const int64_t end = host::Milliseconds() + milliseconds;
    while (size > 0) {
        pollfd output = {Handle, POLLOUT, 0};
        if (!IsOpen() || !Poll(output, end - host::Milliseconds()) || output.revents != POLLOUT)
            return false;
        const ssize_t written = write(Handle, data, size);
        if (written < 0)
            return false;
        data += written;
        size -= written;
        // A byte takes 10 bits of 9600 a second.
        OutputEnd = std::max(OutputEnd, host::Milliseconds()) + written * 25 / 24 + 1;
    }
    return true;
}

void TSerialPort::ClearInput()
{
    tcflush(Handle, TCIFLUSH);
}

void TSerialPort::Clear()
{
    // The last command may still be on its way out. What is left after its time, the other side does not take.
    const int64_t left = OutputEnd - host::Milliseconds();
    if (left > 0)
        host::Sleep(std::min<int64_t>(left, 100));
    tcflush(Handle, TCIOFLUSH);
}

void TSerialPort::SetDtr(bool on)
{
    SetModemLine(Handle, TIOCM_DTR, on);
}

void TSerialPort::SetRts(bool on)
{
    SetModemLine(Handle, TIOCM_RTS, on);
}
