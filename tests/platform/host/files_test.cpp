/*
 * Exercises the file functions, which take DOS-style paths, against a host folder that the tests
 * also reach through std::filesystem. The fixture gives each test a folder of its own and makes it
 * current, so short names suffice. Links, rights and hidden files are set up on the host side, and
 * the results are then checked from either side. The last test goes through every operation of a
 * replacement and makes it fail there.
 */
#include "platform/host/files/files.h"

#include "tests/support/contents.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace host;
namespace fs = std::filesystem;

namespace {

class Files : public ::testing::Test
{
protected:
    Files()
    {
        CreateFolder(Folder);
        SetCurrentFolder(Folder);
    }

    // A file that cannot be read shows as "(none)", which keeps it apart from an empty one.
    static std::string Content(std::string_view path) { return ContentOf(path, "(none)"); }

    // Inside the tests this hides the type of the same name, which is why they write ::Names for
    // the vector.
    static std::vector<std::string> Names(std::string_view mask, ListKind kind = ListKind::Both)
    {
        std::vector<std::string> names;
        for (const FileInfo& info : ListFolder("", mask, kind))
            names.push_back(info.Name);
        return names;
    }

    // Must stay ahead of Native, which is worked out from it; both are ready when the
    // constructor's body runs.
    const std::string Folder = std::string("C:\\") + ::testing::UnitTest::GetInstance()->current_test_info()->name();
    const fs::path Native = NativePath(Folder);
};

using Names = std::vector<std::string>;

} // namespace

TEST_F(Files, OpeningFollowsTheWayOfCreating)
{
    TFile file;
    // Without a way of creating, a missing file is not made.
    EXPECT_EQ(file.Open("A", TFile::Access::ReadWrite), FileError::NotFound);
    EXPECT_EQ(file.Open("A", TFile::Access::ReadWrite, TFile::Create::WhenMissing), FileError::None);
    EXPECT_EQ(file.Write("hello", 5), 5u);
    EXPECT_TRUE(file.Seek(1));
    char two[2];
    EXPECT_EQ(file.Read(two, 2), 2u);
    EXPECT_EQ(file.Position(), 3);
    // The name in the other case finds the same file, and WhenMissing keeps its five bytes, while
    // Always below empties it.
    EXPECT_EQ(file.Open("a", TFile::Access::ReadWrite, TFile::Create::WhenMissing), FileError::None);
    EXPECT_EQ(file.Length(), 5);
    EXPECT_EQ(file.Open("A", TFile::Access::ReadWrite, TFile::Create::Always), FileError::None);
    EXPECT_EQ(file.Length(), 0);
    EXPECT_EQ(file.Open("A", TFile::Access::Read), FileError::None);
    EXPECT_EQ(file.Write("x", 1), 0u);
    EXPECT_EQ(file.Open(Folder, TFile::Access::Read), FileError::Denied);
    // The file would be created, but not the folder it should lie in.
    EXPECT_EQ(file.Open("NO\\A", TFile::Access::ReadWrite, TFile::Create::Always), FileError::NotFound);
    EXPECT_EQ(file.Open("A*", TFile::Access::ReadWrite, TFile::Create::Always), FileError::BadName);
}

TEST_F(Files, AnExclusiveFileIsOpenedOnce)
{
    TFile first, second;
    ASSERT_EQ(first.Open("A", TFile::Access::ReadWrite, TFile::Create::WhenMissing, TFile::Share::Exclusive),
              FileError::None);
    EXPECT_EQ(second.Open("A", TFile::Access::Read), FileError::Busy);
    first.Close();
    EXPECT_EQ(second.Open("A", TFile::Access::Read), FileError::None);
    EXPECT_EQ(first.Open("A", TFile::Access::Read), FileError::None);
    first.Close();
    // It works the other way too: second still has the file open, so nobody can get it for himself
    // alone.
    EXPECT_EQ(first.Open("A", TFile::Access::Read, TFile::Create::Never, TFile::Share::Exclusive), FileError::Busy);
}

TEST_F(Files, TheReadOnlyMarkHoldsForEveryone)
{
    ReplaceFile("A", "old");
    ReplaceFile("B", "new");
    ASSERT_EQ(SetReadOnly("A", true), FileError::None);
    TFile file;
    EXPECT_EQ(file.Open("A", TFile::Access::ReadWrite), FileError::ReadOnly);
    EXPECT_EQ(ReplaceFile("A", "x"), FileError::ReadOnly);
    EXPECT_EQ(DeleteFile("A"), FileError::ReadOnly);
    EXPECT_EQ(TrashFile("A"), FileError::ReadOnly);
    EXPECT_EQ(MoveFile("B", "A", Existing::Replace), FileError::ReadOnly);
    EXPECT_EQ(CopyFile("B", "A"), FileError::ReadOnly);
    EXPECT_EQ(RemoveTree(Folder), FileError::ReadOnly);
    // B must be there as well: the refused removal of the folder took nothing with it.
    EXPECT_EQ(Content("A") + Content("B"), "oldnew");
    SetReadOnly("A", false);
    EXPECT_EQ(DeleteFile("A"), FileError::None);
}

TEST_F(Files, UnlockedFilesBelongToAllWhoShareTheFolder)
{
    const auto rights = [](const fs::path& path) { return static_cast<int>(fs::status(path).permissions()); };
    // The folder's group may write with 0775 and not with 0755; both are tried with a file that
    // the group may read and one that is private.
    for (const int shared : {0775, 0755}) {
        fs::permissions(Native, fs::perms(shared));
        for (const int mode : {0664, 0600}) {
            ReplaceFile("A", "x");
            fs::permissions(Native / "A", fs::perms(mode));
            SetReadOnly("A", true);
            EXPECT_EQ(rights(Native / "A") & 0222, 0);
            SetReadOnly("A", false);
            // Taking the mark off gives the group its right to write only if it may read the file
            // and write in the folder. So 0664 comes back as 0644 in a 0755 folder, and 0600 stays
            // 0600 in both.
            EXPECT_EQ(rights(Native / "A"), mode == 0664 && shared == 0755 ? 0644 : mode);
        }
    }
}

TEST_F(Files, ALinkStaysWhenWhatItLeadsToIsReplaced)
{
    ReplaceFile("REAL", "old");
    fs::create_symlink("REAL", Native / "LINK");
    // The new content must go to the link's target; putting a new file in the place of the link
    // would leave REAL old.
    EXPECT_EQ(ReplaceFile("LINK", "new"), FileError::None);
    EXPECT_EQ(Content("REAL"), "new");
    EXPECT_TRUE(fs::is_symlink(Native / "LINK"));
}

TEST_F(Files, NoLinkInAMeetingLeadsAWriteOutOfIt)
{
    const std::string meeting = "C:\\ZT5XDATA\\ANNA\\BUDGET\\";
    fs::create_directories(Native / "outside/folder");
    fs::create_directories(Native / "far");
    CreateFolder("C:\\ZT5XDATA\\ANNA");
    const fs::path budget = fs::path(NativePath("C:\\ZT5XDATA\\ANNA")) / "BUDGET";
    // The link below cannot be created while something of that name is there.
    fs::remove(budget);
    fs::create_directory_symlink(Native / "far", budget); // a meeting on another disk is the machine's own way
    for (const char* name : {"a", "b", "c"})
        std::ofstream(Native / "outside" / name) << "theirs";
    // A link under the name that a replacement of INI uses for its half-written file.
    fs::create_symlink(Native / "outside/a", budget / ".INI.new");
    fs::create_symlink(Native / "outside/a", budget / "REPLACED");
    fs::create_symlink(Native / "outside/b", budget / "OPENED");
    // Its target does not exist, and opening the link for writing must not bring it about.
    fs::create_symlink(Native / "outside/new", budget / "DANGLING");
    fs::create_symlink(Native / "outside/c", budget / "MARKED");
    fs::create_directory_symlink(Native / "outside/folder", budget / "SUB");

    EXPECT_EQ(ReplaceFile(meeting + "INI", "ours"), FileError::None);
    EXPECT_EQ(ReplaceFile(meeting + "REPLACED", "ours"), FileError::None);
    for (const char* name : {"OPENED", "DANGLING"}) {
        TFile file;
        ASSERT_EQ(file.Open(meeting + name, TFile::Access::ReadWrite, TFile::Create::WhenMissing), FileError::None);
        EXPECT_EQ(file.Write("ours", 4), 4u);
    }
    EXPECT_EQ(Content(meeting + "INI") + Content(meeting + "REPLACED") + Content(meeting + "DANGLING"), "oursoursours");
    // The first four bytes of "theirs" are overwritten, and "rs" remains. The meeting has its own
    // copy now, as the file outside is unchanged.
    EXPECT_EQ(Content(meeting + "OPENED"), "oursrs") << "it goes on with what was there";
    SetReadOnly(meeting + "MARKED", true);
    // A link to a folder is refused outright, where a link to a file gives way to a file of the
    // meeting's own.
    EXPECT_EQ(ReplaceFile(meeting + "SUB\\X", "ours"), FileError::Denied);
    EXPECT_EQ(CreateFolder(meeting + "SUB\\X"), FileError::Denied);

    for (const char* name : {"a", "b", "c"})
        EXPECT_EQ(Content(Folder + "\\outside\\" + name), "theirs");
    TFile marked;
    // Opening for writing shows that the mark set through MARKED did not reach the file outside.
    EXPECT_EQ(marked.Open(Folder + "\\outside\\c", TFile::Access::ReadWrite), FileError::None);
    EXPECT_TRUE(fs::is_empty(Native / "outside/folder") && !fs::exists(Native / "outside/new"));
}

TEST_F(Files, ListsAreSortedAndLeaveOutWhatIsHidden)
{
    // Written through the host, so that names in mixed case and with a leading dot arise just as
    // spelled.
    for (const char* name : {"b.WQM", "A.WQM", "c 2.WLM", "c.WLM", "NODOT", ".hidden"})
        std::ofstream(Native / name) << "x";
    CreateFolder("FOLDER");
    // Case does not count, and the part before the dot is compared first: "c" comes before "c 2",
    // although a space sorts before a dot.
    EXPECT_EQ(Names("*.*"), (::Names{"A.WQM", "b.WQM", "c.WLM", "c 2.WLM", "FOLDER", "NODOT"}));
    EXPECT_EQ(Names("*.w?m", ListKind::Files), (::Names{"A.WQM", "b.WQM", "c.WLM", "c 2.WLM"}));
    // A mask that ends in a dot means names without an extension.
    EXPECT_EQ(Names("*.", ListKind::Files), (::Names{"NODOT"}));
    EXPECT_EQ(Names("*", ListKind::Folders), (::Names{"FOLDER"}));
}

TEST_F(Files, MovingRefusesOrReplacesTheTarget)
{
    ReplaceFile("A", "a");
    ReplaceFile("B", "b");
    EXPECT_EQ(MoveFile("A", "B"), FileError::Exists);
    // A missing source is noticed before the target is touched, so B keeps its content.
    EXPECT_EQ(MoveFile("NO", "B", Existing::Replace), FileError::NotFound);
    EXPECT_EQ(Content("B"), "b");
    EXPECT_EQ(MoveFile("A", "B", Existing::Replace), FileError::None);
    EXPECT_EQ(Content("B") + Content("A"), "a(none)");
    // Both names mean one file, yet this is no clash: a change of case alone goes through without
    // Replace.
    EXPECT_EQ(MoveFile("B", "b"), FileError::None);
    EXPECT_EQ(Names("*"), ::Names{"b"});
}

TEST_F(Files, ACopyKeepsDateAndMark)
{
    ReplaceFile("A", "a");
    EXPECT_EQ(SetFileDate("A", {900000000}), FileError::None);
    SetReadOnly("A", true);
    ASSERT_EQ(CopyFile("A", "B"), FileError::None);
    FileInfo a, b;
    GetFileInfo("A", a);
    GetFileInfo("B", b);
    EXPECT_EQ(a.Changed.Seconds, 900000000);
    EXPECT_EQ(b.Changed.Seconds, 900000000);
    // The copy is made now, but its date of creation is reported as the old date of change.
    EXPECT_EQ(b.Created.Seconds, b.Changed.Seconds);
    EXPECT_TRUE(b.ReadOnly);
    // Both names lead to the same file, which cannot be copied onto itself.
    EXPECT_EQ(CopyFile("A", "a"), FileError::Exists);
}

TEST_F(Files, FoldersGoOnlyWhenEmptyAndTreesWithoutTheirLinks)
{
    fs::create_directories(Native / "outside");
    std::ofstream(Native / "outside/precious") << "x";
    EXPECT_EQ(CreateFolder("TREE\\DEEP"), FileError::None);
    EXPECT_EQ(CreateFolder("tree"), FileError::Exists);
    fs::create_directory_symlink(Native / "outside", Native / "TREE/link");
    fs::create_symlink("nowhere", Native / "TREE/broken link");
    std::ofstream(Native / "TREE/DEEP/.X.new") << "half"; // left by a program that was stopped
    EXPECT_EQ(RemoveFolder("TREE"), FileError::NotEmpty);
    // The hidden leftover does not count as content, so the folder passes for empty and goes with
    // it.
    EXPECT_EQ(RemoveFolder("TREE\\DEEP"), FileError::None);
    // Links are removed as links; the file behind the first must survive.
    EXPECT_EQ(RemoveTree("TREE"), FileError::None);
    EXPECT_FALSE(fs::exists(Native / "TREE"));
    EXPECT_TRUE(fs::exists(Native / "outside/precious"));
    EXPECT_EQ(RemoveTree("C:\\"), FileError::Denied);
}

TEST_F(Files, TrashCanBeRestored)
{
    ReplaceFile("A b", "1");
    ASSERT_EQ(TrashFile("A b"), FileError::None);
    ReplaceFile("A b", "2");
    ASSERT_EQ(TrashFile("A b"), FileError::None);
    EXPECT_FALSE(FileExists("A b"));
    // Needs XDG_DATA_HOME to be set, because a path cannot be made from the null that getenv
    // returns otherwise.
    const fs::path trash = fs::path(std::getenv("XDG_DATA_HOME")) / "Trash";
    // The second file of the same name gets a number, so neither pushes out the other.
    EXPECT_TRUE(fs::exists(trash / "files/A b") && fs::exists(trash / "files/A b.2"));
    std::ifstream note(trash / "info/A b.2.trashinfo");
    std::string line;
    std::getline(note, line);
    EXPECT_EQ(line, "[Trash Info]");
    std::getline(note, line);
    // The note holds the original host path, with the space written as %20.
    EXPECT_EQ(line, "Path=" + (Native / "A%20b").string());
}

// Whatever fails, and wherever the program is stopped, the old or the new content is there, whole.
TEST_F(Files, ReplacingLeavesTheOldOrTheNewFile)
{
    ReplaceFile("A", "old");
    ReplaceFile("B", "new");
    const auto replace = [] { return ReplaceFile("A", "new"); };
    const auto copy = [] { return CopyFile("B", "A"); };
    // With 0 nothing fails, so this run shows how many operations a whole replacement takes.
    host::testing::FailOperation(0);
    replace();
    const int operations = host::testing::CountOperations();
    ASSERT_GE(operations, 4); // write, flush, rename, flush of the folder
    // The count comes from replace but serves copy too, so both must take the same number of
    // operations.
    for (int n = 1; n <= operations; ++n) {
        for (const auto& act : {std::function(replace), std::function(copy)}) {
            for (const bool stops : {false, true}) {
                host::testing::FailOperation(0);
                ReplaceFile("A", "old");
                // Either the n-th operation fails and the program goes on, or everything stops
                // there.
                stops ? host::testing::StopAtOperation(n) : host::testing::FailOperation(n);
                EXPECT_NE(act(), FileError::None) << n;
                host::testing::FailOperation(0);
                // Only the last operation comes after the rename. If four are counted, a fault at
                // 1 to 3 leaves the old content, and one at 4 leaves the new although an error is
                // reported.
                EXPECT_EQ(Content("A"), n < operations ? "old" : "new") << n;
            }
        }
    }
    // A writer that returns false calls off the replacement.
    EXPECT_EQ(ReplaceFile("A", [](TFile&) { return false; }), FileError::Failed);
    EXPECT_EQ(Names("*"), (::Names{"A", "B"}));
}
