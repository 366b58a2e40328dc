/*
 * Checks what stands between a person and a higher access level or a protected folder: codes,
 * passwords, locks and the command line. A test first lays out folders and secrets on the test
 * disk, then queues the answers and expected messages, and last makes the call that opens the
 * dialogs; an answer queued after that call would come too late. Users remembers passwords already
 * entered, so tests make it forget them or start a second manager to see a dialog again. Several
 * tests also read the disk afterwards, since a secret must not be left there in clear.
 */
#include "info/meetings/access/access_dialogs.h"
#include "info/meetings/access/protecting.h"
#include "info/meetings/folders/filling.h"
#include "info/meetings/merge/merging.h"
#include "platform/host/files/disk.h"
#include "platform/host/text.h"
#include "platform/testing/broken_disk.h"
#include "tests/info/meetings/users_test.h"

namespace {

constexpr uint32_t CodeId = 7321, PasswordId = 6667, AgainId = 6668, RemoveId = 6669, LockId = 6671;

class Access : public UsersTest
{
protected:
    Access()
    {
        // ANNA is a user with a plain meeting, BUDGET, and a master, TOUR.CON, that holds the
        // sub-meeting NORTH. Protection of NORTH therefore also matters to whoever handles the
        // master.
        Put("ANNA", {{"CRVUSR.INI", AnIni}, {"BUDGET\\CRVMTG.INI", AnIni}, {"TOUR.CON\\NORTH\\CRVMTG.INI", AnIni}});
    }

    CSysIni& System() { return *Users.CurrentModel.SysIni(); }

    // Ends with Ok. When the dialog refuses the entry it stays open, so this can be called again
    // on the same dialog.
    static void TypeTwice(TDialog& dialog, const std::string& first, const std::string& second)
    {
        person::Fill(dialog, PasswordId, first);
        person::Fill(dialog, AgainId, second);
        person::Press(dialog, control::Ok);
    }

    void Protect(const std::string& path, const std::string& password, bool isShared = false)
    {
        person::InNextDialog([=](TDialog& dialog) {
            // Has to be announced before TypeTwice, whose Ok brings the message up.
            if (isShared)
                ExpectMessage("Another folder has this password already");
            TypeTwice(dialog, password, password);
        });
        EXPECT_EQ(ProtectFolder(Users, &Parent, At(path)), Protection::NewPassword);
        // Setting a password also makes it known to this manager. Without this line the tests that
        // follow would not meet the password dialog.
        Users.AskPasswordAgain(At(path));
    }

    // Compares in upper case because passwords are accepted in any case, so a copy in other
    // letters would give them away as well. It finds readable text, not encoded forms.
    static void ExpectNowhere(const std::string& secret)
    {
        for (const auto& [name, content] : ReadDisk())
            EXPECT_EQ(host::Upper(content).find(host::Upper(secret)), std::string::npos) << name;
    }
};

} // namespace

TEST_F(Access, AHigherLevelCostsItsCodeWhichIsThenNoLongerReadable)
{
    System().SetLevel4("Sesame");
    EXPECT_TRUE(Users.AllowAccess(eAccessLevel::Facilitator));
    EXPECT_FALSE(Users.AllowAccess(eAccessLevel(5)));

    // A wrong code keeps the dialog open, so it takes a Cancel to end it. The level must then be
    // the one from before.
    person::InNextDialog([](TDialog& dialog) {
        ExpectMessage("not right");
        person::Fill(dialog, CodeId, "barley");
        person::Press(dialog, control::Ok);
        person::Press(dialog, control::Cancel);
    });
    EXPECT_FALSE(Users.AllowAccess(eAccessLevel::Administrator));
    EXPECT_EQ(Users.GetAccessLevel(), eAccessLevel::Facilitator);

    // The first round meets the code in clear and replaces it; the second must match what was put
    // in its place, typed in other letters.
    for (const char* typed : {"sesame", "SESAME"}) {
        AnswerWith(CodeId, typed);
        EXPECT_TRUE(Users.AllowAccess(eAccessLevel::Administrator));
        ExpectNowhere("sesame");
        // 7 is no level and ends up as Facilitator. That also takes the Administrator level away
        // again, so the next round has to ask for the code.
        Users.SetAccessLevel(eAccessLevel(7));
        EXPECT_EQ(Users.GetAccessLevel(), eAccessLevel::Facilitator);
    }
}

TEST_F(Access, ARunBeginsAtLevel3UnlessTheCommandLineSaysOtherwise)
{
    System().SetLevel3("Sesame");
    System().SetLevel4("Barley");
    // The pairs are the level given and the level begun with. 0 means none was given and leads to
    // 3. Level 3 has a code too, yet no answer is queued for it: starting there does not ask. 4
    // asks, and the Cancel falls back to 3.
    for (const auto& [given, begun] : {std::pair(0, 3), {1, 1}, {3, 3}, {4, 3}}) {
        App.Options = {.Path = Root + "ANNA\\BUDGET", .Access = given};
        if (given == 4)
            person::Answer(control::Cancel); // its code
        EXPECT_TRUE(Users.UsrStartup());
        EXPECT_EQ(int(Users.GetAccessLevel()), begun);
    }
}

TEST_F(Access, ALevelWithoutACodeSaysSoAndIsGranted)
{
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, 7322, GetString(19842));
        // Queued from inside the first dialog, because its Ok opens the second one before it
        // returns.
        person::InNextDialog([](TDialog& code) {
            EXPECT_THAT(code.GetItemText(7320), testing::HasSubstr("No code is set"));
            person::Press(code, control::Ok);
        });
        person::Press(dialog, control::Ok);
    });
    Users.ChooseAccessLevel(&Parent);
    EXPECT_EQ(Users.GetAccessLevel(), eAccessLevel::Administrator);
}

TEST_F(Access, ACodeThatIsLeftAloneStays)
{
    const std::string two = StoredSecret("two");
    AccessCodeDlg::Codes codes = {two, StoredSecret("three"), StoredSecret("four")};
    // The three codes take three ways: the first is not touched, the second is typed anew, the
    // third is emptied. A single Back is enough for "four", so the key clears the stored code as a
    // whole and not its last letter.
    person::InNextDialog([](TDialog& dialog) {
        person::Fill(dialog, 7318, "new");
        person::Press(dialog, 7319);
        person::Key(key::End);
        person::Key(key::Back);
        person::Press(dialog, control::Ok);
    });
    ASSERT_EQ(AccessCodeDlg(&Parent, codes).Execute(), 1);
    EXPECT_EQ(codes[0], two);
    EXPECT_TRUE(SecretMatches(codes[1], "NEW") && !IsClearSecret(codes[1]));
    EXPECT_EQ(codes[2], "");
}

TEST_F(Access, ANewPasswordMustBeLongEnoughAndTypedTwice)
{
    Put("ANNA\\BUDGET", {{"CRVMTG.INI", "[Variables]\r\nProtect=outofforce\r\n"}, {"QUIZ.WQM", "q"}});
    // Three refusals in a row within one dialog: empty fields, two entries that differ in the last
    // letter, and five letters where six are needed. The last entry passes although its halves
    // differ in case.
    person::InNextDialog([](TDialog& dialog) {
        ExpectMessage("both fields");
        person::Press(dialog, control::Ok);
        ExpectMessage("differ");
        TypeTwice(dialog, "tenletters", "tenlettera");
        ExpectMessage("at least 6");
        TypeTwice(dialog, "short", "short");
        person::Press(dialog, LockId);
        TypeTwice(dialog, "tenletters", "TENLETTERS");
    });
    ProtectFolder(Users, &Parent, At("ANNA\\BUDGET"));
    ExpectNowhere("tenletters");
    EXPECT_EQ(host::DeleteFile(Root + "ANNA\\BUDGET\\QUIZ.WQM"), FileError::ReadOnly);

    // The first manager knows the password already. A second one has to get it from the disk,
    // which shows that it was written at once and not at the end of the run.
    CUserManager nextRun(App, App.GetStartupPath()); // although this one has not ended
    ASSERT_TRUE(nextRun.InitSystem());
    AnswerWith(PasswordId, "TenLetters");
    EXPECT_TRUE(nextRun.ValidatePath(At("ANNA\\BUDGET").Model()));
}

TEST_F(Access, FilesAreLockedAndUnlockedWithoutAPassword)
{
    Put("ANNA\\BUDGET", {{"QUIZ.WQM", "q"}});
    // The same button locks in the first round and unlocks in the second, so the file can be
    // deleted just after the second.
    for (const FileError expected : {FileError::ReadOnly, FileError::None}) {
        person::InNextDialog([](TDialog& dialog) {
            person::Press(dialog, LockId);
            person::Press(dialog, control::Ok);
        });
        EXPECT_EQ(ProtectFolder(Users, &Parent, At("ANNA\\BUDGET")), Protection::NoNewPassword);
        EXPECT_EQ(host::DeleteFile(Root + "ANNA\\BUDGET\\QUIZ.WQM"), expected);
    }
    EXPECT_EQ(At("ANNA\\BUDGET").OpenIni()->GetPassword(), "");
}

TEST_F(Access, WhoRemovesAPasswordOpensNoOtherFolder)
{
    Protect("ANNA\\BUDGET", "secret1");
    // The same password in other letters, which is why the message about another folder is
    // expected.
    Protect("ANNA\\TOUR.CON\\NORTH", "SECRET1", true);
    person::Answer(control::Cancel);
    EXPECT_FALSE(Users.ValidatePath(At("ANNA\\TOUR.CON\\NORTH").Model()));

    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, RemoveId);
        person::Press(dialog, control::Ok);
    });
    // Both folders share one password. Removing it from BUDGET must not drop it for NORTH, which
    // the last check still finds closed.
    ProtectFolder(Users, &Parent, At("ANNA\\BUDGET"));
    EXPECT_TRUE(Users.ValidatePath(At("ANNA\\BUDGET").Model()));
    person::Answer(control::Cancel);
    EXPECT_FALSE(Users.ValidatePath(At("ANNA\\TOUR.CON\\NORTH").Model()));
}

TEST_F(Access, PasswordsOfAnOldMachineHoldAndAreReplacedOnceTyped)
{
    System().SetNames({"ancient"});
    for (const char* path : {"ANNA\\BUDGET", "ANNA\\TOUR.CON\\NORTH"})
        At(path).OpenIni()->SetPassword("ancient");
    // Reads the system settings again, so that the manager knows the old list of passwords set
    // above.
    ASSERT_TRUE(Users.InitSystem());
    // BUDGET comes twice: the third round checks the password against what replaced the clear one
    // in the first.
    for (const char* path : {"ANNA\\BUDGET", "ANNA\\TOUR.CON\\NORTH", "ANNA\\BUDGET"}) {
        AnswerWith(PasswordId, "Ancient");
        EXPECT_TRUE(Users.ValidatePath(At(path).Model()));
    }
    ExpectNowhere("ancient");
}

TEST_F(Access, APasswordHoldsOnAnotherMachineToo)
{
    const TreeFolder folder = At("ANNA\\BUDGET");
    // Written straight into the folder, without telling the system list, as if the folder had been
    // brought from elsewhere. The password must be checked from the folder's own entry.
    folder.OpenIni()->SetPassword(StoredSecret("secret1"));
    person::Answer(control::Cancel);
    EXPECT_FALSE(Users.ValidatePath(folder.Model()));
    AnswerWith(PasswordId, "Secret1");
    EXPECT_TRUE(Users.ValidatePath(folder.Model()));
}

TEST_F(Access, TheCommandLineOpensAProtectedMeetingOnlyWithItsPassword)
{
    Protect("ANNA", "forAnna");
    Protect("ANNA\\TOUR.CON\\NORTH", "forNorth");
    App.Options.Path = Root + "ANNA\\TOUR.CON\\NORTH";
    // The user's folder is asked for first, then the meeting in it. Knowing the first password
    // does not help with the second, and one Cancel ends the start.
    AnswerWith(PasswordId, "forAnna");
    person::Answer(control::Cancel);
    EXPECT_FALSE(Users.UsrStartup());

    App.Options.Access = 4;
    // A single Ok has to do: at level 4 the start succeeds although neither password is typed.
    person::Answer(control::Ok);
    EXPECT_TRUE(Users.UsrStartup());
    EXPECT_EQ(Users.GetCurrentPath(), Root + "ANNA\\TOUR.CON\\NORTH\\");
    Users.UseMasterPath = true;
    // With UseMasterPath set, the path is that of the master around the sub-meeting.
    EXPECT_EQ(Users.GetCurrentPath(), Root + "ANNA\\TOUR.CON\\");
}

TEST_F(Access, NobodyGetsInWhileTheDiskDoesNotTellThePassword)
{
    Protect("ANNA\\BUDGET", "secret1");
    const std::string system = ContentOf(System().GetIniPath());
    // Static so that the lambda below, which captures nothing, can read it and follow each change.
    static std::string unread; // the end of a path
    host::disk::Watch([](const host::disk::Call& call) {
        return call.What == host::disk::Call::Open && call.Path.ends_with(unread) ? FileError::Failed : FileError::None;
    });
    unread = "CRVMTG.INI";
    ExpectMessage("could not be read");
    EXPECT_FALSE(Users.ValidatePath(At("ANNA\\BUDGET").Model()));

    unread = "CRVSYS.INI";
    {
        // Lives in a block of its own, so that it also ends while the settings cannot be opened;
        // its end must not write over them either.
        CUserManager nextRun(App, App.GetStartupPath());
        ASSERT_TRUE(nextRun.InitSystem());
        person::Answer(control::Cancel);
        EXPECT_FALSE(nextRun.ValidatePath(At("ANNA\\BUDGET").Model()));
        ExpectMessage("could not be read");
        EXPECT_FALSE(nextRun.AllowAccess(eAccessLevel::Administrator, &Parent)) << "no code read is not no code";
        // The list in memory is incomplete because it could not be read. Saving it would lose the
        // stored passwords, so the save must fail; the last line compares the settings byte for
        // byte.
        nextRun.Passwords.Add("another");
        EXPECT_FALSE(nextRun.SavePasswords());
    }
    host::disk::Watch(nullptr);
    EXPECT_EQ(ContentOf(System().GetIniPath()), system);
}

TEST_F(Access, AMasterStaysWhileTheDiskDoesNotTellItsSubMeetings)
{
    Protect("ANNA\\TOUR.CON\\NORTH", "forNorth");
    host::disk::Watch([](const host::disk::Call& call) {
        // The name ends with TOUR.CON for the folder itself and not for the files in it, so what
        // fails is listing the sub-meetings. Not knowing them must count as a reason not to
        // delete.
        return call.What == host::disk::Call::Read && call.Path.ends_with("TOUR.CON") ? FileError::Failed
                                                                                      : FileError::None;
    });
    ExpectMessage("TOUR.CON could not be deleted");
    EXPECT_FALSE(Users.DeleteMaster(&Parent, "C", "ANNA", "TOUR.CON"));
    host::disk::Watch(nullptr);
    EXPECT_TRUE(At("ANNA\\TOUR.CON\\NORTH").Exists());
}

TEST_F(Access, WhatAFolderHoldsIsCopiedOnlyWithItsPassword)
{
    Protect("ANNA\\TOUR.CON\\NORTH", "forNorth");
    Put("ANNA\\TOUR.CON", {{"DAY.WQM", "d"}, {"NORTH\\DAY.PQ0", "v"}});
    Put("BEN", {{"BACKUP\\OLD.MTB", "x"}});
    Protect("BEN", "forBen");
    // Each way reaches protected content by another route: merging, restoring a backup, copying
    // the master around it, and naming the folder directly. The last gives the same folder in
    // another spelling, with a drive letter before its native path.
    const std::function<bool()> ways[] = {
        [&] {
            return MergeFolders(App, &Parent, At("ANNA\\TOUR.CON"), At("ANNA\\NEXT.CON"), {true, true, true});
        },
        [&] { return RestoreFolder(App, Root + "BEN\\BACKUP\\OLD.MTB", At("ANNA\\OLD")); },
        [&] {
            return CopyFolder(App, At("ANNA\\TOUR.CON"), At("ANNA\\COPY.CON"), {true, true, true});
        },
        [&] { return MayUseFolder(&Parent, Root + "ANNA\\TOUR.CON\\NORTH"); },
        [&] {
            std::string path = "Z:" + host::NativePath(Root + "ANNA\\TOUR.CON\\NORTH");
            std::ranges::replace(path, '/', '\\');
            return MayUseFolder(&Parent, path);
        },
    };
    for (const auto& way : ways) {
        person::Answer(control::Cancel);
        EXPECT_FALSE(way());
    }
    AnswerWith(PasswordId, "forNorth");
    EXPECT_TRUE(ways[0]());
    // The copy carries the password that was just entered. Without forgetting it the folder would
    // open unasked, and the check would show nothing.
    Users.ForgetEntered();
    person::Answer(control::Cancel);
    EXPECT_FALSE(Users.ValidatePath(At("ANNA\\NEXT.CON\\NORTH").Model())) << "it arrives protected";
}

TEST_F(Access, TheStartSaysWhatIsGone)
{
    System().SetStartUpMode(StartUpMode::LastUsed);
    System().SetUsr(StartUpMode::LastUsed, "ANNA");
    Put("ANNA", {{"CRVUSR.INI", "[Variables]\r\nStartUpMode=LastUsed\r\n[LastUsed]\r\nMeeting=BUDGET\r\n"}});
    // Three things are wrong at once: the level, the meeting and the tool file. The start still
    // succeeds by falling back to the meeting used last, which is why the tool file is missed in
    // BUDGET and not in NOWHERE.
    App.Options = {.Path = Root + "ANNA\\NOWHERE", .ToolFile = "NO.WQM", .Access = 5};
    ExpectMessage("above 4");
    ExpectMessage("NOWHERE");
    ExpectMessage("BUDGET\\NO.WQM");
    EXPECT_TRUE(Users.UsrStartup());

    App.Options = {};
    host::RemoveTree(Root + "ANNA\\BUDGET");
    // Now the fallback itself is missing, and nothing is left to start with.
    ExpectMessage("ANNA\\BUDGET is gone");
    EXPECT_FALSE(Users.UsrStartup());
}
