/*
 * Follows archives from the packing method through the byte format up to whole users and meetings.
 * The lower tests pack bytes and encode folders in memory, then cut or alter them, because
 * decoding must refuse what it cannot vouch for. The upper ones lay out a tree on the test disk,
 * compress or copy it, and compare the tree that comes back. Random input has fixed seeds, so a
 * failure can be repeated.
 */
#include "info/meetings/archive/archive_format.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/filling.h"
#include "platform/host/implode.h"
#include "tests/info/meetings/users_test.h"

#include <random>

using namespace std::string_literals;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Archives = UsersTest;

// A master with a sub-meeting, votes, a roster and a template. TOUR.DOC bears the name of its
// folder, which matters when a copy gets another name.
const Tree Master = {{"CRVMTG.INI", AnIni},         {"QUIZ.WQM", "questions"},    {"TOUR.DOC", "note"},
                     {"NORTH\\CRVMTG.INI", AnIni},  {"NORTH\\QUIZ.PQ0", "votes"}, {"NORTH\\AUTO_0.WPM", "roster"},
                     {"TEMPLATE\\DAY.SMT", "shelf"}};

// Small but varied: a long run that packs well, an empty member, and a second folder.
std::string Sample()
{
    return *EncodeArchive({{"", {{"A.WQM", std::string(3000, 'a') + "end"}, {"EMPTY.WQN", ""}}},
                           {"SUB", {{"B.PQ0", "votes votes votes"}}}});
}

} // namespace

TEST(Implode, ReadsAStreamOfAnotherWriter)
{
    // The example that descriptions of the method give.
    EXPECT_EQ(host::Explode("\x00\x04\x82\x24\x25\x8f\x80\x7f"s, 13), "AIAIAIAIAIAIA");
    EXPECT_EQ(host::Crc32("123456789"), 0xCBF43926u);
}

TEST(Implode, GivesBackWhatWentInAndNeverMore)
{
    std::mt19937 random(1);
    // The sizes lie on both sides of 4096, where an error by one would show, and 0 tests an empty
    // input.
    for (size_t size : {0, 1, 2, 4095, 4096, 4097, 8192, 70'000}) {
        // From a single repeated byte, which packs best, to noise, which hardly packs at all.
        for (unsigned variety : {1u, 4u, 256u}) {
            std::string bytes(size, 0);
            for (char& byte : bytes)
                byte = char(random() % variety);
            const std::string packed = host::Implode(bytes);
            EXPECT_EQ(packed.substr(0, 2), "\x00\x06"s);
            // Compared inside EXPECT_TRUE so that a failure prints size and variety and not up to
            // 70,000 bytes.
            EXPECT_TRUE(host::Explode(packed, size) == bytes) << size << " " << variety;
            EXPECT_FALSE(host::Explode(packed, size + 1));
            // The caller's size must be met exactly, neither more nor less. The guard keeps 0 - 1
            // from wrapping round to the largest size_t.
            EXPECT_FALSE(size > 0 && host::Explode(packed, size - 1));
        }
    }
}

TEST(ArchiveFormat, HasItsFieldsAtTheirPlaces)
{
    const std::string packed = host::Implode("x");
    // The check sum is taken over the packed bytes, not over the content "x".
    const uint32_t crc = host::Crc32(packed);
    const std::string head = "ZT5X_CMP\0\1\0\0\0"s + "\1\0\0\0\0\0\0\0\0\0"s + "\2\0\0\0\0\0"s + char(packed.size()) +
                             "\0\0\0\1\0\0\0"s + std::string(reinterpret_cast<const char*>(&crc), 4);
    const std::string in1970 = "\x00\x80\x3e\xd5\xde\xb1\x9d\x01"s;
    EXPECT_EQ(EncodeArchive({{"", {{"A", "x", FileTime{0}}}}}), "\2\0"s + head + in1970 + "A\0"s + packed);

    std::vector<ArchiveFolder> first;
    // The same head after another first number, and without the eight bytes of time before the
    // name. Such an archive must still be read, with its member's time left unset.
    ASSERT_EQ(DecodeArchive("\1\0"s + head + "A\0"s + packed, first), ArchiveFault::None);
    EXPECT_EQ(first[0].Members[0].Content, "x");
    EXPECT_FALSE(first[0].Members[0].Time);
}

TEST(ArchiveFormat, RefusesNamesThatLeadElsewhere)
{
    std::vector<ArchiveFolder> found;
    // Besides climbing out, absolute paths and drives, the list has names ending in a dot or a
    // space. Windows drops those at the end of a name, so ".. " could turn into "..". Each is
    // tried as a folder and as a member.
    for (const char* name : {"..", "..\\X", "A\\..\\..\\X", "\\X", "C:X", "A/B", ".. ", "A\\\\B", "*", "A\\ ."}) {
        EXPECT_EQ(DecodeArchive(*EncodeArchive({{name, {}}}), found), ArchiveFault::Damaged) << name;
        EXPECT_EQ(DecodeArchive(*EncodeArchive({{"", {{name, "x"}}}}), found), ArchiveFault::Damaged) << name;
    }
    // Dots and spaces inside a name are harmless, and so is a folder within a folder; a stricter
    // check would refuse real names.
    EXPECT_EQ(DecodeArchive(*EncodeArchive({{"A\\B", {{"Plan 1.5.WQM", "x"}}}}), found), ArchiveFault::None);
}

TEST(ArchiveFormat, RefusesWhatIsCutAndNeverGivesAlteredContent)
{
    const std::string sound = Sample();
    std::vector<ArchiveFolder> good, found;
    ASSERT_EQ(DecodeArchive(sound, good), ArchiveFault::None);
    // Tries each shorter length, including 0, so no cut may pass for a complete archive.
    for (size_t size = 0; size < sound.size(); ++size)
        EXPECT_NE(DecodeArchive(sound.substr(0, size), found), ArchiveFault::None) << size;

    // Names, times and unused bytes have no check sum in this format.
    const auto contents = [](const std::vector<ArchiveFolder>& folders) {
        std::vector<std::string> all;
        for (const ArchiveFolder& folder : folders)
            for (const ArchiveMember& member : folder.Members)
                all.push_back(member.Content);
        return all;
    };
    std::mt19937 random(2);
    for (int round = 0; round < 5000; ++round) {
        std::string altered = sound;
        for (unsigned changes = 1 + random() % 3; changes > 0; --changes)
            altered[random() % altered.size()] = char(random());
        // An altered archive may be accepted, for instance when the change hit a name, but then
        // its contents must be the original ones.
        if (DecodeArchive(altered, found) == ArchiveFault::None) {
            ASSERT_EQ(contents(found), contents(good));
        }
    }
}

TEST_F(Archives, AlteredAtRandomWriteNothingOutsideTheirFolder)
{
    const MessagesDismissed messages;
    std::mt19937 random(3);
    for (int round = 0; round < 60; ++round) {
        std::string altered = Sample();
        // Takes turns between the folder's name and the member's.
        const size_t name = altered.find(round % 2 ? "SUB" : "A.WQM");
        // Draws from six characters, the dot twice, to make names that climb or start at a root
        // likely. Three letters are replaced and the length stays, so the rest of the archive
        // remains readable.
        for (size_t i = 0; i < 3; ++i)
            altered[name + i] = "..\\/:A"[random() % 6];
        Put("", {{"X.MTB", altered}});
        const bool done = Expander(App, Root + "X.MTB", Root + "IN\\HERE", false).Unpack();
        // All or nothing: a refused archive must not leave a part behind.
        EXPECT_EQ(TreeOf("IN\\HERE").empty(), !done);
        host::RemoveTree(Root + "IN\\HERE");
        // With the target removed, the archive must be the sole file left; another one would have
        // been written outside.
        ASSERT_THAT(NamesIn(""), ElementsAre("X.MTB"));
    }
    // Guards the test itself: if few of the 60 rounds led to a message, the altered names would
    // not have been dangerous enough to prove anything.
    EXPECT_GT(messages.Count, 30);
}

TEST_F(Archives, TakeMoreFoldersAndAskForEachMember)
{
    Put("ANNA", {{"A.WQM", "a"}, {"B.WQM", "b"}, {"OUT\\A.WQM", "mine"}});
    // A date unlike the present one, so that the check below can tell a restored time from the
    // moment of unpacking.
    host::SetFileDate(Root + "ANNA\\B.WQM", {2'000'000'000});
    Compressor compressor(App, Root + "X.MTB", false);
    ASSERT_TRUE(compressor.Compress({Root + "ANNA\\A.WQM"}));
    ASSERT_TRUE(compressor.AppendDirectory("DEEP\\ER", {Root + "ANNA\\B.WQM"}));

    ExpectMessage("B.WQM", control::Yes);
    // The No leaves the file that was there. It also keeps the archive, which could otherwise go
    // once its content is out.
    ExpectMessage("A.WQM", control::No);
    EXPECT_TRUE(Expander(App, Root + "X.MTB", Root + "ANNA\\OUT", true).Expand(true));
    EXPECT_EQ(TreeOf("ANNA\\OUT"), (Tree{{"A.WQM", "mine"}, {"DEEP\\ER\\B.WQM", "b"}}));
    FileInfo info;
    host::GetFileInfo(Root + "ANNA\\OUT\\DEEP\\ER\\B.WQM", info);
    EXPECT_EQ(info.Changed.Seconds, 2'000'000'000);
    EXPECT_TRUE(host::FileExists(Root + "X.MTB")) << "not all has come out";
}

TEST_F(Archives, StayAsTheyWereWhenASourceCannotBeRead)
{
    const Tree before = {{"A.WQM", "a"}, {"X.MTB", Sample()}};
    Put("ANNA", before);
    ExpectMessage("GONE.WQM");
    // One source is there and one is missing. Neither the older archive nor A.WQM may be lost,
    // though the first could already have been packed.
    EXPECT_FALSE(Compressor(App, Root + "ANNA\\X.MTB", true).Compress({Root + "ANNA\\A.WQM", Root + "ANNA\\GONE.WQM"}));
    EXPECT_EQ(TreeOf("ANNA"), before);
}

TEST_F(Archives, HoldAUserInPlaceAndGiveAllBack)
{
    Put("ANNA", {{"CRVUSR.INI", AnIni}, {"ANNA.DOC", "note"}, {"PLAIN\\CRVMTG.INI", AnIni}});
    Put("ANNA\\TOUR.CON", Master);
    // An empty folder has no file to carry its name, so the archive must record the folder itself.
    host::CreateFolder(Root + "ANNA\\TOUR.CON\\SOUTH");
    // Locked files must still be packed and removed, and come back locked.
    ASSERT_TRUE(LockFiles(At("ANNA"), true));
    const Tree before = TreeOf("ANNA");

    person::Answer(control::Ok);
    ASSERT_TRUE(Users.CompressUser(&Parent, "C:", "ANNA", true));
    // The note stays outside, beside the archive, so it can be read without unpacking.
    EXPECT_THAT(NamesIn("ANNA"), ElementsAre("ANNA.DOC", "ANNA.USC"));
    EXPECT_THAT(At("ANNA").Children(), IsEmpty());

    // ExpandUser takes no name and works on the current model, so that has to point at ANNA first.
    Users.CurrentModel.SetUser("ANNA", "C:");
    ASSERT_TRUE(Users.ExpandUser());
    EXPECT_EQ(TreeOf("ANNA"), before);
    EXPECT_TRUE(At("ANNA\\TOUR.CON\\SOUTH").Exists());
    EXPECT_EQ(host::DeleteFile(Root + "ANNA\\TOUR.CON\\NORTH\\QUIZ.PQ0"), FileError::ReadOnly);
}

TEST_F(Archives, BesideAnIniAreStale)
{
    // The ini shows that the folder is already unpacked. The archive has an A.WQM of its own that
    // would overwrite the newer one, so it is removed unread.
    Put("ANNA\\BUDGET", {{"CRVMTG.INI", AnIni}, {"A.WQM", "newer"}, {"BUDGET.MTC", Sample()}});
    EXPECT_TRUE(Users.ExpandMtgPath(Root + "ANNA\\BUDGET"));
    EXPECT_EQ(TreeOf("ANNA\\BUDGET"), (Tree{{"CRVMTG.INI", AnIni}, {"A.WQM", "newer"}}));
}

TEST_F(Archives, AndCopiesHoldWhatWasTicked)
{
    Put("ANNA\\TOUR.CON", Master);
    Put("ANNA\\TOUR.CON", {{"LOGO.PNG", "picture"}, {"QUIZ.SQ0", "statistics"}});
    // PollData is left out, so QUIZ.PQ0 and QUIZ.SQ0 must not arrive, while the roster of the
    // sub-meeting does.
    const SaveOptions withoutVotes = {.Design = true, .SubMeetings = true, .Templates = true};
    const auto expected = [](const std::string& note) {
        // The note takes the name of the new folder, TOUR.DOC becoming COPY.DOC or BACK.DOC. Its
        // place in the sorted list moves with it, hence the unordered match.
        return testing::UnorderedElementsAre("CRVMTG.INI", "LOGO.PNG", "QUIZ.WQM", note, "NORTH\\AUTO_0.WPM",
                                             "NORTH\\CRVMTG.INI", "TEMPLATE\\DAY.SMT");
    };
    ASSERT_TRUE(CopyFolder(App, At("ANNA\\TOUR.CON"), At("ANNA\\COPY.CON"), withoutVotes));
    EXPECT_THAT(NamesIn("ANNA\\COPY.CON"), expected("COPY.DOC"));
    ASSERT_TRUE(ArchiveFolderTo(App, At("ANNA\\TOUR.CON"), Root + "ANNA\\BACKUP\\B.MSB", withoutVotes));
    ASSERT_TRUE(RestoreFolder(App, Root + "ANNA\\BACKUP\\B.MSB", At("ANNA\\BACK.CON")));
    EXPECT_THAT(NamesIn("ANNA\\BACK.CON"), expected("BACK.DOC"));

    ASSERT_TRUE(CopyFolder(App, At("ANNA\\TOUR.CON"), At("ANNA\\BARE"), {.Design = true, .PollData = true}));
    EXPECT_THAT(NamesIn("ANNA\\BARE"), ElementsAre("BARE.DOC", "CRVMTG.INI", "LOGO.PNG", "QUIZ.SQ0", "QUIZ.WQM"));
    // The votes go into a sub-meeting named after the source, with an ini of its own, while the
    // design stays at the top.
    ASSERT_TRUE(CopyFolder(App, At("ANNA\\BARE"), At("ANNA\\APART.CON"),
                           {.Design = true, .PollData = true, .KeepDataApart = true}));
    EXPECT_THAT(NamesIn("ANNA\\APART.CON"),
                ElementsAre("APART.DOC", "BARE\\CRVMTG.INI", "BARE\\QUIZ.SQ0", "CRVMTG.INI", "LOGO.PNG", "QUIZ.WQM"));

    ExpectMessage("onto itself");
    // The names differ in case alone and mean the same folder.
    EXPECT_FALSE(CopyFolder(App, At("ANNA\\BARE"), At("ANNA\\bare"), withoutVotes));
}

TEST_F(Archives, ACopyWithItsVotesApartKeepsTheActiveRosterThere)
{
    Put("ANNA\\DAY", {{"CRVMTG.INI", AnIni}, {"People.WPM", "this year's"}, {"Old.WPM", "last year's"}});
    CMtgIni ini(Root + "ANNA\\DAY\\CRVMTG.INI"), copy(Root + "ANNA\\TOUR.CON\\DAY\\CRVMTG.INI");
    // The active roster and the one last chosen differ on purpose: the copy has to name
    // People.WPM, not Old.WPM.
    ASSERT_TRUE(ini.SetActiveRoster("People") && ini.SetCur(CMtgIni::Tool::Roster, "Old.WPM"));
    ASSERT_TRUE(ini.SetCur(CMtgIni::Tool::Group, "TEAMS.WGM"));
    ASSERT_TRUE(CopyFolder(App, At("ANNA\\DAY"), At("ANNA\\TOUR.CON"),
                           {.Design = true, .PollData = true, .KeepDataApart = true}));
    EXPECT_EQ(copy.GetRosterFile(), "People.WPM");
    EXPECT_EQ(copy.GetCur(CMtgIni::Tool::Group), "TEAMS.WGM");
}

TEST_F(Archives, OfAToolHoldItsFilesAlone)
{
    Put("ANNA\\BUDGET", {{"QUIZ.WQM", "q"}, {"QUIZ.PQ0", "v"}, {"QUIZ.WLM", "l"}});
    ToolBackupMgr tool(App, Root + "ANNA\\BUDGET", {});
    EXPECT_FALSE(tool.Compress("NONE.BAK", Root + "ANNA\\BACKUP", "NONE.*", false));
    // The second letter of the ending must be Q, so WQM and PQ0 match and WLM stays out. In the
    // call before, a mask that matches nothing is a failure and not an empty archive.
    ASSERT_TRUE(tool.Compress("QUIZ.BAK", Root + "ANNA\\BACKUP", "QUIZ.?Q*", false));
    ASSERT_TRUE(ToolBackupMgr(App, Root + "ANNA\\BACKUP", {}).Expand("QUIZ.BAK", Root + "ANNA\\NEW", false, false));
    EXPECT_EQ(TreeOf("ANNA\\NEW"), (Tree{{"QUIZ.WQM", "q"}, {"QUIZ.PQ0", "v"}}));
}

TEST(NoteMask, GoesWithItsBar)
{
    // At the end DOC takes the bar before it along, at the start the bar after it, and alone it
    // leaves an empty mask. A bar left over would stand for an empty entry.
    for (auto [masks, rest] : {std::pair("W??|P??|S??|DOC"s, "W??|P??|S??"), {"DOC|INI", "INI"}, {"DOC", ""}}) {
        UserDirMgr::RemoveNoteMask(masks);
        EXPECT_EQ(masks, rest);
    }
}
