/*
 * Turns a text into a label by walking its characters and writing a control word only where the
 * wanted format differs from the one in force. LabelWriter keeps that format in Now: the head
 * writes it out in full, and each character then moves it on. FitLabel tries the usual form first,
 * then the short form, and at last searches for the longest beginning that fits. The plain
 * variants go without fonts, sizes and colours and only escape what the codec would take for
 * markup.
 */
#include "core/richtext/rtf/label_writer.h"

#include "core/richtext/rtf/rtf_writer.h"
#include "core/util/meeting/screen_colors.h"

#include <algorithm>
#include <array>
#include <ranges>

namespace {

enum class Form
{
    Usual,
    Short // without what RtfCodec passes over, and without formatting that shows nothing
};

class LabelWriter
{
public:
    LabelWriter(const RichText& text, TextRange range, const EdtExportLocks& locks, Form form)
        : Text(text), Range(range), Locks(locks), IsShort(form == Form::Short), Now(text.Default)
    {
        if (Locks.Black)
            Now.Color = 0;
        // The head can then state the first character's height itself, and no second size word has
        // to follow it.
        if (IsShort)
            Now.Height = text.Format(range.From).Height;
    }

    std::string Write()
    {
        WriteHead();
        for (int i = Range.From; i < Range.To; ++i) {
            ChangeTo(Wanted(i));
            WriteChar(Text.Chars()[size_t(i)]);
        }
        if (!IsShort)
            Out.WriteStyle(Now.Style, 0);
        Out.WriteRtfBrace('}');
        return std::move(Out.Text);
    }

private:
    void WriteHead()
    {
        // Looks at the whole text, not only the range, so that every beginning FitLabel tries gets
        // the same tables in its head.
        auto changes = [&](auto part) {
            return std::ranges::any_of(
                Text.Formats(), [&](auto value) { return value != Text.Default.*part; }, part);
        };
        bool fonts = !IsShort || changes(&CharFormat::Font), colors = !IsShort || changes(&CharFormat::Color);

        Out.WriteRtfBrace('{');
        Out.WriteRtfTokenValue("rtf", 1);
        if (!IsShort) {
            Out.WriteRtfToken("ansi");
            Out.WriteRtfTokenValue("deff", 0);
            Out.WriteRtfTokenValue("deftab", 720);
        }
        if (fonts)
            WriteFontTable();
        if (Locks.ColorTable)
            WriteColorTable();
        if (!IsShort) {
            Out.WriteRtfTokenValue("deflang", 1033);
            Out.WriteRtfToken("pard");
        }
        if (Now.Style != 0)
            Out.WriteStyle(0, Now.Style);
        else if (!IsShort)
            Out.WriteRtfToken("plain");
        // Number is filled by WriteFontTable, so the table has to be written before any font is
        // named.
        if (fonts)
            Out.WriteRtfTokenValue("f", Number[Now.Font]);
        Out.WriteFontSize(Now.Height);
        if (colors)
            Out.WriteRtfTokenValue("cf", Now.Color);
    }

    // Fonts that no character uses are left out, and the others counted anew.
    void WriteFontTable()
    {
        std::array<bool, 256> used{};
        // Font 0 stays even when unused, so that it is written as number 0, the one the head names
        // as default. With only fonts 0 and 3 in use, 0 stays 0 and 3 becomes 1.
        used[0] = used[Text.Default.Font] = true;
        for (const CharFormat& format : Text.Formats())
            used[format.Font] = true;

        Out.WriteRtfBrace('{');
        Out.WriteRtfToken("fonttbl");
        int next = 0;
        for (int font = 0; font < Text.Fonts.Count(); ++font)
            if (used[size_t(font)]) {
                Number[size_t(font)] = next;
                Out.WriteLogFont(next++, Text.Fonts[font]);
            }
        Out.WriteRtfBrace('}');
    }

    void WriteColorTable()
    {
        Out.WriteRtfBrace('{');
        Out.WriteRtfToken("colortbl");
        // One entry is enough: the constructor sets colour 0 and Wanted keeps every character at
        // it.
        if (Locks.Black)
            Out.WriteColorEntry(TColor::Black);
        else
            for (TColor color : _ScreenColors)
                Out.WriteColorEntry(color);
        Out.WriteRtfBrace('}');
    }

    // A locked property is copied from Now, so ChangeTo sees no difference and the value from the
    // head holds to the end.
    CharFormat Wanted(int position) const
    {
        CharFormat format = Text.Format(position);
        if (Locks.Font)
            format.Font = Now.Font;
        if (Locks.Size)
            format.Height = Now.Height;
        if (Locks.Style)
            format.Style = Now.Style;
        if (Locks.Color || Locks.Black)
            format.Color = Now.Color;

        constexpr int lines = style::Underline | style::StrikeOut;
        // A blank shows its colour only through a line under or across it. Between two red words a
        // black blank of the same height therefore keeps the red, which saves two colour words.
        // Now's style counts too, because a blank without a line must still interrupt an
        // underlined run.
        bool unseen = Text.Chars()[size_t(position)] == ' ' && !((format.Style | Now.Style) & lines);
        return IsShort && unseen && format.Height == Now.Height ? Now : format;
    }

    void ChangeTo(const CharFormat& next)
    {
        bool plain = next.Style == 0 && Now.Style != 0;
        // The codec here clears only the styles at this word, but other RTF readers also reset
        // font and size, so these can be repeated behind it.
        bool again = plain && Locks.FontAfterPlain;
        if (plain)
            Out.WriteRtfToken("plain");
        if (again || next.Font != Now.Font)
            Out.WriteRtfTokenValue("f", Number[next.Font]);
        if (again || next.Height != Now.Height)
            Out.WriteFontSize(next.Height);
        if (next.Color != Now.Color)
            Out.WriteRtfTokenValue("cf", next.Color);
        if (!plain)
            Out.WriteStyle(Now.Style, next.Style);
        Now = next;
    }

    void WriteChar(char c)
    {
        if (c == RichText::ItemEnd)
            Out.WriteRtfToken("par");
        else if (c == RichText::LineBreak)
            Out.WriteRtfToken("line");
        else
            Out.WriteRtfChar(c);
    }

    const RichText& Text;
    TextRange Range;
    const EdtExportLocks& Locks;
    bool IsShort;
    RtfWriter Out;
    CharFormat Now;
    std::array<int, 256> Number{}; // in the written table, of each font
};

} // namespace

std::string WriteLabel(const RichText& text, TextRange range, const EdtExportLocks& locks)
{
    return LabelWriter(text, range, locks, Form::Usual).Write();
}

std::string WritePlainLabel(const RichText& text)
{
    std::string label;
    for (char c : text.Chars()) {
        // The codec drops bare carriage returns and line feeds, but behind a backslash it reads
        // them as paragraph end and line break. Braces and backslashes likewise become text only
        // when escaped.
        if (c == RichText::ItemEnd || c == RichText::LineBreak || c == '\\' || c == '{' || c == '}')
            label += '\\';
        label += c;
    }
    return label;
}

FittedLabel FitLabel(const RichText& text, size_t fieldSize)
{
    // The comparison is strict, so at least one byte of the field stays free behind the label.
    if (std::string label = WriteLabel(text, text.All()); label.size() < fieldSize)
        return {std::move(label), text.Length()};

    auto shortForm = [&](int length) { return LabelWriter(text, {0, length}, {}, Form::Short).Write(); };
    if (std::string label = shortForm(text.Length()); label.size() < fieldSize)
        return {std::move(label), text.Length()};

    // The search by halves needs sizes that never shrink as characters are added, which holds
    // because the head stays the same. If 60 of 100 characters fit, the test is true for last = 0
    // to 59 and the length becomes 60.
    auto lasts = std::views::iota(0, text.Length());
    auto beyond = std::ranges::partition_point(lasts, [&](int last) { return shortForm(last + 1).size() < fieldSize; });
    int length = int(beyond - lasts.begin());
    return {shortForm(length), length};
}

FittedLabel FitPlainText(std::string_view plain, size_t fieldSize)
{
    RtfWriter out;
    FittedLabel fitted;
    size_t size = 0; // never in the middle of what stands for one character
    for (size_t i = 0; i < plain.size(); ++i) {
        if (plain[i] == '\n') {
            // Not counted as fitting until a character behind it fits too, so a cut never leaves a
            // paragraph end dangling. If the b of "a\nb" is too much, the label holds just "a" and
            // Characters is 1.
            out.WriteRtfToken("par");
            continue;
        }
        out.WriteRtfChar(plain[i]);
        if (out.Text.size() >= fieldSize)
            break;
        size = out.Text.size();
        fitted.Characters = int(i) + 1;
    }
    fitted.Text = out.Text.substr(0, size);
    return fitted;
}
