/*
 * Makes, copies, backs up, restores, renames, merges, locks and deletes users, meetings and
 * sub-meetings through the same calls on Users that open the dialogs. The fixture lays out the
 * models in MANAGER and the user ANNA with a meeting and a master meeting. A test queues its
 * answers in the order in which the boxes will open, makes one call, and compares the folders as
 * trees of paths and contents. A refused dialog comes back within the same call, so one call can
 * use up many answers, and a missing or surplus answer shifts all that follow.
 */
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/access/secrets.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/filling.h"
#include "info/meetings/merge/merging.h"
#include "platform/window/dialogs/sheet.h"
#include "tests/info/meetings/users_test.h"

#include <fstream>

using namespace control;
using testing::Contains;
using testing::ElementsAre;

namespace {

constexpr uint32_t NameId = 6723, FromTemplateId = 6570, FromBackupId = 6571, FromCopyId = 6572;
constexpr SaveOptions All = {.Design = true, .SubMeetings = true, .PollData = true, .Templates = true};

class Folders : public UsersTest
{
protected:
    Folders()
    {
        // Each model has its own text in PALETTE.DEF, so that the content of a new folder tells
        // which model it came from.
        Put("MANAGER", {{"PALETTE.DEF", "system"},
                        {"NEWMTG\\PALETTE.DEF", "system meeting"},
                        {"NEWMST.CON\\PALETTE.DEF", "system master"},
                        {"NEWMST.CON\\NEWSUB\\PALETTE.DEF", "system sub"}});
        Put("ANNA", {{"CRVUSR.INI", "[LastUsed]\r\nMeeting=TOUR.CON\r\n"}, {"TEMPLATE\\A.TQM", "t"}});
        Put("ANNA\\BUDGET", {{"CRVMTG.INI", AnIni}, {"QUIZ.WQM", "q"}, {"QUIZ.WQB", "b"}, {"QUIZ.PQ0", "v"}});
        // TOUR.DOC bears the name of its folder and has to follow it. NORTH has votes on DAY,
        // whose questions lie in the master, while SOUTH has no votes and so can go without a
        // question about them.
        Put("ANNA\\TOUR.CON", {{"CRVMTG.INI", "[StartUp]\r\nSubMeeting=NORTH\r\n"},
                               {"TOUR.DOC", "note"},
                               {"DAY.WQM", "d"},
                               {"NORTH\\CRVMTG.INI", AnIni},
                               {"NORTH\\DAY.PQ0", "v"},
                               {"SOUTH\\CRVMTG.INI", AnIni}});
        Show("ANNA\\TOUR.CON");
    }

    // Presses these in the next dialog, then OK.
    static void Tick(std::vector<uint32_t> controls, const std::string& name = "")
    {
        // Captures by value, since the dialog opens long after this function has returned. Without
        // a name the field keeps what the dialog itself put there.
        person::InNextDialog([=](TDialog& dialog) {
            for (uint32_t id : controls)
                person::Press(dialog, id);
            if (!name.empty())
                person::Fill(dialog, NameId, name);
            person::Look(dialog, "dialog-" + std::to_string(dialog.TemplateId()));
            person::Press(dialog, Ok);
        });
    }

    // The buttons are used up one per box, in this order.
    static void Answer(std::initializer_list<uint32_t> buttons)
    {
        for (uint32_t button : buttons)
            person::Answer(button);
    }

    // Filled by the Create calls with the name of the new folder, including an extension such as
    // ".CON" that the person did not type.
    std::string Name;
};

} // namespace

TEST_F(Folders, ComeBlankFromTheNearestModel)
{
    // These are 21 characters, and the last one is cut off.
    Tick({}, "Twenty letters of it!");
    ASSERT_TRUE(Users.CreateUser(&Parent, Drives, Name));
    EXPECT_EQ(Name, "Twenty letters of it");
    // Only the file of MANAGER itself is copied, not the models for meetings that lie in folders
    // beside it.
    EXPECT_THAT(NamesIn(Name), ElementsAre("CRVUSR.INI", "PALETTE.DEF"));

    Tick({6558}, "FAIR");
    ASSERT_TRUE(Users.CreateMtg(&Parent, Drives, UserNames, Name));
    EXPECT_EQ(Name, "FAIR.CON");
    // The template comes from ANNA's own TEMPLATE folder, the palette from the model. The model's
    // NEWSUB stays behind.
    EXPECT_THAT(NamesIn("ANNA\\FAIR.CON"), ElementsAre("CRVMTG.INI", "PALETTE.DEF", "TEMPLATE\\A.TQM"));

    // A model in the master meeting itself comes before the one in MANAGER, which says "system
    // sub".
    Put("ANNA\\TOUR.CON\\NEWSUB", {{"PALETTE.DEF", "own"}});
    Tick({}, "EAST");
    ASSERT_TRUE(Users.CreateSubMtg(&Parent, Drives, UserNames, Meetings, Name));
    EXPECT_EQ(TreeOf("ANNA\\TOUR.CON\\EAST")["PALETTE.DEF"], "own");
}

TEST_F(Folders, AreAskedForAgainWhenTheirNameWillNotDo)
{
    host::RemoveTree(Root + "MANAGER\\NEWMTG");
    // A plain file takes a name just as a folder does.
    Put("ANNA", {{"LETTERS", "a person's own file"}});
    for (const char* name : {"budget", "letters"}) {
        Tick({}, name);
        ExpectMessage("taken already");
    }
    Tick({}, "PLAN 1.5");
    ExpectMessage("without a dot");
    Tick({}, "SLY.CON");
    ExpectMessage("without a dot");
    Tick({}, "PLAN");
    ExpectMessage("MANAGER\\NEWMTG is missing");
    // This single call goes through five dialogs: four names are refused, and PLAN is accepted.
    // The missing model is only reported and does not prevent the meeting.
    EXPECT_TRUE(Users.CreateMtg(&Parent, Drives, UserNames, Name));
    EXPECT_THAT(NamesIn("ANNA\\PLAN"), Contains("CRVMTG.INI"));
}

TEST_F(Folders, ComeBackFromABackupAlsoOverThemselves)
{
    const Tree before = TreeOf("ANNA\\TOUR.CON");
    Tick({6574});
    ASSERT_TRUE(Users.SaveAsMtg(&Parent, Drives, UserNames, "TOUR.CON", true));
    // The note is laid beside the archive under its own name.
    EXPECT_THAT(NamesIn("ANNA\\BACKUP"), ElementsAre("TOUR.DOC", "TOUR.MSB"));

    // Now SOUTH has votes too, so the restore has to ask about both sub-meetings.
    Put("ANNA\\TOUR.CON", {{"LATER.WQM", "l"}, {"SOUTH\\NEW.PQ0", "v"}});
    const Tree later = TreeOf("ANNA\\TOUR.CON");
    // In the first round the person agrees to all but the last question. Nothing may have been
    // replaced by then, not even the part already agreed to.
    for (uint32_t southMayGo : {No, Yes}) {
        Tick({FromBackupId});
        Tick({});
        ExpectMessage("Do you want to overwrite the existing meeting by this name?", Yes);
        ExpectMessage("There are votes here: DAY", Yes);
        ExpectMessage("There are votes here: NEW", southMayGo);
        if (southMayGo == No)
            Answer({Cancel}); // the dialog, which comes again
        EXPECT_EQ(Users.CreateMtg(&Parent, Drives, UserNames, Name), southMayGo == Yes);
        // The restored meeting replaces the folder and is not mixed into it, so LATER.WQM and
        // NEW.PQ0 are gone.
        EXPECT_EQ(TreeOf("ANNA\\TOUR.CON"), southMayGo == Yes ? before : later);
    }
    EXPECT_EQ(Name, "TOUR.CON");
}

TEST_F(Folders, ComeBackFromABackupWithTheLocksOfThoseInThem)
{
    // Only NORTH is locked, so SOUTH shows that the restore does not simply lock everything.
    ASSERT_TRUE(LockFiles(At("ANNA\\TOUR.CON\\NORTH"), true));
    Tick({6574});
    ASSERT_TRUE(Users.SaveAsMtg(&Parent, Drives, UserNames, "TOUR.CON", true));
    Tick({FromBackupId});
    Tick({}, "AGAIN");
    ASSERT_TRUE(Users.CreateMtg(&Parent, Drives, UserNames, Name));
    EXPECT_NE(FindLockedFile(Root + "ANNA\\" + Name + "\\NORTH"), "");
    EXPECT_EQ(FindLockedFile(Root + "ANNA\\" + Name + "\\SOUTH"), "");
    ASSERT_TRUE(LockFiles(At("ANNA"), false)); // so that the scratch folder can go
}

TEST_F(Folders, AreUnlockedWithAllThatWasLockedInThem)
{
    const TreeFolder tour = At("ANNA\\TOUR.CON"), north = At("ANNA\\TOUR.CON\\NORTH");
    // Unlocking the master reaches a sub-meeting with a password of its own, and clears the lock
    // in its settings as well as on its files.
    ASSERT_TRUE(north.OpenIni()->SetPassword("secret"));
    ASSERT_TRUE(LockFiles(tour, true));
    EXPECT_NE(FindLockedFile(north.Path()), "");
    ASSERT_TRUE(LockFiles(tour, false));
    EXPECT_EQ(FindLockedFile(tour.Path()), "");
    EXPECT_FALSE(north.OpenIni()->GetFileLock());
}

TEST_F(Folders, AreAskedForAnotherNameWithTheBackupStillChosen)
{
    Put("BEN\\TRIP", {{"CRVMTG.INI", AnIni}, {"WHO.WPM", "w"}});
    Show("BEN\\TRIP");
    Tick({6574}, "FIRST");
    ASSERT_TRUE(Users.SaveAsMtg(&Parent, Drives, UserNames, "TRIP", true));
    Tick({6574}, "SECOND");
    // Two backups exist, so that a list that falls back to its first entry would be noticed below.
    ASSERT_TRUE(Users.SaveAsMtg(&Parent, Drives, UserNames, "TRIP", true));

    Show("ANNA\\BUDGET");
    Tick({FromBackupId});
    person::InNextDialog([](TDialog& dialog) {
        // The user is chosen before the backup, which lies in BEN's folder while ANNA's meeting is
        // the one shown.
        person::Choose(dialog, 6716, "BEN");
        person::Choose(dialog, 6715, "SECOND.MTB");
        person::Fill(dialog, NameId, "BUDGET");
        person::Press(dialog, Ok);
    });
    ExpectMessage("overwrite the existing meeting", No);
    // After the No the dialog must come back with user, backup and name as they were, and only the
    // name is changed.
    person::InNextDialog([](TDialog& dialog) {
        EXPECT_EQ(dialog.GetItemText(6716), "BEN");
        EXPECT_EQ(dialog.GetItemText(6715), "SECOND.MTB");
        EXPECT_EQ(dialog.GetItemText(NameId), "BUDGET");
        person::Fill(dialog, NameId, "TRIP");
        person::Press(dialog, Ok);
    });
    ASSERT_TRUE(Users.CreateMtg(&Parent, Drives, UserNames, Name));
    EXPECT_THAT(NamesIn("ANNA\\TRIP"), Contains("WHO.WPM"));
}

TEST_F(Folders, AreReplacedOnlyByWhoeverMayDeleteThem)
{
    Users.SetAccessLevel(eAccessLevel::Author);
    Answer({Cancel}); // the code
    // Whatever else the refusal returns, it must not be Yes, which would let the folder go.
    EXPECT_NE(Users.ConfirmGoing(&Parent, At("ANNA\\BUDGET"), 0), Yes);
}

TEST_F(Folders, LeaveTheArchiveThatTheirsReplacesInTheTrash)
{
    Users.SetAccessLevel(eAccessLevel::Author);
    CUsrIni(At("ANNA").IniPath()).SetTemplateAccess(share::Delete);
    for (const auto& [kind, archive] : {std::pair(6574, "BACKUP\\ONE.MTB"), {6575, "TEMPLATE\\ONE.MTT"}}) {
        SCOPED_TRACE(archive);
        const std::string path = Root + "ANNA\\" + archive;
        const auto save = [&] { return Users.SaveAsMtg(&Parent, Drives, UserNames, "BUDGET", true); };
        Tick({uint32_t(kind)}, "ONE");
        ASSERT_TRUE(save());
        const std::string first = ContentOf(path);
        // Changes the meeting, so that the second archive cannot equal the first. The file is
        // called 6574.WQM in one round and 6575.WQM in the other, so each round adds a new one.
        Put("ANNA\\BUDGET", {{std::to_string(kind) + ".WQM", "later"}});
        Tick({uint32_t(kind)}, "ONE");
        ExpectMessage("overwrite the existing backup by this name?", No);
        Answer({Cancel}); // the dialog, which comes again
        EXPECT_FALSE(save());
        // The archive has to survive the refusal unchanged, not merely exist.
        EXPECT_EQ(ContentOf(path), first);
        Tick({uint32_t(kind)}, "ONE");
        ExpectMessage("overwrite the existing backup by this name?", Yes);
        EXPECT_TRUE(save());
        EXPECT_NE(ContentOf(path), first);
        // The trash lies outside the drives of the program, so it is read with a plain stream. The
        // archive is looked for under its own name, such as ONE.MTB.
        std::ifstream old(std::string(std::getenv("XDG_DATA_HOME")) + "/Trash/files/" + host::SplitPath(path).Name +
                              host::SplitPath(path).Ext,
                          std::ios::binary);
        EXPECT_EQ(std::string(std::istreambuf_iterator<char>(old), {}), first);
    }
}

TEST_F(Folders, AreCopiedToAProtectedUserOnlyWithThePassword)
{
    Put("BEN", {{"CRVUSR.INI", AnIni}});
    // The setting takes the stored form of the password, not the word that a person types.
    ASSERT_TRUE(At("BEN").OpenIni()->SetPassword(StoredSecret("secret")));
    const Tree before = TreeOf("BEN");
    for (uint32_t kind : {6718, 6574}) { // a copy, a backup
        person::InNextDialog([=](TDialog& dialog) {
            person::Press(dialog, kind);
            person::Choose(dialog, 6509, "BEN");
            person::Fill(dialog, NameId, "SNEAK");
            // Queued inside the dialog, so that it is next in line when OK asks for the password.
            person::Answer(Cancel); // the password
            person::Press(dialog, Ok);
        });
        Answer({Cancel}); // the dialog, which comes again
        EXPECT_FALSE(Users.SaveAsMtg(&Parent, Drives, UserNames, "BUDGET", true));
    }
    // Neither the copy nor the backup may leave anything behind, not even an empty settings file.
    EXPECT_EQ(TreeOf("BEN"), before);
}

TEST_F(Folders, AreLockedAgainOnlyAfterTheOfferToConvertThem)
{
    // The length of 28 is given because the text contains zero bytes, at the first of which it
    // would otherwise end: 24 characters and four bytes more.
    const std::string oldRoster = std::string("5.00-PARTICIPANT        \0\1\0\1", 28) + std::string(90, '\0');
    Put("ANNA\\BUDGET", {{"CRVMTG.INI", "[Variables]\r\nFileLock=1\r\n"}, {"ROOM.WPM", oldRoster}});
    ASSERT_TRUE(ArchiveFolderTo(App, At("ANNA\\BUDGET"), Root + "ANNA\\BACKUP\\OLD.MTB", All));
    Tick({FromBackupId});
    // No name is typed, so the meeting is called OLD after its backup.
    Tick({});
    // A conversion has to write to the files, so they must still be unlocked while the offer is
    // open. The lock that FileLock=1 asks for follows even when the person declines.
    person::InNextDialog([](TDialog& offer) {
        EXPECT_EQ(FindLockedFile(Root + "ANNA\\OLD"), "");
        person::Press(offer, No);
    });
    ASSERT_TRUE(Users.CreateMtg(&Parent, Drives, UserNames, Name));
    EXPECT_NE(FindLockedFile(Root + "ANNA\\OLD"), "");
}

TEST_F(Folders, StayWhenTheBackupThatShallReplaceThemIsDamaged)
{
    const Tree before = TreeOf("ANNA\\BUDGET");
    ASSERT_TRUE(ArchiveFolderTo(App, At("ANNA\\BUDGET"), Root + "STICK\\BUDGET.MTB", All));
    // Keeps only the first 90 bytes of the archive.
    Put("STICK", {{"BUDGET.MTB", TreeOf("STICK")["BUDGET.MTB"].substr(0, 90)}});
    Tick({FromBackupId});
    Tick({Browse});
    person::AnswerFile(Root + "STICK\\BUDGET.MTB");
    // The person has agreed to everything before the damage is reported, and the old meeting must
    // still be there.
    Answer({Yes, Yes}); // the meeting, its votes
    ExpectMessage("is damaged");
    EXPECT_FALSE(Users.CreateMtg(&Parent, Drives, UserNames, Name));
    EXPECT_EQ(TreeOf("ANNA\\BUDGET"), before);
}

TEST_F(Folders, HaveTemplatesAsFarAsTheirUserSharesThem)
{
    Put("BEN", {{"CRVUSR.INI", "[Variables]\r\nAccess=1\r\n"}});
    person::InNextDialog([](TDialog& dialog) {
        // Templates cannot be chosen yet. That changes once ShareUser has named BEN as the
        // template user.
        EXPECT_FALSE(dialog.Item(6575)->IsEnabled());
        person::Press(dialog, Cancel);
    });
    EXPECT_FALSE(Users.SaveAsMtg(&Parent, Drives, UserNames, "BUDGET", true));

    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, 6701);
        person::Choose(dialog, 6509, "BEN");
        person::Press(dialog, Ok);
    });
    Users.ShareUser(&Parent, Drives, "ANNA");
    // The entry holds the drive along with the name, which is how a renamed user is found in it
    // later.
    EXPECT_EQ(CUsrIni(At("ANNA").IniPath()).GetTemplateUser(), "C:BEN");
    // A file that no part of the program wrote, to see that a template carries it along.
    Put("ANNA\\BUDGET", {{"ROOM.CSV", "\r\nQuestion data\r\n2,1\r\n,,\"\"\r\nP,,A\r\n1,,2\r\n2,,1\r\n"}});
    Tick({6575}, "YEARLY");
    ASSERT_TRUE(Users.SaveAsMtg(&Parent, Drives, UserNames, "BUDGET", true));

    Tick({FromTemplateId});
    person::InNextDialog([](TDialog& dialog) {
        EXPECT_FALSE(dialog.Item(6658)->IsEnabled());
        person::Press(dialog, 6659);
        person::Fill(dialog, NameId, "Annual");
        person::Answer(Ok); // level 4
        person::Press(dialog, Apply);
        // The same name in other letters must not be refused as taken by the template itself.
        person::Fill(dialog, NameId, "ANNUAL");
        person::Press(dialog, Apply);
        // One entry is left, so the template was renamed and not copied.
        EXPECT_THAT(EntriesOf(dialog.Item(6714)), ElementsAre("ANNUAL.MTT"));
        person::Press(dialog, 6660);
        person::Press(dialog, Ok);
    });
    ASSERT_TRUE(Users.CreateMtg(&Parent, Drives, UserNames, Name));
    // The votes in QUIZ.PQ0 do not go into a template, the questions do.
    EXPECT_THAT(NamesIn("ANNA\\ANNUAL"), ElementsAre("CRVMTG.INI", "QUIZ.WQB", "QUIZ.WQM", "ROOM.CSV"))
        << "a person's own file";
}

// CON_1 has become the roster that polls take.
TEST_F(Folders, AreCopiedAsOtherKinds)
{
    Tick({6709}, "ALONE");
    ASSERT_TRUE(Users.SaveAsSubMtg(&Parent, Drives, UserNames, Meetings, "NORTH"));
    // The votes stay behind, but DAY.WQM is fetched from the master, where the questions of a
    // sub-meeting may lie.
    EXPECT_THAT(NamesIn("ANNA\\ALONE.CON"), ElementsAre("CRVMTG.INI", "DAY.WQM"));

    Put("ANNA\\TOUR.CON\\NEWSUB", {{"OLD.DEF", "old"}});
    Tick({6578});
    ASSERT_TRUE(Users.SaveAsSubMtg(&Parent, Drives, UserNames, Meetings, "NORTH"));
    // The old model is replaced as a whole: OLD.DEF is gone, and NORTH's votes do not become part
    // of a model.
    EXPECT_THAT(NamesIn("ANNA\\TOUR.CON\\NEWSUB"), ElementsAre("CRVMTG.INI"));

    Tick({FromCopyId});
    Tick({});
    Tick({}, "ZOE");
    ASSERT_TRUE(Users.CreateUser(&Parent, Drives, Name));
    EXPECT_EQ(Name, "") << "the list keeps its choice";
    // A copied user brings the meetings along, down to the votes of their sub-meetings.
    EXPECT_THAT(NamesIn("ZOE"), Contains("TOUR.CON\\NORTH\\DAY.PQ0"));
}

TEST_F(Folders, KeepTheirOwnSetsWhereTheirMasterHasOthersOfThatName)
{
    // Both have a set QUIZ, but only the master's has a WQS file.
    Put("ANNA\\TOUR.CON", {{"QUIZ.WQM", "the tour's"}, {"QUIZ.WQS", "the tour's"}});
    Put("ANNA\\TOUR.CON\\NORTH", {{"QUIZ.WQM", "its own"}});
    Tick({6709}, "ALONE");
    ASSERT_TRUE(Users.SaveAsSubMtg(&Parent, Drives, UserNames, Meetings, "NORTH"));
    // QUIZ.WQS is missing on purpose: taking it from the master would mix two different sets under
    // one name. DAY still comes, since NORTH has no questions of that name.
    EXPECT_THAT(NamesIn("ANNA\\ALONE.CON"), ElementsAre("CRVMTG.INI", "DAY.WQM", "QUIZ.WQM"));
    EXPECT_EQ(TreeOf("ANNA\\ALONE.CON")["QUIZ.WQM"], "its own");
}

TEST_F(Folders, AreDeletedAsFarAsThePersonAgrees)
{
    const Tree north = TreeOf("ANNA\\TOUR.CON\\NORTH");
    ExpectMessage("delete this folder", Yes);
    ExpectMessage("There are votes here", No);
    // This is for SOUTH. The master itself is not asked about, because NORTH stays in it.
    ExpectMessage("delete this folder", Yes);
    EXPECT_FALSE(Users.DeleteMaster(&Parent, "C", "ANNA", "TOUR.CON"));
    EXPECT_EQ(TreeOf("ANNA\\TOUR.CON\\NORTH"), north);
    EXPECT_FALSE(At("ANNA\\TOUR.CON\\SOUTH").Exists());

    // Cancel at the first question ends the whole deletion.
    Answer({Cancel});
    EXPECT_FALSE(Users.DeleteMaster(&Parent, "C", "ANNA", "TOUR.CON"));
    Answer({Yes, Yes, Yes}); // NORTH, its votes, TOUR
    EXPECT_TRUE(Users.DeleteMaster(&Parent, "C", "ANNA", "TOUR.CON"));
    // The settings of the user must not point to a meeting that is gone.
    EXPECT_EQ(CUsrIni(At("ANNA").IniPath()).GetMtg(StartUpMode::LastUsed), "");

    // Written in small letters, to see that the entry is found and cleared whatever its case.
    Users.CurrentModel.SysIni()->SetUsr(StartUpMode::StartUp, "anna");
    Answer({Yes, Yes, Yes, Yes, Yes}); // BUDGET, its votes, the templates twice, the user
    EXPECT_TRUE(Users.DeleteUser(&Parent, Drives, "ANNA"));
    EXPECT_FALSE(At("ANNA").Exists());
    EXPECT_EQ(Users.CurrentModel.SysIni()->GetUsr(StartUpMode::StartUp), "");
}

TEST_F(Folders, ThatAreLockedAreKeptWithAllAboveThem)
{
    ASSERT_TRUE(LockFiles(At("ANNA\\TOUR.CON\\NORTH"), true));
    const Tree before = TreeOf("ANNA\\TOUR.CON");
    ExpectMessage("is locked");
    // Declines SOUTH. For NORTH there is only the message, and the master is kept because of what
    // is still in it.
    Answer({No});
    EXPECT_FALSE(Users.DeleteMaster(&Parent, "C", "ANNA", "TOUR.CON"));
    // There is no sub-meeting of this name, and no answer is queued, so the call has to fail
    // without asking.
    EXPECT_FALSE(Users.DeleteSubMtg(&Parent, "C", "ANNA", "TOUR.CON", "A.B"));
    EXPECT_EQ(TreeOf("ANNA\\TOUR.CON"), before);
}

// As a contract that was copied from a CD.
TEST_F(Folders, WithReadOnlyFilesOfAPersonAreNotLocked)
{
    for (const char* meeting : {"ANNA\\BUDGET", "ANNA\\TOUR.CON\\NORTH"}) {
        Put(meeting, {{"DEED.PDF", "d"}});
        // The file is read-only by itself, without the program having locked the folder.
        // Compressing and deleting must get past that.
        ASSERT_EQ(host::SetReadOnly(At(meeting).File("DEED.PDF"), true), FileError::None);
    }
    // The Ok is for the compressing, the four Yes are for the deletion.
    Answer({Ok, Yes, Yes, Yes, Yes}); // NORTH, its votes, SOUTH, TOUR
    EXPECT_TRUE(Users.CompressMtg(&Parent, "C", "ANNA", "BUDGET", false));
    EXPECT_FALSE(host::FileExists(At("ANNA\\BUDGET").File("DEED.PDF")));
    EXPECT_TRUE(Users.DeleteMaster(&Parent, "C", "ANNA", "TOUR.CON"));
    EXPECT_FALSE(At("ANNA\\TOUR.CON").Exists());
}

TEST_F(Folders, TakeTheirNotesAndEntriesAlongToANewName)
{
    // The log in NORTH bears the master's name too, so it has to change when the master is
    // renamed, not when NORTH is.
    Put("ANNA\\TOUR.CON", {{"TOUR.CNL", "log"}, {"NORTH\\TOUR.CNL", "log"}});
    Tick({}, "SOUTH");
    ExpectMessage("taken already");
    Tick({}, "West");
    ASSERT_TRUE(Users.RenameSub(&Parent, Drives, UserNames, Meetings, "NORTH"));
    Tick({}, "WEST"); // the name is taken by itself alone
    ASSERT_TRUE(Users.RenameSub(&Parent, Drives, UserNames, Meetings, "West"));
    Tick({}, "TRIP");
    ASSERT_TRUE(Users.RenameMtg(&Parent, Drives, UserNames, "TOUR.CON"));
    // The model that is open follows the renaming, or later calls would work on a folder that is
    // gone.
    EXPECT_EQ(Users.WorkingModel.GetMasterName(), "TRIP.CON");
    // BEN refers to ANNA in small letters, and his settings must be changed although only she is
    // renamed.
    Put("BEN", {{"CRVUSR.INI", "[Template]\r\nUser=C:anna\r\n"}});
    Tick({}, "ANN");
    ASSERT_TRUE(Users.RenameUser(&Parent, Drives, "ANNA"));

    EXPECT_THAT(NamesIn("ANN\\TRIP.CON"),
                testing::IsSupersetOf({"TRIP.DOC", "TRIP.CNL", "WEST\\DAY.PQ0", "WEST\\TRIP.CNL"}));
    // The entry named NORTH at first and has gone along with each renaming since.
    EXPECT_EQ(CMtgIni(At("ANN\\TRIP.CON").IniPath()).GetSubMtg(StartUpMode::StartUp), "WEST");
    EXPECT_EQ(CUsrIni(At("ANN").IniPath()).GetMtg(StartUpMode::LastUsed), "TRIP.CON");
    EXPECT_EQ(CUsrIni(At("BEN").IniPath()).GetTemplateUser(), "C:ANN");
}

TEST_F(Folders, GetAndLoseOwnModels)
{
    Tick({6675});
    Users.PropagateUser(&Parent, Drives, "ANNA");
    // The new model in the master holds what MANAGER\NEWMST.CON\NEWSUB has, while ANNA gets no
    // model of her own yet.
    EXPECT_THAT(NamesIn("ANNA\\TOUR.CON\\NEWSUB"), ElementsAre("PALETTE.DEF"));
    EXPECT_FALSE(At("ANNA\\NEWMST.CON").Exists());

    Tick({6676, 6677});
    Users.PropagateUser(&Parent, Drives, "ANNA");
    EXPECT_EQ(TreeOf("ANNA\\NEWMST.CON"), TreeOf("MANAGER\\NEWMST.CON"));
    EXPECT_EQ(TreeOf("ANNA\\NEWMTG"), TreeOf("MANAGER\\NEWMTG"));

    // Pressing 6676 once more takes the model away again. NEWMTG, whose control is left alone,
    // stays.
    Tick({6676});
    Users.PropagateUser(&Parent, Drives, "ANNA");
    EXPECT_FALSE(At("ANNA\\NEWMST.CON").Exists() || At("ANNA\\TOUR.CON\\NEWSUB").Exists());
    EXPECT_TRUE(At("ANNA\\NEWMTG").Exists());
}

TEST_F(Folders, MergeSetBySet)
{
    constexpr uint32_t skip = 3341, newName = 3342, overwrite = 3343;
    // Their votes are in PQ1 and those of BUDGET in PQ0, so it shows whether votes are replaced
    // together or file by file.
    const Tree theirs = {{"CRVMTG.INI", "theirs"}, {"QUIZ.WQM", "their q"}, {"QUIZ.PQ1", "their v"}};
    // Builds OTHER afresh for each case, so that no case depends on the one before. The answers
    // have to be queued before this is called, and a merge in which every set was refused still
    // returns true.
    const auto merged = [&] {
        host::RemoveTree(Root + "ANNA\\OTHER");
        Put("ANNA\\OTHER", theirs);
        EXPECT_TRUE(MergeFolders(App, &Parent, At("ANNA\\BUDGET"), At("ANNA\\OTHER"), {true, false, true}));
        return TreeOf("ANNA\\OTHER");
    };
    Answer({skip});
    EXPECT_EQ(merged(), theirs) << "also the files that they do not have stay out";
    // After choosing to overwrite, the person can still step back twice: with Cancel in the next
    // box, or with No in the one after it.
    for (const auto& refused : {std::initializer_list<uint32_t>{overwrite, Cancel}, {overwrite, Ok, No}}) {
        Answer(refused);
        EXPECT_EQ(merged(), theirs);
    }

    // The first new name is taken by their own QUIZ and is asked for again. MINE then becomes the
    // name of all three files of the set, and their files stay untouched.
    Answer({newName});
    Tick({}, "QUIZ");
    ExpectMessage("there already");
    Tick({}, "MINE");
    Tree expected = theirs;
    expected.insert({{"MINE.WQM", "q"}, {"MINE.WQB", "b"}, {"MINE.PQ0", "v"}});
    EXPECT_EQ(merged(), expected);

    Answer({overwrite, Ok, Yes});
    // QUIZ.PQ1 is gone although nothing of that name came in, because votes on the old questions
    // would not fit the new ones. Their settings are kept.
    EXPECT_EQ(merged(), (Tree{{"CRVMTG.INI", "theirs"}, {"QUIZ.WQM", "q"}, {"QUIZ.WQB", "b"}, {"QUIZ.PQ0", "v"}}))
        << "their votes go with their questions";
}

TEST_F(Folders, MergeIntoANewSubMeetingOfAnotherUser)
{
    // BEN has a meeting with the same name as the one that is merged, whose votes must not get
    // into the result.
    Put("BEN", {{"FAIR.CON\\CRVMTG.INI", AnIni}, {"BUDGET\\QUIZ.PQ0", "not these"}});
    Tick({6573});
    person::InNextDialog([](TDialog& dialog) {
        // Looks the page up anew each time, because every step of the wizard changes which one is
        // current.
        const auto page = [&]() -> TDialog& { return *dynamic_cast<TPropertySheet&>(dialog).CurrentPage(); };
        person::Press(page(), 6579);
        person::Press(page(), 6704);
        // Three pages are passed as they stand, so BEN and FAIR.CON are taken without being chosen
        // by name.
        for (int step = 0; step < 3; ++step)
            person::Press(dialog, WizardNext);
        person::Fill(page(), NameId, "ANNAS");
        person::Press(dialog, WizardNext);
        person::Look(dialog, "merge");
        person::Press(dialog, WizardFinish);
    });
    ASSERT_TRUE(Users.SaveAsMtg(&Parent, Drives, UserNames, "BUDGET", true));
    EXPECT_EQ(TreeOf("BEN\\FAIR.CON\\ANNAS"),
              (Tree{{"CRVMTG.INI", AnIni}, {"QUIZ.PQ0", "v"}, {"QUIZ.WQM", "q"}, {"QUIZ.WQB", "b"}}))
        << "votes bring their questions, which the master meeting lacks";
}
