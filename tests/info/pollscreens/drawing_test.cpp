/*
 * Checks what the poll screens, graphs and decorations put on the screen, mostly by painting into
 * a bitmap and looking at its pixels. Drawn makes such a picture from a lambda, Differences
 * compares two of them, and InkIn tells how far the drawing reaches in an area. Other tests look
 * at computed places alone, such as those of bars and discs.
 */
#include "core/richtext/editor/field_editors.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/screen_zoom.h"
#include "info/pollscreens/graphs/disc_places.h"
#include "info/pollscreens/screens/list_painters.h"
#include "info/pollscreens/screens/poll_scrn.h"
#include "info/pollscreens/screens/wait_caret.h"
#include "platform/host/files/files.h"
#include "platform/window/dialogs/dialog.h"
#include "tests/core/dialogs/dialog_test.h"
#include "tests/support/pixels.h"
#include "tools/sample_screens.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

using namespace sample;

const TRect Screen(0, 0, 800, 600);

struct Drawing : DialogTest
{
    Drawing() { OpenMeeting(); }
};

template <class Draw>
TBitmap Drawn(Draw draw, const TRect& screen = Screen)
{
    // The ground is not white, so a spot that the painter leaves out counts as non-white in
    // Differences.
    TBitmap picture(screen.Size(), {1, 2, 3});
    TMemoryDC dc(picture);
    draw(dc);
    return picture;
}

// Compares just white against not white, so red in one picture and blue in the other is no
// difference. The last parameter is where the area's top left corner lies in the second picture.
int Differences(const TBitmap& one, const TBitmap& other, const TRect& area, TPoint otherAt)
{
    int count = 0;
    for (int y = 0; y < area.Height(); ++y)
        for (int x = 0; x < area.Width(); ++x)
            count += (one.Pixel(area.TopLeft().Moved(x, y)) == TColor::White) !=
                     (other.Pixel(otherAt.Moved(x, y)) == TColor::White);
    return count;
}

TEST_F(Drawing, AQuestionHasTheSameLinesInItsEditorOnItsWindowAndOnAPage)
{
    const auto item = Item("How well did the new ordering system meet the needs of your team this year?");
    for (const TRect& screen : {Screen, TRect(0, 0, 1920, 1080)}) {
        // Holds for the whole pass, so page, window and editor are measured with the same zoom.
        const FixedScreenZoom zoom(ZoomForScreen(screen.Size()));
        auto painter = VotePainterOf<PaintQst>();
        painter.SetPaintData(&item, nullptr, nullptr);
        const TBitmap page = Drawn([&](TDC& dc) { painter.Paint(dc, screen); }, screen);
        const TRect stem = LayoutPolling(screen).Stem;

        TWindow view;
        view.SetBounds(screen);
        PollScrnQst window(&view, 101, {}, painter.Colors, _MtgLookFeel.Fonts, _ScreenColors);
        window.SetBounds(screen);
        window.SetViewData(&item, nullptr, nullptr);
        SpcStemEditor editor(&view, 102, stem);
        editor.SetDefaultFont(_MtgLookFeel.Fonts[lookfont::Stem]);
        editor.SetEditor(item);
        view.Create();

        EXPECT_EQ(Differences(page, window.Picture(), stem, stem.TopLeft()), 0);
        const auto& lines = editor.TextLines().Lines();
        // Has to stop the test on failure, as both lines are indexed next. The tolerance there
        // grows with the zoom: 15 pixels times 1.8 are 27 on the larger screen.
        ASSERT_EQ(lines.size(), 2u);
        EXPECT_NEAR(InkIn(page, stem).Width(), std::max(lines[0].Size.cx, lines[1].Size.cx), 15 * ScreenZoom());
    }
}

TEST_F(Drawing, TheZoomFollowsTheScreenButNotIntoDialogs)
{
    // 1.8 is 1080 / 600, the smaller ratio to an 800 by 600 screen; the width would give 2.4. For
    // 640 by 480 the ratio is 0.8, but the zoom stays at 1.
    EXPECT_EQ(ZoomForScreen({1920, 1080}), 1.8);
    EXPECT_EQ(ZoomForScreen({640, 480}), 1);
    const FixedScreenZoom zoom(1.8);
    TWindow view;
    TDialog dialog(&view, 1);
    TWindow inDialog(&dialog);
    EXPECT_EQ(ScreenZoom(view), 1.8);
    EXPECT_EQ(ScreenZoom(inDialog), 1);
}

TEST_F(Drawing, ANewCountChangesNothingOutsideItsArea)
{
    const auto painter = VotePainterOf<PaintQst>();
    const PollCounters before{3, 2000, 600, 900, 12}, after{2000, 2000, 600, 900, 11};
    const TBitmap whole = Drawn([&](TDC& dc) { painter.Paint(dc, Screen, &after); });
    const TBitmap patched = Drawn([&](TDC& dc) {
        painter.Paint(dc, Screen, &before);
        // Paints the new count over the old one, but just inside the response area. If the count
        // altered something elsewhere, the old pixels there would remain and differ from the whole
        // picture.
        dc.ClipTo(painter.ResponseArea(Screen));
        painter.Paint(dc, Screen, &after);
    });
    EXPECT_EQ(Differences(whole, patched, Screen, {}), 0);
    // Shows that the two counts do look different, without which the check above would prove
    // nothing.
    EXPECT_GT(Differences(whole, Drawn([&](TDC& dc) { painter.Paint(dc, Screen, &before); }), Screen, {}), 0);
}

TEST_F(Drawing, LabelsStandWhereTheirEditorsWill)
{
    // One short label, one long enough to wrap, and one of 70 letters with no place to break.
    const auto choice = Choice({"Yes", "No, not under any circumstances at all", std::string(70, 'x')});
    SingleBarDef graph;
    graph.SetTitle("Title");
    graph.SetUpBars(choice, Statistics(choice, {1, 0, 2}), true, 0);
    const GraphEditPlaces places = BarDrawer().GetEditArray(Screen, graph);
    const TBitmap picture = Drawn([&](TDC& dc) { BarDrawer().Draw(dc, Screen, graph); });
    ASSERT_EQ(places.Labels.size(), 3u);
    for (const TRect& label : places.Labels) {
        // Ink is looked for in a wider area than the label may fill, so text that spills over is
        // noticed. The intersection below equals the ink just when the ink lies inside the label.
        const TRect ink = InkIn(picture, label.Grown(4, 3));
        EXPECT_FALSE(ink.IsEmpty());
        EXPECT_EQ(ink & label.Grown(1, 0), ink);
    }
    EXPECT_EQ(picture.Pixel(places.Bars[2].TopLeft().Moved(9, 9)), ScreenColor(_MtgLookFeel.Colours[lookcolor::Bars]));
    // The counts are 1, 0 and 2, so the third bar is twice as high as the first, give or take two
    // pixels of rounding.
    EXPECT_NEAR(places.Bars[2].Height(), 2 * places.Bars[0].Height(), 2);
}

TEST_F(Drawing, TheLastPageHasBarsOfTheSameWidth)
{
    const auto values = Values(23);
    auto width = [&](size_t first, size_t count) {
        SingleBarDef graph;
        graph.SetUpBars(std::span(values).subspan(first, count), 10, displaytype::Averages, {}, 0);
        return BarDrawer().GetEditArray(Screen, graph).Bars.back().Width();
    };
    // Of 23 values at 10 to a page, the last page starts at 20 and has 3. Its bars must not widen
    // to fill the room.
    EXPECT_EQ(width(20, 3), width(0, 10));
}

TEST_F(Drawing, DiscsOnOneSpotAllShow)
{
    for (size_t count : {3, 260}) {
        // The spot is 10 pixels from the top and from the right edge, so the discs have to give
        // way to the left and downwards. There is room: 33 by 25 squares of 24 pixels make 825
        // places for 260 discs.
        const std::vector<TPoint> wanted(count, {790, 10});
        const std::vector<TPoint> places = PlaceDiscs(wanted, 24, Screen);
        EXPECT_EQ(places[0], wanted[0]);
        for (size_t i = 0; i < count; ++i) {
            EXPECT_TRUE(Screen.Grown(1, 1).Contains(places[i]));
            // Looks at each pair once. With 260 discs these are 33,670, so the first overlap ends
            // the test instead of filling the log.
            for (size_t other = 0; other < i; ++other)
                ASSERT_GE(std::hypot(places[i].x - places[other].x, places[i].y - places[other].y), 24);
        }
    }
}

TEST_F(Drawing, BlackAndWhiteIsReadableByTheTableAlone)
{
    auto pairs = Choice({}, pollkind::PairedComparison);
    pairs.KeyLabels = _CompareLabels;
    // The text asks for a colour of its own, which the black and white table has to override for
    // the words to be readable.
    const auto pale = Item("{\\rtf1 a\\cf15 WWWWWWWWWWWW}");
    PaintComp pair({}, VotePainterOf<PaintComp>().Colors, _MtgLookFeel.Fonts, _BWColors);
    pair.SetPaintData(&pale, nullptr, &pairs, nullptr);
    const PairLayout layout = LayoutPairCompPoll(Screen);
    const TBitmap picture = Drawn([&](TDC& dc) { pair.Paint(dc, Screen); });
    // Shrinking by 5 leaves the frame out. The first item must then show wide text, and the
    // second, which was given no item, nothing.
    EXPECT_GT(InkIn(picture, layout.FirstItem.Grown(-5, -5)).Width(), 200);
    EXPECT_TRUE(InkIn(picture, layout.SecondItem.Grown(-5, -5)).IsEmpty());

    const auto choice = Choice({"Yes", "No"});
    PaintLabels labels({}, GraphColors<GraphBarScnColors>(false), _MtgLookFeel.Fonts, _BWColors);
    labels.SetPaintData(&choice);
    const TRect ink = InkIn(Drawn([&](TDC& dc) { labels.Paint(dc, Screen); }), Screen.Grown(-6, -6));
    EXPECT_FALSE(ink.IsEmpty());
    EXPECT_LT(ink.Width(), 200);
}

TEST_F(Drawing, AnItemTallerThanThePageEndsItsPage)
{
    std::string tall = "{\\rtf1 ";
    // Eighty lines do not fit on one page, so this item cannot share its page with a neighbour.
    for (int line = 0; line < 80; ++line)
        tall += "x\\par ";
    const tWSTEM0x01_tag items[] = {Item("one"), Item(tall + "}"), Item("three"), Item("four")};
    PaintPicklist painter({}, {}, _MtgLookFeel.Fonts, _ScreenColors);
    painter.SetPaintData(items, "Title", itemlabel::Letter, false);
    // Pairs of the first item on a page and the first of the next: "one" stands alone, the tall
    // item fills the second page, and 0 after the last two means that nothing follows. Measure and
    // Paint must agree, or items would be skipped or repeated.
    for (auto [first, next] : {std::pair(0, 1), {1, 2}, {2, 0}}) {
        EXPECT_EQ(painter.Measure(Screen, first), next);
        Drawn([&](TDC& dc) { EXPECT_EQ(painter.Paint(dc, Screen, first), next); });
    }
}

TEST_F(Drawing, ALogoThatIsMissingOrNoPictureShowsNothing)
{
    ScreenDecoration decoration = Decoration();
    const TRect stem = LayoutPolling(Screen).Stem, beside = decoration.BesideLogo(stem, Screen);
    EXPECT_FALSE(beside.Touches(decoration.LogoPlace(Screen)));
    // The room taken on the logo's side is also taken on the other, so the stem stays centred.
    EXPECT_EQ(beside.left - stem.left, stem.right - beside.right);

    TFile file;
    file.Open("C:\\NOTES.BMP", TFile::Access::ReadWrite, TFile::Create::Always);
    // Begins with the letters that mark a bitmap, but its 18 bytes are too few for the headers, so
    // a look at the first two is not enough.
    file.Write("BM, but no picture", 18);
    file.Close();
    // A false picture, a missing file, a folder and an empty path must all leave the stem at its
    // full width.
    for (const char* path : {"C:\\NOTES.BMP", "C:\\GONE.BMP", "C:\\", ""}) {
        decoration.LogoPath = decoration.WatermarkPath = path;
        EXPECT_EQ(decoration.BesideLogo(stem, Screen), stem);
        Drawn([&](TDC& dc) { EXPECT_FALSE(decoration.DrawWatermark(dc, Screen)); });
    }
}

TEST_F(Drawing, TheWaitCaretKeepsOffTheLogoAndMayOutliveItsWindow)
{
    auto view = std::make_unique<TWindow>();
    view->SetBounds(Screen);
    view->Create();
    ZTWaitCaret caret(*view, {.ShowLogo = true, .LogoPosition = logoposition::LowerLeft});
    caret.Generate();
    // Generating again must not add a second window, hence the single child expected below.
    caret.Generate();
    ASSERT_EQ(view->Children().size(), 1u);
    // With the logo at the lower left, the caret moves to the right end of the 800 pixels.
    EXPECT_GT(view->Children()[0]->Bounds().left, 700);
    // Destroys the window before the caret, which has to notice this and not reach for a child
    // that is gone.
    view.reset();
    EXPECT_FALSE(caret.IsShown());
}

} // namespace
