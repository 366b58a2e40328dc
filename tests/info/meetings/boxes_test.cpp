/*
 * Lays out folders on the test's drive, points the boxes for users, meetings, tool files and
 * drives at them, and checks which entries each one shows and which it selects. Each test writes
 * its files with Put before SetDirectory, because that call reads the disk, and then reads the
 * result back through EntriesOf, GetText or GetEntry. The last test goes on from a list of drives
 * to a whole dialog, in which a sub-meeting is saved to a removable drive.
 */
#include "info/meetings/boxes/file_boxes.h"
#include "tests/info/meetings/users_test.h"

#include <filesystem>
#include <fstream>

using testing::ElementsAre;

using Boxes = UsersTest;

TEST_F(Boxes, OfUsersLeaveOutWhomTheyShould)
{
    // CARL has no CRVUSR.INI, only CARL.USC, and still counts as a user. BEN alone has Protect and
    // Access set.
    Put("", {{"MANAGER\\CRVUSR.INI", AnIni},
             {"BACKUP\\X.USB", "x"},
             {"ANNA\\CRVUSR.INI", AnIni},
             {"BEN\\CRVUSR.INI", "[Variables]\r\nProtect=secret\r\nAccess=2\r\n"},
             {"CARL\\CARL.USC", "x"}});
    // Takes an rvalue, so that each box can be built right in the call.
    const auto listed = [](DirectoryBox&& box) {
        box.SetDirectory("C:\\ZT5XDATA");
        return EntriesOf(&box);
    };
    EXPECT_THAT(listed(UserBox(&Parent, 9)), ElementsAre("ANNA", "BEN", "CARL"));
    // BEN drops out here and comes back when he is the user named in the call, whatever the case
    // of the letters.
    EXPECT_THAT(listed(UnrestrictedUserBox(&Parent, 9, "")), ElementsAre("ANNA", "CARL"));
    EXPECT_THAT(listed(UnrestrictedUserBox(&Parent, 9, "ben")), ElementsAre("ANNA", "BEN", "CARL"));
    // Besides the named user this leaves out CARL, whose folder holds nothing but CARL.USC.
    EXPECT_THAT(listed(ExpandedUserBox(&Parent, 9, "anna", false)), ElementsAre("BEN"));
    EXPECT_THAT(listed(AccessUserBox(&Parent, 9, 2, "", false)), ElementsAre("BEN"));
    // BEN's Access=2 does not reach the 3 asked for, and ANNA, who is named, is shown.
    EXPECT_THAT(listed(AccessUserBox(&Parent, 9, 3, "ANNA", true)), ElementsAre("ANNA"));
}

TEST_F(Boxes, OfMeetingsShowMastersTheirOwnWay)
{
    Put("ANNA", {{"BUDGET\\A.WQM", "x"},
                 {"NEWMST.CON\\A", "x"},
                 {"OLD.CON\\OLD.MSC", "x"},
                 {"TEMPLATE\\A", "x"},
                 {"tour.con\\A", "x"}});
    EXPECT_TRUE(Meetings.SetDirectory(Root + "ANNA", "TOUR.CON"));
    EXPECT_THAT(EntriesOf(&Meetings), ElementsAre("BUDGET", "OLD (Master)", "tour (Master)"));
    // The stem is spelled as on the disk, while the extension comes in capitals, although the
    // folder is "tour.con" and "TOUR.CON" was asked for.
    EXPECT_EQ(Meetings.GetText(), "tour.CON");
    Meetings.SetSysFilter(false);
    Meetings.SetMasterOnly(true);
    // An unknown name ends at the first entry, which is NEWMST.CON now that the filter no longer
    // hides it.
    EXPECT_TRUE(Meetings.SetDirectory({}, "UNKNOWN"));
    EXPECT_EQ(Meetings.GetText(), "NEWMST.CON");

    // OLD.CON is left out because it holds only its archive, and BUDGET because it is the one
    // named.
    ExpandedMtgBox unpacked(&Parent, 9, "BUDGET", false);
    unpacked.SetDirectory(Root + "ANNA");
    EXPECT_THAT(EntriesOf(&unpacked), ElementsAre("tour (Master)"));
    EXPECT_FALSE(unpacked.SetDirectory(Root + "NOBODY"));
}

TEST_F(Boxes, OfToolFilesHideTheExtension)
{
    Put("ANNA", {{"Plan 1.5.WQM", "x"}, {"QUIZ.WQM", "x"}, {"QUIZ.WLM", "x"}, {std::string(23, 'L') + ".WQM", "x"}});
    ToolList list(&Parent, 9);
    // The name of 23 letters is over the limit. The answer must wait before SetDirectory, which
    // meets that name while it fills the list.
    ExpectMessage("exceeds 20 character limit");
    EXPECT_TRUE(list.SetDirectory(Root + "ANNA", "quiz", ".WQM"));
    EXPECT_THAT(EntriesOf(&list), ElementsAre("Plan 1.5", "QUIZ"));
    EXPECT_EQ(list.GetEntry(list.GetSelIndex()), "QUIZ.WQM");

    ToolFileBox box(&Parent, 10);
    // The extension comes without its dot here, unlike in the list above.
    EXPECT_TRUE(box.SetDirectory(Root + "ANNA", Root + "ANNA\\quiz.wqm", "Pl", "WQM"));
    EXPECT_EQ(box.GetCount(), 2);
    EXPECT_EQ(box.GetText(), "Plan 1.5");
}

TEST_F(Boxes, OfDrivesKnowFloppiesAndDataRoots)
{
    const std::string home = getenv("ZENTARA_HOME");
    std::filesystem::create_directory(home + "/d");
    // The folder of drive A is only named, not created, so the drive is known but empty until "/a"
    // is made further down.
    std::ofstream(home + "/machine.ini") << "[Drive A]\nFolder=" << home
                                         << "/a\nKind=removable\n[Drive C]\nFolder=" << home
                                         << "/C\n[Drive D]\nFolder=" << home << "/d\n";
    EXPECT_TRUE(Drives.SetDirectory('d'));
    EXPECT_THAT(EntriesOf(&Drives), ElementsAre("[-C-]", "[-D-]"));
    EXPECT_EQ(Drives.GetText(), "D");
    EXPECT_FALSE(ZTDriveBox(&Parent, 9).SetDirectory());

    UserDriveBox withFloppies(&Parent, 10, true);
    withFloppies.SetDirectory('A');
    // D is gone because its new folder has no ZT5XDATA in it. A is listed even without a disk, as
    // its kind is removable.
    EXPECT_THAT(EntriesOf(&withFloppies), ElementsAre("[-A-]", "[-C-]"));
    ExpectMessage("no memory stick or disk in drive A");
    EXPECT_EQ(withFloppies.GetText(), "A");
    EXPECT_FALSE(withFloppies.HasDisk());

    std::filesystem::create_directory(home + "/a");
    Put("ANNA\\TOUR.CON\\NORTH", {{"CRVMTG.INI", AnIni}});
    Show("ANNA\\TOUR.CON");
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, 6574);
        person::Choose(dialog, 6508, "[-A-]");
        person::Press(dialog, control::Ok);
    });
    EXPECT_TRUE(Users.SaveAsSubMtg(&Parent, Drives, UserNames, Meetings, "NORTH"));
    // On the removable drive the backup goes below BAK\BAK.CON, not below the names of its own
    // user and master.
    EXPECT_TRUE(host::FileExists("A:\\ZT5XDATA\\BAK\\BAK.CON\\BACKUP\\NORTH.SMB"));
}
