#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Another program, started with an argument list and never through a shell.
class TProcess
{
public:
    enum class Window
    {
        Normal,
        Hidden // what a console program prints is not shown
    };

    TProcess();
    TProcess(TProcess&&) noexcept;
    TProcess& operator=(TProcess&&) noexcept;
    ~TProcess(); // lets the program run on

    // `program` is a path of the system, or the name of one of its own programs ("NOTES", "ZTCVT32"). It starts in the
    // current folder.
    bool Start(std::string_view program, const std::vector<std::string>& arguments, Window window = Window::Normal);
    bool IsRunning() const;
    int ExitCode() const;
    bool Wait(int milliseconds); // true when it has ended

    // Asks the program to close as a person would; it may answer with a question of its own. True when it has ended.
    // One without a window is asked by the signal to end.
    bool AskToClose(int milliseconds);
    void Kill();

private:
    struct Impl;
    std::unique_ptr<Impl> Data;
};

namespace host {

// What this program was started with, from the arguments of `main`.
std::vector<std::string> Arguments(int count, const char* const* values);

} // namespace host
