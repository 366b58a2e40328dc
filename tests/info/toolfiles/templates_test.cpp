/*
 * Tests templates of two sorts: those of single questions, kept together in one file on a user's
 * shelf, and those of whole tools, each an archive of its own. The helpers queue what a person
 * does and then run the dialog, and most tests go on to look at the question, the list on the page
 * or the files that result. Several tests stop the program and start it in another folder, since
 * templates belong to a user and outlive the meeting. The agenda tests are the most involved, as
 * an agenda brings other sets along whose names may clash with those in the meeting.
 */
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/questions.h"
#include "info/meetings/access/secrets.h"
#include "info/meetings/archive/compressor.h"
#include "info/toolfiles/templates/item_templates.h"
#include "info/toolfiles/templates/tool_templates.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/tool_set_managers.h"
#include "records/poll_kind.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sheets.h"

namespace {

using host::FileExists;

// Ends with a backslash, because the tests append file names directly.
const std::string Shelf = "C:\\ZT5XDATA\\ANNA\\TEMPLATE\\";

constexpr uint32_t InMeetingBox = 7225, MeetingBox = 7226;

// Fills in the defaults first and then sets the three fields that the tests compare; the other way
// round, the defaults would overwrite them.
tWQUESTION0x01_tag Question(int16_t kind, std::string_view text, std::string_view prompt)
{
    tWQUESTION0x01_tag question;
    defaultQuestion0x01(question, 7);
    question.Choice.Kind = kind;
    question.Stem.Text = text;
    question.Prompt.Text = prompt;
    return question;
}

class Templates : public MeetingFixture
{
protected:
    // Runs the question template sheet with the given deed and closes it with Cancel if the deed
    // left it open. Holding the deed by reference is enough, because the sheet runs it before
    // QuestionTemplate returns. The result tells whether the question was saved or loaded.
    bool Use(tWQUESTION0x01_tag& question, TemplateAction action, const std::function<void(TPropertySheet&)>& deed)
    {
        InNextSheet([&](TPropertySheet& sheet) {
            deed(sheet);
            if (!sheet.IsClosing())
                person::Press(sheet, control::Cancel);
        });
        return QuestionTemplate(App->MainWindow(), question, action, false);
    }

    // Saves a question under a name. The answers are queued after the name is typed and just
    // before OK, the press that brings up the boxes they are meant for.
    bool Keep(
        tWQUESTION0x01_tag question, std::string name, std::function<void()> answers = [] {})
    {
        return Use(question, TemplateAction::Save, [&](TPropertySheet& sheet) {
            person::Fill(*sheet.CurrentPage(), 7246, name);
            answers();
            person::Press(sheet, control::Ok);
        });
    }

    // Counts the rows of a list box; an id that belongs to another kind of control throws bad_cast
    // and so fails the test.
    static int Listed(TDialog& page, uint32_t list) { return dynamic_cast<TListBox&>(*page.Item(list)).GetCount(); }

    // An agenda whose two topics name a question set and a list, which it brings along.
    void KeepAgendaWithTools()
    {
        const std::string staging = "C:\\STAGING\\";
        ZTMakeDirectory(staging);
        ZTMakeDirectory(Shelf);
        std::vector<std::string> files;
        // The agenda has to come first, because each later set adds a topic to DAY.WAM.
        for (const char* file : {"DAY.WAM", "QUIZ.WQM", "IDEAS.WLM"}) {
            const auto set = MakeSetManager(staging + file);
            set->CreateDefaultSet(true);
            // The note marks a set as coming from the template: the sets that MakeSet puts into
            // the meeting have none, so a .WQN or .WLN file there tells which set was installed.
            host::ReplaceFile(set->GetNotePath(), "from the template");
            if (set->GetTool() != tool::Agenda) {
                tWAGNTOPIC0x01_tag topic;
                defaultAgnTopic0x01(topic, -1);
                topic.Tool = int16_t(set->GetTool());
                // A topic names its set with a leading backslash and no folder, so the set is
                // looked for beside the agenda.
                topic.ToolFile = '\\' + std::string(file);
                saveAgnTopic(staging + "DAY.WAM", topic, Change::Save, KeepPlace::No);
            }
            std::ranges::copy(set->Files(), std::back_inserter(files));
        }
        // The archive is called RENAMED while the agenda inside is DAY, so loading cannot rely on
        // the two names being equal.
        ASSERT_TRUE(Compressor(*App, Shelf + "RENAMED.TAM", true).Compress(files));
    }

    // Loads the agenda as FRIDAY. The answers to the clashes must be waiting before OK, and the
    // sheet is cancelled if an abort leaves it open.
    void LoadAgenda(const std::function<void()>& answers)
    {
        InNextSheet([&](TPropertySheet& sheet) {
            person::Fill(*sheet.CurrentPage(), 7232, "FRIDAY");
            person::Look(sheet, "template-load");
            answers();
            person::Press(sheet, control::Ok);
            if (!sheet.IsClosing())
                person::Press(sheet, control::Cancel);
        });
        ToolTemplates(App->MainWindow(), Manager(), false);
        // Part of the work may still be pending when the sheet returns; the tests look at files
        // and documents only after this.
        Settle();
    }

    // Answers the next clash by letting the set of the template replace the one in the meeting.
    static void ReplaceInClash()
    {
        person::InNextDialog([](TDialog& clash) {
            person::Press(clash, 7252);
            person::Look(clash, "template-clash");
            person::Press(clash, control::Yes);
        });
    }
};

TEST_F(Templates, BringAScaleIntoAnotherMeetingWhereItsKindFits)
{
    ASSERT_TRUE(Keep(Question(pollkind::MaximumKey, "How sure?", "1 to 9"), "Sureness"));
    ASSERT_TRUE(Keep(Question(pollkind::LabelChoices, "Agreed?", "Yes or no"), "Consent"));
    // Names are compared without regard to capitals, so "consent" meets "Consent"; after No
    // nothing is saved and the result is false.
    EXPECT_FALSE(Keep(Question(pollkind::LabelChoices, "", ""), "consent", [] { ExpectBox("replace", control::No); }));
    // The folder is changed while the program is stopped, as the meeting is opened at the start.
    // The user stays the same, and so does the shelf.
    Stop();
    Folder = "C:\\ZT5XDATA\\ANNA\\OTHER\\";
    Start();

    auto labels = Question(pollkind::LabelChoices, "Mine", "");
    EXPECT_TRUE(Use(labels, TemplateAction::Load, [](TPropertySheet& sheet) {
        // Of the two templates only "Consent" fits, because the question already has labels as its
        // kind.
        EXPECT_EQ(Listed(*sheet.CurrentPage(), 7247), 1);
        person::Press(*sheet.CurrentPage(), 7257);
        person::Press(sheet, control::Ok);
    }));
    // With 7257 pressed, the scale and its prompt are taken over but the question keeps its own
    // text: "Mine" and not "Agreed?".
    EXPECT_EQ(labels.Prompt.Text, "Yes or no");
    EXPECT_EQ(labels.Stem.Text, "Mine");

    // A question without a kind yet can take either template, so both are listed; typing "su" is
    // enough to find "Sureness".
    auto open = Question(0, "", "");
    EXPECT_TRUE(Use(open, TemplateAction::Load, [](TPropertySheet& sheet) {
        EXPECT_EQ(Listed(*sheet.CurrentPage(), 7247), 2);
        person::Fill(*sheet.CurrentPage(), 7245, "su");
        person::Look(sheet, "item-template-load");
        person::Press(sheet, control::Ok);
    }));
    EXPECT_EQ(open.Choice.Kind, pollkind::MaximumKey);
    EXPECT_EQ(open.Stem.Text, "How sure?");
}

// As they were converted from version 4.
TEST_F(Templates, WithoutAKindAreAnswersWithLabels)
{
    // One record comes from a criterion and one from a whole question, both under the same name.
    // Each sheet below must list exactly one of them, so they have to be told apart by more than
    // the name.
    std::vector<tWTEMPLATERECORD0x02_tag> records(2);
    ChoicePrompt criterion;
    CvtCritTemplate(criterion, criterion.Prompt, records[0]);
    auto whole = Question(0, "Agreed?", "");
    CvtQstTemplate(whole, records[1]);
    for (auto& record : records)
        record.Choice.Name = "Consent";
    ZTMakeDirectory(Shelf);
    ASSERT_EQ(SaveChoiceTemplateFile(Shelf + "TEMPLATE.CHT", records), filecode::Done);

    const auto load = [](TPropertySheet& sheet) {
        EXPECT_EQ(Listed(*sheet.CurrentPage(), 7247), 1);
        person::Press(sheet, control::Ok);
        if (!sheet.IsClosing())
            person::Press(sheet, control::Cancel);
    };
    // Both a question without a kind and one with labels may take the record, and both end up with
    // labels.
    for (const int16_t kind : {int16_t(0), pollkind::LabelChoices}) {
        auto question = Question(kind, "", "");
        EXPECT_TRUE(Use(question, TemplateAction::Load, load));
        EXPECT_EQ(question.Choice.Kind, pollkind::LabelChoices);
    }
    // A range of keys does not fit answers with labels, so nothing is offered.
    auto range = Question(pollkind::MaximumKey, "", "");
    Use(range, TemplateAction::Load, [](TPropertySheet& sheet) { EXPECT_EQ(Listed(*sheet.CurrentPage(), 7247), 0); });

    // Set after the record was converted, so the record itself does not have this kind. Loading
    // must not wipe it out with the missing one.
    criterion.Kind = pollkind::LabelChoices;
    InNextSheet(load);
    EXPECT_TRUE(CritTemplate(App->MainWindow(), criterion, criterion.Prompt, TemplateAction::Load));
    EXPECT_EQ(criterion.Kind, pollkind::LabelChoices);
}

TEST_F(Templates, AreManagedAsFarAsTheirOwnerAllows)
{
    ASSERT_TRUE(Keep(Question(pollkind::LabelChoices, "", ""), "First"));
    ZTMakeDirectory("C:\\ZT5XDATA\\BEN");
    // The other user shares templates to a limited degree, which the loop at the end compares with
    // the rights of the owner.
    CUsrIni("C:\\ZT5XDATA\\BEN\\CRVUSR.INI").SetTemplateAccess(2);
    auto question = Question(0, "", "");
    // Managing alone loads nothing into the question, hence the false at the end although files
    // were changed.
    EXPECT_FALSE(Use(question, TemplateAction::Load, [](TPropertySheet& sheet) {
        TDialog& page = Turn(sheet, 1);
        person::Choose(page, 7220, "Copy");
        person::Fill(page, 7248, "Second");
        person::Look(sheet, "item-template-manage");
        person::Press(sheet, control::SheetApply);
        EXPECT_EQ(Listed(page, 7247), 2);
        person::Choose(page, 7220, "Delete");
        // After copying, the selection is still on the original, so the question names "First";
        // deleting it moves the selection to the copy.
        ExpectBox("First", control::Yes);
        person::Press(sheet, control::SheetApply);
        EXPECT_EQ(dynamic_cast<TListBox&>(*page.Item(7247)).GetSelString(), "Second");
        person::Choose(page, 7220, "Rename");
        // A new name that differs only in capitals must not be taken for a clash with itself.
        person::Fill(page, 7248, "SECOND");
        person::Press(sheet, control::SheetApply);
        EXPECT_EQ(dynamic_cast<TListBox&>(*page.Item(7247)).GetSelString(), "SECOND");

        // The choice of user and meeting is a dialog inside the page. It is found by its type, as
        // the one child of the page that is looked for as a dialog.
        auto* location =
            *std::ranges::find_if(page.Children(), [](TWindow* one) { return dynamic_cast<TDialog*>(one); });
        // Two actions are left with the other user's templates and four with one's own. Going back
        // to the owner shows that the list grows again.
        for (auto [user, actions] : {std::pair("BEN", 2), {"ANNA", 4}}) {
            person::Choose(*location, 7224, user);
            // The list of actions follows the choice of user with a delay, so it is read only
            // after the pending work is done.
            Settle();
            EXPECT_EQ(dynamic_cast<TComboBox&>(*page.Item(7220)).GetCount(), actions);
        }
    }));
}

TEST_F(Templates, OfAProtectedMeetingCostItsPassword)
{
    ZTMakeDirectory("C:\\ZT5XDATA\\ANNA\\SECRET");
    CMtgIni("C:\\ZT5XDATA\\ANNA\\SECRET\\CRVMTG.INI").SetPassword(StoredSecret("secret1"));
    auto question = Question(0, "", "");
    Use(question, TemplateAction::Load, [](TPropertySheet& sheet) {
        TDialog& page = *sheet.CurrentPage();
        auto& location = dynamic_cast<TDialog&>(
            **std::ranges::find_if(page.Children(), [](TWindow* one) { return dynamic_cast<TDialog*>(one); }));
        person::Press(location, InMeetingBox);
        // Waits for the password dialog that choosing the meeting brings up. After Cancel the
        // protected meeting must not stay chosen, which shows in the cleared check box.
        person::Answer(control::Cancel);
        person::Choose(location, MeetingBox, "SECRET");
        EXPECT_EQ(location.GetItemCheck(InMeetingBox), CheckState::Unchecked);
    });
}

TEST_F(Templates, OfWhomeverWasChosenLastAreOfferedToTheNextUserWhileTheyAreShared)
{
    ASSERT_TRUE(Keep(Question(pollkind::LabelChoices, "", ""), "First"));
    // The access value doubles as the expected count: the one saved template while the owner
    // shares, and none at 0.
    for (int access : {share::Use, 0}) {
        CUsrIni("C:\\ZT5XDATA\\ANNA\\CRVUSR.INI").SetTemplateAccess(access);
        Stop();
        // Another user's folder, so the program starts for someone who has no templates of their
        // own and is offered those of the last choice.
        Folder = "C:\\ZT5XDATA\\BEN\\OTHER\\";
        Start();
        auto question = Question(0, "", "");
        Use(question, TemplateAction::Load,
            [&](TPropertySheet& sheet) { EXPECT_EQ(Listed(*sheet.CurrentPage(), 7247), access); });
    }
}

TEST_F(Templates, NeverReplaceAFileThatCouldNotBeRead)
{
    ASSERT_TRUE(Keep(Question(pollkind::LabelChoices, "", ""), "First"));
    std::string bytes, after;
    host::ReadWholeFile(Shelf + "TEMPLATE.CHT", bytes);
    bytes[25] = 9; // the version of its header
    host::ReplaceFile(Shelf + "TEMPLATE.CHT", bytes);
    // Saving adds to the file that is there, which means reading it first. As that fails, the save
    // must give up, or a new file would wipe out "First".
    EXPECT_FALSE(Keep(Question(pollkind::LabelChoices, "", ""), "Second", [] { ExpectBox("another release"); }));
    host::ReadWholeFile(Shelf + "TEMPLATE.CHT", after);
    // Every byte is compared, so even a rewrite with only slightly different content would be
    // noticed.
    EXPECT_EQ(after, bytes);
}

TEST_F(Templates, OfAToolLeaveItsVotesBehindAndOpenUnderANewName)
{
    Open(MakeSet("QUIZ.WQM"));
    // A vote file beside the set, which neither the template nor the set made from it may contain.
    host::ReplaceFile(Folder + "QUIZ.PQ0", "votes");
    InNextSheet([](TPropertySheet& sheet) {
        person::Look(sheet, "template-save");
        // Apply saves the template and leaves the sheet open, so the second page can load the same
        // template in one go.
        person::Press(sheet, control::SheetApply);
        person::Fill(Turn(sheet, 1), 7232, "AGAIN");
        person::Press(sheet, control::Ok);
    });
    EXPECT_TRUE(ToolTemplates(App->MainWindow(), Manager(), true));
    Settle();
    // The template takes the name of the set, and its extension changes from WQM to TQM. The
    // loaded set must also be open as a document under its new name.
    EXPECT_TRUE(FileExists(Shelf + "QUIZ.TQM") && Manager().FindDocument(Folder + "AGAIN.WQM"));
    EXPECT_FALSE(FileExists(Folder + "AGAIN.PQ0"));
}

TEST_F(Templates, OfAnAgendaChangeNothingBeforeEveryClashIsSettled)
{
    KeepAgendaWithTools();
    MakeSet("QUIZ.WQM");
    MakeSet("IDEAS.WLM");
    host::ReplaceFile(Folder + "IDEAS.PL0", "votes");
    // The first clash, over IDEAS, is answered with replace and the second with abort. The votes
    // on IDEAS must survive, so nothing may be replaced before the last answer is in.
    LoadAgenda([] {
        ReplaceInClash();
        person::Answer(control::Abort);
    });
    EXPECT_TRUE(FileExists(Folder + "IDEAS.PL0"));
    EXPECT_FALSE(FileExists(Folder + "FRIDAY.WAM"));

    // As in a sub-meeting that has voted on a list of its master meeting.
    for (const std::string& path : MakeSetManager(Folder + "IDEAS.WLM")->DesignFiles())
        host::DeleteFile(path);
    LoadAgenda([] {
        ReplaceInClash();
        // The second clash is over QUIZ. Its name is refused as in use, the dialog stays open, and
        // QUIZ2 is accepted.
        person::InNextDialog([](TDialog& clash) {
            ExpectBox("in use");
            person::Press(clash, control::Yes);
            person::Fill(clash, 7251, "QUIZ2");
            person::Press(clash, control::Yes);
        });
    });
    // IDEAS was replaced along with its old votes, though only those votes were left of it. The
    // meeting's own QUIZ was not touched, so it still has no note.
    EXPECT_FALSE(FileExists(Folder + "IDEAS.PL0") || FileExists(Folder + "QUIZ.WQN"));
    EXPECT_TRUE(FileExists(Folder + "IDEAS.WLN") && FileExists(Folder + "QUIZ2.WQN"));
    std::vector<tWAGNTOPIC0x01_tag> topics;
    loadAgnFile(Folder + "FRIDAY.WAM", topics);
    ASSERT_EQ(topics.size(), 2u);
    // The topic has to follow the set to its new name; otherwise it would open the meeting's own
    // QUIZ.
    EXPECT_EQ(topics[0].ToolFile, "\\QUIZ2.WQM");
    EXPECT_EQ(topics[1].ToolFile, "\\IDEAS.WLM");
}

} // namespace
