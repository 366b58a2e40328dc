// Whichever call to the disk fails, and wherever the program is stopped: each meeting is whole, old or new.

#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/folders/filling.h"
#include "info/meetings/folders/renaming.h"
#include "info/meetings/merge/merging.h"
#include "platform/testing/broken_disk.h"
#include "tests/info/meetings/users_test.h"

using testing::AnyOf;

namespace {

// Apart from an equal CRVMTG.INI the two trees share no path, so a folder that was replaced by
// half equals neither of them.
const Tree Old = {{"CRVMTG.INI", AnIni}, {"QUIZ.WQM", "old"}, {"NORTH\\QUIZ.PQ0", "old votes"}};
const Tree New = {{"CRVMTG.INI", AnIni}, {"TEST.WQM", "new"}, {"SOUTH\\TEST.PQ0", "new votes"}};
constexpr SaveOptions All = {.Design = true, .SubMeetings = true, .PollData = true, .Templates = true};

// Reads what is told, and overwrites whatever is in the way.
struct ResolutePerson
{
    ResolutePerson() { AwaitNext(); }
    // One answer that holds this object's address is still waiting here, since each box that was
    // handled queued another. It must not run once the object is gone.
    ~ResolutePerson() { person::IsAnswerLeft(); }
    void AwaitNext()
    {
        person::InNextDialog([this](TDialog& box) {
            constexpr uint32_t overwrite = 3343, textOfQuestion = 6596;
            // A box counts as a question if it has both the text and a Cancel button, or the
            // overwrite button. Whatever else opens has told the person something.
            const bool asks = box.Item(textOfQuestion) && box.Item(control::Cancel);
            Told += !asks && !box.Item(overwrite);
            // Queued before the box closes, because the work may open its next box as soon as this
            // one is gone.
            AwaitNext();
            box.Destroy(box.Item(overwrite) ? int(overwrite) : box.Item(control::Yes) ? control::Yes : control::Ok);
        });
    }
    int Told = 0;
};

class BrokenDisk : public UsersTest
{
protected:
    BrokenDisk()
    {
        Put("ANNA\\TOUR.CON", Old);
        Put("ANNA\\NEXT.CON", New);
    }

    // A failure is never passed over in silence.
    void Break(const std::function<bool()>& work, const std::function<void(bool done)>& look)
    {
        // Stays alive through all the runs, as a box may open in any of them.
        ResolutePerson reader;
        BreakDiskAtEachCall({.Work =
                                 [&] {
                                     // The work is run again and again, and what one run told must
                                     // not excuse the silence of the next.
                                     reader.Told = 0;
                                     const bool done = work();
                                     EXPECT_TRUE(done || reader.Told > 0);
                                     // A run that got through but had to tell something does not
                                     // count as done, so that look then accepts the old state too.
                                     return done && reader.Told == 0;
                                 },
                             .AfterFailure = [&] { look(false); },
                             .AfterSuccess = [&] { look(true); }});
    }

    void ExpectOldOrNew(const Tree& found, const Tree& old, const Tree& fresh, bool done)
    {
        // When done, both choices are the fresh tree and nothing else passes. Otherwise the old
        // one passes as well as the fresh one, because a call can fail after the new state is in
        // place. A mixture fails in either case.
        EXPECT_THAT(found, AnyOf(done ? fresh : old, fresh));
    }

    // Members are set before the constructor's body writes any file, so At has to work for folders
    // that are not there yet.
    const TreeFolder Tour = At("ANNA\\TOUR.CON"), Next = At("ANNA\\NEXT.CON");
    const std::string Backup = Root + "ANNA\\BACKUP\\TOUR.MSB";
};

} // namespace

TEST_F(BrokenDisk, UnderABackup)
{
    // The backup holds Old before the disk breaks, so each run has something to lose.
    ASSERT_TRUE(ArchiveFolderTo(App, Tour, Backup, All));
    Break([&] { return ArchiveFolderTo(App, Next, Backup, All); },
          [&](bool done) {
              EXPECT_EQ(TreeOf("ANNA\\NEXT.CON"), New);
              // The archive is judged by what comes out of it: one that cannot be unpacked fails
              // here, before any trees are compared.
              ASSERT_TRUE(Expander(App, Backup, Root + "LOOK", false).Unpack());
              ExpectOldOrNew(TreeOf("LOOK"), Old, New, done);
          });
}

TEST_F(BrokenDisk, UnderARestoreOverAMeeting)
{
    ASSERT_TRUE(ArchiveFolderTo(App, Next, Backup, All));
    Break([&] { return RestoreFolder(App, Backup, Tour); },
          [&](bool done) { ExpectOldOrNew(TreeOf("ANNA\\TOUR.CON"), Old, New, done); });
}

TEST_F(BrokenDisk, UnderAMerge)
{
    Tree both = Old;
    // insert keeps what is there already, which does no harm as both have the same CRVMTG.INI. The
    // result has five files: three of Old and two of New.
    both.insert(New.begin(), New.end());
    Break(
        [&] {
            return MergeFolders(App, &Parent, Next, Tour, {true, true, true});
        },
        [&](bool done) {
            EXPECT_EQ(TreeOf("ANNA\\NEXT.CON"), New);
            ExpectOldOrNew(TreeOf("ANNA\\TOUR.CON"), Old, both, done);
        });
}

TEST_F(BrokenDisk, UnderAMergeThatOverwritesASetOfAnotherUser)
{
    const Tree theirs = {{"CRVMTG.INI", AnIni}, {"TEST.WQM", "theirs"}, {"TEST.PQ0", "their votes"}, {"A.TXT", "a"}};
    Put("BEN\\FAIR", theirs);
    Tree merged = theirs;
    // Overwriting the set TEST takes their votes along, although New has no file at that path: its
    // own votes lie in SOUTH. A.TXT belongs to no set in New and stays.
    merged.erase("TEST.PQ0");
    for (const auto& [name, content] : New)
        merged[name] = content;
    Break(
        [&] {
            return MergeFolders(App, &Parent, Next, At("BEN\\FAIR"), {true, true, true});
        },
        [&](bool done) {
            EXPECT_EQ(TreeOf("ANNA\\NEXT.CON"), New);
            ExpectOldOrNew(TreeOf("BEN\\FAIR"), theirs, merged, done);
        });
}

TEST_F(BrokenDisk, UnderArchivingInPlaceAndOpeningAgain)
{
    // A folder that is not archived counts as open, so this can be called whatever state a failure
    // left behind.
    const auto open = [&] {
        return !Tour.IsArchived() || Expander(App, Tour.ArchivePath(), Tour.Path(), true).Unpack();
    };
    Break([&] { return MasterDirMgr(App, Tour.Path(), {}).Compress("TOUR.MSC", Tour.Path(), "DOC", true) && open(); },
          [&](bool) {
              // The folder may have been left packed or unpacked. Both are fine if it opens now
              // and holds Old, which is why done is not looked at.
              ASSERT_TRUE(open());
              EXPECT_EQ(TreeOf("ANNA\\TOUR.CON"), Old);
          });
}

TEST_F(BrokenDisk, UnderARenaming)
{
    Put("ANNA", {{"CRVUSR.INI", "[LastUsed]\r\nMeeting=TOUR.CON\r\n"}});
    // The order matters: the second case works in LAST.CON, which exists only once the first has
    // renamed NEXT.CON. Where an archive is named, the folder is packed first and renamed in that
    // state.
    const struct
    {
        const char *Folder, *NewName, *Archive;
        Tree Holds;
    } cases[] = {{"ANNA\\NEXT.CON", "LAST.CON", "", New},
                 {"ANNA\\LAST.CON\\SOUTH", "EAST", "SOUTH.SMC", {{"TEST.PQ0", "new votes"}}},
                 {"ANNA\\TOUR.CON", "TRIP.CON", "TOUR.MSC", Old}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.Folder);
        const TreeFolder old = At(one.Folder), renamed = old.Parent().Child(one.NewName);
        if (*one.Archive) {
            ASSERT_TRUE(MasterDirMgr(App, old.Path(), {}).Compress(one.Archive, old.Path(), "DOC", true));
        }
        Break([&] { return RenameFolder(Users, old, renamed); },
              [&](bool done) {
                  // Exactly one of the two names may exist, neither both nor none.
                  ASSERT_NE(old.Exists(), renamed.Exists());
                  EXPECT_TRUE(renamed.Exists() || !done);
                  const TreeFolder& meeting = renamed.Exists() ? renamed : old;
                  // Unpacks a meeting that was renamed as an archive, since its files could not be
                  // compared otherwise.
                  ASSERT_TRUE(Users.ExpandMtgPath(meeting.Path()));
                  // TreeOf puts Root in front by itself, so it is cut off here.
                  EXPECT_EQ(TreeOf(meeting.Path().substr(Root.size())), one.Holds);
              });
    }
}
