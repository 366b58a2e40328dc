#include "core/dialogs/bases/property_sheet.h"

#include "tests/core/dialogs/dialog_test.h"

namespace {

constexpr uint32_t firstPage = 5001, secondPage = 5002;

struct Page : ZTPropertyPage
{
    Page(TPropertySheet& sheet, uint32_t id) : ZTPropertyPage(sheet, id, 0, TModule::Load("samples")) {}
    bool Apply(TNotify&) override
    {
        ChangesMade = !Works;
        return Works;
    }
    bool Works = true;
};

struct Sheet : ZTPropertySheet
{
    Sheet() : ZTPropertySheet(nullptr, 0, {.HelpButton = true}), First(*this, firstPage), Second(*this, secondPage) {}
    Page First, Second;
};

} // namespace

using PropertySheetTest = DialogTest;

TEST_F(PropertySheetTest, AsksWhetherToKeepChangesWhenItIsCancelled)
{
    struct
    {
        uint32_t Answer;
        bool Works, Closes;
        int Result = 0;
    } const cases[] = {
        {control::No, true, true, control::Cancel},
        {control::Cancel, true, false},
        {control::Yes, true, true, control::Ok},
        {control::Yes, false, false},
    };
    for (auto& one : cases) {
        Sheet sheet;
        sheet.First.Works = one.Works;
        person::InNextDialog([&](TDialog& open) {
            sheet.First.ChangesMade = true;
            person::Answer(one.Answer);
            person::Press(open, control::Cancel);
            EXPECT_EQ(!open.IsVisible(), one.Closes);
            if (!one.Closes) {
                sheet.First.ChangesMade = false;
                person::Press(open, control::Cancel);
            }
        });
        int result = sheet.Execute();
        EXPECT_EQ(result, one.Closes ? one.Result : int(control::Cancel));
        EXPECT_TRUE(sheet.WasReset);
    }
}

TEST_F(PropertySheetTest, ClosesWithoutAQuestionWhenNothingHasChanged)
{
    Sheet sheet;
    person::InNextDialog([&](TDialog& open) {
        EXPECT_TRUE(open.Item(control::Help)->IsVisible());
        person::Answer(control::Ok); // there is no help for this, says a box
        person::Key(key::F1);
        sheet.SetPageTitle("Colour", sheet.Second);
        EXPECT_EQ(sheet.Tabs().Label(1), "Colour");
        sheet.EnableOk(false);
        EXPECT_FALSE(open.Item(control::Ok)->IsEnabled());
        sheet.ZTCancelToClose();
        EXPECT_EQ(open.GetItemText(control::Cancel), "&Close");
        person::Press(open, control::Cancel);
    });
    EXPECT_EQ(sheet.Execute(), int(control::Cancel));
}
