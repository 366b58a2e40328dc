#include "platform/window/instance.h"

#include "platform/host/files/paths.h"
#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QSocketNotifier>

#include <cstddef>
#include <memory>
#include <poll.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>
#include <utility>
#include <vector>

namespace instance {

namespace {

constexpr int patience = 1000; // milliseconds, for a message that comes in parts
constexpr size_t longest = 4096;

// An abstract name vanishes with its program, however that ends.
socklen_t AddressOf(std::string_view name, sockaddr_un& address)
{
    std::string data = host::NativePath("C:\\");
    std::string whole = "zentara-" + std::to_string(getuid()) + "-" + std::string(name) + "-" +
                        std::to_string(std::hash<std::string>()(data));
    whole.resize(std::min(whole.size(), sizeof(address.sun_path) - 1));
    address = {};
    address.sun_family = AF_UNIX;
    whole.copy(address.sun_path + 1, whole.size());
    return socklen_t(offsetof(sockaddr_un, sun_path) + 1 + whole.size());
}

bool IsOwnUser(int socket)
{
    ucred peer{};
    socklen_t size = sizeof(peer);
    return getsockopt(socket, SOL_SOCKET, SO_PEERCRED, &peer, &size) == 0 && peer.uid == getuid();
}

bool CanRead(int socket)
{
    pollfd wait{socket, POLLIN, 0};
    return poll(&wait, 1, patience) > 0;
}

std::string Receive(int socket)
{
    std::string message;
    char part[512];
    while (message.size() < longest && CanRead(socket)) {
        ssize_t size = read(socket, part, sizeof(part));
        if (size <= 0)
            break;
        message.append(part, size_t(size));
    }
    return message;
}

std::vector<std::unique_ptr<QSocketNotifier>>& Listeners()
{
    static auto* listeners = new std::vector<std::unique_ptr<QSocketNotifier>>; // outlive the static toolkit
    return *listeners;
}

} // namespace

bool Tell(std::string_view name, std::string_view message)
{
    sockaddr_un address;
    socklen_t size = AddressOf(name, address);
    int socket = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    bool met = connect(socket, reinterpret_cast<sockaddr*>(&address), size) == 0;
    bool runs = met ? IsOwnUser(socket) : errno == EAGAIN; // so many wait already that it has no room for another
    if (met && runs)
        send(socket, message.data(), message.size(), MSG_NOSIGNAL);
    close(socket);
    return runs;
}

bool Listen(std::string_view name, std::function<void(const std::string&)> told)
{
    sockaddr_un address;
    socklen_t size = AddressOf(name, address);
    int socket = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(socket, 4) != 0) {
        close(socket);
        return false;
    }
    auto* notifier = new QSocketNotifier(socket, QSocketNotifier::Read, &Toolkit());
    Listeners().emplace_back(notifier);
    QObject::connect(notifier, &QSocketNotifier::activated, notifier, [socket, told = std::move(told)] {
        int caller = accept4(socket, nullptr, nullptr, SOCK_CLOEXEC);
        if (caller < 0)
            return;
        bool isOwn = IsOwnUser(caller);
        std::string message = isOwn ? Receive(caller) : std::string();
        close(caller);
        if (isOwn)
            host::Guarded([&] { told(message); });
    });
    return true;
}

void Leave()
{
    for (auto& listener : std::exchange(Listeners(), {})) {
        int socket = int(listener->socket());
        listener.reset();
        close(socket);
    }
}

} // namespace instance
