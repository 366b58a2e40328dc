/*
 * Starts a program and keeps its arguments even when that fails; only a running one is asked to
 * close.
 */
#include "core/util/child_process.h"

bool ChildProcess::Start(std::string_view program, const std::vector<std::string>& arguments)
{
    Given = arguments;
    return Process.Start(program, arguments);
}

bool ChildProcess::CloseProcess()
{
    constexpr int moment = 500;
    return !CheckActive() || Process.AskToClose(moment);
}
