#include "tests/simulated/serial_line.h"

#include "platform/host/files/paths.h"
#include "platform/host/settings.h"

#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/prctl.h>
#include <termios.h>
#include <thread>
#include <unistd.h>

using namespace std::chrono_literals;

namespace simulated {

SerialLine::SerialLine(Pace pace)
    : DeviceEnd(posix_openpt(O_RDWR | O_NOCTTY | O_NONBLOCK | O_CLOEXEC)), Wake(eventfd(0, EFD_CLOEXEC)),
      ByteTime(pace == Pace::Baud9600 ? Clock::duration(1s) * 10 / 9600 : 0s)
{
    grantpt(DeviceEnd);
    unlockpt(DeviceEnd);
    char name[64];
    ptsname_r(DeviceEnd, name, sizeof name);
    // The machine gives the same name to the next line that somebody opens. A link goes with this one.
    Name = host::NativePath("@:\\LINE" + std::filesystem::path(name).filename().string());
    std::filesystem::remove(Name);
    std::filesystem::create_symlink(name, Name);

    // Held open, so that the line outlives a program that closes it; and raw, so that it never sends an echo.
    ProgramEnd = open(Name.c_str(), O_RDWR | O_NOCTTY | O_CLOEXEC);
    termios settings;
    tcgetattr(ProgramEnd, &settings);
    cfmakeraw(&settings);
    tcsetattr(ProgramEnd, TCSANOW, &settings);
}

SerialLine::~SerialLine()
{
    std::error_code ignored;
    std::filesystem::remove(Name, ignored);
    for (int handle : {DeviceEnd, ProgramEnd, Wake})
        close(handle);
}

void SerialLine::ConnectTo(int port) const
{
    TProfile("@:\\machine.ini").WriteString("Ports", "COM" + std::to_string(port), Name);
}

void SerialLine::Stop()
{
    eventfd_write(Wake, 1);
}

void SerialLine::Disturb(Disturbance toProgram, Disturbance toDevice)
{
    std::lock_guard lock(Mutex);
    ToProgram = std::move(toProgram);
    ToDevice = std::move(toDevice);
}

std::string SerialLine::Carry(char byte, const Disturbance& disturbance)
{
    std::lock_guard lock(Mutex);
    ++Carried;
    return disturbance ? disturbance(byte) : std::string(1, byte);
}

// Waits until the line has carried one more byte. Where the machine woke this thread late, the next byte makes up for
// it: a line has no such delays.
void SerialLine::TakeTime()
{
    Free = std::max(Free, Clock::now() - 1ms) + ByteTime;
    std::this_thread::sleep_until(Free);
}

std::optional<uint8_t> SerialLine::Receive(int milliseconds)
{
    const Clock::time_point end = Clock::now() + milliseconds * 1ms;
    while (Arrived.empty()) {
        if (char byte; read(DeviceEnd, &byte, 1) == 1) {
            TakeTime();
            Arrived = Carry(byte, ToDevice);
            continue;
        }
        const auto left = std::max(std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()), 0ms);
        pollfd handles[] = {{DeviceEnd, POLLIN, 0}, {Wake, POLLIN, 0}};
        if (poll(handles, 2, milliseconds < 0 ? -1 : left.count()) <= 0 || handles[1].revents)
            return {};
        Free = Clock::now();
    }
    const uint8_t byte = Arrived.front();
    Arrived.erase(0, 1);
    return byte;
}

bool SerialLine::Send(uint8_t byte)
{
    const Clock::time_point start = Clock::now();
    const std::string sent(1, byte);
    const std::string arrives = Carry(byte, ToProgram);
    const bool late = Clock::now() - start > 100ms;
    TakeTime();
    // A program that does not read loses what comes, as on a real line.
    if (write(DeviceEnd, arrives.data(), arrives.size()) != ssize_t(arrives.size()))
        return false;
    return arrives == sent && !late;
}

} // namespace simulated
