#include "app/common/behaviors/scale_pages.h"
#include "app/common/clipboard/marked_text.h"
#include "app/common/export/text_export.h"
#include "app/common/views/key_range_editor.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(MarkedText, BothLineEndsGiveTheSameScreens)
{
    for (const std::string end : {"\n", "\r\n"}) {
        std::string text;
        for (const char* line : {"#S", "Tea, or", "coffee?", "#C", "Yes,", " with milk", "No", "Later", "#P", "Vote",
                                 "#S", "Cake?", "#C", "Any", "None", "#E\t\t"})
            text += line + end;
        const std::vector<ScreenText> screens =
            ReadScreens(ReadMarkedText(text, "SCP").value(), LabelGoesOn::WhenIndented);
        ASSERT_EQ(screens.size(), 2u);
        EXPECT_EQ(screens[0].Stem, "Tea, or coffee?");
        EXPECT_THAT(screens[0].Labels, ElementsAre("Yes, with milk", "No", "Later"));
        EXPECT_EQ(screens[0].Prompt, "Vote");
        EXPECT_EQ(screens[1].Stem, "Cake?");
        EXPECT_THAT(screens[1].Labels, ElementsAre("Any", "None"));
    }
    for (const char* unmarked : {"", "Tea?", "#S\nTea?\n", "#I\nTea\n#E\n"})
        EXPECT_FALSE(ReadMarkedText(unmarked, "SCP")) << unmarked;
}

TEST(TextExport, QuotesAFieldOnlyWhereItHasTo)
{
    const struct
    {
        ExportFormat Format;
        std::string_view Field, Written;
    } cases[] = {
        {ExportFormat::Commas, "Ann Lee", "Ann Lee"},       {ExportFormat::Blanks, "Ann Lee", "\"Ann Lee\""},
        {ExportFormat::Commas, "Lee, Ann", "\"Lee, Ann\""}, {ExportFormat::Tabs, "Lee, Ann", "Lee, Ann"},
        {ExportFormat::Tabs, "A \"B\"", "\"A \"\"B\"\"\""}, {ExportFormat::Commas, "A\nB", "\"A\nB\""},
        {ExportFormat::Commas, "J\xFCrgen", "J\xFCrgen"},
    };
    for (const auto& one : cases) {
        TextExport out({.Format = one.Format}, {});
        EXPECT_EQ(out.Field(one.Field).Text, one.Written);
    }
}

TEST(TextExport, WhoLiesBeyondAColumnHasNoVoteInIt)
{
    std::vector<tWPARTICIPANT0x02_tag> roster(3);
    for (size_t i = 0; i < roster.size(); ++i)
        roster[i].Id = int16_t(i);
    const int16_t votes[] = {4, 2};
    const TextExport::Column column{0, votes};
    TextExport out({}, roster);
    out.WriteVotes({&column, 1});
    EXPECT_EQ(out.Text, "P,,A\r\n1,,4\r\n2,,2\r\n3,,-1\r\n");
}

TEST(Scales, TheTextOfARatingNamesItsKeys)
{
    EXPECT_EQ(KeysNamedIn("from @1@ to @10@"), (KeyRange{1, 10}));
    EXPECT_EQ(KeysNamedIn("@0@ @1@ @hide7@"), (KeyRange{0, 7}));
    EXPECT_EQ(KeysNamedIn("from 1 to 10"), std::nullopt);
}

TEST(Scales, CorrectAnswersMoveWithTheKeys)
{
    tWCHOICE0x04_tag choice;
    tWPROMPT0x01_tag prompt;
    ScreenText{.Labels = {"a", "b", "c"}}.PutInto(choice, prompt, 10);
    choice.CorrectKeys = 1 << 3;
    MoveKeys(choice, true);
    EXPECT_EQ(choice.HighestKey, 2);
    EXPECT_EQ(choice.CorrectKeys, 1 << 2);
    MoveKeys(choice, false);
    EXPECT_EQ(choice.HighestKey, 3);
    EXPECT_EQ(choice.CorrectKeys, 1 << 3);
}

} // namespace
