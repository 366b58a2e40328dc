#pragma once

#include "platform/host/process.h"

#include <string>
#include <string_view>
#include <vector>

// Holds one program that was started from here, such as the editor of somebody's notes.
class ChildProcess
{
public:
    ChildProcess() = default;
    ~ChildProcess() { CloseProcess(); }

    bool Start(std::string_view program, const std::vector<std::string>& arguments);
    bool CheckActive() const { return Process.IsRunning(); }
    const std::vector<std::string>& Arguments() const { return Given; } // of the last start

    // Asks the program to close and gives it a moment. True when it has ended, or there is none. Otherwise it may show
    // a question of its own, about unsaved notes: whoever needs it closed tells the person so and asks again, since
    // nothing here is drawn during a wait. It is never ended by force.
    bool CloseProcess();
    void NotifyClosed() { Process = TProcess(); } // lets go of the program

private:
    TProcess Process;
    std::vector<std::string> Given;
};
