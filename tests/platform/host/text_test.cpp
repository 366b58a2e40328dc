/*
 * Checks the conversion of Windows-1252 text, one byte for each character, to UTF-8 and UTF-16 and
 * back, and the letter case and sorting of accented letters.
 */
#include "platform/host/text.h"

#include <gtest/gtest.h>

using namespace host;

TEST(Text, EveryByteComesBackFromTheScreen)
{
    std::string all;
    // Includes bytes to which the character set gives no character, such as \x81; they must come
    // back too.
    for (int i = 1; i < 256; ++i)
        all += static_cast<char>(i);
    EXPECT_EQ(FromUtf8(ToUtf8(all)), all);
    EXPECT_EQ(FromUtf16(ToUtf16(all)), all);
    EXPECT_EQ(ToUtf8("\x80 \x93M\xFCller\x94"), "€ “Müller”");
}

TEST(Text, WhatHasNoByteBecomesAQuestionMark)
{
    EXPECT_EQ(FromUtf8("a☃b😀c"), "a?b?c");
    EXPECT_EQ(FromUtf16(u"a☃b😀c"), "a?b?c");
    // Each byte that cannot be decoded gives its own mark, two for each broken sequence.
    EXPECT_EQ(FromUtf8("a\xC0\xAF\xE2\x82"), "a????"); // overlong, then cut off
}

TEST(Text, LetterCaseOfAccentedLetters)
{
    // The literals are split because the e would otherwise be read as another digit of \xDF.
    EXPECT_EQ(Upper("stra\xDF"
                    "e \xE4\xF6\xFC \x9A\x9C\x9E\xFF \xF7"),
              "STRA\xDF"
              "E \xC4\xD6\xDC \x8A\x8C\x8E\x9F \xF7");
    for (int i = 0; i < 256; ++i) {
        const char c = static_cast<char>(i);
        EXPECT_EQ(UpperChar(LowerChar(c)), UpperChar(c)) << i;
    }
    EXPECT_TRUE(SameNoCase("\xC4RGER", "\xE4rger"));
    EXPECT_FALSE(SameNoCase("\xC4rger", "Arger"));
}

TEST(Text, AccentedNamesAreSortedBesideThePlainOnes)
{
    EXPECT_LT(CompareNoCase("\xC4rger", "Berg"), 0);
    // An accent decides only between words that are otherwise equal: it puts Arger first here, but
    // r before n does not come into it until the third letter, where g sorts before n in Arno.
    EXPECT_LT(CompareNoCase("Arger", "\xE4rger"), 0);
    EXPECT_LT(CompareNoCase("\xE4rger", "Arno"), 0);
    EXPECT_EQ(CompareNoCase("\xE4rger", "\xC4RGER"), 0);
    EXPECT_LT(CompareNoCase("Arg", "arger"), 0);
}
