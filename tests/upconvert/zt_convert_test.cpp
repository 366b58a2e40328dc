/*
 * Tests the converter as a person or the program starts it: with arguments, answers typed at its
 * questions, and files on disk. Convert runs a new ZTConvert on string streams and returns its
 * success with all it said. IsCurrent uses the same way to ask about one file, so the tests judge
 * a file by the converter's own word. The last tests start from the program's side, where a dialog
 * asks first, and check the search for outdated files.
 */
#include "upconvert/zt_convert.h"

#include "core/util/installation.h"
#include "info/conversion/outdated_files.h"
#include "info/toolfiles/convert_files.h"
#include "platform/testing/broken_disk.h"
#include "tests/core/dialogs/dialog_test.h"
#include "tests/upconvert/old_files.h"

#include <fstream>
#include <gmock/gmock.h>
#include <random>
#include <sstream>

namespace {

using testing::HasSubstr;

const std::string Meeting = "C:\\ZT5XDATA\\ANNA\\BUDGET", Log = "C:\\convert.log";

struct Result
{
    bool Done;
    std::string Said;
};

Result Convert(const std::vector<std::string>& arguments, const std::string& answers = "")
{
    std::istringstream typed(answers);
    std::ostringstream console;
    const bool done = ZTConvert(typed, console).Run(arguments);
    return {done, console.str()};
}

// Sends the output to the temporary folder, so that asking about an old file does not convert the
// file itself.
bool IsCurrent(const std::string& path)
{
    return Convert({"-src=" + path, "-dst=" + host::TempFolder(), "-error=0"}).Said.find("is current") !=
           std::string::npos;
}

} // namespace

TEST(CommandLine, OfArgumentsTakesAnyPathAndOfOneLineEndsAtASecondValue)
{
    tCVTSETTINGS_tag settings;
    // Names count in any case and after - or /, and an empty value is taken from the next
    // argument. The unknown -other and the log without a dash change nothing.
    ParseArguments(
        {"-SRC=C:\\A=B/C D", "/convert=Qst", "-verbose=high", "-error=7", "-other=1", "log=x", "-dst=", "C:\\NEW"},
        settings);
    EXPECT_EQ(settings.sourcePath, "C:\\A=B/C D");
    EXPECT_TRUE(settings.convertKind == ConvertKind::Question && settings.verbosity == Verbosity::High);
    EXPECT_TRUE(settings.errorLevel == OnError::Ask && settings.logPath.empty());
    EXPECT_EQ(settings.destinationPath, "C:\\NEW");
    // In one line, tabs part the arguments and a second = ends the value, so C:\My A=B gives C:\My
    // A. The settings are used again: the unknown kind leaves Question as it was, while the
    // unknown verbosity turns High into Silent.
    ParseCmdLine("ztcvt32\t-convert=what\t-verbose=loud\t-src=C:\\My A=B\t-error=2\t", settings);
    EXPECT_EQ(settings.sourcePath, "C:\\My A");
    EXPECT_TRUE(settings.convertKind == ConvertKind::Question && settings.verbosity == Verbosity::Silent);
    EXPECT_EQ(settings.errorLevel, OnError::Ask);
    EXPECT_THAT(Convert({}).Said, HasSubstr("Usage : ztcvt32"));
    EXPECT_EQ(Convert({"-convert=mtg"}).Said, "No source path specified.\n");
}

TEST(UpConverter, ConvertsATreeWithItsBackupsApartAndTwiceAlike)
{
    const auto old = OldMeeting();
    PutFiles(Meeting, old);
    PutFiles("C:\\ZT5XDATA\\ANNA\\OTHER", {{"V1.WPM", OldRosterFile(5)}});
    PutFiles("C:\\ZT5XWIN\\SYSTEM", {{"CRVFONT.DEF", OldClusterFile(1)}});
    RecordInstallation();
    EXPECT_TRUE(
        Convert({"-convert=all", "-backup=c:\\zt5xdata\\convert", "-log=C:\\ZT5XDATA\\CONVERT\\convert.log"}).Done);
    // The copies lie inside the tree that the second run goes through. That run must leave them as
    // they are, or they would no longer be the old files.
    const DiskContent once = ReadDisk();
    EXPECT_TRUE(Convert({"-convert=root", "-src=C:\\ZT5XDATA"}).Done);
    EXPECT_TRUE(ReadDisk() == once);
    for (const auto& [name, content] : old) {
        EXPECT_TRUE(IsCurrent(Meeting + '\\' + name)) << name;
        EXPECT_TRUE(ContentOf("C:\\ZT5XDATA\\CONVERT\\ANNA\\BUDGET\\" + name) == content) << name;
    }
    EXPECT_EQ(ContentOf("C:\\ZT5XDATA\\CONVERT\\ANNA\\OTHER\\V1.WPM"), OldRosterFile(5));
    EXPECT_TRUE(IsCurrent("C:\\ZT5XWIN\\SYSTEM\\CRVFONT.DEF"));
}

TEST(UpConverter, KeepsInTheTrashWhatItReplacesInAnotherFolder)
{
    const std::string other = "C:\\ZT5XDATA\\ANNA\\OTHER";
    PutFiles(Meeting, {{"V1.WPM", OldRosterFile(5)}, {"TEXTS.WQS", "needs no conversion"}});
    PutFiles(other, {{"V1.WPM", "other people"}, {"TEXTS.WQS", "other texts"}});
    EXPECT_TRUE(Convert({"-convert=mtg", "-src=" + Meeting, "-dst=" + other}).Done);
    EXPECT_NE(ContentOf(other + "\\V1.WPM"), "other people");
    // What needs no conversion is not carried over to the other folder, so nothing is replaced
    // there and nothing of it goes to the trash.
    EXPECT_EQ(ContentOf(other + "\\TEXTS.WQS"), "other texts");
    EXPECT_EQ(host::ListFolder(other).size(), 2u);
    const std::string trash = std::string(std::getenv("XDG_DATA_HOME")) + "/Trash/files/";
    std::ifstream kept(trash + "V1.WPM");
    EXPECT_EQ(std::string(std::istreambuf_iterator(kept), {}), "other people");
    EXPECT_FALSE(std::ifstream(trash + "TEXTS.WQS"));
}

TEST(UpConverter, OverwritesNoCopyOfAnEarlierRun)
{
    const std::string roster = Meeting + "\\V1.WPM", copies = "C:\\ZT5XDATA\\CONVERT\\ANNA\\BUDGET\\";
    PutFiles(Meeting, {{"V1.WPM", OldRosterFile(5)}});
    const std::vector<std::string> arguments = {"-convert=mtg", "-src=" + Meeting, "-backup=C:\\ZT5XDATA\\CONVERT"};
    for (int run = 0; run < 3; ++run)
        EXPECT_TRUE(Convert(arguments).Done);
    EXPECT_EQ(ContentOf(copies + "V1.WPM"), OldRosterFile(5));
    // The first run keeps the old file, the second the current one under a new name, and the third
    // adds nothing.
    EXPECT_EQ(ContentOf(copies + "V1 (2).WPM"), ContentOf(roster));
    EXPECT_EQ(host::ListFolder(copies).size(), 2u);
}

TEST(UpConverter, PassesOverAFileOfALaterReleaseWithoutAWord)
{
    std::string later = OldRosterFile(1);
    // The first record begins at byte 25, so these are the low bytes of its version and of the
    // word after it.
    later[25] = later[27] = 99;
    PutFiles(Meeting, {{"NEW.WPM", later}});
    const Result result = Convert({"-convert=mtg", "-src=" + Meeting});
    EXPECT_TRUE(result.Done);
    EXPECT_THAT(result.Said, Not(HasSubstr("release")));
}

TEST(UpConverter, TakesOnlyTheFilesOfTheToolThatIsNamed)
{
    PutFiles(Meeting, OldMeeting());
    // The path names a tool without an extension; the kind decides which of the V1 files are
    // taken.
    EXPECT_TRUE(Convert({"-convert=qst", "-src=" + Meeting + "\\V1"}).Done);
    EXPECT_TRUE(IsCurrent(Meeting + "\\V1.WQB") && IsCurrent(Meeting + "\\V1.WQC"));
    EXPECT_FALSE(IsCurrent(Meeting + "\\V2.WQB") || IsCurrent(Meeting + "\\V1.WLB"));
    EXPECT_EQ(Convert({"-convert=grp", "-src=" + Meeting + "\\NONE"}).Said, "This specified tool does not exist.\n");
    EXPECT_EQ(Convert({"-src=C:\\TEMPLATE.WQS"}).Said, "Unknown file type: C:\\TEMPLATE.WQS\n");
}

TEST(UpConverter, AsksAfterAFailureAndAbortEndsTheRun)
{
    PutFiles(Meeting, {{"A.WQC", "damaged"}, {"B.WPM", OldRosterFile(1)}});
    const std::vector<std::string> arguments = {"-convert=mtg", "-src=" + Meeting};
    // Retry brings the same error once more, then abort ends the run before B.WPM has its turn.
    const Result aborted = Convert(arguments, "r\na\n");
    EXPECT_FALSE(aborted.Done || IsCurrent(Meeting + "\\B.WPM"));
    EXPECT_THAT(aborted.Said,
                testing::ContainsRegex("Error opening.*\n.*problem file.*\nError opening.*\n.*problem file"));
    // Neither an unknown answer nor the end of the input stops the run: B.WPM is still converted.
    Convert(arguments, "x");
    EXPECT_TRUE(IsCurrent(Meeting + "\\B.WPM"));
}

TEST(UpConverter, ConvertsNoFileOfWhichItCouldKeepNoCopy)
{
    PutFiles(Meeting, {{"B.WPM", OldRosterFile(1)}});
    // A file bears the name of the backup folder, so no copy can be put there.
    host::ReplaceFile("C:\\COPIES", "a file");
    EXPECT_FALSE(Convert({"-convert=mtg", "-src=" + Meeting, "-backup=C:\\COPIES", "-error=0"}).Done);
    EXPECT_EQ(ContentOf(Meeting + "\\B.WPM"), OldRosterFile(1));
}

TEST(UpConverter, LeavesEachFileOldOrNewOnADiskThatBreaks)
{
    auto old = OldMeeting();
    PutFiles(Meeting, {{"V1.WQC", old["V1.WQC"]}, {"V1.WPM", old["V1.WPM"]}, {"V1.WLB", old["V1.WLB"]}});
    BreakDiskAtEachCall({.Work = [] {
        return Convert({"-convert=mtg", "-src=" + Meeting, "-backup=C:\\B", "-error=0"}).Done;
    }});
}

// The sanitizers watch.
TEST(UpConverter, AccountsForEveryDamagedFileAndConvertsTheRest)
{
    // A fixed seed gives the same damage in every run, so a failure can be repeated.
    std::mt19937 random(3);
    for (int round = 0; round < 8; ++round) {
        auto files = OldMeeting();
        for (auto& [name, content] : files) {
            const std::string versions = content.substr(25, 4); // a later one is passed over without a word
            for (int n = random() % 6; n > 0; --n)
                content[random() % 70] = static_cast<char>(random());
            content.replace(25, 4, versions);
            // Half of the files are cut as well, to between one byte and their full length, so
            // none is empty.
            if (random() % 2)
                content.resize(1 + random() % content.size());
        }
        files["Z.WPM"] = OldRosterFile(2);
        PutFiles(Meeting, files);
        Convert({"-convert=mtg", "-src=" + Meeting, "-log=" + Log});
        const std::string log = ContentOf(Log);
        for (const auto& [name, content] : files) {
            const std::string path = Meeting + '\\' + name;
            // A file that changed must be current and logged as converted; one that did not must
            // have a line in the log that says why.
            if (ContentOf(path) != content)
                EXPECT_TRUE(IsCurrent(path) && log.find(path + " was converted") != std::string::npos) << name;
            else
                EXPECT_TRUE(log.find("source file " + path) != std::string::npos ||
                            log.find(path + " is ") != std::string::npos)
                    << name;
        }
        EXPECT_TRUE(IsCurrent(Meeting + "\\Z.WPM"));
    }
}

using Questions = DialogTest;

TEST_F(Questions, StartTheConverterOnlyAfterYesAndWaitForIt)
{
    constexpr uint32_t keepCopies = 6811;
    // The = and the space have to reach the converter whole. Read as one line, the path would end
    // at ...\ANNA\A.
    const std::string folder = "C:\\ZT5XDATA\\ANNA\\A=B C", roster = folder + "\\V1.WPM";
    PutFiles(folder, {{"V1.WPM", OldRosterFile(3)}});
    person::Answer(control::No);
    EXPECT_FALSE(ConvertMtg(nullptr, folder + '\\') || IsCurrent(roster));
    person::InNextDialog([](TDialog& question) {
        person::Press(question, keepCopies);
        person::Look(question, "convert-meeting");
        person::Press(question, control::Yes);
    });
    EXPECT_TRUE(ConvertMtg(nullptr, folder + '\\') && IsCurrent(roster));
    EXPECT_THAT(ContentOf(folder + "\\convert.log"), HasSubstr("converted successfully"));
    EXPECT_EQ(ContentOf("C:\\ZT5XDATA\\CONVERT\\ANNA\\A=B C\\V1.WPM"), OldRosterFile(3));

    for (const auto& convert :
         {std::function([&] { return ConvertFile(roster); }), std::function([] { return ConvertOverall(nullptr); })}) {
        // Written anew each time, because the conversion before has made the roster current.
        PutFiles(folder, {{"V1.WPM", OldRosterFile(3)}});
        person::Answer(control::Yes);
        EXPECT_TRUE(convert() && IsCurrent(roster));
    }
}

TEST_F(Questions, AreFollowedByAWordWhenSomethingCouldNotBeConverted)
{
    constexpr uint32_t boxText = 3590;
    PutFiles(Meeting, {{"A.WQC", "damaged"}, {"B.WPM", OldRosterFile(1)}});
    person::Answer(control::Yes);
    // The second dialog comes after the conversion and names the log. ConvertMtg still returns
    // true, though A.WQC failed.
    person::InNextDialog([](TDialog& box) {
        EXPECT_THAT(box.GetItemText(boxText),
                    testing::AllOf(HasSubstr("Check that the disk has room"), HasSubstr(Meeting + "\\convert.log")));
        person::Press(box, control::Ok);
    });
    EXPECT_TRUE(ConvertMtg(nullptr, Meeting) && IsCurrent(Meeting + "\\B.WPM"));
}

TEST(OutdatedFiles, AreKnownUntilTheyAreConverted)
{
    for (const auto& [name, content] : OldMeeting()) {
        // The files of earlier rounds are still there but converted, so only the new one can be
        // found outdated.
        PutFiles(Meeting, {{name, content}});
        EXPECT_EQ(HasOutdatedFiles("C:\\ZT5XDATA"), !name.starts_with("CRV")) << name; // clusters are the system's
        Convert({"-src=" + Meeting + '\\' + name});
        EXPECT_FALSE(HasOutdatedFiles("C:\\ZT5XDATA")) << name;
    }
}
