// Loaded into a program with LD_PRELOAD, it has that killed in the midst of storing, which a clock would seldom hit.
// Once the file "fuse" in ZENTARA_HOME holds a number, the program lives until that call of those that change the disk.
// The file "calls" beside it grows by a byte with each of them.

#include "platform/host/files/disk.h"

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <fstream>

namespace {

std::atomic<int> CallsLeft = 0;

FileError Burn(const host::disk::Call& call)
{
    if (call.What < call.Write)
        return FileError::None;
    std::ofstream(host::HomeFolder() + "/calls", std::ios::app) << '.';
    if (int length = 0; CallsLeft == 0 && std::ifstream(host::HomeFolder() + "/fuse") >> length)
        CallsLeft = length;
    if (CallsLeft > 0 && --CallsLeft == 0)
        raise(SIGKILL);
    return FileError::None;
}

[[gnu::constructor]] void Lay()
{
    unsetenv("LD_PRELOAD"); // not for the programs that it starts
    host::disk::Watch(Burn);
}

} // namespace
