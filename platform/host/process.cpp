#include "platform/host/process.h"

#include "platform/host/close_request.h"
#include "platform/host/files/disk.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <poll.h>
#include <spawn.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;

struct TProcess::Impl
{
    pid_t Id = 0;
    int Watch = -1; // readable once the process has ended
    bool Running = true;
    int Code = -1;

    ~Impl()
    {
        if (Watch >= 0)
            close(Watch);
    }

    void Look()
    {
        int status = 0;
        if (!Running || waitpid(Id, &status, WNOHANG) == 0)
            return;
        Running = false;
        Code = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    }
};

namespace {

// Programs that run on without their TProcess. The machine keeps what is left of each until someone asks for it.
void Reap(pid_t alsoFromNowOn)
{
    static std::mutex lock;
    static std::vector<pid_t> processes;
    const std::lock_guard guard(lock);
    std::erase_if(processes, [](pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; });
    if (alsoFromNowOn != 0)
        processes.push_back(alsoFromNowOn);
}

// The system's own programs lie beside this one, whatever folder and letter case a caller gives.
std::string FindProgram(std::string_view program)
{
    const host::PathParts parts = host::SplitPath(program);
    const std::string folder = parts.Drive + parts.Dir;
    const std::string own = host::FullPath(host::JoinPath(host::ProgramPath(), ".."));
    std::string native;
    if (!folder.empty() && !host::SameNoCase(host::FullPath(folder), own))
        return host::Locate(program, native) == FileError::None ? native : "";

    std::error_code error;
    for (const auto& entry : fs::directory_iterator(fs::read_symlink("/proc/self/exe", error).parent_path(), error))
        if (host::SameNoCase(host::FromUtf8(entry.path().filename().string()), parts.Name))
            return entry.path();
    return "";
}

} // namespace

TProcess::TProcess() = default;
TProcess::TProcess(TProcess&&) noexcept = default;

TProcess& TProcess::operator=(TProcess&& other) noexcept
{
    std::swap(Data, other.Data);
    return *this;
}

TProcess::~TProcess()
{
    if (IsRunning())
        Reap(Data->Id);
}

bool TProcess::Start(std::string_view program, const std::vector<std::string>& arguments, Window window)
{
    *this = TProcess();
    Reap(0);
    const std::string path = FindProgram(program);
    if (path.empty())
        return false;

    std::vector<std::string> texts = {path};
    for (const std::string& argument : arguments)
        texts.push_back(host::ToUtf8(argument));
    std::vector<char*> pointers;
    for (std::string& text : texts)
        pointers.push_back(text.data());
    pointers.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    if (host::FolderExists(host::CurrentFolder())) // it may have left with a memory stick
        posix_spawn_file_actions_addchdir_np(&actions, host::NativePath(host::CurrentFolder()).c_str());
    if (window == Window::Hidden)
        for (const int output : {STDOUT_FILENO, STDERR_FILENO})
            posix_spawn_file_actions_addopen(&actions, output, "/dev/null", O_WRONLY, 0);
    auto started = std::make_unique<Impl>();
    const int error = posix_spawn(&started->Id, path.c_str(), &actions, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0)
        return false;
    started->Watch = static_cast<int>(syscall(SYS_pidfd_open, started->Id, 0));
    Data = std::move(started);
    return true;
}

bool TProcess::IsRunning() const
{
    if (Data)
        Data->Look();
    return Data && Data->Running;
}

int TProcess::ExitCode() const
{
    return IsRunning() || !Data ? -1 : Data->Code;
}

bool TProcess::Wait(int milliseconds)
{
    if (IsRunning()) {
        pollfd watch = {Data->Watch, POLLIN, 0};
        poll(&watch, 1, milliseconds);
    }
    return !IsRunning();
}

bool TProcess::AskToClose(int milliseconds)
{
    if (IsRunning() && !host::AskWindowsToClose(Data->Id))
        kill(Data->Id, SIGTERM);
    return Wait(milliseconds);
}

void TProcess::Kill()
{
    if (IsRunning())
        kill(Data->Id, SIGKILL);
}

namespace host {

std::vector<std::string> Arguments(int count, const char* const* values)
{
    std::vector<std::string> arguments;
    for (int i = 1; i < count; ++i)
        arguments.push_back(FromUtf8(values[i]));
    return arguments;
}

} // namespace host
