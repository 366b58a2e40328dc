/*
 * Checks that a file is recognised by the identifier at its beginning, and how opening behaves
 * when the file is read-only, not there or held by someone else. OpenAndCheck has to succeed
 * before the identifier can be written.
 */
#include "core/util/files/binary_file.h"
#include "platform/host/clock.h"

#include <gtest/gtest.h>
#include <thread>

using namespace std::string_literals;

namespace {

constexpr const char* Path = "C:\\CHOICES.WQC";

TEST(BinaryFile, KnowsItsKindByTheIdentifier)
{
    const struct
    {
        // The s literals keep the zero bytes, where a plain literal would end at the first. The
        // contents that pass have 25 bytes: 12 of the identifier and 13 that may hold anything.
        // The identifier alone is too short.
        std::string Content;
        bool Known;
    } cases[] = {
        {"5.00-CHOICES"s + std::string(13, '\0'), true},
        {"5.00-CHOICES"s + std::string(12, ' ') + 'x', true},
        {"5.00-CHOICES\0garbage....."s, true},
        {"5.00-choices"s + std::string(13, '\0'), false},
        {"5.00-CHOICE"s + std::string(14, '\0'), false},
        {"5.00-CHOICES"s, false},
        {""s, false},
    };
    for (const auto& [content, known] : cases) {
        ASSERT_EQ(host::ReplaceFile(Path, content), FileError::None);
        BinaryFile file("5.00-CHOICES");
        EXPECT_EQ(file.OpenAndCheck(Path), known) << content;
    }
}

TEST(BinaryFile, OpensAReadOnlyFileForReading)
{
    BinaryFile file("5.00-CHOICES");
    ASSERT_EQ(host::ReplaceFile(Path, "5.00-CHOICES"s + std::string(20, '\0')), FileError::None);
    ASSERT_EQ(host::SetReadOnly(Path, true), FileError::None);
    EXPECT_TRUE(file.OpenAndCheck(Path));
    EXPECT_FALSE(file.WriteFileIdentifier());
    host::SetReadOnly(Path, false);
    // Opened again, as the first opening allowed reading only.
    EXPECT_TRUE(file.OpenAndCheck(Path));
    EXPECT_TRUE(file.WriteFileIdentifier());
}

TEST(BinaryFile, LeavesAnEmptyFileWhereThereWasNone)
{
    BinaryFile file("5.00-CHOICES");
    // The call fails and yet creates the file.
    EXPECT_FALSE(file.OpenAndCheck("C:\\NONE.WQC"));
    EXPECT_TRUE(host::FileExists("C:\\NONE.WQC"));
    EXPECT_FALSE(file.AppendToFile());
}

TEST(BinaryFile, WaitsForAnotherProgramToBeDone)
{
    ASSERT_EQ(host::ReplaceFile(Path, "5.00-CHOICES"s + std::string(13, '\0')), FileError::None);
    TFile other;
    ASSERT_EQ(other.Open(Path, TFile::Access::Read), FileError::None);
    std::thread done([&] {
        host::Sleep(50);
        other.Close();
    });
    BinaryFile file("5.00-CHOICES");
    // The thread holds the file for 50 ms, so giving up at the first refusal would fail here. This
    // is no ASSERT, because leaving before join() would destroy a running thread and end the
    // program.
    EXPECT_TRUE(file.OpenAndCheck(Path));
    done.join();
}

} // namespace
