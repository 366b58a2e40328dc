#pragma once
// Breaks the disk under a save, at each of its calls.

#include "info/datafiles/base/file_codes.h"
#include "platform/host/files/files.h"
#include "platform/testing/broken_disk.h"
#include "tests/support/contents.h"

#include <functional>
#include <gtest/gtest.h>
#include <string>

// `check` looks at what each failure has left. Then the save must succeed.
inline void BreakEachCallOf(const std::function<int()>& save, const std::function<void()>& check)
{
    BreakDiskAtEachCall({.Work = [&] { return save() == filecode::Done; },
                         .AfterFailure =
                             [&] {
                                 check();
                                 EXPECT_EQ(save(), filecode::Done);
                             }});
}
