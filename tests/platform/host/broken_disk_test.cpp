/*
 * Gives pieces of file work to BreakDiskAtEachCall, where each returns whether it claims to have
 * succeeded. The last test checks the checker itself.
 */
#include "platform/testing/broken_disk.h"

#include "platform/host/files/files.h"

#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

using namespace host;

TEST(BrokenDisk, NeverSaysThatAFileIsMissing)
{
    CreateFolder("C:\\Folder");
    ReplaceFile("C:\\Folder\\Name", "content");
    BreakDiskAtEachCall({.Work = [] {
        const Presence found = AskForFile("C:\\FOLDER\\NAME");
        // The file does exist, so a failing disk may leave the answer open but must not turn it
        // into a no.
        EXPECT_NE(found, Presence::NotThere);
        std::string content;
        std::vector<FileInfo> list;
        // Either an error is reported or the content is complete; a short read must not pass for
        // success.
        EXPECT_TRUE(ReadWholeFile("C:\\FOLDER\\NAME", content) != FileError::None || content == "content");
        EXPECT_TRUE(ListFolder("C:\\FOLDER", "*", ListKind::Files, list) != FileError::None || list.size() == 1);
        return found == Presence::There;
    }});
    EXPECT_EQ(AskForFile("C:\\FOLDER\\OTHER"), Presence::NotThere);
    // A folder is not a file, so asking for one as a file gives a plain no.
    EXPECT_EQ(AskForFile("C:\\FOLDER"), Presence::NotThere);
}

TEST(BrokenDisk, LeavesFilesOldOrNewAndFlushesWhatIsDone)
{
    ReplaceFile("C:\\A", "old");
    ReplaceFile("C:\\B", "new");
    // The order matters, as each work builds on the ones before: A is moved into the folder made
    // just ahead of it, and the tree removed last holds it.
    const std::function<FileError()> works[] = {
        [] { return CopyFile("C:\\b", "C:\\a"); },    [] { return CreateFolder("C:\\X\\Y"); },
        [] { return MoveFile("C:\\a", "C:\\X\\A"); }, [] { return DeleteFile("C:\\b"); },
        [] { return RemoveTree("C:\\X"); },
    };
    for (const auto& work : works)
        BreakDiskAtEachCall({.Work = [&] { return work() == FileError::None; }});
}

TEST(BrokenDisk, FindsWorkThatDoesNotFlush)
{
    ::testing::TestPartResultArray failures;
    {
        // Collects failures instead of failing this test. Its block must end before the checks
        // below, or their failures would be collected too.
        const ::testing::ScopedFakeTestPartResultReporter reporter(&failures);
        BreakDiskAtEachCall({.Work = [] {
            TFile file;
            file.Open("C:\\A", TFile::Access::ReadWrite, TFile::Create::Always);
            // Claims success without having flushed, which is what must be found out.
            return file.Write("new", 3) == 3;
        }});
    }
    ASSERT_GT(failures.size(), 0);
    EXPECT_NE(std::string(failures.GetTestPartResult(0).message()).find("not flushed"), std::string::npos);
}
