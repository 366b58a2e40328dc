#pragma once

#include <sys/types.h>

namespace host {

// Asks each window of a program to close, as the button in its frame does, or shows the question that it has open.
// False when it shows none.
bool AskWindowsToClose(pid_t process);

} // namespace host
