#include "core/richtext/font_sizes.h"

#include <gtest/gtest.h>

TEST(FontSizes, StepThroughTheStandardSizes)
{
    const int heights[] = {-11, -12, -13, -15, -16, -19, -21, -24, -27, -29, -32, -35, -37, -48, -64, -96};
    for (int i = 0; i < _FontSizeTableSize; ++i) {
        EXPECT_EQ(_FontSizeTable[i].ScreenHeight, heights[i]);
        EXPECT_EQ(_FontSizeTable[i].ScreenHeight, PointSizeToLf(_FontSizeTable[i].Points));
        EXPECT_EQ(std::to_string(_FontSizeTable[i].Points), _FontSizeTable[i].Text);
    }
    struct
    {
        int Value, Smaller, Larger;
        SizeUnit Unit = SizeUnit::Points;
    } cases[] = {
        {4, 0, 8},
        {8, 0, 9},
        {9, 0, 10},
        {12, 11, 14},
        {13, 12, 14},
        {72, 48, 0},
        {100, 72, 0},
        {-16, -15, -19, SizeUnit::ScreenHeight},
        {-12, 0, -13, SizeUnit::ScreenHeight},
        {-500, -96, 0, SizeUnit::ScreenHeight},
    };
    for (auto& c : cases) {
        EXPECT_EQ(SmallerFontSize(c.Value, c.Unit), c.Smaller) << c.Value;
        EXPECT_EQ(LargerFontSize(c.Value, c.Unit), c.Larger) << c.Value;
    }
}

TEST(FontSizes, DescriptionsBecomeFonts)
{
    struct
    {
        int16_t Style;
        bool Bold, Italic;
    } cases[] = {{0, false, false}, {1, true, false}, {2, false, true}, {3, false, false}, {4, true, true}};
    for (auto& c : cases) {
        tWFONTDESC_tag desc{DefaultLogFont(800), c.Style, 24};
        desc.Font.Underline = 1;
        LOGFONT font = FontDescToLogFont(desc);
        EXPECT_EQ(font.Height, -32);
        EXPECT_EQ(LogToStyle(font), (c.Bold ? style::Bold : 0) | (c.Italic ? style::Italic : 0)) << c.Style;
        EXPECT_EQ(ConvertFontDesc_Vert(desc), c.Style);
        EXPECT_EQ(ToFont(desc.Font),
                  (TFont{.Face = "Arial", .Height = -32, .Bold = c.Bold, .Italic = c.Italic, .Turn = 900}));
    }
    EXPECT_EQ(LogToStyle(DefaultLogFont(800)), 0);
}

TEST(FontSizes, ComeBackFromTheHeightOfACharacterOrOfALine)
{
    for (const int points : {8, 12, 28, 72}) {
        LOGFONT font = FontNamed("Arial");
        font.Height = PointSizeToLf(points);
        EXPECT_EQ(LfToPointSize(font), points);
        font.Height = MetricsOf(ToFont(font)).Height;
        EXPECT_NEAR(LfToPointSize(font), points, 1);
    }
}
