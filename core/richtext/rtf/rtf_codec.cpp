/*
 * Reads a label in one pass and hands its fonts and characters to the derived class. Parse splits
 * the input into braces, control words and characters; a control word is looked up in Keywords and
 * then changes the current format, the font entry being built, or the place that characters go to.
 * An opening brace saves format and place on a stack, and the closing one brings them back, which
 * is also how tables and skipped groups end. All state is reset at the start of each Parse, so one
 * object can read many labels, one after the other.
 */
#include "core/richtext/rtf/rtf_codec.h"

#include "core/richtext/font_sizes.h"

#include <algorithm>
#include <charconv>
#include <cstring>
#include <limits>

int RtfCharProps::Style() const
{
    return (Bold ? style::Bold : 0) | (Italic ? style::Italic : 0) | (Underline ? style::Underline : 0) |
           (Strike ? style::StrikeOut : 0);
}

void RtfCharProps::SetStyle(int style)
{
    Bold = style & style::Bold;
    Italic = style & style::Italic;
    Underline = style & style::Underline;
    Strike = style & style::StrikeOut;
}

namespace {
// The order matters: TranslateKeyword treats everything from Character on as a special word, and
// what stands before it as a property whose meaning depends on the place.
enum class Action
{
    // Properties of the text
    Bold,
    Underline,
    Italic,
    Strike,
    Foreground,
    Background,
    Paragraph,
    Plain,
    // Of the text and of a font entry
    FontNumber,
    FontSize,
    // Of a table's entry
    Family,
    Pitch,
    CharSet,
    ColorPart,
    // Anything else
    Character,
    Binary,
    SkipIfUnknown,
    Rtf,
    Hex,
    ColorTable,
    FontTable
};
} // namespace

struct RtfCodec::Keyword
{
    std::string_view Word;
    Action Does;
    int Value = 0;       // when the text gives none; the character of a character word
    bool Forced = false; // the text's own value is ignored
};

// Words match exactly, with case. Some differ from standard RTF: u underlines here and does not
// introduce a Unicode character. A word without a number takes the value given here, so \b turns
// bold on and \b0 turns it off.
constexpr RtfCodec::Keyword RtfCodec::Keywords[] = {
    {"b", Action::Bold, 1},
    {"u", Action::Underline, 1},
    {"i", Action::Italic, 1},
    {"strike", Action::Strike, 1},
    {"cf", Action::Foreground},
    {"cb", Action::Background},
    {"pard", Action::Paragraph},
    {"plain", Action::Plain},
    {"f", Action::FontNumber},
    {"fs", Action::FontSize, 24},
    {"fnil", Action::Family, 0x00, true},
    {"froman", Action::Family, 0x10, true},
    {"fswiss", Action::Family, 0x20, true},
    {"fmodern", Action::Family, 0x30, true},
    {"fscript", Action::Family, 0x40, true},
    {"fdecor", Action::Family, 0x50, true},
    {"fprq", Action::Pitch},
    {"fcharset", Action::CharSet},
    {"red", Action::ColorPart},
    {"green", Action::ColorPart},
    {"blue", Action::ColorPart},
    {"par", Action::Character, '\n'},
    {"line", Action::Character, '\r'},
    {"\r", Action::Character, '\n'},
    {"\n", Action::Character, '\r'},
    {"tab", Action::Character, '\t'},
    {"ldblquote", Action::Character, '"'},
    {"rdblquote", Action::Character, '"'},
    {"{", Action::Character, '{'},
    {"}", Action::Character, '}'},
    {"\\", Action::Character, '\\'},
    {"bin", Action::Binary},
    {"*", Action::SkipIfUnknown},
    {"rtf", Action::Rtf},
    {"'", Action::Hex},
    {"colortbl", Action::ColorTable},
    {"fonttbl", Action::FontTable},
};

RtfError RtfCodec::Parse(std::string_view text)
{
    ResetRtf();
    // Has to follow the reset, which would wipe the starting format that the derived class sets
    // here.
    DefaultRtf();
    Input = text.substr(0, text.find('\0'));
    while (Position < Input.size()) {
        RtfError error = RtfError::None;
        switch (char c = Input[Position++]) {
        case '\\':
            error = ParseRtfKeyword();
            break;
        case '{':
            PushRtfState();
            break;
        case '}':
            error = PopRtfState();
            break;
        // Bare line ends only break up the stored text and mean nothing; paragraphs and line
        // breaks come from control words.
        case '\r':
        case '\n':
            break;
        default:
            ParseChar(c);
        }
        if (error != RtfError::None)
            return error;
    }
    return RtfError::None;
}

void RtfCodec::ResetRtf()
{
    Char = {};
    Font = {};
    Initial = {};
    Position = 0;
    Place = Destination::Body;
    Groups.clear(); // a text cut at the size of its field leaves groups open
    Started = SkipUnknown = SeenRtf = false;
    FirstColor = FirstFont = FirstSize = std::nullopt;
    NextNumber = -1;
    StartFontEntry();
}

// The position is behind the backslash, and in the end behind the word with its parameter and one blank.
RtfError RtfCodec::ParseRtfKeyword()
{
    auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    auto passWhile = [&](auto test) {
        size_t from = Position;
        while (Position < Input.size() && test(Input[Position]))
            ++Position;
        return Input.substr(from, Position - from);
    };

    if (Position == Input.size())
        return RtfError::UnexpectedEnd;
    // A control symbol is a single character without a parameter, and a blank behind it belongs to
    // the text.
    if (!isLetter(Input[Position]))
        return TranslateKeyword(Input.substr(Position++, 1), std::nullopt);

    std::string_view word = passWhile(isLetter);
    // Remembers where a minus may stand. For \fs48 the word is "fs" and the parameter 48; for
    // \fs-48 this position holds the minus and the parameter is -48.
    size_t sign = Position;
    if (Position < Input.size() && Input[Position] == '-' && ++Position == Input.size())
        return RtfError::UnexpectedEnd;
    std::optional<int> parameter;
    if (std::string_view digits = passWhile(isDigit); !digits.empty()) {
        int value = std::numeric_limits<int>::max(); // stays when the number is too large
        std::from_chars(digits.data(), digits.data() + digits.size(), value);
        // Digits were found, so the index at sign is within the input. The value is at most the
        // largest int, so its negation cannot overflow.
        parameter = Input[sign] == '-' ? -value : value;
    }
    if (Position < Input.size() && Input[Position] == ' ')
        ++Position;
    return TranslateKeyword(word, parameter);
}

RtfError RtfCodec::TranslateKeyword(std::string_view word, std::optional<int> parameter)
{
    auto keyword = std::ranges::find(Keywords, word, &Keyword::Word);
    bool known = keyword != std::end(Keywords);
    // An unknown word right behind \* silences the rest of its group; the closing brace restores
    // the place saved before it.
    if (!known && SkipUnknown)
        Place = Destination::Skipped;
    // The mark counts for the very next word only, known or not.
    SkipUnknown = false;
    // Raw data has to be passed over even in a skipped group, since its bytes may look like braces
    // or backslashes and would upset the nesting.
    if (!known || (Place == Destination::Skipped && keyword->Does != Action::Binary))
        return RtfError::None;

    if (keyword->Does >= Action::Character)
        return ParseSpecialKeyword(*keyword, parameter);
    int value = keyword->Forced ? keyword->Value : parameter.value_or(keyword->Value);
    // Skipped groups have already returned above, so any place other than the body is one of the
    // two tables.
    return Place == Destination::Body ? ApplyPropChange(*keyword, value) : ApplyPropFont(*keyword, value);
}

RtfError RtfCodec::ApplyPropChange(const Keyword& keyword, int value)
{
    switch (keyword.Does) {
    case Action::Bold:
        Char.Bold = value != 0;
        break;
    case Action::Underline:
        Char.Underline = value != 0;
        break;
    case Action::Italic:
        Char.Italic = value != 0;
        break;
    case Action::Strike:
        Char.Strike = value != 0;
        break;
    case Action::Plain:
        // Clears the four styles only; font, size and colours stay as they are.
        Char.SetStyle(0);
        break;
    case Action::Foreground:
        Char.Foreground = value;
        // Keeps the first value and ignores later ones: after \cf2\cf5 the current colour is 5,
        // but the one remembered for Initial is 2. Font and size do the same.
        FirstColor = FirstColor.value_or(value);
        break;
    case Action::Background:
        Char.Background = value;
        break;
    case Action::FontNumber:
        Font.Number = value;
        FirstFont = FirstFont.value_or(value);
        break;
    case Action::FontSize:
        Font.Size = value;
        FirstSize = FirstSize.value_or(value);
        break;
    case Action::Paragraph:
        break;
    default:
        return RtfError::WrongPlace;
    }
    return RtfError::None;
}

RtfError RtfCodec::ApplyPropFont(const Keyword& keyword, int value)
{
    switch (keyword.Does) {
    case Action::FontNumber:
        Entry.Number = value;
        break;
    case Action::Family:
        // Family and pitch share one byte, the family in the upper four bits and the pitch in the
        // lower, so each keeps the other's half. \froman\fprq2 gives 0x10 | 2 = 0x12 in either
        // order.
        Entry.Font.PitchAndFamily = uint8_t((Entry.Font.PitchAndFamily & 0x0F) | value);
        break;
    case Action::Pitch:
        Entry.Font.PitchAndFamily = uint8_t((Entry.Font.PitchAndFamily & 0xF0) | (value & 0x0F));
        break;
    case Action::CharSet:
        Entry.Font.CharSet = uint8_t(value);
        break;
    case Action::ColorPart: // colours are those of the meeting's palette, never the text's own
        break;
    default:
        return RtfError::WrongPlace;
    }
    return RtfError::None;
}

RtfError RtfCodec::ParseSpecialKeyword(const Keyword& keyword, std::optional<int> parameter)
{
    switch (keyword.Does) {
    case Action::Character:
        // Takes the same way as an ordinary character, so an escaped brace inside a table does not
        // reach the text.
        ParseChar(char(keyword.Value));
        break;
    case Action::Binary: {
        // A missing or negative count passes over nothing. Comparing with what is left, instead of
        // adding to Position first, keeps a huge count from overflowing.
        size_t count = size_t(std::max(0, parameter.value_or(0)));
        if (count > Input.size() - Position)
            return RtfError::UnexpectedEnd;
        Position += count;
        break;
    }
    case Action::SkipIfUnknown:
        SkipUnknown = true;
        break;
    case Action::Rtf:
        SeenRtf = true;
        break;
    case Action::Hex:
        return ParseHex();
    case Action::FontTable:
        // A repeated word inside the table must not throw away the entry that is being built.
        if (Place != Destination::FontTable)
            StartFontEntry();
        Place = Destination::FontTable;
        break;
    case Action::ColorTable:
        Place = Destination::ColorTable;
        break;
    default:
        break;
    }
    return RtfError::None;
}

RtfError RtfCodec::ParseHex()
{
    int value = 0;
    for (int i = 0; i < 2; ++i) {
        if (Position == Input.size())
            return RtfError::UnexpectedEnd;
        int digit = 0;
        const char* at = &Input[Position++];
        // Each digit is parsed alone, so a sign or a blank is an error and not part of a number.
        // For \'e9 the value is 14 * 16 + 9 = 233.
        if (std::from_chars(at, at + 1, digit, 16).ec != std::errc())
            return RtfError::BadHex;
        value = value * 16 + digit;
    }
    ParseChar(char(value));
    return RtfError::None;
}

void RtfCodec::ParseChar(char c)
{
    // The limit leaves the last byte of the name at the zero it got from StartFontEntry. A
    // semicolon is stored as a zero, so whatever follows it is no longer part of the name. The
    // cast lets characters above 127 through where char is signed.
    if (Place == Destination::FontTable && uint8_t(c) >= ' ' && Entry.NameLength < int(sizeof Entry.Font.FaceName) - 1)
        Entry.Font.FaceName[Entry.NameLength++] = c == ';' ? '\0' : c;
    if (Place != Destination::Body || c == '\0') // a zero byte would end the text wherever it is stored
        return;
    // Waits for the first character that really reaches the text, so that fonts and formats named
    // before it are known by then.
    if (!Started)
        BeginText();
    PrintChar(c);
}

void RtfCodec::BeginText()
{
    Started = true;
    Initial = {Char, Font};
    // Colour, font and size go back to what was said first, while the styles are those in force at
    // the first character.
    Initial.Char.Foreground = FirstColor.value_or(Char.Foreground);
    Initial.Font.Number = FirstFont.value_or(Font.Number);
    Initial.Font.Size = FirstSize.value_or(Font.Size);
    InitDocument();
}

void RtfCodec::PushRtfState()
{
    Groups.push_back({Char, Font, Place});
    // Each inner group of a font table describes one font and must not inherit name or number from
    // the one before.
    if (Place == Destination::FontTable)
        StartFontEntry();
}

RtfError RtfCodec::PopRtfState()
{
    if (Groups.empty())
        return RtfError::NoOpenGroup;
    // Must come before the place is restored, as afterwards nothing would tell that a font entry
    // ends here.
    if (Place == Destination::FontTable)
        EndFontEntry();
    Char = Groups.back().Char;
    Font = Groups.back().Font;
    Place = Groups.back().Place;
    Groups.pop_back();
    return RtfError::None;
}

void RtfCodec::StartFontEntry()
{
    // Zeroes the name and its length as well, which ParseChar relies on. The number -1 marks an
    // entry that has not been given one.
    Entry = {};
    Entry.Number = -1;
    Entry.Font.Weight = 400;
    Entry.Font.OutPrecision = 3;
    Entry.Font.ClipPrecision = 2;
    Entry.Font.Quality = 1;
}

// Runs at every closing brace inside the table and at the table's own. {\fonttbl{\f0 A;}{\f1 B;}}
// delivers 0, 1 and 1 again, while {\fonttbl\f0 A;}, which has no inner groups, gets its only
// delivery from the outer brace.
void RtfCodec::EndFontEntry()
{
    if (Entry.Number == -1)
        Entry.Number = NextNumber++;
    AddLogFont(Entry.Number, Entry.Font);
}
