/*
 * Checks the helpers around the choices of a question: which keys are valid, how labels are kept
 * as lines of one string, and how items and subsets are turned into letters and bits. Most tests
 * fill a choice or question by hand, call the helpers and compare with fixed values. Labels are
 * also stored and read back, and letters and masks are turned back into their numbers.
 */
#include "core/util/meeting/choice_keys.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/item_letters.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/meeting/subsets.h"

#include <gtest/gtest.h>

using Labels = std::vector<std::string>;

TEST(ChoiceKeys, FollowTheScale)
{
    tWCHOICE0x04_tag choice;
    choice.HighestKey = 5;
    choice.Kind = pollkind::LabelChoices;
    EXPECT_EQ(getMinMaxKey(choice), (KeyRange{1, 5}));
    // The second argument decides about key 10: 1 adds it to keys 1 to 5, and 0 leaves it out.
    // With 2, further down, the set holds all eleven keys.
    EXPECT_EQ(getMinMaxKeyset(choice, 1).to_string(), "10000111110"); // from key 10 down to key 0
    EXPECT_EQ(getMinMaxKeyset(choice, 0).to_string(), "00000111110");
    choice.ZeroKey = 1;
    EXPECT_EQ(getMinMaxKey(choice), (KeyRange{0, 5}));
    EXPECT_EQ(getNumberBars(choice), 6);
    choice.Kind = pollkind::MaximumKey;
    choice.LabelCount = 3;
    choice.HighestKey = 100;
    // For this kind the bars follow LabelCount; the 100 possible keys would otherwise give far
    // more than 3.
    EXPECT_EQ(getNumberBars(choice), 3);
    EXPECT_EQ(getMinMaxKeyset(choice, 2).count(), 11u);
}

TEST(ChoiceKeys, LargestSpread)
{
    // 20.25 is 4.5 squared, and 4.5 is half the way from key 1 to key 10.
    EXPECT_EQ(getMaxSDVAR(10, false), 20.25);
    EXPECT_EQ(getMaxSDVAR(2, true), 0.5);
    EXPECT_EQ(getMaxSDVAR(12, true), 1);
    EXPECT_EQ(getMaxSDVAR(100, false), 2500);
}

TEST(ChoiceLabels, OneForEachKey)
{
    tWCHOICE0x04_tag choice;
    EXPECT_EQ(getChoiceLabels(choice, 1, 2), (Labels{"", ""}));
    choice.KeyLabels = "Yes\nNo\n";
    // The newline behind "No" ends that label and starts no other; the third is empty because the
    // text has run out.
    EXPECT_EQ(getChoiceLabels(choice, 1, 3), (Labels{"Yes", "No", ""}));
    choice.KeyLabels = "Only";
    EXPECT_EQ(getChoiceLabels(choice, 1, 2), (Labels{"Only", ""}));
    // Without stored bar labels the key number stands in, padded to six characters. Once there are
    // some, a blank one comes back empty.
    EXPECT_EQ(getChoiceBarLabels(choice, 9, 10), (Labels{"- 9 - ", "- 10 -"}));
    choice.BarLabels = "Y\nN\n  ";
    EXPECT_EQ(getChoiceBarLabels(choice, 1, 3), (Labels{"Y", "N", ""}));
}

TEST(ChoiceLabels, AreStoredAndReadAgain)
{
    tWCHOICE0x04_tag choice;
    const Labels labels = {"One", "", "Three", "Four"};
    // Keys 1 to 3 take three of the four labels. The empty one keeps its line, or "Three" would
    // move to key 2.
    putChoiceLabels(choice, labels, 1, 3);
    setChoiceBarLabels(choice, labels, 0, 9);
    EXPECT_EQ(choice.KeyLabels, "One\n\nThree\n");
    // The string holds no key numbers, so labels stored from key 0 come back the same when read
    // from key 1.
    EXPECT_EQ(getChoiceBarLabels(choice, 1, 4), labels);
    setChoiceBarLabels(choice, Labels(2, std::string(200, 'x')), 1, 2);
    // The stored text ends at 255 characters: 200, a newline and 54 of the second label.
    EXPECT_EQ(getChoiceBarLabels(choice, 1, 2), (Labels{std::string(200, 'x'), std::string(54, 'x')}));
}

TEST(ChoiceLabels, SidesOfAComparison)
{
    tWCHOICE0x04_tag choice;
    choice.KeyLabels = _CompareLabels;
    EXPECT_EQ(getChoiceLabelsCompare(choice), (std::array<std::string, 2>{"Press key '1'", "Press key '2'"}));
    choice.KeyLabels = "no sides\n";
    EXPECT_EQ(getChoiceLabelsCompare(choice), (std::array<std::string, 2>{}));
}

TEST(ChoiceLabels, OfGroups)
{
    tWQUESTION0x01_tag question;
    question.Id = 3;
    question.Name = "Region  ";
    question.Choice.HighestKey = 2;
    // The labels are read from RTF, where \par ends each one and the bold group leaves no trace.
    question.Choice.KeyLabels = "{\\rtf1 North\\par {\\b South}\\par }";
    question.Choice.BarLabels = "N\nS\n";
    _MtgLabels.Labels[GraphLabel::All] = "ALL";
    EXPECT_EQ(getGroupChoices(question), (Labels{"North", "South"}));
    // The axis uses the short bar label "S" and the name without its trailing blanks. Item 0
    // stands for all groups, and a question with Id -1 gets no label.
    EXPECT_EQ(getGroupAxisLabel(question, 2), "Region: S");
    EXPECT_EQ(getGroupAxisLabel(question, 0), "Region: ALL");
    question.Id = -1;
    EXPECT_EQ(getGroupAxisLabel(question, 0), "");
}

TEST(ItemLetters, InTenFamilies)
{
    // A family has 26 letters: 27 is 1 * 26 + 1, so "2B", and 104 is 4 * 26, so "5A". The first
    // family has no prefix, and the tenth has ':', the character after '9'. From 260 on the item's
    // number counted from 1 is used, which cannot be turned back into family and letter.
    struct
    {
        int Item;
        const char* Bar;
        char Plot;
    } const cases[] = {{0, "A", 'A'},    {25, "Z", 'Z'},   {27, "2B", 'b'},
                       {104, "5A", '*'}, {259, ":Z", '*'}, {260, "261", ' '}};
    for (const auto& c : cases) {
        EXPECT_EQ(createFamilyLetterBar(c.Item), c.Bar);
        EXPECT_EQ(createFamilyLetterStr(c.Item), std::string(c.Bar) + '-');
        EXPECT_EQ(getPlotLetter(c.Item), c.Plot);
        if (c.Item < 260) {
            EXPECT_EQ(getGraphNumber(getFamilyPrefix(c.Item), getLetterPrefix(c.Item)), c.Item);
        }
    }
}

TEST(Subsets, HaveABitEach)
{
    for (int subset = 1; subset <= 16; ++subset)
        EXPECT_EQ(getSubsetFromMask(getSubsetMask(subset)), subset);
    EXPECT_EQ(getSubsetMask(17), 0u);
    // 3 has two bits and so names no single subset; bit 16 would be a seventeenth, and there are
    // 16.
    EXPECT_EQ(getSubsetFromMask(3), 0);
    EXPECT_EQ(getSubsetFromMask(1 << 16), 0);
}
