/*
 * Checks how placeholders between @ signs are replaced in texts that may be RTF, and how the RTF
 * is then taken off. The values come from the global _MtgVariables, which the fixture fills before
 * each test and clears after it, so that no value reaches another test.
 */
#include "info/datafiles/tools/text_substitution.h"

#include "core/util/meeting/open_meeting.h"

#include <gtest/gtest.h>

namespace {

struct TextSubstitution : testing::Test
{
    TextSubstitution()
    {
        _MtgVariables = {};
        // Variables count from zero here and from one in texts: this is @v1@. The third value has
        // braces and placeholders of its own.
        _MtgVariables.Variables[0].Value = "Acme";
        _MtgVariables.Variables[2].Value = "{Oslo} @v1@ @v4@";
        _MtgVariables.Variables[3].Value = "C:\\Data";
    }
    ~TextSubstitution() override { _MtgVariables = {}; }
};

} // namespace

TEST_F(TextSubstitution, FillsInTheVariables)
{
    struct
    {
        std::string Label, Shown;
    } cases[] = {
        {"for @v1@ and @V1@", "for Acme and Acme"},
        {"[@v2@]", "[]"},
        {"@v2@", ""},
        {"@v0@ @v17@ @v11@x", "@v0@ @v17@ x"},
        {"@v3@", "{Oslo} @v1@ C:\\Data"}, // only later variables are filled into a value
    };
    for (auto& c : cases) {
        // The result goes into a second stem, and the first must stay as it was.
        tWSTEM0x01_tag stem, shown;
        stem.Text = c.Label;
        subVar(stem, shown);
        EXPECT_EQ(stem.Text, c.Label);
        // Braces and backslashes of a value are escaped when it is filled in. Stripping turns them
        // back into what a reader should see.
        stripRtf(shown);
        EXPECT_EQ(shown.Text, c.Shown) << c.Label;
    }
}

TEST_F(TextSubstitution, KeepsTheFormatting)
{
    const std::string head =
        R"({\rtf1\ansi\deff0\deftab720{\fonttbl{\f0\fswiss\fprq2 Arial;}}\deflang1033\pard\plain\f0\fs48\cf3 )";
    tWQUESTION0x01_tag question;
    question.Stem.Text = head + R"(Is \b @v1@\b0  good?})";
    question.Choice.KeyLabels = head + R"(Yes\par No})";
    question.Prompt.Text = R"({\rtf1\fs20 Press})";
    subVar(question);
    // The end of the bold text comes back as \plain, while labels and prompt, which have no
    // placeholder, must come back letter for letter.
    EXPECT_EQ(question.Stem.Text, head + R"(Is \b Acme\plain  good?})");
    EXPECT_EQ(question.Choice.KeyLabels, head + R"(Yes\par No})");
    EXPECT_EQ(question.Prompt.Text, R"({\rtf1\fs20 Press})");

    stripRtf(question);
    EXPECT_EQ(question.Stem.Text, "Is Acme good?");
    EXPECT_EQ(question.Choice.KeyLabels, "Yes\nNo");
    EXPECT_EQ(question.Prompt.Text, "Press");
}

TEST_F(TextSubstitution, TheSidesOfAComparisonStayApart)
{
    tWCHOICE0x04_tag choice;
    // The marker between the two sides also stands between @ signs, but must not be taken for a
    // placeholder. The left side is RTF and the right one plain.
    choice.KeyLabels = R"({\rtf1\fs20 A}@CRVPRCMP@@v1@)";
    subVar(choice);
    EXPECT_EQ(choice.KeyLabels, R"({\rtf1\fs20 A}@CRVPRCMP@Acme)");
}

TEST_F(TextSubstitution, FillsInKeysAndNames)
{
    tWCHOICE0x04_tag choice;
    // With the zero key in use, the lowest key @l@ is 0 instead of 1.
    choice.ZeroKey = 1;
    choice.HighestKey = 5;
    choice.KeyLabels = "From @l@ to @H@: @10@ or @1@@hide3@, @name@";
    // Leaves @name@ standing, which subParName fills in afterwards.
    subMaxKey(choice);
    tWPARTICIPANT0x02_tag participant;
    participant.Name = "Zo\xEB";
    subParName(choice, participant);
    EXPECT_EQ(choice.KeyLabels, "From 0 to 5: 10 or 1, Zo\xEB");

    tWQUESTION0x01_tag question;
    question.Stem.Text = "Are you in @subgroup@?";
    subOverlapGroup(question, "Sales");
    EXPECT_EQ(question.Stem.Text, "Are you in Sales?");
}

TEST_F(TextSubstitution, WhatGrowsBeyondItsFieldIsCut)
{
    tWPROMPT0x01_tag prompt;
    prompt.Text = std::string(240, 'x') + "@v1@ @v4@ and more";
    subVar(prompt);
    // The field holds 255 characters: 240 and the 15 that follow. The backslash takes two of them,
    // since it is escaped before the cut.
    EXPECT_EQ(prompt.Text, std::string(240, 'x') + "Acme C:\\\\Data a");
}
