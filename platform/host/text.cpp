/*
 * Converts single-byte text to and from Unicode, and compares it and changes its case. ToUnicode
 * and FromUnicode map one character and serve both the UTF-8 and the UTF-16 functions. The case
 * functions work on the bytes directly, and the comparisons run Compare with a key function that
 * says what counts as equal. Nothing here keeps state.
 */
#include "platform/host/text.h"

#include <array>
#include <cstdint>

namespace host {

namespace {

// The characters of the bytes 0x80 to 0x9F. Five bytes stand for nothing and keep their number, so that no text changes
// on its way to the screen and back.
constexpr std::array<char16_t, 32> HighCharacters = {
    0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
    0x2039, 0x0152, 0x008D, 0x017D, 0x008F, 0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
    0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178,
};

// Matches no entry of HighCharacters, so FromUnicode turns it into "?" like any other character
// without a byte.
constexpr char32_t NoCharacter = 0xFFFFFFFF;

char16_t ToUnicode(char c)
{
    // char may be signed, so the byte is made unsigned before it is compared or used as an index.
    // Outside 0x80 to 0x9F the byte is its own character number.
    const auto byte = static_cast<uint8_t>(c);
    return byte >= 0x80 && byte < 0xA0 ? HighCharacters[byte - 0x80] : byte;
}

char FromUnicode(char32_t character)
{
    if (character < 0x80 || (character >= 0xA0 && character < 0x100))
        return static_cast<char>(character);
    // The index gives the byte back: 0x201C stands at 19, which is 0x80 + 19 = 0x93.
    for (size_t i = 0; i < HighCharacters.size(); ++i)
        if (HighCharacters[i] == character)
            return static_cast<char>(0x80 + i);
    return '?';
}

// Takes one character off the front. A broken sequence gives NoCharacter and loses one byte.
char32_t TakeUtf8(std::string_view& text)
{
    // The text must not be empty. The first byte goes before any check, so that each call makes
    // progress and the loop in FromUtf8 ends.
    const auto first = static_cast<uint8_t>(text.front());
    text.remove_prefix(1);
    if (first < 0x80)
        return first;
    const size_t more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // 0x80 to 0xBF only continue a sequence, 0xC0 and 0xC1 could only begin overlong ones, and
    // above 0xF4 lies nothing in Unicode.
    if (first < 0xC2 || first > 0xF4 || text.size() < more)
        return NoCharacter;
    // The mask keeps the payload of the first byte: 0x1F, 0x0F or 0x07 for one, two or three more
    // bytes. E2 82 AC gives 2, then 0x82, then 0x20AC.
    char32_t character = first & (0x3F >> more);
    for (size_t i = 0; i < more; ++i) {
        const auto next = static_cast<uint8_t>(text[i]);
        if ((next & 0xC0) != 0x80)
            return NoCharacter;
        character = character << 6 | (next & 0x3F);
    }
    // Refuses overlong forms, indexed by the number of further bytes: E0 80 80 decodes to 0, below
    // the 0x800 that three bytes must reach.
    constexpr std::array<char32_t, 4> smallest = {0, 0x80, 0x800, 0x10000};
    if (character < smallest[more])
        return NoCharacter;
    text.remove_prefix(more);
    return character;
}

// The letter under which an accented one is sorted, for the capitals 0xC0 to 0xDF.
constexpr std::string_view PlainLetters = "AAAAAAACEEEEIIIIDNOOOOO\xD7OUUUUYTS";

// Works on the capital, so both cases sort alike: 0xE9 becomes 0xC9, and entry 9 of PlainLetters
// is "E". The cases named here are the accented capitals and the ligature that lie below 0xC0.
char SortLetter(char c)
{
    switch (const auto upper = static_cast<uint8_t>(UpperChar(c))) {
    case 0x8A:
        return 'S';
    case 0x8C:
        return 'O';
    case 0x8E:
        return 'Z';
    case 0x9F:
        return 'Y';
    default:
        return static_cast<char>(upper >= 0xC0 && upper < 0xE0 ? PlainLetters[upper - 0xC0] : upper);
    }
}

int Compare(std::string_view a, std::string_view b, char (*key)(char))
{
    const size_t shorter = std::min(a.size(), b.size());
    for (size_t i = 0; i < shorter; ++i)
        if (const int difference = static_cast<uint8_t>(key(a[i])) - static_cast<uint8_t>(key(b[i])))
            return difference;
    // When one text begins with the other, the shorter comes first.
    return a.size() == b.size() ? 0 : a.size() < b.size() ? -1 : 1;
}

std::string Changed(std::string_view text, char (*change)(char))
{
    std::string result(text);
    for (char& c : result)
        c = change(c);
    return result;
}

} // namespace

std::string ToUtf8(std::string_view text)
{
    std::string utf8;
    utf8.reserve(text.size());
    for (const char c : text) {
        // Three bytes are enough, since no character from ToUnicode exceeds 0x2122. Byte 0xE9
        // takes the middle branch and becomes C3 A9.
        const char16_t character = ToUnicode(c);
        if (character < 0x80) {
            utf8 += c;
        } else if (character < 0x800) {
            utf8 += static_cast<char>(0xC0 | character >> 6);
            utf8 += static_cast<char>(0x80 | (character & 0x3F));
        } else {
            utf8 += static_cast<char>(0xE0 | character >> 12);
            utf8 += static_cast<char>(0x80 | (character >> 6 & 0x3F));
            utf8 += static_cast<char>(0x80 | (character & 0x3F));
        }
    }
    return utf8;
}

std::string FromUtf8(std::string_view utf8)
{
    std::string text;
    text.reserve(utf8.size());
    while (!utf8.empty())
        text += FromUnicode(TakeUtf8(utf8));
    return text;
}

std::u16string ToUtf16(std::string_view text)
{
    std::u16string result;
    result.reserve(text.size());
    for (const char c : text)
        result += ToUnicode(c);
    return result;
}

std::string FromUtf16(std::u16string_view text)
{
    std::string result;
    result.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        result += FromUnicode(text[i]);
        // A surrogate pair is one character, so its second half is skipped and the pair gives a
        // single "?".
        const bool pair = (text[i] & 0xFC00) == 0xD800 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
        i += pair ? 1 : 0;
    }
    return result;
}

char UpperChar(char c)
{
    const auto byte = static_cast<uint8_t>(c);
    // Capitals lie 0x20 below their small letters, except that 0xF7 is the division sign and 0xFF
    // would land on the sharp s at 0xDF. Its capital is 0x9F.
    if ((byte >= 'a' && byte <= 'z') || (byte >= 0xE0 && byte < 0xFF && byte != 0xF7))
        return static_cast<char>(byte - 0x20);
    if (byte == 0x9A || byte == 0x9C || byte == 0x9E)
        return static_cast<char>(byte - 0x10);
    return byte == 0xFF ? '\x9F' : c;
}

char LowerChar(char c)
{
    const auto byte = static_cast<uint8_t>(c);
    // The mirror of UpperChar: 0xD7 is the multiplication sign, and the sharp s at 0xDF has no
    // capital here, so both stay as they are.
    if ((byte >= 'A' && byte <= 'Z') || (byte >= 0xC0 && byte < 0xDF && byte != 0xD7))
        return static_cast<char>(byte + 0x20);
    if (byte == 0x8A || byte == 0x8C || byte == 0x8E)
        return static_cast<char>(byte + 0x10);
    return byte == 0x9F ? '\xFF' : c;
}

std::string Upper(std::string_view text)
{
    return Changed(text, UpperChar);
}

std::string Lower(std::string_view text)
{
    return Changed(text, LowerChar);
}

int CompareNoCase(std::string_view a, std::string_view b)
{
    const int order = Compare(a, b, SortLetter);
    // Texts that differ only in accents tie in the first pass. The second one orders them, so that
    // 0 means equal but for letter case.
    return order != 0 ? order : Compare(a, b, UpperChar);
}

bool SameNoCase(std::string_view a, std::string_view b)
{
    return a.size() == b.size() && Compare(a, b, UpperChar) == 0;
}

bool IsLetter(char c)
{
    if (UpperChar(c) != LowerChar(c))
        return true;
    const std::string_view withoutCase = "\x83\xAA\xB5\xBA\xDF"; // f with hook, the two ordinals, micro, sharp s
    return withoutCase.find(c) != std::string_view::npos;
}

} // namespace host
