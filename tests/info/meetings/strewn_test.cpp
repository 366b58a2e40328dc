// People keep files of their own in their meetings, under names and behind links of their own. Whatever is done to a
// folder, each stays where it is, or lies in the trash where it can be put back.

#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/folders/filling.h"
#include "info/meetings/merge/merging.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/set_transfer.h"
#include "info/workspace/files/tool_set_managers.h"
#include "records/settings.h"
#include "tests/info/meetings/folder_test.h"
#include "tests/support/meeting_fixture.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <set>

using namespace control;
namespace fs = std::filesystem;

namespace {

using Entries = std::map<std::string, std::string>; // contents by the machine's paths; of links, where they lead

// Backup and copy both use this, so what stays behind was not deselected here.
constexpr SaveOptions All = {.Design = true, .SubMeetings = true, .PollData = true, .Templates = true};

std::string ReadNative(const fs::path& file)
{
    // Binary mode keeps the bytes as they are. A file that cannot be opened reads as empty.
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Entries are recorded under the second path, which need not be where the files are: InTrash reads
// a trashed folder but files it under its origin. An empty folder leaves no entry.
void Collect(const fs::path& folder, const fs::path& as, Entries& entries)
{
    for (const auto& entry : fs::directory_iterator(folder)) {
        const fs::path name = as / entry.path().filename();
        // Links have to be tested first, because is_directory follows them: "elsewhere" would be
        // walked into and its files listed as the meeting's own.
        if (entry.is_symlink())
            entries[name] = "-> " + fs::read_symlink(entry).string();
        else if (entry.is_directory())
            Collect(entry, name, entries);
        else
            entries[name] = ReadNative(entry);
    }
}

std::string Unescaped(const std::string& text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // Turns "a%20b" into "a b": at the percent sign, "20" is read as hexadecimal 32, a space,
        // and the index then skips both digits. Two hexadecimal digits must follow each percent
        // sign, or stoi may throw.
        plain += text[i] == '%' ? char(std::stoi(text.substr(i + 1, 2), nullptr, 16)) : text[i];
        i += text[i] == '%' ? 2 : 0;
    }
    return plain;
}

// By where the desktop would put them back. One place may have had several.
std::set<std::pair<std::string, std::string>> InTrash()
{
    std::set<std::pair<std::string, std::string>> all;
    // XDG_DATA_HOME has to be set, as a path cannot be made from the null that getenv returns
    // otherwise.
    const fs::path trash = fs::path(std::getenv("XDG_DATA_HOME")) / "Trash";
    std::error_code none;
    // The error code turns a trash that does not exist yet into an empty loop instead of an
    // exception.
    for (const auto& note : fs::directory_iterator(trash / "info", none)) {
        // A map holds one content per path, so each note gets its own and the set gathers them.
        // That way two files trashed from one place both count.
        Entries entries;
        const std::string text = ReadNative(note);
        const size_t path = text.find("Path=") + 5;
        const fs::path origin = Unescaped(text.substr(path, text.find('\n', path) - path));
        // The stem drops the note's last ending: "QUIZ.WQM.trashinfo" describes "files/QUIZ.WQM".
        const fs::path file = trash / "files" / note.path().stem();
        // Asks about the entry itself, so a trashed link to a folder is not walked into.
        if (fs::is_directory(fs::symlink_status(file)))
            Collect(file, origin, entries);
        else
            entries[origin] = ReadNative(file);
        all.insert(entries.begin(), entries.end());
    }
    return all;
}

// What the program itself keeps up to date.
bool IsOwnRecord(const fs::path& path)
{
    // The comparison minds case: CRVMTG.INI is exempt, while a person's "desktop.ini" must survive
    // like other files.
    return path.extension() == ".INI" || path.filename() == ".CRVMTG.INI.new";
}

class Strewn : public MeetingFixture
{
protected:
    Strewn()
    {
        // What an earlier test threw away would otherwise pass for saved.
        fs::remove_all(fs::path(std::getenv("XDG_DATA_HOME")) / "Trash");
        fs::create_directories(Outside / "docs");
        std::ofstream(Outside / "precious.txt") << "precious";
        Put("MANAGER", {{"NEWMST.CON\\PALETTE.DEF", "m"}, {"NEWMST.CON\\NEWSUB\\PALETTE.DEF", "s"}});
        Put("ANNA", {{"CRVUSR.INI", AnIni}, {"TEMPLATE\\A.TQM", "t"}});
        // A master and its sub-meeting are both strewn. The set's content carries the meeting's
        // name, as in "qOTHER", so a mix-up between folders shows.
        for (const char* meeting : {"BUDGET", "OTHER", "TOUR.CON", "TOUR.CON\\NORTH"}) {
            Put("ANNA\\" + std::string(meeting),
                {{"CRVMTG.INI", AnIni}, {"QUIZ.WQM", "q" + std::string(meeting)}, {"QUIZ.PQ0", "votes"}});
            Strew(fs::path(host::NativePath(Root + "ANNA\\" + meeting)));
        }
    }

    void Strew(const fs::path& folder) const
    {
        // The literal is split because the compiler would read \xDFe as one escape. That name is
        // not valid UTF-8, and "why: me?.txt" has characters Windows does not allow.
        for (const char* name :
             {"\xC5\x81\xC3\xB3\x64\xC5\xBA.txt",
              "Stra\xDF"
              "e.txt",
              ".notes", "why: me?.txt", "results.sav", "logo.psd", "deck.pot", "letter.doc", "QUIZ.WPS", "desktop.ini"})
            std::ofstream(folder / name) << name;
        fs::create_directories(folder / "Photos/2026/May/.thumbs");
        std::ofstream(folder / "Photos/2026/May/deep.jpg") << "deep";
        std::ofstream(folder / "Photos/2026/May/.thumbs/1") << "thumb";
        // These links lead out of the meeting. The last one has a name the program uses itself, so
        // writing through it instead of replacing it would spoil precious.txt.
        fs::create_symlink(Outside / "precious.txt", folder / "link.txt");
        fs::create_directory_symlink(Outside, folder / "elsewhere");
        fs::create_symlink(Outside / "precious.txt", folder / ".CRVMTG.INI.new");
    }

    Entries AllData() const
    {
        Entries entries;
        Collect(host::NativePath(Root), host::NativePath(Root), entries);
        Collect(Outside, Outside, entries);
        return entries;
    }

    CUserManager& Users() const { return Manager().Users(); }

    void Delete(const char* meeting, std::initializer_list<uint32_t> answers)
    {
        // Queued in the order the boxes will come, before the call that raises them.
        for (uint32_t answer : answers)
            person::Answer(answer);
        Users().DeleteMaster(App->MainWindow(), "C", "ANNA", meeting);
    }

    // Lies beside Root, so no deed has business there. Members are initialised before the
    // constructor's body, which already uses it.
    const fs::path Outside = fs::path(host::NativePath("C:\\")) / "outside";
};

} // namespace

// The deeds are plain functions, not members, so the protected parts of the fixture they need are
// made public here.
class EachDeed : public Strewn, public testing::WithParamInterface<std::pair<const char*, void (*)(EachDeed&)>>
{
public:
    using Strewn::App;
    using Strewn::Delete;
    using Strewn::Folder;
    using Strewn::Manager;
    using Strewn::Users;
};

TEST_P(EachDeed, LosesNothing)
{
    const Entries before = AllData();
    GetParam().second(*this);
    const Entries after = AllData();
    const auto trash = InTrash();
    // A file passes if it has the same content at the same path, or if the trash holds that
    // content with that origin. An overwritten file whose old content is not in the trash thus
    // counts as lost. For files outside the meetings the trash is no excuse.
    for (const auto& [path, content] : before) {
        const auto now = after.find(path);
        const bool stays = now != after.end() && now->second == content;
        EXPECT_TRUE(stays || trash.contains({path, content}) || IsOwnRecord(path)) << path;
        EXPECT_TRUE(stays || path.find("/outside/") == path.npos) << path;
    }
    for (const auto& [path, content] : trash)
        EXPECT_EQ(path.find(".new/"), path.npos) << path << " would be put back into a folder that is wiped";
}

// The first half becomes the test's name, so it has to be unique and made of letters, digits or
// underscores.
constexpr std::pair<const char*, void (*)(EachDeed&)> Deeds[] = {
    {"Opening", [](EachDeed& test) { test.Manager().MtgIni()->SetActiveRoster("PEOPLE"); }},
    {"DeletingAMeeting",
     [](EachDeed& test) {
         test.Delete("OTHER", {Yes, Yes});
         EXPECT_FALSE(At("ANNA\\OTHER").Exists());
     }},
    {"KeepingAMeeting",
     [](EachDeed& test) {
         // Taken before the question, so that a deletion begun before the answer No would show.
         const Tree all = TreeOf("ANNA\\OTHER");
         test.Delete("OTHER", {No});
         EXPECT_EQ(TreeOf("ANNA\\OTHER"), all);
     }},
    {"DeletingAMasterMeeting",
     [](EachDeed& test) {
         test.Delete("TOUR.CON", {Yes, Yes, Yes, Yes, Yes}); // NORTH and its votes, Photos, TOUR and its votes
         EXPECT_FALSE(At("ANNA\\TOUR.CON").Exists());
     }},
    {"Restoring",
     [](EachDeed& test) {
         MessagesDismissed messages;
         // BUDGET's backup is restored over OTHER, which has files of the same names. OTHER's own
         // "qOTHER" must then be found in the trash.
         ASSERT_TRUE(ArchiveFolderTo(*test.App, At("ANNA\\BUDGET"), Root + "ANNA\\BACKUP\\B.MTB", All));
         ASSERT_TRUE(RestoreFolder(*test.App, Root + "ANNA\\BACKUP\\B.MTB", At("ANNA\\OTHER")));
         EXPECT_EQ(messages.Count, 1) << "what a backup cannot hold is named, once";
         EXPECT_EQ(TreeOf("ANNA\\OTHER")["Photos\\2026\\May\\deep.jpg"], "deep");
         EXPECT_EQ(TreeOf("ANNA\\OTHER")["letter.doc"], "letter.doc");
     }},
    {"Merging",
     [](EachDeed& test) {
         constexpr uint32_t overwrite = 3343;
         for (uint32_t answer : {overwrite, Ok, Yes})
             person::Answer(answer);
         ExpectMessage(".notes"); // names what has not come along
         EXPECT_TRUE(MergeFolders(*test.App, test.App->MainWindow(), At("ANNA\\BUDGET"), At("ANNA\\OTHER"),
                                  {true, false, true}));
     }},
    {"Purging",
     [](EachDeed& test) {
         person::Answer(Yes);
         EXPECT_TRUE(test.Users().PurgeMeeting(test.App->MainWindow(), {.PollData = true}));
         EXPECT_FALSE(host::FileExists(test.Folder + "QUIZ.PQ0"));
         EXPECT_TRUE(host::FileExists(test.Folder + "results.sav"));
     }},
    {"Copying",
     [](EachDeed& test) {
         MessagesDismissed messages;
         EXPECT_TRUE(CopyFolder(*test.App, At("ANNA\\OTHER"), At("ANNA\\COPY"), All));
         EXPECT_EQ(messages.Count, 1);
         EXPECT_EQ(TreeOf("ANNA\\COPY")["Photos\\2026\\May\\deep.jpg"], "deep");
     }},
    {"ArchivingAndOpeningAgain",
     [](EachDeed& test) {
         person::Answer(Ok);
         EXPECT_TRUE(test.Users().CompressMtg(test.App->MainWindow(), "C", "ANNA", "OTHER", false));
         EXPECT_TRUE(test.Users().ExpandMtgPath(Root + "ANNA\\OTHER"));
     }},
    {"DeletingAndRestoringASet",
     [](EachDeed& test) {
         const auto set = MakeSetManager(test.Folder + "QUIZ.WQM");
         // Puts "qOTHER" in place of "qBUDGET" and then trashes the set. Both contents have the
         // same origin, which is the case InTrash collects pairs for.
         EXPECT_TRUE(InstallSet(test.Manager(), *MakeSetManager(Root + "ANNA\\OTHER\\QUIZ.WQM"), *set));
         EXPECT_EQ(TreeOf("ANNA\\BUDGET")["QUIZ.WQM"], "qOTHER");
         EXPECT_TRUE(TrashSet(test.Manager(), *set));
     }},
};

INSTANTIATE_TEST_SUITE_P(Strewn, EachDeed, testing::ValuesIn(Deeds),
                         [](const auto& deed) { return std::string(deed.param.first); });
