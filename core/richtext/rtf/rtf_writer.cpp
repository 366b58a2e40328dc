/*
 * Builds RTF by adding to the end of Text. Control words set AfterWord and characters or braces
 * clear it, so that a letter after a word gets a parting blank. Text added to the string directly
 * would bypass that flag.
 */
#include "core/richtext/rtf/rtf_writer.h"

#include "core/richtext/font_sizes.h"

void RtfWriter::WriteRtfToken(std::string_view word)
{
    Text += '\\';
    Text += word;
    AfterWord = true;
}

void RtfWriter::WriteRtfTokenValue(std::string_view word, int value)
{
    WriteRtfToken(word);
    Text += std::to_string(value);
}

void RtfWriter::WriteRtfBool(std::string_view word, bool on)
{
    WriteRtfToken(word);
    if (!on)
        Text += '0';
}

void RtfWriter::WriteStyle(int from, int to)
{
    struct
    {
        int Bit;
        std::string_view Word;
    } constexpr words[] = {
        {style::Bold, "b"}, {style::Italic, "i"}, {style::Underline, "u"}, {style::StrikeOut, "strike"}};
    // Switches off in the reverse order of switching on: from bold italic to strikeout gives
    // \i0\b0\strike.
    for (int i = 3; i >= 0; --i)
        if (from & ~to & words[i].Bit)
            WriteRtfBool(words[i].Word, false);
    for (auto& word : words)
        if (to & ~from & word.Bit)
            WriteRtfBool(word.Word, true);
}

void RtfWriter::WriteRtfChar(char c)
{
    // The backslash of an escape itself ends a control word, so no blank is needed before it.
    if (c == '\\' || c == '{' || c == '}')
        Text += '\\';
    else if (AfterWord)
        Text += ' ';
    Text += c;
    AfterWord = false;
}

void RtfWriter::WriteRtfBrace(char brace)
{
    Text += brace;
    AfterWord = false;
}

void RtfWriter::WriteFontSize(int height)
{
    // RTF counts in half points: at 96 pixels per inch a height of -16 is 12 points, written as
    // \fs24.
    WriteRtfTokenValue("fs", 2 * MulDiv(height < 0 ? -height : 16, 72, ScreenPixelsPerInch));
}

void RtfWriter::WriteLogFont(int number, const LOGFONT& font)
{
    constexpr std::string_view families[] = {"fnil", "froman", "fswiss", "fmodern", "fscript", "fdecor"};
    // The high four bits are the family, the low four the pitch: 0x22 gives \fswiss and \fprq2.
    size_t family = font.PitchAndFamily >> 4;
    WriteRtfBrace('{');
    WriteRtfTokenValue("f", number);
    if (family < std::size(families))
        WriteRtfToken(families[family]);
    if (font.CharSet != 0)
        WriteRtfTokenValue("fcharset", font.CharSet);
    if (int pitch = font.PitchAndFamily & 0x0F)
        WriteRtfTokenValue("fprq", pitch);
    // A name that fills the whole field has no closing zero, so the size must end the loop too.
    for (size_t i = 0; i < sizeof font.FaceName && font.FaceName[i]; ++i)
        WriteRtfChar(font.FaceName[i]);
    WriteRtfChar(';');
    WriteRtfBrace('}');
}

void RtfWriter::WriteColorEntry(TColor color)
{
    WriteRtfTokenValue("red", color.Red());
    WriteRtfTokenValue("green", color.Green());
    WriteRtfTokenValue("blue", color.Blue());
}
