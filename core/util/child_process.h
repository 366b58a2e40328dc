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
    ~ChildProcess() { CloseProcess(true); }

    bool Start(std::string_view program, const std::vector<std::string>& arguments);
    bool CheckActive() const { return Process.IsRunning(); }

    // Asks the program to close; it may answer with a question of its own. True when it has ended, or there is none.
    // Waits for a moment, or with `wait` as long as people need to answer. It is never ended by force.
    bool CloseProcess(bool wait = false);
    void NotifyClosed() { Process = TProcess(); } // lets go of the program

private:
    TProcess Process;
};
