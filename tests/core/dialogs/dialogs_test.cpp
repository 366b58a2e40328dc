// The dialogs that several tools share, as a person sees them.

#include "core/dialogs/bases/apply_dialog.h"
#include "core/dialogs/bases/help_hooks.h"
#include "core/dialogs/boxes/color_dialog.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/dialogs/boxes/poll_questions.h"
#include "core/dialogs/boxes/startup_dialog.h"
#include "core/dialogs/boxes/wait.h"
#include "core/dialogs/controls/validators.h"
#include "platform/host/settings.h"
#include "tests/core/dialogs/dialog_test.h"
#include "tests/support/contents.h"

#include <gmock/gmock.h>

using namespace testing;

// What shall happen to data that exists.

TEST_F(DialogTest, OffersWhatCanBeDoneWithExistingData)
{
    constexpr uint32_t list = 3579;
    struct
    {
        DataExistsOffer Offer;
        std::vector<uint32_t> Texts;
        DataExists First;
    } const cases[] = {
        {{}, {17415}, DataExists::Replace},
        {{.AddRun = true, .Keep = true}, {17418, 17414, 17415}, DataExists::Keep},
        {{.Of = DataExistsOffer::Data::Keypads}, {17417, 17419}, DataExists::Keep},
        {{.Of = DataExistsOffer::Data::Keypads, .FillGaps = true}, {17416, 17417, 17419}, DataExists::FillGaps},
    };
    for (auto& one : cases) {
        DataExists choice{};
        person::InNextDialog([&](TDialog& dialog) {
            std::vector<std::string> wanted;
            for (uint32_t text : one.Texts)
                wanted.push_back(App.GetString(text));
            EXPECT_EQ(EntriesOf(dialog.Item(list)), wanted);
            person::Look(dialog, "existing-data-" + std::to_string(wanted.size()));
            if (one.First == DataExists::Replace)
                person::Answer(control::Yes);
            person::Press(dialog, control::Ok);
        });
        EXPECT_TRUE(RunDataExists(nullptr, choice, one.Offer));
        EXPECT_EQ(choice, one.First);
    }
}

TEST_F(DialogTest, AsksBeforeItReplacesData)
{
    DataExists choice = DataExists::Keep;
    person::InNextDialog([&](TDialog& dialog) {
        person::Choose(dialog, 3579, App.GetString(17419));
        person::InNextDialog([](TDialog&) { person::Key(key::Enter); }); // No stands first
        person::Press(dialog, control::Ok);
        EXPECT_TRUE(dialog.IsVisible());
        person::Press(dialog, control::Cancel);
    });
    EXPECT_FALSE(RunDataExists(nullptr, choice, {.Of = DataExistsOffer::Data::Keypads}));
    EXPECT_EQ(choice, DataExists::Keep);
}

TEST_F(DialogTest, KeepsTheVotesOfAnInterruptedPollWhereTheyAreNeeded)
{
    constexpr uint32_t list = 6804, keepBox = 6805;
    PollAbort choice{};
    bool keep = false;
    person::InNextDialog([&](TDialog& dialog) {
        auto isChecked = [&] { return dialog.GetItemCheck(keepBox) == CheckState::Checked; };
        auto keeps = [&](uint32_t text) {
            person::Choose(dialog, list, App.GetString(text));
            return std::pair(dialog.Item(keepBox)->IsEnabled(), isChecked());
        };
        person::Press(dialog, keepBox);
        bool wanted = isChecked();
        EXPECT_EQ(keeps(19832), std::pair(false, false));
        EXPECT_EQ(keeps(19833), std::pair(false, true));
        EXPECT_EQ(keeps(19835), std::pair(true, wanted));
        keeps(19833);
        person::Press(dialog, control::Ok);
    });
    EXPECT_TRUE(RunPollAbort(nullptr, choice, keep, GraphOffer::Yes));
    EXPECT_EQ(choice, PollAbort::ShowGraph);
    EXPECT_TRUE(keep);
}

// One line of text.

TEST_F(DialogTest, TakesANameOnlyWhenThereIsOne)
{
    std::string name = "Old";
    TModule* samples = TModule::Load("samples");
    person::InNextDialog([](TDialog& dialog) {
        auto canPress = [&](std::string_view text) {
            person::Fill(dialog, 4090, text);
            return dialog.Item(control::Ok)->IsEnabled();
        };
        EXPECT_FALSE(canPress(""));
        EXPECT_FALSE(canPress("  "));
        EXPECT_TRUE(canPress("  Anna and more than 25 characters"));
        person::Press(dialog, control::Ok);
    });
    ZTInputDlg dialog(nullptr, 4000, name, 25, {}, {}, ZTInputDlg::EditId, samples);
    EXPECT_EQ(dialog.Execute(), 1);
    EXPECT_EQ(name, "Anna and more than 25 c");
}

TEST_F(DialogTest, SaysWhatIsWrongWithAText)
{
    auto with = [](auto validator) { return std::make_unique<decltype(validator)>(std::move(validator)); };
    struct
    {
        std::unique_ptr<TValidator> Validator;
        const char* Text;
        std::string Message; // empty: the text is right
    } cases[] = {
        {with(CRVNameValidator(":*?\\\\")), "SYSTEM2", ""},
        {with(CRVNameValidator(":*?\\\\")), "backup", FormatText(App.GetString(14923), {"backup"})},
        {with(CRVNameValidator(":*?\\\\")), " BACKUP ", FormatText(App.GetString(14923), {"BACKUP"})},
        {with(EditValidator("@", 8, Empty::Refused)), "12345678", ""},
        {with(EditValidator("@", 8, Empty::Refused)), "123456789", FormatText(App.GetString(16407), {8})},
        {with(EditValidator("@", 8, Empty::Refused)), "  ", App.GetString(16406)},
        {with(EditValidator("@", 0, Empty::Allowed)), "", ""},
        {with(CRVDirValidator(Empty::Allowed)), "", ""},
        {with(CRVDirValidator(Empty::Allowed)), "C:\\NOWHERE", FormatText(App.GetString(14916), {"C:\\NOWHERE"})},
        {with(CRVDirValidator(Empty::Refused)), "C:\\", ""},
        {with(CRVFileValidator(Empty::Refused)), "C:\\", FormatText(App.GetString(14916), {"C:\\"})},
    };
    for (auto& one : cases) {
        std::string said;
        if (!one.Message.empty()) {
            person::InNextDialog([&](TDialog& box) {
                said = box.GetItemText(3590);
                person::Press(box, control::Ok);
            });
        }
        TEdit edit(nullptr, 1, 0, one.Text);
        EXPECT_EQ(one.Validator->Valid(one.Text, edit), one.Message.empty()) << one.Text;
        EXPECT_EQ(said, one.Message);
    }
}

TEST(FilterValidator, RefusesCharactersWhileTheyAreTyped)
{
    CRVFilterValidator filter("/\\]\\\\"); // a slash, a bracket, a backslash
    for (auto& [text, right] : {std::pair("", true), {"name", true}, {"a/b", false}, {"a]", false}, {"a\\b", false}}) {
        std::string typed = text;
        EXPECT_EQ(filter.IsValidInput(typed, false), right) << text;
    }
}

// Apply.

TEST_F(DialogTest, CancelBecomesCloseOnceSomethingWasApplied)
{
    struct Settings : ZTApplyDlg
    {
        Settings() : ZTApplyDlg(nullptr, 4010, TModule::Load("samples")), Volume(this, 4011)
        {
            Volume.SetValidator(std::make_unique<TRangeValidator>(0, 10));
        }
        bool DoApply() override
        {
            Applied += ClosingByOk ? 'o' : 'a';
            return Works;
        }
        TEdit Volume;
        std::string Applied;
        bool Works = false;
    } dialog;
    dialog.Volume.SetText("5");

    person::InNextDialog([&](TDialog& open) {
        EXPECT_FALSE(open.Item(control::Apply)->IsEnabled());
        person::Press(open, control::Ok); // fails, and the dialog stays
        dialog.EnableApply();
        person::Press(open, control::Apply);
        EXPECT_EQ(open.GetItemText(control::Cancel), "Cancel");
        dialog.Works = true;
        dialog.EnableApply();
        person::Fill(open, 4011, "11");
        person::Answer(control::Ok); // the edit is wrong, says a box
        open.SendCommand(control::Apply);
        person::Fill(open, 4011, "10");
        person::Press(open, control::Apply);
        EXPECT_EQ(open.GetItemText(control::Cancel), "&Close");
        EXPECT_FALSE(open.Item(control::Apply)->IsEnabled());
        person::Press(open, control::Cancel);
    });
    EXPECT_EQ(dialog.Execute(), 1);
    EXPECT_EQ(dialog.Applied, "oaa");
}

// Colours.

TEST_F(DialogTest, ChoosesAColourOfThePalette)
{
    std::vector<TColor> colors;
    for (int i = 0; i < 16; ++i)
        colors.push_back(TColor(i * 16, 0, 0));
    const std::vector<TColor> before = colors;
    int index = 3;
    ZTColorDialog dialog(nullptr, colors, index);
    auto colorOf = [&](uint32_t id) { return dynamic_cast<ZTColorControl&>(*dialog.Item(id)).GetColor(); };
    person::InNextDialog([&](TDialog& open) {
        EXPECT_EQ(colorOf(6038), colors[3]);
        EXPECT_FALSE(open.Item(control::Ok)->IsEnabled());
        person::Look(open, "colours");
        person::Press(open, 6045);
        EXPECT_EQ(colorOf(6038), colors[6]);
        person::Key(key::Down);
        EXPECT_EQ(colorOf(6038), colors[14]);
        person::Key(key::Left);
        person::Press(open, control::Ok);
    });
    EXPECT_EQ(dialog.Execute(), 1);
    EXPECT_EQ(index, 13);
    EXPECT_EQ(colors, before);
}

TEST_F(DialogTest, ChangesColoursOfThePalette)
{
    const TColor green(0, 200, 0);
    std::vector<TColor> colors(8, TColor::Black);
    int index = -1;
    ZTColorDialog dialog(nullptr, colors, index);
    person::InNextDialog([&](TDialog& open) {
        EXPECT_FALSE(open.Item(3031)->IsEnabled()); // which colour?
        person::Look(open, "colours-8");
        person::Press(open, 6041, 2); // of a small palette a double click changes nothing
        person::AnswerColor(green);
        person::Press(open, 3031);
        EXPECT_EQ(colors[2], TColor::Black); // not before OK
        person::Press(open, control::Ok);
    });
    EXPECT_EQ(dialog.Execute(), 1);
    EXPECT_EQ(index, 2);
    EXPECT_EQ(colors[2], green);
}

// The start.

TEST_F(DialogTest, SaysForWhomTheProgramIsInstalled)
{
    host::WriteRegistry(host::RegistryRoot::LocalMachine, "SOFTWARE\\Corvane\\Zentara\\5.0", "InstallName",
                        "Anna Berg");
    person::InNextDialog([](TDialog& open) {
        EXPECT_EQ(open.GetItemText(3552), "Anna Berg");
        person::Look(open, "start");
        person::Key(key::Enter);
    });
    EXPECT_EQ(SplashDlg(nullptr).Execute(), 1);
}

// What is told about a long operation is on the screen before the operation goes on.
TEST_F(DialogTest, ShowsWhatTakesLong)
{
    ZTWaitMessage wait(nullptr, "Data is being exported.");
    auto* box = dynamic_cast<TDialog*>(TWindow::ActiveWindow());
    ASSERT_TRUE(box);
    EXPECT_EQ(box->GetItemText(3574), "Data is being exported.");
    wait.UpdateMessage("Nearly done.");
    EXPECT_EQ(box->GetItemText(3574), "Nearly done.");
    box->Send(msg::Close); // a person can't end the work so
    PumpMessages();
    wait.KillMessage();
    EXPECT_FALSE(TWindow::ActiveWindow());
    wait.UpdateMessage("Gone.");
}

// Help.

TEST_F(DialogTest, FindsHelpForItsControlsWhileItIsOpen)
{
    int index = 0;
    std::vector<TColor> colors(16);
    ZTColorDialog dialog(nullptr, colors, index);
    auto topicOf = [&](uint32_t control) { return App.Contexts.Find(&dialog, control); };
    person::InNextDialog([&](TDialog& open) {
        EXPECT_EQ(topicOf(6040), 8120125u);
        EXPECT_EQ(topicOf(1756), 8219000u);
        EXPECT_EQ(topicOf(control::Cancel), 8991100u);
        person::Press(open, control::Cancel);
    });
    dialog.Execute();
    EXPECT_EQ(topicOf(6040), 0u);
}

TEST_F(DialogTest, TellsWhereAHelpNumberBelongs)
{
    EXPECT_EQ(HelpUFindHooks(8991300, 3005, "HelpTable", HelpKind::Page),
              "BTN_APP_MIN + 4 uses the Help Id of 8991300\nType: Page help\nFrom: HelpTable\nHelp file: " +
                  App.GetString(18521));
    EXPECT_EQ(
        HelpUFindHooks(0, 17, "Unknown", HelpKind::WhatsThis),
        "Could not find MIN and MAX range for control 17 with Help Id of 0\nType: Whats this help\nFrom: Unknown");
}
