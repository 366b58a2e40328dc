#pragma once
// Breaks the disk under a save, at each of its operations.

#include "info/datafiles/file_codes.h"
#include "platform/host/files.h"

#include <functional>
#include <gtest/gtest.h>
#include <string>

inline std::string ContentOf(const char* path)
{
    std::string content;
    host::ReadWholeFile(path, content);
    return content;
}

// Stops the disk at each operation of `save` in turn, each time with the file as it is now, and lets `check` look at
// what is left. Then the save must succeed.
inline void StopAtEachOperation(const char* path, const std::function<int()>& save, const std::function<void()>& check)
{
    const std::string before = ContentOf(path);
    host::testing::FailOperation(0);
    ASSERT_EQ(save(), filecode::Done);
    const int operations = host::testing::CountOperations();
    ASSERT_GT(operations, 0);
    for (int n = 1; n <= operations; ++n) {
        SCOPED_TRACE(n);
        ASSERT_EQ(host::ReplaceFile(path, before), FileError::None);
        host::testing::StopAtOperation(n);
        EXPECT_NE(save(), filecode::Done);
        host::testing::FailOperation(0);
        check();
        EXPECT_EQ(save(), filecode::Done);
    }
}
