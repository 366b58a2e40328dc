/*
 * Works the print, label, margin and preview windows the way a user would, and checks what they
 * leave behind in settings, documents and files. A test first lays down what is to happen in the
 * next dialog, then calls the function that opens it, and the prepared steps run while that call
 * is waiting. Message boxes and file dialogs are announced in the same way, ahead of the press
 * that raises them. Results are often read through a second PrintSettings built from the document,
 * which shows what was really kept and not just what the first object holds. The label tests share
 * the global _MtgLabels and _MtgTitles.
 */
#include "core/app/base_frame.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/reports/dialogs/preview_window.h"
#include "info/reports/dialogs/print_sheets.h"
#include "info/reports/report_commands.h"
#include "info/reports/settings/prn_label.h"
#include "info/workspace/documents/polling_doc.h"
#include "platform/print/print_dialogs.h"
#include "platform/window/dialogs/sheet.h"
#include "tests/app/reports/report_fixture.h"
#include "tests/support/contents.h"

using namespace testing;
using enum RptRotationObj;

namespace {

using ReportDialogs = ReportFixture;

// These numbers, like the bare ones in the tests, must agree with the controls of the dialogs, as
// Item looks a control up by its number.
constexpr uint32_t DefinitionsBox = 7775, TablesBox = 7777, GraphsBox = 7778, TableKinds = 7773, GraphKinds = 7780;
constexpr uint32_t Figures = 7781, Details = 7782, Csv = 3026, CurrentGraph = 7878;

// Without an index the sheet stays on the page it shows; with one it turns there first, which can
// itself raise a message box. A dialog that is not a property sheet makes the cast throw.
TPropertyPage& Page(TDialog& sheet, int index = -1)
{
    auto& pages = dynamic_cast<TPropertySheet&>(sheet);
    if (index >= 0)
        pages.SelectPage(index);
    return *pages.CurrentPage();
}

std::string Chosen(TDialog& page, uint32_t id)
{
    return dynamic_cast<TListControl&>(*page.Item(id)).GetSelString();
}

// Sets every entry either on or off, so a selection left from before does not come along. The
// numbers are positions in the list as it stands at that moment, counted from 0, and a position
// past the end is ignored. They have to be worked out anew after each move.
void Move(TDialog& page, uint32_t from, std::initializer_list<int> entries, uint32_t button)
{
    auto& list = dynamic_cast<TListBox&>(*page.Item(from));
    for (int entry = 0; entry < list.GetCount(); ++entry)
        list.SetSel(entry, std::ranges::count(entries, entry));
    person::Press(page, button);
}

} // namespace

TEST_F(ReportDialogs, KeepWhatWasChosenForTheNextReport)
{
    PrintSettings settings(Document("QUIZ.WQM"));
    person::InNextDialog([](TDialog& sheet) {
        TDialog& page = Page(sheet);
        // Six is not on offer at first. It can be chosen further down because the list changes
        // with the parts that are ticked.
        EXPECT_THAT(EntriesOf(page.Item(Figures)), ElementsAre("One", "Two", "Three", "Four"));
        EXPECT_FALSE(page.Item(GraphKinds)->IsEnabled());
        EXPECT_FALSE(page.Item(CurrentGraph)->IsEnabled());
        // The first press switches the graphs on and the second switches the definitions off, as
        // the PrintWhat checked at the end shows.
        person::Press(page, GraphsBox);
        person::Press(page, DefinitionsBox);
        EXPECT_EQ(Chosen(page, Figures), "Two");
        person::Choose(page, Figures, "Six");
        person::Choose(page, TableKinds, "Quiz, class summary");
        person::Choose(page, GraphKinds, "Subgroup aves, each question");
        person::Look(sheet, "print-what");
        person::Fill(Page(sheet, 1), 7855, "17");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunPrintWhat(settings, App->MainWindow()));

    // Built afresh from the document, so these values come from what Ok stored and not from the
    // object the sheet worked on.
    const PrintSettings next(Document("QUIZ.WQM"));
    EXPECT_EQ(next.PrintWhat, printwhat::Behaviors | printwhat::Tables | printwhat::Graphs);
    EXPECT_EQ(next.FiguresPerPage, 6);
    EXPECT_EQ(next.FirstPageNumber, 17);
    // No level was chosen by hand: they follow from the kind. The class summary brings
    // Participants and Items, the subgroup averages bring Groups and Items.
    EXPECT_EQ(LevelsOf(next.TableList.RotationWord), (RotationLevels{Participants, Items}));
    EXPECT_EQ(LevelsOf(next.GraphList.RotationWord), (RotationLevels{Groups, Items}));
}

TEST_F(ReportDialogs, ResetTheLevelsOfBothListsWithEitherKind)
{
    PrintSettings settings(Document("QUIZ.WQM"));
    // Both lists start from the same two levels. Just the graph kind is then chosen, and the table
    // list has to drop Groups along with the graph list.
    settings.TableList.RotationWord = settings.GraphList.RotationWord = WordOf({Items, Groups});
    person::InNextDialog([](TDialog& sheet) {
        person::Press(Page(sheet), GraphsBox);
        person::Choose(Page(sheet), GraphKinds, "Freq dist, each question");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunPrintWhat(settings, App->MainWindow()));
    for (const RotationList& list : {settings.TableList, settings.GraphList})
        EXPECT_EQ(LevelsOf(list.RotationWord), RotationLevels{Items});
}

TEST_F(ReportDialogs, OfferNoTablesWithoutVotes)
{
    // The votes are removed before the document is opened, so it has none from the start.
    host::DeleteFile(Folder + "QUIZ.PQ0");
    host::DeleteFile(Folder + "QUIZ.SQ0");
    PrintSettings settings(Document("QUIZ.WQM"));
    person::InNextDialog([](TDialog& sheet) {
        // Announced before the press, because the box comes up while the press is still being
        // handled. The tick must not stay after it.
        ExpectBox("holds no votes");
        person::Press(Page(sheet), TablesBox);
        EXPECT_EQ(Page(sheet).GetItemCheck(TablesBox), CheckState::Unchecked);
        person::Press(sheet, control::Cancel);
    });
    EXPECT_FALSE(RunPrintWhat(settings, App->MainWindow()));
    // A cancelled sheet must not write QUIZ.WQP, and looking for votes must not create the data
    // file that was deleted above.
    EXPECT_FALSE(host::FileExists(Folder + "QUIZ.WQP"));
    EXPECT_FALSE(host::FileExists(Folder + "QUIZ.PQ0")) << "a merge would ask about it";
}

TEST_F(ReportDialogs, GiveBackThePartsWhenMoreThanTheCurrentGraphIsWanted)
{
    PrintSettings settings(Document("QUIZ.WQM"));
    // Set by hand in place of opening a graph view. Without it the box for the current graph is
    // disabled, as the first test shows.
    settings.GraphViewActive = true;
    const uint32_t parts = settings.PrintWhat;
    person::InNextDialog([&](TDialog& sheet) {
        // Ticking this box narrows the report to graphs and disables the details. Pressing it
        // again has to bring back the earlier parts, which are compared with `parts` after Ok.
        person::Press(Page(sheet), CurrentGraph);
        EXPECT_EQ(Page(sheet).GetItemCheck(GraphsBox), CheckState::Checked);
        EXPECT_EQ(Page(sheet).GetItemCheck(TablesBox), CheckState::Unchecked);
        EXPECT_FALSE(Page(sheet).Item(Details)->IsEnabled());
        person::Press(Page(sheet), CurrentGraph);
        EXPECT_TRUE(Page(sheet).Item(Csv)->IsEnabled());
        person::Press(sheet, control::Ok);
    });
    RunPrintWhat(settings, App->MainWindow());
    EXPECT_EQ(settings.PrintWhat, parts);
}

TEST_F(ReportDialogs, PrintTheCurrentGraphAloneOnlyOnce)
{
    ToolSetDoc* quiz = Open(Folder + "QUIZ.WQM");
    const uint32_t parts = PrintSettings(*quiz).PrintWhat;
    ASSERT_TRUE(Command(cmd::ShowGraph));
    // The second round shows that the first left nothing behind: although it ended with Ok and the
    // box ticked, the next sheet opens with the box empty and the definitions ticked again.
    for (int report : {1, 2}) {
        person::InNextDialog([](TDialog& sheet) {
            EXPECT_EQ(Page(sheet).GetItemCheck(CurrentGraph), CheckState::Unchecked);
            EXPECT_EQ(Page(sheet).GetItemCheck(DefinitionsBox), CheckState::Checked);
            person::Press(Page(sheet), CurrentGraph);
            person::Press(sheet, control::Ok);
        });
        // New settings for each round, as a new print command would have. Reusing one object would
        // not show what the document kept.
        PrintSettings settings(*quiz);
        ASSERT_TRUE(RunPrintWhat(settings, App->MainWindow())) << report;
    }
    EXPECT_EQ(PrintSettings(*quiz).PrintWhat, parts);
}

TEST_F(ReportDialogs, KeepTheTablesOfAReportThatIsPrintedBeforeTheVotes)
{
    ASSERT_TRUE(Document("QUIZ.WQM").DataExists());
    const uint32_t parts = PrintSettings(Document("QUIZ.WQM")).PrintWhat;
    ASSERT_TRUE(parts & printwhat::Tables);
    // The new data set has no votes yet, so there are no tables to print for the time being,
    // although the document still asks for them.
    ASSERT_TRUE(dynamic_cast<PollingDoc&>(Document("QUIZ.WQM")).NewDataSet());
    PrintSettings settings(Document("QUIZ.WQM"));
    person::InNextDialog([](TDialog& sheet) { person::Press(sheet, control::Ok); });
    ASSERT_TRUE(RunPrintWhat(settings, App->MainWindow()));
    // The settings of this report drop the tables, but the parts stored with the document keep
    // them, so they are back once there are votes.
    EXPECT_FALSE(settings.Prints(printwhat::Tables));
    EXPECT_EQ(PrintSettings(Document("QUIZ.WQM")).PrintWhat, parts);
}

TEST_F(ReportDialogs, SelectQuestionsGroupsAndSubsets)
{
    PrintSettings settings(Document("QUIZ.WQM"));
    person::InNextDialog([](TDialog& sheet) {
        TDialog& questions = Page(sheet);
        EXPECT_THAT(EntriesOf(questions.Item(7806)), ElementsAre("Lunch"));
        ExpectBox("at least one question");
        // Taking all five questions away is refused with the box announced above, and the list
        // stays as it was. That is why the next move can count on the same five entries.
        Move(questions, 7836, {0, 1, 2, 3, 4}, 7841);
        Move(questions, 7836, {0, 1, 2}, 7841);
        // The three questions just removed stand behind Lunch, so entry 1 is the first of them,
        // Founded. Put back, it goes to the end of the list and not to its old place.
        Move(questions, 7806, {1}, 7842);
        EXPECT_THAT(EntriesOf(questions.Item(7836)), ElementsAre("Strategy is clear", "Mood", "Founded"));

        TDialog& groups = Page(sheet, 1);
        // The list holds three subgroups of Region and two of Role. Entry 0 is the first of
        // Region, while 3 and 4 are all that Role has, so Role itself goes too.
        Move(groups, 7811, {0, 3, 4}, 7813);
        EXPECT_THAT(EntriesOf(groups.Item(7835)), ElementsAre("Region")) << "Role has left with its last subgroups";
        // The removed ones are now the first of Region and the two of Role, so entry 2 is Role's
        // second subgroup. It brings its group back with it.
        Move(groups, 7810, {2}, 7814);
        EXPECT_THAT(EntriesOf(groups.Item(7835)), ElementsAre("Region", "Role"));
        person::Look(sheet, "print-groups");

        // Turning to the subsets raises this question, so the answer must be ready before the page
        // is selected. No leaves the button for adding subsets disabled.
        ExpectBox("use subsets instead of individual questions", control::No);
        EXPECT_FALSE(Page(sheet, 3).Item(7817)->IsEnabled());
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunPrintDetail(settings, App->MainWindow(), "Table Details"));
    // The order is that of the list on the page, so the question that was put back comes last
    // although its number is the lowest.
    EXPECT_THAT(settings.GetRotations(Items), ElementsAre(ResultOf(IdOf, 4), ResultOf(IdOf, 5), ResultOf(IdOf, 1)));
    std::vector<std::pair<int, int>> groups;
    std::ranges::transform(settings.GetRotations(Groups), std::back_inserter(groups), KeyOf);
    // The first number is the group and the second the subgroup, with 0 for the group itself.
    // Missing are (1, 1) and (2, 1), the two that were removed and not put back.
    EXPECT_THAT(groups, ElementsAre(Pair(1, 0), Pair(1, 2), Pair(1, 3), Pair(2, 0), Pair(2, 2)));

    // Runs on the settings that the first sheet left, so there is a choice of single questions to
    // give up. Yes now opens the subsets for use.
    person::InNextDialog([](TDialog& sheet) {
        ExpectBox("use subsets instead", control::Yes);
        TDialog& subsets = Page(sheet, 3);
        Move(subsets, 7802, {1}, 7817);
        EXPECT_THAT(EntriesOf(subsets.Item(7804)), ElementsAre("Strategy is clear", "Mood", "Lunch"));
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunPrintDetail(settings, App->MainWindow(), "Table Details"));
    // Taking subsets drops the earlier choice of three questions: all six are back, and the one
    // subset narrows the report instead.
    EXPECT_THAT(settings.GetRotations(Items), SizeIs(6));
    EXPECT_THAT(settings.GetRotations(Subsets), SizeIs(1));
}

TEST_F(ReportDialogs, OfferTheParticipantsOfAClass)
{
    PrintSettings settings(Document("QUIZ.WQM"));
    settings.TableType = RptReportTable::QuizClass;
    // Set by hand as choosing the class summary would do. With Participants among the levels, the
    // second page has to hold the control looked for below.
    settings.TableList.RotationWord = WordOf({Participants, Items});
    person::InNextDialog([&](TDialog& sheet) {
        EXPECT_NE(Page(sheet, 1).Item(7820), nullptr);
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunPrintDetail(settings, App->MainWindow(), "Details"));
}

TEST_F(ReportDialogs, OrderTheLevelsOfAListAndChooseAPlot)
{
    PrintSettings settings(Document("IDEAS.WLM"));
    settings.PrintWhat = printwhat::Graphs;
    person::InNextDialog([](TDialog& sheet) {
        TDialog& page = Page(sheet);
        // The second level is chosen before the first. Whatever the lists do to each other in
        // between, Items must end up in front of Groups, with Criteria left as the third.
        person::Choose(page, 7828, "Groups");
        person::Choose(page, 7827, "Items");
        // Prepared inside the outer handler because the details open from this sheet, at the press
        // of 7784 below.
        person::InNextDialog([](TDialog& details) {
            TDialog& criteria = Page(details, 1);
            person::Press(criteria, 7822);
            person::Choose(criteria, 7837, "Importance");
            person::Choose(criteria, 7838, "Effort");
            person::Press(details, control::Ok);
        });
        person::Press(page, 7784);
        // Read after the details have closed, so it shows that the plot chosen there has come back
        // to this sheet.
        EXPECT_THAT(EntriesOf(page.Item(7832)), ElementsAre("Effort", "Importance"));
        person::Look(sheet, "print-levels");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunPrintAdvanced(settings, App->MainWindow()));
    EXPECT_EQ(LevelsOf(settings.GraphList.RotationWord), (RotationLevels{Items, Groups, Criteria}));
    EXPECT_TRUE(settings.DualAxis);
    EXPECT_EQ(settings.VertCritId, 2);
}

TEST_F(ReportDialogs, ExportFromTheSheet)
{
    host::ReplaceFile(Folder + "OUT.CSV", "before\n");
    person::InNextDialog([&](TDialog& sheet) {
        // The boxes and the file name are laid out in the order in which the export asks for them,
        // all before the one press that starts it.
        ExpectBox("General data table");
        person::AnswerFile(Folder + "OUT.CSV");
        ExpectBox("append to this file", control::Yes);
        person::Press(Page(sheet), Csv);
    });
    PrintDocument(Document("QUIZ.WQM"));
    // The old line at the start proves that the answer Yes added to the file and did not replace
    // it.
    EXPECT_THAT(ContentOf(Folder + "OUT.CSV"), AllOf(StartsWith("before\n"), HasSubstr("\"Mood\",7,12")));
}

TEST_F(ReportDialogs, PreviewTurnsPagesAndPrints)
{
    ReportObject report(Document("QUIZ.WQM"));
    report.Settings.PrintWhat = printwhat::Definitions;
    // The twelve figures of the questions make three pages at four to a page, and the page texts
    // below rely on that.
    report.Settings.FiguresPerPage = 4;
    report.Paginate(TPrinter().Sheet());

    // Looks at each turn of the pages from inside the preview's own loop.
    struct Reader : ZTPreviewWin
    {
        using ZTPreviewWin::ZTPreviewWin;
        std::vector<std::string> Seen;
        // Takes the test's own messages out of the preview's loop, carries out the command each
        // one holds and notes the page text afterwards. Everything else goes on to the base class,
        // which the window needs in order to work.
        bool Find(TMessage& message) override
        {
            if (message.What != TMessage::Kind::Message || message.Id != msg::User)
                return ZTPreviewWin::Find(message);
            // Guards against a page that is drawn as a mere strip: it must take up more than half
            // the height of the window.
            EXPECT_GT(ClientWindow()->Children().front()->Bounds().Height(), ClientRect().Height() / 2);
            SendCommand(uint32_t(message.Param1));
            Seen.push_back(PageText());
            return true;
        }
    } preview(report, TPrinter().Sheet().Size);
    // Posted before Run, so the messages wait in the queue and are handled in this order once the
    // loop starts.
    for (uint32_t command : {cmd::PreviousPage, cmd::NextPage, cmd::NextPage, cmd::TwoPages, cmd::NextPage,
                             cmd::OnePage, cmd::PrintPreviewed})
        preview.Post(msg::User, command);
    EXPECT_TRUE(preview.Run(App->MainWindow()));
    // Going back from page 1 stays there. Two pages asked for on page 3 show 2 and 3, as there is
    // no fourth, and going on from there changes nothing. A single page then shows the left one of
    // the two, page 2. Printing does not turn the page and ends the preview, so Run returns true.
    EXPECT_THAT(preview.Seen, ElementsAre("Page 1 of 3", "Page 2 of 3", "Page 3 of 3", "Page 2 and 3 of 3",
                                          "Page 2 and 3 of 3", "Page 2 of 3", "Page 2 of 3"));
    EXPECT_TRUE(App->MainWindow()->IsVisible());
}

TEST_F(ReportDialogs, KeepTheMarginsWithTheDocument)
{
    person::InNextDialog([](TDialog& dialog) {
        person::Fill(dialog, printcontrol::Top, "0");
        person::Press(dialog, control::Ok);
    });
    SetUpPage(&Document("QUIZ.WQM"));
    // Left, top, right, bottom. The top margin alone was changed, and 0 has to be kept as a real
    // value and not be taken for a missing one.
    EXPECT_EQ(PrintSettings(Document("QUIZ.WQM")).Margins, TRect(750, 0, 750, 750));
}

TEST_F(ReportDialogs, KeepOnlyTheLabelsThatWereApplied)
{
    // The flag `asks` tells whether Cancel raises a question about unsaved labels. The sheet of
    // the print labels does so, that of the graph labels does not.
    const auto applyThenDiscard = [](uint32_t edit, bool asks) {
        // Captures by value, because the handler runs when the sheet opens, after this function
        // has returned and its parameters are gone.
        person::InNextDialog([=](TDialog& sheet) {
            person::Fill(Page(sheet), edit, "Applied");
            person::Press(sheet, control::SheetApply);
            person::Fill(Page(sheet), edit, "Discarded");
            // Turning the page makes the sheet take over what was typed. The discarded text
            // therefore gets further than the edit field before Cancel, and must still not be
            // kept.
            Page(sheet, 1);
            person::Look(sheet, "labels-" + std::to_string(edit));
            if (asks)
                ExpectBox("save them now", control::No);
            person::Press(sheet, control::Cancel);
        });
    };
    applyThenDiscard(7052, false);
    // True in spite of the Cancel, since Apply had already changed the labels.
    EXPECT_TRUE(EditGraphLabels(App->Frame, Manager(), _MtgLabels, _MtgTitles));
    EXPECT_EQ(_MtgLabels.Labels[GraphLabel::Average], "Applied");

    applyThenDiscard(7100, true);
    // The graph labels above are checked in memory, these in the file that Apply wrote. The second
    // line was not touched by the test and shows that the other labels are written along with the
    // changed one.
    EditPrintLabels(App->Frame, Manager());
    EXPECT_THAT(ContentOf(PrnLabel::PathIn(Folder)),
                AllOf(HasSubstr("CAR_PAR_RPT_TITLE=Applied\r\n"), HasSubstr("DTH_LDR_TRAILER_SYM=-\r\n")));
}

TEST_F(ReportDialogs, TakeTheTitleOfAGraphAsItIsTyped)
{
    // Braces and the backslash have a meaning of their own in RTF, so they would be lost or would
    // spoil the text if they were not escaped on the way in and out.
    const std::string title = "Lunch {noon} in C:\\CAFE";
    // Lays out two sheets, one for each call of EditGraphLabels below: the first types the title,
    // the second has to show it unchanged. `again` is captured by value because the loop is over
    // before either sheet opens.
    for (bool again : {false, true})
        person::InNextDialog([&, again](TDialog& sheet) {
            if (again)
                EXPECT_EQ(Page(sheet).GetItemText(7080), title);
            else
                person::Fill(Page(sheet), 7080, title);
            person::Press(sheet, control::Ok);
        });
    EXPECT_TRUE(EditGraphLabels(App->Frame, Manager(), _MtgLabels, _MtgTitles));
    // The stored text is not compared directly; Plain first takes it back to what was typed.
    EXPECT_EQ(labels::Plain(_MtgTitles.Titles[GraphTitle::AllPolls].Text), title);
    EditGraphLabels(App->Frame, Manager(), _MtgLabels, _MtgTitles);
}

TEST_F(ReportDialogs, TellWhenLabelsCannotBeWritten)
{
    host::ReplaceFile(PrnLabel::PathIn(Folder), "");
    // The file has to exist before it can be made read-only, hence the empty one written first.
    // Every attempt to save then fails.
    host::SetReadOnly(PrnLabel::PathIn(Folder), true);
    person::InNextDialog([](TDialog& sheet) {
        person::Fill(Page(sheet), 7100, "Lost");
        ExpectBox("RPTLABEL.DEF");
        // Ok cannot save, so it reports the file by name and leaves the sheet open with the label
        // still unsaved. Cancel is what ends the sheet, and it asks once more.
        person::Press(sheet, control::Ok);
        ExpectBox("save them now", control::No);
        person::Press(sheet, control::Cancel);
    });
    EditPrintLabels(App->Frame, Manager());
}

TEST_F(ReportDialogs, LetACheckBoxStandInForALabel)
{
    person::InNextDialog([](TDialog& sheet) {
        TDialog& box = Page(sheet, 4);
        // The field is disabled as long as the data box shares the label of the graph. Pressing
        // 7090 ends that, which is why it has to come before the text is filled in.
        EXPECT_FALSE(box.Item(7085)->IsEnabled());
        person::Press(box, 7090);
        person::Fill(box, 7085, "Mean");
        person::Look(sheet, "labels-data-box");
        person::Press(sheet, control::Ok);
    });
    EXPECT_TRUE(EditGraphLabels(App->Frame, Manager(), _MtgLabels, _MtgTitles));
    // Both halves are needed: the sharing is switched off and the data box has its own word.
    EXPECT_FALSE(_MtgLabels.UseGraphAverage);
    EXPECT_EQ(_MtgLabels.Labels[GraphLabel::DataBoxAverage], "Mean");
}

TEST_F(ReportDialogs, TakeTheirSettingsFromATemplate)
{
    constexpr uint32_t templates = 3021, name = 7233, files = 7228;
    PrintSettings settings(Document("QUIZ.WQM"));
    person::InNextDialog([&](TDialog& sheet) {
        TDialog& page = Page(sheet);
        person::Choose(page, Figures, "Four");
        // A copy of the full list, needed twice: to pick two participants for the template and to
        // undo that choice before the template is loaded.
        const Rotations all = settings.GetRotations(Participants);
        // Changes the settings behind the open sheet. This works because the sheet uses the same
        // object, which the template is saved from and loaded into.
        settings.SetRotations(Participants, {all[0], all[3]});
        person::InNextDialog([&](TDialog& save) {
            person::Fill(Page(save, 1), name, "SMALL");
            person::Press(save, control::Ok);
        });
        person::Press(page, templates);
        // Both values are moved away from those in the template, so that loading is the one thing
        // that can bring them back.
        person::Choose(page, Figures, "One");
        settings.SetRotations(Participants, all);
        person::InNextDialog([&](TDialog& load) {
            person::Choose(Page(load), files, "SMALL");
            person::Press(load, control::Ok);
        });
        person::Press(page, templates);
        EXPECT_EQ(Chosen(page, Figures), "Four");
        EXPECT_THAT(settings.GetRotations(Participants), ElementsAre(ResultOf(IdOf, 0), ResultOf(IdOf, 3)));
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunPrintWhat(settings, App->MainWindow()));
    // The list counts questions, not figures. With the definitions on, a question takes two
    // figures, so "Four" is stored as 4 * 2 = 8.
    EXPECT_EQ(settings.FiguresPerPage, 8);
}

TEST_F(ReportDialogs, TakeLabelsFromATemplate)
{
    constexpr uint32_t templates = 3021, name = 7233, files = 7228, onlyThisPage = 7231;
    // Saves a text on each of two pages, spoils both, and loads them again on the first page.
    const auto roundTrip = [&](uint32_t first, uint32_t second, bool all) {
        // By value again, as the sheet opens after roundTrip has returned.
        person::InNextDialog([=](TDialog& sheet) {
            const auto type = [&](const char* text) {
                // The second page is filled first, so the sheet is left on the first page. The
                // template is loaded from there, and that is the page "only this page" refers to.
                person::Fill(Page(sheet, 1), second, text);
                person::Fill(Page(sheet, 0), first, text);
            };
            type("Kept");
            person::InNextDialog([&](TDialog& save) {
                person::Fill(Page(save, 1), name, "WORDS");
                person::Press(save, control::Ok);
            });
            person::Press(Page(sheet), templates);
            type("Spoilt");
            // Applying stores the spoilt text on both pages. A label that reads "Kept" afterwards
            // can then have come from the template alone.
            person::Press(sheet, control::SheetApply);
            person::InNextDialog([&](TDialog& load) {
                person::Choose(Page(load), files, "WORDS");
                if (!all)
                    person::Press(Page(load), onlyThisPage);
                person::Look(load, "label-templates-" + std::to_string(first));
                person::Press(load, control::Ok);
            });
            person::Press(Page(sheet), templates);
            person::Press(sheet, control::Ok);
        });
    };
    // Loads the first page alone, so the label on the second page stays spoilt.
    roundTrip(7052, 7053, false);
    EXPECT_TRUE(EditGraphLabels(App->Frame, Manager(), _MtgLabels, _MtgTitles));
    EXPECT_EQ(_MtgLabels.Labels[GraphLabel::Average], "Kept");
    EXPECT_EQ(_MtgLabels.Labels[GraphLabel::Frequency], "Spoilt");

    // The other sheet, this time with the whole template: both pages get their text back, and the
    // file shows it.
    roundTrip(7100, 7111, true);
    EditPrintLabels(App->Frame, Manager());
    EXPECT_THAT(ContentOf(PrnLabel::PathIn(Folder)),
                AllOf(HasSubstr("CAR_PAR_RPT_TITLE=Kept"), HasSubstr("DTH_FRQ_RSP_HDR=Kept")));
}
