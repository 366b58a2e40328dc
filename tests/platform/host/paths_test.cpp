/*
 * Checks how paths on lettered drives map to files below the folder named by ZENTARA_HOME, and
 * back again. Most tests change the real disk through std::filesystem and then ask the host
 * functions about it, or the other way round, so that the two views check each other. Drive C is
 * the folder C in that home, and other drives come from machine.ini there. The last test covers
 * the matching of names against masks, which needs no disk.
 */
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace host;
namespace fs = std::filesystem;

namespace {

// ZENTARA_HOME must be set before a test calls this, because a path cannot be built from the null
// that getenv gives otherwise.
fs::path Home()
{
    return std::getenv("ZENTARA_HOME");
}

} // namespace

TEST(Paths, SplitsIntoItsParts)
{
    // Only the last dot of the last part starts the extension: A.B.C gives A.B and .C, while the
    // dot in the folder X.CON does not count and .. is a name as a whole.
    struct
    {
        const char *Path, *Drive, *Dir, *Name, *Ext;
    } const cases[] = {
        {"C:\\DATA\\BUDGET.WQM", "C:", "\\DATA\\", "BUDGET", ".WQM"},
        {"A.B.C", "", "", "A.B", ".C"},
        {"C:", "C:", "", "", ""},
        {"\\X.CON\\", "", "\\X.CON\\", "", ""},
        {"..", "", "", "..", ""},
    };
    for (const auto& c : cases) {
        const PathParts parts = SplitPath(c.Path);
        // The bars keep the borders visible, so that a character that slips from one part into the
        // next makes the texts differ.
        EXPECT_EQ(parts.Drive + "|" + parts.Dir + "|" + parts.Name + "|" + parts.Ext,
                  std::string(c.Drive) + "|" + c.Dir + "|" + c.Name + "|" + c.Ext);
    }
}

TEST(Paths, BecomeWholeFromTheCurrentFolder)
{
    CreateFolder("C:\\DATA\\ANNA");
    ASSERT_TRUE(SetCurrentFolder("c:\\DATA\\ANNA\\"));
    // A refused change must leave C:\DATA\ANNA as the current folder, since the relative cases
    // below build on it.
    EXPECT_FALSE(SetCurrentFolder("C:\\NOWHERE"));
    // A path without a root starts from the current folder, also after c:, but D:X starts at the
    // root of D. Single dots and doubled separators vanish, and so do a dot and a blank at the end
    // of a name.
    const std::pair<const char*, const char*> cases[] = {
        {"", "C:\\DATA\\ANNA"},
        {"X.WQM", "C:\\DATA\\ANNA\\X.WQM"},
        {"..\\BEN", "C:\\DATA\\BEN"},
        {"\\X", "C:\\X"},
        {"c:X", "C:\\DATA\\ANNA\\X"},
        {"D:X", "D:\\X"},
        {"C:\\A\\.\\B//C", "C:\\A\\B\\C"},
        {"C:\\A\\NAME. ", "C:\\A\\NAME"},
    };
    for (const auto& [path, full] : cases)
        EXPECT_EQ(FullPath(path), full) << path;
}

TEST(Paths, NothingLeadsOutOfADrive)
{
    // The file lies beside the folder C, one level above the root of the drive, so a single step
    // too far would find it.
    std::ofstream(Home() / "secret") << "x";
    // The last two forms matter because dots and blanks at the end of a name are dropped, which
    // must not turn such a name into a step upwards.
    for (const char* path : {"C:\\..\\secret", "C:\\ZT5XWIN\\..\\..\\secret", "C:/../secret", "..\\..\\..\\secret",
                             "C:\\.. \\secret", "C:\\...\\secret"})
        EXPECT_FALSE(FileExists(path)) << path;
    // At the root there is nothing to go up to, so both steps are dropped and A stays.
    EXPECT_EQ(FullPath("C:\\..\\..\\A"), "C:\\A");
}

TEST(Paths, NamesAreFoundInAnyLetterCaseAndMadeAsGiven)
{
    // Names on the disk are UTF-8, while host paths have one byte for each character: \xDC and
    // \xFC are the large and small u with two dots. Finding this folder takes both the conversion
    // and the comparison without letter case.
    fs::create_directories(Home() / "C/Towns/Müller");
    std::ofstream(Home() / "C/Towns/Müller/Budget.wqm") << "x";
    EXPECT_TRUE(FileExists("C:\\TOWNS\\M\xDCLLER\\BUDGET.WQM"));
    ASSERT_EQ(CreateFolder("C:\\TOWNS\\m\xFCller\\New One"), FileError::None);
    EXPECT_TRUE(fs::exists(Home() / "C/Towns/Müller/New One"));
    // Folders that exist take their spelling from the disk, so towns becomes Towns. The last part
    // does not exist and stays as given.
    EXPECT_EQ(NativePath("c:\\towns\\x.txt"), Home() / "C/Towns/x.txt");
    EXPECT_EQ(FromNativePath((Home() / "C/Towns/Müller").string()), "C:\\Towns\\M\xFCller");
}

TEST(Paths, SayEveryPlaceThatPeoplePick)
{
    fs::create_directories(Home() / "elsewhere/DATA");
    // The target lies outside C, yet a path through the link must still be named on C, as
    // LINKED\DATA below shows.
    fs::create_directory_symlink(Home() / "elsewhere", Home() / "C/LINKED");
    const fs::path stick = Home() / "stick/Logo.png";
    const std::string path = FromNativePath(stick.string());
    // The folder stick belongs to no drive, so it is named from Z, which stands for the root of
    // the file system. The middle of the path depends on where the home lies and is not compared.
    EXPECT_TRUE(path.starts_with("Z:\\") && path.ends_with("\\stick\\Logo.png")) << path;
    EXPECT_EQ(NativePath(path), stick);
    EXPECT_EQ(ReplaceFile(path, "x"), FileError::NotFound); // the folder is missing
    fs::create_directories(stick.parent_path());
    EXPECT_EQ(ReplaceFile(path, "x"), FileError::None);
    EXPECT_TRUE(FileExists(Upper(path)));
    EXPECT_EQ(FromNativePath("/"), "Z:\\");
    EXPECT_EQ(NativePath("Z:"), "/");
    EXPECT_EQ(FromNativePath((Home() / "C/LINKED/DATA/").string()), "C:\\LINKED\\DATA");
    // An empty result says that there is no name: the first has a letter without a byte, the
    // second would lose its dot, and the third would fall into two parts.
    for (const char* name : {"Żaneta", "dot.", "back\\slash"}) // no path of the system finds these
        EXPECT_EQ(FromNativePath((Home() / name).string()), "") << name;
}

TEST(Paths, WhatOthersChangeIsSeenAtOnce)
{
    const fs::path folder = Home() / "C/Others";
    // The second round makes the folder anew under the same name, so an answer remembered from the
    // first round would be wrong. Each check follows its change without a pause.
    for (int round = 0; round < 2; ++round) {
        fs::create_directories(folder);
        EXPECT_FALSE(FileExists("C:\\OTHERS\\LATE"));
        std::ofstream(folder / "Late") << "x";
        EXPECT_TRUE(FileExists("C:\\OTHERS\\LATE"));
        fs::rename(folder / "Late", folder / "Later");
        EXPECT_FALSE(FileExists("C:\\OTHERS\\LATE"));
        EXPECT_TRUE(FileExists("C:\\OTHERS\\LATER"));
        fs::remove_all(folder);
    }
}

TEST(Paths, DrivesComeFromTheSettingsFile)
{
    EXPECT_EQ(Drives(), std::vector<char>{'C'});
    fs::create_directories(Home() / "stick/MEETING");
    // Section names and keys are written in mixed letter case and with blanks around one equals
    // sign, none of which may matter. The folder stick is relative and counts from the home.
    std::ofstream(Home() / "machine.ini")
        << "[drive e]\nfolder = stick\nkind=Removable\n[Drive F]\nFolder=/cd\nKind=cd\n";
    EXPECT_EQ(Drives(), (std::vector<char>{'C', 'E', 'F'}));
    EXPECT_EQ(KindOfDrive('c'), DriveKind::Fixed);
    EXPECT_EQ(KindOfDrive('E'), DriveKind::Removable);
    EXPECT_EQ(KindOfDrive('F'), DriveKind::Cdrom);
    EXPECT_EQ(KindOfDrive('G'), DriveKind::None);
    EXPECT_TRUE(FolderExists("E:\\meeting"));
    EXPECT_EQ(CreateFolder("F:\\X"), FileError::NotFound); // no folder is made where no disk is
    // Now that stick is the folder of drive E, its paths are named there and no longer on Z. The
    // last part, A, need not exist.
    EXPECT_EQ(FromNativePath((Home() / "stick/MEETING/A").string()), "E:\\MEETING\\A");
}

TEST(Paths, TheProgramFolderIsThereAtTheFirstStart)
{
    EXPECT_EQ(ProgramPath(), "C:\\ZT5XWIN\\TEST_PLATFORM_HOST.EXE");
    for (const char* folder : {"SYSTEM", "HELP", "DOC"})
        EXPECT_TRUE(FolderExists(JoinPath("C:\\ZT5XWIN", folder)));
}

TEST(Paths, TemporaryFolderIsOurOwn)
{
    fs::create_directories(Home() / "C/ZT5XWIN/ZT5XTEMP/left over");
    // In the second round the folder is gone, so TempFolder must make it again instead of only
    // repeating the name it gave before; otherwise the file could not be written.
    for (int round = 0; round < 2; ++round) {
        const std::string folder = TempFolder();
        EXPECT_EQ(folder, TempFolder());
        EXPECT_EQ(ReplaceFile(JoinPath(folder, "X"), "x"), FileError::None);
        EXPECT_EQ(ListFolder("C:\\ZT5XWIN\\ZT5XTEMP").size(), 1u); // what a process left that has ended is gone
        fs::remove_all(Home() / "C/ZT5XWIN/ZT5XTEMP");             // somebody tidies up
    }
}

TEST(Paths, NoTemporaryFolderIsMadeWhileItsDriveIsUnknown)
{
    // A folder in the place of the file makes reading fail. TempFolder then returns the common
    // parent, without a folder of its own below it.
    fs::create_directory(Home() / "machine.ini"); // cannot be read
    EXPECT_EQ(TempFolder(), "C:\\ZT5XWIN\\ZT5XTEMP");
}

TEST(Paths, Masks)
{
    struct
    {
        const char *Name, *Mask;
        bool Found, FoundStrictly; // strictly: letter case counts, a trailing `?` is one character
    } const cases[] = {
        {"A.WQM", "*.W?M", true, true},
        {"a.wqm", "*.W?M", true, false},
        {"A.WM", "*.W?M", false, false},
        {"A.WQM.WQM", "*.WQM", true, true},
        {"P", "P??", true, false},
        {"PQ1", "P??", true, true},
        {"NAME.PQ1", "NAME.?Q*", true, true},
        {"NAME.Q", "NAME.?Q*", false, false},
        {"ABCABD", "*ABD", true, true},
        {"AB", "A*B*", true, true},
        {"A", "", false, false},
        {"", "*", true, true},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(MatchMask(c.Name, c.Mask), c.Found) << c.Name << ' ' << c.Mask;
        EXPECT_EQ(MatchMask(c.Name, c.Mask, {.AnyCase = false, .TrailingMarkMayBeEmpty = false}), c.FoundStrictly)
            << c.Name << ' ' << c.Mask;
    }
}
