/*
 * Draws into small memory bitmaps and checks the pixels, mostly through the rectangle that InkOf
 * finds around them. Text must take the room that TextWidth and MeasureText state, and shapes must
 * cover just the pixels their coordinates name. Where a device context sits in an inner block, it
 * is gone before the bitmap is read.
 */
#include "platform/draw/dc.h"

#include "tests/support/pixels.h"

#include <gtest/gtest.h>

// GoogleTest finds this through the argument's type and uses it in failure messages, so it must
// stay outside the unnamed namespace.
void PrintTo(const TRect& r, std::ostream* out)
{
    *out << "(" << r.left << "," << r.top << " " << r.right << "," << r.bottom << ")";
}

namespace {

constexpr TColor Red(255, 0, 0), Blue(0, 0, 255);

} // namespace

TEST(TDC, DrawsEachCharacterWhereMeasuringSaid)
{
    // Holds pairs that fonts like to kern, AV and To, and fi, which may join into one sign; either
    // would shift the letters.
    const std::string text = "AVA To. fi\xE4";
    for (TFont font : {TFont{.Height = -13}, TFont{.Face = "Times New Roman", .Height = -40, .Italic = true}}) {
        TBitmap whole({400, 60}), single({400, 60});
        TMemoryDC a(whole), b(single);
        a.SetFont(font);
        b.SetFont(font);
        a.TextOut({5, 5}, text);
        // Each character goes where the width of the text before it ends, so both pictures agree
        // only if TextOut spaces by the same widths.
        for (size_t i = 0; i < text.size(); ++i)
            b.TextOut({5 + TextWidth(font, text.substr(0, i)), 5}, text.substr(i, 1));
        EXPECT_TRUE(SamePixels(whole, single)) << font.Height;
    }
}

// The same page on the screen, in a preview and on paper.
TEST(TDC, TextTakesTheMeasuredRoomAtEveryScale)
{
    const std::string text = "HillsH"; // begins and ends with a stem close to its cell's edge
    const TFont font{.Height = -20};
    const int width = TextWidth(font, text);
    for (double scale : {0.5, 1.0, 2.5, 8.0}) {
        TBitmap bitmap({int(100 * scale), int(40 * scale)});
        {
            TMemoryDC dc(bitmap);
            dc.MapFree({0, 0, 100, 40}, {0, 0, int(100 * scale), int(40 * scale)});
            dc.SetFont(font);
            dc.TextOut({10, 10}, text);
        }
        TRect drawn = InkOf(bitmap);
        // Dividing by the scale leads back to page units, where one pixel is 1 / scale. At 2.5 the
        // ink may begin 1.9 units to either side of 11.5.
        EXPECT_NEAR(drawn.left / scale, 10 + 1.5, 1.5 + 1 / scale) << scale;
        EXPECT_NEAR(drawn.right / scale, 10 + width - 1.5, 1.5 + 1 / scale) << scale;
    }
}

TEST(TDC, TurnedTextRunsFromItsPointInItsDirection)
{
    struct
    {
        // Tenths of a degree, anticlockwise: 900 runs upwards from the point, with the line's
        // height lying to its right.
        int turn;
        TRect within;
    } cases[] = {{0, {50, 50, 100, 64}}, {900, {50, 0, 64, 50}}, {1800, {0, 36, 50, 50}}, {2700, {36, 50, 50, 100}}};
    for (auto& c : cases) {
        TBitmap bitmap({100, 100});
        {
            TMemoryDC dc(bitmap);
            dc.SetFont({.Height = -12, .Turn = c.turn});
            dc.TextOut({50, 50}, "Votes");
        }
        // The union equals the box only if no ink lies outside it. The length check below catches
        // text that was hardly drawn.
        EXPECT_EQ(InkOf(bitmap) | c.within, c.within) << c.turn;
        EXPECT_GT(std::max(InkOf(bitmap).Width(), InkOf(bitmap).Height()), 25) << c.turn;
    }
}

TEST(TDC, CoversThePixelsThatARectangleAndALineName)
{
    struct
    {
        const char* what;
        void (*draw)(TDC&);
        // Right and bottom are exclusive: the line from x 2 to 7 leaves out its end point and
        // covers 2 to 6.
        TRect covered;
    } cases[] = {
        {"line",
         [](TDC& dc) {
             dc.Line({2, 3}, {7, 3});
         },
         {2, 3, 7, 4}},
        {"line back",
         [](TDC& dc) {
             dc.Line({7, 3}, {7, 9});
         },
         {7, 3, 8, 9}},
        {"rectangle",
         [](TDC& dc) {
             dc.Rectangle({2, 3, 12, 9});
         },
         {2, 3, 12, 9}},
        {"ellipse",
         [](TDC& dc) {
             dc.Ellipse({2, 3, 13, 10});
         },
         {2, 3, 13, 10}},
        {"fill",
         [](TDC& dc) {
             dc.FillRect({2, 3, 12, 9}, Red);
         },
         {2, 3, 12, 9}},
        {"frame",
         [](TDC& dc) {
             dc.FrameRect({2, 3, 12, 9}, Red);
         },
         {2, 3, 12, 9}},
        {"polygon",
         [](TDC& dc) {
             // Corners are pixels that get drawn, so a corner at 11, 8 makes the covered area end
             // at 12, 9.
             dc.Polygon(std::vector<TPoint>{{2, 3}, {11, 3}, {11, 8}});
         },
         {2, 3, 12, 9}},
    };
    for (auto& c : cases) {
        TBitmap bitmap({20, 20});
        {
            TMemoryDC dc(bitmap);
            c.draw(dc);
        }
        EXPECT_EQ(InkOf(bitmap), c.covered) << c.what;
    }
}

TEST(TDC, RestoresMappingClipAndColoursOneSaveAtATime)
{
    TBitmap bitmap({40, 40});
    TMemoryDC dc(bitmap);
    dc.Save();
    dc.ClipTo({0, 0, 20, 20});
    dc.SetTextColor(Red);
    dc.Save();
    dc.MapFree({0, 0, 100, 100}, {0, 0, 40, 40});
    dc.Exclude({0, 0, 100, 25});
    dc.SetTextColor(Blue);
    // One pixel is now 2.5 units, so the clip of 20 pixels reads as 50, and the excluded strip of
    // 25 units takes off the top 10 pixels.
    EXPECT_EQ(dc.ClipBox(), TRect(0, 25, 50, 50));
    EXPECT_EQ(dc.ToDevice({50, 25}), (TPoint{20, 10}));
    EXPECT_EQ(dc.ToLogical({20, 10}), (TPoint{50, 25}));

    dc.Restore();
    EXPECT_EQ(dc.ClipBox(), TRect(0, 0, 20, 20));
    EXPECT_EQ(dc.TextColor(), Red);
    // The fill is larger than the clip of the first level, which must still hold after one
    // Restore.
    dc.FillRect({0, 0, 40, 40}, Red);
    EXPECT_EQ(InkOf(bitmap), TRect(0, 0, 20, 20));

    dc.Restore();
    EXPECT_EQ(dc.ClipBox(), TRect(0, 0, 40, 40));
    EXPECT_EQ(dc.TextColor(), TColor::Black);
}

TEST(TDC, BreaksBoxedTextBetweenWordsAndAtLineEnds)
{
    TBitmap bitmap({200, 200});
    TMemoryDC dc(bitmap);
    dc.SetFont({.Face = "Courier New", .Height = -10}); // 6 wide
    const int line = dc.Metrics().Height;
    // At 6 a character, "one two" takes 42 of the 60 and "three" moves down, while without
    // breaking all 13 run on to 78. Spaces at a break are not counted, a word too long stays
    // whole, "\r\n" ends one line, and an empty text is still one line high. With mnemonics "&Save
    // && go" shows nine characters, so 54.
    struct
    {
        const char* text;
        int width;
        TextBox how;
        TSize size;
    } cases[] = {
        {"one two three", 60, {.WordBreak = true}, {42, 2 * line}},
        {"one two three", 60, {}, {78, line}},
        {"one  two", 18, {.WordBreak = true}, {18, 2 * line}},
        {"endlessword", 30, {.WordBreak = true}, {66, line}},
        {"a\r\nb\n\nc", 60, {}, {6, 4 * line}},
        {"a\nb", 60, {.SingleLine = true}, {18, line}},
        {"&Save && go", 600, {.Mnemonics = true}, {54, line}},
        {"", 60, {.WordBreak = true}, {0, line}},
    };
    for (auto& c : cases) {
        EXPECT_EQ(dc.MeasureText(c.text, c.width, c.how), c.size) << c.text;
        EXPECT_EQ(dc.DrawText(c.text, {0, 0, c.width, 100}, c.how), c.size.cy) << c.text;
    }
}

TEST(TDC, KeepsAThinRectangleOnAPageShownSmall)
{
    // Ten units make one pixel, so the two-unit bar is a fifth of a pixel high. The loop tries
    // each position within a pixel, also 49 to 51, which crosses into the next; one full row must
    // appear each time.
    for (int y = 40; y < 50; ++y) {
        TBitmap page({20, 20});
        TMemoryDC dc(page);
        dc.MapFree({0, 0, 200, 200}, {0, 0, 20, 20});
        dc.FillRect({0, y, 200, y + 2}, Red);
        EXPECT_EQ(InkOf(page).Size(), (TSize{20, 1})) << y;
    }
}
