/*
 * Runs property sheets and wizards as modal dialogs and plays the user's part from inside them.
 * SampleSheet holds three pages that all write into its one log string, so the order of calls
 * across pages can be compared as text. RunSheet queues a deed for the next dialog, then Execute
 * blocks until that deed closes the sheet. Done hands over the log and empties it, which also
 * serves to drop entries a test does not care about.
 */
#include "platform/window/dialogs/sheet.h"

#include "platform/resource/module.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/controls/validator.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

constexpr uint32_t General = 5001, Colours = 5002, Sound = 5003;

// Writes down each call, and refuses or sends on when told to.
struct SamplePage : TPropertyPage
{
    SamplePage(TPropertySheet& sheet, uint32_t id, std::string& calls)
        : TPropertyPage(sheet, id, {}, TModule::Load("samples")), Calls(calls)
    {
    }
    // Logs the first letter of the page's title with the name, so leaving Colours gives "Coff ";
    // refused calls are logged too. The answer is false just for the name held in Refuse, so a
    // page refuses one kind of call at a time.
    bool Call(const char* name)
    {
        Calls += std::string(1, Title()[0]) + name + " ";
        return Refuse != name;
    }
    void SetupWindow() override
    {
        TPropertyPage::SetupWindow();
        Call("made");
    }
    bool SetActive(TNotify& notify) override
    {
        // The exchange clears the wish as it is used; otherwise the page would send on at each
        // later showing.
        notify.GoToPage = std::exchange(SendOn, 0);
        // Selects another page while the sheet is still in the midst of activating this one.
        if (Instead)
            Sheet().SelectPage(*Instead);
        return Call("on");
    }
    // A refusal ends the matter before the base class gives its own answer.
    bool KillActive(TNotify& notify) override { return Call("off") && TPropertyPage::KillActive(notify); }
    bool Apply(TNotify&) override { return Call("apply"); }
    void Reset(TNotify&) override { Call("reset"); }
    // The answer is turned round: true means that the sheet must stay open.
    bool QueryCancel(TNotify&) override { return !Call("cancel"); }
    bool WizNext(TNotify& notify) override
    {
        notify.GoToPage = std::exchange(SendOn, 0);
        return Call("next");
    }
    bool WizFinish(TNotify&) override { return Call("finish"); }

    void EvCommand(uint32_t id, int code) override
    {
        Told.emplace_back(id, code);
        TPropertyPage::EvCommand(id, code);
    }

    std::string& Calls;
    std::string Refuse;
    // A page's id, not its index. SetActive and WizNext both use it up, so whichever runs first
    // after it is set takes it.
    uint32_t SendOn = 0;
    TPropertyPage* Instead = nullptr;
    std::vector<std::pair<uint32_t, int>> Told;
};

struct SampleSheet : TPropertySheet
{
    explicit SampleSheet(Kind kind = Kind::Sheet, uint32_t start = 0)
        : TPropertySheet(nullptr, "Behaviour", start, kind), One(*this, General, Calls), Two(*this, Colours, Calls),
          Three(*this, Sound, Calls)
    {
    }
    std::string Done() { return std::exchange(Calls, ""); }
    // Declared before the pages, so it exists when they bind to it and outlives them.
    std::string Calls;
    // The pages join the sheet as they are built, so this order gives the tabs 0, 1 and 2.
    SamplePage One, Two, Three;
};

int RunSheet(SampleSheet& sheet, const std::function<void()>& deed)
{
    // Must come before Execute, which returns only once the sheet is closed.
    person::InNextDialog([&](TDialog&) { deed(); });
    return sheet.Execute();
}

void ClickTab(SampleSheet& sheet, int index)
{
    person::Click(sheet.Tabs(), {20 + 60 * index, 8});
}

} // namespace

TEST(Sheet, AsksThePagesThatExistInTheirTurn)
{
    SampleSheet sheet;
    int result = RunSheet(sheet, [&] {
        person::Look(sheet, "sheet");
        EXPECT_EQ(sheet.Done(), "Gmade Gon ");
        ClickTab(sheet, 1);
        // The old page is left before the new one is made, and a page is made only when first
        // shown.
        EXPECT_EQ(sheet.Done(), "Goff Cmade Con ");
        person::Look(sheet, "sheet2");
        EXPECT_EQ(sheet.CurrentPage(), &sheet.Two);
        EXPECT_FALSE(sheet.One.IsVisible());
        person::Press(sheet, control::Ok);
    });
    EXPECT_EQ(result, 1);
    EXPECT_EQ(sheet.Done(), "Coff Gapply Capply "); // the third was never shown
}

TEST(Sheet, StaysWhereAPageRefuses)
{
    SampleSheet sheet;
    int result = RunSheet(sheet, [&] {
        sheet.One.Refuse = "off";
        ClickTab(sheet, 1);
        EXPECT_EQ(sheet.CurrentPage(), &sheet.One);
        EXPECT_EQ(sheet.Tabs().GetSel(), 0);
        person::Press(sheet, control::Ok);
        EXPECT_TRUE(sheet.IsVisible());

        sheet.One.Refuse = "apply";
        sheet.SelectPage(1);
        sheet.Done();
        person::Press(sheet, control::Ok); // shows the page that refuses
        // The refusal stops the round, so Colours is not asked to apply.
        EXPECT_EQ(sheet.Done(), "Coff Gapply Gon ");
        EXPECT_EQ(sheet.CurrentPage(), &sheet.One);

        sheet.One.Refuse = "cancel";
        person::Press(sheet, control::Cancel);
        EXPECT_TRUE(sheet.IsVisible());
        sheet.One.Refuse = "";
        sheet.Done();
        person::Key(key::Escape);
    });
    EXPECT_EQ(result, 2);
    // Just the page in front is asked about cancelling, but both pages that were made are reset.
    EXPECT_EQ(sheet.Done(), "Gcancel Greset Creset ");
}

TEST(Sheet, AnswersOkOnceSomethingWasApplied)
{
    SampleSheet sheet;
    int result = RunSheet(sheet, [&] {
        EXPECT_FALSE(sheet.Item(control::SheetApply)->IsEnabled());
        sheet.One.Changed();
        sheet.Done();
        person::Press(sheet, control::SheetApply);
        EXPECT_EQ(sheet.Done(), "Goff Gapply Gon ");
        EXPECT_FALSE(sheet.Item(control::SheetApply)->IsEnabled());
        person::Press(sheet, control::Cancel);
    });
    // Cancel alone would give 2; after something was applied it answers 1, as Ok does.
    EXPECT_EQ(result, 1);
}

TEST(Sheet, OpensAtAPageThatMaySendOn)
{
    SampleSheet sheet(TPropertySheet::Kind::Sheet, Colours);
    sheet.Two.SendOn = Sound;
    RunSheet(sheet, [&] {
        // The start page is made and activated before its wish to send on takes effect.
        EXPECT_EQ(sheet.Done(), "Cmade Con Smade Son ");
        EXPECT_EQ(sheet.Tabs().GetSel(), 2);
        // From the last page this goes round to the first.
        person::Key(key::Tab, {.Ctrl = true});
        EXPECT_EQ(sheet.CurrentPage(), &sheet.One);
        person::Press(sheet, control::Cancel);
    });
}

TEST(Sheet, ShowsOnlyThePageThatAnotherSelects)
{
    SampleSheet sheet;
    sheet.Two.Instead = &sheet.Three;
    RunSheet(sheet, [&] {
        ClickTab(sheet, 1);
        // The inner selection wins: when the activation of Colours returns, the sheet must not go
        // on to show it.
        EXPECT_EQ(sheet.Tabs().GetSel(), 2);
        EXPECT_TRUE(sheet.Three.IsVisible());
        EXPECT_FALSE(sheet.One.IsVisible() || sheet.Two.IsVisible());
        person::Press(sheet, control::Cancel);
    });
}

TEST(Sheet, BeginsAnewWhenItRunsAgain)
{
    SampleSheet sheet;
    RunSheet(sheet, [&] {
        sheet.SelectPage(1);
        sheet.Two.Changed();
        person::Press(sheet, control::Cancel);
    });
    sheet.Done();
    RunSheet(sheet, [&] {
        EXPECT_EQ(sheet.Tabs().GetCount(), 3);
        EXPECT_FALSE(sheet.Item(control::SheetApply)->IsEnabled());
        person::Press(sheet, control::Ok);
    });
    // The earlier run's page and change mark are forgotten: the sheet opens at General again, and
    // Colours, not shown this time, is not applied.
    EXPECT_EQ(sheet.Done(), "Gmade Gon Goff Gapply ");
}

TEST(Sheet, TellsAPageOfItsControls)
{
    constexpr uint32_t title = 5101, atOnce = 5102;
    SampleSheet sheet;
    RunSheet(sheet, [&] {
        person::Press(sheet.One, atOnce);
        sheet.One.SetItemText(title, "New");
        // Other notices may come too, so the two are looked for among whatever was told.
        EXPECT_THAT(sheet.One.Told, IsSupersetOf({Pair(atOnce, 0), Pair(title, notice::Changed)}));
        person::Press(sheet, control::Cancel);
    });
}

TEST(Sheet, KeepsAPageWithAWrongEdit)
{
    struct Wrong : TValidator
    {
        explicit Wrong(int& errors) : Errors(errors) {}
        bool IsValid(std::string_view) override { return false; }
        void Error(TEdit&) override { Errors++; }
        int& Errors;
    };
    int errors = 0;
    SampleSheet sheet;
    TEdit title(&sheet.One, 5101);
    title.SetValidator(std::make_unique<Wrong>(errors));
    int result = RunSheet(sheet, [&] {
        // Both ways of leaving, by a tab and by Ok, must be held up by the same wrong edit.
        for (auto& leave : {std::function([&] { ClickTab(sheet, 1); }), {[&] { person::Press(sheet, control::Ok); }}}) {
            errors = 0;
            leave();
            // Handles what is still waiting, so that a second error or a late change of focus
            // would show in the checks.
            PumpMessages();
            EXPECT_EQ(errors, 1);
            EXPECT_EQ(sheet.Tabs().GetSel(), 0);
            EXPECT_TRUE(title.HasFocus());
        }
        person::Press(sheet, control::Cancel);
    });
    EXPECT_EQ(result, 2);
}

TEST(Sheet, TakesPagesAfterItsLastHasGone)
{
    SampleSheet sheet;
    RunSheet(sheet, [&] {
        sheet.Three.Changed();
        // Walks over a copy, because RemovePage changes the sheet's own list.
        for (TPropertyPage* page : std::vector(sheet.Pages()))
            sheet.RemovePage(*page);
        EXPECT_FALSE(sheet.Item(control::SheetApply)->IsEnabled());
        sheet.AddPage(sheet.Two);
        PumpMessages();
        EXPECT_TRUE(sheet.Two.IsVisible());
        person::Press(sheet, control::Cancel);
    });
}

TEST(Sheet, TakesAndLosesPagesWhileOpen)
{
    SampleSheet sheet;
    RunSheet(sheet, [&] {
        sheet.RemovePage(sheet.One);
        EXPECT_EQ(sheet.CurrentPage(), &sheet.Two);
        EXPECT_EQ(sheet.Tabs().GetCount(), 2);
        sheet.AddPage(sheet.One);
        // A page adds itself when built, which makes the fourth tab. It shares its id with One, so
        // it is selected by object below.
        auto late = std::make_unique<SamplePage>(sheet, General, sheet.Calls);
        EXPECT_EQ(sheet.Tabs().GetCount(), 4);
        sheet.SelectPage(*late);
        late.reset();
        // Destroying the page in front takes it out of the sheet, and the last one left, One,
        // comes forward.
        EXPECT_EQ(sheet.CurrentPage(), &sheet.One);
        person::Press(sheet, control::Cancel);
    });
}

TEST(Wizard, GoesThroughItsPages)
{
    SampleSheet wizard(TPropertySheet::Kind::Wizard);
    int result = RunSheet(wizard, [&] {
        wizard.Done();
        person::Press(wizard, control::WizardBack);
        EXPECT_EQ(wizard.Done(), ""); // nowhere to go, so nothing is left
        wizard.SetWizardButtons(false, true, false);
        person::Look(wizard, "wizard");
        wizard.One.Refuse = "next";
        person::Press(wizard, control::WizardNext);
        EXPECT_EQ(wizard.CurrentPage(), &wizard.One);
        wizard.One.Refuse = "";
        // Skips Colours: the page named here is taken instead of the next in order.
        wizard.One.SendOn = Sound;
        person::Key(key::Enter);
        EXPECT_EQ(wizard.CurrentPage(), &wizard.Three);
        wizard.SetWizardButtons(true, false, true);
        person::Look(wizard, "wizard2");
        // Back goes to the neighbour in page order, not to General, from where the wizard came.
        person::Press(wizard, control::WizardBack);
        EXPECT_EQ(wizard.CurrentPage(), &wizard.Two);
        wizard.Done();
        person::Press(wizard, control::WizardFinish);
    });
    EXPECT_EQ(result, 1);
    // Finishing asks the page before it is left, and no page is told to apply.
    EXPECT_EQ(wizard.Done(), "Cfinish Coff ");
}
