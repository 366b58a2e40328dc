/*
 * Checks what a meeting remembers about its files when these are renamed, cleared or purged of
 * votes, and what the dialogs for purging and for the start of a meeting let a person choose. The
 * fixture opens ANNA\BUDGET as the current meeting, so the calls on Users and the settings read
 * through Ini() concern the same folder. Answers to dialogs are queued before the call that opens
 * them. The tests then compare the settings, the files on the disk and the flags that come back.
 */
#include "core/util/files/tool_files.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/dialogs/purge_dialogs.h"
#include "info/meetings/dialogs/startup_dialogs.h"
#include "records/settings.h"
#include "tests/info/meetings/users_test.h"

using namespace control;
using testing::ElementsAre;
using Tool = CMtgIni::Tool;

namespace {

class CurrentFiles : public UsersTest
{
protected:
    CurrentFiles()
    {
        Put("ANNA\\BUDGET", {{"QUIZ.WQM", "q"}, {"LOGO.PNG", "picture"}});
        At("ANNA\\BUDGET").OpenIn(Users.CurrentModel);
    }

    CMtgIni& Ini() { return *Users.GetMtgIni(); }

    // Writes the name to all the places that must follow a file: the current one, the two start-up
    // modes and the list of files, there with item 4 and data set 2. Remembered reads back the
    // first three only; the list is checked through GetCurParInfo and GetDataSet.
    void Remember(Tool tool, const std::string& name)
    {
        Ini().SetCur(tool, name);
        Ini().SetTool(tool, StartUpMode::StartUp, name);
        Ini().SetTool(tool, StartUpMode::LastUsed, name);
        Ini().SaveFile({.Name = name, .Item = 4}, 2);
    }

    std::vector<std::string> Remembered(Tool tool)
    {
        return {Ini().GetCur(tool), Ini().GetTool(tool, StartUpMode::StartUp),
                Ini().GetTool(tool, StartUpMode::LastUsed)};
    }
};

TDialog& PageOf(TDialog& sheet)
{
    // The choices lie on the page, while OK and Cancel belong to the sheet. The cast throws if
    // another kind of dialog has opened.
    return *dynamic_cast<TPropertySheet&>(sheet).CurrentPage();
}

} // namespace

TEST_F(CurrentFiles, FollowANewNameAndAreForgottenWithTheirFile)
{
    Remember(Tool::Roster, "PEOPLE.WPM");
    // The active roster is kept without its extension and here in small letters, and must follow
    // all the same.
    Ini().SetActiveRoster("people");
    const std::vector<int16_t> votes = {1, 2};
    // Two vote files name different rosters, so that a renaming that touches too many files shows
    // up in QUIZ.PQ1.
    for (auto [file, roster] : {std::pair("QUIZ.PQ0", "PEOPLE.WPM"), {"QUIZ.PQ1", "GUESTS.WPM"}}) {
        tWQMDDATAFILEHEADER0x01_tag header;
        defaultVoteSet0x01(header, int(votes.size()));
        header.Roster = roster;
        ASSERT_EQ(
            saveRsltData(Users.GetCurrentPath() + file, header, {{1, 1, -1, -1, 0, 0, 1, 1}}, votes, SaveAs::Addition),
            1);
    }
    // The old name differs in case from what was remembered. The new one has a dot of its own, so
    // cutting at the first dot would leave "Staff 1".
    Users.CheckMeeting(nullptr, "People.WPM", "Staff 1.5.WPM", tool::Roster);
    for (auto [file, roster] : {std::pair("QUIZ.PQ0", "Staff 1.5.WPM"), {"QUIZ.PQ1", "GUESTS.WPM"}}) {
        std::string named;
        getVoteRoster(Users.GetCurrentPath() + file, named);
        EXPECT_EQ(named, roster);
    }
    EXPECT_THAT(Remembered(Tool::Roster), testing::Each("Staff 1.5.WPM"));
    EXPECT_EQ(Ini().GetActiveRoster(), "Staff 1.5");

    // The item is kept, but data set 2 gives way to LookForOne.
    Users.SetNewDataSets();
    tWFILEINFO_tag info;
    int dataSet = 0;
    ASSERT_TRUE(Users.GetCurParInfo(info, dataSet));
    EXPECT_EQ(info.Item, 4);
    EXPECT_EQ(dataSet, dataset::LookForOne);
    EXPECT_EQ(Users.GetCurrentData(6), "");

    // Given without its extension, the name must still find "Staff 1.5.WPM".
    Users.ClearMeeting(nullptr, "Staff 1.5", tool::Roster);
    EXPECT_THAT(Remembered(Tool::Roster), testing::Each(""));
    EXPECT_EQ(Users.GetDataSet("Staff 1.5.WPM"), -1);
}

TEST_F(CurrentFiles, APurgeTakesVotesAloneAndOnlyWhenAskedTo)
{
    ExpectMessage("nothing to purge");
    // Having nothing to purge is told to the person but counts as success, unlike a refusal below.
    EXPECT_TRUE(Users.PurgeMeeting(&Parent, {.PollData = true}));

    Put("ANNA\\BUDGET", {{"QUIZ.PQ1", ""}, {"QUIZ.PQ0", "v"}, {"QUIZ.SQ0", "s"}, {"RESULTS.SAV", "mine"}});
    Remember(Tool::Question, "QUIZ.WQM");
    Remember(Tool::Roster, "PEOPLE.WPM");
    person::Answer(No);
    EXPECT_FALSE(Users.PurgeMeeting(&Parent, {.PollData = true}));
    person::Answer(Yes);
    // ConfirmPurge brings a second question, and No to that one stops the purge as well.
    person::Answer(No);
    EXPECT_FALSE(Users.PurgeMeeting(&Parent, {.PollData = true, .ConfirmPurge = true}));
    ExpectMessage("nothing to purge"); // without votes nobody is asked about votes
    EXPECT_TRUE(Users.PurgeMeeting(&Parent, {.AnonParticipants = true}));
    // All seven are still there: the four just put, QUIZ.WQM, LOGO.PNG and CRVMTG.INI.
    EXPECT_EQ(NamesIn("ANNA\\BUDGET").size(), 7u);

    person::Answer(Yes);
    EXPECT_TRUE(Users.PurgeMeeting(&Parent, {.PollData = true}));
    EXPECT_THAT(NamesIn("ANNA\\BUDGET"), ElementsAre("CRVMTG.INI", "LOGO.PNG", "QUIZ.WQM", "RESULTS.SAV"));
    // The question file itself stays, only its current data is forgotten. The roster keeps its
    // entry.
    EXPECT_EQ(Users.GetCurrentData(tool::Question), "");
    EXPECT_EQ(Users.GetCurrentData(tool::Roster), "PEOPLE.WPM");
}

TEST_F(CurrentFiles, ThePurgeSheetNeedsSomethingToPurge)
{
    tWPURGEDATA_tag purge = {.PollData = true, .BlankLists = true, .ConfirmPurge = true};
    // Cancel comes first, because it must leave the flags as they were for the round with OK.
    for (uint32_t end : {Cancel, Ok}) {
        person::InNextDialog([=](TDialog& sheet) {
            person::Look(sheet, "purge");
            person::Press(PageOf(sheet), 7271);
            // With the votes deselected nothing is left to purge, so OK is off until 7274 chooses
            // the named participants.
            EXPECT_FALSE(sheet.Item(Ok)->IsEnabled() || PageOf(sheet).Item(7273)->IsEnabled());
            person::Press(PageOf(sheet), 7274);
            person::Press(sheet, end);
        });
        EXPECT_EQ(RunPurge_Batch(purge, &Parent, false), end == Ok);
        EXPECT_EQ(purge.PollData, end == Cancel);
    }
    EXPECT_TRUE(purge.NamedParticipants && purge.ConfirmPurge && !purge.BlankLists);

    purge = {.PollData = true, .BlankLists = true};
    person::InNextDialog([](TDialog& sheet) {
        EXPECT_EQ(PageOf(sheet).GetItemText(7279), "QUIZ.WQM");
        EXPECT_FALSE(PageOf(sheet).Item(7273)->IsShown());
        person::Press(sheet, Ok);
    });
    EXPECT_TRUE(RunPurge_File(purge, "QUIZ.WQM", &Parent, true));
    // It went in as true, but for a single file it comes back false.
    EXPECT_FALSE(purge.BlankLists);
}

TEST_F(CurrentFiles, TheStartOfAMeetingNeedsAFileThatIsThere)
{
    person::InNextDialog([](TDialog& dialog) {
        EXPECT_EQ(dialog.Title(), "Start-up of BUDGET");
        person::Press(dialog, 6606);
        // A start with a file cannot be confirmed before there is one. Choosing "Questions" is
        // enough, as QUIZ.WQM is the only question file.
        EXPECT_FALSE(dialog.Item(Ok)->IsEnabled());
        person::Choose(dialog, 6607, "Questions");
        person::Press(dialog, Ok);
    });
    MtgStartDlg(&Parent, "budget", Ini()).Execute();
    EXPECT_EQ(Ini().GetInitTool(Tool::Active), "QUIZ.WQM");

    person::InNextDialog([](TDialog& dialog) {
        EXPECT_EQ(dialog.GetItemText(6608), "QUIZ");
        person::Press(dialog, 6605);
        person::Press(dialog, Ok);
    });
    MtgStartDlg(&Parent, "budget", Ini()).Execute();
    // The kind of tool is still remembered after the start without a file, only the file is
    // dropped.
    EXPECT_EQ(Ini().GetActiveTool(StartUpMode::StartUp), Tool::Question);
    EXPECT_EQ(Ini().GetInitTool(Tool::Active), "");
}
