/*
 * Works the look-and-feel sheet as a person would, then checks the global settings, the files of
 * the meeting and the shared files of the system folder. Each deed or answer is queued first and
 * runs inside the call that opens the sheet, dialog or box, so the queueing has to come before the
 * call or press that needs it. Pages edit values of their own, which reach _MtgLookFeel and the
 * files at Apply or OK. A tool's document has its own copy of the settings, and the later tests
 * follow how it differs from the meeting's and returns to them.
 */
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/clusters.h"
#include "info/datafiles/settings/palettes.h"
#include "info/datafiles/settings/settings.h"
#include "info/meetings/user_manager.h"
#include "info/settings/look_feel/elements.h"
#include "info/settings/look_feel/look_feel_files.h"
#include "info/settings/look_feel/look_feel_sheet.h"
#include "info/settings/look_feel/palette_dialog.h"
#include "platform/host/files/files.h"
#include "tests/support/meeting_fixture.h"
#include "tests/support/sheets.h"

namespace {

using testing::ElementsAre;

// Page indexes as Turn takes them. The sheet of a tool has four pages, so there only 0 to 3 exist;
// index 5 is left out because no test here turns to it.
constexpr int Colours = 0, Fonts = 1, CountDown = 2, Sounds = 3, ColourClusters = 4, SoundSet = 6;
// FirstSwatch is a base: the swatch of colour n has the control id FirstSwatch + n, so pressing
// 7459 + 9 = 7468 stores colour 9.
constexpr uint32_t FirstSwatch = 7459, ByScreen = 7486, Element = 7421, OwnSettings = 7458;
const std::string System = "C:\\ZT5XWIN\\SYSTEM\\";

class LookFeel : public MeetingFixture
{
protected:
    // The deed is queued before RunMtgbeh opens the sheet that takes it. The sheet works on the
    // global _MtgLookFeel, which is why the tests look there afterwards.
    bool Edit(const std::function<void(TPropertySheet&)>& deed)
    {
        InNextSheet(deed);
        return RunMtgbeh(_MtgLookFeel, App->MainWindow());
    }

    // Reads the settings back from disk, so that a test sees what was really written and not what
    // is in memory. It uses EXPECT because ASSERT cannot be used in a function that returns a
    // value; after a failed load the test goes on with the record as it is.
    tWMTGLOOKFEEL0x05_tag Stored(int tool, const std::string& file)
    {
        tWMTGLOOKFEEL0x05_tag stored;
        EXPECT_EQ(LoadLookFeel(tool, Folder + file, stored), filecode::Done);
        return stored;
    }
};

TEST_F(LookFeel, OffersEachToolTheElementsOfItsScreens)
{
    // Takes the last screen but one, so the tool must have at least two. Agenda has a single
    // colour screen, as checked below, and could not be asked this way.
    auto graph = [](ElementKind kind, int tool) { return ScreensOf(kind, tool).rbegin()[1].Elements; };
    EXPECT_THAT(graph(ElementKind::Colour, tool::Group),
                ElementsAre(48, 49, 51, 54, 52, 59, 60, 61, 62, 63, 64, 16, 18));
    EXPECT_THAT(graph(ElementKind::Font, tool::Group), ElementsAre(18, 19, 21, 22, 25));
    EXPECT_EQ(ScreensOf(ElementKind::Colour, tool::Agenda).size(), 1u);
    for (ElementKind kind : {ElementKind::Colour, ElementKind::Font}) {
        for (const LookScreen& screen : ScreensOf(kind, tool::None)) {
            for (int element : screen.Elements)
                EXPECT_NE(NameOf(kind, element), "") << element;
        }
    }
}

TEST_F(LookFeel, ReachesTheMeetingAtApplyAndSurvivesARestart)
{
    EXPECT_TRUE(Edit([&](TPropertySheet& sheet) {
        // One swatch colours a whole cluster: "Polling backgrounds" is chosen first, and the press
        // then has to reach elements 3, 9, 10, 12, 14 and 15 alike.
        TDialog& colours = Turn(sheet, Colours);
        person::Choose(colours, 7420, "Polling backgrounds");
        person::Press(colours, FirstSwatch + 9);
        person::Choose(colours, 7499, "Yellow on maroon");
        person::Look(sheet, "look-colours");
        TDialog& time = Turn(sheet, CountDown);
        person::Press(time, 7447);
        person::Fill(time, 7443, "45");
        person::Look(sheet, "look-count-down");
        TDialog& sounds = Turn(sheet, Sounds);
        person::Press(sounds, 7487);
        person::Choose(sounds, 7453, "sound 9");
        person::Look(sheet, "look-sounds");
        // The press on the count-down page has not touched the global record yet; Apply alone
        // carries it over, from 0 to 1.
        EXPECT_EQ(_MtgLookFeel.CountDown, 0);
        person::Press(sheet, control::SheetApply);
        EXPECT_EQ(_MtgLookFeel.CountDown, 1);
        person::Press(sounds, 7488); // and never applied
        person::Press(sheet, control::Cancel);
    }));
    // The globals are emptied between Stop and Start, so the values checked below can come only
    // from what Apply stored. Without this, leftovers in memory would let the test pass.
    Stop();
    _MtgLookFeel = {};
    _ScreenColors = {};
    Start();

    for (int element : {3, 9, 10, 12, 14, 15})
        EXPECT_EQ(_MtgLookFeel.Colours[element], 9) << element;
    EXPECT_EQ(_MtgLookFeel.CountDownSeconds, 45);
    EXPECT_EQ(_MtgLookFeel.ScreenCue, 9);
    // The expected colours are read straight from the palette's own file, so the whole palette is
    // compared without listing its colours here.
    Palette named;
    loadPalette(PalettePath(System, "Yellow on maroon"), named);
    EXPECT_EQ(_ScreenColors, named);
}

TEST_F(LookFeel, GivesUpColoursThatWereChangedForAnyPalette)
{
    SupplyPalettes(System);
    // Too short and malformed to be a palette, so choosing TORN further down must bring up the box
    // about a corrupt file.
    host::ReplaceFile(System + "TORN.CLR", "5.00-");
    const Palette before = _ScreenColors;
    Edit([&](TPropertySheet& sheet) {
        TDialog& colours = Turn(sheet, Colours);
        // The answer waits for the colour dialog that the press on 3031 opens, so the palette
        // differs from the meeting's before "! Current meeting" is chosen. That choice must drop
        // the difference, and Apply then leaves _ScreenColors as it was.
        person::AnswerColor(TColor(1, 2, 3));
        person::Press(colours, 3031);
        person::Choose(colours, 7499, "! Current meeting");
        person::Press(sheet, control::SheetApply);
        EXPECT_EQ(_ScreenColors, before);
        EXPECT_EQ(_MtgLookFeel.Colours[12], _MtgLookFeel.Colours[10]); // whatever was changed
        ExpectBox("corrupt palette file");
        person::Choose(colours, 7499, "TORN");
        person::Press(sheet, control::Cancel);
    });
}

TEST_F(LookFeel, LetsToolsFollowLargerFontsUnlessTheyHaveTheirOwn)
{
    constexpr int question = 10;
    for (const char* file : {"PLAIN.WQM", "OWN.WQM", "SMALL.WLM"})
        MakeSet(file);
    // Two ways to differ from the meeting: OWN only switches on its own fonts and keeps the size
    // it was made with, while SMALL gets another size for one element. PLAIN is left as made and
    // has to follow the meeting.
    ChangeLookFeel(tool::Question, Folder + "OWN.WQB", [](auto& own) { own.LocalFonts = 1; });
    ChangeLookFeel(tool::List, Folder + "SMALL.WLB", [](auto& own) { own.Fonts[question].Size = 12; });

    Edit([](TPropertySheet& sheet) {
        TDialog& fonts = Turn(sheet, Fonts);
        person::Press(fonts, ByScreen);
        person::Choose(fonts, 7498, "Vote screens");
        person::Choose(fonts, Element, "Vote: question or item");
        person::Choose(fonts, 7427, "36");
        person::Look(sheet, "look-fonts");
        person::Press(sheet, control::Ok);
    });
    // 36 points at 96 dots an inch are 36 * 96 / 72 = 48 pixels; Windows takes a negative height
    // as that of the characters without the leading.
    EXPECT_EQ(_MtgLookFeel.Fonts[question].Font.Height, -48);
    EXPECT_STREQ(_MtgLookFeel.Fonts[20].Font.FaceName, "MS Sans Serif"); // this machine lacks it: it stays all the same
    EXPECT_EQ(Stored(tool::Question, "PLAIN.WQB").Fonts[question].Size, 36);
    EXPECT_EQ(Stored(tool::Question, "OWN.WQB").Fonts[question].Size, 24);
    EXPECT_EQ(Stored(tool::List, "SMALL.WLB").Fonts[question].Size, 12);
}

TEST_F(LookFeel, StaysOpenWithItsChangesWhenTheyCannotBeSaved)
{
    // A read-only file makes the save fail. The first OK must then leave the sheet open, and once
    // the file can be written the second OK has to save the same change without its being made
    // again.
    host::ReplaceFile(Folder + "DEFAULT.WMB", "");
    host::SetReadOnly(Folder + "DEFAULT.WMB", true);
    Edit([&](TPropertySheet& sheet) {
        person::Press(Turn(sheet, CountDown), 7448);
        ExpectBox("could not be");
        person::Press(sheet, control::Ok);
        ASSERT_FALSE(sheet.IsClosing());
        host::SetReadOnly(Folder + "DEFAULT.WMB", false);
        person::Press(sheet, control::Ok);
    });
    // Button 7447 gave 1 in the restart test; its neighbour 7448 gives 2.
    EXPECT_EQ(Stored(tool::None, "DEFAULT.WMB").CountDown, 2);
}

TEST_F(LookFeel, OfAToolGoesBackToTheMeetingsWhenItsOwnIsSwitchedOff)
{
    struct Tool : ToolSetDoc
    {
        using ToolSetDoc::ToolSetDoc;
        int GetToolTypeId() override { return tool::Question; }
        // Reports success without writing, so the test can look at document.LookFeel alone and
        // needs no files of a tool.
        bool SaveLAFLocal() override { return true; }
    } document(Manager());
    // The tool starts with the meeting's settings, so each difference found later was made in this
    // sheet.
    document.LookFeel = _MtgLookFeel;

    InNextSheet([&](TPropertySheet& sheet) {
        EXPECT_EQ(sheet.Pages().size(), 4u);
        TDialog& colours = Turn(sheet, Colours);
        // Until the tool has settings of its own, its swatches cannot be pressed; the press on
        // OwnSettings frees them.
        EXPECT_FALSE(colours.Item(FirstSwatch)->IsEnabled());
        person::Press(colours, OwnSettings);
        // No element was chosen, so the swatch colours the one that the page starts with, number
        // 37.
        person::Press(colours, FirstSwatch + 12);
        person::Look(sheet, "look-tool");
        person::Press(sheet, control::SheetApply);
        EXPECT_EQ(document.LookFeel.LocalColours, 1);
        EXPECT_EQ(document.LookFeel.Colours[37], 12);
        EXPECT_NE(_MtgLookFeel.Colours[37], 12);
        // The second press switches the tool's own colours off again. OK must then bring back the
        // meeting's colour for element 37 in place of the 12 that was already applied.
        person::Press(colours, OwnSettings);
        person::Press(sheet, control::Ok);
    });
    EXPECT_TRUE(RunToolBehovr(App->MainWindow(), document, 0, 0));
    EXPECT_EQ(document.LookFeel.LocalColours, 0);
    EXPECT_EQ(document.LookFeel.Colours[37], _MtgLookFeel.Colours[37]);
}

TEST_F(LookFeel, KeepsOnePageAsATemplateAndTakesItBack)
{
    constexpr uint32_t templates = 3021, thisPageOnly = 7231;
    Edit([&](TPropertySheet& sheet) {
        TDialog& time = Turn(sheet, CountDown);
        person::Fill(time, 7443, "99");
        // This waits for the next sheet to open, which is the template sheet behind the button
        // pressed after it, not the sheet being worked here.
        InNextSheet([](TPropertySheet& shelf) {
            person::Fill(Turn(shelf, 1), 7233, "Slow");
            person::Look(shelf, "settings-template");
            person::Press(shelf, control::Ok);
        });
        person::Press(time, templates);
        // 99 is now in the template and 5 on the page, so a final 99 proves that the template was
        // taken back.
        person::Fill(time, 7443, "5");
        // A change on another page. Loading with thisPageOnly must leave it alone, so SoundsOn is
        // still 1 at the end.
        person::Press(Turn(sheet, Sounds), 7457);
        InNextSheet([](TPropertySheet& shelf) {
            person::Press(*shelf.CurrentPage(), thisPageOnly);
            person::Press(shelf, control::Ok);
        });
        person::Press(Turn(sheet, CountDown), templates);
        person::Press(sheet, control::Ok);
    });
    EXPECT_TRUE(host::FileExists("C:\\ZT5XDATA\\ANNA\\TEMPLATE\\Slow.WMB"));
    EXPECT_EQ(_MtgLookFeel.CountDownSeconds, 99);
    EXPECT_EQ(_MtgLookFeel.SoundsOn, 1);
}

TEST_F(LookFeel, SharesClustersAndSoundsWithAllMeetingsAtTheHighestLevel)
{
    Edit([](TPropertySheet& sheet) {
        // Queued before the page is turned, because turning to the clusters asks for the code.
        // After Cancel another page, with template 1908, stands in that place.
        person::Answer(control::Cancel); // the question for the code
        EXPECT_EQ(Turn(sheet, ColourClusters).TemplateId(), 1908u);
        person::Press(sheet, control::Cancel);
    });

    Manager().Users().SetAccessLevel(eAccessLevel::Administrator);
    host::ReplaceFile(Folder + "GONG.WAV", "sound");
    Edit([&](TPropertySheet& sheet) {
        TDialog& clusters = Turn(sheet, ColourClusters);
        // Moves one element between clusters: it leaves the first one and is then added to "A-
        // Agenda borders". On disk the first keeps 0 and 1, and element 2 comes after 24 in the
        // third.
        person::Choose(clusters, 7424, "Agenda: ground of a note");
        person::Press(clusters, 3030);
        person::Choose(clusters, 7431, "A- Agenda borders");
        person::Choose(clusters, 7430, "Agenda: ground of a note");
        person::Look(sheet, "look-clusters");
        person::Press(clusters, 3029);

        TDialog& sounds = Turn(sheet, SoundSet);
        // A path without a file is refused by name and the sheet stays open. With GONG.WAV,
        // choosing another sound asks about the changed one, and Yes stores it; the final Cancel
        // does not take that back.
        person::Fill(sounds, 7491, Folder + "NONE.WAV");
        ExpectBox("NONE.WAV");
        person::Press(sheet, control::Ok);
        person::Fill(sounds, 7491, Folder + "GONG.WAV");
        ExpectBox("another file", control::Yes);
        person::Choose(sounds, 7490, "sound 2");
        person::Look(sheet, "look-sound-set");
        person::Press(sheet, control::Cancel);
    });
    tWCLUSTERSET0x03_tag clusters;
    loadClusterSet(System + "CRVCOLOR.DEF", clusters);
    EXPECT_THAT(clusters.Clusters.at(0).Members, ElementsAre(0, 1));
    EXPECT_THAT(clusters.Clusters.at(2).Members, ElementsAre(24, 2));
    tWSOUNDSET0x01_tag sounds;
    loadSoundSet(System + "CRVSOUND.DEF", sounds);
    EXPECT_EQ(sounds.Sounds[0].Path.Str(), Folder + "GONG.WAV");
}

TEST_F(LookFeel, HasPalettesThatPeopleMakeChangeAndDelete)
{
    constexpr uint32_t names = 7433, add = 3010, change = 3031, remove = 3032;
    SupplyPalettes(System);
    person::InNextDialog([&](TDialog& dialog) {
        person::Choose(dialog, names, "Black on white");
        ExpectBox("Black on white", control::Yes);
        person::Press(dialog, remove);
        // Pressing add asks for a name in a dialog of its own, so this deed has to be waiting
        // before the press.
        person::InNextDialog([](TDialog& input) {
            person::Fill(input, 7476, "Night");
            person::Press(input, control::Ok);
        });
        person::Press(dialog, add);
        person::AnswerColor(TColor(1, 2, 3));
        person::Press(dialog, change);
        person::Look(dialog, "palettes");
        person::Press(dialog, control::Ok);
    });
    EXPECT_EQ(RunPaletteDlg(App->MainWindow(), System), "Night");
    Palette night;
    loadPalette(PalettePath(System, "Night"), night);
    EXPECT_EQ(night[0], TColor(1, 2, 3));
    // Supplying the palettes once more must not bring back the one that was deleted above.
    SupplyPalettes(System);
    EXPECT_THAT(PaletteNames(System), testing::Not(testing::Contains("Black on white")));
}

} // namespace
