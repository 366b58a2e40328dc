/*
 * Checks the file helpers on small files: finding, naming, renaming, copying, removing, archiving
 * and numbering. The tests work in a current folder of their own and so use bare file names. Some
 * make a file operation fail on purpose with FailOperation and take that back with
 * FailOperation(0) before they go on; until then the next operations could fail too.
 */
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "platform/host/files/files.h"
#include "tests/support/contents.h"

#include <gtest/gtest.h>

namespace {

class UtilFiles : public ::testing::Test
{
protected:
    UtilFiles()
    {
        const std::string folder =
            std::string("C:\\") + ::testing::UnitTest::GetInstance()->current_test_info()->name();
        ZTMakeDirectory(folder);
        // The current folder belongs to the whole process, so each test has to set its own before
        // it touches a file.
        host::SetCurrentFolder(folder);
    }

    static std::string Content(std::string_view path) { return ContentOf(path, "(none)"); }
};

} // namespace

TEST_F(UtilFiles, EmptyFilesCountWhenAsked)
{
    host::ReplaceFile("EMPTY.WQM", "");
    host::ReplaceFile("FULL.WLM", "x");
    EXPECT_FALSE(_fileExists("EMPTY.WQM", false));
    EXPECT_TRUE(_fileExists("EMPTY.WQM", true));
    // The pattern fits only the empty file, which does not count here. The next one also fits
    // FULL.WLM, so an empty match must not end the search.
    EXPECT_FALSE(_fileExists("*.WQM", false));
    EXPECT_TRUE(_fileExists("*.W?M", false));
    EXPECT_FALSE(_fileExists("", true));
    EXPECT_FALSE(_fileExists("..", true));
}

TEST_F(UtilFiles, Names)
{
    // Device names are refused with an extension, too, but "CONCERT" merely begins like one. A
    // path must end in a name, and that name may neither start with a dot nor consist of blanks.
    const std::pair<const char*, bool> names[] = {
        {"Budget 99", true}, {"C:\\DATA\\X.WQM", true}, {"C:\\DATA\\", false}, {"a|b", false},
        {"con", false},      {"LPT1.TXT", false},       {"..", false},         {"a*", false},
        {"a?", false},       {"CONCERT", true},         {".5 rule", false},    {" ", false},
    };
    for (const auto& [name, valid] : names)
        EXPECT_EQ(_isValidName(name), valid) << name;

    // A dot in the folder name is not the start of an extension: without one, ".WQC" is put at the
    // end.
    EXPECT_EQ(_changeExt("C:\\A.B\\X.WQM", ".WQC"), "C:\\A.B\\X.WQC");
    EXPECT_EQ(_changeExt("C:\\A.B\\X", ".WQC"), "C:\\A.B\\X.WQC");
    EXPECT_EQ(_changeExt("", ".WQC"), "");
    EXPECT_EQ(setFilePath("X.WQM", ""), "X.WQM");
    EXPECT_EQ(GetToolId("WQM"), tool::Question);
    EXPECT_EQ(GetToolId(".wqm"), tool::Question);
    EXPECT_EQ(GetToolId("WQC"), tool::None);
    EXPECT_EQ(GetToolId(""), tool::None);
    EXPECT_EQ(ToolMask(tool::Group, toolfile::Definition), "*.WGM");
    // A tool that has no files of the asked kind gives an empty mask.
    EXPECT_EQ(ToolMask(tool::Agenda, toolfile::Choices), "");
}

TEST_F(UtilFiles, RenamingKeepsTheTargetWhenItFails)
{
    host::ReplaceFile("A", "a");
    host::ReplaceFile("B", "b");
    host::ReplaceFile("EMPTY", "");
    // A missing source counts as done and leaves B alone, but an empty source or the file itself
    // as target is refused.
    EXPECT_TRUE(_ZTRenameFile("MISSING", "B"));
    EXPECT_FALSE(_ZTRenameFile("EMPTY", "B"));
    EXPECT_FALSE(_ZTRenameFile("A", "A"));
    host::testing::FailOperation(1);
    EXPECT_FALSE(_ZTRenameFile("A", "B"));
    // After the failure both files must be as before, so B may not be lost until A can take its
    // place.
    EXPECT_EQ(Content("A") + Content("B"), "ab");
    host::testing::FailOperation(0);
    EXPECT_TRUE(_ZTRenameFile("A", "B"));
    EXPECT_EQ(Content("A") + Content("B"), "(none)a");
}

TEST_F(UtilFiles, CopyingTellsWhichSideFailed)
{
    host::ReplaceFile("A", "a");
    host::SetReadOnly("A", true);
    // Longer than A, so a copy that wrote over the beginning without cutting the rest would leave
    // "aonger".
    host::ReplaceFile("B", "longer");
    // 0 means that no source was named, -1 that the source could not be read, -2 that the target
    // failed, and 1 success.
    EXPECT_EQ(_copyFile("", "B"), 0);
    EXPECT_EQ(_copyFile("MISSING", "B"), -1);
    EXPECT_EQ(_copyFile("A", ""), -2);
    // Names differ only in case here, so this is a copy of the file onto itself.
    EXPECT_EQ(_copyFile("A", "a"), -2);
    host::testing::FailOperation(1);
    EXPECT_EQ(_copyFile("A", "B"), -2);
    host::testing::FailOperation(0);
    EXPECT_EQ(Content("B"), "longer");
    EXPECT_EQ(_copyFile("A", "B"), 1);
    EXPECT_EQ(Content("B"), "a");
    EXPECT_TRUE(removeFile("B", false)); // the copy of a locked file is not locked
}

TEST_F(UtilFiles, RemovingSparesWhatItShould)
{
    host::ReplaceFile("FULL", "x");
    host::ReplaceFile("EMPTY", "");
    // A file with content is spared and the result is still true; false means that there was no
    // file, as in the second call for EMPTY.
    EXPECT_TRUE(removeEmptyFile("FULL"));
    EXPECT_TRUE(removeEmptyFile("EMPTY"));
    EXPECT_FALSE(removeEmptyFile("EMPTY"));
    EXPECT_TRUE(_fileExists("FULL", true));
    EXPECT_FALSE(removeFile("..", false));
    EXPECT_TRUE(removeFile("FULL", true));
    EXPECT_FALSE(_fileExists("FULL", true));
}

TEST_F(UtilFiles, TheLastVersionIsKeptUnderItsArchiveName)
{
    host::ReplaceFile("A.TXT", "1");
    std::string name;
    // The given letter takes the place of the first one of the extension, so TXT becomes BXT. The
    // file is moved, not copied.
    EXPECT_TRUE(archiveFile("A.TXT", &name, 'B'));
    EXPECT_EQ(name, "A.BXT");
    EXPECT_EQ(Content("A.BXT"), "1");
    EXPECT_TRUE(archiveFile("A.TXT", nullptr, 'B')); // nothing to keep
    // The archive name of A.BXT would be A.BXT itself.
    EXPECT_FALSE(archiveFile("A.BXT", nullptr, 'B'));
    // The dot belongs to the folder. The file has no extension whose letter could be replaced, so
    // no name can be built.
    std::string path = "C:\\MEETING.CON\\NODOT";
    EXPECT_FALSE(buildArchiveName(path, 'B'));
}

TEST_F(UtilFiles, UntitledFilesGetTheFirstFreeNumber)
{
    for (const char* name : {"QST1.WQM", "qst2.wqm", "QST3.WQM"})
        host::ReplaceFile(name, "x");
    // Takes number 4 although there is no QST4.WQM, since files with other extensions count as
    // well. Numbers 1 to 3 are taken whatever their case, which leaves 5.
    host::ReplaceFile("QST4.PQ2", "votes on a set of the master meeting");
    // Goes in as the beginning of the name and comes back as the whole one.
    std::string path = "QST";
    EXPECT_EQ(MakeUniquePath(path, tool::Question, 0), 5);
    EXPECT_EQ(path, "QST5.WQM");
}
