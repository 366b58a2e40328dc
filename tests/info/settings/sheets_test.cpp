/*
 * Tests the smaller settings windows: variables, show modes, dictionaries and the facts about the
 * program. Each test prepares a record or a list, queues what a person does, runs the window and
 * compares what comes back. What matters is mostly what must not change, such as values after
 * Cancel, fields that were never touched and names that the program does not know.
 */
#include "core/richtext/spelling/lexicons.h"
#include "info/datafiles/settings/settings.h"
#include "info/settings/about_dialog.h"
#include "info/settings/dictionary_dialog.h"
#include "info/settings/show_modes_sheet.h"
#include "info/settings/variables_sheet.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sheets.h"

namespace {

using Settings = MeetingFixture;
using testing::HasSubstr;

TEST_F(Settings, GiveNoTwoVariablesOneName)
{
    tWVARIABLESET0x01_tag set;
    defaultVariables0x01(set);
    bool forUser = false;
    InNextSheet([](TPropertySheet& sheet) {
        // The blanks around the text are dropped, as the value comes back as "Acme". Button 7051
        // is what turns forUser to true.
        person::Fill(Turn(sheet, 0), 7043, "  Acme ");
        person::Press(*sheet.CurrentPage(), 7051);
        person::Look(sheet, "variables");
        // Page 1 starts with variable 9, index 8, while "V7" is the standing name of variable 7.
        // The names collide although variable 7 was never edited, so OK is refused and the sheet
        // stays open on this page for another name.
        person::Fill(Turn(sheet, 1), 7035, "V7"); // that of a variable which was never renamed
        ExpectBox("Variable 7 has the name \"V7\", and so has variable 9");
        person::Press(sheet, control::Ok);
        person::Fill(*sheet.CurrentPage(), 7035, "Motto");
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunMtgvar(set, App->MainWindow(), forUser));
    EXPECT_TRUE(forUser);
    EXPECT_EQ(set.Variables[0].Value, "Acme");
    // Indexes start at 0: entry 8 is variable 9, which became "Motto", and its neighbour at 9 must
    // not be marked.
    EXPECT_EQ(set.Variables[8].NameChanged, 1);
    EXPECT_EQ(set.Variables[9].NameChanged, 0);

    InNextSheet([](TPropertySheet& sheet) {
        person::Fill(Turn(sheet, 0), 7043, "Other");
        // Turning away makes the sheet leave the page with "Other" on it; Cancel must still keep
        // that out of the set.
        Turn(sheet, 1);
        person::Press(sheet, control::Cancel);
    });
    EXPECT_FALSE(RunMtgvar(set, App->MainWindow(), forUser));
    EXPECT_EQ(set.Variables[0].Value, "Acme");
}

TEST_F(Settings, ChangeOnlyTheShowModesThatWereChanged)
{
    tWAPPMODE0x01_tag modes;
    defaultShowModes0x01(modes);
    // An odd value that no page is asked to change. It has to come back as it was, even though the
    // pages are shown.
    modes.PointerDelay = -3;
    tWAPPMODE0x01_tag wanted = modes;
    wanted.Showtime.ToolBar = wanted.Showtime.AtTop = wanted.MainWindow = 1;
    InNextSheet([](TPropertySheet& sheet) {
        TDialog& bars = Turn(sheet, 0);
        // Control 6940 depends on 6942 and can be pressed only after it, hence the order of the
        // two presses.
        EXPECT_FALSE(bars.Item(6940)->IsEnabled());
        person::Press(bars, 6942);
        person::Press(bars, 6940);
        person::Press(Turn(sheet, 1), 6946);
        EXPECT_FALSE(Turn(sheet, 2).Item(6959)->IsEnabled());
        // Nothing is changed on this page or the one before; they are opened because showing a
        // page could already alter its fields.
        Turn(sheet, 3);
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(RunMtgshw(modes, App->MainWindow()));
    // Comparing the whole record also catches a change in a field that this test does not name.
    EXPECT_EQ(std::memcmp(&modes, &wanted, sizeof modes), 0);
}

TEST_F(Settings, KeepOneEnglishDictionaryAndNamesThatAreNotKnown)
{
    constexpr uint32_t available = 6739, assigned = 6740, add = 3029, remove = 3030;
    // One English dictionary that the program lists by name, and one file that it does not know.
    AssignLexicons({"SSCEBR2.CLX", "own.tlx"});
    person::InNextDialog([&](TDialog& dialog) {
        person::Choose(dialog, available, "English (US)");
        // American English is refused while the British one is assigned; once that is removed, the
        // same press succeeds.
        ExpectBox("only one English");
        person::Press(dialog, add);
        person::Choose(dialog, assigned, "English (UK)");
        person::Press(dialog, remove);
        person::Choose(dialog, available, "English (US)");
        person::Press(dialog, add);
        person::Press(dialog, control::Ok);
    });
    RunDictionaryDlg(App->MainWindow());
    // The unknown file is kept and comes first, since the new dictionary is added at the end.
    EXPECT_THAT(AssignedLexicons(), testing::ElementsAre("own.tlx", "ssceam2.clx"));
}

TEST_F(Settings, TellWhatTheProgramRunsOn)
{
    auto rowsOf = [](TDialog& about, uint32_t button, uint32_t list) {
        std::string rows;
        // The rows can be gathered by reference because the press on the button returns only after
        // this dialog has been closed.
        person::InNextDialog([&](TDialog& facts) {
            auto& box = dynamic_cast<TListBox&>(*facts.Item(list));
            for (int row = 0; row < box.GetCount(); ++row)
                rows += box.GetString(row) + '\n';
            person::Look(facts, "about-" + std::to_string(list));
            person::Press(facts, control::Cancel);
        });
        person::Press(about, button);
        return rows;
    };
    person::InNextDialog([&](TDialog& about) {
        EXPECT_THAT(rowsOf(about, 3044, 3577),
                    testing::AllOf(HasSubstr("Free space on C:"), Not(HasSubstr("Unknown"))));
        // The columns of a row are parted by tabs, so this finds the name and the version as
        // neighbours.
        EXPECT_THAT(rowsOf(about, 3019, 3576), HasSubstr("Peltra32.so\t5.3.0.0\t"));
        person::Press(about, control::Ok);
    });
    RunAboutDlg(App->MainWindow(), Manager());
}

} // namespace
