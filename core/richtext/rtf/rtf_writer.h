#pragma once
// Writes the dialect of RTF that RtfCodec reads.

#include "platform/draw/geometry.h"
#include "records/font.h"

#include <string>
#include <string_view>

class RtfWriter
{
public:
    void WriteRtfToken(std::string_view word);                 // \word
    void WriteRtfTokenValue(std::string_view word, int value); // \word12
    void WriteRtfBool(std::string_view word, bool on);         // \word, or \word0
    void WriteStyle(int from, int to);                         // the words between two styles, see style::
    void WriteRtfChar(char c);                                 // a character of text
    void WriteRtfBrace(char brace);                            // begins or ends a group
    void WriteFontSize(int height);                            // of a character on the screen
    void WriteLogFont(int number, const LOGFONT& font);        // an entry of the font table
    void WriteColorEntry(TColor color);

    std::string Text;

private:
    bool AfterWord = false; // a blank must part the word from a character that follows
};
