#pragma once
// Reads the dialect of RTF in which every label is stored. What a reader does with the text is its own matter: it
// derives from RtfCodec and fills the four operations below.

#include "records/font.h"

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

enum class RtfError
{
    None = 0,
    NoOpenGroup = 1,   // a closing brace too many
    BadHex = 5,        // \' without two hexadecimal digits
    WrongPlace = 6,    // a known word in a table where it has no meaning, or the reverse
    UnexpectedEnd = 8, // the text ends inside a control word or raw data
};

struct RtfCharProps
{
    bool Bold = false, Underline = false, Italic = false, Strike = false;
    int Foreground = 0, Background = 0; // as the text says: not checked against a palette

    int Style() const; // in the bits of style::
    void SetStyle(int style);
};

struct RtfFontProps
{
    int Number = 0;
    int Size = 24; // in half points
};

class RtfCodec
{
public:
    virtual ~RtfCodec() = default;

    // Reads up to the first zero byte. What was delivered before an error stays delivered.
    RtfError Parse(std::string_view text);
    bool IsRtf() const { return SeenRtf; } // whether the last text said that it is RTF

protected:
    virtual void DefaultRtf() {}   // sets Char and Font to what a text starts with
    virtual void InitDocument() {} // before the first character: Initial holds the format the text starts with
    // The last entry of a font table comes twice. Entries without a number count up from -1.
    virtual void AddLogFont(int number, const LOGFONT& font) {}
    virtual void PrintChar(char c) {} // '\n' for \par, '\r' for \line

    RtfCharProps Char;
    RtfFontProps Font;
    struct
    {
        RtfCharProps Char;
        RtfFontProps Font;
    } Initial;

private:
    enum class Destination
    {
        Body,
        Skipped,
        FontTable,
        ColorTable
    };
    struct RtfState
    {
        RtfCharProps Char;
        RtfFontProps Font;
        Destination Place;
    };
    struct Keyword;
    static const Keyword Keywords[];

    void ResetRtf();
    RtfError ParseRtfKeyword();
    RtfError TranslateKeyword(std::string_view word, std::optional<int> parameter);
    RtfError ApplyPropChange(const Keyword& keyword, int value); // in the text
    RtfError ApplyPropFont(const Keyword& keyword, int value);   // in the font or colour table
    RtfError ParseSpecialKeyword(const Keyword& keyword, std::optional<int> parameter);
    RtfError ParseHex();
    void ParseChar(char c);
    void BeginText();
    void PushRtfState();
    RtfError PopRtfState();
    void StartFontEntry();
    void EndFontEntry();

    std::string_view Input;
    size_t Position = 0;
    Destination Place = Destination::Body;
    std::vector<RtfState> Groups;
    bool Started = false, SkipUnknown = false, SeenRtf = false;
    std::optional<int> FirstColor, FirstFont, FirstSize; // what was said first before the text began

    struct
    {
        LOGFONT Font;
        int Number, NameLength;
    } Entry;
    int NextNumber = -1;
};
