/*
 * Feeds short RTF texts to a codec that writes its callbacks into a string, then compares that
 * string and the returned error with the expected ones. A format goes into the log only with a
 * character that follows it, so one string shows both the text and the places where its look
 * changes. One recorder reads the whole table in turn, which also checks that a text leaves no
 * state behind for the next. The remaining tests look at the format reported for the start of a
 * document and at the conversion to plain text.
 */
#include "core/richtext/rtf/rtf2plain.h"
#include "core/richtext/rtf/rtf_codec.h"

#include <gtest/gtest.h>

namespace {

// Writes down all that the codec delivers: "<0 Arial>" for a font, "[f0 s24 c0 -]" where the format changes, the text.
class Recorder : public RtfCodec
{
public:
    std::string Log;
    // Kept apart from Log, so the table below needs no entry for it. It is appended to, not set,
    // so a second InitDocument in one run would show as a second description.
    std::string Begin;

    RtfError Read(std::string_view text)
    {
        Log.clear();
        Begin.clear();
        // Without this, a text that begins in the format in which the one before ended would log
        // no format for its first character.
        Last.clear();
        return Parse(text);
    }

private:
    static std::string Describe(const RtfCharProps& c, const RtfFontProps& f)
    {
        std::string style;
        for (auto [on, letter] : {std::pair(c.Bold, 'b'), {c.Italic, 'i'}, {c.Underline, 'u'}, {c.Strike, 's'}})
            if (on)
                style += letter;
        return "[f" + std::to_string(f.Number) + " s" + std::to_string(f.Size) + " c" + std::to_string(c.Foreground) +
               (style.empty() ? "]" : " " + style + "]");
    }
    void InitDocument() override { Begin += Describe(Initial.Char, Initial.Font); }
    void AddLogFont(int number, const LOGFONT& font) override
    {
        Log += "<" + std::to_string(number) + " " + font.FaceName + ">";
    }
    void PrintChar(char c) override
    {
        // Compared when a character arrives, not when a control word is read, so changes with no
        // character after them leave no trace. The assignment runs first, then its result is
        // appended.
        if (std::string now = Describe(Char, Font); now != Last)
            Log += Last = now;
        Log += c;
    }
    std::string Last;
};

} // namespace

TEST(RtfCodec, ReadsTheDialect)
{
    // A font table delivers its last font once more at the end: fonts A and B give A, B, B. Bare
    // line ends in the text vanish, but behind a backslash CR becomes \n and LF becomes \r, as
    // \line does. \fs without a number goes back to 24, and \bin3 skips three bytes even when they
    // are braces.
    struct
    {
        const char* Text;
        // On an error this still holds what was delivered before it: "a}b" logs the a and then
        // ends with NoOpenGroup.
        std::string Log;
        RtfError Error = RtfError::None;
    } cases[] = {
        {R"({\rtf1\ansi\deff0{\fonttbl{\f0\fswiss Arial;}}\f0\fs24 Hi\par})", "<0 Arial><0 Arial>[f0 s24 c0]Hi\n"},
        {"plain\r\ntext", "[f0 s24 c0]plaintext"},
        {"a\\\rb\\\nc\\line d\\tab e", "[f0 s24 c0]a\nb\rc\rd\te"},
        {R"(\ldblquote x\rdblquote \{\}\\)", "[f0 s24 c0]\"x\"{}\\"},
        {R"(\'e9\'C9)", "[f0 s24 c0]\xE9\xC9"},
        {R"(\b a\b0 b\b-1 c\plain d)", "[f0 s24 c0 b]a[f0 s24 c0]b[f0 s24 c0 b]c[f0 s24 c0]d"},
        {R"({\i\u\strike a{\fs48\cf3 b}c}d)", "[f0 s24 c0 ius]a[f0 s48 c3 ius]b[f0 s24 c0 ius]c[f0 s24 c0]d"},
        {R"(\fs60 a\fs b)", "[f0 s60 c0]a[f0 s24 c0]b"},
        {R"({\fonttbl{\f0\fswiss\fprg2 Arial;}}x)", "<0 Arial><0 Arial>[f0 s24 c0]x"}, // as converted files write it
        {R"({\fonttbl{\f0 A;}{\f1 B;}}x)", "<0 A><1 B><1 B>[f0 s24 c0]x"},
        {R"({\colortbl\red1\green2\blue3;}x)", "[f0 s24 c0]x"},
        {R"({\*\generator a {b} c}x{\*\fonttbl{\f0 A;}})", "[f0 s24 c0]x<0 A><0 A>"},
        {R"({\bin3 }}}x})", "[f0 s24 c0]x"},
        {R"(a\bin-5 b)", "[f0 s24 c0]ab"},
        {R"(a\unknownwordthatislongerthanthirtyletters99999999999999999999999 b)", "[f0 s24 c0]ab"},
        {R"({{{a)", "[f0 s24 c0]a"},
        {"a}b", "[f0 s24 c0]a", RtfError::NoOpenGroup},
        {R"(a\'g1)", "[f0 s24 c0]a", RtfError::BadHex},
        {R"(a\froman b)", "[f0 s24 c0]a", RtfError::WrongPlace},
        {R"({\fonttbl\b)", "", RtfError::WrongPlace},
        {"a\\", "[f0 s24 c0]a", RtfError::UnexpectedEnd},
        {"a\\b-", "[f0 s24 c0]a", RtfError::UnexpectedEnd},
        {R"(a\'e)", "[f0 s24 c0]a", RtfError::UnexpectedEnd},
        {R"(a\bin9 b)", "[f0 s24 c0]a", RtfError::UnexpectedEnd},
    };
    Recorder codec;
    for (auto& c : cases) {
        EXPECT_EQ(codec.Read(c.Text), c.Error) << c.Text;
        EXPECT_EQ(codec.Log, c.Log) << c.Text;
    }
}

TEST(RtfCodec, TellsTheFormatThatATextStartsWith)
{
    Recorder codec;
    // The first value of each kind wins: f2 over f0, 48 over 20, 3 over 5. \i comes after the
    // first character and is too late to count.
    codec.Read(R"({\rtf1\plain\f2\f0\fs48\fs20\cf3\cf5\b a\i b})");
    EXPECT_EQ(codec.Begin, "[f2 s48 c3 b]");
    EXPECT_TRUE(codec.IsRtf());
    codec.Read("a{b");
    EXPECT_EQ(codec.Begin, "[f0 s24 c0]");
    EXPECT_FALSE(codec.IsRtf());
    EXPECT_EQ(codec.Read("a}"), RtfError::NoOpenGroup) << "the open group of the text before counts no more";
}

TEST(Rtf2Plain, KeepsTheCharactersOnly)
{
    Rtf2Plain plain;
    EXPECT_EQ(plain.Convert(R"({\rtf1{\fonttbl{\f0 Arial;}}\b Yes\par\b0 No\'e9})"), "Yes\nNo\xE9");
    // The second call on the same object must not return the text of the first.
    EXPECT_EQ(plain.Convert(""), "");
}
