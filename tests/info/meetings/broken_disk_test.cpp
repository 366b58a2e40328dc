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

const Tree Old = {{"CRVMTG.INI", AnIni}, {"QUIZ.WQM", "old"}, {"NORTH\\QUIZ.PQ0", "old votes"}};
const Tree New = {{"CRVMTG.INI", AnIni}, {"TEST.WQM", "new"}, {"SOUTH\\TEST.PQ0", "new votes"}};
constexpr SaveOptions All = {.Design = true, .SubMeetings = true, .PollData = true, .Templates = true};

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
        MessagesDismissed messages;
        BreakDiskAtEachCall({.Work =
                                 [&] {
                                     messages.Count = 0;
                                     const bool done = work();
                                     EXPECT_TRUE(done || messages.Count > 0);
                                     return done && messages.Count == 0;
                                 },
                             .AfterFailure = [&] { look(false); },
                             .AfterSuccess = [&] { look(true); }});
    }

    void ExpectOldOrNew(const Tree& found, const Tree& old, const Tree& fresh, bool done)
    {
        EXPECT_THAT(found, AnyOf(done ? fresh : old, fresh));
    }

    const TreeFolder Tour = At("ANNA\\TOUR.CON"), Next = At("ANNA\\NEXT.CON");
    const std::string Backup = Root + "ANNA\\BACKUP\\TOUR.MSB";
};

} // namespace

TEST_F(BrokenDisk, UnderABackup)
{
    ASSERT_TRUE(ArchiveFolderTo(App, Tour, Backup, All));
    Break([&] { return ArchiveFolderTo(App, Next, Backup, All); },
          [&](bool done) {
              EXPECT_EQ(TreeOf("ANNA\\NEXT.CON"), New);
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

TEST_F(BrokenDisk, UnderArchivingInPlaceAndOpeningAgain)
{
    const auto open = [&] {
        return !Tour.IsArchived() || Expander(App, Tour.ArchivePath(), Tour.Path(), true).Unpack();
    };
    Break([&] { return MasterDirMgr(App, Tour.Path(), {}).Compress("TOUR.MSC", Tour.Path(), "DOC", true) && open(); },
          [&](bool) {
              ASSERT_TRUE(open());
              EXPECT_EQ(TreeOf("ANNA\\TOUR.CON"), Old);
          });
}

TEST_F(BrokenDisk, UnderTheRenamingOfAnArchivedMeeting)
{
    Put("ANNA", {{"CRVUSR.INI", "[LastUsed]\r\nMeeting=TOUR.CON\r\n"}});
    ASSERT_TRUE(MasterDirMgr(App, Tour.Path(), {}).Compress("TOUR.MSC", Tour.Path(), "DOC", true));
    const TreeFolder trip = At("ANNA\\TRIP.CON");
    Break([&] { return RenameFolder(Users, Tour, trip); },
          [&](bool done) {
              ASSERT_NE(Tour.Exists(), trip.Exists());
              EXPECT_TRUE(trip.Exists() || !done);
              const TreeFolder& meeting = trip.Exists() ? trip : Tour;
              ASSERT_TRUE(Users.ExpandMtgPath(meeting.Path()));
              EXPECT_EQ(TreeOf("ANNA\\" + meeting.Name()), Old);
          });
}
