#include "core/richtext/rtf/label_reader.h"
#include "core/richtext/rtf/label_writer.h"
#include "core/richtext/rtf/rtf_variables.h"
#include "tests/core/richtext/random_rtf.h"

#include <gtest/gtest.h>

namespace {

constexpr EdtImportLocks AsItIs{.Style = false, .FirstFont = false, .FirstColor = false};

RichText Load(std::string_view label, const EdtImportLocks& locks = {})
{
    RichText text;
    LabelReader(text, locks).SetTextFormatted(label);
    return text;
}

std::string Head(const std::string& fonts)
{
    return R"({\rtf1\ansi\deff0\deftab720{\fonttbl)" + fonts + R"(}\deflang1033\pard)";
}
const std::string Arial = R"({\f0\fswiss\fprq2 Arial;})", Times = R"({\f1\froman\fprq2 Times New Roman;})";

} // namespace

TEST(RichText, StoredLabelsSurviveReadingAndWriting)
{
    const std::string labels[] = {
        Head(Arial) + R"(\plain\f0\fs24\cf0 Hello\par world})",
        Head(Arial) + R"(\plain\f0\fs48\cf3 What next?})",
        Head(Arial) + R"(\plain\f0\fs48\cf0})",
        Head(Arial) + R"(\b\i\f0\fs24\cf0 a\plain b\u\strike c\strike0\u0\b d\b0})",
        Head(Arial + Times) + R"(\plain\f0\fs24\cf0 a\f1\fs28\cf5 b\f0\fs24\cf0 c})",
        Head(Arial) + R"(\plain\f0\fs24\cf0 1\line  2\par\par 3\{x\}\\ \{\par})",
        Head(Arial) + "\\plain\\f0\\fs24\\cf0 d\xE9j\xE0\tvu}",
    };
    for (const std::string& label : labels) {
        RtfVariables buffer;
        EXPECT_EQ(buffer.SetTextFormatted(label), RtfError::None) << label;
        EXPECT_EQ(buffer.GetTextFormatted(), label);
    }
    const std::string plain[] = {"", "Results", "a\\\rb\\\nc", "\\{\\\\\\}"};
    for (const std::string& label : plain) {
        RtfVariables buffer;
        buffer.SetTextFormatted(label);
        EXPECT_EQ(buffer.GetTextFormatted(), label);
    }
}

TEST(RichText, OddLabelsKeepTheirTextAndGetSoundFormats)
{
    struct
    {
        std::string Label, Text;
        CharFormat Last = {};
    } cases[] = {
        {R"({\rtf1\ansi\deff0\deftab720{\fonttbl{\f0\fswiss\fprg2 Arial;}}\deflang1033\pard\plain\f0\fs48\cf3 Yes\par No})",
         "Yes\rNo",
         {.Color = 3}},
        {R"({\rtf1\cf99\f700\fs0 x)", "x", {}},
        {R"({\rtf1\cf-1\fs-20 x)", "x", {}},
        {R"({\rtf1\fs99999999 x)", "x", {.Height = PointSizeToLf(1000)}},
        {R"({\rtf1{\fonttbl{\f7 Arial;}{\f300 Times;}}\fs48\f7 a\f300 b)", "ab", {.Font = 2}},
        {R"({\rtf1\fs48 cut\pa)", "cut", {}},
        {R"({\rtf1\fs48 a\'00b})", "ab", {}},
    };
    for (auto& c : cases) {
        RichText text = Load(c.Label, AsItIs);
        EXPECT_EQ(text.Chars(), c.Text) << c.Label;
        EXPECT_EQ(text.Format(text.Length()), c.Last) << c.Label;
    }
    EXPECT_EQ(Load(std::string(5000, 'x')).Length(), RichText::MostCharacters);
}

TEST(RichText, WhateverIsReadIsWrittenSoThatItReadsAlike)
{
    std::mt19937 random(20);
    for (int i = 0; i < 20000; ++i) {
        std::string odd = RandomRtf(random);
        RichText text = Load(odd, AsItIs), again = Load(WriteLabel(text, text.All()), AsItIs);
        ASSERT_EQ(again.Chars(), text.Chars()) << odd;
        for (int c = 0; c < text.Length(); ++c) {
            CharFormat a = again.Format(c), b = text.Format(c);
            ASSERT_TRUE(SameFace(again.Fonts[a.Font], text.Fonts[b.Font])) << odd;
            a.Font = b.Font;
            ASSERT_EQ(a, b) << odd;
        }
        ASSERT_LT(FitLabel(text, 60).Text.size(), 60) << odd;
    }
}

TEST(RichText, LocksDecideWhatOfALabelSurvives)
{
    const std::string label = Head(Arial + Times) + R"(\plain\f0\fs24\cf3 a\f1\fs40\cf5\i b})";
    const CharFormat place{.Style = style::Bold, .Color = 7, .Height = -48};
    struct
    {
        EdtImportLocks Locks;
        CharFormat A, B;
    } cases[] = {
        {{}, {0, style::Bold, 7, -16}, {1, style::Bold | style::Italic, 5, -27}},
        {stdLockSetUniformList(), {0, style::Bold, 7, -48}, {0, style::Bold | style::Italic, 5, -48}},
        {{.Color = true, .Style = false, .FirstSize = true}, {0, 0, 7, -48}, {1, style::Italic, 7, -27}},
        {AsItIs, {0, 0, 3, -16}, {1, style::Italic, 5, -27}},
    };
    for (auto& c : cases) {
        RichText text;
        text.Default = place;
        LabelReader(text, c.Locks).SetTextFormatted(label);
        EXPECT_EQ(text.Format(0), c.A);
        EXPECT_EQ(text.Format(1), c.B);
    }
}

TEST(RichText, ExportLocksKeepFormatsOut)
{
    RichText text = Load(Head(Arial + Times) + R"(\plain\f0\fs48\cf0 a\f1\fs40\cf5\i b\plain c})", AsItIs);
    struct
    {
        EdtExportLocks Locks;
        std::string End;
    } cases[] = {
        {{}, R"(\plain\f0\fs48\cf0 a\f1\fs40\cf5\i b\plain c})"},
        {{.Font = true, .Size = true, .Color = true}, R"(\plain\f0\fs48\cf0 a\i b\plain c})"},
        {{.Style = true, .Black = true}, R"(\plain\f0\fs48\cf0 a\f1\fs40 bc})"},
        {{.FontAfterPlain = true}, R"(\plain\f0\fs48\cf0 a\f1\fs40\cf5\i b\plain\f1\fs40 c})"},
    };
    for (auto& c : cases)
        EXPECT_EQ(WriteLabel(text, text.All(), c.Locks), Head(Arial + Times) + c.End);
    EXPECT_EQ(WriteLabel(text, {2, 3}), Head(Arial + Times) + R"(\plain\f0\fs48\cf0\f1\fs40\cf5 c})");
    EXPECT_NE(WriteLabel(text, {}, {.ColorTable = true}).find(R"({\colortbl\red1\green1\blue1\red16)"),
              std::string::npos);
}

TEST(RichText, WhatIsTooLongForItsFieldLosesFormattingBeforeText)
{
    RichText text = Load("");
    text.Insert("Which of these is the most important to you?");
    EXPECT_EQ(FitLabel(text, 256).Text, WriteLabel(text, text.All()));
    EXPECT_EQ(FitLabel(text, 64).Text, R"({\rtf1\fs48 Which of these is the most important to you?})");
    EXPECT_EQ(FitLabel(text, 64).Characters, text.Length());
    EXPECT_EQ(FitLabel(text, 24).Text, R"({\rtf1\fs48 Which of t})");
    EXPECT_EQ(FitLabel(text, 24).Characters, 10);

    // The short form says the same as the long one.
    RichText mixed = Load(Head(Arial + Times) + R"(\plain\f0\fs24\cf0 a\b\cf4  b\f1 c\par\plain\u  d})");
    std::string brief = FitLabel(mixed, WriteLabel(mixed, mixed.All()).size()).Text;
    RichText again = Load(brief);
    EXPECT_EQ(again.Chars(), mixed.Chars());
    for (int i : {0, 2, 3, 4, 5, 6})
        EXPECT_EQ(again.Format(i), mixed.Format(i)) << i << " of " << brief;
}

TEST(RichText, InsertingReplacesTheSelectionInItsFormat)
{
    RichText text = Load(R"({\rtf1\fs48 one \b two\b0  three)");
    text.SetSizeRestriction(20);
    EXPECT_TRUE(text.SetSelection(7, 4));
    EXPECT_EQ(text.GetSelection(), (TextRange{4, 7}));
    EXPECT_TRUE(text.Insert("2"));
    EXPECT_EQ(text.Chars(), "one 2 three");
    EXPECT_EQ(text.Format(4).Style, style::Bold);
    EXPECT_EQ(text.Format(5).Style, 0);
    EXPECT_EQ(text.Caret(), 5);

    EXPECT_FALSE(text.Insert(std::string(9, 'x'))) << "20 characters would reach the restriction";
    EXPECT_EQ(text.Length(), 11);
    EXPECT_FALSE(text.SetSelection(0, 12));
    EXPECT_FALSE(text.DeleteSelection());

    text.SetSelection(0, 4);
    text.ChangeFormat([](CharFormat& f) { f.Color = 6; });
    EXPECT_TRUE(text.DeleteSelection());
    text.Insert("a");
    EXPECT_EQ(text.Format(0).Color, 6);
}

TEST(RichText, PastingKeepsFormatsAndTheNumberOfItems)
{
    RichText text = Load(Head(Arial + Times) + R"(\plain\f0\fs24\cf0 1\par 2})");
    text.SetCaret(3);
    const std::string paste =
        Head(Arial + R"({\f1\froman\fprq2 Georgia;})") + R"(\plain\f0\fs24\cf0 a\par\f1 b\par c})";
    for (int i = 0; i < 5; ++i)
        LabelReader(text).InsertFormatted(paste, i == 0 ? 1 : 0);
    EXPECT_EQ(text.Chars(), "1\r2a\rbcabcabcabcabc");
    EXPECT_EQ(text.Fonts.Count(), 4) << "the default, Times, Georgia, and Arial as the paste names it";
    EXPECT_STREQ(text.Fonts[text.Format(5).Font].FaceName, "Georgia");
    EXPECT_EQ(text.Format(3).Font, 0);

    text.SetSelection(0, 1);
    text.ChangeFormat([](CharFormat& f) { f.Color = 5; });
    LabelReader(text).InsertFormatted(R"({\rtf1\cf1 a\cf3 b})");
    EXPECT_EQ(text.Format(0).Color, 5) << "what has no colour of its own takes that of its new place";
    EXPECT_EQ(text.Format(1).Color, 3);
}

TEST(RichText, CountsItems)
{
    struct
    {
        std::string Text;
        int Items;
        std::string Last;
    } cases[] = {{"", 1, ""}, {"A", 1, "A"}, {"A\r", 2, ""}, {"A\n", 1, "A\n"}, {"A\rB\nC\rD", 3, "D"}};
    for (auto& c : cases) {
        RichText text;
        text.Insert(c.Text);
        EXPECT_EQ(text.GetItemCount(), c.Items) << c.Text;
        EXPECT_EQ(text.GetSubText(text.Item(c.Items - 1)), c.Last);
        EXPECT_EQ(text.ItemAt(text.Length()), c.Items - 1);
    }
}

TEST(RichText, SearchesAndReplaces)
{
    RichText text;
    text.Insert("Catch a cat, CAT\xC9, caf\xE9 cat");
    EXPECT_EQ(text.SearchDown({.Text = "cat"}, 0), 0);
    EXPECT_EQ(text.SearchDown({.Text = "cat", .WholeWord = true}, 0), 8);
    EXPECT_EQ(text.SearchDown({.Text = "cat", .WholeWord = true}, 9), 24);
    EXPECT_EQ(text.SearchDown({.Text = "cat", .MatchCase = true}, 9), 24);
    EXPECT_EQ(text.SearchDown({.Text = "cat"}, 25), -1);
    EXPECT_EQ(text.SearchUp({.Text = "cat"}, text.Length()), 24);
    EXPECT_EQ(text.SearchUp({.Text = "cat"}, 10), 0);
    EXPECT_EQ(text.SearchUp({.Text = "CAF\xC9"}, 100), 19);
    EXPECT_EQ(text.SearchDown({.Text = ""}, 0), -1);

    EXPECT_TRUE(text.ReplaceAll({.Text = "cat", .MatchCase = true}, "cat cat"));
    EXPECT_EQ(text.Chars(), "Catch a cat cat, CAT\xC9, caf\xE9 cat cat");
    EXPECT_FALSE(text.ReplaceAll({.Text = "dog"}, ""));
}

TEST(RichText, GoesFromWordToWord)
{
    RichText text;
    text.Insert(" One, tw\xF6\r3rd.");
    std::string next, previous;
    for (int at = 0; at < text.Length(); at = text.NextWord(at))
        next += std::to_string(at) + " ";
    for (int at = text.Length(); at > 0; at = text.PreviousWord(at))
        previous += std::to_string(at) + " ";
    EXPECT_EQ(next, "0 1 6 10 ");
    EXPECT_EQ(previous, "14 10 6 1 ");
    EXPECT_EQ(text.WordAt(7), (TextRange{6, 9}));
    EXPECT_TRUE(text.WordAt(4).IsEmpty());
}

TEST(RichText, TogglesLetterCase)
{
    RichText text;
    text.Insert("Caf\xE9 1");
    text.SetSelection(0, 6);
    text.ToggleCase();
    EXPECT_EQ(text.Chars(), "CAF\xC9 1");
    text.ToggleCase();
    EXPECT_EQ(text.Chars(), "caf\xE9 1");
}
