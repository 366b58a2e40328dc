/*
 * Runs a FileManager on real files in a folder of each test's own and checks what is chosen,
 * copied, renamed, deleted or locked. Questions and messages go to a callback that takes its
 * answers from a list and writes down what was shown. A test therefore fills Answers first, runs
 * one operation, and then looks at its result, the files and Shown. Files are handled in the order
 * of their names, which decides which answer belongs to which file.
 */
#include "core/util/files/file_manager.h"

#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "platform/host/files/files.h"
#include "tests/support/contents.h"

#include <gtest/gtest.h>

namespace {

using Names = std::vector<std::string>;
using SubFolders = FileManager::SubFolders;

// The values of the Windows message box buttons IDYES, IDNO and IDCANCEL.
constexpr uint32_t Yes = 6, No = 7, Cancel = 2;

class FileManagerTest : public ::testing::Test
{
protected:
    FileManagerTest()
    {
        for (const char* name : {"BUDGET.WQM", "BUDGET.WQC", "BUDGET.PQ", "NODOT", "SUB\\DEEP\\X.WQM"}) {
            const std::string path = host::JoinPath(From, name);
            // The ".." takes the file name off again, so the folder of the file is made, with SUB
            // and DEEP for the last one.
            ZTMakeDirectory(host::JoinPath(path, ".."));
            host::ReplaceFile(path, "new");
        }
    }

    FileManager Make(FileManager::Options options)
    {
        // Captures this, so a manager must not be used after its test has ended.
        const auto answer = [this](uint32_t id, const std::string& text) {
            // Notes the message number and the file name without folder and extension, as in
            // "17909 BUDGET".
            Shown.push_back(std::to_string(id) + ' ' + host::SplitPath(text).Name);
            // An answer is used up by one question. When none is left the result is 0, which is
            // none of the three buttons.
            const uint32_t button = Answers.empty() ? 0 : Answers.front();
            if (!Answers.empty())
                Answers.erase(Answers.begin());
            return button;
        };
        return {options, From, answer};
    }

    static std::string Content(const std::string& path) { return ContentOf(path, "(none)"); }

    // Named after the running test, so the tests do not see each other's files. It must stay above
    // From and To, which are built from it.
    const std::string Root = std::string("C:\\") + ::testing::UnitTest::GetInstance()->current_test_info()->name();
    const std::string From = Root + "\\FROM", To = Root + "\\TO\\NEW";
    std::vector<uint32_t> Answers;
    Names Shown;
};

} // namespace

TEST_F(FileManagerTest, SetsAreChosenByNameOrExtension)
{
    FileManager files = Make({});
    EXPECT_EQ(files.GetSourceSet("budget.w*"), (Names{"BUDGET.WQC", "BUDGET.WQM"}));
    EXPECT_EQ(files.GetSourceFiles(FileFilter::Only("P??|wqm")), (Names{"BUDGET.PQ", "BUDGET.WQM"}));
    // An empty list chooses nothing, not even NODOT, which has no extension.
    EXPECT_EQ(files.GetSourceFiles(FileFilter::Only("")), Names{});
    EXPECT_EQ(files.GetSourceFiles(FileFilter::Except("W??")), (Names{"BUDGET.PQ", "NODOT"}));
    // Four and not five: the file in SUB\DEEP does not count.
    EXPECT_EQ(files.GetSourceFiles(FileFilter::All()).size(), 4u);
    EXPECT_EQ(DirectoryList(From), Names{"SUB"});
    EXPECT_EQ(FileList(From, "WQM", true), Names{"BUDGET.WQM"});
    files.SetSourceDir(Root + "\\GONE");
    EXPECT_FALSE(files.DeleteFileSet("*.*", false, false));
    EXPECT_EQ(Shown, Names{"14916 GONE"});
}

TEST_F(FileManagerTest, ACopiedSetTakesTheNewName)
{
    // The new name has a dot of its own. The extension must be put behind it and not in place of
    // ".5".
    EXPECT_TRUE(Make({}).CopyFileSet(To, "BUDGET.WQ?", "PLAN 1.5"));
    EXPECT_EQ(FileList(To, "", true), (Names{"PLAN 1.5.WQC", "PLAN 1.5.WQM"}));
    EXPECT_FALSE(Make({}).CopyFileSet(To, "MISSING.WQ?", "PLAN"));
    EXPECT_TRUE(Make({}).RenameFileSet("BUDGET.*", "OLD"));
    EXPECT_EQ(FileList(From, "", true), (Names{"NODOT", "OLD.PQ", "OLD.WQC", "OLD.WQM"}));
}

TEST_F(FileManagerTest, ExistingFilesAreReplacedWhenTheUserAgrees)
{
    ZTMakeDirectory(To);
    for (const char* name : {"BUDGET.PQ", "BUDGET.WQC", "BUDGET.WQM"})
        host::ReplaceFile(host::JoinPath(To, name), "old");
    // The answers go to PQ, WQC and WQM in this order, so only WQC stays old. NODOT is new in the
    // target and needs no question. A No is not a failure, and the call still returns true.
    Answers = {Yes, No, Yes};
    EXPECT_TRUE(Make({}).CopyFiles(To, FileFilter::All(), SubFolders::Leave));
    EXPECT_EQ(Content(To + "\\BUDGET.PQ") + Content(To + "\\BUDGET.WQC") + Content(To + "\\BUDGET.WQM"), "newoldnew");
    EXPECT_EQ(Shown.front(), "17909 BUDGET");

    host::ReplaceFile(To + "\\BUDGET.WQM", "old");
    // Unlike No, Cancel ends the whole run at the first question: WQM stays old, the subfolder is
    // not copied, and the result is false.
    Answers = {Cancel};
    EXPECT_FALSE(Make({}).CopyFiles(To, FileFilter::All(), SubFolders::Include));
    EXPECT_EQ(Content(To + "\\BUDGET.WQM") + Content(To + "\\SUB\\DEEP\\X.WQM"), "old(none)");
    EXPECT_TRUE(Make({.Overwrite = true}).CopyFiles(To, FileFilter::All(), SubFolders::Include));
    EXPECT_EQ(Content(To + "\\BUDGET.WQM") + Content(To + "\\SUB\\DEEP\\X.WQM"), "newnew");
}

TEST_F(FileManagerTest, AFailureEndsTheRunOnlyWhenAsked)
{
    for (const bool stop : {true, false}) {
        // Takes off the lock from the turn before, so the copy in the next line can set up the
        // target again.
        host::SetReadOnly(To + "\\BUDGET.WQC", false);
        Make({.Overwrite = true}).CopyFiles(To, FileFilter::All(), SubFolders::Leave);
        host::SetReadOnly(To + "\\BUDGET.WQC", true);
        // WQM comes after the locked WQC. Whether it is still "old" tells whether the run stopped
        // at the failure or went on.
        host::ReplaceFile(To + "\\BUDGET.WQM", "old");
        EXPECT_FALSE(
            Make({.Overwrite = true, .StopOnError = stop}).CopyFiles(To, FileFilter::All(), SubFolders::Leave));
        EXPECT_EQ(Content(To + "\\BUDGET.WQM"), stop ? "old" : "new");
    }
    EXPECT_EQ(Shown, (Names{"14011 BUDGET", "14011 BUDGET"}));
}

TEST_F(FileManagerTest, DeletingAsksAndRemovesEmptiedFolders)
{
    Answers = {Yes, Cancel, No};
    // Only PQ got a Yes and is gone. The result is true although the user refused the others,
    // whereas a cancelled copy returns false.
    EXPECT_TRUE(Make({}).DeleteFileSet("BUDGET.*", true, false));
    EXPECT_EQ(FileList(From, "", true), (Names{"BUDGET.WQC", "BUDGET.WQM", "NODOT"}));
    // Keeps SUB from being emptied, so DEEP is removed but its parent must stay.
    host::ReplaceFile(From + "\\SUB\\KEEP.INI", "x");
    EXPECT_TRUE(Make({}).DeleteFiles(FileFilter::Except("INI"), {.SubFolders = true, .RemoveFolders = true}));
    EXPECT_FALSE(host::FolderExists(From + "\\SUB\\DEEP"));
    EXPECT_TRUE(_fileExists(From + "\\SUB\\KEEP.INI", false));
    EXPECT_EQ(FileList(From, "", true), Names{});
}

TEST_F(FileManagerTest, ALockedMeetingCanBeUnlocked)
{
    // PQ is left out and can still be removed afterwards, while the file deep in the subfolders is
    // locked with the rest.
    EXPECT_TRUE(Make({}).ChangeReadOnly(true, FileFilter::Except("PQ"), SubFolders::Include));
    EXPECT_FALSE(removeFile(From + "\\SUB\\DEEP\\X.WQM", false));
    EXPECT_TRUE(removeFile(From + "\\BUDGET.PQ", false));
    EXPECT_TRUE(Make({}).ChangeReadOnly(false, FileFilter::All(), SubFolders::Include));
    EXPECT_TRUE(removeFile(From + "\\SUB\\DEEP\\X.WQM", false));
}
