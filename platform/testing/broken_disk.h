#pragma once
// Breaks the disk under a piece of work, at each of its calls in turn: open, ask, read, write, flush, close, rename,
// delete. Each call fails once; and for good, as when the program is killed; and the power goes, so that what was not
// flushed is lost, all of it or all but the last write.
//
//     BreakDiskAtEachCall({.Work = [&] { return savePalette(path, palette) == filecode::Done; }});
//
// Before every round the test's drives are put back as they were; at the end they hold what the work leaves on a sound
// disk. Work that answers "done" must have flushed all that it changed.

#include <functional>
#include <map>
#include <string>

struct DiskTrial
{
    std::function<bool()> Work; // true: done. Runs many times, so it starts from copies of what it changes in memory.
    // Looks at what is left, on a sound disk again. Without it, each file must be as before or as after the work.
    std::function<void()> AfterFailure = {};
    // Without it, all files must be byte for byte as the work leaves them on a sound disk.
    std::function<void()> AfterSuccess = {};
    int Stride = 1; // for long work: only every so many calls
};

void BreakDiskAtEachCall(const DiskTrial& trial);

// What the test's drives hold, by the host's names. Empty files count as missing; temporary ones are left out.
using DiskContent = std::map<std::string, std::string>;
DiskContent ReadDisk();
