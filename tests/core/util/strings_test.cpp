/*
 * Pins down the string helpers at their edges: blank input, text wider than its field, matches at
 * either end and bytes above 0x7F. The helpers share no state, so each expectation stands alone.
 */
#include "core/util/strings.h"

#include <gtest/gtest.h>

TEST(Strings, AreTrimmedAndFilled)
{
    EXPECT_EQ(_strclip(" a b  "), " a b");
    EXPECT_EQ(_strclip("   "), "");
    EXPECT_EQ(_strpreclip("  a "), "a ");
    EXPECT_EQ(_strpreclip("  "), "");
    EXPECT_EQ(_strcompact(" a\tb\r\nc "), "abc");
    EXPECT_EQ(_strpad("abc", 5), "abc  ");
    // Padding also cuts to the width, while _strright and _strcenter leave a longer text whole.
    EXPECT_EQ(_strpad("abc", 2), "ab");
    EXPECT_EQ(_strleft("  abc", 5), "abc  ");
    EXPECT_EQ(_strright("abc ", 6), "   abc");
    EXPECT_EQ(_strright("abcdef", 3), "abcdef");
    // Of three spare blanks the odd one goes behind the text.
    EXPECT_EQ(_strcenter("abc", 6), " abc  ");
    EXPECT_EQ(_strcenter("abc", 4), "abc ");
    EXPECT_EQ(_strcenter(" abc ", 2), "abc");
}

TEST(Strings, AreSearchedFromBothEnds)
{
    // The literal is split because "be" would otherwise be read as part of the hexadecimal escape.
    const std::string_view text = "One one \xDC"
                                  "ber one";
    EXPECT_EQ(_strstrfd(text, "one", true), 4u);
    EXPECT_EQ(_strstrfd(text, "ONE", false), 0u);
    EXPECT_EQ(_strstrfd(text,
                        "\xFC"
                        "BER",
                        false),
              8u);
    EXPECT_EQ(_strstrfd(text, "two", false), std::string_view::npos);
    EXPECT_EQ(_strstrbk(text, text.size(), "one", true), 13u);
    // A match must end before the given position: the last "one" takes up 13 to 15, so a search
    // from 15 finds the one at 4.
    EXPECT_EQ(_strstrbk(text, 15, "one", true), 4u);
    EXPECT_EQ(_strstrbk(text, 6, "one", true), std::string_view::npos);
}

TEST(Strings, WordsHaveBounds)
{
    const std::string_view text = " M\xFCller,  2nd row";
    // Both bounds are inclusive, and the byte 0xFC counts as a letter.
    EXPECT_EQ(_getWordBounds(text, 3), (WordBounds{1, 6}));
    EXPECT_EQ(_getWordBounds(text, 7), std::nullopt);
    EXPECT_EQ(_findWord(text, 3, WordSearch::Next), (WordBounds{10, 12}));
    EXPECT_EQ(_findWord(text, 3, WordSearch::FromHere), (WordBounds{1, 6}));
    EXPECT_EQ(_findWord(text, 9, WordSearch::Backward), (WordBounds{1, 6}));
    EXPECT_EQ(_findWord(text, 0, WordSearch::Backward), std::nullopt);
    EXPECT_EQ(_findWord(text, 14, WordSearch::Next), std::nullopt);
}

TEST(Strings, MasksFindTheLastOfRepeatedParts)
{
    EXPECT_TRUE(_strmask("A.WQM", "*.W?M"));
    // The star has to take "A.WQM"; stopping at the first ".WQM" would leave text over.
    EXPECT_TRUE(_strmask("A.WQM.WQM", "*.WQM"));
    EXPECT_FALSE(_strmask("A.WQB", "*.W?M"));
    EXPECT_FALSE(_strmask("a.wqm", "*.W?M"));
}

TEST(Strings, DigitsAndPlainText)
{
    for (int i = 0; i < 16; ++i)
        EXPECT_EQ(_getDecimal(_getHexidecimal(i)), i);
    EXPECT_EQ(_getHexidecimal(16), ' ');
    EXPECT_EQ(_getDecimal('g'), -1);
    EXPECT_EQ(_invert_char('\x1F'), '\xF1');
    // The check ends at the zero byte, so the 0x01 behind it is not seen although it is within the
    // length.
    EXPECT_TRUE(_isValidText("plain\0\x01", 7, false));
    EXPECT_FALSE(_isValidText("tab\t", 9, false));
    EXPECT_TRUE(_isValidText("tab\t", 3, false));
    EXPECT_TRUE(_isValidText("\xDB", 1, true));
    EXPECT_FALSE(_isValidText("\xDB", 1, false));
}

TEST(Strings, LoseCharactersAtTheirEnds)
{
    auto without = [](void (*remove)(std::string&, char), std::string text) {
        remove(text, 'x');
        return text;
    };
    EXPECT_EQ(without(removeLeading, "xxaxx"), "axx");
    EXPECT_EQ(without(removeLeading, "xx"), "");
    EXPECT_EQ(without(removeTrailing, "xxaxx"), "xxa");
    // A lone character is kept here, while removeLeading can empty the text.
    EXPECT_EQ(without(removeTrailing, "x"), "x");
    std::string label = "one\rtwo\x7F\xFC\n";
    removeCntrlChars(label);
    EXPECT_EQ(label, "onetwo\xFC");
}
