#include "platform/draw/dc.h"

#include <gtest/gtest.h>

TEST(TextService, MeasuresEachCharacterAloneInWholeUnitsOfTheHeight)
{
    struct
    {
        const char* face;
        int height;
        bool bold;
        const char* text;
        // A sum of widths rounded one character at a time, without kerning: A takes 8 at height
        // 12, and AVAVA takes 5 * 8 = 40.
        int width;
    } cases[] = {
        {"Arial", -12, false, "A", 8},
        {"Arial", -12, false, "AVAVA", 40},
        {"Arial", -100, false, "AV", 134},
        {"Arial", -12, true, "i", 3},
        {"Times New Roman", -100, false, "A", 72},
        {"Courier New", -10, false, "iW", 12},
        {"arial", -100, false, "\x80", 56},
        {"Arial", -12, false, "", 0},
    };
    for (auto& c : cases) {
        TFont font{.Face = c.face, .Height = c.height, .Bold = c.bold};
        EXPECT_EQ(TextWidth(font, c.text), c.width) << c.face << " " << c.height << " " << c.text;
    }
}

TEST(TextService, APositiveHeightIsThatOfTheLineAndANegativeOneThatOfTheCharacter)
{
    for (int height : {7, 16, 33, 200}) {
        const TFontMetrics& line = MetricsOf({.Height = height});
        EXPECT_EQ(line.Height, height);
        EXPECT_EQ(line.Ascent + line.Descent, height);
        // The same number made negative leaves out part of the line's height, so the whole line
        // comes out taller.
        EXPECT_GT(MetricsOf({.Height = -height}).Height, height);
    }
}

TEST(TextService, AFamilyThatIsMissingHasAStandInOfItsKind)
{
    struct
    {
        const char *missing, *like;
    } cases[] = {
        {"MS Sans Serif", "Arial"},
        {"Tms Rmn", "Times New Roman"},
        {"Lucida Console", "Courier New"},
        {"Nobody's Own Face", "Arial"},
        {"", "Arial"},
    };
    // Alike is judged by the Width of the metrics alone.
    for (auto& c : cases)
        EXPECT_EQ(MetricsOf({.Face = c.missing}).Width, MetricsOf({.Face = c.like}).Width) << c.missing;
}

TEST(TextService, OffersTheFamiliesThatStoredTextsName)
{
    std::vector<std::string> families = FontFamilies();
    // Exactly one: a family must be listed, and not twice.
    for (const char* name : {"Arial", "Courier New", "Times New Roman"})
        EXPECT_EQ(std::count(families.begin(), families.end(), name), 1) << name;
}
