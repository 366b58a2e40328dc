/*
 * Opens the dialogs of the list one by one, fills them in as a person would and checks what is
 * left in the document or the output arguments. A dialog holds the test up until it is closed, so
 * what is to be done in it is handed over first, through Accept, LeafThrough or InNextSheet, and
 * runs when the dialog appears. Templates are tested in pairs of calls, one that keeps settings
 * and one that takes them back.
 */
#include "app/list/dialogs/font_size_dialog.h"
#include "app/list/dialogs/lst_behavior_sheets.h"
#include "app/list/dialogs/method_selector.h"
#include "app/list/dialogs/other_list_dialogs.h"
#include "app/list/dialogs/weight_dialog.h"
#include "tests/app/list/rated_list.h"
#include "tests/support/sheets.h"

#include <cstring>

using testing::ElementsAre;

namespace {

class ListDialogs : public ThreeIdeas
{
protected:
    TWindow* Parent() const { return App->MainWindow(); }

    static void Accept(
        std::string picture, std::function<void(TDialog&)> deed = [](TDialog&) {})
    {
        // The captures are copies, because the action runs after Accept has returned.
        person::InNextDialog([=](TDialog& dialog) {
            deed(dialog);
            person::Look(dialog, picture);
            person::Press(dialog, control::Ok);
        });
    }
    // Visits each page without touching it and closes the sheet with Ok, so whatever the pages
    // read and write back is saved.
    static void LeafThrough(std::string picture)
    {
        InNextSheet([=](TPropertySheet& sheet) {
            for (int page = 0; page < std::ssize(sheet.Pages()); ++page) {
                sheet.SelectPage(page);
                person::Look(sheet, picture + '-' + std::to_string(page));
            }
            person::Press(sheet, control::Ok);
        });
    }

    // With a button pressed in the box of templates.
    void KeepAsTemplate(uint32_t choice = 0) { UseTemplate(1, choice); }
    void TakeFromTemplate(uint32_t choice = 0) { UseTemplate(0, choice); }
    static constexpr uint32_t OnlyThisPage = 7231;

private:
    // Two sheets are open at once: the one of behaviours and, over it, the box of templates. The
    // inner action is registered from within the outer one, just before the button that opens the
    // box. Page 1 keeps the settings under a name and page 0 takes them; a choice of 0 presses no
    // further button.
    void UseTemplate(int page, uint32_t choice)
    {
        InNextSheet([=](TPropertySheet& sheet) {
            InNextSheet([=](TPropertySheet& templates) {
                TDialog& shown = Turn(templates, page);
                if (choice)
                    person::Press(shown, choice);
                if (page == 1)
                    person::Fill(shown, 7233, "QUICK");
                person::Press(templates, control::Ok);
            });
            person::Press(Turn(sheet, 1), 3021);
            person::Press(sheet, control::Ok);
        });
        RunLstSeqBehaviors(*Doc, Parent());
    }
};

} // namespace

TEST_F(ListDialogs, LeafingThroughTheBehavioursChangesNone)
{
    const tWLMDBEHAVIORS0x02_tag before = Doc->Behaviors;
    int number = 0;
    for (auto run : {RunLstSeqBehaviors, RunLstDspBehaviors, RunLstItemDisplayBehaviors, RunLstOutlineBehaviors,
                     RunLstItemEditorBehaviors, RunLstCritEditorBehaviors}) {
        LeafThrough("list-behaviours-" + std::to_string(++number));
        run(*Doc, Parent());
        // Comparing the bytes covers every field, also those no page shows.
        EXPECT_EQ(std::memcmp(&Doc->Behaviors, &before, sizeof before), 0) << "sheet " << number;
    }
}

TEST_F(ListDialogs, ATemplateBringsItsCountDown)
{
    Doc->LookFeel.LocalTimer = 1;
    Doc->LookFeel.CountDownSeconds = 7;
    KeepAsTemplate();
    Doc->LookFeel.CountDownSeconds = 90;
    TakeFromTemplate();
    EXPECT_EQ(Doc->LookFeel.CountDownSeconds, 7);
}

TEST_F(ListDialogs, ATemplateTakesAllSettingsUnlessAPersonWantsThoseOfThePolling)
{
    tWLMDBEHAVIORS0x02_tag& now = Doc->Behaviors;
    now.PauseRule = now.PollStartMode = now.AvgPageSize = 1;
    KeepAsTemplate();
    now.PauseRule = now.AvgPageSize = 2;
    KeepAsTemplate(OnlyThisPage);
    now.PauseRule = now.AvgPageSize = 3;
    TakeFromTemplate(OnlyThisPage);
    // The second call that kept settings put the pause of 2 into the template and left its page
    // size at 1. Taken in the same narrow way, the pause becomes 2 and the page size stays at 3.
    EXPECT_TRUE(now.PauseRule == 2 && now.AvgPageSize == 3);
    now.PollStartMode = 0;
    TakeFromTemplate();
    // Taken whole, the template brings back page size and start mode from the first call and the
    // pause from the second.
    EXPECT_TRUE(now.PauseRule == 2 && now.AvgPageSize == 1 && now.PollStartMode == 1);
}

TEST_F(ListDialogs, BehavioursThatCannotBeSavedSaySo)
{
    host::SetReadOnly(Doc->GetBehPath(), true);
    InNextSheet([](TPropertySheet& sheet) {
        person::Press(Turn(sheet, 0), 4611);
        person::Press(sheet, control::Ok);
    });
    ExpectBox("IDEAS");
    RunLstSeqBehaviors(*Doc, Parent());
    host::SetReadOnly(Doc->GetBehPath(), false);
    // The setting holds in memory although the file could not be written.
    EXPECT_TRUE(Doc->Behaviors.AdvanceOnTimeout);
}

TEST_F(ListDialogs, TheSizeOfAFontIsChosen)
{
    tWFONTDESC_tag font = Doc->LookFeel.Fonts[0];
    Accept("list-font-size", [](TDialog& dialog) { person::Choose(dialog, 6055, "12"); });
    ASSERT_TRUE(RunFontSizeDlg(Parent(), font));
    EXPECT_EQ(font.Size, 12);
}

TEST_F(ListDialogs, ACriterionGetsAnotherScale)
{
    ChoicePrompt criterion = Criterion(AddCriterion("Cost"));
    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(Turn(sheet, 0), 4763, "7");
        person::Press(sheet, control::Ok);
    });
    ExpectBox("range of keys has changed");
    ASSERT_TRUE(RunCritBehSheet(*Doc, criterion, criterion.Prompt, Parent()));
    EXPECT_EQ(getMinMaxKey(criterion).High, 7);

    criterion = Criterion(AddCriterion("Agreement", pollkind::LabelChoices));
    LeafThrough("list-criterion-labels");
    RunCritBehSheet(*Doc, criterion, criterion.Prompt, Parent());
}

TEST_F(ListDialogs, WeightsAreSavedAndWhetherTheyCount)
{
    Doc->Behaviors.WeightsInUse = 0;
    Accept("list-weights", [](TDialog& dialog) {
        person::Press(dialog, 4519);
        person::Fill(dialog, 4516, "0.5");
        // 0.5 is refused when the person moves on to another criterion, so the box is expected
        // before the choice. The weight of Value is then corrected and Ease is chosen once more.
        ExpectBox("whole number");
        person::Choose(dialog, 4515, "Ease");
        person::Fill(dialog, 4516, "1");
        person::Choose(dialog, 4515, "Ease");
        person::Fill(dialog, 4516, "12");
    });
    ASSERT_TRUE(RunCritWeightDlg(Parent(), *Doc));
    // Starting again proves that the weights came to disk; Doc is opened anew because the old
    // document went with the stop.
    Stop();
    Start();
    Doc = Open<ListSetDocument>(Folder + "IDEAS.WLM", runmode::Hidden);
    EXPECT_EQ(Criterion(Value).Weight, 1);
    EXPECT_EQ(Criterion(Ease).Weight, 12);
    EXPECT_TRUE(Doc->AllowCriteriaWeighting());
}

TEST_F(ListDialogs, TheMethodIsChosen)
{
    int16_t method = pollkind::LabelChoices;
    Accept("list-method", [](TDialog& dialog) { person::Press(dialog, 4509); });
    ASSERT_TRUE(RunMethodSelector(Parent(), method));
    EXPECT_EQ(method, pollkind::PairedComparison);
}

TEST_F(ListDialogs, TrimmingOffersThisListInPlaceOnly)
{
    const std::string other = MakeSet("BEST.WLM");
    for (uint32_t choice : {4521, 4522}) {
        bool inPlace = false;
        std::string path;
        Accept("list-trim", [=](TDialog& dialog) {
            person::Press(dialog, choice);
            // This list itself is not offered as a target, whichever button is pressed.
            EXPECT_EQ(dynamic_cast<TComboBox&>(*dialog.Item(4524)).FindExactString("IDEAS"), -1);
        });
        ASSERT_TRUE(RunTrimListDlg(Parent(), *Doc, inPlace, path));
        EXPECT_EQ(inPlace, choice == 4521);
        EXPECT_EQ(path, inPlace ? "" : other);
    }
    Accept("list-save");
    EXPECT_EQ(RunSaveListDlg(Parent(), *Doc), other);
}

TEST_F(ListDialogs, ActiveItemsOfAnotherListAreOffered)
{
    ListSetDocument::Items items = Doc->GetStems();
    items[0].Active = 0;
    Doc->SaveStemPlaces(items);
    auto* other = Open<ListSetDocument>(MakeSet("NEXT.WLM"), runmode::Hidden);
    Accept("list-load");
    EXPECT_THAT(Texts(RunLoadListDlg(Parent(), *other)), ElementsAre("Bicycles", "Roof \"garden\""));
}
