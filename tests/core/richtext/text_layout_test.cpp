/*
 * Lays out short texts in boxes whose width is measured from a sample string, so the expected line
 * breaks do not depend on pixel numbers. The tests set Rules on a Sheet, call Lines() to arrange
 * the text anew, and then look at the lines, points and sizes of the layout. The last two tests go
 * through SpcTextOut, which takes RTF, and compare its pictures and sizes with those of a known
 * font size.
 */
#include "core/richtext/spc_text_out.h"

#include "tests/support/pixels.h"

#include <gtest/gtest.h>

namespace {

// Sheet measures with this font but gives its text none, so it must equal the font that RichText
// uses for inserted text.
const TFont Font{.Face = "Arial", .Height = PointSizeToLf(24)};

// A text of one font, laid out in a box as wide as some sample of it.
struct Sheet
{
    RichText Text;
    // Text must be declared before Layout, as members are built in this order. The layout refers
    // to the text instead of copying it: the constructor inserts the characters only after both
    // exist.
    TextLayout Layout{Text};
    LayoutRules Rules;

    Sheet(std::string_view text, std::string_view asWideAs, int height = 1000)
    {
        Text.Insert(text);
        // The box begins at (10, 20) and not at zero, so the expected positions below contain
        // these offsets.
        Rules.Box = {10, 20, 10 + TextWidth(Font, asWideAs), 20 + height};
    }
    // The lines from top to bottom, each with "|" behind it.
    std::string Lines()
    {
        // Arranging happens here, so a test that changes Rules has to call Lines() again, even
        // when it ignores the result.
        Layout.Arrange(Rules);
        std::vector<LineInfo> lines = Layout.Lines();
        // Sorting by y shows where the lines really stand, whatever order the layout keeps them
        // in.
        std::ranges::stable_sort(lines, {}, [](const LineInfo& line) { return line.At.y; });
        std::string all;
        for (const LineInfo& line : lines)
            all += Text.GetSubText(line.Chars) + "|";
        return all;
    }
};

} // namespace

TEST(TextLayout, BreaksLinesAtBlanks)
{
    // The break character stays at the end of its line. A word wider than the box is cut, and a
    // box narrower than one letter still gets one letter a line. A final \r opens an empty last
    // line, while an empty text has no line at all.
    struct
    {
        std::string Text, Width, Lines;
    } cases[] = {
        {"one two three", "one two ", "one two |three|"},
        {"one two three", "one two", "one |two |three|"}, // a blank needs its place on the line, too
        {"incomprehensible", "incompre", "incompre|hensible|"},
        {"a incomprehensible", "incompre", "a |incompre|hensible|"},
        {"MM", ".", "M|M|"},
        {"a\nb\rc", "wide enough", "a\n|b\r|c|"},
        {"a\r", "wide enough", "a\r||"},
        {"", "x", ""},
    };
    for (auto& c : cases)
        EXPECT_EQ(Sheet(c.Text, c.Width).Lines(), c.Lines) << c.Text << " in " << c.Width;
}

TEST(TextLayout, AnInsertionPointHasALineToStandOn)
{
    Sheet sheet("", "x");
    // Without this rule an empty text has no line, as the last case above shows. With it, position
    // 0 lies at the corner of the box and the line has a height.
    sheet.Rules.EmptyTextHasLine = true;
    EXPECT_EQ(sheet.Lines(), "|");
    EXPECT_EQ(sheet.Layout.PointAt(0), (TPoint{10, 20}));
    EXPECT_GT(sheet.Layout.Size().cy, 24);
}

TEST(TextLayout, AlignsWhatIsSmallerThanTheBox)
{
    Sheet sheet("one \rtwo three", "one two three four");
    // Measured without the blank behind "one": a blank at the end of a line must not shift the
    // centred or right-aligned text.
    const int width = TextWidth(Font, "one");
    struct
    {
        TextAlign Horizontal;
        VertAlign Vertical;
    } cases[] = {{TextAlign::Left, VertAlign::Top},
                 {TextAlign::Center, VertAlign::Middle},
                 {TextAlign::Right, VertAlign::Bottom}};
    for (int i = 0; i < 3; ++i) {
        sheet.Rules.Horizontal = cases[i].Horizontal;
        sheet.Rules.Vertical = cases[i].Vertical;
        sheet.Lines();
        const LineInfo& first = sheet.Layout.Lines().front();
        // With i = 0, 1, 2 the factor i / 2 gives none, half or the whole of the free space, which
        // fits left, centre and right. Multiplying comes first, as i / 2 alone would be 0 for i =
        // 1.
        EXPECT_EQ(first.At.x, 10 + (sheet.Rules.Box.Width() - width) * i / 2);
        EXPECT_EQ(first.At.y, 20 + (1000 - sheet.Layout.Size().cy) * i / 2);
    }
    // Leaves a box 20 high for two lines. Vertical is still Bottom from the last turn of the loop,
    // so without a limit the text would begin above the box.
    sheet.Rules.Box.bottom = 40;
    sheet.Lines();
    EXPECT_EQ(sheet.Layout.Lines().front().At.y, 20) << "what is too high begins at the top";
    EXPECT_FALSE(sheet.Layout.Fits());
}

TEST(TextLayout, TurnsItemsOverButNotTheirLines)
{
    Sheet sheet("one\rtwo\nlines\rthree", "wide enough");
    // \r ends an item and \n only a line inside it. The three items change places, but "two" stays
    // above "lines".
    sheet.Rules.LastItemOnTop = true;
    EXPECT_EQ(sheet.Lines(), "three|two\n|lines\r|one\r|");
}

TEST(TextLayout, LeavesRoomForLabelsAndPostfixes)
{
    // Just wide enough for the text between a label column as wide as "10. " and a postfix column
    // as wide as "188.8%". The postfix column keeps that width although "12%" is shorter.
    Sheet sheet("one two", "one two"
                           "10. "
                           "188.8%");
    sheet.Rules.ItemLabels = true;
    sheet.Rules.Postfixes = {{.Text = "12%"}};
    EXPECT_EQ(sheet.Lines(), "one two|");
    const LineInfo& line = sheet.Layout.Lines().front();
    EXPECT_EQ(line.Prefix.x, 10);
    EXPECT_EQ(line.At.x, 10 + TextWidth(Font, "10. "));
    EXPECT_EQ(line.Postfix.x, sheet.Rules.Box.right - TextWidth(Font, "188.8%"));
}

TEST(TextLayout, FindsPositionsAndPoints)
{
    Sheet sheet("one two\nthree\r", "one two ");
    sheet.Lines();
    const TextLayout& layout = sheet.Layout;
    // The lines begin at 0, 8 and 14, with the breaks at 7 and 13. Position 8 thus belongs to the
    // start of the second line and not to the end of the first, and 14 to the empty line after the
    // final \r.
    for (int position : {0, 3, 7, 8, 13, 14}) {
        int line = layout.LineAt(position);
        EXPECT_EQ(layout.NearestOn(line, layout.PointAt(position).x), position);
    }
    EXPECT_EQ(layout.NearestOn(0, 10000), 7) << "right of a line is its end, before the break";
    EXPECT_EQ(layout.NearestOn(0, 0), 0);
    EXPECT_EQ(layout.LineAt(14), 2);
    // The x in the middle of the "n". A point in its left half belongs to position 1 before it,
    // one in its right half to position 2 behind it.
    int middle = 10 + TextWidth(Font, "o") + TextWidth(Font, "n") / 2;
    EXPECT_EQ(layout.NearestOn(0, middle - 1), 1);
    EXPECT_EQ(layout.NearestOn(0, middle + 1), 2);
}

TEST(TextLayout, SizesShareABaseLine)
{
    Sheet sheet("aa", "aaaaaa");
    // Selects the second "a" only. The line must then take its ascent and height from the larger
    // letter, though it begins with the smaller one.
    sheet.Text.SetSelection(1, 2);
    sheet.Text.ChangeFormat([](CharFormat& f) { f.Height *= 2; });
    sheet.Lines();
    TFont large = Font;
    large.Height *= 2;
    EXPECT_EQ(sheet.Layout.Lines().front().Ascent, MetricsOf(large).Ascent);
    EXPECT_EQ(sheet.Layout.Size().cy, MetricsOf(large).Height);
}

TEST(SpcTextOut, ShrinksWhatDoesNotFit)
{
    auto draw = [](int points, TSize size) {
        TBitmap picture({200, 60});
        TMemoryDC dc(picture);
        SpcTextOut out;
        // \fs counts half points, hence the factor 2.
        out.DrawText(dc, R"({\rtf1\fs)" + std::to_string(2 * points) + " Two words}", {{0, 0}, size});
        return picture;
    };
    int largest = 0;
    for (const FontSize& size : _FontSizeTable) {
        TFont font{.Face = "Arial", .Height = size.ScreenHeight};
        // The last size that fits wins, so this needs _FontSizeTable to run from small to large.
        if (TextWidth(font, "Two words") <= 200 && MetricsOf(font).Height <= 60)
            largest = size.Points;
    }
    EXPECT_TRUE(SamePixels(draw(72, {200, 60}), draw(largest, {200, 60})));
    // Text that already fits keeps its 8 points and is not enlarged to fill the box.
    EXPECT_FALSE(SamePixels(draw(8, {200, 60}), draw(largest, {200, 60})));
    EXPECT_TRUE(SamePixels(draw(72, {200, 5}), draw(9, {200, 5}))) << "never below 9 points";
}

TEST(SpcTextOut, MeasuresInPixelsAndInTwips)
{
    // So large that nothing wraps or shrinks, and the size is that of one plain line.
    const TRect wide{0, 0, 100000, 100000};
    SpcTextOut out;
    EXPECT_EQ(out.GetSize("", wide), TSize());
    EXPECT_EQ(out.GetSize("\\fs48 Hello", wide), (TSize{TextWidth(Font, "Hello"), MetricsOf(Font).Height}));
    out.SetTwipMode(true);
    // A point has 20 twips, so the 24 points of \fs48 are 480 high here.
    TFont twips{.Face = "Arial", .Height = -24 * 20};
    EXPECT_EQ(out.GetSize("\\fs48 Hello", wide), (TSize{TextWidth(twips, "Hello"), MetricsOf(twips).Height}));
}
