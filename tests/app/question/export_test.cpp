/*
 * Exports the votes of a question set to a file and compares the text that lands on disk. Two ways
 * lead there: the menu command, whose dialogs are answered by callbacks, and a direct call of
 * ExportQuestions with chosen settings. Both end in a message box, so a test announces its boxes
 * and dialogs first and starts the export afterwards. The file is then read back from Folder,
 * where the open set lives as well.
 */
#include "app/question/data/qst_export.h"
#include "app/roster/data/par_document.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/files.h"
#include "tests/app/question/question_fixture.h"
#include "tests/support/answers.h"
#include "tests/support/contents.h"

#include <fstream>

using testing::HasSubstr;

namespace {

constexpr uint32_t NameEdit = 7388;

class Export : public QuestionFixture
{
protected:
    // An absent file reads as "missing", which keeps it apart from a file that exists but is
    // empty.
    std::string Written(const std::string& file) { return ContentOf(Folder + file, "missing"); }
};

TEST_F(Export, TheDialogsLeadToAFileOfVotesAndTexts)
{
    const int deleted = Add("Gone"), id = Add("Tea", {"Yes, \"please\"", "No"});
    // These votes must leave no trace in the file, because their question is deleted before the
    // export.
    Vote(deleted, {3, 3, 3, 3});
    Vote(id, {1, NoVote, 2, 2});
    ASSERT_TRUE(Set->DeleteQuestion(deleted));

    // Both callbacks are lined up before the command, since the dialogs open while Command is
    // still running.
    person::InNextDialog([](TDialog& dialog) {
        person::Fill(dialog, NameEdit, "RESULT");
        person::Look(dialog, "export_file");
        person::Press(dialog, control::Ok);
    });
    person::InNextDialog([](TDialog& dialog) {
        person::Look(dialog, "export_settings");
        person::Press(dialog, control::Ok);
    });
    ExpectBox("were exported");
    ASSERT_TRUE(Command(cmd::ExportVotes));
    // The keys 1, none, 2, 2 give the rows 1, 3 and 4, so participant 2 has no row and the count
    // in front says 3. Quotes inside an answer are doubled, as CSV wants it.
    EXPECT_EQ(Written("RESULT.CSV"), "\r\nQuestion data\r\n"
                                     "3,1\r\n"
                                     ",,\"\"\r\n"
                                     "P,,A\r\n"
                                     "1,,1\r\n3,,2\r\n4,,2\r\n"
                                     "\r\nQuestion definitions\r\n"
                                     "\"A - Tea\"\r\n"
                                     "\"Tea?\"\r\n"
                                     "1,\"Yes, \"\"please\"\"\",\"- 1 - \"\r\n"
                                     "2,\"No\",\"- 2 - \"\r\n\r\n");
}

TEST_F(Export, TellsWhatTheKeysOfAScaleMean)
{
    tWQUESTION0x01_tag question = Stored(Add("Sure", {}, pollkind::MaximumKey));
    // The @ marks enclose the keys within the text. The export drops them and writes the whole
    // sentence beside key 1.
    question.Choice.KeyLabels = "How sure? @1@ = not at all, @10@ = very";
    ASSERT_TRUE(Set->SaveQuestion(question));
    Vote(question.Id, {1, 10, 5, 5});
    ExpectBox("were exported");
    ASSERT_TRUE(ExportQuestions(*Set, "OUT", {.ItemTexts = true}));
    EXPECT_THAT(Written("OUT.CSV"), HasSubstr("\r\n1,\"How sure? 1 = not at all, 10 = very\",\"- 1 - \"\r\n"));
}

TEST_F(Export, TakesOnlyThoseWhomItsBoxesAskFor)
{
    // Participant 1 has no vote, and 2, 3 and 4 each lose one property below. Every box therefore
    // has exactly one person to leave out.
    Vote(Add("Tea"), {NoVote, 1, 2, 3});
    {
        // The block ends the loan before the exports start, so they meet the stored roster and not
        // one that is still lent.
        const DocLoan loan = Set->LendAlignedRoster();
        auto* roster = loan.As<ParSetDocument>();
        auto people = roster->GetParticipants();
        people[1].Weight = 0;
        people[2].Active = 0;
        people[3].Selected = 0;
        ASSERT_TRUE(roster->StoreParticipants(people));
    }
    constexpr uint32_t voters = 7369, weighted = 7370, active = 7371, selected = 7390;
    // A person without a vote is written as -1 unless the voters box is checked. The other three
    // boxes drop participant 2, 3 or 4 and keep that -1.
    for (const auto& [box, rows] : {std::pair(voters, "2,,1\r\n3,,2\r\n4,,3\r\n"),
                                    {weighted, "1,,-1\r\n3,,2\r\n4,,3\r\n"},
                                    {active, "1,,-1\r\n2,,1\r\n4,,3\r\n"},
                                    {selected, "1,,-1\r\n2,,1\r\n3,,2\r\n"}}) {
        const std::string name = "OUT" + std::to_string(box);
        AnswerWith(NameEdit, name);
        person::InNextDialog([&](TDialog& dialog) {
            // A press toggles a box, so just those whose state differs from the wanted one are
            // pressed. This works whatever the dialog starts with, also after an earlier round.
            for (uint32_t one : {voters, weighted, active, selected})
                if ((dialog.GetItemCheck(one) == CheckState::Checked) != (one == box))
                    person::Press(dialog, one);
            person::Press(dialog, control::Ok);
        });
        ExpectBox("were exported");
        ASSERT_TRUE(Command(cmd::ExportVotes));
        // The extra line break after the rows demands an empty line there, so a surplus
        // participant at the end would fail the test.
        EXPECT_THAT(Written(name + ".CSV"), HasSubstr("P,,A\r\n" + std::string(rows) + "\r\n")) << box;
    }
}

TEST_F(Export, TellsWeightsWithoutNames)
{
    Vote(Add("Tea"), {1, 2, 3, 1});
    ExpectBox("were exported");
    ASSERT_TRUE(ExportQuestions(*Set, "OUT", {.Weights = true}));
    // The votes were 1, 2, 3, 1, so a third column of four ones can't hold votes: it holds the
    // weights.
    EXPECT_THAT(Written("OUT.CSV"), HasSubstr("\r\n4\r\n1,,1\r\n2,,1\r\n3,,1\r\n4,,1\r\n"));
}

TEST_F(Export, TakesTheRosterOfItsVotes)
{
    Vote(Add("Tea"), {1, NoVote, 2, 3});
    // The new roster has two people while the votes came from four. Rows 3 and 4 can appear only
    // if the export goes back to the roster the votes were given with.
    MakeRoster("OFFICE", 2);
    ASSERT_TRUE(Set->LoadDataSet(0, true));
    ExpectBox("were exported");
    EXPECT_TRUE(ExportQuestions(*Set, "OUT", {}));
    EXPECT_THAT(Written("OUT.CSV"), HasSubstr("3,,2\r\n4,,3\r\n"));
}

TEST_F(Export, AppendsOnRequestAndTellsSuccessOnlyAfterSuccess)
{
    const tWEXPSETTINGS_tag tabs{.Format = ExportFormat::Tabs};
    const std::string file = "OUT" + std::string(ExportExtension(tabs.Format));
    const int id = Add("Tea");
    // Without votes the export answers false and doesn't even create an empty file.
    ExpectBox("no votes");
    EXPECT_FALSE(ExportQuestions(*Set, "OUT", tabs));
    EXPECT_EQ(Written(file), "missing");

    Vote(id, {1, NoVote, 2, 2});
    ExpectBox("were exported");
    EXPECT_TRUE(ExportQuestions(*Set, "OUT", tabs));
    const std::string once = Written(file);
    EXPECT_THAT(once, HasSubstr("2\t\t-1\r\n"));

    // Yes puts a complete second export, headings included, behind the first.
    ExpectBox("append", control::Yes);
    ExpectBox("were exported");
    EXPECT_TRUE(ExportQuestions(*Set, "OUT", tabs));
    EXPECT_EQ(Written(file), once + once);

    ExpectBox("do you want to append to this file?\n\nNo replaces OUT.TXT, and the old file goes to the trash",
              control::No);
    ExpectBox("were exported");
    EXPECT_TRUE(ExportQuestions(*Set, "OUT", tabs));
    EXPECT_EQ(Written(file), once);
    std::ifstream old(std::string(std::getenv("XDG_DATA_HOME")) + "/Trash/files/" + file, std::ios::binary);
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(old), {}), once + once);

    // The old file can't be replaced now. The export must tell so, answer false and leave the
    // content as it was.
    host::SetReadOnly(Folder + file, true);
    ExpectBox("append", control::No);
    ExpectBox("could not");
    EXPECT_FALSE(ExportQuestions(*Set, "OUT", tabs));
    EXPECT_EQ(Written(file), once);

    // A name that leads out of the folder is refused with a box that repeats it.
    ExpectBox("..\\OUT");
    EXPECT_FALSE(ExportQuestions(*Set, "..\\OUT", tabs));
}

} // namespace
